#include "DebugManager.h"

#include "app/FPSCounter.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "devtools/DebugOverlays.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(DebugManager);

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
    if (instance_ == this)
        instance_ = nullptr;
}

// Options may have been switched before there was a game.
void DebugManager::OnFirstFrame() {
    for (int i = 0; i < kOptionCount; ++i)
        Apply(static_cast<OptionTypes>(i), isActive[i]);
}

void DebugManager::ShowUI(OptionTypes type, bool new_status) {
    isActive[static_cast<std::size_t>(type)] = new_status;
    if (!currentScene)
        return;
    GetInstance();
    Apply(type, new_status);
}

void DebugManager::Apply(OptionTypes type, bool active) {
    switch (type) {
        case OptionTypes::FPS:
            FPSCounter::SetActive(active);
            break;
        case OptionTypes::DebugInfo:
            SetDebuginfoActive(active);
            break;
        case OptionTypes::MemMonitor:
            AllocationStats::SetActive(active);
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
    if (IsMenuActive(OptionTypes::DebugInfo))
        ShowUI(OptionTypes::DebugInfo, true);
}

void DebugManager::BeginStatsFrame() {
    if (WindowManager::GetWindow(WindowIndex::FPSDisplay))
        FPSCounter::SetActive(true);
}
void DebugManager::EndStatsFrame() {
    if (WindowManager::GetWindow(WindowIndex::FPSDisplay))
        FPSCounter::SetActive(false);
}

// ---- Commands

void DebugManager::SendDebugCommand(const std::string& command) {
    const auto network = NetworkManager::GetInstance();
    if (NetworkManager::ExistSender())
        CheckEnvironment(command, Callback<>(network.Get(), [command] {
                             NetworkManager::SenderCL([&](auto& sender) { sender.debugcommand(command); });
                         }));
}

void DebugManager::CheckEnvironment(const std::string& command, const Callback<>& execThrough) {
    if (GameMainObject::IsConnectedToProduction())
        CommonDialogManager::Open_OkCancel("本番環境ですが実行しますか？\n" + command, execThrough);
    else
        execThrough();
}
