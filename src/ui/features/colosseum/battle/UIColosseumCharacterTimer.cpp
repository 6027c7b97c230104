/*
 * Fills a gauge over a character while his colosseumWait runs. SetTimer starts it, OnFrame counts
 * and Place keeps it above him. A full gauge stays until DeleteTimer is called; only the loss of
 * the character or of his last HP ends it from within.
 */
#include "UIColosseumCharacterTimer.h"

#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumObjectData.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/OverWorld.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "ui/features/battle/WorldPlace.h"

COMPONENT(UIColosseumCharacterTimer);

using Norwend::Zoz::ColosseumManager;

static bool IsNearSide(const ColosseumObjectData& one) {
    const auto manager = ColosseumManager::GetInstance();
    return !manager || manager->IsNearSide(one.TeamId);
}

void UIColosseumCharacterTimer::SetTimer(ColosseumObjectData& data) {
    target_ = data;
    // The same gauge may serve again, so the count starts anew.
    waited_ = 0;
    duration_ = NorwendData::OrEmpty(data.CharacterData).colosseumWait;
    fillGaugeSprite->color = IsNearSide(data) ? playersColor : enemysColor;
    fillGaugeSprite->fillAmount = 0;
    GetObject().SetActive(true);
    // Placed at once, so that it isn't first seen where it was last.
    Place();
}

void UIColosseumCharacterTimer::OnFrame() {
    // Whoever falls before his time is up says nothing.
    if (!target_ || target_->NowHp() <= 0)
        return DeleteTimer(false);
    waited_ += Time::Delta();
    // 1.5 of 6 seconds fill a quarter. Without a wait the gauge is full at once, which also avoids
    // dividing by zero.
    fillGaugeSprite->fillAmount = duration_ > 0 ? Maths::Clamp01(waited_ / duration_) : 1;
}
void UIColosseumCharacterTimer::OnShown() {
    Follow(OverWorld::OnPlace(), &UIColosseumCharacterTimer::Place);
}
void UIColosseumCharacterTimer::Place() {
    if (!target_)
        return;
    constexpr float kAbove = 14, kOutOfSight = 5000;
    const WorldPlace place(target_->CollisionRootTransform().Position() + Vector3(0, target_->UIHeight, 0));
    // Out of sight it is only moved away, since it has to go on counting.
    GetObject().SetLocalPosition(place.IsSeen(0.1f) ? place.At(GetObject()) + Vector2{0, kAbove}
                                                    : Vector2{0, kOutOfSight});
}

void UIColosseumCharacterTimer::DeleteTimer(bool isPlayVoice) {
    // Emptied first, so a second call finds nobody and asks for no second voice.
    const auto one = std::exchange(target_, nullptr);
    if (one && isPlayVoice && !IsNearSide(*one))
        RealTimeTalkManager::Request(RealTimeTalkManager::ColosseumEmemyActivation, *one, true);
    GetObject().SetActive(false);
}
