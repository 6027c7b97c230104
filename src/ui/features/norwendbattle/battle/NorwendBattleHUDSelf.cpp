/*
 * Shows the state of the player's own Norwend and leads the player through its return after
 * destruction. Setup binds to the current Norwend, and from then on its events drive the health
 * bar, the condition displays and the return. A destruction opens a countdown and, a little later,
 * the map; ChooseReturnPoint sends the choice, and OnSelfRevival takes everything back. StopReturn
 * is the common way out of that wait and runs on setup, hiding, revival and a new destruction.
 */
#include "NorwendBattleHUDSelf.h"

#include <algorithm>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAutoAim.h"
#include "NorwendBattleHUDFire.h"
#include "UINorwendBattleBuffIcons.h"
#include "UINorwendBattleConditionTextureEffect.h"
#include "battle/norwend/NorwendBattleTalk.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Slider.h"
#include "masterdata/KVBConditionEffectData.h"
#include "masterdata/NorwendBattleConditionData.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_norwendbattle_condition_effect_type.h"
#include "ui/features/norwendbattle/NorwendBattleCountDownWindow.h"
#include "ui/widgets/UIObjectShakeController.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

COMPONENT(NorwendBattleHUDSelf);

using Effect = Norwend::Network::mission_protocol::enum_norwendbattle_condition_effect_type;

void NorwendBattleHUDSelf::Setup() {
    const auto self = Self();
    // Ends the old subscriptions before new ones are added, so a repeated Setup neither hears a
    // former Norwend nor handles an event twice.
    self_.End();
    StopReturn();
    // Both factors belong to the button class and not to one button. UpdateSelfBuffUI writes them
    // only for effects it is told of, so without this reset a reduction would carry over to the
    // next Norwend.
    UINorwendBattleHUDSkillButton::CTReducRate = UINorwendBattleHUDSkillButton::RTReducRate = 1;
    reTargetingOnRevival_ = false;
    selfBuffIcons->Clear();
    stunned->SetActive(false);
    if (!self)
        return;
    self_.Add(self->BattleData->OnChangeHP, this, &NorwendBattleHUDSelf::OnSelfHPChanged);
    self_.Add(self->BattleCharacterController->onCharaDead, this, &NorwendBattleHUDSelf::OnSelfDestoried);
    self_.Add(self->BattleCharacterController->onRevival, this, &NorwendBattleHUDSelf::OnSelfRevival);
    self_.Add(self->OnConditionRateUpdated, this, &NorwendBattleHUDSelf::UpdateSelfBuffUI);
    // The events report changes only, so the present health and conditions are shown by hand once.
    OnSelfHPChanged();
    UpdateSelfBuffUI(self->ConditionInfo);
}
void NorwendBattleHUDSelf::OnHidden() {
    self_.End();
    StopReturn();
    // The choice is forgotten here and not in Setup, so it outlasts a new Setup but not the hiding
    // of this part.
    returnPoint_ = 0;
    ClearBuffScreenEffect();
    // The effects are switched off but stay in the list, where CreateScreenTextureEffect finds
    // them for use again.
    for (const auto& effect : textureEffects_)
        if (effect)
            effect->GetObject().SetActive(false);
}

// ---- Health

void NorwendBattleHUDSelf::OnSelfHPChanged() {
    constexpr float hp_danger_zone = 0.3f, hpBarShakeDuration = 0.5f, hpBarShakeMagnitude = 4;
    const auto data = Battle() ? Battle()->SelfBattleData() : nullptr;
    if (!data)
        return;
    // Read before SetValue, because the bar itself is the only memory of the former health. A rise
    // therefore moves the bar without a shake.
    const float before = selfHpBar->Value();
    // A MaxHp of 0 is taken as 1, which avoids a division by zero. With 29 of 100 the share is
    // 0.29 and the danger mark shows; with 30 of 100 it doesn't, as the limit itself is outside
    // the zone.
    const float now = static_cast<float>(data->NowHp()) / static_cast<float>(std::max(data->MaxHp, 1));
    selfHpBar->SetValue(now);
    hpBarDangerTweenRootObj->SetActive(now < hp_danger_zone);
    if (now < before)
        hpBarShakerController->Shake(hpBarShakeDuration, hpBarShakeMagnitude);
}

// ---- What helps and hinders it

void NorwendBattleHUDSelf::UpdateSelfBuffUI(const NorwendBattleConditionInfo& info) {
    constexpr float kSlowest = 0.1f;
    using Button = UINorwendBattleHUDSkillButton;
    auto& fire = *Menu().fire;
    for (const auto& [type, rate] : info.CurrentConditionEffectRate) {
        // The lower limit holds for the shared factors alone: a rate of 0.02 is stored as 0.1,
        // while the buttons below are told 0.02.
        if (type == Effect::cooltime)
            Button::CTReducRate = std::max(rate, kSlowest);
        if (type == Effect::reloadtime)
            Button::RTReducRate = std::max(rate, kSlowest);
        if (type == Effect::cooltime || type == Effect::reloadtime || type == Effect::stan)
            for (const auto& button : fire.AttackButtons())
                button->OnChangeBuff(type, rate);
        // The action skill button hears of this effect only, not of the cooltime and reloadtime
        // rates. A rate of 1 means no effect, so it hides the mark again.
        if (type == Effect::stan) {
            fire.ActionSkillButton().OnChangeBuff(type, rate);
            stunned->SetActive(rate != 1);
        }
    }
    for (const auto& condition : info.actingConditionList)
        for (const auto& effect : condition->conditionEffectList)
            if (static_cast<int>(effect.effectType) == Effect::blind)
                CreateScreenTextureEffect(Effect::blind, *condition);
    // Works on the same list of acting conditions as the loop above, so an effect that was just
    // created isn't faded out at once.
    ClearExpiredScreenTextureEffects(info);
    selfBuffIcons->Show(info);
    UpdateScreenEffect(info);
}

// Of those that have an effect, the most important one; of equal ones the first.
void NorwendBattleHUDSelf::UpdateScreenEffect(const NorwendBattleConditionInfo& info) {
    Ptr<const Condition> shown;
    // Conditions without a screen effect are passed over whatever their priority. With priorities
    // 2, 5 and 5 the second is shown, as the third isn't greater.
    for (const auto& condition : info.actingConditionList)
        if (condition->screenEffect && (!shown || condition->effectPriority > shown->effectPriority))
            shown = condition;
    if (!shown)
        return ClearBuffScreenEffect();
    // Every update of the conditions comes through here; without this return the looping effect
    // would start afresh each time.
    if (shown->screenEffect == currentScreenBuffEffectId_)
        return;
    currentScreenBuffEffectId_ = shown->screenEffect;
    buffScreenEffect_.PlayOnScreen(
        {.id = static_cast<int>(shown->screenEffect), .loop = true, .target = *screenBuffEffectRootObj});
}
void NorwendBattleHUDSelf::ClearBuffScreenEffect() {
    buffScreenEffect_.End();
    // Must go with the end of the effect, or the same effect could not be started again later.
    currentScreenBuffEffectId_ = 0;
}

void NorwendBattleHUDSelf::CreateScreenTextureEffect(int type, const Condition& condition) {
    const auto& original = textureEffectTemplate.Original();
    const auto isShowing = [&](const auto& one) {
        return one->Data == &condition && one->HasTimeRemaining() && one->GetObject().IsActive();
    };
    // Empty entries go first, since both searches below dereference each entry without a check.
    std::erase(textureEffects_, nullptr);
    // One condition gets one set of effects, recognised by its address. Further updates while that
    // set is showing add nothing.
    if (original.effectType != type || std::any_of(textureEffects_.begin(), textureEffects_.end(), isShowing))
        return;
    // Inactive effects are used again before the template is copied: with an effectCount of 3 and
    // one inactive effect, one is reused and two are made. Each is activated within its turn, so
    // the next search passes over it.
    for (int i = 0; i < original.effectCount; ++i) {
        const auto free = std::find_if(textureEffects_.begin(), textureEffects_.end(),
                                       [](const auto& one) { return !one->GetObject().IsActive(); });
        auto& effect = free != textureEffects_.end()
                           ? **free
                           : *textureEffects_.emplace_back(textureEffectTemplate.Copy(*screenBuffEffectRootObj));
        effect.GetObject().SetActive(true);
        effect.Setup(condition);
    }
}
void NorwendBattleHUDSelf::ClearExpiredScreenTextureEffects(const NorwendBattleConditionInfo& info) {
    const auto& acting = info.actingConditionList;
    // Effects of ended conditions fade instead of vanishing, and they keep their place in the list
    // for later use.
    for (const auto& effect : textureEffects_)
        if (effect && !Contains(acting, effect->Data))
            effect->FadeOut();
}

// ---- Destroyed, and back

void NorwendBattleHUDSelf::OnSelfDestoried(std::uint64_t respawnTime) {
    StopReturn();
    // Tells StopReturn that there is a countdown window to close.
    isWaitingForReturn_ = true;
    NorwendBattleCountDownWindow::OpenStartCountDown(static_cast<std::int64_t>(respawnTime),
                                                     Norwend::Zoz::TextOf("DIC_KVB_MENU_ITEM_RETURN_TO_BATTLE"), {});
    // The handle is kept so that a revival within the delay can stop the routine before it opens
    // the map.
    return_ = Start(OpenMapToReturn());
    if (returnPoint_)
        Battle()->Talk->SendRepopPoint(returnPoint_);  // as the last time, unless he chooses another one
    if (!Battle()->IsPvP())
        return;
    // The state must be read before auto aim is switched off in the next step; OnSelfRevival uses
    // it to switch it on again only for those who had it.
    reTargetingOnRevival_ = Menu().autoAim->State() != NorwendBattleHUDAutoAim::AutoAimState::AutoAimOff;
    Menu().autoAim->SetAutoAimOff();
}
Routine NorwendBattleHUDSelf::OpenMapToReturn() {
    constexpr float repopWindowOpenSec = 3;
    co_await Seconds(repopWindowOpenSec);
    Menu().ShowExpandMap(true);
}
void NorwendBattleHUDSelf::ChooseReturnPoint(std::uint32_t eventLocationId) {
    // Kept beyond this return, so that OnSelfDestoried can send the same point next time.
    returnPoint_ = eventLocationId;
    Battle()->Talk->SendRepopPoint(eventLocationId);
    Menu().ShowExpandMap(false);
}
void NorwendBattleHUDSelf::StopReturn() {
    return_.Stop();
    // The flag is cleared as it is read, so the window is closed once for each wait, and calls
    // without a wait leave the windows alone.
    if (std::exchange(isWaitingForReturn_, false))
        WindowManager::Close(WindowIndex::NorwendBattleCountDownWindow);
}
void NorwendBattleHUDSelf::OnSelfRevival() {
    // Comes before the map is closed, so a pending OpenMapToReturn can't open it again afterwards.
    StopReturn();
    Menu().fire->ResetAllSkills();
    Menu().ShowExpandMap(false);
    if (std::exchange(reTargetingOnRevival_, false))
        Menu().autoAim->SetAutoAimOn();
}
