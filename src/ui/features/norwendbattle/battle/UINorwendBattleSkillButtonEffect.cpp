/*
 * Keeps one looping effect for each type of condition on a skill button, in the colour that the
 * table gives for help or hindrance. UpdateEffect decides what should be seen and Play asks for
 * it; Attach fits it to the button once it arrives. The entries outlast their effects, so editing
 * the display can end and restart them.
 */
#include "UINorwendBattleSkillButtonEffect.h"

#include "core/settings/PlatformConfigs.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Widget.h"
#include "masterdata/NorwendBattleConditionFxData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UINorwendBattleSkillButtonEffect);

static Color ColorOf(std::string_view text) {  // white where it can't be read
    Color color;
    if (text.starts_with('#'))
        text.remove_prefix(1);
    return ParseSetting(color, text) ? color : Color::White();
}
static void Tint(EffectController& effect, const Color& color) {
    for (auto* part : effect.GetObject().FindAllBelow<SeenEffect>())
        part->tint = color;
}

void UINorwendBattleSkillButtonEffect::UpdateEffect(std::int32_t type, float rate) {
    const auto row = Norwend::Zoz::NorwendBattleTableHelper::GetConditionFxData(static_cast<std::uint32_t>(type));
    if (!row)
        return;
    auto& shown = buffEffectDict_[type];
    const int before = shown.id;
    // A rate of 1 means no effect, more than 1 helps and less hinders. An effect that stays the
    // same is only tinted anew below, not started again.
    shown.id = rate == 1 ? 0 : static_cast<int>(rate > 1 ? row->buffEffect : row->debuffEffect);
    shown.color = ColorOf(rate > 1 ? row->buffEffectColor.Str() : row->debufEffectColor.Str());
    if (!shown.id)
        shown.effect.End();
    else if (shown.id != before || !shown.effect)
        Play(type);
    else if (auto* effect = shown.effect.Get())
        Tint(*effect, shown.color);
}

void UINorwendBattleSkillButtonEffect::Play(std::int32_t type) {
    auto& shown = buffEffectDict_[type];
    // Looks the colour up on arrival, since UpdateEffect may have changed it meanwhile.
    const Callback<EffectController&> onArrived(
        this, [this, type](EffectController& effect) { Attach(effect, buffEffectDict_[type].color); });
    shown.effect.Play({.id = shown.id, .loop = true}, onArrived);
}
void UINorwendBattleSkillButtonEffect::Attach(EffectController& effect, const Color& color) {
    constexpr float scale_offset = 1.1f;
    const Vector2 size{static_cast<float>(targetWidget->Width()), static_cast<float>(targetWidget->Height())};
    // Compares diagonals: a target of 120 by 160 has 200, which against a default of 100 gives 2 *
    // 1.1 = 2.2.
    const float scale =
        defaultWidget->Length() > 0 ? size.Length() / defaultWidget->Length() * scale_offset : scale_offset;
    auto& object = effect.GetObject();
    object.SetParent(GetObject(), false);
    object.SetLocalPose(
        {{}, Quaternion::Euler({0, 180, 0}), Vector3::One() * (GlobalConstants::UI_EFFECT_SCALE_RATE * scale)});
    UIUtility::SetLayer(object, GetObject().layer);
    Tint(effect, color);
}

void UINorwendBattleSkillButtonEffect::OnHUDEditoStart() {
    for (auto& [type, shown] : buffEffectDict_)
        shown.effect.End();
}
void UINorwendBattleSkillButtonEffect::OnHUDEditoEnd() {
    for (auto& [type, shown] : buffEffectDict_)
        if (shown.id)
            Play(type);
}
