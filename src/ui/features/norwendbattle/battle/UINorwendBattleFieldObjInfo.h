#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class NorwendBattleBattleData;
class NorwendBattleFieldCharacterBase;
class ProgressBar;
class UINorwendBattleBuffIcons;
class UIRollIcon;

// What hangs over somebody who fights, beside that of the others: his name, his health and what helps or hinders him.
class UINorwendBattleFieldObjInfo : public NorwendBehaviour {
public:
    void SetCharacter(NorwendBattleFieldCharacterBase& character);
    void SetAsEmpty();  // the next one may have it
    bool IsEmpty() const { return !target_; }
    void ActiveHighLightTarget(bool active);
    void OnInvicibleModelUpdate(bool active);  // nobody can hurt him
    void FollowTarget();                       // each frame

private:
    bool IsSeen(const NorwendBattleBattleData& data) const;
    Color NameColor(const NorwendBattleBattleData& data) const;
    Rect Room() const;  // that it takes around its object

    Bound<SceneObject> objectRoot{"objectRoot"}, invicibleModeObj{"invicibleModeObj"},
        watchingTargetObjecct{"watchingTargetObjecct"}, leaderMark{"leaderMark"}, bossMark{"bossMark"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<UIRollIcon> roleIcon{"roleIcon"};
    Bound<ProgressBar> hpBar{"hpBar"};
    Bound<UINorwendBattleBuffIcons> buffIcons{"buffIcons"};
    Setting<Color> friendColor{"friendColor"}, enemyColor{"enemyColor"}, bossColor{"bossColor"},
        objectColor{"objectColor"};
    Ref<NorwendBattleFieldCharacterBase> target_;
    Following conditions_;
    bool tellsDistance_ = false;
};
