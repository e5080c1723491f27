#include "engine/Controls.h"
#include "game/collection/WeaponCustomization.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameManager.h"
#include "game/round/ride/ComboModeIngameManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// How far it is to the next weapon of a combo ride, and whether a reward lies on the way.
class ComboCheckpointProgressBar : public Component {
protected:
    void OnStarted() override {
        ComboCountManager::onComboChanged.Add(this, &ComboCheckpointProgressBar::OnComboChanged);
        ComboModeIngameManager::onCheckpointReached.Add(For(this, [this](const Checkpoint&) { Refresh(); }));
        GameManager::onGameStart.Add(this, &ComboCheckpointProgressBar::Refresh);
        Refresh();
    }

private:
    static float Share(int value, int from, int to) {
        return from == to ? 0 : Clamp01(static_cast<float>(value - from) / static_cast<float>(to - from));
    }
    /// At the start of a stretch.
    void Refresh() {
        OnComboChanged(ComboModeIngameManager::Instance()->GetComboResetValue());
        UpdateNextWeaponIcon();
    }
    void OnComboChanged(int currentCombo) {
        Ref<ComboModeIngameManager> ride = ComboModeIngameManager::Instance();
        if (!ride || !ride->CurrentCheckpoint()) return;
        int start = ride->CurrentCheckpoint()->startCombo + ride->ComboOffset(),
            end = ride->CurrentCheckpoint()->endCombo + ride->ComboOffset();
        Write(startComboText, std::to_string(start));
        Write(endComboText, std::to_string(end));
        checkpointSlider->SetValue(Share(currentCombo, start, end));
        UpdateRewardIcon();  // one may have been paid
    }
    void UpdateNextWeaponIcon() {
        size_t count = ComboModeManager::Instance()->Checkpoints().size();
        if (count == 0) return;
        size_t next = (ComboModeIngameManager::Instance()->CurrentCheckpointIndex() + 1) % count;
        if (Ref<WeaponCustomization> weapon = ComboModeManager::Instance()->GetWeaponForCheckpoint(next))
            nextWeaponIcon->picture = weapon->PreviewImage();
    }
    void UpdateRewardIcon() {
        const Checkpoint* here = ComboModeIngameManager::Instance()->CurrentCheckpoint();
        if (!here) return;
        const std::vector<ComboReward>& rewards = ComboModeManager::Instance()->ComboRewards();
        auto due = std::find_if(rewards.begin(), rewards.end(), [here](const ComboReward& each) {
            bool onTheWay = each.comboThreshold >= here->startCombo && each.comboThreshold <= here->endCombo;
            return onTheWay && !ComboModeManager::Instance()->IsRewardClaimed(each.comboThreshold);
        });
        rewardIconObject->SetActive(due != rewards.end());
        if (due == rewards.end()) return;
        Rectangle place = rewardIconObject->GetRectangle();
        place.anchorMin.x = place.anchorMax.x = Share(due->comboThreshold, here->startCombo, here->endCombo);
        place.position.x = 0;
        place.pivot.x = 0.5f;
        rewardIconObject->SetRectangle(place);
    }

    Ref<Slider> checkpointSlider;
    Ref<Label> startComboText, endComboText;
    Ref<Image> nextWeaponIcon;
    Ref<Object> rewardIconObject;
    EDITOR_FIELDS(ComboCheckpointProgressBar, Component, checkpointSlider, startComboText, endComboText, nextWeaponIcon,
                  rewardIconObject)
};
COMPONENT(ComboCheckpointProgressBar);

}  // namespace Zandrel
