#include "engine/Ref.h"

namespace engine {
namespace {
std::vector<uint32_t> freeSlots;
uint32_t lastGeneration = 0;
}  // namespace

Referable::Referable() {
    if (freeSlots.empty()) {
        handle.slot = static_cast<uint32_t>(Handle::generations.size());
        Handle::generations.push_back(0);
    } else {
        handle.slot = freeSlots.back();
        freeSlots.pop_back();
    }
    handle.generation = ++lastGeneration;
    Handle::generations[handle.slot] = handle.generation;
}

Referable::~Referable() { Retire(); }

void Referable::Retire() {
    if (!handle.Alive()) return;
    Handle::generations[handle.slot] = 0;
    freeSlots.push_back(handle.slot);
}

}  // namespace engine
