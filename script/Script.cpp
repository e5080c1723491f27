#include "script/Script.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Renderer.h"

namespace script {

using namespace engine;

namespace {

using Command = std::function<void(Words&)>;

std::map<std::string, Command>& Commands() {
    static std::map<std::string, Command> commands;
    return commands;
}

// --- faults

std::vector<std::string> expected;
std::atomic<int> expectedCount = 0;

void LookWhetherExpected(Log::Kind kind, const std::string& text) {
    if (kind == Log::Kind::Message || kind == Log::Kind::Warning) return;
    expectedCount += std::any_of(expected.begin(), expected.end(),
                                 [&](const std::string& part) { return text.find(part) != std::string::npos; });
}

/// Throws if there are more than before.
void FailOnFaults(int before) {
    if (FaultCount() > before) throw std::runtime_error("the program logged a fault");
}

/// "print tree" is a command of its own, "print" needn't be one.
const Command& FindCommand(Words& words) {
    std::string name = words.Next();
    auto found = Commands().find(name);
    Words ahead = words;
    if (ahead.AreLeft()) {
        auto longer = Commands().find(name + " " + ahead.Next());
        if (longer != Commands().end()) {
            found = longer;
            words = ahead;
        }
    }
    if (found == Commands().end()) throw std::runtime_error("unknown command");
    return found->second;
}

bool isOver = false;

/// What a script says at its head of the world outside holds before the game asks for it.
bool SetsStage(const std::string& line) {
    Words words(line);
    std::string first = words.AreLeft() ? words.Next() : "#";
    return first.starts_with('#') || first == "answer" || first == "date" || first == "expect";
}

// --- what frames cost

/// Processor time of this thread, in milliseconds: what else runs on the machine doesn't count.
double Spent() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

bool measures = false;
std::vector<double> played, drawn, both;

void RunFrame() {
    constexpr double kSeconds = 1.0 / kFramesPerSecond;
    if (!measures) return App::RunFrame(kSeconds);
    double start = Spent();
    App::RunFrame(kSeconds);
    double middle = Spent();
    Renderer::DrawFrame();
    played.push_back(middle - start);
    drawn.push_back(Spent() - middle);
    both.push_back(played.back() + drawn.back());
}

void PrintTimes(const char* what, std::vector<double>& times) {
    std::sort(times.begin(), times.end());
    auto at = [&times](double share) { return times[static_cast<size_t>(share * static_cast<double>(times.size()))]; };
    std::printf("%s %.3f ms, one in a hundred above %.3f, the worst %.3f\n", what, at(0.5), at(0.99), times.back());
    times.clear();
}

[[maybe_unused]] const bool added = [] {
    AddCommand("expect", [](Words& words) {
        if (expected.empty()) Log::AddListener(&LookWhetherExpected);
        expected.push_back(words.Rest());
    });
    AddCommand("measure", [](Words&) { measures = true; });
    AddCommand("print times", [](Words&) {
        if (played.empty()) throw std::runtime_error("nothing was measured");
        PrintTimes("a frame plays for", played);
        PrintTimes("a frame draws for", drawn);
        PrintTimes("a frame takes", both);
        measures = false;
    });
    return true;
}();

}  // namespace

// --- words

bool Words::AreLeft() const { return rest.find_first_not_of(" \t\r") != std::string::npos; }

std::string Words::Next() {
    if (!AreLeft()) throw std::runtime_error("something is missing");
    size_t start = rest.find_first_not_of(" \t\r");
    bool quoted = rest[start] == '"';
    size_t end = quoted ? rest.find('"', start + 1) : rest.find_first_of(" \t\r", start);
    if (quoted && end == std::string::npos) throw std::runtime_error("a quotation mark is missing");
    std::string word = quoted ? rest.substr(start + 1, end - start - 1) : rest.substr(start, end - start);
    rest = end == std::string::npos ? "" : rest.substr(end + quoted);
    return word;
}

double Words::Number() {
    std::string word = Next();
    char* end = nullptr;
    double number = std::strtod(word.c_str(), &end);
    if (*end != 0 || !std::isfinite(number)) throw std::runtime_error(word + " is no number");
    return number;
}

std::string Words::Rest() {
    if (!AreLeft()) return "";
    size_t start = rest.find_first_not_of(" \t\r"), end = rest.find_last_not_of(" \t\r");
    return std::exchange(rest, "").substr(start, end + 1 - start);
}

// --- playing

void AddCommand(const std::string& name, std::function<void(Words&)> command) { Commands()[name] = std::move(command); }

void Do(const std::string& line) {
    Words words(line);
    if (!words.AreLeft() || line[line.find_first_not_of(" \t\r")] == '#') return;
    isOver = Words(words).Rest() == "quit";
    if (isOver) return;
    if (App::IsQuitting()) throw std::runtime_error("the program has ended before");
    int faults = FaultCount();
    FindCommand(words)(words);
    if (words.AreLeft()) throw std::runtime_error("too much: " + words.Rest());
    FailOnFaults(faults);
}

void RunFrames(int count) {
    for (int i = 0; i < count && !App::IsQuitting(); i++) {
        int faults = FaultCount();
        RunFrame();
        FailOnFaults(faults);
    }
}

void RunUntil(const std::function<bool()>& condition, double longestSeconds) {
    for (long left = std::lround(longestSeconds * kFramesPerSecond); !condition(); left--) {
        if (left <= 0) throw std::runtime_error("waited in vain");
        if (App::IsQuitting()) throw std::runtime_error("the program has ended meanwhile");
        RunFrames(1);
    }
}

int FaultCount() { return Log::FaultCount() - expectedCount; }

int Run(const std::string& file) {
    std::ifstream text(file);
    int number = 0;
    std::string line = "the first frame";
    try {
        if (!text) throw std::runtime_error("there is no such script");
        bool more = true;
        for (; (more = static_cast<bool>(std::getline(text, line))) && SetsStage(line); number++) Do(line);
        RunFrames(1);  // the first scene is there
        if (const std::string& scene = App::GetOptions().scene; !scene.empty()) Do("wait scene " + scene + " 60");
        for (; more && !isOver; number++, more = static_cast<bool>(std::getline(text, line))) Do(line);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s:%d: %s: %s\n", file.c_str(), number + 1, line.c_str(), error.what());
        return 1;
    }
}

}  // namespace script
