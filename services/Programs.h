#pragma once

#include <string>
#include <vector>

namespace services {

/// Starts another program of this machine, without a shell: each argument arrives as it is. A run without hands only
/// logs what it would start. False if there is no such program.
bool StartProgram(const std::vector<std::string>& command);

}  // namespace services
