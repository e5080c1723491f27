#pragma once

#include "game/collection/Customizable.h"

namespace Zandrel {

/// The gift codes of the build.
class CodeHolder : public Asset {
public:
    struct Date : std::optional<DateTime> {
        void Read(const Value& value, FieldReader& reader);
    };
    struct Code {
        std::string codeText;  ///< lower case, as it is compared
        std::vector<std::string> alternativeCodeTexts;
        bool multiRedeemable = false;
        bool isDeprecated = false;
        LocalizedString deprecationMessage;
        std::vector<Ref<Customization>> customizationsToUnlock;
        int goldToReceive = 0, abilityTokensToReceive = 0, respawnKeys = 0, rewardTickets = 0, eventCurrency = 0;
        Date availableFrom, availableUntil;  ///< of the trusted date, both ends included; empty = open
        bool resetSaveData = false;

        DataManagerKeys::Key KEY_CODE_USED() const { return {DataManagerKeys::Type::Bool, "code_" + codeText}; }

        RECORD_FIELDS(Code, codeText, alternativeCodeTexts, multiRedeemable, isDeprecated, deprecationMessage,
                      customizationsToUnlock, goldToReceive, abilityTokensToReceive, respawnKeys, rewardTickets,
                      eventCurrency, availableFrom, availableUntil, resetSaveData)
    };

    const std::vector<Code>& Codes() const { return codes; }

private:
    std::vector<Code> codes;
    EDITOR_FIELDS(CodeHolder, Asset, codes)
};

}  // namespace Zandrel
