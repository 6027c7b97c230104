/*
 * Shows the two opponents for a given time. Setup fills in both sides, puts the tweens back to
 * their beginning and starts Production, which opens the window, slides the sides in, waits,
 * slides them out and closes the window.
 */
#include "UIWarBattleStart.h"

#include "UIWarSide.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIWarBattleStart);

using Norwend::Models::WarModel;

static void Rewind(Tween& tween) {
    // An earlier show left the tweens running backward, so the direction is set forward before
    // they go to the beginning. Disabled, they wait for Production.
    tween.PlayForward();
    tween.ResetToBeginning();
    tween.SetEnabled(false);
}
void UIWarBattleStart::Setup(float productionRemainingTime) {
    // An earlier show still running would otherwise close the window in the middle of the new one.
    productionRoutine_.Stop();
    const auto& war = WarModel::Get();
    if (!war.BattleAllyPlayer || !war.BattleEnemyPlayer)
        return Close();
    ally->Show(war.AllyGroupSpecies, WarModel::SpeciesLabel(war.AllyGroupSpecies));
    allyIcon->SetupOnlyIcon(WarModel::SelfIconData());
    allyRankingLabel->text = WarModel::GetRankingString(war.SelfRanking);
    allyNameLabel->text = war.BattleAllyPlayer->PlayerName();
    enemy->Show(war.EnemyGroupSpecies, WarModel::SpeciesLabel(war.EnemyGroupSpecies));
    MarkedPortrait::Mark(*enemyIcon, war.BattleEnemyPlayer->PlayerName());
    enemyIcon->SetupOnlyIcon(war.BattleEnemyPlayer->Icon);
    enemyRankingLabel->text = WarModel::GetRankingString(war.BattleEnemyPlayer->Ranking);
    enemyNameLabel->text = war.BattleEnemyPlayer->PlayerName();
    Rewind(*windowTween);
    for (Tween& tween : slideTweens)
        Rewind(tween);
    productionRoutine_ = Start(Production(productionRemainingTime));
}

void UIWarBattleStart::Slide(bool forward) {
    for (Tween& tween : slideTweens)
        tween.Play(forward);
}
Routine UIWarBattleStart::Production(float remaining) {
    windowTween->PlayForward();
    // Opening uses up part of the time: of 2 seconds, an opening of 0.5 leaves about 1.5 for the
    // wait. If nothing is left, the sides don't slide in at all.
    for (; windowTween->IsPlaying() && remaining > 0; remaining -= Time::Delta())
        co_await NextFrame();
    if (remaining > 0) {
        Slide(true);
        co_await Seconds(remaining);
    }
    Slide(false);
    windowTween->PlayReverse();
    while (windowTween->IsPlaying())
        co_await NextFrame();
    Close();
}
