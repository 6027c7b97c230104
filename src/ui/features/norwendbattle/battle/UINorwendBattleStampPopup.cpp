/*
 * Shows a picture over a Norwend, or over a marked point of the ground, until its time is up.
 * Setup stores what to show and switches the object on; OnFrame then counts the time down, places
 * the picture anew and hides it at the end. The marker differs by the Position it gives and by the
 * light that it holds until it is hidden.
 */
#include "UINorwendBattleStampPopup.h"

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UINorwendBattleStampPopup);
COMPONENT(UINorwendBattleMarker);

void UINorwendBattleStampPopup::Setup(Sender norwend, float timeout, const std::string& spriteName) {
    norwend_ = norwend;
    timeout_ = timeout;
    stampSprite->spriteName = spriteName;
    GetObject().SetActive(true);
    // Placed at once, so that it does not show first where it stood the last time.
    OnFrame();
}
const std::string& UINorwendBattleStampPopup::SpriteName() const {
    return stampSprite->spriteName;
}
Vector3 UINorwendBattleStampPopup::Position() const {
    return norwend_ && norwend_->BattleData ? norwend_->BattleData->GetObject().Position() : Vector3();
}

void UINorwendBattleStampPopup::OnFrame() {
    constexpr float kAbove = 320, kBelow = 60;  // what else is there
    timeout_ -= Time::Delta();
    if (timeout_ <= 0)
        return GetObject().SetActive(false);
    const WorldPlace place(Position() + Vector3::Up() * heightOverNorwend);
    GetObject().SetLocalPosition(
        place.Inside(GetObject(), {.beside = offscreenSizeOffset, .above = kAbove, .below = kBelow}));
    offscreenRotateObject->SetActive(!place.IsSeen());
    offscreenRotateObject->SetLocalAngles({0, 0, place.Angle()});
}

void UINorwendBattleMarker::Setup(Sender norwend, Vector3 position, const std::string& spriteName) {
    constexpr float lifeTime = 10;
    // Set before the base Setup, which already asks the virtual Position through OnFrame.
    position_ = position;
    UINorwendBattleStampPopup::Setup(norwend, lifeTime, spriteName);
    effect_.Play({.id = Norwend::EffectID::NorwendBattleMarker, .position = position});
}
