#include "UIDebugLoginParts.h"

#include <algorithm>

#include "account/ZodoAuth.h"
#include "app/GameMainObject.h"
#include "core/settings/Config.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/StringTableHelper.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIDebugAccountInfo);
COMPONENT(UIDebugLoginParts);

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;
using QuorveZodo::ZodoAuth;
using DebugLogin = AccountModel::DebugLogin;

static constexpr const char* kFilterKey = "DebugLoginMemoFilter";
static std::string GetHistoryKey(std::size_t index) {
    return "DebugLoginAccountHistory" + std::to_string(index);
}
static std::string Masked(const std::string& token) {
    return token.empty() ? "no token" : "token: ****";
}

// ---- One account

void UIDebugAccountInfo::Setup(const Account& info, const Callback<const Account&>& onSlotDecision) {
    account_ = info;
    OnSlotDecision = onSlotDecision;
    UIUtility::SetLabelText(memoLabel, info.memo);
    UIUtility::SetLabelText(timeLabel, static_cast<int>(info.accountid));
    UIUtility::SetLabelText(tokenLabel, Masked(info.token));
}

// ---- Pages

void UIDebugLoginParts::OnWake() {
    UIUtility::SetActive(panelRoot, false);
    selectDebugAccountInfo = UIUtility::Instantiate(debugAccountInfoAttachObject, accountTemplate);
    debugAccountListFilterInput->SetValue(MyPlayerPrefs::GetString(kFilterKey), false);
}
void UIDebugLoginParts::OnRemoved() {
    if (debugAccountListFilterInput)
        MyPlayerPrefs::SetString(kFilterKey, debugAccountListFilterInput->Value());
    for (std::size_t i = 0; i < historyList.size(); ++i)
        MyPlayerPrefs::SetInt(GetHistoryKey(i), historyList[i]);
}

void UIDebugLoginParts::OpenTopPage() {
    UIUtility::SetActive(panelRoot, true);
    UIUtility::SetActive(menuRoot, true);
    for (auto* page : {&debugAccountListRoot, &debugAccountInfoRoot, &createDebugAccountRoot})
        UIUtility::SetActive(*page, false);
    const std::string token = ZodoAuth::GetZodoDeviceToken();
    UIUtility::SetLabelText(tokenLabel, Masked(token));
    UIUtility::SetActive(newGameButton, token.empty());
    UIUtility::SetActive(continueButton, !token.empty());
    UIUtility::SetActive(tokenDeleteButton, !token.empty());
}
void UIDebugLoginParts::Close() {
    UIUtility::SetActive(panelRoot, false);
}
void UIDebugLoginParts::Hide(bool hide) {
    for (auto* page : {&menuRoot, &debugAccountListRoot, &debugAccountInfoRoot, &createDebugAccountRoot})
        UIUtility::SetActive(*page, !hide);
}
void UIDebugLoginParts::OpenDebugAccountListPage() {
    UIUtility::SetActive(debugAccountListRoot, true);
    UIUtility::SetActive(debugAccountInfoRoot, false);
}
void UIDebugLoginParts::OpenCreateAccountPage() {
    UIUtility::SetActive(createDebugAccountRoot, true);
}
void UIDebugLoginParts::OpenDebugAccountListInfoPage(const Account& info) {
    UIUtility::SetActive(debugAccountListRoot, false);
    UIUtility::SetActive(debugAccountInfoRoot, true);
    selectDebugAccountInfo->Setup(info, {});
    AddHistory(static_cast<int>(info.accountid));
}

// ---- The list

void UIDebugLoginParts::UpdateDebugAccountList() {
    const auto& login = AccountModel::Get().DebugLoginInfo;
    if (!login || login->type != DebugLogin::Type::AccountList)
        return;
    std::size_t shown = 0;
    for (const auto& account : login->accounts) {
        if (account.memo.find(debugAccountListFilterInput->Value()) == account.memo.npos)
            continue;
        if (shown == debugAccountInfoList.size())
            debugAccountInfoList.emplace_back(UIUtility::Instantiate(debugAccountListGrid, accountTemplate));
        auto& entry = *debugAccountInfoList[shown++];
        UIUtility::SetActive(entry, true);
        entry.Setup(account, {this, &UIDebugLoginParts::OpenDebugAccountListInfoPage});
    }
    for (std::size_t i = shown; i < debugAccountInfoList.size(); ++i)
        UIUtility::SetActive(debugAccountInfoList[i], false);
    debugAccountListGrid->Reposition();
}

void UIDebugLoginParts::ReadHistory() {
    historyList.clear();
    for (std::size_t i = 0; i < historyKeyLimitCount; ++i)
        historyList.push_back(MyPlayerPrefs::GetInt(GetHistoryKey(i)));
}
bool UIDebugLoginParts::IsHistory(int code) const {
    return std::find(historyList.begin(), historyList.end(), code) != historyList.end();
}

// ---- What the servers tell

static void AskForAccounts() {
    NetworkManager::SenderCL([](auto& sender) { sender.C2L_request_debug_account(0); });
}

void UIDebugLoginParts::OnDebugLoginReady(AccountModel& model) {
    if (!model.DebugLoginInfo)
        return;
    model.DebugLoginInfo->type == DebugLogin::Type::AccountList ? AskForAccounts() : OpenCreateAccountPage();
}
void UIDebugLoginParts::OnRecvResponceDebugAccount(std::uint32_t /*result*/, const std::vector<Account>& accounts) {
    if (auto& login = AccountModel::Get().DebugLoginInfo; login && login->type == DebugLogin::Type::AccountList)
        login->accounts = accounts;
    OpenDebugAccountListPage();
    UpdateDebugAccountList();
}
void UIDebugLoginParts::OnRecvResponceDeleteDebugAccount(std::uint32_t /*result*/) {
    AskForAccounts();
}

// ---- Logins

void UIDebugLoginParts::OnClickContinue() {
    AccountModel::Get().Login();
    Close();
}
void UIDebugLoginParts::OnClickCacheClear() {
    CommonDialogTemplate::OpenCacheClearDialog(true);
}

// Without the tokens that the device has.
void UIDebugLoginParts::SignInAnew(const Callback<>& onSuccess) {
    AccountModel::Get().ForgetSession();
    ZodoAuth::ClearZodoSessionToken();
    ZodoAuth::ClearZodoDeviceToken();
    CommunicationWaiting::OpenWnd();
    ZodoAuth::LoginToZodoServer({this, [onSuccess](const QuorveZodo::ZodoLoginResult& result, const std::string&) {
                                     CommunicationWaiting::CloseWnd();
                                     if (result.IsSuccess())
                                         onSuccess();
                                     else
                                         CommonDialogManager::Open_Ok(
                                             StringTableHelper::Get("DIC_ERROR_COMMUNICATION", true));
                                 }});
}

void UIDebugLoginParts::OnClickTokenDelete() {
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_TITLE_TOKEN_DELETE_DIALOG", true),
                                       Callback<>(this, &UIDebugLoginParts::ResetToken), {}, true);
}
void UIDebugLoginParts::ResetToken() {
    SignInAnew({this, [] {
                    AccountModel::Get().ForgetPlayer();
                    GameMainObject::GoToTitle();
                }});
}

void UIDebugLoginParts::OnClickCreateDebugAccount() {
    Hide(true);
    AccountModel::Get().Login(DebugLogin{DebugLogin::Type::CreateAccount});
}
void UIDebugLoginParts::OnClickDebugLogin() {
    Hide(true);
    AccountModel::Get().Login(DebugLogin{DebugLogin::Type::AccountList});
}

void UIDebugLoginParts::OnClickCreateDebugAccountComplete() {
    if (NetworkManager::ExistSender())
        SignInAnew({this, [memo = debugAccountMemoInput->Value()] {
                        NetworkManager::SenderCL([&](auto& sender) {
                            sender.C2L_request_create_debug_account(ZodoAuth::GetZodoSessionToken(), memo);
                        });
                    }});
    Hide(true);
    Start(WaitForCreateDebugAccount());
}

Routine UIDebugLoginParts::WaitForCreateDebugAccount() {
    co_await Until([&] { return AccountModel::Get().HasSession(); });
    Close();
    Config::GetGameConfig().InitObjectSettings();
    AccountModel::Get().Login();
}

Routine UIDebugLoginParts::CoDebugLogin() {
    Config::GetGameConfig().InitObjectSettings();
    auto& account = AccountModel::Get();
    while (!account.DebugLoginInfo) {
        account.Login(DebugLogin{DebugLogin::Type::AccountList});
        co_await Seconds(DEBUG_LOGIN_WAIT);
    }
    if (account.DebugLoginInfo->type != DebugLogin::Type::AccountList)
        co_return;
    account.DebugLoginInfo->token = selectDebugAccountInfo->AccountInfo().token;
    Close();
}

void UIDebugLoginParts::OnClickDebugLoginAccountDelete() {
    CommonDialogManager::Open_OkCancel(
        "トークンを削除しますか?", Callback<>(this, [this] {
            const auto id = selectDebugAccountInfo->AccountInfo().accountid;
            NetworkManager::SenderCL([id](auto& sender) { sender.C2L_request_delete_debug_account(id); });
        }));
}

void UIDebugLoginParts::OnClickDebugOffline() {
    AccountModel::Get().LoginCancel();
    const Callback<> openTopPage(this, &UIDebugLoginParts::OpenTopPage);
    WindowManager::CreateAndOpen<WindowBase>(WindowIndex::PreproDebug, {}, [openTopPage](WindowBase& menu) {
        menu.ActionOnClose = WindowChangeAction(&menu, [openTopPage](WindowBase&) { openTopPage(); });
    });
    Close();
}
