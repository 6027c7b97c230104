/*
 * Chooses the quest that an inhabitant shows, and runs the idle and opening actions of one that is
 * a warp point. While there is a quest to show, changes in quests, inventory and experience lead
 * back to UpdateDisplayQuest, which chooses again. FollowQuests adds and removes those handlers.
 * The opening goes from StartWarpPointOpenAction through the end of its action to
 * OnWarpPointOpened.
 */
#include "NpcFieldData.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Quests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/quest_list_flag.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::NpcFieldData);

namespace Norwend::Zoz {

using Models::QuestModel;

void NpcFieldData::Initialize(const Record& info) {
    BlockInhabitantData::Initialize(info);
    // Must be known before UpdateDisplayQuest, which finds no quests for a post. Code 0 is never a
    // post, even if the setting is 0 too.
    IsNorwendPost = BaseInfo().code != 0 && BaseInfo().code == GameSettingsHelper::NorwendPostNpcCode();
    UpdateDisplayQuest();
    // Cleared before the early return, so that no id stays from an earlier Initialize.
    WarpPointId = 0;
    if (!IsNorwendPost)
        return;
    WarpPointId = WarpPointTableHelper::GetWarpPointIdByWorldAreaCodeAndUniqueId(
        Models::UserInfoModel::Get().MasterAreaCode(), BlockNpcTableIndex());
    if (Models::WarpPointModel::Get().IsActiveWarpPoint(WarpPointId))
        IdleActionID = ACTION_ID::F_WARPPOINT_OPENED;
}

void NpcFieldData::Reset() {
    BlockInhabitantData::Reset();
    // The events hold `this`, so the handlers have to go when the object is given up.
    FollowQuests(false);
}

// ---- Quests

static NpcFieldData::QuestProgressType ProgressOf(const NorwendData::QuestData& row) {
    using enum NpcFieldData::QuestProgressType;
    const auto& quests = QuestModel::Get();
    // Asked first: a cleared quest counts as CLEAR whatever else is known of it.
    if (quests.IsClearedQuest(row, true))
        return CLEAR;
    if (const auto info = quests.GetQuestInfo(row.code))
        return info->Stateflag() == Network::mission_protocol::quest_list_flag::get_bounty ? GET_BOUNTY : RECEIVED;
    return quests.IsQuestAccept(row) ? ACCEPT : NOT_ACCEPT;
}

std::optional<std::uint32_t> NpcFieldData::QuestNumber() const {
    return IsNorwendPost ? std::nullopt : std::optional(BlockNpcTableIndex());
}
void NpcFieldData::UpdateDisplayQuest() {
    const auto& user = Models::UserInfoModel::Get();
    // Starts at NONE, the last of the enum, so the first row that isn't cleared replaces it. A
    // later row must come strictly earlier in the enum: of NOT_ACCEPT, RECEIVED, RECEIVED the
    // second row stays. CLEAR is left out by name because it comes before NOT_ACCEPT.
    CurrentProgressInfo = {};
    if (const auto number = QuestNumber())
        for (const auto& row :
             QuestTableHelper::GetNpcHasOrderQuestList(user.MasterAreaCode(), user.MasterAreaBlock, *number))
            if (const auto progress = ProgressOf(*row);
                progress != QuestProgressType::CLEAR && progress < CurrentProgressInfo.QuestProgress)
                CurrentProgressInfo = {row, progress};
    // A quest that can't be accepted yet is kept as well, so the events can still bring it
    // forward.
    FollowQuests(static_cast<bool>(CurrentProgressInfo.Data));
}

void NpcFieldData::FollowQuests(bool follow) {
    // UpdateDisplayQuest runs often; without this each run would add the handlers once more.
    if (std::exchange(HasDisplayQuest, follow) == follow)
        return;
    const auto change = [&](auto& event, auto handler) {
        if (follow)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    change(QuestModel::Get().OnUpdateQuestInfos, &NpcFieldData::UpdateHasQuest);
    change(Models::ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo, &NpcFieldData::UpdateCharacterInventory);
    if (const auto field = FieldManager::GetInstance())
        change(field->NotifyUpdateNorwendExp, &NpcFieldData::UpdateNorwendLevel);
}

// ---- Warp points

void NpcFieldData::SetPostAction(std::uint32_t action) {
    IdleActionID = action;
    StartIdleAction();
}

void NpcFieldData::StartWarpPointOpenAction() {
    if (!IsNorwendPost || !ActionCtrl)
        return;
    ActionCtrl->onActionEnd.Add(this, &NpcFieldData::OnWarpPointOpened);
    SetPostAction(ACTION_ID::F_WARPPOINT_OPENING);
}
void NpcFieldData::OnWarpPointOpened() {
    // Taken off first, because the next line starts another action, whose end would lead here
    // again.
    ActionCtrl->onActionEnd.Remove(this, &NpcFieldData::OnWarpPointOpened);
    SetPostAction(ACTION_ID::F_WARPPOINT_OPENED);
}

}  // namespace Norwend::Zoz
