/*
 * Runs the developer panel at the title: the device's token, the start without a server, and the
 * test accounts. Questions about accounts go through Ask; the replies only store their result and
 * mark what is out of date, and the handler at the end of Ask decides what follows. After an
 * account is created or deleted that is a new list, and after a login that had to wait for the
 * list it is the login itself. Recently used accounts are kept in the preferences by number and
 * memo, while tokens come only with the server's list.
 */
#include "UIDebugLoginParts.h"

#include <algorithm>

#include "account/ZodoAuth.h"
#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "core/settings/Config.h"
#include "core/settings/Deployment.h"
#include "core/settings/MyPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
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

static constexpr const char* kHistory = "DebugLoginAccountHistory";
static constexpr const char* kMemo = "DebugLoginMemoFilter";
using DebugAccounts = SerializableDictionary<std::uint32_t, std::string>;
STORED_MEMBERS(DebugAccounts, keys, values)

void UIDebugLoginParts::OnWake() {
    recent_ = StoredJson::ReadOrEmpty<Names>(MyPlayerPrefs::GetString(kHistory));
    // Keys and values are stored as two lists. Making them equally long keeps access by index in
    // range when the stored text has fewer values than keys.
    recent_.values.resize(recent_.keys.size());
    memoInput->SetValue(MyPlayerPrefs::GetString(kMemo));
}
void UIDebugLoginParts::OnShown() {
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.L2C_response_debug_account, &Me::OnAccounts);
    Follow(receiver.L2C_response_create_debug_account, &Me::OnCreated);
    Follow(receiver.L2C_response_delete_debug_account, &Me::OnChanged);
    panelRoot->SetActive(false);
    OpenButton->SetActive(Deployment::Current().IsDeveloper(AccountModel::Get().DisplayId));
}
void UIDebugLoginParts::OnClickOpen() {
    panelRoot->SetActive(true);
    ShowToken();
    ShowAccounts();
}
// New game and continue both end in OnClickLogin; the token only decides which of the two buttons
// is seen.
void UIDebugLoginParts::ShowToken() {
    const bool isNew = ZodoAuth::GetZodoDeviceToken().empty();
    tokenLabel->text = isNew ? "no token" : "token: ****";
    newGameButton->SetActive(isNew);
    continueButton->SetActive(!isNew);
    tokenDeleteButton->SetActive(!isNew);
}
void UIDebugLoginParts::OnClickClose() {
    panelRoot->SetActive(false);
}
void UIDebugLoginParts::OnClickLogin() {
    OnClickClose();
    AccountModel::Get().Login();
}

// ---- The device

void UIDebugLoginParts::OnClickDebugOffline() {
    AccountModel::Get().LoginCancel();
    OnClickClose();
    WindowManager::CreateAndOpen<WindowBase>(WindowIndex::PreproDebug, {}, [me = Ref(*this)](WindowBase& menu) {
        // The panel comes back once the menu closes. By then these parts may be gone or hidden, so
        // the reference is tested first.
        menu.ActionOnClosed = WindowChangeAction(&menu, [me](WindowBase&) {
            if (me && me->IsShown())
                me->OnClickOpen();
        });
    });
}
static void ForgetDevice() {
    ZodoAuth::ClearZodoSessionToken();
    ZodoAuth::ClearZodoDeviceToken();
}
void UIDebugLoginParts::OnClickTokenDelete() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_TITLE_TOKEN_DELETE_DIALOG"),
                                       {this,
                                        [] {
                                            ForgetDevice();
                                            AccountModel::Get().ForgetPlayer();
                                            // Comes last, so that the title starts with the tokens
                                            // and the player already forgotten.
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
    // The wait ends as soon as result_ has a value, so one left from the last question would end
    // this one at once.
    result_.reset();
    const auto onEnd = [this](bool) {
        asking_.End();
        // Both marks are taken and cleared before anything else happens, even after a failure.
        // AskForAccounts starts another Ask, whose end would otherwise find them still set and ask
        // again without end.
        const bool isListOld = std::exchange(isListOld_, false);
        const auto chosen = std::exchange(chosen_, std::nullopt);
        // An empty result also differs from 0, so a question that ended without any reply is
        // reported like one the server refused.
        if (result_ != 0)
            CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
        else if (isListOld)
            AskForAccounts();
        else if (chosen && !LogIn(*chosen))
            CommonDialogManager::Open_Ok("The server has no such account any more.");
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
    // Only a successful answer may strike accounts off the recent ones; after a failure they are
    // all listed again.
    isTold_ = result == 0;
    ShowToken();
    ShowAccounts();
}
// Recent accounts come first, then the rest of the server's list without repeating them. With 7
// and 3 recent and 3 and 5 told, the rows are 3 and 5; before the server has told, they are 7 and
// 3.
void UIDebugLoginParts::ShowAccounts() {
    std::vector<UIDebugList::Row> rows;
    const auto isKnown = [this](std::uint32_t id) {
        return std::any_of(accounts_.begin(), accounts_.end(), [=](const Account& one) { return one.accountid == id; });
    };
    for (std::size_t i = 0; i < recent_.Count(); ++i)
        if (const std::uint32_t id = recent_.GetElementAccessKey(i); !isTold_ || isKnown(id))
            rows.push_back({recent_.GetElementAccessValue(i), id});
    for (const Account& account : accounts_)
        if (!recent_.ContainsKey(account.accountid))
            rows.push_back({account.memo, account.accountid});
    accountList->Show(rows);
}
void UIDebugLoginParts::AddHistory(const Account& account) {
    constexpr std::size_t historyKeyLimitCount = 10;
    Names recent;
    recent.Add(account.accountid, account.memo);
    // The account just used is already in front, so the older ones follow until there are ten.
    // With ten stored and a new one added, the oldest drops out.
    for (std::size_t i = 0; i < recent_.Count() && recent.Count() < historyKeyLimitCount; ++i)
        recent.Add(recent_.GetElementAccessKey(i), recent_.GetElementAccessValue(i));
    recent_ = recent;
    MyPlayerPrefs::SetString(kHistory, StoredJson::Write(StoredJson::TypeOf<Names>::value, &recent_));
}
void UIDebugLoginParts::OnChanged(std::uint32_t result) {
    result_ = result;
    // Set whatever the result was; the end of Ask fetches the new list only if it was 0.
    isListOld_ = true;
}

void UIDebugLoginParts::OnClickDebugLoginAccountStart() {
    // A recent account can be chosen before the list has come. LogIn then finds no token and
    // returns false, so the choice is kept and tried again after the answer.
    if (!accountList->chosen || LogIn(accountList->chosen->code))
        return;
    chosen_ = accountList->chosen->code;  // by whose token only the server knows
    AskForAccounts();
}
bool UIDebugLoginParts::LogIn(std::uint64_t accountId) {
    for (const Account& account : accounts_)
        if (account.accountid == accountId) {
            AddHistory(account);
            Config::GetGameConfig().InitObjectSettings();
            OnClickClose();
            AccountModel::Get().Login(account.token);
            return true;
        }
    return false;
}
void UIDebugLoginParts::OnClickDebugLoginAccountDelete() {
    if (!accountList->chosen)
        return;
    // Copied now, so that the dialog deletes the account it was opened for even if another row is
    // chosen meanwhile.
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
        CommonDialogManager::Open_OkCancel(TextOf("DIC_TITLE_TOKEN_DELETE_DIALOG"), {this, &Me::Create}, {}, true);
}
void UIDebugLoginParts::Create() {
    // The old tokens go before the question is put. The session token is read inside the callback,
    // when the question is sent, and so is never the one cleared here.
    ForgetDevice();
    MyPlayerPrefs::SetString(kMemo, memoInput->Value());
    Ask({this, [memo = memoInput->Value()](auto& sender) {
             sender.C2L_request_create_debug_account(ZodoAuth::GetZodoSessionToken(), memo);
         }});
}
