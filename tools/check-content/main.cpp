// Loads everything that is authored and names each fault with its file and line, also what the content asks of the
// program in vain. "check-content FOLDER" looks at other content than this game's.

#include <cstdio>

#include "Catalogue.h"
#include "Endings.h"
#include "Texts.h"
#include "engine/Content.h"
#include "engine/ContentFaults.h"

using namespace engine;

int main(int count, char** arguments) {
    if (count > 1) Content::SetFolder(arguments[1]);
    Content::Check();
    CheckCatalogue();
    CheckEndings();
    CheckTexts();
    size_t faults = ContentFaults::Reported().size();
    std::printf("%zu faults\n", faults);
    Content::Clear();
    return faults ? 1 : 0;
}
