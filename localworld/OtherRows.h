#pragma once
#include <filesystem>

namespace LocalWorld {

// Whether the tables of this process have the second set of sample rows, too: what is rare, missing or long. Said
// before the first world is made.
inline bool hasOtherRows = false;
std::filesystem::path OtherRows();  // their folder; empty where they aren't wanted

}  // namespace LocalWorld
