/*
 * Tracks the battles that others fight in view and carries the questions and answers about the
 * player's own battles between the server and the windows. Server messages come in through the
 * handlers bound in the constructor. Start and end messages keep BattleInfoList and
 * inBattleEffects_ in step, both keyed by the monster's object id, so that one erase in each drops
 * a whole battle. Requests to visit, to choose a team or to meet a regulation open a window,
 * unless the autopilot answers a visit by itself, and the small senders further down carry the
 * choice back.
 */
#include "FieldBattles.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "field/scene/FieldManager.h"
#include "field/scene/ObjectsInView.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/QuestData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Quests.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/BattleFormationModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
#include "ui/features/battle/UIBattleJoinWindow.h"
#include "ui/features/battle/UIBattleSelectTeamWindow.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::BattleFormationModel;

// A message reaches its handler only through a binding made here, so a new handler needs its own
// line as well.
FieldBattles::FieldBattles(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_notify_battle_start, &FieldBattles::OnRecvNotifyBattleStart);
    On(&Server::A2C_notify_battle_end, &FieldBattles::OnRecvNotifyBattleEnd);
    On(&Server::A2C_request_battle_visit, &FieldBattles::OnRecvRequestBattleVisit);
    On(&Server::A2C_battle_request_select_team, &FieldBattles::OnRecvRequestTeamNo);
    On(&Server::A2C_request_battle_team_regulation, &FieldBattles::OnRecvBattleTeamRegulation);
    On(&Server::A2C_response_battle_team_get_flag, &FieldBattles::OnRecvBattleTeamGetFlag);
    On(&Server::A2C_response_battle_memories_create, &FieldBattles::OnRecvBattleMemories);
    On(&Server::A2C_response_story_battle_retry_create, &FieldBattles::OnRecvBattleRetry);
    On(&Server::A2C_response_update_battlepower, &FieldBattles::OnRecvUpdateBattlePower);
    On(&Server::A2C_response_explorerrank_info, &FieldBattles::OnRecvExplorerRankInfo);
}

// ---- Battles in view

void FieldBattles::OnRecvNotifyBattleStart(std::uint32_t mob, const Players& players, std::uint32_t remainingJoin) {
    const BattleInfo info{mob, players, remainingJoin};
    // Raised once per player and before the list changes: a listener that looks into
    // BattleInfoList now still finds the state before this message.
    for (const auto& player : players)
        NotifyFieldUIEvent.Raise("battleStart", player);
    CreateInBattleEffects(info);
    // Assigned and not inserted, so that a second start message for the same monster replaces the
    // players and the places left, as when somebody joins.
    BattleInfoList[mob] = info;
    SwitchBattleMotion(info, true);
    // Raised last, when the list already holds the battle, so that whoever redraws the map from it
    // sees the new state.
    UpdateMiniMapEffect.Raise();
}
void FieldBattles::OnRecvNotifyBattleEnd(std::uint32_t mob, const Players& players, std::uint32_t remainingJoin) {
    for (const auto& player : players)
        NotifyFieldUIEvent.Raise("battleEnd", player);
    // The marks over the players are kept under the monster's id, too, and go with this one erase.
    inBattleEffects_.erase(mob);
    BattleInfoList.erase(mob);
    // The monster may have left the view already. If it is still there, the count that
    // CreateInBattleEffects wrote on it is taken back.
    if (const auto monster = field_.FindCharacter(mob))
        monster->RemainingBattleCount = FieldObjectData::EndlessBattles;
    // Built from the message, because the entry in the list is already gone. The players named by
    // this message are the ones who leave the battle pose.
    SwitchBattleMotion({mob, players, remainingJoin}, false);
    UpdateMiniMapEffect.Raise();
}

// Adds one looping effect at the place where the object stands at this moment. It is filed under
// the monster's id even when it marks a player, since the whole battle is later erased by that id.
void FieldBattles::Mark(std::uint32_t mob, int effectId, FieldObjectData& one, std::optional<Vector3> lookAt) {
    inBattleEffects_[mob].emplace_back().Play(
        {.id = effectId, .loop = true, .position = one.GetObject().Position(), .lookAt = lookAt});
}
// Marks the monster and each player in view with the same effect, blue while others may still join
// and red once RemainingPlayer is 0. Players close to the monster also get a line towards it and
// are turned to face it.
void FieldBattles::CreateInBattleEffects(const BattleInfo& info) {
    constexpr float footArrowEffectRange = 5;
    // The old marks go first, or a repeated start message would lay a second set over them.
    inBattleEffects_.erase(info.MobObjectId);
    const int id =
        info.RemainingPlayer ? EffectID::FieldCharacterInBatleBlueEffect : EffectID::FieldCharacterInBatleRedEffect;
    const auto mob = field_.FindCharacter(info.MobObjectId);
    // Without the monster in view its players are still marked, but they get no line and are not
    // turned.
    if (mob) {
        Mark(info.MobObjectId, id, *mob);
        mob->RemainingBattleCount = static_cast<std::int32_t>(info.RemainingPlayer);
    }
    for (const auto& record : info.PlayerInfos) {
        const auto player = field_.FindCharacter(record.objectid);
        // The message may name players whose objects are not in view here; they are passed over.
        if (!player)
            continue;
        Mark(info.MobObjectId, id, *player);
        const Vector3 here = player->GetObject().Position();
        // The distance includes height, and the limit itself is outside: a player 4.9 away gets
        // the line, one exactly 5 away does not.
        if (!mob || (mob->GetObject().Position() - here).Length() >= footArrowEffectRange)
            continue;
        const Vector3 there = mob->GetObject().Position();
        Mark(info.MobObjectId, EffectID::BattleDragLineToEnemy, *player, there);
        // Yaw may yield no angle, and then the player keeps the one he has.
        if (const auto yaw = Places::Yaw(here, there); yaw && player->StateCtrl)
            player->StateCtrl->SetFreeRotateAngle(*yaw);
    }
}
void FieldBattles::DeleteAllInBattleEffects() {
    // BattleInfoList stays, so the battles remain known without their marks; Clear empties both.
    inBattleEffects_.clear();
}
void FieldBattles::Clear() {
    DeleteAllInBattleEffects();
    BattleInfoList.clear();
}

// Switches the monster and the listed players into or out of the battle pose. Those that are not
// found are left out, so it may be called with players who have gone.
void FieldBattles::SwitchBattleMotion(const BattleInfo& info, bool start) {
    const auto change = [&](std::uint32_t objectId) {
        if (const auto one = field_.FindCharacter(objectId))
            FieldManager::SwitchBattleMotion(*one, start);
    };
    change(info.MobObjectId);
    for (const auto& player : info.PlayerInfos)
        change(player.objectid);
}

// ---- Before the player's own

void FieldBattles::OnInitializeBattleImmediatelyFollowing() {
    field_.RemoveReceiver();
    field_.Objects->Clear();
    Clear();
    // Objects, marks and list are emptied in any case; only halting and disabling need the
    // player's own object.
    if (!field_.Self)
        return;
    field_.Movement->ClSelfMoveStop(true);
    field_.Self->IsEnable = false;
}

// True for the three kinds of quest that are cleared by fighting. A code for which no quest is
// found counts as not about fights.
static bool IsAboutFights(std::uint32_t questCode) {
    using Goal = quest_clear_type;
    const auto quest = QuestTableHelper::GetQuest(questCode);
    return quest && (quest->clearType == Goal::destory_enemy || quest->clearType == Goal::catchup_monster_type ||
                     quest->clearType == Goal::battle_count_win);
}
// Where he was on his way to he walks on afterwards, unless he wanted to fight.
void FieldBattles::StandStill() {
    // Without an automatic quest the code 0 is looked up, and if that finds no quest the walk is
    // treated as one to be continued.
    if (IsAboutFights(Models::AutoMoveModel::Get().autoQuestId().value_or(0)))
        return FieldManager::ForceSelfMoveStop(false);
    const auto self = field_.Self;
    // The server is told where he stands and which way he faces, while the automatic walk in
    // AutoMoveModel is not touched here.
    if (self && self->StateCtrl)
        field_.Movement->SendObjectMoveStopRequest(*self, self->GetObject().Position(),
                                                   self->StateCtrl->GetObjectAngle());
}
void FieldBattles::OnRecvRequestBattleVisit(const JoinInfo& joinInfo) {
    using Answer = enum_response_battle_visit;
    const auto autopilot = AutopilotManager::GetInstance();
    // The autopilot answers at once, with neither a halt nor a window: with 2 places left it
    // joins, with 0 it cancels.
    if (autopilot && autopilot->IsAutopilotActive()) {
        VisitBattle(joinInfo.remain_join_num ? Answer::join : Answer::cancel);
        return;
    }
    StandStill();
    // joinInfo is copied into the closure, so that setting up the window does not depend on the
    // message still existing.
    WindowManager::CreateAndOpen<UIBattleJoinWindow>([joinInfo](UIBattleJoinWindow& window) {
        const auto& dungeon = Models::InstanceDungeonModel::Get();
        // Spectating forbids joining only inside an instance dungeon; elsewhere IsSpectateMode is
        // disregarded.
        const bool mayFight = !dungeon.IsNowInstanceDungeon() || !dungeon.IsSpectateMode;
        // Joining needs both a free place and the permission. The number of visits left is handed
        // over separately and does not affect it.
        window.SetUp(joinInfo.remain_join_num && mayFight, joinInfo.remain_visit_num);
    });
}
void FieldBattles::OnRecvRequestTeamNo() {
    // Without the player's own object the request goes unanswered, and no window opens.
    if (!field_.Self)
        return;
    StandStill();
    WaitUIProcessController::CloseWindowsWhenEventStart(false);
    WindowManager::CreateAndOpen<UIBattleNormalSelectTeamWindow>(
        [](UIBattleNormalSelectTeamWindow& window) { window.SetUp(); });
}
void FieldBattles::OnRecvBattleTeamRegulation(std::uint32_t battleCode, std::uint64_t regulationCode) {
    const auto rows = RegulationTeamTableHelper::GetRegulationTeamData(regulationCode);
    // One row without throughRegulationFlag is enough to halt the player and the autopilot. If all
    // rows have it, or there are no rows, both go on; the team window opens in either case.
    if (std::any_of(rows.begin(), rows.end(), [](const auto& row) { return !row->throughRegulationFlag; })) {
        FieldManager::ForceSelfMoveStop(false);
        AutopilotManager::StopAndTell();
    }
    WindowManager::ShowCharacterWindow([=](CharacterWindow& window) {
        window.teams->ShowRegulationTeamFormation(BattleFormationModel::GetBattleFormationModel().BattleFormationInfo,
                                                  regulationCode, UITeamFormation::EntoryStatus::Host, 0, battleCode,
                                                  "");
    });
}

// ---- Answers

void FieldBattles::OnRecvBattleTeamGetFlag(const std::vector<std::uint32_t>& serials) {
    // Replaces the whole list, including what SendBattleTeamFlag may have put there.
    BattleFormationModel::GetBattleFormationModel().TeamFlagSerials = serials;
}
void FieldBattles::OnRecvBattleMemories(std::uint32_t result) {  // only refusals
    // Takes back the flag set by SendBattleMemories, since the refused battle leaves no window to
    // return to.
    IsEndMemoriesBattle = false;
    CommonDialogManager::Open_Ok(TextOf(result == enum_result_state::error_not_found
                                            ? "DIC_MEMORIES_BATTLE_RESULT_TIMEOUT"
                                            : "DIC_MEMORIES_BATTLE_RESULT_INVALID"));
}
void FieldBattles::OnRecvBattleRetry(std::uint32_t result) {
    using Result = enum_result_state;
    IsEndRetryBattle = false;
    // The flag is cleared whatever the result, but only these four codes open a dialog.
    for (const std::uint32_t failure : {Result::error_injustice_param, Result::error_injustice_status,
                                        Result::error_invalid_team, Result::error_invalid})
        if (result == failure)
            CommonDialogManager::Open_Ok(TextOf("DIC_RETRY_BATTLE_START_FAILED"));
}
void FieldBattles::OnRecvExplorerRankInfo(const explorer_rank_struct& rank) {
    // The model is updated first, so that listeners to the event read the new rank.
    Models::UserInfoModel::Get().UpdateExplorerRankInfo(rank);
    NotifyUpdateExplorerrank.Raise();
}

// ---- What the player has chosen

void FieldBattles::VisitBattle(std::uint32_t mode) {
    // Called by the autopilot's branch in OnRecvRequestBattleVisit as well.
    Send([=](Models::SenderClient& sender) { sender.C2A_response_battle_visit(mode); });
}
void FieldBattles::SelectTeam(std::uint32_t teamNo) {
    Send([=](Models::SenderClient& sender) { sender.C2A_battle_response_select_team(teamNo); });
}
void FieldBattles::ChangeAiMode(std::uint32_t mode) {
    Send([=](Models::SenderClient& sender) { sender.C2A_battle_change_aimode(mode); });
}
void FieldBattles::Escape() {
    Send([](Models::SenderClient& sender) { sender.C2A_request_battle_escape(0); });
}
void FieldBattles::SendBattleTeamRegulation(const Team& team, std::uint32_t flag) {
    Send([&](Models::SenderClient& sender) {
        sender.C2A_response_battle_team_regulation(flag, team.GetBattleFormationStruct(false));
    });
}
void FieldBattles::SendBattleMemories(std::uint32_t memoriesCode, const Team& team) {
    // Takes the result of Send, so the flag stays false if the request did not go out.
    // FieldDramas::ShowInformationWindow reads it and then shows no advice on the defeat.
    IsEndMemoriesBattle = Send([&](Models::SenderClient& sender) {
        sender.C2A_request_battle_memories_create(memoriesCode, team.GetBattleFormationStruct(false));
    });
}
void FieldBattles::SendBattleRetry(std::uint32_t battleCode, const Team& team) {
    // Works like the flag for memories battles, and OnRecvBattleRetry clears it.
    IsEndRetryBattle = Send([&](Models::SenderClient& sender) {
        sender.C2A_request_story_battle_retry_create(battleCode, team.GetBattleFormationStruct(true));
    });
}
void FieldBattles::SendBattleTeamFlag(const Team& team) {
    // Made once, so that the serials sent and those kept below come from the same state of the
    // team.
    const auto record = team.GetBattleFormationStruct(true);
    // The local list changes only after a successful send; otherwise it keeps the last known
    // serials.
    if (!Send([&](Models::SenderClient& sender) { sender.C2A_request_battle_team_save_flag(record); }))
        return;
    auto& serials = BattleFormationModel::GetBattleFormationModel().TeamFlagSerials;
    serials.clear();
    // The order of the slots is kept: serials 12 and 7 in the first two slots become 12, 7 in the
    // list.
    for (const auto& slot : record.slots)
        serials.push_back(slot.serial);
}
void FieldBattles::SendGetBattleTeamFlag() {
    const auto team = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam();
    // With no active team nothing is asked. What is sent is the number of its slots, not the
    // number of the team.
    if (team)
        Send([&](Models::SenderClient& sender) {
            sender.C2A_request_battle_team_get_flag(
                static_cast<std::uint32_t>(team->GetBattleFormationStruct(false).slots.size()));
        });
}

}  // namespace Norwend::Zoz
