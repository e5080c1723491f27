#pragma once

#include "engine/Event.h"

namespace services {

/// Advertisements. On this machine those of the fair itself are shown, full-screen, with a countdown and a close button.
/// A script decides with "answer" how each step ends; every answer comes in a later frame.
class Ads {
public:
    enum class Kind { Rewarded, Interstitial };

    /// Nothing can be loaded before.
    static void Start(engine::Callback<bool> started);
    /// Answers with what went wrong, or with an empty text.
    static void Load(Kind kind, engine::Callback<const std::string&> loaded);
    static bool IsLoaded(Kind kind);

    struct Show {
        engine::Callback<> opened;
        engine::Callback<> rewarded;              ///< once, before or shortly after the end
        engine::Callback<const std::string&> ended;  ///< in any case exactly once: what went wrong, or empty
    };
    static void ShowLoaded(Kind kind, Show callbacks);
};

}  // namespace services
