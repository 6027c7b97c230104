/*
 * Carries out the clicks of the support menu and of the small window that switches report
 * recording. The menu keeps no state of its own: a click goes straight to a model, a dialog or
 * another window, and the news and the download run as processes handed to Start. The recording
 * switch lives in the game config, which the config window writes and then reads back to draw
 * itself.
 */
#include "UILoginSupportMenu.h"

#include "core/settings/Config.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "masterdata/StringTableHelper.h"
#include "models/login/AccountModel.h"
#include "models/login/AssetDownloadModel.h"
#include "ui/features/login/InheritanceWindows.h"
#include "ui/features/login/UITermOfServiceWindow.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILoginSupportMenu);
COMPONENT(UILoginConfigWindow);

using namespace Norwend::Zoz;

void UILoginSupportMenu::OnClickNews() {
    Start(Norwend::Models::AccountModel::Get().OpenInformation());
}
void UILoginSupportMenu::OnClickServiceCenter() {
    CommonDialogManager::Open_OfficialMailForm();
}
void UILoginSupportMenu::OnClickCacheClear() {
    CommonDialogTemplate::OpenCacheClearDialog(true);
}
void UILoginSupportMenu::OnClickTermOfService() {
    UITermOfServiceWindow::Show(UITermOfServiceWindow::DisplayCategory::TermOfService);
}
void UILoginSupportMenu::OnClickDownload() {
    using Norwend::Models::AssetDownloadModel;
    Start(AssetDownloadModel::Get().DownloadAssetProcess(AssetDownloadModel::PlayMode::ManualSelected));
}
void UILoginSupportMenu::OnClickInheritanceMenu() {
    // The site build goes to the web form; other builds show the menu in the game, under the
    // login's window index.
    if (PlatformConfigs::IsOrisonSiteApplication)
        UIInheritFormWindow::OpenSite();
    else
        UIInheritanceMenu::Show(false, WindowIndex::Login);
}
void UILoginSupportMenu::OnClickGraphicSetting() {
    UIGraphicsSetupWindow::Show(true);
}
void UILoginSupportMenu::OnClickLogReport() {
    WindowManager::PerformedToCreateAndWindow<UILoginConfigWindow>([](UILoginConfigWindow& window) {
        // Opening doesn't read the setting, so Setup has to follow, or the widgets wouldn't match
        // the config.
        window.Open();
        window.Setup();
    });
}
void UILoginSupportMenu::OnClickApplicationQuit() {
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_CMN_QUIT_APPLICATION"),
                                       Callback<>(this, [this] { GetScene().QuitApp(); }), {}, true);
}

// Shows one widget of a pair and hides the other, going by the stored setting, so it can run again
// after a change.
void UILoginConfigWindow::Setup() {
    const bool isRecorded = Config::GetGameConfig().ShouldRecordReport();
    for (auto& element : configList) {
        UIUtility::SetActive(element.enableWidget, isRecorded);
        UIUtility::SetActive(element.disableWidget, !isRecorded);
    }
}
void UILoginConfigWindow::Set(bool record) {
    // The config comes first, because Setup takes the state from there and not from the argument.
    Config::GetGameConfig().SetShouldRecordReport(record);
    Setup();
}
