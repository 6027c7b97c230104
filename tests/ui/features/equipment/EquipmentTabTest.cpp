/*
 * Plays the equipment tab of the character window against a server whose part the tests take over.
 * The fixture fills the inventory and opens the tab on one character; button presses then lead to
 * requests, which the handlers keep in worn, target and spent, and the tests send the answers
 * themselves. Some tests send a whole inventory, others change the shared inventory model directly
 * and raise its update event by hand. The waits between steps give windows time to open, close or
 * be filled before the next press looks for a button in them.
 */
#include "engine/Button.h"
#include "localworld/SampleInventory.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipment_slot_enhance_material_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/shop_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/accessory/UIAccessoryList.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/equipment/EquipmentSlotMaterialSelectWindow.h"
#include "ui/features/equipment/UIAuxiliaryEquipmentList.h"
#include "ui/features/equipment/UIDisplayEquipmentList.h"
#include "ui/features/equipment/UIEquipSelectListWindow.h"
#include "ui/features/equipment/UIEquipmentInfoCell.h"
#include "ui/features/equipment/UIEquipmentListController.h"
#include "ui/features/equipment/UIEquipmentSlotEnhanceWindow.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WayBack.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::CharacterLibraryManager;
using Norwend::Zoz::TextOf;

// What a character of the sample world wears, and what the player makes of it.
class EquipmentTabTest : public ServerGame {
public:
    // Keeps only the latest request. The tuple starts as zeros, so a serial of 0 still means that
    // nothing was asked.
    void OnWear(std::uint32_t serial, std::uint32_t slot, std::uint64_t code) { worn = {serial, slot, code}; }
    void OnEnhance(std::uint32_t, std::uint32_t, std::uint32_t level,
                   const std::vector<equipment_slot_enhance_material_struct>& materials) {
        target = level;
        spent = materials;
    }

protected:
    static constexpr std::uint64_t kRowan = 600000002;

    // The order matters: the inventory has to arrive before the character can be looked up in the
    // model, and the window's callback uses what was found. The last wait lets the tab fill its
    // cells, which the tests search for straight away.
    EquipmentTabTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
        CharacterLibraryManager::GetInstance()->InitializeManager();
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
        server.receiver.C2A_request_character_equipment.Add(this, &EquipmentTabTest::OnWear);
        server.receiver.C2A_request_equipment_slot_enhance_levelup.Add(this, &EquipmentTabTest::OnEnhance);
        rowan = ItemInventoryModel::Get().GetCharacterFromBase(kRowan);
        WindowManager::ShowCharacterWindow([this](CharacterWindow& window) {
            window.lists->SetActiveCharacter(rowan);
            window.ToggleToEquipmentInfoTab(false);
        });
        Wait(0.8f);
    }

    Shared<CharacterInventoryInfo> rowan;
    std::tuple<std::uint32_t, std::uint32_t, std::uint64_t> worn;
    std::uint32_t target = 0;
    std::vector<equipment_slot_enhance_material_struct> spent;
};

TEST_F(EquipmentTabTest, AnotherPieceIsWorn) {
    const auto cells = ui.FindAllBelow<UIEquipmentInfoCell>();
    ASSERT_EQ(cells.size(), 2u);
    EXPECT_EQ(cells[0]->equipInfo()->ItemCode, rowan->EquipmentIds[0]);
    Press("UIEquipmentInfoCell.OnClickChangeEquipment");
    Wait(0.5f);
    const auto choice = ui.FindAllBelow<UIEquipmentSelectCell>();
    ASSERT_GT(choice.size(), 1u);
    // The choice runs from the less rare to the rarer, which is why the last cell is taken as the
    // best piece.
    EXPECT_LE(choice[0]->equipInfo()->Data->rarity, choice[1]->equipInfo()->Data->rarity);
    const auto best = choice.back()->equipInfo()->Data;
    // The name in brackets picks one cell among several of the same class.
    Press("UIEquipmentSelectCell[" + best->name.Str() +
          "].OnClickChangeEquipment");  // nothing is lost by it: no question
    Wait(0.5f);
    // The expected tuple borrows the requested code, so the first comparison covers the serial and
    // the slot, and the second one checks by name that the code belongs to the chosen piece.
    const std::uint64_t chosen = std::get<2>(worn);
    EXPECT_EQ(worn, std::tuple(rowan->Serial, 0u, chosen));
    EXPECT_EQ(Norwend::Zoz::Tables().ItemTable.Find(chosen)->name.Str(), best->name.Str());
    EXPECT_FALSE(IsOpen(WindowIndex::UIEquipSelectListWindow));
    // A refusal must be told to the player and must leave the button usable.
    server.sender.A2C_response_character_equipment(enum_result_state::error_invalid, rowan->Serial, 0, chosen, {});
    EXPECT_NE(Told(), "");
    Press("UIEquipmentInfoCell.OnClickChangeEquipment");  // it can be tried again
}

// It lies in storage, and leads there instead of the shop, which has no second one. Both lead back.
TEST_F(EquipmentTabTest, ALimitNeedsTheHammerAboard) {
    int ledBack = 0;
    // Counts how often the window's own way back is taken. The trips to storage and shop close
    // this window too, yet must not use it up: it stays 0 until the player closes the window
    // himself at the end.
    WindowManager::GetWindow(WindowIndex::CharacterWindow)->ActionOnClose = WayBack::To({this, [&] { ++ledBack; }});
    Press("UIEquipmentInfoCell.OnClickTrainingButton");
    Wait(1);
    const auto storage = WindowManager::GetOpenedInventoryWindow();
    ASSERT_TRUE(storage);
    EXPECT_EQ(storage->CurrentTabType(), InventoryTabType::NorwendFacility);
    EXPECT_TRUE(storage->GetItemCell(UIEquipmentInfoCell::EquipmentTrainingFacilityID));
    // Each text found is followed by a bar, so one bar at the end also means that only one such
    // label is seen.
    const std::string why = TextOf("DIC_EQUIP_BOARD_TRAINING_FACILITY_ERROR_MSG") + "|";
    EXPECT_EQ(TextsOf(ui, "neededForLabel"), why);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(ledBack, 0);
    // Closes the given window and tells whether the character window is back as it was left, on
    // the equipment tab and with the same character.
    const auto leave = [&](const char* close) {
        Press(close);
        Wait(1);
        const auto characters = WindowManager::GetActiveCharacterWindow();
        return characters && characters->CurrentTab() == CharacterWindow::Tab::Equipment &&
               characters->lists->ActiveSerial() == rowan->Serial;
    };
    EXPECT_TRUE(leave("UIInventoryWindow.OnClickClose"));

    // With no hammer left in the inventory, the same button has to lead to the shop.
    auto& others = ItemInventoryModel::Get().OtherItemInventoryInfoDic;
    for (const auto& hammer : others.Select(
             [](const auto& item) { return item->ItemCode == UIEquipmentInfoCell::EquipmentTrainingFacilityID; }))
        others.Erase(hammer->Serial);
    Press("UIEquipmentInfoCell.OnClickTrainingButton");
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::ShopWindow));
    constexpr std::uint32_t kFacilities = 90, kHammer = 100004012;
    // The shop's content comes from the server, so the hammer can be offered for purchase only
    // after this answer.
    server.sender.A2C_response_open_shop(0, {{{kFacilities, {{.shopitemcode = kHammer}}}}});
    Wait(0.5f);
    EXPECT_EQ(TextsOf(ui, "whyLabel"), why);
    WindowManager::Close(WindowIndex::PurchaseConfirmDialog1);
    Wait(0.5f);
    // The shop's way back is taken along before the shop is left for another window. Calling it
    // later must bring the shop again, and closing that shop must still lead to the character.
    const Callback<> toShop = WindowManager::GetWindow<UIShopWindow>()->TakeWayBack({});
    WayBack::GoOn(WindowIndex::ShopWindow);  // for a look at something else
    Wait(1);
    toShop();
    Wait(1);
    EXPECT_TRUE(leave("UIShopWindow.OnClickClose"));
    EXPECT_EQ(ledBack, 0);
    Press("CharacterWindow.OnClickClose");
    EXPECT_EQ(ledBack, 1);
}

// Neither a character that grows meanwhile nor a profile over its window ends what the player is choosing.
TEST_F(EquipmentTabTest, AChoiceGoesOn) {
    // Both windows of choice go through the same two disturbances, first a new inventory and then
    // a hold on the screen that ends again. Each is closed at the end of its round so that the
    // next one starts from the plain tab.
    for (const auto window : {WindowIndex::UIEquipSelectListWindow, WindowIndex::AccessorySelectListWindow}) {
        if (window == WindowIndex::UIEquipSelectListWindow)
            Press("UIEquipmentInfoCell.OnClickChangeEquipment");
        else
            ui.FindBelow<UIAccessoryListCell>()->onChangeSelected();
        Wait(0.5f);
        // The same content again is enough, as the arrival of an inventory is what makes the
        // windows behind the choice refresh.
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(window));
        ScreenHold profile;
        profile.Want({WindowIndex::CharacterWindow});
        Wait(0.3f);
        profile.End();
        Wait(0.3f);
        EXPECT_TRUE(IsOpen(window));
        WindowManager::Close(window);
        Wait(0.5f);
    }
}

TEST_F(EquipmentTabTest, RunesAreNotLostUnasked) {
    const auto piece = rowan->EquipmentInventoryInfos()[0];
    const auto& board = *piece->equipmentBoardInfo;
    // Keeps the board codes and gives the piece one rune, so that changing it would lose
    // something. Without a rune the change is asked for at once, as in AnotherPieceIsWorn.
    piece->UpdateEquipmentBoardInfo(board.baseBoardCode, board.extraBoardCode, board.recommendation, {1}, {});
    Press("UIEquipmentInfoCell.OnClickChangeEquipment");
    Wait(0.5f);
    Press("UIEquipmentSelectCell.OnClickChangeEquipment");
    Wait(0.5f);
    // Still the initial zero: the request has to wait for the player's answer in the dialog.
    EXPECT_EQ(std::get<0>(worn), 0u);
    Press("UIEquipChangeConfirmDialog.OnClickConfirm");
    Wait(0.5f);
    EXPECT_EQ(std::get<0>(worn), rowan->Serial);
}

TEST_F(EquipmentTabTest, ASlotTakesWhatWasChosen) {
    using Window = UIEquipmentSlotEnhanceWindow;
    const auto piece = rowan->EquipmentInventoryInfos()[0];
    WindowManager::CreateAndOpen<Window>({this, [&](Window& window) { window.Setup(rowan, piece); }});
    Wait(0.6f);
    auto& window = *WindowManager::GetWindow<Window>();
    Press("UIEquipmentSlotEnhanceWindow.OnClickLevelUp");
    Frames(2);
    // One press leads two levels above the present one, so a piece at level 3 would now aim for 5.
    EXPECT_EQ(window.TargetLevel(), piece->EnhanceLevel + 2);
    // Works out the need apart from the window, from the present level to the chosen one. At least
    // one piece of the first kind must be needed, or the button could be clickable before anything
    // is chosen.
    const SlotEnhanceNeeds needs(kRowan, 0, piece->EnhanceLevel, window.TargetLevel());
    ASSERT_GT(needs.Pieces[0], 0u);
    EXPECT_FALSE(window.enhanceButton->IsClickable());
    Press("UIEquipmentSlotEnhanceWindow.OnClickCell");
    Wait(0.6f);
    for (auto* cell : ui.FindAllBelow<EquipmentCheckCell>())  // more than are needed do nothing
        cell->onClick();
    Press("EquipmentSlotMaterialSelectWindow.OnClickConfirm");
    Wait(0.6f);
    EXPECT_TRUE(window.enhanceButton->IsClickable());
    Press("UIEquipmentSlotEnhanceWindow.OnClickEnhance");
    Press("CommonDialog.Ok");
    Wait(0.4f);
    EXPECT_EQ(target, window.TargetLevel());
    // Dividing whole numbers keeps only the codes from 1'000'000'000 to 1'999'999'999, which are
    // the pieces of equipment. A code like 1'000'001'211 gives 1 and is counted, while
    // 10'000'000'000 gives 10 and is left out. The sum has to match the need exactly, although
    // every cell was clicked.
    std::uint32_t pieces = 0;
    for (const auto& material : spent)
        pieces += material.itemcode / 1'000'000'000 == 1 ? material.count : 0;
    EXPECT_EQ(pieces, needs.Pieces[0] + needs.Pieces[1] + needs.Pieces[2]);
    // After a refusal the window keeps the choice, so the player can try again without choosing
    // anew.
    server.sender.A2C_response_equipment_slot_enhance_levelup(enum_result_state::error_invalid);
    EXPECT_EQ(Told(), TextOf("DIC_EQUIPMENTSLOTENHANCE_ERROR"));
    EXPECT_TRUE(window.enhanceButton->IsClickable());
}

// Beasts take the crystals of heroes where they have too few of their own.
TEST_F(EquipmentTabTest, OthersCrystalsAreToldOfEachTime) {
    using Window = UIEquipmentSlotEnhanceWindow;
    using Norwend::Zoz::GameSettingsHelper;
    const auto beast = ItemInventoryModel::Get().GetCharacterFromBase(610000002);
    auto& owned = ItemInventoryModel::Get().StackItemInventoryInfoDic;
    // One crystal of the beasts' own against a need of two forces the window to fall back on those
    // of heroes, of which there are plenty.
    for (const auto& [code, count] : {std::pair(GameSettingsHelper::BeastEquipmentSlotEnhanceItemCode(), 1u),
                                      {GameSettingsHelper::HeroEquipmentSlotEnhanceItemCode(), 999u}})
        owned[code] = Shared<StackItemInventoryInfo>::Make(code, count);
    beast->EquipmentInventoryInfos()[0]->EnhanceLevel = 4;  // the next one takes two
    // The hero comes first and must read nothing, since these crystals are his own. The beast
    // comes twice, because the notice must not be limited to the first time.
    for (const auto& one : {rowan, beast, beast}) {
        WindowManager::CreateAndOpen<Window>(
            {this, [&](Window& window) { window.Setup(one, one->EquipmentInventoryInfos()[0]); }});
        EXPECT_EQ(Told(), one == rowan ? "" : TextOf("DIC_EQUIPMENTSLOTENHANCE_CHANGE_CRYSTAL"));
        Press("UIEquipmentSlotEnhanceWindow.OnClickClose");
        Wait(0.5f);
    }
}

// A ring that somebody wears isn't in the inventory, and yet his places are there for it.
TEST_F(EquipmentTabTest, PlacesForAccessoriesAreThereForWhoeverHasOne) {
    auto& owned = ItemInventoryModel::Get();
    // Both are kept aside before the model is emptied: the rings are put back later, and a
    // character without any is picked from the people.
    const auto rings = owned.AccessoryInventoryDic;
    const auto people = owned.CharacterInventoryInfoDic;
    const auto& places = *ui.FindBelow<UIAccessoryList>();
    // Changing the model's dictionaries directly tells nobody, so the update is raised by hand
    // before looking.
    const auto areThere = [&] {
        owned.OnInventoryUpdated.Raise(nullptr);
        return places.GetObject().IsActive();
    };
    owned.AccessoryInventoryDic.Clear();
    EXPECT_TRUE(areThere());
    owned.CharacterInventoryInfoDic.Clear();
    // Somebody whose first place is empty is shown while nobody is left in the model, so no worn
    // accessory can keep the places there.
    auto bare = people.First([](const auto& one) { return !one->Accessories().front(); });
    ASSERT_TRUE(bare);
    ui.FindBelow<UIEquipmentListController>()->Initialize(bare, true);
    EXPECT_FALSE(areThere());
    // Loose rings are enough on their own, even if the character shown wears none.
    for (const auto& [serial, ring] : rings)
        owned.AccessoryInventoryDic[serial] = ring;
    EXPECT_TRUE(areThere());
}

TEST_F(EquipmentTabTest, ANewcomerMeetsPlacesBehindHisEquipmentOnceHeCanOpenThem) {
    constexpr std::uint64_t kMenuItems = 5, kEvolution = 2;
    auto& owned = ItemInventoryModel::Get();
    const auto things = owned.StackItemInventoryInfoDic;
    auto& lists = *ui.FindBelow<UIEquipmentListController>();
    using enum UIEquipmentListController::DisplayListType;
    // Raises the update first, so that the button is judged by the present state of the model.
    const auto isThere = [&] {
        owned.OnInventoryUpdated.Raise(nullptr);
        return lists.GetObject().FindDescendant("auxiliaryButton")->IsActive();
    };
    // The list is shown before its button goes, so that its loss must lead back to the basic one.
    lists.SwitchList(Auxiliary);
    owned.StackItemInventoryInfoDic.Clear();
    EXPECT_TRUE(isThere());
    EXPECT_EQ(lists.ShownList(), Auxiliary);
    // It takes both to hide the button: this flag and an inventory without stacked items. Before
    // the flag it was there without items, and once the items return it is there in spite of the
    // flag.
    server.sender.A2C_request_flag(kMenuItems, {{kEvolution, 1}});
    EXPECT_FALSE(isThere());
    EXPECT_EQ(lists.ShownList(), Basic);
    for (const auto& [code, thing] : things)
        owned.StackItemInventoryInfoDic[code] = thing;
    EXPECT_TRUE(isThere());
}

TEST_F(EquipmentTabTest, EachListIsThere) {
    Press("UIEquipmentListController.OnSwitchAuxiliaryEquipmentListClicked");
    Wait(0.4f);
    EXPECT_EQ(ui.FindAllBelow<UIAuxiliaryEquipmentSlotCell>().size(), 2u);
    Press("UIAuxiliaryEquipmentIndexCell.OnClickIndex");
    Wait(0.5f);
    // Either window will do, depending on whether the place is already unlocked.
    EXPECT_TRUE(HasShown(WindowIndex::UIEquipSelectListWindow) ||
                HasShown(WindowIndex::AuxiliaryEquipmentUnlockIndexDialog));
    Press("UIEquipmentListController.OnSwitchDisplayEquipmentListClicked");
    Wait(0.4f);
    EXPECT_GT(ui.FindAllBelow<UIDisplayEquipmentCell>().size(), 1u);
}
