/*
 * Fills and slides the menu of the selected facility and acts on its buttons. Show writes the
 * name, the uses and the build-up state from a facility and keeps that facility's serial code;
 * Hide finds it again by this code, so no pointer to it is held in between. The click handlers
 * first ask TakePress, then work on the facility that the editor has selected at that moment, not
 * on the kept serial. Moving, storing and replacing are passed on to the editor's moves, while
 * building up and the info open windows of their own.
 */
#include "FacilitySelectedMenu.h"

#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityMoves.h"
#include "FacilityObjectData.h"
#include "FacilityUses.h"
#include "SlidingPanel.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilityObjectPartsInfo.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/features/norwend/parts/NorwendGrowth.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/norwend/parts/UINorwendPartsInfo.h"
#include "ui/features/norwend/parts/UINorwendPartsReinforcedMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilitySelectedMenu);

using namespace Norwend::Zoz;

// ---- What it offers

void FacilitySelectedMenu::Show(const FacilityObjectData& facility) {
    const auto& row = OrEmpty(facility.MasterData);
    const bool isFree = !facility.IsBusy();
    panel->Slide(true);  // before, the mark of the next level isn't there
    UIUtility::SetLabelText(SelectedFacilityNameLabel, Editor().FacilityName());
    const auto uses = FacilityUse::Of(facility);
    for (std::size_t i = 0; i < useButtons.size(); ++i) {
        // With two uses, the buttons at 2 and 3 get null and are hidden; the rest of the loop is
        // for buttons that have a use.
        const FacilityUse* use = i < uses.size() ? uses[i] : nullptr;
        UIUtility::SetActive(useButtons.Get(i), use);
        if (!use)
            continue;
        UIUtility::SetSprite(useSprites.Get(i), use->SpriteFor(facility));
        // An empty text key makes the button bear the facility's own name. The key is
        // dereferenced, so it must not be null.
        UIUtility::SetLabelText(useLabels.Get(i), *use->textKey ? TextOf(use->textKey) : row.name.Str());
        // A use without a reason function is shown unlocked. The lock is display alone: Use calls
        // the use without looking at it.
        UIUtility::SetActive(useLocks.Get(i), use->reason && use->reason(facility));
    }
    ShowBuildUp(facility);
    UIUtility::SetActive(SelectedMenuMoveButton, isFree);
    UIUtility::SetActive(replaceButton, isFree);
    UIUtility::SetActive(SelectedMenuStoreButton, isFree && row.storeable);
    if (facility.PartsUI)
        facility.PartsUI->SetVisibleRouletteDisplay(true);
    // Kept before the early return below, so that Hide finds the facility even where there is no
    // reinforced menu.
    serial_ = facility.SerialCode;
    if (!ReinforcedEditMenu)
        return;
    ReinforcedEditMenu->onComplete = {&Editor(), &UINorwendFacilityEdit::ClearSelectedFacilityObject};
    ReinforcedEditMenu->Set(facility);  // which hides all of it where the work has just ended
}
void FacilitySelectedMenu::Hide() {
    // The code is taken and set to 0 in one step, so a second Hide has no facility left to switch
    // off. The lookup may find nothing if the facility has gone since Show.
    const auto* facility = Editor().floors->Find(std::exchange(serial_, 0));
    if (facility && facility->PartsUI)
        facility->PartsUI->SetVisibleRouletteDisplay(false);
    if (panel)
        panel->Slide(false);
}

// Null where the row names no next level, that is, where its evolutionCode is 0; callers have to
// check.
static Ptr<const NorwendData::NorwendFacilityData> NextLevel(const FacilityObjectData& facility) {
    const std::uint64_t code = OrEmpty(facility.MasterData).evolutionCode;
    return code ? NorwendFacilityTableHelper::GetItem(code) : nullptr;
}
// What it takes can be looked up while the facility works, too.
void FacilitySelectedMenu::ShowBuildUp(const FacilityObjectData& facility) {
    // Only a running build-up takes the next level away here, and with it the button, the lock and
    // the badge. Other work leaves the button in place.
    const auto next = facility.EvolutionCompleteTime ? nullptr : NextLevel(facility);
    const std::uint32_t level = OrEmpty(Editor().floors->NorwendLevelData()).level;
    UIUtility::SetActive(SelectedMenuBuildUpButton, static_cast<bool>(next));
    // Meant for the top level: with maxLevel 1 there was nothing to climb, so no hint appears.
    UIUtility::SetActive(highestLevelHint,
                         !next && !facility.EvolutionCompleteTime && OrEmpty(facility.MasterData).maxLevel > 1);
    // With an unlock level of 5, the lock shows at level 4 and is gone at 5. The button stays
    // pressable, as the click is what explains the lock.
    UIUtility::SetActive(SelectedMenuBuildUpLockObject, next && level < next->evolitionUnlockNorwendLevel);
    UIUtility::SetVisibleBadge(SelectedMenuBuildupButtonNotificationController,
                               next && !facility.IsBusy() && facility.IsCanEvolution);
}
Button* FacilitySelectedMenu::GetSelectedMenuUseButton(std::size_t index) const {
    return useButtons.Get(index);
}

// ---- Its buttons: one press a frame, and none while the menu goes

bool FacilitySelectedMenu::TakePress() {
    // The order of the conditions matters: the frame is written down only once the panel is in and
    // a facility is selected, so a press refused for those reasons doesn't use up the frame. Of
    // two buttons pressed in frame 100, the first finds an older number and passes, the second
    // finds 100 and is refused.
    const std::int64_t frame = Time::GetClock().frame;
    return panel->IsIn() && Editor().SelectedFacilityObject() && std::exchange(pressedInFrame_, frame) != frame;
}

void FacilitySelectedMenu::Use(std::size_t index) {
    if (!TakePress())
        return;
    auto& facility = *Editor().SelectedFacilityObject();
    Editor().guide->SetRecommendation(false);
    // The uses are asked for again instead of being kept from Show, so the index is checked
    // against the list as it is now.
    if (const auto uses = FacilityUse::Of(facility); index < uses.size())
        uses[index]->Use(facility);
}

void FacilitySelectedMenu::OnSelectedMenuClickBuildUp() {
    using Confirmation = UINorwendPartsEvolutionConfirmation;
    if (!TakePress())
        return;
    const auto& facility = *Editor().SelectedFacilityObject();
    const auto next = NextLevel(facility);
    if (!next)
        return;
    // The same comparison as for the lock in ShowBuildUp; the two must stay alike, or the lock and
    // the message would disagree.
    if (OrEmpty(Editor().floors->NorwendLevelData()).level < next->evolitionUnlockNorwendLevel) {
        const std::string growth = TellHowToGrow();
        CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_NORWEND_FACILITY_LOCK_MESSAGE_FORMAT"), next->evolitionUnlockNorwendLevel) +
            (growth.empty() ? "" : "\n" + growth));
        return;
    }
    Editor().guide->SetRecommendation(false);
    // Captures the two codes by value, so the window doesn't depend on the reference to the
    // facility. MasterData can be read here because a next level was found through it.
    WindowManager::CreateAndOpen<Confirmation>([serial = facility.SerialCode, code = facility.MasterData->code](
                                                   Confirmation& window) { window.Set(serial, code, true); });
}

void FacilitySelectedMenu::OnSelectedMenuClickInfo() {
    // TakePress has made sure that a facility is selected, so the pointer can be followed.
    if (TakePress())
        WindowManager::CreateAndOpen<UINorwendPartsInfo>(
            [code = OrEmpty(Editor().SelectedFacilityObject()->MasterData).code](UINorwendPartsInfo& window) {
                window.Set(code, true);
            });
}
void FacilitySelectedMenu::OnSelectedMenuClickBack() {
    // Goes through the editor's selection instead of calling Hide, so that the editor knows that
    // nothing is selected any more.
    if (TakePress())
        Editor().Select(nullptr);
}
void FacilitySelectedMenu::OnSelectedMenuClickMove() {
    if (TakePress())
        Editor().moves->OpenMoveMenu();
}
void FacilitySelectedMenu::OnSelectedMenuClickStore() {
    if (TakePress())
        Editor().moves->Store();
}
void FacilitySelectedMenu::OnSelectedMenuClickReplace() {
    if (TakePress())
        Editor().moves->Replace();
}
