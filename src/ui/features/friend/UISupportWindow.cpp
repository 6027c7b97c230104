#include "UISupportWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/Answer.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_type.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UISupportCell);
COMPONENT(UISupportWindow);
COMPONENT(UISupportSendDialog);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

static std::string PointText(int points) {
    return FormatText(TextOf("DIC_GUILD_POINT_GET"), points);
}

void UISupportCell::Setup(const SupportRequest& request) {
    using Type = enum_feed_type;
    const std::uint32_t type = request.feed->FeedType;
    ShowLeader(*leaderIcon, request.leader, request.level, request.feed->AccountId);
    nameLabel->text = request.name;
    descriptionLabel->text = request.feed->GetHelpMessage();
    timeLabel->text = request.feed->SupportSentTimeString();
    pointLabel->text = PointText(GameSettingsHelper::GuildHelpContribute());
    kinds[0].SetActive(type == Type::support_strength_norwend_facility || type == Type::support_strength_norwend_parts);
    kinds[1].SetActive(type == Type::support_equip_product);
    kinds[2].SetActive(type == Type::support_educate_character);
}

// ---- Who asks

void UISupportWindow::OnShown() {
    Follow(FeedModel::Get().OnUpdateFeedInfo, &Me::OnUpdateAllFeedInfo);
}
void UISupportWindow::Open() {
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (isNew)
        SetUp();
}
// Whoever is both counts as a member of the guild.
void UISupportWindow::Refresh() {
    for (auto& requests : requests_)
        requests.clear();
    for (const auto& [id, info] : FeedModel::Get().FeedBaseInfos) {
        const auto feed = std::dynamic_pointer_cast<FeedSupportInfo>(info);
        if (!feed || feed->FeedCategory != enum_feed_category::support)
            continue;
        if (const auto member = GuildModel::Get().GetGuildMember(feed->AccountId))
            requests_[0].push_back({feed, member->Name, member->LeaderCharacterData, member->Level});
        else if (const auto one = FriendModel::Get().GetFriend(feed->AccountId))
            requests_[1].push_back({feed, one->AccountName, one->LeaderCharacterData, one->LeaderCharacterLevel});
    }
}
void UISupportWindow::SetUp() {
    Refresh();
    if (requests_[0].empty() != requests_[1].empty())
        currentTab = requests_[0].empty() ? Tab::Friend : Tab::Guild;
    ShowTab(tabs, currentTab);
    guildPoint =
        GameSettingsHelper::GuildHelpContribute() * static_cast<int>(requests_[0].size() + requests_[1].size());
    pointLabel->text = PointText(guildPoint);
    UIUtility::SetActive(reward, guildPoint > 0);
    UpdateCells(currentTab);
}
void UISupportWindow::UpdateCells(Tab tab) {
    currentTab = tab;
    const auto& requests = requests_[static_cast<std::size_t>(tab)];
    for (std::size_t i = 0; i < badges.size(); ++i)
        badges[i].SetNumber(static_cast<int>(requests_[i].size()));
    UIUtility::SetActive(supportButton, !requests.empty());
    noSupportLabel->SetActive(requests.empty());
    rows_.Show(
        *table, cell, requests, [](UISupportCell& row, const SupportRequest& request) { row.Setup(request); },
        ListOf(tab));
}
void UISupportWindow::OnUpdateAllFeedInfo() {
    Refresh();
    UpdateCells(currentTab);
}
void UISupportWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        UpdateCells(*tab);
}

// ---- Helping

void UISupportWindow::OnClickSupport() {
    if (!requests_[static_cast<std::size_t>(currentTab)].empty())
        Start(Support());
}
Routine UISupportWindow::Support() {
    const auto answer =
        AskFor(&DispatcherClient::A2C_support, [](SenderClient&) { FeedModel::Get().RequestSupportFeed(); });
    co_await answer;
    if (!answer.Worked())
        co_return;
    if (effectPlace)
        effectPlace->Play(EffectId);
    WindowManager::CreateAndOpen<UISupportSendDialog>(
        [points = guildPoint](UISupportSendDialog& dialog) { dialog.SetUp(points); });
}
void UISupportWindow::OnClickClose() {
    Close();
    ClearAction();
}

void UISupportSendDialog::SetUp(int pointGetNum) {
    const bool hasGuild = GuildModel::Get().IsBelongingGuild();
    UIUtility::SetActive(withGuild, hasGuild);
    UIUtility::SetActive(withoutGuild, !hasGuild);
    guildPointGetNum->text = FormatText(TextOf("DIC_GUILD_POINT_GET_PLUS"), pointGetNum);
}
