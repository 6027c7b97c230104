/*
 * Plays one cutscene in a small world built for it and lets a developer pause it, step through it
 * and edit it in a timeline. OnWake builds sound, effects, light, camera and map; Play then runs
 * as a routine. The CutscenePlayer is looked up in the scene whenever it is needed, and OnFrame
 * shows or hides the controls by whether it exists.
 */
#include "CutsceneGallery.h"

#include <algorithm>

#include "devtools/CutsceneTimeline.h"
#include "devtools/GalleryWorld.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

COMPONENT(CutsceneGallery);

void CutsceneGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    GetObject().GetParent()->Require<SoundManager>();
    // Play fetches the manager through its instance, so it must be set before the first click.
    CutsceneManager::SetInstance(Shared<CutsceneManager>::Make());
    auto& world = GetScene().Root().AddChild("World");
    world.AddChild("Effects").Add<EffectRootController>();
    auto& sun = world.AddChild("Sun");
    sun.SetLocalAngles({28, 150, 0});
    auto& light = sun.Add<Light>();
    light.range = 0;
    light.color = Color{1, 0.85f, 0.7f, 1};
    auto& eye = *Build<CameraRootComponent>(world, "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    eye.Stop = true;
    eye.GetObject().SetPosition({0, 3, -14});
    map_.Load(world, 1);
    map_.SetHour(18.5f);
}

CutscenePlayer* CutsceneGallery::Player() const {
    // Null while the scene holds no player, which callers have to expect.
    return GetScene().Find<CutscenePlayer>();
}

void CutsceneGallery::OnFrame() {
    const auto* player = Player();
    // The start button follows the routine and the controls follow the player, so the two need not
    // change in the same frame.
    start->SetActive(!playing_.IsRunning());
    control->SetActive(player);
    // Null is passed on too: it makes the timeline empty and hide itself.
    timeline->Show(Player());
    state->text = player ? std::to_string(static_cast<int>(player->CurrentFrame)) : "";
}

void CutsceneGallery::OnClickPlay() {
    // A second click while the routine runs is ignored, so two cutscenes never overlap.
    if (!playing_.IsRunning())
        playing_ = Start(Play());
}

Routine CutsceneGallery::Play() {
    constexpr int kCode = 100;
    const auto cutscenes = CutsceneManager::GetInstance();
    const int chapter = CutscenePlayer::ConvCutsceneCodeToChapter(kCode), race = CutscenePlayer::RaceOf(kCode);
    // Waiting here keeps playing_ running until the cutscene is over, and with it the start button
    // hidden.
    co_await cutscenes->PlayFromLoadScreen(chapter, race, false, true);
}

void CutsceneGallery::OnClickPause() {
    using enum CutscenePlayer::ePlayerStatus;
    if (auto* player = Player())
        player->PlayerStatus = player->PlayerStatus == PlayingMode_Play ? EdittingMode_Pause : PlayingMode_Play;
}

void CutsceneGallery::Scrub(float frames) {
    if (auto* player = Player()) {
        player->PlayerStatus = CutscenePlayer::ePlayerStatus::EdittingMode_Pause;
        // Stops at the first frame: going back 60 from frame 40 gives 0, not -20.
        player->CurrentFrame = std::max(player->CurrentFrame + frames, 0.0f);
    }
}
