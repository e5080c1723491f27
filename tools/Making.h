#pragma once

#include <fmt/format.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

/// What the tools have in common that make files for the game from those of a designer.

inline std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file) throw std::runtime_error("can't read " + path.string());
    return text.str();
}

/// Does `work` for each number below `count`, on all processors. False if one of them failed; `name` says which.
inline bool ForAll(size_t count, const std::function<void(size_t)>& work,
                   const std::function<std::string(size_t)>& name) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> worked = true;
    auto take = [&] {
        for (size_t i; (i = next++) < count;) {
            try {
                work(i);
            } catch (const std::exception& error) {
                fmt::print(stderr, "{}: {}\n", name(i), error.what());
                worked = false;
            }
        }
    };
    std::vector<std::jthread> crew;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) crew.emplace_back(take);
    crew.clear();
    return worked;
}

/// The whole of a `main` for a tool that is called "TOOL FROM OUT".
inline int RunTool(int count, char** arguments,
                   bool (*run)(const std::filesystem::path& from, const std::filesystem::path& out)) {
    if (count != 3) {
        fmt::print(stderr, "use: {} FROM OUT\n", std::filesystem::path(arguments[0]).filename().string());
        return 2;
    }
    try {
        std::filesystem::create_directories(arguments[2]);
        return run(arguments[1], arguments[2]) ? 0 : 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
