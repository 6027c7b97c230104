/*
 * Checks a timer, a pool manager, a rating of the connection and the input of pads by letting
 * frames run and looking at what they report. The timer's test polls until its events have come,
 * while the pools and the rating are given their seconds as the length of a frame.
 */
#include "app/NetworkQualityComponent.h"
#include "app/ThreadingScheduleComponent.h"
#include "core/ServerTime.h"
#include "core/input/InputWrapper.h"
#include "tests/GameTest.h"
#include "tests/TestServer.h"
#include "tests/WaitFor.h"
#include "world/objects/ObjectPoolManager.h"

namespace {

class ShellComponentsTest : public GameTest, public Tracked {
public:
    void OnTimeout() { ++timeouts; }
    void OnQuality(NetworkQuality quality) { qualities.push_back(quality); }

protected:
    // The timer is a real one.
    bool HasTimeouts(int count) {
        return WaitFor([&] { return timeouts >= count; }, [&] { Frames(); });
    }
    int timeouts = 0;
    std::vector<NetworkQuality> qualities;
};

}  // namespace

TEST_F(ShellComponentsTest, ATimerEndsOnceOrAgainAndAgain) {
    auto& timer = scene.Root().AddChild("timer").Add<ThreadingScheduleComponent>();
    timer.OnTimeout.Add(this, &ShellComponentsTest::OnTimeout);
    timer.SetTimeout(1);
    EXPECT_TRUE(HasTimeouts(1));
    // The timeout drops its listeners once it has fired, so this one has to be added again for the
    // interval.
    EXPECT_TRUE(timer.OnTimeout.IsEmpty());
    timer.OnTimeout.Add(this, &ShellComponentsTest::OnTimeout);
    timer.SetInterval(1, 0);
    // The count still holds the first timeout, so four means three more from the interval.
    EXPECT_TRUE(HasTimeouts(4));
}

TEST_F(ShellComponentsTest, PooledModelsComeBackOrAreGivenUp) {
    ObjectPoolManager pools;
    pools.InitializeManager(scene.Root());
    auto& first = scene.Root().AddChild("first");
    EXPECT_FALSE(pools.TryRecycle(7, first));
    pools.CreatePool(7);
    pools.CreatePool(8);
    EXPECT_TRUE(pools.TryRecycle(7, first));
    EXPECT_TRUE(pools.TryRecycle(7, scene.Root().AddChild("second")));
    EXPECT_FALSE(first.IsActive());
    // The object put back last is spawned first.
    EXPECT_EQ(pools.Spawn(7, {1, 2, 3})->name, "second");
    EXPECT_EQ(pools.Spawn(8), nullptr);
    for (int i = 0; i < 15; ++i)
        EXPECT_TRUE(pools.TryRecycle(8, scene.Root().AddChild("more")));
    // A pool takes 15; the sixteenth is refused.
    EXPECT_FALSE(pools.TryRecycle(8, scene.Root().AddChild("too many")));
    // After exactly 60 seconds the object is still kept, and 0.1 more give it up. A Ref watches it
    // from then on, since the plain reference would dangle.
    scene.Frame(60);
    pools.OnUpdate();
    EXPECT_FALSE(first.IsDestroyed());
    const Ref<SceneObject> watched = first;
    scene.Frame(0.1f);
    pools.OnUpdate();
    scene.Frame();
    EXPECT_FALSE(watched);
}

TEST_F(ShellComponentsTest, TheConnectionIsRatedByItsPings) {
    auto& rating = scene.Root().AddChild("rating").Add<NetworkQualityComponent>();
    EXPECT_EQ(rating.GetQuality(), NetworkQuality::High);  // a time of -1, and a line in the log
    EXPECT_TRUE(log.Contains("NetworkManager is null."));
    TestServer server;
    // Here a ping takes no time, so it is the limits that change.
    rating.onStateChange.Add(this, &ShellComponentsTest::OnQuality);
    scene.Frame();
    // The ping takes 0, and 0 isn't below a limit of 0: with timeHigh at 0 the rating falls to
    // Normal, with timeNormal too to Low, and with all three to None.
    for (auto* limit : {&rating.timeHigh, &rating.timeNormal, &rating.timeLow}) {
        *limit = 0;
        scene.Frame(3);
        scene.Frame();
    }
    EXPECT_EQ(qualities,
              (std::vector{NetworkQuality::High, NetworkQuality::Normal, NetworkQuality::Low, NetworkQuality::None}));
}

TEST_F(ShellComponentsTest, PadsCountWhileTheyArePluggedIn) {
    scene.Root().AddChild("pads").Add<InputWrapper>();
    Input::PadButton("ButtonA", true);
    Input::PadMoves("Horizontal", 1);
    Wait(1.1f);
    EXPECT_FALSE(InputWrapper::GetButton("ButtonA"));
    EXPECT_EQ(InputWrapper::GetAxis("Horizontal"), 0);
    Input::PadsAre({"Pad"});
    Wait(1.1f);
    EXPECT_TRUE(InputWrapper::GetButton("ButtonA"));
    EXPECT_EQ(InputWrapper::GetAxis("Horizontal"), 1);
    // Input is reached statically, so the pad is unplugged lest it stay for a later test.
    Input::PadsAre({});
}
