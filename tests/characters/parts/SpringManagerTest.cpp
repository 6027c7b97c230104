#include "characters/parts/SpringManager.h"
#include "tests/GameTest.h"

class SpringManagerTest : public GameTest {
protected:
    SpringManagerTest() {
        SpringManager::AddTo(wearer);
        Frames(2);
    }
    float Swing() const {  // how far the lower end is behind its place, in metres of a long cape
        return -(cape.Rotation() * Vector3(0, -1, 0)).z;
    }
    void Run() {
        for (int i = 0; i < 60; ++i) {
            wearer.SetPosition(wearer.Position() + Vector3(0, 0, 0.08f));
            Frames();
        }
    }
    SceneObject& wearer = scene.Root().AddChild("Wearer");
    SceneObject& cape = wearer.AddChild("Chest").AddChild("Cape");
};

TEST_F(SpringManagerTest, ACapeFliesBehindARunner) {
    EXPECT_NEAR(Swing(), 0, 0.01f);
    Run();
    EXPECT_GT(Swing(), 0.2f);
    Wait(3);
    EXPECT_NEAR(Swing(), 0, 0.02f);
    wearer.SetPosition({100, 0, 0});  // put somewhere else, he hasn't run there
    Frames();
    EXPECT_NEAR(Swing(), 0, 0.02f);
}

TEST_F(SpringManagerTest, ASceneMayHoldIt) {
    wearer.Get<SpringManager>().dynamicRatio = 0;
    Run();
    EXPECT_NEAR(Swing(), 0, 0.001f);
}
