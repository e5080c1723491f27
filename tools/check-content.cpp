// Loads everything that is authored and names each fault with its file and line. "check-content --missing" also lists
// the classes, fields and operations that the content names and the program doesn't have.

#include <cstdio>
#include <string>

#include "engine/Content.h"
#include "engine/ContentFaults.h"

using namespace engine;

int main(int count, char** arguments) {
    std::vector<std::string> faults = Content::Check();
    size_t classes = 0, members = 0;
    for (auto& [name, place] : ContentFaults::Missing()) {
        (name.find('.') == name.npos ? classes : members)++;
        if (count > 1 && std::string(arguments[1]) == "--missing")
            std::printf("%s (%s)\n", name.c_str(), place.c_str());
    }
    std::printf("%zu faults; %zu classes and %zu fields and operations that the program doesn't have\n", faults.size(),
                classes, members);
    return faults.empty() ? 0 : 1;
}
