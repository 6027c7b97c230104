/*
 * Asks the player to confirm something about a set of cards. The caller's action waits in the
 * dialog and runs on a yes, while closing leaves it uncalled.
 */
#include "UICardConfirmDialog.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardConfirmDialog);

void UICardConfirmDialog::Create(const Cards& infoList, const Callback<>& onSettingCompleted,
                                 const std::string& msgStrKey) {
    WindowManager::CreateAndOpen<UICardConfirmDialog>(
        [=](UICardConfirmDialog& dialog) { dialog.Setup(infoList, onSettingCompleted, msgStrKey); });
}

void UICardConfirmDialog::Setup(const Cards& infoList, const Callback<>& onSettingCompleted,
                                const std::string& msgStrKey) {
    onSettingCompleted_ = onSettingCompleted;
    msgLabel->text = Norwend::Zoz::TextOf(msgStrKey.empty() ? "DIC_CARD_SWAP_CONFIRM_WARNING" : msgStrKey);
    uiTable->Show(infoList);
}

// The action runs before the window closes, so whatever it does happens ahead of Close.
void UICardConfirmDialog::OnClickOk() {
    CallOnce(onSettingCompleted_);  // a second tap comes too late
    Close();
}
