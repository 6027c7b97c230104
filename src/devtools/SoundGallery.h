/*
 * Binds named handlers to the methods that play, stop and adjust sounds, and two fields to the
 * label and the mark that show the result. The near, far and too far buttons differ only in the
 * distance that they hand to PlayAt. What the gallery itself remembers between frames is the
 * walker and its place in the list of snapshots.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// Everything that is heard, by hand: ./run --show SoundGallery
class SoundGallery : public NorwendBehaviour {
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnClickFirst();
    void OnClickSecond();
    void OnClickBattle();
    void OnClickBack();
    void OnClickStop();
    void OnClickNear() { PlayAt(3); }
    void OnClickFar() { PlayAt(25); }
    void OnClickTooFar() { PlayAt(60); }
    void OnClickLoop();
    void OnClickVoice();
    void OnClickSnapshot();
    void OnClickMaster();
    void OnClickMusic();
    void OnClickMute();
    void PlayAt(float distance);

    Bound<Label> state{"state"};
    Bound<SceneObject> mark{"mark"};  // where the loop is heard from, seen from above
    Handler onClickFirst_{"OnClickFirst", this, &SoundGallery::OnClickFirst};
    Handler onClickSecond_{"OnClickSecond", this, &SoundGallery::OnClickSecond};
    Handler onClickBattle_{"OnClickBattle", this, &SoundGallery::OnClickBattle};
    Handler onClickBack_{"OnClickBack", this, &SoundGallery::OnClickBack};
    Handler onClickStop_{"OnClickStop", this, &SoundGallery::OnClickStop};
    Handler onClickNear_{"OnClickNear", this, &SoundGallery::OnClickNear};
    Handler onClickFar_{"OnClickFar", this, &SoundGallery::OnClickFar};
    Handler onClickTooFar_{"OnClickTooFar", this, &SoundGallery::OnClickTooFar};
    Handler onClickLoop_{"OnClickLoop", this, &SoundGallery::OnClickLoop};
    Handler onClickVoice_{"OnClickVoice", this, &SoundGallery::OnClickVoice};
    Handler onClickSnapshot_{"OnClickSnapshot", this, &SoundGallery::OnClickSnapshot};
    Handler onClickMaster_{"OnClickMaster", this, &SoundGallery::OnClickMaster};
    Handler onClickMusic_{"OnClickMusic", this, &SoundGallery::OnClickMusic};
    Handler onClickMute_{"OnClickMute", this, &SoundGallery::OnClickMute};

    // Made in OnFirstFrame. OnFrame uses it without a check, so it has to exist by then.
    Ref<SceneObject> walker_;
    // Index into kSnapshots, kept below its size by the modulo in OnClickSnapshot.
    std::size_t snapshot_ = 0;
};
