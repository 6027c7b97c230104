/*
 * Shows what evolving a part or facility changes and costs, and sends the request once the player
 * agrees. Set looks the item up, shows both states and has NeedItemListUpdate work out the cost.
 * That leaves behind whether it can be done, the crystals needed, the campaign and the shortages,
 * on which the click handler and the requests rely, so Set must run first. A facility may make up
 * for shortages with stones, a part may not. Evolve waits for the answer and closes the window on
 * success.
 */
#include "UINorwendPartsEvolutionConfirmation.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Norwend.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_result_state.h"
#include "sound/SoundManager.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendPartsEvolutionConfirmation);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::NorwendPartsData;

void UINorwendPartsEvolutionConfirmation::OnShown() {
    Follow(InventoryRequests::Get().OnUpdateNorwendPartsFavorite, &Me::OnUpdateFavorite);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
}
void UINorwendPartsEvolutionConfirmation::OnUpdateFavorite(std::uint32_t serial) {
    // The lock on the material shown helps decide CanEvolution, so a change to it matters here;
    // other serials are ignored.
    if (serial == MaterialSerial)
        Refresh();
}

// ---- Before and after

void UINorwendPartsEvolutionConfirmation::Set(std::uint32_t serial, std::uint64_t itemCode, bool isEquipped) {
    // Stored before the lookups, since NeedItemListUpdate and ShowCrystals read Serial and
    // ItemCode. A code that is neither part nor facility leaves the rest of the window as it was.
    Serial = serial;
    ItemCode = itemCode;
    IsEquip = isEquipped;
    if (const auto part = NorwendPartsTableHelper::GetItem(itemCode)) {
        const auto next = NorwendPartsTableHelper::GetItem(part->evolutionCode);
        // Only facilities have a time and a gain, and the window may have shown one before.
        UIUtility::SetActive(collectTimeObj, false);
        UIUtility::SetActive(gainLabel, false);
        // At the end of a line of evolutions there is no next row, and the item then stands on
        // both sides.
        Show(*part, next ? *next : *part);
        NeedItemListUpdate(part->evolutionCostCode, CampaignType::NorwendParts, part->category);
    } else if (const auto facility = NorwendFacilityTableHelper::GetItem(itemCode)) {
        const auto next = NorwendFacilityTableHelper::GetItem(facility->evolutionCode);
        UIUtility::SetActive(collectTimeObj, true);
        timeLabel->text = HoursMinutesSeconds("DIC_EVOLUTION_CONFIM_TIME_FORMAT", facility->evolutionTime);
        Show(*facility, next ? *next : *facility);
        // Without a next row the label is hidden, and OrEmpty lets its text still be built below.
        UIUtility::SetActive(gainLabel, static_cast<bool>(next));
        UIUtility::SetLabelText(gainLabel,
                                OrEmpty(next).description.Str() + "\n" + TextOf("DIC_EVOLUTION_CONFIM_RAISES_WAGON"));
        // Campaigns for facilities are looked up by effect type, those for parts by category.
        NeedItemListUpdate(facility->evolutionCostCode, CampaignType::NorwendFacility,
                           static_cast<std::uint64_t>(facility->effectType));
    }
}

// Works for parts and facilities alike, as both kinds of row have the fields used here.
template <class Row>
void UINorwendPartsEvolutionConfirmation::Show(const Row& before, const Row& after) {
    // The name is the result's, because the message after the evolution uses it; the help page is
    // that of the item as it is now.
    ItemName = after.name.Str();
    WebViewHelpPage = before.webViewHelpPage.Str();
    itemIcon->ShowEquipmentIcon = IsEquip;
    itemIcon->Setup(before);
    itemNameLabel->text = before.name.Str();
    beforeLvLabel->text = std::to_string(before.level);
    afterLvLabel->text = std::to_string(after.level);
    afterMaxLvLavel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), after.maxLevel);
    subListItems.Show(subListItemGrid, subListItemTemplate, CompareValues(before, after),
                      [](auto& row, const NorwendValue& value) { row.Set(value); });
}

// ---- What it takes

UIRequirementItemCell& UINorwendPartsEvolutionConfirmation::ShowMaterial(const NorwendData::INorwendItemData& item,
                                                                         std::uint32_t needed, std::uint32_t owned) {
    // Cells are reused between calls and made only when all are taken: with two at hand and three
    // materials, the first two are filled again and one is added.
    if (shownMaterials_ == iconCountItems.size())
        iconCountItems.emplace_back(*UIUtility::Instantiate(itemCountGrid, itemCountTemplate));
    auto& cell = *iconCountItems[shownMaterials_++];
    UIUtility::SetActive(cell, true);
    cell.Setup(item, needed, owned, true);
    return cell;
}

void UINorwendPartsEvolutionConfirmation::NeedItemListUpdate(std::uint32_t evolutionCostCode, CampaignType type,
                                                             std::uint64_t campaignValue) {
    const auto campaign = CampaignModel::Get().GetNowData(type, campaignValue);
    // The same rate goes into the crystal price shown and into the check below, so that the two
    // agree.
    const std::uint32_t rate = campaign ? campaign->Rate : 100;
    // The callbacks below write only what the cost list contains. Without this reset, a list
    // without crystals or parts would keep the values of the item before.
    campaignCode = 0;
    NeedCrystal = MaterialSerial = 0;
    shortageItemList.clear();
    shownMaterials_ = 0;
    bool areFavorites = false;
    if (campaignBand)
        campaignBand->SetUp(campaign);

    // The callbacks hold references to locals of this method, so they may run only during the
    // check below and must not be kept beyond it.
    EvolutionMaterials report;
    report.onNeedCrystal = {this, [&](const NorwendData::EvolutionCostData& cost) {
                                NeedCrystal = CampaignTableHelper::GetRateAppliedValue(cost.count, rate);
                                // The campaign is named in the request only when crystals are part
                                // of the cost; otherwise the code stays 0.
                                campaignCode = campaign ? campaign->Code : 0;
                            }};
    report.onNeedStackItem = {this, [&](const NorwendData::EvolutionCostData& cost,
                                        Ptr<const NorwendData::StackItem> item, std::uint32_t owned) {
                                  auto& icon = *ShowMaterial(*item, cost.count, owned).itemIcon;
                                  icon.ShowLevel = icon.ShowLockIcon = false;
                                  // Needing 10 and owning 4 notes a shortage of 6. Only stacked
                                  // items are noted, so a missing part doesn't appear in this
                                  // list.
                                  if (owned < cost.count)
                                      shortageItemList.push_back({*item, cost.count - owned});
                              }};
    report.onNeedNorwendPart = {this, [&](const NorwendData::EvolutionCostData& cost, Ptr<const NorwendPartsData> part,
                                          std::uint32_t owned, std::uint32_t serial, bool isLock) {
                                    if (!part)
                                        return;
                                    auto& icon = *ShowMaterial(*part, cost.count, owned).itemIcon;
                                    icon.ShowLevel = true;
                                    icon.ShowLockIcon = isLock;
                                    icon.SetSerial(serial);
                                    icon.SetupWithLevel(*part, part->level, true);
                                    // With several parts in the cost, the last one reported is the
                                    // one whose serial is kept.
                                    MaterialSerial = serial;
                                    // One locked part among several is enough to forbid the
                                    // evolution.
                                    areFavorites |= isLock;
                                }};
    // The check has to stand on the left: its callbacks set areFavorites, which would otherwise be
    // read before they ran.
    CanEvolution = OwnedNorwend::IsCanEvolutionNorwendParts(evolutionCostCode, Serial, rate, report) && !areFavorites;
    // Cells left over from a longer list are hidden, not deleted, and wait for the next call.
    for (std::size_t i = shownMaterials_; i < iconCountItems.size(); ++i)
        UIUtility::SetActive(iconCountItems[i], false);
    // Comes last because it reads both CanEvolution and NeedCrystal.
    ShowCrystals();
}

// Stones stand in for what a facility lacks, but for no part.
void UINorwendPartsEvolutionConfirmation::ShowCrystals() {
    const std::uint32_t owned = ItemInventoryModel::Get().GetCrystalCount();
    crystalLabel->text = FormatText(TextOf(owned < NeedCrystal ? "DIC_EVOLUTION_CONFIM_NOT_ENOUGH_CRYSTAL_FORMAT"
                                                               : "DIC_EVOLUTION_CONFIM_SUFFICE_CRYSTAL_FORMAT"),
                                    owned);
    needCrystalLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), NeedCrystal);
    // A facility that can't evolve as things stand offers the way by stones. A part keeps the
    // normal button, and OnClickEvolution then says that it won't do.
    const bool isByStones = !CanEvolution && NorwendFacilityTableHelper::GetItem(ItemCode);
    UIUtility::SetActive(useStoneEvolution, isByStones);
    UIUtility::SetActive(normalEvolution, !isByStones);
}

// ---- The way there

bool UINorwendPartsEvolutionConfirmation::TellBusy() const {
    // If both reasons hold, the dialog names this one.
    const bool isOther = OwnedNorwend::IsReinforceNorwendParts();
    // A facility at work in training, smithing or anima conversion can't be evolved meanwhile. All
    // three are asked by the serial of this one facility.
    const bool isUsed = AutoTrainingModel::Get().HasTrainingCharacter(Serial) ||
                        EquipSmithingModel::Get().IsSmithingFacilityWorking(Serial) ||
                        AnimaConverterModel::Get().IsAnimaConverterFacilityWorking(Serial);
    if (isOther || isUsed)
        CommonDialogManager::Open_Ok(TextOf(isOther ? "DIC_NORWEND_FACILITY_EVOLUTION_DISABLE"
                                                    : "DIC_NORWEND_FACILITY_EVOLUTION_DISABLE_USING"));
    return isOther || isUsed;
}

void UINorwendPartsEvolutionConfirmation::OnClickEvolution() {
    // Comes before all else, so that a price from a campaign that is over is neither confirmed nor
    // sent.
    if (UICampaignBand::TellEnd(campaignBand, {this, &Me::Refresh}))
        return;
    const bool isFacility = static_cast<bool>(NorwendFacilityTableHelper::GetItem(ItemCode));
    if (isFacility && TellBusy())
        return;
    // From here on there are three ways: a plain confirmation if all is there, a refusal for a
    // part, and the stone window for a facility.
    if (CanEvolution)
        return CommonDialogManager::Open_OkCancel(
            TextOf(isFacility ? "DIC_EVOLUTION_CONFIM_OK_DIALOG_FACILITY" : "DIC_EVOLUTION_CONFIRM_OK_DIALOG_PARTS"),
            {this, &Me::PlayEvolution});
    if (!isFacility)
        return CommonDialogManager::Open_Ok(TextOf("DIC_EVOLUTION_CONFIM_OK_DIALOG2"));
    const std::uint32_t owned = ItemInventoryModel::Get().GetCrystalCount();
    // Hands over only the crystals that are lacking: 300 needed with 120 owned gives 180, and 500
    // owned gives 0 instead of wrapping below it. The number is fixed at the click, while the
    // shortages are read when the window is set up.
    WindowManager::CreateAndOpen<UIEvolveUseStoneWindow>(
        {this, [this, crystals = NeedCrystal - std::min(owned, NeedCrystal)](UIEvolveUseStoneWindow& window) {
             window.SetUp(shortageItemList, crystals, {this, &Me::PlayEvolutionUseStone});
         }});
}

void UINorwendPartsEvolutionConfirmation::PlayEvolution() {
    Start(Evolve(InventoryRequests::SendCharacterEvolutionRequest(ItemCode, Serial, campaignCode)));
}
void UINorwendPartsEvolutionConfirmation::PlayEvolutionUseStone() {
    Start(Evolve(InventoryRequests::SendEvolutionUseStoneRequest(ItemCode, Serial, campaignCode)));
}
// Takes the answer by value, so that it lives in the routine while this waits, after the caller
// has returned.
Routine UINorwendPartsEvolutionConfirmation::Evolve(Answer answer) {
    using Result = Norwend::Network::mission_protocol::enum_result_state;
    constexpr const char* kTooLittle = "DIC_NORWEND_PARTS_UPGRADE_ERROR_LESS_COST";
    co_await answer;
    // Both kinds of shortage share one text. After a failure the window stays open and the
    // inventory is refreshed; a success closes it, for a facility by way of TellSupporters.
    if (!answer.Worked({{Result::error_less_item, kTooLittle}, {Result::error_less_cost, kTooLittle}},
                       "DIC_NORWEND_PARTS_UPGRADE_ERROR_SYSTEM"))
        ItemInventoryModel::Get().Refresh();
    else if (NorwendFacilityTableHelper::GetItem(ItemCode))
        TellSupporters();
    else
        Close();
}
// Friends and the guild help with a facility.
void UINorwendPartsEvolutionConfirmation::TellSupporters() {
    SoundManager::OneShotSE(Sound::SEID::PartsEvolution);
    const auto& guild = GuildModel::Get();
    // The message needs someone to help: a friend, or a guild whose list has more than one member.
    // The window closes either way.
    if (!FriendModel::Get().FriendInfoDict.empty() ||
        (guild.IsBelongingGuild() && guild.GuildMemberInfoDict.size() > 1))
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_SUPPORT_FACILITY_SEND"), ItemName));
    Close();
}

void UINorwendPartsEvolutionConfirmation::OnClickHelp() {
    // The slash is added only with a page, so "abc" becomes "/abc" and an empty page adds nothing
    // to the address.
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(UIWebViewUrlType::NorwendParts, WebViewHelpPage.empty() ? "" : "/" + WebViewHelpPage));
}
