#include "game/collection/CodeHolder.h"

namespace Zandrel {

ASSET(CodeHolder);

void CodeHolder::Date::Read(const Value& value, FieldReader& reader) {
    bool isOpen = value.IsString() && value.String().empty();
    *this = {DateTime::Parse(value.String())};
    if (!has_value() && !isOpen) reader.Fail(value, "a date like \"2026-12-01 00:00\"");
}

}  // namespace Zandrel
