#pragma once
#include "battle/party/BattleManager.h"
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

private:
    static constexpr std::size_t kMostNumbers = 32;
    template <class T>
    struct Pool {
        explicit Pool(const char* name) : original(name) {}
        Template<T> original;
        std::vector<Ref<T>> all{};
        T& Next(SceneObject& parent);  // a free one, or one more
    };

    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    UIBattleDamageNumber& NextNumber();

    Pool<UIBattleCharacterHP> gauges_{"gauge"}, bossGauges_{"bossGauge"};
    Pool<UIBattleRaidCoreHP> coreGauges_{"coreGauge"};
    Pool<UIBattleRaidPartsHP> partGauges_{"partGauge"};
    Pool<UIBattleNorwendCharacterHP> norwendGauges_{"norwendGauge"};
    Pool<UIBattleCharacterIndicator> indicators_{"indicator"};
    Pool<UIBattleDamageNumber> numbers_{"number"};
    Pool<UIBattleItemIcon> items_{"item"};
};
