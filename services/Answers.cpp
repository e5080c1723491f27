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
    engine::Script::AddCommand("answer", [](const std::string& rest) {
        size_t space = rest.find(' ');
        Answers::Set(rest.substr(0, space), space == std::string::npos ? "" : rest.substr(space + 1));
    });
    return true;
}();

}  // namespace

std::string Answers::Get(const std::string& name, const std::string& usual) {
    auto found = All().find(name);
    return found == All().end() ? usual : found->second;
}
void Answers::Set(const std::string& name, const std::string& value) { All()[name] = value; }

}  // namespace services
