/*
 * Checks what a player's collection shows of the people he has met and the things he has owned,
 * and whether the tables behind it agree with the world. The tests with a client change the player
 * through requests or directly on the server, then wait until the bits sent to the client show it.
 * OnCollection keeps the latest message and Shows reads a page from it. Other tests need no client
 * and compare tables with blocks and shops. The last ones are about the bookshelf, whose pages
 * depend on flags of the player.
 */
#include <algorithm>

#include "GameServersTest.h"
#include "localworld/Blocks.h"
#include "localworld/WorldTables.h"
#include "masterdata/BlockData.h"
#include "masterdata/BookshelfDiaryData.h"
#include "masterdata/FieldMaterialRewardData.h"
#include "masterdata/HabitatData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/WarpPointData.h"
#include "protocol/directory_bitfield_struct.h"
#include "protocol/enum_event_type.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"

using namespace Norwend::Network::mission_protocol;

class CollectionTest : public GameServersTest {
public:
    // A new message replaces the one before, but hasShownTorvik stays true once his page has been
    // open, so not even a short glimpse of it is missed.
    void OnCollection(const std::vector<directory_bitfield_struct>& told) {
        constexpr std::uint64_t kTorvik = 600000004;
        collection = told;
        hasShownTorvik |= Shows(kTorvik);
    }
    void OnRewardOfAPage(std::uint32_t told, std::uint64_t, const std::vector<stack_item_struct>&) {
        result = told;
        ++answers;
    }

protected:
    // The two bits of an entry: 0 is unknown, 1 is seen and 2 is open.
    enum Status { kSeen = 1, kOpen };
    // Finds the entry's two bits by its serial, 32 entries to a part. Serial 70 is in part 2, as
    // 70 / 32 is 2, and its bits begin at 12, as 70 % 32 * 2 is 12. The status has to match
    // exactly, so an open page isn't also a seen one, and an entry whose part wasn't sent is
    // neither. The code must have a row in LibraryTable.
    bool Shows(std::uint64_t code, Status status = kOpen) const {
        constexpr std::uint32_t kEntries = 32;
        const auto& rows = LocalWorld::WorldTables().LibraryTable;
        const auto row = std::find_if(rows.begin(), rows.end(), [=](const auto& entry) { return entry.code == code; });
        return std::any_of(collection.begin(), collection.end(), [&](const auto& part) {
            return part.index == row->serial / kEntries && (part.value >> row->serial % kEntries * 2 & 3) == status;
        });
    }
    std::vector<directory_bitfield_struct> collection;
    std::uint32_t result = 0;
    bool hasShownTorvik = false;
};

TEST_F(CollectionTest, NobodyIsToldOfOthersThingsWhileHeConnects) {
    constexpr std::uint64_t kRowan = 600000002;
    network->GetReceiver().A2C_response_dictionaries.Add(this, &CollectionTest::OnCollection);
    // Set before EnterField, because they decide how the newcomer begins.
    world.game.players.teachesNewcomers = world.game.players.newcomersArePoor = true;
    EnterField();
    network->GetSender()->C2A_request_dictionaries(0);
    // Once Rowan's page is there, the collection has arrived, and only then does it mean something
    // that Torvik's was never shown.
    EXPECT_TRUE(Until([&] { return Shows(kRowan); }));
    EXPECT_FALSE(hasShownTorvik);
}

TEST_F(CollectionTest, ANewcomersFillsWithWhomHeMeetsAndWhatHeHasOwned) {
    constexpr std::uint64_t kRowan = 600000002, kTorvik = 600000004, kMossling = 610000001;
    constexpr std::uint64_t kOdile = 11, kMiren = 15;  // who they are, wherever they stand
    constexpr std::uint32_t kLanternIsle = 111, kOdileThere = 15;
    constexpr std::uint64_t kOre = 2000000001;
    network->GetReceiver().A2C_response_dictionaries.Add(this, &CollectionTest::OnCollection);
    world.game.players.newcomersArePoor = true;
    auto& player = EnterField();
    player.belongings.Give(kOre);
    network->GetSender()->C2A_request_dictionaries(0);
    EXPECT_TRUE(Until([&] { return Shows(kOre); }));
    EXPECT_TRUE(Shows(kRowan));
    for (const std::uint64_t unknown : {kTorvik, kMossling, kOdile})
        EXPECT_FALSE(Shows(unknown)) << unknown;

    // The code of the thing begins with that of the hero: 60000000903 is 600000009 followed by 03.
    // Owning it has to open his page.
    constexpr std::uint64_t kJory = 600000009, kHisFirst = 60000000903;
    EXPECT_FALSE(Shows(kJory));
    player.belongings.Give(kHisFirst);
    world.game.players.TellChanges();
    EXPECT_TRUE(Until([&] { return Shows(kJory); }));  // without being asked

    // All the ore is taken away again. Its page is checked once more below and has to stay open,
    // since it counts what he has owned, not what he still has.
    player.belongings.Take(kOre, player.belongings.CountOf(kOre));
    // The number 15 means Odile only in this place; elsewhere it is the code of Miren. If the
    // place were ignored, Miren's page would open instead of Odile's.
    player.area = kLanternIsle;
    player.block = 1;
    world.game.players.OnDeed.Raise(player, quest_clear_type::talk, kOdileThere, 1);
    EXPECT_TRUE(Until([&] { return Shows(kOdile); }));
    EXPECT_FALSE(Shows(kMiren));
    // Raised before the deed with the Mossling, so when the Mossling's page opens, this one has
    // been handled too and has left Torvik's closed.
    world.game.players.OnDeed.Raise(player, quest_clear_type::destory_enemy, kTorvik, 1);  // a rival's
    world.game.players.OnDeed.Raise(player, quest_clear_type::destory_enemy, kMossling, 1);
    EXPECT_TRUE(Until([&] { return Shows(kMossling); }));
    EXPECT_FALSE(Shows(kTorvik));
    EXPECT_TRUE(Shows(kOre));

    constexpr std::uint64_t kYrsa = 600000010;  // stands in the lottery
    // Whoever is only shown in the lottery becomes seen, not open. Rowan's page, open before, must
    // not fall back to that.
    network->GetSender()->C2A_request_preparation_lottery_packs(0);
    EXPECT_TRUE(Until([&] { return Shows(kYrsa, kSeen); }));
    EXPECT_FALSE(Shows(kRowan, kSeen));
}

// The cook speaks to whoever taps a pot.
TEST_F(CollectionTest, WhoeverSpeaksHasBeenMet) {
    constexpr std::uint64_t kHanno = 6;
    constexpr std::uint32_t kPot = 20;
    network->GetReceiver().A2C_response_dictionaries.Add(this, &CollectionTest::OnCollection);
    const auto& player = EnterField();
    network->GetSender()->C2A_block_objecttouch(player.ObjectId(), kPot, false);
    EXPECT_FALSE(Shows(kHanno));
    // The end of the talk counts as the meeting. Nobody asks for the collection in this test, so
    // it has to be sent unasked.
    network->GetSender()->C2A_end_play_drama(1);
    EXPECT_TRUE(Until([&] { return Shows(kHanno); }));
}

TEST_F(CollectionTest, WhoeverSpeaksInASceneHasBeenMet) {
    constexpr std::uint64_t kBrandt = 2, kGuest = 19, kScene = 1012, kStories = 1;
    constexpr std::uint32_t kWithTheWagon = 5;
    network->GetReceiver().A2C_response_dictionaries.Add(this, &CollectionTest::OnCollection);
    world.game.players.teachesNewcomers = true;
    auto& player = EnterField();
    network->GetSender()->C2A_request_dictionaries(0);
    // Waits for a first collection; in an empty one nobody would be shown, and the next check
    // would prove nothing.
    EXPECT_TRUE(Until([&] { return !collection.empty(); }));
    EXPECT_FALSE(Shows(kBrandt) || Shows(kGuest));
    network->GetSender()->tutorial_end(kWithTheWagon);
    EXPECT_TRUE(Until([&] { return Shows(kBrandt); }));
    player.SetFlag(kStories, kScene, 1);  // he is told it
    network->GetSender()->C2A_end_eventscene(kScene);
    EXPECT_TRUE(Until([&] { return Shows(kGuest); }));

    constexpr std::uint64_t kStranger = 5, kAnotherScene = 5001;
    player.SetFlag(kStories, kAnotherScene, 0);  // which he hasn't seen
    // Forgets whom he has met, so the next answer has to be worked out from the scenes that he has
    // seen: scene 1012 is flagged and brings the guest, scene 5001 isn't and must not bring the
    // stranger.
    player.known = {};                           // of a game that didn't note it
    // Otherwise the guest would still be shown by the old message, and the wait would end before
    // the new one came.
    collection.clear();
    network->GetSender()->C2A_request_dictionaries(0);
    EXPECT_TRUE(Until([&] { return Shows(kGuest); }));
    EXPECT_FALSE(Shows(kStranger));
}

// Whoever looks for a thing is led there.
TEST_F(CollectionTest, APlaceThatItNamesIsThere) {
    const auto& tables = LocalWorld::WorldTables();
    // The lists of a row belong together by position: entry i of each describes the same place.
    // The block and its warp point must have the same code, and the place has to exist in that
    // block.
    for (const auto& row : tables.PartialData->HabitatTable)
        for (std::size_t i = 0; i < row.warpPointCodeList.size(); ++i) {
            const auto block = tables.BlockTable.Find(row.blockcode.Get(i));
            EXPECT_EQ(row.blockcode.Get(i), row.warpPointCodeList.Get(i)) << row.code;
            EXPECT_TRUE(block && LocalWorld::Blocks::FindPlace(block->areaCode, block->blockId, row.rectid.Get(i)))
                << row.code << ": " << row.habitat.Get(i).Str();
        }
}

// The other way round from the test before: it starts from the places in the world and looks for
// each in the table.
TEST_F(CollectionTest, ItNamesEachPlaceWhereSomethingGrows) {
    const auto& tables = LocalWorld::WorldTables();
    // Thing, block and place have to match at the same position of one row; a match spread over
    // two positions doesn't count.
    const auto names = [&](std::uint64_t thing, std::uint32_t block, std::uint64_t place) {
        for (const auto& row : tables.PartialData->HabitatTable)
            for (std::size_t i = 0; i < row.blockcode.size(); ++i)
                if (row.code == thing && row.blockcode.Get(i) == block && row.rectid.Get(i) == place)
                    return true;
        return false;
    };
    // The code of a warp point serves as that of its block here, which the test before makes sure
    // of for the rows of the table.
    for (const auto& [code, post] : tables.WarpPointTable)
        for (const auto& place : LocalWorld::Blocks::In(post->worldAreaCode, post->areaBlockId))
            if (place.EventType == enum_event_type::material) {
                // The TableID of the place leads to the reward, and the reward to the thing that
                // grows there.
                const auto grown =
                    tables.PartialData2->FieldMaterialRewardTable.Find(static_cast<std::uint32_t>(place.TableID));
                EXPECT_TRUE(names(grown->itemCode, code, place.UniqueID)) << code << ": " << place.UniqueID;
            }
}

TEST_F(CollectionTest, AShopThatItNamesAlwaysHasTheThing) {
    using Thing = NorwendData::StackItem;
    // Each field of a thing that names a shop, with the tab of that shop. A further shop needs a
    // line here, or nobody compares it.
    constexpr std::pair<std::uint64_t Thing::*, std::uint32_t> kShops[] = {
        {&Thing::shopGuild, 40},  {&Thing::shopColosseum, 41}, {&Thing::shopRaid, 42},
        {&Thing::shopEnigma, 43}, {&Thing::shopDuel, 44},      {&Thing::shopHero, 45},
        {&Thing::shopTower, 46},  {&Thing::shopDungeon, 47},   {&Thing::shopWar, 48}};
    constexpr std::uint32_t kOfPoints = 6;
    const auto& tables = LocalWorld::WorldTables();
    const auto offers = Norwend::Zoz::AllRows(tables.ShopTabLineUpItemTable);
    for (const auto& entry : tables.LibraryTable)
        if (const auto thing = tables.StackedItemTable.Find(entry.code))
            for (const auto& [isSold, tab] : kShops) {
                const auto shop = tables.ShopTabLineUpTable.Find(kOfPoints).Find(tab);
                const bool has = std::any_of(offers.begin(), offers.end(), [&](const auto& offer) {
                    return offer->itemCode == entry.code && offer->tabCode == shop->shoplineupCode;
                });
                // Compared both ways: a thing fails if its field names a shop that doesn't offer
                // it, and also if a shop offers it and the field is 0.
                EXPECT_EQ((*thing).*isSold != 0, has) << thing->name.Str() << " " << shop->title.Str();
            }
}

// The bookshelf says that he needs one.
TEST_F(CollectionTest, WhoeverHasHadAPearlReadsOfTheHundredthDay) {
    constexpr std::uint64_t kPearl = 2000000008, kDay = 2004;
    world.game.players.newcomersArePoor = true;
    auto& player = EnterField();
    const auto row =
        FirstRow(LocalWorld::WorldTables().BookshelfDiaryTable, &NorwendData::BookshelfDiaryData::code, kDay);
    // Reads the flag from the player on the server, so the test needs no listener for the list
    // that it asks for.
    const auto isOpen = [&] { return player.belongings.flags[row->flagCategory][row->flagIndex] != 0; };
    EXPECT_FALSE(isOpen());
    player.belongings.Give(kPearl);
    network->GetSender()->C2A_request_get_bookshelf_list(1);
    EXPECT_TRUE(Until(isOpen));
}

TEST_F(CollectionTest, OnlyAPageThatCanBeReadHasAReward) {
    constexpr std::uint64_t kFirstShip = 1004, kScenes = 1, kEveningAtTheHarbour = 1001;
    network->GetReceiver().A2C_response_receive_reward_bookshelf.Add(this, &CollectionTest::OnRewardOfAPage);
    world.game.players.newcomersArePoor = true;
    auto& player = EnterField();
    // Gives back the result of the latest claim, so Ask must not return before the answer has
    // come.
    const auto claim = [&] {
        Ask([](auto& client) { client.C2A_request_receive_reward_bookshelf(kFirstShip); });
        return result;
    };
    EXPECT_NE(claim(), 0u);
    // Page 1004 can be read once scene 1001 has been seen. The claim refused before must not have
    // used up the reward, as the same one has to succeed now.
    player.SetFlag(kScenes, kEveningAtTheHarbour, 1);
    EXPECT_EQ(claim(), 0u);
}
