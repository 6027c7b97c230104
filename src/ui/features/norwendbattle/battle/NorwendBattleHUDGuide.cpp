#include "NorwendBattleHUDGuide.h"

#include <cmath>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/SceneObject.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/effects/MoveLineEffectController.h"

COMPONENT(NorwendBattleHUDGuide);

using Norwend::Zoz::MoveLineEffectController;

std::optional<Vector3> NorwendBattleHUDGuide::Goal() {
    constexpr float kThere = 5;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    const auto* line = self ? self->GetObject().Find<MoveLineEffectController>() : nullptr;
    const auto* way = line ? line->GetPoints(MoveLineEffectController::UseType::TutorialMove) : nullptr;
    const bool isAhead = way && !way->empty() && (way->back() - self->GetObject().Position()).Flat().Length() > kThere;
    return isAhead ? std::optional(way->back()) : std::nullopt;
}
void NorwendBattleHUDGuide::OnFrame() {
    constexpr float kAbove = 3;
    constexpr WorldPlace::Room kBorder{.beside = 110, .above = 330, .below = 560};  // clear of the buttons
    const auto goal = Goal();
    guideMark->SetActive(goal.has_value());
    if (!goal)
        return;
    const WorldPlace place(*goal + Vector3::Up() * kAbove);
    Vector2 at = place.Inside(*guideMark, kBorder);
    constexpr float kDown = -90, kLeft = 180;
    float angle = place.IsSeen() ? kDown : place.Angle();
    if (const auto* root = InterfaceRoot::Above(*guideMark); root && place.IsBehind()) {  // on whose side he turns
        angle = at.x < 0 ? kLeft : 0;
        at.x = std::copysign(root->Size().x / 2 - kBorder.beside, at.x);
    }
    guideMark->SetLocalPosition(at);
    guideArrow->SetLocalAngles({0, 0, angle});
}
