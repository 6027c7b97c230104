#pragma once
#include <filesystem>

namespace LocalWorld {

// Whether the tables of this process have the second set of sample rows, too: what is rare, missing or long. Those whom
// nobody plays have no title and no badge then, and one of them no guild. Said before the first world is made.
inline bool hasOtherRows = false;
std::filesystem::path OtherRows();  // their folder; empty where they aren't wanted

}  // namespace LocalWorld
