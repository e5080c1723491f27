// Where the medals of the dares are shown.
#include "game/collection/goals/ChallengeManager.h"
#include "game/collection/goals/ChallengeMedalsManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/widgets/TabBar.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

namespace {

constexpr MedalType kMedals[] = {MedalType::Bronze, MedalType::Silver, MedalType::Gold, MedalType::Insane};

/// Earned medals shine, the others are only hinted at.
struct MedalLook {
    float earnedAlpha, notEarnedAlpha;
    void Show(Ref<Image> icon, bool earned) const {
        icon->colour = icon->colour.WithAlpha(earned ? earnedAlpha : notEarnedAlpha);
    }
    void ShowAll(const std::vector<Ref<Image>>& icons, Scenes scene) const {
        for (size_t i = 0; i < icons.size(); i++)
            Show(icons[i], ChallengeMedalsManager::Instance()->IsMedalCompleted(scene, kMedals[i]));
    }
};

}  // namespace

// --- one dare

class ChallengeMedalTaskItem : public Component {
public:
    void Setup(const ChallengeMedal& medal, int progress, bool completed) {
        bool isTime = medal.missionInfo->Type() == MissionType::CompleteInUnderSeconds;
        std::string number = isTime && progress == 0 ? "-"  // not won yet: nothing to compare with
                                                     : ExtensionMethods::FormatWithSeparators(progress) + " / " +
                                                           ExtensionMethods::FormatWithSeparators(medal.targetAmount);
        Write(missionDescription, medal.missionInfo->Text(medal.targetAmount));
        Write(progressText, number);
        progressSlider->SetMax(static_cast<float>(medal.targetAmount));
        progressSlider->SetValueSilently(
            static_cast<float>(isTime ? (completed ? medal.targetAmount : 0) : std::min(progress, medal.targetAmount)));
        MedalLook{earnedAlpha, notEarnedAlpha}.Show(challengeMedalIcon, completed);
        completedOverlay->SetActive(completed);
    }

private:
    Ref<Object> completedOverlay;
    Ref<Label> missionDescription, progressText;
    Ref<Slider> progressSlider;
    Ref<Image> challengeMedalIcon;
    float earnedAlpha = 1, notEarnedAlpha = 0.25f;
    EDITOR_FIELDS(ChallengeMedalTaskItem, Component, completedOverlay, missionDescription, progressText, progressSlider,
                  challengeMedalIcon, earnedAlpha, notEarnedAlpha)
};
COMPONENT(ChallengeMedalTaskItem);

class SpecificChallengeMedalsOverview : public Component {
public:
    void DisplaySpecificChallenge(Scenes scene) {
        chosenScene = scene;
        Show();
    }

protected:
    void OnStarted() override { KeepUpToDate(this, &SpecificChallengeMedalsOverview::Show); }

private:
    /// That of the day until the player has chosen another.
    void Show() {
        Ref<ChallengeManager> dares = ChallengeManager::Instance();
        const ChallengeEntry* shown = chosenScene ? dares->EntryOf(*chosenScene) : dares->ActiveChallenge();
        if (!shown) return;
        Write(challengeNameText, shown->challengeName);
        Ref<ChallengeMedalsManager> medals = ChallengeMedalsManager::Instance();
        const ChallengeMedalsData* data = medals->GetChallengeMedals(shown->scene);
        for (size_t i = 0; data && i < std::min(data->medals.size(), medalTaskItems.size()); i++) {
            const ChallengeMedal& medal = data->medals[i];
            medalTaskItems[i]->Setup(medal, medals->GetMedalProgress(shown->scene, medal.medalType),
                                     medals->IsMedalCompleted(shown->scene, medal.medalType));
        }
    }

    Ref<Label> challengeNameText;
    std::vector<Ref<ChallengeMedalTaskItem>> medalTaskItems;
    EDITOR_FIELDS(SpecificChallengeMedalsOverview, Component, challengeNameText, medalTaskItems)
    std::optional<Scenes> chosenScene;
};
COMPONENT(SpecificChallengeMedalsOverview);

// --- the popup

class ChallengeMedalOverviewPopup : public UIPopup {
public:
    void ShowSpecificChallenge(Scenes scene) {
        tabBar->SwitchToTab(1);
        specificChallengeMedalsOverview->DisplaySpecificChallenge(scene);
    }

private:
    Ref<TabBar> tabBar;
    Ref<SpecificChallengeMedalsOverview> specificChallengeMedalsOverview;
    EDITOR_FIELDS(ChallengeMedalOverviewPopup, UIPopup, tabBar, specificChallengeMedalsOverview)
};
COMPONENT(ChallengeMedalOverviewPopup);

/// One dare and its medals.
class MedalOverviewContainer : public Component {
public:
    void Initialize(const ChallengeEntry& entry) {
        challengeScene = entry.scene;
        Write(challengeNameText, entry.challengeName);
        KeepUpToDate(this, &MedalOverviewContainer::Refresh);
    }
    void ShowSpecificChallenge() {
        object->FindInParents<ChallengeMedalOverviewPopup>()->ShowSpecificChallenge(challengeScene);
    }

private:
    void Refresh() {
        Ref<ChallengeManager> dares = ChallengeManager::Instance();
        const ChallengeEntry* today = dares->ActiveChallenge();
        activeTextIndicator->SetActive(today && today->scene == challengeScene);
        upcomingTextIndicator->SetActive(today &&
                                         dares->EntryOfDay(dares->ChallengeDay() + 1)->scene == challengeScene);
        MedalLook{earnedAlpha, notEarnedAlpha}.ShowAll(medalIcons, challengeScene);
    }
    Ref<Label> challengeNameText;
    std::vector<Ref<Image>> medalIcons;
    float earnedAlpha = 1, notEarnedAlpha = 0.25f;
    Ref<Object> activeTextIndicator, upcomingTextIndicator;
    EDITOR_FIELDS(MedalOverviewContainer, Component, challengeNameText, medalIcons, earnedAlpha, notEarnedAlpha,
                  activeTextIndicator, upcomingTextIndicator)
    OPERATIONS(ShowSpecificChallenge)
    Scenes challengeScene{};
};
COMPONENT(MedalOverviewContainer);

class AllMedalsOverview : public Component {
protected:
    void OnStarted() override {
        for (const ChallengeEntry& entry : ChallengeManager::Instance()->Challenges())
            Instantiate(medalOverviewContainerTemplate, content)->Initialize(entry);
    }

private:
    Ref<MedalOverviewContainer> medalOverviewContainerTemplate;
    Ref<Object> content;
    EDITOR_FIELDS(AllMedalsOverview, Component, medalOverviewContainerTemplate, content)
};
COMPONENT(AllMedalsOverview);

// --- the row on the screen before a dare

class ChallengeMedalsOverview : public Component {
public:
    void ShowChallengeMedalOverviewPopup() {
        DisplayManager::Instance()->CreatePopup(challengeMedalOverviewPopupTemplate);
    }

protected:
    void OnStarted() override { KeepUpToDate(this, &ChallengeMedalsOverview::RefreshAllMedals); }

private:
    void RefreshAllMedals() {
        const ChallengeEntry* today = ChallengeManager::Instance()->ActiveChallenge();
        if (today && ChallengeMedalsManager::Instance()->HasTaskFinished())
            MedalLook{earnedAlpha, notEarnedAlpha}.ShowAll(medalIcons, today->scene);
    }
    std::vector<Ref<Image>> medalIcons;
    float earnedAlpha = 1, notEarnedAlpha = 0.25f;
    Ref<ChallengeMedalOverviewPopup> challengeMedalOverviewPopupTemplate;
    EDITOR_FIELDS(ChallengeMedalsOverview, Component, medalIcons, earnedAlpha, notEarnedAlpha,
                  challengeMedalOverviewPopupTemplate)
    OPERATIONS(ShowChallengeMedalOverviewPopup)
};
COMPONENT(ChallengeMedalsOverview);

}  // namespace Zandrel
