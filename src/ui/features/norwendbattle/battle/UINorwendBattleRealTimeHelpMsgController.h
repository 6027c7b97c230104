#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Widget;

// Tells new players what the controls are for, one after the other, with a ring around each of them.
class UINorwendBattleRealTimeHelpMsgController : public NorwendBehaviour {
public:
    void Init();
    void OpenMsgUI(SceneObject& control, const std::string& text, float maxTime);

private:
    void OnFrame() override;
    void Place();
    void PlaceText(const Widget& control);

    void PointTo(Vector2 from, Vector2 to, float length);

    Bound<Widget> msg{"msg"}, msgMark{"msgMark"}, msgLine{"msgLine"};
    Bound<SceneObject> msgPointer{"msgPointer"}, msgTip{"msgTip"};  // from the words to what they mean
    Bound<Label> msgLabel{"msgLabel"};
    BoundList<SceneObject> helpTargets{"helpTargets", 0};    // what it tells of, the most important first
    Setting<std::vector<std::string>> helpKeys{"helpKeys"};  // and the ends of their texts' names
    Setting<float> maxTime{"maxTime", 5};
    std::size_t next_ = 0;
    float checkLeftTime_ = 0, timeLeft_ = 0;
    Ref<SceneObject> target_;
};

// Shows the player which controls are meant, by a ring around each.
class UINorwendBattleFieldMenuTutorialCtrl : public NorwendBehaviour {
public:
    void ActiveCopy() { copyRoot->SetActive(true); }
    void HideCopy() { copyRoot->SetActive(false); }

private:
    void OnFrame() override;
    Bound<SceneObject> copyRoot{"copyRoot"};
    BoundList<Widget> origins{"origins", 0}, copies{"copies", 0};
};
