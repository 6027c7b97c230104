/*
 * Cooks meals through the kitchen's windows and compares them with the CookingModel that windows
 * and tests share. The fixture opens the kitchen and fills place 0 with a character, a dish and
 * its recommended ingredients, so a test can eat at once or change the place first. Requests to
 * cook are only collected in asked, and nothing answers them by itself: a test sends the response
 * at the moment it needs one.
 */
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/GalleryWorld.h"
#include "masterdata/CookingData.h"
#include "masterdata/TextOf.h"
#include "models/cooking/CookingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "tests/masterdata/OtherRows.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/cooking/UICookingConfirmWindow.h"
#include "ui/features/cooking/UICookingFoodMaterialSelectWindow.h"
#include "ui/features/cooking/UICookingWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

class KitchenTest : public ServerGame {
public:
    void OnCooking(const std::vector<cooking_make_struct>& meals) { asked.push_back(meals); }

protected:
    static constexpr std::uint64_t kRowan = 600'000'002;
    static constexpr std::uint32_t kPie = 3, kMeat = 2;  // what he likes best, and what most of it is

    KitchenTest() : ServerGame(kSampleWorld) {
        GalleryWorld::GiveSomeOfAll();
        server.receiver.C2A_request_cooking.Add(this, &KitchenTest::OnCooking);
        MyPlayerPrefs::SetInt("COOKING_SKIP_FLAG", 1);
        UICookingConfirmWindow::OpenKitchen();
        Wait(0.5f);
        // The answer carries two empty lists, and the place is filled only after it has come.
        server.sender.A2C_response_cooking_informaiton(0, {}, {});
        model.SetCharacter(0, ItemInventoryModel::Get().GetCharacterFromBase(kRowan));
        model.SetFood(0, CookingTableHelper::GetCookingData(kPie));
        // Needs the dish that was set just before: the ingredients are picked for what GetFood
        // returns, which is dereferenced here.
        model.SetRecommendMaterials(0, *model.GetFood(0));
        WindowManager::GetWindow(WindowIndex::CookingConfirmWindow)->TemporirityDisplay(true);
    }
    // The answer to the latest request, with the serial of its first meal. Something must have
    // been asked before, as back() of an empty vector is undefined.
    cooking_make_result_struct Eaten() const { return {asked.back()[0].serial, kPie, {}, 0}; }

    CookingModel& model = CookingModel::Get();
    // One entry for each request, each a list of meals: asked[1][0] is the first meal of the
    // second request.
    std::vector<std::vector<cooking_make_struct>> asked;
};

TEST_F(KitchenTest, ARefusedMealCanBeCookedAgainAndCountsOnce) {
    Press("UICookingConfirmWindow.OnClickEat");
    Wait(0.2f);
    server.sender.A2C_response_cooking(enum_result_state::error_invalid, {});
    EXPECT_EQ(Told(), TextOf("DIC_COOKING_ERROR_1"));
    // A refusal must leave the place filled, or the second press would have nothing to send.
    EXPECT_TRUE(model.IsValid(0));

    Press("UICookingConfirmWindow.OnClickEat");
    Wait(0.2f);
    ASSERT_EQ(asked.size(), 2u);
    ASSERT_EQ(asked[1].size(), 1u);
    const auto& groups = asked[1][0].materials;
    ASSERT_EQ(groups.size(), 3u);
    // The categories count from 1 and come in order: groups[0] carries 1 and groups[2] carries 3.
    for (std::uint32_t i = 0; i < 3; ++i)
        EXPECT_EQ(groups[i].setcategoryno, i + 1);
    // Both answers are alike, but only one request is still waiting. The first uses it up, so the
    // counts below end at 1 and not at 2.
    for (int answer = 0; answer < 2; ++answer)  // the second one belongs to nobody
        server.sender.A2C_response_cooking(0, {Eaten()});
    Wait(0.5f);
    EXPECT_EQ(model.MadeCount, 1u);
    EXPECT_EQ(model.histories[kRowan], 1u);
    // The kitchen is only hidden behind the result, not closed. Closing the result brings it back
    // with its places empty.
    EXPECT_TRUE(WindowManager::GetWindow(WindowIndex::CookingConfirmWindow)->IsTemporarilyHidden());
    const auto* discovery =
        WindowManager::GetWindow(WindowIndex::CookingResultWindow)->GetObject().FindDescendant("discoveryLabel");
    EXPECT_TRUE(discovery->IsActive()) << "nobody had made it before";
    Press("UICookingResultWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::CookingConfirmWindow)->IsTemporarilyHidden());
    EXPECT_TRUE(model.GetSelectedCharacters().empty());
}

TEST_F(KitchenTest, RareIngredientsAreUsedOnlyWithThePlayersWord) {
    constexpr std::uint64_t kSalt = 2'000'000'307, kDragonPepper = 2'000'000'308;
    constexpr std::uint32_t kSpice = 4;
    // Takes the salt out and puts one dragon pepper in, so that the meal holds something the
    // player is asked about.
    model.SetRequireItemCount(0, kSpice, kSalt, 0);
    model.SetRequireItemCount(0, kSpice, kDragonPepper, 1);
    // The check at the start of the second round also proves that Cancel has sent nothing. Only
    // the OK of that round makes the one request counted below.
    for (const char* answer : {"UIMaterialListWindow.OnClickCancel", "UIMaterialListWindow.OnClickOK"}) {
        Press("UICookingConfirmWindow.OnClickEat");
        Wait(0.5f);
        EXPECT_TRUE(asked.empty());
        Press(answer);
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::MaterialList));
    }
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(KitchenTest, CancelPutsThePlaceBackAsItWas) {
    // A copy, since the slot itself is emptied further down.
    const auto before = model.GetSlot(0);
    model.SetCharacter(1, ItemInventoryModel::Get().GetCharacterFromBase(kRowan + 1));  // who has just been chosen
    WindowManager::CreateAndOpen<UICookingWindow>([](UICookingWindow& window) { window.Setup(0); });
    Wait(0.5f);
    // The dish goes together with the character, so Cancel has to bring back both, and the
    // ingredients too.
    Press("UICookingMenuPage.OnClickUnselectCharacter");
    EXPECT_FALSE(model.GetSelectedCharacter(0));
    EXPECT_FALSE(model.GetFood(0));
    Press("UICookingWindow.OnClickCancel");
    Wait(0.5f);
    EXPECT_EQ(model.GetSlot(0).characterSerial, before.characterSerial);
    EXPECT_EQ(model.GetSlot(0).materials, before.materials);
    EXPECT_TRUE(model.IsValid(0));
    // The window was set up for place 0, but whoever was put at place 1 before it opened has to go
    // as well.
    EXPECT_FALSE(model.GetSelectedCharacter(1));
}

TEST_F(KitchenTest, AllThatGoesInIsWithinReach) {
    constexpr std::uint32_t kFeast = 7;
    ReadOtherRows();
    model.SetFood(0, CookingTableHelper::GetCookingData(kFeast));
    WindowManager::CreateAndOpen<UICookingWindow>([](UICookingWindow& window) { window.Setup(0); });
    Wait(0.5f);
    // The name in brackets picks one cell among those of the dish, and the window that opens shows
    // that the press has arrived.
    Press("UICookingFoodMaterialCell[Something smoked].OnClickCell");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CookingMaterialSelectWindow));
}

TEST_F(KitchenTest, NoMoreGoesInThanTheDishTakes) {
    // The fixture has already put in the recommended amount, and the counting below starts from
    // nothing.
    model.ClearRequireMaterials(0);
    UICookingFoodMaterialSelectWindow::Open(0, kMeat, {});
    Wait(0.5f);
    const auto rows = ui.FindAllBelow<UILevelUpMaterialInfoCell>();
    ASSERT_EQ(rows.size(), 2u);
    // The dish takes two of this category, so the third step must change nothing.
    for (const int count : {1, 2, 2}) {
        Call("UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");  // by no finger at last: its button is grey then
        EXPECT_EQ(model.CountOf(0, kMeat), static_cast<std::uint32_t>(count));
        EXPECT_EQ(rows[0]->CurrCount() + rows[1]->CurrCount(), count);
        // The smaller limit of the two rows is what still fits in: 1 after the first step, 0 after
        // the second and third.
        EXPECT_EQ(std::min(rows[0]->LimitCount(), rows[1]->LimitCount()), 2 - count);
    }
}

TEST_F(KitchenTest, AHeldPlaceOpensItsPageAndIsNoClick) {
    const Rect place = PlaceOf(ui.FindAllBelow<UICookingConfirmCharacterCell>()[0]->GetObject());
    Input::TouchBegins(0, {place.x + place.width / 2, place.y + place.height / 2});
    // Holds the finger down until the page exists, but for 200 frames at most, so that a page that
    // never comes fails the test and doesn't hang it.
    for (int frame = 0; frame < 200 && !WindowManager::GetWindow(WindowIndex::CookingSelfWindow); ++frame)
        Frames();
    Input::TouchEnds(0);  // before the page covers the place
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CookingSelfWindow));
    // If letting go counted as a click on the place, the character might be gone by now.
    EXPECT_TRUE(model.GetSelectedCharacter(0));
    // The help lies over the page for a while, and the page must still take the decision
    // afterwards.
    Press("UICookingSelfWindow.OnClickHelpPage");
    Wait(0.5f);
    Press("UIWebViewWindow.OnClickClose");
    Wait(0.5f);
    Press("UICookingSelfWindow.OnClickDecision");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::CookingSelfWindow));
    EXPECT_TRUE(model.IsValid(0));
}

TEST_F(KitchenTest, WhoIsGoneLeavesHisPlaceOfASavedMealToOthers) {
    constexpr std::uint32_t kGone = 9999;
    // The saved meal names nobody but a character the player doesn't have, so choosing it leads to
    // the selection of another one.
    CookingModel::SavePreset(0, {"Supper", {kGone}});
    Press("UICookingConfirmWindow.OnClickPreset");
    Wait(0.5f);
    Press("UICookingPresetSelectWindow.places0");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CookingCharacterSelectWindow));
}

TEST_F(KitchenTest, WhatNobodyHasCookedYetHasNoTaste) {
    const auto rowan = ItemInventoryModel::Get().GetCharacterFromBase(kRowan);
    const auto pie = CookingTableHelper::GetCookingData(kPie);
    // Even the highest number tells nothing about the pie. The taste is known only once the dish
    // is in MadeCookingFoodList.
    model.histories[kRowan] = ~0u;  // of other tables
    EXPECT_FALSE(model.KnownPreference(*rowan, pie));
    model.MadeCookingFoodList.push_back(kPie);
    EXPECT_TRUE(model.KnownPreference(*rowan, pie));
}
