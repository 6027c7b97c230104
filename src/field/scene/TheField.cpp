#include "models/TheField.h"

#include "battle/colosseum/ColosseumManager.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldSelf.h"
#include "field/ways/WayPointSystem.h"
#include "field/weather/WeatherManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models::TheField {

using Zoz::BlockManager;
using Zoz::FieldManager;
using Zoz::FieldScene;
using Zoz::WeatherManager;

// ---- Who is there

Ref<Zoz::SelfPlayerFieldData> Self() {
    const auto field = FieldManager::GetInstance();
    return field ? field->Self : nullptr;
}
std::vector<Ref<Zoz::FieldObjectData>> Characters() {
    std::vector<Ref<Zoz::FieldObjectData>> characters;
    if (const auto field = FieldManager::GetInstance())
        for (const auto& [id, character] : field->CharacterList)
            if (character)
                characters.push_back(character);
    return characters;
}
Ref<Zoz::FieldObjectData> Find(std::uint32_t objectId) {
    return FieldManager::GetFieldData(objectId);
}
bool IsFishing() {
    const auto field = FieldManager::GetInstance();
    return field && field->IsInFishingMode;
}
void KeepBoosts(const std::vector<Network::mission_protocol::boost_struct>& boosts) {
    if (const auto field = FieldManager::GetInstance())
        field->SelfPlayer->SelfBoosts = boosts;
}

// ---- Where the player's character goes

void StandStill(bool forgetsTouch) {
    FieldManager::ForceSelfMoveStop(forgetsTouch);
}
void AbortAutopilot() {
    FieldManager::AbortAutopilot();
}
bool HasWays() {
    const auto blocks = BlockManager::GetInstance();
    return blocks && blocks->WayPoint;
}
Points FindRoute(Vector3 from, Vector3 to, const Ref<Zoz::SelfPlayerFieldData>& walker, bool isDrawn) {
    constexpr int kCurve = 6;
    return HasWays() ? BlockManager::GetInstance()->WayPoint->FindRoute(from, to, walker, kCurve, isDrawn) : Points();
}
void Walk(const Points& route, float speed) {
    if (const auto self = Self())
        FieldManager::GetInstance()->SendObjectMoveRequest(*self, route, speed);
}
std::uint32_t BlockMap() {
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->NowBlockMapID : 0;
}

// ---- What goes on

Ptr<Event<>> OnFrame() {
    const auto scene = FieldScene::GetInstance();
    return scene ? &scene->UpdateAction : nullptr;
}
Ptr<Event<>> OnArrived() {
    const auto field = FieldManager::GetInstance();
    return field ? &field->OnFinishInAreaChange : nullptr;
}
void BuildAreaOffline() {
    if (const auto scene = FieldScene::GetInstance())
        scene->StartOfflineInitializeArea();
}
bool IsArea() {
    using State = FieldScene::InternalStateType;
    const auto scene = FieldScene::GetInstance();
    return scene && (scene->InternalState() == State::AreaInitalize || scene->InternalState() == State::AreaScene);
}
void BeginBattle(const Network::mission_protocol::battle_initialize_base_struct& battle,
                 const Network::mission_protocol::battle_self_playerinformation_struct& self,
                 const Network::mission_protocol::battle_join_info_struct& joinInfo) {
    if (const auto scene = FieldScene::GetInstance())
        scene->BattleStart->OnRecvBattleInitialize(battle, self, joinInfo);
}

// ---- Battles

bool IsColosseumTeamFixed() {
    const auto match = Zoz::ColosseumManager::GetInstance();
    return match && match->IsStopChangeTeam;
}
bool IsOwnNorwendTeam(std::uint32_t teamId) {
    return NorwendBattleManager::IsSelfTeam(teamId);
}

// ---- The area's music

void EnableMusic(bool isEnabled) {
    if (const auto weather = WeatherManager::GetInstance())
        weather->IsBGMEnable = isEnabled;
}
void ChooseMusicAnew() {
    if (const auto weather = WeatherManager::GetInstance())
        weather->IsForceUpdateBGM = true;
}

}  // namespace Norwend::Models::TheField
