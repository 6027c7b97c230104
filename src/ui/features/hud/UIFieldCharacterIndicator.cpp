/*
 * Points from the border of the screen to something out of sight: either a field object within
 * range or a goal at any distance. OnFrame picks which and Show places arrow, name and plate.
 * GiveWay moves the whole sign out of covered areas by storing a shift in way_, which the next
 * Show applies. Wanted is the room without that shift, Covered the room with it, and LeadsFrom
 * tests a finger against the latter.
 */
#include "UIFieldCharacterIndicator.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "models/TheField.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/features/hud/FieldStatusIcons.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldCharacterIndicator);

void UIFieldCharacterIndicator::SetTarget(FieldObjectData& target) {
    m_target = target;
    UIUtility::SetLabelText(nameLabel, target.BaseInfo().name);
    // Hidden until the next OnFrame has found the place, so the arrow doesn't show where the
    // former target was.
    offscreenIndicator->SetActive(false);
    GetObject().SetActive(true);
}
void UIFieldCharacterIndicator::LeadTo(Ref<SceneObject> goal) {
    goal_ = std::move(goal);
    offscreenIndicator->SetActive(false);
    GetObject().SetActive(static_cast<bool>(goal_));
}
void UIFieldCharacterIndicator::OnFrame() {
    // A goal goes before a target and skips the distance test.
    if (goal_)
        return Show(WorldPlace(goal_->Position()), true);
    // An object back in the pool may be handed out again as someone else, so the reference is
    // dropped and the sign goes off until SetTarget or LeadTo.
    if (!m_target || m_target->IsInPool()) {
        m_target = nullptr;
        return GetObject().SetActive(false);
    }
    const auto self = Norwend::Models::TheField::Self();
    if (!self)
        return;
    const Vector3 there = m_target->GetObject().Position();
    const WorldPlace place(there);
    const bool callsForHelp = IsCallForHelp(m_target->BlockObjectState());
    const auto* player = dynamic_cast<const AnotherPlayerFieldData*>(m_target.Get());
    // With the default settings someone 20 metres away is shown only while calling for help, as 20
    // lies between 15 and 30. A left out player gets 0, unless he calls.
    const float distance = callsForHelp                  ? battleVisibleDistance
                           : player && player->IsLeftOut ? 0
                                                         : visibleDistance.Get();
    Show(place, Distance(self->GetObject().Position(), there) <= distance && !place.IsBehind());
    playerCollect->SetActive(callsForHelp);
}
void UIFieldCharacterIndicator::Show(const WorldPlace& place, bool isWanted) {
    const bool isShown = isWanted && !place.IsSeen();
    offscreenIndicator->SetActive(isShown);
    if (!isShown)
        return;
    const Vector2 border = place.AtBorder(GetObject(), inset);
    GetObject().SetLocalPosition(border + way_);
    arrow->SetLocalAngles({0, 0, place.Angle()});
    if (!nameLabel)
        return;
    constexpr float kBesideArrow = 8;
    const bool isLeft = border.x < 0;  // the name stands on the inner side
    nameLabel->pivot = isLeft ? Pivot::Left : Pivot::Right;
    const float inwards = isLeft ? 1.0f : -1.0f;
    nameLabel->GetObject().SetLocalPosition({kBesideArrow * inwards, 0, 0});
    if (!plate)
        return;
    constexpr float kBehindArrow = 30, kEnd = 12;
    // The plate reaches from 30 behind the arrow to 12 past the name. For a name 100 wide, end is
    // 120, the width 150 and the middle 45 inwards.
    const float end = kBesideArrow + nameLabel->PrintedSize().x + kEnd;
    plate->SetSize(static_cast<int>(end + kBehindArrow), plate->Height());
    plate->GetObject().SetLocalPosition({(end - kBehindArrow) / 2 * inwards, 0, 0});
}

// The arrow of the world that stands over a goal in sight.
Rect UIFieldCharacterIndicator::OverGoal() const {
    constexpr float kBottom = 2.2f, kTop = 3.2f;  // metres over the ground
    const auto at = [&](float height) { return WorldPlace(goal_->Position() + Vector3(0, height, 0)).At(GetObject()); };
    const Vector2 bottom = at(kBottom);
    const float height = at(kTop).y - bottom.y;
    // A square as wide as one metre looks at that distance: with bottom at 50 and top at 90 it has
    // sides of 40 and starts 20 left of the middle.
    return {bottom.x - height / 2, bottom.y, height, height};
}

Rect UIFieldCharacterIndicator::Wanted() const {
    // The shift is taken off again, or GiveWay would add its own last result to the next one.
    const Vector2 middle = Vector2(GetObject().Position()) - way_;
    const float name = nameLabel ? nameLabel->PrintedSize().x : 0;
    // The name needs room on the inner side. With inset 15 and a name of 100, an arrow at -300
    // takes -315 to -185, one at 300 takes 185 to 315.
    return {middle.x - inset - (middle.x < 0 ? 0 : name), middle.y - inset, 2 * inset + name, 2 * inset};
}
Rect UIFieldCharacterIndicator::Covered() const {
    const Rect wanted = Wanted();
    return {wanted.x + way_.x, wanted.y + way_.y, wanted.width, wanted.height};
}
std::optional<Vector3> UIFieldCharacterIndicator::LeadsFrom(Vector2 finger) const {
    if (!IsShown() || !offscreenIndicator->IsActive() || !Covered().Contains(finger))
        return std::nullopt;
    return goal_ ? goal_->Position() : m_target->GetObject().Position();
}
void UIFieldCharacterIndicator::GiveWay(std::vector<Rect>& covered) {
    constexpr float kIntoPicture = 4, kMost = 600;
    const Rect wanted = Wanted();
    way_ = FreeRoom::WayToRoom(wanted, {.taken = covered,
                                        .screen = FreeRoom::ScreenOf(GetObject()),
                                        .beside = kIntoPicture,
                                        .most = kMost,
                                        .now = way_});
    // Added after the new way_ is set, so whoever is asked next with the same list keeps clear of
    // this sign too. One that is hidden and has no goal takes no room.
    if (offscreenIndicator->IsActive())
        covered.push_back(Covered());
    else if (goal_)
        covered.push_back(OverGoal());
}
