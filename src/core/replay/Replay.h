#pragma once
#include <string>
#include <string_view>

#include "ReplayFile.h"

namespace Norwend::Network {

class WorkBuffer;

// Records what the server sends during a colosseum battle, keeps the recordings as files that players share, and reads
// such files. For the main thread.
class Replay {
public:
    static constexpr const char* Extension = ".gz";
    enum class RecordType : std::int32_t { Colosseum = 0, Enigma = 1 };

    // A new recording; `startTime` is the server's time in milliseconds.
    void StartRecord(RecordType type, std::uint64_t startTime);
    // Sees every frame that was handled, and keeps those that a battle is made of.
    void Encode(const WorkBuffer& frame);
    void SetPlayerData(const std::vector<mission_protocol::colosseum_characterinformation_struct>& characterInfo);
    void SetEnemyData(const std::vector<mission_protocol::colosseum_characterinformation_struct>& characterInfo);
    static bool IsRecorded(std::uint64_t commandId);  // such messages are
    void ClearRecord();
    // Writes the recording, unless the name is empty or taken.
    void FinishRecord(const std::string& fileName);

    // Keeps a downloaded replay, unless the name is empty or taken.
    void SaveRecord(const std::string& fileName, std::string_view datas) const;
    // Absent: there is no such file, or it can't be read.
    StoredArray<RecordData> Decode(const std::string& fileName);
    // Only both sides, which is quick.
    bool LoadPlayerInfo(const std::string& fileName);
    bool CanPlayReplay() const;  // asks about what was read last
    static std::string GetPath(const std::string& fileName);

    StoredArray<mission_protocol::colosseum_characterinformation_struct> GetPlayerData();
    StoredArray<mission_protocol::colosseum_characterinformation_struct> GetEnemyData();

private:
    ReplayHead head_;  // of the file read or written last, with the sides of the running recording
    StoredArray<RecordData> records_;
    bool isRecord_ = false;
    RecordType type_ = RecordType::Colosseum;
    std::uint64_t startTime_ = 0;
    double started_ = 0;
};

}  // namespace Norwend::Network
