/*
 * Runs a dialog for one line of text, whose labels, limit and answers all come from a Request.
 * Open either takes over the dialog that is already up or makes a new one, and Setup keeps the
 * request and fills the widgets from it. The two click handlers close the dialog and then call
 * back, and neither does anything while the closing animation runs.
 */
#include "UICommonInputDialog.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::TextOf;

COMPONENT(UICommonInputDialog);

void UICommonInputDialog::Open(const Request& request) {
    const auto open = WindowManager::GetWindow<UICommonInputDialog>();
    // One that is closing has had its answer, so it isn't taken over and its onCancel isn't called
    // again.
    if (open && open->IsOpen() && !open->isDuringCloseAnimation()) {
        // Setup overwrites request_, so the old callback is taken out first. With A on the screen,
        // Open(B) shows B and then calls A's onCancel.
        const Callback<> cancelled = open->request_.onCancel;
        open->Setup(request);
        return cancelled();
    }
    WindowManager::CreateAndOpen<UICommonInputDialog>(
        [request](UICommonInputDialog& window) { window.Setup(request); });
}

void UICommonInputDialog::Setup(const Request& request) {
    const auto orText = [](const std::string& text, const char* key) { return text.empty() ? TextOf(key) : text; };
    request_ = request;
    titleLabel->text = request.title;
    uIInput->characterLimit = request.charaLimit;
    // An empty defaultContent gives way to a text built with the limit: charaLimit 20 puts 20 into
    // the format.
    uIInput->defaultText = request.defaultContent.empty()
                               ? FormatText(TextOf("DIC_CMN_UNITINPUT_DEFAULT_CONTENT"), request.charaLimit)
                               : request.defaultContent;
    uIInput->SetValue(request.content, false);
    UIUtility::SetLabelText(confirmLabel, orText(request.confirmLabel, "DIC_CMN_APPROVAL"));
    UIUtility::SetLabelText(cancelLabel, orText(request.cancelLabel, "DIC_CMN_CANCEL"));
}

void UICommonInputDialog::OnClickConfirm() {
    if (isDuringCloseAnimation())
        return;  // answered already
    // A copy, as onConfirm may open the dialog again and so replace request_ while its callback is
    // still running.
    const Request request = request_;
    const std::string text = uIInput->Value();
    // Closing comes before the callback: an Open from within onConfirm would otherwise find this
    // dialog still up and report the confirmed request as cancelled. With closeOnConfirm false the
    // dialog stays, and the player can confirm again.
    if (request.closeOnConfirm)
        Close();
    request.onConfirm(text);
}
void UICommonInputDialog::OnClickCancel() {
    if (isDuringCloseAnimation())
        return;
    uIInput->SetValue("", false);
    Close();
    request_.onCancel();
}
