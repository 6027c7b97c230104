/*
 * Lists the kitchen's presets and lets the player fill, rename and use them. The window makes a
 * cell for each preset index, and a cell keeps only that index, loading the preset from
 * CookingModel each time it needs it. An edit is therefore always load, change, save, and then
 * Refresh to show what was stored. The rename window does the same with the title and reaches the
 * cell's Refresh through a callback.
 */
#include "UICookingPresetSelectWindow.h"

#include <numeric>

#include "UICookingCharacterSelectWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICookingPresetCell);
COMPONENT(UICookingPresetSelectWindow);
COMPONENT(UICookingPresetRenameWindow);

// ---- One of them

void UICookingPresetCell::Setup(int index) {
    index_ = index;
    // place is copied into each lambda, so every button keeps its own number after the loop has
    // moved on.
    for (std::size_t place = 0; place < places.size(); ++place)
        places[place].onClick.Set(this, [this, place] { OnClickIcon(place); });
    Refresh();
}

void UICookingPresetCell::Refresh() {
    const auto preset = CookingModel::LoadPreset(index_);
    // Indices start at 0, but the player counts from 1: index 0 is shown as 1.
    presetIndexLabel->text = std::to_string(index_ + 1);
    presetNameLabel->text = preset.Title;
    bool isAnybodyThere = false;
    for (std::size_t place = 0; place < icons.size(); ++place) {
        // A serial that no longer leads to a character is shown as an empty place. It stays in the
        // stored preset, as nothing is saved here.
        const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(preset.Serials[place]);
        if (character)
            icons[place].SetupWithLevel(*character->Data, static_cast<int>(character->Level));
        else
            icons[place].Clear();
        isAnybodyThere |= static_cast<bool>(character);
    }
    // One character who can still be found is enough. A preset whose characters are all gone can't
    // be used.
    WhyGrey::EnableButton(selectButton, isAnybodyThere, "DIC_WHY_EMPTY_GROUP");
}

void UICookingPresetCell::OnClickIcon(std::size_t place) {
    auto preset = CookingModel::LoadPreset(index_);
    // Takes the serial out and leaves 0. If somebody was there, the click is over once the freed
    // place is saved. Otherwise the change stays in this local copy, and the player gets to choose
    // somebody.
    const auto chosen = std::exchange(preset.Serials[place], 0);
    if (ItemInventoryModel::Get().GetCharacterFromSerial(chosen)) {  // who is gone leaves the place empty
        CookingModel::SavePreset(index_, preset);
        return Refresh();
    }
    // The serials are copied, as the check is used after this method has returned. It keeps the
    // same character from being put into the preset twice.
    const auto isTaken = [serials = preset.Serials](const Character& character) {
        return Contains(serials, character->Serial);
    };
    UICookingCharacterSelectWindow::Open(
        {.needsHistory = true,
         .isTaken = {this, isTaken},
         .onChosen = {this, [this, place](const Character& character) { OnSelectCharacter(place, character); }}});
}
void UICookingPresetCell::OnSelectCharacter(std::size_t place, const Character& character) {
    // Loaded again and not carried over from OnClickIcon, so only this one place changes in
    // whatever is stored by now. The character must not be null.
    auto preset = CookingModel::LoadPreset(index_);
    preset.Serials[place] = character->Serial;
    CookingModel::SavePreset(index_, preset);
    Refresh();
}

void UICookingPresetCell::OnClickRename() {
    WindowManager::CreateAndOpen<UICookingPresetRenameWindow>(
        {this, [this](UICookingPresetRenameWindow& window) {
             window.Setup(index_, {this, &UICookingPresetCell::Refresh});
         }});
}

void UICookingPresetCell::OnClickSet() {
    const auto failed = CookingModel::Get().SetPreset(CookingModel::LoadPreset(index_));
    // The window closes in both cases: at once if SetPreset returns nobody, or else from the
    // dialog's callback, so that the names can be read first.
    const auto close = [] { WindowManager::Close(WindowIndex::CookingPresetSelectWindow); };
    if (failed.empty())
        return close();
    std::string names;
    // The line break goes before each name but the first, so two names make two lines with no
    // empty one.
    for (const auto& character : failed)
        names += (names.empty() ? "" : "\n") +
                 FormatText(TextOf("DIC_COOKING_PRESET_ERROR_MISMATCH_CHARACTERS_FORMAT"), character->Name);
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_COOKING_PRESET_ERROR_MISMATCH_CHARACTERS_MESSAGE"), names),
                                 {this, close});
}

// ---- All of them

void UICookingPresetSelectWindow::Setup() {
    // Round brackets make a vector of that size; braces could make one holding just the number.
    // With a count of 3, iota fills in 0, 1 and 2.
    std::vector<int> presets(GameSettingsHelper::CookingPresetSaveMaxCount());
    std::iota(presets.begin(), presets.end(), 0);
    cells_.Show(table, presetCellTemplate, presets, [](UICookingPresetCell& cell, int index) { cell.Setup(index); });
}

// ---- Their names

void UICookingPresetRenameWindow::Setup(int index, const Callback<>& onChangePresetName) {
    index_ = index;
    onChangePresetName_ = onChangePresetName;
    input->SetValue(CookingModel::LoadPreset(index).Title, false);
}
void UICookingPresetRenameWindow::OnUpdateField() {
    NgwordTableHelper::OnUpdateNameField(*input);
}
void UICookingPresetRenameWindow::OnClickApprove() {
    // Both checks return before anything is saved or closed, so the player can correct the name he
    // has typed.
    if (input->Value().empty())
        return CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_COOKING_PRESET_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"), input->characterLimit.Get()));
    if (NgwordTableHelper::IsNameContainNGWord(input->Value()))
        return CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    // Loaded afresh so that only the title changes and the characters stay as stored.
    auto preset = CookingModel::LoadPreset(index_);
    preset.Title = input->Value();
    CookingModel::SavePreset(index_, preset);
    // Must come after the save: the callback is the cell's Refresh, which loads the preset again
    // to show the new title.
    onChangePresetName_();
    Close();
}
