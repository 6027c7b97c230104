/*
 * Runs the field from its first frame to its removal and keeps the state that says what goes on in
 * it. Initialize loads the assets and the interface, makes the managers, attaches the receivers
 * and only then tells the server that the field is ready; until it is through, OnFrame does
 * nothing. Areas, battles, warps and stories are left to the parts, to which many methods here
 * just pass the call on. Removal stops the parts, then finalizes the managers and detaches the
 * receivers.
 */
#include "FieldScene.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/WindowIndex.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/input/InputControl.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/FlagHold.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/ColosseumEntry.h"
#include "field/scene/DownloadWatch.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldKeys.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldManagers.h"
#include "field/scene/FieldStories.h"
#include "field/scene/FieldWarps.h"
#include "field/scene/NorwendBattleEntry.h"
#include "field/scene/OfflineWorld.h"
#include "masterdata/BlockData.h"
#include "masterdata/lookups/Maps.h"
#include "models/Listeners.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "models/promotion/PromotionModel.h"
#include "models/story/StoryMode.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"

COMPONENT(Norwend::Zoz::FieldScene);

namespace Norwend::Zoz {

// The parts get the scene while it is still being constructed. internalState_ and the private
// flags are declared after them and have no value yet, so a part's constructor may keep the
// reference but not ask for the state.
FieldScene::FieldScene()
    : Areas(std::make_unique<AreaEntry>(*this)),
      Arrival(std::make_unique<FieldArrival>(*this)),
      Warps(std::make_unique<FieldWarps>(*this)),
      Avatars(std::make_unique<AvatarScene>(*this)),
      Stories(std::make_unique<FieldStories>(*this)),
      Keys(std::make_unique<FieldKeys>(*this)),
      BattleStart(std::make_unique<BattleEntry>(*this)),
      BattleEnd(std::make_unique<BattleEnding>(*this)),
      NorwendBattleStart(std::make_unique<NorwendBattleEntry>(*this)),
      Colosseum(std::make_unique<ColosseumEntry>(*this)),
      Offline(std::make_unique<OfflineWorld>(*this)) {}
// The header only declares the parts' classes. Their unique_ptrs can be destroyed only where those
// classes are complete, so the destructor has to stay here.
FieldScene::~FieldScene() = default;

// ---- Its life

void FieldScene::OnWake() {
    // The state is set before the instance is published, so nobody finds a scene without it.
    SetInternalState(InternalStateType::SceneInitializing);
    SetInstance(this);
}
void FieldScene::OnFirstFrame() {
    const auto main = GameMainObject::GetInstance();
    // This is kept for OnRemoved, which may detach only what Initialize has attached.
    isForEventScenesAlone_ = main && main->OfflineInit == GameMainObject::OfflineInitMode::EventScene;
    Start(Initialize(isForEventScenesAlone_));
    Device::SetNeverSleeps(true);
    if (const auto network = NetworkManager::GetInstance())
        network->OnFieldSceneStart();
}

static bool HasLoadingScreen() {
    const auto scenes = NorwendSceneManager::GetInstance();
    return scenes && scenes->HasLoadingScreen();
}

Routine FieldScene::Initialize(bool forEventScenesAlone) {
    // The watchers start before anything is loaded, so that they cover the loading below as well.
    if (!forEventScenesAlone) {
        Start(WatchLoading());
        Start(WatchDownloads());
    }
    auto& resources = ResourcesManager::GetInstance();
    if (forEventScenesAlone)
        co_await resources.LoadEventSceneAlwaysOpenAssetbundle();
    else
        co_await resources.LoadAlwaysOpenAssetbundle();
    bool isAnswered = false;
    const Waiter waiter;
    // The callback writes to locals of this routine and is bound to the waiter, which is one of
    // them. A look that couldn't be loaded counts as an answer too: the field then goes on without
    // a root instead of waiting for ever.
    const Callback<Shared<Prefab>> onRoot(&waiter, [&](Shared<Prefab> look) {
        if (look)
            uiRoot_ = look->Make(GetObject());
        isAnswered = true;
    });
    resources.DataLoad(ResourceID::UIRootFieldScene, onRoot);
    co_await Until([&] { return isAnswered; });
    FieldManagers::Make(forEventScenesAlone);
    co_await NextFrame();
    // For event scenes alone there is no server to wait for: the routine ends the loading screen
    // itself and leaves out receivers, promotions and the ready message.
    if (forEventScenesAlone) {
        isInitialized_ = true;
        NorwendSceneManager::RequestLoadFinish();
        co_return;
    }
    // The receivers have to be there before the server hears that the field is ready, or its first
    // messages would find nobody.
    SetupReceivers(true);
    Models::PromotionModel::Get().Setup();
    co_await NextFrame();
    if (GameMainObject::IsOfflineMode())
        Offline->Begin();
    else
        Models::AccountModel::Get().RequestFieldSceneReady();
    isInitialized_ = true;
}

// Nobody waits for ever behind a loading screen, whoever doesn't answer. What the player loads, looks at or is asked
// may take its time, and so may each place to which he is led on.
Routine FieldScene::WatchLoading() {
    constexpr double kPatience = 120;
    const auto isWaiting = [] {
        return HasLoadingScreen() && !IsPlayingSpecialScene() && !GetInstance()->IsPresenting() &&
               !CommonDialogManager::IsCommonDialogOpened() && !AssetBundles::AssetBundleManager::IsDownloading();
    };
    const auto place = [] {
        const auto& user = Models::UserInfoModel::Get();
        return std::pair(user.MasterAreaCode(), user.MasterAreaBlock);
    };
    auto before = place();
    do {
        // Each round waits for a loading screen that nothing excuses, and notes the place. If the
        // place changes after 100 seconds, a new 120 begin; if the screen goes, the loop waits for
        // the next one. Only 120 seconds with the same screen and the same place end the loop, and
        // the player goes to the title.
        co_await Until(isWaiting);
        before = place();
    } while (co_await Until([&] { return !isWaiting() || place() != before; }, kPatience));
    OnLoadError("the server has fallen silent while something was loading");
}

// The scene hears of a new area after the models, which know the player by then.
void FieldScene::SetupReceivers(bool attach) {
    if (attach)
        Models::Listeners::AttachField();
    // On detaching, the order is reversed: the parts go first and the models last. A part that
    // isn't in this list gets neither call from here, so a new one that listens to the server has
    // to be added.
    for (Models::ServerListener* part :
         std::initializer_list<Models::ServerListener*>{Areas.get(), Arrival.get(), Warps.get(), Avatars.get(),
                                                        Stories.get(), BattleStart.get(), NorwendBattleStart.get()})
        attach ? part->OnSetupReceiver() : part->OnRemoveReceiver();
    if (!attach)
        Models::Listeners::DetachField();
}

void FieldScene::OnFrame() {
    if (!isInitialized_)
        return;
    // Subscribers run before the managers, and the keys come last, so a key acts on a field that
    // is up to date for this frame.
    UpdateAction.Raise();
    FieldManagers::Update();
    Keys->OnUpdate();
}
void FieldScene::OnLateFrame() {
    FieldManagers::LateUpdate();
}
void FieldScene::OnAppPause(bool paused) {
    // The time scale goes back to 1 on leaving the app as well as on coming back, so no slow
    // motion or halt outlasts a pause.
    Time::SetScale(1);
    if (const auto field = FieldManager::GetInstance())
        field->OnAppFocus(!paused);
}

// The routines of the parts are stopped before the managers are finalized, so that none goes on
// with managers that are gone. The instance is removed only after that, and whoever cleans up can
// still find the scene.
void FieldScene::OnRemoved() {
    SetInternalState(InternalStateType::SceneDestroying);
    StopInitializeRoutine();
    FieldManagers::Finalize();
    if (!isForEventScenesAlone_) {
        SetupReceivers(false);
        if (Models::PromotionModel::Exists())
            Models::PromotionModel::Get().Cleanup();
    }
    RemoveInstance();
    Device::SetNeverSleeps(false);
    Time::SetScale(1);
}

// What is left counts as the last state that lasted, if it was one.
void FieldScene::SetInternalState(InternalStateType state) {
    using enum InternalStateType;
    // From AreaScene over BattleInitialize to BattleScene, the first step stores AreaScene and the
    // second stores nothing, so during the battle the backup still says AreaScene. Norwend battles
    // are never stored.
    if (internalState_ == AreaScene || internalState_ == BattleScene || internalState_ == ColosseumScene)
        BackUpInternalState = internalState_;
    internalState_ = state;
}

// BattleEnd, Keys and Offline aren't stopped here. A new part with a routine of its own belongs in
// this list, or it would run on into the next place.
void FieldScene::StopInitializeRoutine() {
    Areas->Stop();
    BattleStart->Stop();
    NorwendBattleStart->Stop();
    Colosseum->Stop();
    Arrival->Stop();
    Avatars->Stop();
    Warps->Stop();
    Stories->Stop();
}
bool FieldScene::IsBuilding() const {
    return Areas->IsAreaBlockInitialize() || BattleStart->IsBuilding() || Stories->IsMapComingBack();
}
bool FieldScene::IsArriving() const {
    const auto battle = BattleManager::GetInstance();
    // The colosseum and the Norwend battles count from beginning to end, but an ordinary battle
    // only once its result is shown.
    return IsBuilding() || Arrival->IsFading() || BattleStart->IsOpening() || Colosseum->HasBegun() ||
           IsColosseumScene() || internalState_ == InternalStateType::NorwendBattleinitialize ||
           IsNorwendBattleScene() || AvatarScene::IsAvatarScene() ||
           (IsBattleScene() && battle && battle->IsBattleResult);
}
void FieldScene::PausePlayerInput(bool pause) {
    if (const auto input = InputControl::GetInstance())
        input->Pause = pause;
}
void FieldScene::OnLoadError(const std::string& message) {
    if (const auto network = NetworkManager::GetInstance())
        network->OnLoadError(message);
    GameMainObject::GoToTitle();
}

// ---- Where the player is

Ptr<const NorwendData::WorldAreaData> FieldScene::GetCurrentAreaData() {
    // The place comes from the user's model and not from the scene, so during a change it is the
    // one that the model already knows.
    return WorldAreaTableHelper::Get(Models::UserInfoModel::Get().MasterAreaCode());
}
Ptr<const NorwendData::BlockData> FieldScene::GetCurrentBlockData() {
    const auto& user = Models::UserInfoModel::Get();
    return BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
}
Ptr<const NorwendData::MapRegionData> FieldScene::GetCurrentRegionData() {
    return MapRegionTableHelper::Get(
        WorldAreaTableHelper::GetRegionCode(Models::UserInfoModel::Get().MasterAreaCode()));
}
std::string FieldScene::GetCurrentBlockName() const {
    // If the block isn't found, an empty record stands in and the name is empty.
    return OrEmpty(GetCurrentBlockData()).blockName.Str();
}
bool FieldScene::IsInEliteDungeon() const {
    // IsAreaScene covers a range of the enum, so a move between blocks counts as well. Whoever
    // adds or reorders states has to keep such ranges together.
    return IsAreaScene() && WorldAreaTableHelper::IsEliteArea(Models::UserInfoModel::Get().MasterAreaCode());
}

// ---- Stories

bool FieldScene::IsPlayingSpecialScene() {
    return StoryMode::IsDramaMode || EventSceneManager::IsEvent() || CutsceneManager::IsPlaying() ||
           UIMoviePlayer::IsPlaying();
}
bool FieldScene::IsPlayingEventScene() const {
    return Stories->IsPlayingEventScene();
}
void FieldScene::ClearSpecialSceneFlag() {
    // Only the drama mode is a flag that can be left standing; the other kinds of scenes are asked
    // of their own managers.
    StoryMode::IsDramaMode = false;
}
void FieldScene::PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, bool isFinishWithLoadScreen,
                                bool noStopRoutine, bool canSkip) {
    // The options come in another order than the parameters: canSkip stands before noStopRoutine.
    // All three are bools, so the compiler wouldn't notice a mix-up.
    Stories->PlayEventScene(eventCode, onResult, {isFinishWithLoadScreen, canSkip, noStopRoutine});
}

void FieldScene::StartOfflineInitializeArea() {
    Offline->StartOfflineInitializeArea();
}

// ---- What others ask of its parts

bool FieldScene::HasLimitTime() const {
    return Warps->HasLimitTime();
}
void FieldScene::ResponseLeaveAreaLimitedTime() {
    Warps->ResponseLeaveAreaLimitedTime();
}
void FieldScene::RequestWarp(std::uint32_t warpPointId) {
    Warps->RequestWarp(warpPointId);
}
bool FieldScene::IsWarpInProgress() const {
    return Warps->IsWarpInProgress();
}
void FieldScene::StartAutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId,
                                           Vector3 targetPoint, bool notify, std::uint64_t targetNpcCode) {
    Warps->StartAutoMoveDelayRequest(delaySecond, autoQuestId, targetPoint, notify, targetNpcCode);
}

// ---- Promotions around a fade

Routine FieldScene::PlayPromotionsBefore() {
    return PlayPromotions(true);
}
Routine FieldScene::PlayPromotionsAfter() {
    return PlayPromotions(false);
}
Routine FieldScene::PlayPromotions(bool isBefore) {
    // The clean-up sits in a destructor so that it also happens when the routine is dropped while
    // it waits. Being declared first, it runs last, after the flag and the callback are gone.
    struct Show {
        ~Show() {
            if (Models::PromotionModel::Exists())
                Models::PromotionModel::Get().Cleanup();
        }
    } const show;
    // As long as this holds, WatchLoading doesn't count the time against the loading screen.
    const FlagHold presenting(isPresenting_);
    bool isOver = false;
    const Waiter waiter;
    const Callback<> onOver(&waiter, [&] { isOver = true; });
    auto& promotions = Models::PromotionModel::Get();
    const DateTime now = GameTime::DateTimeNowUtc();
    isBefore ? promotions.PlayOnFadeInStart(now, onOver) : promotions.PlayOnFadeOutStart(now, onOver);
    // The flag is checked, not an event awaited, so it doesn't matter if the promotions are over
    // before the wait begins.
    co_await Until([&] { return isOver; });
}

}  // namespace Norwend::Zoz
