#include "UIAnimaConverterAnimaSelectWindow.h"

#include <algorithm>
#include <map>
#include <set>

#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UISpeciesCharacterList.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWarningMessageWindow.h"

COMPONENT(UIAnimaConverterAnimaCell);
COMPONENT(UIAnimaConverterAnimaSelectWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::CharacterData;

// ---- One place

void UIAnimaConverterAnimaCell::Setup(const CellContainer& container,
                                      const Callback<const Item&>& onSelectedCharacter) {
    item_ = container.animaInfo;
    onSelected_ = onSelectedCharacter;
    headerLabel->text = container.headerTitle;
    UIUtility::SetActive(content, static_cast<bool>(item_));
    UIUtility::SetActive(filter, !container.isNumOk);
    if (!item_)
        return;
    icon->SetupWithReceiveCount(item_, ItemInventoryModel::Get().GetAnimaCount(item_.Code));
    nameLabel->text = OrEmpty(CharacterTableHelper::GetCharacterDataByAnimaCode(item_.Code)).name.Str();
}
void UIAnimaConverterAnimaCell::OnClickCharacterCell() {
    if (item_)
        onSelected_(item_);
}
void UIAnimaConverterAnimaCell::OnClickFilter() {
    UIWarningMessageWindow::OpenWarningMessageWindow(TextOf("DIC_ANIMA_CONVERTER_ANIMA_SELECT_ANIMA_WARNING_MESSAGE"),
                                                     UIWarningMessageWindow::Type::Warning);
}

// ---- Who is offered

static constexpr std::int32_t SPIECES_THRESHOLD = 20;  // from here on they are beasts

static bool IsConvertibleToAnima(const CharacterData& row, bool isBefore) {
    enum UnconvertibleToAnimaType { Convertible, Unconvertible, MaterialOnly, TargetOnly };
    const std::uint32_t refused = isBefore ? TargetOnly : MaterialOnly;
    if (row.ungetable || row.isLegendCharacter || row.unconvertibleToAnima == Unconvertible ||
        row.unconvertibleToAnima == refused)
        return false;
    return row.isGetCharacter || OrEmpty(CharacterTableHelper::GetCharacterData(row.code + 1)).isGetCharacter;
}

// By species and base code, each character once.
static std::map<std::int32_t, std::map<std::uint64_t, Ptr<const CharacterData>>> CharactersOf(std::uint32_t rarity,
                                                                                              bool isBefore,
                                                                                              std::uint64_t excluded) {
    std::map<std::int32_t, std::map<std::uint64_t, Ptr<const CharacterData>>> characters;
    std::set<std::uint64_t> known{excluded};
    for (const auto& [code, row] : Tables().CharacterTable)
        if (known.insert(row->baseCharacterCode).second && row->species < SPIECES_THRESHOLD &&
            row->rarity == static_cast<std::int32_t>(rarity) && IsConvertibleToAnima(*row, isBefore))
            characters[row->species][row->baseCharacterCode] = row;
    return characters;
}

UIAnimaConverterAnimaSelectWindow::Owned UIAnimaConverterAnimaSelectWindow::MostOwned(std::uint32_t rarity) {
    Owned most;
    for (const auto& [species, characters] : CharactersOf(rarity, true, 0))
        for (const auto& [baseCode, row] : characters) {
            const auto count = ItemInventoryModel::Get().GetAnimaCount(ItemInventoryModel::GetAnimaCode(baseCode));
            if (count > most.count)
                most = {row->name.Str(), count};
        }
    return most;
}

void UIAnimaConverterAnimaSelectWindow::Setup(const OnSelected& onSetChara, std::uint32_t animaRarity,
                                              std::uint32_t animaCount, bool isBefore, std::uint64_t selectCode) {
    onSetCharacter_ = onSetChara;
    species_.clear();
    for (const auto& [species, characters] : CharactersOf(animaRarity, isBefore, selectCode)) {
        auto& group = species_.emplace_back(species, std::vector<Cell::CellContainer>()).second;
        for (const auto& [baseCode, row] : characters) {
            const std::uint64_t anima = ItemInventoryModel::GetAnimaCode(baseCode);
            const bool isEnough = !isBefore || ItemInventoryModel::Get().GetAnimaCount(anima) >= animaCount;
            group.push_back({ItemTableHelper::GetItemData(anima, true), isEnough});
        }
    }
    UIUtility::SetActive(noAnimaLabelObj, species_.empty());
    Arrange();
}
void UIAnimaConverterAnimaSelectWindow::Arrange() {
    columns_ = tableView->Columns();
    std::vector<Cell::CellContainer> places;
    for (const auto& [species, group] : species_)
        AddSpecies(places, columns_, species, group);
    rows_.Show(*tableView, cellTemplate, places, [this](Cell& cell, const Cell::CellContainer& place) {
        cell.Setup(place, {this, &UIAnimaConverterAnimaSelectWindow::OnSelectedCharacter});
    });
}
void UIAnimaConverterAnimaSelectWindow::OnSelectedCharacter(const Cell::Item& item) {
    const Cell::Item chosen = item;
    Close();
    CallOnce(onSetCharacter_, chosen);
}

void UIAnimaConverterAnimaSelectWindow::OnLateFrame() {
    if (tableView->Columns() != columns_)
        Arrange();
}
void UIAnimaConverterAnimaSelectWindow::OnShown() {
    CameraUtil::SetCameraEnableInteractive(false);
}
void UIAnimaConverterAnimaSelectWindow::OnHidden() {
    CameraUtil::SetCameraEnableInteractive(true);
}
