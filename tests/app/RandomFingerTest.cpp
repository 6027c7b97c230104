#include "tests/app/RandomFinger.h"

// Somebody plays the whole game at random, from the field on, while the servers fail now and then: afterwards there is
// always a way back to the field, where he can open the menu and walk. Every test run plays a few rounds;
//     FINGER_SECONDS=300 FINGER_SEED=7 GTEST_FILTER='RandomFinger*AlwaysAWayBack' ./test
//     FINGER_PAIRS=300 FINGER_SEED=7 GTEST_FILTER='RandomFinger*AtOnceLeave*' ./test
// play longer: at random, and with two things that begin at once. The log has each of his steps. Whoever is held logs
// in anew and plays on, so that one run tells of more than one fault.
class RandomFingerTest : public RandomFinger {};

// Each round has a seed of its own: the one that fails is played again alone.
TEST_F(RandomFingerTest, ThereIsAlwaysAWayBack) {
    int seed = Setting("FINGER_SEED", 1);
    const int lasts = Setting("FINGER_SECONDS", 0), rounds = 5;
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(lasts ? lasts : 60);
    frameSeconds = 0.05f;
    ExpectFreeHands();
    for (int round = 1;
         (lasts || round <= rounds) && !HasFatalFailure() && !scene.HasQuit() && std::chrono::steady_clock::now() < end;
         ++seed) {
        SCOPED_TRACE("FINGER_SEED=" + std::to_string(seed));
        Say("round " + std::to_string(seed));
        Seed(seed);
        static constexpr float kFrames[] = {1 / 60.0f, 0.05f, 0.05f, 0.1f};
        frameSeconds = AnyOf(kFrames);
        if (Below(3))
            FollowPlay();
        const bool isShort = Below(2);  // the trouble comes at once, where the play has led
        for (int left = isShort ? 1 + Below(4) : 10 + Below(40); left > 0 && !scene.HasQuit(); --left) {
            if (Below(isShort ? 2 : 7) == 0)
                Trouble();
            DoAnything();
        }
        Behave();
        frameSeconds = 0.05f;
        ExpectFreeHands("in round " + std::to_string(seed));
        Count("rounds", round++);
    }
    std::cerr << "until round " << seed << ", " << played << " s of the game"
              << (scene.HasQuit() ? ", ended by the player" : "") << "\n";
    EXPECT_EQ(Mistakes(), "");
}

// What can begin in the field, as lines of a play. The last one begins it.
struct Beginning {
    const char* name;
    std::vector<std::string> lines;
};
static const std::vector<Beginning>& Beginnings() {
    static const std::string menu = "press UIFieldMenu.OnClickGameMenu", others = "press UIGameMenu.OnClickOthers",
                             duels = "press UIGameMenu.OnClickColosseum", skip = "press UIDrama.OnClickSkip";
    static const std::vector<Beginning> all{
        {"a battle", {"world battle start 1001"}},
        {"a party's battle", {"world battle start 1002"}},
        {"to watch a battle", {"world battle watch"}},
        {"to meet somebody who fights", {"world battle meet"}},
        {"a boss with a time", {"world battle boss 90"}},
        {"a Norwend battle", {"world norwendbattle fight 50100001"}},
        {"a Norwend battle for areas", {"world norwendbattle fight 50100002"}},
        {"a Norwend battle with a boss", {"world norwendbattle fight 50200001"}},
        {"to watch a Norwend battle", {"world norwendbattle watch"}},
        {"another block", {"world field move"}},
        {"another block and back", {"world field jump"}},
        {"the same block again", {"world field again"}},
        {"a drama", {"world story drama 2"}},
        {"a scene", {"world story scene 1001"}},
        {"a cutscene", {"world story scene 2000000100"}},
        {"a lesson of the camera", {"world tutorial 1"}},
        {"a lesson of the menu", {"world tutorial 5"}},
        {"a lesson of the wagon", {"world tutorial 6"}},
        {"a lesson of the shop", {"world tutorial 8"}},
        {"a lesson of the warp post", {"world tutorial 10"}},
        {"a lesson of the duel", {"world tutorial 17"}},
        {"a quest's offer", {"world quest offer 15"}},
        {"a quest's end", {"world quest achieve 11"}},
        {"a raid", {"world raid boss"}},
        {"gifts of an event", {"world event tomorrow", "world field again"}},
        {"a party's invitation", {"world party invite"}},
        {"a guild's invitation", {"world guild invite"}},
        {"the end of the war's phase", {"world war next"}},
        {"the war's interim results", {"world war interval"}},
        {"the end of the duels' season", {"world colosseum season"}},
        {"the end of the arena's season", {"world arena end"}},
        {"the end of the Enigmas' season", {"world enigma end"}},
        {"the end of the connection", {"world area close"}},
        {"the end of the battles' connection", {"world battles close"}},
        {"the end of the Norwends' connection", {"world norwends close"}},
        {"another day of the kitchen", {"world kitchen tomorrow"}},
        {"the dungeon's end", {"world dungeon end"}},
        {"the team's defeat in a dungeon", {"world dungeon down"}},
        {"an attack in the war", {"world war attack"}},
        {"news of the company", {"world field company"}},
        {"what a search has found", {"world autosearch away 60", "world field again"}},
        {"time to leave", {"world field limit 1"}},
        {"the menu", {menu}},
        {"the chat", {"press FieldMenuControls.OnClickChat"}},
        {"the map", {"press UIMiniMap.frameButton"}},
        {"photos", {menu, others, "press UIOthersPopupMenuWindow.OnClickPhotoMode"}},
        {"a dungeon",
         {menu, others, "press UIOthersPopupMenuWindow.OnClickInstanceDungeon",
          "press UIInstanceDungeonMenuWindow.OnClickCreateButton",
          "press UIInstanceDungeonRoomCreateWindow.OnClickStartButton",
          "press UIUseTicketSelectionWindow.OnConfirmButton"}},
        {"the boss of the day",
         {menu, others, "press UIOthersPopupMenuWindow.OnClickDailyBoss", "expect UIDailyBossScoreCell",
          "press UIDailyBossMenu.battleButton"}},
        {"an area's boss",
         {"world story drama 90", "wait 1.5", skip, "wait 1", "tap 0.5 0.315", "expect UIAreaBossRoomListCell",
          "press UIAreaBossMenu.OnClickOpenCreateRoom", "press UIAreaBossMenu.OnClickCreateBattle"}},
        {"a tower",
         {menu, others, "press UIOthersPopupMenuWindow.OnClickTower", "expect UITowerTableCell",
          "press UITowerMenu.battleButton", "press UITowerBattleStartWindow.OnClickBattleStart"}},
        {"the arena",
         {menu, duels, "press UIColosseumPopupMenuWindow.entries6", "wait 2", "press UIArenaTopMenu.startButtonCtrl",
          "press UIArenaOpponentContainer.OnClickBattle", "press UIArenaBattleConfirmationWindow.OnClickStart"}},
        {"a duel",
         {menu, duels, "wait 1", "tap 0.65 0.7", "press UIColosseumMenu.OnClickVersusPersonStart",
          "press CommonDialog.Ok"}},
        {"a guild's duel",
         {menu, "press UIGameMenu.OnClickGuild", "press UIGuildInfo.OnClickSearch", "wait 1",
          "press UIGuildSearchCell.OnClickDetail", "press UIGuildDetailWindow.OnClickApply",
          "press UIGuildApplyDialog.OnClickSend", "press CommonDialog.Ok", "press UIGuildDetailWindow.OnClickClose",
          "wait 3", "press UIGuildHistoryCell.OnClickGuildColosseum",
          "press UIGuildColosseumMenuWindow.OnClickStartButton"}},
        {"an Enigma",
         {menu, "press UIGameMenu.OnClickGuild", "press UIGuildInfo.OnClickEnigma", "wait 1",
          "press UIEnigmaTopMenu.startButton", "wait 1", "press CharacterWindow.OnClickSally"}},
        {"the war",
         {menu, others, "press UIOthersPopupMenuWindow.OnClickWarMenu", "wait 1", "press UIWarMenuWindow.entryButton",
          "wait 1", "press UIWarMenuWindow.OnClickClose", "world war next", "world war next", "wait 1", others,
          "press UIOthersPopupMenuWindow.OnClickWarMenu", "wait 1", "press UIWarMenuWindow.startButton"}},
        {"a room for a Norwend battle",
         {menu, others, "press UIOthersPopupMenuWindow.OnClickArenaMenu", "press CommonDialog.Cancel", "back",
          "press NorwendBattleTopMenu.OnClickRoomCreate", "press NorwendBattleGameSelectWindow.OnClickStart",
          "press NorwendBattleRoomCreateWindow.OnClickCreateRoomConfirm"}},
    };
    return all;
}

// The second thing begins together with the first one, or while that is being built; no fight ends by itself.
// FINGER_PAIRS=300 tries any pairs for so many seconds; FINGER_FIRST and FINGER_SECOND choose some by their names.
TEST_F(RandomFingerTest, TwoThingsAtOnceLeaveAWayBack) {
    const auto named = [](const char* variable) {
        const char* name = std::getenv(variable);
        std::vector<const Beginning*> some;
        for (const auto& one : Beginnings())
            if (!name || one.name == std::string(name))
                some.push_back(&one);
        return some;
    };
    const auto firsts = named("FINGER_FIRST"), seconds = named("FINGER_SECOND");
    int seed = Setting("FINGER_SEED", 1);
    const int lasts = Setting("FINGER_PAIRS", 0);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(lasts);
    frameSeconds = 0.05f;
    ExpectFreeHands();
    endsFights = false;
    patience = 70;
    for (int pair = 1;
         !HasFatalFailure() && !scene.HasQuit() && (lasts ? std::chrono::steady_clock::now() < end : pair <= 3);
         ++pair, ++seed) {
        Seed(seed);
        const auto &first = *AnyOf(firsts), &second = *AnyOf(seconds);
        static constexpr double kDelays[] = {0, 0, 0.2, 0.5, 1, 1.5, 2};
        const double delay = AnyOf(kDelays);
        std::ostringstream what;
        what << "FINGER_SEED=" << seed << ": " << first.name << ", after " << delay << " s " << second.name;
        SCOPED_TRACE(what.str());
        steps.clear();
        Say(what.str());
        const auto prepare = [&](const Beginning& one) {
            int misses = 0;
            for (std::size_t i = 0; i + 1 < one.lines.size() && misses < 4; ++i)
                misses += !Do(one.lines[i]);
        };
        const auto begin = [&](const Beginning& one) {
            if (const std::string& line = one.lines.back(); line.starts_with("press"))
                Say(line), Press(line.substr(6), 1.5);
            else
                Do(line);
        };
        prepare(first);
        if (first.lines.size() == 1)
            prepare(second);
        begin(first);
        Live(delay);
        begin(second);
        if (Below(3) == 0) {  // and a third one
            Live(AnyOf(kDelays));
            if (const auto& third = AnyOf(Beginnings()); third.lines.size() == 1)
                begin(third);
        }
        Live(2);
        ExpectFreeHands(what.str());
        Count("pairs", pair);
    }
    EXPECT_EQ(Mistakes(), "");
}

// What has held him once. FINGER_PLAY='world norwendbattle watch;wait 3;back' tries other lines of a play: "wait" lasts
// as long as it says there, "state" tells what is seen, and "free" is a way back in between.
TEST_F(RandomFingerTest, WhatHasHeldHimOnceLeavesAWayBack) {
    const std::string menu = "press UIFieldMenu.OnClickGameMenu;", others = "press UIGameMenu.OnClickOthers;",
                      war = menu + others + "press UIOthersPopupMenuWindow.OnClickWarMenu;wait 1;",
                      leave = "press NorwendBattleFieldMenu.OnClickExit;press CommonDialog.Ok;wait 20;free;";
    const char* own = std::getenv("FINGER_PLAY");
    const std::vector<std::string> plays =
        own ? std::vector<std::string>{own}
            : std::vector<std::string>{
                  // a story is open when a battle between Norwends begins
                  "world story drama 2;wait 3;world norwendbattle fight 50100001;wait 60;free",
                  // a scene begins while a menu is open that hides the menu of scenes
                  war + "world story scene 1001;wait 40;free",
                  menu + "press UIGameMenu.OnClickColosseum;wait 1;press UIColosseumPopupMenuWindow.entries6;wait 2;" +
                      "world story scene 1001;wait 40;free",
                  // from the war to a battle between Norwends, and back
                  war + "press UIWarMenuWindow.entryButton;wait 2;press UIWarMenuWindow.OnClickClose;world war next;" +
                      "world war next;wait 1;" + others + "press UIOthersPopupMenuWindow.OnClickWarMenu;wait 1;" +
                      "press UIWarMenuWindow.startButton;wait 25;world norwendbattle watch;wait 12;" + leave};
    frameSeconds = 0.05f;
    endsFights = false;
    Seed(Setting("FINGER_SEED", 1));
    ExpectFreeHands();
    patience = 70;
    for (const std::string& play : plays) {
        std::istringstream lines(play);
        for (std::string line; std::getline(lines, line, ';') && !HasFatalFailure();) {
            Say("> " + line);
            if (line == "free")
                ExpectFreeHands(play);
            else if (line == "state")
                std::cerr << "STATE at " << played << ": " << State() << "\n";
            else if (line.starts_with("wait "))
                Live(std::atof(line.c_str() + 5));
            else if (line.starts_with("press ") ? !Press(line.substr(6), 30) : !Do(line))
                std::cerr << "MISSED " << line << " at " << played << ": " << HindranceOf(line.c_str() + 6) << "\n"
                          << State() << "\n";
        }
    }
    ExpectFreeHands();
    EXPECT_EQ(Mistakes(), "");
}

TEST_F(RandomFingerTest, ATeamIsShownAnewWhenItsCharactersChange) {
    frameSeconds = 0.05f;
    ExpectFreeHands();
    for (const char* button : {"UIFieldMenu.OnClickGameMenu", "UIGameMenu.OnClickCharacter",
                               "UICharacterPopupMenuWindow.OnClickCellTeamOrganization"})
        EXPECT_TRUE(Press(button, 10)) << button;
    Live(2);
    TellWorld("characters tire 0");
    Live(2);
    EXPECT_EQ(Mistakes(), "");
}
