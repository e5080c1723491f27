#include "engine/App.h"
#include "game/collection/CodeHolder.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/rewards/Rewards.h"
#include "services/Cloud.h"

namespace Zandrel {

namespace {

using Code = CodeHolder::Code;
using Queue = std::vector<PopupQueueItem>;

/// As the codes are written.
std::string Normalized(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return static_cast<char>(std::tolower(static_cast<unsigned char>(c))); });
    size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
    return first == std::string::npos ? "" : text.substr(first, last - first + 1);
}

}  // namespace

/// Where the player types a gift code. All codes are in the game; none is asked of a server.
class CodeField : public UIPopup {
public:
    void Confirm() {
        std::string typed = Normalized(codeInputField->Text());
        bool known = false;
        for (const Code& code : codeHolder->Codes()) {
            bool fits = code.codeText == typed ||
                        std::count(code.alternativeCodeTexts.begin(), code.alternativeCodeTexts.end(), typed) > 0;
            if (typed.empty() || !fits) continue;
            known = true;
            if (!CanRedeemCode(code)) continue;
            UIPopup::Close();
            return RedeemCode(code);
        }
        if (!known) Refuse(invalidCodeL.Value());
        KeepOpen();
    }
    /// The tap that closes a message doesn't close this as well.
    void Close() override {
        if (!preventClose) UIPopup::Close();
    }

private:
    static void Refuse(const std::string& text) {
        DisplayManager::Instance()->CreateTextPopup(text, true)->SetErrorPanel();
    }
    void KeepOpen() {
        constexpr float kSeconds = 0.1f;
        preventClose = true;
        cooldown.Stop();
        cooldown = AfterReal(this, kSeconds, [this] { preventClose = false; });
    }

    // --- whether it counts

    bool CanRedeemCode(const Code& code) {
        std::string refusal = RefusalOf(code);
        if (!refusal.empty()) {
            Refuse(refusal);
            return false;
        }
        Queue missing = MissingWeapons(code);
        if (missing.empty()) return true;
        MenuPopupQueue::ShowHere(missing);
        return false;
    }

    std::string RefusalOf(const Code& code) const {
        if (code.isDeprecated)
            return code.deprecationMessage ? code.deprecationMessage.Value() : deprecationMessage.Value();
        if (!code.multiRedeemable && DataManager::LoadBool(code.KEY_CODE_USED())) return alreadyRedeemedCodeL.Value();
        std::optional<DateTime> from = code.availableFrom, until = code.availableUntil,
                                now = ValidatedDateProvider::Date();
        if (!from && !until) return "";
        if (!now) return noConnectionL.Value();
        return (from && *now < *from) || (until && *now > *until) ? noLongerAvailableL.Value() : "";
    }

    /// A look is worth nothing without its weapon.
    Queue MissingWeapons(const Code& code) const {
        Queue queue;
        std::vector<std::string> named;
        for (Ref<Customization> each : code.customizationsToUnlock) {
            Ref<WeaponCustomization> skin = each.As<WeaponCustomization>();
            if (!skin || skin->IsDefaultItem() || skin->GetWeaponData()->IsUnlocked()) continue;
            Ref<WeaponData> weapon = skin->GetWeaponData();
            if (std::count(named.begin(), named.end(), weapon->Id()) > 0) continue;
            named.push_back(weapon->Id());
            std::string text = baseWeaponNotUnlockedL.With("$weaponName", weapon->UnlockableName().Value());
            queue.push_back({PopupsUI::GetPopupUI(PopupsUI::Type::TextPopup), [text](Ref<UIPopup> popup) {
                                 popup.As<TextPopupUI>()->Initialize(text, true)->SetErrorPanel();
                             }});
            if (weapon->IsForAds()) queue.push_back(OfferOf(weapon->GetDefaultWeaponCustomization()));
        }
        return queue;
    }
    PopupQueueItem OfferOf(Ref<WeaponCustomization> skin) const {
        return {adWeaponOfferPopupTemplate, [skin](Ref<UIPopup> popup) {
                    popup.As<AdWeaponOfferPopup>()->Initialize(skin,
                                                               CustomizationAdBuyButton::Source::OfferPopupCodeField);
                }};
    }

    // --- what it brings

    void RedeemCode(const Code& code) {
        if (code.resetSaveData) return StartAnew(code);
        Queue queue = CreatePopupQueue(code);
        RedeemCodeRewards(code);
        MenuPopupQueue::ShowHere(queue);
        Analytics::LogCustomEvent("code_claimed", {{"code", code.codeText}});
        DataManager::Save(true, code.KEY_CODE_USED());
        DataManager::SaveSavefile();
    }

    static void RedeemCodeRewards(const Code& code) {
        for (Ref<Customization> skin : code.customizationsToUnlock) skin->SaveAsUnlocked();
        const std::pair<RewardType, int> amounts[] = {{RewardType::Gold, code.goldToReceive},
                                                      {RewardType::AbilityToken, code.abilityTokensToReceive},
                                                      {RewardType::LevelTicket, code.rewardTickets},
                                                      {RewardType::RespawnKey, code.respawnKeys},
                                                      {RewardType::EventCurrency, code.eventCurrency}};
        for (auto [type, amount] : amounts) {
            if (amount > 0) CurrencyBalance::Of(type)->AddValue(amount, true);
        }
    }

    /// Of the old game nothing remains but that this code was used, and what was paid for, which the store brings
    /// again.
    static void StartAnew(const Code& code) {
        Analytics::LogCustomEvent("code_claimed", {{"code", code.codeText}});
        DataManager::DeleteEntireGamestate();
        DataManager::Save(true, code.KEY_CODE_USED());
        services::LocalStore().Save();
        App::Restart();
    }

    Queue CreatePopupQueue(const Code& code) const {
        Queue queue;
        int gold = code.goldToReceive, tokens = code.abilityTokensToReceive, coins = code.eventCurrency;
        if (code.rewardTickets > 0)
            queue.push_back(Rewards::InTurn({{RewardType::LevelTicket, code.rewardTickets}}, false));
        if (code.respawnKeys > 0) queue.push_back(Rewards::InTurn({{RewardType::RespawnKey, code.respawnKeys}}, false));
        if (gold > 0 || tokens > 0)
            queue.push_back(Rewards::InTurn({{RewardType::Gold, gold}, {RewardType::AbilityToken, tokens}}, true));
        if (coins > 0) queue.push_back(Rewards::InTurn({{RewardType::EventCurrency, coins}}, false));
        AddSkins(code, queue);
        return queue;
    }

    /// First what was won, then what else can be had for the same weapons.
    void AddSkins(const Code& code, Queue& queue) const {
        std::vector<Ref<WeaponCustomization>> offers;
        for (Ref<Customization> each : code.customizationsToUnlock) {
            Ref<WeaponCustomization> skin = each.As<WeaponCustomization>();
            if (!skin) continue;
            queue.push_back(ShowcasePopup::InTurn(skin));
            for (Ref<WeaponCustomization> other : skin->GetWeaponData()->WeaponCustomizations()) {
                bool isOffer = other != skin && !other->IsDefaultItem() && !other->IsUnlocked() && other->IsForAds();
                if (isOffer && std::count(offers.begin(), offers.end(), other) == 0) offers.push_back(other);
            }
        }
        for (Ref<WeaponCustomization> skin : offers) queue.push_back(OfferOf(skin));
    }

    Ref<CodeHolder> codeHolder;
    Ref<InputField> codeInputField;
    Ref<AdWeaponOfferPopup> adWeaponOfferPopupTemplate;
    LocalizedString invalidCodeL, alreadyRedeemedCodeL, noConnectionL, noLongerAvailableL, baseWeaponNotUnlockedL,
        deprecationMessage;
    EDITOR_FIELDS(CodeField, UIPopup, codeHolder, codeInputField, adWeaponOfferPopupTemplate, invalidCodeL,
                  alreadyRedeemedCodeL, noConnectionL, noLongerAvailableL, baseWeaponNotUnlockedL, deprecationMessage)
    OPERATIONS(Confirm)
    bool preventClose = false;
    Routine cooldown;
};
COMPONENT(CodeField);

}  // namespace Zandrel
