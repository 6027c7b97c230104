#include "UICharacterMultiSelectList.h"

#include <algorithm>

#include "CharacterSortButton.h"
#include "CharacterSortFilterWindow.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "models/character/AutoTrainingModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/CharacterSorting.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UICharacterCellLargeMulti);
COMPONENT(UICharacterMultiSelectList);

void UICharacterCellLargeMulti::SetSelectNumber(std::size_t number) {
    UIUtility::SetActive(selectedFrame, number > 0);
    itemDataIcon->SetupSelectNumber(static_cast<int>(number));
    itemDataIcon->ShowSelectNumber = number > 0;
}

static InventoryFilterModel::CharacterFilter& Filter() {
    return InventoryFilterModel::Get().Character;
}
static bool IsIn(const UICharacterMultiSelectList::Characters& list, const CharacterInventoryInfo& character) {
    return std::any_of(list.begin(), list.end(), [&](const auto& one) { return one->Serial == character.Serial; });
}

// ---- The list

void UICharacterMultiSelectList::Setup(Offer offer) {
    offer_ = std::move(offer);
    selectedCharaInfoList = offer_.forceSelectList;
    if (offer_.selectableNum && selectedCharaInfoList.size() > *offer_.selectableNum)
        selectedCharaInfoList.resize(*offer_.selectableNum);
    if (!offer_.forceSelectList.empty())
        Filter().ClearFilterOnly();  // all of them can be seen
    sortButton->Initialize();
    ShowFilter();
    ResetTable(true);
    onTapCallBack(selectedCharaInfoList);
}

void UICharacterMultiSelectList::ResetTable(bool reposition) {
    auto shown =
        CharacterSorting::SortedCharacterInventoryInfoDic(sortButton->SortKey(offer_.sortType), true, offer_.sortType);
    std::erase_if(shown, [this](const auto& character) { return !IsIn(offer_.characters, *character); });
    std::stable_partition(shown.begin(), shown.end(),
                          [this](const auto& character) { return IsIn(offer_.forceSelectList, *character); });
    const auto draw = [this](UICharacterCellLarge& cell, const Shared<Character>& character) {
        SetUpCell(cell, character);
        cell.CountEveryTap();  // many are chosen, and have numbers
        ShowNumber(cell, NumberOf(*character));
    };
    rows_.Show(*carouselTableView, cellTemplate, shown, draw, reposition);
    onListed(shown.size());
}
void UICharacterMultiSelectList::ShowNumber(UICharacterCellLarge& cell, std::size_t number) {
    cell.GetObject().Get<UICharacterCellLargeMulti>().SetSelectNumber(number);
}
void UICharacterMultiSelectList::SetUpCell(UICharacterCellLarge& cell, const Shared<Character>& character) {
    const bool isInTeam = BattleFormationModel::IsInTeam(character->Serial);
    cell.Setup(character, isInTeam,
               {.scroll = scrollView.Get(), .onTap = {this, &UICharacterMultiSelectList::OnTapCell}});
    cell.SetupDisabledMask(IsDisabled(*character));
    const bool isRelease = offer_.sortType == InventorySortType::MonsterDischarge;
    const bool isServant = character->Serial == UserInfoModel::Get().FieldDisplayServantSerial;
    cell.SetupInBattlePartyObject(isRelease && isInTeam);
    cell.SetupSelectedServantObject(isRelease && !isInTeam && isServant);
    cell.SetTrainingIcon(offer_.isOnlyFree &&
                         AutoTrainingModel::Get().IsCharacterInTrainingProgress(character->Serial));
    cell.UpdateIconShowStatus(Filter().IconDisp);
}

// ---- Choosing

std::size_t UICharacterMultiSelectList::NumberOf(const Character& character) const {
    for (std::size_t i = 0; i < selectedCharaInfoList.size(); ++i)
        if (selectedCharaInfoList[i]->Serial == character.Serial)
            return i + 1;
    return 0;
}

bool UICharacterMultiSelectList::IsDisabled(const Character& character) const {
    return offer_.isOnlyFree &&
           (character.IsFavorite() || character.IsWarDefense() || character.IsArenaDefense() || character.IsTrade() ||
            !NorwendData::OrEmpty(character.Data).discharge || character.IsSelectedFieldAvatar() ||
            character.IsSelectedFieldServant() || BattleFormationModel::IsInTeam(character.Serial) ||
            AutoTrainingModel::Get().IsCharacterInTrainingProgress(character.Serial));
}

void UICharacterMultiSelectList::OnTapCell(UICharacterCellBase& tapped) {
    const auto character = tapped.characterInfo;
    if (!character || IsDisabled(*character))
        return;
    if (const std::size_t number = NumberOf(*character))
        selectedCharaInfoList.erase(selectedCharaInfoList.begin() + static_cast<std::ptrdiff_t>(number - 1));
    else if (!offer_.selectableNum || selectedCharaInfoList.size() < *offer_.selectableNum)
        selectedCharaInfoList.push_back(character);
    else
        return;
    for (auto* object : rows_.Cells())
        if (auto& cell = object->Get<UICharacterCellLarge>(); cell.characterInfo)
            ShowNumber(cell, NumberOf(*cell.characterInfo));
    onTapCallBack(selectedCharaInfoList);
}

// ---- Order and filter

void UICharacterMultiSelectList::OnSortButtonChange() {
    sortButton->OnChange();
    ResetTable(true);
}
void UICharacterMultiSelectList::OnChangeSortOrder() {
    const bool before = sortButton->IsDesc();
    sortButton->OnChangeSortOrder();
    if (sortButton->IsDesc() != before)
        ResetTable(true);
}

void UICharacterMultiSelectList::OnClickOpenFilterWindow() {
    const Func<int> count(this, [this] {
        const auto passing =
            CharacterSorting::SortedCharacterInventoryInfoDic(InventorySortKey::Default, true, offer_.sortType);
        return static_cast<int>(std::count_if(passing.begin(), passing.end(), [this](const auto& character) {
            return IsIn(offer_.characters, *character);
        }));
    });
    const auto setUp = [this, count](CharacterSortFilterWindow& window) {
        window.SetUp(Filter(), count, {});
        window.ActionOnClose = {this, &UICharacterMultiSelectList::OnFilterClosed};
    };
    WindowManager::CreateAndOpen<CharacterSortFilterWindow>({this, setUp});
}
void UICharacterMultiSelectList::OnFilterClosed(WindowBase&) {
    if (std::exchange(Filter().IsChange, false))
        ResetTable(true);
    ShowFilter();
}
void UICharacterMultiSelectList::ShowFilter() {
    filterButton->UpdateButtonView(Filter().IsFiltering());
}
