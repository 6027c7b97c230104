/*
 * Lists the evolution steps of a character, one cell per rarity, with the materials each step
 * costs and a button for its mutations. SetUp walks the rarities of a base code and gives each
 * cell its character together with the one before it, because the cost of a step is stored with
 * the character that evolves. Cells are created anew on each SetUp and deleted on Close.
 */
#include "UIEvolutionInfomation.h"

#include "UICharacterSelectIconWindow.h"
#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/MutationTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/character/UICharacterCellBase.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEvolutionInfoCell);
COMPONENT(UIEvolutionInfomation);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using NorwendData::CharacterData;

// ---- A step

void UIEvolutionInfoCell::SetUp(const CharacterData& character, Ptr<const CharacterData> before) {
    // Keeps a pointer, not a copy: the character data must outlive the cell, as a tap on the
    // mutation button reads it again.
    character_ = &character;
    UIUtility::SetActive(mutationButton, MutationTableHelper::IsMutaionable(character.code));
    characterCell->IsCollectByLibrary = true;
    characterCell->itemDataIcon->ShowLevel = false;
    MarkedPortrait::MarkLooks(*characterCell->itemDataIcon);
    characterCell->SetUp(character, {});
    characterCell->SetButtonActive(false);
    // The price of reaching this step is found in the predecessor's evolution data: the cell for
    // rarity 3 shows what rarity 2 pays. The first step has no predecessor and passes 0.
    SetMaterialCell(before ? OrEmpty(before->evolution).evolutionCostCode : 0);
}

// Money is no material.
void UIEvolutionInfoCell::SetMaterialCell(std::uint32_t costCode) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    // Counts the cells filled so far, so skipped costs leave no gaps: gold, A, B puts A in cell 0
    // and B in cell 1.
    std::size_t used = 0;
    for (const auto& cost : EvolutionCostTableHelper::GetEvolutionCostItems(costCode)) {
        // The second test keeps the index below in range; materials beyond the last cell are not
        // shown.
        if (DataUtility::ToCodeToken(cost.itemCode) == Token::gold || used == cells.size())
            continue;
        const auto owned = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(cost.itemCode));
        auto& cell = cells[used++];
        const auto item = ItemTableHelper::GetItemData(cost.itemCode, true);
        cell.GetObject().SetActive(true);
        cell.Setup(item, cost.count, owned, false);
        cell.itemIcon->onClick.Set(&cell, [item] { ItemDetails::OpenAsReward(item); });
    }
    // Switches off the cells left over, which could otherwise still show materials from an earlier
    // call.
    while (used < cells.size())
        cells[used++].GetObject().SetActive(false);
}

void UIEvolutionInfoCell::OnTapMutationButton() {
    Rows<CharacterData> characters;
    for (const auto& mutation : MutationTableHelper::GetMutationList(character_->code))
        if (const auto character = CharacterTableHelper::GetCharacterData(mutation->destinationCode))
            characters.push_back(character);
    const std::string title = FormatText(TextOf("DIC_MUTATION_WINDOW_TITLE"), ItemInventoryModel::NameOf(*character_));
    WindowManager::CreateAndOpen<UICharacterSelectIconWindow>(
        [=](UICharacterSelectIconWindow& window) { window.Setup(title, characters); });
}

// ---- The window

void UIEvolutionInfomation::SetUp(std::uint64_t baseCode) {
    // Clears the previous steps first, so calling SetUp again does not append to them.
    UIUtility::DeleteObjects(cells_);
    Ptr<const CharacterData> before;
    // Relies on the order of GetRarities, since each row is treated as the successor of the one
    // shown before it.
    for (const auto& character : CharacterTableHelper::GetRarities(baseCode)) {
        if (character->rarity < 1)
            continue;
        // The first row shown names the window. Later ones appear only if their predecessor
        // evolves into something: if rarity 2 has no evolution target, the list ends there even
        // when a rarity 3 row exists.
        if (!before)
            headerLabel->text =
                ItemInventoryModel::NameOf(*character) + "  " + TextOf("DIC_CHARACTER_MENU_ATTRIBUTE_EVOLUTION_INFO");
        else if (!OrEmpty(before->evolution).characterCode)
            break;
        auto& cell = *UIUtility::Instantiate(table, tableCell);
        cell.SetUp(*character, before);
        cells_.emplace_back(cell);
        before = character;
    }
    // Waits a frame, so the scroll position is reset after the new cells have been added.
    ComponentExtensions::DelayNextFrame(*this, {this, [this] { scrollView->ResetPosition(); }});
}

void UIEvolutionInfomation::Close() {
    UIUtility::DeleteObjects(cells_);
    WindowBase::Close();
}
