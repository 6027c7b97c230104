#pragma once
#include "engine/DateTime.h"
#include "models/Model.h"
#include "protocol/worldserver_information_struct.h"

namespace Norwend::Zoz {
struct WorldConnectionInfo;
}

namespace Norwend::Models {

// Who the player is towards the game servers, the road from the title to the field, and the changes from one server to
// the next. There is one connection at a time: the current server names the next address, closes, and the next one
// greets.
class AccountModel : public Model<AccountModel> {
public:
    AccountModel();

    bool IsInReview = false;  // this version is with the store's reviewers
    std::string DisplayId;
    bool IsTermOfServiceAgreed = false;
    bool IsOrisonSiteConnected = false;  // the account is known to the companion site
    int ConnectionWaitTime = 0;          // seconds before each further connection
    Event<> OnLoginStart, OnLoginCancel;
    Event<AccountModel&> OnChange;
    Event<const std::string&> OnChangeZodoDeepZodoRestoreToken;  // a link has brought a token that restores an account

    // 0 before one is chosen; kept on the device.
    std::uint32_t SelectedWorldId() const;
    void SetSelectedWorldId(std::uint32_t worldId);
    const std::string& ZodoDeepZodoRestoreToken() const { return restoreToken_; }
    void SetZodoDeepZodoRestoreToken(const std::string& token);

    // ---- From the title to the field
    // Starts nothing while one is under way. Developers name the token of a test account that the login server keeps.
    void Login(const std::string& testAccount = "");
    std::string TestAccount;  // of the login under way
    void LoginCancel();
    bool IsLoggingIn() const { return loginRoutine_.IsRunning(); }
    void RequestFieldSceneReady();  // from the field, once it is there
    void NoteArrival();             // from there, too: he has seen the game, and is no newcomer at the next start
    Routine OpenInformation();      // the page with the news, until it is closed
    void ResetInitializeDataSyncTime() { initializeDataRequestTime_ = {}; }
    // The account's first character. The server leads on to the field then.
    void CreateAvatar(const std::string& name, std::uint32_t species, const std::vector<std::uint64_t>& avatar);
    bool HasSession() { return !sessionToken_.empty(); }
    void ForgetPlayer();  // the next login is another account's

    // ---- What the gate server tells of versions
    void VersionCheck(const Callback<>& onComplete, const Callback<>& onVersionError,
                      const Callback<const std::string&>& onOtherError);
    void InReviewCheck(const Callback<>& onComplete, const Callback<const std::string&>& onError);
    static void OpenDownloadSite();
    static void RequestInitializeData();  // of the area: its server leads the player there

    // ---- One question to a world's login server, outside of a login. `request` sends it and returns true; the answer
    // is heard by whoever waits for it. `onEnd` tells whether it came in time.
    using Question = Func<void, SenderClient&>;
    void InstantBalancerRequest(Shared<const Zoz::WorldConnectionInfo> target, const Question& request,
                                const Func<bool>& isAnswered, const Callback<bool>& onEnd);
    // A restored account has an order of worlds of its own, which any login server tells.
    void RestoreWorldOrder(const Callback<bool>& onEnd);
    bool IsAskingOnce() const { return isAskingOnce_; }  // that its connection ends concerns nobody else

    void Reset() override;
    void Refresh() override { OnChange.Raise(*this); }
    bool IsResetOnDelete() const override { return false; }

private:
    static constexpr int kProtocolMajor = 5, kProtocolMinor = 5;
    static constexpr int kPayPlatform = 2;  // as the servers number the store
    using WorldRecord = Network::mission_protocol::worldserver_information_struct;

    // What the servers say.
    void OnLoginServerGreeting(std::uint32_t major, std::uint32_t minor);
    void OnUserToken(std::uint32_t result, bool isNew, bool isGloballyNew, bool isSiteConnected, bool isAgreed,
                     const std::string& token, const std::string& displayId);
    void OnLoginAnswer(std::uint32_t result, const std::string& host, std::int32_t port, const std::string& userToken,
                       const std::string& accessToken);
    void OnAreaServerGreeting(std::uint32_t major, std::uint32_t minor);
    void OnBattleServerGreeting(std::uint32_t major, std::uint32_t minor);
    void OnNorwendBattleServerGreeting(std::uint32_t major, std::uint32_t minor);
    void OnNorwendBattleAddress(const std::string& userToken, const std::string& accessToken, const std::string& host,
                                std::int32_t port, const WorldRecord& world, const std::string& option);
    void OnNorwendBattleRefusal(std::uint32_t result, const std::string& userToken, const std::string& accessToken,
                                std::uint32_t payPlatform, const WorldRecord& world);
    void OnReconnectAddress(const std::string& userToken, const std::string& accessToken, const std::string& host,
                            std::int32_t port);
    void OnReconnectAddressWithOption(const std::string& userToken, const std::string& accessToken,
                                      const std::string& host, std::int32_t port, const WorldRecord& world,
                                      std::uint32_t targetAccount);
    void OnPlayersTurn() { nextWord_.Stop(); }    // the server waits for him
    void OnMatchPrepared() { nextWord_.Stop(); }  // and here for an opponent
    void OnReady(std::uint32_t result);
    void OnWorldOrder(const std::vector<Network::mission_protocol::worldlist_order_struct>& order);
    void OnRefusal(std::uint32_t result);

    // The login, step by step.
    Routine LoginProcess();
    Routine SignIn();
    void BeginAnew();
    Routine AwaitServer(Func<bool> isThere);
    void ExpectNextWord();
    Routine AgreeToTerms();
    Routine ConnectAndAuth(std::string host, int port, bool isChange);
    Routine InitializeData();
    Routine AskOnce(Shared<const Zoz::WorldConnectionInfo> target, Question request, Func<bool> isAnswered,
                    Callback<bool> onEnd);

    bool IsAcceptedVersion(std::uint32_t major, std::uint32_t minor);
    void ChangeServer(const std::string& accessToken, const std::string& host, int port);
    void WatchConnection();
    Routine AwaitEndOfConnection();
    void OnDisconnected(const std::string& reason);
    void GiveUp();

    std::string sessionToken_, accessToken_, restoreToken_;
    std::string newcomer_;  // the DisplayId of whoever hadn't seen the field yet when the program began
    std::string nextHost_;
    int nextPort_ = 0;
    WorldRecord worldInfo_;
    std::uint32_t targetAccountId_ = 0;
    std::string norwendBattleOption_;
    bool isLoginReady_ = false;  // the current server has greeted with a version that fits
    bool isOrderKnown_ = false;  // of the restored account's worlds
    bool isAskingOnce_ = false;  // a version that doesn't fit is then no dialog
    enum class Answer { None, Yes, No } signedIn_{}, agreed_{};
    bool isRevoked_ = false;  // the account has moved to another device
    DateTime initializeDataRequestTime_, connectionWaitUntil_;
    RoutineHandle loginRoutine_, leaveRoutine_, initializeRoutine_;
    RoutineHandle nextWord_;  // of the server, on the way into an area
};

}  // namespace Norwend::Models
