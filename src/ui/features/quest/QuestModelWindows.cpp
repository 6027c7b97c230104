#include "field/scene/FieldManager.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/Enums.h"
#include "ui/features/quest/UIQuestActiveFeedWindow.h"
#include "ui/features/quest/UIQuestProgressNotificationWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Zoz;
using State = Network::mission_protocol::quest_list_flag;

void QuestActiveFeedModel::Push(std::uint32_t questCode) {
    const QuestModel& quests = QuestModel::Get();
    if (!FieldManager::GetInstance() || questCode == quests.ActiveQuestCode || !quests.IsQuestAccepted(questCode))
        return;
    const WindowManager::WindowAction<UIQuestActiveFeedWindow> offer = [questCode](UIQuestActiveFeedWindow& window) {
        window.AddQuestActiveFeedNotify({questCode});
    };
    WindowManager::CreateAndOpen<UIQuestActiveFeedWindow>(WindowIndex::QuestActiveFeedWindow, {}, offer);
}

void QuestModel::UpdateAchievedQuest(std::uint32_t questCode, bool isAchieved) {
    const auto info = GetQuestInfo(questCode);
    if (!info)
        return;
    info->UpdateState(isAchieved ? State::get_bounty : State::order);
    if (!isAchieved)
        return;
    NotificationQueue.push_back(info->QuestData);
    UIQuestProgressNotificationWindow::Activate();
    OnUpdateAchievedQuest.Raise(*info);
}

}  // namespace Norwend::Models
