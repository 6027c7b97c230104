#pragma once
#include "core/NorwendBehaviour.h"
#include "models/login/AccountModel.h"
#include "protocol/debug_account_struct.h"

class Grid;
class InputField;
class Label;

// One of the test accounts that a login server keeps for the developers.
class UIDebugAccountInfo : public NorwendBehaviour {
public:
    using Account = Norwend::Network::mission_protocol::debug_account_struct;

    void Setup(const Account& info, const Callback<const Account&>& onSlotDecision);
    const Account& AccountInfo() const { return account_; }

private:
    void OnClickAccount() { OnSlotDecision(account_); }

    Bound<Label> memoLabel{"memoLabel"}, timeLabel{"timeLabel"}, tokenLabel{"tokenLabel"};
    Handler onClickAccount_{"OnClickAccount", this, &UIDebugAccountInfo::OnClickAccount};
    Account account_;
    Callback<const Account&> OnSlotDecision;
};

// Logs developers in with one of these accounts. No window of the game opens it; developer tools find it in their
// scenes. Tokens are never shown, only whether there is one.
class UIDebugLoginParts : public NorwendBehaviour {
public:
    static constexpr int historyKeyLimitCount = 10;
    static constexpr float DEBUG_LOGIN_WAIT = 0.3f;

    void Open() { OpenTopPage(); }
    void Close();
    void OpenTopPage();
    void OpenDebugAccountListPage();
    void OpenCreateAccountPage();
    void Hide(bool hide);
    bool IsHistory(int code) const;  // one of the accounts that were looked at before
    void ReadHistory();
    Callback<> OnClinkWorldList;

    // From the account model and the login server, for whoever connects them.
    void OnDebugLoginReady(Norwend::Models::AccountModel& model);
    void OnRecvResponceDebugAccount(std::uint32_t result, const std::vector<UIDebugAccountInfo::Account>& accounts);
    void OnRecvResponceDeleteDebugAccount(std::uint32_t result);

private:
    using Account = UIDebugAccountInfo::Account;

    void OnWake() override;
    void OnRemoved() override;
    void AddHistory(int code) { historyList.insert(historyList.begin(), code); }
    void OpenDebugAccountListInfoPage(const Account& info);
    void UpdateDebugAccountList();
    void SignInAnew(const Callback<>& onSuccess);
    void ResetToken();
    Routine WaitForCreateDebugAccount();
    Routine CoDebugLogin();

    void OnClickContinue();
    void OnClickTokenDelete();
    void OnClickCacheClear();
    void OnClickCreateDebugAccount();
    void OnClickCreateDebugAccountComplete();
    void OnClickDebugLogin();
    void OnClickDebugLoginAccountStart() { Start(CoDebugLogin()); }
    void OnClickDebugLoginAccountDelete();
    void OnClickGotoDebugAccountPage() { OpenDebugAccountListPage(); }
    void OnClickGotoTopPage() { OpenTopPage(); }
    void OnChangeInputFilter() { UpdateDebugAccountList(); }
    void OnClickDebugOffline();

    Bound<SceneObject> panelRoot{"panelRoot"}, menuRoot{"menuRoot"};
    Bound<SceneObject> newGameButton{"newGameButton"}, continueButton{"continueButton"},
        tokenDeleteButton{"tokenDeleteButton"};
    Bound<Label> tokenLabel{"tokenLabel"};
    Bound<SceneObject> debugAccountListRoot{"debugAccountListRoot"};
    Bound<Grid> debugAccountListGrid{"debugAccountListGrid"};
    Template<UIDebugAccountInfo> accountTemplate{"accountTemplate"};
    Bound<InputField> debugAccountListFilterInput{"debugAccountListFilterInput"};
    Bound<SceneObject> debugAccountInfoRoot{"debugAccountInfoRoot"},
        debugAccountInfoAttachObject{"debugAccountInfoAttachObject"};
    Bound<SceneObject> createDebugAccountRoot{"createDebugAccountRoot"};
    Bound<InputField> debugAccountMemoInput{"debugAccountMemoInput"};
    Handler onClickNewGame_{"OnClickNewGame", this, &UIDebugLoginParts::OnClickContinue, Absent};
    Handler onClickContinue_{"OnClickContinue", this, &UIDebugLoginParts::OnClickContinue, Absent};
    Handler onClickTokenDelete_{"OnClickTokenDelete", this, &UIDebugLoginParts::OnClickTokenDelete, Absent};
    Handler onClickCacheClear_{"OnClickCacheClear", this, &UIDebugLoginParts::OnClickCacheClear};
    Handler onClickCreate_{"OnClickCreateDebugAccount", this, &UIDebugLoginParts::OnClickCreateDebugAccount};
    Handler onClickCreateComplete_{"OnClickCreateDebugAccountComplete", this,
                                   &UIDebugLoginParts::OnClickCreateDebugAccountComplete};
    Handler onClickDebugLogin_{"OnClickDebugLogin", this, &UIDebugLoginParts::OnClickDebugLogin};
    Handler onClickAccountStart_{"OnClickDebugLoginAccountStart", this,
                                 &UIDebugLoginParts::OnClickDebugLoginAccountStart};
    Handler onClickAccountDelete_{"OnClickDebugLoginAccountDelete", this,
                                  &UIDebugLoginParts::OnClickDebugLoginAccountDelete};
    Handler onClickGotoList_{"OnClickGotoDebugAccountPage", this, &UIDebugLoginParts::OnClickGotoDebugAccountPage};
    Handler onClickGotoTop_{"OnClickGotoTopPage", this, &UIDebugLoginParts::OnClickGotoTopPage};
    Handler onChangeInputFilter_{"OnChangeInputFilter", this, &UIDebugLoginParts::OnChangeInputFilter, Absent};
    Handler onClickDebugOffline_{"OnClickDebugOffline", this, &UIDebugLoginParts::OnClickDebugOffline};

    Ref<UIDebugAccountInfo> selectDebugAccountInfo;
    std::vector<Ref<UIDebugAccountInfo>> debugAccountInfoList;
    std::vector<int> historyList;  // the newest first
};
