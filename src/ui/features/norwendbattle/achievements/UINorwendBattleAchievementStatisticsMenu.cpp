#include "UINorwendBattleAchievementStatisticsMenu.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleRecord);
COMPONENT(UINorwendBattleAchievementStatisticsMenu);

static bool Counts(const UINorwendBattleRecord::Detail& detail, bool isPvE) {
    using Type = NorwendData::NorwendBattleGameType;
    const auto game = Norwend::Zoz::NorwendBattleTableHelper::GetNorwendBattleGameData(detail.gamecode);
    return game && !game->joinPermission && game->achievementKillCountType &&
           game->gameType == (isPvE ? Type::PvE : Type::PvP);
}
// With so many places behind the point, and no zeros at its end.
static std::string Rounded(double value, int places) {
    const double scale = std::pow(10, places);
    return FormatText("{0:0.##}", std::nearbyint(value * scale) / scale);
}

void UINorwendBattleRecord::Setup(const std::vector<Detail>& details, bool isPvE) {
    constexpr std::size_t kOfPlayers = 4;                  // the kinds of kills before it don't count between players
    std::uint64_t kills = 0, deaths = 0, results[3] = {};  // won, lost and neither
    for (const Detail& detail : details) {
        if (!Counts(detail, isPvE))
            continue;
        deaths += detail.dead;
        for (std::size_t i = 0; i < std::min(std::size(results), detail.result.size()); ++i)
            results[i] += detail.result[i];
        for (std::size_t i = isPvE ? 0 : kOfPlayers; i < detail.kills.size(); ++i)
            kills += detail.kills[i];
    }
    const auto [wins, losses, draws] = results;
    const std::uint64_t games = wins + losses + draws;
    killCountLabel->text = AmountText(kills);
    deadCountLabel->text = AmountText(deaths);
    winCountLabel->text = AmountText(wins);
    loseCountLabel->text = AmountText(losses);
    UIUtility::SetLabelText(drawCountLabel, AmountText(draws));
    killRateLabel->text =
        Rounded(static_cast<double>(kills) / static_cast<double>(std::max<std::uint64_t>(deaths, 1)), 2);
    winningRateLabel->text =
        games ? Rounded(100 * static_cast<double>(wins) / static_cast<double>(games), 1) + "%" : "---";
}
