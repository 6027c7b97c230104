/*
 * Fills the collection's detail windows: each setup method turns what it gets, be it a record, a
 * code or a collection entry, into master data and hands that to Show or ShowWithPossession of the
 * common base. Where a lookup or a check of the kind fails, the method returns without touching
 * the window.
 */
#include "LibraryDetailWindows.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "protocol/Enums.h"

COMPONENT(UIEquipmentLibraryDetailWindow);
COMPONENT(UIMaterialLibraryDetailWindow);
COMPONENT(UICharacterLibraryDetailWindow);
COMPONENT(UIEquipmentSkillDetailWindow);

using Norwend::Zoz::CharacterTableHelper;
using Norwend::Zoz::DataUtility;
using Norwend::Zoz::ItemTableHelper;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIEquipmentLibraryDetailWindow::SetUp(Ptr<const NorwendData::ItemData> item, bool /*isFromWindowClose*/) {
    if (item)
        ShowWithPossession(*item);
}

void UIMaterialLibraryDetailWindow::SetUpByStackItemId(std::uint64_t code, bool /*isAcquirable*/,
                                                       bool /*isEnableBottomButton*/) {
    // A code without a stack item gives null, and the window then keeps what it showed.
    if (const auto item = ItemTableHelper::GetStackItem(code))
        ShowWithPossession(*item);
}
void UIMaterialLibraryDetailWindow::SetupByAnimaData(const INorwendItemData& item) {
    // The kind is read from the code itself, so an item of another kind is ignored even if the
    // caller mixes them up.
    if (DataUtility::ToCodeToken(item.Code) == Token::anima)
        ShowWithPossession(item);
}
void UIMaterialLibraryDetailWindow::SetupByAnima2Data(const INorwendItemData& item) {
    if (DataUtility::ToCodeToken(item.Code) == Token::anima2)
        ShowWithPossession(item);
}

void UICharacterLibraryDetailWindow::SetUp(const Norwend::Models::CharacterLibraryModel::Entry& entry, std::uint32_t) {
    // Shows the base form, whatever rarity the caller passes.
    if (const auto character = CharacterTableHelper::GetBaseCharacterData(entry->Data.LibraryCode))
        Show(*character);
}
void UICharacterLibraryDetailWindow::ToggleToTab(Tab) {
    NOT_BUILT("UICharacterLibraryDetailWindow::ToggleToTab");
}

void UIEquipmentSkillDetailWindow::SetUp(std::uint64_t itemCode) {
    Show(ItemTableHelper::GetItemData(itemCode));
}
