#pragma once
#include "battle/party/BattleManager.h"
#include "ui/features/battle/MarkPool.h"
#include "ui/features/battle/UIBattleCharacterHP.h"
#include "ui/features/battle/UIBattleCharacterIndicator.h"
#include "ui/features/battle/UIBattleDamageNumber.h"
#include "ui/features/battle/UIBattleItemIcon.h"

// What a battle shows over those who fight: gauges, numbers, signs at the border of the screen. Those that are hidden
// serve the next fighters.
class UIBattleMarks : public ComponentInstance<UIBattleMarks> {
public:
    static void Create(SceneObject& parent);  // of its layout, unless it is there
    void Follow(BattleObjectData& one);       // with all that his kind has
    void ShowItem(BattleObjectData& carrier, std::uint32_t itemCode);
    void ShowDamage(int amount, BattleManager::WeakType weakType, const BattleObjectData& target,
                    OrNull<BattleObjectData> attacker);
    void ShowRecovery(int amount, const BattleObjectData& target);
    void Clear();  // the battle is over

    // So many fight that their names and conditions would hide them, which an upright phone has soon.
    static bool IsCrowded();

private:
    static constexpr std::size_t kMostNumbers = 32;
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    void OnLateFrame() override;
    UIBattleDamageNumber& NextNumber();
    bool isCrowded_ = false;

    MarkPool<UIBattleCharacterHP> gauges_{"gauge"}, bossGauges_{"bossGauge"};
    MarkPool<UIBattleRaidCoreHP> coreGauges_{"coreGauge"};
    MarkPool<UIBattleRaidPartsHP> partGauges_{"partGauge"};
    MarkPool<UIBattleNorwendCharacterHP> norwendGauges_{"norwendGauge"};
    MarkPool<UIBattleCharacterIndicator> indicators_{"indicator"};
    MarkPool<UIBattleDamageNumber> numbers_{"number"};
    MarkPool<UIBattleItemIcon> items_{"item"};
};
