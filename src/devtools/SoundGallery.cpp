/*
 * Builds a stage of a camera, a SoundManager and a moving walker, then lets the buttons call the
 * manager directly. Tracks, volumes and mute live in the manager and are read back from there; the
 * gallery itself keeps only its place in the list of snapshots. OnFrame writes what the manager
 * reports into one line of text, so the handlers need not touch the label.
 */
#include "SoundGallery.h"

#include "devtools/GalleryWorld.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Scene.h"
#include "engine/Sound.h"
#include "engine/TextFormat.h"
#include "sound/SoundManager.h"

COMPONENT(SoundGallery);

using Norwend::Zoz::SoundManager;

namespace {

// Of the sample tables: two tracks of the field, which change over in time, and that of a battle.
constexpr int kFirstTrack = 11, kSecondTrack = 12, kBattleTrack = 20;
constexpr int kWorldEffect = SoundManager::SEID(1001), kWorldLoop = SoundManager::SEID(1002), kVoice = 10;
// The order is that of the presses. The first one is shown before any press, as snapshot_ starts
// at 0.
constexpr const char* kSnapshots[] = {"Default", "Finish", "RaidBoss", "Non_AmbBgm_Default", "KVB_Test"};

}  // namespace

void SoundGallery::OnFirstFrame() {
    GalleryWorld::Require(GetObject());
    SceneObject& root = GetScene().Root();
    root.AddChild("Ears").Add<Camera>();
    root.AddChild("Sound").Add<SoundManager>();
    walker_ = root.AddChild("Walker");
}

void SoundGallery::OnFrame() {
    // At 1.5 radians a second, a round with a radius of 6 takes about 4.2 seconds.
    const float angle = static_cast<float>(Time::Now()) * 1.5f;
    const Vector3 place(std::sin(angle) * 6, 0, std::cos(angle) * 6);
    walker_->SetPosition(place);
    mark->SetLocalPosition({place.x * 14, place.z * 14});
    const auto sound = SoundManager::GetInstance();
    state->text =
        FormatText("track {0}{1}   effects {2}   snapshot {3}   master {4} %   music {5} %{6}", sound->PlayBGMID,
                   sound->_IsPlayingBGM() ? "" : " (silent)", static_cast<int>(sound->GetAllActiveSe(false).size()),
                   kSnapshots[snapshot_], Maths::RoundToInt(sound->MasterVolumeRate() * 100),
                   Maths::RoundToInt(sound->BgmVolumeRate() * 100), sound->IsMute() ? "   muted" : "");
}

// ---- Music

void SoundGallery::OnClickFirst() {
    SoundManager::PlayBGM(kFirstTrack);
}
void SoundGallery::OnClickSecond() {
    SoundManager::PlayBGM(kSecondTrack);
}
void SoundGallery::OnClickBattle() {
    SoundManager::PlayStateBGM(kBattleTrack);
}
void SoundGallery::OnClickBack() {  // to where it was
    SoundManager::PlayBGM(SoundManager::GetInstance()->PreviousPlayBGMID);
}
void SoundGallery::OnClickStop() {
    SoundManager::StopBGM(true, 1);
}

// ---- Effects and voices

void SoundGallery::PlayAt(float distance) {
    // The factors point 30 degrees off the z axis and nearly keep the length: 25 gives (12.5, 0,
    // 21.75), about 25.1 from the origin.
    SoundManager::OneShotSE(kWorldEffect, Vector3(distance / 2, 0, distance * 0.87f), "", 1, 1, true);
}
void SoundGallery::OnClickLoop() {
    const auto sound = SoundManager::GetInstance();
    // The manager's own list decides, not a flag kept here, so a loop that has ended in another
    // way can be started with one press.
    if (sound->GetAllActiveLoopSe().empty())
        SoundManager::LoopSE(kWorldLoop, walker_, 1, 1, true, SoundManager::SoundKind::None);
    else
        sound->StopAllSe();
}
void SoundGallery::OnClickVoice() {
    SoundManager::GetInstance()->PlayVoice(kVoice);
}

// ---- The desk

void SoundGallery::OnClickSnapshot() {
    snapshot_ = (snapshot_ + 1) % std::size(kSnapshots);
    SoundManager::ChangeMixerSnapshot(kSnapshots[snapshot_], 0.5f);
}
static float Next(float rate) {
    return rate > 0.9f ? 0.5f : 1;
}
void SoundGallery::OnClickMaster() {
    const auto sound = SoundManager::GetInstance();
    sound->SetMasterVolumeRate(Next(sound->MasterVolumeRate()));
}
void SoundGallery::OnClickMusic() {
    const auto sound = SoundManager::GetInstance();
    sound->SetBgmVolumeRate(Next(sound->BgmVolumeRate()));
}
void SoundGallery::OnClickMute() {
    SoundManager::SetMuteAtTemporary(!SoundManager::GetInstance()->MuteAtTemporary());
}
