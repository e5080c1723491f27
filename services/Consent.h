#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Fields.h"

namespace services {

/// Asks the player, where the law wants it, whether advertisements and statistics may use his data, and keeps his
/// choice. Here it wants that only where the settings or a script say so. Every answer carries what went wrong, or an
/// empty text.
class Consent {
public:
    enum class Status { Unknown, NotRequired, Required, Obtained };  ///< obtained: yes or no
    using Answered = engine::Callback<const std::string&>;

    /// For a test: where the player is said to be, whatever the settings say. In the EEA he is asked at the start; in
    /// some states of the US he isn't, but can have his say in the game's settings.
    enum class Geography { Disabled, EEA, NotEEA, RegulatedUSState, Other };
    static void Pretend(Geography geography);

    static void Update(Answered updated);
    static void ShowFormIfRequired(Answered dismissed);
    static void ShowOptions(Answered dismissed);
    static void Reset();

    static Status GetStatus();
    /// Also statistics: where the player is asked, only after his yes.
    static bool CanRequestAds();
    static bool AreOptionsRequired();
    /// What the form has stored under one of the standard's names.
    static std::string ReadStoredString(const std::string& key);
};
ENUM_NAMES(Consent::Geography, Disabled, EEA, NotEEA, RegulatedUSState, Other)

}  // namespace services
