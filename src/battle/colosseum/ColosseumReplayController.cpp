/*
 * Feeds the messages of a record to the network's receiver, each when ReplayTime reaches its
 * stamp. SetRecordData has to succeed before StartReplay, since the later steps read the list
 * without asking for its length. ReplayUpdate then works through it frame by frame until End.
 * index_ is the message to play next and index_ - 1 the one before it, so it never falls below 1.
 * ForceFinishReplay moves index and clock, then uses the same loop.
 */
#include "ColosseumReplayController.h"

#include <algorithm>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "engine/Log.h"
#include "field/scene/ColosseumEntry.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "net/MsgPackDecoder.h"
#include "protocol/CommandIds.h"
#include "protocol/DispatcherClient.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

bool ColosseumReplayController::SetRecordData(const std::string& fileName) {
    auto records = NetworkManager::GetInstance()->GetReplay().Decode(fileName);
    // The first record only marks the start, so at least one more is needed. On failure the data
    // of an earlier replay stays as it was.
    if (!records || records->size() < 2)
        return false;
    decodedData_ = std::move(*records);
    return true;
}
void ColosseumReplayController::StartReplay() {
    IsReplay = true;
    IsDoneReplay = isStartCountDown_ = isLeft_ = false;
    index_ = 1;
    heldBack_ = 0;
    // The clock starts at the first stamp: a message stamped 400 ms after it comes due about 0.4 s
    // into the replay.
    ReplayTime = decodedData_.front().Milliseconds;
}
void ColosseumReplayController::ForceFinishReplay() {
    if (!IsReplay)
        return;
    // Searched from the back, so the last result counts if there are several.
    const auto result = std::find_if(decodedData_.rbegin(), decodedData_.rend(), [](const Record& record) {
        return record.CommandID == CommandIds::B2C_response_colosseum_result;
    });
    const auto last = result == decodedData_.rend() ? decodedData_.rbegin() : result;
    // Turns the reverse iterator into an index: of 10 records with the result at 8, rend() - last
    // is 9, and 9 - 1 = 8. The maximum keeps it from going back to what has been played.
    index_ = std::max(index_, static_cast<std::size_t>(decodedData_.rend() - last) - 1);
    ReplayTime = decodedData_.back().Milliseconds;
    isLeft_ = true;
    // No time has to pass, as the clock already stands at the last stamp. If something is held
    // back, later frames go on from there.
    ReplayUpdate(0);
}

// ---- What has to be there first

bool ColosseumReplayController::IsHeldBack(const Record& last, const Record& next) {
    using Id = CommandIds;
    static constexpr std::pair<std::uint64_t, ColosseumEntry::LoadColosseumDataType> kSteps[] = {
        {Id::B2C_colosseum_initialize, ColosseumEntry::Connect},
        {Id::B2C_send_colosseum_character_data, ColosseumEntry::Player},
        {Id::B2C_response_all_character_data, ColosseumEntry::Enemy},
        {Id::B2C_response_colosseum_norwends, ColosseumEntry::Norwend},
    };
    auto& entry = *FieldScene::GetInstance()->Colosseum;
    // Only the message just played can hold up the next one, until what it brought has been
    // loaded.
    for (const auto& [command, step] : kSteps)
        if (last.CommandID == command && !entry.IsLoaded(step))
            return true;
    constexpr std::uint32_t kShown = 7;
    const std::uint32_t left = ColosseumManager::GetInstance()->IDAndFlag->beforeCount;  // by the last count
    // The count is down to zero: what follows waits for the battle's main window.
    if (!left && last.CommandID == Id::B2C_response_colosseum_start_countdown)
        return !WindowManager::IsActiveWindow(WindowIndex::ColosseumBattleMainOnline);
    if (next.CommandID != Id::B2C_response_colosseum_start_countdown)
        return false;
    // With 8 or fewer left, further counts wait for the window that shows them; with 9 or more
    // they pass without it.
    if (isStartCountDown_)
        return left <= kShown + 1 && !WindowManager::GetWindow(WindowIndex::ColosseumBeforeStart);
    if (!entry.IsSendColosseumLoadEnd)
        return true;
    isStartCountDown_ = true;
    // The clock jumps to the first count, so the time the recorded player spent on loading isn't
    // waited for again.
    ReplayTime = next.Milliseconds;
    return false;
}

// ---- A frame

void ColosseumReplayController::ReplayUpdate(float seconds) {
    if (!IsReplay || !FieldScene::GetInstance())
        return;
    // Half a frame of tolerance: at 0.02 s a message due within about 10 ms is played now instead
    // of a frame late.
    const std::uint64_t before = ReplayTime, ahead = static_cast<std::uint64_t>(seconds * 500);
    ReplayTime += static_cast<std::uint64_t>(seconds * 1000);
    while (IsReplay) {
        const Record& next = decodedData_[index_];
        if (IsHeldBack(decodedData_[index_ - 1], next)) {
            constexpr float kPatience = 120;  // what is awaited may never come
            // The clock stands still while something is awaited; otherwise everything that came
            // due meanwhile would follow in one burst.
            ReplayTime = before;
            heldBack_ += seconds;
            return heldBack_ > kPatience ? End() : void();
        }
        // Patience is measured for one wait at a time, not for the whole replay.
        heldBack_ = 0;
        if (ReplayTime + ahead < next.Milliseconds)
            return;
        if (!FireCommand(next) || ++index_ == decodedData_.size())
            End();
    }
}

// The battle's display shows the result, and leads back to the field. Without either the replay was broken, and the
// player is led back at once.
void ColosseumReplayController::End() {
    const auto manager = ColosseumManager::GetInstance();
    const bool hasResult = manager->IDAndFlag->MatchResult.has_value();
    IsReplay = false;
    IsDoneReplay = hasResult || FieldScene::GetInstance()->Colosseum->HasBegun();
    // With a result, and either the main window to show it or a player who has cut the replay
    // short, there is nothing to report.
    if (hasResult && (isLeft_ || WindowManager::IsActiveWindow(WindowIndex::ColosseumBattleMainOnline)))
        return;
    CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_REPLAY_FILE_CRASH"));
    if (IsDoneReplay)
        manager->OnRequestFinishingColosseum(false);
}

// The file may come from a stranger: only what is ever recorded is played. What can't be read is left out.
bool ColosseumReplayController::FireCommand(const Record& record) {
    if (!Network::Replay::IsRecorded(record.CommandID))
        return true;
    try {
        NetworkManager::GetInstance()->GetReceiver().Call(record.CommandID, record.Arguments());
    } catch (const Network::DecodeException&) {
        Log::Warning("a part of the replay can't be read");
        // Going on makes no sense without the start of the battle or its result; any other
        // unreadable message is skipped.
        return record.CommandID != CommandIds::B2C_colosseum_initialize &&
               record.CommandID != CommandIds::B2C_response_colosseum_result;
    }
    return true;
}

}  // namespace Norwend::Zoz
