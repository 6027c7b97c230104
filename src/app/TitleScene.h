#pragma once
#include "core/Instances.h"
#include "engine/DateTime.h"

namespace Norwend::Zoz {

// The title: everything of the last game is forgotten here, and the way leads through the login window.
class TitleScene : public ComponentInstance<TitleScene> {
public:
    static constexpr const char* kName = "TitleScene";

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
    void OnHidden() override;
    void OnRemoved() override { RemoveInstance(); }
    Routine Initialize();
    void OnDisconnectedActionServer(const std::string& reason);

    bool isInitialized_ = false, isWaitingForWindow_ = true;
};

// The first scene: wakes the main object and asks for the title once that is up.
class StartScene : public NorwendBehaviour {
private:
    void OnFirstFrame() override;
    Routine Shipping();
};

}  // namespace Norwend::Zoz
