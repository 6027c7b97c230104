/*
 * Shows a watcher how many fight and how many look on, and sends his wish to join or leave. SetUp
 * and two of the battle's events lead to OnBattlePlayersChange, which reads the counts anew and
 * sets the button and labels. That refresh can hide the menu but not show it again; SetUp does
 * that.
 */
#include "UIBattleVisitorMenu.h"

#include "battle/party/BattleManager.h"
#include "battle/party/BattlePlayers.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/war/WarModel.h"

COMPONENT(UIBattleVisitorMenu);

using namespace Norwend;

void UIBattleVisitorMenu::SetUp(bool isVisible) {
    // Visibility comes first, so that the refresh can still take it back.
    GetObject().SetActive(isVisible);
    OnBattlePlayersChange();
}
void UIBattleVisitorMenu::OnWake() {
    // Without a battle at this moment nothing is subscribed, and the menu is refreshed by SetUp
    // alone.
    if (const auto battle = BattleManager::GetInstance()) {
        battle->OnBattlePlayersChange.Add(this, &UIBattleVisitorMenu::OnBattlePlayersChange);
        battle->OnBattleStartEffectAction.Add(this, &UIBattleVisitorMenu::OnBattlePlayersChange);
    }
}
static void SetCount(Label& label, std::uint32_t count, const char* unitKey) {
    label.GetObject().SetActive(count != 0);
    label.text = std::to_string(count) + Zoz::TextOf(unitKey);
}
// It stays when no more watchers are let in: he who has taken the last place still wants to leave.
void UIBattleVisitorMenu::OnBattlePlayersChange() {
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    const auto& players = *battle->Players;
    const auto& dungeon = Models::InstanceDungeonModel::Get();
    // In an instance dungeon spectate mode decides, elsewhere a war does. The join button also
    // needs somebody who is fighting.
    const bool mayJoin =
        dungeon.IsNowInstanceDungeon() ? !dungeon.IsSpectateMode : !Models::WarModel::Get().IsNowWarMode();
    joinButton->GetObject().SetActive(players.CurrentPlayers() && mayJoin);
    SetCount(*currentPlayersLabel, players.CurrentPlayers(), "DIC_BATTLE_VISITOR_BATTLE_COUNT");
    SetCount(*currentVisitorsLabel, players.CurrentVisitors(), "DIC_BATTLE_VISITOR_VIEW_COUNT");
    if (battle->IsDailyBossBattle || !players.PlayerVisitLimit())
        GetObject().SetActive(false);
}

void UIBattleVisitorMenu::OnClickBattleLeave() {
    BattlePlayers::SendVisitorLeaveBattle(1);
    if (const auto scene = Zoz::FieldScene::GetInstance())
        scene->BattleEnd->RequestLeaveBattle();
}
void UIBattleVisitorMenu::OnClickBattleJoin() {
    if (const auto battle = BattleManager::GetInstance())
        battle->Players->SendVisitorEntryBattle();
}
