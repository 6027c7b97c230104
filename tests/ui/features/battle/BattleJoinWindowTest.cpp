#include "core/WindowIndex.h"
#include "engine/Button.h"
#include "models/war/WarModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/war_area_initialize_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/battle/UIBattleJoinWindow.h"

namespace {

// Somebody fights already, and the server asks.
class BattleJoin : public FieldGame {
protected:
    BattleJoin() { server.receiver.C2A_response_battle_visit.Add(this, &BattleJoin::OnAnswer); }
    std::vector<std::uint32_t> AnswersTo(const char* button, std::uint32_t placesToJoin) {
        answers.clear();
        server.sender.A2C_request_battle_visit({placesToJoin, 3, 5, 10});
        Wait(0.5f);
        Press(button);
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::BattleJoinWindow));
        return answers;
    }
    std::vector<std::uint32_t> answers;

public:
    void OnAnswer(std::uint32_t answer) { answers.push_back(answer); }
};

}  // namespace

TEST_F(BattleJoin, HasOneAnswer) {
    using Answers = std::vector<std::uint32_t>;
    Enter();
    EXPECT_EQ(AnswersTo("UIBattleJoinWindow.OnJoin", 2), Answers{0});
    EXPECT_EQ(AnswersTo("UIBattleJoinWindow.OnVisit", 0), Answers{1});
    EXPECT_EQ(AnswersTo("UIBattleJoinWindow.OnCancel", 0), Answers{2});
    server.sender.A2C_request_battle_visit({0, 3, 5, 10});
    Wait(0.5f);
    EXPECT_FALSE(ByName::AllShown(ui, "UIBattleJoinWindow")
                     .front()
                     ->GetObject()
                     .FindDescendant("joinButton")
                     ->Get<Button>()
                     .IsClickable());
}

TEST_F(BattleJoin, WhoGoesOnInAWarDoesntJoinWhileTheQuestionCloses) {
    using Norwend::Models::WarModel;
    Enter();
    Norwend::Network::mission_protocol::area_data_struct area;
    WarModel::Get().OnInitializeWarArea({}, area);
    WarModel::Get().BattleEnemyPlayer = WarModel::Enemy::Make();
    server.receiver.C2A_request_war_enemy_detail.Add(this, &BattleJoin::Hear);
    const auto ask = [&] {
        server.sender.A2C_request_battle_visit({2, 3, 5, 10});
        Wait(0.5f);
    };
    ask();
    Call("UIBattleJoinWindow.OnCancel");
    Call("UIBattleJoinWindow.OnJoin");
    Wait(0.5f);
    EXPECT_EQ(Heard(), 0);
    ask();
    Call("UIBattleJoinWindow.OnJoin");
    Wait(0.5f);
    EXPECT_EQ(Heard(), 1);
}
