#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "models/login/AccountModel.h"
#include "protocol/debug_account_struct.h"
#include "ui/windows/CommunicationWaiting.h"

class InputField;
class Label;
class UIDebugList;

// At the title, for developers alone: the way into the field without a server, and the test accounts that a login
// server keeps for them. Tokens are never shown, only whether the device has one.
class UIDebugLoginParts : public NorwendBehaviour {
private:
    using Account = Norwend::Network::mission_protocol::debug_account_struct;
    using Question = Norwend::Models::AccountModel::Question;
    void OnShown() override;
    void OnClickOpen();
    void ShowToken();
    void OnClickClose();
    void OnClickDebugOffline();
    void OnClickTokenDelete();
    void OnClickCacheClear();

    void OnClickDebugLoginAccountStart();
    void OnClickDebugLoginAccountDelete();
    void OnClickCreateDebugAccount();
    void Create();
    void AskForAccounts();
    void Ask(const Question& question);
    void OnAccounts(std::uint32_t result, const std::vector<Account>& accounts);
    void OnChanged(std::uint32_t result);
    void OnCreated(std::uint32_t result, const std::string&) { OnChanged(result); }

    Bound<SceneObject> OpenButton{"OnClickOpen"}, panelRoot{"panelRoot"};
    Bound<Label> tokenLabel{"tokenLabel"};
    Bound<UIDebugList> accountList{"accountList"};
    Bound<InputField> memoInput{"memoInput"};
    using Me = UIDebugLoginParts;
    Handler onOpen_{"OnClickOpen", this, &Me::OnClickOpen}, onClose_{"OnClickClose", this, &Me::OnClickClose},
        onOffline_{"OnClickDebugOffline", this, &Me::OnClickDebugOffline},
        onToken_{"OnClickTokenDelete", this, &Me::OnClickTokenDelete},
        onCache_{"OnClickCacheClear", this, &Me::OnClickCacheClear},
        onList_{"OnClickDebugLogin", this, &Me::AskForAccounts},
        onStart_{"OnClickDebugLoginAccountStart", this, &Me::OnClickDebugLoginAccountStart},
        onDelete_{"OnClickDebugLoginAccountDelete", this, &Me::OnClickDebugLoginAccountDelete},
        onCreate_{"OnClickCreateDebugAccount", this, &Me::OnClickCreateDebugAccount};
    std::vector<Account> accounts_;
    std::optional<std::uint32_t> result_;  // of the last question
    bool isListOld_ = false;
    CommunicationWaiting::Hold asking_;
};
