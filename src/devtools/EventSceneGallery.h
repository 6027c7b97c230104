#pragma once
#include "core/NorwendBehaviour.h"
#include "devtools/GalleryMap.h"

class Label;

// The acted scenes of the sample world, in a piece of it: ./run --show EventSceneGallery
class EventSceneGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFrame() override;
    void OnClickCrate() { Play(1001); }
    void OnClickRace() { Play(1002); }
    void Play(std::uint64_t code);

    Bound<Label> state{"state"};
    GalleryMap map_;
    Handler onClickCrate_{"OnClickCrate", this, &EventSceneGallery::OnClickCrate};
    Handler onClickRace_{"OnClickRace", this, &EventSceneGallery::OnClickRace};
};
