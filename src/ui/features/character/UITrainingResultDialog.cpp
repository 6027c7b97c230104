/*
 * Shows what a training has brought and offers to go on with it. The dialog gets only the
 * character afterwards and the experience gained, and works out the earlier state from them for
 * the comparison. Continuing opens a second window for the same facility and character; once a new
 * training has started there, that window closes the dialog through OnClickContinueEnded and then
 * itself.
 */
#include "UITrainingResultDialog.h"

#include "UITrainingPreview.h"
#include "core/constants/EffectID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::EffectID;

COMPONENT(UITrainingResultDialog);
COMPONENT(UITrainingContinueWindow);

// ---- What has come of it

void UITrainingResultDialog::SetUp(const Shared<Character>& after, std::uint32_t getExp, std::uint32_t facilitySerial) {
    character_ = after;
    facilitySerial_ = facilitySerial;
    // Changes are made to a clone, since the character itself is shared with others.
    const auto before = after->Clone();
    // Never goes below zero: 1000 with a gain of 300 gives 700, but 200 with the same gain gives 0
    // instead of wrapping round.
    before->Expericence -= std::min<std::uint64_t>(before->Expericence, getExp);
    // The level isn't stored with the gain, so it is looked up from the reduced total. If the
    // table has no entry, the clone keeps the level it has now.
    if (const auto level = CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(OrEmpty(after->Data).expCode,
                                                                                        before->Expericence))
        before->SetLevel(level->level);
    UILevelUpResultDialog::SetUp(before, after, false);
    const bool isAtMaxLevel = after->Level >= after->MaxLevel();
    // No effect without a new level; reaching the highest one has an effect of its own.
    if (before->Level != after->Level)
        levelUpEffect_.PlayOnScreen({.id = isAtMaxLevel ? EffectID::LevelMaxIconEffect : EffectID::LevelUpIconEffect,
                                     .target = *characterCellContainer});
    WhyGrey::EnableButton(continueButton, !isAtMaxLevel, "DIC_WHY_MAX_LEVEL");
}

void UITrainingResultDialog::OnClickContinue() {
    WindowManager::CreateAndOpen<UITrainingContinueWindow>(
        {this, [this](UITrainingContinueWindow& window) {
             window.OnClickContinueEnded = {this, &UITrainingResultDialog::Close};
             window.Setup(facilitySerial_, character_);
         }});
}

// ---- And on

void UITrainingContinueWindow::Setup(std::uint32_t serial, const Shared<Character>& character) {
    const auto info = NorwendFacilityInstallModel::GetFacilityInfo(serial);
    const auto facility = info ? NorwendFacilityInstallModel::GetFacilityData(info->ItemCode) : nullptr;
    // The facility may be unknown by now; then a general title is shown, and the preview gets null
    // for it.
    titleLabel->text = facility ? FormatText(TextOf("DIC_CMN_NAME_LV_FORMAT"), facility->name.Str(), facility->level)
                                : TextOf("DIC_NORWEND_FACILITY_SORT_MENU_20");
    preview->Setup(serial, facility, character);
    // The reason is asked for once, here; Send asks the plan again before it sends.
    WhyGrey::EnableButton(trainingButton, !preview->WhyNot(), preview->WhyNot());
}
void UITrainingContinueWindow::OnClickContinue() {
    preview->Send({this, &UITrainingContinueWindow::OnStarted});
}
void UITrainingContinueWindow::OnStarted() {
    // The callback comes before Close, so the result dialog is told while this window is still
    // open.
    CallOnce(OnClickContinueEnded);
    Close();
}
