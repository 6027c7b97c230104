/*
 * Ties the bar, the face and the buff icons to one boss. InitializeHpBossBar drops the old
 * connections, hides everything if there is no boss with battle data, and otherwise connects to
 * his events. Hiding ends the connections but keeps the boss, so OnShown can go through the same
 * steps again.
 */
#include "UINorwendBattleBossHP.h"

#include <algorithm>

#include "UINorwendBattleBuffIcons.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "masterdata/MobData.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UINorwendBattleBossHP);

void UINorwendBattleBossHP::InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase> boss) {
    boss_.End();
    bossCharacter_ = boss;
    GetObject().SetActive(boss && boss->BattleData);
    if (!GetObject().IsActive())
        return;
    boss_.Add(boss->BattleData->OnChangeHP, this, &UINorwendBattleBossHP::OnBossHpUpdated);
    boss_.Add(boss->OnConditionRateUpdated, buffIcons.Get(), &UINorwendBattleBuffIcons::Show);
    // The events tell of later changes, so the present state is drawn by hand once.
    OnBossHpUpdated();
    buffIcons->Show(boss->ConditionInfo);
    if (boss->BattleData->MobRow)
        bossFaceIcon->Set(boss->BattleData->MobRow->Icon());
}
void UINorwendBattleBossHP::OnBossHpUpdated() {
    // The lower limit of 1 keeps a MaxHp of 0 from dividing by zero.
    if (const auto data = bossCharacter_ ? bossCharacter_->BattleData : nullptr)
        bossHpBar->SetValue(static_cast<float>(data->NowHp()) / static_cast<float>(std::max(data->MaxHp, 1)));
}
void UINorwendBattleBossHP::OnShown() {  // a story may have hidden it meanwhile
    if (bossCharacter_)
        InitializeHpBossBar(bossCharacter_);
}
