#pragma once
#include <cstdint>
#include <string>

#include "engine/Callback.h"

// Replays on the server from where players share them. One goes there or comes at a time, and the player sees how far
// it is.
namespace Norwend::Zoz::ColosseumReplayShareUtility {

void ShareStart(std::uint32_t historyId, const std::string& fileName);  // nothing while another one is under way
// `onHere` is called once its file is there; the player is told if it can't be had.
void DownloadStart(const std::string& fileName, const Callback<>& onHere);
bool IsEndedShare();
std::string UploadPhpUrl();  // of the chosen world
std::string DownloadUrl();   // the same, before the name of a file

}  // namespace Norwend::Zoz::ColosseumReplayShareUtility
