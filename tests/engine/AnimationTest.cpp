/*
 * Checks how an Animation plays clips written as text: moving, fading and colouring its object,
 * calling handlers by name and reporting the end. Make puts a widget, a witness and the animation
 * on one object. Frame moves the time on by the given seconds, and the tests then compare the
 * pose, what the witness heard and which clips have finished.
 */
#include <gtest/gtest.h>

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/Widget.h"

// Stands in for the components that clips call. The handlers are found by the names given in the
// strings, and their parameter decides how the rest of a call line is read: as a number or as
// text.
class ClipWitness : public Component {
public:
    std::string heard;

private:
    void OnSound(float number) { heard += "sound" + std::to_string(static_cast<int>(number)) + " "; }
    void OnWord(std::string word) { heard += word + " "; }
    Handler onSound{"OnSound", this, &ClipWitness::OnSound, Absent};
    Handler onWord{"OnWord", this, &ClipWitness::OnWord, Absent};
};
COMPONENT(ClipWitness);

namespace {

// Tracked, so that the fixture itself can be added as a receiver of onFinished.
class AnimationTest : public testing::Test, public Tracked {
public:
    void OnFinished(const std::string& name) { finished += name; }

protected:
    Animation& Make(const char* clip) {
        auto& object = scene.Root().AddChild("Box");
        object.Add<Widget>();
        // Sits on the same object as the animation, where its calls are heard.
        witness = &object.Add<ClipWitness>();
        auto& animation = object.Add<Animation>();
        animation.AddClip(AnimationClip::FromText(clip), "move");
        animation.onFinished.Add(this, &AnimationTest::OnFinished);
        return animation;
    }
    Scene scene;
    ClipWitness* witness = nullptr;
    std::string finished;
};

}  // namespace

TEST_F(AnimationTest, MovesCallsAndEnds) {
    // Position and colour take the whole second, alpha only half of it. The last call lies exactly
    // on the end, and its text holds a space, so it must be taken to the end of the line.
    auto& animation = Make(
        "length 1\nposition . 0:0/0/0 1:10/0/0\nalpha . 0:0 0.5:1\ncolor . 0:1/1/1 1:0/1/1\ncall 0.4 OnSound 7\ncall 1 "
        "OnWord the end\n");
    EXPECT_FALSE(animation.Play("unknown"));
    // Without a name the only clip, "move", is played.
    ASSERT_TRUE(animation.Play());
    scene.Frame(0.25f);
    EXPECT_EQ(animation.GetObject().LocalPosition().x, 2.5f);
    // After a quarter of the second red has gone from 1 to 0.75, and alpha is halfway through its
    // half second.
    EXPECT_EQ(animation.GetObject().Get<Widget>().color, (Color{0.75f, 1, 1, 0.5f}));
    EXPECT_EQ(witness->heard, "");
    scene.Frame(0.25f);
    EXPECT_EQ(witness->heard, "sound7 ");
    // Goes to 1.1, past the end: the pose stops at the last key, and the call at 1 must still
    // come, once.
    scene.Frame(0.6f);
    EXPECT_EQ(animation.GetObject().LocalPosition().x, 10);
    EXPECT_EQ(witness->heard, "sound7 the end ");
    EXPECT_EQ(finished, "move");
    EXPECT_FALSE(animation.IsPlaying());
}

TEST_F(AnimationTest, ALoopGoesOnAndCallsEachRound) {
    auto& animation = Make("length 1\nwrap loop\nposition . 0:0/0/0 1:10/0/0\ncall 0.5 OnWord tick\n");
    animation.Play("move");
    // One big step over two rounds and a quarter: the calls at 0.5 and 1.5 both have to come, and
    // x stands at 0.25 of the third round.
    scene.Frame(2.25f);
    EXPECT_EQ(witness->heard, "tick tick ");
    EXPECT_NEAR(animation.GetObject().LocalPosition().x, 2.5f, 0.001);
    animation.GetState("move")->speed = 0;  // from here on driven by hand
    animation.GetState("move")->time = 0.9f;
    // With speed 0 the frame adds no time but still applies the time that was set: 0.9 of the way
    // to 10 is 9.
    scene.Frame(1);
    EXPECT_NEAR(animation.GetObject().LocalPosition().x, 9, 0.001);
}

TEST_F(AnimationTest, StandsStillWhileHidden) {
    auto& animation = Make("length 1\n");
    animation.Play();
    animation.GetObject().SetActive(false);
    // Five times the length of the clip, yet none of it counts. The full second after showing it
    // again is still needed.
    scene.Frame(5);
    EXPECT_EQ(finished, "");
    animation.GetObject().SetActive(true);
    scene.Frame(1);
    EXPECT_EQ(finished, "move");
}

// The test adds no clip here, yet Play accepts this name and reports the end soon, so whoever
// waits for the window to open isn't left waiting.
TEST_F(AnimationTest, WhatNobodyHasDrawnStillEnds) {
    auto& animation = Build<Animation>(scene.Root(), "Window");
    animation.onFinished.Add(this, &AnimationTest::OnFinished);
    ASSERT_TRUE(animation.Play("WindowOpen"));
    scene.Frame(0.2f);
    EXPECT_EQ(finished, "WindowOpen");
}
