#pragma once
#include <string>

// Whether the player may give this name to somebody. When not, he is told why.
bool IsNewNameAllowed(const std::string& name);
