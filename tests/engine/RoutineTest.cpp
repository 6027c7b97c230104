/*
 * Checks routines, which are coroutines started on a component: when they go on, who gets their
 * failures and what ends them. Start runs a routine up to its first wait, and scene.Frame carries
 * it on from there. Runner offers small routines that tell each step as a word, so the tests
 * compare the words told since the last look. Counted objects inside the routines show whether
 * their locals and parameters are freed, which the fixture checks after each test.
 */
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "tests/models/story/StoryTest.h"

namespace {

int alive;  // locals and parameters of routines that were not freed

struct Counted {
    int value;
    explicit Counted(int value = 0) : value(value) { ++alive; }
    // Having its own copy constructor, the class gets no implicit move, so each parameter that is
    // carried into a routine is counted too.
    Counted(const Counted& other) : value(other.value) { ++alive; }
    ~Counted() { --alive; }
};

class Runner : public Component {
public:
    RoutineHandle mine;
    Ref<Runner> other;
    std::string text = "member";

    // The name is taken by value so that it lives in the routine itself; a reference could dangle
    // after the first wait.
    Routine Steps(int count, std::string name) {
        const Counted local;
        for (int i = 0; i < count; ++i) {
            Tell(name + std::to_string(i));
            co_await NextFrame();
        }
        Tell(name + "end");
    }
    Routine Waits(float seconds) {
        Tell("a");
        co_await Seconds(seconds);
        Tell("b");
        co_await RealSeconds(seconds);
        Tell("c");
    }
    Routine Nested(Counted counted) {
        Tell("n0");
        co_await Steps(2, "i");
        Tell("n1");
        co_await Nothing();
        Tell("n" + std::to_string(counted.value));
    }
    Routine Nothing() { co_return; }
    Routine Many() {
        // If each finished routine resumed its caller by a nested call, this many would use up the
        // stack.
        for (int i = 0; i < 200000; ++i)
            co_await Nothing();
        Tell("many");
    }
    Routine Fails(int frames) {
        const Counted counted;
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
        // Throws a NullReference when other isn't set, which is how the tests make a routine fail.
        other->text = "x";
    }
    Routine Catches() {
        try {
            co_await Fails(1);
        } catch (const NullReference&) {
            Tell("caught");
        }
        co_await NextFrame();
        Tell("on");
    }
    Routine WaitsUntil(float seconds) {
        // Until gives true once the condition holds and false when the time runs out first.
        if (!co_await Until([&] { return text == "now"; }, seconds))
            Tell("late");
        try {
            co_await Until([&] { return other->text == "x"; });
        } catch (const NullReference&) {
            Tell("caught");
        }
        co_await Until([this] { return text.empty(); });
        Tell("done");
    }
    Routine StopsItself() {
        // Waits first because mine is only assigned after Start has returned.
        co_await NextFrame();
        // Stopping doesn't cut off the running step: the code goes on to the next wait and is not
        // resumed from there.
        mine.Stop();
        Tell(mine.IsRunning() ? "running" : "stopped");
        co_await NextFrame();
        Tell("never");
    }
    Routine Dies() {
        const Counted counted;
        co_await NextFrame();
        GetObject().DestroyNow();
        // The object is destroyed, yet its members can still be read until this step ends.
        Tell(text);
        co_await NextFrame();
        Tell("never");
    }
    Routine DiesDeep() {
        co_await Dies();
        Tell("never");
    }
    Routine WaitsFor(RoutineHandle handle) {
        co_await handle;
        Tell("after");
    }
    Routine UsesOther(Ref<Runner> runner) {
        try {
            co_await runner->Steps(9, "o");
        } catch (const NullReference&) {
            Tell("other gone");
        }
    }
    Routine Late() {
        co_await EndOfFrame();
        Tell("end of frame");
    }
    // Tells a word in every frame while enabled, so the fixture disables its runners. Their
    // routines go on all the same; only an inactive object ends them.
    void OnLateFrame() override { Tell("late"); }
};

Routine FreeFunction(Ref<Runner> runner, std::unique_ptr<Counted> counted) {
    co_await NextFrame();
    Tell(runner->text + std::to_string(counted->value));
}

}  // namespace
COMPONENT(Runner);

class RoutineTest : public StoryTest {
protected:
    void SetUp() override {
        StoryTest::SetUp();
        alive = 0;
    }
    // Runs while the fixture's scene still exists, so a routine that a test leaves waiting there
    // would be counted as alive.
    void TearDown() override { EXPECT_EQ(alive, 0); }
    Runner& Make() {
        auto& runner = root.AddChild("runner").Add<Runner>();
        Quiet(runner);
        return runner;
    }
    // These tests tell routines, not frames.
    static void Quiet(Runner& runner) { runner.SetEnabled(false); }
    void Frames(int count) {
        while (count--)
            scene.Frame(0.1f);
    }
    Runner& runner = Make();
};

TEST_F(RoutineTest, FirstStepRunsInsideTheCall) {
    runner.Start(runner.Steps(2, "s"));
    EXPECT_EQ(Told(), "s0");
    Frames(1);
    EXPECT_EQ(Told(), "s1");
    Frames(1);
    EXPECT_EQ(Told(), "send");
    EXPECT_FALSE(runner.Start(runner.Nothing()).IsRunning());
}

TEST_F(RoutineTest, WaitsForTime) {
    runner.Start(runner.Waits(0.25f));
    Frames(2);
    EXPECT_EQ(Told(), "a");
    // Frames last 0.1, so 0.25 seconds are over in the third. The second wait goes by real time
    // and ends even with the scale at 0.
    Frames(1);
    EXPECT_EQ(Told(), "b");
    Time::SetScale(0);
    Frames(3);
    EXPECT_EQ(Told(), "c");
}

TEST_F(RoutineTest, WaitsForWhateverHappens) {
    runner.text = "now";
    runner.other = runner;
    runner.Start(runner.WaitsUntil(9));
    Frames(2);
    // Fulfils the second condition, as other is the runner itself. The third wants the text empty,
    // so nothing is told yet.
    runner.text = "x";
    Frames(1);
    EXPECT_EQ(Told(), "");
    runner.text.clear();
    Frames(1);
    EXPECT_EQ(Told(), "done");

    runner.other = nullptr;  // the condition fails inside the routine
    runner.Start(runner.WaitsUntil(0.25f));
    Frames(2);
    EXPECT_EQ(Told(), "");
    // All three words come in one frame: the first wait runs out at 0.3, the second fails on the
    // empty reference, and the text is still empty for the third.
    Frames(1);
    EXPECT_EQ(Told(), "late caught done");

    Ref<Runner> dying = Make();
    dying->Start(dying->WaitsUntil(9));
    dying->GetObject().DestroyNow();  // its members aren't looked at any more
    Frames(2);
    EXPECT_EQ(Told(), "");
}

TEST_F(RoutineTest, NestedOnesGoOnInTheSameFrame) {
    runner.Start(runner.Nested(Counted(7)));
    EXPECT_EQ(Told(), "n0 i0");
    Frames(2);
    EXPECT_EQ(Told(), "i1 iend n1 n7");
    // Stopping the outer routine ends the inner one with it, so i1 never comes.
    auto handle = runner.Start(runner.Nested(Counted(7)));
    handle.Stop();
    Frames(2);
    EXPECT_EQ(Told(), "n0 i0");
    runner.Start(runner.Many());  // no deep stack
    EXPECT_EQ(Told(), "many");
}

TEST_F(RoutineTest, FailureGoesToWhoWaitsElseToTheLog) {
    runner.Start(runner.Catches());
    Frames(2);
    EXPECT_EQ(Told(), "caught on");
    runner.Start(runner.Fails(1));
    Frames(1);
    EXPECT_TRUE(log.Contains("routine of Runner: "));
}

TEST_F(RoutineTest, StopsByItsOwnHand) {
    runner.mine = runner.Start(runner.StopsItself());
    Frames(3);
    EXPECT_EQ(Told(), "stopped");
}

TEST_F(RoutineTest, WaitsForAnother) {
    auto handle = runner.Start(runner.Steps(1, "x"));
    runner.Start(runner.WaitsFor(handle));
    Frames(1);
    EXPECT_EQ(Told(), "x0 xend after");
    handle = runner.Start(runner.Steps(9, "y"));
    runner.Start(runner.WaitsFor(handle));
    // A stopped routine counts as finished for whoever waits for it.
    handle.Stop();
    Frames(1);
    EXPECT_EQ(Told(), "y0 after");
}

TEST_F(RoutineTest, EndsWithItsObject) {
    Ref<Runner> dying = Make();
    dying->Start(dying->DiesDeep());
    Frames(2);
    EXPECT_EQ(Told(), "member");
    EXPECT_FALSE(dying);

    auto& hidden = Make();
    hidden.Start(hidden.Steps(9, "z"));
    // Ends the routine for good. The one started while the object is inactive doesn't even take
    // its first step, and activating the object again brings neither back.
    hidden.GetObject().SetActive(false);
    hidden.Start(hidden.Steps(9, "never"));
    hidden.GetObject().SetActive(true);
    Frames(1);
    EXPECT_EQ(Told(), "z0");

    runner.Start(runner.UsesOther(hidden));
    // The inner steps belong to the destroyed object, so the runner who waits for them gets a
    // NullReference.
    hidden.GetObject().DestroyNow();
    Frames(1);
    EXPECT_EQ(Told(), "o0 other gone");
}

TEST_F(RoutineTest, FreeFunctionsOwnTheirParameters) {
    runner.Start(FreeFunction(runner, std::make_unique<Counted>(3)));
    Frames(1);
    EXPECT_EQ(Told(), "member3");
}

TEST_F(RoutineTest, EndsWithItsScene) {
    Scene other;
    auto& left = other.Root().AddChild("runner").Add<Runner>();
    // Leaves a parameter and a nested local alive; the scene frees them when it goes at the end of
    // the test.
    left.Start(left.Nested(Counted(1)));
}

TEST(FlagHoldTest, TheOuterOneEndsIt) {
    bool flag = false;
    {
        const FlagHold outer(flag);
        { const FlagHold inner(flag); }
        EXPECT_TRUE(flag);
    }
    EXPECT_FALSE(flag);
}

TEST_F(RoutineTest, EndOfFrameComesLast) {
    runner.SetEnabled(true);
    runner.Start(runner.Late());
    Frames(1);
    EXPECT_EQ(Told(), "late end of frame");
    runner.SetEnabled(false);
}

// Frames don't touch a held routine, and not even its first step runs before Step is called. Step
// returns whether there is more to do: the second call stops after i1, the third runs to the end.
TEST_F(RoutineTest, HeldOneMovesOnlyByHand) {
    HeldRoutine held(runner.Nested(Counted(7)));
    EXPECT_EQ(Told(), "");
    held.Step();
    Frames(3);
    EXPECT_EQ(Told(), "n0 i0");
    EXPECT_TRUE(held.Step());
    EXPECT_FALSE(held.Step());
    EXPECT_EQ(Told(), "i1 iend n1 n7");
    held = HeldRoutine(runner.Steps(9, "s"));
    // Leaves the new routine waiting in its first step, so its local has to be freed by the
    // holder.
    held.Step();
}
