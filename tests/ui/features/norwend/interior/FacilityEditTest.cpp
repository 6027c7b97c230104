#include "core/WindowIndex.h"
#include "core/input/ScreenInputController.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Mesh.h"
#include "engine/Rendering.h"
#include "engine/TextFormat.h"
#include "localworld/SampleInventory.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/interior/FacilityCore.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityGestures.h"
#include "ui/features/norwend/interior/FacilityLevelUp.h"
#include "ui/features/norwend/interior/FacilityMoves.h"
#include "ui/features/norwend/interior/FacilityScholar.h"
#include "ui/features/norwend/interior/FacilitySelectedMenu.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/FacilityUses.h"
#include "ui/features/norwend/interior/SlidingPanel.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwend/interior/UINorwendFacilityObjectPartsInfo.h"
#include "ui/features/norwend/interior/UINorwendFacilitySpeechBalloon.h"
#include "ui/features/norwend/parts/NorwendGrowth.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/ScreenHold.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Type = enum_norwendfacility_effect_type;

// A bookshelf (1) and a digging (2) on the first floor.
class FacilityEditTest : public FieldGame {
public:
    void OnSet(const std::vector<setting_norwend_facility_struct>& settings) { sent.push_back(settings.at(0)); }

protected:
    FacilityEditTest() {
        ui.Add<UIModelViewManager>();
        ui.Add<ScreenInputController>();
        server.receiver.C2A_request_set_norwend_facility.Add(this, &FacilityEditTest::OnSet);
        Own(1, 22000000004);
        Own(2, 22000000002);
        records.self.norwendinfo.facilities = {Installed(1, 0, 0), Installed(2, 1, 0)};
    }
    static constexpr std::uint64_t kWorkbench = 22000000003, kGarden = 22000000042;  // of four blocks
    static void Own(std::uint32_t serial, std::uint64_t code) {
        item_struct item;
        item.serial = serial;
        item.itemcode = code;
        ItemInventoryModel::Get().OtherItemInventoryInfoDic[serial] = Shared<OtherItemInventoryInfo>::Make(item);
    }
    static norwend_facility_struct Installed(std::uint32_t serial, std::uint32_t x, std::uint32_t z) {
        norwend_facility_struct facility;
        facility.serial = serial;
        facility.grid = {1, x, z, 0};
        facility.time = 1'700'000'000'000;
        return facility;
    }
    void StandApart() { records.self.norwendinfo.facilities = {Installed(1, 0, 0), Installed(2, 3, 3)}; }
    void Look() {
        if (!field->Self)
            Enter();
        OpenWindow(WindowIndex::NorwendFacilityEdit);
        Step(1);
        editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    }
    Vector2 PlaceOfBlock(std::uint32_t x, std::uint32_t y) const {
        const auto* block = editor->floors->Grid.Find(x, y);
        return Vector2(editor->stage->View()->GetCamera()->WorldToScreenPoint(block->BlockObject->Position()));
    }
    Vector2 TopOf(const SceneObject& model) const {
        Vector3 top{0, -1, 0};
        for (const auto* body : model.FindAllBelow<MeshRenderer>()) {
            const Mesh& mesh = *body->mesh.Get();
            for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
                Vector3 middle;
                for (std::size_t corner = i; corner < i + 3; ++corner)
                    middle = middle + mesh.vertices[mesh.triangles[corner]] / 3;
                if (const Vector3 place = body->GetObject().ToWorld(middle); place.y > top.y)
                    top = place;
            }
        }
        return Vector2(editor->stage->View()->GetCamera()->WorldToScreenPoint(top));
    }
    void TapBlock(std::uint32_t x, std::uint32_t y) { TapAt(PlaceOfBlock(x, y)); }
    void FillAllBut(std::uint32_t x, std::uint32_t y) {
        for (const auto& block : editor->floors->Grid.Blocks())
            block->Serial = block->X == x && block->Y == y ? 0 : 2;
    }
    void TapAt(Vector2 place) {
        Input::TouchBegins(0, place);
        Frames();
        Input::TouchEnds(0);
        Step(0.5f);
    }

    Ref<UINorwendFacilityEdit> editor;
    std::vector<setting_norwend_facility_struct> sent;
};

TEST_F(FacilityEditTest, AFacilityIsMovedByFinger) {
    Look();
    TapBlock(0, 0);
    TapAt({2, 2});  // beyond the walls
    ASSERT_TRUE(editor->SelectedFacilityObject());
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    TapBlock(1, 0);  // there is another one
    Press("FacilityMoves.OnMoveMenuDecision");
    EXPECT_TRUE(sent.empty());
    Press("CommonDialog.Ok");  // which has said so
    Step(0.5f);
    TapBlock(0, 3);
    Press("FacilityMoves.OnMoveMenuTurnLeft");
    Press("FacilityMoves.OnMoveMenuDecision");
    Tap(*ui.FindDescendant("OnMoveMenuDecision"));
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].attach, 1u);
    EXPECT_EQ(sent[0].grid.x, 0u);
    EXPECT_EQ(sent[0].grid.z, 3u);
    EXPECT_EQ(sent[0].grid.direction, 315u);
    server.sender.A2C_response_set_norwend_facility(0, sent);
    Step(0.5f);
    EXPECT_EQ(editor->floors->Grid.Find(0, 3)->Serial, 1u);
    EXPECT_EQ(editor->floors->Grid.Find(0, 0)->Serial, 0u);
}

TEST_F(FacilityEditTest, NobodyTalksOverTheFloorWhileAPlaceIsChosen) {
    Look();
    auto* balloon = ui.FindBelow<UINorwendFacilitySpeechBalloon>();
    ASSERT_TRUE(balloon);
    const auto* words = balloon->GetObject().FindDescendant("speechBalloonObject");
    balloon->SetMessage({"Have a look!"});
    Step(6);
    EXPECT_TRUE(words->IsActiveInHierarchy());
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    for (int second = 0; second < 12; ++second) {
        Step(1);
        EXPECT_FALSE(words->IsActiveInHierarchy());
    }
}

TEST_F(FacilityEditTest, TheBackKeyPutsAFacilityBackThatIsInHisHandThenClosesItsMenu) {
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.5f);
    TapBlock(0, 3);
    PressBack();
    EXPECT_FALSE(editor->moves->IsMoving());
    EXPECT_EQ(editor->floors->Grid.Find(0, 0)->Serial, 1u);
    ASSERT_TRUE(editor->SelectedFacilityObject());
    PressBack();
    EXPECT_FALSE(editor->SelectedFacilityObject());
    EXPECT_TRUE(editor->IsOpen());

    Own(3, kWorkbench);
    editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(3), false);
    Step(0.5f);
    PressBack();
    EXPECT_EQ(Told(), TextOf("DIC_NORWEND_FACILITY_MOVE_CANCEL")) << "a new one goes back into storage";
}

// Also between two squares, and beside the floor.
TEST_F(FacilityEditTest, EveryTapMovesAFacilityOrSaysWhyNot) {
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.5f);
    const auto facility = editor->SelectedFacilityObject();
    const Vector2 first = PlaceOfBlock(0, 2), last = PlaceOfBlock(1, 3);
    for (const float part : {0.05f, 0.45f, 0.55f, 0.95f}) {
        TapBlock(0, 4);
        ASSERT_EQ(facility->BlockY, 4u);
        TapAt(first + (last - first) * part);
        EXPECT_EQ(facility->BlockY, part < 0.5f ? 2u : 3u) << part;
    }
    const auto& hint = ui.FindDescendant("moveHintLabel")->Get<Label>();
    EXPECT_EQ(hint.text, TextOf("DIC_NORWEND_FACILITY_MOVE_HINT"));
    TapAt({2, 2});
    EXPECT_EQ(hint.text, TextOf("DIC_NORWEND_FACILITY_MOVE_NO_ROOM"));
    FillAllBut(0, 0);  // where it comes from
    TapAt({2, 2});
    EXPECT_EQ(hint.text, TextOf("DIC_NORWEND_FACILITY_MOVE_FULL"));
    FillAllBut(0, 4);
    TapBlock(0, 4);
    EXPECT_EQ(hint.text, TextOf("DIC_NORWEND_FACILITY_MOVE_HINT"));
}

TEST_F(FacilityEditTest, ANewFacilityTakesTheLastPlace) {
    Own(3, kWorkbench);
    Look();
    FillAllBut(0, 4);
    editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(3), false);
    Step(0.2f);
    EXPECT_EQ(ui.FindDescendant("moveHintLabel")->Get<Label>().text, TextOf("DIC_NORWEND_FACILITY_MOVE_HINT"));
    Press("FacilityMoves.OnMoveMenuDecision");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].serial, 3u);
}

TEST_F(FacilityEditTest, WhoeverLeavesWithANewFacilityInHisHandReadsWhereItIs) {
    Own(3, kWorkbench);
    const auto take = [this] {
        Look();
        editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(3), false);
        Step(0.5f);
    };
    const auto& news = FieldNotificationModel::Get();
    take();
    editor->Close();
    ASSERT_TRUE(news.First());
    EXPECT_TRUE(news.First()->starts_with(Tables().NorwendFacilityTable.Find(kWorkbench)->name.Str()));
    take();  // before he has read it
    Press("FacilityMoves.OnMoveMenuDecision");
    server.sender.A2C_response_set_norwend_facility(0, sent);
    Step(0.5f);
    editor->Close();
    EXPECT_FALSE(news.First());
}

TEST_F(FacilityEditTest, WhoeverLeavesWhileHeMovesAFacilityReadsThatItIsBack) {
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.5f);
    TapBlock(0, 3);
    const std::string name = editor->SelectedFacilityObject()->MasterData->name.Str();
    editor->Close();
    EXPECT_EQ(FieldNotificationModel::Get().First(), FormatText(TextOf("DIC_NORWEND_FACILITY_PUT_BACK"), name));
    Step(0.5f);
    Look();
    EXPECT_EQ(editor->floors->Grid.Find(0, 0)->Serial, 1u);
}

TEST_F(FacilityEditTest, ANameOpensWhatItNames) {
    StandApart();
    Look();
    const auto& sign = *editor->floors->FindInstalled(2)->PartsUI;
    const auto place = sign.PlaceOfName();
    ASSERT_TRUE(place && sign.IsNameShown());
    const Vector2 end{place->x + place->width - 2, place->y + place->height / 2};  // beside its square
    for (const char* tap : {"first", "again"}) {
        TapAt(InterfaceRoot::Above(sign.GetObject())->ToScreen(end));
        ASSERT_TRUE(editor->SelectedFacilityObject()) << tap;
        EXPECT_EQ(editor->SelectedFacilityObject()->SerialCode, 2u) << tap;
    }
}

TEST_F(FacilityEditTest, AFingerReachesWhatIsSeenBehindTheCore) {
    records.self.norwendinfo.facilities = {Installed(2, 4, 2)};
    Look();
    TapBlock(4, 2);
    ASSERT_TRUE(editor->SelectedFacilityObject());
    EXPECT_EQ(editor->SelectedFacilityObject()->SerialCode, 2u);
    const Vector3 core = editor->core->CoreObjectInfo.Root->Position();
    TapAt(Vector2(editor->stage->View()->GetCamera()->WorldToScreenPoint(core)));
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));  // what the wagon needs to grow
}

// A garden in front has much air around its tree.
TEST_F(FacilityEditTest, AFingerMeansTheFacilityThatItSees) {
    constexpr std::uint32_t kInFront = 9, kBehind = 10;
    Own(kInFront, kGarden);
    Look();
    const auto& gestures = *ui.FindBelow<FacilityGestures>();
    for (const auto& row : AllRows(Tables().NorwendFacilityTable)) {
        if (row->requiredBlock > 1)
            continue;
        Own(kBehind, row->code);
        field->Self->NorwendInfo.facilities = {Installed(kInFront, 1, 2), Installed(kBehind, 1, 1)};
        editor->floors->UpdateFacilityList();
        Step(0.2f);
        const auto* behind = editor->floors->FindInstalled(kBehind);
        ASSERT_TRUE(behind && behind->Model) << row->name.Str();
        std::optional<RaycastHit> hit;
        const auto* touched = gestures.GetBlockDataFromPositionOnScreen(TopOf(*behind->Model), hit);
        EXPECT_TRUE(touched && touched->Serial == kBehind) << row->name.Str();
    }
}

TEST_F(FacilityEditTest, AFingerInAGapOfAFacilityMeansNoBoardsBehindIt) {
    constexpr std::uint32_t kBell = 9;
    Own(kBell, 22000000013);
    records.self.norwendinfo.facilities = {Installed(kBell, 1, 2)};
    Look();
    for (const auto& block : editor->floors->Grid.Blocks())
        block->State = block->Serial ? 0 : 2;
    const auto& model = *editor->floors->FindInstalled(kBell)->Model;
    const auto& around = *model.Find<BoxCollider>();
    for (const float aside : {-0.4f, -0.2f, 0.0f, 0.2f, 0.4f})
        for (const float up : {-0.2f, 0.0f, 0.2f, 0.4f}) {
            const Vector3 place =
                model.ToWorld(around.center + Vector3(aside * around.size->x, up * around.size->y, 0));
            std::optional<RaycastHit> hit;
            const auto* touched = ui.FindBelow<FacilityGestures>()->GetBlockDataFromPositionOnScreen(
                Vector2(editor->stage->View()->GetCamera()->WorldToScreenPoint(place)), hit);
            EXPECT_TRUE(touched && touched->Serial == kBell) << aside << ' ' << up;
        }
}

TEST_F(FacilityEditTest, AFingerMeansWhatIsBehindAHeroWhoNeverSpeaks) {
    constexpr std::uint64_t kSelf = 60000000103, kMirelle = 60000000303;
    for (const std::uint64_t code : {kSelf, kMirelle})
        ItemInventoryModel::Get().CharacterInventoryInfoDic[static_cast<std::uint32_t>(code % 1000)] =
            Shared<CharacterInventoryInfo>::Make(
                LocalWorld::SampleCharacter(code, static_cast<std::uint32_t>(code % 1000)));
    auto& heroes = InventoryRequests::Get();
    heroes.HeroTapAvailableBasecodes.emplace();
    heroes.HeroTapAvailableFavoriteBasecodes.emplace();
    Look();
    editor->crew->acquiredBonusCharaBaseCodeList.emplace();
    Step(8);
    const auto& gestures = *ui.FindBelow<FacilityGestures>();
    std::set<std::uint64_t> met;
    for (const auto* body : scene.Root().FindAllBelow<CapsuleCollider>())
        if (const auto* member = editor->crew->FindByCollider(body)) {
            met.insert(member->character->code);
            const Vector3 chest = body->GetObject().ToWorld(body->center);
            std::optional<RaycastHit> hit;
            gestures.GetBlockDataFromPositionOnScreen(
                Vector2(editor->stage->View()->GetCamera()->WorldToScreenPoint(chest)), hit);
            EXPECT_EQ(hit && hit->collider.Get() == body, member->character->code == kMirelle);
        }
    EXPECT_EQ(met, (std::set{kSelf, kMirelle}));
}

TEST_F(FacilityEditTest, NoNameLiesOverWhatStandsBesideIt) {
    Look();
    const auto &one = *editor->floors->FindInstalled(1)->PartsUI, &other = *editor->floors->FindInstalled(2)->PartsUI;
    ASSERT_TRUE(one.IsNameShown() && other.IsNameShown());
    EXPECT_FALSE(FreeRoom::Overlap(*one.PlaceOfName(), *other.PlaceOfName()));
    EXPECT_FALSE(FreeRoom::Overlap(*one.PlaceOfName(), *other.PlaceOfBody()));
    EXPECT_FALSE(FreeRoom::Overlap(*other.PlaceOfName(), *one.PlaceOfBody()));
}

TEST_F(FacilityEditTest, WhatHasBeenDugUpLeavesTheScholarInSight) {
    records.self.norwendinfo.facilities = {Installed(2, 3, 0)};  // right before her
    records.self.norwendinfo.facilities[0].time = 1;
    Look();
    const auto scholar = editor->scholar->Place(),
               balloon = editor->floors->FindInstalled(2)->PartsUI->PlaceOfBalloon();
    ASSERT_TRUE(scholar && balloon);
    EXPECT_FALSE(FreeRoom::Overlap(*scholar, *balloon));
}

TEST_F(FacilityEditTest, TheRoomStaysInThePictureWhenThePhoneIsTurned) {
    Look();
    for (const auto& [screen, height] :
         {std::pair(Vector2{540, 1170}, 0.66f), {Vector2{1280, 720}, 0.5f}, {Vector2{540, 1170}, 0.66f}}) {
        Display::SetSize(screen);
        Step(0.2f);
        const Vector3 middle = editor->stage->GroundModel()->FindChild("Center")->Position();
        const Vector3 seen = editor->stage->View()->GetCamera()->WorldToScreenPoint(middle);
        EXPECT_NEAR(seen.y / screen.y, height, 0.03f) << screen.x;
    }
}

TEST_F(FacilityEditTest, OnlyWhatThePlayerMovesIsNamedMeanwhile) {
    StandApart();
    Look();
    const auto &moved = *editor->floors->FindInstalled(1)->PartsUI, &other = *editor->floors->FindInstalled(2)->PartsUI;
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.2f);
    EXPECT_TRUE(moved.IsNameShown() && !other.IsNameShown());
    EXPECT_TRUE(moved.GetObject().FindDescendant("inHandMark")->IsActive());
    Press("FacilityMoves.OnMoveMenuCancel");
    Step(0.2f);
    EXPECT_TRUE(moved.IsNameShown() && other.IsNameShown());
    EXPECT_FALSE(moved.GetObject().FindDescendant("inHandMark")->IsActive());
}

TEST_F(FacilityEditTest, ItsButtonsComeBackWhileNobodySeesThem) {
    Look();
    const auto& buttons = editor->core->FacilityCoreMenu->GetObject();
    const Vector3 place = buttons.LocalPosition();
    TapBlock(0, 0);
    EXPECT_FALSE(buttons.IsActive());
    editor->SetActiveFacilityUI(false);  // somebody talks
    editor->Select(nullptr);
    editor->SetActiveFacilityUI(true);
    Step(0.5f);
    EXPECT_TRUE(buttons.IsActive() && buttons.LocalPosition() == place);
}

TEST_F(FacilityEditTest, ClosingEndsWhateverWasBegun) {
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    TapBlock(0, 3);
    Press("FacilityMoves.OnMoveMenuDecision");
    editor->Close();
    Step(0.2f);
    server.sender.A2C_response_set_norwend_facility(0, sent);  // too late
    Look();
    EXPECT_FALSE(editor->SelectedFacilityObject());
    EXPECT_EQ(editor->floors->Grid.Find(0, 0)->Serial, 1u);
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    TapBlock(0, 3);
    Press("FacilityMoves.OnMoveMenuDecision");
    EXPECT_EQ(sent.size(), 2u);
}

TEST_F(FacilityEditTest, WhatCantStandThereIsLeftOut) {
    Own(3, 22999999999);
    auto& facilities = records.self.norwendinfo.facilities;
    facilities.insert(facilities.begin(), {Installed(3, 2, 0), Installed(4, 3, 0), Installed(1, 0, 0)});
    facilities.push_back(Installed(5, 200, 7));
    Own(6, kGarden);
    facilities.push_back(Installed(6, 5, 3));  // half of it
    Own(7, kGarden);
    facilities.push_back(Installed(7, 0, 0));  // on another one
    Look();
    EXPECT_EQ(editor->floors->ObjectInstallList.size(), 2u);
    editor->floors->UpdateFacilityList();
    const auto lines = log.Lines();
    EXPECT_EQ(std::count_if(lines.begin(), lines.end(),
                            [](const std::string& line) { return line.find("The facility") != line.npos; }),
              6);  // once each
}

TEST_F(FacilityEditTest, WhoeverLeavesTheInventoryReplacesNothing) {
    Own(3, kGarden);
    Own(4, kWorkbench);
    Look();
    const auto pick = [this](std::uint32_t serial) {
        editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(serial), false);
        Step(0.2f);
    };
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickReplace");
    Step(1);
    WindowManager::GetOpenedInventoryWindow()->Leave();
    Step(1);
    EXPECT_EQ(editor->SelectedFacilityObject()->SerialCode, 1u);  // he is back where he was
    pick(3);
    EXPECT_TRUE(editor->moves->IsMoving());
    EXPECT_TRUE(sent.empty());
    Press("FacilityMoves.OnMoveMenuCancel");
    Press("CommonDialog.Ok");
    Step(0.5f);

    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickReplace");
    pick(4);
    ASSERT_FALSE(sent.empty());
    EXPECT_EQ(sent[0].serial, 1u);
    EXPECT_EQ(sent[0].attach, 0u);
}

TEST_F(FacilityEditTest, OnlyWhatFitsThereIsOfferedAsAReplacement) {
    Own(3, kGarden);
    Own(4, kWorkbench);
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickReplace");
    Step(1);
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    EXPECT_TRUE(inventory->GetItemCell(kWorkbench));
    EXPECT_FALSE(inventory->GetItemCell(kGarden));
}

// Whatever it has made stays in it until the player takes that.
TEST_F(FacilityEditTest, WhatIsInstalledDoesNotLookLocked) {
    Look();
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Norwend, InventoryTabType::NorwendFacility);
    Step(1);
    EXPECT_TRUE(IsSeen("buildItemButton"));
    EXPECT_FALSE(IsSeen("disabledFilter"));
}

TEST_F(FacilityEditTest, AWorkbenchThatIsDoneCanBeInstalled) {
    Own(3, kWorkbench);
    Look();
    server.sender.A2C_response_active_equipment_product({{}}, 1, 2);
    editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(3), false);
    Step(0.2f);
    ASSERT_TRUE(editor->SelectedFacilityObject());
    EXPECT_EQ(editor->SelectedFacilityObject()->SerialCode, 3u);
    EXPECT_TRUE(editor->moves->IsMoving());
}

TEST_F(FacilityEditTest, WhatIsBoughtAmongTheBeastsFindsRoomOnAnotherFloor) {
    Own(3, kWorkbench);
    Look();
    editor->floors->ChangeFloor(FacilityFloors::BeastFloorNumber);
    Step(1);
    editor->OnSelectedItemFromOutSide(*ItemInventoryModel::Get().OtherItemInventoryInfoDic.Get(3), false);
    Step(1);
    EXPECT_TRUE(editor->moves->IsMoving());
}

TEST_F(FacilityEditTest, WhoeverLeavesTheBeastsHasTheMenuOfTheCore) {
    Look();
    editor->floors->ChangeFloor(FacilityFloors::BeastFloorNumber);
    Step(1);
    editor->Close();
    Step(1);
    Look();
    EXPECT_FALSE(editor->core->FacilityCoreMenu->IsIn());
    editor->ChangeFloorToFacilityExist(1);  // its end was told elsewhere
    Step(1);
    EXPECT_TRUE(editor->core->FacilityCoreMenu->IsIn());
}

TEST_F(FacilityEditTest, ANewLevelLeavesWhatIsMovedInThePlayersHand) {
    Look();
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.5f);
    server.sender.A2C_update_norwend_experience(0, 1'000);
    Step(1);
    EXPECT_TRUE(IsOpen(WindowIndex::AcquireNorwendExpWindow));
    EXPECT_TRUE(editor->moves->IsMoving());
}

TEST_F(FacilityEditTest, ALevelThatWasGainedElsewhereIsTold) {
    Look();
    editor->Close();
    Step(0.2f);
    server.sender.A2C_update_norwend_experience(0, 1'000);
    Step(0.2f);
    Look();
    EXPECT_TRUE(IsOpen(WindowIndex::AcquireNorwendExpWindow));
    editor->Close();  // before all of it was read
    Step(0.2f);
    WindowManager::Close(WindowIndex::AcquireNorwendExpWindow);
    Step(0.5f);
    Look();
    EXPECT_TRUE(editor->levelUp->IsRunning());
}

TEST_F(FacilityEditTest, EveryUseOfAFacilityLeadsSomewhere) {
    std::uint32_t place = 0;
    records.self.norwendinfo.facilities.clear();
    for (const auto& row : AllRows(Tables().NorwendFacilityTable)) {
        if (row->requiredBlock != 1 || row->effectType == Type::daily_roulette)
            continue;  // the server answers with what the wheel gives
        Own(100 + place, row->code);
        records.self.norwendinfo.facilities.push_back(Installed(100 + place, place % 6, place / 6));
        ++place;
    }
    Look();
    const auto open = [] {
        std::set<WindowIndex> indexes;
        for (const WindowIndex index : Game::NewResources::AllWindows())
            if (WindowManager::IsActiveWindow(index))
                indexes.insert(index);
        return indexes;
    };
    const auto installed = editor->floors->ObjectInstallList;
    for (const auto& facility : installed)
        for (const auto* use : FacilityUse::Of(*facility)) {
            const auto before = open();
            use->Use(*facility);
            Step(0.5f);
            auto after = open();
            std::erase_if(after, [&](WindowIndex index) { return before.contains(index); });
            EXPECT_TRUE(!after.empty() || CommonDialogManager::IsCommonDialogOpened())
                << facility->MasterData->name.Str() << ": " << use->textKey;
            for (const WindowIndex index : after)
                WindowManager::Close(index);
            CommonDialogManager::ForceClose();
            Step(0.5f);
            EXPECT_EQ(open(), before) << use->textKey;  // and back
        }
}

TEST_F(FacilityEditTest, WhatASmithyNeedsToGrowCanBeLookedUpWhileItWorks) {
    Own(1, kWorkbench);
    Look();
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    server.sender.A2C_response_active_equipment_product(std::vector<equipment_product_queue_struct>(1), now,
                                                        now + 600'000);
    editor->SelectFacilityObject(Type::product_equipment);
    Step(0.5f);
    Press("FacilitySelectedMenu.OnSelectedMenuClickBuildUp");
    EXPECT_EQ(Told(), FormatText(TextOf("DIC_NORWEND_FACILITY_LOCK_MESSAGE_FORMAT"), 2) + "\n" +
                          FormatText(TextOf("DIC_NORWEND_MENU_LEVEL_RISES"), "Gold Mine"));  // for this one, and how
}

TEST_F(FacilityEditTest, AnUpgradeIsMarkedOnlyWhenItCanBeMadeAlsoInTheFirstMenu) {
    Look();
    TapBlock(1, 0);  // the player has nothing of what it takes
    const auto* mark =
        editor->SelectedMenu().GetObject().FindDescendant("SelectedMenuBuildupButtonNotificationController");
    EXPECT_FALSE(mark->Get<UINotificationBadgeController>().Badge()->IsVisible());
}

TEST_F(FacilityEditTest, NobodyIsSentToAnUpgradeThatIsLocked) {
    constexpr const char* kHint = "DIC_NORWEND_MENU_LEVEL_RISES";
    Own(2, kWorkbench);
    Enter();
    field->Self->NorwendLevel = 1;
    EXPECT_EQ(TellOfUpgrade(kHint), "");
    field->Self->NorwendLevel = 2;
    EXPECT_EQ(TellOfUpgrade(kHint), FormatText(TextOf(kHint), "Workbench"));
    Own(1, 22000000023);
    EXPECT_EQ(TellOfUpgrade(kHint), FormatText(TextOf(kHint), "Workbench Lv. 1")) << "there are two";
}

TEST_F(FacilityEditTest, WhileAnUpgradeRunsNobodyIsAskedForIt) {
    Own(2, kWorkbench);
    Enter();
    field->Self->NorwendLevel = 2;
    EXPECT_EQ(TellHowToGrow(), FormatText(TextOf("DIC_NORWEND_MENU_LEVEL_RISES"), "Workbench"));
    const auto& workbench = ItemInventoryModel::Get().OtherItemInventoryInfoDic[2];
    workbench->EvolutionExpirdAt = 4'102'444'800'000;  // in 2100
    EXPECT_EQ(TellHowToGrow(), FormatText(TextOf("DIC_NORWEND_MENU_UPGRADE_RUNS"), "Workbench"));
    workbench->EvolutionExpirdAt = 1'700'000'000'000;
    EXPECT_EQ(TellHowToGrow(), FormatText(TextOf("DIC_NORWEND_MENU_UPGRADE_DONE"), "Workbench"));
}

TEST_F(FacilityEditTest, ThereIsTimeToReadWhatATapOnBoardsTells) {
    Look();
    const auto& blocks = editor->floors->Grid.Blocks();
    const auto boards = std::ranges::find_if(blocks, [](const auto& block) { return block->HasBoards(); });
    ASSERT_NE(boards, blocks.end());
    TapBlock((*boards)->X, (*boards)->Y);
    Step(7);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    Step(3);
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}

// Once, however many squares that level opens, and not while the player looks for a place.
TEST_F(FacilityEditTest, BoardsTellAtWhichLevelTheyGo) {
    Look();
    const auto signs = [&] {
        return std::ranges::count(ui.FindAllBelow<Label>(), "Opens at wagon Lv. 2",
                                  [](const Label* label) { return label->text.Get(); });
    };
    EXPECT_EQ(signs(), 1);
    TapBlock(0, 0);
    Press("FacilitySelectedMenu.OnSelectedMenuClickMove");
    Step(0.5f);
    EXPECT_EQ(signs(), 0);
}

TEST_F(FacilityEditTest, ABalloonHangsOverItsFacility) {
    records.self.norwendinfo.facilities[1].time = 0;  // it has dug for long
    Look();
    const auto& digging = *editor->floors->Find(2);
    ASSERT_TRUE(digging.PartsUI->eventBalloon->IsEventActive());
    const Vector3 top = digging.Root->Position() + Vector3(0, digging.MasterData->uiHeight, 0);
    const Vector2 seen(editor->stage->View()->GetCamera()->WorldToScreenPoint(top));
    EXPECT_TRUE(PlaceOf(*digging.PartsUI->eventBalloon->GetObject().FindChild("root")).Contains(seen));
}

// It counts once the player has read it.
TEST_F(FacilityEditTest, AReminderWaitsUntilNothingLiesInItsWay) {
    Look();
    server.sender.A2C_block_pop_object(records.monsters);
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Ref<UINorwendAlertDuvar> assistant;
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [&](UINorwendAlertDuvar& window) {
                                                              assistant = window;
                                                              window.SetUp(nullptr);
                                                          });
    Step(0.5f);
    const auto isSpeaking = [&] { return assistant->GetObject().FindDescendant("balloon")->IsActiveInHierarchy(); };
    int read = 0;
    EXPECT_TRUE(UINorwendAlertDuvar::StackObjectTouchDuvar(records.monsters[0].baseinformatin.objectid));
    assistant->Remind("The tower is open", {}, {assistant.Get(), [&read] { ++read; }});
    CommonDialogManager::Open_Ok("Something else");
    Step(4);  // the monster has waited long enough
    EXPECT_FALSE(isSpeaking());
    Press("CommonDialog.Ok");
    Step(0.5f);
    EXPECT_TRUE(isSpeaking());
    CommonDialogManager::Open_Ok("He hasn't read it yet");
    Step(0.5f);
    EXPECT_FALSE(isSpeaking());
    EXPECT_EQ(read, 0);
    Press("CommonDialog.Ok");
    Step(4);
    EXPECT_TRUE(isSpeaking());
    EXPECT_EQ(read, 1);
    CommonDialogManager::Open_Ok("Now he has");
    Step(0.5f);
    Press("CommonDialog.Ok");
    Step(0.5f);
    EXPECT_FALSE(isSpeaking());
}

// One that has grown, or was sold under another code, is of the same kind.
TEST_F(FacilityEditTest, AShopTellsHowManyOfAKindThereAre) {
    constexpr std::uint64_t kStore = 22000000001, kBetterStore = 22000000021, kMine = 22000000002, kShelf = 22000000004;
    Own(3, kStore);
    for (const auto& [code, count] :
         {std::pair(kShelf, 1), {kWorkbench, 0}, {kMine, 1}, {kStore, 1}, {kBetterStore, 1}}) {
        EXPECT_EQ(ShopPurchase::CountOwned(code), count) << code;
        EXPECT_FALSE(ShopPurchase::IsOwned(code)) << code;
    }
}

TEST(FacilityBalloonTest, ToldIsWhatWasTaken) {
    NorwendData::NorwendFacilityData digging;
    digging.effectValue = 10;
    digging.effectTime = 60;
    digging.effectStackLimit = 1000;
    norwend_facility_struct before, after;
    before.basevalue = 5;
    after.time = 120'000;
    EXPECT_EQ(UINorwendFacilityEventBalloon::CollectedAmount(digging, before, after), 25);
    digging.effectStackLimit = 20;
    EXPECT_EQ(UINorwendFacilityEventBalloon::CollectedAmount(digging, before, after), 20);
    after.basevalue = 30;  // nothing was: it has only grown
    EXPECT_LT(UINorwendFacilityEventBalloon::CollectedAmount(digging, before, after), 0);
}
