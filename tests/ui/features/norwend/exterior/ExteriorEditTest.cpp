/*
 * The wagon's editor is driven by gestures, buttons and server messages, and what comes of it is
 * read from the model, from the editor's mode and from the requests. The fixture enters the field
 * and opens the editor, so a test begins with the wagon in view. Requests are just noted, and a
 * test sends the server's word itself, which is how the time before an answer can be looked at.
 * Places are mostly compared in the wagon's own space, as the wagon may turn in between.
 */
#include "characters/looks/FieldNorwendParts.h"
#include "core/WindowIndex.h"
#include "core/input/InputControl.h"
#include "core/input/ScreenInputController.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "protocol/norwend_exterior_slot_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "protocol/setting_norwend_parts_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/exterior/UINorwend.h"
#include "ui/features/norwend/exterior/UINorwendExteriorEdit.h"
#include "ui/features/norwend/exterior/UINorwendExteriorGuide.h"
#include "ui/features/norwend/exterior/UINorwendPartsController.h"
#include "ui/features/norwend/parts/UINorwendBodyInventory.h"
#include "ui/widgets/UIModelViewManager.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using VIEW_MODE = UINorwendExteriorEdit::VIEW_MODE;

// The player's wagon with a cannon (1) and a harpoon (2), and a shield (3) in his store.
class ExteriorEditTest : public FieldGame {
public:
    // Replaces the changes of the request before, so sent holds the last request alone, while the
    // bodies below are collected.
    void OnParts(const std::vector<setting_norwend_parts_struct>& changes) { sent = changes; }
    void OnSave(const norwend_exterior_slot_struct& look) { saved = look; }
    void OnBody(std::uint32_t serial) { bodies.push_back(serial); }

protected:
    // The order matters: listeners and owned parts are there before the field is entered, and the
    // editor is opened after that. It needs a moment until the window can be fetched. A part's
    // code is 21000000000 plus its serial, so the shield with serial 3 has 21000000003.
    ExteriorEditTest() {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_set_norwend_parts.Add(this, &ExteriorEditTest::OnParts);
        server.receiver.C2A_request_set_norwend_exterior.Add(this, &ExteriorEditTest::OnSave);
        server.receiver.C2A_request_change_norwend_body.Add(this, &ExteriorEditTest::OnBody);
        for (std::uint32_t serial = 1; serial <= 3; ++serial)
            Owned()[serial] = Shared<NorwendPartsInventoryInfo>::Make(
                norwend_parts_struct{serial, 21000000000u + serial, 0, 0, 0, 0});
        Enter();
        OpenWindow(WindowIndex::NorwendExteriorEdit);
        Step(1);
        editor = WindowManager::GetWindow<UINorwendExteriorEdit>();
    }
    // The model's own dictionary and not a copy: changing it changes what the player owns, without
    // a word from the server.
    static ItemInventoryModel::Parts& Owned() { return ItemInventoryModel::Get().NorwendPartsInventoryDic; }
    // Looks through the parts that stand on the wagon now, so ask again after an update instead of
    // keeping the reference. A missing part throws, which ends the test there.
    NorwendPartsFieldData& Mounted(std::uint32_t serial) {
        for (const auto& part : editor->uiNorwend->cashedNorwendFieldData->NorwendPartsData)
            if (part->Serial == serial)
                return *part;
        throw std::runtime_error("it isn't mounted");
    }
    // The player's finger on the side of the house.
    void TapHouse() {
        const auto& view = *editor->uiNorwend;
        // The point is given in the wagon's space, then taken to the world and to the screen, so
        // it meets the same side however the wagon is turned. It goes straight to the controller,
        // past the recognition of gestures.
        const Vector3 house = view.NorwendModel->ToWorld({0, 1.6f, -1.35f});
        editor->uiNorwendPartsController->MoveParts(Vector2(view.GetCamera()->WorldToScreenPoint(house)));
    }
    // Works on a copy, so the record in the test's world keeps its parts. The list is the whole
    // equipment: what isn't in it comes off the wagon.
    void Tell(const std::vector<equip_norwend_parts_struct>& parts) {
        auto wagon = records.self.norwendinfo;
        wagon.equipparts = parts;
        server.sender.A2C_update_self_norwend(field->SelfObjectID, wagon);
        Step(0.5f);
    }

    Ref<UINorwendExteriorEdit> editor;
    std::vector<setting_norwend_parts_struct> sent;
    norwend_exterior_slot_struct saved;
    std::vector<std::uint32_t> bodies;  // that the server was asked for
};

// A drag moves the view, the right button and two fingers turn the wagon: from how it stands, and never from a button.
TEST_F(ExteriorEditTest, TheWagonFollowsTheHand) {
    const auto input = InputControl::GetInstance();
    auto* back = editor->GetObject().FindDescendant("back");
    const auto& view = *editor->uiNorwend;
    const auto heading = [&] { return view.NorwendModel->LocalAngles().y; };
    const float before = heading();
    input->ScreenDraggedMouseRightButton.Raise(back, back, {30, 0}, {});
    // One degree for each unit of the drag, against its direction.
    EXPECT_NEAR(heading(), before - 30, 0.1f);
    // The first target is empty here, as for a drag that didn't begin on the view, and the wagon
    // stays as it is.
    input->ScreenDraggedMouseRightButton.Raise(nullptr, back, {30, 0}, {});
    input->ScreenPinched.Raise(back, {500, 0}, {400, 0});  // where the fingers lie
    EXPECT_NEAR(heading(), before - 30, 0.1f);
    // The line between the fingers turns from (-100, 0) to (0, 100), a right angle, and the wagon
    // turns by the same 90 degrees. The pinch before it just gave the line to start from. Adding
    // 30 takes out the drag above.
    input->ScreenPinched.Raise(back, {500, 0}, {500, 100});
    EXPECT_NEAR(std::abs(heading() - before + 30), 90, 0.1f);

    // 50 drags of 20 are 1000 units each way, far more than the view allows, so it ends exactly at
    // its limits, 3 and 14.
    for (int i = 0; i < 50; ++i)
        input->ScreenDragged.Raise(back, back, {20, 20}, {});
    EXPECT_EQ(view.Place().x, 3);
    EXPECT_EQ(view.Place().z, 14);
}

TEST_F(ExteriorEditTest, AFingerFindsTheCoreHoweverSmallItIs) {
    const auto& core = *editor->uiNorwend->Core.Root;
    const Vector3 middle = core.ToWorld({0, 0.8f, 0});  // between its arms
    // The tap goes in as a screen event on the background, so the editor itself has to find the
    // core under that point.
    InputControl::GetInstance()->ScreenTapped.Raise(
        editor->GetObject().FindDescendant("back"),
        Vector2(editor->uiNorwend->GetCamera()->WorldToScreenPoint(middle)));
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ShopWindow));
}

TEST_F(ExteriorEditTest, APartStaysWhereThePlayerHasPutIt) {
    // The last argument is false for a part the player owns and true for one he is looking at for
    // purchase.
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    ASSERT_EQ(editor->CurrentViewMode(), VIEW_MODE::PARTS_EDIT);
    EXPECT_FALSE(editor->GetConfirmButton()->IsClickable());  // it stands nowhere yet
    TapHouse();
    // A Ref tells when its object is gone, which is used below once the part has been confirmed.
    const Ref<NorwendPartsFieldData> held = editor->uiNorwendPartsController->FieldData;
    const auto& wagon = editor->uiNorwend->NorwendModel;
    const Vector3 place = wagon->ToLocal(held->GetObject().Position()), up = held->GetObject().Up();
    EXPECT_GT(Distance(place, {}), 1);
    EXPECT_LT(up.y, 0.9f);  // it follows the wall
    Press("UINorwendExteriorEdit.OnClickPartsEditConfirm");
    // Two changes go out together: the first would take off a part that had to make room, the
    // second puts on the new one.
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].parts.serial, 0u);  // it takes nobody's place
    EXPECT_EQ(sent[1].attach, 1u);
    EXPECT_EQ(sent[1].parts.serial, 3u);
    EXPECT_EQ(sent[1].parts.movable, 1u);
    // The part in hand goes away with the confirmation. The one on the wagon is built from the
    // server's update.
    EXPECT_FALSE(held);

    // The server's word is made from what was sent, with the code filled in. So the place has to
    // survive the way through the request and back.
    auto part = sent[1].parts;
    part.code = 21000000003;
    Tell({part});
    EXPECT_NEAR(Distance(wagon->ToLocal(Mounted(3).GetObject().Position()), place), 0, 0.05f);
    // The cannon and the harpoon aren't in the list, so the shield stands alone.
    EXPECT_EQ(editor->uiNorwend->cashedNorwendFieldData->NorwendPartsData.size(), 1u);
}

TEST_F(ExteriorEditTest, APartStandsUprightAsSoonAsItNeedntFollowTheSlope) {
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    TapHouse();
    const auto& part = editor->uiNorwendPartsController->FieldData->GetObject();
    // Taken out of the wagon's turn, so that the same slope gives the same vector before and after
    // the quarter turn below.
    const auto up = [&] { return editor->uiNorwend->NorwendModel->Rotation().Inverse() * part.Up(); };
    const Vector3 wall = up();
    EXPECT_LT(wall.y, 0.9f);
    Press("UINorwendExteriorEdit.checkBoxForAllowedRotateParts");
    EXPECT_NEAR(up().y, 1, 0.01f);
    // The wagon turns while the part stands upright. The slope that comes back with the second
    // press must be the wall's as it is now, not a direction remembered from before the turn.
    editor->uiNorwend->Turn({0, 90, 0});
    Press("UINorwendExteriorEdit.checkBoxForAllowedRotateParts");
    EXPECT_NEAR(Distance(up(), wall), 0, 0.01f);
}

TEST_F(ExteriorEditTest, APartMayStandOnTheDriversSeat) {
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    const auto& view = *editor->uiNorwend;
    auto& hand = *editor->uiNorwendPartsController;
    const Vector3 seat{0, 1.48f, 0.5f};
    hand.MoveParts(Vector2(view.GetCamera()->WorldToScreenPoint(view.NorwendModel->ToWorld(seat))));
    // The part needn't meet the point exactly, but it must stay within half a unit of the seat and
    // count as standing on the body. A hit on something behind it would fail this.
    EXPECT_LT(Distance(view.NorwendModel->ToLocal(hand.FieldData->GetObject().Position()), seat), 0.5f);
    EXPECT_TRUE(hand.IsInstallNorwendBody);
}

TEST_F(ExteriorEditTest, TheBackKeyClosesTheListOfPartsFirst) {
    Press("UINorwendExteriorEdit.OnClickEquipmentOverviewButton");
    // One press of the back key takes one layer away: the list goes, the editor stays.
    PressBack();
    EXPECT_FALSE(editor->IsListShown());
    EXPECT_TRUE(editor->IsOpen());
}

// It would close the wagon with it.
TEST_F(ExteriorEditTest, WhatIsOpenHasNoWayOutOfTheMenuBesideIt) {
    auto& menu = OpenWindow(WindowIndex::GameMenu);
    const auto& close = *menu.GetObject().FindDescendant("closeButton");
    // Presses, gives the menu a moment and looks again. It asks for the whole hierarchy, as the
    // button may be hidden through a parent.
    const auto press = [&](const char* button) {
        Press(button);
        Step(0.3f);
        return close.IsActiveInHierarchy();
    };
    EXPECT_TRUE(close.IsActiveInHierarchy());
    EXPECT_FALSE(press("UINorwendExteriorEdit.OnClickEquipmentOverviewButton"));
    // The same button opens and closes the list, so the second press brings the way out back.
    EXPECT_TRUE(press("UINorwendExteriorEdit.OnClickEquipmentOverviewButton"));
    // The choice of a body hides it as well, until that is cancelled.
    editor->ChangeViewMode(VIEW_MODE::SWITCH_BODY);
    Step(0.3f);
    EXPECT_FALSE(close.IsActiveInHierarchy());
    EXPECT_TRUE(press("UINorwendExteriorSlots.OnClickSaveCancel"));
}

TEST_F(ExteriorEditTest, AMovedPartGoesBackWhenThePlayerThinksBetter) {
    // The mounted part is moved itself and no copy of it, so this reference can be asked before,
    // during and after the move.
    auto& cannon = Mounted(1).GetObject();
    const Vector3 before = cannon.Position();
    editor->OnSelectParts(Mounted(1));
    Press("UINorwendExteriorEdit.OnClickMoveParts");
    TapHouse();
    EXPECT_GT(Distance(cannon.Position(), before), 0.3f);
    // Cancelling has to restore the old place without the server, which never heard of the move.
    Press("UINorwendExteriorEdit.OnClickCancel");
    Step(0.1f);
    EXPECT_NEAR(Distance(cannon.Position(), before), 0, 0.05f);
    EXPECT_TRUE(sent.empty());
}

TEST_F(ExteriorEditTest, AMoveThatIsRefusedDidntHappen) {
    auto& cannon = Mounted(1).GetObject();
    const Vector3 before = cannon.Position();
    editor->OnSelectParts(Mounted(1));
    Press("UINorwendExteriorEdit.OnClickMoveParts");
    TapHouse();
    Press("UINorwendExteriorEdit.OnClickPartsEditConfirm");
    // The part is already at its new place while the answer is still out. That is why a refusal
    // has something to undo.
    EXPECT_GT(Distance(cannon.Position(), before), 0.3f);
    // A first value other than 0 refuses. The changes come back with it, so it is known which
    // parts have to return.
    server.sender.A2C_response_set_norwend_parts(1, sent);
    Step(0.1f);
    EXPECT_NEAR(Distance(cannon.Position(), before), 0, 0.05f);
}

TEST_F(ExteriorEditTest, APartIsStored) {
    editor->OnSelectParts(Mounted(2));
    Press("UINorwendExteriorEdit.OnClickStoreParts");
    ASSERT_EQ(sent.size(), 1u);
    // The whole struct is compared: attach is 0, and the serial is all it tells of the part,
    // without the place it had.
    EXPECT_EQ(sent[0], (setting_norwend_parts_struct{0, {0, 2, 0, {{0, 0, 0, 1}, {}, ""}, 0}}));
}

TEST_F(ExteriorEditTest, WhatNobodyOwnsIsNotPlaced) {
    // The shared pointer is taken before the entry is erased, or there would be no part left to
    // hand to the editor.
    const auto sold = Owned().Get(3);
    Owned().Erase(3);
    editor->AddNorwendParts(*sold, false);
    Step(0.2f);
    EXPECT_EQ(editor->CurrentViewMode(), VIEW_MODE::NONE);
}

// What the server tells of the old body until then holds.
TEST_F(ExteriorEditTest, PartsComeAlongToANewBody) {
    // The change to body 2 is asked for, but the wagon still has its old body until an update
    // names the new one.
    field->Norwends->SendRequestNorwendEquip(2);
    auto wagon = records.self.norwendinfo;
    // Keeps the cannon alone. This update must refresh what will come along, yet send nothing, as
    // the body is still the old one.
    wagon.equipparts.resize(1);  // the harpoon was taken off just before
    server.sender.A2C_update_self_norwend(field->SelfObjectID, wagon);
    Step(0.1f);
    EXPECT_TRUE(sent.empty());
    wagon.main_body_serial = 2;
    wagon.equipparts.clear();
    server.sender.A2C_update_self_norwend(field->SelfObjectID, wagon);
    Step(0.1f);
    ASSERT_EQ(sent.size(), 1u);
    // The new body arrives bare, and the editor asks for what the old one wore last: the cannon,
    // without the harpoon that was taken off in between.
    EXPECT_EQ(sent[0].parts.serial, 1u);
}

// The body in use can't be taken once more, nor a part for which there is no place.
TEST_F(ExteriorEditTest, TheStatusWindowOffersWhatTheWagonCouldWear) {
    item_struct caravan;
    caravan.serial = 2;
    caravan.itemcode = 20000000002;
    // A second body is put into the store, so there is one to choose beside the one in use.
    ItemInventoryModel::Get().NorwendBodyInventoryDic[2] = Shared<NorwendBodyInventoryInfo>::Make(caravan);
    const auto open = [&] {
        Press("UINorwendExteriorEdit.OnClickNorwendStatus");
        Press("UINorwendBodyInfo.OnClickInventory");
        Wait(0.5f);
    };
    open();
    for (const auto* cell : ui.FindAllBelow<UINorwendBodyListCell>()) {
        Tap(cell->GetObject());
        Wait(0.5f);
        // The caravan is at index 1 and is the one that may bring up the confirmation. A tap on
        // the body in use must not.
        EXPECT_EQ(IsSeen("UINorwendBodyEquipmentConfirmation"), cell->GetObject().SiblingIndex() == 1);
    }
    Press("UINorwendBodyEquipmentConfirmation.OnClickSubmit");
    Wait(0.5f);
    // Exactly one request in the whole loop, for serial 2, and the status window is closed after
    // it.
    EXPECT_EQ(bodies, std::vector<std::uint32_t>{2});
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::NorwendBodyInfo));

    open();
    Press("UINorwendScrollViewCell.OnClickCell");
    Press("UINorwendPartsEquipmentConfirmation.SubmitButton");
    Step(0.5f);
    // Choosing a part there ends in the editor with the part in hand, as if it had been taken up
    // in the editor itself.
    EXPECT_EQ(editor->CurrentViewMode(), VIEW_MODE::PARTS_EDIT);

    // The part in hand has to be put away first, so that the way to the list is free again.
    Press("UINorwendExteriorEdit.OnClickCancel");
    field->Self->NorwendLevelData = nullptr;  // which has the places
    open();
    Press("UINorwendScrollViewCell.OnClickCell");
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("NotEquippedLabel"));
}

TEST_F(ExteriorEditTest, APartThatFitsNowhereHereIsntInUse) {
    // Every part is refused here, whatever its state, so the reason told must be worked out for
    // each one and not taken from the refusal.
    UIInventoryWindowBase::Wishes.TemporarilyDisableNorwendPartsAction = [](const auto&) { return true; };
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Norwend, InventoryTabType::NorwendParts);
    Step(1);
    const auto cells = WindowManager::GetOpenedInventoryWindow()->Cells();
    ASSERT_EQ(cells.size(), 3u);
    for (const auto* cell : cells) {
        Tap(*cell->GetObject().FindDescendant("buildItemButton"));
        // Serials 1 and 2 stand on the wagon and are in use. Serial 3 is in the store, so for it
        // the reason is that it doesn't fit.
        EXPECT_EQ(Told(), TextOf(cell->Item->Serial == 3 ? "DIC_WHY_DOESNT_FIT" : "DIC_WHY_IN_USE"));
    }
}

TEST_F(ExteriorEditTest, ClosedWhileItShowsAPurchaseItCanBeTurnedAgain) {
    editor->AddNorwendParts(*Owned().Get(3), true);
    Step(0.3f);
    // While a part is shown for purchase, the wagon can't be turned by hand.
    EXPECT_FALSE(editor->uiNorwend->IsOperation);
    // Closed in the middle of it, without the purchase being ended first. The next opening has to
    // begin in the core's mode, with the view free and nothing lying over it.
    WindowManager::Close(WindowIndex::NorwendExteriorEdit);
    Step(1);
    OpenWindow(WindowIndex::NorwendExteriorEdit);
    Step(1);
    EXPECT_TRUE(editor->uiNorwend->IsOperation);
    EXPECT_EQ(editor->CurrentViewMode(), VIEW_MODE::CORE);
    EXPECT_FALSE(IsSeen("invalidInteractiveColliderObject"));
}

// What the player looks at is another exterior; his own is saved.
TEST_F(ExteriorEditTest, APreviewChangesNothing) {
    Press("UINorwendExteriorSlots.OnClickSaveExterior");
    // Two saved exteriors without parts, so that a preview is easily told from the player's own
    // wagon with its two.
    server.sender.A2C_response_get_norwend_exterior({{1, "Bare", 1, 0, {}}, {2, "Old", 1, 0, {}}});
    Step(0.5f);
    ASSERT_EQ(editor->CurrentViewMode(), VIEW_MODE::SWITCH_BODY);
    Press("UINorwendExteriorSlotInfo.OnClickPreviewButton");
    Step(0.5f);
    EXPECT_TRUE(editor->uiNorwend->cashedNorwendFieldData->NorwendPartsData.empty());
    Press("UINorwendExteriorSlots.OnClickSaveNorwendSlotInfo");
    Press("UINorwendExteriorSlotInfo.OnClickApplyButton");
    Press("CommonDialog.Ok");
    Step(0.2f);
    EXPECT_EQ(saved.slot, 1u);
    // Two parts are saved although the preview showed none, so the look comes from what the wagon
    // wears and not from what is in view.
    EXPECT_EQ(saved.parts.size(), 2u);

    Press("UINorwendExteriorSlots.OnClickLoadNorwendSlotInfo");
    PressBack();  // closes the dialog alone
    EXPECT_EQ(editor->CurrentViewMode(), VIEW_MODE::SWITCH_BODY);
    Press("UINorwendExteriorSlots.OnClickLoadNorwendSlotInfo");
    Press("UINorwendExteriorSlotInfo.OnClickApplyButton");
    Press("CommonDialog.Ok");
    Step(0.5f);  // the server is silent
    // Loading only asks the server. Until it answers, the wagon shows its own two parts again, and
    // neither the preview nor the chosen exterior.
    EXPECT_EQ(editor->uiNorwend->cashedNorwendFieldData->NorwendPartsData.size(), 2u);
}

TEST_F(ExteriorEditTest, PartsThatAreBuiltUpTellHowLongThatTakes) {
    EXPECT_FALSE(IsSeen("UIEvolutionRemainingTime"));
    // Puts the end ahead of the server's present time, since that is the clock it is measured by.
    // The model is changed silently, so the same parts are told again to make the wagon look at
    // it.
    Owned().Get(2)->EvolutionExpirdAt = Norwend::GameTime::Now().ConvertToServerTime() + 60'000;
    Tell(records.self.norwendinfo.equipparts);
    EXPECT_TRUE(IsSeen("UIEvolutionRemainingTime"));
    Wait(0.1f);
    // The harpoon leaves the wagon, and its remaining time has to go with it, though the part is
    // still being built up.
    Tell({});
    EXPECT_FALSE(IsSeen("UIEvolutionRemainingTime"));
}

TEST_F(ExteriorEditTest, TheGuideIsQuietOnceThePlayerHasSomethingElseInMind) {
    const auto& guide = editor->GetObject().Get<UINorwendExteriorGuide>();
    EXPECT_TRUE(guide.IsRecommended());
    // Selecting a part is enough to silence the guide, without moving or confirming anything.
    editor->OnSelectParts(Mounted(2));
    Step(0.1f);
    EXPECT_FALSE(guide.IsRecommended());
}

// ---- A part in the player's hand

TEST_F(ExteriorEditTest, APushMovesAPartFromWhereItIsNow) {
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    const auto& push = editor->GetObject().FindDescendant("OnClickUpMove")->Get<Button>();
    EXPECT_FALSE(push.IsClickable());  // it stands nowhere yet
    TapHouse();
    EXPECT_TRUE(push.IsClickable());
    const auto& wagon = *editor->uiNorwend->NorwendModel;
    auto& hand = *editor->uiNorwendPartsController;
    const auto place = [&] { return wagon.ToLocal(hand.FieldData->GetObject().Position()); };
    const Vector3 before = place();
    // Turns the wagon between the tap and the push. The tapped side lies about 1.35 from the axis,
    // so a push from the remembered old point would be off by about 2 * 1.35 * sin(20°) = 0.92,
    // well over the 0.3 allowed.
    editor->uiNorwend->Turn({0, 40, 0});
    // With a Vector3 the part is pushed from where it is, with a Vector2 it goes to a point on the
    // screen.
    hand.MoveParts(Vector3(0, 0.05f));
    EXPECT_LT(Distance(place(), before), 0.3f);
}

TEST_F(ExteriorEditTest, TurnsAboutSeveralAxesStayAsThePlayerSawThem) {
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    TapHouse();
    auto& hand = *editor->uiNorwendPartsController;
    hand.TurnParts({30, 0, 0});
    hand.TurnParts({0, 40, 0});
    const Vector3 ahead = hand.FieldData->GetObject().Forward();
    // Placing the part again at the same point builds its rotation anew. The two turns have to be
    // applied in the order the player made them, since turns about different axes can't be
    // swapped.
    TapHouse();
    EXPECT_LT(Distance(hand.FieldData->GetObject().Forward(), ahead), 0.02f);
}

TEST_F(ExteriorEditTest, AGestureOfTheViewPlacesNothing) {
    // Turns raw touches into gestures. The other tests raise the events or call the controller
    // themselves and do without it.
    scene.Root().Add<ScreenInputController>();
    editor->AddNorwendParts(*Owned().Get(3), false);
    Step(0.2f);
    const auto& view = *editor->uiNorwend;
    const Vector2 house(view.GetCamera()->WorldToScreenPoint(view.NorwendModel->ToWorld({0, 1.6f, -1.35f})));
    Input::TouchBegins(0, house);
    // Each step of the touch gets its own frame, so that beginning, moving and ending are seen one
    // after the other.
    Frames();
    Input::TouchMoves(0, house + Vector2{80, 0});
    Frames();
    Input::TouchEnds(0);
    Frames(2);
    // The finger went 80 to the side before it was lifted, which is a drag and places nothing,
    // though it began on the house.
    EXPECT_FALSE(editor->GetConfirmButton()->IsClickable());
    Input::TouchBegins(0, house + Vector2{40, 0});
    Frames();
    Input::TouchEnds(0);
    Frames(2);
    // Lifted where it came down, it is a tap, and the part now stands somewhere.
    EXPECT_TRUE(editor->GetConfirmButton()->IsClickable());
}

TEST_F(ExteriorEditTest, TheViewIsAsThePlayerHasLeftIt) {
    auto& view = *editor->uiNorwend;
    // Both the heading and the place are changed, as each has to be kept on its own while the
    // window is closed.
    view.Turn({0, 75, 0});
    InputControl::GetInstance()->ScreenDragged.Raise(editor->GetObject().FindDescendant("back"), nullptr, {60, 20}, {});
    const float heading = view.NorwendModel->LocalAngles().y;
    const Vector3 place = view.Place();
    WindowManager::Close(WindowIndex::NorwendExteriorEdit);
    Step(0.5f);
    OpenWindow(WindowIndex::NorwendExteriorEdit);
    Step(1);
    // The same view is asked again through the reference from before, so closing hides the window
    // and doesn't destroy it.
    EXPECT_NEAR(view.NorwendModel->LocalAngles().y, heading, 0.1f);
    EXPECT_LT(Distance(view.Place(), place), 0.01f);
}

TEST_F(ExteriorEditTest, GesturesCountOnceTheViewIsBackFromAPurchase) {
    const Vector3 place = editor->uiNorwend->Place();
    editor->AddNorwendParts(*Owned().Get(3), true);
    // Long enough for the view to arrive at the part, so that closing the purchase starts a way
    // back.
    Step(2.5f);
    Press("UIPurchaseNorwendPartsInfo.OnClickClose");
    Step(0.5f);
    // Half a second later the view is still on its way, and gestures don't count yet.
    EXPECT_FALSE(editor->uiNorwend->IsOperation);
    WindowManager::Close(WindowIndex::NorwendExteriorEdit);
    Step(0.5f);
    OpenWindow(WindowIndex::NorwendExteriorEdit);
    // Hardly any time passes after the opening, so the view must stand at its old place at once
    // and take gestures, without finishing the way it was on.
    Step(0.1f);
    EXPECT_LT(Distance(editor->uiNorwend->Place(), place), 0.01f);
    EXPECT_TRUE(editor->uiNorwend->IsOperation);
}
