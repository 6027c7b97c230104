#pragma once
#include <deque>

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "models/quest/QuestModel.h"

namespace Norwend::Zoz {

// The windows of quests that are offered or have ended, and what is to be done next.
class FieldQuests : public Models::ServerListener {
public:
    FieldQuests();

private:
    using QuestRewards = NorwendData::List<NorwendData::QuestRewardData>;
    void OnRecvFieldUpdateInformation(const std::string& text);
    void OpenQuestOrderWindow(const NorwendData::QuestData& quest, const QuestRewards& rewards);
    void OpenQuestClear(const NorwendData::QuestData& quest, const QuestRewards& rewards, bool ignoreWait,
                        const Models::QuestModel::Items& presents, const Models::QuestModel::ExtendRewards& extended);
    Routine ShowRewards();

    std::deque<Callback<>> rewards_;  // windows that nobody has opened yet
    RoutineHandle showing_;
};

}  // namespace Norwend::Zoz
