/*
 * Lets the player pick a formation for a team, and learn or raise formations with scrolls and
 * gold. ShowFormations fills the list, a tap marks a known formation, and OnDecideButton hands its
 * code to ChangeFormation before closing. A cell's upgrade button opens the second window, whose
 * Setup works out scrolls, campaign and price, and whose OnDecideButton sends the request from
 * what the last Setup left behind. The result comes back through BattleFormationModel, which the
 * first window follows to ask for fresh info and to rebuild its list.
 */
#include "UITeamFormationSelectWindow.h"

#include <algorithm>

#include "core/constants/SEID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Items.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/promotion/CampaignModel.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::BattleFormationTableData;

COMPONENT(UITeamFormationSelectCell);
COMPONENT(UITeamFormationSelectWindow);
COMPONENT(UITeamFormationUpgradeWindow);

// Callers take a row with code 0 as no such formation, so test the code before showing the rest of
// a row.
static const BattleFormationTableData& FormationOf(std::uint64_t code) {
    return DatabaseAsset::GetInstance().GetBattleFormationData(code);
}
static std::string UpgradeText(bool isOwned) {
    return TextOf(isOwned ? "DIC_FORMATION_SELECT_ENHANCE" : "DIC_FORMATION_SELECT_GET");
}

// ---- One formation

void UITeamFormationSelectCell::Setup(const Data& data, bool isOwned) {
    // Only the address is kept, so the row must outlive the cell. The rows passed in come by
    // reference from the database.
    data_ = &data;
    isOwned_ = isOwned;
    iconTexture->Set(data.iconData);
    titleLabel->text = data.name.Str();
    descriptionLabel->text = data.description.Str();
    enhanceLabel->text = UpgradeText(isOwned);
    // A formation still to be learned can always be asked for. A known one keeps the button only
    // while evolutionCode leads to a row, so it goes at the last level.
    UIUtility::SetActive(enhanceButton, !isOwned || FormationOf(data.evolutionCode).code);
}
void UITeamFormationSelectCell::Select(bool isSelected) {
    UIUtility::SetActive(selectedFrame, isSelected);
}
void UITeamFormationSelectCell::OnUpgradeButton() {
    using Window = UITeamFormationUpgradeWindow;
    // A known formation opens with the code of its next level, an unknown one with its own. Both
    // values are copied into the lambda, so it doesn't depend on a cell that ShowFormations may
    // delete.
    WindowManager::CreateAndOpen<Window>([code = isOwned_ ? data_->evolutionCode : data_->code,
                                          isOwned = isOwned_](Window& window) { window.Setup(code, isOwned); });
}

// ---- All of them

void UITeamFormationSelectWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    // The list is filled before the scroll position is reset, so the reset applies to the new
    // cells.
    ShowFormations();
    if (scrollView)
        scrollView->ResetPosition();
}
void UITeamFormationSelectWindow::Opened() {
    WindowBase::Opened();
    TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialMenuFormationSelect);
}
void UITeamFormationSelectWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    // The listener is dropped with each closing, so whoever opens the window again must set it
    // again.
    ChangeFormation = {};
    WindowBase::Close();
    ClearAction();
}

void UITeamFormationSelectWindow::OnShown() {
    auto& model = BattleFormationModel::GetBattleFormationModel();
    Follow(model.OnGetFormationSucceeded, &UITeamFormationSelectWindow::OnGetFormationSucceeded);
    // Learning and the change of the list are separate news: the first only asks for fresh info,
    // the second redraws the cells.
    Follow(model.OnUpdateBattleFormationList, &UITeamFormationSelectWindow::ShowFormations);
}
void UITeamFormationSelectWindow::OnGetFormationSucceeded() {
    auto& model = BattleFormationModel::GetBattleFormationModel();
    model.RequestInfo();
    if (model.BattleFormationInfo)
        BattlePowerNotificationModel::Get().NotifyTeam(*model.BattleFormationInfo, std::nullopt);
}

// Before those that the player knows stand those that he has a scroll for.
void UITeamFormationSelectWindow::ShowFormations() {
    // The old cells go first, because everything is added anew. The mark isn't lost with them:
    // AddCell sets it again from coordinatedFormationGroup.
    UIUtility::DeleteObjects(cells_);
    const auto& owned = BattleFormationModel::GetBattleFormationModel().OwnBattleFormationList;
    // Groups are compared, not codes, so that a scroll isn't offered for a formation known at
    // another level. If the player owns code 103 of group 1, a scroll for code 101 of group 1 gets
    // no cell.
    const auto isKnown = [&](std::uint32_t group) {
        return std::any_of(owned.begin(), owned.end(),
                           [=](std::uint64_t code) { return FormationOf(code).formationGroup == group; });
    };
    constexpr auto kScroll = Norwend::Network::mission_protocol::enum_stackeditem_effect_type::scroll_battleformation;
    // A scroll's effectParam is the code of the formation it teaches. An item without data or
    // without a matching row is passed over.
    for (const auto& item : ItemInventoryModel::Get().GetStackItemInventoryInfoListByEffectType(kScroll))
        if (const auto& data = FormationOf(static_cast<std::uint64_t>(OrEmpty(item->Data).effectParam));
            data.code && !isKnown(data.formationGroup))
            AddCell(data, false);
    for (const std::uint64_t code : owned)
        if (const auto& data = FormationOf(code); data.code)
            AddCell(data, true);
    grid->Reposition();
}

void UITeamFormationSelectWindow::AddCell(const BattleFormationTableData& data, bool isOwned) {
    auto& cell = *UIUtility::Instantiate(grid, formationCellPrefab);
    UIUtility::SetActive(cell, true);
    cell.Setup(data, isOwned);
    // Only a known formation can carry the mark, which OnDecideButton relies on: it takes any
    // marked cell as a valid choice.
    cell.Select(isOwned && data.formationGroup == coordinatedFormationGroup);
    if (isOwned)
        cell.OnSelected = {this, &UITeamFormationSelectWindow::OnSelectedCell};
    cells_.emplace_back(cell);
}

void UITeamFormationSelectWindow::OnSelectedCell(UITeamFormationSelectCell& cell) {
    // The group is remembered as well as the frame, so the choice survives when ShowFormations
    // rebuilds the cells.
    coordinatedFormationGroup = cell.FormationData().formationGroup;
    for (const auto& other : cells_)
        other->Select(other.Get() == &cell);
}

void UITeamFormationSelectWindow::OnDecideButton() {
    // The active frame is the record of the choice. With no cell marked, chosen stays 0 and the
    // window closes without calling anybody.
    std::uint64_t chosen = 0;
    for (const auto& cell : cells_)
        if (cell->selectedFrame->IsActive())
            chosen = cell->FormationData().code;
    // This must come before Close, which empties ChangeFormation.
    if (chosen)
        ChangeFormation(chosen);
    Close();
}

// ---- Learning

void UITeamFormationUpgradeWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UITeamFormationUpgradeWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
    ClearAction();
}
void UITeamFormationUpgradeWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UITeamFormationUpgradeWindow::OnInventoryUpdated);
}
void UITeamFormationUpgradeWindow::Setup(std::uint64_t code, bool isOwned) {
    const auto& data = FormationOf(code);
    if (!data.code)  // what was shown before isn't meant
        return UIUtility::EnableButton(enhanceButton, false);
    code_ = code;
    isOwned_ = isOwned;
    titleLabel->text = data.name.Str();
    detailLabel->text = data.description.Str();
    // For a known formation, code is the next level, so the present one is the row that evolves
    // into it. If row 101 has evolutionCode 102, Setup(102, true) shows the description of 101 as
    // what the player has now.
    const auto known =
        isOwned ? FirstRow(Tables().BattleFormationTable, &BattleFormationTableData::evolutionCode, code) : nullptr;
    UIUtility::SetActive(nowLabel, static_cast<bool>(known));
    UIUtility::SetLabelText(nowLabel, FormatText(TextOf("DIC_FORMATION_SELECT_NOW"), OrEmpty(known).description.Str()));
    enhanceLabel->text = UpgradeText(isOwned);
    const bool hasScrolls = ShowScrolls(data);
    // This runs after enhanceLabel is set, because it may replace that text when gold is short.
    ShowGold(data, hasScrolls);
    UIUtility::SetActive(resultLabel, !hasScrolls);
    // Only scrolls decide whether the button works. Missing gold leaves it enabled, and CheckGold
    // deals with that on the tap.
    UIUtility::EnableButton(enhanceButton, hasScrolls);
    UIUtility::SetVisibleBadge(badgeController,
                               !hasScrolls && !StackedItemTableHelper::IsUniqueItem(data.evolutionCostItem));
}

bool UITeamFormationUpgradeWindow::ShowScrolls(const BattleFormationTableData& data) {
    const auto item = StackedItemTableHelper::GetStackItem(data.evolutionCostItem, true);
    // A negative count would turn into a huge number in the unsigned comparison below and pass as
    // enough, so it is raised to 0 first. With 3 owned and 5 needed the result is false and the
    // fraction takes the lack colour.
    const auto owned = std::max(0, ItemInventoryModel::Get().GetPossessionCount(data.evolutionCostItem));
    const bool isEnough = static_cast<std::uint32_t>(owned) >= data.evolutionCostItemCount;
    itemIcon->Setup(*item);
    nameLabel->text = item->name.Str();
    requireLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), owned, data.evolutionCostItemCount);
    requireLabel->color = isEnough ? defaultGoldLabelColor : lackLabelColor;
    resultLabel->text = TextOf("DIC_EQUIP_BOARD_RESULT_MSG_3");
    return isEnough;
}

void UITeamFormationUpgradeWindow::ShowGold(const BattleFormationTableData& data, bool hasScrolls) {
    const auto campaign = CampaignModel::Get().GetNowData(NorwendData::CampaignType::Formation, data.formationGroup);
    // Code 0 stands for no campaign. It is kept for the request, so that the request names the
    // campaign the shown price came from.
    campaignCode_ = campaign ? campaign->Code : 0;
    // The rate is applied in 64 bits and the result narrowed to the 32 bits of costGold_. Without
    // a campaign the row's own price stands.
    costGold_ = campaign ? static_cast<std::uint32_t>(CampaignTableHelper::GetRateAppliedValue<std::uint64_t>(
                               data.evolutionCostGoldCount, campaign->Rate))
                         : data.evolutionCostGoldCount;
    if (campaignBand)
        campaignBand->ActivateAndSetUp(NorwendData::CampaignType::Formation, data.formationGroup);
    const bool isEnough = ItemInventoryModel::Get().GetGoldCount() >= costGold_;
    goldLabel->text = AmountText(costGold_);
    goldLabel->color = isEnough ? defaultGoldLabelColor : lackLabelColor;
    // The word for gold appears only if gold is the one thing missing. When scrolls are short too,
    // the usual text stays and resultLabel tells about them.
    if (!isEnough && hasScrolls)
        enhanceLabel->text = TextOf("DIC_CMN_GOLD");
}

void UITeamFormationUpgradeWindow::OnDecideButton() {
    // The campaign is looked at before the gold, since costGold_ may rest on it. When this returns
    // true nothing is requested, and the callback runs Setup again to work out the price afresh.
    if (UICampaignBand::TellEnd(campaignBand, {this, [this] { Setup(code_, isOwned_); }}))
        return;
    // A failed check leaves the window open and sends nothing.
    if (!CheckGold(costGold_))
        return;
    BattleFormationModel::GetBattleFormationModel().RequestGetFormation(code_, campaignCode_);
    Close();
}
