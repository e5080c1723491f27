#pragma once

#include <string>

namespace Zandrel {

/// Keeps the latest errors and warnings of the whole program for failure reports.
class RecentLogBuffer {
public:
    /// Begins to listen, with nothing kept; once when the program starts.
    static void Initialize();
    /// One line for each, in the order in which they came; "(none)" if there are none.
    static std::string Dump();
};

}  // namespace Zandrel
