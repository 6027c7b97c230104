#include "UIInventorySelectCharacterWindow.h"

#include <algorithm>

#include "CharacterSortButton.h"
#include "CharacterSortFilterWindow.h"
#include "UICharacterStats.h"
#include "WhoLeaves.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/CharacterSorting.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIInventorySelectCharacterWindow);
COMPONENT(UILegendaryCharacterListWindow);

// ---- Opening

void UIInventorySelectCharacterWindow::Setup(const OnSelect& onSelectCharacter, const Test& disableMask,
                                             const Test& order, const Test& contains, InventorySortType type) {
    sortButton->Initialize();
    onSelectCharacter_ = onSelectCharacter;
    onDisableMask = disableMask;
    sortOrderByAsc_ = order;
    onContains = contains;
    sortType = type;
    characters.clear();  // of the last choice
    Select(nullptr);
    ShowCharacters();
}
void UIInventorySelectCharacterWindow::SetupStatusArea(const OnSelect& onSelectCharacter, const Test& disableMask,
                                                       const Test& sortOrderByAsc) {
    Setup(onSelectCharacter, disableMask, sortOrderByAsc, {}, InventorySortType::Default);
}
void UIInventorySelectCharacterWindow::SetupEventTrade(const OnSelect& onSelectCharacter, const Test& disableMask,
                                                       const Test& sortOrderByAsc) {
    Setup(onSelectCharacter, disableMask, sortOrderByAsc,
          {this, [](const Character& character) { return character.IsMonster; }}, InventorySortType::EventTrade);
}
void UIInventorySelectCharacterWindow::SetWindowTitle(const std::string& title) {
    titleLabel->text = title;
}

void UIInventorySelectCharacterWindow::Opened() {
    WindowBase::Opened();
    RefreshTable();
    Select(FirstChoice());
    ShowCharacters();  // with the frame on him
    filterButton->UpdateButtonView(InventoryFilterModel::Get().Character.IsFiltering());
}

// ---- The list

void UIInventorySelectCharacterWindow::RefreshTable() {
    rows_.StartOver();
    characters = CharacterSorting::SortedCharacterInventoryInfoDic(sortButton->SortKey(sortType), true, sortType);
    if (onContains)
        std::erase_if(characters, [this](const auto& character) { return !onContains(*character); });
    if (sortOrderByAsc_)
        std::stable_partition(characters.begin(), characters.end(),
                              [this](const auto& character) { return !sortOrderByAsc_(*character); });
    ShowCharacters();
}
void UIInventorySelectCharacterWindow::ShowCharacters() {
    rows_.Show(*tableView, cellPrefab, characters, std::bind_front(&UIInventorySelectCharacterWindow::ShowCell, this));
}

void UIInventorySelectCharacterWindow::ShowCell(UICharacterCellLarge& cell, const Shared<Character>& character) {
    constexpr int kToggleGroup = 10;
    cell.Setup(character, BattleFormationModel::IsInTeam(character->Serial),
               {.isSelected = character == selectedCharacterInfo,
                .scroll = scrollView.Get(),
                .toggleGroup = kToggleGroup,
                .onTap = {this, &UIInventorySelectCharacterWindow::OnTapCell}});
    cell.UpdateIconShowStatus(InventoryFilterModel::Get().Character.IconDisp);
    cell.SetupDisabledMask(onDisableMask(*character));
    const std::string text = FrontTextOf(*character);
    cell.SetupFrontLabel(!text.empty(), text);
}
std::string UIInventorySelectCharacterWindow::FrontTextOf(const Character& character) const {
    return BattleFormationModel::IsInTeam(character.Serial) ? TextOf("DIC_CMN_USE") : "";
}

Shared<UIInventorySelectCharacterWindow::Character> UIInventorySelectCharacterWindow::FirstChoice() const {
    if (sortType == InventorySortType::EventTrade)
        if (const auto leaving = WhoLeaves(characters, [this](const Character& one) { return CanChoose(one); }))
            return leaving;
    return characters.empty() ? nullptr : characters.front();
}
void UIInventorySelectCharacterWindow::Select(const Shared<Character>& character) {
    selectedCharacterInfo = character;
    UIUtility::SetActive(rightUIRoot, static_cast<bool>(character));
    WhyGrey::EnableButton(selectButton, character && CanChoose(*character), "DIC_WHY_NOT_THIS_ONE");
    if (character)
        ShowCharacter(character);
}
void UIInventorySelectCharacterWindow::ShowCharacter(const Shared<Character>& character) {
    statusView->SetUpForOthers(character, UICharacterStats::AbilityCharacterType::PartyCharacter);
}

void UIInventorySelectCharacterWindow::OnClickSelectedCharacter() {
    if (selectedCharacterInfo)
        onSelectCharacter_(selectedCharacterInfo);
}

// ---- Order and filter

void UIInventorySelectCharacterWindow::OnSortButtonChange() {
    sortButton->OnChange();
    RefreshTable();
}
void UIInventorySelectCharacterWindow::OnChangeSortOrder() {
    const bool before = sortButton->IsDesc();
    sortButton->OnChangeSortOrder();
    if (sortButton->IsDesc() != before)
        RefreshTable();
}
void UIInventorySelectCharacterWindow::OnClickOpenFilterWindow() {
    const auto setUp = [this](CharacterSortFilterWindow& window) {
        window.SetUp();
        window.ActionOnClose = {this, &UIInventorySelectCharacterWindow::OnFilterClosed};
    };
    WindowManager::CreateAndOpen<CharacterSortFilterWindow>({this, setUp});
}
void UIInventorySelectCharacterWindow::OnFilterClosed(WindowBase&) {
    auto& filter = InventoryFilterModel::Get().Character;
    if (std::exchange(filter.IsChange, false) && IsOpen())
        RefreshTable();
    filterButton->UpdateButtonView(filter.IsFiltering());
}

// ---- Legendary heroes

void UILegendaryCharacterListWindow::SetupLegendaryHeros(
    const Callback<const NorwendData::CharacterData&>& onClickIconAction) {
    const auto draw = [&](UICharacterCellLarge& cell, const auto& hero) {
        cell.SetUp(*hero, {this, [hero, onClickIconAction](UICharacterCellBase&) { onClickIconAction(*hero); }});
        cell.nameLabel->text = hero->name.Str();
        for (const ObjectOrNull icon : {ObjectOrNull(cell.elementIcon), ObjectOrNull(cell.roleIcon)})
            UIUtility::SetActive(icon, false);
    };
    heroes_.Show(table, cellPrefab, CharacterTableHelper::GetLegendaryHeros(), draw);
}

static const FeatureGallery::Row kLegends{
    "Legendary heroes", [] {
        WindowManager::CreateAndOpen<UILegendaryCharacterListWindow>(
            [](UILegendaryCharacterListWindow& window) { window.SetupLegendaryHeros({}); });
    }};
static const FeatureGallery::Row kChoice{
    "Choose a hero", [] {
        WindowManager::PerformedToCreateAndWindow<UIInventorySelectCharacterWindow>(
            [](UIInventorySelectCharacterWindow& window) {
                window.SetupStatusArea({}, {}, {});
                window.Open();
            });
    }};
