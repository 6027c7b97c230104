/*
 * Follows one title from the list to the player: choosing it sends a request, and the model
 * changes with the server's consent alone. The fixture marks one title as earned by a flag message
 * and keeps the code that is asked for.
 */
#include "models/achievement/HonorTitleModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/flag_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/achievement/UIHonorInformationWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

class TitlesTest : public ServerGame {
public:
    void OnEquip(std::uint64_t code) { wanted = code; }

protected:
    static constexpr std::uint64_t kTitles = 4, kNewcomer = 6000000001;

    TitlesTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_title_equip.Add(this, &TitlesTest::OnEquip);
        HonorTitleModel::Get().InitializeData();
        // Sets bit 1 of entry 100 and no other, so exactly one title is earned.
        server.sender.A2C_request_flag(kTitles, {{100, 0b10}});
    }
    std::optional<std::uint64_t> wanted;
};

// The window closes at once, and its answer comes later.
TEST_F(TitlesTest, AnEarnedTitleIsWornOnceTheServerAgrees) {
    WindowManager::CreateAndOpen<UIHonorInformationWindow>([](auto& window) { window.Setup(); });
    Wait(0.5f);
    // Kept from before the press, because the window is still asked for its state after it has
    // closed.
    const auto window = WindowManager::GetWindow(WindowIndex::HonorInformationWindow);
    const auto columns = window->GetObject().FindAllBelow<UIHonorColumn>();
    ASSERT_EQ(columns.size(), 2u);  // none, and the one that he has earned
    Tap(columns[1]->GetObject());
    Press("UIHonorInformationWindow.OnClickDecideButton");
    Wait(0.5f);
    EXPECT_FALSE(window->IsOpen());
    EXPECT_EQ(wanted, kNewcomer);
    // The refusal must be told and leave the worn title at 0; the same code is then accepted.
    server.sender.A2C_response_title_equip(enum_result_state::error_invalid, kNewcomer);
    EXPECT_NE(Told(), "");
    EXPECT_EQ(UserInfoModel::Get().HonorTitleCode, 0u);
    server.sender.A2C_response_title_equip(0, kNewcomer);
    EXPECT_EQ(UserInfoModel::Get().HonorTitleCode, kNewcomer);
}
