/*
 * Fills a window with a cell for each character row it is given, followed on request by the
 * costumes the player owns, and passes taps on to whoever listens. Both Setup methods gather rows,
 * have undecided genders settled and hand the result to Show, which removes the former cells and
 * builds new ones. Character and costume cells share one list, so that Clear can delete them
 * together. Close drops the listeners too, and the Setup for a library entry may raise a tap
 * itself, so listeners have to be in place before that call.
 */
#include "UICharacterRarityWindow.h"

#include <algorithm>
#include <set>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/GENDER.h"
#include "masterdata/IconData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/lookups/Characters.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICharacterRarityCell);
COMPONENT(UICharacterRarityWindow);

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::CharacterTableHelper;
using Norwend::Zoz::Rows;

void UICharacterRarityCell::Setup(Character character) {
    character_ = character;
    MarkedPortrait::MarkLooks(*icon);
    icon->Setup(*character);
}

// What the player has opened of a character and its other styles.
static Rows<NorwendData::CharacterData> OpenedRarities(std::uint64_t libraryCode) {
    Rows<NorwendData::CharacterData> opened;
    // Without a manager, or without a library entry for a style, style stays null and that style
    // adds nothing.
    const auto library = Norwend::Zoz::CharacterLibraryManager::GetInstance();
    for (const std::uint64_t code : CharacterTableHelper::GetBaseCharacterCodeListByOriginalBaseCode(libraryCode)) {
        const auto style = library ? library->LibraryModel.GetCharacterLibrary(code) : nullptr;
        // OpenedRarity is an upper bound: with 3 opened, the rows of rarity 1, 2 and 3 are taken
        // and one of 4 is left out.
        for (const auto& character : CharacterTableHelper::GetRarities(code))
            if (style && character->rarity >= 1 && character->rarity <= static_cast<std::int32_t>(style->OpenedRarity))
                opened.push_back(character);
    }
    // Rarity counts first and the style's code breaks ties, so (3, 20) comes before (4, 10).
    // KeepPictures relies on this order.
    std::sort(opened.begin(), opened.end(), [](const auto& a, const auto& b) {
        return std::pair(a->rarity, a->baseCharacterCode) < std::pair(b->rarity, b->baseCharacterCode);
    });
    return opened;
}

// As the player has them, who decides the gender of some when he gets them. False when nobody knows it.
static bool DecideGenders(Rows<NorwendData::CharacterData>& characters) {
    // Taken by reference because rows are replaced in place. On false, some may already have been
    // replaced, so the list shouldn't be shown; both callers close instead. An empty list gives
    // true.
    for (auto& character : characters) {
        if (character->gender != NorwendData::GENDER::UNDECIDED)
            continue;
        const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode);
        if (!owned)
            return false;
        // The same code is looked up again with the gender of the owned copy, which gives the row
        // that fits the player.
        character = CharacterTableHelper::GetCharacterData(character->code, NorwendData::OrEmpty(owned->Data).gender);
    }
    return true;
}

// Each picture once, where the player chooses nothing else.
static void KeepPictures(Rows<NorwendData::CharacterData>& characters) {
    // Pairs of icon type and code already met. The first row with a picture stays, which after the
    // sorting in OpenedRarities is the one of lowest rarity.
    std::set<std::pair<std::uint32_t, std::uint32_t>> known;
    std::erase_if(characters, [&](const auto& character) {
        const auto& icon = NorwendData::OrEmpty(NorwendData::INorwendItemData(*character).Icon);
        return !known.emplace(icon.type, icon.code).second;
    });
}

void UICharacterRarityWindow::Setup(const Norwend::Models::CharacterLibraryModel::Entry& charaLibData,
                                    bool showCostume) {
    const std::uint64_t code = charaLibData->LibraryData->code;
    auto characters = OpenedRarities(code);
    // One copy up for trade, of any opened style, is enough to block the whole choice.
    const bool isForTrade = std::any_of(characters.begin(), characters.end(), [](const auto& character) {
        const auto copies = ItemInventoryModel::Get().GetCharactersFromBase(character->baseCharacterCode);
        return std::any_of(copies.begin(), copies.end(), [](const auto& copy) { return copy->IsTrade(); });
    });
    // Trade is tested first and skips the gender lookup. Only that case gets a message; an
    // undecided gender closes the window silently.
    if (isForTrade || !DecideGenders(characters)) {
        Close();
        if (isForTrade)
            CommonDialogManager::Open_Ok("Others can trade for this one now: take your offer back first.");
        return;
    }
    if (!showCostume)
        KeepPictures(characters);
    Show(characters, code, showCostume);
    // With a single picture left there is nothing to choose, so it counts as tapped at once. This
    // comes after Show, so the cells are already built when a listener reacts.
    if (!showCostume && characters.size() == 1)
        OnTapCell.Raise(Character(characters.front()));
}

// Works from the tables instead of the player's library: rows keep the order they are looked up
// in, equal pictures all stay, and a single row still waits for a tap.
void UICharacterRarityWindow::Setup(std::uint64_t baseCharacterCode,
                                    const std::optional<std::vector<std::uint32_t>>& showRarities, bool showCostume) {
    auto characters = CharacterTableHelper::GetRarities(baseCharacterCode);
    // No list means no filter, whereas an empty list removes every row.
    if (showRarities)
        std::erase_if(characters, [&](const auto& character) {
            return !Contains(*showRarities, static_cast<std::uint32_t>(character->rarity));
        });
    if (!DecideGenders(characters))
        return Close();
    Show(characters, baseCharacterCode, showCostume);
}

void UICharacterRarityWindow::Show(const Rows<NorwendData::CharacterData>& characters, std::uint64_t baseCharacterCode,
                                   bool showCostume) {
    // The window may be set up again while it still holds cells, which would otherwise stay in the
    // grid beside the new ones.
    Clear();
    for (const auto& character : characters)
        AddCell(character);
    if (showCostume)
        SetCostumeCell(baseCharacterCode);
    charaGrid->Reposition();
    charaScrollView->ResetPosition();
}

void UICharacterRarityWindow::AddCell(Character character) {
    auto& cell = raritySmallCharacterCellBase.Copy(charaGrid->GetObject());
    // The event is reached through this at the time of the tap, so a listener added after the cell
    // was built hears it as well.
    cell.OnTapCell = {this, [this](Character tapped) { OnTapCell.Raise(tapped); }};
    cell.Setup(character);
    cells_.emplace_back(cell.GetObject());
}

// Asks for the costumes of this one code only, not for those of the other styles that
// OpenedRarities gathers. Their icons are copied into the grid after the characters.
void UICharacterRarityWindow::SetCostumeCell(std::uint64_t baseCharacterCode) {
    constexpr auto kCostume = Norwend::Network::mission_protocol::enum_item_code_token::costume;
    for (const auto& costume : Norwend::Zoz::CostumeTableHelper::GetDataListFromBaseCode(baseCharacterCode)) {
        if (!ItemInventoryModel::Get().IsPossenssion(kCostume, costume->flagIndex, costume->flagBitCount))
            continue;
        auto& icon = costumeIconBase.Copy(charaGrid->GetObject());
        icon.ShowRarity = true;
        icon.Setup(NorwendData::OrEmpty(costume->icon), costume->rarity);
        // The costume is captured by value, since the loop's reference is gone by the time of the
        // tap.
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
    // A listener left here would also be called for the choice made at the next opening, by
    // whoever asked before.
    OnTapCell.Clear();
    OnTapCostumeCell.Clear();
    Clear();
}
