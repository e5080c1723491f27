#pragma once

#include "engine/Event.h"

namespace services {

/// Advertisements. On this machine those of the fair itself are shown, full-screen, with a countdown and a close
/// button. A script decides with "answer" how each step ends; every answer comes in a later frame.
class Ads {
public:
    enum class Kind { Rewarded, Interstitial };

    struct Error {
        std::string message;  ///< empty: all went well
        int code = 0;
        std::string domain = "zandrel.ads";
        explicit operator bool() const { return !message.empty(); }
        std::string Describe() const { return message + " (code " + std::to_string(code) + ", " + domain + ")"; }
    };

    /// Nothing can be loaded before. Answers with what went wrong, or with an empty text.
    static void Start(engine::Callback<const std::string&> started);
    /// Whether the player's data may be used to choose them.
    static void SetDataUse(bool allowed);
    /// Answers once, after half a minute at the latest.
    static void Load(Kind kind, engine::Callback<const Error&> loaded);
    static bool IsLoaded(Kind kind);
    /// By which the network knows the one that is loaded; empty if there is none.
    static std::string ResponseId(Kind kind);

    struct Show {
        engine::Callback<> opened;
        engine::Callback<> rewarded;           ///< once, before or shortly after the end
        engine::Callback<const Error&> ended;  ///< once
    };
    /// Until it opens, nothing below it can be touched.
    static void ShowLoaded(Kind kind, Show callbacks);
    /// From the request to show it to its end.
    static bool IsShowing(Kind kind);
};

}  // namespace services
