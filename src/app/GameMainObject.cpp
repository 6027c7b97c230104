/*
 * Sets up the services of the client on the first frame and from then on steps them in a fixed
 * order: network, input, clock, then the listeners of NotifyUpdate and the saving of preferences.
 * Static methods reach the single instance that OnWake registers, and those that ask isValid first
 * do without it when there is none. A chosen world goes into the current access point, and its
 * login server becomes the host and port that ActionSvHost and ActionSvPort hand out. Documents
 * and routines of plain classes run as routines of this object too.
 */
#include "GameMainObject.h"

#include <fcntl.h>
#include <sys/file.h>

#include "app/CrashReporter.h"
#include "app/NetworkEvents.h"
#include "app/TitleScene.h"
#include "app/ZodoPurchaseListener.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundleUtil.h"
#include "core/assets/ResourcesManager.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WireReader.h"
#include "models/AttributionHandler.h"
#include "models/GameDateTimeManager.h"
#include "models/Listeners.h"
#include "models/PlayGamesService.h"
#include "models/login/AccountModel.h"
#include "models/login/AssetDownloadModel.h"
#include "sound/FocusMute.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/UIAndroidBackEventListener.h"

COMPONENT(Norwend::Zoz::GameMainObject);

namespace Norwend::Zoz {

const ClientVersion& GameMainObject::Version() {
    static const ClientVersion version(5, 5, 0, "0.1");
    return version;
}

// ---- Start

void GameMainObject::OnWake() {
    SetInstance(this);
    GetObject().SetPersistent();
    AssetBundles::AssetBundleUtil::ChangeCurrentVariant(PlatformConfigs::CurrentServiceRegionCode());
}

void GameMainObject::OnFirstFrame() {
    GlobalSetUp();
}

void GameMainObject::LoadDefaultTexts() {
    const auto table = ResourceStore::Instance()->LoadResource<TextAsset>(GlobalConstants::STRING_TABLE_PATH);
    if (!table)
        return;
    // Only a FileError ends here, so a damaged table doesn't stop the start; other exceptions pass
    // on to the caller.
    try {
        StringTableHelper::LoadDefaultStringTable(table->bytes);
    } catch (const NorwendData::FileError&) {
        Log::Caught("default texts");  // those of the program itself serve
    }
}

// Each may use those before it.
void GameMainObject::GlobalSetUp() {
    // A second copy is only reported: the start goes on either way.
    if (IsDoubleStartup())
        Log::Warning("the game runs already for this player: the settings of the one that ends last are kept");
    LoadDefaultTexts();
    GameConfig& config = Config::GetGameConfig();
    config.InitObjectSettings();
    AttributionHandler::Initialize();
    PlayGamesService::GetInstance();
    InputControl::makeInstance();
    ResourcesManager::GetInstance();
    MakeManagers();
    Models::Listeners::AttachAtStart();
    GetObject().Require<ZodoPurchaseListener>();
    GetScene().GetClock().targetRate = config.Fps.value();
    GetObject().Add<UIAndroidBackEventListener>();
    GetObject().Add<FocusMute>();
    // Set last, so IsGlobalSetupFinished answers true only after all the steps above have
    // returned.
    isSetUp_ = true;
}

// Each is there for all before it gets to work: the clock listens to the network.
void GameMainObject::MakeManagers() {
    NetworkManager::SetInstance(Shared<NetworkManager>::Make());
    NetworkManager::GetInstance()->InitializeManager();
    NetworkEvents::GetInstance().Listen(*NetworkManager::GetInstance());
    GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
    GameDateTimeManager::GetInstance()->InitializeManager();
}

// The services come before NotifyUpdate, so its listeners find the network, input and time of this
// frame. Preferences come last, so what the listeners change can still go into this frame's save.
// A manager that isn't there is passed over.
void GameMainObject::OnFrame() {
    if (const auto network = NetworkManager::GetInstance())
        network->OnFrame();
    if (InputControl::GetInstance())
        InputControl::InputUpdate();
    if (const auto clock = GameDateTimeManager::GetInstance())
        clock->OnFrame();
    NotifyUpdate.Raise();
    CommonDialogTemplate::TellOfUnopenedPage();
    SavePreferences();
}

// A slider that is dragged changes them in every frame: the disk hears of that twice a second.
void GameMainObject::SavePreferences() {
    // Counted in unscaled seconds. A change at 10.0 with no save before it is written at once and
    // sets nextSave_ to 10.5; whatever changes until then is written together in the first frame
    // from 10.5 on.
    constexpr double kRest = 0.5;
    if (!MyPlayerPrefs::Store().HasChanges() || Time::UnscaledNow() < nextSave_)
        return;
    MyPlayerPrefs::Store().SaveBeside();
    nextSave_ = Time::UnscaledNow() + kRest;
}

// The reverse of MakeManagers: the clock listens to the network and so ends before it. The
// instance is given up last, so that code running during both ends can still reach it.
void GameMainObject::OnRemoved() {
    if (const auto clock = GameDateTimeManager::GetInstance())
        clock->FinalizeManager();
    if (const auto network = NetworkManager::GetInstance())
        network->FinalizeManager();
    RemoveInstance();
}

void GameMainObject::OnAppPause(bool paused) {
    // Doesn't wait for the half second that SavePreferences keeps between two saves.
    if (paused)
        MyPlayerPrefs::Save();  // there may be no way back
    if (const auto network = NetworkManager::GetInstance())
        network->OnAppPause(paused);
}

// The file stays open, and with it the lock, until the program ends.
bool GameMainObject::IsDoubleStartup() {
    // Opened once per process: flock treats a second open of the same file as a stranger, so the
    // game would take itself for another copy. Asking again through the same descriptor succeeds
    // and still answers false. The system drops the lock when the process ends, even by a crash,
    // so a file left behind means nothing. O_CLOEXEC keeps programs started from here from holding
    // the lock further. If the file can't be opened, the answer is no.
    static const int file = open((AppFolders::Data() / "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0;
}

// ---- Servers

void GameMainObject::UpdateAccessPoint(AccessPointType type) {
    // When the servers asked for are already in use nothing is assigned, which keeps the world
    // that OnSelectionWorld has stored in the access point.
    const auto found = AccessPoint::Find(type);
    if (found && found->ConnectionName != AccessPoint::Current().ConnectionName)
        AccessPoint::Current() = *found;
}
std::string GameMainObject::ActionSvHost() {
    return isValid() ? GetInstance()->host_ : "";
}
int GameMainObject::ActionSvPort() {
    return isValid() ? GetInstance()->port_ : 0;
}
std::string GameMainObject::AccountSvUrl() {
    const auto& world = AccessPoint::Current().world;
    return world ? world->AccountSvUrl : "";
}
bool GameMainObject::IsConnectedToProduction() {
    return AccessPoint::Current().PointType == AccessPointType::Production;
}
void GameMainObject::OnSelectionWorld(const Shared<const WorldConnectionInfo>& world) {
    // Null takes the choice back, and AccountSvUrl is then empty; host and port change only with a
    // world.
    AccessPoint::Current().world = world;
    if (isValid() && world)
        GetInstance()->SetActionSv(world->LoginSvHost, world->LoginSvPort);
}
void GameMainObject::SetActionSv(const std::string& host, int port) {
    host_ = host;
    port_ = port;
}

// Without force, a reporter that is already there keeps its configuration. With force, it is
// configured again from the tables as they are now.
void GameMainObject::InitializeCrashReporter(bool isForceInitialize) {
    if (!isValid() || (!isForceInitialize && GetInstance()->GetObject().Find<CrashReporter>()))
        return;
    GetInstance()->GetObject().Require<CrashReporter>().Configure(CrashReporter::ConfigurationOfWorld());
}

// ---- Moves

void GameMainObject::RequestDownloadAllAssetInGame() {
    if (isValid())
        GetInstance()->Start(GetInstance()->DownloadAllAsset());
}
// Runs on the main object, which outlives the change of scene that GoToTitle brings. The download
// has to wait until the login of the title is open.
Routine GameMainObject::DownloadAllAsset() {
    NetworkManager::GetInstance()->DisconnectServer();
    GoToTitle();
    co_await Until(&TitleScene::IsLoginOpen);
    co_await Models::AssetDownloadModel::Get().DownloadAssetProcess(
        Models::AssetDownloadModel::PlayMode::ManualSelected);
}

// ---- Documents and routines

static Routine Fetch(std::string url, Callback<const std::string&> onComplete, Callback<const std::string&> onError) {
    // The url and the callbacks are taken by value, because the routine goes on after
    // SimpleWebRequest has returned and references to its arguments would dangle. Once the request
    // is done exactly one callback is called: a 404, for instance, arrives at onError as "the
    // server answered with 404".
    constexpr int kOk = 200;
    const HttpRequest request = HttpRequest::Get(url, {.timeoutSeconds = 30});
    co_await Until([&] { return request.IsDone(); });
    if (!request.HasFailed() && request.Status() == kOk)
        onComplete(request.Bytes());
    else if (request.HasFailed())
        onError(request.Error());
    else
        onError("the server answered with " + std::to_string(request.Status()));
}

void GameMainObject::SimpleWebRequest(const std::string& url, const Callback<const std::string&>& onComplete,
                                      const Callback<const std::string&>& onError) {
    StartRoutineFromOutside(Fetch(url, onComplete, onError));
}

RoutineHandle GameMainObject::StartRoutineFromOutside(Routine routine) {
    return isValid() ? GetInstance()->Start(std::move(routine)) : RoutineHandle();
}

}  // namespace Norwend::Zoz
