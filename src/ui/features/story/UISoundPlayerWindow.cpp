/*
 * Runs the music box: a view of albums and a view of one album's tracks, of which one is active at
 * a time. A click on an album leads to OnClickTrack, which fills the second view; a click on a
 * track goes to SoundPlayerModel. The windows don't mark what is playing: each cell follows the
 * model's event and compares the track with its own codes.
 */
#include "UISoundPlayerWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/SoundPlayerData.h"
#include "masterdata/TextOf.h"
#include "models/story/SoundPlayerModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::SoundPlayerModel;

COMPONENT(UISoundPlayerCell);
COMPONENT(UISoundPlayerWindow);

// ---- An album or a track

void UISoundPlayerCell::SetUpAlbum(std::uint32_t albumCode,
                                   const NorwendData::List<NorwendData::SoundPlayerData>& tracks) {
    // soundId_ isn't set here; its 0 makes UpdatePlayIcon accept each track of the album.
    albumCode_ = albumCode;
    titleLabel->text = FormatText(TextOf("DIC_SOUND_PLAYER_ALBUM_VOL"), albumCode);
    // The first track that has a jacket lends it to the album: from "", "a", "b" it is "a". If
    // none has one, the sprite stays as it was.
    const auto pictured =
        std::find_if(tracks.begin(), tracks.end(), [](const auto& track) { return !track.jacket.Str().empty(); });
    if (pictured != tracks.end())
        UIUtility::SetSprite(jacket, pictured->jacket.Str(), true);
    // The event only tells of later changes, so what is playing already has to be asked for here.
    UpdatePlayIcon(SoundPlayerModel::Get().PlayingSoundTrack);
}
void UISoundPlayerCell::SetUpTrack(const Track& track) {
    albumCode_ = track->albumCode;
    soundId_ = track->soundId;
    titleLabel->text = track->title.Str();
    UIUtility::SetLabelText(artistLabel, track->artist.Str());
    UpdatePlayIcon(SoundPlayerModel::Get().PlayingSoundTrack);
}
void UISoundPlayerCell::OnShown() {
    Follow(SoundPlayerModel::Get().OnPlaySoundPlayer, &UISoundPlayerCell::UpdatePlayIcon);
}
void UISoundPlayerCell::UpdatePlayIcon(Track playing) {
    // If sound 12 of album 3 is playing, the cell of album 3 and that of track 12 show the icon,
    // but track 5 of the album doesn't. With null nothing is playing, and the icon goes off.
    UIUtility::SetActive(playIcon,
                         playing && playing->albumCode == albumCode_ && (!soundId_ || playing->soundId == soundId_));
}

// ---- The box

void UISoundPlayerWindow::OpenSoundPlayerWindow(OPEN_VIEW_MODE mode) {
    WindowManager::CreateAndOpen<UISoundPlayerWindow>([mode](UISoundPlayerWindow& window) { window.SetUp(mode); });
}
void UISoundPlayerWindow::SetUp(OPEN_VIEW_MODE mode) {
    auto& sound = Config::GetGameConfig();
    // One of the three is enough to silence the music. This is read when the window is set up, so
    // a later change of the settings doesn't move the label.
    UIUtility::SetActive(silentLabel, sound.IsMute.value() || !sound.MasterVolume.value() || !sound.BGMVolume.value());
    const auto& playing = SoundPlayerModel::Get().PlayingSoundTrack;
    // TRACK needs something that is playing; otherwise the albums are shown.
    if (mode == OPEN_VIEW_MODE::TRACK && playing)
        OnClickTrack(playing->albumCode);
    else
        ShowAlbums();
}
void UISoundPlayerWindow::ShowAlbums() {
    UIUtility::SetActive(albumView, true);
    UIUtility::SetActive(trackView, false);
    albums_.Show(albumGrid, albumCell, SoundPlayerModel::GetSoundPlayerData(),
                 [this](UISoundPlayerCell& cell, const auto& album) {
                     // The key is copied into the click, which comes long after album has gone out
                     // of scope.
                     cell.onClick = {this, [this, code = album.key] { OnClickTrack(code); }};
                     cell.SetUpAlbum(album.key, album.value);
                 });
}
void UISoundPlayerWindow::OnClickTrack(std::uint32_t albumCode) {
    const auto tracks = SoundPlayerModel::GetSoundPlayerData().Find(albumCode);
    // Leaves before the views are switched, and makes sure that tracks[0] exists.
    if (tracks.empty())
        return;
    UIUtility::SetActive(albumView, false);
    UIUtility::SetActive(trackView, true);
    albumTitle->text = FormatText(TextOf("DIC_SOUND_PLAYER_ALBUM_TITLE"), albumCode);
    UIUtility::SetSprite(jacketSprite, tracks[0].jacket.Str(), true);
    tracks_.Show(trackGrid, trackCell, tracks, [this](UISoundPlayerCell& cell, const auto& track) {
        // The click keeps a pointer and no copy, so the rows must live as long as the cells.
        const UISoundPlayerCell::Track row = &track;
        cell.onClick = {this, [row] { SoundPlayerModel::Get().PlaySoundTrack(row); }};
        cell.SetUpTrack(row);
    });
    if (auto* scroll = trackGrid->GetObject().FindAbove<ScrollView>())
        scroll->ResetPosition();
}
