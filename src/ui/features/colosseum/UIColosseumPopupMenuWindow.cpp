#include "UIColosseumPopupMenuWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignType.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/arena/ArenaModel.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/war/WarModel.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using DisplayType = UIColosseumPopupEntry::DisplayType;
using MenuType = UIColosseumMenu::MenuType;

COMPONENT(UIColosseumPopupEntry);
COMPONENT(UIColosseumPopupMenuWindow);

// ---- What there is to choose

struct Way {
    DisplayType type;
    MenuType menu;  // None: a feature of its own
};
static constexpr Way kWays[] = {{DisplayType::Colosseum, MenuType::Colosseum},
                                {DisplayType::Duel, MenuType::Duel},
                                {DisplayType::DuelChampion, MenuType::DuelChampion},
                                {DisplayType::EventDuel, MenuType::DuelEvent},
                                {DisplayType::Event2Duel, MenuType::DuelEvent2},
                                {DisplayType::War, MenuType::None},
                                {DisplayType::Arena, MenuType::None}};

static MenuType MenuOf(DisplayType type) {
    const auto way = std::find_if(std::begin(kWays), std::end(kWays), [=](const Way& way) { return way.type == type; });
    return way == std::end(kWays) ? MenuType::None : way->menu;
}

void UIColosseumPopupEntry::Show() {
    const auto kind = static_cast<std::int32_t>(MenuOf(type));
    const DateTime now = Norwend::GameTime::DateTimeNowUtc();
    const bool hasSeason = kind && NewDuelSeasonTableHelper::GetNowSeason(now, static_cast<std::uint32_t>(kind));
    const bool isOpen = hasSeason && ColosseumMenuModel::IsOpen(static_cast<std::uint32_t>(kind));
    if (band && kind)
        band->ActivateAndSetUp(kind == static_cast<std::int32_t>(MenuType::Colosseum)
                                   ? NorwendData::CampaignType::Colosseum
                                   : NorwendData::CampaignType::Duel,
                               0);
    if (!isOpen)
        UIUtility::SetActive(band, false);
    const bool hasSale = band && band->GetObject().IsActive();
    const std::uint32_t least = isOpen ? ColosseumMenuModel::ScoreToReach(static_cast<std::uint32_t>(kind)) : 0;
    UIUtility::SetActive(openLabel, isOpen && !hasSale && !least);
    UIUtility::SetActive(closeLabel, hasSeason && !isOpen);
    UIUtility::SetActive(seasonOffLabel, kind && !hasSeason);
    std::string message;
    for (const auto& row : ColosseumPopMessageTableHelper::GetNowData(now))
        if (row->type == type && message.empty())
            message = row->message.Str();
    if (least)
        message = FormatText(TextOf("DIC_COLOSSEUMMENU_SCORE_TO_REACH"), least,
                             TextOf(ColosseumKind::Of(static_cast<std::uint32_t>(kind)).RankedBy()));
    UIUtility::SetLabelText(balloonMessage, message);
}
void UIColosseumPopupEntry::ShowReward(bool isWaiting) {
    UIUtility::SetVisibleBadge(badgeController, isWaiting);
}
bool UIColosseumPopupEntry::TellCampaignEnd(const Callback<>& next) {
    return UICampaignBand::TellEnd(band, next);
}

// ---- The hub

UIColosseumPopupEntry& UIColosseumPopupMenuWindow::EntryOf(DisplayType type) {
    const auto way = std::find_if(std::begin(kWays), std::end(kWays), [=](const Way& way) { return way.type == type; });
    return entries[static_cast<std::size_t>(way - std::begin(kWays))];
}

void UIColosseumPopupMenuWindow::OnShown() {
    auto& model = ColosseumMenuModel::Get();
    for (std::size_t i = 0; i < entries.size(); ++i) {
        auto& entry = entries[i];
        entry.type = kWays[i].type;
        entry.onChosen = {this, &UIColosseumPopupMenuWindow::OnChosen};
        entry.Show();
        entry.ShowReward(entry.type == DisplayType::War && isWarRewardWaiting_);
    }
    UIUtility::SetActive(norwendLock, !NorwendBattleModel::Get().IsNorwendBattleAvailable());
    Follow(model.OnRcvRewardSeasons, &UIColosseumPopupMenuWindow::OnRewardSeasons);
    model.RequestRewardSeasonInfo();
}
void UIColosseumPopupMenuWindow::OnHidden() {
    ClearAction();
}

void UIColosseumPopupMenuWindow::SetupWarReward(bool isWaiting) {
    isWarRewardWaiting_ = isWaiting;
    EntryOf(DisplayType::War).ShowReward(isWaiting);
}
void UIColosseumPopupMenuWindow::OnRewardSeasons(const Seasons& seasons) {
    for (const Way& way : kWays)
        if (way.menu != MenuType::None)
            EntryOf(way.type).ShowReward(std::any_of(seasons.begin(), seasons.end(), [&](const auto& season) {
                return OrEmpty(NewDuelSeasonTableHelper::GetSeasonData(season.season_id)).colosseumType ==
                       static_cast<std::uint32_t>(way.menu);
            }));
}

// Whoever closes what he has chosen comes back here.
static void LeadOn(WindowIndex page) {
    WayBack::LeadOn(WindowIndex::ColosseumPopupMenuWindow, page);
}
void UIColosseumPopupMenuWindow::OnChosen(DisplayType type) {
    if (type == DisplayType::War) {
        WarModel::Get().RequestWarMenuOpen();
        LeadOn(WindowIndex::WarMenuWindow);
    } else if (type == DisplayType::Arena) {
        ArenaModel::RequestOpenArenaTopMenu();
        LeadOn(WindowIndex::ArenaTopMenu);
    } else if (EntryOf(type).TellCampaignEnd({this, &UIColosseumPopupMenuWindow::Close})) {
        return;
    } else {
        return OpenMenu(MenuOf(type));
    }
    Close();
}
void UIColosseumPopupMenuWindow::OnClickNorwendBattle() {
    NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
    LeadOn(WindowIndex::NorwendBattleTopMenu);
    Close();
}

void UIColosseumPopupMenuWindow::OpenMenu(MenuType type) {
    UIColosseumMenu::RequestOpenMenu(type, {this, [this](WindowBase& menu) {
                                                CallOnce(OnWindowTransition, menu);
                                                LeadOn(WindowIndex::ColosseumMenu);
                                                ClearAction();
                                                Close();
                                            }});
}
