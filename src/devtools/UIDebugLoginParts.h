#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "core/settings/SerializableDictionary.h"
#include "models/login/AccountModel.h"
#include "protocol/debug_account_struct.h"
#include "ui/windows/CommunicationWaiting.h"

class InputField;
class Label;
class UIDebugList;

// At the title, for developers alone: the login itself, the way into the field without a server, and the test accounts
// that a login server keeps for them. Those that were used last come first, and are listed before anybody has asked.
// Tokens are never shown, only whether the device has one.
class UIDebugLoginParts : public NorwendBehaviour {
private:
    using Account = Norwend::Network::mission_protocol::debug_account_struct;
    using Question = Norwend::Models::AccountModel::Question;
    using Names = SerializableDictionary<std::uint32_t, std::string>;
    void OnWake() override;
    void OnShown() override;
    void OnClickOpen();
    void ShowToken();
    void OnClickClose();
    void OnClickLogin();
    void ShowAccounts();
    void AddHistory(const Account& account);
    void OnClickDebugOffline();
    void OnClickTokenDelete();
    void OnClickCacheClear();

    void OnClickDebugLoginAccountStart();
    bool LogIn(std::uint64_t accountId);
    void OnClickDebugLoginAccountDelete();
    void OnClickCreateDebugAccount();
    void Create();
    void AskForAccounts();
    void Ask(const Question& question);
    void OnAccounts(std::uint32_t result, const std::vector<Account>& accounts);
    void OnChanged(std::uint32_t result);
    void OnCreated(std::uint32_t result, const std::string&) { OnChanged(result); }

    Bound<SceneObject> OpenButton{"OnClickOpen"}, panelRoot{"panelRoot"}, newGameButton{"OnClickNewGame"},
        continueButton{"OnClickContinue"}, tokenDeleteButton{"OnClickTokenDelete"};
    Bound<Label> tokenLabel{"tokenLabel"};
    Bound<UIDebugList> accountList{"accountList"};
    Bound<InputField> memoInput{"memoInput"};
    using Me = UIDebugLoginParts;
    Handler onOpen_{"OnClickOpen", this, &Me::OnClickOpen}, onClose_{"OnClickClose", this, &Me::OnClickClose},
        onNewGame_{"OnClickNewGame", this, &Me::OnClickLogin}, onContinue_{"OnClickContinue", this, &Me::OnClickLogin},
        onOffline_{"OnClickDebugOffline", this, &Me::OnClickDebugOffline},
        onToken_{"OnClickTokenDelete", this, &Me::OnClickTokenDelete},
        onCache_{"OnClickCacheClear", this, &Me::OnClickCacheClear},
        onList_{"OnClickDebugLogin", this, &Me::AskForAccounts},
        onStart_{"OnClickDebugLoginAccountStart", this, &Me::OnClickDebugLoginAccountStart},
        onDelete_{"OnClickDebugLoginAccountDelete", this, &Me::OnClickDebugLoginAccountDelete},
        onCreate_{"OnClickCreateDebugAccount", this, &Me::OnClickCreateDebugAccount};
    std::vector<Account> accounts_;        // as the server has told
    Names recent_;                         // the last ones, the newest first
    std::optional<std::uint64_t> chosen_;  // who plays as soon as the server has told
    std::optional<std::uint32_t> result_;  // of the last question
    bool isTold_ = false, isListOld_ = false;
    CommunicationWaiting::Hold asking_;
};
