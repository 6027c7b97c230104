#pragma once
#include "core/NorwendBehaviour.h"

class Button;
class ClipData;
class CutscenePlayer;
class Label;
class Track;

// What happens when in a cutscene: a row for each track, in which its clips lie as long as they last. A tap on one goes
// there. Authors try out others, which end with the cutscene; what is good they write into its layout.
class CutsceneTimeline : public NorwendBehaviour {
public:
    void Show(CutscenePlayer* player);  // null: none is there

private:
    struct Bar {
        Ref<ClipData> clip;
        Ref<Track> track;
        Ref<Button> button;
    };
    void OnFrame() override;
    void Build();
    void AddRow(const std::string& name, Track& track);
    float PlaceOf(float frame) const;
    void OnClickClip();
    void OnClickCopy();  // to the frame that is seen
    void OnClickRemove();
    void OnClickMove();  // to the next track of the same actor
    void Changed(const Track& track);

    Bound<SceneObject> rows{"rows"}, playHead{"playHead"};
    Template<Label> nameTemplate{"nameTemplate"};
    Template<Button> clipTemplate{"clipTemplate"};
    Bound<Label> chosenLabel{"chosenLabel"};
    Ref<CutscenePlayer> player_;
    std::vector<Bar> bars_;
    Ref<ClipData> chosen_;
    bool isOutdated_ = false;
    Handler onClickClip_{"OnClickClip", this, &CutsceneTimeline::OnClickClip, Absent};
    Handler onClickCopy_{"OnClickCopy", this, &CutsceneTimeline::OnClickCopy};
    Handler onClickRemove_{"OnClickRemove", this, &CutsceneTimeline::OnClickRemove};
    Handler onClickMove_{"OnClickMove", this, &CutsceneTimeline::OnClickMove};
};
