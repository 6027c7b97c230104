/*
 * Shows one help message at a time beside the control that it explains, with a ring around that
 * and a pointer to it. OnFrame counts down to the next check and hands the control and its text to
 * OpenMsgUI, which starts timeLeft_; until that runs out, Place sets the ring and PlaceText looks
 * for a free spot for the words each frame, so they follow a control that moves. Init has to come
 * first, as it decides whether any of this runs. The second class here only lays copies over their
 * origins.
 */
#include "UINorwendBattleRealTimeHelpMsgController.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "UINorwendBattleBossHP.h"
#include "UINorwendBattleChatLine.h"
#include "UINorwendBattleHUDController.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/WidgetBounds.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleRealTimeHelpMsgController);
COMPONENT(UINorwendBattleFieldMenuTutorialCtrl);

void UINorwendBattleRealTimeHelpMsgController::Init() {
    const auto battle = NorwendBattleManager::GetInstance();  // the first one has a lesson of its own
    SetEnabled(Norwend::Zoz::Config::GetGameConfig().NorwendBattleUseRealTimeHelpMsg.value() &&
               !(battle && (battle->IsVisitor || battle->IsTutorial())));
    next_ = 0;
    // The first check comes after one second of a started round, the later ones every
    // checkIntervalTime.
    checkLeftTime_ = 1;
    timeLeft_ = 0;
    Place();
}

void UINorwendBattleRealTimeHelpMsgController::OpenMsgUI(SceneObject& control, const std::string& text, float maxTime) {
    target_ = control;
    constexpr int kMargin = 24;
    msgLabel->text = text;
    // The text has to be set before its height is measured, and the size before Place, which needs
    // it to find room. Words 60 high make a message of 84.
    msg->SetSize(msg->Width(), static_cast<int>(msgLabel->PrintedSize().y) + kMargin);
    timeLeft_ = maxTime;
    Place();
}

void UINorwendBattleRealTimeHelpMsgController::OnFrame() {
    constexpr float checkIntervalTime = 10;
    if (timeLeft_ > 0) {
        timeLeft_ -= Time::Delta();
        Place();
    }
    const auto battle = NorwendBattleManager::GetInstance();
    if (next_ >= std::min(helpTargets.size(), helpKeys->size()) || !battle || !battle->IsRoundStart())
        return;
    checkLeftTime_ -= Time::Delta();
    if (checkLeftTime_ >= 0)
        return;
    // Added rather than set, so that what the last frame ran over isn't lost: -0.02 becomes 9.98.
    checkLeftTime_ += checkIntervalTime;
    // The message still shown keeps its time; next_ stays, so the waiting one gets its turn at a
    // later check.
    if (timeLeft_ > 0)
        return;
    if (auto* control = helpTargets.Get(next_); control && control->IsActiveInHierarchy())
        OpenMsgUI(*control, Norwend::Zoz::TextOf("DIC_KVB_GAME_REAL_TIME_HELP_MSG_" + helpKeys.Get()[next_]), maxTime);
    // Also for a control that is missing or hidden just now: its message is passed over and
    // doesn't come back until Init.
    ++next_;
}

void UINorwendBattleRealTimeHelpMsgController::Place() {
    const auto* control = target_ && timeLeft_ > 0 ? target_->Find<Widget>() : nullptr;
    UIUtility::SetActive(msg, control);
    UIUtility::SetActive(msgMark, control);
    UIUtility::SetActive(msgPointer, control);
    if (control) {
        // The longer side for both, so that the ring stays round: a control of 120 by 80 gets one
        // of 120 by 120.
        const int size = std::max(control->Width(), control->Height());
        msgMark->SetSize(size, size);
        msgMark->GetObject().SetPosition(target_->Position());
        PlaceText(*control);
    }
}
// Whether the line from one point to the other passes by.
static bool PassesBy(Vector2 from, Vector2 to, Vector2 point, float room) {
    const Vector2 way = to - from;
    // How far along the way the nearest spot to the point lies, from 0 to 1. The lower limit of 1
    // avoids a division by zero where both ends are the same.
    const float part = Maths::Clamp01(Dot(point - from, way) / std::max(way.SquaredLength(), 1.0f));
    return Distance(from + way * part, point) > room;
}

// As near to what it means as it can be without lying over anything that the player could press or read, wherever he
// has put that; if it needn't go much further away for that, it points there past everything else.
void UINorwendBattleRealTimeHelpMsgController::PlaceText(const Widget& control) {
    constexpr float kMargin = 16, kStep = 20, kTip = 30, kFurther = 120;
    constexpr int kWays = 36;
    auto& object = msg->GetObject();
    const auto* root = InterfaceRoot::Above(object);
    if (!root)
        return;
    const auto half = [](const Widget& widget) {
        return Vector2{static_cast<float>(widget.Width()), static_cast<float>(widget.Height())} / 2;
    };
    struct Part {
        Vector2 middle, half;
    };
    const auto partOf = [&](const Widget& widget) {
        const auto toHere = [&](Vector2 corner) {
            return Vector2(object.GetParent()->ToLocal(widget.GetObject().ToWorld(Vector3(corner))));
        };
        const Vector2 middle = toHere({});
        // The difference of two converted points, so that a part's own scale counts: half a width
        // of 50 at scale 1.5 gives 75.
        return Part{middle, toHere(half(widget)) - middle};
    };
    const Part meant = partOf(control);
    std::vector<Part> taken;
    for (const auto* part : GetObject().FindAllBelow<UINorwendBattleHUDParameter>())
        if (&part->TargetWidget() != &control)
            taken.push_back(partOf(part->TargetWidget()));
    const auto keepFree = [&](const SceneObject& part) {
        if (const Bounds seen = WidgetBounds(*object.GetParent(), part); !IsEmpty(seen))
            taken.push_back({Vector2(seen.center), Vector2(seen.extents)});
    };
    if (const auto* boss = GetObject().FindBelow<UINorwendBattleBossHP>())
        keepFree(boss->GetObject());
    for (const auto* line : GetObject().FindAllBelow<UINorwendBattleChatLine>())
        keepFree(line->GetObject());
    // How far the message's middle may go from the screen's. On a screen of 1280 by 720, one of
    // 400 by 100 has a size of 216 by 66 here, which leaves 424 by 294.
    const Vector2 size = half(*msg) + Vector2{kMargin, kMargin}, room = root->Size() / 2 - size;
    const auto isApart = [&](Vector2 place, const Part& part, float more) {
        return std::abs(place.x - part.middle.x) >= size.x + part.half.x + more ||
               std::abs(place.y - part.middle.y) >= size.y + part.half.y + more;
    };
    std::optional<Vector2> found;
    bool isSeenFrom = false;
    float furthest = root->Size().y;
    // Goes outward in rings of 36 directions, from the top clockwise, so the first free place is
    // about the nearest.
    for (float away = 0; away < furthest && !isSeenFrom; away += kStep)
        for (int i = 0; i < kWays && !isSeenFrom; ++i) {
            const float angle = 2 * Maths::kPi * static_cast<float>(i) / kWays;
            const Vector2 way = Vector2{std::sin(angle), std::cos(angle)} * away;
            const Vector2 place{Maths::Clamp(meant.middle.x + way.x, -room.x, room.x),
                                Maths::Clamp(meant.middle.y + way.y, -room.y, room.y)};
            if (!isApart(place, meant, kTip) ||
                !std::ranges::all_of(taken, [&](const Part& part) { return isApart(place, part, 0); }))
                continue;
            isSeenFrom = std::ranges::all_of(taken, [&](const Part& part) {
                return PassesBy(place, meant.middle, part.middle, std::min(part.half.x, part.half.y));
            });
            // The first free place limits the search for one with a clear line: found at 100, it
            // goes on only for rings below 220. Without a better one, the first stays.
            if (!found)
                furthest = std::min(furthest, away + kFurther);
            if (isSeenFrom || !found)
                found = place;
        }
    if (!found)
        return;
    object.SetLocalPosition(Vector3(*found));
    // Shortened by the ring's radius, so that the tip ends at its edge: from 300 away, a control
    // of 120 by 80 leaves 240.
    PointTo(*found, meant.middle, Distance(*found, meant.middle) - std::max(meant.half.x, meant.half.y));
}
void UINorwendBattleRealTimeHelpMsgController::PointTo(Vector2 from, Vector2 to, float length) {
    const Vector2 way = to - from;
    msgPointer->SetLocalPosition(Vector3(from));
    msgPointer->SetLocalAngles({0, 0, std::atan2(way.y, way.x) * Maths::kRadiansToDegrees});
    msgLine->SetSize(static_cast<int>(length), msgLine->Height());
    msgLine->GetObject().SetLocalPosition({length / 2, 0});
    msgTip->SetLocalPosition({length, 0});
}

void UINorwendBattleFieldMenuTutorialCtrl::OnFrame() {
    // Pairs go by their index, and what has no partner in the other list is left alone.
    for (std::size_t i = 0; i < std::min(origins.size(), copies.size()); ++i)
        if (const auto* origin = origins.Get(i)) {
            copies[i].GetObject().SetPosition(origin->GetObject().Position());
            copies[i].SetSize(origin->Width(), origin->Height());
        }
}
