#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Label.h"

class Button;
class Panel;
class ScrollView;
class Sprite;
class TextureWidget;

// Parts of templates that add one behaviour to the widget beside them.

// Shows an arrow while a list has more to show.
class ScrollViewReadMoreArrow : public NorwendBehaviour {
public:
    Bound<Sprite> readMoreArrowSprite{"readMoreArrowSprite"};
    Bound<ScrollView> scrollView{"scrollView"};
    Setting<float> extraOffset{"extraOffset"};
    Setting<bool> isNegativeMode{"isNegativeMode"};  // looks back to the start
    Setting<float> negativeOffset{"negativeOffset", 40};

private:
    void OnFrame() override;
    bool HasMore() const;
};

// Keeps a widget, and with `children` all below it, in one colour.
class WidgetColorModification : public NorwendBehaviour {
public:
    enum class UpdateType { Color, Alpha };
    Bound<Widget> m_widget{"m_widget", Absent};
    Setting<Color> color{"color"};
    Setting<UpdateType> m_updateType{"m_updateType"};
    Setting<bool> m_enable{"m_enable"};

protected:
    void OnFirstFrame() override;
    void OnShown() override { OnLateFrame(); }
    void OnLateFrame() override;
    void UpdateWidget(Widget& widget) const;
    virtual void UpdateColor();
};

class ChildWidgetColorModification : public WidgetColorModification {
public:
    BoundList<Widget> m_list{"m_list", 0};  // none: all below
    Setting<bool> m_findUI{"m_findUI"};     // looks for them once more
    bool FindChildWidget();                 // after the children have changed; false, and no more work, without any

private:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void UpdateColor() override;
    std::vector<Ref<Widget>> widgets_;
};

using SpriteColorModification = WidgetColorModification;

// Plays numbered sprites: 1203 is "anim12_03".
class SpriteFrameAnimation : public NorwendBehaviour {
public:
    Bound<Sprite> sprite{"sprite"};
    Setting<std::vector<int>> playList{"playList"};
    Setting<float> frameTime{"frameTime", 0.1f};
    Setting<bool> isLoop{"isLoop", true}, isStartPlay{"isStartPlay", true};

    void Play();
    void Stop(bool hide);  // hidden, it runs on unseen
    bool IsPlaying() const { return isPlaying_; }

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Show(std::size_t index);
    float workTime_ = 0;
    std::size_t playIndex_ = 0;
    bool isPlaying_ = false;
};

// Repeats the text of another label.
class UILabelCopyText : public Component {
public:
    enum class UpdateTiming { Shown, Frame, FirstFrame };
    Bound<Label> copySource{"copySource"};
    Setting<UpdateTiming> updateTiming{"updateTiming", UpdateTiming::Frame};
    BoundList<Label> copyTargets{"copyTargets", 0};  // none: the label beside it

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void UpdateLabel();
};

// An outline or shadow while it is enabled.
class UILabelEffect : public Component {
public:
    Bound<Label> label{"label"};
    Setting<Label::Effect> effect{"effect"};

private:
    void OnShown() override { label->effect = effect; }
    void OnHidden() override;
};

class UILocalizedTexture : public Component {
public:
    Bound<TextureWidget> uiTexture{"uiTexture", Absent};
    Setting<std::string> texturePath{"texturePath"};
    bool IsDataSet() const { return uiTexture && !texturePath->empty(); }

private:
    void OnFirstFrame() override;
};

class CostGoldView : public Component {
public:
    Bound<Label> label{"label"};
    Setting<Color> lackOfGoldLabelColor{"lackOfGoldLabelColor", {1, 0, 0, 1}};
    Setting<Color> defaultLabelColor{"defaultLabelColor", {0.5333f, 0.345f, 0.1647f, 1}};
    void SetCostLabelText(std::uint32_t cost);
    void UpdateLabelColor(bool isLack);
};

// Keeps a widget or panel a fixed number of layers above the one around it.
class RelationalDepthAttacher : public Component {
public:
    enum class Mode { Invalid, Panel, Widget };
    Setting<Mode> mode{"mode"};
    Setting<int> DepthOffset{"depthOffset"};
    void Attach();

private:
    void OnFirstFrame() override { Attach(); }
};

class SyncPosition : public Component {
public:
    enum class PositionUpdate { OnShown, OnFrame, OnFirstFrame, None };
    Bound<SceneObject> Target{"Target", Absent};
    Setting<bool> SyncTargetIsLocal{"SyncTargetIsLocal"};
    Setting<Vector3> MultiplePosition{"MultiplePosition", Vector3::One()}, AdditivePosition{"AdditivePosition"};
    Setting<PositionUpdate> Execute{"Execute"};
    void SyncTarget();

private:
    void OnShown() override;
    void OnFirstFrame() override;
    void OnFrame() override;
};

// A speech balloon that closes by itself. Its owner calls UpdateTime each frame.
class UIBalloon : public Component {
public:
    Bound<Label> contentLabel{"contentLabel"};
    BoundList<SceneObject> arrows{"arrows", 1};
    Bound<SceneObject> root{"root"};
    Setting<float> maxDuration{"maxDuration", 5};  // below 0: stays

    void Open(const std::string& description, int balloonArrowIndex);
    void Close();
    void UpdateTime();
    bool IsExpiredDurationTime() const { return currentDurationTime_ < 0; }

private:
    float currentDurationTime_ = 0;
};

class HitBox;

class UIButtonController : public NorwendBehaviour {
public:
    Bound<Button> button{"button"};
    Bound<HitBox> buttonCollider{"buttonCollider", Absent};
    Bound<SceneObject> buttonSelectedEffect{"buttonSelectedEffect", Absent};
    Bound<Label> buttonLabel{"buttonLabel", Absent};
    Setting<std::uint32_t> customerParam{"customerParam"};

    void SetupButtonLabel(const std::string& text);  // does nothing where the layout has fixed the text
    void SetupButtonAsSelected(bool selected);
    void SetupButtonEnable(bool enable);
    void ShowButton(bool show) { GetObject().SetActive(show); }
    std::uint32_t GetUinParam() const { return customerParam; }

private:
    void OnWake() override;
    bool isLabelFixed_ = false;
};

// Some buttons mean nothing in areas where the player may stay for some time only.
class UIBonusDungeonDisableUI : public NorwendBehaviour {
public:
    BoundList<Button> disabledButtons{"disabledButtons", 0};

private:
    void OnFirstFrame() override;
};
