#pragma once
#include <optional>
#include <string>
#include <vector>

// Recordings of duels that members have shared. What the server has said of a file is
// remembered, however often its row is shown: that it is there for good, else for some seconds.
namespace GuildReplayFiles {

// The first of them that the server has, or "". None while it hasn't answered yet: ask again.
std::optional<std::string> Find(const std::vector<std::string>& fileNames);
void Forget(const std::string& fileName);  // it may be there now
bool IsHere(const std::string& fileName);  // on this device

}  // namespace GuildReplayFiles
