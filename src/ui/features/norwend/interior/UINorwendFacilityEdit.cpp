/*
 * Runs the window in which the inside of the Norwend is looked at and changed, and leaves floors,
 * core, moves and level-ups to the parts it owns. A tap on a facility comes to Select, which takes
 * a finished result or passes the facility to Hold; Hold changes the selection and swaps the top
 * menu for the facility's own, or back. Wishes to build the view anew are gathered in IsRemakeAll
 * and met in OnFrame, where a changed level starts a level-up in place of a plain redraw.
 */
#include "UINorwendFacilityEdit.h"

#include <algorithm>

#include "FacilityBeasts.h"
#include "FacilityCore.h"
#include "FacilityFloors.h"
#include "FacilityGestures.h"
#include "FacilityGuide.h"
#include "FacilityLevelUp.h"
#include "FacilityMoves.h"
#include "FacilityNews.h"
#include "FacilitySalesman.h"
#include "FacilityScholar.h"
#include "FacilitySelectedMenu.h"
#include "FacilityStage.h"
#include "FacilityTalks.h"
#include "FacilityUses.h"
#include "SlidingPanel.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Tween.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/card/CardWindow.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UINorwendFacilityEdit);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

UINorwendFacilityEdit& FacilityEditPart::Editor() const {
    // A part has to sit somewhere below the editor. Otherwise this throws, so callers can use the
    // reference without a test.
    if (auto* editor = GetObject().FindAbove<UINorwendFacilityEdit>())
        return *editor;
    ThrowNull("FacilityEditPart::Editor");
}

Ptr<const NorwendData::PersonTableData> UINorwendFacilityEdit::GetFacilityDuvarPersonData() {
    const auto body = FieldNorwends::NorwendBodyInfo();
    if (!body)
        return nullptr;
    // Until the book is read, or if the Norwend has no data, it is the person from the settings;
    // afterwards the Norwend's own.
    return PersonTableHelper::GetPersonData(FacilityGuide::IsBookRead() && body->Data
                                                ? body->Data->personCode
                                                : GameSettingsHelper::NorwendFacilityScholerPersonID());
}

// ---- Opening and closing

void UINorwendFacilityEdit::OnWake() {
    PutMenusAway();
}
void UINorwendFacilityEdit::PutMenusAway() {
    menuHold_.End();
    // The panels are gathered first because some may be missing: a selected menu that isn't there
    // is left out here, and an empty panel is skipped below.
    std::vector<SlidingPanel*> panels{TopMenu.Get(), core->FacilityCoreMenu.Get(), moves->FacilityMoveMenu.Get()};
    for (std::size_t i = 0; i < SelectedMenuData.size(); ++i)
        if (const auto* menu = SelectedMenuData.Get(i))
            panels.push_back(menu->panel.Get());
    for (auto* panel : panels)
        if (panel)
            panel->PutAway();
}

void UINorwendFacilityEdit::Open() {
    // The saved floor is taken out as it is used, so it counts for one opening. OnHidden saves it
    // again.
    if (const auto saved = std::exchange(NorwendFacilityInstallModel::Get().SavedFloorNumber, {}))
        floors->displayFloor = *saved;
    // This is tested before the base class opens the window, so that it doesn't come up without
    // floors to show.
    if (!floors->UpdateRequiredNorwendData()) {
        Log::Warning("The inside of the Norwend stays closed: its floors aren't known.");
        return Close();
    }
    WindowBase::Open();
    // A wish left over from before is dropped, or the first frame would repeat the work done here.
    IsRemakeAll = false;
    SetActiveFacilityUI(true);
    if (stage->MakeView())
        ShowAnew();
    OpenTopMenu();
    levelUp->GoOn();
    if (!levelUp->IsRunning())  // which has its own
        StartTutorial();
}

// One at most, for what is new to him here.
void UINorwendFacilityEdit::StartTutorial() const {
    constexpr auto isNew = [](std::string_view key) { return !TutorialManager::IsTutorialEnd(key); };
    auto& facilities = NorwendFacilityInstallModel::Get();
    if (!TutorialManager::GetInstance() || WindowManager::IsActiveWindow(WindowIndex::TutorialControl) ||
        WindowManager::IsActiveWindow(WindowIndex::Drama))
        return;
    // The first case that fits wins, so their order is their rank. This one needs two diggings of
    // the same kind: one of gold and one of crystal give a maximum of 1 and don't count, two of
    // gold do.
    if (isNew(UserFlagKey::IndexTutorialLumpCollect) &&
        std::max(facilities.Granted().GoldDiggings.size(), facilities.Granted().CrystalDiggings.size()) > 1)
        TutorialManager::PlayTutorialLumpCollect();
    else if (isNew(UserFlagKey::IndexTutorialBeastFloor) && ItemInventoryModel::Get().CheckExistBeastFloorOwner())
        WindowManager::CreateAndOpen(WindowIndex::TutorialBeastFloor);
    else if (isNew(UserFlagKey::IndexTutorialAdventureGuide) && !FacilityGuide::IsBookRead())
        TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialAdventureGuide);
    else if (isNew(UserFlagKey::IndexTutorialAnimaEnhance) && !facilities.AnimaEnhanceFacilityLevel() &&
             OrEmpty(floors->NorwendLevelData()).level > FacilityLevelUp::AnimaCanBeEnhancedAfter)
        TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialAnimaEnhance);
}

void UINorwendFacilityEdit::Close() {
    // This comes before the selection is cleared, because Select cancels the move that it tells
    // about.
    moves->TellWhatIsKept();
    Select(nullptr);
    WindowBase::Close();
}

void UINorwendFacilityEdit::OnShown() {
    WindowBase::OnShown();
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    UIUtility::SetActive(buttonExteriorEdit, !menu->GetFlag(UserFlagKey::IndexMenuNorwendExterior));
    UIUtility::SetActive(cardOpenWindowButton, ItemInventoryModel::Get().CardInventoryDic.size() > 0);
    if (const auto badges = BadgeManager::GetInstance())
        Follow(badges->OnUpdateNewNorwendParts, &UINorwendFacilityEdit::ShowNewParts);
}

// However it was left, nothing stays selected, half open or on the screen.
void UINorwendFacilityEdit::OnHidden() {
    WindowBase::OnHidden();
    // When the object is being destroyed, its menus and parts may be gone already, so none of them
    // is touched.
    if (GetObject().IsDoomed())
        return;
    Select(nullptr);
    PutMenusAway();
    NorwendFacilityInstallModel::Get().SavedFloorNumber = floors->displayFloor;
}

void UINorwendFacilityEdit::OnFrame() {
    menus->SetActive(!UIDrama::CoversButtons());
    // A serial that waits to be selected, 0 for none. It is kept until the facility is found, so
    // it may wait several frames. Hold is used and not Select, so there is no sound and no result
    // is taken.
    if (auto* facility = selectedNext_ ? floors->FindInstalled(selectedNext_) : nullptr) {
        selectedNext_ = 0;
        Hold(facility);
    }
    // The wish is cleared as it is read, so several within one frame lead to one rebuilding.
    if (!std::exchange(IsRemakeAll, false))
        return;
    // The old level has to be kept before the update overwrites it: the comparison needs it, and
    // the level-up starts from it. While a level-up is already running the plain redraw is left
    // out.
    const auto before = floors->NorwendLevelData();
    floors->UpdateRequiredNorwendData();
    if (floors->NorwendLevelData() != before)
        levelUp->Begin(before);
    else if (!levelUp->IsRunning())
        ShowAnew();
}
void UINorwendFacilityEdit::ShowAnew() {
    core->UpdateCoreModel();
    floors->ShowFloor();
}

// ---- Its menus

void UINorwendFacilityEdit::OpenTopMenu() {
    // Callers needn't check first: with a facility selected, or the window closed, the top menu
    // stays away.
    if (selected_ || !IsOpen())
        return;
    menuHold_.End();
    TopMenu->Slide(true);
    core->OpenCoreMenu();
    UpdateCardBadgeState();  // before, the marks aren't there
    ShowNewParts();
    scholar->UpdateAdventurerBadgeState();
}
void UINorwendFacilityEdit::CloseTopMenu() {
    // This hold on the game menu lasts until OpenTopMenu or PutMenusAway ends it.
    menuHold_.Want({GameMenuPart::CloseState});
    TopMenu->Slide(false);
    core->CloseCoreMenu();
}
void UINorwendFacilityEdit::SetActiveFacilityUI(bool active) {
    UIUtility::SetActive(facilityUiRoot, active);
    UIUtility::SetActive(ObjectPartsUIRoot, active);
}

void UINorwendFacilityEdit::UpdateCardBadgeState() {
    UIUtility::SetVisibleBadge(cardBadgeController, BadgeManager::CheckCardMenu());
}
void UINorwendFacilityEdit::ShowNewParts() {
    UIUtility::SetVisibleBadge(exteriorBadge, BadgeManager::NewNorwendPartsCount() > 0);
}
void UINorwendFacilityEdit::OnClickOpenCardWindow() {
    CardWindow::OpenCardWindow({this, [this](WindowBase&) { UpdateCardBadgeState(); }});
}
void UINorwendFacilityEdit::OpenExterior() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
}
void UINorwendFacilityEdit::OnClickInventoryOpen() {
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Norwend, InventoryTabType::NorwendFacility);
}
bool UINorwendFacilityEdit::IsEvolution() {
    return OwnedNorwend::IsReinforceNorwendParts();
}

// ---- What is selected

// Whoever taps what is done takes it, and goes on looking about.
void UINorwendFacilityEdit::Select(Facility* facility) {
    // A second tap on the selected facility does nothing, not even a sound.
    if (selected_ == facility)
        return;
    // A move under way is cancelled while the old selection still stands, before Hold replaces it.
    moves->Cancel();
    if (facility) {
        SoundManager::OneShotSE(OrEmpty(facility->MasterData).uiTappedSe);
        facility->PlaySelectTween(*floors->facilityObjectSelectTweenScale);
        facility->BalloonEventExecution();
    }
    // After a result is taken nothing is selected, so the next tap on the same facility isn't
    // stopped by the test at the top.
    Hold(facility && !FacilityUse::TakeResult(*facility) ? facility : nullptr);
}
void UINorwendFacilityEdit::Hold(Facility* facility) {
    if (selected_)
        selected_->OnUnselected();
    // This has to change before the menus do: OpenTopMenu refuses while something is selected, and
    // OpenSelectedMenu shows whatever is stored here.
    selected_ = facility;
    if (!facility) {
        CloseSelectedMenu();
        return OpenTopMenu();
    }
    facility->OnSelected();
    CloseTopMenu();
    OpenSelectedMenu();
}

std::string UINorwendFacilityEdit::FacilityName() const {
    if (!selected_ || !selected_->MasterData)
        return "";
    const auto& row = *selected_->MasterData;
    if (selected_->IsEquipProductFacility())
        return TextOf("DIC_EQUIP_SMITHING_ON_PROCESSING");
    // A facility that can't grow is shown by its name alone; one at level 3 of 10 gets the level
    // beside it.
    return row.maxLevel == 1 ? row.name.Str()
                             : FormatText(TextOf("DIC_NORWEND_MENU_SELECTED_PARTS_NAME_FORMAT"), row.name, row.level);
}

FacilitySelectedMenu& UINorwendFacilityEdit::SelectedMenu() const {
    return SelectedMenuData[selectedWindowID_];
}
void UINorwendFacilityEdit::OpenSelectedMenu() {
    if (!selected_ || selected_->IsEdited || !IsOpen())
        return;
    // There are two menus, so that one can slide out while the other slides in. For another
    // facility the number flips, 0 to 1 or 1 to 0; for the same one the open menu is filled anew
    // in its place.
    if (SelectedMenu().Serial() != selected_->SerialCode) {
        CloseSelectedMenu();
        selectedWindowID_ = 1 - selectedWindowID_;
    }
    SelectedMenu().Show(*selected_);
}
void UINorwendFacilityEdit::CloseSelectedMenu() {
    if (SelectedMenuData.Get(selectedWindowID_))
        SelectedMenu().Hide();
}

void UINorwendFacilityEdit::ClearSelectedFacilityObject() {
    // During a move the selection has to stay, since clearing it would cancel the move.
    if (!moves->IsMoving())
        Select(nullptr);
}
bool UINorwendFacilityEdit::HasFacilityObject(std::uint32_t effectType) const {
    return floors->FindByKind(effectType);
}
void UINorwendFacilityEdit::SelectFacilityObject(std::uint32_t effectType) {
    // If there is no facility of this kind, the search gives null, and whatever was selected is
    // let go.
    Select(floors->FindByKind(effectType));
}
void UINorwendFacilityEdit::ChangeFloorToFacilityExist(std::uint32_t serial) {
    floors->ChangeFloorToFacilityExist(serial);
}

void UINorwendFacilityEdit::OnSelectedItemFromOutSide(const ItemInventoryInfo& item, bool isPurchase) {
    moves->OnSelectedItemFromOutSide(item, isPurchase);
}
