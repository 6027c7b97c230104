/*
 * Sends the player's character along a route over the field and keeps the state of that walk: its
 * goal, its points and what is to be announced. A request sets the goal first, then Request finds
 * the route and SendRouteRequest starts the walk, draws its line and tells the listeners. Clear
 * and Attainment both end in Suspend, but differ in how much they forget. The quest and the
 * habitat reservation are kept apart from the goal, so a Clear leaves them standing.
 */
#include "AutoMoveModel.h"

#include <tuple>

#include "masterdata/GameSettings.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/TheField.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserInfoModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Line = Zoz::MoveLineEffectController;
using Zoz::GameSettings;

AutoMoveModel::AutoMoveModel() : WaitSecondInStopOver(GameSettings::Get<float>("AUTO_MOVE_STOP_OVER_VALUE", 0, "0")) {}

// The player's own character, where there are ways that it can walk.
static Ref<Zoz::SelfPlayerFieldData> Walker() {
    // Null also where the field has no ways, so one test in the callers covers both cases.
    return TheField::HasWays() ? TheField::Self() : nullptr;
}
static Ref<Line> LineOf(const Ref<Zoz::SelfPlayerFieldData>& walker) {
    return walker ? walker->MoveLineEffectCtrl : nullptr;
}
static void Tell(const char* key) {
    FieldNotificationModel::Get().Add(Zoz::TextOf(key));
}
static void TellAgain(const char* key) {  // the same text stands there once
    // Taken away first, so that repeated failures don't pile up the same line.
    FieldNotificationModel::Get().RemoveNotificationByText(Zoz::TextOf(key));
    Tell(key);
}

// ---- On its way

bool AutoMoveModel::IsTarget(const Zoz::FieldObjectData& object) const {
    // An NPC is also known by its code, so it still matches when another object stands for it.
    // Code 0 means no NPC and matches nothing.
    return TargetObject == &object || (TargetNpcCode && TargetNpcCode == object.NpcCode());
}
// Where no way leads to a new goal, it walks on to the one before.
void AutoMoveModel::RequestAutoMove(Zoz::FieldObjectData& target, bool notify) {
    // The new goal has to be set before Request, which reads TargetObject to stop in front of it.
    // The old one is kept here for the case that no route is found while a walk is under way.
    const auto before = std::tuple(TargetObject, TargetNpcCode);
    TargetObject = target;
    TargetNpcCode = target.NpcCode();
    if (!Request(target.GetObject().Position(), notify) && IsAutoMoving())
        std::tie(TargetObject, TargetNpcCode) = before;
}
void AutoMoveModel::RequestAutoMove(Vector3 targetPoint, bool notify, std::uint64_t targetNpcCode,
                                    const Callback<>& OnFoundReachableArea) {
    const auto before = std::tuple(TargetObject, TargetNpcCode);
    TargetNpcCode = targetNpcCode;
    // Without an object the route isn't shortened, and the character walks to the point itself,
    // even if an NPC code is given.
    TargetObject = {};
    if (Request(targetPoint, notify))
        OnFoundReachableArea();
    else if (IsAutoMoving())
        std::tie(TargetObject, TargetNpcCode) = before;
}

// Who walks to somebody stops in front of him.
static void StopBefore(const Zoz::FieldObjectData& target, const Zoz::SelfPlayerFieldData& walker,
                       std::vector<Vector3>& route) {
    // The route must not be empty. Say both radii are 0.5, so room is 1, and the points lie 6, 0.8
    // and 0 from the target on one line. The last point is dropped, since the one before it is
    // already within 1. The new last point is then moved to 1/6 of the way from the target back to
    // the point at 6, which is 1 from the target.
    const float room = target.BodyRadius + walker.BodyRadius;
    const Vector3 end = target.GetObject().Position();
    // The route ends too far away to touch the target, so there is nothing to shorten.
    if (Distance(route.back(), end) > room)
        return;
    while (route.size() > 1 && Distance(route[route.size() - 2], end) <= room)
        route.pop_back();
    const Vector3 before = route.size() > 1 ? route[route.size() - 2] : walker.GetObject().Position();
    const float way = Distance(before, end);
    // A point left before the last one is farther off than room, so the second case arises just
    // when the walker itself already stands close enough; it then stays where it is. The test also
    // keeps the division from meeting a distance of 0.
    route.back() = way > room ? Lerp(end, before, room / way) : before;
}

bool AutoMoveModel::Request(Vector3 targetPoint, bool notify) {
    const auto walker = Walker();
    if (!walker)
        return false;
    const Vector3 start = walker->GetObject().Position();
    Points route = TheField::FindRoute(start, targetPoint, walker, false);
    // Nothing of a walk under way has been touched yet, so it goes on.
    if (route.empty()) {
        TellAgain("DIC_MENU_NOTIFICATION_AUTOMOVE_ROUTE_NOT_FOUND");
        return false;
    }
    if (TargetObject)
        StopBefore(*TargetObject, *walker, route);
    // The line is drawn from a route of its own, which isn't shortened in front of the target.
    SendRouteRequest(route, TheField::FindRoute(start, targetPoint, walker, true), notify);
    OnAutoMoveStart.Raise(*this);
    return true;
}
// An object is asked for its present position, as it may have moved since the walk began. The
// stored point serves when there is no object.
void AutoMoveModel::RequestAgain() {
    ++ResearchedCount;
    if (TargetObject)
        Request(TargetObject->GetObject().Position(), NotifyOnStartEnd);
    else if (TargetPoint)
        Request(*TargetPoint, NotifyOnStartEnd);
}
bool AutoMoveModel::RequestRouteChange(Vector3 position) {
    if (!Walker() || !TargetPoint)
        return false;
    Points route = TheField::FindRoute(position, *TargetPoint, nullptr, false);
    if (route.empty())
        return false;
    // The route found starts from the chosen place, so that place goes in front: with A and the
    // destination T found, the walk is position, A, T. T stays last and so remains TargetPoint.
    route.insert(route.begin(), position);
    StopOverPoint = position;
    SendRouteRequest(route, route, false);
    return true;
}

// The route must not be empty, as its last point becomes TargetPoint, which is also what makes
// IsAutoMoving true. The fields are set before Refresh, so that listeners read the new walk.
void AutoMoveModel::SendRouteRequest(const Points& route, const Points& drawnRoute, bool notify) {
    constexpr float kHurry = 1.25f;
    TheField::Walk(route, kHurry);
    AreaMapCode = TheField::BlockMap();
    PointList = route;
    TargetPoint = route.back();
    NotifyOnStartEnd = notify;
    Refresh();
    if (notify)
        Tell("DIC_MENU_NOTIFICATION_AUTOMOVE_SET");
    // Reset as it is read, so that one request for a notice announces one walk.
    if (std::exchange(NotifyOnce, false))
        Tell("DIC_MAP_MOVE_TOWARD_TARGET");
    if (const auto line = LineOf(Walker()))
        line->Set(Line::UseType::AutoMove, drawnRoute, true);
}

// ---- Its end

void AutoMoveModel::ClearLineEffect() {
    // Asks for the character itself and not for Walker, so a line can also be removed where there
    // are no ways.
    if (const auto line = LineOf(TheField::Self()))
        line->Clear(Line::UseType::AutoMove);
}
// Forgets the goal before Suspend raises its events, so listeners already find no walk. The quest
// and the habitat reservation are left alone; DropReserved is for those.
void AutoMoveModel::Clear(bool isUseOnAutoMoveStop) {
    PointList.clear();
    TargetPoint.reset();
    StopOverPoint.reset();
    TargetObject = {};
    TargetNpcCode = 0;
    ResearchedCount = 0;
    NotifyOnce = NotifyOnStartEnd = false;
    Suspend(isUseOnAutoMoveStop);
}
// Leaves the goal and the points in place, so RequestAgain can take the walk up again.
void AutoMoveModel::Suspend(bool isUseOnAutoMoveStop) {
    for (const char* start : {"DIC_MENU_NOTIFICATION_AUTOMOVE_SET", "DIC_MAP_MOVE_TOWARD_TARGET"})
        FieldNotificationModel::Get().RemoveNotificationByText(Zoz::TextOf(start));  // too late to be told now
    ClearLineEffect();
    Refresh();
    if (isUseOnAutoMoveStop)
        OnAutoMoveStop.Raise(*this);
}
// Its place was one of the block before, where it would lead back to. The way to a quest is asked for anew.
void AutoMoveModel::OnAreaBlockChange() {
    Clear(true);
}
void AutoMoveModel::OnInitializeAreaImmediatelyFollowing(bool isAreaChange) {
    if (isAreaChange)
        Clear(true);
    // Within the same area the point and the NPC code stay. The walk can then go on to the point,
    // and IsTarget still knows the NPC by its code.
    TargetObject = {};
}

// Looks for an enemy of this kind within reach of the player, the limit included. Without a
// character of the player's own the answer is no.
bool AutoMoveModel::IsHabitatMonsterNear(std::uint32_t personCode) const {
    const auto self = TheField::Self();
    if (!self)
        return false;
    const float reach = GameSettings::Get<float>("HABITAT_BEAST_SEARCH_LENGTH", 0, "0");
    for (const auto& object : TheField::Characters())
        if (object->IsEnemy() && object->PersonCode() == personCode &&
            Distance(object->GetObject().Position(), self->GetObject().Position()) <= reach)
            return true;
    return false;
}

// The guide book's ways are quests that nobody is given, and so nothing else ends them. Gates on the way aren't their
// end.
static bool IsAtEndOfWay(std::uint32_t questCode) {
    const auto quest = Zoz::QuestTableHelper::GetQuest(questCode);
    return quest && !QuestModel::Get().GetQuestInfo(questCode) &&
           QuestAutoMove::IsHere(quest->areaCode, quest->blockid);
}

// Unlike Clear, it keeps TargetObject and TargetNpcCode, so listeners to OnAutoMoveStop can still
// see whom the character has reached. The notices come first, because they depend on flags that
// are reset further down.
void AutoMoveModel::Attainment() {
    if (NotifyOnStartEnd)
        TellAgain("DIC_MENU_NOTIFICATION_AUTOMOVE_ATTAINMENT");
    if (const auto questCode = autoQuestId()) {
        QuestAutoMove::SetQuestArrivalMessage(*questCode);
        if (IsAtEndOfWay(*questCode))
            autoQuestId_.reset();
    }
    // The reservation is used up on arrival, whether or not a monster is near. A person code of 0
    // names no monster, so nothing is reported missing.
    if (const auto habitat = std::exchange(moveTargetInformation, std::nullopt))
        if (habitat->personCode && !IsHabitatMonsterNear(habitat->personCode))
            Tell("DIC_MAP_AUTO_TARGET_NOT_FOUND");
    PointList.clear();
    TargetPoint.reset();
    StopOverPoint.reset();
    ResearchedCount = 0;
    NotifyOnce = NotifyOnStartEnd = false;
    Suspend(true);
}

// ---- For quests

std::optional<std::uint32_t> AutoMoveModel::autoQuestId() {
    // Asking can change the state: a cleared quest is forgotten here, so callers should go through
    // this method and not read the field.
    if (autoQuestId_ && QuestModel::Get().IsClearedQuest(*autoQuestId_, true))
        autoQuestId_.reset();
    return autoQuestId_;
}
void AutoMoveModel::DropGoals() {
    TheField::AbortAutopilot();
    DropReserved();
}
void AutoMoveModel::DropReserved() {
    autoQuestId_.reset();
    CancelHabitatAutoMove();
}
void AutoMoveModel::CallAutoMoveAtQuest(bool requestWarpWindowOpen) {
    // No quest and quest code 0 are treated alike: nothing starts.
    const std::uint32_t questCode = autoQuestId().value_or(0);
    if (!questCode)
        return;
    QuestAutoMove::SendStartAutoQuestTargetMoveRequest(questCode);
    if (requestWarpWindowOpen)
        QuestAutoMove::OpenWarpWindowFromQuestAutoStart(questCode);
}
void AutoMoveModel::CallAutoMoveWhenCloseDrama() {
    // The flag is taken down before the walk is asked for, so one drama's end sets it off once.
    if (std::exchange(isEndDramaQuestAutoMove, false))
        CallAutoMoveAtQuest(true);
}

}  // namespace Norwend::Models
