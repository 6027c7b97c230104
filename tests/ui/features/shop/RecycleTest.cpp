/*
 * Plays the window in which beasts are recycled, with three beasts and 1000 gold put straight into
 * the inventory model. Open() shows it for a facility, with the serial of a beast to choose in
 * advance; TapBeast() chooses others or takes them back, and OnRecycle() keeps the serials that
 * the server is asked for. The tests check their order, the count under a filter, and that a beast
 * in use isn't taken in advance.
 */
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/character/UICharacterCellRecycleMonster.h"
#include "ui/features/shop/UIRecycleMonsterWindow.h"

using namespace Norwend::Models;

namespace {

constexpr std::uint64_t kGate = 22'000'000'037, kMossling = 61'000'000'103, kCrab = 61'000'000'303;

class RecycleTest : public ServerGame {
public:
    void OnRecycle(const std::vector<std::uint32_t>& serials) { asked = serials; }

protected:
    RecycleTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_recyclemonsters.Add(this, &RecycleTest::OnRecycle);
        // Serials 1 and 3 have the same code, so a choice has to go by serial to be right.
        Give(1, kMossling);
        Give(2, kCrab);
        Give(3, kMossling);
        Norwend::Network::mission_protocol::stack_item_struct gold{10'000'000'000, 1000};
        ItemInventoryModel::Get().StackItemInventoryInfoDic[gold.itemcode] = Shared<StackItemInventoryInfo>::Make(gold);
    }
    void Give(std::uint32_t serial, std::uint64_t code) {
        Norwend::Network::mission_protocol::characterinformation_struct beast;
        beast.serial = serial;
        beast.code = code;
        ItemInventoryModel::Get().CharacterInventoryInfoDic[serial] = std::make_shared<CharacterInventoryInfo>(beast);
    }
    void Open(std::uint32_t serial) {
        UIRecycleMonsterWindow::Show(Norwend::Zoz::NorwendFacilityTableHelper::GetItem(kGate), serial);
        Wait(0.5f);
    }
    void TapBeast(std::uint32_t serial) {
        // Cells without a beast are passed over. If no cell has the serial, the test fails and
        // names it, instead of going on without a tap.
        for (const auto* cell : ui.FindAllBelow<UICharacterCellRecycleMonster>())
            if (cell->characterInfo && cell->characterInfo->Serial == serial)
                return Tap(cell->GetObject());
        ADD_FAILURE() << serial;
    }
    std::vector<std::uint32_t> asked;
};

}  // namespace

TEST_F(RecycleTest, TheyGoInTheOrderInWhichTheyWereChosen) {
    // Beast 2 is chosen by opening, 3 and 1 are added, and the second tap on 3 takes it out again,
    // which leaves 2, 1.
    Open(2);
    TapBeast(3);
    TapBeast(1);
    TapBeast(3);
    Press("UIRecycleMonsterWindow.OnClickConfirm");
    Press("CommonDialog.Ok");
    if (asked.empty())
        Press("CommonDialog.Ok");  // rare ones are asked for twice
    Wait(0.1f);
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{2, 1}));
    server.sender.A2C_response_recyclemonsters(17, {});
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_RECYCLE_DIALOG_NOT_ENOUGH_COST_MESSAGE"));
}

TEST_F(RecycleTest, ThoseAreCountedWhoAreListed) {
    auto& filter = InventoryFilterModel::Get().Character;
    // Mask 0 filters nothing, so all three beasts count; bit 30 fits none of them. The first pair
    // is spelled out because the element type of the list is deduced from it.
    for (const auto& [mask, count] : {std::pair{0u, "3"}, {1u << 30, "0"}}) {
        // Set before Open(), so that the window counts with this filter from the start.
        filter.RarityFilter = mask;
        Open(0);
        const auto& window = WindowManager::GetWindow(WindowIndex::RecycleMonsterWindow)->GetObject();
        EXPECT_TRUE(window.FindDescendant("inventoryCountLabel")->Get<Label>().text->starts_with(count)) << count;
    }
}

TEST_F(RecycleTest, WhoIsNeededCantBeChosenFromOutsideEither) {
    // Beast 2 is the servant on display, so the serial passed to Open() must be passed over and no
    // preview cell may appear.
    UserInfoModel::Get().FieldDisplayServantSerial = 2;
    Open(2);
    const auto window = WindowManager::GetWindow<UIRecycleMonsterWindow>();
    EXPECT_FALSE(window->GetObject().FindBelow<UIRecycleResultPreviewCell>());
}
