/*
 * Tests the rune board of a worn piece and the window that raises its limit, with the tests giving
 * the server's answers. Setting a rune takes two requests: a dry run that only asks what would
 * happen, whose answer opens a dialog, and the real one after the player confirms. The fixture
 * notes the requests in asked, attempts and usedProtection, and its helpers answer for the first
 * slot of one character. Most windows read the shared inventory model, so several tests shape what
 * the player owns or wears before opening them or while they are open.
 */
#include "core/LayerUtility.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "devtools/ByName.h"
#include "direction/cameras/EquipmentBoardCameraComponent.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "localworld/SampleInventory.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_effecttype.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/equip_item_struct.h"
#include "protocol/equipboardslot_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/equipment/UIEquipmentBoard.h"
#include "ui/features/equipment/UIEquipmentBoardConfirmDialog.h"
#include "ui/features/equipment/UIEquipmentBoardEffectDialog.h"
#include "ui/features/equipment/UIEquipmentBoardSlot.h"
#include "ui/features/equipment/UIEquipmentLimitBreakWindow.h"
#include "ui/features/equipment/UIRuneEasySetWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

// Runes on the board of what a character of the sample world wears, and the limit above which no more fit.
class RuneBoardTest : public ServerGame {
public:
    // Keeps every request in order, with true for a dry run, so that tests can see both that
    // nothing was asked twice and which step came when.
    void OnRune(std::uint32_t, std::uint32_t, std::uint32_t slot, bool isDryRun) { asked.emplace_back(slot, isDryRun); }
    // The protection is the code of the item used, and 0 means that none was.
    void OnLimitBreak(std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t protection) {
        ++attempts;
        usedProtection = protection;
    }

protected:
    static constexpr std::uint64_t kRowan = 600000002;

    // The inventory comes first, because the character and the piece are looked up in what it
    // brings.
    RuneBoardTest() : ServerGame(kSampleWorld) {
        TellInventory();
        server.receiver.C2A_request_equipment_board_new.Add(this, &RuneBoardTest::OnRune);
        server.receiver.C2A_request_equipment_limitbreak_with_item.Add(this, &RuneBoardTest::OnLimitBreak);
        rowan = ItemInventoryModel::Get().GetCharacterFromBase(kRowan);
        piece = rowan->EquipmentInventoryInfos()[0];
    }
    void TellInventory() { server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {}); }
    // Opens for whatever piece holds at that moment, so a test that changes the equipment has to
    // look the piece up again before calling this.
    UIEquipmentBoard& OpenBoard() {
        UIEquipmentBoard::OpenFor(piece);
        Wait(0.6f);
        return *WindowManager::GetWindow<UIEquipmentBoard>();
    }
    UIEquipmentLimitBreakWindow& OpenLimitBreak(UIEquipmentLimitBreakWindow::EquipmentTabType tab) {
        using Window = UIEquipmentLimitBreakWindow;
        WindowManager::CreateAndOpen<Window>({this, [&](Window& window) { window.Setup(rowan, tab, true); }});
        Wait(0.6f);
        return *WindowManager::GetWindow<Window>();
    }
    void AnswerLimitBreak(std::uint32_t result) {
        server.sender.A2C_response_equipment_limitbreak_with_item(result, rowan->Serial, 0, 0, 0, {});
    }
    // The bits tell which runes are set, one bit for each slot code: slot 1 is 1 << 1, which is 2.
    // An answer to a dry run names the slots in opened but leaves the bits at 0.
    void AnswerRune(std::uint32_t result, const std::vector<std::uint32_t>& opened, std::uint64_t bits) {
        equipboardslot_struct open;
        open.normal = {bits};
        server.sender.A2C_response_equipment_board_new(result, rowan->Serial, 0, 0, opened, {}, open);
    }

    Shared<CharacterInventoryInfo> rowan;
    Shared<EquipmentInventoryInfo> piece;
    std::vector<std::pair<std::uint32_t, bool>> asked;
    int attempts = 0;
    std::uint64_t usedProtection = 0;
};

TEST_F(RuneBoardTest, ARuneIsSet) {
    auto& board = OpenBoard();
    // A rune that isn't set yet has a darkened icon, and full red means that it is set. Slot codes
    // begin at 1, so slot 1 stands at index 0.
    EXPECT_LT(board.slots[0].icon->color->r, 1);
    board.OnSlotClick(1);
    board.OnSlotClick(2);  // one after the other
    // The second click comes before the first is answered, so it must not send anything.
    ASSERT_EQ(asked, (std::vector<std::pair<std::uint32_t, bool>>{{1, true}}));
    // An answer for another serial must not open the dialog here.
    server.sender.A2C_response_equipment_board_new(0, rowan->Serial + 1, 0, 0, {2}, {}, {});  // somebody else's
    Wait(0.6f);
    EXPECT_FALSE(IsOpen(WindowIndex::EquipmentBoardConfirmDialog));
    AnswerRune(0, {1}, 0);
    Wait(0.6f);
    Press("UIEquipmentBoardConfirmDialog.OnClickConfirm");
    Wait(0.3f);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_EQ(asked[1], std::pair(1u, false));
    // A copy of the position from before the answer, to compare with where the board rests once
    // its shaking is over.
    const Vector3 place = board.boardRoot->Position();
    AnswerRune(0, {1}, 1 << 1);
    Wait(1);
    EXPECT_EQ(board.slots[0].icon->color->r, 1);
    EXPECT_LT((board.boardRoot->Position() - place).Length(), 0.01f);  // it has only trembled
}

// A model of the board under a camera, in place of the drawn one.
TEST_F(RuneBoardTest, AModelOfItIsTappedAndSlid) {
    using Norwend::Zoz::InputControl;
    OpenBoard();
    // The slot code is read from the name, so a tap on this object has to give 3.
    auto& place = scene.Root().AddChild("Slot_3");
    place.layer = Norwend::Zoz::LayerUtility::UiModel.Layer();
    place.Add<SphereCollider>();
    auto& view = scene.Root().AddChild("View").Add<Camera>();
    auto& target = scene.Root().AddChild("Target");
    auto& camera = scene.Root().AddChild("Arm").Add<EquipmentBoardCameraComponent>();
    camera.SetUp(view, target, piece);
    camera.AttachInputControlEvent();
    const auto input = InputControl::GetInstance();
    const Vector2 middle = Display::Size() / 2;
    // The middle of the screen is where the camera sees the slot. The tap passes through the
    // camera to the open board, which then asks for a dry run as if its own slot had been clicked.
    input->ScreenTapped.Raise(nullptr, middle);
    EXPECT_EQ(camera.SlotCode, 3u);
    EXPECT_EQ(asked, (std::vector<std::pair<std::uint32_t, bool>>{{3, true}}));

    Wait(0.6f);
    input->ScreenDragged.Raise(nullptr, nullptr, {}, middle);  // closes what tells of the piece
    Wait(0.6f);
    // Three screen heights in one movement are far more than the board allows, so the target ends
    // up past its limit while the finger is still down.
    input->ScreenDragged.Raise(nullptr, nullptr, {}, middle - Vector2{Display::Size().y * 3, 0});
    EXPECT_GT(target.Position().z, camera.CameraMoveToLimitZ.y);
    Frames(1);
    // Letting go starts the return. After three seconds the target has to be back at the upper end
    // of its range.
    input->ScreenDragEnd.Raise(nullptr, nullptr);
    Wait(3);
    EXPECT_NEAR(target.Position().z, camera.CameraMoveToLimitZ.y, 0.1f);
    // The input control is a shared instance that the camera has attached itself to, so it is
    // removed before the next test.
    InputControl::deleteInstance();
}

TEST_F(RuneBoardTest, ItIsToldWhatIsInTheWay) {
    OpenBoard().OnSlotClick(19);
    AnswerRune(enum_result_state::error_equipmentboard_limited_level, {19}, 0);
    Wait(0.6f);
    // With the level in the way, confirming would be of no use. The dialog gives the reason and
    // offers the way to the limit break instead.
    const auto& dialog = *WindowManager::GetWindow<UIEquipmentBoardConfirmDialog>();
    EXPECT_EQ(dialog.ResultLabel->text.Get(), TextOf("DIC_EQUIP_BOARD_RESULT_MSG_2"));
    EXPECT_FALSE(dialog.ConfirmButton->GetObject().IsActive());
    EXPECT_TRUE(dialog.EquipLimitBreakButton->GetObject().IsActive());
}

TEST_F(RuneBoardTest, WhoCantPayForAnyRuneReadsWhy) {
    Norwend::Zoz::Config::GetGameConfig().ShowSetRuneConfirmDialog.SetValue(false);
    OpenBoard();
    inventory_struct nothing;
    // The flag names the parts that an inventory message carries. Only the stacks are marked here,
    // so the characters and their equipment stay as they are.
    nothing.flag = 1u << enum_inventory_type::stack;
    // Each stack has to be listed with a count of 0 to be used up.
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        nothing.stackitem.stackitems.push_back({code, 0});
    server.sender.A2C_update_inventory(nothing, {});
    Press("UIEquipmentBoard.OpenRuneEasySetWindow");
    EXPECT_EQ(Told(), TextOf("DIC_EQUIP_RUNE_EASY_SET_MATERIAL_NOT_ENOUGH"));
}

TEST_F(RuneBoardTest, PlacesThatComeLaterAreJoinedToTheOthers) {
    auto inventory = LocalWorld::SampleInventory();
    auto& characters = inventory.character.characters;
    // Refers into the local inventory, so each call of wear changes what is sent next.
    auto& worn = std::find_if(characters.begin(), characters.end(), [&](const auto& one) {
                     return one.serial == rowan->Serial;
                 })->equipment[0];
    const auto wear = [&](std::uint32_t extraBoard) {
        // Fields that aren't named become zero, so the piece has no runes, and only the extra
        // board differs between the two calls.
        worn = {.itemcode = 1'000'001'211, .boardcode = extraBoard};  // with a small board of its own
        server.sender.A2C_update_inventory(inventory, {});
    };
    wear(0);
    // The message has changed what is worn, so the piece kept by the fixture is looked up once
    // more.
    piece = rowan->EquipmentInventoryInfos()[0];
    const auto& board = OpenBoard();
    EXPECT_EQ(board.lineRoot->Children().size(), 12u);
    // The extra board arrives while the window is open. Its places must appear within two frames
    // and bring 14 more lines, from 12 to 26.
    wear(1);
    Frames(2);
    EXPECT_TRUE(board.slots[21].GetObject().IsActive());
    EXPECT_EQ(board.lineRoot->Children().size(), 26u);
}

TEST_F(RuneBoardTest, WhoSeemsToHaveTheGoldAsksAgain) {
    OpenBoard().OnSlotClick(1);
    AnswerRune(enum_result_state::error_equipmentboard_notenough_gold, {1}, 0);
    Wait(0.6f);
    Press("UIEquipmentBoardConfirmDialog.OnClickConfirm");
    Wait(0.3f);
    // The server speaks of too little gold, but by the inventory there is enough. Selling
    // something wouldn't help then, so confirming sends a new request.
    EXPECT_FALSE(IsOpen(WindowIndex::SellGoldItemWindow));
    EXPECT_EQ(asked.size(), 2u);
}

TEST_F(RuneBoardTest, ARuneForGoldAloneNamesNoMaterial) {
    // The piece gets a board of its own, so that the change below doesn't reach the one it was
    // copied from.
    const auto board = std::make_shared<EquipmentBoardInfo>(piece->equipmentBoardInfo->Copy());
    piece->equipmentBoardInfo = board;
    const NorwendData::EquipmentBoardData goldAlone{.slotCode = 2, .itemUpgradePrice = 100};
    // The dictionary gives out its slots as const, hence the cast. Slot 2 now costs 100 gold and
    // has an empty list of materials, while slot 1 keeps its usual ones.
    const_cast<EquipmentBoardSlotInfo&>(board->slotInfoDict()[2]).equipmentBoardData = &goldAlone;
    auto& dialog = OpenWindow<UIEquipmentBoardConfirmDialog>();
    for (const std::uint32_t slot : {1, 2}) {
        dialog.SetUp(piece, slot, {slot}, 0);
        EXPECT_EQ(dialog.materialRoot->IsActive(), slot == 1);
    }
}

// The sample world has a sale for Sable.
TEST_F(RuneBoardTest, FreePlacesCostWhatIsCharged) {
    const auto sable = ItemInventoryModel::Get().GetCharacterFromBase(600000005)->EquipmentInventoryInfos()[0];
    // With false it gives all the free places, and with true only those that the player can pay
    // for together.
    const auto all = UIRuneEasySetWindow::FreeSlots(*sable, false);
    auto& owned = ItemInventoryModel::Get().StackItemInventoryInfoDic;
    const auto own = [&](std::uint64_t code, std::uint64_t count) {
        owned[code] = Shared<StackItemInventoryInfo>::Make(code, static_cast<std::uint32_t>(count));
    };
    // Adds up the prices before the sale and gives plenty of every material, so that gold alone
    // decides what can be paid.
    std::uint64_t full = 0;
    for (const auto& slot : all) {
        full += slot.equipmentBoardData->itemUpgradePrice;
        for (const auto& material : slot.equipmentBoardData->materialItemList)
            own(material.materialItemCode, 999);
    }
    const std::uint64_t charged = UIEquipmentBoard::PriceOf(*sable, full).gold;
    // Without a real discount the test would prove nothing.
    ASSERT_LT(charged, full);
    own(10'000'000'001, 0);
    // Exactly the reduced price must be enough for all places. If the full price were 1000 and 800
    // were charged, 800 would pay for every place and 799 for all but one.
    own(10'000'000'000, charged);
    EXPECT_EQ(UIRuneEasySetWindow::FreeSlots(*sable, true).size(), all.size());
    own(10'000'000'000, charged - 1);
    EXPECT_EQ(UIRuneEasySetWindow::FreeSlots(*sable, true).size(), all.size() - 1);
}

TEST_F(RuneBoardTest, ARuneTellsWhatItRaises) {
    using Effect = enum_effecttype;
    const auto told = [](std::uint32_t effect, float value) {
        NorwendData::EquipmentBoardEffectData data;
        data.effectCode = effect;
        data.effectValue = value;
        return WhatRuneBrings(data);
    };
    // Added values stand as they are and rates get a percent sign. A negative value brings its own
    // minus and no plus, and an effect without a name gives the number alone.
    EXPECT_EQ(told(Effect::add_physics_attack, 5), TextOf("DIC_PARAM_PHYSICS_ATTACK") + " +5");
    EXPECT_EQ(told(Effect::rate_physics_attack, 5), TextOf("DIC_PARAM_PHYSICS_ATTACK") + " +5%");
    EXPECT_EQ(told(Effect::dmg_rate, -3), TextOf("DIC_PARAM_DAMAGE_RATE") + " -3%");
    EXPECT_EQ(told(Effect::add_hit, 2), "+2");
}

TEST_F(RuneBoardTest, WhatRunesBringIsToldWithTheirFactors) {
    // With 100 for both attacks and a factor of 1.03, the runes bring 100 * 0.03 = 3. The dialog
    // shows the base and this gain apart, though the plain attack itself hasn't changed.
    piece->BaseArmorParam.atk = piece->NowArmorParam.atk = 100;
    piece->NowArmorParam.atk_rate = 1.03f;
    auto& dialog = OpenWindow<UIEquipmentBoardEffectDialog>();
    dialog.SetUp(piece, rowan->Serial);
    EXPECT_EQ(dialog.stats[1].value->text.Get(), "100");
    EXPECT_EQ(dialog.stats[1].added->text.Get(), FormatText(TextOf("DIC_EQUIP_CELL_AUXILIARY_ADD_PARAM_FORMAT"), 3));
}

TEST_F(RuneBoardTest, ALimitIsTriedUntilItBreaks) {
    const auto& window = OpenLimitBreak(UIEquipmentLimitBreakWindow::EquipmentTabType::Main);
    // Nothing is chosen yet, so there is nothing to start.
    EXPECT_FALSE(window.startLimitBreakButton->IsClickable());
    Press("UIEquipmentLimitBreakMaterialCell.OnClickCell");
    window.protectionItemToggle->Set(true);
    window.isContinuousToggle->Set(true);
    Frames(2);
    ASSERT_TRUE(window.startLimitBreakButton->IsClickable());
    Press("UIEquipmentLimitBreakWindow.OnClickLimitBreakStart");
    EXPECT_EQ(attempts, 1);
    EXPECT_NE(usedProtection, 0u);
    // Arrives before the answer, so it must not count as the one that shows what the attempt has
    // used up.
    TellInventory();  // of something else
    AnswerLimitBreak(enum_result_state::error_equipmentlimitbreak_fail);
    Wait(0.2f);
    EXPECT_EQ(attempts, 1);  // what it has taken isn't known yet
    // A failed attempt is repeated only after both the answer and an inventory that follows it, as
    // the next attempt depends on what is left.
    TellInventory();
    Wait(0.2f);
    EXPECT_EQ(attempts, 2);
    // Success ends the repetition, even though the toggle is still on.
    AnswerLimitBreak(0);
    TellInventory();
    Wait(0.2f);
    EXPECT_EQ(attempts, 2);
    EXPECT_NE(Told(), "");
}

TEST_F(RuneBoardTest, OnlyARefusalThatThePlayerCanMendLeavesTheLimitOpen) {
    // A lack of items can be mended by choosing something else, so the window stays. The other
    // result closes it. In both cases the player first confirms a message.
    for (const auto& [result, isOpen] : {std::pair(enum_result_state::error_equipmentlimitbreak_less_item, true),
                                         {enum_result_state::success_great, false}}) {
        const auto& window = OpenLimitBreak(UIEquipmentLimitBreakWindow::EquipmentTabType::Main);
        Press("UIEquipmentLimitBreakMaterialCell.OnClickCell");
        window.protectionItemToggle->Set(true);
        Press("UIEquipmentLimitBreakWindow.OnClickLimitBreakStart");
        AnswerLimitBreak(result);
        Wait(0.6f);
        Press("CommonDialog.Ok");
        Wait(0.6f);
        EXPECT_EQ(IsOpen(WindowIndex::EquipmentLimitBreakWindow), isOpen) << result;
    }
}

TEST_F(RuneBoardTest, WhatIsWornBeginsWithTheMainPiece) {
    const auto& window = OpenLimitBreak(UIEquipmentLimitBreakWindow::EquipmentTabType::Sub);
    const auto isMain = [&] {
        return window.limitBreakLevelTitleLabel->text.Get() == TextOf("DIC_EQUIP_LIMITBREAK_DETAIL_LEVEL_MAIN_EQUIP");
    };
    EXPECT_FALSE(isMain());
    // On the tab of all that is worn, the main piece is chosen at first.
    Press("UIEquipmentLimitBreakWindow.tabs2");
    EXPECT_TRUE(isMain());

    // The last cell is another piece than the main one, which makes the choice differ from the one
    // that the tab begins with.
    Tap(ByName::AllShown(scene.Root(), "UIEquipmentLimitBreakMaterialCell").back()->GetObject());
    EXPECT_FALSE(isMain());
    // With this on, changing tabs must keep the choice instead of going back to the main piece.
    window.isSelectedKeepToggle->Set(true);
    Press("UIEquipmentLimitBreakWindow.tabs1");
    Press("UIEquipmentLimitBreakWindow.tabs2");
    EXPECT_FALSE(isMain());  // what is still chosen is what would be tried
    // The protection hasn't been ticked, so a tap on the start button has to give the reason
    // instead of beginning.
    Tap(window.startLimitBreakButton->GetObject());
    EXPECT_EQ(Told(), TextOf("DIC_WHY_TICK_PROTECTION"));
}
