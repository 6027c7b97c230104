/*
 * Shows the pages of keyboard help and the key bound to an action. Show creates the window and
 * runs SetUp, which hands the pages to the scroll controller and starts at page 0; OnFrame then
 * closes the window once Help is reported. UIKeyOfAction looks its key up on every OnShown, so a
 * changed binding appears the next time.
 */
#include "UIPcKeyboardHelpWindow.h"

#include "core/constants/SEID.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIKeyOfAction);
COMPONENT(UIPcKeyboardHelpWindow);

using namespace Norwend::Zoz;

void UIKeyOfAction::OnShown() {
    const auto keys = FieldKeyBindInfoManager::GetInstance();
    // Without a manager the action counts as unbound, and both cases end as "-".
    const KeyCode key = keys ? keys->GetKeyCode(action) : KeyCode::NoKey;
    keyLabel->text = key == KeyCode::NoKey ? "-" : std::string(KeyName(key));
}

void UIPcKeyboardHelpWindow::Show() {
    WindowManager::CreateAndOpen<UIPcKeyboardHelpWindow>([](UIPcKeyboardHelpWindow& window) { window.SetUp(); });
}
void UIPcKeyboardHelpWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIPcKeyboardHelpWindow::Close() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Close();
}
void UIPcKeyboardHelpWindow::SetUp() {
    std::vector<SceneObject*> items;
    for (auto& page : pages)
        items.push_back(&page);
    // The items must be in place before an index is selected or scrolled to.
    pageController->Initialize(items);
    pageController->SetSelectIndex(0);
    pageController->ScrollToIndex(0);
}
void UIPcKeyboardHelpWindow::OnFrame() {
    if (!GetKeyOnHeatTime(FieldActionType::Help))
        return;
    ResetHeatTime();
    Close();
}
