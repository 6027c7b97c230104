#include "UIGuildItemSupportWindow.h"

#include <cmath>

#include "core/input/InputControl.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildItemSupportWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

static constexpr std::uint32_t kBeasts = 2;  // the library's category
static constexpr int kRarities = 6;

// ---- Opening

void UIGuildItemSupportWindow::OnShown() {
    if (const auto input = InputControl::GetInstance()) {
        Follow(input->ScreenPressed, &Me::OnScreenPressed);
        Follow(input->ScreenDragged, &Me::OnScreenDragged);
    }
}
void UIGuildItemSupportWindow::Open() {
    WindowBase::Open();
    Show(Recommended);
    TellUnlocked();
}
// Once for each level that opens more things.
void UIGuildItemSupportWindow::TellUnlocked() {
    constexpr const char* kKey = "GUILD_ITEM_REQUEST_UNLOCK_LEVEL_KEY";
    const auto level = static_cast<int>(GuildItemSupportData::UnlockLevel());
    if (MyPlayerPrefs::GetInt(kKey, 1) >= level)
        return;
    MyPlayerPrefs::SetInt(kKey, level);
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_GUILD_ITEM_ORDER_UPDATE_UNLOCK_LEVEL_" + std::to_string(level)), level));
}

// ---- Kinds of things

void UIGuildItemSupportWindow::OnChangeGroup() {
    if (const auto tab = ChosenTab<Group>(tabs))
        Show(*tab);
}
void UIGuildItemSupportWindow::Show(Group group) {
    currentGroupType = group;
    ShowTab(tabs, group);
    charaFilterButton->SetActive(group == Recommended || group == EquipMaterial);
    nameSearchButton->SetActive(group == Recommended);
    filterRoot->SetActive(group == EquipMaterial || group == Anima);
    filterPopup->Clear();
    filterPopup->AddItem(TextOf("DIC_ACCESSORIES_FILTER_EQUIP_ALL"));
    if (group == EquipMaterial)
        for (int rarity = 1; rarity <= kRarities; ++rarity)
            filterPopup->AddItem(TextOf("DIC_CHARACTER_FILTER_RARITY_NO_" + std::to_string(rarity)));
    if (group == Anima)
        for (const auto& species : LibraryTableHelper::GetSpeciesTabs(kBeasts))
            filterPopup->AddItem(species->name.Str());
    Choose(Choice());
}

// ---- Within a kind. What was chosen last comes back at the next opening.

int UIGuildItemSupportWindow::Choice() const {
    const auto& model = GuildModel::Get();
    return currentGroupType == Anima ? model.ItemSupportBeastFilter : model.ItemSupportRareFilter;
}
int UIGuildItemSupportWindow::Choices() const {
    return static_cast<int>(filterPopup->items->size());
}
void UIGuildItemSupportWindow::Choose(int choice) {
    choice = (choice + Choices()) % Choices();
    auto& model = GuildModel::Get();
    if (currentGroupType == EquipMaterial)
        model.ItemSupportRareFilter = choice;
    if (currentGroupType == Anima)
        model.ItemSupportBeastFilter = choice;
    filterPopup->SetValue(filterPopup->items.Get()[static_cast<std::size_t>(choice)], false);
    ShowItems();
}
void UIGuildItemSupportWindow::OnChangeChoice() {
    Choose(std::max(filterPopup->SelectedIndex(), 0));
}

void UIGuildItemSupportWindow::ShowItems() {
    const int choice = Choice();
    const auto species = LibraryTableHelper::GetSpeciesTabs(kBeasts);
    const auto isShown = [&](const GuildItemSupportData& data) {
        if (currentGroupType == Recommended)
            return data.RequestData->isRecommended;
        if (data.RequestData->groupId != static_cast<std::uint32_t>(currentGroupType))
            return false;
        if (!choice || (currentGroupType != EquipMaterial && currentGroupType != Anima))
            return true;
        if (currentGroupType == EquipMaterial)
            return data.ItemData.Rarity == choice;
        const auto beast = CharacterTableHelper::GetCharacterDataByAnimaCode(data.ItemData.Code);
        const auto wanted = static_cast<std::int32_t>(species[static_cast<std::size_t>(choice) - 1]->species);
        return beast && beast->species == wanted;
    };
    auto items = GuildItemSupportData::All();
    std::erase_if(items, [&](const auto& data) { return !isShown(data); });
    rows_.Show(
        *tableView, inventoryCell, std::move(items),
        [](UIGuildItemSupportCell& cell, const GuildItemSupportData& data) { cell.Setup(data); },
        ListOf(currentGroupType, choice));
}

// A finger that goes sideways over the list turns to the next choice.
void UIGuildItemSupportWindow::OnScreenPressed(SceneObject* ui, bool pressed) {
    dragCheckFlag = pressed && ui && filterRoot->IsActive() && ui->IsBelow(tableView->GetObject());
}
void UIGuildItemSupportWindow::OnScreenDragged(SceneObject*, SceneObject*, Vector2 delta) {
    constexpr float kSideways = 30, kUpright = 1;
    if (!dragCheckFlag || std::abs(delta.y) > kUpright || std::abs(delta.x) < kSideways)
        return;
    dragCheckFlag = false;
    Choose(Choice() + (delta.x < 0 ? 1 : -1));
}

// ---- Other ways to find something

void UIGuildItemSupportWindow::OnCilckCharaFilter() {
    WindowManager::CreateAndOpen(WindowIndex::GuildItemSupportFilterWindow);
}
void UIGuildItemSupportWindow::OnClickNameSearch() {
    WindowManager::CreateAndOpen(WindowIndex::GuildItemSupportSearchWindow);
}
void UIGuildItemSupportWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
