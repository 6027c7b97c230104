#pragma once
#include "core/NorwendBehaviour.h"
#include "devtools/GalleryMap.h"

// The dramas of the sample world, before a piece of it: ./run --show StoryGallery
class StoryGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFrame() override;
    void OnClickCrate() { Play(1); }
    void OnClickSong() { Play(2); }
    void Play(int code);

    Bound<SceneObject> choices{"choices"};
    GalleryMap map_;
    std::uint32_t drama_ = 0;
    Handler onClickCrate_{"OnClickCrate", this, &StoryGallery::OnClickCrate};
    Handler onClickSong_{"OnClickSong", this, &StoryGallery::OnClickSong};
};
