#include "core/Utility.h"
#include "core/WindowIndex.h"
#include "core/input/ScreenInputController.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Sprite.h"
#include "engine/Widget.h"
#include "localworld/SampleInventory.h"
#include "masterdata/CharacterData.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "protocol/inventory_struct.h"
#include "protocol/monster_favorability_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/FacilityMoves.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/FreeRoom.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// The heroes of the sample world aboard.
class FacilityCrewTest : public FieldGame {
public:
    void OnGivers() {
        if (!isSilent)
            server.sender.A2C_response_acquired_dramabonus_characters(givers);
    }
    void OnLiking() {
        if (!isSilent)
            server.sender.A2C_response_monster_favorability({});
    }
    void OnStroke(std::uint32_t serial) { stroked.push_back(serial); }
    void OnPresent(std::uint32_t serial) {
        server.sender.A2C_response_beastfloor_get_monster_present(0, serial, 1, {{62610000001, 5}});
    }
    void OnHeroes() {
        if (!isSilent)
            server.sender.A2C_response_get_herotap_available(favourites, generous);
    }
    void OnChosen() { server.sender.A2C_response_get_herotap_favorite(chosen); }

protected:
    FacilityCrewTest() {
        ui.Add<UIModelViewManager>();
        ui.Add<ScreenInputController>();
        server.receiver.C2A_request_acquired_dramabonus_characters.Add(this, &FacilityCrewTest::OnGivers);
        server.receiver.C2A_request_get_herotap_available.Add(this, &FacilityCrewTest::OnHeroes);
        server.receiver.C2A_request_get_herotap_favorite.Add(this, &FacilityCrewTest::OnChosen);
        server.receiver.C2A_request_monster_favorability.Add(this, &FacilityCrewTest::OnLiking);
        server.receiver.C2A_request_monster_favorability_up.Add(this, &FacilityCrewTest::OnStroke);
        server.receiver.C2A_request_beastfloor_get_monster_present.Add(this, &FacilityCrewTest::OnPresent);
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
        Enter();
    }
    void BeGenerous() {
        for (const auto& [serial, hero] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
            generous.push_back(static_cast<std::uint32_t>(hero->Data->baseCharacterCode));
    }
    void Look(float seconds) {
        OpenWindow(WindowIndex::NorwendFacilityEdit);
        Step(seconds);
        editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    }
    std::vector<std::uint32_t> Crew(const char* name = "Npc") const {  // that is seen
        std::vector<std::uint32_t> seen;
        for (const auto* one : editor->stage->View()->ModelRoot->Children())
            if (one->name == name && one->IsActive())
                seen.push_back(one->GetLife().slot);
        return seen;
    }

    bool isSilent = false;
    std::vector<std::uint32_t> stroked;
    std::vector<std::uint64_t> givers;
    std::vector<std::uint32_t> favourites, generous;  // who has something for the player
    std::vector<std::uint32_t> chosen;                // all of his favourites
    Ref<UINorwendFacilityEdit> editor;
};

TEST_F(FacilityCrewTest, HeroesComeOneByOneAndStay) {
    Look(1);
    EXPECT_TRUE(Crew().empty());
    Step(12);
    const auto crew = Crew();
    EXPECT_GE(crew.size(), 3u);
    EXPECT_LE(crew.size(), 5u);
    editor->Close();
    Look(8);
    EXPECT_EQ(Crew(), crew);  // the same, and nobody twice
}

TEST_F(FacilityCrewTest, WhoeverHasOtherWeaponsMeanwhileCarriesThem) {
    const auto bodies = [this] {
        std::vector<std::uint32_t> slots;
        for (const auto* one : editor->stage->View()->ModelRoot->Children())
            if (one->name == "Npc" && !one->Children().empty())
                slots.push_back(one->Children()[0]->GetLife().slot);
        return slots;
    };
    Look(14);
    const auto before = bodies();
    ASSERT_FALSE(before.empty());
    editor->Close();
    Look(8);
    EXPECT_EQ(bodies(), before);
    editor->Close();
    for (const auto& [serial, hero] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        hero->EquipmentIds.assign(hero->EquipmentIds.size(), 0);
    for (int frames = 1; frames <= 12; ++frames) {  // he looks in, also while one of them is on his way
        WindowManager::CreateAndOpen(WindowIndex::NorwendFacilityEdit);
        for (int i = 0; i < frames; ++i)
            Step();
        editor->Close();
        Step(0.5f);
    }
    Look(8);
    const auto now = bodies();
    ASSERT_EQ(now.size(), before.size());
    for (std::size_t i = 0; i < now.size(); ++i)
        EXPECT_NE(now[i], before[i]);
    editor->Close();
    for (const auto& [serial, hero] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        Norwend::Utility::SetCharacterSlotShowState(hero->Data->baseCharacterCode, Norwend::SlotSwitchType::Main,
                                                    false);
    Look(8);
    EXPECT_NE(bodies(), now) << "he doesn't want to see them";
}

TEST_F(FacilityCrewTest, WhoHasSomethingIsAskedAnewEachTime) {
    const auto& told = InventoryRequests::Get().HeroTapAvailableFavoriteBasecodes;
    for (const std::uint32_t favourite : {600'000'002u, 600'000'003u}) {
        favourites = {favourite};
        Look(1);
        EXPECT_EQ(told, favourites);
        editor->Close();
    }
}

TEST_F(FacilityCrewTest, HintsWaitUntilTheRoomIsInFront) {
    FacilityCrew::isPlayedNpcAnimaNavigation = false;
    BeGenerous();
    OpenWindow(WindowIndex::MailMainWindow);
    Look(12);
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    WindowManager::Close(WindowIndex::MailMainWindow);
    Step(1);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    editor->Close();
    Step(1);
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}

TEST_F(FacilityCrewTest, WhatHeroesGiveIsToldOnceSomebodyIsThereWhoHasSome) {
    FacilityCrew::isPlayedNpcAnimaNavigation = false;
    BeGenerous();
    Look(2);
    EXPECT_TRUE(Crew().empty());
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    for (int i = 0; i < 20 && !IsOpen(WindowIndex::RealTimeTalkBalloon); ++i)
        Step(1);  // the others have their say first
    EXPECT_FALSE(Crew().empty());
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}

TEST_F(FacilityCrewTest, NothingIsToldOfHeroesWhoHaveNothing) {
    FacilityCrew::isPlayedNpcAnimaNavigation = false;
    Look(14);
    EXPECT_FALSE(Crew().empty());
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    EXPECT_TRUE(FacilityCrew::isPlayedNpcAnimaNavigation);  // other hints don't wait for it
}

TEST_F(FacilityCrewTest, WhoeverHasNoFavouritesIsToldToChooseThem) {
    FacilityCrew::isPlayedNpcAnimaNavigation = true;
    Look(2);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}
TEST_F(FacilityCrewTest, NobodyIsToldThatWhileHeLooksForAPlaceForAFacility) {
    FacilityCrew::isPlayedNpcAnimaNavigation = isSilent = true;
    Look(2);
    const auto& owned = ItemInventoryModel::Get().OtherItemInventoryInfoDic;
    const auto workbench =
        std::find_if(owned.begin(), owned.end(), [](const auto& item) { return item.second->ItemCode == 22000000003; });
    ASSERT_NE(workbench, owned.end());
    editor->OnSelectedItemFromOutSide(*workbench->second, false);
    isSilent = false;
    OnGivers();
    OnHeroes();
    Step(3);
    ASSERT_TRUE(editor->moves->IsMoving());
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    editor->moves->Cancel();
    Step(1);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}
TEST_F(FacilityCrewTest, WhoeverHasFavouritesIsNotToldToChooseThem) {
    FacilityCrew::isPlayedNpcAnimaNavigation = true;
    chosen = {600000002};  // who has nothing for him today
    Look(2);
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
}

TEST_F(FacilityCrewTest, WhoeverWasOnHisWayWhenItClosedComesLater) {
    Look(5);
    const std::size_t first = Crew().size();
    editor->Close();
    Look(12);
    EXPECT_GT(Crew().size(), first);
    EXPECT_LE(Crew().size(), 5u);
}

TEST_F(FacilityCrewTest, ASignOverAHeroHidesNoName) {
    Look(8);
    auto* sign = ui.FindBelow<UINorwendFacilityNpcInfo>();
    ASSERT_TRUE(sign);
    const auto& hero = *ItemInventoryModel::Get().CharacterInventoryInfoDic.begin()->second;
    sign->Set(*hero.Data, UINorwendFacilityNpcInfo::NpcType::EventNpc);
    Step(0.2f);
    const auto& picture = sign->GetObject().FindDescendant("Ground")->Get<Sprite>();
    const Rect free = FreeRoom::PlaceOf(picture);
    auto& name = editor->GetObject().FindDescendant("ObjectPartsUIRoot")->AddChild("Name").Add<Sprite>();
    name.SetSize(160, 40);
    name.GetObject().SetPosition({free.x + free.width / 2, free.y + free.height / 2, 0});
    Step(1);
    ASSERT_TRUE(picture.GetObject().IsActiveInHierarchy());
    EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(picture), FreeRoom::PlaceOf(name)));
}

TEST_F(FacilityCrewTest, BeastsHaveAFloorOfTheirOwn) {
    Look(10);
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(12);
    EXPECT_TRUE(Crew().empty());
    EXPECT_EQ(Crew("BeastFloorNpc").size(), 5u);  // with whoever looks after them
    std::vector<Norwend::Network::mission_protocol::serial_item_struct> beasts;
    for (const auto& beast : ItemInventoryModel::Get().GetMonsters())
        beasts.push_back({beast->ItemCode, beast->Serial});
    server.sender.A2C_update_inventory({}, beasts);  // recycled, or released
    Step(1);
    EXPECT_TRUE(Crew("BeastFloorNpc").empty());
    Step(12);
    EXPECT_EQ(Crew("BeastFloorNpc").size(), 1u);
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(1);
    EXPECT_FALSE(Crew().empty());
    EXPECT_TRUE(Crew("BeastFloorNpc").empty());
}

TEST_F(FacilityCrewTest, WhatWasNeverAnsweredIsAskedAgainOnTheNextFloor) {
    isSilent = true;
    Look(8);
    EXPECT_TRUE(Crew().empty());
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(8);
    EXPECT_TRUE(Crew("BeastFloorNpc").empty());
    isSilent = false;
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(8);
    EXPECT_FALSE(Crew().empty());
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(8);
    EXPECT_FALSE(Crew("BeastFloorNpc").empty());
}

TEST_F(FacilityCrewTest, OnAPhoneTheFloorsHaveRoomBesideTheArrows) {
    Display::SetSize({540, 1170});
    Look(1);
    auto& floorBelow = *editor->GetObject().FindDescendant("downFloorButton");
    floorBelow.SetActive(true);  // as upstairs
    Press("UIFold.OnClickFold");
    Step(0.5f);
    const Rect arrow = FreeRoom::PlaceOf(editor->GetObject().FindDescendant("OnClickTurnDown")->Get<Widget>());
    EXPECT_GT(FreeRoom::PlaceOf(floorBelow.Get<Widget>()).x, arrow.x + arrow.width + 16);
}

TEST_F(FacilityCrewTest, ABeastLikesToBeStrokedAndMayHaveAPresent) {
    Look(10);
    Press("FacilityBeasts.OnClickBeastFloor");
    Step(5);
    const auto& view = *editor->stage->View();
    std::size_t strokes = 0;
    for (; stroked.size() == strokes && strokes < 30; ++strokes) {
        Step(3);
        const auto* beast = view.ModelRoot->FindChild("BeastFloorNpc");
        const Vector3 back = beast->Children().at(0)->Position() + Vector3(0, 0.5f, 0);
        Input::TouchBegins(0, Vector2(view.GetCamera()->WorldToScreenPoint(back)));
        Frames();
        Input::TouchEnds(0);
        Step(0.1f);
    }
    editor->Close();  // he doesn't wait for it
    Step(2);
    EXPECT_EQ(stroked.size(), strokes);
    EXPECT_TRUE(IsOpen(WindowIndex::SimpleGetItemWindow));
}
