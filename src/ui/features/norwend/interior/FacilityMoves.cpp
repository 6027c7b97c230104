/*
 * Carries a facility through being picked up, moved, turned, and then set down, cancelled, stored
 * or replaced. OpenMoveMenu takes it off the grid and the install list; the server's answer or
 * Cancel ends the move, and both close the menu through CloseMoveMenu. Items picked in the
 * inventory or bought come in through OnSelectedItemFromOutSide, whose coroutine replaces an old
 * facility, selects one that already stands, or puts a new one in the player's hand. isMoving_
 * guards the steps of a move, and awaited_ holds the serial that the server was asked about.
 */
#include "FacilityMoves.h"

#include "FacilityBeasts.h"
#include "FacilityCore.h"
#include "FacilityCrew.h"
#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityObjectData.h"
#include "FacilityStage.h"
#include "SlidingPanel.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilityFirstInstalledWindow.h"
#include "UINorwendFacilityObjectPartsInfo.h"
#include "core/NetworkManager.h"
#include "core/constants/ClAction.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/story/SoundPlayerModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/exterior/UIPurchaseNorwendPartsInfo.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityMoves);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

void FacilityMoves::OnShown() {
    Follow(NorwendFacilityInstallModel::Get().OnUpdateNorwendFacilitySet, &FacilityMoves::OnUpdateNorwendFacilitySet);
}
void FacilityMoves::OnHidden() {
    // A move is undone when the editor is merely hidden. On a doomed object that is left out,
    // because Cancel reaches into the floors, the crew and the menus.
    if (!GetObject().IsDoomed())
        Cancel();
    // Cancel clears this too, but not when it was skipped or when nothing was being moved.
    awaited_ = 0;
}

// ---- In the player's hand

void FacilityMoves::OpenMoveMenu() {
    auto& editor = Editor();
    const auto facility = editor.SelectedFacilityObject();
    if (!facility)
        return;
    auto& floors = *editor.floors;
    // This comes before any move, since it notes the place and angle to which OnEditCancel
    // returns.
    facility->OnEditStart();
    sign_ = facility->PartsUI;
    if (sign_)
        sign_->SetInHand(true);
    // What is in the hand is neither on the grid nor in the install list. Whoever ends the move
    // has to put it back into both, as OnUpdateNorwendFacilitySet and Cancel do, or else put it to
    // sleep.
    floors.Grid.Store(facility->SerialCode);
    std::erase(floors.ObjectInstallList, facility);
    floors.Grid.ShowBlockEffects(true);
    isMoving_ = true;
    // One of the two buttons shows at a time: what already had a place can go back there, while
    // what is new has no place to go back to.
    UIUtility::SetActive(FacilityMoveMenuCancelButton, !facility->IsTempSet);
    UIUtility::SetActive(FacilityMoveMenuStoreButton, facility->IsTempSet);
    UIUtility::SetLabelText(MoveFacilityNameLabel, editor.FacilityName());
    Advise(*facility, true);
    FacilityMoveMenu->Slide(true);
    editor.CloseSelectedMenu();
    editor.crew->SwitchNpcCollider(false);
}
void FacilityMoves::CloseMoveMenu() {
    isMoving_ = false;
    // The wait for an answer ends with the move. An answer that comes later finds isMoving_ false
    // and changes nothing, unless another move has begun.
    awaited_ = 0;
    // The sign was remembered when the move began, so it is released even if Cancel has meanwhile
    // cleared the selection.
    if (const auto sign = std::exchange(sign_, nullptr))
        sign->SetInHand(false);
    Editor().floors->Grid.ShowBlockEffects(false);
    FacilityMoveMenu->Slide(false);
    Editor().crew->SwitchNpcCollider(true);
    Editor().OpenSelectedMenu();
}
void FacilityMoves::MoveTo(const FacilityBlockData* block) {
    const auto facility = Editor().SelectedFacilityObject();
    if (!facility || !isMoving_)
        return;
    // A tap beside the floor leaves the facility where it is and only changes the hint to say that
    // there is no room.
    if (block)
        facility->UpdateMove(block->Floor, block->X, block->Y);
    Advise(*facility, block && facility->CanStandHere());
}
void FacilityMoves::Advise(const FacilityObjectData& facility, bool canStandThere) {
    // That the floor is full goes first: without another free place, neither of the other two
    // hints would help the player. The place where the facility stood before doesn't count as one.
    UIUtility::SetLabelText(moveHintLabel, TextOf(!facility.HasNewPlace() ? "DIC_NORWEND_FACILITY_MOVE_FULL"
                                                  : canStandThere         ? "DIC_NORWEND_FACILITY_MOVE_HINT"
                                                                          : "DIC_NORWEND_FACILITY_MOVE_NO_ROOM"));
}
void FacilityMoves::Turn(float degrees) {
    if (const auto facility = Editor().SelectedFacilityObject(); facility && isMoving_)
        facility->Turn(degrees);
}
void FacilityMoves::OnFacilityList() {
    const auto facility = Editor().SelectedFacilityObject();
    if (!isMoving_ || !facility)
        return;
    Editor().floors->Grid.ShowBlockEffects(true);
    // The facility comes along to the floor now shown and keeps its column and row. These may be
    // taken there, so the hint is worked out again. UpdateMove also renews the effects that show
    // whether it fits.
    facility->UpdateMove(Editor().floors->displayFloor, facility->BlockX, facility->BlockY);
    Advise(*facility, facility->CanStandHere());
}

void FacilityMoves::OnMoveMenuDecision() {
    const auto facility = Editor().SelectedFacilityObject();
    const bool isHeldUp = UINorwendAlertDuvar::IsBattleEventStacked() &&
                          !TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialLottery);
    // A set awaited_ means that one request is still on its way, so a second tap on the button
    // sends nothing.
    if (!facility || !isMoving_ || awaited_ || isHeldUp || !NetworkManager::ExistSender())
        return;
    if (!facility->CanStandHere())
        return CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REPLACE_ERROR3"));
    // The serial is noted before the request goes out, as the answer itself brings only whether it
    // succeeded.
    awaited_ = facility->SerialCode;
    NorwendFacilityInstallModel::RequestSetFacility(true, facility->SerialCode, facility->Floor,
                                                    static_cast<std::uint8_t>(facility->BlockX),
                                                    static_cast<std::uint8_t>(facility->BlockY), facility->Rot());
}
static std::string KeptText(const FacilityObjectData& facility) {
    // The text doubles as the key by which the notification is removed. It depends on IsTempSet,
    // so that flag has to be the same when the notice is added and when it is removed.
    return FormatText(TextOf(facility.IsTempSet ? "DIC_NORWEND_FACILITY_KEPT" : "DIC_NORWEND_FACILITY_PUT_BACK"),
                      OrEmpty(facility.MasterData).name);
}
void FacilityMoves::TellWhatIsKept() const {
    const auto facility = Editor().SelectedFacilityObject();
    if (!facility || !isMoving_ || awaited_)
        return;
    auto& news = FieldNotificationModel::Get();
    // Removing the same text first keeps a player who tries to leave several times from piling up
    // equal notices.
    news.RemoveNotificationByText(KeptText(*facility));
    news.Add(KeptText(*facility));
}
// It stays where he has put it until the server tells the whole floor.
void FacilityMoves::OnUpdateNorwendFacilitySet(bool isDone) {
    auto& floors = *Editor().floors;
    auto* facility = floors.Find(std::exchange(awaited_, 0));
    if (!facility || !isMoving_)
        return;
    // Editing ends before the menu closes, as CloseMoveMenu opens the menu of the selected
    // facility again. Grid and list are filled first for the same reason: whatever runs from there
    // finds the facility in place.
    facility->OnEditDecision();
    floors.Grid.Install(facility->BlockX, facility->BlockY, facility->Side(), facility->SerialCode);
    floors.ObjectInstallList.emplace_back(*facility);
    CloseMoveMenu();
    FieldNotificationModel::Get().RemoveNotificationByText(KeptText(*facility));
    // The exchange stands first in the condition so that bought_ is cleared by any answer that
    // gets this far. The window thus comes at most once for a purchase, and only if the server
    // agreed.
    if (std::exchange(bought_, 0) == facility->SerialCode && isDone && facility->MasterData)
        UINorwendFacilityFirstInstalledWindow::Show(*facility->MasterData);
}

void FacilityMoves::OnMoveMenuCancel() {
    const auto facility = Editor().SelectedFacilityObject();
    // Only a new facility needs the question, because cancelling takes it off the floor. One that
    // stood there before simply returns to its old place.
    if (facility && facility->IsTempSet)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_NORWEND_FACILITY_MOVE_CANCEL"), {this, &FacilityMoves::Cancel});
    else
        Cancel();
}
void FacilityMoves::Cancel() {
    // Other methods call this without knowing whether something is being moved. The exchange makes
    // it do nothing then, and also keeps a nested call from undoing the move twice.
    if (!std::exchange(isMoving_, false))
        return;
    auto& editor = Editor();
    auto& floors = *editor.floors;
    if (const auto facility = editor.SelectedFacilityObject()) {
        const bool isNew = facility->IsTempSet;
        // The old place has to be restored before the floor is compared and the grid is filled, or
        // the abandoned blocks would be marked as taken.
        facility->OnEditCancel();
        // Picked up on floor 1 and carried to floor 2, a facility has Floor 1 again here while
        // displayFloor is 2. It must not take up blocks on the floor shown, so it sleeps and is no
        // longer selected.
        if (isNew || facility->Floor != floors.displayFloor) {
            facility->Dormancy();
            editor.Select(nullptr);
        } else {
            floors.Grid.Install(facility->BlockX, facility->BlockY, facility->Side(), facility->SerialCode);
            floors.ObjectInstallList.push_back(facility);
        }
    }
    CloseMoveMenu();
}

// ---- Into storage

void FacilityMoves::Store() {
    // The serial is captured and not the facility, which is looked up again once the player has
    // answered. If it has gone by then, nothing is sent.
    const auto store = [this, serial = Editor().SelectedFacilityObject()->SerialCode] {
        const auto* facility = Editor().floors->Find(serial);  // what it yields may have closed its menu since
        if (!facility)
            return;
        if (facility->IsKind(Type::sound_player))
            SoundPlayerModel::Get().PlaySoundTrack(nullptr);
        NorwendFacilityInstallModel::RequestSetFacility(false, facility->SerialCode, facility->Floor,
                                                        static_cast<std::uint8_t>(facility->BlockX),
                                                        static_cast<std::uint8_t>(facility->BlockY), facility->Rot());
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_NORWEND_FACILITY_STORE_DIALOG"), {this, store});
}

// ---- Picked elsewhere

// The editor closes meanwhile. Whoever leaves the inventory without a choice is back where he was.
void FacilityMoves::Replace() {
    using Inventory = UIInventoryWindowBase;
    constexpr auto kPage = Inventory::InventoryTabType::NorwendFacility;
    const auto& old = *Editor().SelectedFacilityObject();
    // Only the serial outlasts the closing of the editor; Take looks up the facility by it later.
    replaced_ = old.SerialCode;
    Inventory::OnLeft = {this, [this](bool hasLeft) {
                             const std::uint32_t kept = std::exchange(replaced_, 0);
                             if (hasLeft)
                                 Editor().HoldAgain(kept);
                         }};
    Inventory::Wishes.ReplacedFacility = OrEmpty(old.MasterData).name.Str();
    auto& room = Inventory::Wishes.ReplacedRoom;
    // Looks for the side of the largest square that fits at the old facility's place, growing
    // until one fails. If sides 1 and 2 fit and 3 doesn't, room ends at 2; if not even 1 fits, it
    // stays 0. The old serial is passed so that its own blocks don't stand in the way.
    for (room = 0; Editor().floors->Grid.CanInstalled(old.BlockX, old.BlockY, room + 1, old.SerialCode);)
        ++room;
    Inventory::KeepTabListOnToggle = true;
    Inventory::ShowInventory(
        InventoryTab::Category::Norwend, kPage,
        {.onInventoryOpen = {this, [](Inventory& window) { window.ShowOnlySpecifiedTab({kPage}); }}});
}

void FacilityMoves::OnSelectedItemFromOutSide(const Item& item, bool isPurchase) {
    // A choice that is still being carried out gives way to the new one. It may have been stopped
    // while the camera was turned to the core, hence the look back.
    taking_.Stop();
    Editor().stage->LookBack();
    Editor().guide->SetRecommendation(false);
    // Whatever is in the hand has to be put back before another facility can be held.
    Cancel();
    Editor().beasts->LeaveFloor();  // no facility has room there
    // Serial and code are copied, since the coroutine runs on after this call while item is only a
    // reference. Taking replaced_ by exchange makes sure that the next choice doesn't replace the
    // same facility again.
    taking_ = Start(Take({item.Serial, item.ItemCode}, std::exchange(replaced_, 0), isPurchase));
}

// The editor may just have opened: the floor comes first.
Routine FacilityMoves::Take(Picked item, std::uint32_t replaced, bool isPurchase) {
    constexpr double kPatience = 20;
    auto& floors = *Editor().floors;
    co_await Until([&] { return !floors.Grid.Blocks().empty() && !Editor().stage->IsLoading(); }, kPatience);
    // A wish to replace goes first. Without one, an item that already stands on the floor is just
    // selected, and only what is left is put in the player's hand.
    if (auto* old = floors.Find(replaced)) {
        ReplaceBy(item, *old);
        co_return;
    }
    if (auto* installed = floors.FindInstalled(item.serial)) {
        Editor().Select(installed);
        co_return;
    }
    if (isPurchase)
        co_await PurchaseDirection(item.code);
    // Zero for what was merely in storage, so the window for a first installation comes after a
    // purchase only.
    bought_ = isPurchase ? item.serial : 0;
    StartInstallationMode(item);
}

void FacilityMoves::ReplaceBy(const Picked& item, FacilityObjectData& old) {
    auto& floors = *Editor().floors;
    const auto row = NorwendFacilityTableHelper::GetItem(item.code);
    // The same item can't stand in two places, so this is refused before its size is looked at.
    if (floors.FindInstalled(item.serial))
        return CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REPLACE_ERROR2"));
    if (!row || !floors.Grid.CanInstalled(old.BlockX, old.BlockY, row->requiredBlock, old.SerialCode))
        return CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REPLACE_ERROR3"));
    // Nothing is changed on the floor here; the old facility stays until the server's news
    // arrives.
    NorwendFacilityInstallModel::RequestReplaceFacility(old.SerialCode, item.serial, old.Floor,
                                                        static_cast<std::uint8_t>(old.BlockX),
                                                        static_cast<std::uint8_t>(old.BlockY), old.Rot());
}

void FacilityMoves::StartInstallationMode(const Picked& item) {
    auto& editor = Editor();
    auto& floors = *editor.floors;
    const auto row = NorwendFacilityTableHelper::GetItem(item.code);
    UIModelView* view = editor.stage->View();
    if (!row || !view)
        return;
    // The search is for the side the facility needs, so a floor with single free blocks can still
    // be too full for a larger one.
    const auto* block = floors.Grid.FirstPlaceFor(row->requiredBlock);
    if (!block)
        return CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_REPLACE_ERROR1"));
    auto& facility = floors.MakeFacility(item.serial, *view);
    // This gives the facility its row, its place and its mark as new before editing starts:
    // OnEditStart notes that place, and OpenMoveMenu chooses its buttons by the mark. OpenMoveMenu
    // calls OnEditStart a second time, which leaves the noted place alone.
    facility.TempSet(item.code, block->Floor, block->X, block->Y);
    facility.OnEditStart();  // no other menu comes first
    editor.Hold(&facility);
    OpenMoveMenu();
    // Raised last, so that listeners find the facility selected and the move under way.
    SelectedItemFromOutSideFinish.Raise(Item(item.serial, item.code));
}

// The core is glad, and the player reads what he has bought.
Routine FacilityMoves::PurchaseDirection(std::uint64_t code) {
    constexpr float kLook = 1, kAct = 1;
    auto& core = Editor().core->CoreObjectInfo;
    Editor().stage->LookAt({24, {0, 13, -18}});
    co_await Seconds(kLook);
    core.RequestAction(Norwend::ClAction::NorwendFacilityCoreExecutionActionCode);
    co_await Seconds(kAct);
    WindowManager::CreateAndOpen<UIPurchaseNorwendPartsInfo>(
        WindowIndex::PurchaseNorwendPartsInfo, {},
        [code](UIPurchaseNorwendPartsInfo& window) { window.Set(code, false); });
    co_await WindowManager::UntilClosed(WindowIndex::PurchaseNorwendPartsInfo);
    // Camera and core are reset only after the window has closed. If the routine is stopped
    // earlier, OnSelectedItemFromOutSide turns the camera back itself.
    Editor().stage->LookBack();
    core.RequestAction(Norwend::ClAction::NorwendFacilityIdleAction);
}
