#pragma once
#include "engine/Callback.h"
#include "engine/Component.h"
#include "engine/Event.h"

// The developers' overlays, which each release still has: a switch for each, kept for the whole run.
class DebugManager : public Component {
public:
    enum class OptionTypes { FPS, DebugInfo, MemMonitor, DebugConsole, LogDebug, LogWarning, LogError };
    static constexpr int kOptionCount = 7;

    static DebugManager& GetInstance();  // made when there is none
    static bool IsMenuActive(OptionTypes type) { return isActive[static_cast<std::size_t>(type)]; }
    static void ShowUI(OptionTypes type, bool new_status);
    static inline Event<> onSwitched;           // one of them
    static void OnSceneStartCreateDebugInfo();  // each scene has windows of its own

    // Who sees the developers' tools: whomever the deployment names, and everybody without a server.
    static bool IsDeveloper();

    // To the game server. On the players' own servers it asks first: once for all of them.
    static void SendDebugCommand(const std::string& command) { SendDebugCommands({command}); }
    static void SendDebugCommands(const std::vector<std::string>& commands, const Callback<>& onSent = {});
    static void CheckEnvironment(const std::string& command, const Callback<>& execThrough);

private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnRemoved() override;
    static void Apply(OptionTypes type, bool active);
    static void SetDebuginfoActive(bool active);

    static inline bool isActive[kOptionCount]{};
    static inline Ref<DebugManager> instance_;
};

// In each scene: what is switched on comes with it.
class DebugOfScene : public Component {
    void OnFirstFrame() override { DebugManager::OnSceneStartCreateDebugInfo(); }
};
