#include "QuestActiveFeedModel.h"

#include "app/GameMainObject.h"
#include "core/ComponentExtensions.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "ui/features/quest/UIQuestActiveFeedWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Zoz;

void QuestActiveFeedModel::PushQueueIfNeed(std::optional<std::uint32_t> questCode, float delaySec) {
    const auto main = GameMainObject::GetInstance();
    if (!questCode || !main)
        return;
    // The models may be made anew meanwhile: those of that moment count.
    const Callback<> push(main.Get(), [code = *questCode] { Get().Push(code); });
    ComponentExtensions::Delay(*main, delaySec, push);
}

void QuestActiveFeedModel::Push(std::uint32_t questCode) {
    const QuestModel& quests = QuestModel::Get();
    if (!FieldManager::GetInstance() || questCode == quests.ActiveQuestCode || !quests.IsQuestAccepted(questCode))
        return;
    const WindowManager::WindowAction<UIQuestActiveFeedWindow> offer = [questCode](UIQuestActiveFeedWindow& window) {
        window.AddQuestActiveFeedNotify({questCode});
    };
    WindowManager::CreateAndOpen<UIQuestActiveFeedWindow>(WindowIndex::QuestActiveFeedWindow, {}, offer);
}

std::string QuestActiveFeedInfo::DisplayMessage() const {
    const auto quest = QuestTableHelper::GetQuest(questCode);
    return FormatText(StringTableHelper::Get("DIC_QUEST_ACTIVE_FEED_MESSAGE", true),
                      quest ? QuestTexts::Name(*quest) : "");
}
void QuestActiveFeedInfo::SendActiveFlag() const {
    QuestModel::Get().SendActiveQuestRequest(questCode);
}

}  // namespace Norwend::Models
