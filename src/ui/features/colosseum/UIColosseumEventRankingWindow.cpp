/*
 * Fills the ranking window for one kind: the time left in its running season, then a request for
 * the season's ranking.
 */
#include "UIColosseumEventRankingWindow.h"

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIColosseumRankingList.h"

COMPONENT(UIColosseumEventRankingWindow);

void UIColosseumEventRankingWindow::Setup(std::uint32_t kind) {
    using Seasons = Norwend::Zoz::NewDuelSeasonTableHelper;
    const DateTime now = Norwend::GameTime::DateTimeNowUtc();
    const auto season = Seasons::GetNowSeason(now, kind);
    // Between seasons there is no end to count down to, so the label is emptied.
    toTheEndLabel->text = season ? UIColosseumMenu::GetTimeString(Seasons::EndOf(*season).SecondsSince(now)) : "";
    // The list gets its kind before the ranking is asked for.
    ranking->kind = kind;
    Norwend::Models::ColosseumMenuModel::Get().RequestSeasonRanking(
        Norwend::Zoz::OrEmpty(Norwend::Models::ColosseumMenuModel::SeasonOf(kind)).seasonId);
}
