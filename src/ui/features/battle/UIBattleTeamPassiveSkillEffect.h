#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class Label;

// Tells at the start of a battle what makes the whole team stronger, and how much.
class UIBattleTeamPassiveSkillEffect : public NorwendBehaviour {
public:
    void Setup();

private:
    void OnFrame() override;
    bool ShowPassiveSkill(std::uint32_t passiveCode, std::size_t index);
    void ShowGain() const;

    BoundList<SceneObject> objLabels{"objLabels", 3};
    BoundList<Label> labelType{"labelType", 3}, labelScale{"labelScale", 3};
    Setting<int> limitUpper{"limitUpper", 150}, limitMax{"limitMax", 200};  // in percent: from there on it looks better
    Setting<float> effectTime{"effectTime", 2}, endTime{"endTime", 4};
    int buffScale = 0;
    float updateTime = 0;
    HeldEffect effectCtrFirst;
};
