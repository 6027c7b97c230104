/*
 * Checks the lists of recorded battles: which ones are shown, and how sharing and liking them
 * depend on the server's answer. A test opens the list, sends the recorded battles as the server
 * would, presses a button in a row and then sends a success or a refusal. The fixture notes which
 * class the client asked for and what it shared with the guild, while Battle and Winners build the
 * rows and read them back by name. The rows exist only after the history answer has been sent and
 * a short Wait has passed.
 */
#include <filesystem>

#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/login/UserInfoModel.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_history_information_struct.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/features/colosseum/UIColosseumReplayMenu.h"
#include "ui/features/colosseum/UIColosseumReplayMenuCell.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Kind = enum_colosseum_type;
using MenuType = UIColosseumMenu::MenuType;

// The lists of recorded battles, beside a server that knows some.
class ColosseumReplayListTest : public ServerGame {
protected:
    ColosseumReplayListTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_colosseum_history_data.Add(this, &ColosseumReplayListTest::OnHistory);
        server.receiver.C2A_request_colosseum_history_guild_share.Add(this, &ColosseumReplayListTest::OnGuildShare);
    }
    // One entry for each request, so the list shows both which class was asked for and how often.
    void OnHistory(std::uint32_t, std::uint32_t rank) { ranks.push_back(rank); }
    // Puts id and comment into one string, so a single comparison checks both.
    void OnGuildShare(std::uint32_t id, const std::string& comment) { said = std::to_string(id) + comment; }
    // The name carries the id, so Winners can tell the rows apart: battle 4 shows up as "Liv4".
    // The first team wins each of them, and values not given here keep their defaults.
    static colosseum_history_struct Battle(std::uint32_t id, std::uint32_t type, const std::string& characters) {
        colosseum_history_struct battle{.id = id, .replay_rank = 1, .type = type, .charadata = characters};
        battle.team1result.name = "Liv" + std::to_string(id);
        battle.team1result.state = enum_colosseum_result_state::win;
        battle.team1share = 1;
        return battle;
    }
    std::vector<std::string> Winners() {
        std::vector<std::string> names;
        for (const auto* row : ui.FindAllBelow<UIColosseumReplayMenuCell>())
            names.push_back(row->GetObject().FindDescendant("PlayerNameLabel")->Get<Label>().text);
        return names;
    }
    std::vector<std::uint32_t> ranks;
    std::string said;
};

TEST_F(ColosseumReplayListTest, TheWorldsBattlesAreListedByClass) {
    // The comma at the end of the first team's data must not make a battle unreadable, since Liv1
    // is expected in the list.
    constexpr const char* kHero = "{team1data:[10000000001,0,5,]team2data:[10000000002,1,7]}";
    UIColosseumReplayMenu::OpenList(ReplayMenuType::WorldHistory, MenuType::Duel, 0);
    Wait(0.5f);
    // Opening the list asks for the first class by itself, exactly once.
    ASSERT_EQ(ranks, std::vector{1u});
    server.sender.A2C_response_colosseum_history_data(
        0, {{},
            {Battle(1, Kind::duel, kHero), Battle(2, Kind::duel, "team1data:[1,x]"),  // whose decks can't be read
             Battle(3, Kind::duel_event, kHero), Battle(4, Kind::ordermatch, kHero)}});
    Wait(0.2f);
    // Of the four battles two remain. Number 2 falls out for its unreadable decks and number 3
    // because it is from a duel event, while number 4, an ordermatch, is listed along with the
    // duels.
    EXPECT_EQ(Winners(), (std::vector<std::string>{"Liv1", "Liv4"}));
    Press("UIColosseumReplayMenu.OnClickLeftArrowButton");  // leads to the last class
    ASSERT_EQ(ranks.size(), 2u);
    // Only says that the arrow went from class 1 to a higher one, so the test doesn't depend on
    // how many classes there are.
    EXPECT_GT(ranks[1], 1u);
    // An empty answer has to clear the rows of the class shown before.
    server.sender.A2C_response_colosseum_history_data(0, {});
    Wait(0.2f);
    EXPECT_TRUE(Winners().empty());
    EXPECT_FALSE(log.Contains("[error]"));
}

TEST_F(ColosseumReplayListTest, TheServerDecidesWhatIsShared) {
    UIColosseumReplayMenu::OpenList(ReplayMenuType::WorldHistory, MenuType::Duel, 0);
    Wait(0.5f);
    ColosseumReplayModel::Get().Share(7);
    server.sender.A2C_response_colosseum_share_update(enum_result_state::error_invalid);
    // The refusal brings up a dialog, which is closed before the test goes on to the row's own
    // button.
    Press("CommonDialog.Ok");
    // Empty teams, unlike broken data, still count as readable, so this battle gets a row with its
    // buttons.
    server.sender.A2C_response_colosseum_history_data(0, {{}, {Battle(7, Kind::duel, "{team1data:[]team2data:[]}")}});
    Wait(0.2f);
    Press("UIColosseumReplayMenuCell.OnClickShare");
    auto& words = ui.FindDescendant("guildShareInput")->Get<InputField>();
    words.SetValue("Look!");
    words.Submit();
    EXPECT_EQ(said, "7Look!");
    using Norwend::Zoz::TextOf;
    using Result = enum_result_state;
    // Success says nothing here, and each of the two refusals has its own text.
    const std::pair<std::uint32_t, std::string> answers[] = {
        {Result::success, ""},
        {Result::error_ngword, TextOf("DIC_COLOSSEUMREPLAY_GUILDSHARE_ERROR_NG")},
        {Result::error_less_item, TextOf("DIC_ERROR_LESS_ITEM")}};
    for (const auto& [result, text] : answers) {
        server.sender.A2C_response_colosseum_history_guild_share(result, 7);
        EXPECT_EQ(Told(), text);
    }
}

TEST_F(ColosseumReplayListTest, TheServerDecidesWhatIsLiked) {
    auto battle = Battle(7, Kind::duel, "{team1data:[]team2data:[]}");
    // Worked out from the game's clock instead of being written down, so the battle belongs to the
    // running season whenever the test is run.
    battle.season_id =
        Norwend::Zoz::NewDuelSeasonTableHelper::GetNowSeasonId(Norwend::GameTime::DateTimeNowUtc(), Kind::duel);
    UIColosseumReplayMenu::OpenList(ReplayMenuType::WorldHistory, MenuType::Duel, 0);
    Wait(0.5f);
    server.sender.A2C_response_colosseum_history_data(0, {{}, {battle}});
    Wait(0.2f);
    // The refusal has to come first: it leaves the button in place for another try, while a
    // success hides it and there would be nothing left to press.
    for (const std::uint32_t result : {enum_result_state::error_invalid, enum_result_state::success}) {
        Press("UIColosseumReplayMenuCell.OnClickCool");
        // Pressing alone changes nothing that the player is told; that waits for the server's
        // answer.
        EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
        server.sender.A2C_response_colosseum_history_favorite(result, 7);
        const bool isLiked = result == enum_result_state::success;
        // After a refusal it only matters that the words for success don't appear.
        EXPECT_EQ(Told() == Norwend::Zoz::TextOf("DIC_COLOSSEUMREPLAY_COOL_SUCCESS"), isLiked);
        // The button and the sign that replaces it must never be seen together: exactly one of
        // them shows after either answer.
        EXPECT_EQ(IsSeen("coolButton"), !isLiked);
        EXPECT_EQ(IsSeen("cooledObj"), isLiked);
    }
}
