#include "engine/PerRun.h"

#include <vector>

namespace engine {
namespace {
std::vector<PerRunBase*>& All() {
    static std::vector<PerRunBase*> all;
    return all;
}
}  // namespace

PerRunBase::PerRunBase() { All().push_back(this); }

void PerRunBase::ResetAll() {
    for (PerRunBase* value : All()) value->Reset();
}

bool PerRunBase::Covers(const void* address) {
    for (const PerRunBase* value : All()) {
        auto start = reinterpret_cast<const char*>(dynamic_cast<const void*>(value));
        if (address >= start && address < start + value->Size()) return true;
    }
    return false;
}

}  // namespace engine
