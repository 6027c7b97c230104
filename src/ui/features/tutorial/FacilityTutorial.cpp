/*
 * Holds the steps with which a tutorial leads the player through the interior editor: entering it,
 * finding a facility, buying one, putting it down and using it. They are routines that invite a
 * touch or wait until the game's own state shows that something is done, so they have to be
 * awaited in order. If the player leaves on the way or can't pay, the tutorial is put off; if a
 * facility it needs isn't there, it gives up.
 */
#include "FacilityTutorial.h"

#include "UITutorialMenuExplain.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Until.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/FacilityBeasts.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityMoves.h"
#include "ui/features/norwend/interior/FacilitySalesman.h"
#include "ui/features/norwend/interior/FacilitySelectedMenu.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityTutorial);

using Norwend::Models::NorwendFacilityInstallModel;

// The room is to be seen behind whatever is lit.
FacilityTutorial::FacilityTutorial(std::string_view key, Seen seen) : UITutorialMenuBase(key, seen) {
    BackgroundAlpha = 0.3f;
}

// Looked up anew at each call, so that no reference is held over a wait. Conditions that may run
// after the editor has closed ask WindowManager instead, as isDown in PutDown does.
UINorwendFacilityEdit& FacilityTutorial::Editor() {
    return GetWindow<UINorwendFacilityEdit>();
}

Routine FacilityTutorial::EnterFromField(std::string_view textKey) {
    co_await OpenGameMenu(textKey);
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    co_await AwaitWindow(WindowIndex::NorwendFacilityEdit);
    // The window can be there before its floors have blocks, and the view is reset after they have
    // come.
    co_await Await([] { return !Editor().floors->Grid.Blocks().empty(); });
    Editor().stage->ResetGroundAndCamera();
    ShowCore();
}
void FacilityTutorial::ShowCore() {
    Editor().Select(nullptr);
    // Clicked just where the beast floor is on display, to leave it.
    if (Editor().beasts->IsDisplayingBeastFloor())
        Editor().beasts->OnClickBeastFloor();
}
Routine FacilityTutorial::ShowFacility(std::uint32_t serial) {
    Editor().ChangeFloorToFacilityExist(serial);
    // Callers look the facility up right after this, so the step ends when it can be found and not
    // when the change of floor is asked for.
    co_await Await([&] { return static_cast<bool>(Editor().floors->FindInstalled(serial)); });
}
std::uint32_t FacilityTutorial::FindFirst(std::uint32_t effectType) {
    const auto serials = NorwendFacilityInstallModel::GetInstalledFacilitySerial(effectType);
    // GiveUp must not return, since the first element is read right after it.
    if (serials.empty())
        GiveUp("the facility isn't installed");
    return serials[0];
}
Routine FacilityTutorial::GoTo(std::uint32_t effectType) {
    // Looked up before the view moves, so that a missing facility ends the step with the screen
    // unchanged.
    const std::uint32_t serial = FindFirst(effectType);
    co_await ShowFacility(serial);
    Editor().Select(Editor().floors->FindInstalled(serial));
    co_await Seconds(WaitSecond);
}

Routine FacilityTutorial::InviteAboard(Place place, std::string_view textKey, std::function<bool()> isDone) {
    const Vector2 screen = InterfaceRoot::Above(GetObject())->Size();
    // A share of the screen's height: at 1000 it is 340 on an upright screen and 500 on a wide
    // one.
    const float aboveTheFloor = screen.y * (Display::IsUpright() ? 0.34f : 0.5f);
    // The game menu tells whether the player is still inside: when it is missing or closed, he has
    // left.
    const auto hasLeft = [] {
        const auto menu = WindowManager::GetWindow(WindowIndex::GameMenu);
        return !menu || !menu->IsOpen();
    };
    // Either outcome ends the invitation, so hasLeft is asked once more afterwards to tell them
    // apart. Having left counts even if the step is done as well.
    const std::function<bool()> isOver = [&] { return hasLeft() || isDone(); };
    constexpr float kBesidePurses = 90;  // they lie at the top, too
    menuExplain->aside = kBesidePurses;
    co_await Invite(std::move(place), textKey, aboveTheFloor, isOver);
    if (hasLeft())
        PutOff();
}

// An item without a row in the table counts as one that can't be paid. Otherwise the amount held
// must reach the price: 100 pays for 100, 99 doesn't.
bool FacilityTutorial::CanPay(std::uint32_t shopItemCode) {
    const auto row = Norwend::Zoz::ShopTabLineUpItemTableHelper::Get(shopItemCode);
    return row && Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(row->priceCode) >=
                      static_cast<std::int32_t>(row->priceCount);
}
Routine FacilityTutorial::BuyFacility(std::uint32_t shopItemCode, std::string_view textKey, float positionY) {
    ShowCore();
    co_await Seconds(WaitSecond);
    // An open shop isn't enough: it has to have a cell for this very item, or the player is still
    // invited on.
    const auto isInShop = [=] {
        const auto shop = WindowManager::GetWindow<UIShopWindow>();
        return shop && shop->IsOpen() && shop->GetShopItemCell(shopItemCode, false);
    };
    const auto button = PlaceOf("FacilityCore.OnCoreMenuClickShop");
    co_await InviteAboard(button, "DIC_TUTORIAL_NORWEND_FACILITY_30", isInShop);
    if (!CanPay(shopItemCode)) {  // he may have bought something else
        CommonDialogManager::Open_Ok("You can't pay for this yet.\nIt will still be in the shop when you can.");
        PutOff();
    }
    co_await Buy(shopItemCode, textKey, positionY);
    // The purchase brings up a window of its own, and closing it belongs to this step, so that the
    // next one starts from the editor.
    co_await AwaitWindow(WindowIndex::PurchaseNorwendPartsInfo);
    co_await Press("UIPurchaseNorwendPartsInfo.OnClickClose");
}
Routine FacilityTutorial::PutDown(bool isNew, std::string_view textKey) {
    // The facility must be in hand before the invitation starts. Otherwise isDown would be true
    // from the beginning, and the step would end before anything was put down.
    co_await Await([] { return Editor().moves->IsMoving(); });
    const auto button = PlaceOf("FacilityMoves.OnMoveMenuDecision");
    const auto isDown = [] {  // he may look at other pages with it in his hand
        const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
        return editor && editor->IsOpen() && !editor->moves->IsMoving();
    };
    co_await InviteAboard(button, textKey, isDown);
    const auto facility = Editor().SelectedFacilityObject();
    // The window with the message is waited for just where a new facility has such a text. Waiting
    // without one would be for a button that doesn't come.
    if (isNew && facility && !NorwendData::OrEmpty(facility->MasterData).firstInstalledMessage.IsEmpty())
        co_await Press("UINorwendFacilityFirstInstalledWindow.OnClickButton");
    co_await Seconds(WaitSecond);
}
Routine FacilityTutorial::Use(std::string_view textKey) {
    // Null if nothing is selected or the menu has no such button; both end in GiveUp.
    const Button* button =
        Editor().SelectedFacilityObject() ? Editor().SelectedMenu().GetSelectedMenuUseButton(0) : nullptr;
    if (!button)
        GiveUp("no facility is selected");
    co_await Press(button->GetObject(), textKey);
}

Routine FacilityTutorial::PressOnFloor(Ref<SceneObject> spot, std::string_view textKey, float positionY) {
    // Lives in the routine's frame, and so lasts until the press is over.
    ScreenHold menu;  // which narrow screens have over the floor
    menu.Want({GameMenuPart::CloseState});
    constexpr float kSide = 130;
    // A function and not a fixed place, since camera and spot may move. It gives no place while
    // the editor, its view or an active spot is missing.
    const std::function<std::optional<Rect>()> place = [this, spot]() -> std::optional<Rect> {
        const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
        const UIModelView* view = editor ? editor->stage->View() : nullptr;
        if (!view || !spot || !spot->IsActiveInHierarchy())
            return std::nullopt;
        const Vector3 part = view->GetCamera()->WorldToViewportPoint(spot->Position());
        const Vector2 screen = InterfaceRoot::Above(GetObject())->Size();
        // Viewport coordinates run from 0 to 1, so taking off 0.5 measures from the middle of the
        // screen. At a width of 1000, 0.75 gives 250, and half of kSide less gives a left edge of
        // 185.
        return Rect{(part.x - 0.5f) * screen.x - kSide / 2, (part.y - 0.5f) * screen.y - kSide / 2, kSide, kSide};
    };
    co_await PressPlace(place, textKey, positionY);
}

// Clears the view of the floor for as long as this object lives: the facility controls and the
// salesman go now and come back in the destructor.
EmptyFloor::EmptyFloor(UINorwendFacilityEdit& editor) : editor_(editor) {
    editor.SetActiveFacilityUI(false);
    editor.salesman->SetActive(false);
    menu_.Want({GameMenuPart::CloseState});
}
EmptyFloor::~EmptyFloor() {
    // The editor may have closed in the meantime, and then there is nothing to bring back.
    if (!editor_)
        return;
    // Both are switched on whatever they were before, so two of these objects shouldn't overlap:
    // the first to end would bring everything back.
    editor_->SetActiveFacilityUI(true);
    editor_->salesman->SetActive(true);
}
