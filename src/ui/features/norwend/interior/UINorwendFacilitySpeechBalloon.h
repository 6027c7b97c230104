#pragma once
#include "UINorwendObjectPartsInfo.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class RectWidget;
class TweenScale;
class UIIcon;

// Over somebody aboard who says something now and then, beside whatever else has to be read there.
class UINorwendFacilitySpeechBalloon : public UINorwendObjectPartsInfo {
public:
    void SetSpeaker(Ptr<const NorwendData::PersonTableData> person);  // whose face is seen beside the words
    void SetMessage(const std::vector<std::string>& texts);           // what is being said is said to its end
    static bool IsSomebodySpeaking();                                 // whoever has time waits until he has ended
    std::optional<Rect> PlaceOfSpeaker() const;                       // on the screen; none: nobody is seen there

protected:
    void OnWake() override;
    void OnShown() override;
    void OnLateFrame() override;

private:
    Routine Speech();

    Bound<SceneObject> speechBalloonObject{"speechBalloonObject"};
    Bound<Label> messageText{"messageText"};
    Bound<UIIcon> speakerIcon{"speakerIcon"};
    Bound<RectWidget> speakerPlace{"speakerPlace", Absent};
    Bound<TweenScale> scaleTween{"scaleTween"};
    Setting<float> speechBalloonCloseTime{"speechBalloonCloseTime", 5},
        speechBalloonOpneTime{"speechBalloonOpneTime", 5};  // seconds
    std::vector<std::string> messages;
    RoutineHandle speech_;
    Vector3 home_;  // of the balloon, over his head
};
