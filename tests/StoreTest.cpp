#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <csignal>
#include <random>

#include "services/SharedStore.h"
#include "tests/Host.h"

using namespace services;

namespace {

struct StoreTest : testing::Test {
    std::string folder = std::filesystem::temp_directory_path() / ("store-test-" + std::to_string(getpid()));
    std::string path = folder + "/save.json";

    StoreTest() { std::filesystem::create_directories(folder); }
    ~StoreTest() override { std::filesystem::remove_all(folder); }
};

TEST_F(StoreTest, WhatIsSavedComesBackExactly) {
    KeyValueStore store;
    store.Open(path);
    const std::pair<const char*, KeyValueStore::Value> values[] = {
        {"int", std::numeric_limits<int>::min()},
        {"round", 3.0f},
        {"third", 1 / 3.0f},
        {"least", std::numeric_limits<float>::denorm_min()},
        {"endless", INFINITY},
        {"bool", true},
        {"text", std::string("\"ü\"\n")},
    };
    for (const auto& [key, value] : values) store.Set(key, value);
    store.Set("none", NAN);
    store.Set("broken text", std::string("\xff"));
    store.Save();
    store.Set("int", 5);  // never saved

    KeyValueStore again;
    EXPECT_TRUE(again.Open(path));
    for (const auto& [key, value] : values) EXPECT_EQ(*again.Find(key), value) << key;
    EXPECT_TRUE(std::isnan(again.Get("none", 0.0f)));
    EXPECT_EQ(again.Get("round", 7), 7) << "a key of another type";
}

TEST_F(StoreTest, ADamagedFileIsKeptAside) {
    for (const std::string& text :
         std::vector<std::string>{"", "{\"ints\": {\"a\": 1", "[]", std::string(1'000'000, '[')}) {
        std::ofstream(path) << text;
        KeyValueStore store;
        EXPECT_FALSE(store.Open(path));
        EXPECT_TRUE(store.All().empty());
        EXPECT_TRUE(std::filesystem::exists(path + ".broken"));
    }
}

TEST_F(StoreTest, TheStateBeforeADamagedOneStays) {
    KeyValueStore store;
    store.Open(path);
    for (int state : {1, 2}) store.Set("state", state), store.Save();
    std::ofstream(path) << "{";
    for (int start : {1, 2}) {
        KeyValueStore again;
        EXPECT_TRUE(again.Open(path)) << "start " << start << ", without a save between them";
        EXPECT_EQ(again.Get("state", 0), 1);
    }
}

TEST_F(StoreTest, WhatTheDiskDoesNotTakeIsTold) {
    KeyValueStore store;
    store.Open(path);
    EXPECT_TRUE(store.Save());
    store.Open(folder + "/missing/save.json");
    EXPECT_FALSE(store.Save());
}

/// Saves one state after the other, each with the same number under all keys, until somebody ends it. Tells of each.
[[noreturn]] void SaveForEver(const std::string& path, int teller) {
    KeyValueStore store;
    store.Open(path);
    for (int state = store.Get("0", 0) + 1;; state++) {
        for (int key = 0; key < 300; key++) store.Set(std::to_string(key), state);
        store.Save();
        if (write(teller, "s", 1) != 1) std::abort();
    }
}

TEST_F(StoreTest, NoKillLeavesABrokenOrMixedState) {
    std::mt19937 random(7);
    int last = 0, told = 0;
    for (int kill = 0; kill < 100; kill++) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t child = fork();
        if (child == 0) SaveForEver(path, ends[1]);
        char saved = 0;
        for (int saves = kill % 3; saves > 0; saves--) told += static_cast<int>(read(ends[0], &saved, 1));
        usleep(std::uniform_int_distribution<useconds_t>(0, 3'000)(random));  // anywhere in the next one
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int end : ends) close(end);

        KeyValueStore store;
        bool isSound = store.Open(path);
        ASSERT_TRUE(isSound || last == 0) << "after kill " << kill;
        ASSERT_FALSE(std::filesystem::exists(path + ".broken"));
        int state = store.Get("0", 0);
        for (const auto& [key, value] : store.All()) ASSERT_EQ(std::get<int>(value), state) << key;
        ASSERT_GE(state, std::max(last, told)) << "a saved state is lost";
        last = state;
    }
}

TEST_F(StoreTest, TwoDevicesShareOneFolder) {
    SharedStore phone, desk;
    phone.Open(path), desk.Open(path);
    phone.Set("gold", 10), phone.Set("name", std::string("Ida"));
    phone.Merge();
    EXPECT_TRUE(desk.Merge());
    EXPECT_EQ(desk.Get("gold", 0), 10);

    desk.Set("gold", 25), desk.Remove("name");
    phone.Set("level", 3);
    desk.Merge();
    EXPECT_TRUE(phone.Merge());
    EXPECT_EQ(phone.Get("gold", 0), 25);
    EXPECT_FALSE(phone.Find("name"));
    EXPECT_TRUE(desk.Merge());
    EXPECT_EQ(desk.All(), phone.All());

    std::filesystem::remove(path);  // nobody means that everything was removed
    EXPECT_TRUE(desk.Merge());
    EXPECT_EQ(desk.Get("gold", 0), 25);

    std::filesystem::rename(folder, folder + "-away");
    desk.Set("gold", 30);
    EXPECT_FALSE(desk.Merge());
    std::filesystem::rename(folder + "-away", folder);
    EXPECT_TRUE(desk.Merge() && phone.Merge());
    EXPECT_EQ(phone.Get("gold", 0), 30);
}

TEST_F(StoreTest, NothingIsLostWhenSeveralDevicesSaveAtTheSameMoment) {
    constexpr const char* kDevices[] = {"phone", "tablet", "desk"};
    constexpr int kSaves = 10, kPatience = 100;
    auto saved = [this](const char* device) {
        KeyValueStore store;
        return store.Open(path) ? store.Get(device, 0) : 0;
    };
    for (const char* device : kDevices) {
        if (fork() != 0) continue;
        SharedStore store;
        store.Open(path);
        for (int save = 1; save <= kSaves; save++) store.Set(device, save), store.Merge();
        // A merge that finds the folder taken for long leaves it to the next one.
        for (int i = 0; i < kPatience && saved(device) != kSaves; i++) store.Merge();
        _exit(0);
    }
    while (wait(nullptr) > 0) {
    }
    for (const char* device : kDevices) EXPECT_EQ(saved(device), kSaves) << device;
}

}  // namespace
