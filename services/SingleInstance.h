#pragma once

#include <string>

namespace services {

/// Only one program plays with a save. Whoever starts it once more brings the running one to the front, which also gets
/// the link that he has opened.
class SingleInstance {
public:
    /// For a program that begins: true if another one plays with this save and has got the link, if there is any. Else
    /// this one is found from now on.
    static bool HandOver(const std::string& link, const std::string& saveFolder);
    /// This one is found from now on, whoever was before.
    static void Listen(const std::string& saveFolder);
    /// What a later start has handed over: each link once, and else empty.
    static std::string TakeLink();
    /// For a program that waits in the background: it comes to the front if it was started once more.
    static void ComeIfCalled();
};

}  // namespace services
