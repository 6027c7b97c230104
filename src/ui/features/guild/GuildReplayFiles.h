#pragma once
#include <optional>
#include <string>
#include <vector>

// Recordings of duels that members have shared. Each file is asked for only once, however often its row is shown.
namespace GuildReplayFiles {

// The first of them that the server has, or "". None while it hasn't answered yet: ask again.
std::optional<std::string> Find(const std::vector<std::string>& fileNames);
void Forget(const std::string& fileName);  // it may be there now
bool IsHere(const std::string& fileName);  // on this device

}  // namespace GuildReplayFiles
