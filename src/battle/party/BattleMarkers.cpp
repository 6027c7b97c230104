/*
 * Puts effects on the battlefield: marks that play once, lines that can be stretched again, and
 * rings round characters. One-off effects go straight to the effect root and are left out when
 * there is none. What has to last sits in a HeldEffect, kept by the caller for lines and by object
 * ID in a map for other players' characters.
 */
#include "BattleMarkers.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/SideRing.h"
#include "core/constants/EffectID.h"
#include "engine/Rendering.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using Norwend::EffectID;

void BattleMarkers::PlayOnce(int id, Vector3 position) {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateEffectToController({.id = id, .position = position}, {});
}

void BattleMarkers::DrawLine(HeldEffect& line, int id, Vector3 from, Vector3 to) {
    const Vector3 above{0, 0.1f, 0};
    // The raised ends are copied in, because this is also handed to Play and must not refer to
    // locals of this call.
    const auto stretch = [from = from + above, to = to + above](EffectController& effect) {
        if (auto* renderer = effect.GetObject().FindBelow<LineRenderer>(true))
            renderer->positions = {from, to};
    };
    // A line that exists is just stretched and id is ignored, so another colour needs an empty
    // holder. While the effect is pending this call changes nothing; a later one moves it.
    if (auto* effect = line.Get())
        stretch(*effect);
    else if (const auto root = EffectRootController::FindEffectRoot(); root && !line.IsPending())
        line.Play({.id = id, .loop = true, .position = from + above, .lookAt = to + above}, {root.Get(), stretch});
}

void BattleMarkers::CreatePopEnemyEffect(BattleObjectData& one) {
    constexpr int kPopEnemy = 10001021;
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateTransformEffectToController({.id = kPopEnemy, .targetObjectData = one}, {});
}
void BattleMarkers::CreateAnotherCharacterEffect(BattleObjectData& one) {
    rings_[one.ObjectID].PlayOn({.id = EffectID::BattleAnotherPlayerCharacter, .loop = true, .targetObjectData = one});
}
void BattleMarkers::ShowSides() {
    const auto heroes =
        battle_.CharacterList.Select([](const auto& one) { return one && one->IsPlayer() && !one->IsNorwendParts(); });
    // One enemy among the heroes is enough to ring both sides; against monsters alone no ring is
    // laid.
    if (std::any_of(heroes.begin(), heroes.end(), [](const auto& one) { return one->IsEnemy(); }))
        for (const auto& one : heroes)
            SideRing::Lay(*one);
}
void BattleMarkers::CreateMoveErrorEffect(Vector3 position) {
    PlayOnce(EffectID::FieldMoveRayGuard, position);
}
void BattleMarkers::DeleteEffectsBeforeBattleResult() {
    rings_.clear();
    for (const auto& [id, one] : battle_.CharacterList)
        if (one)
            SideRing::TakeAway(*one);
    battle_.Orders->UnfocusCharacter();
    // Forced, so that the selection goes too and not just the guides.
    battle_.Orders->ResetTarget(true);
    battle_.Pointer->SetHoverCharacter(nullptr);
}
