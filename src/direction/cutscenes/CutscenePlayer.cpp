#include "CutscenePlayer.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "core/assets/ResourceStore.h"
#include "direction/cutscenes/CutsceneActor.h"
#include "direction/cutscenes/CutsceneScreenCamera.h"
#include "direction/cutscenes/SoundClips.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/FlagHold.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scenery/ObjectAnimationSetting.h"
#include "masterdata/CharacterData.h"
#include "masterdata/lookups/Maps.h"
#include "models/GameDateTimeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/drama/UICutsceneMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace CutsceneData;

COMPONENT(CutscenePlayer);

int CutscenePlayer::ConvCutsceneRaceToSpecies(eRace race) {
    return race == eRace::Fenlin ? 6 : race == eRace::LizzardMan ? 5 : static_cast<int>(race);
}

int CutscenePlayer::RaceOf(int code) {
    const int species = ConvCutsceneCodeToSpecies(code);
    const auto own = Norwend::Models::ItemInventoryModel::Get().GetAvatar(species);
    return ConvSpeciesToRace(species, own && own->Data ? static_cast<int>(own->Data->gender) : 1);
}

// ---- Its life

void CutscenePlayer::OnWake() {
    const auto take = [this](UICutsceneMenu& menu) {
        MenuUI = menu;
        menu.Open();
        menu.OnRequestSkip = {this, &CutscenePlayer::OnRequestSkip};
    };
    WindowManager::PerformedToWindow<UICutsceneMenu>(WindowIndex::CutsceneMenu, {this, take});
}

void CutscenePlayer::OnShown() {
    CurrentFrame = 0;
    PreviousFrame = -1;
    actors_.clear();
    animations_.clear();
    if (auto* own = GetObject().Find<Animation>())
        animations_.push_back({own, 1});
    for (auto* actor : GetObject().FindAllBelow<CutsceneActor>(true)) {
        actors_.emplace_back(actor);
        if (actor->ActorType != eActorType::CameraTarget)
            continue;
        for (auto* animation : actor->GetObject().FindAllBelow<Animation>()) {
            const auto* setting = animation->GetObject().Find<ObjectAnimationSetting>();
            animations_.push_back({animation, setting ? setting->GetSpeed() : 1});
        }
    }
    StopPoses();
    IsPlaying = true;
    auto& globals = GetRenderSettings().globals;
    if (!edgesBefore_)
        edgesBefore_ = Vector2{globals.Number("_EdgeNear", 3), globals.Number("_EdgeFar", 40)};
    globals.Set("_EdgeNear", CharactorEdgeNear.Get());
    globals.Set("_EdgeFar", CharactorEdgeFar.Get());
    SetShadowSettings();
}

void CutscenePlayer::OnRemoved() {
    for (const auto& actor : actors_)
        if (actor)
            actor->LeaveClips();
    PlayEnd();
    WindowManager::Delete(WindowIndex::CutsceneMenu);
}

void CutscenePlayer::SetShadowSettings() {
    if (!IsOverrideShadowSettings)
        return;
    auto& shadows = GetRenderSettings().shadows;
    shadows.kind = std::max(shadows.kind, ShadowQuality.Get());
    shadows.resolution = std::max(shadows.resolution, ShadowResolution.Get());
    shadows.cascades = std::max(shadows.cascades, ShadowCascades.Get());
    shadows.distance = std::max(shadows.distance, ShadowDistance.Get());
    hasShadows_ = true;
}

void CutscenePlayer::FixClock() {
    const auto clock = GameDateTimeManager::GetInstance();
    if (!IsTimeControl || !clock || clockBefore_)
        return;
    clockBefore_ = {clock->Pause, static_cast<std::uint32_t>(clock->NowHour()),
                    static_cast<std::uint32_t>(clock->NowMinute())};
    clock->Pause = true;
    clock->Set(TimeHour, TimeMinute);
}

void CutscenePlayer::PlayEnd() {
    if (MenuUI)
        MenuUI->StopVoice();
    if (const auto clock = GameDateTimeManager::GetInstance(); clock && clockBefore_) {
        clock->Pause = clockBefore_->isPaused;
        clock->Set(clockBefore_->hour, clockBefore_->minute);
        if (!clock->Pause)
            clock->SendRequestGametime();
    }
    clockBefore_.reset();
    if (const auto graphics = GraphicsConfig::Instance(); graphics && std::exchange(hasShadows_, false))
        graphics->ApplyShadowSettings();
    if (edgesBefore_) {
        GetRenderSettings().globals.Set("_EdgeNear", edgesBefore_->x);
        GetRenderSettings().globals.Set("_EdgeFar", edgesBefore_->y);
    }
    edgesBefore_.reset();
}

// ---- Its clock

// A speed of 0 would last for ever: the frame decides on the speed.
float CutscenePlayer::CurrentPlaySpeed() const {
    const float speed = PlaySpeed * ValueAt(PlaySpeedCurve, CurrentFrame, 1);
    return speed > 0 ? speed : 1;
}

void CutscenePlayer::Pose() {
    for (const auto& [animation, speed] : animations_)
        if (animation && animation->Play())
            if (const auto state = animation->GetState({})) {
                state->speed = 0;
                state->time = CurrentFrame * speed / 60;
            }
}
void CutscenePlayer::StopPoses() {
    for (const auto& posed : animations_)
        if (posed.animation)
            posed.animation->Stop();
}

void CutscenePlayer::OnUpdate(float delta) {
    if (PlayerStatus == ePlayerStatus::PlayingMode_Play) {
        CurrentFrame += CurrentPlaySpeed() * delta * 60;
        if (CurrentFrame > static_cast<float>(std::min(LengthFrame.Get(), GoalFrame.Get())))
            IsPlaying = false;
        Pose();
    } else if (IsScrubbing() && CurrentFrame != PreviousFrame) {
        Pose();
        for (const auto& actor : actors_)
            if (actor && actor->ActorType == eActorType::System)
                actor->SetCurrentFrameCamera(CurrentFrame);
    } else {
        StopPoses();
    }
    for (const auto& actor : actors_)
        if (actor)
            actor->OnUpdate(CurrentFrame, PreviousFrame);
    PreviousFrame = CurrentFrame;
}

// It waits while the player is asked something: whoever doesn't want to skip it has missed nothing.
void CutscenePlayer::OnFrame() {
    if (!isSettingUp_)
        OnUpdate(CommonDialogManager::IsCommonDialogOpened() ? 0 : Time::Delta());
}

void CutscenePlayer::OnLateFrame() {
    for (const auto& actor : actors_)
        if (actor)
            actor->OnLateUpdate();
    for (const auto& actor : actors_)
        if (actor)
            actor->OnAttachUpdate();
}

// The volumes are as they would have ended.
void CutscenePlayer::OnRequestSkip() {
    ClipData* last = nullptr;
    for (const auto& actor : actors_)
        if (actor && actor->ActorType == eActorType::System)
            for (auto* clip : actor->GetObject().FindAllBelow<ClipData_ChangeAudioMixer>())
                if (static_cast<float>(clip->BeginFrame) > CurrentFrame &&
                    (!last || clip->BeginFrame > last->BeginFrame))
                    last = clip;
    if (last)
        last->Enter(CurrentFrame);
    constexpr float kPastAll = 10'000'000;
    CurrentFrame = PreviousFrame = kPastAll;
    if (MenuUI)
        MenuUI->StopVoice();
}

// ---- Before it begins

Routine CutscenePlayer::Setup() {
    constexpr double kPatience = 5;
    const FlagHold settingUp(isSettingUp_);
    co_await Until([this] { return MenuUI || !WindowManager::isValid(); }, kPatience);
    if (MenuUI)
        MenuUI->SetEnableSkipButton(CanSkip);
    co_await Load();
    for (const auto& actor : actors_)
        if (actor) {
            actor->ReloadCharacter();
            actor->Rebind();
        }
    if (!MapTableHelper::Get(MapID))
        co_return;
    SceneSurroundings::ClearEventLocations();
    if (MapID != SceneSurroundings::NowMap())
        co_await SceneSurroundings::LoadMap(MapID, nullptr);
    FixClock();
}

// Files first, since clips are bound to them.
Routine CutscenePlayer::Load() {
    std::vector<std::string> paths;
    for (const auto& actor : actors_)
        if (actor && !actor->IsInactiveActor())
            for (const auto& path : actor->PreloadPaths())
                if (!path.empty() && !Contains(paths, path))
                    paths.push_back(path);
    const auto store = ResourceStore::Instance();
    isLoaded_ = !store || paths.empty();
    if (!isLoaded_)
        store->PreloadMultipleAsync(paths, {this, [this] { isLoaded_ = true; }});
    co_await Until([this] { return isLoaded_; });
    for (const auto& actor : actors_)
        if (actor)
            co_await actor->Preload();
}

// ---- For its clips

CutsceneScreenCamera* CutscenePlayer::ScreenCamera() const {
    if (!screen_)
        screen_ = GetObject().FindBelow<CutsceneScreenCamera>(true);
    return screen_.Get();
}
void CutscenePlayer::SetBlackout(bool enable) {
    if (auto* screen = ScreenCamera())
        screen->SetFade(enable ? 1 : 0, Color::Black());
}
int CutscenePlayer::TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume,
                              SceneObject& voiceCharacter) {
    return MenuUI ? MenuUI->TalkStart(talkTableCode, kind, voiceVolume, voiceCharacter) : 0;
}
void CutscenePlayer::TalkEnd(int line) {
    if (MenuUI)
        MenuUI->TalkEnd(line);
}
