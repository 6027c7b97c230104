#pragma once
#include <functional>
#include <optional>

#include "models/ServerListener.h"
#include "protocol/support_history_struct.h"

class IDailyProcess;

namespace Norwend::Zoz {

class FieldScene;

// What the player meets when he arrives: the loading screen clears, and the day's bonuses, draws and news come one
// after the other before he can walk. While he travels by himself, they go on by themselves.
class FieldArrival : public Models::ServerListener {
public:
    explicit FieldArrival(FieldScene& scene);
    void Stop();                                                 // neither fade goes on
    bool IsFading() const { return fadeIn_.IsRunning(); }        // the screen clears, or the news are told
    bool IsOnLoginProcess() const { return isOnLoginProcess_; }  // the news are told

    // `isFromEvent`: a story ends here, and not a journey.
    Routine ScreenFadeIn(bool isFromEvent);
    void OnScreenFadeIn();  // begins it anew, as the server asks for

private:
    void OnScreenFadeOut();
    void OnRecvRequestGetSupportHistory(const std::vector<Network::mission_protocol::support_history_struct>& history);

    Routine ScreenFadeInFromAreaInitialize(bool isFromEvent);
    Routine ScreenFadeInFromAreaBlockMove(bool isFromEvent);
    Routine ScreenFadeOut();
    Routine PlayPromotions();
    Routine ShowDailyProcesses();
    Routine ExcuteDailyLoginProcess(IDailyProcess* process, Routine routine);
    bool CheckAutoStepTime();
    Routine WaitSupportNotification();
    Routine WaitWarNotification();
    Routine WaitRaidNotification();
    void LotteryNewLineupNotification();
    bool AutomaticallyOpenWindow();  // true: the arena's menu
    bool CheckStaminaEmpty();
    void TeachOfStamina();
    bool CheckInventoryStatus();
    void OpenWindowsAfterBattles();
    void AskWhatIsNew();

    FieldScene& scene_;
    RoutineHandle fadeIn_, fadeOut_;
    bool isOnLoginProcess_ = false, isWarNotified_ = false;
    float autoSteppingTime_ = 0;
    std::optional<std::vector<Network::mission_protocol::support_history_struct>> supportHistory_;
};

}  // namespace Norwend::Zoz
