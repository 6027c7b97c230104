/*
 * Checks the player's wagon and what surrounds it, from facilities, parts and looks to crafting,
 * mana, the crew and the shop. The fixture joins the client's models to a local world, so most
 * state can be seen twice: in player on the world's side, and in owned and field on the client's.
 * Requests go out through the models or as bare messages, and Until waits for the effect on either
 * side. World commands let hours pass, and some tests write into the world's records directly to
 * set up what would take long to play.
 */
#include "GameServersTest.h"
#include "engine/Contains.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "localworld/Facilities.h"
#include "localworld/Loadouts.h"
#include "localworld/OwnFlags.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "models/Listeners.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/shop/ShopModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/norwend_facility_diff_struct.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "protocol/search_player_struct.h"
#include "protocol/setting_norwend_parts_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Effect = enum_norwendfacility_effect_type;
using Installation = NorwendFacilityInstallModel;

namespace {

// Several of these belong together in the tests: the cannon and the store each grow into their
// better form, and three lanterns are merged into a silver one. The garden is owned from the start
// but not put up.
constexpr std::uint64_t kStone = 13'000'000'000, kFlask = 8'000'000'691, kCannon = 21'000'000'001,
                        kBetterCannon = 21'000'000'011, kLantern = 21'000'000'004, kSilverLantern = 21'000'000'008,
                        kStore = 22'000'000'001, kBiggerStore = 22'000'000'021, kGarden = 22'000'000'042;

// The client's own models, with the local world on the other side.
class WagonTest : public GameServersTest {
public:
    void OnSynthesis(const std::vector<synthesis_result_struct>& results) { made = results; }
    void OnPieces(std::uint32_t, const std::vector<std::uint64_t>& equipment) { pieces = equipment; }
    void OnAnima(std::uint64_t, std::uint32_t, std::uint32_t today) { animaToday = today; }
    // Each answer replaces the last. Every name is followed by a space, so a comparison with one
    // name and its space also shows that nobody else was found.
    void OnFound(std::uint32_t, const std::vector<search_player_struct>& players) {
        found.clear();
        for (const auto& player : players)
            found += player.account_name + " ";
    }
    void OnPresets(const std::vector<norwendbattle_equipment_preset_struct>& told) { presets = told; }

protected:
    // The field manager has to be in place with its receiver before the world is asked for
    // anything it should hear. The player's object is made by hand in the test scene. The two
    // waits ensure that items and installed facilities are known, since the tests look up serials
    // right away.
    WagonTest() : data(kSampleWorld) {
        EnterGame();
        Listeners::AttachField();
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        field = FieldManager::GetInstance();
        field->InitializeManager();
        field->SetupReceiver();
        field->Self = scene.Root().AddChild("Self").Add<SelfPlayerFieldData>();
        owned.InitializeData();
        EXPECT_TRUE(Until([&] { return !owned.OtherItemInventoryInfoDic.empty(); }));
        player = players.Connected().at(0);
        field->SelfObjectID = player->ObjectId();
        // Also sets the starting point of the tests that watch the wagon rise: its experience is
        // 0.
        world.Tell("wagon experience 0");
        EXPECT_TRUE(Until([&] { return !Installation::GetInstalledFacilityList().empty(); }));
    }
    // The manager is shut down while it is still the instance, then taken away, and the models go
    // last.
    ~WagonTest() override {
        field->FinalizeManager();
        FieldManager::SetInstance(nullptr);
        Database::DeleteModelAll();
    }

    // The first facility with this effect, or 0 if there is none, which lets a test use the serial
    // as a yes or no.
    static std::uint32_t Serial(std::int32_t effect) {
        const auto serials = Installation::GetInstalledFacilitySerial(static_cast<std::uint32_t>(effect));
        return serials.empty() ? 0 : serials[0];
    }
    // A facility that is not put up yields an empty place, whose floor is 0. The tests read that
    // floor as the sign of being in store.
    static norwen_facility_grid_struct PlaceOf(std::uint32_t serial) {
        for (const auto& installed : Installation::GetInstalledFacilityList())
            if (installed.serial == serial)
                return installed.grid;
        return {};
    }
    // Finds the first item with this code, so it is meant for things owned once; 0 if there is
    // none.
    std::uint32_t SerialOf(std::uint64_t code) const {
        for (const auto& [serial, item] : owned.OtherItemInventoryInfoDic)
            if (item->ItemCode == code)
                return serial;
        return 0;
    }
    // A fresh list at every call, so its size can be waited for while parts are made or used up.
    std::vector<std::uint32_t> Parts(std::uint64_t code) const {
        std::vector<std::uint32_t> serials;
        for (const auto& part : owned.FindNorwendParts(code))
            serials.push_back(part->Serial);
        return serials;
    }
    // Refers to the live list, which changes with the messages. A test that needs the earlier
    // state has to copy it.
    const auto& Fitted() const { return field->Self->NorwendInfo.equipparts; }
    // Sends a single change and puts every part at the same bone, so the tests differ only in
    // which part they fit.
    void Fit(std::uint32_t serial) {
        setting_norwend_parts_struct change;
        change.attach = 1;
        change.parts.serial = serial;
        change.parts.grid.bone = "Roof";
        field->Norwends->SendRequestNorwendPartsEquip({change});
    }

    const MasterData data;
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    Ref<FieldManager> field;
    Ptr<LocalWorld::Player> player;
    std::vector<synthesis_result_struct> made;
    std::vector<std::uint64_t> pieces;
    std::uint32_t animaToday = 0;
    std::string found;
    std::vector<norwendbattle_equipment_preset_struct> presets;
};

TEST_F(WagonTest, FacilitiesStandWhereThePlayerPutsThem) {
    for (const auto effect : {8, 10, 13, 16, 19, 20, 21, 26, 29, 30, 32})
        EXPECT_TRUE(Serial(effect)) << effect;
    const std::uint32_t garden = SerialOf(kGarden), smithy = Serial(Effect::product_equipment);
    const auto place = PlaceOf(smithy);
    const auto ask = [garden](std::uint32_t floor, std::uint32_t x, std::uint32_t z) {
        Installation::RequestSetFacility(true, garden, floor, static_cast<std::uint8_t>(x),
                                         static_cast<std::uint8_t>(z), 90);
    };
    // The smithy is left where it is, even in this corner, because one of the requests below needs
    // its place to be taken.
    for (const auto& other : Installation::GetInstalledFacilityList())  // room for it in one corner
        if (other.grid.floor == 1 && other.grid.x < 3 && other.grid.z > 1 && other.serial != smithy)
            LocalWorld::Facilities::Store(player->belongings, other.serial);
    // Three requests go out in a row without a wait between them, and the last is the one to be
    // granted. The garden must end up exactly at floor 1, cell 0 and 3, turned by 90.
    ask(1, 4, 4);  // a closed block
    ask(place.floor, place.x, place.z);
    ask(1, 0, 3);
    EXPECT_TRUE(Until([&] { return PlaceOf(garden).floor == 1; }));
    EXPECT_EQ(PlaceOf(garden), (norwen_facility_grid_struct{1, 0, 3, 90}));

    // The new facility takes over the place of the old one in one step. The old one goes back into
    // store, so its floor becomes 0.
    Installation::RequestReplaceFacility(smithy, SerialOf(22'000'000'004), place.floor,
                                         static_cast<std::uint8_t>(place.x), static_cast<std::uint8_t>(place.z), 0);
    EXPECT_TRUE(Until([&] { return !PlaceOf(smithy).floor; }));
    EXPECT_EQ(PlaceOf(SerialOf(22'000'000'004)), place);
}

TEST_F(WagonTest, DiggingsYieldWhatTimeHasBrought) {
    const std::uint32_t digging = Serial(Effect::gold_digging_expansion);
    const auto gold = owned.GetGoldCount();
    world.Tell("wagon hours 1");
    // The list holds the digging twice and a serial that does not exist. The yield has to be paid
    // once all the same.
    Installation::RequestReceiveEvent({digging, 999, digging});
    EXPECT_TRUE(Until([&] { return owned.GetGoldCount() > gold; }));
    // One hour brings 20 * 60 = 1200. The margin of 2 allows for the time that passes while the
    // test runs.
    EXPECT_NEAR(static_cast<double>(owned.GetGoldCount() - gold), 20 * 60, 2);
    world.Tell("wagon hours 500");
    Installation::RequestReceiveEvent({digging});
    // The first yield already lies 1200 above the start, so the wait asks for more than 2000 to be
    // sure the second one has come. That one is capped: 500 hours at the same rate would be
    // 600000, but 3000 are paid, 4200 in all.
    EXPECT_TRUE(Until([&] { return owned.GetGoldCount() > gold + 2000; }));
    EXPECT_NEAR(static_cast<double>(owned.GetGoldCount() - gold), 20 * 60 + 3000, 2);
}

TEST_F(WagonTest, AFacilityGrowsInItsTime) {
    const std::uint32_t store = SerialOf(kStore);
    // Held across the whole growth: the same item later changes its code, so there is no need to
    // look it up again.
    const auto item = owned.OtherItemInventoryInfoDic.Get(store);
    std::ignore = InventoryRequests::SendCharacterEvolutionRequest(kStore, store, 0);
    ASSERT_TRUE(Until([&] { return item->EvolutionExpirdAt != 0; }));
    const auto job = FeedModel::Get().GetFeedInfo(enum_feed_type::strength_norwend_facility);
    ASSERT_TRUE(job);
    EXPECT_EQ(job->Serial, store);
    // The end is kept in milliseconds. Five stones bring it forward by 5 * 60000, that is by five
    // minutes.
    const auto end = item->EvolutionExpirdAt;
    std::ignore = InventoryRequests::SendStackedItemShorteningEvolution(
        kStore, store, *owned.StackItemInventoryInfoDic.Get(kStone), 5);
    EXPECT_TRUE(Until([&] { return item->EvolutionExpirdAt == end - 5 * 60'000; }));
    // Not granted, as the time has not run out. After an hour the same request turns the store
    // into the bigger one and sets its end back to 0, which means that nothing is growing.
    std::ignore = InventoryRequests::SendCheckEvolutionRequest(kStore, store);  // too early
    world.Tell("wagon hours 1");
    std::ignore = InventoryRequests::SendCheckEvolutionRequest(kStore, store);
    EXPECT_TRUE(Until([&] { return item->ItemCode == kBiggerStore; }));
    EXPECT_EQ(item->EvolutionExpirdAt, 0u);
    EXPECT_TRUE(Until([&] { return field->Self->NorwendLevel == 2; })) << "the wagon rises with what is aboard";
    EXPECT_TRUE(Until([&] { return !FeedModel::Get().GetFeedInfo(enum_feed_type::strength_norwend_facility); }));

    // Without the wood he pays in stones, and has the same ones back when he stops it.
    constexpr std::uint64_t kBoughtStone = kStone + 1;
    // All ordinary stones are replaced by ten bought ones, so that it shows which kind is given
    // back.
    player->belongings.Take(kStone, player->belongings.CountOf(kStone));
    player->belongings.Give(kBoughtStone, 10);
    const std::uint64_t wood = 2'000'000'002;
    player->belongings.Take(wood, player->belongings.CountOf(wood));
    const auto digging = SerialOf(22'000'000'002);
    // Asking for the ordinary stone counts the bought ones as well, so this is 10. The price takes
    // it to 7, and after the cancelling there must be 10 of the bought kind again.
    const auto stones = player->belongings.CountOf(kStone);
    // Leaves exactly four of the other material, so the last check can see that these were
    // returned in full.
    player->belongings.Take(2'000'000'001, player->belongings.CountOf(2'000'000'001) - 4);
    std::ignore = InventoryRequests::SendCharacterEvolutionRequest(22'000'000'002, digging, 0);
    std::ignore = InventoryRequests::SendEvolutionUseStoneRequest(22'000'000'002, digging, 0);
    ASSERT_TRUE(Until([&] { return owned.OtherItemInventoryInfoDic.Get(digging)->EvolutionExpirdAt != 0; }));
    EXPECT_EQ(player->belongings.CountOf(kStone), stones - 3);
    std::ignore = InventoryRequests::SendEvolutionCancelRequest(22'000'000'002, digging);
    EXPECT_TRUE(Until([&] { return owned.OtherItemInventoryInfoDic.Get(digging)->EvolutionExpirdAt == 0; }));
    EXPECT_EQ(player->belongings.CountOf(kBoughtStone), stones);
    EXPECT_EQ(player->belongings.CountOf(2'000'000'001), 4u);
}

TEST_F(WagonTest, PartsStayWithTheWagonWhateverItWears) {
    // The first cannon of those owned; the serial is needed because the same code may be owned
    // more than once.
    const std::uint32_t cannon = Parts(kCannon)[0];
    Fit(cannon);
    ASSERT_TRUE(Until([&] { return Fitted().size() == 1; }));
    EXPECT_EQ(Fitted()[0].code, kCannon);
    field->Norwends->SendRequestNorwendPartsInvisbile(cannon, true);
    EXPECT_TRUE(Until([&] { return Fitted()[0].invisible == 1; }));
    // Fitting what is already fitted must neither add it a second time nor make it visible again.
    // With the lantern there are two parts, and the cannon is still hidden.
    Fit(cannon);
    Fit(Parts(kLantern)[0]);
    ASSERT_TRUE(Until([&] { return Fitted().size() == 2; }));
    EXPECT_EQ(Fitted()[0].invisible, 1u);

    player->aboard.looks = {{1, "Sunday", 0, 0, {}}};  // he has only named it
    auto& looks = NorwendExteriorSlotModel::Get();
    looks.SendRequestGetNorwendExterior();
    // One look is stored, but three slots are shown. A slot that has a name and nothing else is
    // marked as empty behind its name until something is saved in it.
    ASSERT_TRUE(Until([&] { return looks.ExterilorSlotInfoList.size() == 3; }));
    const auto sunday = looks.ExterilorSlotInfoList[0];
    EXPECT_EQ(sunday->Description, "Sunday (empty)");
    looks.SendRequestSaveNorwendExterior(*sunday);
    EXPECT_TRUE(Until([&] { return looks.ExterilorSlotInfoList[0]->Description == "Sunday"; }));

    const auto body = field->Self->NorwendInfo.main_body_serial;
    // The next serial is another wagon. Changing to it must keep both parts, in contrast to the
    // request for a whole exterior further down.
    field->Norwends->SendRequestNorwendEquip(body + 1);
    EXPECT_TRUE(Until([&] { return field->Self->NorwendInfo.main_body_serial == body + 1; }));
    EXPECT_EQ(Fitted().size(), 2u);
    field->Norwends->SendRequestNorwendCover(23'000'000'003);
    EXPECT_TRUE(Until([&] { return field->Self->NorwendInfo.main_cover_code == 23'000'000'003; }));
    // A copy, because the next request changes the list this would otherwise refer to.
    const auto kept = Fitted();
    // Sets wagon, cover and parts together, and the given parts are the complete list: the cannon
    // is left out and so comes off.
    field->Norwends->SendRequestNorwendExterior(body, 0, {kept[1]});
    EXPECT_TRUE(Until([&] { return field->Self->NorwendInfo.main_body_serial == body; }));
    EXPECT_EQ(Fitted(), (std::vector{kept[1]}));
}

// Until the player has made another one for battles.
TEST_F(WagonTest, TheWagonOfTheRoadDrivesIntoBattle) {
    network->GetReceiver().A2C_response_norwendbattle_preset.Add(this, &WagonTest::OnPresets);
    network->GetSender()->C2A_request_norwendbattle_preset(0);
    ASSERT_TRUE(Until([&] { return !presets.empty(); }));
    // Copied before anything changes. Saving it as it is counts as the player's own choice, so
    // this preset must stay the same from now on, while the first one follows the wagon on the
    // road.
    const auto mine = presets[1];
    network->GetSender()->C2A_request_norwendbattle_preset_save(mine);

    const std::uint32_t lantern = Parts(kLantern)[0];
    Fit(lantern);
    ASSERT_TRUE(Until([&] { return !Fitted().empty(); }));
    field->Norwends->SendRequestNorwendEquip(field->Self->NorwendInfo.main_body_serial + 1);
    ASSERT_TRUE(Until([&] { return field->Self->NorwendInfo.main_body_code != mine.bodycode && !Fitted().empty(); }));
    // Without this the wait would be satisfied by the first answer, which still shows the old
    // wagon.
    presets.clear();
    network->GetSender()->C2A_request_norwendbattle_preset(0);
    ASSERT_TRUE(Until([&] { return !presets.empty(); }));
    EXPECT_EQ(presets[0].bodycode, field->Self->NorwendInfo.main_body_code);
    // The lantern fitted on the road has to appear in the fourth slot of the preset, under the
    // same serial.
    EXPECT_EQ(presets[0].parts[3].serial, lantern);
    EXPECT_EQ(presets[1], mine);
}

// In which it didn't rise by what was upgraded.
TEST_F(WagonTest, AWagonOfAnEarlierVersionHasLearntFromItsUpgrades) {
    constexpr std::uint64_t kBiggestStore = 22'000'000'051;
    EXPECT_EQ(player->belongings.wagon.exp, 0u);
    // Written past the usual upgrade, so the wagon gains no experience from it. That is the state
    // the second world has to find.
    player->belongings.FindOther(SerialOf(kStore))->itemcode = kBiggestStore;
    // The second world reads what has been stored, so the change has to be written out before it
    // is built.
    player->Store();
    LocalWorld::World tomorrow;
    EXPECT_EQ(tomorrow.game.players.Find(player->id).belongings.wagon.exp, 500u);
}

// It has given everybody the first wagon for battles, which nobody has chosen.
TEST_F(WagonTest, AnAccountOfAnEarlierVersionDrivesItsOwnWagonToo) {
    // A reference to the marks that tell whether the account has been through this step. Clearing
    // them further down makes it count as one that has not.
    auto& marks = player->belongings.flags[LocalWorld::OwnFlags::kRoadWagons];
    auto& stored = LocalWorld::BattlerOf(*player).presets;
    player->belongings.wagon.main_body_code = 0;
    LocalWorld::BattlerOf(*player);
    // Empties the slots from the fourth on in all presets, so that they look as if nobody had
    // chosen anything. The second one is then given a lantern and is the only one that differs.
    for (auto& preset : stored)
        for (std::size_t slot = 3; slot < preset.parts.size(); ++slot)
            preset.parts[slot].serial = 0;
    stored[1].parts[4].serial = Parts(kLantern)[0];  // he has changed this one
    const auto mine = stored[1];
    marks.clear();
    constexpr std::uint64_t kOther = 20'000'000'002;
    player->belongings.wagon.main_body_code = kOther;
    // The second round shows that repeating the step changes nothing: the first preset has the
    // wagon of the road, and the changed one is left alone.
    for (int time = 0; time < 2; ++time) {
        LocalWorld::BattlerOf(*player);
        EXPECT_EQ(stored[0].bodycode, kOther);
        EXPECT_EQ(stored[1], mine);
    }
}

// The name is kept in two places, the character and the account. It is changed once from either
// side, and the other has to follow.
TEST_F(WagonTest, ThePlayerHasTheNameOfHisOwnCharacter) {
    std::ignore = InventoryRequests::RequestUpdateCharacterName(owned.GetAvatar()->Serial, "Xenia");
    EXPECT_TRUE(Until([&] { return player->ShownName() == "Xenia"; }));
    EXPECT_TRUE(Until([&] { return field->Self->BaseInfo().name == "Xenia"; }));
    network->GetSender()->C2A_request_name_update("Xena");
    EXPECT_TRUE(Until([&] { return owned.GetAvatar()->Name == "Xena"; }));
    EXPECT_EQ(field->Self->BaseInfo().name, "Xena");
}

TEST_F(WagonTest, PartsBecomeBetterOnes) {
    // There are two cannons to begin with and the second is improved, so one of each kind must
    // remain.
    std::ignore = InventoryRequests::SendCharacterEvolutionRequest(kCannon, Parts(kCannon)[1], 0);
    EXPECT_TRUE(Until([&] { return Parts(kBetterCannon).size() == 1 && Parts(kCannon).size() == 1; }));

    SynthesisModel::Get().OnRecvItemSynthesisResult.Add(this, &WagonTest::OnSynthesis);
    const auto lanterns = Parts(kLantern);
    // Uses the serials noted before the first attempt, so all three calls offer the same lanterns.
    // It returns the code of the first result, where 0 is a success.
    const auto merge = [&](std::uint64_t success) {
        made.clear();
        std::ignore = SynthesisModel::Get().SendRequestNorwendPartsSynthesis(
            success, kLantern, {{lanterns[0], kLantern}, {lanterns[1], kLantern}, {lanterns[2], kLantern}});
        EXPECT_TRUE(Until([&] { return !made.empty(); }));
        return made.at(0).result;
    };
    // A cannon cannot come out of lanterns. The refusal has to leave them untouched, because the
    // next call merges these very ones.
    EXPECT_EQ(merge(kCannon), static_cast<std::uint32_t>(enum_result_state::error_injustice_param));
    const auto before = Parts(kSilverLantern).size();
    EXPECT_EQ(merge(kSilverLantern), 0u);
    EXPECT_TRUE(Until([&] { return Parts(kSilverLantern).size() == before + 1 && Parts(kLantern).empty(); }));
    EXPECT_NE(merge(kSilverLantern), 0u);  // they are gone
}

// With a seal, too.
TEST_F(WagonTest, EquipmentGetsBetterAsOftenAsItsWindowSays) {
    constexpr std::uint64_t kOldClaw = 1'000'001'811, kIronClaw = 1'000'001'821, kBeastSeal = 8'000'000'521;
    constexpr std::uint32_t kForEach = 3, kTries = 10;
    LocalWorld::Player& player = *players.Connected().front();
    network->GetReceiver().A2C_response_recycle_equipment.Add(this, &WagonTest::OnSynthesis);
    // Gives the player what ten tries cost, 10 * 3 = 30 claws, and counts the results with code 0.
    // The claws are given anew each time, so the second call does not depend on the first.
    const auto successes = [&](const std::vector<stack_item_struct>& seal) {
        made.clear();
        player.belongings.Give(kOldClaw, kForEach * kTries);
        network->GetSender()->C2A_request_recycle_equipment(kIronClaw, kOldClaw, {{kOldClaw, kForEach * kTries}}, seal);
        EXPECT_TRUE(Until([&] { return !made.empty(); }));
        return std::ranges::count(made, 0u, &synthesis_result_struct::result);
    };
    // Exact numbers, not a range: three of ten tries succeed, and six of ten with the seal, so the
    // outcome must not be left to chance.
    EXPECT_EQ(successes({}), 3);
    EXPECT_EQ(successes({{kBeastSeal, 1}}), 6);
}

TEST_F(WagonTest, TheSmithMakesWhatHisWorkbenchHasPromised) {
    constexpr std::uint64_t kRowan = 600'000'001, kOre = 2'000'000'002, kBetterBench = 22'000'000'023;
    constexpr std::uint32_t kAlmostEnough = 37;  // for a better piece; that workbench makes more of them
    const std::uint32_t bench = Serial(Effect::product_equipment);
    // The better bench is put in place by changing the code of the installed one in the world's
    // record, so its serial stays valid.
    for (auto& item : player->belongings.inventory.another.items)
        if (item.serial == bench)
            item.itemcode = kBetterBench;
    player->belongings.Give(kOre, kAlmostEnough);
    network->GetReceiver().A2C_response_get_equipment_product.Add(this, &WagonTest::OnPieces);
    network->GetSender()->C2A_request_push_equipment_product_queue(0, {{kRowan, 0, {{kOre, kAlmostEnough}}, {}}});
    ASSERT_TRUE(Until([&] { return !player->forge.orders.empty(); }));
    // The bench is put away after the order was taken and before it is finished. The piece still
    // has to come out as that bench promised, with a rarity of 4.
    LocalWorld::Facilities::Store(player->belongings, bench);
    world.Tell("wagon hours 1");
    network->GetSender()->C2A_request_get_equipment_product(0);
    ASSERT_TRUE(Until([&] { return !pieces.empty(); }));
    EXPECT_EQ(ItemTableHelper::GetEquipment(pieces[0])->rarity, 4);
}

TEST_F(WagonTest, ManaComesBack) {
    const auto mana = [&] { return field->Self->Mana(); };
    world.Tell("maps mana 100");
    ASSERT_TRUE(Until([&] { return mana() == 100; }));
    // Two flasks take the mana from 100 to 220, so each gives 60. The recovery by a stone then
    // adds 300, which makes 520.
    std::ignore = InventoryRequests::SendUseOneStackItemRequest(kFlask, 2, 0);
    EXPECT_TRUE(Until([&] { return mana() == 220; }));
    std::ignore = InventoryRequests::UseStoneManaRecovery(1);
    EXPECT_TRUE(Until([&] { return mana() == 520; }));
    EXPECT_EQ(field->Self->GetMana().RecoveryCount(), 2u);
}

TEST_F(WagonTest, TheCrewGivesSomethingOnceADay) {
    network->GetReceiver().A2C_push_get_norwend_talk_anima.Add(this, &WagonTest::OnAnima);
    const auto talk = [&](std::uint64_t hero) { network->GetSender()->C2A_end_norwend_facility_talk(hero, 102); };
    // The same hero twice and another once must come to two for the day, not three.
    talk(600'000'002);
    talk(600'000'002);
    talk(600'000'003);
    EXPECT_TRUE(Until([&] { return animaToday == 2; }));
    InventoryRequests::Get().SendRequestGetHeroTapAvailable();
    ASSERT_TRUE(Until([&] { return InventoryRequests::Get().HeroTapAvailableBasecodes.has_value(); }));
    // A hero who was talked to today may no longer be listed as available.
    EXPECT_FALSE(Contains(*InventoryRequests::Get().HeroTapAvailableBasecodes, 600'000'003u));

    const auto beast = owned.GetMonsters().front();
    auto& liking = CharacterFavorabilityModel::Get();
    liking.SendRequestMonsterFavorability();
    liking.SendRequestMonsterFavorabilityUp(beast->Serial);
    EXPECT_TRUE(Until([&] { return beast->Favorability() == 1; }));
}

TEST_F(WagonTest, TheSalesmanLeavesWhenHeSaidAndComesAgainWithNewGoods) {
    constexpr std::uint32_t kPearl = 91;
    // The time of leaving is kept in whole seconds, so the milliseconds are divided by 1000.
    const std::int64_t now = WallClock::UtcNow().ToUnixMilliseconds() / 1000;
    auto& player = *players.Connected().front();
    // A reference into the world's record: assigning to it moves the salesman's departure without
    // waiting for it.
    auto& leaves = player.belongings.flags[LocalWorld::OwnFlags::kSalesman][0];
    const auto& shop = ShopModel::Get().listingShopInfo;
    const auto ask = [&] {
        ShopModel::RequestIsOpenedListingShop();
        return Until([&] { return shop.has_value(); });
    };
    // Stands for a purchase. It shows later whether the goods are still the old ones or have been
    // renewed.
    player.bought[kPearl] = 1;
    // Asking must not move the departure. Whether 600 or 300 seconds are left, the closing time
    // told is exactly the stored one.
    for (const std::int64_t rest : {600, 300}) {  // however often he is asked
        leaves = now + rest;
        ASSERT_TRUE(ask());
        EXPECT_EQ(shop->ClosedAt, static_cast<std::uint64_t>(now + rest));
    }
    // A minute after he left the shop is closed, but what was bought still counts. A whole day
    // later, after 86400 seconds, he is back and the purchase is forgotten, so the goods can be
    // bought again.
    leaves = now - 60;
    ASSERT_TRUE(ask());
    EXPECT_FALSE(ShopModel::Get().IsOpeningListingShop());
    EXPECT_EQ(player.bought.count(kPearl), 1u);
    leaves = now - 86'400;
    ASSERT_TRUE(ask());
    EXPECT_TRUE(ShopModel::Get().IsOpeningListingShop());
    EXPECT_EQ(player.bought.count(kPearl), 0u);
}

TEST_F(WagonTest, SomethingIsOnSale) {
    ShopModel::RequestIsOpenedListingShop();
    EXPECT_TRUE(Until([] { return ShopModel::Get().IsOpeningListingShop(); }));
    EXPECT_TRUE(ShopModel::Get().OpendShopData());
    auto& lotteries = LotteryModel::Get().LotteryCategoryDict;
    world.Tell("synthesis expire");
    LotteryModel::Get().RequestPreparationLotteryPacks();
    LotteryModel::Get().RequestPreparationLotteryPacks();  // the first answer told of old things
    EXPECT_TRUE(Until([&] { return !lotteries.empty(); }));

    network->GetReceiver().A2C_request_search_player.Add(this, &WagonTest::OnFound);
    // Part of a name is enough, and capitals make no difference: ELO finds Elowen. The search by
    // display id further down names one account in full.
    network->GetSender()->C2A_request_search_player_account_name("ELO");
    EXPECT_TRUE(Until([&] { return found == "Elowen "; }));
    network->GetSender()->C2A_request_search_player_display_id("LOCAL10502");
    EXPECT_TRUE(Until([&] { return found == "Halvar "; }));
    network->GetSender()->C2A_request_search_player_account_name("hesper");  // who stays in her guild
    EXPECT_TRUE(Until([&] { return found == "Hesper "; }));
}

}  // namespace
