/*
 * Turns an owned item into one set of display values and draws its icon from them. ParameterOf
 * tries the item's possible types in turn and runs the matching Describe, which copies the master
 * data and then applies the state of the synthesis models: what can't be picked is disabled, and
 * selling is off meanwhile. A cell's Initialize keeps the item and its code for the click event.
 * The values are a snapshot, so they have to be asked for again when a synthesis mode, a lock or
 * the installed things change.
 */
#include "UIInventoryCellBase.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/features/synthesis/UIExEquipmentSynthesisWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Parameter = UIInventoryCellBase::CellParameter;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIInventoryCellBase);

void UIInventoryCellBase::Initialize(const ItemInfo& item, const CellParameter& parameter) {
    Item = item;
    // The code follows the data that is drawn and falls back to the item's own, then to 0. The
    // click event passes it on.
    ItemCode = parameter.Data ? parameter.Data.Code : item ? item->ItemCode : 0;
    if (parameter.Data)
        GetObject().name = NameOf(parameter.Data);  // a tile shows it nowhere, and scripts press by name
}

void UIInventoryCellBase::ShowNew(bool isNew) {
    isNew_ = isNew;
    if (newNotificationController)
        newNotificationController->SetText(isNew ? TextOf("DIC_CMN_NEW") : "");
}

// ---- What can be picked for a synthesis

namespace {

// Nothing: the player isn't picking anything.
std::optional<bool> IsPickable(std::uint64_t code, std::uint64_t groupId, std::int64_t rarity, bool isEquipment) {
    // The order of the checks matters. Selecting for Ex equipment compares the item's own code,
    // picking the first material compares its group, both against the same list; the general
    // synthesis mode comes last.
    const auto& synthesis = SynthesisModel::Get();
    if (isEquipment && UIExEquipmentSynthesisWindow::IsSelecting)
        return Contains(synthesis.EquipmentsRarityGroupId, code);
    if (synthesis.IsFirstMaterialCellSelecting)
        return Contains(synthesis.EquipmentsRarityGroupId, groupId);
    if (!synthesis.IsInventorySynthesisMode())
        return std::nullopt;
    // What is already chosen can't be chosen twice, and the limit is inclusive: with a limit of 3,
    // rarity 3 passes and 4 doesn't.
    return !Contains(synthesis.ItemSynthesisItemCodes, code) && groupId == synthesis.SynthesisGroupId &&
           rarity <= synthesis.ItemSynthesisLimitLevel;
}
void Disable(Parameter& parameter, std::optional<bool> isPickable) {
    // An empty answer leaves the parameter as it was. Either other answer also takes away selling,
    // so a Describe has to set isSellable before it calls this.
    if (isPickable) {
        parameter.Disabled = !*isPickable;
        parameter.isSellable = false;
    }
}

// ---- Each kind of thing

void Describe(Parameter& parameter, const EquipmentInventoryInfo& item) {
    if (!item.Data)
        return;
    parameter.Data = *item.Data;
    parameter.Count = item.Count;
    parameter.isSellable = item.Data->sellable;
    parameter.IsNotSynthesizable = !item.Data->Synthesizable();
    // While the Ex equipment window is selecting, a piece gets the merge button whether or not its
    // group has a conversion.
    parameter.isUseMergeItemButton = StackedItemConvertTableHelper::IsConvertableItem(item.Data->groupId) ||
                                     UIExEquipmentSynthesisWindow::IsSelecting;
    Disable(parameter, IsPickable(item.ItemCode, item.Data->groupId, item.Data->rarity, true));
}

void Describe(Parameter& parameter, const StackItemInventoryInfo& item) {
    if (!item.Data)
        return;
    const auto& data = *item.Data;
    parameter.Data = data;
    parameter.Count = item.Count;
    parameter.isSellable = data.sellable;
    parameter.isUseButton =
        data.category == NorwendData::StackItem::Category::Other && data.displayUseButtonToWarehouse;
    // A use button rules out a merge button, and the one group named by the game settings is left
    // out even if it converts.
    parameter.isUseMergeItemButton = !parameter.isUseButton &&
                                     StackedItemConvertTableHelper::IsConvertableItem(data.groupId) &&
                                     data.groupId != GameSettingsHelper::ExEquipmentPieceSynthesisItemGroupCode();
    // For the first item it is enough that it can be merged; otherwise IsPickable decides. The
    // first case always gives an answer, so nothing can be sold then.
    Disable(parameter, SynthesisModel::Get().IsChoosingFirstItem()
                           ? parameter.isUseMergeItemButton
                           : IsPickable(item.ItemCode, data.groupId, data.rarity, false));
}

void Describe(Parameter& parameter, const AccessoryInventoryInfo& item) {
    const auto data = item.Data();
    if (!data)
        return;
    parameter.Data = *data;
    parameter.Level = item.Level();
    parameter.isSellable = data->isSellable && !item.IsEquiped();
    parameter.isUseMergeItemButton = !item.IsEquiped();
    // Worn here means by a character the player owns. IsEquiped is asked separately for selling
    // and merging, and the lock of a favorite gives way to the wearer.
    const bool isWorn = ItemInventoryModel::Get().IsOwnedCharacter(item.EquippedCharacterSerial);
    parameter.OwnerSerial = isWorn ? item.EquippedCharacterSerial : 0;
    parameter.IsLock = item.favorite && !isWorn;

    const auto& synthesis = AccessorySynthesisModel::Get();
    // The accessory synthesis goes before the item synthesis. A material must be neither chosen
    // already, a favorite nor equipped, and its recycleSrcGroupID must match the source group.
    if (synthesis.IsSynthesisMode()) {
        const bool isChosen = std::any_of(synthesis.Materials.begin(), synthesis.Materials.end(),
                                          [&](const auto& material) { return material.second->IsSameAccessory(item); });
        Disable(parameter,
                !isChosen && !item.favorite && !item.IsEquiped() && data->recycleSrcGroupID == synthesis.SrcGroupID());
    } else if (const auto& items = SynthesisModel::Get(); items.IsChoosingFirstItem()) {
        // False means not pickable: an accessory can't be the first item, so here it is disabled.
        Disable(parameter, false);
    } else if (items.IsInventorySynthesisMode()) {
        Disable(parameter, !Contains(items.ItemSynthesisItemCodes, item.ItemCode) &&
                               data->rarity <= items.ItemSynthesisLimitLevel);
    }
}

void Describe(Parameter& parameter, const AnimaInventoryInfo& item) {
    // The first source found is used: AnimaData, then a stack item with the second code, then
    // Anima2Data. If there is none, Data stays empty.
    if (item.AnimaData)
        parameter.Data = *item.AnimaData;
    else if (const auto stack = StackedItemTableHelper::GetStackItem(item.Anima2Code()))  // as legends have
        parameter.Data = *stack;
    else if (item.Anima2Data)
        parameter.Data = *item.Anima2Data;
    parameter.Count = item.Count;
    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    const std::uint64_t destination = window ? window->DstItemCodeTemp() : 0;
    // With no synthesis window or no destination nothing is being picked, and the anima stays
    // enabled without a merge button.
    if (!destination)
        return;
    const auto type = window->UIType();
    const bool isConversion = type == NorwendData::ItemConvertData::eUIType::Convert;
    const std::uint64_t source = isConversion ? item.Anima2Code() : item.AnimaCode;
    parameter.isUseMergeItemButton = ItemConvertTableHelper::CanConvertItem(type, source, destination, item.Count);
    parameter.Disabled = !parameter.isUseMergeItemButton;
}

void Describe(Parameter& parameter, const NorwendPartsInventoryInfo& item) {
    if (!item.Data)
        return;
    const auto& data = *item.Data;
    const bool isInstalled = OwnedNorwend::NorwendPartsInstalledCheck(item);
    parameter.Data = data;
    parameter.Level = data.level;
    parameter.IsNorwendItem = true;
    parameter.IsEquip = item.IsEquip;
    parameter.IsEquipKVB = item.IsEquipKVB;
    parameter.IsLock = item.IsFavorite;
    parameter.isNew = !BadgeManager::ContainsCheckedNorwendPart(item.Serial);
    parameter.isSellable = data.sellable && !item.IsFavorite;
    // A part that is installed already has its place, so the limit doesn't hold it back.
    parameter.equipLimit = !isInstalled && !OwnedNorwend::CanEquipParts(item.ItemCode);
    constexpr std::uint32_t kNoMaterial = 1;
    const auto& synthesis = SynthesisModel::Get();
    const bool isPicking = synthesis.IsFirstMaterialCellSelecting || synthesis.IsInventorySynthesisMode();
    const bool isFree = data.optionFlag != kNoMaterial && !item.IsFavorite && !isInstalled &&
                        !OwnedNorwend::IsEquipmentPartsKVB(item.Serial);
    parameter.isUseMergeItemButton = isPicking && NorwendPartsConvertTableHelper::IsConvertableItem(data.groupId);
    // In this mode IsPickable always has an answer, so value_or merely unwraps it. When a first
    // material is picked outside it, a convertible group is enough. With neither, Disabled and
    // isSellable stay as set above.
    if (synthesis.IsInventorySynthesisMode())
        Disable(parameter, isFree && IsPickable(item.ItemCode, data.groupId, data.rarity, false).value_or(false));
    else if (isPicking)
        Disable(parameter, isFree && parameter.isUseMergeItemButton);
}

void Describe(Parameter& parameter, const OtherItemInventoryInfo& item) {
    parameter.Data = item.Data();
    parameter.Count = item.Count;
    if (item.ItemCodeToken() != Token::norwend_facilities)
        return;
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityList();
    parameter.IsNorwendItem = parameter.isUseButton = true;
    // Both are set together, for a facility that stands already. It is matched by serial, so
    // another one with the same code stays usable.
    parameter.Disabled = parameter.IsEquip = std::any_of(
        installed.begin(), installed.end(), [&](const auto& facility) { return facility.serial == item.Serial; });
}

template <class Info>  // a body or a cover
void DescribeUsed(Parameter& parameter, const Info& item) {
    if (item.Data)
        parameter.Data = *item.Data;
    parameter.IsNorwendItem = true;
    parameter.Disabled = parameter.IsEquip = item.IsEquip;
}
void Describe(Parameter& parameter, const NorwendBodyInventoryInfo& item) {
    DescribeUsed(parameter, item);
}
void Describe(Parameter& parameter, const NorwendCoverInventoryInfo& item) {
    DescribeUsed(parameter, item);
}

template <class... Infos>
void DescribeAny(Parameter& parameter, const ItemInventoryInfo& item) {
    // The fold stops at the first type that matches, so a type derived from another in the list
    // would have to stand before it. The overload of Describe follows from the type, so a new kind
    // needs both an overload and a place in ParameterOf's list. An item that matches none keeps
    // the defaults.
    const auto describe = [&](const auto* info) {
        if (info)
            Describe(parameter, *info);
        return info != nullptr;
    };
    (void)(describe(dynamic_cast<const Infos*>(&item)) || ...);
}

}  // namespace

Parameter UIInventoryCellBase::ParameterOf(const ItemInfo& item) {
    CellParameter parameter;
    if (item)
        DescribeAny<EquipmentInventoryInfo, StackItemInventoryInfo, AccessoryInventoryInfo, AnimaInventoryInfo,
                    NorwendPartsInventoryInfo, OtherItemInventoryInfo, NorwendBodyInventoryInfo,
                    NorwendCoverInventoryInfo>(parameter, *item);
    return parameter;
}

std::string UIInventoryCellBase::NameOf(const INorwendItemData& data) {
    return data.Name.Str() + (data.As<NorwendData::CharacterAnima2Data>() ? TextOf("DIC_CMN_ANIMA2_SUFFIX") : "");
}

void UIInventoryCellBase::ShowIcon(UIItemDataIcon& icon, const CellParameter& parameter) {
    const std::int32_t token = DataUtility::ToCodeToken(parameter.Data.Code);
    icon.ShowLockIcon = parameter.IsLock;
    icon.ShowEquipmentIcon = parameter.IsEquip;
    icon.ShowKVBEquipmentIcon = parameter.IsEquipKVB;
    icon.ShowEquipmentNotSynthesizableIcon = parameter.IsNotSynthesizable;

    std::optional<std::uint32_t> level = parameter.Level;
    // A facility's level comes from its table, not from the parameter, and is left out when there
    // is just one: level 2 with a maxLevel of 5 shows 2, a maxLevel of 1 shows none.
    if (token == Token::norwend_facilities) {
        const auto facility = NorwendFacilityTableHelper::GetItem(parameter.Data.Code);
        level = facility && facility->maxLevel != 1 ? std::optional<std::uint32_t>(facility->level) : std::nullopt;
    }
    icon.ShowLevel = level.has_value();
    if (level)
        icon.SetupWithLevel(parameter.Data, static_cast<int>(*level));
    else
        icon.Setup(parameter.Data);
    const auto wearer = ItemInventoryModel::Get().GetCharacterFromSerial(parameter.OwnerSerial);
    const auto person = wearer && wearer->Data ? PersonTableHelper::GetPersonData(wearer->Data->personCode) : nullptr;
    if (person && person->battleIcon)
        icon.CreateOwnerIcon(person->battleIcon->type, person->battleIcon->code);
}
