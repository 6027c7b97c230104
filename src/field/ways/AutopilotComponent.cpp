#include "AutopilotComponent.h"

#include <limits>

#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/FieldMaterialRewardData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_response_battle_visit.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::AutopilotComponent);

namespace Norwend::Zoz {

using Models::AutoMoveModel;

// ---- On and off

void AutopilotComponent::Activate(SceneObject& self, std::uint32_t mode, std::optional<Vector3> pinPoint) {
    SetEnabled(true);
    self_ = self;
    pinPoint_ = pinPoint;
    if (!(mode & Material))
        foundLocations_.clear();
    mode_ = mode;
    if (IsOnHisWay())
        SetReason("");  // that was elsewhere
    FindTarget();
}

void AutopilotComponent::Deactivate() {
    SetEnabled(false);
    timeoutRoutine_.Stop();
    mode_ = None;
    reason_.clear();
    foundLocations_.clear();
    unreached_.clear();
    if (const auto manager = AutopilotManager::GetInstance())
        manager->searchExclusionMobList.clear();
}

void AutopilotComponent::ResetFinders(bool isSendRequest) {
    foundLocations_.clear();
    if (isSendRequest)
        FieldBattles::VisitBattle(Network::mission_protocol::enum_response_battle_visit::cancel);
}

void AutopilotComponent::OnShown() {
    Follow(AutoMoveModel::Get().OnAutoMoveStop, &AutopilotComponent::OnAutoMoveStop);
}
void AutopilotComponent::OnAutoMoveStop() {
    FindTarget();
}

// ---- The search

void AutopilotComponent::FindTarget() {
    const bool isFirst = !isFirstFind_ && Config::GetGameConfig().IsAutopilotNewMode.value();
    if (!IsActive() || !self_ || (AutoMoveModel::Get().IsAutoMoving() && !isFirst))
        return;
    timeoutRoutine_.Stop();
    isFirstFind_ = true;
    if (AutopilotManager::IsHeld() || !GoToTarget())
        timeoutRoutine_ = Start(TimeoutRoutine());
}

// Where no way leads to a monster, the next one may be near.
Routine AutopilotComponent::TimeoutRoutine() {
    co_await Seconds(unreached_.empty() ? TargetSearchInterval : 0);
    timeoutRoutine_ = {};
    FindTarget();
}

// What he looks for, once after he was sent.
static void SaySo() {
    constexpr std::uint32_t kMonster = 1003, kMaterial = 1004;
    const auto manager = AutopilotManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (!manager || !std::exchange(manager->autoPilotPlayVoice, false) || !field || !field->Self)
        return;
    const int wanted = Config::GetGameConfig().AutopilotTarget.value();
    const bool isMonster =
        wanted == AutopilotComponent::Battle || (wanted != AutopilotComponent::Material && Random::Range(0, 2) == 0);
    RealTimeTalkManager::Request(isMonster ? kMonster : kMaterial, *field->Self, false);
}

std::string AutopilotComponent::WhyWaiting() const {
    return reason_.empty() ? "" : TextOf(reason_);
}
const char* AutopilotComponent::ReasonToWait() const {
    constexpr int kWidest = 4;
    if (FindTargetObject(std::numeric_limits<float>::max()).object)
        return Config::GetGameConfig().AutopilotRange.value() < kWidest ? "DIC_FIELD_AUTOPILOT_WIDEN_RANGE"
                                                                        : "DIC_FIELD_AUTOPILOT_OTHER_SPOT";
    return mode_ == Battle     ? "DIC_FIELD_AUTOPILOT_NOTHING_TO_FIGHT"
           : mode_ == Material ? "DIC_FIELD_AUTOPILOT_NOTHING_TO_GATHER"
                               : "DIC_FIELD_AUTOPILOT_NOTHING_TO_FIND";
}
// The display says so for as long as it lasts.
void AutopilotComponent::SetReason(const char* reason) {
    const auto manager = AutopilotManager::GetInstance();
    if (std::exchange(reason_, reason) != reason && manager)
        manager->OnWaitingChange.Raise();
}
// To the spot that he was sent to, too.
bool AutopilotComponent::IsOnHisWay() const {
    const auto field = FieldManager::GetInstance();
    return AutoMoveModel::Get().IsAutoMoving() ||
           (field && field->Self && field->Self->StateCtrl &&
            field->Self->StateCtrl->GetActiveState() == ObjectState::OBJECT_STATE::MOVE_REMOTE);
}

// False when there is nothing, or no way to it.
bool AutopilotComponent::GoToTarget() {
    auto& walk = AutoMoveModel::Get();
    const std::string setting =
        "AUTOPILOT_TARGET_SEARCH_RANGE_" + std::to_string(Config::GetGameConfig().AutopilotRange.value());
    const Target target = FindTargetObject(GameSettings::Get<float>(setting, 0, "50"));
    if (!target.object) {
        SetReason(IsOnHisWay() ? "" : ReasonToWait());
        unreached_.clear();  // they may come nearer
        walk.Clear(false);
        return false;
    }
    if (target.material)
        foundLocations_.push_back(target.material);
    SaySo();
    walk.SetAutoQuestId({});  // it isn't the way to a quest
    if (target.monster)
        walk.RequestAutoMove(*target.monster, false);
    else
        walk.RequestAutoMove(target.object->Position(), false);
    if (!walk.IsAutoMoving()) {
        if (target.monster)
            unreached_.push_back(target.monster);
        return false;
    }
    SetReason("");
    unreached_.clear();
    return true;
}

AutopilotComponent::Target AutopilotComponent::FindTargetObject(float range) const {
    const Vector3 position = pinPoint_.value_or(self_->Position());
    Target best{range};
    if (mode_ & Battle)
        FindCloserFieldObject(position, best);
    if (mode_ & Material)
        FindCloserEventLocation(position, best);
    return best;
}

void AutopilotComponent::FindCloserFieldObject(Vector3 position, Target& best) const {
    const auto field = FieldManager::GetInstance();
    const auto manager = AutopilotManager::GetInstance();
    if (!field)
        return;
    for (const auto& [id, mob] : field->CharacterList) {
        if (!mob || !mob->IsMob() || !mob->IsEnemy() || mob->IsDead() || !mob->RemainingBattleCount ||
            Contains(unreached_, mob) || (manager && Contains(manager->searchExclusionMobList, id)))
            continue;
        if (const auto row = mob->npcData(); row && (row->partsIndex || row->partsGroup))
            continue;  // of a monster that has several
        const float distance = Distance(position, mob->GetObject().Position());
        if (distance <= best.distance)
            best = {distance, mob->GetObject(), mob};
    }
}

// Some materials are left to the player.
static bool IsNotSearchableMaterial(const std::vector<std::int32_t>& typeArgs) {
    const auto row =
        typeArgs.size() < 3
            ? nullptr
            : FieldMaterialRewardTableHelper::GetFieldMaterialRewardData(static_cast<std::uint32_t>(typeArgs[2]));
    return row && row->ignoreAutopilot;
}

void AutopilotComponent::FindCloserEventLocation(Vector3 position, Target& best) const {
    const auto blocks = BlockManager::GetInstance();
    if (!blocks)
        return;
    for (const auto& location : blocks->ActiveEventLocationList) {
        if (!location || !location->IsOpen(Network::mission_protocol::enum_event_type::material) ||
            Contains(foundLocations_, Ref(*location)) || IsNotSearchableMaterial(location->location.typeargs))
            continue;
        const float distance = Distance(position, location->rectInfo.gameObj->Position());
        if (distance <= best.distance)
            best = {distance, location->rectInfo.gameObj, {}, location.get()};
    }
}

}  // namespace Norwend::Zoz
