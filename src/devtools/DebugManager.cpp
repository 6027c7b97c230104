/*
 * Holds one switch for each developers' overlay and brings the overlays into line with them. The
 * switches are static and can be set before there is a scene; ShowUI then only stores the value,
 * and OnFirstFrame applies it later. Debug commands for the game server also pass through here,
 * with a question first when they would reach a production server that has players.
 */
#include "DebugManager.h"

#include "app/FPSCounter.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "core/settings/Deployment.h"
#include "devtools/DebugConsole.h"
#include "devtools/DebugOverlays.h"
#include "devtools/DebugRects.h"
#include "devtools/DebugSettings.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "models/login/AccountModel.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(DebugManager);
COMPONENT(DebugOfScene);

using Norwend::Zoz::NetworkManager;

DebugManager& DebugManager::GetInstance() {
    if (!instance_)
        currentScene->Root().AddChild("DebugManagerObject").Add<DebugManager>();
    return *instance_;
}

void DebugManager::OnWake() {
    instance_ = this;
    GetObject().SetPersistent();
}
void DebugManager::OnRemoved() {
    // Another instance may have taken the place meanwhile, and must keep it.
    if (instance_ == this)
        instance_ = nullptr;
}

// Options may have been switched before there was a game.
void DebugManager::OnFirstFrame() {
    // Those that are off are applied too: this creates the FPSDisplay window in advance and
    // attaches DebugProfiling.
    for (int i = 0; i < kOptionCount; ++i)
        Apply(static_cast<OptionTypes>(i), isActive[i]);
}

void DebugManager::ShowUI(OptionTypes type, bool new_status) {
    // Stored before Apply, which reads the switches again for the frame counter.
    isActive[static_cast<std::size_t>(type)] = new_status;
    if (!currentScene)
        return;
    GetInstance();
    Apply(type, new_status);
    onSwitched.Raise();
}

void DebugManager::Apply(OptionTypes type, bool active) {
    switch (type) {
        case OptionTypes::DebugInfo:  // which shows how many frames there are
            SetDebuginfoActive(active);
            [[fallthrough]];
        case OptionTypes::FPS:
            // Both options need the counter, so it stops only when both are off: switching
            // DebugInfo off leaves it running while FPS is on.
            FPSCounter::SetActive(IsMenuActive(OptionTypes::FPS) || IsMenuActive(OptionTypes::DebugInfo));
            break;
        case OptionTypes::MemMonitor:
            AllocationStats::Show(active);
            // Attached whether the monitor goes on or off; it checks the switch itself before it
            // reacts to touches.
            GetInstance().GetObject().Require<DebugProfiling>();
            break;
        case OptionTypes::DebugConsole:
            DebugConsole::SetActive(active);
            break;
        default:
            break;  // whoever writes to the log asks for these
    }
}

void DebugManager::SetDebuginfoActive(bool active) {
    if (active)
        WindowManager::CreateAndOpen(WindowIndex::FPSDisplay);
    else if (WindowManager::GetWindow(WindowIndex::FPSDisplay))
        WindowManager::Close(WindowIndex::FPSDisplay);
    else
        WindowManager::Create(WindowIndex::FPSDisplay);  // it is there as soon as it is wanted
}

void DebugManager::OnSceneStartCreateDebugInfo() {
    DebugRects::Show(DebugSettings::IsDebugBlockRectShow);
    if (IsMenuActive(OptionTypes::DebugInfo))
        ShowUI(OptionTypes::DebugInfo, true);
}

// ---- Commands

bool DebugManager::IsDeveloper() {
    return GameMainObject::IsOfflineMode() ||
           Deployment::Current().IsDeveloper(Norwend::Models::AccountModel::Get().DisplayId);
}

static std::string Summary(const std::vector<std::string>& commands) {
    // Three commands become the first one followed by "... (3)". The list must not be empty, which
    // SendDebugCommands sees to.
    return commands.size() == 1 ? commands[0] : FormatText("{0} ... ({1})", commands[0], commands.size());
}
void DebugManager::SendDebugCommands(const std::vector<std::string>& commands, const Callback<>& onSent) {
    const auto network = NetworkManager::GetInstance();
    // Nothing is sent here, and onSent isn't called either.
    if (!NetworkManager::ExistSender() || commands.empty())
        return;
    CheckEnvironment(Summary(commands),
                     {network.Get(), [commands, onSent] {
                          for (const std::string& command : commands)
                              NetworkManager::SenderCL([&](auto& sender) { sender.debugcommand(command); });
                          onSent();
                      }});
}

void DebugManager::CheckEnvironment(const std::string& command, const Callback<>& execThrough) {
    // Without the question execThrough has run before this returns; with it, the caller can't
    // count on that.
    if (GameMainObject::IsConnectedToProduction() && Deployment::Current().HasPlayers())
        CommonDialogManager::Open_OkCancel("本番環境ですが実行しますか？\n" + command, execThrough);
    else
        execThrough();
}
