/*
 * Hands out plates for characters and areas from pools, moves them each late frame and pops up the
 * numbers that the battle's Hits report. Whoever takes a plate fills it; from then on OnLateFrame
 * keeps it in step as long as its object is active. The numbers are followed from OnShown on, if
 * there is a battle by then.
 */
#include "UINorwendBattleFieldUIControllPanel.h"

#include <cstdlib>

#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/ComponentType.h"

COMPONENT(UINorwendBattleFieldUIControllPanel);

void UINorwendBattleFieldUIControllPanel::OnShown() {
    WindowBase::OnShown();
    if (const auto battle = NorwendBattleManager::GetInstance())
        Follow(battle->Hits->onNumber, &UINorwendBattleFieldUIControllPanel::ShowNumber);
}

Ref<UINorwendBattleFieldObjInfo> UINorwendBattleFieldUIControllPanel::GetNextCachedUIFieldObj() {
    auto& plate = objects_.Next(*uiFieldObjInfoRootPanel);
    plate.GetObject().SetActive(true);  // and taken
    return plate;
}
Ref<UINorwendBattleConquestAreaInfo> UINorwendBattleFieldUIControllPanel::GetNextCachedUIConquestObj() {
    auto& plate = areas_.Next(*uiConquestInfoRootPanel);
    plate.GetObject().SetActive(true);
    return plate;
}

// Once all have moved.
void UINorwendBattleFieldUIControllPanel::OnLateFrame() {
    // An inactive plate is free and has nobody to follow, so it is skipped.
    for (const auto& plate : objects_.all)
        if (plate && plate->GetObject().IsActive())
            plate->FollowTarget();
    for (const auto& plate : areas_.all)
        if (plate && plate->GetObject().IsActive())
            plate->FollowArea();
}

void UINorwendBattleFieldUIControllPanel::ShowNumber(NorwendBattleBattleData& target, Ref<NorwendBattleBattleData> from,
                                                     std::int32_t amount) {
    using Kind = UIBattleDamageNumber::Kind;
    constexpr int kUsual = 2, kOfOthers = 1;
    // The source may be null, in which case the target alone decides.
    const bool isOwn = target.IsSelf() || (from && from->IsSelf());
    // The sign is tested first: -120 on an enemy is a Recovery of 120, whoever caused it, and the
    // sign itself is dropped below.
    const Kind kind = amount < 0          ? Kind::Recovery
                      : !target.IsEnemy() ? Kind::FriendIsHit
                      : isOwn             ? Kind::EnemyIsHit
                                          : Kind::HitOfOthers;
    numbers_.Next(*numberRoot).Show(std::abs(amount), kind, isOwn ? kUsual : kOfOthers, target);
}
