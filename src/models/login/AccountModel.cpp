/*
 * Leads the player from the title through the login server to the field, and later from one server
 * to the next. LoginProcess runs the first part as one routine that waits for flags which the
 * handlers of the answers set. After that the servers set the pace: greetings are answered with
 * the session and access tokens, and a new address goes to ChangeServer, which leaves the old
 * connection so that OnDisconnected can make the next. Meanwhile nextWord_ watches for a server
 * that falls silent. While isAskingOnce_ is set, a short side question uses the same connection
 * without these reactions.
 */
#include "AccountModel.h"

#include <nlohmann/json.hpp>

#include "account/ZodoAuth.h"
#include "app/GameMainObject.h"
#include "app/LoginDialogs.h"
#include "app/NorwendSceneManager.h"
#include "core/LogReport.h"
#include "core/ServerTime.h"
#include "core/settings/Config.h"
#include "core/settings/Deployment.h"
#include "core/settings/FieldCompany.h"
#include "core/settings/MyPlayerPrefs.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "engine/WallClock.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Norwend.h"
#include "models/AttributionHandler.h"
#include "models/achievement/AchievementModel.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/AssetDownloadModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/login/WorldListModel.h"
#include "models/map/ChannelModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/ResultNames.h"
#include "protocol/SenderClient.h"
#include "protocol/worldlist_order_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/Patience.h"

namespace Norwend::Models {

using namespace Zoz;

// Only the presence of this key counts, not its value. OnUserToken sets it for a new account and
// NoteArrival removes it.
static constexpr const char* kIsNewcomer = "Config.IsNewcomer";

AccountModel::AccountModel() {
    On(&DispatcherClient::L2C_balanceserver_connected, &AccountModel::OnLoginServerGreeting);
    On(&DispatcherClient::L2C_response_create_user_token, &AccountModel::OnUserToken);
    On(&DispatcherClient::L2C_response_login, &AccountModel::OnLoginAnswer);
    On(&DispatcherClient::L2C_response_redume_first_worldlist_order, &AccountModel::OnWorldOrder);
    On(&DispatcherClient::A2C_areaserver_connected, &AccountModel::OnAreaServerGreeting);
    On(&DispatcherClient::B2C_battleserver_connected, &AccountModel::OnBattleServerGreeting);
    On(&DispatcherClient::B2C_colosseum_initialize_prepare, &AccountModel::OnMatchPrepared);
    On(&DispatcherClient::T2C_tpsserver_connected, &AccountModel::OnNorwendBattleServerGreeting);
    On(&DispatcherClient::reconnect_tpsserver, &AccountModel::OnNorwendBattleAddress);
    On(&DispatcherClient::T2C_response_ready, &AccountModel::OnNorwendBattleRefusal);
    On(&DispatcherClient::response_ready, &AccountModel::OnReady);
    On(&DispatcherClient::L2C_request_setting_avatar, &AccountModel::OnPlayersTurn);
    On(&DispatcherClient::A2C_response_create_avatar, &AccountModel::OnPlayersTurn);
    On(&DispatcherClient::A2C_reconnect_address, &AccountModel::OnReconnectAddress);
    On(&DispatcherClient::A2C_reconnect_address_with_option, &AccountModel::OnReconnectAddressWithOption);
}

void AccountModel::Reset() {
    // The session token isn't touched here; LoginProcess empties it before it asks for a new one,
    // and ForgetPlayer drops it as well.
    nextHost_.clear();
    nextPort_ = 0;
    accessToken_.clear();
    ResetInitializeDataSyncTime();
}

static std::string SelectedWorldKey() {
    // The name of the connection is part of the key, so each access point remembers its own world.
    return "SelectedWorldId" + AccessPoint::Current().ConnectionName;
}
std::uint32_t AccountModel::SelectedWorldId() const {
    // 0 means that no world is chosen. A negative stored number becomes 0 too, instead of turning
    // into a huge id in the cast.
    return static_cast<std::uint32_t>(std::max(0, MyPlayerPrefs::GetInt(SelectedWorldKey(), 0)));
}
void AccountModel::SetSelectedWorldId(std::uint32_t worldId) {
    if (worldId)
        MyPlayerPrefs::SetInt(SelectedWorldKey(), static_cast<int>(worldId));
    else
        MyPlayerPrefs::DeleteKey(SelectedWorldKey());
}

void AccountModel::SetZodoDeepZodoRestoreToken(const std::string& token) {
    restoreToken_ = token;
    OnChangeZodoDeepZodoRestoreToken.Raise(token);
}

// ---- From the title to the field

void AccountModel::Login(const std::string& testAccount) {
    if (IsLoggingIn())
        return;
    TestAccount = testAccount;
    // LoginProcess waits for this flag. Left over from an earlier greeting, it would let the login
    // go on before the new server has spoken.
    isLoginReady_ = false;
    loginRoutine_ = GameMainObject::StartRoutineFromOutside(LoginProcess());
}

void AccountModel::LoginCancel() {
    loginRoutine_.Stop();
    // Disconnects only from a login server that has greeted; AwaitServer itself cuts off one that
    // hasn't.
    if (std::exchange(isLoginReady_, false))
        NetworkManager::GetInstance()->DisconnectServer();
    TestAccount.clear();
    OnLoginCancel.Raise();
    LoginDialogs::CloseDownload();
}

void AccountModel::ForgetPlayer() {
    SetSelectedWorldId(0);
    sessionToken_.clear();
    WorldListModel::Get().ClearFixSortInfo();
    Zoz::NorwendFacilityTalkTableHelper::ClearTalkFlagData();
}

void AccountModel::GiveUp() {
    GameMainObject::GoToTitle();
    LoginCancel();  // last: it may end the routine that gives up
}

Routine AccountModel::LoginProcess() {
    OnLoginStart.Raise();
    CommunicationWaiting::Hold connecting;
    connecting.Begin();
    co_await SignIn();
    // Asked before the general failure, because a revoked device may come without a session as
    // well, and the plain error message would then replace the offer to begin anew.
    if (isRevoked_) {
        CommonDialogManager::Open_YesNo(StringTableHelper::Get("DIC_ERROR_DEVICE_REVOKED"),
                                        Callback<>(this, &AccountModel::BeginAnew), {}, true);
        LoginCancel();
        co_return;
    }
    if (signedIn_ != Answer::Yes) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_COMMUNICATION"), {}, true);
        GiveUp();
        co_return;
    }
    const std::string host = GameMainObject::ActionSvHost();
    co_await ConnectAndAuth(host, GameMainObject::ActionSvPort(), false);
    // OnLoginServerGreeting raises the flag once the version is accepted.
    const Func<bool> hasGreeted(this, [this] { return isLoginReady_; });
    co_await AwaitServer(hasGreeted);
    // An old token must not pass for the answer that is awaited below.
    sessionToken_.clear();
    LogReport::Info("C2L_request_create_user_token");
    const auto& world = AccessPoint::Current().world;
    // False also when no world is chosen.
    const bool isFull = world && world->Status == WorldStatusType::Full;
    Send([&](SenderClient& sender) {
        // A test account takes the place of the real session: "abc" is sent as "DEBUG_abc".
        sender.C2L_request_create_user_token(
            TestAccount.empty() ? QuorveZodo::ZodoAuth::GetZodoSessionToken() : "DEBUG_" + TestAccount, isFull);
    });
    const Func<bool> hasAnswered(this, &AccountModel::HasSession);
    co_await AwaitServer(hasAnswered);
    connecting.End();
    // A version in review skips the terms here, and further down the benchmark, the announcement
    // and the news.
    if (!IsInReview) {
        co_await AgreeToTerms();
        if (agreed_ != Answer::Yes) {
            GiveUp();
            co_return;
        }
    }
    // newcomer_ holds the id for which the mark was found. Comparing it with the present id keeps
    // an earlier login with another account from making this one a newcomer.
    const bool isNewcomer = !IsInReview && !newcomer_.empty() && DisplayId == newcomer_;
    if (isNewcomer && LoginDialogs::LetNewcomersPlay()) {
        LoginDialogs::ChooseGraphics();
    } else {
        if (!IsInReview) {
            co_await LoginDialogs::OfferBenchmark();
            // A benchmark that has begun ends this routine, so the login doesn't go on to the
            // field behind it.
            if (LoginDialogs::IsBenchmarkRunning())
                co_return;
            if (!IsOrisonSiteConnected)
                co_await LoginDialogs::ShowInheritAnnouncement();
            co_await LoginDialogs::ShowUnreadNews();
        }
        co_await LoginDialogs::SetUpGraphics();
    }
    GameConfig& config = Config::GetGameConfig();
    // The two settings don't stand together: when both are on, CreateFieldNorwend stays and
    // CreateFieldServant goes to 0.
    if (config.CreateFieldNorwend.value() && config.CreateFieldServant.value() != 0)
        config.CreateFieldServant.SetValue(0);
    FieldCompany::CompleteSettings();
    UserInfoModel::Get().OnLogined();
    AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::Login);
    co_await AssetDownloadModel::Get().DownloadAssetProcess(AssetDownloadModel::PlayMode::LoginSequence);
    GameMainObject::GetInstance()->OfflineInit.reset();
    GameMainObject::GoToField();
}

// A server that takes everything and says nothing doesn't keep the player waiting: the login ends here.
Routine AccountModel::AwaitServer(Func<bool> isThere) {
    Patience patience(30);
    co_await Until([&] { return isThere() || patience.IsOver(); });
    // Asked again, because the wait ends for either reason: an answer that comes just as patience
    // runs out still counts.
    if (isThere())
        co_return;
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_SV_CONNECTION"), {}, true);
    NetworkManager::GetInstance()->DisconnectServer();  // also from one that has never greeted
    GiveUp();
    // Holds back LoginProcess, which would otherwise go on as if the server had answered.
    co_await NextFrame();  // which never comes
}

// The same on the way into an area, where the servers lead from one step to the next.
void AccountModel::ExpectNextWord() {
    // The watch ends well when the data phase has been reached, and also when there is no sender
    // left, since a lost connection is OnDisconnected's business.
    const Func<bool> isOver(
        this, [] { return NetworkManager::GetInstance()->IsInitialized() || !NetworkManager::ExistSender(); });
    // Each call replaces the watch before it, so every step gets the full thirty seconds anew.
    nextWord_.Stop();
    nextWord_ = GameMainObject::StartRoutineFromOutside(AwaitServer(isOver));
}

Routine AccountModel::SignIn() {
    isRevoked_ = false;
    // None means undecided and is what the wait below looks for. A session token that is still
    // there spares the sign-in.
    signedIn_ = QuorveZodo::ZodoAuth::GetZodoSessionToken().empty() ? Answer::None : Answer::Yes;
    if (signedIn_ == Answer::Yes)
        co_return;
    const QuorveZodo::ZodoAuth::LoginToZodoServerCallback onResult(
        this, [this](const QuorveZodo::ZodoLoginResult& result, const std::string& sessionToken) {
            // Settled along with signedIn_, whose change ends the wait, so LoginProcess finds both
            // answers ready.
            isRevoked_ = result.Code() == QuorveZodo::ZodoLoginResultCode::DeviceRevoked;
            signedIn_ = sessionToken.empty() ? Answer::No : Answer::Yes;
        });
    QuorveZodo::ZodoAuth::LoginToZodoServer(onResult);
    co_await Until([&] { return signedIn_ != Answer::None; });
}

// The player's account lives on another device now.
void AccountModel::BeginAnew() {
    // Cleared before the login starts, so that the new sign-in doesn't use the revoked token.
    QuorveZodo::ZodoAuth::ClearZodoDeviceToken();
    Login();
}

Routine AccountModel::AgreeToTerms() {
    agreed_ = IsTermOfServiceAgreed ? Answer::Yes : Answer::None;
    if (agreed_ == Answer::Yes)
        co_return;
    const Callback<bool> onAnswer(this, [this](bool isAgreed) { agreed_ = isAgreed ? Answer::Yes : Answer::No; });
    LoginDialogs::ShowTerms(onAnswer);
    co_await Until([&] { return agreed_ != Answer::None; });
    // A refusal isn't sent to the server; LoginProcess sees it in agreed_ and gives up.
    if (agreed_ != Answer::Yes)
        co_return;
    LogReport::Info("C2L_request_agree_to_terms");
    // Needs the session token, so the terms can only come after OnUserToken.
    Send([this](SenderClient& sender) { sender.C2L_request_agree_to_terms(sessionToken_); });
    Config::GetGameConfig().IsBenchmarkExcute.SetValue(GameSettingsHelper::BenchmarkEnabled());
}

Routine AccountModel::OpenInformation() {
    co_await LoginDialogs::ShowNews();
}

// The old connection has to be gone first.
Routine AccountModel::ConnectAndAuth(std::string host, int port, bool isChange) {
    const auto network = NetworkManager::GetInstance();
    WatchConnection();
    co_await Until([&] { return !network->IsConnect(); });
    if (isChange)
        if (const auto scenes = NorwendSceneManager::GetInstance())
            co_await scenes->FadeAndPlayLoading(std::nullopt, true);
    // OnDisconnected sets this time when ConnectionWaitTime is above 0. Otherwise it lies in the
    // past and the wait is over at once.
    co_await Until([&] { return WallClock::UtcNow() >= connectionWaitUntil_; });
    // The host is the routine's own copy, because the routine can outlive the call that started
    // it.
    network->ConnectServer(host, port);
    // The first login needs no watch from here, since LoginProcess itself waits for the greeting.
    if (isChange)
        ExpectNextWord();
}

void AccountModel::OnUserToken(std::uint32_t result, bool isNew, bool isGloballyNew, bool isSiteConnected,
                               bool isAgreed, const std::string& token, const std::string& displayId) {
    LogReport::Info("OnRecvL2CResponceCreateUserToken(" + std::to_string(result) + "," +
                    (isSiteConnected ? "True" : "False") + ")");
    if (NetworkManager::IsError(result)) {
        CommonDialogTemplate::OpenSvResultErrorDialog(result, Callback<std::uint32_t>(this, [](std::uint32_t) {}));
        QuorveZodo::ZodoAuth::ClearZodoSessionToken();  // it may have expired: the next try signs in anew
        // Stops LoginProcess, which is still waiting for the token that won't come.
        LoginCancel();
        return;
    }
    GameConfig& config = Config::GetGameConfig();
    isNew ? config.OnNewAccountRegistered() : config.InitObjectSettings();
    if (isGloballyNew) {
        LogReport::Info("C2L_request_backup_first_worldlist_order");
        const auto order = WorldListModel::Get().ExportWorldListOrder();
        // Sends the token from the answer, because sessionToken_ is only set further down.
        Send([&](SenderClient& sender) { sender.C2L_request_backup_first_worldlist_order(token, order); });
    }
    // LoginProcess goes on once there is a session and then reads the id, newcomer_ and the state
    // of the terms, which this handler sets as well.
    sessionToken_ = token;
    DisplayId = displayId;
    NorwendPlayerPrefs::SetDisplayId(displayId);
    if (isNew)
        NorwendPlayerPrefs::SetInt(kIsNewcomer, 1);
    if (NorwendPlayerPrefs::HasKey(kIsNewcomer))  // he may have left on his way
        newcomer_ = displayId;
    IsTermOfServiceAgreed = isAgreed;
    IsOrisonSiteConnected = isSiteConnected;
    config.ChangeNewSaveData();
}

void AccountModel::NoteArrival() {
    // Without the mark, OnUserToken no longer takes an existing account for a newcomer.
    if (NorwendPlayerPrefs::HasKey(kIsNewcomer))
        NorwendPlayerPrefs::DeleteKey(kIsNewcomer);
}

void AccountModel::RequestFieldSceneReady() {
    NetworkManager::GetInstance()->SetIsInitialized(false);  // what was there belongs to an older connection
    LogReport::Info("C2L_request_login");
    Send([this](SenderClient& sender) {
        sender.C2L_request_login(sessionToken_, Device::Now().model, Device::Now().system, kPayPlatform);
    });
    // Works because the flag was lowered above: if it were still raised, the watch would end at
    // once.
    ExpectNextWord();
}

void AccountModel::CreateAvatar(const std::string& name, std::uint32_t species,
                                const std::vector<std::uint64_t>& avatar) {
    // What was loaded before doesn't belong to the new avatar, so the full set has to be asked for
    // again.
    ResetInitializeDataSyncTime();
    LogReport::Info("C2L_request_create_avatar");
    Send([&](SenderClient& sender) { sender.C2L_request_create_avatar(sessionToken_, name, species, avatar); });
    ExpectNextWord();
}

// ---- What each new server is asked for

static void AskForEverything() {
    ItemInventoryModel::Get().InitializeData();
    QuestModel::Get().InitializeData();
    BattleFormationModel::GetBattleFormationModel().Initialize();
    UserFlagModel::Get().InitializeData();
    AchievementModel::Get().InitializeData();
    HonorTitleModel::Get().InitializeData();
    WarpPointModel::Get().InitializeData();
    ChannelModel::Get().InitializeData();
    // The library's manager may be absent, unlike the models above, which are used without a test.
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->InitializeCharacterLibrary();
}

void AccountModel::OnReady(std::uint32_t result) {
    LogReport::Info(" <= resuponse_ready(" + std::to_string(result) + ")");
    // Stopped on both paths: a second answer replaces the run of the first, and a refusal leaves
    // none behind.
    initializeRoutine_.Stop();
    if (NetworkManager::IsError(result)) {
        OnRefusal(result);
        return;
    }
    initializeRoutine_ = GameMainObject::StartRoutineFromOutside(InitializeData());
    ExpectNextWord();
}

// It ends the connection here, which leads to the title: nothing that the server still says or does covers what the
// player reads.
void AccountModel::OnRefusal(std::uint32_t result) {
    NetworkManager::GetInstance()->DisconnectServer();
    CommonDialogTemplate::OpenSvResultErrorDialog(result, Callback<std::uint32_t>(this, [](std::uint32_t) {}));
}

Routine AccountModel::InitializeData() {
    const auto network = NetworkManager::GetInstance();
    network->ServerTime()->RequestSendPing({});
    // A lost connection ends the wait too, since the time would then never arrive.
    co_await Until([&] { return network->ServerTime()->HasInitialized() || !NetworkManager::ExistSender(); });
    if (!network->ServerTime()->HasInitialized())
        co_return;  // the next server will say for itself that it is ready
    // The full set is asked for again only after the interval from the settings. With 10 minutes
    // and a request at 12:00, a change of area at 12:05 skips this block, one at 12:11 doesn't.
    // RequestInitializeData below is sent either way.
    if (initializeDataRequestTime_ < WallClock::UtcNow()) {
        AskForEverything();
        co_await Seconds(0.5f);
        // Noted only after the pause: a run that is stopped during it, by a change of server for
        // example, leaves the time as it was, and the next server is asked for everything.
        initializeDataRequestTime_ =
            WallClock::UtcNow().AddSeconds(60 * GameSettingsHelper::InisializeDataSyncMinutes());
    }
    LogReport::Info("C2A_request_initialize_data");
    // This is what ends the watch that ExpectNextWord has set.
    network->SetIsInitialized(true);
    RequestInitializeData();
}
void AccountModel::RequestInitializeData() {
    Send([](SenderClient& sender) {
        sender.C2A_request_initialize_data(0);
        sender.C2A_request_guild_item_request_history(0);
    });
}

// ---- Greetings

bool AccountModel::IsAcceptedVersion(std::uint32_t major, std::uint32_t minor) {
    if (major == kProtocolMajor && minor == kProtocolMinor)
        return true;
    // A side question gets no dialog. The flag for the greeting stays down, so AskOnce runs out of
    // patience and closes the connection itself.
    if (isAskingOnce_)
        return false;
    NetworkManager::GetInstance()->DisconnectServer();  // which leads to the title
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_VERSION_MISMATCH"), {}, true);
    return false;
}

void AccountModel::OnLoginServerGreeting(std::uint32_t major, std::uint32_t minor) {
    LogReport::Info(" <=  OnRecvL2CBalanceServerConnected");
    if (IsAcceptedVersion(major, minor))
        isLoginReady_ = true;
}

void AccountModel::OnAreaServerGreeting(std::uint32_t major, std::uint32_t minor) {
    LogReport::Info("OnRecvA2CAreaServerConnected");
    if (!IsAcceptedVersion(major, minor))
        return;
    LogReport::Info("request_ready");
    // The access token is the one that came with this server's address in ChangeServer.
    Send([this](SenderClient& sender) { sender.request_ready(sessionToken_, accessToken_, kPayPlatform); });
    ExpectNextWord();
}

void AccountModel::OnBattleServerGreeting(std::uint32_t major, std::uint32_t minor) {
    LogReport::Info("OnRecvB2CBattleServerConnected");
    if (!IsAcceptedVersion(major, minor))
        return;
    LogReport::Info("request_ready");
    Send([this](SenderClient& sender) {
        // World and target account were kept by OnReconnectAddressWithOption, before the
        // connection to this server was made.
        sender.request_ready_with_option(sessionToken_, accessToken_, kPayPlatform, worldInfo_, targetAccountId_);
    });
    ExpectNextWord();
}

void AccountModel::OnNorwendBattleServerGreeting(std::uint32_t major, std::uint32_t minor) {
    if (!IsAcceptedVersion(major, minor))
        return;
    Send([this](SenderClient& sender) {
        sender.C2T_request_ready(sessionToken_, accessToken_, kPayPlatform, worldInfo_, norwendBattleOption_);
    });
    if (const auto scenes = NorwendSceneManager::GetInstance()) {
        scenes->SetLoadingProgress(1, true);
        scenes->StopLoading();
    }
    isLoginReady_ = true;
    // IsInitialized isn't raised on this path, so without the stop the watch would run out after
    // thirty seconds and send the player to the title.
    nextWord_.Stop();
}

// ---- From one server to the next

void AccountModel::OnLoginAnswer(std::uint32_t result, const std::string& host, std::int32_t port,
                                 const std::string& userToken, const std::string& accessToken) {
    LogReport::Info("OnRecvL2ResponceLogin(" + std::to_string(result) + "," + host + "," + std::to_string(port) + ")");
    if (NetworkManager::IsError(result)) {
        OnRefusal(result);
        return;
    }
    // A login that is accepted marks the chosen world as one where the player has an avatar.
    if (const auto& world = AccessPoint::Current().world)
        world->SetIsExistAvatar(true);
    // The answer to a login holds the same things as a new address, only in another order, so the
    // usual change of server takes over.
    OnReconnectAddress(userToken, accessToken, host, port);
    // Fades out only when no loading screen covers the change already.
    if (const auto scenes = NorwendSceneManager::GetInstance(); !scenes || !scenes->IsLoading())
        FadeManager::FadeOut();
}

void AccountModel::OnReconnectAddress(const std::string& /*userToken*/, const std::string& accessToken,
                                      const std::string& host, std::int32_t port) {
    LogReport::Info(" <= L2C_reconnect_address(" + host + "," + std::to_string(port) + ")");
    ChangeServer(accessToken, host, port);
}

void AccountModel::OnReconnectAddressWithOption(const std::string& /*userToken*/, const std::string& accessToken,
                                                const std::string& host, std::int32_t port, const WorldRecord& world,
                                                std::uint32_t targetAccount) {
    LogReport::Info(" <= L2C_reconnect_address_with_option(" + host + "," + std::to_string(port) + ")");
    // Kept before the change begins, because the next server's greeting is answered with both.
    worldInfo_ = world;
    targetAccountId_ = targetAccount;
    ChangeServer(accessToken, host, port);
}

void AccountModel::OnNorwendBattleAddress(const std::string& /*userToken*/, const std::string& accessToken,
                                          const std::string& host, std::int32_t port, const WorldRecord& world,
                                          const std::string& option) {
    // Used in OnNorwendBattleServerGreeting, once the new connection stands.
    worldInfo_ = world;
    norwendBattleOption_ = option;
    ChangeServer(accessToken, host, port);
}

// Every such answer is a refusal; the player goes back to where the battle was joined.
void AccountModel::OnNorwendBattleRefusal(std::uint32_t result, const std::string& /*userToken*/,
                                          const std::string& accessToken, std::uint32_t payPlatform,
                                          const WorldRecord& world) {
    CommunicationWaiting::CloseWnd();
    LogReport::Error("T2C_response_ready_Error " + Network::mission_protocol::ResultName(result));
    LogReport::Error(" payplatform " + std::to_string(payPlatform));
    const std::string text =
        NorwendBattleModel::GetBattleJoinErrorText(result, NorwendBattleModel::CurrentConnectionRequestType);
    // Copies the token and the world, because the player closes the dialog long after this handler
    // has returned.
    const Callback<> goBack(
        this, [=, this] { OnReconnectAddress({}, accessToken, world.ipaddress, static_cast<int>(world.port)); });
    CommonDialogManager::OpenOk(text, CommonDialogManager::InAnyCase(goBack), true);
}

// An address that arrives during a change is the newer one: only one connection is made, and to that.
void AccountModel::ChangeServer(const std::string& accessToken, const std::string& host, int port) {
    // Written even while a change is under way, because OnDisconnected reads host and port only
    // when the old connection has ended. If A arrives and then B while the player is still
    // leaving, only B is connected to.
    accessToken_ = accessToken;
    nextHost_ = host;
    nextPort_ = port;
    initializeRoutine_.Stop();  // what it asks for is the next server's
    nextWord_.Stop();
    const auto network = NetworkManager::GetInstance();
    if (network->IsChangingConnection()) {
        LogReport::Error("Already changing connection!");
        return;
    }
    WatchConnection();
    // Stays up until OnDisconnected lowers it; until then further calls return early after storing
    // their address.
    network->SetIsChangingConnection(true);
    network->SetIsInitialized(false);
    Send([](SenderClient& sender) { sender.request_disconnect(0); });
    LogReport::Info(" => request_disconnect");
    // Steps in only if the server doesn't hang up, since OnDisconnected stops this routine.
    leaveRoutine_ = GameMainObject::StartRoutineFromOutside(AwaitEndOfConnection());
}

// It is the server that ends the connection. One that doesn't must not keep the player from the next.
Routine AccountModel::AwaitEndOfConnection() {
    co_await RealSeconds(10);
    NetworkManager::GetInstance()->DisconnectServer();
}

void AccountModel::WatchConnection() {
    auto& onDisconnected = NetworkManager::GetInstance()->OnDisconnectedActionServer;
    onDisconnected.Add(this, &AccountModel::OnDisconnected);
}

void AccountModel::OnDisconnected(const std::string& reason) {
    // AskOnce ends its own connection; reacting to that would throw the player back to the title.
    if (isAskingOnce_)
        return;
    // They belong to the connection that has just ended. leaveRoutine_ above all would otherwise
    // cut off the next one when its ten seconds are over.
    for (auto* routine : {&leaveRoutine_, &initializeRoutine_, &nextWord_})
        routine->Stop();
    // With a wait time of 3, ConnectAndAuth connects no earlier than three seconds from now.
    if (ConnectionWaitTime > 0)
        connectionWaitUntil_ = WallClock::UtcNow().AddSeconds(ConnectionWaitTime);
    NetworkManager::GetInstance()->SetIsChangingConnection(false);
    // Only a connection that ended for a change leads to the next server; any other end leads to
    // the title.
    if (reason == NetworkManager::DisconnectResultAtChange)
        GameMainObject::StartRoutineFromOutside(ConnectAndAuth(nextHost_, nextPort_, true));
    else
        GameMainObject::GoToTitle();
}

// ---- The gate server

void AccountModel::VersionCheck(const Callback<>& onComplete, const Callback<>& onVersionError,
                                const Callback<const std::string&>& onOtherError) {
    const Callback<const std::string&> onDocument(this, [=](const std::string& document) {
        std::optional<Version> demanded;
        // Broken JSON, a missing field or a wrong type all throw and end in onOtherError. The
        // callbacks are called outside the try, so that an exception of theirs isn't taken for a
        // bad document.
        try {
            const auto version = nlohmann::json::parse(document).at("master_version");
            demanded.emplace(version.at("major").get<int>(), version.at("minor").get<int>(),
                             version.at("revision").get<int>());
        } catch (const std::exception& error) {
            onOtherError(error.what());
            return;
        }
        (GameMainObject::Version().Check(*demanded) ? onComplete : onVersionError)();
    });
    GameMainObject::SimpleWebRequest(AccessPoint::Current().GateSvrUrlByPlatform() + "version.json", onDocument,
                                     onOtherError);
}

void AccountModel::InReviewCheck(const Callback<>& onComplete, const Callback<const std::string&>& onError) {
    // Starts from false, so a request that fails leaves the game out of review.
    IsInReview = false;
    const Callback<const std::string&> onDocument(this, [=, this](const std::string& document) {
        try {
            const auto parsed = nlohmann::json::parse(document);
            // One match is enough: with "1.2.0" and "1.3.0" in the list, an app that shows itself
            // as "1.3.0" is in review.
            for (const auto& version : parsed.at("versions"))
                IsInReview |= version.get<std::string>() == GameMainObject::Version().ToIndication();
        } catch (const std::exception& error) {
            onError(error.what());
            return;
        }
        onComplete();
    });
    GameMainObject::SimpleWebRequest(AccessPoint::Current().GateSvrUrlByPlatform() + "in_review_versions.json",
                                     onDocument, onError);
}

void AccountModel::OpenDownloadSite() {
    // Without a store in the deployment nothing opens.
    if (const auto& store = Deployment::Current().storeServer; !store.empty())
        Device::OpenUrl(store + "/details?id=" + AccessPoint::ApplicationId);
}

// ---- One question

void AccountModel::InstantBalancerRequest(Shared<const WorldConnectionInfo> target, const Question& request,
                                          const Func<bool>& isAnswered, const Callback<bool>& onEnd) {
    GameMainObject::StartRoutineFromOutside(AskOnce(std::move(target), request, isAnswered, onEnd));
}

Routine AccountModel::AskOnce(Shared<const WorldConnectionInfo> target, Question request, Func<bool> isAnswered,
                              Callback<bool> onEnd) {
    constexpr double kPatience = 5;
    const auto network = NetworkManager::GetInstance();
    // A connection that already stands is used and left alone; only one that is made here is
    // closed again below.
    const bool wasConnected = network->IsConnect();
    isAskingOnce_ = true;
    bool isReady = wasConnected;
    // With neither a connection nor a target nothing is sent, and onEnd hears false.
    if (!wasConnected && target) {
        co_await SignIn();
        if (signedIn_ == Answer::Yes) {
            isLoginReady_ = false;
            network->ConnectServer(target->LoginSvHost, target->LoginSvPort);
            // Until answers whether the condition was met in time, so a silent server costs five
            // seconds here and the question is skipped.
            isReady = co_await Until([&] { return isLoginReady_; }, kPatience);
        }
    }
    bool isGood = false;
    if (isReady) {
        Send([&](SenderClient& sender) { request(sender); });
        isGood = co_await Until([&] { return isAnswered(); }, kPatience);
    }
    if (!wasConnected) {
        network->DisconnectServer();
        isLoginReady_ = false;
        // isAskingOnce_ is still set during this pause, so OnDisconnected ignores the end of this
        // connection even if it hears of it late.
        co_await Seconds(0.1f);  // until all have heard
    }
    // Lowered before onEnd, so that whatever the caller starts there meets the usual reactions
    // again.
    isAskingOnce_ = false;
    onEnd(isGood);
}

void AccountModel::RestoreWorldOrder(const Callback<bool>& onEnd) {
    // An answer from an earlier request must not count for this one.
    isOrderKnown_ = false;
    const Question ask(this, [](SenderClient& sender) {
        sender.C2L_request_redume_first_worldlist_order(QuorveZodo::ZodoAuth::GetZodoSessionToken());
    });
    InstantBalancerRequest(WorldListModel::Get().GetRandomActiveWorldInfo(), ask,
                           Func<bool>(this, [this] { return isOrderKnown_; }), onEnd);
}
void AccountModel::OnWorldOrder(const std::vector<Network::mission_protocol::worldlist_order_struct>& order) {
    // AskOnce waits for this flag; the order is imported in the same handler, so onEnd finds it in
    // place.
    isOrderKnown_ = true;
    WorldListModel::Get().ImportWorldListOrder(order);
}

}  // namespace Norwend::Models
