#pragma once
#include <string>
#include <vector>

// Other programs, found by their names. Each argument reaches them as it stands: no shell ever sees it. Throws
// std::runtime_error when the program can't be started.
namespace Process {

void Start(std::vector<std::string> arguments);  // the program first; nobody waits for it
std::string Output(std::vector<std::string> arguments);

}  // namespace Process
