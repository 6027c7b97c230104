#pragma once
#include "RecordData.h"
#include "RecordPlayerInfoData.h"

namespace Norwend::Network {

class ObjectReader;

// What a replay file tells before the recording itself: all that a list of replays needs.
struct ReplayHead {
    std::uint64_t version = 0, major = 0, minor = 0;
    std::optional<RecordPlayerInfoData> playerTeam, enemyTeam;
};

// The file is the packed form of six objects: the head's five and the recording.
std::string WriteReplay(const ReplayHead& head, const StoredArray<RecordData>& records);

// These fail for anything but a replay, which may come from a stranger; what was read before the failure stays in the
// head.
void ReadReplayHead(ObjectReader& objects, ReplayHead& head);
std::vector<RecordData> ReadReplayRecords(ObjectReader& objects);

}  // namespace Norwend::Network
