#pragma once
#include <string>

// The same page with no more than some hundred boxes in each other: the time for a layout grows with the square of
// that.
std::string Flatten(std::string html);
