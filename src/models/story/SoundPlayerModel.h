#pragma once
#include <optional>

#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/SoundPlayerData.h"
#include "models/Model.h"
#include "models/TheField.h"

namespace Norwend::Models {

// The music that the player has chosen for the field.
class SoundPlayerModel : public Model<SoundPlayerModel> {
public:
    using Track = Ptr<const NorwendData::SoundPlayerData>;

    Track PlayingSoundTrack;  // null: the area's own music
    Event<Track> OnPlaySoundPlayer;

    static bool IsPlayingSoundTrack() { return static_cast<bool>(Get().PlayingSoundTrack); }
    // The track that plays already is stopped.
    void PlaySoundTrack(Track data) {
        const bool isSame = data && PlayingSoundTrack && data->soundId == PlayingSoundTrack->soundId;
        PlayingSoundTrack = isSame ? nullptr : data;
        TheField::ChooseMusicAnew();
        ForceOnPlaySoundTrack();
    }
    void ForceOnPlaySoundTrack() { OnPlaySoundPlayer.Raise(PlayingSoundTrack); }
    // The tracks of each album.
    static const auto& GetSoundPlayerData() { return Zoz::OrEmpty(Zoz::Tables().PartialData).SoundPlayerTable; }
};

}  // namespace Norwend::Models
