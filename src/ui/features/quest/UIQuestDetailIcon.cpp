/*
 * Shows an item on an icon and opens its details on a click. Setters with an item go through Show,
 * which remembers it for the click and clears the count flags before the icon is filled.
 */
#include "UIQuestDetailIcon.h"

#include "engine/ComponentType.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIQuestDetailIcon);
COMPONENT(UIQuestExtendRewardIcon);

void UIQuestDetailIcon::Show(const NorwendData::INorwendItemData& data) {
    itemData_ = data;
    icon->ShowReceiveCount = icon->ShowPossessionCount = false;  // of what it has shown before
}

void UIQuestDetailIcon::Setup(const NorwendData::INorwendItemData& data, std::uint32_t count, bool isReceive) {
    // Stored even when empty, so a click on a cleared icon opens nothing.
    itemData_ = data;
    if (!data)
        return icon->Clear();
    Show(data);
    const auto costume =
        DataUtility::ToCodeToken(data.Code) == Token::costume ? CostumeTableHelper::GetData(data.Code) : nullptr;
    // A costume shows its rarity and no count; one without a row in the table is treated like
    // other items.
    if (costume) {
        icon->ShowRarity = true;
        icon->Setup(*data.Icon, static_cast<int>(costume->rarity));
    } else if (isReceive) {
        icon->SetupWithReceiveCount(data, count);
    } else {
        icon->SetupWithPossessionCount(data, count);
    }
}
void UIQuestDetailIcon::Set(std::uint64_t itemCode) {
    Show(ItemTableHelper::GetItemData(itemCode, true));
    icon->Setup(itemData_);
}
void UIQuestDetailIcon::OnClickRewardIcon() {
    if (!itemData_)
        return;
    // Raised before the details open, so that listeners hear of it first.
    icon->OnOpenDetailWindowAction.Raise();
    ItemDetails::OpenAsReward(itemData_);
}

void UIQuestExtendRewardIcon::Set(const NorwendData::INorwendItemData& data, std::uint32_t count) {
    // Has to come first, as it switches off the counts that the next call brings.
    Show(data);
    icon->SetupWithReceiveCount(data, count);
}
