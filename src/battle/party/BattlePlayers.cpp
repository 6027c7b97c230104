/*
 * Keeps the list of players in step with the server and brings their characters into the battle or
 * takes them out. The constructor registers the handlers; joining and leaving go on as routines of
 * the BattleManager, because both wait until the battle display is shown. A join enters the list
 * at once, while a leave strikes it off only after that wait, so Join looks at the list again
 * before it puts anybody on the field. A visitor's wish to take part is a separate path, guarded
 * by isEntering_.
 */
#include "BattlePlayers.h"

#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Until.h"
#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_character_recovery_struct.h"
#include "protocol/enum_result_state.h"
#include "ui/features/battle/UIBattleMain.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend;
using namespace Norwend::Network::mission_protocol;

BattlePlayers::BattlePlayers(BattleManager& battle) : battle_(battle) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_battle_player_recover, &BattlePlayers::OnRecvBattlePlayerRecover);
    On(&Server::A2C_battle_join_player, &BattlePlayers::OnRecvJoinPlayer);
    On(&Server::A2C_battle_leave_player, &BattlePlayers::OnRecvLeavePlayer);
    On(&Server::A2C_response_join_battle, &BattlePlayers::OnRecvVisitorEntryBattle);
    On(&Server::A2C_battle_update_playerorder, &BattlePlayers::OnRecvBattleUpdatePlayerOrder);
}

void BattlePlayers::SetCurrentPlayersInfo(const std::vector<Player>& players) {
    // A new list also ends the wait that SendVisitorEntryBattle began; after an accepted request
    // nothing else here clears the flag.
    isEntering_ = false;
    CurrentPlayersInfo.Clear();
    for (const auto& player : players)
        CurrentPlayersInfo[player.objectid] = player;
}
void BattlePlayers::UpdateBattlePlayersInfo(const JoinInfo& info) {
    info_ = info;
    battle_.OnBattlePlayersChange.Raise();
}
bool BattlePlayers::IsPlayerExist(std::uint32_t playerId) const {
    // The map's key is the object id, not the player id, so every entry may have to be looked at.
    for (const auto& [id, player] : CurrentPlayersInfo)
        if (player.playerid == playerId)
            return true;
    return false;
}

// ---- They come and go

void BattlePlayers::OnRecvJoinPlayer(const Player& player, const Characters& characters, const NorwendRecord& norwend,
                                     const JoinInfo& info) {
    CurrentPlayersInfo[player.objectid] = player;
    UpdateBattlePlayersInfo(info);
    battle_.Run(Join(player, characters, norwend));
}
// The parameters are taken by value on purpose: the routine sleeps at co_await, and references to
// the message could be dangling when it wakes.
Routine BattlePlayers::Join(Player player, Characters characters, NorwendRecord norwend) {
    co_await Until([] { return UIBattleMain::IsShown(); });
    if (!CurrentPlayersInfo.Contains(player.objectid))
        co_return;  // gone again
    const auto display = UIBattleMain::GetInstance();
    if (player.inbattle) {
        battle_.Objects->PopBattleCharacter(characters);
        // A player may come without characters; front() on an empty list would be undefined, so
        // the display gets code 0 then.
        display->ReceiveAnotherPlayerJoin(player, characters.empty() ? 0 : characters.front().characterinfo.code);
        battle_.PlayBattleBGM(true, true);
        battle_.OnDontEscapeAction.Raise(1);
    } else {
        display->ReceiveAnotherPlayerVisit(player);
    }
    if (norwend.bodycode)
        battle_.Objects->PopBattleNorwend(norwend);
}

void BattlePlayers::OnRecvLeavePlayer(const Player& player, const Characters& characters, const NorwendRecord& norwend,
                                      const JoinInfo& info) {
    battle_.Run(Leave(player, characters, norwend, info));
}
Routine BattlePlayers::Leave(Player player, Characters characters, NorwendRecord norwend, JoinInfo info) {
    co_await Until([] { return UIBattleMain::IsShown(); });
    // Objects are removed only if the player was still listed. The numbers and the display are
    // brought up to date either way.
    if (CurrentPlayersInfo.Erase(player.objectid)) {
        for (const auto& character : characters)
            battle_.Objects->Remove(character.baseinformation.battleobjectid);
        battle_.Objects->Remove(norwend.baseinformation.battleobjectid);
    }
    UpdateBattlePlayersInfo(info);
    if (player.inbattle)
        UIBattleMain::GetInstance()->ReceiveAnotherPlayerLeave(player);
}

// ---- What becomes of their characters

void BattlePlayers::OnRecvBattlePlayerRecover(std::uint32_t ownerId,
                                              const std::vector<battle_character_recovery_struct>& characters) {
    // Comes before the check of the owner, so anybody's recovery finishes the initialization, not
    // just our own.
    battle_.OnFinishInitializeBattle();
    if (ownerId != BattleManager::SelfPlayerID())
        return;
    for (const auto& [id, hp] : characters)
        if (const auto one = battle_.GetBattleData(id); one && !one->IsGimmick()) {
            // The hit points are set before the state is forced, so that the resurrection starts
            // with the new value.
            one->SetNowHp(static_cast<std::int32_t>(hp));
            one->StateCtrl->ForceChangeState(ObjectState::OBJECT_STATE::RESURRECTION);
        }
    RealTimeTalkManager::Request(RealTimeTalkManager::PlayerRecover);
}

void BattlePlayers::OnRecvBattleUpdatePlayerOrder(const std::vector<battle_player_order>& orders) {
    for (const auto& order : orders)
        if (const auto one = battle_.GetBattleData(order.battleobjectid)) {
            one->IsActiveTarget = order.target_set;
            one->CanSetTarget = order.can_set_target;
            // A target id that isn't found leaves the former Target in place; the two flags have
            // been taken over by then.
            if (const auto target = battle_.GetBattleData(order.targetobjectid))
                one->Target = target;
        }
}

// ---- For who watches

void BattlePlayers::SendVisitorEntryBattle() {
    // A second request is held back while one is under way. If sending fails, nothing has changed
    // and he can go on watching.
    if (isEntering_ || !Send([](Models::SenderClient& sender) { sender.C2A_request_join_battle(0); }))
        return;
    isEntering_ = true;
    battle_.FinalizeInteractive();
}
void BattlePlayers::SendVisitorLeaveBattle(std::uint32_t d) {
    Send([=](Models::SenderClient& sender) { sender.C2A_battle_visit_leave(d); });
}
// Who may not take part goes on watching.
void BattlePlayers::OnRecvVisitorEntryBattle(std::uint32_t result) {
    // Success needs nothing here: the flag stays set until the new list arrives. A refusal undoes
    // both steps of SendVisitorEntryBattle, so he may look around and ask again.
    if (!Zoz::NetworkManager::IsError(result))
        return;
    isEntering_ = false;
    battle_.InitializeInteractive();
    Models::TellRefusal(result, {{enum_result_state::error_battle_join_limit, "DIC_BATTLE_VISITOR_PLAYER_LIMIT"},
                                 {enum_result_state::error_join_battle, "DIC_BATTLE_VISITOR_NOT_BATTLE"}});
}
