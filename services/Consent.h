#pragma once

#include <string>

#include "engine/Event.h"

namespace services {

/// Asks the player, where the law wants it, whether advertisements and statistics may use his data, and keeps his
/// choice. Here it wants that only where the settings or a script say so. Every answer carries what went wrong, or an
/// empty text.
class Consent {
public:
    enum class Status { Unknown, NotRequired, Required, Obtained };  ///< obtained: yes or no
    using Answered = engine::Callback<const std::string&>;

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

}  // namespace services
