/*
 * Checks the page on which developers grant themselves items, raise limit breaks, form decks and
 * furnish rooms. The fixture records what the page sends, and a test answers by hand, so refusals,
 * foreign answers and late deliveries can be played step by step. The constructor sends the
 * inventory before it opens the page, and Start presses a button and accepts the question. Until
 * its job is done the page covers the menu, which is what IsBusy reads.
 */
#include <algorithm>
#include <sstream>

#include "core/settings/Deployment.h"
#include "devtools/debugmenu/UIPreproDebug.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "field/scene/FieldManager.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/battleformation_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::ItemInventoryModel;

// What developers get and let grow, with a server that only does what the test says.
class GrantsTest : public ServerGame {
public:
    void OnCommand(const std::string& command) { commands.push_back(command); }
    void OnLimit(std::uint32_t serial) { limits.push_back(serial); }
    // Keeps just the latest formations, as OnRooms does with the room settings, while commands and
    // limit breaks pile up in order.
    void OnTeams(std::uint32_t, const std::vector<battleformation_struct>& formations) { teams = formations; }
    void OnRooms(const std::vector<setting_norwend_facility_struct>& settings) { rooms = settings; }

protected:
    static constexpr std::uint32_t kHero = 1;
    static constexpr std::uint64_t kBoard = 22'200'240'001;

    GrantsTest() : ServerGame(kSampleWorld) {
        Deployment::Use({.developers = "*"});
        server.receiver.debugcommand.Add(this, &GrantsTest::OnCommand);
        server.receiver.C2A_request_character_limitbreak.Add(this, &GrantsTest::OnLimit);
        server.receiver.C2A_request_change_battleformation.Add(this, &GrantsTest::OnTeams);
        server.receiver.C2A_request_set_norwend_facility.Add(this, &GrantsTest::OnRooms);
        // With a single character left, one limit break request is the most a job should make.
        inventory.character.characters.resize(1);
        // The board is taken out so that the room test can tell a newly granted one by its serial.
        std::erase_if(inventory.another.items, [](const auto& item) { return item.itemcode == kBoard; });
        server.sender.A2C_update_inventory(inventory, {});
        server.sender.A2C_request_animalist(LocalWorld::SampleAnima());
        OpenWindow(WindowIndex::PreproDebug);
        Press("UIPreproDebug.Button(20)");
    }
    ~GrantsTest() override { Deployment::Use({}); }
    // The waits give the dialog time to open before Ok is pressed and to go away before the test
    // continues.
    void Start(const char* button) {
        Press(std::string("UIDebugAddItem.") + button);
        Wait(0.4f);
        Press("CommonDialog.Ok");
        Wait(0.4f);
    }
    bool IsBusy() { return WindowManager::GetWindow<UIPreproDebug>()->IsCovered(); }

    inventory_struct inventory = LocalWorld::SampleInventory();
    std::vector<std::string> commands;
    std::vector<std::uint32_t> limits;
    std::vector<battleformation_struct> teams;
    std::vector<setting_norwend_facility_struct> rooms;
};

TEST_F(GrantsTest, ARefusedLimitBreakIsNotAskedForAgain) {
    ui.FindDescendant("characterLimitBreakLevelInput")->Get<InputField>().SetValue("99");
    Start("OnClickLimitbreak");
    ASSERT_EQ(limits, std::vector<std::uint32_t>{kHero});
    // An answer for another serial must not be taken for the awaited one, so the job goes on
    // waiting.
    server.sender.A2C_response_character_limitbreak(0, kHero + 1, 1);  // somebody else's
    Wait(0.2f);
    EXPECT_TRUE(IsBusy());
    server.sender.A2C_response_character_limitbreak(17, kHero, 0);
    // Long enough for a repeated request to show up in the count below.
    Wait(3);
    EXPECT_FALSE(IsBusy());
    EXPECT_NE(Told().find("17"), std::string::npos);
    EXPECT_EQ(limits.size(), 1u);
}

TEST_F(GrantsTest, TheOthersGrowAfterOneWhoIsRefused) {
    // The constructor cut the inventory to one character; this needs a second one to carry on
    // with.
    inventory = LocalWorld::SampleInventory();
    inventory.character.characters.resize(2);
    server.sender.A2C_update_inventory(inventory, {});
    ui.FindDescendant("characterLimitBreakLevelInput")->Get<InputField>().SetValue("99");
    Start("OnClickLimitbreak");
    server.sender.A2C_response_character_limitbreak(17, kHero, 0);
    Wait(0.5f);
    // The refusal of the first must not end the job: the request for the second follows.
    ASSERT_EQ(limits.size(), 2u);
    // The serial comes from the request itself, so the answer fits whichever character was asked
    // for.
    server.sender.A2C_response_character_limitbreak(18, limits[1], 0);
    Wait(0.5f);
    // Read once and kept, since both refusals have to be in the same message.
    const std::string told = Told();
    EXPECT_NE(told.find("17"), std::string::npos) << told;
    EXPECT_NE(told.find("18"), std::string::npos) << told;
}

TEST_F(GrantsTest, DecksAreMadeOfThoseWhoAreThere) {
    inventory = LocalWorld::SampleInventory();
    server.sender.A2C_update_inventory(inventory, {});
    server.sender.A2C_update_battleformation(1, LocalWorld::Teams().formations);
    Start("OnClickGetCharactersPack");
    // Stops here if there are fewer than three teams, as the third is read below.
    ASSERT_GE(teams.size(), 3u);
    std::string names;
    for (const auto& slot : teams[2].slots)
        if (const auto hero = ItemInventoryModel::Get().GetCharacterFromSerial(slot.serial))
            names += hero->Name + ";";
    EXPECT_EQ(names, "Rowan;Torvik;Mirelle;Ondine;");
}

TEST_F(GrantsTest, AnotherCardIsChosenAnew) {
    const auto list = [&](const char* name) -> PopupList& { return ui.FindDescendant(name)->Get<PopupList>(); };
    list("cardNameList").SetValue("Rowan");
    list("rarityList").SetValue("3");
    EXPECT_EQ(list("rarityList").textLabel->text.Get(), "3");
    list("cardNameList").SetValue("Mirelle");
    // The rarity belonged to the former card, so another card clears it.
    EXPECT_EQ(list("rarityList").Value(), "");
    // The same "3" as before must count as a new choice and show in the label again.
    list("rarityList").SetValue("3");
    EXPECT_EQ(list("rarityList").textLabel->text.Get(), "3");
}

TEST_F(GrantsTest, RoomsAreInstalledOnceTheyHaveCome) {
    using namespace Norwend::Zoz;
    // The field manager is a global instance; it is taken away again at the end of the test.
    FieldManager::SetInstance(std::make_shared<FieldManager>());
    auto& self = InWorld<SelfPlayerFieldData>();
    self.NorwendLevelData = Tables().NorwendLevelTable.Find(1);
    FieldManager::GetInstance()->Self = self;
    Start("OnClickGodFacilitySet");
    Wait(2);
    // Items have been asked for but not delivered, so there is nothing to install yet, even after
    // two seconds.
    EXPECT_TRUE(rooms.empty());
    std::uint32_t serial = 900, boardSerial = 0;
    // Plays the server's part: each command has the form "item get 22200240001 1", and the code
    // and count after the prefix become an item with a fresh serial, starting at 901.
    for (const std::string& command : commands) {
        std::istringstream words(command.substr(std::string("item get ").size()));
        item_struct item;
        words >> item.itemcode >> item.count;
        // Items that are already stacked get a higher count, so the page finds the amount it waits
        // for there as well.
        for (auto& thing : inventory.stackitem.stackitems)
            thing.count += thing.itemcode == item.itemcode ? item.count : 0;
        item.serial = ++serial;
        // Keeps the serial of the board when it comes by and leaves it unchanged for other items.
        boardSerial = item.itemcode == kBoard ? serial : boardSerial;
        inventory.another.items.push_back(item);
    }
    server.sender.A2C_update_inventory(inventory, {});
    Wait(0.5f);
    // The rooms must name the serial just given out, which the page can know only from the update.
    EXPECT_TRUE(std::any_of(rooms.begin(), rooms.end(), [=](const auto& room) { return room.serial == boardSerial; }));
    // The job is over only when the server has accepted the rooms; 0 stands for success here, as
    // opposed to the 17 and 18 of the refusals.
    server.sender.A2C_response_set_norwend_facility(0, rooms);
    Wait(0.5f);
    EXPECT_FALSE(IsBusy());
    FieldManager::SetInstance(nullptr);
}
