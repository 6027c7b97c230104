#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Typewriter;

// One look that a row may ask of its balloon, such as that of a shout.
class UIDramaBalloonType : public Component {
public:
    BoundList<SceneObject> partsObjects{"partsObjects", 0};  // seen with this type only
    Setting<std::string> playingAnimName{"playingAnimName"};
    Setting<int> charactersPerSecond{"charactersPerSecond", 40};
};

// How a balloon looks on the left, on the right, for both or for nobody. Its clips are those of its life: the first one
// opens it, each further one follows with the next line, until it goes.
class UIDramaBalloonLayout : public Component {
public:
    Bound<Label> TextLabel{"TextLabel"};
    Bound<Typewriter> TextTypewriterEffect{"TextTypewriterEffect", Absent};
    Bound<SceneObject> TapObject{"TapObject", Absent}, TailObject{"TailObject", Absent};
    Bound<SceneObject> SpeakerObject{"SpeakerObject", Absent};  // seen once another line has come
    Bound<Label> SpeakerLabel{"SpeakerLabel", Absent};
    Bound<Animation> Anim{"Anim", Absent};
    Setting<std::vector<std::string>> PlayAnimationClipNameList{"PlayAnimationClipNameList"};
    BoundList<UIDramaBalloonType> balloonTypeSettings{"balloonTypeSettings", 0};
};

// The words of one row.
class UIDramaTalkBalloonItem : public WindowBase {
public:
    void Set(const NorwendData::DramaData& row, Vector2 tail);
    void Next();  // a line has come, this balloon's own one first
    void Close() override;
    void OnCloseParent();  // at once: the talk is over, or the next line stands alone
    bool IsActiveTypewriterEffect() const;
    void FinishTypewriterEffect();

private:
    void OnWake() override;
    void Opened() override;
    void SetSetting(Ref<UIDramaBalloonType> type);
    std::vector<UIDramaBalloonLayout*> Layouts() const;

    Bound<UIDramaBalloonLayout> leftBalloonItem{"leftBalloonItem"}, rightBalloonItem{"rightBalloonItem"},
        narrationBalloonItem{"narrationBalloonItem"}, bothBalloonItem{"bothBalloonItem"};
    Setting<std::string> commonCloseAnimationClipName{"commonCloseAnimationClipName"};
    Ref<UIDramaBalloonLayout> active_;
    Ref<UIDramaBalloonType> type_;
    std::size_t step_ = 0;
};

// The last lines of a talk, the newest of which is being written.
class UIDramaTalkBalloon : public Component {
public:
    Vector2 tail{};        // from the middle of a balloon to whoever speaks on the right
    bool isAlone = false;  // the line before goes at once: it would lie over who speaks, or what he tells of

    void Request(const NorwendData::DramaData& row);  // one that nobody says shows nothing
    void Close();
    bool IsActiveTypewriterEffect() const;
    void FinishTypewriterEffect();

private:
    Template<UIDramaTalkBalloonItem> balloonItemTemplate{"balloonItemTemplate"};
    std::vector<Ref<UIDramaTalkBalloonItem>> items_;
    Ref<UIDramaTalkBalloonItem> top_;
};
