/*
 * Shows the ranking of the season that began last, along with the player's own fish. Open clears
 * what was there, chooses the season and requests its ranking; OnRecvFishingRanking fills in the
 * answer if it is for that season. seasonData links these steps and is null when no season has
 * begun, in which case no request is sent and a tap for the rewards does nothing. The ranking cell
 * defined here also serves the library's window on a single fish.
 */
#include "UIFishingRankingWindow.h"

#include "UIFishingRankingRewardWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/FishData.h"
#include "masterdata/FishSeasonData.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Guilds.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingRankingCell);
COMPONENT(UIFishingRankingWindow);

using namespace Norwend::Zoz;

static std::string LengthOf(float size) {
    return FormatText(TextOf("DIC_FISHING_FORMAT_LENGTH_CM"), size);
}

// ---- A fish

void UIFishingRankingCell::Setup(const Norwend::Models::FishingRecordModel::Entry& fish) {
    rankLabel->text = FormatText(TextOf("DIC_FISHING_RANKING_RANK"), fish.rank);
    nameLabel->text = fish.account_name;
    pointLabel->text = LengthOf(fish.fish.fish_size);
    guildLabel->text = fish.guild.guild_name;
    fishNameLabel->text = OrEmpty(FishingTableHelper::GetFishData(fish.fish.fish_code)).name.Str();
    // With a guild_id of 0 no flag is looked up; the icon is hidden then, and also when the flag
    // has no row.
    const auto flag = fish.guild.guild_id ? GuildFlagTableHelper::Get(fish.guild.flag_id) : nullptr;
    guildFlagIcon->GetObject().SetActive(flag != nullptr);
    if (flag)
        guildFlagIcon->Set(flag->icon);
}

// ---- The season

void UIFishingRankingWindow::OnShown() {
    Follow(Model::Get().OnSeasonRanking, &UIFishingRankingWindow::OnRecvFishingRanking);
}
void UIFishingRankingWindow::Open() {
    WindowBase::Open();
    // Empties the list at once, as the next line does the labels, so that nothing of an earlier
    // opening stays until the answer comes.
    ShowRanking({});
    labelFishName->text = labelFishSize->text = std::string();
    ChooseSeason();
    // With no season this is an empty row that the lines below can still read; seasonData itself
    // decides the title and period.
    const auto& season = OrEmpty(seasonData);
    labelTitle->text = seasonData ? season.title.Str() : TextOf("DIC_FISHING_RANKING_NONE");
    labelDescription->text = season.discription.Str();
    const DateTime start = ToLocalTime(season.startTime), end = ToLocalTime(season.endTime);
    labelPeriod->text = seasonData ? FormatText(TextOf("DIC_FISHING_RANKING_PERIOD"), start.Month(), start.Day(),
                                                end.Month(), end.Day(), end.Hour())
                                   : "";
    if (seasonData)
        Model::Get().RequestSeasonRanking(season.code);
}

// The one that has begun last. It may be over: then its ranking stands.
void UIFishingRankingWindow::ChooseSeason() {
    const DateTime now = TableTimeNow();
    bool isRunning = false;
    seasonData = nullptr;
    for (const auto& season : AllRows(Tables().PartialData->FishSeasonTable)) {
        // Skips seasons yet to begin and those that began no later than the one chosen so far.
        // With starts on days 1, 5 and 9 and today day 7, the one of day 5 is chosen; of two equal
        // starts the first one read stays.
        if (season->startTime > now || (seasonData && season->startTime <= seasonData->startTime))
            continue;
        seasonData = season;
        isRunning = isRunning || season->endTime >= now;
    }
    // Also on when no season has begun at all, as the loop then leaves isRunning false.
    objHeld->SetActive(!isRunning);
}

void UIFishingRankingWindow::OnRecvFishingRanking(std::uint32_t season, const Model::Entry& self,
                                                  const Model::Ranking& ranking) {
    if (season != OrEmpty(seasonData).code)
        return;  // of the one before
    // A fish code without a row is taken to mean that the player has no catch.
    if (const auto fish = FishingTableHelper::GetFishData(self.fish.fish_code)) {
        labelFishName->text = fish->name.Str();
        labelFishSize->text = LengthOf(self.fish.fish_size);
    } else {
        labelFishName->text = TextOf("DIC_FISHING_RANKING_NO_CATCH");
    }
    ShowRanking(ranking);
}
void UIFishingRankingWindow::ShowRanking(const Model::Ranking& ranking) {
    cells.Show(table, cellBase, ranking, [](UIFishingRankingCell& cell, const auto& entry) { cell.Setup(entry); });
    scrollView->ResetPosition();
}

void UIFishingRankingWindow::OnClickRewardInfo() {
    if (!seasonData)
        return;
    // Reads the season and the labels when the new window is set up, not at the tap, so this
    // window has to be there still.
    const auto setUp = [this](UIFishingRankingRewardWindow& window) {
        window.Setup(*seasonData, labelFishName->text, labelFishSize->text);
    };
    WindowManager::CreateAndOpen<UIFishingRankingRewardWindow>({this, setUp});
}
void UIFishingRankingWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::Fishing));
}
