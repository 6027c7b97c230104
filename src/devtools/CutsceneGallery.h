#pragma once
#include "core/NorwendBehaviour.h"
#include "devtools/GalleryMap.h"

class CutscenePlayer;
class CutsceneTimeline;
class Label;

// A cutscene before a piece of the sample world, as the field plays it: ./run --show CutsceneGallery
class CutsceneGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFrame() override;
    void OnClickPlay();
    void OnClickPause();
    void OnClickBack() { Scrub(-60); }
    void OnClickForward() { Scrub(60); }
    void Scrub(float frames);  // and holds it there
    CutscenePlayer* Player() const;
    Routine Play();

    Bound<Label> state{"state"};
    Bound<SceneObject> start{"start"}, control{"control"};
    Bound<CutsceneTimeline> timeline{"timeline"};
    GalleryMap map_;
    RoutineHandle playing_;
    Handler onClickPlay_{"OnClickPlay", this, &CutsceneGallery::OnClickPlay};
    Handler onClickPause_{"OnClickPause", this, &CutsceneGallery::OnClickPause};
    Handler onClickBack_{"OnClickBack", this, &CutsceneGallery::OnClickBack};
    Handler onClickForward_{"OnClickForward", this, &CutsceneGallery::OnClickForward};
};
