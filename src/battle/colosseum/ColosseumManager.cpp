/*
 * Runs a battle from its setup to its removal and gives the rest of the game one place to ask
 * about it. The constructor pairs the server's messages with their handlers, Setup builds the
 * objects in the scene, OnUpdate drives them each frame, and Remove takes them down. What is known
 * of the match and the replay controller live as long as the manager, but the inventory and the
 * root objects exist only between Setup and RemoveObjects. Whoever reaches for the inventory must
 * therefore expect null, as the static functions at the end do.
 */
#include "ColosseumManager.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "field/scene/ColosseumEntry.h"
#include "field/scene/FieldScene.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/colosseum/battle/UIColosseumMarks.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

ColosseumManager::ColosseumManager()
    : IDAndFlag(std::make_unique<ColosseumIDAndFlag>()),
      RootReplayController(std::make_unique<ColosseumReplayController>()) {
    using Server = Models::DispatcherClient;
    On(&Server::B2C_colosseum_initialize_prepare, &ColosseumManager::PrepareConnection);
    On(&Server::B2C_colosseum_initialize, &ColosseumManager::StartConnection);
    On(&Server::B2C_send_colosseum_character_data, &ColosseumManager::StartInitialize);
    On(&Server::B2C_response_all_character_data, &ColosseumManager::StartInitializeEnemy);
    On(&Server::B2C_response_colosseum_norwends, &ColosseumManager::RcvNorvendCharacterData);
    On(&Server::B2C_response_colosseum_state, &ColosseumManager::RcvConditionNotify);
    On(&Server::B2C_response_colosseum_matching_time, &ColosseumManager::RcvMatchingTimer);
    On(&Server::B2C_response_colosseum_start_countdown, &ColosseumManager::RcvBeforeBattleCountDownTimer);
    On(&Server::B2C_response_colosseum_battle_countdown, &ColosseumManager::RcvSpawnTimer);
    On(&Server::B2C_response_colosseum_add_elixir, &ColosseumManager::RcvUpdateElixir);
    On(&Server::B2C_response_colosseum_immediate_add_elixir, &ColosseumManager::RcvImmediateAddElixir);
    On(&Server::B2C_response_colosseum_elixir_debt, &ColosseumManager::RcvElixirDebt);
    On(&Server::B2C_response_colosseum_elixir_debt_liquidation, &ColosseumManager::RcvElixirDebtLiquidation);
    On(&Server::B2C_response_colosseum_set_characters, &ColosseumManager::RcvCreateCharacterSuccess);
    On(&Server::B2C_response_colosseum_add_deck_character, &ColosseumManager::RcvAddDeckCharacter);
    On(&Server::B2C_response_colosseum_enemy_set_characters, &ColosseumManager::RcvEnemySetCharacter);
    On(&Server::B2C_response_colosseum_break_tower, &ColosseumManager::RcvBreakTower);
    On(&Server::B2C_response_colosseum_result, &ColosseumManager::RcvBattleResult);
    On(&Server::B2C_recv_chat_messsage, &ColosseumManager::RcvChatStamp);
    On(&Server::A2C_reconnect_address, &ColosseumManager::RcvForceExit);
    On(&Server::A2C_response_colosseum_connect, &ColosseumManager::RcvConnect);
    On(&Server::A2C_response_create_duelroom, &ColosseumManager::RcvCreateDuelRoom);
    On(&Server::A2C_response_join_duelroom, &ColosseumManager::RcvJoinDuelRoom);
    // Whoever raises this ends the battle the same way as a direct call of Remove.
    OnRequestFinish.Add(this, &ColosseumManager::Remove);
}
// Defined here because the types held by unique_ptr have to be complete where they are deleted,
// and this file includes them.
ColosseumManager::~ColosseumManager() = default;

void ColosseumManager::InitializeManager() {
    OnSetupReceiver();
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->OnDisconnectedActionServer, &ColosseumManager::OnDisconnected);
}
void ColosseumManager::FinalizeManager() {
    // The battle goes first, while the manager is still registered and can be found by what is
    // being taken down. RemoveInstance stays last, since nothing here may count on the instance
    // after it.
    Remove();
    OnRemoveReceiver();
    if (const auto network = NetworkManager::GetInstance())
        network->GetReplay().ClearRecord();
    RemoveInstance();
}
void ColosseumManager::OnUpdate() {
    OnRootUpdate.Raise();
    // Null outside a battle, whereas the two events and the replay go on being served.
    if (RootInventoryController)
        RootInventoryController->OnUpdate();
    OnRootUpdateDeltaTime.Raise(Time::Delta());
    RootReplayController->ReplayUpdate(Time::Delta());
}

// ---- One battle

void ColosseumManager::Setup() {
    // RemoveObjects and not Remove: a second beginning must not wipe what IDAndFlag already knows
    // of this match, nor close the windows.
    RemoveObjects();  // the server may begin a battle twice
    RootColosseumObject = currentScene->Root().AddChild("RootColosseumObject");
    RootCharacterObjectController = CharacterObjectRootController::AddCharacterObjectRootController(
        RootColosseumObject->AddChild("RootCharacterObject"));
    // A new one for each battle, so cards, elixir and waiting notices of the last one can't reach
    // into this one.
    RootInventoryController = std::make_unique<ColosseumInventoryController>();
    if (const auto root = Active3DUIRoot::GetInstance()) {
        UIBattleMarks::Create(root->GetObject());
        UIColosseumMarks::Create(root->GetObject());
    }
}

// Also when there is no battle, or no longer one: whatever is on the way to it ends.
void ColosseumManager::Remove() {
    if (const auto scene = FieldScene::GetInstance())
        scene->Colosseum->Stop();
    WindowManager::Delete({WindowIndex::ColosseumBattleMainOnline, WindowIndex::ColosseumBeforeStart,
                           WindowIndex::ColosseumChatStamp, WindowIndex::ColosseumMatchingWindow,
                           WindowIndex::ColosseumWaitDuelRoomWindow});
    RootReplayController->FinalizeReplay();
    // False if no battle was set up, or if it has already been removed. The match data then stay
    // as they are and the talk isn't told of an end, so calling Remove twice in a row does this
    // last part once.
    if (!RemoveObjects())
        return;
    // Resets only what belongs to one match, such as team, scores and result. The type, both
    // players, their decks and the settings for a retry stay.
    IDAndFlag->Refresh();
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnBattleResult();
}
bool ColosseumManager::RemoveObjects() {
    // This pointer tells whether a battle is set up: Setup fills it, and it is emptied below.
    if (!RootColosseumObject)
        return false;
    // The marks follow characters, so they are cleared while those still exist.
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->Clear();
    if (const auto marks = UIColosseumMarks::GetInstance())
        marks->Clear();
    // Before the root is destroyed, because the inventory refers to objects beneath it and would
    // otherwise be left with them gone.
    RootInventoryController = nullptr;
    RootColosseumObject->Destroy();
    RootColosseumObject = nullptr;
    return true;
}

bool ColosseumManager::HasServer() const {
    return !RootReplayController->IsShown();
}

// ---- Who looks on

ColosseumManager::Viewer ColosseumManager::Role() {
    const auto manager = GetInstance();
    // A replay counts before the team: even if TeamID is 0, whoever watches one is Replay and not
    // Spectator. Without a manager the answer is Player.
    if (!manager || manager->RootReplayController->IsShown())
        return manager ? Viewer::Replay : Viewer::Player;
    return manager->IDAndFlag->TeamID ? Viewer::Player : Viewer::Spectator;
}
bool ColosseumManager::IsNearSide(std::uint32_t teamId) {
    const auto manager = GetInstance();
    // Who only watches has team 0, which is raised to 1, so team 1 is near for him. For a player
    // of team 2 it is team 2. Without a manager no side is near.
    return manager && teamId == std::max(manager->IDAndFlag->TeamID, 1u);
}
GameTime ColosseumManager::Now() {
    const auto manager = GetInstance();
    // While a replay is shown its own time counts, so whatever is timed by this keeps step with
    // the replay and not with the real clock.
    return manager && manager->RootReplayController->IsShown() ? GameTime(manager->RootReplayController->ReplayTime)
                                                               : GameTime::Now();
}
void ColosseumManager::RemoveCreatedCharacter(std::uint32_t objectId) {
    // May be called when no battle is set up; then nothing happens.
    if (const auto manager = GetInstance(); manager && manager->RootInventoryController)
        manager->RootInventoryController->RemoveCreatedCharacter(objectId);
}
Ref<BattleObjectData> ColosseumManager::GetCreatedObjectDataMatchingObjectID(std::uint32_t objectId) {
    const auto manager = GetInstance();
    // Null without a battle, just as for an unknown id, so callers need only one test.
    if (!manager || !manager->RootInventoryController)
        return nullptr;
    return manager->RootInventoryController->Find(objectId);
}

}  // namespace Norwend::Zoz
