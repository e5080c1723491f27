#include "game/collection/CodeHolder.h"

namespace Zandrel {

ASSET(CodeHolder);

std::optional<DateTime> CodeHolder::Code::ReadDate(const std::string& text) {
    if (text.empty()) return {};
    std::optional<DateTime> date = DateTime::Parse(text);
    if (!date) throw ProgramError("a gift code's date isn't written as yyyy-MM-dd HH:mm: " + text);
    return date;
}

}  // namespace Zandrel
