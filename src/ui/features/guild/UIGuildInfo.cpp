#include "UIGuildInfo.h"

#include <algorithm>

#include "UIGuildHistory.h"
#include "UIGuildMemberWindow.h"
#include "UIGuildMissionBanners.h"
#include "UIGuildWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/GuildDailyData.h"
#include "masterdata/GuildDailyRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Guilds.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_inventory_type.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIGuildInfo);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_inventory_type;

void UIGuildInfo::OnShown() {
    auto& model = GuildModel::Get();
    Follow(model.OnUpdateGuildInfoDict, &Me::OnUpdateGuild);
    Follow(model.OnUpdateGuildMemberData, &Me::ShowAll);
    Follow(model.OnUpdateGuildMemberTransferDict, &Me::ShowAll);
    Follow(model.OnUpdateGuildHistoryDict, &Me::ShowWait);
    Follow(model.OnUpdateLoginMemberCount, &Me::OnUpdateLoginMemberCount);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
    ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::stack);  // the guild points
    unreadEnigmaResultBadgeController->SetVisible(UserInfoModel::Get().IsExsistNewEnigmaResult);
    supportBadgeController->SetVisible(model.IsBelongingGuild() && BadgeManager::CheckSupportFeedExists());
    const bool isEnigmaOpen = EnigmaSeasonTableHelper::IsExsistInsessionSeasonData();
    enigmaInsessionRoot->SetActive(isEnigmaOpen);
    enigmaNotInsessionRoot->SetActive(!isEnigmaOpen);
    ShowWait();
}
void UIGuildInfo::Setup() {
    ShowAll();
    if (!GuildModel::Get().IsBelongingGuild())
        return notJoinedBanners->Setup();
    uiGuildHistory->Setup(UIGuildHistory::ListType::all);
    missionBanners->Setup();
}
// What a member does for the guild often counts for its season.
void UIGuildInfo::OnUpdateGuild() {
    ShowAll();
    if (GuildModel::Get().IsBelongingGuild())
        Start(missionBanners->LoadStandings());
}
void UIGuildInfo::ShowAll() {
    const bool isMember = GuildModel::Get().IsBelongingGuild();
    joinedRoot->SetActive(isMember);
    notJoinedRoot->SetActive(!isMember);
    if (!isMember)
        return;
    ShowGuild();
    ShowLogin();
    ShowWait();
}
void UIGuildInfo::ShowGuild() {
    const auto& model = GuildModel::Get();
    const auto& guild = *model.GuildInfo;
    const auto of = [](std::uint32_t count, std::uint32_t most) { return AmountText(count) + "/" + AmountText(most); };
    GuildLvLabel->text = "Lv" + std::to_string(guild.GuildLevel);
    GuildMasterNameLabel->text = guild.MasterName;
    GuildMemberLabel->text = of(guild.MemberNum, guild.MemberMax);
    GuildExpLabel->text = AmountText(guild.GuildExp);
    GuildOnlineMemberLabel->text = of(model.GetOnlineGuildMemberNum(), model.GetGuildMemberNum());
    GuildLoginCountLabel->text = of(guild.LoginMemberCount, model.GetGuildMemberNum());
    GuildPointLabel->text = AmountText(model.GetGuildPointNum());
    const std::uint64_t flag = model.GuildSettingInfo ? model.GuildSettingInfo->FlagID : 0;
    GuildModel::SetupGuildFlagAndName(GuildFlagIcon, GuildNameLabel, GuildFlagTableHelper::Get(flag), guild.GuildName);
    WhyGrey::EnableButton(GuildColosseumButton, !EnigmaModel::Get().isNowEnigmaMode, "DIC_WHY_IN_ENIGMA");
}
void UIGuildInfo::OnInventoryUpdated() {
    GuildPointLabel->text = AmountText(GuildModel::Get().GetGuildPointNum());
}
void UIGuildInfo::HideGuildCurrency(bool hide) {
    guildCurrency->SetActive(!hide);
}

// ---- The day's stamp

// What it brings after so many days in a row.
std::uint32_t UIGuildInfo::DailyPoints() const {
    const auto days = GuildDailyTableHelper::GuildDailyTable();
    const auto rewards = GuildDailyRewardTableHelper::GuildDailyRewardTable();
    if (days.empty() || rewards.empty())
        return 0;
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    const std::uint32_t inARow = self ? self->DailyContinue : 0;
    const auto day = FirstRow(days, [=](const NorwendData::GuildDailyData& row) {
        return row.continueDayMin <= inARow && (!row.continueDayMax || inARow <= row.continueDayMax);
    });
    const auto reward = GuildDailyRewardTableHelper::Get(day ? day->serial : days[0].serial);
    return reward ? reward->contribute : rewards[0].contribute;
}
void UIGuildInfo::ShowLogin() {
    const bool isOpen = GuildModel::Get().CanGuildLogin();
    UIUtility::EnableButton(GuildLoginButton, isOpen);
    loginBadgeController->SetVisible(isOpen);
    GuildLoginButtonLabel->text = TextOf(isOpen ? "DIC_GUILD_MENU_ATTENDANCE" : "DIC_GUILD_MENU_ATTENDANCED");
    GuildLoginButtonPointLabel->text = FormatText(TextOf("DIC_GUILD_POINT_GET"), DailyPoints());
}
void UIGuildInfo::OnClickGuildLoginButton() {
    Start(Stamp());
}
Routine UIGuildInfo::Stamp() {
    const Answer answer = GuildModel::Stamp();
    co_await answer;
    if (!answer.Worked())
        co_return;
    ShowLogin();
    co_await missionBanners->LoadStandings();  // it counts for the season, too
}
void UIGuildInfo::OnUpdateLoginMemberCount() {
    const std::uint32_t points = DailyPoints();
    ShowGuild();
    ShowLogin();
    if (const auto window = UIGuildWindow::GetInstance())
        window->CreateContributeEffect(points, points, *EffectRoot, *EffectRoot);
}

// ---- Asking for things, once in some hours

void UIGuildInfo::ShowWait() {
    wait_.Stop();
    if (GuildModel::Get().IsBelongingGuild()) {
        GuildModel::Get().SetItemRequestTime();
        wait_ = Start(ItemRequestWait());
    }
}
Routine UIGuildInfo::ItemRequestWait() {
    constexpr float kInterval = 0.5f;
    constexpr int kMinute = 60;
    bool isWaiting = true;
    while (isWaiting) {
        const auto left = static_cast<int>(std::clamp(GuildModel::Get().GetRemainingItemRequestTime(), 0.0, 1e6));
        isWaiting = left >= 1;
        UIUtility::SetActive(GuildItemRequestWaitTimeLabel, isWaiting);
        GuildItemRequestWaitTimeLabel->text =
            FormatText("{0:D2}:{1:D2}", left / kMinute / kMinute, left / kMinute % kMinute);
        UIUtility::EnableButton(GuildItemRequestButton, !isWaiting);
        itemRequestBadgeController->SetVisible(!isWaiting);
        co_await Seconds(kInterval);
    }
}

// ---- Where its buttons lead

void UIGuildInfo::OnClickSearch() {
    if (const auto window = UIGuildWindow::GetInstance())
        window->ToggleToSearch();
}
void UIGuildInfo::OnClickMaintenance() {
    if (const auto window = UIGuildWindow::GetInstance())
        window->ToggleToMaintenance();
}
void UIGuildInfo::OnClickMember() {
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::Member);
}
void UIGuildInfo::OnClickSupport() {
    WindowManager::CreateAndOpen(WindowIndex::SupportWindow, WindowIndex::GuildWindow);
}
void UIGuildInfo::OnClickItemRequest() {
    WindowManager::CreateAndOpen(WindowIndex::GuildItemSupportWindow);
}
void UIGuildInfo::OnClickShop() {
    constexpr std::uint32_t kGuild = 40;
    UIShopWindow::OpenShopWindow(GameSettingsHelper::GuildShopCode(), kGuild);
}
void UIGuildInfo::OnClickColosseum() {
    if (FieldManager::GetInstance() && !SelfPlayerFieldData::CanPlayColosseum())
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_CAN_NOT_START"));
    WindowManager::CreateAndOpen(WindowIndex::GuildColosseumSettingWindow);
}
void UIGuildInfo::OnClickEnigma() {
    unreadEnigmaResultBadgeController->SetVisible(false);
    EnigmaModel::Get().OpenEnigmaTopMenu();
}
