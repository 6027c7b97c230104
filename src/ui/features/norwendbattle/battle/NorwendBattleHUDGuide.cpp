/*
 * Places a sign for the end of the tutorial's line, each frame anew. Goal decides whether there is
 * anything to point to, and OnFrame turns that point into a position on the interface, with either
 * an arrow or a turning sign.
 */
#include "NorwendBattleHUDGuide.h"

#include <algorithm>
#include <cmath>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/SceneObject.h"
#include "engine/Sprite.h"
#include "world/effects/MoveLineEffectController.h"

COMPONENT(NorwendBattleHUDGuide);

using Norwend::Zoz::MoveLineEffectController;

// Distance is measured flat, so a difference in height does not keep the sign alive; within 5
// there is no goal. The first check also proves that there is a battle, which the areas below
// need.
std::optional<Vector3> NorwendBattleHUDGuide::Goal() {
    constexpr float kThere = 5;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    const auto* line = self ? self->GetObject().Find<MoveLineEffectController>() : nullptr;
    const auto* way = line ? line->GetPoints(MoveLineEffectController::UseType::TutorialMove) : nullptr;
    if (!way || way->empty() || (way->back() - self->GetObject().Position()).Flat().Length() <= kThere)
        return std::nullopt;
    const auto& areas = battle->Areas->conquestAreas;  // where he is in one, its own sign tells how far he is
    const bool isInArea = std::any_of(areas.begin(), areas.end(), [&](const auto& area) {
        return area->ObjListInArea.contains(battle->SelfObjectID);
    });
    return isInArea ? std::nullopt : std::optional(way->back());
}
void NorwendBattleHUDGuide::OnFrame() {
    constexpr float kAbove = 8;  // over a flag
    const auto goal = Goal();
    guideMark->SetActive(goal.has_value());
    if (!goal)
        return;
    const WorldPlace place(*goal + Vector3::Up() * kAbove);
    Vector2 at = place.Inside(*guideMark, kBorder);
    const auto* root = InterfaceRoot::Above(*guideMark);
    const bool isBehind = root && place.IsBehind();
    // A point behind is moved to the side border, keeping only its sign: on an interface 1920
    // wide, -200 becomes -(960 - 110) = -850. The turning sign is mirrored to match.
    if (isBehind) {  // on whose side he turns
        at.x = std::copysign(root->Size().x / 2 - kBorder.beside, at.x);
        guideTurn->flip = Vector2{std::copysign(1.0f, at.x), 1};
    }
    constexpr float kDown = -90;
    guideMark->SetLocalPosition(at);
    // A goal in view has the sign above it, so the arrow points down.
    guideArrow->SetLocalAngles({0, 0, place.IsSeen() ? kDown : place.Angle()});
    guideArrow->SetActive(!isBehind);
    guideTurn->GetObject().SetActive(isBehind);
}
