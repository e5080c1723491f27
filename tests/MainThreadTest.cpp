#include "engine/MainThread.h"

#include <gtest/gtest.h>

#include <thread>

#include "tests/Host.h"

using namespace engine;

namespace {

struct MainThreadTest : testing::Test {
    Host host;
    std::string told;

    MainThread::Answer Tell(std::string word) {
        return [this, word] { told += word; };
    }
};

TEST_F(MainThreadTest, AnswersComeInTheOrderOfTheWorkWhateverTookLonger) {
    for (int i = 0; i < 20; i++) {
        MainThread::Work([this, i] {
            std::this_thread::sleep_for(std::chrono::milliseconds(i % 4));
            return Tell(std::to_string(i) + " ");
        });
    }
    MainThread::Post([this] {
        told += "post";
        MainThread::Post(Tell("later"));
    });
    EXPECT_EQ(told, "");
    host.Frame();
    EXPECT_EQ(told, "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 post");
    host.Frame();
    EXPECT_TRUE(told.ends_with("postlater"));
}

TEST_F(MainThreadTest, ARestartDropsWhatIsUnderWay) {
    std::atomic<bool> working = false;
    MainThread::Work([&] {
        working = true;
        while (MainThread::IsWanted()) std::this_thread::yield();
        return Tell("late");
    });
    MainThread::Post(Tell("posted"));
    while (!working) std::this_thread::yield();
    MainThread::Clear();
    MainThread::Work([&] { return Tell("new"); });
    host.Frame();
    MainThread::End();
    host.Frame();
    EXPECT_EQ(told, "new");
}

}  // namespace
