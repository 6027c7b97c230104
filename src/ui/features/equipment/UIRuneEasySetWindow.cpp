#include "UIRuneEasySetWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/inventory/UIItemCountList.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/ShowCost.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIRuneEasySetWindow);
COMPONENT(UIRuneEasySetConfirmDialog);

// Special runes first.
static std::vector<NorwendData::ItemCountData> MaterialsOf(EquipmentBoardInfo::Slots slots) {
    const auto rank = [](const EquipmentBoardSlotInfo& slot) {
        const auto& effect = OrEmpty(slot.equipmentBoardEffectData);
        return std::tuple(-static_cast<int>(effect.effectType), effect.effectCode, effect.effectValue);
    };
    std::stable_sort(slots.begin(), slots.end(),
                     [&](const auto& one, const auto& other) { return rank(one) < rank(other); });
    MaterialItemDict materials;
    for (const auto& slot : slots)
        for (const auto& material : slot.equipmentBoardData->materialItemList)
            if (material.materialItemCode)
                materials.Append(material.materialItemCode, material.materialCount);
    std::vector<NorwendData::ItemCountData> result;
    for (const auto& [code, count] : materials.itemCountDict)
        result.push_back({code, count});
    return result;
}
static GrowthPrice PriceOf(const EquipmentInventoryInfo& piece, const EquipmentBoardInfo::Slots& slots) {
    std::uint64_t gold = 0;
    for (const auto& slot : slots)
        gold += slot.equipmentBoardData->itemUpgradePrice;
    return UIEquipmentBoard::PriceOf(piece, gold);
}

static bool HasGold(const EquipmentInventoryInfo& piece, const EquipmentBoardInfo::Slots& slots) {
    return ItemInventoryModel::Get().HasEnoughGold(PriceOf(piece, slots).gold);
}
static bool HasItems(const EquipmentBoardInfo::Slots& slots) {
    const auto needed = MaterialsOf(slots);
    return std::all_of(needed.begin(), needed.end(),
                       [](const auto& item) { return ItemInventoryModel::Get().HasEnoughItem(item.code, item.count); });
}

// ---- UIRuneEasySetWindow

void UIRuneEasySetWindow::Setup(UIEquipmentBoard& equipmentBoard, const UIEquipmentBoard::Equipment& equipment) {
    equipmentBoard_ = equipmentBoard;
    equipment_ = equipment;
    exclusionSpecialRuneToggle->Set(Config::GetGameConfig().EasySetExclusionSpecialRune.value(), false);
    UpdateView();
}
// A place can be reached from one that is open, or that is paid for, too.
UIRuneEasySetWindow::Slots UIRuneEasySetWindow::FreeSlots(const EquipmentInventoryInfo& piece, bool isAffordable) {
    const auto& board = *piece.equipmentBoardInfo;
    Slots all = board.GetAvailableSlot(Config::GetGameConfig().EasySetExclusionSpecialRune.value(), false), taken;
    if (!isAffordable)
        return all;
    const auto isReached = [&](const EquipmentBoardSlotInfo& slot) {
        const auto isParent = [&](const auto& other) { return slot.IsChildOf(other.slotCode); };
        return std::any_of(taken.begin(), taken.end(), isParent) ||
               std::any_of(board.slotInfoDict().begin(), board.slotInfoDict().end(),
                           [&](const auto& other) { return other.open && isParent(other); });
    };
    for (std::size_t before = ~std::size_t{0}; before != taken.size();) {  // a place may wait for its other way
        before = taken.size();
        for (const auto& slot : all) {
            const bool isTaken = std::any_of(taken.begin(), taken.end(),
                                             [&](const auto& other) { return other.slotCode == slot.slotCode; });
            if (isTaken || !isReached(slot))
                continue;
            taken.push_back(slot);
            if (!HasGold(piece, taken) || !HasItems(taken))
                taken.pop_back();
        }
    }
    return taken;
}

// Special runes may be left out, awakenings always are, and so is what lies behind either.
std::string UIRuneEasySetWindow::WhatStaysFree(const EquipmentInventoryInfo& piece, bool isFilled) {
    const auto& board = *piece.equipmentBoardInfo;
    const auto free =
        static_cast<std::size_t>(std::count_if(board.slotInfoDict().begin(), board.slotInfoDict().end(),
                                               [](const auto& slot) { return slot.equipmentBoardData && !slot.open; }));
    const std::size_t wanted = FreeSlots(piece, false).size();
    std::string words;
    if (isFilled && wanted)
        words = FormatText("Slots you're short of runes or gold for: {0}. ", wanted);
    if (free > wanted)
        words += FormatText("Slots left empty: {0}. Set those yourself, on the board.", free - wanted);
    return words;
}

void UIRuneEasySetWindow::UpdateView() {
    const Slots wanted = FreeSlots(*equipment_, false);
    const GrowthPrice price = PriceOf(*equipment_, wanted);
    itemCountList->Setup(MaterialsOf(wanted), {this, [](const NorwendData::ItemCountData& item) {
                                                   ItemDetails::Open(ItemTableHelper::GetItemData(item.code, true),
                                                                     {true});
                                               }});
    ShowCost(*priceLabel, price.gold);
    campaignBand->SetUp(price.campaign);
    const std::size_t affordable = FreeSlots(*equipment_, true).size();
    std::string words = affordable < wanted.size()
                            ? FormatText("You have enough for {0} of {1} slots now.\n", affordable, wanted.size())
                            : "";
    staysFreeLabel->text = words + WhatStaysFree(*equipment_, false);
}

bool UIRuneEasySetWindow::IsCampaignOver() {
    const bool isOver = UICampaignBand::TellEnd(campaignBand);
    if (isOver)
        Close();
    return isOver;
}
void UIRuneEasySetWindow::OnClickExclusionSpecialRuneToggle() {
    if (IsCampaignOver())
        return;
    Config::GetGameConfig().EasySetExclusionSpecialRune.SetValue(exclusionSpecialRuneToggle->IsOn());
    UpdateView();
}

void UIRuneEasySetWindow::OnClickPositiveButton() {
    if (IsCampaignOver())
        return;
    const Slots wanted = FreeSlots(*equipment_, false), affordable = FreeSlots(*equipment_, true);
    if (affordable.empty())
        return TellWhyNot();
    const Callback<> start(this, [this, affordable] {
        if (equipmentBoard_)
            equipmentBoard_->AutoEquipment(affordable);
        Close();
    });
    if (affordable.size() == wanted.size())
        return start();
    WindowManager::CreateAndOpen<UIRuneEasySetConfirmDialog>(
        [items = MaterialsOf(affordable), gold = PriceOf(*equipment_, affordable).gold, start](auto& dialog) {
            dialog.Setup(items, gold, start);
        });
}

const char* UIRuneEasySetWindow::WhyNone(const EquipmentInventoryInfo& piece) {
    const Slots wanted = FreeSlots(piece, false);
    const bool hasGold = HasGold(piece, wanted), hasItems = HasItems(wanted);
    return wanted.empty()         ? "DIC_EQUIP_RUNE_EASY_SET_TARGET_NOT_EXIST"
           : hasGold && !hasItems ? "DIC_EQUIP_RUNE_EASY_SET_RUNE_NOT_ENOUGH"
           : !hasGold && hasItems ? "DIC_EQUIP_RUNE_EASY_SET_GOLD_NOT_ENOUGH"
                                  : "DIC_EQUIP_RUNE_EASY_SET_MATERIAL_NOT_ENOUGH";
}
void UIRuneEasySetWindow::TellWhyNot() {
    const Slots wanted = FreeSlots(*equipment_, false);
    const bool leaves = wanted.empty() || !HasGold(*equipment_, wanted);
    CommonDialogManager::Open_Ok(TextOf(WhyNone(*equipment_)), {this, [this, leaves] {
                                                                    if (leaves)
                                                                        Close();
                                                                }});
}

// ---- UIRuneEasySetConfirmDialog

void UIRuneEasySetConfirmDialog::Setup(const std::vector<NorwendData::ItemCountData>& items, std::uint64_t gold,
                                       const Callback<>& okAction) {
    itemCountList->Setup(items);
    ShowCost(*priceLabel, gold);
    okAction_ = okAction;
}
void UIRuneEasySetConfirmDialog::OnClickPositiveButton() {
    Close();
    CallOnce(okAction_);
}
