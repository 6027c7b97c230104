#pragma once
#include "CommonDialog.h"
#include "core/Instances.h"

class UIInventoryWindowBase;

// The one dialog with fixed buttons, for every message that waits for an answer.
//
//     CommonDialogManager::Open_YesNo(text, {this, &UIShopWindow::Buy});
//
// The action of the pressed button runs, then the dialog closes; an action may open the next dialog itself. A question
// that a newer one replaces, or that is closed by force, counts as refused: its action for "No" or "Cancel" runs.
class CommonDialogManager : public ComponentInstance<CommonDialogManager> {
public:
    using ResultAction = Callback<>;
    using CB_Dialog = CommonDialog::CB_Dialog;
    using Sound = std::optional<int>;  // of a button; none: its own

    // Without `isDisplayCommonLayer` it lies on the layer of windows in front; with `useScroll` its text always
    // scrolls.
    static void Open_Ok(const std::string& text, const ResultAction& ok_action = {}, bool isDisplayCommonLayer = false,
                        bool useScroll = false);
    static void Open_OkCancel(const std::string& text, const ResultAction& ok_action,
                              const ResultAction& cancel_action = {}, bool isDisplayCommonLayer = false,
                              Sound okSe = {}, Sound cancelSe = {}, bool useScroll = false);
    static void Open_YesNo(const std::string& text, const ResultAction& yes_action, const ResultAction& no_action = {},
                           bool isDisplayCommonLayer = false, Sound yesSe = {}, Sound noSe = {},
                           bool useScroll = false);
    static void Open_CheckboxOkCancel(const std::string& main_text, const std::string& checkbox_text, bool is_check,
                                      const Callback<bool>& onChangeToggleEvent, const ResultAction& ok_action,
                                      const ResultAction& cancel_action = {}, bool isDisplayCommonLayer = false,
                                      Sound okSe = {}, Sound cancelSe = {}, bool useScroll = false);
    static void Open_TwoEditedText(const std::string& text, const std::string& leftText, const std::string& rightText,
                                   const ResultAction& yes_action, const ResultAction& no_action = {},
                                   bool isDisplayCommonLayer = false, Sound yesSe = {}, Sound noSe = {},
                                   bool useScroll = false);
    static void Open_TwoEditedTextCancel(const std::string& text, const std::string& choice1,
                                         const std::string& choice2, const ResultAction& yes_action,
                                         const ResultAction& ok_action, const std::string& cancelText = {},
                                         bool isDisplayCommonLayer = false, Sound okSe = {}, Sound yesSe = {},
                                         Sound cancelSe = {}, bool useScroll = false);
    static void Open_OneEditedText(const std::string& text, const std::string& buttonText, const ResultAction& action,
                                   bool isDisplayCommonLayer = false, Sound okSe = {}, bool useScroll = false);
    static void Open_StoneCharge(const std::string& text = {}, const ResultAction& yes_action = {},
                                 const ResultAction& no_action = {}, bool isDisplayCommonLayer = false,
                                 bool isFromLottery = false, bool useScroll = false);
    static void Open_MultipleButton(const std::vector<CommonDialog::Choice>& providers, Vector2 padding = {},
                                    bool isDisplayCommonLayer = false, bool useScroll = false);
    static void Open_MultipleBannerButton(const std::vector<CommonDialog::BannerProvider>& providers,
                                          Vector2 padding = {}, bool isDisplayCommonLayer = false,
                                          bool useScroll = false);
    // The same with one callback for all buttons, which has to close the dialog.
    static void OpenOk(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer = false,
                       bool useScroll = false);
    static void OpenOkCancel(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer = false,
                             Sound okSe = {}, Sound cancelSe = {}, bool useScroll = false);
    static void OpenYesNo(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer = false,
                          Sound yesSe = {}, Sound noSe = {}, bool useScroll = false);
    static void OpenYesNoCancel(const std::string& text, const CB_Dialog& cb, bool isDisplayCommonLayer = false,
                                Sound okSe = {}, Sound noSe = {}, Sound cancelSe = {}, bool useScroll = false);
    static void OpenCheckboxOkCancel(const std::string& main_msg, const std::string& checkbox_message, bool is_check,
                                     const Callback<bool>& onToggleChangeEvent, const CB_Dialog& cb,
                                     bool isDisplayCommonLayer = false, Sound okSe = {}, Sound cancelSe = {},
                                     bool useScroll = false);
    static void OpenTwoEditedText(const std::string& text, const std::string& leftText, const std::string& rightText,
                                  const CB_Dialog& cb, bool isDisplayCommonLayer = false, Sound yesSe = {},
                                  Sound noSe = {}, bool useScroll = false);
    static void OpenTwoEditedTextCancel(const std::string& text, const std::string& yesText, const std::string& okText,
                                        const std::string& cancelText, const CB_Dialog& cb,
                                        bool isDisplayCommonLayer = false, Sound okSe = {}, Sound yesSe = {},
                                        Sound cancelSe = {}, bool useScroll = false);
    static void OpenOneEditedText(const std::string& text, const std::string& buttonText, const CB_Dialog& cb,
                                  bool isDisplayCommonLayer = false, Sound okSe = {}, bool useScroll = false);
    static void Open(const CommonDialog::DialogRequest& req, bool isDisplayCommonLayer = false, bool useScroll = false);
    // For a message that something must follow, even when nobody could read it to its end:
    //     CommonDialogManager::OpenOk(text, CommonDialogManager::InAnyCase({this, &PurchaseModel::GiveUp}));
    static CB_Dialog InAnyCase(const ResultAction& action);

    static bool IsCommonDialogOpened();
    static void ForceClose();  // for whatever takes over the screen

    static void Open_OfficialMailForm();  // on the system's browser
    // Leads the player to a facility: to the one that is owned, or to the shop. One of the actions runs.
    static void CheckInstalledNorwendFacility(std::uint64_t facilityID, const Callback<>& onInstalled,
                                              const Callback<>& onHasInventory, const Callback<>& onReleasable,
                                              const Callback<>& onCantRelease);

    Template<CommonDialog> dialogTemplate{"dialogTemplate", Absent};
    CommonDialog& dialog();  // made when it is first needed
    bool IsAvailableDialog() const { return static_cast<bool>(_dialog); }

private:
    using Actions = std::initializer_list<std::pair<CommonDialog::ButtonType::Value, ResultAction>>;
    static CB_Dialog Answer(Actions actions);
    static Callback<> ThenClose(const Callback<>& action);

    void OnPreSetup(UIInventoryWindowBase& inventoryWindowBase);
    void ChangeInventoryMode();

    void OnWake() override { SetInstance(this); }
    void OnRemoved() override;

    Ref<CommonDialog> _dialog;
};
