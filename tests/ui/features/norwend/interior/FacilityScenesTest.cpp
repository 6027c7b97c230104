/*
 * Plays talk scenes, a film, the trainee list and a finished training from inside the Norwend, and
 * checks what the player comes back to afterwards. The fixture enters the field, opens the
 * interior and moves to the floor of the first training facility, so each test starts with that
 * facility on display. Gifts told by the server raise a counter through a receiver signal, and
 * tests wait for that counter or for windows to appear, because the answers come some frames after
 * the request.
 */
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/PersonTableData.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tests/app/RoadGame.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityObjectData.h"
#include "ui/features/norwend/interior/FacilityTalks.h"
#include "ui/features/norwend/interior/FacilityUses.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/windows/WindowManager.h"

// What closes the inside of the Norwend for a while, in a whole game.
class FacilityScenesTest : public RoadGame {
protected:
    // The order matters: the floor can only be changed once the editor is open and has a
    // displayFloor, and the tests need the facility's object to be there. A failed wait doesn't
    // stop the constructor, since gtest's ASSERT macros can't be used in one.
    FacilityScenesTest() {
        frameSeconds = 0.05f;
        EnterField();
        NetworkManager::GetInstance()->GetReceiver().A2C_push_get_norwend_talk_anima.Add(this,
                                                                                         &FacilityScenesTest::OnAnima);
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
        EXPECT_TRUE(Until([] { return Editor() && Editor()->IsOpend() && Editor()->floors->displayFloor; }));
        Editor()->floors->ChangeFloorToFacilityExist(
            Norwend::Models::NorwendFacilityInstallModel::GetInstalledFacilitySerial(kTraining).at(0));
        EXPECT_TRUE(Until([] { return Editor()->HasFacilityObject(kTraining); }));
    }
    static constexpr std::uint32_t kTraining =
        Norwend::Network::mission_protocol::enum_norwendfacility_effect_type::auto_training;
    // Fetched anew at each use, since a scene may close the window or take it away; the result can
    // be null then.
    static Ref<UINorwendFacilityEdit> Editor() { return WindowManager::GetWindow<UINorwendFacilityEdit>(); }
    void OnAnima() { ++given; }
    int given = 0;
};

TEST_F(FacilityScenesTest, WhoTellsHisStoryInASceneGivesSomethingAfterwards) {
    const auto& heroes = Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
    NorwendData::NorwendFacilityTalkData talk{};
    talk.eventSceneCode = 1006;
    // Taken from the first hero the player owns, so the talk surely concerns one of his people.
    talk.baseCharacterSeries = heroes.begin()->second->Data->personData->series;
    Editor()->talks->ShowNpcTapEvent(talk, true);
    Press("UIEventSceneMenu.OnClickSkip");
    // Skipping only asks. Until Yes is pressed the scene isn't over, so the editor must not be
    // open yet.
    EXPECT_FALSE(Editor() && Editor()->IsOpen());
    Press("CommonDialog.Yes");
    EXPECT_TRUE(Until([&] { return given == 1; })) << Shown();
}

// One that is made for each people is told to whoever has a hero of it.
TEST_F(FacilityScenesTest, AFilmForEverybodyIsToldToEverybody) {
    const auto& heroes = Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
    NorwendData::NorwendFacilityTalkData talk{};
    talk.baseCharacterSeries = heroes.begin()->second->Data->personData->series;
    talk.cutsceneCode = 90'000'100;
    Editor()->talks->ShowNpcTapEvent(talk, true);
    // That nothing happens needs a wait of its own: neither loading nor a gift may turn up for
    // this cutsceneCode. The same talk with code 1 then plays and gives, so the code alone makes
    // the difference.
    EXPECT_FALSE(HappensSoon([&] { return IsSeen("UISceneLoading") || given; }));
    talk.cutsceneCode = 1;
    Editor()->talks->ShowNpcTapEvent(talk, true);
    Press("UICutsceneMenu.OnClickSkip");
    Press("CommonDialog.Yes");
    EXPECT_TRUE(Until([&] { return given == 1; })) << Shown();
}

TEST_F(FacilityScenesTest, WhoLeavesTheListOfTraineesIsBackAtTheTrainingGround) {
    Editor()->SelectFacilityObject(kTraining);
    const auto ground = Editor()->SelectedFacilityObject();
    ASSERT_TRUE(ground);
    FacilityUse::Of(*ground).front()->Use(*ground);
    EXPECT_TRUE(Until([&] { return IsSeen("UITrainingSelectCharacterWindow") && !Editor()->IsOpen(); })) << Shown();
    WindowManager::Close(WindowIndex::TrainingSelectCharacterWindow);
    // The editor must come back with the facility still selected, not merely open.
    EXPECT_TRUE(Until([] { return Editor()->IsOpen() && Editor()->SelectedFacilityObject(); })) << Shown();
}

TEST_F(FacilityScenesTest, WhoHasTrainedIsFetchedByATapOnHisPicture) {
    using Norwend::Models::AutoTrainingModel;
    constexpr std::uint32_t kHour = 3600;
    Editor()->SelectFacilityObject(kTraining);
    const std::uint32_t facility = Editor()->SelectedFacilityObject()->SerialCode;
    const auto& heroes = Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // The result is dropped because the next line watches the model itself for the trainee.
    std::ignore = AutoTrainingModel::Get().SendRequestUseTrainingFacility(facility, heroes.begin()->first, kHour);
    ASSERT_TRUE(Until([&] { return AutoTrainingModel::Get().HasTrainingCharacter(facility); }));
    Editor()->Hold(Editor()->floors->Find(facility));
    // He trains for one hour and two go by, so he is done while the menu held open above still
    // shows his facility.
    world.Tell("wagon hours 2");  // its menu doesn't stay as if he still had to train
    EXPECT_TRUE(Until([] { return !Editor()->SelectedFacilityObject(); }));
    Press("UINorwendFacilityObjectPartsInfo[Complete!].Balloon");
    EXPECT_TRUE(Until([&] { return IsSeen("UITrainingResultDialog"); })) << Shown();
}
