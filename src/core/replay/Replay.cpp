/*
 * Records the messages of a colosseum battle, stores them as a gzip file and reads such files
 * back. StartRecord opens a recording, Encode adds frames with their times, SetPlayerData and
 * SetEnemyData add the sides, and FinishRecord writes it all out; these last four do nothing
 * unless isRecord_ is set. While it is set, records_ holds an array. Reading goes from PackedFile
 * through an ObjectReader into head_, which also holds the sides of a running recording, so
 * loading a file meanwhile replaces them.
 */
#include "Replay.h"

#include <zlib.h>

#include <filesystem>
#include <unordered_set>
#include <utility>

#include "ObjectReader.h"
#include "engine/AppFolders.h"
#include "engine/Log.h"
#include "engine/WallClock.h"
#include "masterdata/GameSettingsHelper.h"
#include "net/WorkBuffer.h"
#include "protocol/CommandIds.h"
#include "protocol/colosseum_characterinformation_struct.h"

#undef FAR  // zlib's; a name of the tables, too

namespace Norwend::Network {

using namespace mission_protocol;

namespace {

constexpr std::uint64_t kProtocolMajor = 5, kProtocolMinor = 5;

// Encode drops a frame whose command isn't listed here, so a message that playback needs has to be
// in this set.
const std::unordered_set<std::uint64_t> kRecordedMessages{
    CommandIds::A2C_battle_cancel_skill,
    CommandIds::A2C_battle_condition_damage,
    CommandIds::A2C_battle_damage,
    CommandIds::A2C_battle_deadobject,
    CommandIds::A2C_battle_move_cancel_notfiy,
    CommandIds::A2C_battle_move_notfiy,
    CommandIds::A2C_battle_pop_character,
    CommandIds::A2C_battle_pop_gimmick,
    CommandIds::A2C_battle_skill_use,
    CommandIds::A2C_battle_skillaction,
    CommandIds::A2C_battle_skillmove,
    CommandIds::A2C_battle_stack_fluctuation,
    CommandIds::A2C_battle_update_condition,
    CommandIds::A2C_battle_update_skill,
    CommandIds::B2C_colosseum_create_characters,
    CommandIds::B2C_colosseum_initialize,
    CommandIds::B2C_recv_chat_messsage,
    CommandIds::B2C_response_all_character_data,
    CommandIds::B2C_response_colosseum_add_deck_character,
    CommandIds::B2C_response_colosseum_add_elixir,
    CommandIds::B2C_response_colosseum_battle_countdown,
    CommandIds::B2C_response_colosseum_break_tower,
    CommandIds::B2C_response_colosseum_norwends,
    CommandIds::B2C_response_colosseum_elixir_debt,
    CommandIds::B2C_response_colosseum_elixir_debt_liquidation,
    CommandIds::B2C_response_colosseum_enemy_set_characters,
    CommandIds::B2C_response_colosseum_immediate_add_elixir,
    CommandIds::B2C_response_colosseum_result,
    CommandIds::B2C_response_colosseum_set_characters,
    CommandIds::B2C_response_colosseum_start_countdown,
    CommandIds::B2C_response_colosseum_state,
    CommandIds::B2C_response_start_character,
    CommandIds::B2C_send_colosseum_character_data,
};

// Replays hold frames in buffers of these sizes, the rest filled with zeros; a larger frame has a buffer of its own
// size.
std::vector<std::uint8_t> CopyForReplay(std::span<const std::uint8_t> frame) {
    std::vector<std::uint8_t> buffer(frame.begin(), frame.end());
    // The first size that is strictly larger wins: 300 bytes go into 512, but exactly 512 bytes go
    // into 8192. From 32768 bytes on, the frame keeps its own length.
    for (const std::size_t size : {512, 8192, 32768})
        if (frame.size() < size) {
            buffer.resize(size);
            // Without this, a small frame would go on growing to the largest size.
            break;
        }
    return buffer;
}

// Unpacks a file as far as it is read.
class PackedFile {
public:
    explicit PackedFile(const std::string& path) : file_(gzopen(path.c_str(), "rb")) {
        if (!file_)
            throw StoredObjectError("the file can't be opened");
        // zlib accepts a buffer size only before the first read.
        gzbuffer(file_, 64 * 1024);
    }
    ~PackedFile() { gzclose(file_); }
    // A copy would close the same handle a second time.
    PackedFile(const PackedFile&) = delete;

    void Read(void* to, std::size_t size) {
        // zlib hands out a file that isn't gzip unchanged; gzdirect tells that case, which counts
        // as damage here.
        if (gzread(file_, to, static_cast<unsigned>(size)) != static_cast<int>(size) || gzdirect(file_))
            throw StoredObjectError("the file ends too early or is damaged");
    }
    // The check sum stands at the end.
    void ReadEnd() {
        char more;
        // The objects end before zlib has looked at the trailer. Asking for one more byte makes it
        // go on to the end and compare the check sum; the result shows in gzerror, not in the
        // byte.
        gzread(file_, &more, 1);
        int error = Z_OK;
        gzerror(file_, &error);
        if (error != Z_OK)
            throw StoredObjectError("the file is damaged");
    }

private:
    const gzFile file_;
};

}  // namespace

void Replay::StartRecord(RecordType type, std::uint64_t startTime) {
    isRecord_ = true;
    type_ = type;
    started_ = WallClock::SecondsSinceStart();
    startTime_ = startTime;
    records_.emplace();
    // The first entry has command 0 and no frame; it only carries the start time.
    records_->push_back({0, std::nullopt, startTime});
}

bool Replay::IsRecorded(std::uint64_t commandId) {
    return kRecordedMessages.contains(commandId);
}
void Replay::Encode(const WorkBuffer& frame) {
    if (!isRecord_ || type_ != RecordType::Colosseum || !IsRecorded(frame.CommandID()))
        return;
    // The server's time is taken once, at the start, and the local clock adds what has passed
    // since. With a start of 1000000 and 2.5 seconds gone, the frame gets 1002500.
    const double elapsed = 1000 * (WallClock::SecondsSinceStart() - started_);
    records_->push_back(
        {frame.CommandID(), CopyForReplay(frame.Bytes()), startTime_ + static_cast<std::uint64_t>(elapsed)});
}

// Sides given before StartRecord are ignored, so the recording has to run first.
void Replay::SetPlayerData(const std::vector<colosseum_characterinformation_struct>& characterInfo) {
    if (isRecord_)
        head_.playerTeam.emplace(characterInfo);
}

void Replay::SetEnemyData(const std::vector<colosseum_characterinformation_struct>& characterInfo) {
    if (isRecord_)
        head_.enemyTeam.emplace(characterInfo);
}

StoredArray<colosseum_characterinformation_struct> Replay::GetPlayerData() {
    return head_.playerTeam ? head_.playerTeam->Revert() : std::nullopt;
}

StoredArray<colosseum_characterinformation_struct> Replay::GetEnemyData() {
    return head_.enemyTeam ? head_.enemyTeam->Revert() : std::nullopt;
}

void Replay::ClearRecord() {
    isRecord_ = false;
    head_.playerTeam.reset();
    head_.enemyTeam.reset();
    records_.reset();
}

void Replay::FinishRecord(const std::string& fileName) {
    // The exchange comes first, so the recording ends even if the name is empty or taken. Nothing
    // is written then, and the frames stay in memory until ClearRecord or the next StartRecord.
    if (!std::exchange(isRecord_, false) || fileName.empty() || std::filesystem::exists(GetPath(fileName)))
        return;
    // CanPlayReplay compares this number with that of the current game settings.
    head_.version = Zoz::GameSettingsHelper::ColosseumReplayVersion();
    head_.major = kProtocolMajor;
    head_.minor = kProtocolMinor;
    Files::Write(GetPath(fileName), WriteReplay(head_, records_));
    records_.reset();
}

void Replay::SaveRecord(const std::string& fileName, std::string_view datas) const {
    if (!fileName.empty() && !std::filesystem::exists(GetPath(fileName)))
        Files::Write(GetPath(fileName), datas);
}

StoredArray<RecordData> Replay::Decode(const std::string& fileName) {
    const std::string path = GetPath(fileName);
    if (fileName.empty() || !std::filesystem::exists(path))
        return std::nullopt;
    try {
        PackedFile file(path);
        // The reader pulls its bytes through a reference to the file, which therefore has to be
        // declared first and outlive it.
        ObjectReader objects([&](void* to, std::size_t size) { file.Read(to, size); });
        ReadReplayHead(objects, head_);
        auto records = ReadReplayRecords(objects);
        // Only a full read gets as far as the check sum; records that fail it are not returned.
        file.ReadEnd();
        return records;
    } catch (...) {
        Log::Caught("replay " + fileName);
        return std::nullopt;
    }
}

bool Replay::LoadPlayerInfo(const std::string& fileName) {
    if (fileName.empty())
        return false;
    const std::string path = GetPath(fileName);
    try {
        if (std::filesystem::exists(path)) {
            PackedFile file(path);
            ObjectReader objects([&](void* to, std::size_t size) { file.Read(to, size); });
            // Stops after the sides, so the recording behind them is neither unpacked nor checked.
            ReadReplayHead(objects, head_);
            return true;
        }
    } catch (...) {
        Log::Caught("replay " + fileName);
    }
    // A missing or unreadable file leaves no sides behind, neither those of an earlier file nor
    // half of this one. An empty name returned above and left the head alone.
    head_.playerTeam.reset();
    head_.enemyTeam.reset();
    return false;
}

bool Replay::CanPlayReplay() const {
    return head_.version == Zoz::GameSettingsHelper::ColosseumReplayVersion();
}

std::string Replay::GetPath(const std::string& fileName) {
    return (AppFolders::Cache() / "Replay" / (fileName + Extension)).string();
}

}  // namespace Norwend::Network
