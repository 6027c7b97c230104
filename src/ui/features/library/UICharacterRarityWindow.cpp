#include "UICharacterRarityWindow.h"

#include <map>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "masterdata/lookups/Characters.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/Enums.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterRarityCell);
COMPONENT(UICharacterRarityWindow);

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::CharacterTableHelper;

void UICharacterRarityCell::Setup(Character character) {
    character_ = character;
    icon->Setup(*character);
}

// By rarity, then by base code: what the player has opened of a character and its other styles.
static auto OpenedRarities(std::uint64_t libraryCode) {
    std::map<std::pair<std::int32_t, std::uint64_t>, UICharacterRarityWindow::Character> opened;
    const auto library = Norwend::Zoz::CharacterLibraryManager::GetInstance();
    for (const std::uint64_t code : CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(libraryCode)) {
        const auto style = library ? library->LibraryModel.GetCharacterLibrary(code) : nullptr;
        if (!style)
            continue;
        for (const auto& character : CharacterTableHelper::GetByBaseCharacterCodes(code))
            if (character->rarity >= 1 && character->rarity <= static_cast<std::int32_t>(style->OpenedRarity))
                opened.try_emplace({character->rarity, code}, character);
    }
    return opened;
}

void UICharacterRarityWindow::Setup(const Norwend::Models::CharacterLibraryModel::Entry& charaLibData,
                                    bool showCostume) {
    Clear();
    const std::uint64_t code = charaLibData->LibraryData->code;
    for (const auto& [rarity, character] : OpenedRarities(code)) {
        const auto copies = ItemInventoryModel::Get().GetCharactersFromBase(character->baseCharacterCode);
        const bool isForTrade =
            std::any_of(copies.begin(), copies.end(), [](const auto& copy) { return copy->IsTrade(); });
        if (isForTrade || !AddCell(character))
            return Close();
    }
    if (showCostume)
        SetCostumeCell(code);
    charaGrid->Reposition();
    charaScrollView->ResetPosition();
}

// False when nobody knows how the character looks: the player decides its gender when he gets it.
bool UICharacterRarityWindow::AddCell(Character character) {
    if (character->gender == NorwendData::GENDER::UNDECIDED) {
        const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode);
        if (!owned)
            return false;
        character = CharacterTableHelper::GetCharacterData(character->code, NorwendData::OrEmpty(owned->Data).gender);
    }
    auto& cell = raritySmallCharacterCellBase.Copy(charaGrid->GetObject());
    cell.OnTapCell = {this, [this](Character tapped) { OnTapCell.Raise(tapped); }};
    cell.Setup(character);
    cells_.emplace_back(cell.GetObject());
    return true;
}

void UICharacterRarityWindow::SetCostumeCell(std::uint64_t baseCharacterCode) {
    constexpr auto kCostume = Norwend::Network::mission_protocol::enum_item_code_token::costume;
    for (const auto& costume : Norwend::Zoz::CostumeTableHelper::GetDataListFromBaseCode(baseCharacterCode)) {
        if (!ItemInventoryModel::Get().IsPossenssion(kCostume, costume->flagIndex, costume->flagBitCount))
            continue;
        auto& icon = costumeIconBase.Copy(charaGrid->GetObject());
        icon.ShowRarity = true;
        icon.Setup(NorwendData::OrEmpty(costume->icon), costume->rarity);
        icon.onClick.Set(this, [this, costume] { OnTapCostumeCell.Raise(costume); });
        cells_.emplace_back(icon.GetObject());
    }
}

void UICharacterRarityWindow::Clear() {
    UIUtility::DeleteObjects(cells_);
}

void UICharacterRarityWindow::Close() {
    WindowBase::Close();
    ClearAction();
    OnTapCell.Clear();
    OnTapCostumeCell.Clear();
    Clear();
}
