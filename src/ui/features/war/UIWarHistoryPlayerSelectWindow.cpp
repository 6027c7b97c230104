/*
 * Reduces a history to the different players on one side and lists them with guild and score. Each
 * row remembers its player's id and name, and a touch opens that player's own history with them.
 */
#include "UIWarHistoryPlayerSelectWindow.h"

#include <set>

#include "UIWarPlayerHistoryWindow.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWarHistoryPlayerSelectListCell);
COMPONENT(UIWarHistoryPlayerSelectWindow);

using namespace Norwend::Models;
using Norwend::Zoz::GuildFlagTableHelper;

void UIWarHistoryPlayerSelectListCell::Set(const Player& player) {
    accountId_ = player.account_id;
    name_ = player.name;
    scoreLabel->text = AmountText(player.score);
    playerNameLabel->text = player.name;
    // The player's own row is found by name, not by account id. Both cases set a colour, so a
    // reused row does not keep the old one.
    playerNameLabel->color = player.name == UserInfoModel::Get().Name ? selfNameColor : otherNameColor;
    const auto& guild = player.guild_info;
    // Without a guild name no flag is looked up and a null flag is passed on.
    GuildModel::SetupGuildFlagAndName(
        guildFlagIcon, guildNameLabel,
        guild.guild_name.empty() ? nullptr : GuildFlagTableHelper::Get(guild.guild_flag_id), guild.guild_name);
}
void UIWarHistoryPlayerSelectListCell::OnClickPlayer() {
    using Window = UIWarPlayerHistoryWindow;
    WindowManager::CreateAndOpen<Window>(
        [account = accountId_, name = name_](Window& window) { window.Set(account, name); });
}

// Each of them once, with the score of his first battle.
void UIWarHistoryPlayerSelectWindow::Set(const WarHistoryModelInfo& history, bool isDisplayAttacker) {
    std::set<std::uint32_t> known;
    std::vector<UIWarHistoryListPlayerCell::Player> players;
    for (const auto& log : history.Logs) {
        const auto& player = isDisplayAttacker ? log.attacker : log.defender;
        // insert reports true for a new id only. Logs with the ids 5, 8, 5 and the scores 10, 20,
        // 30 give two rows, 5 with 10 and 8 with 20, in the order of the logs.
        if (known.insert(player.account_id).second)
            players.push_back(player);
    }
    rows_.Show(*listTableView, listCellTemplate, std::move(players),
               [](UIWarHistoryPlayerSelectListCell& cell, const auto& player) { cell.Set(player); });
}
