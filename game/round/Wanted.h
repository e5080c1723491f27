#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// What abilities and power-ups want for a while, beside what the player has chosen: his choice isn't touched, and it
/// holds again as soon as the last of them has taken its wish back or has gone.
template <class T = bool>
class Wanted {
public:
    void Add(Referable* who, T what = true) {
        Remove(who);
        wishes.push_back({who, what});
    }
    void Remove(Referable* who) {
        std::erase_if(wishes, [&](const Wish& each) { return !each.who || each.who == Ref<Referable>(who); });
    }

    explicit operator bool() const { return Newest() != nullptr; }
    /// The newest wish counts.
    T Or(T otherwise) const { return *this ? Newest()->what : otherwise; }

private:
    struct Wish {
        Ref<Referable> who;
        T what;
    };
    const Wish* Newest() const {
        auto newest = std::find_if(wishes.rbegin(), wishes.rend(), [](const Wish& each) { return bool(each.who); });
        return newest == wishes.rend() ? nullptr : &*newest;
    }

    std::vector<Wish> wishes;
};

}  // namespace Zandrel
