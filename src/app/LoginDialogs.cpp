#include "LoginDialogs.h"

#include "core/Config.h"
#include "core/TemplateTable.h"
#include "engine/NotBuilt.h"
#include "masterdata/StringTableHelper.h"
#include "ui/framework/WindowManager.h"

using namespace Norwend::Zoz;

// Opens a window and ends with it.
static Routine ShowWindow(WindowIndex index) {
    WindowManager::CreateAndOpen(index);
    while (WindowManager::IsActiveWindow(index))
        co_await NextFrame();
}

void LoginDialogs::ShowTerms(const Callback<bool>& onAnswer) {
    NOT_BUILT("UITermOfServiceWindow::Request");
    onAnswer(true);
}

Routine LoginDialogs::OfferBenchmark() {
    if (Config::GetGameConfig().IsBenchmarkExcute.value())
        NOT_BUILT("BenchmarkTester::Execute");
    co_return;
}

Routine LoginDialogs::ShowInheritAnnouncement() {
    co_await ShowWindow(WindowIndex::InheritAnnoucementWindow);
}
Routine LoginDialogs::ShowNews() {
    co_await ShowWindow(WindowIndex::WebViewWindow);
}
Routine LoginDialogs::SetUpGraphics() {
    if (!Config::GetGameConfig().GlobalGraphicsSetup.value())
        co_await ShowWindow(WindowIndex::GraphicsSetupWindow);
}

void LoginDialogs::CloseDownload() {
    WindowManager::Delete(WindowIndex::AssetDownloadProgressWindow);
}

std::string LoginDialogs::BattleJoinErrorText(std::uint32_t /*result*/) {
    return StringTableHelper::Get("DIC_ERROR_COMMUNICATION");
}
