/*
 * Answers what an inventory item allows and opens the window that goes with it. CanMerge and
 * IsAcceptedQuest only read the item and the models. OpenStackItem chooses a window by category
 * and leaves materials to OpenInfo; Merge hands an anima to a synthesis window that is waiting for
 * one, or else opens synthesis for the item. Nothing is stored here, so the same call can turn out
 * differently as facilities, quests and open windows change.
 */
#include "InventoryActions.h"

#include "UIConsumableItemDetail.h"
#include "UIInventoryCellBase.h"
#include "UIInventoryItemInfo.h"
#include "UIInventoryWindowBase.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Items.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/quest/QuestModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

bool InventoryActions::CanMerge(const INorwendItemData& item) {
    const auto stack = item.As<NorwendData::StackItem>();
    const auto factory = NorwendFacilityInstallModel::Get().AccessoryFactoryLevel();
    switch (DataUtility::ToCodeToken(item.Code)) {
        case Token::equipment:
            return SynthesisModel::ValidateEuipmentSynthesisFacilityFunction(item, false);
        case Token::accessory:
            // A factory of level 3 takes rarities up to 3, and without a factory there is no
            // merging. Both sides are compared as 64-bit numbers.
            return factory && std::int64_t{*factory} >= item.Rarity;
        case Token::norwend_parts: {
            // The token doesn't prove the type of the data, so the cast is checked before use.
            const auto part = item.As<NorwendData::NorwendPartsData>();
            return part && SynthesisModel::ValidateNorwendPartsSynthesisFacilityFunction(*part, false);
        }
        case Token::anima:
        case Token::anima2:
            return SynthesisModel::ValidateAnimaSynthesisFacilityFunction(false);
        default:
            if (!stack)
                return false;
            // A stacked item whose group converts into existing items follows the rules for
            // equipment; if the lookup comes back empty, those for items apply.
            return ItemTableHelper::GetItemByGroupId(StackedItemConvertTableHelper::GetOutgoingId(stack->groupId))
                           .empty()
                       ? SynthesisModel::ValidateItemSynthesisFacilityFunction(*stack, false, false)
                       : SynthesisModel::ValidateEuipmentSynthesisFacilityFunction(item, false);
    }
}

bool InventoryActions::IsAcceptedQuest(const NorwendData::StackItem& item) {
    using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;
    // The effect type is tested first, because effectParam is read as a quest id only for
    // quest_order.
    return item.effectType == Effect::quest_order &&
           QuestModel::Get().IsQuestAccepted(static_cast<std::uint32_t>(item.effectParam));
}

void InventoryActions::OpenInfo(const ItemInfo& item, bool isUsable) {
    // From a stack of 20, a usable item is shown with 1 and another with 20; an item without a
    // count is shown with 1.
    const auto count = isUsable ? 1 : UIInventoryCellBase::ParameterOf(item).Count.value_or(1);
    WindowManager::CreateAndOpen<UIInventoryItemInfo>([=](UIInventoryItemInfo& window) { window.SetUp(item, count); });
}

void InventoryActions::OpenStackItem(const Shared<StackItemInventoryInfo>& item, const Callback<>& onUse) {
    using Category = NorwendData::StackItem::Category;
    using Window = UIConsumableItemDetail;
    if (!item || !item->Data)
        return;
    // A category named in neither branch opens nothing.
    if (item->Data->category == Category::Material || item->Data->category == Category::Evolution)
        OpenInfo(item, false);
    else if (item->Data->category == Category::Other)
        WindowManager::CreateAndOpen<Window>([=](Window& window) {
            // `item` and `onUse` belong to the caller; the lambda holds copies, so it doesn't
            // depend on them when the window is set up.
            window.SetItem(item);
            window.OnItemUse = onUse;
        });
}

void InventoryActions::Merge(const ItemInfo& item) {
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    const auto anima = std::dynamic_pointer_cast<AnimaInventoryInfo>(item);
    // Takes an open synthesis window with DstItemCodeTemp set and an item that really is an anima.
    // If one of these fails, a synthesis window is opened below.
    if (window && window->DstItemCodeTemp() && anima) {
        const bool isConversion = window->UIType() == NorwendData::ItemConvertData::eUIType::Convert;
        // A conversion works with the anima's second code, other modes with its first.
        window->UpdateResultItem(isConversion ? anima->Anima2Code() : anima->AnimaCode);
        if (inventory)
            inventory->Leave();
        return;
    }
    SynthesisModel::OpenSynthesisWindow(UIInventoryCellBase::ParameterOf(item).Data,
                                        inventory ? inventory->ThisWindowIndex : std::nullopt, item->Serial);
}
