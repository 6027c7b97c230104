/*
 * Checks that changes to event locations are not lost when the server sends them while no block,
 * or another one, is standing. The fixture hands BlockManager a block with a single wall and
 * builds it. Each test then tears the places down or announces a new block, lets a message arrive
 * during Frames, builds again and looks at the wall.
 */
#include "app/NorwendSceneManager.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/EventLocations.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/eventlocation_activa_struct.h"
#include "protocol/eventlocation_eventarg_struct.h"
#include "protocol/eventlocation_timeerase_struct.h"
#include "tests/field/FieldGame.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

// A wall stands in the player's block.
class EventLocationsTest : public FieldGame {
protected:
    static constexpr std::uint32_t kWall = 7;
    EventLocationsTest() {
        eventlocation_struct wall;
        wall.eventlocid = kWall;
        wall.type = enum_blockrect_type::rect;
        wall.scale = {2, 2, 2};
        wall.active = true;
        wall.locationtype = enum_event_type::wall;
        block_data_struct block;
        block.blockid = 1;
        block.background.mapcode = 1;
        block.eventlocations = {wall};
        blocks->SetupReceiver();
        // Build looks up block 1 and uses the result unchecked, so the block has to be known
        // before it.
        blocks->SetBlockInformation({block});
        Build();
    }
    void Build() { blocks->Locations->InitEventLocation(*blocks->FindAreaBlockData(1)->svData); }
    // The block has one location, so front is the wall; the list must not be empty when this is
    // called.
    bool StandsThere() const { return blocks->ActiveEventLocationList.front()->rectInfo.isActive; }

    const Ref<BlockManager> blocks = BlockManager::GetInstance();
};

TEST_F(EventLocationsTest, WhatChangesWhileAnotherMapIsShownIsTheNewOneAfterwards) {
    EXPECT_TRUE(StandsThere());
    blocks->Locations->DestroyEventLocation();
    // Nothing is built at this moment, so both changes have to be kept until the next Build.
    server.sender.A2C_block_eventlocation_active({{kWall, false}});
    server.sender.A2C_block_eventlocation_change_eventarg({{kWall, {5}}});
    Frames();
    Build();
    EXPECT_FALSE(StandsThere());
    EXPECT_EQ(blocks->ActiveEventLocationList.front()->Argument(0), 5);
}

// Places of both blocks may bear the same number.
TEST_F(EventLocationsTest, WhatChangesOnTheWayToABlockIsTheNewOne) {
    const auto argument = [this] { return blocks->ActiveEventLocationList.front()->Argument(0); };
    // The old wall still stands after this call. Since the number could belong to either block,
    // the change has to wait: the standing wall keeps its argument of 0, and only the one built
    // next gets the 5.
    blocks->Locations->ExpectBlock();
    server.sender.A2C_block_eventlocation_change_eventarg({{kWall, {5}}});
    Frames();
    EXPECT_EQ(argument(), 0);
    Build();
    EXPECT_EQ(argument(), 5);
}

TEST_F(EventLocationsTest, WhatIsToVanishWhileTheBlockIsBuiltVanishesOnceItIsThere) {
    auto& scenes = scene.Root().AddChild("Scenes").Add<NorwendSceneManager>();
    // The erasure has to arrive while the loading screen is up, which the check below makes sure
    // of.
    scenes.PlayLoading();
    Frames(3);
    ASSERT_TRUE(scenes.IsLoading());
    blocks->Locations->DestroyEventLocation();
    server.sender.A2C_block_eventlocation_time_erase({{kWall, 1}});
    Frames();
    Build();
    // The wall was not there when the message came, so the erasure must still be pending for this
    // update to carry out.
    blocks->Locations->UpdateEventlocationTimeErase();
    EXPECT_FALSE(StandsThere());
}
