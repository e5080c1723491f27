#include "engine/Calls.h"

#include "engine/World.h"

namespace engine {
namespace {

Ref<Component> FindTarget(Object& from, const Class& type) {
    for (Ref<Object> here = &from; here; here = here->Parent()) {
        if (Ref<Component> found = here->Find(type)) return found;
    }
    return World::Find(type);
}

}  // namespace

void Calls::Run(Object& from, const std::string& said) const {
    std::string place = from.Path();
    Ref<Object> caller = &from;
    for (const Call& call : std::vector(calls)) {  // the caller may be changed meanwhile
        if (!caller) return;
        auto where = [&] { return "in " + std::string(call.operation->name) + ", called by " + place; };
        Log::Guard(where, [&] {
            Ref<Component> target = FindTarget(*caller, *call.type);
            if (!target) throw ProgramError("there is no " + std::string(call.type->name));
            call.operation->call(*target, call.argument.empty() ? said : call.argument);
        });
    }
}

void Calls::Read(const Value& value, FieldReader& reader) {
    calls.clear();
    if (!value.IsList()) return Add(value, reader);
    for (const Value& call : value.Items()) Add(call, reader);
}

void Calls::Add(const Value& value, FieldReader& reader) {
    std::string_view text = value.String();
    size_t dot = text.find('.'), bracket = text.find('(');
    if (dot == text.npos || dot > bracket || (bracket != text.npos && text.back() != ')')) {
        return reader.Fail(value, "\"Class.Operation\" or \"Class.Operation(argument)\"");
    }
    std::string_view argument = bracket == text.npos ? "" : text.substr(bracket + 1, text.size() - bracket - 2);
    std::string_view name = text.substr(dot + 1, bracket == text.npos ? bracket : bracket - dot - 1);
    const Class* type = Class::Find(text.substr(0, dot));
    const Operation* operation = type ? type->FindOperation(name) : nullptr;
    if (!operation) return reader.Fail(value, type ? "an operation of " + std::string(type->name) : "one of a class");
    calls.push_back({type, operation, std::string(argument)});
}

std::string Calls::Print() const {
    std::string all;
    for (const Call& call : calls) {
        all += (all.empty() ? "" : ", ") + std::string(call.type->name) + "." + std::string(call.operation->name);
        if (!call.argument.empty()) all += "(" + call.argument + ")";
    }
    return all;
}

}  // namespace engine
