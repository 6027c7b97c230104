#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class Widget;

// What helps and hinders a skill, as effects on its button: one for each kind of condition.
class UINorwendBattleSkillButtonEffect : public NorwendBehaviour {
public:
    void UpdateEffect(std::int32_t type, float rate);  // above 1 it helps, below 1 it hinders
    void ClearAll() { buffEffectDict_.clear(); }
    void OnHUDEditoStart();  // nothing hangs over a button that moves
    void OnHUDEditoEnd();    // it may have another size now

private:
    struct EffectContainer {
        HeldEffect effect{};
        int id = 0;  // 0: none
        Color color{};
    };
    void Play(std::int32_t type);
    void Attach(EffectController& effect, const Color& color);

    Bound<Widget> targetWidget{"targetWidget"};
    Setting<Vector2> defaultWidget{"defaultWidget", {130, 130}};  // the size that the effects are made for
    std::map<std::int32_t, EffectContainer> buffEffectDict_;
};
