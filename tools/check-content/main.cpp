// Loads everything that is authored and names each fault with its file and line. "check-content --missing" also lists
// the classes, fields and operations that the content names and the program doesn't have.

#include <cstdio>
#include <string>

#include "Catalogue.h"
#include "Endings.h"
#include "Texts.h"
#include "engine/Content.h"
#include "engine/ContentFaults.h"

using namespace engine;

int main(int count, char** arguments) {
    Content::Check();
    CheckCatalogue();
    CheckEndings();
    CheckTexts();
    bool list = count > 1 && std::string(arguments[1]) == "--missing";
    size_t classes = 0, members = 0;
    for (auto& [name, place] : ContentFaults::Missing()) {
        (name.find('.') == name.npos ? classes : members)++;
        if (list) std::printf("%s (%s)\n", name.c_str(), place.c_str());
    }
    size_t faults = ContentFaults::Reported().size();
    std::printf("%zu faults; %zu classes and %zu fields and operations that the program doesn't have\n", faults,
                classes, members);
    Content::Clear();
    return faults ? 1 : 0;
}
