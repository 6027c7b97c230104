#include "InheritanceWindows.h"

#include "account/ZodoAuth.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/login/AccountModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIInheritanceMenu);
COMPONENT(UIInheritFormWindow);
COMPONENT(UIInheritAnnouncementWindow);

using namespace Norwend::Zoz;
using namespace QuorveZodo;
using Norwend::Models::AccountModel;

// The page on which the player registers this account, for which it needs a token of its own.
static void OpenHandOverPage(WindowBase& window) {
    const auto tellFailure = [] { CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION")); };
    if (ZodoAuth::GetZodoSessionToken().empty())
        return tellFailure();
    ZodoAuth::CreateZodoExportToken(
        {&window, [&window, tellFailure](const ZodoResult& result, const std::string& token) {
             if (!result.IsSuccess() || !ZodoSystem::OpenExportPage(token))
                 return tellFailure();
             WindowBase::CloseWnd(&window);
         }});
}

// Before a world is chosen, there is nobody to ask.
template <class F>
static void AskService(F ask, const Callback<>& onFailure = {}) {
    try {
        ask();
    } catch (const std::exception&) {
        Log::Caught("account service");
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"), onFailure);
    }
}

static void GoBack(WindowBase& window) {
    window.Close();
    window.OpenPreviousWindow();
}

// ---- The menu

void UIInheritanceMenu::Show(bool openedInGame, std::optional<WindowIndex> previousWindow) {
    WindowManager::CreateAndOpen<UIInheritanceMenu>([=](UIInheritanceMenu& window) { window.SetUp(openedInGame); },
                                                    previousWindow);
}

void UIInheritanceMenu::SetUp(bool openedInGame) {
    isOpenedInGame = openedInGame;
    UIUtility::SetActive(descriptionInGame, openedInGame);
    UIUtility::SetActive(descriptionAtTitle, !openedInGame);
    UIUtility::SetActive(formButton, !openedInGame);
    if (buttonGrid)
        buttonGrid->Reposition();
}

void UIInheritanceMenu::OnClickRegistButton() {
    const Callback<> onOk(this, [this] {
        AskService([this] {
            if (!ZodoAuth::GetZodoSessionToken().empty())
                OpenHandOverPage(*this);
            else
                ZodoAuth::LoginToZodoServer(
                    {this, [this](const ZodoLoginResult&, const std::string&) { OpenHandOverPage(*this); }});
        });
    });
    CommonDialogManager::Open_OkCancel(TextOf("DIC_INHERIT_REGIST_MESSAGE"), onOk);
    GoBack(*this);
}

void UIInheritanceMenu::OnClickInheritFormButton() {
    ActionOnClosed = WindowChangeAction(this, [this](WindowBase&) {
        const auto previous = previousWindow;
        ClearAction();
        WindowManager::CreateAndOpen<UIInheritFormWindow>([](UIInheritFormWindow& form) { form.SetUp(); }, previous);
    });
    Close();
}

void UIInheritanceMenu::OnClickHelpButton() {
    const char* page = GameMainObject::IsConnectedToProduction() ? "DIC_INHERIT_HELPPAGE_URL_PRODUCTION"
                                                                 : "DIC_INHERIT_HELPPAGE_URL_QA";
    Device::OpenUrl(FormatText("{0}/news/{1}", GameMainObject::AccountSvUrl(), TextOf(page)));
}

void UIInheritanceMenu::OnClose() {
    GoBack(*this);
}

// ---- The form

void UIInheritFormWindow::SetUp() {
    formInput->defaultText = TextOf("DIC_INHERIT_FORM_DEFAULT_TEXT");
    SetToken(AccountModel::Get().ZodoDeepZodoRestoreToken());
}

void UIInheritFormWindow::OnShown() {
    Follow(AccountModel::Get().OnChangeZodoDeepZodoRestoreToken, &UIInheritFormWindow::SetToken);
}
void UIInheritFormWindow::OnHidden() {
    AccountModel::Get().SetZodoDeepZodoRestoreToken("");
}

void UIInheritFormWindow::SetToken(const std::string& token) {
    formInput->SetValue(token);
    OnChangeFormInput();
}
void UIInheritFormWindow::EnableSubmitButton(bool enabled) {
    submitButton->SetClickable(enabled, true);
}
void UIInheritFormWindow::OnChangeFormInput() {
    EnableSubmitButton(!formInput->Value().empty());
}

void UIInheritFormWindow::OnSubmit() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_INHERIT_FORM_CONFIRM_MESSAGE"),
                                       Callback<>(this, &UIInheritFormWindow::Restore),
                                       Callback<>(this, &UIInheritFormWindow::Open));
    Close();
}

void UIInheritFormWindow::Restore() {
    const Callback<> again(this, &UIInheritFormWindow::Open);
    const ZodoAuth::RestoreZodoAccountCallback onAnswer(
        this, [this, again](const ZodoRestoreAccountResult& result, const std::string&) {
            if (result.IsSuccess())
                CommonDialogManager::OpenOk(TextOf("DIC_INHERIT_FORM_SUCCESS"),
                                            CommonDialogManager::InAnyCase({this, &UIInheritFormWindow::TakeOver}));
            else
                CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_INHERIT_FORM_ERROR"), result.CodeValue), again);
        });
    AskService([&] { ZodoAuth::RestoreZodoAccountWithToken(formInput->Value(), onAnswer); }, again);
}

// With or without the order of its worlds the player begins anew at the title.
void UIInheritFormWindow::TakeOver() {
    connecting_.Begin();
    AccountModel::Get().RestoreWorldOrder({this, [this](bool) {
                                               connecting_.End();
                                               GameMainObject::GoToTitle();
                                           }});
    AccountModel::Get().ForgetPlayer();
}

void UIInheritFormWindow::OpenSite() {
    if (const auto pages = ZodoSystem::Config().ZodoExportUrls; pages.size() > 1)
        Device::OpenUrl(pages[1]);
}
void UIInheritFormWindow::OnClose() {
    GoBack(*this);
}

// ---- The reminder

void UIInheritAnnouncementWindow::OnClickInheritance() {
    OpenHandOverPage(*this);
}
void UIInheritAnnouncementWindow::OnClose() {
    Close();
}
