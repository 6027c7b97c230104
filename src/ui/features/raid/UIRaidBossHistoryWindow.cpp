#include "UIRaidBossHistoryWindow.h"

#include <algorithm>

#include "RaidTexts.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "field/managers/RaidManager.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidEventScheduleData.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIRaidBattleHistoryCell);
COMPONENT(UIRaidBossHistoryWindow);
COMPONENT(UIRaidWeeklyHistoryWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static std::string RankText(std::uint64_t rank) {
    return rank ? FormatText(TextOf("DIC_RAID_HISTORY_INFO_RANK"), rank) : "";
}

void UIRaidBattleHistoryCell::Setup(const RaidPlace& place) {
    labelRank->text = RankText(place.order);
    labelUserName->text = place.name;
    labelGuildName->text = place.guild;
    labelScore->text = RaidTexts::Points(place.score);
}

// ---- What both have

void RaidHistoryWindow::Clear() {
    for (Label* label : {labelName.Get(), labelScore.Get(), labelRank.Get(), labelKill.Get()})
        label->text = std::string();
    labelMyRank->text = std::string("-");
    raidIcon->Clear();
    ShowRanking({});
}
void RaidHistoryWindow::ShowBoss(std::uint32_t level, const std::string& name, std::uint64_t fieldNpcCode) {
    labelName->text = FormatText(TextOf("DIC_RAID_HISTORY_INFO_BOSS_NAME"), level, name);
    RaidTexts::ShowFace(*raidIcon, fieldNpcCode);
}
void RaidHistoryWindow::ShowRecord(std::uint64_t score, std::uint32_t rank, std::uint64_t kills) {
    labelScore->text = RaidTexts::Points(score);
    labelRank->text = RankText(rank);
    labelKill->text = std::to_string(kills);
}
void RaidHistoryWindow::ShowRanking(RaidPlaces places) {
    std::stable_sort(places.begin(), places.end(),
                     [](const RaidPlace& a, const RaidPlace& b) { return a.order < b.order; });
    for (const RaidPlace& place : places)
        if (place.account && place.account == UserInfoModel::Get().AccountId)
            labelMyRank->text = RankText(place.order);
    places.resize(std::min<std::size_t>(places.size(), kPlaces));
    rows_.Show(*table, rankingCellTemplate, std::move(places),
               [](UIRaidBattleHistoryCell& cell, const RaidPlace& place) { cell.Setup(place); });
}

// ---- A kind of boss

void UIRaidBossHistoryWindow::Setup(std::uint32_t monsterType) {
    static const std::map<std::uint32_t, const char*> kTitles = {{100, "DIC_RAID_HISTORY_BOSS_KANI"},
                                                                 {200, "DIC_RAID_HISTORY_BOSS_BAFUN"},
                                                                 {300, "DIC_RAID_HISTORY_BOSS_UNI"},
                                                                 {400, "DIC_RAID_HISTORY_BOSS_INU"}};
    if (const auto title = kTitles.find(monsterType); title != kTitles.end())
        labelTitle->text = TextOf(title->second);
    rankings_.clear();
    bosses_.clear();
    const auto& tables = DatabaseAsset::GetInstance();
    const auto codes = tables.GetRaidHistoryMonsterCode(monsterType);
    const auto raids = RaidManager::GetInstance();
    for (const auto& record : raids ? raids->UserHistoryList : decltype(raids->UserHistoryList)())
        if (Contains(codes, record.monstercode))
            bosses_.push_back(tables.GetRaidDataByMonseterCode(static_cast<std::uint32_t>(record.monstercode)));
    // The first one that he knows.
    level_ = bosses_.empty() ? 1 : std::max(bosses_.front()->level, 1u);
    attribute_ = bosses_.empty() ? 0 : bosses_.front()->attribute;
    std::uint32_t levels = 2;
    for (const auto& boss : bosses_)
        levels = std::max(levels, boss->level);
    popLevel->Clear();
    for (std::uint32_t level = 1; level <= levels; ++level)
        popLevel->AddItem(FormatText(TextOf("DIC_RAID_HISTORY_INFO_SORT_LEVEL"), level));
    popLevel->SetValue(FormatText(TextOf("DIC_RAID_HISTORY_INFO_SORT_LEVEL"), level_), false);
    ChangeLevel();
    ChangeAttribute();
}

void UIRaidBossHistoryWindow::ChangeLevel() {
    for (std::size_t i = 0; i < objsAttribute.size(); ++i)
        objsAttribute[i].GetObject().SetActive(std::any_of(bosses_.begin(), bosses_.end(), [&](const auto& boss) {
            return boss->level == level_ && boss->attribute == i;
        }));
}
void UIRaidBossHistoryWindow::ChangeAttribute() {
    Clear();
    for (std::size_t i = 0; i < objsAttribute.size(); ++i)
        objsAttribute[i].Set(i == attribute_, false);
    const auto boss = std::find_if(bosses_.begin(), bosses_.end(), [this](const auto& one) {
        return one->level == level_ && one->attribute == attribute_;
    });
    monsterCode_ = boss == bosses_.end() ? 0 : (*boss)->monsterCode;
    if (!monsterCode_)
        return;
    ShowBoss(level_, (*boss)->name.Str(), (*boss)->fieldNpcCode);
    for (const auto& record : RaidManager::GetInstance()->UserHistoryList)
        if (record.monstercode == monsterCode_)
            ShowRecord(record.highest_score, static_cast<std::uint32_t>(record.highest_rank), record.subjugation);
    if (const auto known = rankings_.find(monsterCode_); known != rankings_.end())
        return ShowRanking(known->second);
    Start(LoadRanking(monsterCode_));
}
Routine UIRaidBossHistoryWindow::LoadRanking(std::uint64_t monsterCode) {
    const auto answer = RaidManager::AskRanking(monsterCode, kPlaces);
    co_await answer;
    if (answer.Worked())
        OnRcvHistoryRanking(std::get<0>(*answer), std::get<4>(*answer));
}
void UIRaidBossHistoryWindow::OnRcvHistoryRanking(std::uint64_t monsterCode, const Ranking& ranking) {
    RaidPlaces& places = rankings_[monsterCode];
    for (const auto& one : ranking)
        places.push_back({one.order, one.score, one.account_name, one.guild_name, one.account_id});
    ShowRanking(places);
}

void UIRaidBossHistoryWindow::OnClickAttribute() {
    if (const auto attribute = ChosenTab<std::uint32_t>(objsAttribute)) {
        attribute_ = *attribute;
        ChangeAttribute();
    }
}
void UIRaidBossHistoryWindow::OnChangeLevel() {
    level_ = static_cast<std::uint32_t>(std::max(popLevel->SelectedIndex(), 0)) + 1;
    ChangeLevel();
    ChangeAttribute();
}

// ---- A boss of the week

void UIRaidWeeklyHistoryWindow::Setup(const NorwendData::RaidEventScheduleData& boss, const std::string& raidName) {
    Clear();
    ShowBoss(boss.level, raidName, boss.fieldNpcCode);
    for (std::size_t i = 0; i < objsAttribute.size(); ++i) {
        objsAttribute[i].GetObject().SetActive(i == boss.attribute);
        objsAttribute[i].Set(i == boss.attribute, false);
    }
    labelSchedule->text = RaidTexts::Period(boss);
    Start(Load(boss.code));
}
Routine UIRaidWeeklyHistoryWindow::Load(std::uint32_t code) {
    const auto record = RaidManager::AskWeeklyRecord(code);
    co_await record;
    if (!record.Worked())
        co_return;
    OnRecvHistoryInfo(std::get<1>(*record));
    const auto ranking = RaidManager::AskWeeklyRanking(code, kPlaces);
    co_await ranking;
    if (ranking.Worked())
        OnRcvHistoryRanking(std::get<1>(*ranking));
}
void UIRaidWeeklyHistoryWindow::OnRecvHistoryInfo(const Own& own) {
    if (own.empty())
        return;
    const auto& [account, guild] = own.front();
    const std::uint32_t rank = guild.guild_id >= 0 ? guild.order : account.order;
    ShowRecord(account.score, rank, account.count);
    labelMyRank->text = RankText(rank);
}
void UIRaidWeeklyHistoryWindow::OnRcvHistoryRanking(const Guilds& guilds) {
    RaidPlaces places;
    for (const auto& one : guilds)
        places.push_back({one.order, one.account.score, one.account.account_name, one.guild_name});
    ShowRanking(std::move(places));
}
