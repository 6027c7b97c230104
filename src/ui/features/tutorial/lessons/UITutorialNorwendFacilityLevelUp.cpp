/*
 * Shows how an installed facility is built up, from its place on the floor through its menu to the
 * confirmation. Small helpers decide how far the lesson goes: whether the player has done it
 * already, where the facility is, and whether he has the materials. Without facility or materials
 * he still gets the first two dramas and is then let go.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilitySelectedMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// The player has what a facility needs to be built up.
class UITutorialNorwendFacilityLevelUp : public FacilityTutorial {
public:
    UITutorialNorwendFacilityLevelUp()
        : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialNorwendFacilityLevelUp, Seen::OnceClosed) {}

private:
    Routine Teach() override;
    Routine BuildUp();
};
COMPONENT(UITutorialNorwendFacilityLevelUp);

using Norwend::Models::ItemInventoryModel;
using Norwend::Models::NorwendFacilityInstallModel;
using Settings = Norwend::Zoz::GameSettingsHelper;

static bool HasDoneItAlready() {
    // Without a player object the answer is yes, so the lesson ends before it touches a window.
    // Any NorwendExp other than 0 counts as done.
    const auto self = Norwend::Models::TheField::Self();
    return !self || self->NorwendExp() || UINorwendFacilityEdit::IsEvolution();
}
static bool HasMaterials() {
    const auto& owned = ItemInventoryModel::Get();
    const auto count = owned.GetPossessionCount(Settings::TutorialLevelUpNorwendFacilityItemCode1());
    // Both amounts are needed, and the exact amount is enough. If the settings ask for 5 of the
    // item and 100 crystals, then 5 and 100 pass, while 5 and 99 don't.
    return static_cast<std::uint64_t>(count) >= Settings::TutorialLevelUpNorwendFacilityItemNum1() &&
           owned.GetCrystalCount() >= Settings::TutorialLevelUpNorwendFacilityItemNum2();
}
static std::uint32_t FindFacility() {  // its serial; 0: it isn't installed
    // The list gives serials, but the item code is in the facility's info, so each one is looked
    // up. With several of the same code the first is taken.
    for (const auto& installed : NorwendFacilityInstallModel::GetInstalledFacilityList())
        if (const auto item = NorwendFacilityInstallModel::GetFacilityInfo(installed.serial);
            item && item->ItemCode == Settings::TutorialLevelUpNorwendFacilityCode())
            return installed.serial;
    return 0;
}

Routine UITutorialNorwendFacilityLevelUp::Teach() {
    if (HasDoneItAlready())
        co_return;
    WindowManager::Close(WindowIndex::LotteryWindow);
    co_await PlayDrama(0);
    co_await EnterFromField("DIC_TUTORIAL_NORWEND__FACILITY_LEVEL_UP_10");
    // A serial of 0 doesn't end the lesson yet: the next drama is played either way, and the test
    // after it sends the player off.
    const std::uint32_t serial = FindFacility();
    if (serial)
        co_await ShowFacility(serial);
    co_await PlayDrama(1);
    if (!serial || !HasMaterials())
        co_return;
    co_await PressOnFloor(Editor().floors->FindInstalled(serial)->Root, "DIC_TUTORIAL_NORWEND__FACILITY_LEVEL_UP_20",
                          -400);
    // Selected here as well, so that the menu used by BuildUp is this facility's, whatever the
    // press has led to. It is looked up again instead of being kept across the wait.
    Editor().Select(Editor().floors->FindInstalled(serial));
    co_await BuildUp();
}

Routine UITutorialNorwendFacilityLevelUp::BuildUp() {
    constexpr int kBuilt = 2, kNotNow = 3;
    co_await Seconds(WaitSecond);
    co_await Press(Editor().SelectedMenu().SelectedMenuBuildUpButton->GetObject(),
                   "DIC_TUTORIAL_NORWEND__FACILITY_LEVEL_UP_30");
    co_await AwaitWindow(WindowIndex::NorwendPartsEvolutionConfirmation);
    const Button& confirm = GetWindow<UINorwendPartsEvolutionConfirmation>().GetConfirmButton();
    // Read once, before any press: the same answer decides whether the player is led through the
    // confirmation and which drama closes the lesson, and the button may change in between.
    const bool canBuild = confirm.IsClickable();
    if (canBuild) {
        co_await Press(confirm.GetObject(), "DIC_TUTORIAL_NORWEND__FACILITY_LEVEL_UP_40", -400);  // under what it costs
        co_await Press("CommonDialog.Ok", "DIC_TUTORIAL_NORWEND__FACILITY_LEVEL_UP_50", -400);
        co_await Seconds(WaitSecond);
    }
    const int end = canBuild ? kBuilt : kNotNow;
    co_await PlayDrama(end);
}
