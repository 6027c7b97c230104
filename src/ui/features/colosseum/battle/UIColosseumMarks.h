#pragma once
#include "core/Instances.h"
#include "ui/features/battle/MarkPool.h"
#include "ui/features/colosseum/battle/UIColosseumCharacterName.h"
#include "ui/features/colosseum/battle/UIColosseumCharacterTimer.h"

// What a battle of cards shows over those who fight, beside what all battles do (UIBattleMarks): names, and how long
// they wait.
class UIColosseumMarks : public ComponentInstance<UIColosseumMarks> {
public:
    static void Create(SceneObject& parent);  // of its layout, unless it is there
    void ShowName(ColosseumObjectData& one, UIColosseumCharacterName::PlayType playType);
    void ShowTimer(ColosseumObjectData& one);
    void Clear();

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    MarkPool<UIColosseumCharacterName> names_{"characterName"};
    MarkPool<UIColosseumCharacterTimer> timers_{"characterTimer"};
};
