#include "UIDebugLoginParts.h"

#include <algorithm>

#include "account/ZodoAuth.h"
#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "core/settings/Config.h"
#include "devtools/DebugManager.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/StringTableHelper.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIDebugLoginParts);

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;
using QuorveZodo::ZodoAuth;

void UIDebugLoginParts::OnShown() {
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.L2C_response_debug_account, &Me::OnAccounts);
    Follow(receiver.L2C_response_create_debug_account, &Me::OnCreated);
    Follow(receiver.L2C_response_delete_debug_account, &Me::OnChanged);
    panelRoot->SetActive(false);
    OpenButton->SetActive(DebugManager::IsDeveloper());
}
void UIDebugLoginParts::OnClickOpen() {
    panelRoot->SetActive(true);
    ShowToken();
}
void UIDebugLoginParts::ShowToken() {
    tokenLabel->text = ZodoAuth::GetZodoDeviceToken().empty() ? "no token" : "token: ****";
}
void UIDebugLoginParts::OnClickClose() {
    panelRoot->SetActive(false);
}

// ---- The device

void UIDebugLoginParts::OnClickDebugOffline() {
    AccountModel::Get().LoginCancel();
    OnClickClose();
    WindowManager::CreateAndOpen(WindowIndex::PreproDebug);
}
static void ForgetDevice() {
    ZodoAuth::ClearZodoSessionToken();
    ZodoAuth::ClearZodoDeviceToken();
}
void UIDebugLoginParts::OnClickTokenDelete() {
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_TITLE_TOKEN_DELETE_DIALOG", true),
                                       {this,
                                        [] {
                                            ForgetDevice();
                                            AccountModel::Get().ForgetPlayer();
                                            GameMainObject::GoToTitle();
                                        }},
                                       {}, true);
}
void UIDebugLoginParts::OnClickCacheClear() {
    CommonDialogTemplate::OpenCacheClearDialog(true);
}

// ---- Test accounts

void UIDebugLoginParts::Ask(const Question& question) {
    asking_.Begin();
    result_.reset();
    const auto onEnd = [this](bool) {
        asking_.End();
        if (result_ != 0)
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_COMMUNICATION", true));
        else if (std::exchange(isListOld_, false))
            AskForAccounts();
    };
    AccountModel::Get().InstantBalancerRequest(AccessPoint::Current().world, question,
                                               {this, [this] { return result_.has_value(); }}, {this, onEnd});
}
void UIDebugLoginParts::AskForAccounts() {
    Ask({this, [](auto& sender) { sender.C2L_request_debug_account(0); }});
}
void UIDebugLoginParts::OnAccounts(std::uint32_t result, const std::vector<Account>& accounts) {
    result_ = result;
    accounts_ = accounts;
    ShowToken();
    std::vector<UIDebugList::Row> rows;
    for (const Account& account : accounts)
        rows.push_back({account.memo, account.accountid});
    accountList->Show(rows);
}
void UIDebugLoginParts::OnChanged(std::uint32_t result) {
    result_ = result;
    isListOld_ = true;
}

void UIDebugLoginParts::OnClickDebugLoginAccountStart() {
    for (const Account& account : accounts_)
        if (accountList->chosen && account.accountid == accountList->chosen->code) {
            Config::GetGameConfig().InitObjectSettings();
            OnClickClose();
            return AccountModel::Get().Login(account.token);
        }
}
void UIDebugLoginParts::OnClickDebugLoginAccountDelete() {
    if (!accountList->chosen)
        return;
    const auto id = static_cast<std::uint32_t>(accountList->chosen->code);
    CommonDialogManager::Open_OkCancel(
        "トークンを削除しますか?",
        {this, [=, this] {
             Ask({this, [id](auto& sender) { sender.C2L_request_delete_debug_account(id); }});
         }});
}

// It belongs to the device from now on, which forgets the account that it had.
void UIDebugLoginParts::OnClickCreateDebugAccount() {
    if (ZodoAuth::GetZodoDeviceToken().empty())
        Create();
    else
        CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_TITLE_TOKEN_DELETE_DIALOG", true),
                                           {this, &Me::Create}, {}, true);
}
void UIDebugLoginParts::Create() {
    ForgetDevice();
    Ask({this, [memo = memoInput->Value()](auto& sender) {
             sender.C2L_request_create_debug_account(ZodoAuth::GetZodoSessionToken(), memo);
         }});
}
