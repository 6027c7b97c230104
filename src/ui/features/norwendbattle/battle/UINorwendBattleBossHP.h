#pragma once
#include "core/NorwendBehaviour.h"

class NorwendBattleFieldCharacterBase;
class ProgressBar;
class UIIcon;
class UINorwendBattleBuffIcons;

// How the boss of a battle between Norwends is, at the top of the screen.
class UINorwendBattleBossHP : public NorwendBehaviour {
public:
    void InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase> boss);  // null: there is none

private:
    void OnShown() override;
    void OnHidden() override { boss_.End(); }
    void OnBossHpUpdated();

    Bound<ProgressBar> bossHpBar{"bossHpBar"};
    Bound<UIIcon> bossFaceIcon{"bossFaceIcon"};
    Bound<UINorwendBattleBuffIcons> buffIcons{"buffIcons"};
    Ref<NorwendBattleFieldCharacterBase> bossCharacter_;
    Following boss_;
};
