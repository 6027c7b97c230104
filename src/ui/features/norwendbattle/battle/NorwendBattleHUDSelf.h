/*
 * Declares the display of the player's own Norwend, whose state falls into two groups: what
 * belongs to the conditions on screen, and what is remembered from a destruction to the next
 * return.
 */
#pragma once
#include "NorwendBattleHUDPart.h"
#include "engine/Ptr.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleConditionInfo;
class ProgressBar;
class UINorwendBattleBuffIcons;
class UINorwendBattleConditionTextureEffect;
class UIObjectShakeController;
namespace NorwendData {
struct NorwendBattleConditionData;
}

// How the player's own Norwend is: its health, what helps and hinders it, and the way back after it was destroyed.
class NorwendBattleHUDSelf : public NorwendBattleHUDPart {
public:
    // May be called again for another Norwend: it drops the old subscriptions and the pending
    // return first.
    void Setup();                                               // it is there
    std::uint32_t ReturnPoint() const { return returnPoint_; }  // that the player has chosen; 0: none
    void ChooseReturnPoint(std::uint32_t eventLocationId);

private:
    using Condition = NorwendData::NorwendBattleConditionData;
    void OnHidden() override;
    void OnSelfHPChanged();
    void UpdateSelfBuffUI(const NorwendBattleConditionInfo& info);
    void OnSelfDestoried(std::uint64_t respawnTime);
    void OnSelfRevival();
    Routine OpenMapToReturn();
    void StopReturn();

    void UpdateScreenEffect(const NorwendBattleConditionInfo& info);
    void ClearBuffScreenEffect();
    void CreateScreenTextureEffect(int type, const Condition& condition);
    void ClearExpiredScreenTextureEffects(const NorwendBattleConditionInfo& info);

    Bound<ProgressBar> selfHpBar{"selfHpBar"};
    Bound<UIObjectShakeController> hpBarShakerController{"hpBarShakerController"};
    Bound<SceneObject> hpBarDangerTweenRootObj{"hpBarDangerTweenRootObj"},
        screenBuffEffectRootObj{"screenBuffEffectRootObj"}, stunned{"stunned"};
    Bound<UINorwendBattleBuffIcons> selfBuffIcons{"selfBuffIcons"};
    Template<UINorwendBattleConditionTextureEffect> textureEffectTemplate{"textureEffectTemplate"};

    // Holds the subscriptions to one Norwend, ended together by Setup and OnHidden.
    Following self_;
    // The delayed opening of the map, which StopReturn cancels.
    RoutineHandle return_;
    // True from the destruction until StopReturn, which closes the countdown window only then.
    bool isWaitingForReturn_ = false;
    std::uint32_t returnPoint_ = 0;
    bool reTargetingOnRevival_ = false;  // it aimed by itself before
    // Of the looping effect that plays now; 0 if none does.
    std::uint32_t currentScreenBuffEffectId_ = 0;
    HeldEffect buffScreenEffect_;
    // Grows as needed; inactive effects stay in it for reuse.
    std::vector<Ref<UINorwendBattleConditionTextureEffect>> textureEffects_;
};
