/*
 * Holds the battle values of a fighter or thing and answers from them whose side it is on, how
 * healthy it is and how fast it moves. Initialize fills it from the server's record, and later
 * health changes go through SetNowHp so that listeners hear of them. Side, speed and layer are
 * worked out when asked, from the battle manager's team and the battle time scale.
 */
#include "BattleObjectData.h"

#include "battle/party/BattleManager.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "protocol/battle_baseinformation_struct.h"

using Norwend::ActionCategory;
using Norwend::Zoz::LayerUtility::LayerCache;
namespace Layers = Norwend::Zoz::LayerUtility;

COMPONENT(BattleObjectData);
COMPONENT(PlayerBattleData);

void BattleObjectData::Initialize(const Norwend::Network::mission_protocol::battle_baseinformation_struct& info) {
    Initialize();
    GetObject().tag = "BattleCharacter";
    ObjectID = info.battleobjectid;
    PlayerID = info.ownerid;
    Name = info.name;
    MaxHp = static_cast<std::int32_t>(info.maxhp);
    // Comes after MaxHp, because it raises OnChangeHP and a listener that asks for the percentage
    // needs the new maximum.
    SetNowHp(static_cast<std::int32_t>(info.hp));
    Attribute = static_cast<std::int32_t>(info.attribute);
}

void BattleObjectData::SetNowHp(std::int32_t hp) {
    nowHp_ = hp;
    OnChangeHP.Raise();
}
std::int32_t BattleObjectData::PercentageHP() const {
    if (nowHp_ == MaxHp)
        return 100;
    // 1 of 300 gives 0.33 and so 1; 299 of 300 gives 99.67 and so 100, which therefore doesn't
    // prove full health.
    return nowHp_ == 0 || MaxHp == 0
               ? 0
               : static_cast<std::int32_t>(std::ceil(static_cast<float>(nowHp_) / static_cast<float>(MaxHp) * 100));
}

float BattleObjectData::ActualMoveSpeed() const {
    // At a battle time scale of 0.5 a speed of 4 becomes 2.
    return NorwendObjectData::ActualMoveSpeed() * Norwend::GameTime::battleTimeScale.scale;
}
bool BattleObjectData::IsSelf() const {
    return PlayerID == BattleManager::SelfPlayerID();
}
bool BattleObjectData::IsEnemy() const {
    const auto manager = BattleManager::GetInstance();
    // Without a manager, team 0 counts as the own side.
    return TeamId != (manager ? manager->SelfTeamID : 0);
}

// ---- How it moves and looks

void BattleObjectData::SwitchSpecialActionId(bool isSpecial) {
    IdleActionID = isSpecial ? ACTION_ID::B_SP_IDLE : ACTION_ID::B_IDLE;
    MoveActionID = RotationActionID = isSpecial ? ACTION_ID::B_SP_RUN : ACTION_ID::B_RUN;
}
std::vector<MOTION_ID> BattleObjectData::GetAllMotionIds() const {
    return ActionCtrl ? ActionCtrl->GetMotionFromActionList(ActionCategory::LOAD_TYPE::BATTLE)
                      : std::vector<MOTION_ID>();
}

void BattleObjectData::OnResetModel(Ref<MotionController> motionCtrl) {
    NorwendObjectData::OnResetModel(motionCtrl);
    if (baseModelSettings)
        baseModelSettings->SetPoseControlActive(false);
}

void BattleObjectData::SetPlayerLayer() {
    // The side is tested first: a Norwend of the other team lands on the enemy layer, one of ours
    // on JammerObject. Taps in BattleOrders search by these layers.
    const LayerCache& layer = IsEnemy() ? Layers::Enemy : IsNorwend() ? Layers::JammerObject : Layers::Friend;
    SetLayer(layer.Layer());
}
