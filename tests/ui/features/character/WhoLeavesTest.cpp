/*
 * Checks that the lists which propose a character by themselves begin with the weakest one,
 * whatever order the player has set for sorting. The constructor replaces the beasts of the sample
 * inventory by four of known level, and the helpers open a list, take its first proposal and close
 * it again. The training window is judged by the request it sends.
 */
#include "core/settings/MyPlayerPrefs.h"
#include "localworld/SampleInventory.h"
#include "masterdata/lookups/Norwend.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/inventory_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/battle/UIBattleResultMonsterSelectWindow.h"
#include "ui/features/character/UITrainingSelectCharacterWindow.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Models;
using Key = InventorySortKey;

// Every list that proposes somebody before the player has chosen. All of them share his order.
class WhoLeavesTest : public ServerGame {
public:
    // Keeps whom the request names and sends no response, so the test sees the proposal and not
    // what follows from it.
    void OnTraining(std::uint32_t, std::uint32_t serial) { trained = serial; }

protected:
    static constexpr std::uint64_t kMossling = 61000000103;
    // The serials count up from 1001 along the levels 20, 2, 35, 8, so level 2 falls to 1002. It
    // is neither first nor last, and a list that just takes an end of the inventory fails.
    static constexpr std::uint32_t kWeakest = 1002;

    WhoLeavesTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_use_training_facility.Add(this, &WhoLeavesTest::OnTraining);
        auto inventory = LocalWorld::SampleInventory();
        // The division leaves the leading digits of the code: 61000000103 gives 61 and goes,
        // 60000000203 gives 60 and stays. Otherwise a beast of the sample could be weaker than
        // kWeakest.
        std::erase_if(inventory.character.characters, [](const auto& one) { return one.code / 1'000'000'000 == 61; });
        for (const std::uint32_t level : {20, 2, 35, 8}) {
            auto beast = LocalWorld::SampleCharacter(kMossling, ++lastSerial);
            beast.level.level = level;
            inventory.character.characters.push_back(beast);
        }
        server.sender.A2C_response_inventory(inventory);
    }
    static void SortBy(Key key, bool isDescending) {
        MyPlayerPrefs::SetInt("CharacterSortKeyId", static_cast<int>(key));
        MyPlayerPrefs::SetInt("CharacterSortOrderDesc", isDescending);
    }
    std::uint32_t WhoMakesRoom() {
        auto& window = OpenWindow<UIBattleResultMonsterSelectWindow>();
        // The newcomer has serial 1, apart from the four beasts, so he cannot be mistaken for the
        // right answer.
        window.SetUp(Shared<CharacterInventoryInfo>::Make(LocalWorld::SampleCharacter(kMossling, 1)));
        const std::uint32_t serial = window.SwapedMonsterSerialId();
        WindowManager::Close(WindowIndex::BattleMonsterSelect);
        Wait(0.5f);
        return serial;
    }
    std::uint32_t WhoIsTraded() {
        // It stays 0 if the list never reports a choice, which no expected serial equals. The
        // callbacks hold references to locals of this method, so the window is closed before it
        // returns.
        std::uint32_t serial = 0;
        const Func<bool, const CharacterInventoryInfo&> isNobodyKept(this, [](const auto&) { return false; });
        WindowManager::PerformedToCreateAndWindow<UIInventorySelectCharacterWindow>(
            {this, [&](UIInventorySelectCharacterWindow& window) {
                 window.SetupEventTrade({this, [&](const auto& chosen) { serial = chosen->Serial; }}, isNobodyKept,
                                        isNobodyKept);
                 // The window is opened here by hand, after its setup, so that the list already
                 // knows its filters and its callback.
                 window.Open();
             }});
        Wait(1);
        Press("UIInventorySelectCharacterWindow.OnClickSelectedCharacter");
        WindowManager::Close(WindowIndex::InventorySelect);
        Wait(0.5f);
        return serial;
    }

    std::uint32_t lastSerial = 1000, trained = 0;
};

TEST_F(WhoLeavesTest, TheWeakestIsProposedHoweverTheListIsSorted) {
    for (const auto& [key, isDescending] :
         {std::pair(Key::Default, true), {Key::Default, false}, {Key::LevelDesc, true}, {Key::BattlePowerDesc, true}}) {
        // The expectations are the same lines in each round; the trace tells which order has
        // failed.
        SCOPED_TRACE(testing::Message() << static_cast<int>(key) << isDescending);
        SortBy(key, isDescending);
        EXPECT_EQ(WhoMakesRoom(), kWeakest);
        // Written again so that the second list starts from this order, whatever the first one has
        // left in the settings.
        SortBy(key, isDescending);
        EXPECT_EQ(WhoIsTraded(), kWeakest);
    }
}

TEST_F(WhoLeavesTest, TheWeakestIsRecommendedForTraining) {
    const auto ground = Norwend::Zoz::NorwendFacilityTableHelper::GetItem(22000000035);
    WindowManager::CreateAndOpen<UITrainingSelectCharacterWindow>(
        [=](UITrainingSelectCharacterWindow& window) { window.SetUp(35, ground); });
    Wait(1);
    Press("UITrainingSelectCharacterWindow.OnClickSelectedCharacter");
    Press("CommonDialog.Ok");
    EXPECT_EQ(trained, kWeakest);
}
