/*
 * Lists arena battles by tab, each with its attacker and defender. Both the default setup and a
 * change of tab end in LoadHistory, which notes the type, empties the table and asks ArenaModel
 * for the battles. The answer is shown only if its type is still the one noted in displayType_.
 */
#include "UIArenaBattleHistoryWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/arena/ArenaModel.h"
#include "protocol/enum_arena_battle_history_type.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/ShowTab.h"

COMPONENT(UIArenaBattleHistorySide);
COMPONENT(UIArenaBattleHistoryContainer);
COMPONENT(UIArenaBattleHistoryWindow);

using namespace Norwend::Models;
using Norwend::Network::mission_protocol::enum_arena_battle_history_type;
using Norwend::Zoz::TextOf;

void UIArenaBattleHistorySide::Setup(const std::string& name, std::uint32_t rank, bool isWinner,
                                     const std::vector<ArenaBattleCharacterInfo>& team) {
    MarkedPortrait::Mark(*this, name);
    nameLabel->text = name;
    rankLabel->text = ArenaModel::GetRankString(rank);
    winRoot->SetActive(isWinner);
    loseRoot->SetActive(!isWinner);
    // The cells are fixed in number and the team is not: with four characters the last two of six
    // cells are hidden. An entry without character data hides its cell too.
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const bool isThere = i < team.size() && team[i].CharacterData;
        characters[i].GetObject().SetActive(isThere);
        if (isThere)
            characters[i].Setup(team[i], false);
    }
}
void UIArenaBattleHistoryContainer::Setup(const ArenaBattleHistoryInfo& battle) {
    battleTimeLabel->text = battle.BattleTimeString;
    attacker->Setup(battle.AttackerName, battle.AttackerRank, battle.IsAttackWon, battle.AttackerCharacterList);
    // One flag serves both sides: the defender has won exactly when the attack has not.
    defender->Setup(battle.DefenderName, battle.DefenderRank, !battle.IsAttackWon, battle.DefenderCharacterList);
}

void UIArenaBattleHistoryWindow::SetupAsSelfDefault() {
    LoadHistory(enum_arena_battle_history_type::attack);
}
void UIArenaBattleHistoryWindow::OnChangeTab() {
    // The tab already on show is not loaded again.
    if (const auto tab = ChosenTab<std::uint32_t>(tabs); tab && *tab != displayType_)
        LoadHistory(*tab);
}
void UIArenaBattleHistoryWindow::LoadHistory(std::uint32_t type) {
    // Noted before the tab is switched and the request goes out, since both OnChangeTab and the
    // answer compare against it.
    displayType_ = type;
    ShowTab(tabs, type);
    titleLabel->text = TextOf(type == enum_arena_battle_history_type::other ? "DIC_CMN_WORLD_BATTLE_HISTORY"
                                                                            : "DIC_CMN_BATTLE_HISTORY");
    ShowBattles({});  // until the answer is there
    // ShowBattles has just turned this on for the empty list, so it is turned off after that call.
    // Otherwise the window would tell of no battles while the answer is still on its way.
    noHistoryRoot->SetActive(false);
    const auto show = [this](std::uint32_t told, const std::vector<ArenaBattleHistoryInfo>& battles) {
        // If the player changes tabs before the answer comes, the older answer no longer matches
        // and is dropped.
        if (told == displayType_)
            ShowBattles(battles);
    };
    ArenaModel::Get().RequestBattleHistory(type, {this, show});
}
void UIArenaBattleHistoryWindow::ShowBattles(const std::vector<ArenaBattleHistoryInfo>& battles) {
    noHistoryRoot->SetActive(battles.empty());
    battles_.Show(*tableView, containerTemplate, battles,
                  [](UIArenaBattleHistoryContainer& cell, const auto& battle) { cell.Setup(battle); });
}
