#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <new>

#include "tests/Round.h"

namespace {
std::atomic<long> allocations = 0;
}

// These count for the whole test program. All three belong together: what one gives, the other takes back.
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    allocations++;
    return std::malloc(size);
}
void* operator new(size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace Zandrel {
namespace {

/// Boxes fly, the player aims at them: what that takes is there already. Only missions and pools that look up once a
/// second need a little.
TEST_F(Round, NeedsNoMemoryFromFrameToFrame) {
    Vec2 middle{static_cast<float>(Renderer::Width()) / 2, static_cast<float>(Renderer::Height()) / 2};
    for (int i = 0; i < 5; i++) Throw({static_cast<float>(i), -3}, {0, 11});
    Input::FingerDown(1, middle);
    int framesThatAllocate = 0;
    for (int frame = 0; frame < 270; frame++) {
        long before = allocations;
        Input::FingerMoved(1, middle + Vec2{0, static_cast<float>(frame)});
        host.Frame();
        bool isWarm = frame >= 150;
        if (isWarm && allocations != before) framesThatAllocate++;
    }
    EXPECT_LE(framesThatAllocate, 2);
}

}  // namespace
}  // namespace Zandrel
