/*
 * Prepares the way to a quest's goal, by an automatic walk, by a warp that shortens it, or by a
 * walk that waits for a drama. The quest under way is noted in AutoMoveModel, which the direct
 * request and the delayed routine both write. FindWarpPoint combines the quest's navigation data
 * with the open warp points and the player's block. The arrival message depends on the quest's
 * clear type alone.
 */
#include "QuestAutoMove.h"

#include "app/GameMainObject.h"
#include "core/Instances.h"
#include "engine/Until.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Quests.h"
#include "models/TheField.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryMode.h"
#include "protocol/SenderClient.h"
#include "protocol/quest_clear_type.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

void QuestAutoMove::SendStartAutoQuestTargetMoveRequest(std::uint32_t questCode) {
    // Checked before anything is touched, so that an autopilot under way goes on when no request
    // can be sent.
    if (GameMainObject::IsOfflineMode() || !Zoz::NetworkManager::ExistSender())
        return;
    // The old walk ends before the new quest is noted, and the quest is noted before the server is
    // asked.
    TheField::AbortAutopilot();
    AutoMoveModel::Get().SetAutoQuestId(questCode);
    Zoz::NetworkManager::SenderCL([=](auto& sender) { sender.C2A_request_start_auto_questtarget_move(questCode); });
}
std::uint32_t QuestAutoMove::FindWarpPoint(const NorwendData::QuestData& quest, bool isAchieved) {
    if (!quest.warp)
        return 0;
    // A quest that is achieved leads to where it is reported, which has its own area, block and
    // warp point.
    const auto [area, block, post] =
        isAchieved
            ? std::tuple(quest.reportNavigationAreaCode, quest.reportNavigationBlockId, quest.reportNavigationPostIndex)
            : std::tuple(quest.heatNavigationAreaCode, quest.heatNavigationBlockId, quest.heatNavigationPostIndex);
    auto& warps = WarpPointModel::Get();
    // Looks among the active warp points only; null means that this one can't be used yet.
    const auto open = [&](std::uint32_t id) -> Ptr<const NorwendData::WarpPointData> {
        for (const auto& point : warps.ActiveWarpPoints)
            if (point.data->id == id)
                return point.data;
        return nullptr;
    };
    auto target = open(post);
    if (!target) {  // then the nearest that is, unless the player stands before it already
        const auto& near = warps.WarpPointsArray();
        const auto others = near.find(post);
        // No neighbours are listed for this point, so there is nothing to fall back on.
        if (others == near.end())
            return 0;
        for (const auto& other : others->second) {
            // Tested before the point's own state, so the order of the list matters: if the first
            // is closed, the player stands at the second and the third is open, the answer is 0
            // and not the third.
            if (IsHere(other.data->worldAreaCode, other.data->areaBlockId))
                return 0;
            // Assigns and tests at once: the first open neighbour ends the search. If none is
            // open, target stays null and the result is 0.
            if ((target = open(other.data->id)))
                break;
        }
    }
    // A warp is of no use when the player is already in the quest's block or in that of the warp
    // point.
    const bool isOnTheWay = target && !IsHere(area, block) && !IsHere(target->worldAreaCode, target->areaBlockId);
    return isOnTheWay ? target->id : 0;
}

bool QuestAutoMove::IsHere(std::uint32_t areaCode, std::uint32_t blockId) {
    const auto& player = UserInfoModel::Get();
    return areaCode == player.MasterAreaCode() && blockId == player.MasterAreaBlock;
}

static Routine GoAfterDrama(Ptr<const NorwendData::QuestData> quest, bool isDramaToCome) {
    constexpr float kPatience = 10;
    // If the drama doesn't begin in time, the routine gives up and no walk is noted.
    if (isDramaToCome && !co_await Until([] { return StoryMode::IsDramaMode; }, kPatience))
        co_return;
    if (!quest->IsAutoMove())
        co_return;
    // Sends no request itself; it leaves the mark and the quest's code in AutoMoveModel.
    AutoMoveModel::Get().isEndDramaQuestAutoMove = true;
    AutoMoveModel::Get().SetAutoQuestId(quest->code);
}
void QuestAutoMove::FollowNewQuest(const NorwendData::QuestData& quest, bool isDramaToCome) {
    // One slot serves all calls, so at most one such routine waits.
    static RoutineHandle& waiting = Instances::Slot<RoutineHandle>();
    // Sent at once, whether or not the routine later notes a walk.
    QuestModel::Get().SendActiveQuestRequest(quest.code);
    // An older routine left running could write its own quest over the newer one.
    waiting.Stop();  // the newer one counts
    // The routine holds a pointer to the row and not a copy, so the row must outlive the wait.
    waiting = GameMainObject::StartRoutineFromOutside(GoAfterDrama(&quest, isDramaToCome));
}

void QuestAutoMove::SetQuestArrivalMessage(std::uint32_t questCode) {
    using Goal = Network::mission_protocol::quest_clear_type;
    const auto quest = Zoz::QuestTableHelper::GetQuest(questCode);
    const char* key = nullptr;
    switch (quest ? quest->clearType : 0) {
        case Goal::destory_enemy:
        case Goal::catchup_monster_type:
        case Goal::collection_item_character_rarity:
            key = "DIC_QUEST_DESTROY_ENEMY_NOTIFY";
            break;
        case Goal::collection_item:
        case Goal::collection_item_no_use:
            key = "DIC_QUEST_COLLECT_ITEM_NOTIFY";
            break;
        default:
            // Other goals have no message. Leaving here also means that key is set whenever Add is
            // reached.
            return;
    }
    FieldNotificationModel::Get().Add(Zoz::TextOf(key));
}

}  // namespace Norwend::Models
