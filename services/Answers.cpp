#include "services/Answers.h"

#include <map>

#include "engine/PerRun.h"
#include "engine/Script.h"

namespace services {
namespace {

std::map<std::string, std::string>& All() {
    static std::map<std::string, std::string> answers;
    return answers;
}
[[maybe_unused]] const bool added = [] {
    engine::Script::AddCommand("answer", [](engine::Script::Words& words) {
        std::string name = words.Next();
        Answers::Set(name, words.Rest());
    });
    return true;
}();

}  // namespace

std::string Answers::Get(const std::string& name, const std::string& usual) {
    auto found = All().find(name);
    return found == All().end() ? usual : found->second;
}
void Answers::Set(const std::string& name, const std::string& value) {
    All()[name] = value;
}

}  // namespace services
