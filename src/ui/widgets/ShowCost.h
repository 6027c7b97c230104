#pragma once
#include <cstdint>

class Label;

// What something costs, in a row that tells of what: it isn't there where nothing is to be paid.
void ShowCost(Label& label, std::uint64_t cost);
