#include "NorwendBattleHUDGuide.h"

#include <cmath>

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/SceneObject.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/effects/MoveLineEffectController.h"

COMPONENT(NorwendBattleHUDGuide);

using Norwend::Zoz::MoveLineEffectController;

void NorwendBattleHUDGuide::OnFrame() {
    constexpr float kThere = 5, kAbove = 3;
    constexpr WorldPlace::Room kBorder{.beside = 110, .above = 330, .below = 560};  // clear of the buttons
    const auto self = Self();
    const auto* line = self ? self->BattleData->GetObject().Find<MoveLineEffectController>() : nullptr;
    const auto* way = line ? line->GetPoints(MoveLineEffectController::UseType::TutorialMove) : nullptr;
    const bool isAhead =
        way && !way->empty() && (way->back() - self->BattleData->GetObject().Position()).Flat().Length() > kThere;
    guideMark->SetActive(isAhead);
    if (!isAhead)
        return;
    const WorldPlace place(way->back() + Vector3::Up() * kAbove);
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
