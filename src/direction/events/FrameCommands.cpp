#include "FrameCommands.h"

#include <algorithm>

#include "app/FPSCounter.h"
#include "app/GameMainObject.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "engine/Time.h"
#include "masterdata/StringParseHelper.h"
#include "ui/features/settings/BenchmarkTester.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"

using namespace Norwend::Zoz;

namespace EventScene {

// ---- Preparations and clean-up

using Step = Routine (EventSceneCommandBase::*)();

// One that fails leaves the others their turn.
static Routine RunAll(std::vector<EventSceneCommandBase*> commands, Step step) {
    for (auto* command : commands)
        try {
            co_await (command->*step)();
        } catch (...) {
            Log::Caught("event scene", typeid(*command));
        }
}
static std::vector<EventSceneCommandBase*> AllOf(const EventSceneSystem& system) {
    std::vector<EventSceneCommandBase*> commands;
    for (const auto& command : system.CommandList)
        commands.push_back(command.get());
    return commands;
}

Routine InitializeCommands::TimeStopProcess() {
    ResourcesManager::ReleaseAllResources(false);
    co_await NextFrame();
    co_await CurrentSystem().InitializeCommand();
    co_await RunAll(AllOf(CurrentSystem()), &EventSceneCommandBase::InitializeCommand);
    co_await NextFrame();
    ResourcesManager::ReleaseAllResources(false);
}

Routine FinalizeCommands::TimeStopProcess() {
    auto commands = AllOf(CurrentSystem());
    std::stable_sort(commands.begin(), commands.end(),
                     [](const auto* left, const auto* right) { return left->Priority() > right->Priority(); });
    co_await RunAll(commands, &EventSceneCommandBase::FinalizeCommand);
    co_await CurrentSystem().FinalizeCommand();
    co_await NextFrame();
    ResourcesManager::ReleaseAllResources(false);
}

// ---- The player passes over a part of it

void EventSkip::OnEnable() {
    CurrentSystem().OnStartSkipCommand.Raise(*this);
}
void EventSkip::OnDisable() {
    CurrentSystem().OnEndSkipCommand.Raise(*this);
}
void EventSkip::SkipFromUI() const {
    CurrentSystem().OnSkipFromUI(*this);
}

// ---- How fast the device is

// Everything at its best, as fast as it goes; then as the player has it.
class Benchmark::Measurement {
public:
    Measurement() {
        UIGraphicsSetupWindow::SetQualitySettings(UIGraphicsSetupWindow::GraphicsQuality::High, before_);
        UIGraphicsSetupWindow::ApplyConfig();
        constexpr int kNoLimit = 10'000;
        Time::GetClock().targetRate = kNoLimit;
        GetRenderSettings().vSyncCount = 0;
        FPSCounter::SetActive(true);
    }
    ~Measurement() {
        FPSCounter::SetActive(false);
        GetRenderSettings().vSyncCount = vSyncCount_;
        before_.GiveBack();
        UIGraphicsSetupWindow::ApplyConfig();
        Config::GetGameConfig().GlobalGraphicsSetup.SetValue(hadGraphics_);
    }

private:
    SettingsBefore before_;
    const int vSyncCount_ = GetRenderSettings().vSyncCount;
    const bool hadGraphics_ = Config::GetGameConfig().GlobalGraphicsSetup.value();  // a newcomer gets them afterwards
};

Benchmark::Benchmark() = default;
Benchmark::~Benchmark() = default;

void Benchmark::OnEnable() {
    if (ParseNumber<std::int32_t>(phase) == 0) {
        measurement_ = std::make_unique<Measurement>();
        return;
    }
    const auto main = GameMainObject::GetInstance();
    const auto tester = main ? main->GetObject().Find<BenchmarkTester>() : nullptr;
    if (const auto counter = FPSCounter::GetInstance(); tester && counter)
        tester->AverageFps = counter->AverageFps();
    for (auto* command : CurrentSystem().FindCommands(GetCommand()))
        static_cast<Benchmark*>(command)->GiveBack();
}
void Benchmark::GiveBack() {
    measurement_.reset();
}

}  // namespace EventScene
