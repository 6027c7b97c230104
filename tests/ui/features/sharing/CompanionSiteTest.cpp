/*
 * Asks the companion site questions as a window would and checks what comes back and what reached
 * the server. Ask starts the question as a routine on a widget, waits for its end and hands out
 * the site's last answer. The account pages and the world come from the fixture, which puts them
 * into the shared AccessPoint.
 */
#include "app/AccessPoint.h"
#include "engine/Widget.h"
#include "tests/account/AccountServiceTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/sharing/CompanionSite.h"

using Norwend::Zoz::AccessPoint;

// A question of one of its windows.
class CompanionSiteTest : public AccountServiceTest {
protected:
    CompanionSiteTest() {
        const auto info = Shared<Norwend::Zoz::WorldConnectionInfo>::Make();
        info->WorldId = 7;
        info->AccountSvUrl = world.AccountPages();
        AccessPoint::Current().world = info;
    }
    // AccessPoint is shared, so the world must not outlive the test that set it.
    ~CompanionSiteTest() override { AccessPoint::Current().world = nullptr; }

    // Adds the world to the form, hence the "7" below. The result refers to site.Last, which the
    // next question overwrites.
    const CompanionSite::Answer& Ask(const std::string& path, CompanionSite::Form form = {}) {
        form.push_back(CompanionSite::World());
        const RoutineHandle question = window.Start(site.Ask(path, std::move(form)));
        EXPECT_TRUE(Until([&] { return !question.IsRunning(); }));
        return site.Last;
    }
    const MasterData data{kSampleWorld};
    Component& window = scene.Root().AddChild("Window").Add<Widget>();
    CompanionSite site;
};

TEST_F(CompanionSiteTest, APostNeedsSomebodyWhomTheSiteKnows) {
    EXPECT_FALSE(Ask("/api/posts").IsSuccess());  // nobody is signed in
    // Refused before anything was sent.
    EXPECT_EQ(world.pageSite.Asked("/api/posts"), 0);
    SignIn();
    EXPECT_EQ(Ask("/api/posts").code, "require_character");
    EXPECT_TRUE(Ask("/api/my/characters").IsSuccess());
    EXPECT_TRUE(Ask("/api/posts", {{"posts[title]", "By the sea"}, {"dry_run", "1"}}).IsSuccess());
    // Cuts off the address of the server, leaving the path. The trial run already names the page,
    // but the post may not be on it yet.
    const std::string page = site.Last.url.substr(world.AccountPages().size());
    const auto isShown = [&] { return world.accounts.AnswerPage({.path = page}).body.find("By the sea") != page.npos; };
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(Ask("/api/posts", {{"posts[title]", "By the sea"}, CompanionSite::Picture("posts[image]", "a picture")})
                    .IsSuccess());
    EXPECT_TRUE(isShown());
    const auto post = world.pageSite.Last("/api/posts");
    EXPECT_EQ(post.parameters.at("world_number"), "7");
    ASSERT_EQ(post.files.size(), 1u);
    EXPECT_EQ(post.files.begin()->second, "a picture");
}

TEST_F(CompanionSiteTest, EveryFailureTellsThePlayerSomething) {
    SignIn();
    // A status of 200 isn't enough: an answer that can't be read counts as a failure.
    world.pageSite.Lie("/api/posts", {"<html>", 200}, 1);
    Ask("/api/posts");
    EXPECT_FALSE(site.Last.IsSuccess());
    world.pageSite.BreakOff("/api/posts", 1);
    EXPECT_NE(Ask("/api/posts").message, "");
    EXPECT_FALSE(site.Last.IsSuccess());
    world.accountSite.Refuse("", 1);
    EXPECT_NE(Ask("/api/posts").message, "");
}
