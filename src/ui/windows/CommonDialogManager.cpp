/*
 * Builds dialog requests and hands them to one shared CommonDialog, which is made when first
 * needed. The Open functions without an underscore take one callback for the outcome; those with
 * it take actions for single buttons, which Answer folds into such a callback, or ThenClose into a
 * list entry. The callbacks from these helpers close the dialog after the action, whereas a
 * caller's own callback must do it. Without a manager instance a request opens nothing, and its
 * callback isn't called.
 */
#include "CommonDialogManager.h"

#include "DefaultTemplates.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CommonDialogManager);

using Norwend::Zoz::TextOf;

// ---- The dialog itself

CommonDialog& CommonDialogManager::dialog() {
    // Makes the dialog on the first call, and again if the old one is gone. A template bound to
    // the manager goes before the built-in prefab.
    if (_dialog)
        return *_dialog;
    _dialog = dialogTemplate
                  ? dialogTemplate.Copy(GetObject())
                  : MakeBuiltIn<CommonDialog>(GetObject(), "UI/Parts_Common/Dialog/CommonDialog.prefab", false);
    _dialog->GetObject().SetActive(false);
    return *_dialog;
}

// The dialog goes with its manager; a later instance makes its own.
void CommonDialogManager::OnRemoved() {
    UIUtility::DeleteObject(_dialog);
    RemoveInstance();
}

// Looks at _dialog rather than dialog(), so that asking doesn't create one.
bool CommonDialogManager::IsCommonDialogOpened() {
    const auto manager = GetInstance();
    return manager && manager->_dialog && manager->_dialog->IsOpen();
}

void CommonDialogManager::ForceClose() {
    if (const auto manager = GetInstance(); manager && manager->_dialog)
        manager->_dialog->ForceClose();
}

// ---- Requests with one callback

void CommonDialogManager::Open(const CommonDialog::DialogRequest& req, bool isDisplayCommonLayer, bool useScroll) {
    if (const auto manager = GetInstance())
        manager->dialog().OpenDialog(req, isDisplayCommonLayer, useScroll);
}

// Names no sound, so the button plays its own. An empty cb is enough for a plain message: the
// dialog then closes itself on OK.
void CommonDialogManager::OpenOk(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer,
                                 bool useScroll) {
    Open({.text = text, .buttonFlags = CommonDialogButtonType::OK, .callback = cb, .okText = TextOf("DIC_CMN_OK")},
         isDisplayCommonLayer, useScroll);
}

// Shared by the plain and the checkbox form, so that both have the same buttons and words.
static CommonDialog::DialogRequest OkCancel(const std::string& text, const CommonDialog::CB_Dialog& cb,
                                            std::optional<int> okSe, std::optional<int> cancelSe) {
    return {.text = text,
            .buttonFlags = CommonDialogButtonType::OK | CommonDialogButtonType::CANCEL,
            .callback = cb,
            .okText = TextOf("DIC_CMN_OK"),
            .cancelText = TextOf("DIC_CMN_CANCEL"),
            .okButtonSe = okSe,
            .cancelButtonSe = cancelSe};
}

void CommonDialogManager::OpenOkCancel(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer,
                                       Sound okSe, Sound cancelSe, bool useScroll) {
    Open(OkCancel(text, cb, okSe, cancelSe), isDisplayCommonLayer, useScroll);
}

void CommonDialogManager::OpenYesNo(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer,
                                    Sound yesSe, Sound noSe, bool useScroll) {
    Open({.text = text,
          .buttonFlags = CommonDialogButtonType::YES | CommonDialogButtonType::NO,
          .callback = cb,
          .yesText = TextOf("DIC_CMN_YES"),
          .noText = TextOf("DIC_CMN_NO"),
          .yesButtonSe = yesSe,
          .noButtonSe = noSe},
         isDisplayCommonLayer, useScroll);
}

// okSe is the sound of the Yes button here. The back key finds Cancel first, so it never answers
// No in this form.
void CommonDialogManager::OpenYesNoCancel(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer,
                                          Sound okSe, Sound noSe, Sound cancelSe, bool useScroll) {
    Open({.text = text,
          .buttonFlags = CommonDialogButtonType::YES | CommonDialogButtonType::NO | CommonDialogButtonType::CANCEL,
          .callback = cb,
          .yesText = TextOf("DIC_CMN_YES"),
          .noText = TextOf("DIC_CMN_NO"),
          .cancelText = TextOf("DIC_CMN_CANCEL"),
          .yesButtonSe = okSe,
          .noButtonSe = noSe,
          .cancelButtonSe = cancelSe},
         isDisplayCommonLayer, useScroll);
}

// Goes to the dialog directly, as Open takes no checkbox. onToggleChangeEvent is called at each
// change of the tick, cb once with the answer.
void CommonDialogManager::OpenCheckboxOkCancel(const std::string& main_msg, const std::string& checkbox_message,
                                               bool is_check, const Callback<bool>& onToggleChangeEvent,
                                               const CB_Dialog& cb, bool isDisplayCommonLayer, Sound okSe,
                                               Sound cancelSe, bool useScroll) {
    if (const auto manager = GetInstance())
        manager->dialog().OpenDialog(OkCancel(main_msg, cb, okSe, cancelSe), checkbox_message, is_check,
                                     onToggleChangeEvent, isDisplayCommonLayer, useScroll);
}

// The left text goes on the YES button and the right on NO, so cb gets YES or NO for them. Unlike
// in OpenYesNo, a missing sound becomes Decided or Cancel instead of the button's own. Sound alone
// means the optional parameter type in this class, hence the leading colons.
void CommonDialogManager::OpenTwoEditedText(const std::string& text, const std::string& leftText,
                                            const std::string& rightText, const CB_Dialog& cb,
                                            bool isDisplayCommonLayer, Sound yesSe, Sound noSe, bool useScroll) {
    Open({.text = text,
          .buttonFlags = CommonDialogButtonType::YES | CommonDialogButtonType::NO,
          .callback = cb,
          .yesText = leftText,
          .noText = rightText,
          .yesButtonSe = yesSe.value_or(::Sound::SEID::Decided),
          .noButtonSe = noSe.value_or(::Sound::SEID::Cancel)},
         isDisplayCommonLayer, useScroll);
}

// yesText comes before okText, yet okSe before yesSe: texts and sounds differ in their order. An
// empty cancelText gives the usual word for Cancel.
void CommonDialogManager::OpenTwoEditedTextCancel(const std::string& text, const std::string& yesText,
                                                  const std::string& okText, const std::string& cancelText,
                                                  const CB_Dialog& cb, bool isDisplayCommonLayer, Sound okSe,
                                                  Sound yesSe, Sound cancelSe, bool useScroll) {
    Open({.text = text,
          .buttonFlags = CommonDialogButtonType::OK | CommonDialogButtonType::YES | CommonDialogButtonType::CANCEL,
          .callback = cb,
          .okText = okText,
          .yesText = yesText,
          .cancelText = cancelText.empty() ? TextOf("DIC_CMN_CANCEL") : cancelText,
          .okButtonSe = okSe,
          .yesButtonSe = yesSe,
          .cancelButtonSe = cancelSe},
         isDisplayCommonLayer, useScroll);
}

// Uses the OK button under another text, so cb gets OK, and Return and back press it too.
void CommonDialogManager::OpenOneEditedText(const std::string& text, const std::string& buttonText, const CB_Dialog& cb,
                                            bool isDisplayCommonLayer, Sound okSe, bool useScroll) {
    Open({.text = text,
          .buttonFlags = CommonDialogButtonType::OK,
          .callback = cb,
          .okText = buttonText,
          .okButtonSe = okSe},
         isDisplayCommonLayer, useScroll);
}

// ---- Requests with an action for each button

CommonDialogManager::CB_Dialog CommonDialogManager::Answer(Actions actions) {
    auto* manager = GetInstance().Get();
    if (!manager)
        return {};
    // The pairs are copied, as the callback runs long after this call has returned.
    return {manager, [actions = std::vector(actions)](CommonDialog::Result result,
                                                      CommonDialog::ButtonType::Value pressed, CommonDialog& dialog) {
                const bool isRefused = result != CommonDialog::Result::Success;
                // A refused request arrives as CANCEL, and NO counts as well then: Yes/No runs its
                // NO action, OK/Cancel its CANCEL action, and OK alone runs none.
                for (const auto& [button, action] : actions)
                    if (button == pressed || (isRefused && button == CommonDialogButtonType::NO))
                        action();
                // After the action, which may have opened the next question. That one is waiting
                // for its answer by then, so this Close leaves it open. After a refusal it has no
                // effect either, as the flag is still set.
                dialog.Close();
            }};
}

// For actions that have to run however the request ends: a press of a button and a refusal are
// treated alike.
CommonDialogManager::CB_Dialog CommonDialogManager::InAnyCase(const ResultAction& action) {
    auto* manager = GetInstance().Get();
    if (!manager)
        return {};
    return {manager, [action](CommonDialog::Result, CommonDialog::ButtonType::Value, CommonDialog& dialog) {
                action();
                dialog.Close();
            }};
}

// ok_action runs only on a press. If another request takes the dialog's place, it isn't called.
void CommonDialogManager::Open_Ok(const std::string& text, const ResultAction& ok_action, bool isDisplayCommonLayer,
                                  bool useScroll) {
    OpenOk(text, Answer({{CommonDialogButtonType::OK, ok_action}}), isDisplayCommonLayer, useScroll);
}

// cancel_action also runs when the request is refused, since the dialog reports that as CANCEL.
void CommonDialogManager::Open_OkCancel(const std::string& text, const ResultAction& ok_action,
                                        const ResultAction& cancel_action, bool isDisplayCommonLayer, Sound okSe,
                                        Sound cancelSe, bool useScroll) {
    OpenOkCancel(text,
                 Answer({{CommonDialogButtonType::OK, ok_action}, {CommonDialogButtonType::CANCEL, cancel_action}}),
                 isDisplayCommonLayer, okSe, cancelSe, useScroll);
}

// no_action stands for a refusal too: that comes as CANCEL, for which there is no pair here, but
// Answer then counts NO.
void CommonDialogManager::Open_YesNo(const std::string& text, const ResultAction& yes_action,
                                     const ResultAction& no_action, bool isDisplayCommonLayer, Sound yesSe, Sound noSe,
                                     bool useScroll) {
    OpenYesNo(text, Answer({{CommonDialogButtonType::YES, yes_action}, {CommonDialogButtonType::NO, no_action}}),
              isDisplayCommonLayer, yesSe, noSe, useScroll);
}

// The toggle is told at once and not at the answer, so a tick made before Cancel has already
// reached onChangeToggleEvent; cancel_action is the place to take it back.
void CommonDialogManager::Open_CheckboxOkCancel(const std::string& main_text, const std::string& checkbox_text,
                                                bool is_check, const Callback<bool>& onChangeToggleEvent,
                                                const ResultAction& ok_action, const ResultAction& cancel_action,
                                                bool isDisplayCommonLayer, Sound okSe, Sound cancelSe, bool useScroll) {
    OpenCheckboxOkCancel(
        main_text, checkbox_text, is_check, onChangeToggleEvent,
        Answer({{CommonDialogButtonType::OK, ok_action}, {CommonDialogButtonType::CANCEL, cancel_action}}),
        isDisplayCommonLayer, okSe, cancelSe, useScroll);
}

// The right text is the answer that the back key and a refusal give, the left one that of Return.
void CommonDialogManager::Open_TwoEditedText(const std::string& text, const std::string& leftText,
                                             const std::string& rightText, const ResultAction& yes_action,
                                             const ResultAction& no_action, bool isDisplayCommonLayer, Sound yesSe,
                                             Sound noSe, bool useScroll) {
    OpenTwoEditedText(text, leftText, rightText,
                      Answer({{CommonDialogButtonType::YES, yes_action}, {CommonDialogButtonType::NO, no_action}}),
                      isDisplayCommonLayer, yesSe, noSe, useScroll);
}

// choice1 is YES and choice2 is OK, so Return picks choice2, which the dialog looks for first.
// Cancel has no action: neither a press on it nor a refusal runs one of the two.
void CommonDialogManager::Open_TwoEditedTextCancel(const std::string& text, const std::string& choice1,
                                                   const std::string& choice2, const ResultAction& yes_action,
                                                   const ResultAction& ok_action, const std::string& cancelText,
                                                   bool isDisplayCommonLayer, Sound okSe, Sound yesSe, Sound cancelSe,
                                                   bool useScroll) {
    OpenTwoEditedTextCancel(
        text, choice1, choice2, cancelText,
        Answer({{CommonDialogButtonType::YES, yes_action}, {CommonDialogButtonType::OK, ok_action}}),
        isDisplayCommonLayer, okSe, yesSe, cancelSe, useScroll);
}

void CommonDialogManager::Open_OneEditedText(const std::string& text, const std::string& buttonText,
                                             const ResultAction& action, bool isDisplayCommonLayer, Sound okSe,
                                             bool useScroll) {
    OpenOneEditedText(text, buttonText, Answer({{CommonDialogButtonType::OK, action}}), isDisplayCommonLayer, okSe,
                      useScroll);
}

// ---- Lists of choices

Callback<> CommonDialogManager::ThenClose(const Callback<>& action) {
    // Works on a copy, so the caller's callback is unchanged. The closing comes second, as a
    // choice button doesn't close the dialog by itself; if the action has opened the next dialog,
    // that one is waiting and stays.
    Callback<> both = action;
    return both += Callback<>(GetInstance().Get(), [] { GetInstance()->dialog().Close(); });
}

void CommonDialogManager::Open_MultipleButton(const std::vector<CommonDialog::Choice>& providers, Vector2 padding,
                                              bool isDisplayCommonLayer, bool useScroll) {
    // Checked first, because the instance is used below without another look.
    if (!isValid())
        return;
    auto choices = providers;
    for (auto& choice : choices)
        choice.action = ThenClose(choice.action);
    GetInstance()->dialog().OpenDialog(choices, padding, isDisplayCommonLayer, useScroll);
}

void CommonDialogManager::Open_MultipleBannerButton(const std::vector<CommonDialog::BannerProvider>& providers,
                                                    Vector2 padding, bool isDisplayCommonLayer, bool useScroll) {
    if (!isValid())
        return;
    // On a copy, as the caller's list is const. Only onClick gets the closing step; paths and
    // fitting pass through as they are.
    auto banners = providers;
    for (auto& banner : banners)
        banner.onClick = ThenClose(banner.onClick);
    GetInstance()->dialog().OpenDialog(banners, padding, isDisplayCommonLayer, useScroll);
}
