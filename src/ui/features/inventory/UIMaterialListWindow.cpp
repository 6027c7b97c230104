/*
 * Shows a list of materials with their counts and a message, and passes the player's answer on.
 * Both public setups store the callbacks and switch the cancel button before the shared Setup
 * fills the texts and cells.
 */
#include "UIMaterialListWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIMaterialListWindow);

void UIMaterialListWindow::Setup_OK(const std::string& windowName, const Materials& materials,
                                    const std::string& message, const Callback<>& onOk) {
    UIUtility::SetActive(cancelButton, false);
    onOk_ = onOk;
    // Drops a callback left by an earlier setup, so that a cancel just closes the window.
    onCancel_ = {};
    Setup(windowName, materials, message);
}
void UIMaterialListWindow::Setup_OkCancel(const std::string& windowName, const Materials& materials,
                                          const std::string& message, const Callback<>& onOk,
                                          const Callback<>& onCancel) {
    UIUtility::SetActive(cancelButton, true);
    onOk_ = onOk;
    onCancel_ = onCancel;
    Setup(windowName, materials, message);
}

void UIMaterialListWindow::Setup(const std::string& windowName, const Materials& materials,
                                 const std::string& message) {
    windowNameLabel->text = windowName;
    messageLabel->text = message;
    cells_.Show(tableView, cellTemplate, materials, [](UIItemDataIcon& icon, const auto& material) {
        icon.SetupWithPossessionCount(*Norwend::Zoz::StackedItemTableHelper::GetStackItem(material.first, true),
                                      static_cast<int>(material.second));
        // The icon is given as the callback's owner as well as captured by reference, since the
        // lambda uses it on a later tap.
        icon.onClick.Set(&icon, [&icon] { icon.OpenQuestRewardDetailWindow(); });
    });
}

void UIMaterialListWindow::OnClickOK() {
    // A callback replaces the closing: with one set, the window stays open unless the callback
    // closes it.
    if (onOk_)
        onOk_();
    else
        Close();
}
void UIMaterialListWindow::OnClickCancel() {
    if (onCancel_)
        onCancel_();
    else
        Close();
}
