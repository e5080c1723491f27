// Loads everything that is authored and names each fault with its file and line. "check-content --missing" also lists
// the classes, fields and operations that the content names and the program doesn't have.

#include <algorithm>
#include <cstdio>
#include <string>

#include "Catalogue.h"
#include "Endings.h"
#include "Texts.h"
#include "engine/Content.h"
#include "engine/ContentFaults.h"

using namespace engine;

/// Prints what the program doesn't have and returns whether that is a fault: as long as classes are missing, it is
/// being built, and their fields and operations may be behind, too.
bool ReportMissing(bool list) {
    std::map<std::string, std::string> missing = ContentFaults::Missing();
    auto isClass = [](auto& each) { return each.first.find('.') == std::string::npos; };
    auto classes = std::count_if(missing.begin(), missing.end(), isClass);
    for (auto& [name, place] : missing) {
        if (list || !classes) std::printf("%s: the program has no %s\n", place.c_str(), name.c_str());
    }
    std::printf("The program lacks %td classes and %td fields and operations.\n", classes, missing.size() - classes);
    return !classes && !missing.empty();
}

int main(int count, char** arguments) {
    Content::Check();
    CheckCatalogue();
    CheckEndings();
    CheckTexts();
    bool lacksSome = ReportMissing(count > 1 && std::string(arguments[1]) == "--missing");
    size_t faults = ContentFaults::Reported().size();
    std::printf("%zu faults\n", faults);
    Content::Clear();
    return faults || lacksSome ? 1 : 0;
}
