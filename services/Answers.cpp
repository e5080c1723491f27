#include "services/Answers.h"

#include <map>
#include <memory>
#include <sstream>
#include <utility>

#include "engine/Clock.h"
#include "engine/MainThread.h"
#include "script/Script.h"

namespace services {
namespace {

using engine::Clock::SinceStart;

struct Answer {
    std::string value;
    double late = 0;
    int times = 1;
};

std::map<std::string, Answer>& All() {
    static std::map<std::string, Answer> answers;
    return answers;
}
[[maybe_unused]] const bool added = [] {
    script::AddCommand("answer", [](script::Words& words) {
        std::string name = words.Next();
        Answers::Set(name, words.Rest());
    });
    return true;
}();

Answer Read(const std::string& text) {
    Answer answer;
    std::istringstream words(text);
    std::string word;
    while (words >> word) {
        if (word == "late") {
            if (!(words >> answer.late)) throw std::runtime_error("late by how many seconds?");
        } else if (word == "twice") {
            answer.times = 2;
        } else if (word == "never") {
            answer.times = 0;
        } else {
            std::string rest;
            std::getline(words, rest);
            answer.value = word + rest;
        }
    }
    return answer;
}

void TellAt(double time, const std::function<void()>& tell) {
    engine::MainThread::Post([time, tell] { SinceStart() < time ? TellAt(time, tell) : tell(); });
}

void GiveUpAt(double time, const std::shared_ptr<std::function<void(const std::string&)>>& waiting) {
    engine::MainThread::Post([time, waiting] {
        if (!*waiting) return;  // answered
        SinceStart() < time ? GiveUpAt(time, waiting) : std::exchange(*waiting, nullptr)(Answers::kTimedOut);
    });
}

}  // namespace

std::string Answers::Get(const std::string& name, const std::string& usual) {
    auto found = All().find(name);
    return found == All().end() || found->second.value.empty() ? usual : found->second.value;
}

void Answers::Tell(const std::string& name, const std::string& usual, std::function<void(const std::string&)> tell) {
    auto found = All().find(name);
    Answer answer = found == All().end() ? Answer() : found->second;
    std::string value = answer.value.empty() ? usual : answer.value;
    for (int i = 0; i < answer.times; i++) TellAt(SinceStart() + answer.late, [tell, value] { tell(value); });
}

void Answers::TellOnce(const std::string& name, const std::string& usual, double patience,
                       std::function<void(const std::string&)> tell) {
    auto waiting = std::make_shared<std::function<void(const std::string&)>>(std::move(tell));
    Tell(name, usual, [waiting](const std::string& answer) {
        if (auto first = std::exchange(*waiting, nullptr)) first(answer);
    });
    GiveUpAt(SinceStart() + patience, waiting);
}

void Answers::Set(const std::string& name, const std::string& value) { All()[name] = Read(value); }

}  // namespace services
