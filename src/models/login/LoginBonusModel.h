#pragma once
#include "models/IDailyProcess.h"
#include "models/Model.h"
#include "models/event/EventBonusDay.h"

namespace Norwend::Models {

// What events give for each day that the player comes, and for many days in all. The field runs this once a day.
// What opens windows stands in ui/features/event/LoginBonusModelWindows.cpp.
class LoginBonusModel : public Model<LoginBonusModel>, public IDailyProcess {
public:
    enum class EventBonusViewType {
        Get,     // today's
        Simple,  // the daily ones once more
        Total    // what comes next for the days in all
    };

    bool IsView = false;  // it asks or shows

    Routine GetLoginBonus();
    Routine ViewLoginBonus(EventBonusViewType type);  // without getting anything
    void StepNextProcess() override;

private:
    static constexpr std::uint32_t TYPE_TOTAL_LOGIN = 2;
    using Info = Network::mission_protocol::event_bonus_info;
    using Reward = NorwendData::EventBonusItemData;

    Routine Present(std::vector<Info> events, EventBonusViewType type);
    Routine ShowDay(Info event, EventBonusDay day, bool isGive);
    Routine ShowNextTotal(Info event, Ptr<const Reward> next);
    Routine ShowTotal(Info event);

    std::uint64_t nextLoginBonusUnixtime_ = 0;  // server's milliseconds
};

}  // namespace Norwend::Models
