#include "UIUserInformationCharacterWindow.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/field_player_information_struct.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/character/CharacterSortButton.h"
#include "ui/features/character/CharacterSortFilterWindow.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::OrEmpty;
using Norwend::Zoz::TextOf;

COMPONENT(UIUserInformationCharacterWindow);

static auto& Filter() {
    return FriendModel::Get().characterFilter;
}

void UIUserInformationCharacterWindow::SetInfo(
    const Norwend::Network::mission_protocol::field_player_information_struct& player) {
    MarkedPortrait::Mark(*this, player.account_id);
    characters_.clear();
    for (const auto& record : player.characters_info) {
        characters_.push_back(Shared<Character>::Make(record));
        characters_.back()->IsLibrary = player.account_id != UserInfoModel::Get().AccountId;
    }
    characterSortButton->Initialize();
    ShowList(nullptr);
}

// ---- The list

// A filter that nobody passes is none.
void UIUserInformationCharacterWindow::ShowList(const Shared<Character>& active) {
    const auto sort = [this] {
        return CharacterSorting::GetSortedCharacters(characters_, characterSortButton->SortKey({}), &Filter(), false);
    };
    auto sorted = sort();
    if (sorted.empty()) {
        Filter().ClearFilterOnly();
        sorted = sort();
    }
    const bool isThere = Contains(sorted, active);
    SetDisplayCharacter(isThere ? active : sorted.empty() ? nullptr : sorted.front());
    rows_.Show(*smallCelltableView, smallCharacterCellBase, sorted, std::bind_front(&Me::ShowCell, this), true);
    filterButton->UpdateButtonView(Filter().IsFiltering());
}

void UIUserInformationCharacterWindow::ShowCell(UICharacterCellSmall& cell, const Shared<Character>& character) {
    constexpr int kToggleGroup = 4;
    cell.Setup(character, false,
               {.isSelected = character == activeCharacterInfo,
                .scroll = characterThumbnailScroll.Get(),
                .toggleGroup = kToggleGroup,
                .onTap = {this, &Me::OnTapCell},
                .isReplay = true});
    cell.UpdateIconShowStatus(Filter().IconDisp);
}

// ---- The chosen one

void UIUserInformationCharacterWindow::SetDisplayCharacter(const Shared<Character>& character) {
    activeCharacterInfo = character;
    UIUtility::SetActive(characterStats, static_cast<bool>(character));
    UIUtility::SetActive(avatarDisplay, static_cast<bool>(character));
    characterNameLabel->text = character ? character->Name : "";
    rarityStarsTable->SetRarity(character ? OrEmpty(character->Data).rarity : 0);
    const std::string actor = character ? OrEmpty(OrEmpty(character->Data).personData).cvName.Str() : "";
    cvLabel->text = actor.empty() ? "" : FormatText(TextOf("DIC_CMN_CV_FORMAT"), actor);
    if (!character)
        return;
    BuildAvatar(*character);
    characterStats->SetUpForOthers(character, UICharacterStats::AbilityCharacterType::LibraryCharacter);
}

void UIUserInformationCharacterWindow::BuildAvatar(const Character& character) {
    const UIAvatarModel model{.Index = 1,
                              .CharacterCode = character.ItemCode,
                              .Avatar = character.Avatars,
                              .Weapons = character.EquipmentIds};
    const auto& built = avatarDisplay->BuildedAvatarModel;
    if (!character.Data || (built && built->IsSameModel(model)))
        return;
    avatarDisplay->OnAvatarLoaded = {
        this, [this, data = character.Data] { FrameCharacter(*avatarDisplay, *data, data->personData); }};
    avatarDisplay->BuildAvatar(model, {}, true);
}

// ---- Order and filter

void UIUserInformationCharacterWindow::OnSortButtonChange() {
    characterSortButton->OnChange();
    ShowList(nullptr);
}
void UIUserInformationCharacterWindow::OnChangeSortOrder() {
    const bool before = characterSortButton->IsDesc();
    characterSortButton->OnChangeSortOrder();
    if (characterSortButton->IsDesc() != before)
        ShowList(nullptr);
}
int UIUserInformationCharacterWindow::CountFiltered() {
    return static_cast<int>(
        CharacterSorting::GetSortedCharacters(characters_, characterSortButton->SortKey({}), &Filter(), false).size());
}
void UIUserInformationCharacterWindow::OnClickOpenFilterWindow() {
    const auto setUp = [this](CharacterSortFilterWindow& window) {
        window.SetUp(Filter(), {this, &Me::CountFiltered}, {});
        window.ActionOnClose = {this, &Me::OnFilterClosed};
    };
    WindowManager::CreateAndOpen<CharacterSortFilterWindow>({this, setUp});
}
void UIUserInformationCharacterWindow::OnFilterClosed(WindowBase&) {
    if (std::exchange(Filter().IsChange, false) && IsOpen())
        ShowList(activeCharacterInfo);
    filterButton->UpdateButtonView(Filter().IsFiltering());
}

void UIUserInformationCharacterWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
