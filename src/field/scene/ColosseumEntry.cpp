/*
 * Queues what the server sends about a card battle and builds it piece by piece, from the loading
 * screen to the battle's own windows. The Rcv methods hand their routines to Add, and a single Run
 * works them off in order of arrival, started anew if a piece comes after the queue ran dry.
 * stages_ records how far each piece is; when all four are there, ColosseumLoadingEnd reports it,
 * waits for the countdown, flies over the map and sets up camera and windows. ShareReplayData
 * stands apart and is for the time after a match.
 */
#include "ColosseumEntry.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "battle/party/ActionPreloader.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectID.h"
#include "core/constants/EffectTransformID.h"
#include "core/settings/Config.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/AreaEntry.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/login/UserInfoModel.h"
#include "sound/SoundManager.h"
#include "ui/features/colosseum/battle/UIColosseumBeforeStart.h"
#include "ui/features/colosseum/battle/UIColosseumMatchingWindow.h"
#include "ui/features/colosseum/battle/UIColosseumWaitDuelRoomWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

namespace Norwend::Zoz {

using State = FieldScene::InternalStateType;
using Viewer = ColosseumManager::Viewer;
enum Music { kWaiting = 340, kOpening = 341 };

// ---- One after the other

void ColosseumEntry::RcvConnectionColosseum(const Battle& battle, const Self& self) {
    scene_.StopInitializeRoutine();
    Add(Connect, ConnectionColosseum(battle, self));
}
void ColosseumEntry::RcvInitializeColosseum(const Characters& characters, const Team& team) {
    Add(Player, InitializeColosseum(characters, team));
}
void ColosseumEntry::RcvInitializeColosseumEnemy(const Characters& characters) {
    Add(Enemy, InitializeColosseumEnemy(characters));
}
void ColosseumEntry::RcvMakingNorwendColosseum(const Norwends& norwends) {
    Add(Norwend, MakingNorwendColosseum(norwends));
}

// The reset stages_ are all Missing, their first value, so Add takes a new connection again.
// Without that, later messages of a kind already seen would count as repetitions.
void ColosseumEntry::Stop() {
    running_.Stop();
    steps_.clear();
    stages_ = {};
    IsSendColosseumLoadEnd = false;
}
// Each comes once, and nothing of a battle that isn't there.
void ColosseumEntry::Add(LoadColosseumDataType type, Routine routine) {
    if (stages_[type] != Stage::Missing || (type != Connect && stages_[Connect] == Stage::Missing))
        return;
    // Marked before its routine runs, so a repeated message is dropped while the first still
    // waits, and pieces that arrive during the connection may already queue behind it.
    stages_[type] = Stage::Coming;
    steps_.push_back({type, std::move(routine)});
    if (!running_.IsRunning())
        running_ = scene_.Start(Run());
}
Routine ColosseumEntry::Run() {
    while (!steps_.empty()) {
        // Taken out of the queue before the wait, since Add may put more steps in while this one
        // runs.
        Step step = std::move(steps_.front());
        steps_.pop_front();
        co_await std::move(step.routine);
        stages_[step.type] = Stage::There;
    }
    // If Connect and Player are done but Enemy hasn't come, Run ends here and the next Add starts
    // it again. The run that finishes the last piece goes on to the end of loading, and as Add
    // refuses repetitions, this happens once until Stop.
    if (std::all_of(stages_.begin(), stages_.end(), [](Stage stage) { return stage == Stage::There; }))
        co_await ColosseumLoadingEnd();
}

// ---- What the player reads meanwhile

static Ref<UIColosseumWaitWindow> WaitingWindow() {
    const auto matching = WindowManager::GetWindow<UIColosseumWaitWindow>(WindowIndex::ColosseumMatchingWindow);
    return matching ? matching
                    : WindowManager::GetWindow<UIColosseumWaitWindow>(WindowIndex::ColosseumWaitDuelRoomWindow);
}
Routine ColosseumEntry::ShowWaitingWindow() {
    const bool isRoom = ColosseumManager::GetInstance()->IDAndFlag->IsRoom();
    WindowManager::CreateAndOpen<UIColosseumWaitWindow>(
        isRoom ? WindowIndex::ColosseumWaitDuelRoomWindow : WindowIndex::ColosseumMatchingWindow, {},
        [](UIColosseumWaitWindow& window) {
            window.Initialize();
            window.StartMatchingTimer();
        });
    // Say and KeepSaying do nothing without a window, so the connection goes on only when one can
    // be found.
    co_await Until([] { return static_cast<bool>(WaitingWindow()); });
}
// The window may be replaced by another one at any moment. Nobody is looked for in a replay.
Routine ColosseumEntry::Say(std::string key) {
    const auto window = WaitingWindow();
    if (!window || ColosseumManager::Role() == Viewer::Replay)
        co_return;
    const RoutineHandle shown = window->Start(window->PlayOneShot(TextOf(key)));
    co_await Until([&] { return !shown.IsRunning(); });
}
void ColosseumEntry::KeepSaying(std::string key) {
    // In a replay every text gives way to the same loading text, whatever key was asked for.
    if (const auto window = WaitingWindow())
        window->PlayLoopAnim(TextOf(ColosseumManager::Role() == Viewer::Replay ? "DIC_COLOSSEUMREPLAY_LOADING" : key));
}

// ---- The steps

static void SetProgress(float rate) {
    NorwendSceneManager::GetInstance()->SetLoadingProgress(rate, false);
}

// The battle and player records are copies, since this runs over many frames, long after the
// message that brought them.
Routine ColosseumEntry::ConnectionColosseum(Battle battle, Self self) {
    const auto manager = ColosseumManager::GetInstance();
    const auto row = BattleTableHelper::GetBattleTableData(battle.battlecode);
    if (!row) {
        FieldScene::OnLoadError("there is no battle " + std::to_string(battle.battlecode));
        co_return;
    }
    manager->RestartReqest();
    if (scene_.IsBattleScene())
        scene_.BattleEnd->FinalizeBattle();
    co_await ShowWaitingWindow();
    if (ColosseumManager::Role() != Viewer::Replay)  // that is another player's
        Models::UserInfoModel::Get().UpdateUserInfo(self);
    manager->OnRequestMatchingTime();
    // The loading screen covers what follows: the area is taken down, resources are released and
    // the map is loaded.
    co_await NorwendSceneManager::GetInstance()->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Colosseum,
                                                                    true);
    SetProgress(0.3f);
    if (scene_.IsAreaScene())
        scene_.Areas->FinalizeArea();
    scene_.Areas->ClearQueues();
    manager->Setup();

    SoundManager::PlayBGM(kWaiting);
    SoundManager::GetInstance()->StopAllSe();
    SoundManager::GetInstance()->IsDisabledSeCulling = true;
    scene_.SetInternalState(State::ColosseumInitialize);
    manager->IDAndFlag->ColosseumInstanceID = battle.instanceid;
    manager->IDAndFlag->BattleCode = battle.battlecode;
    co_await NextFrame();
    GameMainObject::ClearGameCaches();
    co_await Seconds(0.2f);
    ResourcesManager::ReleaseAllResources(true);
    SetProgress(0.99f);
    constexpr std::uint32_t kNoBlock = 0xffffffff;
    co_await BlockManager::GetInstance()->ReloadBlockData(row->mapCode, row->bgm, kNoBlock, std::nullopt, true);
    co_await NextFrame();
    // A player with a team keeps the loading screen for now; InitializeColosseum takes it away
    // when his own cards are about to be made.
    manager->OnRequestInitializeColosseum();
    if (const auto talk = RealTimeTalkManager::GetInstance())
        talk->OnFinishInitializeBattle();
    if (!battle.self_team_id)  // who watches waits for both players
        co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
}

Routine ColosseumEntry::InitializeColosseum(Characters characters, Team team) {
    // Set before the loading screen goes, so that this text is what the player finds behind it.
    KeepSaying("DIC_COLOSSEUM_MY_DATA_LOADING");
    co_await NorwendSceneManager::GetInstance()->FadeAndStopLoading();
    auto& inventory = *ColosseumManager::GetInstance()->RootInventoryController;
    co_await inventory.CreateAll(std::move(characters), std::move(team));
    // A list of its own, as the preloading takes it over by move and the inventory must keep its
    // cards.
    std::vector<Ref<BattleObjectData>> cards(inventory.CharacterDataInventory.begin(),
                                             inventory.CharacterDataInventory.end());
    co_await ActionPreloader::PreloadActionData(std::move(cards));
    scene_.SetInternalState(State::ColosseumScene);
    co_await Say("DIC_COLOSSEUM_LOAD_END");
    // Loops until another step sets a new text, so there is something to read even while Run has
    // nothing to do.
    KeepSaying("DIC_COLOSSEUM_MATCHING");
}
Routine ColosseumEntry::InitializeColosseumEnemy(Characters characters) {
    co_await Say("DIC_COLOSSEUM_MATCHED");
    KeepSaying("DIC_COLOSSEUM_ENEMY_DATA_LOADING");
    co_await ColosseumManager::GetInstance()->RootInventoryController->CreateAllEnemy(std::move(characters));
    co_await Say("DIC_COLOSSEUM_LOAD_END");
}
Routine ColosseumEntry::MakingNorwendColosseum(Norwends norwends) {
    co_await ColosseumManager::GetInstance()->RootInventoryController->CreateNorvend(std::move(norwends));
    KeepSaying("DIC_COLOSSEUM_MY_DATA_GETTING");
}

// ---- Everything is there

static constexpr int kEffects[] = {
    EffectTransformID::ColosseumPopPlayer, EffectTransformID::PopEnemy,         EffectID::ColosseumElixirUp,
    EffectID::ColosseumElixirMax,          EffectID::ColosseumTowerScoreChange, EffectID::ColosseumInstallationEffect,
    EffectID::ColosseumRestraint,          EffectID::ColosseumTimerEffect,      EffectID::ColosseumTimeupCount,
};

// The effects are preloaded and the signal is requested before the manager is told, so the end of
// loading isn't reported ahead of them.
Routine ColosseumEntry::ColosseumLoadingEnd() {
    constexpr std::uint32_t kShown = 7;  // seconds before the battle
    constexpr double kPatience = 60;
    const auto manager = ColosseumManager::GetInstance();
    std::vector<int> effects(std::begin(kEffects), std::end(kEffects));
    co_await ActionPreloader::PreloadEffects(std::move(effects));
    CreateSignalEffect();
    if (ColosseumManager::Role() == Viewer::Replay)
        IsSendColosseumLoadEnd = true;
    else
        manager->SendLoadEnd();
    const auto& match = *manager->IDAndFlag;
    // Ends when the count before the battle reaches 7 (at 8 it goes on), when a result is already
    // there, or when the flag is set; a replay has set it just above and so doesn't wait.
    // kPatience limits the wait in case none of this happens.
    co_await Until([&] { return match.beforeCount <= kShown || match.MatchResult || IsSendColosseumLoadEnd; },
                   kPatience);
    co_await Say("DIC_COLOSSEUM_LOAD_END");
    SoundManager::PlayBGM(kOpening);
    co_await RunStartBattle();
    CreateColosseumBattleOnlineUI();
    RealTimeTalkManager::Request(RealTimeTalkManager::ColosseumStart);
}

void ColosseumEntry::CreateSignalEffect() {
    // The effect is only touched in the callback, where its controller exists. For team 2 it stays
    // as it is, for everyone else it turns by 180 degrees, just as the opening flight below
    // differs for team 2.
    signal_.Play({.id = EffectTransformID::ColosseumSignal, .loop = true, .position = Vector3()},
                 {this, [](EffectController& effect) {
                      const auto manager = ColosseumManager::GetInstance();
                      manager->SignalEffectCtrl = effect;
                      if (manager->IDAndFlag->TeamID != 2)
                          effect.GetObject().SetAngles({0, 180, 0});
                  }});
}

// A flight over the map, from the player's side of it. Without a camera that can fly the battle begins at once.
Routine ColosseumEntry::RunStartBattle() {
    WindowManager::Delete({WindowIndex::ColosseumMatchingWindow, WindowIndex::ColosseumWaitDuelRoomWindow});
    // Looks the camera up anew at each check. If it is gone or of another kind, nothing flies and
    // the wait ends.
    const auto flying = [] {
        const auto* camera = CameraUtil::Control<BattleCameraControl>();
        return camera && camera->IsAnimationRunning;
    };
    if (auto* camera = CameraUtil::Control<BattleCameraControl>()) {
        camera->InitializeCameraPosition();
        const bool isGuest = ColosseumManager::GetInstance()->IDAndFlag->TeamID == 2;
        camera->RunOpeningAnimation(isGuest ? "ColosseumBattleFieldOverview2" : "ColosseumBattleFieldOverview");
    }
    co_await Until([&] { return !flying(); });
}

void ColosseumEntry::CreateColosseumBattleOnlineUI() {
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    if (const auto component = CameraUtil::FindCameraComponent()) {
        // Taken before SetCameraControl replaces it, so that its attributes can be carried over.
        // The new control is configured once it is in place, and the camera is only let go at the
        // end, when all settings are in.
        const auto before = component->Control();
        const auto control = std::make_shared<ColosseumCameraControl>(component->GetObject());
        if (before)
            control->LoadCameraData(before->Attribute);
        component->SetCameraControl(control);
        control->InitializeCameraConfiguration();
        control->SetReverseCamera();
        control->EnableInteractive = match.ColosseumType != ColosseumIDAndFlag::Kind::tutorial;
        control->IsFumbleGuard = Config::GetGameConfig().IsColosseumCameraFumbleGuard.value();
        component->Stop = false;
    }
    WindowManager::Create(WindowIndex::ColosseumBattleMainOnline);
    WindowManager::Create(WindowIndex::ColosseumChatStamp);
    WindowManager::CreateAndOpen<UIColosseumBeforeStart>([](UIColosseumBeforeStart& window) { window.Initialize(); });
}

// ---- Back in the field

Routine ColosseumEntry::ShareReplayData() {
    const auto manager = ColosseumManager::GetInstance();
    // Reading the date also clears it, so a match is shared once; 0 means that nothing was kept or
    // that there is no manager.
    const std::uint64_t date = manager ? std::exchange(manager->IDAndFlag->KeepColosseumStartDate, 0) : 0;
    if (!date)
        co_return;
    // The kept date is compared with the start times in the history to find the battle's id;
    // together with the account it also gives the name of the replay file.
    for (const auto& battle : Models::ColosseumModel::Get().colosseumHistoryList)
        if (battle.starttime == date) {
            const std::uint32_t id = battle.id, account = Models::UserInfoModel::Get().AccountId;
            ColosseumReplayShareUtility::ShareStart(id, ColosseumManager::GetReplayFileName(date, account));
            break;
        }
    constexpr double kPatience = 30;
    co_await Until([] { return ColosseumReplayShareUtility::IsEndedShare(); }, kPatience);
}

}  // namespace Norwend::Zoz
