/*
 * Warns the player in two ways. A hit becomes a share of his health and a direction as seen from
 * his body, and lights the edge on that side, which fades by itself. The zone warning is worked
 * out anew by ShowZone after each event that may change it, such as crossing a border, death or
 * revival. OnShown makes the connections, so the battle and the player's character have to exist
 * by then for all of them to be made.
 */
#include "UINorwendBattleDamageNotifyWindow.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_event_type.h"

COMPONENT(UINorwendBattleDamageDirectionNotify);
COMPONENT(UINorwendBattleDamageNotifyWindow);

// ---- An edge

void UINorwendBattleDamageDirectionNotify::AddPower(float damageRate) {
    constexpr float damage_correction = 8, max_damage_rate = 0.5f, decrease_start_delay = 1;
    // One hit adds at most half of maxAlpha, and hits add up to no more than maxAlpha. With 150,
    // losing 5% of his health adds 0.4 of it, or 60; losing 10% is cut from 0.8 to 0.5 and adds
    // 75.
    currentAlpha_ =
        std::min(currentAlpha_ + std::min(damageRate * damage_correction, max_damage_rate) * maxAlpha, maxAlpha.Get());
    // Each hit starts the wait again, so an edge under steady fire doesn't fade.
    delayLeft_ = decrease_start_delay;
}
void UINorwendBattleDamageDirectionNotify::OnFrame() {
    // The speed is in the same units of 255 as the alpha: from 150 an edge needs 3 seconds to go
    // out, after the wait.
    constexpr float decrease_speed = 50, kFull = 255;
    if (delayLeft_ > 0)
        delayLeft_ -= Time::Delta();
    else
        currentAlpha_ = std::max(currentAlpha_ - decrease_speed * Time::Delta(), 0.0f);
    targetSprite->SetAlpha(currentAlpha_ / kFull);
}

// ---- All of them

void UINorwendBattleDamageNotifyWindow::OnShown() {
    WindowBase::OnShown();
    const auto battle = NorwendBattleManager::GetInstance();
    // The flag may be left from an earlier showing. The zone is drawn before the return below, so
    // the warning is right without a battle too.
    inSkillZone_ = false;
    ShowZone();
    if (!battle)
        return;
    Follow(battle->onRuningInToDeadZone, &UINorwendBattleDamageNotifyWindow::OnGoIntoDangerZone);
    Follow(battle->onRuningInToSkillZone, &UINorwendBattleDamageNotifyWindow::OnGoIntoSkillZone);
    const auto self = battle->SelfBattleCharacter;
    if (!self || !self->BattleCharacterController)
        return;
    Follow(self->onSelfNorwendDamaged, &UINorwendBattleDamageNotifyWindow::OnSelfDamageRecive);
    Follow(self->BattleCharacterController->onCharaDead, &UINorwendBattleDamageNotifyWindow::OnSelfCharaDead);
    Follow(self->BattleCharacterController->onRevival, &UINorwendBattleDamageNotifyWindow::ShowZone);
}

void UINorwendBattleDamageNotifyWindow::OnSelfCharaDead() {
    // A dead player is in no danger zone by IsInDangerZone, but this flag is only remembered and
    // would keep the warning on.
    inSkillZone_ = false;
    ShowZone();
}
void UINorwendBattleDamageNotifyWindow::OnGoIntoDangerZone() {
    ShowZone();
}
void UINorwendBattleDamageNotifyWindow::OnGoIntoSkillZone(bool into) {
    // The skill zone is known from this event alone, whereas danger zones are looked up in the
    // list of places.
    inSkillZone_ = into;
    ShowZone();
}
// Such places may lie over each other, and whoever is destroyed in one may come back in it.
static bool IsInDangerZone() {
    using Type = Norwend::Network::mission_protocol::enum_event_type;
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle || battle->IsSelfDead())
        return false;
    const auto& places = battle->Areas->eventLocationList;
    // One place that contains him is enough, so leaving one of two that overlap doesn't end the
    // warning.
    return std::any_of(places.begin(), places.end(), [self = battle->SelfObjectID](const auto& place) {
        return place->IsOfType(Type::buffarea) && place->rectInfo.contains.contains(self);
    });
}
void UINorwendBattleDamageNotifyWindow::ShowZone() {
    dangerZoneSprite->SetActive(inSkillZone_ || IsInDangerZone());
    // When he is in both kinds at once, the text of the skill zone wins.
    dangerZoneLabel->text = Norwend::Zoz::TextOf(inSkillZone_ ? "DIC_KVB_GO_INTO_BATTLE_FIELD_SKILL_ZONE"
                                                              : "DIC_KVB_GO_INTO_BATTLE_FIELD_DANGER_ZONE");
}

void UINorwendBattleDamageNotifyWindow::OnSelfDamageRecive(Vector3 from, std::uint32_t damage) {
    using enum Norwend::ObjectState::NorwendBattleMoveDirectionEnum;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto self = battle ? battle->SelfBattleData() : nullptr;
    if (!self)
        return;
    // The limit of 1 avoids a division by zero.
    const float power = static_cast<float>(damage) / static_cast<float>(std::max(self->MaxHp, 1));
    // Undoing the rotation of his body turns the way to the source into his own axes, so that left
    // is his left whichever way he faces.
    const Vector3 way = (self->GetObject().Rotation().Inverse() * (from - self->GetObject().Position())).Normalized();
    if (way == Vector3()) {  // from within, as from a leak
        for (auto* edge : {directionNotifyForward.Get(), directionNotifyLeft.Get(), directionNotifyRight.Get(),
                           directionNotifyBehind.Get()})
            edge->AddPower(power);
        return;
    }
    const auto side = Norwend::ObjectState::NorwendBattleObjectStateMove::AnalyseDirection4(way);
    // Whatever is not forward, left or right lights the edge behind.
    auto& edge = side == Forward ? *directionNotifyForward
                 : side == Left  ? *directionNotifyLeft
                 : side == Right ? *directionNotifyRight
                                 : *directionNotifyBehind;
    edge.AddPower(power);
}
