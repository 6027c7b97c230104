/*
 * Shows how a raid battle ended: the effect and talk for the outcome, the score made, and when the
 * window may be closed. Init drives it all and then takes one of two ways. A win holds back the
 * close object while Celebrate waits; a loss or a time-up shows it at once and puts the player
 * characters into their dead state.
 */
#include "UIFinishRaidBossWindow.h"

#include "battle/party/BattleManager.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/RaidManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/RaidData.h"
#include "masterdata/lookups/Towers.h"
#include "protocol/enum_raid_battle_result_type.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ObjectStateController.h"

COMPONENT(UIFinishRaidBossWindow);

using namespace Norwend::Zoz;
using Result = Norwend::Network::mission_protocol::enum_raid_battle_result_type;
using Talks = RealTimeTalkManager;

void UIFinishRaidBossWindow::Init(std::uint32_t result) {
    const auto battle = BattleManager::GetInstance()->TableData;
    // Without a battle table the lookup is skipped, and OrEmpty stands in for the null so that the
    // effect ids can be read without a check.
    const auto& raid = OrEmpty(battle ? RaidTableHelper::GetRaidDataByBattleCode(battle->code) : nullptr);
    const bool isWon = result == Result::victory, isTimeUp = result == Result::timeup;
    ShowOutcome(isWon      ? Outcome::Win
                : isTimeUp ? Outcome::TimeUp
                           : Outcome::Lose,
                static_cast<int>(isWon      ? raid.winEffectId
                                 : isTimeUp ? raid.timeupEffectId
                                            : raid.deathEffectId),
                {0, 350, 0});
    // Time running out has its own effect above but shares the talk for a defeat.
    Talks::Request(isWon ? Talks::RaidWin : Talks::RaidLose);
    const auto raids = RaidManager::GetInstance();
    damageLabel->text = AmountText(raids ? raids->BattleTotalScore() : 0);
    closeMatObject->SetActive(!isWon);
    if (isWon)
        Start(Celebrate());
    else
        LieDown();
}
// A coroutine: Init returns while it waits, and the close object appears 5 seconds later.
Routine UIFinishRaidBossWindow::Celebrate() {
    constexpr float kSeconds = 5;
    co_await Seconds(kSeconds);
    closeMatObject->SetActive(true);
}
void UIFinishRaidBossWindow::LieDown() {
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList) {
        // Only the players' own bodies lie down; enemies, summons and Norwend parts stay as they
        // are.
        if (!one || !one->IsPlayer() || one->IsEnemy() || one->IsSummon || one->IsNorwendParts())
            continue;
        if (one->RemoteCtrl)
            one->RemoteCtrl->SetEnabled(false);
        one->StateCtrl->ForceChangeState(Norwend::ObjectState::OBJECT_STATE::DEAD);
    }
}
