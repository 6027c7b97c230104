/*
 * Shows stacked items in the detail panel and decides which actions each one offers. Initialize
 * lets the base class store the item and fill the common parts, then adds rarity, story and
 * sources and sets up the buttons from the item's master data. While materials are picked for a
 * synthesis, most of the buttons are hidden. The click handlers read the stored item again and
 * hand it to the inventory, synthesis or smithing code.
 */
#include "UIMaterialDetailPanel.h"

#include "InventoryActions.h"
#include "UIInventoryWindowBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Library.h"
#include "models/UITextAnalysis.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/guild/UIGuildRequestButton.h"
#include "ui/features/library/UIItemSources.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMaterialDetailPanel);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

bool UIMaterialDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const StackItemInventoryInfo*>(&item) != nullptr;
}
// Only for items that Shows accepts: the cast to a reference throws std::bad_cast for another
// kind. The item must have been stored before.
const StackItemInventoryInfo& UIMaterialDetailPanel::Stack() const {
    return dynamic_cast<const StackItemInventoryInfo&>(*itemInfo_);
}

void UIMaterialDetailPanel::Initialize(const ItemInfo& item) {
    // Has to come first: Stack reads the item that is stored here, and the story below replaces
    // the description that is set here.
    UIItemDetailPanel::Initialize(item);
    const auto data = Stack().Data;
    if (!data)
        return;
    rarityStars->SetRarity(static_cast<int>(data->rarity));
    const auto entry = LibraryTableHelper::GetByItemCode(data->id);
    // Without a library entry or an introduction, the item's own description stays.
    if (const auto introduction = entry ? Tables().IntroductionTable.Find(entry->code) : nullptr)
        itemDescription->text = UITextAnalysis::Analysis(introduction->story.Str());
    sources->SetUp(*data, false);
    SetUpButtons(*data);
}

void UIMaterialDetailPanel::SetUpButtons(const NorwendData::StackItem& data) {
    const bool isPicking = UIInventoryWindowBase::IsPicking();
    const bool isUsable =
        !isPicking && data.category == NorwendData::StackItem::Category::Other && data.displayUseButtonToWarehouse;
    UIUtility::SetActive(useItemButton, isUsable);
    // An item whose quest is already accepted keeps its button in view, but disabled and with this
    // text key as the reason.
    WhyGrey::EnableButton(useItemButton, !InventoryActions::IsAcceptedQuest(data), "DIC_WHY_QUEST_TAKEN");
    // Two conditions: the group can be converted, and the group it converts into has no reinforce
    // data. A convertible group whose result has such data gets no merge button.
    const bool canMerge = StackedItemConvertTableHelper::IsConvertableItem(data.groupId) &&
                          !StackedItemReinforceTableHeler::GetStackedItemReinforceDataByGroupId(
                              StackedItemConvertTableHelper::GetOutgoingId(data.groupId));
    ShowButton(*mergeItemButton, canMerge, canMerge && InventoryActions::CanMerge(data));
    // The facility check is an argument, so it runs even when the button stays hidden.
    ShowButton(*generateItemButton, !isPicking && data.mixFacility != 0,
               SynthesisModel::ValidateItemSynthesisFacilityFunction(data, true, false));
    ShowButton(*equipmentSmithingButton,
               !isPicking && !EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(
                                  static_cast<std::uint64_t>(data.materialType))
                                  .empty(),
               EquipSmithingModel::Get().ValidateFacilityFunction(false));
    requestItemButton->SetUp(data);
    // After SetUp, so that the button is hidden while picking, whatever SetUp made of it.
    if (isPicking)
        UIUtility::SetActive(requestItemButton, false);
    UIUtility::SetActive(sellButton, data.sellable && !isPicking);
}

void UIMaterialDetailPanel::OnClickUseItem() {
    InventoryActions::OpenStackItem(std::dynamic_pointer_cast<StackItemInventoryInfo>(itemInfo_));
}
void UIMaterialDetailPanel::OnClickGenerateItem() {
    SynthesisModel::OpenItemSynthesisWindowFromGenerate(Stack(), WindowIndex::AdvancedInventoryWindow);
}
void UIMaterialDetailPanel::OnClickEquipmentSmithing() {
    if (const auto data = Stack().Data)
        EquipSmithingModel::Get().OpenEquipSmithingWindowFromMaterialDetail(*data);
}
