/*
 * Checks the tools with which other tests play the game: pressing a button by name or by touch,
 * waiting for a covered button, and exchanging messages with a test server. Time passes only as
 * the tests run frames, so the order of presses, frames and checks matters.
 */
#include "core/ServerTime.h"
#include "devtools/WidgetGallery.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "tests/GameTest.h"
#include "tests/TestServer.h"
#include "ui/windows/ScreenCover.h"

namespace {

class GameByHandTest : public GameTest, public Tracked {
public:
    // The reply is sent from within the handler, yet the clock is still unset right afterwards: an
    // answer is not handled inside the call that sends it.
    void OnPing(std::uint64_t value) {
        server.sender.A2C_pong(value, 1'700'000'000'000);
        EXPECT_FALSE(Time().HasInitialized());
    }

protected:
    static Norwend::Zoz::ServerTime& Time() { return *Norwend::Zoz::NetworkManager::GetInstance()->ServerTime(); }
    TestServer server;
};

}  // namespace

TEST_F(GameByHandTest, AWindowIsPressedByNameOrByFinger) {
    auto& gallery = Open<WidgetGallery>().GetObject();
    Press("WidgetGallery.OnClickClose");
    EXPECT_FALSE(IsSeen("WidgetGallery"));
    gallery.SetActive(true);
    Frames(2);
    EXPECT_TRUE(IsSeen("WidgetGallery"));
    Tap(*gallery.FindChild("OnClickClose"));
    EXPECT_FALSE(IsSeen("WidgetGallery"));
}

TEST_F(GameByHandTest, AButtonIsPressedOnceNothingLiesOverIt) {
    Open<WidgetGallery>();
    auto& cover = AddScreenCover(ui, 0.5f);
    // The high depth puts the cover's panel above the gallery.
    cover.GetObject().Add<Panel>().depth = 9999;
    ButtonPress press(scene.Root(), "WidgetGallery.OnClickClose");
    // The press has to keep waiting for the whole 30 frames, not give up or go through.
    for (int i = 0; i < 30; ++i, Frames())
        ASSERT_FALSE(press.IsDone());
    EXPECT_EQ(press.Hindrance(), "'WidgetGallery.OnClickClose' lies under UIRoot/Cover");
    cover.GetObject().SetActive(false);
    // Ends as soon as the press succeeds; the limit keeps a stuck press from looping forever.
    for (int i = 0; i < 30 && !press.IsDone(); ++i)
        Frames();
    EXPECT_FALSE(IsSeen("WidgetGallery"));
}

TEST_F(GameByHandTest, AnAnswerComesAfterTheQuestion) {
    server.receiver.C2A_ping.Add(this, &GameByHandTest::OnPing);
    Time().SendPing();
    EXPECT_FALSE(Time().HasInitialized());
    Frames();
    EXPECT_TRUE(Time().HasInitialized());
}
