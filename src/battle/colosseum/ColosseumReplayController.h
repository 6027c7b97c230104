#pragma once
#include "core/replay/RecordData.h"
#include "engine/Ref.h"

namespace Norwend::Zoz {

// Plays a recorded battle: its messages come as if the server had just sent them, at their own pace. What is still
// being built or shown holds back what follows.
class ColosseumReplayController : public Tracked {
public:
    bool IsReplay = false;         // messages are still coming
    bool IsDoneReplay = false;     // all have come, and the field isn't back yet
    std::uint64_t ReplayTime = 0;  // how far it has come, by the server's clock
    bool IsShown() const { return IsReplay || IsDoneReplay; }

    bool SetRecordData(const std::string& fileName);  // false: there is nothing that could be played
    void StartReplay();
    void ReplayUpdate(float seconds);                           // each frame, as fast as time goes
    void ForceFinishReplay();                                   // at once to the last message, which is the result
    void FinalizeReplay() { IsReplay = IsDoneReplay = false; }  // and the battle with it

private:
    using Record = Network::RecordData;
    bool IsHeldBack(const Record& last, const Record& next);
    void End();
    static bool FireCommand(const Record& record);  // false: there is no point in going on

    std::vector<Record> decodedData_;
    std::size_t index_ = 1;  // the first one marks the start
    bool isStartCountDown_ = false, isLeft_ = false;
    float heldBack_ = 0;  // seconds
};

}  // namespace Norwend::Zoz
