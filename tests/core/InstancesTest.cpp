/*
 * Checks how an object is reached through its class (a manager put in by hand, the first living
 * component, a singleton made on first use), then delayed callbacks and helpers that change whole
 * trees. The tests hang their objects under root, and what these say with Tell() is read back by
 * Told(), which also empties the text. Instance slots outlive a test, so TearDown clears them.
 */
#include "core/ComponentExtensions.h"
#include "core/Instances.h"
#include "core/LayerUtility.h"
#include "core/SceneObjectExtensions.h"
#include "tests/models/story/StoryTest.h"

namespace {

class Manager : public Game::Manager::ManagerBase<Manager> {
public:
    explicit Manager(std::string name) : name(std::move(name)) {}
    void FinalizeManager() {
        RemoveInstance();
        Tell(name + " ended");  // still in memory, though out of its slot
    }
    std::string name;
};

class Single : public ComponentInstance<Single> {
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
};

class Forgetful : public ComponentInstance<Forgetful> {
    // Unlike Single it doesn't leave its slot when removed, so the slot has to notice by itself
    // that the component is gone.
    void OnWake() override { SetInstance(this); }
};

class Lazy : public SingletonClass<Lazy> {
public:
    int uses = 0;
};

class InstancesTest : public StoryTest {
protected:
    void TearDown() override { Instances::ForgetAll(); }
};

}  // namespace
COMPONENT(Single);
COMPONENT(Forgetful);

TEST_F(InstancesTest, ManagersAreStoredAndRemovedByHand) {
    EXPECT_TRUE(Manager::GetInstance() == nullptr);
    Manager::SetInstance(Shared<Manager>::Make("first"));
    Manager::SetInstance(Shared<Manager>::Make("second"));
    // The second manager took the slot without ending the first, so "second ended" is all that is
    // told.
    Manager::GetInstance()->FinalizeManager();
    EXPECT_EQ(Told(), "second ended");
    EXPECT_TRUE(Manager::GetInstance() == nullptr);
}

TEST_F(InstancesTest, TheFirstComponentWins) {
    auto& first = root.AddChild("first").Add<Single>();
    auto& second = root.AddChild("second").Add<Single>();
    EXPECT_TRUE(Single::GetInstance() == &first);
    second.GetObject().DestroyNow();
    // The second component has run RemoveInstance() too, but it never held the slot, so the first
    // one stays.
    EXPECT_TRUE(Single::isValid());
    first.GetObject().DestroyNow();
    EXPECT_FALSE(Single::isValid());

    root.AddChild("gone").Add<Forgetful>().GetObject().DestroyNow();
    auto& next = root.AddChild("next").Add<Forgetful>();
    EXPECT_TRUE(Forgetful::GetInstance() == &next);
}

TEST_F(InstancesTest, SingletonsLiveUntilTheGameEnds) {
    ++Lazy::GetInstance().uses;
    EXPECT_EQ(Lazy::GetInstance().uses, 1);
    Instances::ForgetAll();
    // A count of 1 would mean the old object had survived; 0 shows that a new one was made.
    EXPECT_EQ(Lazy::GetInstance().uses, 0);
}

TEST_F(InstancesTest, DelayedWorkComesOnceAndNotToTheDead) {
    auto& owner = root.AddChild("owner").Add<Single>();
    const auto tell = [&](const char* text) { return Callback<>(&owner, [text] { Tell(text); }); };
    // No delay, and a frame count below zero, both call at once: "now now" is told before a frame
    // has run.
    ComponentExtensions::Delay(owner, 0, tell("now"));
    ComponentExtensions::DelayFrame(owner, -1, tell("now"));
    ComponentExtensions::DelayNextFrame(owner, tell("next"));
    ComponentExtensions::Delay(owner, 1, tell("second"));
    int frames = 3;
    // The condition holds at 3, 2 and 1 and fails at 0, so it takes a fourth check, which has come
    // by the third frame.
    ComponentExtensions::Wait(owner, {&owner, [&] { return frames-- > 0; }}, tell("waited"));
    EXPECT_EQ(Told(), "now now");
    scene.Frame(0.3f);
    EXPECT_EQ(Told(), "next");
    scene.Frame(0.3f);
    scene.Frame(0.3f);
    EXPECT_EQ(Told(), "waited");
    owner.DeleteThisObject();
    EXPECT_FALSE(owner.GetObject().IsActive());
    // This frame brings the time to 1.2 seconds, past the delay of "second", but a callback is
    // dropped with its owner.
    scene.Frame(0.3f);
    EXPECT_EQ(Told(), "");
}

TEST_F(InstancesTest, TreesChangeWhole) {
    auto& parent = root.AddChild("parent");
    parent.SetLocalPosition({1, 2, 3});
    auto& child = root.AddChild("child");
    auto& leaf = child.AddChild("leaf");
    SceneObjectExtensions::SetLayerRecursively(child, 7);
    EXPECT_EQ(leaf.layer, 7);
    const int hidden = leaf.layer = Norwend::Zoz::LayerUtility::Hide.Layer();
    SceneObjectExtensions::SetCharacterLayerRecursively(child, 9);
    EXPECT_EQ(child.layer, 9);
    // A hidden object keeps its layer when the character's layer is set around it.
    EXPECT_EQ(leaf.layer, hidden);
    SceneObjectExtensions::SetActiveIncludingDescenedents(child, false);
    // This switches on the child alone; the leaf was switched off itself and stays so.
    child.SetActive(true);
    EXPECT_FALSE(leaf.IsActive());
    // With false the child keeps its place in the world, the origin; with true it moves along to
    // its parent at (1, 2, 3).
    SceneObjectExtensions::SetParent(child, parent, false);
    EXPECT_EQ(child.Position(), Vector3());
    SceneObjectExtensions::SetParent(child, parent, true);
    EXPECT_EQ(child.Position(), Vector3(1, 2, 3));
}
