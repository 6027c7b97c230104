#pragma once
#include <string>

// A master data file of about this size: every table has rows of seeded values, with texts that are mostly Japanese.
std::string MakeBigFile(std::size_t bytes);
