#include "UIHelpWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIHelpWindow);

using namespace Norwend::Zoz;

void UIHelpWindow::Show(HelpType type, WindowIndex previous) {
    WindowManager::CreateAndOpen<UIHelpWindow>([type](UIHelpWindow& window) { window.StartHelp(type); }, previous);
}
void UIHelpWindow::StartHelp(HelpType type) {
    if (type != HelpType::Colosseum)
        return;
    UIUtility::DeleteObject(helpObject);
    helpObject = colosseumHelpTextObject.Copy(*helpRoot);
    UIUtility::SetActive(helpObject, true);
    headlineLabel->text = TextOf("DIC_OTHERS_MENU_HELP_HEADLINE");
    scrollView->ResetPosition();
}
void UIHelpWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
