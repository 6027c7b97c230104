/*
 * Starts effects from the number, position and angle typed into the fields and holds on to them in
 * a list. Create reads the fields anew each time, so OnClickEffectSelfPosition only has to write
 * the player's place into them for the next effect to appear there. The one-shot effect over the
 * full screen uses neither the fields nor the list.
 */
#include <list>

#include "UIDebugPageBase.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "models/TheField.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

// Effects by their numbers, in the world or over the interface.
class UIDebugEffect : public UIDebugPageBase {
private:
    void OnShown() override;
    void Create(bool isOnScreen);
    void OnClickCreateEffect() { Create(false); }
    void OnClickCreateUIEffect() { Create(true); }
    void OnClickDeleteEffect() { effects_.clear(); }
    void OnClickEffectSelfPosition();
    void OnClickOneShotFullScreenEffect();

    Bound<InputField> EffectIdInput{"EffectIdInput"}, EffectPositionXInput{"EffectPositionXInput"},
        EffectPositionYInput{"EffectPositionYInput"}, EffectPositionZInput{"EffectPositionZInput"},
        EffectAngleInput{"EffectAngleInput"};
    using Me = UIDebugEffect;
    Handler onCreate_{"OnClickCreateEffect", this, &Me::OnClickCreateEffect},
        onCreateUI_{"OnClickCreateUIEffect", this, &Me::OnClickCreateUIEffect},
        onDelete_{"OnClickDeleteEffect", this, &Me::OnClickDeleteEffect},
        onSelf_{"OnClickEffectSelfPosition", this, &Me::OnClickEffectSelfPosition},
        onFullScreen_{"OnClickOneShotFullScreenEffect", this, &Me::OnClickOneShotFullScreenEffect};
    // A list keeps its elements where they are while others are added or erased, so an effect that
    // is still pending is not moved.
    std::list<HeldEffect> effects_;
};
COMPONENT(UIDebugEffect);

void UIDebugEffect::OnShown() {
    EffectIdInput->SetValue("70000011");
    // Each field needs a readable number before Create does anything, so all start with one.
    for (const auto* input : {&EffectPositionXInput, &EffectPositionYInput, &EffectPositionZInput, &EffectAngleInput})
        (*input)->SetValue("0");
}

void UIDebugEffect::Create(bool isOnScreen) {
    const auto id = ParseNumber<int>(EffectIdInput->Value());
    const auto x = ParseNumber<float>(EffectPositionXInput->Value()),
               y = ParseNumber<float>(EffectPositionYInput->Value()),
               z = ParseNumber<float>(EffectPositionZInput->Value()),
               angle = ParseNumber<float>(EffectAngleInput->Value());
    // Looking at the last effect is enough: new ones go to the end, and none is added while the
    // last is pending.
    if (!id || !x || !y || !z || !angle || (!effects_.empty() && effects_.back().IsPending()))
        return;
    // Copies the numbers, since it may be called after Create has returned. On the screen the
    // angle is not used, though it still has to be readable.
    const auto place = [=](EffectController& effect) {
        effect.GetObject().SetLocalPosition({*x, *y, *z});
        if (!isOnScreen)
            effect.GetObject().SetLocalAngles({0, *angle, 0});
    };
    // Drops handles that no longer hold an effect. This comes before the new one is added, so that
    // one isn't tested before it has been played.
    std::erase_if(effects_, [](const HeldEffect& effect) { return !effect; });
    auto& effect = effects_.emplace_back();
    if (isOnScreen)
        effect.PlayOnScreen({.id = *id}, {this, place});
    else
        effect.Play({.id = *id, .position = Vector3(*x, *y, *z)}, {this, place});
}

void UIDebugEffect::OnClickEffectSelfPosition() {
    const auto self = Norwend::Models::TheField::Self();
    if (!self)
        return;
    const auto& player = self->GetObject();
    const Vector3 place = player.LocalPosition();
    // At most two decimals, without trailing zeros: 12.50 is written as "12.5".
    EffectPositionXInput->SetValue(FormatText("{0:0.##}", place.x));
    EffectPositionYInput->SetValue(FormatText("{0:0.##}", place.y));
    EffectPositionZInput->SetValue(FormatText("{0:0.##}", place.z));
    // Only the turn around the y axis is taken over, the one that Create sets.
    EffectAngleInput->SetValue(FormatText("{0:0.##}", player.LocalAngles().y));
}
void UIDebugEffect::OnClickOneShotFullScreenEffect() {
    UIOneShotFullScreenEffectWindow::Play(Norwend::EffectID::SpecialRaidStart, true);
    CloseWindow();
}
