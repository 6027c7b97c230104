/*
 * Starts the automatic way to a quest's target by a request to the server, after ending the
 * autopilot and noting the quest in AutoMoveModel. For the arrival it adds a notice to the field,
 * chosen by the quest's clearType.
 */
#include "QuestAutoMove.h"

#include "app/GameMainObject.h"
#include "engine/NotBuilt.h"
#include "field/FieldManager.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Quests.h"
#include "models/AutoMoveModel.h"
#include "models/FieldNotificationModel.h"
#include "protocol/Enums.h"

namespace Norwend::Models {

void QuestAutoMove::SendStartAutoQuestTargetMoveRequest(std::uint32_t questCode) {
    if (GameMainObject::IsOfflineMode() || !Zoz::NetworkManager::ExistSender())
        return;
    Zoz::FieldManager::AbortAutopilot();
    AutoMoveModel::Get().SetAutoQuestId(questCode);
    Zoz::NetworkManager::GetInstance()->GetSender()->C2A_request_start_auto_questtarget_move(questCode);
}
void QuestAutoMove::OpenWarpWindowFromQuestAutoStart(std::uint32_t) {
    NOT_BUILT("QuestAutoMove::OpenWarpWindowFromQuestAutoStart");
}

void QuestAutoMove::SetQuestArrivalMessage(std::uint32_t questCode) {
    const auto quest = Zoz::QuestTableHelper::GetQuest(questCode);
    const char* key = nullptr;
    // A quest that isn't found counts as 0 and, like the kinds not listed, leaves without a
    // notice. So key is set whenever the switch is passed: 10 gives the text for enemies, 43 the
    // one for items.
    switch (quest ? quest->clearType : 0) {
        case 1:
        case 10:
        case 59:
            key = "DIC_QUEST_DESTROY_ENEMY_NOTIFY";
            break;
        case 2:
        case 43:
            key = "DIC_QUEST_COLLECT_ITEM_NOTIFY";
            break;
        default:
            return;
    }
    FieldNotificationModel::Get().Add(Zoz::StringTableHelper::Get(key, true));
}

}  // namespace Norwend::Models
