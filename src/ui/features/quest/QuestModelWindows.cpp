/*
 * Connects the quest models to their windows: Push offers a quest in the feed window, and
 * AnnounceProgress activates the progress notice.
 */
#include "field/scene/FieldManager.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/quest/QuestModel.h"
#include "ui/features/quest/UIQuestActiveFeedWindow.h"
#include "ui/features/quest/UIQuestProgressNotificationWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Zoz;

void QuestActiveFeedModel::Push(std::uint32_t questCode) {
    const QuestModel& quests = QuestModel::Get();
    // Nothing is offered outside the field, for the quest that is already active, or for one that
    // is not accepted.
    if (!FieldManager::GetInstance() || questCode == quests.ActiveQuestCode || !quests.IsQuestAccepted(questCode))
        return;
    // The code is captured by value, so the action may run after Push has returned.
    const WindowManager::WindowAction<UIQuestActiveFeedWindow> offer = [questCode](UIQuestActiveFeedWindow& window) {
        window.AddQuestActiveFeedNotify({questCode});
    };
    WindowManager::CreateAndOpen<UIQuestActiveFeedWindow>(offer);
}

void QuestModel::AnnounceProgress() {
    UIQuestProgressNotificationWindow::Activate();
}

}  // namespace Norwend::Models
