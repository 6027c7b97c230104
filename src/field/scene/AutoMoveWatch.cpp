/*
 * Compares, frame by frame, where the player stands with the goal of the current
 * Models::AutoMoveModel way, and decides whether he has arrived, needs a new way or must stop.
 * OnUpdate takes one of three paths: a held autopilot, no walk at all, or a running walk, which
 * passes its stopover and then three checks. delay_ and untilCheck_ pace those checks, and
 * OnAutoMoveUpdate restarts both when a walk gets new points. InitializeManager has to run first,
 * as it hooks that method up. Server messages and the arrival in a place come in from outside the
 * frame loop.
 */
#include "AutoMoveWatch.h"

#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/BlockData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/instancedungeon_event_account_struct.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

static constexpr float kUpdateDelay = 2;  // seconds that a new way may take to begin

AutoMoveWatch::AutoMoveWatch(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_change_autopilot_mode_notify, &AutoMoveWatch::OnRecvChangeAutopilotModeNotify);
    On(&Server::A2C_response_failed_automove, &AutoMoveWatch::OnRecvFailedAutoMove);
    On(&Server::A2C_instancedungeon_subjugation_boss, &AutoMoveWatch::OnDungeonCleared);
}
void AutoMoveWatch::InitializeManager() {
    reachingDistance_ = GameSettingsHelper::AutoMoveReachingDistance();
    stopOverReachingDistance_ = GameSettingsHelper::AutoMoveStopOverReachingDistance();
    checkDistance_ = GameSettingsHelper::AutoMovePositionUpdateCheckDistance();
    // Both get the interval, so that the first check for being stuck comes a full interval from
    // now and not after the header's default.
    checkInterval_ = untilCheck_ = GameSettingsHelper::AutoMovePositionUpdateCheckDefaultInterval();
    Way::Get().OnPointUpdate.Add(this, &AutoMoveWatch::OnAutoMoveUpdate);
}
// Needs field_.Self, which OnUpdate and CheckAndRebootAutoMove test before they lead here.
Vector3 AutoMoveWatch::Here() const {
    return field_.Self->GetObject().Position();
}

// ---- Its target

void AutoMoveWatch::OnAutoMoveUpdate(Way& way) {
    FindAutoMoveNpc(way);
    if (!way.IsAutoMoving())
        return;
    delay_ = kUpdateDelay;
    // Without a noted place the next check can't find him stuck, it just notes one. With an
    // interval of 2.5 seconds, a new way is noted after 2.5 and compared after 5 at the earliest.
    checkedPosition_.reset();
    untilCheck_ = checkInterval_;
}
void AutoMoveWatch::FindAutoMoveNpc(Way& way) {
    // A way may know just the code and the point of its goal. The object is looked up until it
    // turns up in the character list, and one that is already set is kept.
    if (!way.TargetObject && way.TargetNpcCode && way.TargetPoint)
        if (const auto found = FindAutoMoveNpcFromCharacterList(way, false))
            way.TargetObject = found;
    field_.Touches->SetFocusedCharacter(way.TargetObject.Get());
}

static bool IsExcluded(const FieldObjectData& one) {
    const auto autopilot = AutopilotManager::GetInstance();
    if (!autopilot)
        return false;
    const auto& excluded = autopilot->searchExclusionMobList;
    return Contains(excluded, one.ObjectID);
}
// The last match in the list's order wins, not the nearest one. With a TargetPoint, candidates
// further than 3 from it are passed over; a fight also wants an enemy.
Ref<FieldObjectData> AutoMoveWatch::FindAutoMoveNpcFromCharacterList(const Way& way, bool isForFight) const {
    constexpr float kNear = 3;
    Ref<FieldObjectData> found;
    for (const auto& [id, one] : field_.CharacterList)
        if (one && one->NpcCode() == way.TargetNpcCode && (!isForFight || one->IsEnemy()) && !IsExcluded(*one) &&
            (!way.TargetPoint || Distance(one->GetObject().Position(), *way.TargetPoint) <= kNear))
            found = one;
    return found;
}

// ---- Each frame

void AutoMoveWatch::OnUpdate() {
    if (!field_.Self || !field_.Self->IsSendMoveEnable())
        return;  // a story lets him stand still, not give up
    auto& way = Way::Get();
    const auto autopilot = AutopilotManager::GetInstance();
    if (autopilot && autopilot->IsAutopilotActive() && AutopilotManager::IsHeld())
        return HoldAutopilot(way);
    if (!way.IsAutoMoving())
        return FollowAutopilot(way);
    if (way.TargetObject && IsExcluded(*way.TargetObject)) {
        way.TargetObject = nullptr;
        // The goal moves to the player's own feet: UpdateAutoMoveForTarget then measures a
        // distance of 0 and takes him as arrived, instead of asking for a way to an excluded
        // target.
        way.TargetPoint = Here();
        if (autopilot)
            autopilot->ResetFinders();
    }
    UpdateStopOverPoint(way);
    if (field_.Touches->IsSendBlockObjectTouch())
        return;
    // Each check may stop the walk, so the way is asked again before the next one, which counts on
    // a goal being there.
    for (const auto check : {&AutoMoveWatch::UpdateAutoMoveForTarget, &AutoMoveWatch::AutoMovePositionUpdateCheck,
                             &AutoMoveWatch::AutoMoveTargetExistenceCheck})
        if (way.IsAutoMoving())
            (this->*check)(way);
}

// The walk that the player himself has asked for, as on the map, goes on.
void AutoMoveWatch::HoldAutopilot(const Way& way) {
    // NotifyOnStartEnd tells the walks that the player has asked for from the autopilot's own.
    if (way.IsAutoMoving() && !way.NotifyOnStartEnd)
        field_.Movement->SelfMoveStop(false);
}

// The autopilot fights on where the player stands.
void AutoMoveWatch::FollowAutopilot(Way& way) {
    const auto autopilot = AutopilotManager::GetInstance();
    if (!autopilot || !autopilot->IsAutopilotModeBattle())
        return;
    // The point is set for the search, which then covers a radius of 3 around the player. If
    // nobody is found it is taken back, so that no goal is left behind.
    way.TargetPoint = Here();
    const auto found = FindAutoMoveNpcFromCharacterList(way, true);
    if (!found)
        way.TargetPoint.reset();
    field_.Touches->SetFocusedCharacter(found.Get());
    way.TargetObject = found;
    autopilot->ResetFinders();
}

// What it was there for is done: the player chooses whether he stays.
void AutoMoveWatch::OnDungeonCleared() {
    FieldManager::AbortAutopilot();
}

static float FlatDistance(Vector3 a, Vector3 b) {
    return (a - b).Flat().Length();
}

// It rests where the player has wanted it to pass by, and goes on.
void AutoMoveWatch::UpdateStopOverPoint(Way& way) {
    if (!way.StopOverPoint || !way.TargetPoint || FlatDistance(Here(), *way.StopOverPoint) >= stopOverReachingDistance_)
        return;
    // Copied before SelfMoveStop, so that nothing the stop does to the way can change what the
    // delayed request is given.
    const Vector3 target = *way.TargetPoint;
    const bool notify = way.NotifyOnStartEnd;
    const std::uint64_t npc = way.TargetNpcCode;
    const auto quest = way.autoQuestId();
    const float wait = way.WaitSecondInStopOver;
    FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_STOP_OVER_ATTAINMENT");
    constexpr auto kLine = MoveLineEffectController::UseType::AutoMove;
    const auto line = field_.Self->MoveLineEffectCtrl;
    const auto* drawn = line ? line->GetPoints(kLine) : nullptr;
    // A copy of the points, since the pointer leads to the controller's own and the line is to be
    // drawn again after the stop.
    const auto points = drawn ? *drawn : MoveLineEffectController::Points();
    field_.Movement->SelfMoveStop(false);
    // Points can exist only where there was a line to give them, so this needs no test of its own.
    if (!points.empty())
        line->Set(kLine, points, true);
    if (const auto scene = FieldScene::GetInstance())
        scene->StartAutoMoveDelayRequest(wait, quest, target, notify, npc);
}

void AutoMoveWatch::UpdateAutoMoveForTarget(Way& way) {
    if (field_.Self->StateCtrl && field_.Self->StateCtrl->GetActiveState() == ObjectState::OBJECT_STATE::MOVE_REMOTE) {
        // No waiting time is left over: the checks go on in the first frame after this state ends,
        // and IsSendAutoMove says no meanwhile.
        delay_ = 0;
        return;
    }
    if (delay_ > 0) {
        delay_ -= Time::Delta();
        return;
    }
    // The goal's point is measured first, then its object. With a reaching distance of 2, a player
    // 1.5 from the point but 5 from the object falls through all branches and asks for a new way,
    // since the target has walked off. Far from the point he asks again too, after another look
    // for the object.
    if (FlatDistance(Here(), *way.TargetPoint) >= reachingDistance_) {
        FindAutoMoveNpc(way);
    } else if (!way.TargetObject) {
        way.Attainment();
        if (const auto person = field_.Self->PersonData())
            RealTimeTalkManager::Request(RealTimeTalkManager::RunAndStop, person->series, false);
        return;
    } else if (Distance(Here(), way.TargetObject->GetObject().Position()) < reachingDistance_) {
        // He stands beside his target: the walk isn't ended here, just looked at again after the
        // delay.
        delay_ = kUpdateDelay;
        return;
    }
    delay_ = kUpdateDelay;  // also where no way is found
    way.RequestAgain();
}

void AutoMoveWatch::AutoMovePositionUpdateCheck(Way& way) {
    untilCheck_ -= Time::Delta();
    if (untilCheck_ > 0)
        return;
    untilCheck_ = checkInterval_;
    // Compares the place with the one noted an interval ago. If the check distance is 2, a player
    // who has come 1.2 further since then is stuck.
    const bool isStuck = checkedPosition_ && Distance(*checkedPosition_, Here()) < checkDistance_;
    // A way that has already been searched again is given up; otherwise being stuck leads to one
    // more request. The autopilot in battle looks for another target without a notice, and a
    // player who is at his goal gets none either.
    if (isStuck && way.ResearchedCount) {
        // Measured before the stop, while the way still has the goal that it was walked for.
        const bool isThere = FlatDistance(Here(), *way.TargetPoint) < reachingDistance_;
        field_.Movement->SelfMoveStop(false);
        if (const auto autopilot = AutopilotManager::GetInstance(); autopilot && autopilot->IsAutopilotModeBattle())
            autopilot->ResetFinders();
        else if (!isThere)
            FieldNotices::ShowMenuNotice(field_.Movement->RescueFromTrap()
                                             ? "DIC_MENU_NOTIFICATION_AUTOMOVE_RESCUED"
                                             : "DIC_MENU_NOTIFICATION_AUTOMOVE_ROUTE_NOT_FOUND");
    } else if (isStuck) {
        way.RequestAgain();
    }
    checkedPosition_ = Here();
}

void AutoMoveWatch::AutoMoveTargetExistenceCheck(Way& way) {
    // Goes on if no object was asked for, or if it is there and not back in the pool. An object
    // that was asked for but is null counts as missing.
    if (!way.TargetObjectSpecified() || (way.TargetObject && !way.TargetObject->IsInPool()))
        return;
    FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_STOP_TARGET_MISSING");
    field_.Movement->SelfMoveStop(false);
}

// ---- In another place

void AutoMoveWatch::CheckAndRebootAutoMove() {
    auto& way = Way::Get();
    // A quest finds its way anew from the place he has come to; another walk just goes through the
    // usual check of its goal. The reserved habitat walk is tried in both cases.
    if (way.autoQuestId())
        way.CallAutoMoveAtQuest(false);
    else if (way.IsAutoMoving() && field_.Self)
        UpdateAutoMoveForTarget(way);
    StartHabitatAutoMove(way);
}
void AutoMoveWatch::SendAutoMove(std::uint32_t areaCode, std::uint32_t blockId, std::uint32_t rectId) {
    Send([=](Models::SenderClient& sender) { sender.C2A_request_automove(areaCode, blockId, rectId); });
}
void AutoMoveWatch::StartHabitatAutoMove(Way& way) {
    if (!way.IsReservedHabitatAutoMove())
        return;
    const auto& target = *way.moveTargetInformation;
    const auto block = target.rectId ? Tables().BlockTable.Find(target.blockCode) : nullptr;
    if (block) {
        // The reservation stays after sending, so that OnRecvFailedAutoMove can still tell that
        // the refusal belongs to it. A rect of 0 or an unknown block ends it at once.
        SendAutoMove(block->areaCode, block->blockId, target.rectId);
        return;
    }
    FieldNotices::ShowMenuNotice("DIC_MAP_AUTO_RECT_NONE");
    way.CancelHabitatAutoMove();
}

// ---- What the server says

void AutoMoveWatch::OnRecvChangeAutopilotModeNotify(std::uint32_t objectId, std::uint32_t mode) {
    // Objects that aren't other players, or aren't found, give null here and the message is passed
    // over.
    if (auto* player = dynamic_cast<AnotherPlayerFieldData*>(field_.FindCharacter(objectId).Get()))
        player->AutopilotMode = mode;
}
void AutoMoveWatch::OnRecvFailedAutoMove() {
    auto& way = Way::Get();
    if (way.IsReservedHabitatAutoMove()) {
        way.CancelHabitatAutoMove();
        FieldNotices::ShowMenuNotice("DIC_MAP_AUTO_RECT_NONE");
    }
    // A missing quest and a quest id of 0 are the same here. This stands apart from the habitat
    // case above, so one failure can bring both notices.
    if (way.autoQuestId().value_or(0)) {
        way.NotifyOnce = false;
        FieldNotices::ShowMenuNotice("DIC_MAP_AUTO_WARP_NONE");
    }
}

}  // namespace Norwend::Zoz
