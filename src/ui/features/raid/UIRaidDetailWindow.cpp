/*
 * Shows one raid of the history: what is left of its boss, the rankings, the player's score, and
 * ways on to rewards, shop and teams. OpenFor creates the window and starts Load, which asks the
 * server and waits. The answer is then read from the RaidHistoryDetail fields of RaidManager,
 * which the score window reads too. Show has to fill the rankings before it shows a tab, because
 * ShowTab draws from rankings_ and ranks_. The ways that close this window carry copies of its
 * raid id and end time, so that a new one can be opened on return.
 */
#include "UIRaidDetailWindow.h"

#include <algorithm>

#include "RaidTexts.h"
#include "UIRaidRewardWindows.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/WindowTag.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "field/managers/RaidManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MobData.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Towers.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_attribute.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRaidBossPartsData);
COMPONENT(UIRaidBossPartsView);
COMPONENT(UIRaidRankCell);
COMPONENT(UIRaidDetailWindow);
COMPONENT(UIRaidScoreInfo);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using Attribute = Norwend::Network::mission_protocol::enum_attribute;

// A share from 0 to 1: 300 of 1200 gives 0.25. A maximum of 0 gives 0 instead of a division by
// zero.
static float ShareOf(std::uint32_t hp, std::uint32_t most) {
    return most ? static_cast<float>(hp) / static_cast<float>(most) : 0;
}
static std::string Percent(float share, const char* format = "{0:F0}") {
    return FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), FormatText(format, share * 100));
}

// ---- The boss

void UIRaidBossPartsData::Init(const Norwend::Network::mission_protocol::raid_history_part_struct& part) {
    const float share = ShareOf(part.lasthp, part.maxhp);
    hpBar->SetValue(share);
    partsHpPercentLabel->text = Percent(share);
}
void UIRaidBossPartsView::Init(const std::vector<Norwend::Network::mission_protocol::raid_history_part_struct>& parts) {
    // Every slot is hidden first, so a place for which the server sends no part stays hidden.
    for (auto& slot : bossPartsDataList)
        slot.GetObject().SetActive(false);
    for (const auto& part : parts) {
        const auto mob = MobTableHelper::GetMobData(static_cast<std::uint32_t>(part.code));
        // viewIndex comes from the monster table and picks the slot. Without this check an unknown
        // monster, or an index past the list, would read outside it.
        if (!mob || mob->viewIndex >= bossPartsDataList.size())
            continue;
        auto& slot = bossPartsDataList[mob->viewIndex];
        // The core is filled like the others but stays hidden if it is one of the slots, since the
        // window has a separate bar for it.
        slot.GetObject().SetActive(&slot != coreParts.Get());
        slot.Init(part);
    }
}

// As the table of raids counts them; 0 is the monster's own.
static int AttributeOf(const NorwendData::RaidData& raid) {
    // The position is the number in the raid table, so 3 gives wind and 7 origin; 8 and above have
    // no entry and become none. The first entry only keeps the positions right, as 0 is handled
    // below.
    static constexpr int kAttributes[] = {0,
                                          Attribute::fire,
                                          Attribute::water,
                                          Attribute::wind,
                                          Attribute::earth,
                                          Attribute::darkness,
                                          Attribute::light,
                                          Attribute::origin};
    if (raid.attribute)
        return raid.attribute < std::size(kAttributes) ? kAttributes[raid.attribute] : int{Attribute::none};
    // Reached with 0 only. A monster that is not in the table counts as darkness.
    const auto mob = MobTableHelper::GetMobData(raid.monsterCode);
    return mob ? static_cast<int>(mob->attribute) : int{Attribute::darkness};
}

void UIRaidDetailWindow::OpenFor(std::uint32_t raidId, std::uint64_t expiredAt) {
    // Both numbers are captured by value, so the callback does not depend on the arguments of
    // OpenFor still being there.
    const auto load = [=](UIRaidDetailWindow& window) { window.Start(window.Load(raidId, expiredAt)); };
    WindowManager::CreateAndOpen<UIRaidDetailWindow>(load);
}
Routine UIRaidDetailWindow::Load(std::uint32_t raidId, std::uint64_t expiredAt) {
    raidId_ = raidId;
    expiredAt_ = expiredAt;
    // An empty raid_ marks the window as not loaded: OnFrame does nothing while it is so, and the
    // content stays hidden until Show.
    raid_ = nullptr;
    content->SetActive(false);
    const auto raids = RaidManager::GetInstance();
    if (!raids)
        co_return;
    const auto answer = raids->SendRequestRaidHistoryDetail(raidId);
    co_await answer;
    // The code is looked up only after a request that worked. If the request fails or the table
    // has no such raid, raid_ stays null and the window closes instead of showing half a page.
    if (answer.Worked())
        raid_ = RaidTableHelper::GetRaidData(raids->RaidHistoryDetailCode);
    raid_ ? Show() : Close();
}

// Needs raid_ and a living RaidManager; Load has checked both before it gets here.
void UIRaidDetailWindow::Show() {
    const auto& raids = *RaidManager::GetInstance();
    content->SetActive(true);
    bossNameLabel->text = raid_->name.Str();
    bossLevelLabel->text = FormatText(TextOf("DIC_RAID_HISTORY_DETAIL_LEVEL"), raids.RaidHistoryDetailLevel);
    const float share = ShareOf(raids.RaidHistoryDetailNowHp, raids.RaidHistoryDetailMaxHp);
    bossCoreHpRateBar->SetValue(share);
    bossCoreHpRateLabel->text = Percent(share, "{0:F2}");
    bossElementIcon->SetAttribute(AttributeOf(*raid_));
    ShowParts();
    ShowRankings();
    ShowTab(Player);
    // Sets the remaining time at once, so the content does not appear with an old text.
    OnFrame();
}
void UIRaidDetailWindow::ShowParts() {
    // The layout of an earlier call goes first, or two of them would lie under the same root.
    if (parts_)
        UIUtility::DeleteObject(*parts_);
    // The layout is a prefab chosen by the kind of monster, and it is filled only when it has been
    // loaded. Until then, or if loading gives nothing, the rest of the window works without parts.
    partsLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& layout) {
        if (!layout)
            return;
        parts_ = layout->Make(*boosPartsInfoRootObject);
        const auto raids = RaidManager::GetInstance();
        // The manager is fetched again, since the callback may run later than ShowParts.
        if (auto* view = parts_->Find<UIRaidBossPartsView>(); view && raids)
            view->Init(raids->RaidHistoryDetailParts);
    }));
    ResourcesManager::GetInstance().LoadRaidPartsTemplate(raid_->monsterType, partsLoad_);
}
void UIRaidDetailWindow::OnFrame() {
    if (!raid_)
        return;
    lastTimeRootObject->SetActive(RaidTexts::SecondsUntil(expiredAt_) != 0);
    lastTimeLabel->text = RaidTexts::TimeLeft(expiredAt_, "DIC_RAID_HISTORY_TIME_LAST_SHORT");
}

// ---- The rankings

void UIRaidRankCell::Setup(const RaidRank& rank) {
    rankLabel->text = RaidTexts::Place(rank.order);
    nameLabel->text = rank.name;
    guildLabel->text = rank.guild;
    pointLabel->text = rank.points;
}
// 0 stands for no guild, the same value that ShowTab tests for in the score.
static std::uint32_t OwnGuild() {
    const auto& guild = GuildModel::Get().GuildInfo;
    return guild ? guild->GuildId : 0;
}
void UIRaidDetailWindow::ShowRankings() {
    const auto& raids = *RaidManager::GetInstance();
    // Both lists and places are emptied first. Otherwise a second call would append to the old
    // rows, and a player who is no longer listed would keep his old place.
    for (const Tab tab : {Player, Guild}) {
        rankings_[tab].clear();
        ranks_[tab] = 0;
    }
    for (const auto& one : raids.RaidHistoryDetailPlayerRank) {
        rankings_[Player].push_back({one.order, one.account_name, one.guild_name, RaidTexts::Points(one.score)});
        // The player's own place is taken from the list itself, so it stays 0 when he is not among
        // the rows sent.
        if (one.account_id == Norwend::Models::UserInfoModel::Get().AccountId)
            ranks_[Player] = one.order;
    }
    for (const auto& one : raids.RaidHistoryDetailGuildRank) {
        // Guild rows have neither a player's name nor points; both labels are left blank.
        rankings_[Guild].push_back({one.order, "", one.guild_name, ""});
        if (one.guild_id == OwnGuild())
            ranks_[Guild] = one.order;
    }
}
void UIRaidDetailWindow::OnChangeTab() {
    // Does nothing when no tab is reported as chosen.
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
void UIRaidDetailWindow::ShowTab(Tab tab) {
    ::ShowTab(tabs, tab);
    rows_.Show(
        *table, rankCell, rankings_[tab], [](UIRaidRankCell& cell, const RaidRank& rank) { cell.Setup(rank); },
        ListOf(tab));
    // The guild stored with the score is compared with the guild of today. With 7 then and 9 now,
    // the text says that the guild does not count; with 0 in both, that there was none; with 7 in
    // both but no place, that it is not ranked.
    const std::uint32_t guildThen = RaidManager::GetInstance()->RaidHistoryDetailScore.guild_id;
    const char* none = tab == Player             ? "DIC_RAID_HISTORY_DETAIL_RANK_OUT"
                       : guildThen != OwnGuild() ? "DIC_RAID_HISTORY_DETAIL_IGNORE_GUILD"
                       : !guildThen              ? "DIC_RAID_HISTORY_DETAIL_NONE_GUILD"
                                                 : "DIC_RAID_HISTORY_DETAIL_RANK_OUT";
    // A place in the list is not enough for a guild: if the player has changed from 7 to 9, the
    // place of 9 was found above but must not be shown as his.
    const bool isRanked = ranks_[tab] && (tab == Player || (guildThen && guildThen == OwnGuild()));
    myRankLabel->text =
        isRanked
            ? FormatText(TextOf(tab == Player ? "DIC_RAID_HISTORY_DETAIL_RANK" : "DIC_RAID_HISTORY_DETAIL_RANK_GUILD"),
                         ranks_[tab])
            : TextOf(none);
}

// ---- Ways on. Whoever comes back sees the same raid.

void UIRaidDetailWindow::OnClickLookBonus() {
    // Both places go along so that the reward window can mark the rows that apply to the player
    // and his guild.
    const auto setUp = [this](UIRaidRewardDetail& window) { window.Setup(*raid_, ranks_[Player], ranks_[Guild]); };
    WindowManager::CreateAndOpen<UIRaidRewardDetail>({this, setUp});
}
void UIRaidDetailWindow::OnClickDetailScore() {
    const auto setUp = [this](UIRaidScoreInfo& window) { window.Setup(ranks_[Player]); };
    WindowManager::CreateAndOpen<UIRaidScoreInfo>({this, setUp});
}
void UIRaidDetailWindow::OnClickShop() {
    constexpr std::uint32_t kRaidCategory = 42;
    // Copies instead of this, because the window is closed below, before the player comes back.
    // The callback is tied to RaidManager for the same reason.
    const auto comeBack = [id = raidId_, end = expiredAt_] { OpenFor(id, end); };
    UIShopWindow::OpenShopWindow(GameSettingsHelper::RaidShopCode(), kRaidCategory, {},
                                 {RaidManager::GetInstance().Get(), comeBack});
    Close();
}
void UIRaidDetailWindow::OnClickTeamSet() {
    const auto raids = RaidManager::GetInstance();
    if (!raids)
        return;
    const auto comeBack = [id = raidId_, end = expiredAt_] { OpenFor(id, end); };
    // Captures the raid and the way back by value; this window may be gone when the team window is
    // set up.
    const auto show = [raid = raid_, comeBack](CharacterWindow& window) {
        // The assignment has to come before the addition: it replaces what was there, and in the
        // other order it would drop the way back to the raid.
        window.ActionOnClose = {&window, [](WindowBase&) { WindowManager::CreateAndOpen(WindowIndex::FieldMenu); }};
        window.ActionOnClose += WayBack::To({RaidManager::GetInstance().Get(), comeBack});
        window.teams->ShowRaidTeamFormation(RaidManager::GetInstance()->GetFormationData(*raid), raid, 0, false);
    };
    WindowManager::Close(WindowTag::Field);
    WindowManager::ShowCharacterWindow(show);
}

// ---- The score

void UIRaidScoreInfo::Setup(std::uint32_t rank) {
    const auto raids = RaidManager::GetInstance();
    if (!raids)
        return;
    const auto& score = raids->RaidHistoryDetailScore;
    const auto& own = score.parsonal_score;
    const auto& group = score.group_score;
    std::size_t i = 0;
    // The order is that of scoreLabels: seven personal values, then three of the group, which
    // makes ten for ten labels. A value added here needs a label as well, or the index runs past
    // the list.
    for (const std::uint32_t points : {own.score_playtime, own.score_dmg_mob, own.score_dmg_parts, own.score_dmg_core,
                                       own.score_destroy_mob, own.score_destroy_parts, own.score_destroy_core,
                                       group.score_time, group.score_participate, group.score_subjugate})
        scoreLabels[i++].text = RaidTexts::Points(points);
    pointLabel->text = RaidTexts::Points(score.score_total);
    rankLabel->text = RaidTexts::Place(rank);
}
