/*
 * Opens the interior editor in a simulated game and checks who stands there, what their signs and
 * balloons show and where the guide points. A test sets up what the server knows, by sending
 * messages or by filling the fields from which the fixture answers shop and lottery requests, and
 * then calls Look(). That opens the editor, lets time pass and fetches the window anew, so it has
 * to come before Find() or a use of the editor. What is on screen changes as Step() and SetTime()
 * move time on, which is why most checks follow a wait.
 */
#include "core/WindowIndex.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/Collider.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendFacilityData.h"
#include "models/login/UserFlagModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_menumode.h"
#include "protocol/field_menu_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/preparation_lottery_packs.h"
#include "protocol/serial_item_struct.h"
#include "protocol/shop_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/FacilityCore.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityGuide.h"
#include "ui/features/norwend/interior/FacilitySalesman.h"
#include "ui/features/norwend/interior/FacilityScholar.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwend/interior/UINorwendFacilityListingShopInfo.h"
#include "ui/features/norwend/interior/UINorwendFacilitySpeechBalloon.h"
#include "ui/widgets/UIFingerNavigation.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/FreeRoom.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

// Who stands aboard to help, and what is on sale there.
class FacilityGuidesTest : public FieldGame {
public:
    // Requests for other codes stay without an answer, so a test can ask for another shop and send
    // the reply itself.
    void OnShop(std::uint32_t code) {
        if (code == 1)
            server.sender.A2C_response_open_shop(0, shop);
    }
    // Sends what the field holds at the time of the request, so a change to it shows once the
    // lotteries are asked for again.
    void OnLotteries() { server.sender.A2C_response_preparation_lottery_packs(lotteries); }

protected:
    // The handlers are registered before Enter(), so requests made while entering find them in
    // place.
    FacilityGuidesTest() {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_open_shop.Add(this, &FacilityGuidesTest::OnShop);
        server.receiver.C2A_request_preparation_lottery_packs.Add(this, &FacilityGuidesTest::OnLotteries);
        Enter();
    }
    // The pointer is fetched after the step and replaced at each call. After a Close(), look again
    // before using the editor.
    void Look(float seconds = 1) {
        OpenWindow(WindowIndex::NorwendFacilityEdit);
        Step(seconds);
        editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    }
    // The category comes as a key and is converted here, whereas the index must already have gone
    // through KeyToIndex().
    void SetFlag(const char* category, std::uint64_t index, std::int64_t value) {
        server.sender.A2C_request_flag(UserFlagModel::KeyToCategory(category), {{index, value}});
    }
    // A place without a model under it counts as nobody, as does an inactive one, so the result is
    // null unless somebody can be seen. Needs a Look() first.
    SceneObject* Find(const char* name) const {  // who is seen
        auto* root = editor->stage->View()->ModelRoot->FindChild(name);
        return root && root->IsActive() && !root->Children().empty() ? root : nullptr;
    }

    const std::uint64_t kBookRead = UserFlagCategory::KeyToIndex(UserFlagKey::IndexMenuAdventureGuide);
    Ref<UINorwendFacilityEdit> editor;
    shop_struct shop;
    std::vector<preparation_lottery_packs> lotteries;
};

TEST_F(FacilityGuidesTest, TheSalesmanComesWithWhatHeSells) {
    Look();
    EXPECT_FALSE(Find("ListingShop"));
    editor->Close();
    // The second argument is the closing time in Unix seconds, here a minute ahead; zero and an
    // empty list, as further down, take the shop away.
    server.sender.A2C_response_open_listingshop(90, Norwend::GameTime::UnixTimeNow() + 60, {{91, 0, 0, 0, 0, 0}});
    Look();
    EXPECT_TRUE(Find("ListingShop"));
    Press("UINorwendFacilityListingShopInfo.OnClickEntrance");
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ListingShopWindow));
    WindowManager::Close(WindowIndex::ListingShopWindow);

    editor->Close();  // he has a lottery, too
    // The listing shop is still open at this point, so the same button now leading to the other
    // window shows that a lottery goes first.
    lotteries = {{1, {{.code = 3, .alive_sec = 3600}}}};
    Look();
    Press("UINorwendFacilityListingShopInfo.OnClickEntrance");
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::DuvarShopWindow));
    WindowManager::Close(WindowIndex::DuvarShopWindow);

    // Both reasons for his coming have to go, since a lottery alone keeps him there.
    editor->Close();
    lotteries.clear();
    server.sender.A2C_response_open_listingshop(0, 0, {});
    Look();
    EXPECT_FALSE(Find("ListingShop"));
}

// Nobody is led into an empty one.
TEST_F(FacilityGuidesTest, TheSalesmanGoesOnceHisShopHasClosed) {
    const std::uint32_t now = Norwend::GameTime::UnixTimeNow();
    server.sender.A2C_response_open_listingshop(90, now + 60, {{91, 0, 0, 0, 0, 0}});
    Look();
    EXPECT_TRUE(Find("ListingShop"));
    // SetTime() takes milliseconds. The factor has 64 bits because the product of a present Unix
    // time and 1000 doesn't fit into 32. At 62 seconds the shop, open for 60, has been closed for
    // two.
    SetTime((now + 62) * std::uint64_t{1000});
    Step(2);
    EXPECT_FALSE(Find("ListingShop"));
}

// The shop closes after a minute and the lottery after an hour, so from then on he stays for the
// lottery alone.
TEST_F(FacilityGuidesTest, HisLotteryEndsWhenItEnds) {
    const std::uint32_t now = Norwend::GameTime::UnixTimeNow();
    server.sender.A2C_response_open_listingshop(90, now + 60, {{91, 0, 0, 0, 0, 0}});
    const DateTime end = Norwend::GameTime::UnixToLocalDate(now + 3600);
    // The date's parts are converted explicitly, as braces don't allow narrowing from int to an
    // unsigned type.
    const auto part = [](int number) { return static_cast<std::uint32_t>(number); };
    preparation_lottery_pack lottery{.code = 3};
    lottery.expired_at = {part(end.Year()), part(end.Month()),  part(end.Day()),
                          part(end.Hour()), part(end.Minute()), part(end.Second())};
    lotteries = {{1, {lottery}}};
    Look();
    SetTime((now + 62) * std::uint64_t{1000});
    Step(2);  // his shop has closed
    const auto* sign = ui.FindBelow<UINorwendFacilityListingShopInfo>();
    ASSERT_TRUE(sign);
    const std::string left = sign->GetObject().FindBelow<UIRemainingTime>()->TimeLabel->text;
    // At 62 seconds 3600 - 62 = 3538 are left, which is 58:58. Just the minutes are compared, so
    // the seconds that pass during the step don't matter.
    EXPECT_TRUE(left.starts_with("58:")) << left;
    SetTime((now + 3602) * std::uint64_t{1000});
    Step(2);
    EXPECT_FALSE(Find("ListingShop"));
}

// What other shops answer says nothing of the one that he speaks for.
TEST_F(FacilityGuidesTest, OnlyTheMenuShopsAnnouncementsBringTheSalesman) {
    Look();
    // OnShop() ignores code 4, so the reply in the next line is the sole one. It doesn't carry the
    // code, so what was asked decides whom it concerns.
    ShopModel::Get().RequestOpenShop(4);
    server.sender.A2C_response_open_shop(0, {{{1, {{92, 0, 0, 0, 0, 0}}}}});
    Step(0.5f);
    EXPECT_FALSE(Find("ListingShop"));
    editor->Close();
    // The same goods as before, this time as the answer for code 1: the difference lies in the
    // shop, not in what it sells.
    shop = {{{1, {{92, 0, 0, 0, 0, 0}}}}};
    Look();
    EXPECT_TRUE(Find("ListingShop"));
}

TEST_F(FacilityGuidesTest, OneSpeaksAtATimeAlsoWhenThereIsNewsMeanwhile) {
    server.sender.A2C_response_open_listingshop(90, Norwend::GameTime::UnixTimeNow() + 60, {{91, 0, 0, 0, 0, 0}});
    Look();
    const auto balloons = ui.FindAllBelow<UINorwendFacilitySpeechBalloon>();
    ASSERT_GE(balloons.size(), 2u);
    // Looks at the whole hierarchy, so a balloon under a hidden parent counts as silent.
    const auto isSpeaking = [](const auto* one) {
        return one->GetObject().FindDescendant("speechBalloonObject")->IsActiveInHierarchy();
    };
    for (auto* one : balloons)
        one->SetMessage({"Have a look!"});
    Step(6);
    const auto speaker = std::ranges::find_if(balloons, isSpeaking);
    ASSERT_NE(speaker, balloons.end());
    (*speaker)->SetMessage({"There's news!"});  // the others wait for their turn
    // Checked each second over twelve, so that turns can change meanwhile. None speaking is fine
    // too, as between two turns.
    for (int second = 0; second < 12; ++second) {
        Step(1);
        EXPECT_LE(std::ranges::count_if(balloons, isSpeaking), 1);
    }
    OpenWindow(WindowIndex::MailMainWindow);
    for (int second = 0; second < 8; ++second) {
        Step(1);
        EXPECT_EQ(std::ranges::count_if(balloons, isSpeaking), 0);  // behind a window
    }
}

TEST_F(FacilityGuidesTest, WhatSheSaysIsReadBesideSignsAlsoWhereRoomIsFarAway) {
    Look();
    auto& balloon = *ui.FindBelow<UINorwendFacilitySpeechBalloon>();
    balloon.SetMessage({"Some goals in your guide book are for your heroes, others for the road."});
    const auto& words = balloon.GetObject().FindDescendant("Words")->Get<RectWidget>();
    // Waits up to 12 x 0.5 = 6 seconds for her turn and stops as soon as the words show. If they
    // never do, the assertion further down fails.
    for (int i = 0; i < 12 && !words.GetObject().IsActiveInHierarchy(); ++i)
        Step(0.5f);
    Step(0.5f);
    // Where the words lie while nothing is in their way; the sign is then put right there.
    const Rect free = FreeRoom::PlaceOf(words);
    auto& sign = editor->GetObject().FindDescendant("ObjectPartsUIRoot")->AddChild("Sign").Add<Sprite>();
    sign.SetSize(300, 460);
    // The sign's middle goes onto that of the words: with x = 100 and a width of 200 it lies at
    // 200.
    sign.GetObject().SetPosition({free.x + free.width / 2, free.y + free.height / 2, 0});
    Step(1.5f);
    // Has to hold first, since hidden words would prove nothing about where they are put.
    ASSERT_TRUE(words.GetObject().IsActiveInHierarchy());
    EXPECT_FALSE(FreeRoom::Overlap(FreeRoom::PlaceOf(words), FreeRoom::PlaceOf(sign)));
}

// There is little room between them and the wagon's numbers.
TEST_F(FacilityGuidesTest, OnAnUprightPhoneWordsLieClearAndTheSalesmansSignHasItsTurn) {
    // Set before the menu and the editor open, so both are laid out for this size from the start.
    Display::SetSize({540, 1170});
    SetFlag(UserFlagKey::CategoryMenuItem, UserFlagCategory::KeyToIndex(UserFlagKey::IndexMenuFeedMssion), 1);
    field_menu_struct mode;
    mode.mode = enum_menumode::type2;
    server.sender.A2C_update_menu(mode);
    // Ninety seconds outlast the 2.5 + 60 x 0.5 = 32.5 that are stepped through, so the sign
    // doesn't end midway.
    server.sender.A2C_response_open_listingshop(90, Norwend::GameTime::UnixTimeNow() + 90, {{91, 0, 0, 0, 0, 0}});
    // Opened by way of the menu, as its parts must be on screen for the check below. Look() isn't
    // called, so the editor field stays unset here.
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    Step(2.5f);
    const auto balloons = ui.FindAllBelow<UINorwendFacilitySpeechBalloon>();
    ASSERT_GE(balloons.size(), 2u);
    for (auto* one : balloons)
        one->SetMessage({"Some goals in your guide book are for your heroes, others for the road."});
    const auto& menu = WindowManager::GetWindow(WindowIndex::GameMenu)->GetObject();
    const auto placeOf = [](const SceneObject& root, const char* name) {
        return FreeRoom::PlaceOf(root.FindDescendant(name)->Get<RectWidget>());
    };
    const auto& sign = *ui.FindBelow<UINorwendFacilityListingShopInfo>()->GetObject().FindDescendant("sign");
    int quiet = 0;
    for (int moment = 0; moment < 60; ++moment) {
        Step(0.5f);
        const auto speaker = std::ranges::find_if(
            balloons, [](const auto* one) { return one->GetObject().FindDescendant("Words")->IsActiveInHierarchy(); });
        if (speaker == balloons.end()) {
            // Adds one for a moment in which nobody speaks and the sign's ground is on the screen.
            quiet += FreeRoom::Overlap(placeOf(sign, "Ground"), FreeRoom::ScreenOf(sign));
            continue;
        }
        const Rect words = placeOf((*speaker)->GetObject(), "Words");
        EXPECT_FALSE(FreeRoom::Overlap(words, placeOf(sign, "Ground"))) << moment;
        // The words must also keep clear of each part that the menu covers; the message names the
        // moment and the place.
        for (const Rect& place : FreeRoom::CoveredBy(menu))
            EXPECT_FALSE(FreeRoom::Overlap(words, place)) << moment << ": " << place.x << " " << place.y;
    }
    // More than 20 of 60 half seconds, so over ten seconds in all. Without this, a sign that never
    // shows would pass the loop.
    EXPECT_GT(quiet, 20);
}

TEST_F(FacilityGuidesTest, TheScholarKnowsFavourites) {
    SetFlag(UserFlagKey::CategoryTutorial, UserFlagCategory::KeyToIndex(UserFlagKey::IndexTutorialHeroTapFavorite), 1);
    Look();  // she has told him before what they are for
    ASSERT_TRUE(Find("Recommendation"));
    // The tap is handed over directly with the first collider of her model, and true means that
    // she has taken it.
    EXPECT_TRUE(
        editor->scholar->OnScreenTappedForScholarDuvar(Find("Recommendation")->FindAllBelow<CapsuleCollider>().at(0)));
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterMultiSelectWindow));
}

TEST(FacilityScholarTest, SaysWhatComesNextAndNothingElse) {
    // Of three rows just the middle one may speak: the first is passed over, and the last must not
    // be added after it.
    const MasterData data(R"({"AdventurerGuideNavigationTable": {
        "10": [{"condType": "QuestClear", "condParam": 1, "talk": "Somebody waits."}],
        "20": [{"condType": "ReleasePost", "condParam": 7, "talk": "To the post!"}],
        "30": [{"condType": "CompleteGuide", "condParam": 1, "talk": "Read on."}]}})");
    EXPECT_EQ(FacilityScholar::GetAdventureGuideNavigationMessages(), std::vector<std::string>{"To the post!"});
}

// Newcomers are led without asking, once they know why to talk to heroes.
TEST_F(FacilityGuidesTest, TheGuideLeadsToWhatIsMissing) {
    SetFlag(UserFlagKey::CategoryMenuItem, kBookRead, 1);
    // A static member, which outlives the fixture, so the tests that depend on it set it
    // themselves before looking.
    FacilityCrew::isPlayedNpcAnimaNavigation = true;
    Look();
    ASSERT_TRUE(Find("Recommendation"));
    EXPECT_TRUE(editor->guide->IsRecommended());
    ASSERT_TRUE(editor->guide->RecommendationTargetData);
    EXPECT_EQ(editor->guide->RecommendationTargetData->code, 22000000043u);  // a bath house
    Step(5);                                                                 // what he says is read
    const auto fingers = editor->GetObject().FindAllBelow<UIFingerNavigation>();
    ASSERT_EQ(fingers.size(), 1u);
    // The finger may be at most one unit away from the button that opens the core's shop.
    EXPECT_NEAR(Distance(fingers[0]->GetObject().Position(), editor->core->GetCoreShopButton()->GetObject().Position()),
                0, 1);
    // Not open yet, so it is the press on the sign that opens it.
    EXPECT_FALSE(IsOpen(WindowIndex::RealTimeTalkBalloon));
    Press("UINorwendFacilityRecommendationInfo.OnClickSign");
    Step(0.2f);
    EXPECT_TRUE(IsOpen(WindowIndex::RealTimeTalkBalloon));  // he says it again

    // The static member is still true, so the flag alone makes the difference once the editor is
    // opened again.
    SetFlag(UserFlagKey::CategoryMenuItem, kBookRead, 0);
    editor->Close();
    Look();
    EXPECT_FALSE(editor->guide->IsRecommended());
}

// Neither to what stands on another one, nor among the beasts to the shop of the core, which has no menu there.
TEST_F(FacilityGuidesTest, TheGuideLeadsNobodyWhereAFloorHasNoWay) {
    constexpr std::uint64_t kBathHouse = 22000000043, kStore = 22000000001;
    SetFlag(UserFlagKey::CategoryMenuItem, kBookRead, 1);
    FacilityCrew::isPlayedNpcAnimaNavigation = true;
    field->Self->NorwendInfo.facilities.resize(1);  // the store, which can be built up
    field->Self->NorwendInfo.facilities[0].serial = 1;
    field->Self->NorwendInfo.facilities[0].grid.floor = 1;
    inventory_struct gift;
    // The bit tells which of the struct's lists is filled.
    gift.flag = 1 << enum_inventory_type::another;
    gift.another.items.resize(1);
    const auto isPointing = [this] { return !editor->GetObject().FindAllBelow<UIFingerNavigation>().empty(); };
    // Two rounds: owning the store makes him want the bath house, tried on the beasts' floor, and
    // owning the bath house makes him want the store, tried on floor 2.
    for (const auto& [owned, wanted, floor] :
         {std::tuple(kStore, kBathHouse, FacilityFloors::BeastFloorNumber), {kBathHouse, kStore, 2u}}) {
        gift.another.items[0].itemcode = owned;
        // The serial is one higher in the second round, so the second item doesn't come under that
        // of the first.
        ++gift.another.items[0].serial;
        server.sender.A2C_update_inventory(gift, {});
        Look(6);
        ASSERT_TRUE(editor->guide->RecommendationTargetData);
        EXPECT_EQ(editor->guide->RecommendationTargetData->code, wanted);
        // He has to point on the first floor, or his silence on the other one would say nothing.
        EXPECT_TRUE(isPointing());
        editor->floors->ChangeFloor(floor);
        // As long as the finger had to appear after opening, so its absence isn't merely a matter
        // of looking too early.
        Step(6);
        EXPECT_FALSE(isPointing()) << floor;
        // Back to the first floor before closing, so that the next round begins there.
        editor->floors->ChangeFloor(1);
        editor->Close();
        Step(0.5f);
    }
}
