/*
 * Lists the people who are with the player in a dungeon, a war or an Enigma. CurrentFieldMode
 * decides where Members takes them from, and Refresh puts them into cells whenever one of the
 * followed events comes. oldPlayerIdList holds the accounts of the last refresh, so that newcomers
 * can blink. In a war, a banner also shows one piece of running news, kept in pickupFeed.
 */
#include "UIFieldMenuMemberList.h"

#include "UIFieldMenuMemberListDetailCell.h"
#include "UIInstanceDungeonRoomDetailWindow.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "models/war/WarModel.h"
#include "protocol/enigma_ally_information_struct.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_war_ally_status.h"
#include "ui/features/enigma/UIEnigmaFieldDetailWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFieldMenuMemberListCell);
COMPONENT(UIFieldMenuMemberList);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

// ---- One of them

void UIFieldMenuMemberListCell::Setup(const Member& member, bool isNewMember) {
    UIUtility::SetSprite(statusIcon, member.mark, true);
    nameLabel->text = member.name;
    statusNumLabel->text = std::to_string(member.battlesLeft);
    // A count of 0 is not shown at all.
    statusNumLabel->GetObject().SetActive(member.battlesLeft != 0);
    // Cells are set up again with each refresh. A blink left running would end the next one too
    // early, or change a cell that now belongs to somebody else.
    blinking_.Stop();
    alphaAnimation->Set(1);
    alphaAnimation->SetEnabled(false);
    if (isNewMember)
        blinking_ = Start(Blink(GameSettingsHelper::FieldAddMemberAlphaAnimationTime()));
}
// Runs for the given time beside the rest of the game. The animation may be anywhere on its way
// when that is over, so it is switched off and set back to 1.
Routine UIFieldMenuMemberListCell::Blink(float seconds) {
    alphaAnimation->ResetToBeginning();
    alphaAnimation->PlayForward();
    co_await Seconds(seconds);
    alphaAnimation->SetEnabled(false);
    alphaAnimation->Set(1);
}

// ---- All of them

void UIFieldMenuMemberList::OnShown() {
    auto& war = WarModel::Get();
    auto& enigma = EnigmaModel::Get();
    Follow(InstanceDungeonModel::Get().OnUpdateInstanceDungeonAccountData, &Me::OnUpdateInstanceDungeonAccountData);
    Follow(war.OnUpdateFieldAllyAccountData, &Me::Refresh);
    Follow(enigma.OnUpdateFieldAllyAccountData, &Me::OnUpdateEnigmaFieldAllyAccountData);
    Follow(enigma.OnUpdateGuildMemberData, &Me::OnUpdateGuildMemberData);
    Follow(enigma.OnUpdateEnigmaScore, &Me::SetEnigmaScoreLabel);
    Follow(FeedModel::Get().OnUpdateFeedInfo, &Me::OnUpdateAllFeedInfo);
    // The parts for each mode are chosen only here, when the list is shown, whereas Members asks
    // for the mode anew each time.
    root->SetActive(CurrentFieldMode() != FieldMode::Normal);
    enigmaScoreRoot->SetActive(CurrentFieldMode() == FieldMode::Enigma);
    detailButton->SetActive(CurrentFieldMode() != FieldMode::War);  // there the banner leads to them
    battlesTitle->SetActive(CurrentFieldMode() == FieldMode::War);
    SetEnigmaScoreLabel(enigma.CurrentEnigmaScore);
    // The events tell only of changes, so the score, the news and the members are each filled once
    // by hand.
    OnUpdateAllFeedInfo(FeedModel::Get().FeedBaseInfos);
    ShowList();
    Refresh();
}
// Any state not named here counts as fighting.
static const char* MarkOfAlly(std::uint32_t state) {
    using Status = enum_war_ally_status;
    return state == std::uint32_t{Status::battle}         ? "in_combat"
           : state == std::uint32_t{Status::visit_battle} ? "watching"
           : state == std::uint32_t{Status::exitroom}     ? "exit"
                                                          : "fighting";
}
std::vector<UIFieldMenuMemberList::Member> UIFieldMenuMemberList::Members() const {
    std::vector<Member> members;
    switch (CurrentFieldMode()) {
        case FieldMode::Dungeon:
            for (const auto& account : DungeonMembers::InRoom())
                members.push_back(
                    {account.account_id, account.name, UIFieldMenuMemberListDetailCell::MarkOf(account.status)});
            break;
        case FieldMode::War:
            // The player's own account is left out here; the lists of the other two modes are
            // taken as they come.
            for (const auto& ally : WarModel::Get().AllyGroupPlayerList)
                if (ally->AccountId() != UserInfoModel::Get().AccountId)
                    members.push_back(
                        {ally->AccountId(), ally->PlayerName(), MarkOfAlly(ally->State), ally->RemainingBattleCount()});
            break;
        case FieldMode::Enigma:
            for (const auto& [account, ally] : EnigmaModel::Get().AllyPlayerList)
                members.push_back({account, ally.name, "fighting"});
            break;
        // Nobody is listed, and OnShown hides the root in this mode.
        case FieldMode::Normal:
            break;
    }
    return members;
}

// A member whose account was not in the last refresh is new: after {1, 2}, a list of {2, 3} makes
// 3 blink. If 1 comes back later, it blinks as well. With no accounts remembered, everyone does.
void UIFieldMenuMemberList::Refresh() {
    std::vector<std::uint32_t> accounts;
    // The lambda holds references to locals, so Show has to call it before it returns.
    memberCells.Show(grid, cellTemplate, Members(), [&](UIFieldMenuMemberListCell& cell, const Member& member) {
        cell.Setup(member, !Contains(oldPlayerIdList, member.account));
        accounts.push_back(member.account);
    });
    // Replaced only when all cells are done, because the comparison above still reads the old
    // list.
    oldPlayerIdList = std::move(accounts);
}

void UIFieldMenuMemberList::ShowList() {
    // The tween runs forward to close the list and backward to open it.
    listTween->Play(!IsMemberListOpen);
    openMark->SetActive(IsMemberListOpen);
    closeMark->SetActive(!IsMemberListOpen);
}
void UIFieldMenuMemberList::OnClickOpenAndClose() {
    IsMemberListOpen = !IsMemberListOpen;
    ShowList();
}

// Only the dungeon opens its window directly. In the other two modes a request goes out first; the
// answer for an Enigma comes back through OnUpdateGuildMemberData, which opens the window.
void UIFieldMenuMemberList::OnClickDetail() {
    switch (CurrentFieldMode()) {
        case FieldMode::Dungeon:
            return WindowManager::CreateAndOpen(WindowIndex::InstanceDungeonRoomDetailWindow);
        case FieldMode::War:
            return WarModel::Get().RequestGroupMemberInfo(WarModel::Get().AllyGroupID);
        case FieldMode::Enigma:
            return EnigmaModel::Get().RequestGuildMemberInfo();
        case FieldMode::Normal:
            break;
    }
}

// ---- An Enigma

void UIFieldMenuMemberList::OnUpdateGuildMemberData(const std::vector<Enigma::Ally>& members) {
    WindowManager::CreateAndOpen<UIEnigmaFieldDetailWindow>(
        [=](UIEnigmaFieldDetailWindow& window) { window.Setup(members); });
}
void UIFieldMenuMemberList::SetEnigmaScoreLabel(std::uint32_t score) {
    enigmaScoreLabel->text = AmountText(score);
}

// ---- News of the war

void UIFieldMenuMemberList::OnUpdateAllFeedInfo(const Feeds& feeds) {
    static constexpr std::pair<std::uint32_t, const char*> kNews[] = {
        {enum_feed_type::info_war_start_entry, "DIC_FEED_INFO_WAR_START_ENTRY"},
        {enum_feed_type::info_war_end_matching, "DIC_FEED_INFO_WAR_END_MATCHING"},
        {enum_feed_type::info_war_round_interval_result, "DIC_FEED_INFO_WAR_ROUND_INTERVAL_RESULT"},
        {enum_feed_type::info_war_round_result, "DIC_FEED_INFO_WAR_ROUND_RESULT"},
        {enum_feed_type::info_war_season_result, "DIC_FEED_INFO_WAR_SEASON_RESULT"}};
    // 0 means that there is no news, and it hides the button below. It is reset each time, so news
    // that has ended disappears with the next update.
    pickupFeed = 0;
    if (CurrentFieldMode() == FieldMode::War)
        for (const auto& [id, feed] : feeds)
            for (const auto& [type, text] : kNews)
                if (!pickupFeed && feed->FeedType == type && feed->FeedStatus == enum_feed_status::running) {
                    pickupFeed = id;
                    pickupFeedLabel->text = TextOf(text);
                }
    pickupFeedButton->SetActive(pickupFeed != 0);
}
void UIFieldMenuMemberList::OnClickPickupFeedButton() {
    // Nothing changes on the screen yet: the banner stays until OnUpdateFeedInfo brings feeds in
    // which this one is no longer running.
    FeedModel::Get().SendSelectFeed(pickupFeed, enum_feed_status::deleted);
}
