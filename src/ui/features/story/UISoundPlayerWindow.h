/*
 * Declares the music box and the one type of cell that serves both its albums and its tracks. A
 * cell becomes one or the other by SetUpAlbum or SetUpTrack, and the window gives it the matching
 * onClick.
 */
#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class Table;

// An album, or a piece of music on one.
class UISoundPlayerCell : public NorwendBehaviour {
public:
    using Track = Ptr<const NorwendData::SoundPlayerData>;
    Callback<> onClick;
    void SetUpAlbum(std::uint32_t albumCode, const NorwendData::List<NorwendData::SoundPlayerData>& tracks);
    void SetUpTrack(const Track& track);

private:
    void OnShown() override;
    // Gets the playing track, or null for none, from the model's event and from both SetUp
    // methods.
    void UpdatePlayIcon(Track playing);
    void OnClickCell() { onClick(); }

    // SetUpAlbum leaves artistLabel alone, and SetUpTrack doesn't touch the jacket.
    Bound<Label> titleLabel{"titleLabel"}, artistLabel{"artistLabel", Absent};
    Bound<Sprite> jacket{"jacket", Absent};
    Bound<SceneObject> playIcon{"playIcon"};
    Handler onClickCell_{"OnClickCell", this, &UISoundPlayerCell::OnClickCell, Absent};
    std::uint32_t albumCode_ = 0;
    std::int32_t soundId_ = 0;  // 0: all of the album
};

// The music box of the Norwend: what is chosen plays in the field, too.
class UISoundPlayerWindow : public WindowBase {
public:
    enum class OPEN_VIEW_MODE { ALBUM, TRACK };  // TRACK: the album that is being played
    static void OpenSoundPlayerWindow(OPEN_VIEW_MODE mode);

private:
    void SetUp(OPEN_VIEW_MODE mode);
    void ShowAlbums();
    void OnClickTrack(std::uint32_t albumCode);
    void OnClickBack() { ShowAlbums(); }
    void OnClickClose() { Close(); }

    Bound<SceneObject> albumView{"albumView"}, trackView{"trackView"};
    Bound<Label> albumTitle{"albumTitle"}, silentLabel{"silentLabel"};
    Bound<Sprite> jacketSprite{"jacketSprite"};
    Bound<Table> albumGrid{"albumGrid"}, trackGrid{"trackGrid"};
    Template<UISoundPlayerCell> albumCell{"albumCell"}, trackCell{"trackCell"};
    Handler onClickBack_{"OnClickBack", this, &UISoundPlayerWindow::OnClickBack, Absent};
    // Closes the window from the track view too; only OnClickBack returns to the albums.
    BackHandler onClickClose_{"OnClickClose", this, &UISoundPlayerWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};
    // Albums and tracks have a list and a template each, so an album cell is never filled as a
    // track and its soundId_ stays 0.
    CellList<UISoundPlayerCell> albums_, tracks_;
};
