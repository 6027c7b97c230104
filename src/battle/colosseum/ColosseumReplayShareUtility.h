#pragma once
#include <cstdint>
#include <string>

// Sends a replay to the server from where other players can watch it. One at a time; the player sees how far it is.
namespace Norwend::Zoz::ColosseumReplayShareUtility {

void ShareStart(std::uint32_t historyId, const std::string& fileName);  // nothing while another one is under way
bool IsEndedShare();
std::string UploadPhpUrl();  // of the chosen world
std::string DownloadUrl();   // the same, before the name of a file

}  // namespace Norwend::Zoz::ColosseumReplayShareUtility
