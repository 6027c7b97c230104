#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// The player's characters fight with the level of the battle in place of their own.
class UIBattleLevelSyncNotify : public NorwendBehaviour {
public:
    void Setup();  // shows it for a while, if it is so

private:
    void OnFrame() override;
    Bound<SceneObject> notify{"notify"};
    float left_ = 0;
};

// What an item does in this battle.
class UIBattleBoostItem : public NorwendBehaviour {
public:
    void Clear();
    void OnUpdateBoostItem(std::uint32_t result, std::uint32_t value);  // in percent

private:
    Bound<SceneObject> boostRoot{"boostRoot"};
    Bound<Label> itemEffectValueLabel{"itemEffectValueLabel"};
};
