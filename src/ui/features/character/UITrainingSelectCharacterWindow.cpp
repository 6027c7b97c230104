/*
 * Lets the player choose who trains in a facility, on top of the general window for selecting a
 * character. SetUp gives that window the rule for who is busy and the handler for confirming.
 * Whoever is picked goes through ShowCharacter into the preview, which holds the hours; after a
 * confirming question the preview sends the request, and the window closes once the training has
 * started.
 */
#include "UITrainingSelectCharacterWindow.h"

#include <algorithm>

#include "CharacterSortButton.h"
#include "UITrainingPreview.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/character/AutoTrainingModel.h"
#include "models/formation/BattleFormationModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UITrainingSelectCharacterWindow);

static bool IsAtMaxLevel(const CharacterInventoryInfo& character) {
    return character.Level >= character.MaxLevel();
}

void UITrainingSelectCharacterWindow::SetUp(std::uint32_t serial,
                                            Ptr<const NorwendData::NorwendFacilityData> facilityData) {
    // Stored before the base is set up, because ShowCharacter passes both on to the preview. The
    // data is read below without a check, so it must not be null.
    facilitySerial_ = serial;
    facilityData_ = facilityData;
    sortButton->SetHideSortKeys({InventorySortKey::InTeamDeck});
    // Somebody at the highest level has nothing to gain, and nobody can train twice at once.
    const auto isBusy = [](const Character& character) {
        return IsAtMaxLevel(character) || AutoTrainingModel::Get().IsCharacterInTrainingProgress(character.Serial);
    };
    Setup({this, &UITrainingSelectCharacterWindow::OnClickConfirm}, {this, isBusy}, {}, {},
          InventorySortType::Training);
    SetWindowTitle(FormatText(TextOf("DIC_CMN_NAME_LV_FORMAT"), facilityData->name.Str(), facilityData->level));
}
void UITrainingSelectCharacterWindow::OnHidden() {
    if (sortButton)  // unless all of it is being destroyed
        sortButton->ClearHideKeys();
}

// ---- Who may train

void UITrainingSelectCharacterWindow::RefreshTable() {
    // The base goes first, so that the count is taken from the refreshed list.
    UIInventorySelectCharacterWindow::RefreshTable();
    characterCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT4"), characters.size());
}

// Passes over locked characters and team members, though isBusy doesn't refuse them: they are just
// not suggested. Null if nobody is left.
Shared<UITrainingSelectCharacterWindow::Character> UITrainingSelectCharacterWindow::FirstChoice() const {
    const auto free = std::find_if(characters.begin(), characters.end(), [&](const auto& character) {
        return CanChoose(*character) && !character->IsLocked() && !BattleFormationModel::IsInTeam(character->Serial);
    });
    return free == characters.end() ? nullptr : *free;
}
std::string UITrainingSelectCharacterWindow::FrontTextOf(const Character& character) const {
    return IsAtMaxLevel(character) ? TextOf("DIC_CMN_MAX_LEVEL")
                                   : UIInventorySelectCharacterWindow::FrontTextOf(character);
}
void UITrainingSelectCharacterWindow::ShowCharacter(const Shared<Character>& character) {
    nameLabel->text = character->Name;
    // Sets the preview up anew, so hours picked for the character before are not carried over.
    preview->Setup(facilitySerial_, facilityData_, character);
}

// The character given here only names the question. What is sent is the preview's own character
// and hours, so ShowCharacter must have been called for the same one.
void UITrainingSelectCharacterWindow::OnClickConfirm(const Shared<Character>& character) {
    CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_TRAINING_CONFIRM"), character->Name),
                                       {this, [this] {
                                            preview->Send({this, &UITrainingSelectCharacterWindow::Close});
                                        }});
}
