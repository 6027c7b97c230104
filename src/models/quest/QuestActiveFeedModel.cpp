/*
 * Carries the offer to follow a quest from a story to its card: the code waits out a delay, goes
 * to Push, and later gives the card its text and the request that accepts it.
 */
#include "QuestActiveFeedModel.h"

#include "app/GameMainObject.h"
#include "core/ComponentExtensions.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"

namespace Norwend::Models {

using namespace Zoz;

void QuestActiveFeedModel::PushQueueIfNeed(std::optional<std::uint32_t> questCode, float delaySec) {
    const auto main = GameMainObject::GetInstance();
    // Without a quest or a main object the offer is dropped silently.
    if (!questCode || !main)
        return;
    // The models may be made anew meanwhile: those of that moment count.
    const Callback<> push(main.Get(), [code = *questCode] { Get().Push(code); });
    ComponentExtensions::Delay(*main, delaySec, push);
}

std::string QuestActiveFeedInfo::DisplayMessage() const {
    const auto quest = QuestTableHelper::GetQuest(questCode);
    // An unknown quest gives the message with an empty name.
    return FormatText(TextOf("DIC_QUEST_ACTIVE_FEED_MESSAGE"), quest ? QuestTexts::Name(*quest) : "");
}
void QuestActiveFeedInfo::SendActiveFlag() const {
    QuestModel::Get().SendActiveQuestRequest(questCode);
}

}  // namespace Norwend::Models
