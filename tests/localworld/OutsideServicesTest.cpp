/*
 * Checks what reaches the services for achievements, crash reports and chat, each played by a site
 * of the local world that counts its requests and keeps the last one. The program's own objects
 * send the requests, and the tests wait with Until for the sites to have them. A count that must
 * not grow is checked again after further frames or a later request.
 */
#include <fstream>

#include "LocalWorldTest.h"
#include "app/CrashReporter.h"
#include "app/GameMainObject.h"
#include "devtools/DebugConsole.h"
#include "masterdata/BackTraceConfigrationData.h"
#include "models/PlayGamesService.h"
#include "models/login/UserInfoModel.h"

using Norwend::Zoz::GameMainObject;
using Norwend::Zoz::PlayGamesService;

// What the program tells others than the game's own servers.
class OutsideServicesTest : public LocalWorldTest {
protected:
    OutsideServicesTest() : main(scene.Root().AddChild("GameMainObject").Add<GameMainObject>()) { Frame(); }
    // Models outlive the test object otherwise, and the name set in one test would be seen by the
    // next.
    ~OutsideServicesTest() override { Norwend::Models::Database::DeleteModelAll(); }

    // Every error is sampled, so only reportPerMin limits how many are sent.
    CrashReporter& Report(int reportPerMin) {
        const std::string address = Deployment::Current().crashServer;
        CrashReporter::Configuration wishes;
        wishes.serverAddress = address;
        wishes.samplingRate = 1;
        wishes.reportPerMin = reportPerMin;
        auto& reporter = main.GetObject().Add<CrashReporter>();
        reporter.Configure(wishes);
        return reporter;
    }
    GameMainObject& main;
};

TEST_F(OutsideServicesTest, AchievementsReachTheServiceOnce) {
    auto& games = PlayGamesService::GetInstance();
    EXPECT_TRUE(games.IsSupported());
    const auto unlocked = [this] { return world.gamesSite.Asked("/achievements/unlock"); };
    games.UnlockAchievements({"first-victory", "angler"});
    games.ShowAchievements();
    EXPECT_TRUE(Until([&] { return world.gamesSite.Asked("/screens") > 0; }));
    EXPECT_EQ(unlocked(), 2);  // the page has them
    // One of these was unlocked before, so only the other is sent and the count goes from 2 to 3.
    games.UnlockAchievements({"first-victory", "caravan"});
    EXPECT_TRUE(Until([&] { return unlocked() == 3; }));
    world.games.ForgetSessions();
    games.UnlockAchievements({"wanderer", "trainer"});
    // Two requests are refused for want of a session and both are repeated with a new one: 3 + 2 +
    // 2 = 7.
    EXPECT_TRUE(Until([&] { return unlocked() == 7; }));  // refused, then with a new session
}

TEST_F(OutsideServicesTest, TheCrashBeforeIsReportedOnce) {
    const auto folder = AppFolders::Data() / "crashes";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "1-crash") << "signal 11\ntime 5\nworld_id 1001\nnote before\nframe 10\nmaps\n";
    // An incomplete file is removed like the whole one but not sent, so two files give one report.
    std::ofstream(folder / "2-crash") << "torn";
    // A limit of 0 doesn't hold back the crash found at the start.
    Report(0);
    EXPECT_TRUE(Until([&] { return std::filesystem::is_empty(folder); }));
    EXPECT_EQ(world.crashSite.Asked(""), 1);
    EXPECT_NE(world.crashSite.Last("").body.find("SIGSEGV"), std::string::npos);
}

TEST_F(OutsideServicesTest, ErrorsAreReportedWithoutSecretsAndNotTooOften) {
    Norwend::Models::UserInfoModel::Get().Name = "Anna";
    Report(2);
    Frame();
    for (int i = 0; i < 5; ++i) {
        Log::Error("Anna's Annabelle has 0123456789abcdef0123");
        Frame();
    }
    EXPECT_TRUE(Until([&] { return world.crashSite.Asked("") == 2; }));
    // Gives the three errors above the limit a chance to arrive late before the count is checked
    // again.
    for (int i = 0; i < 50; ++i)
        Frame();
    EXPECT_EQ(world.crashSite.Asked(""), 2);
    const std::string report = world.crashSite.Last("").body;
    // The name is hidden only as a whole word, so Annabelle stays, while the long hexadecimal text
    // goes too.
    EXPECT_NE(report.find("***'s Annabelle has ***"), std::string::npos) << report;
    EXPECT_EQ(report.find("Anna'"), std::string::npos);
}

TEST_F(OutsideServicesTest, DevelopersWriteIntoTheirChat) {
    DebugConsole::Execute("chat Hello \"all\"");
    DebugConsole::Execute("chatlog");
    EXPECT_TRUE(
        Until([&] { return world.chatSite.Asked("/files.upload") > 0 && world.chatSite.Asked("Message") > 0; }));
    EXPECT_NE(world.chatSite.Last("Message").body.find(R"("channel":"client","text":"Hello \"all\"")"),
              std::string::npos);
    EXPECT_EQ(world.chatSite.Last("/files.upload").files.size(), 1u);

    Deployment hookAlone = world.ForClients();
    // Without a chat server the message has to go through the hook instead.
    hookAlone.chatServer.clear();
    Deployment::Use(hookAlone);
    DebugConsole::Execute("chat 50% & more");
    EXPECT_TRUE(Until([&] { return world.chatSite.Asked("/hook") > 0; }));
    // The percent sign and ampersand must be escaped on the way, or the parameter would end before
    // the ampersand.
    EXPECT_NE(world.chatSite.Last("/hook").parameters["payload"].find("50% & more"), std::string::npos);
}
