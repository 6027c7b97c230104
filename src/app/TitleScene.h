#pragma once
#include "core/Instances.h"
#include "engine/DateTime.h"

namespace Norwend::Zoz {

// The title: everything of the last game is forgotten here, and the way leads through the login window.
class TitleScene : public ComponentInstance<TitleScene> {
public:
    static constexpr const char* kName = "TitleScene";
    enum BgmVariation { TitleOnly, Title2Only, RealTime };  // as the setting has it: real time goes by the hour

    static void RequestSceneMove();  // from anywhere; does nothing while one is under way
    // From the login window, once there is something to see.
    void RequestOpenSceneLoading() { isWaitingForWindow_ = false; }
    bool IsInitialized() const { return isInitialized_; }
    static bool IsLoginOpen();
    static int GetTitleBgmID(DateTime localNow);

private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnShown() override;
    void OnRemoved() override;
    Routine Initialize();
    void OnDisconnectedActionServer(const std::string& reason);

    bool isInitialized_ = false, isWaitingForWindow_ = true;
};

// Behind everything on the title, also before any content is there.
class TitleBackGround : public NorwendBehaviour {
public:
    Setting<std::string> backgroundTemplate{"backgroundTemplate"};  // a layout; empty: nothing

private:
    void OnWake() override;
};

// The players' first scene: wakes the main object and asks for the title once that is up.
class StartScene : public NorwendBehaviour {
public:
    // From any first scene: until then the main object sleeps.
    static Routine WakeGame();
    static Routine GoToTitle();  // once the servers are known

private:
    void OnFirstFrame() override { Start(Shipping()); }
    Routine Shipping();
};

}  // namespace Norwend::Zoz
