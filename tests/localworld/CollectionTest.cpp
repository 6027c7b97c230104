#include <algorithm>

#include "GameServersTest.h"
#include "localworld/WorldTables.h"
#include "masterdata/LibraryData.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/directory_bitfield_struct.h"
#include "protocol/quest_clear_type.h"

using namespace Norwend::Network::mission_protocol;

class CollectionTest : public GameServersTest {
public:
    void OnCollection(const std::vector<directory_bitfield_struct>& told) { collection = told; }

protected:
    enum Status { kSeen = 1, kOpen };
    bool Shows(std::uint64_t code, Status status = kOpen) const {
        constexpr std::uint32_t kEntries = 32;
        const auto& rows = LocalWorld::WorldTables().LibraryTable;
        const auto row = std::find_if(rows.begin(), rows.end(), [=](const auto& entry) { return entry.code == code; });
        return std::any_of(collection.begin(), collection.end(), [&](const auto& part) {
            return part.index == row->serial / kEntries && (part.value >> row->serial % kEntries * 2 & 3) == status;
        });
    }
    std::vector<directory_bitfield_struct> collection;
};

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

    player.belongings.Take(kOre, player.belongings.CountOf(kOre));
    player.area = kLanternIsle;
    player.block = 1;
    world.game.players.OnDeed.Raise(player, quest_clear_type::talk, kOdileThere, 1);
    EXPECT_TRUE(Until([&] { return Shows(kOdile); }));
    EXPECT_FALSE(Shows(kMiren));
    world.game.players.OnDeed.Raise(player, quest_clear_type::destory_enemy, kMossling, 1);
    EXPECT_TRUE(Until([&] { return Shows(kMossling); }));
    EXPECT_TRUE(Shows(kOre));

    constexpr std::uint64_t kYrsa = 600000010;  // stands in the lottery
    network->GetSender()->C2A_request_preparation_lottery_packs(0);
    EXPECT_TRUE(Until([&] { return Shows(kYrsa, kSeen); }));
    EXPECT_FALSE(Shows(kRowan, kSeen));
}
