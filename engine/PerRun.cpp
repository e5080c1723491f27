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

}  // namespace engine
