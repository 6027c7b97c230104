#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;
class Panel;
class RectWidget;
class ScrollView;
class Table;
class Tween;
class TweenScale;
class Widget;

// Parts of templates that fit a layout to its surroundings and keep texts moving.

// Keeps the distance to the right side of a panel that its layout was made for.
class UIChangePosByPanel : public Component {
public:
    Bound<Panel> BasePanel{"BasePanel", Absent};
    Setting<float> BaseSizePosX{"BaseSizePosX"};  // the width that the place was made for

private:
    void OnFirstFrame() override { OnFrame(); }
    void OnFrame() override;
};

// Shrinks with the width of a panel or widget.
class UIChangeScale : public Component {
public:
    Setting<float> BaseWidth{"BaseWidth"}, ScaleLimitMin{"ScaleLimitMin", 0.5f}, ScaleLimitMax{"ScaleLimitMax", 1};
    Setting<bool> OnStartOnly{"OnStartOnly"};
    Callback<> onChanged;  // once

protected:
    virtual float Width() const = 0;  // 0 without a base

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Rescale(float width);
    float savedWidth_ = 0;
};

class UIChangeScaleByPanel : public UIChangeScale {
public:
    Bound<Panel> BasePanel{"BasePanel", Absent};

private:
    float Width() const override;
};

class UIChangeScaleByWidget : public UIChangeScale {
public:
    Bound<Widget> BaseWidget{"BaseWidget", Absent};
    void Setup(Widget& widget, bool onStartOnly, const Callback<>& changed);

private:
    float Width() const override;
};

// Lets a pad widget grow until the whole has its smallest size.
class UIMinimumSizeGuarantor : public Component {
public:
    Bound<Widget> targetWidget{"targetWidget"}, padWidget{"padWidget"};
    Setting<Vector2> targetMinimumSize{"targetMinimumSize"};
    Bound<Table> table{"table", Absent};

private:
    void OnFrame() override;
};

// Two sets of anchors: without and with a campaign.
class UILayoutChanger : public NorwendBehaviour {
public:
    struct TargetAndRectsSetting {
        Bound<RectWidget> changeTarget{"changeTarget", Absent}, normalRect{"normalRect", Absent},
            campaignRect{"campaignRect", Absent};
    };
    enum class Mode { None, Normal, Campaign };
    GroupList<TargetAndRectsSetting, 8> settings{"settings"};
    void ChangeLayout(Mode mode);
    void ChangeLayoutIsCampaign(bool isCampaign) { ChangeLayout(isCampaign ? Mode::Campaign : Mode::Normal); }
};

// Fades a label in and out for ever, with the next text every few fades.
class UILabelTasitionControllerAlpha : public NorwendBehaviour {
public:
    Bound<Label> uiLabel{"uiLabel", Absent};
    Setting<float> duration{"duration", 1}, delay{"delay"};
    Setting<int> transitionTime{"transitionTime", 2};
    void Setup(std::vector<std::string> texts);  // none: it stops, transparent

private:
    void OnWake() override;
    void Fade();
    std::vector<std::string> texts_;
    std::size_t displayIndex_ = 0;
    bool fadesIn_ = false;
    int fadesLeft_ = 0;
};

// Hides what a layout doesn't want on some kinds of devices.
class UIPlatformContolActive : public Component {
public:
    Setting<bool> IsDisablePhone{"IsDisablePhone"}, IsDisableAndroid{"IsDisableAndroid"};
    Setting<bool> IsDisablePC{"IsDisablePC"}, IsDisableIOS{"IsDisableIOS"};  // never this client's

private:
    void OnWake() override;
};

class UITableColumnCountResizer : public Component {
public:
    Bound<Panel> panel{"panel"};
    Bound<Table> table{"table"};
    Bound<Widget> tableElement{"tableElement"};

private:
    void OnFirstFrame() override;
};

// Scrolls a table to one of its cells.
class UITablePosition : public Component {
public:
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Table> table{"table"};
    void ResetScrollViewPosition() { ScrollPosition(0); }
    void ScrollPosition(float position);  // how far below the start
    void ScrollPositionToCell(int index);
};

class UITweenRestarter : public Component {
public:
    Bound<Tween> tween{"tween"};

private:
    void OnShown() override;
};

// Takes the movement of another tween.
class UITweenScaleTemplateHelper : public Component {
public:
    Bound<TweenScale> tweenScaleTemplate{"tweenScaleTemplate"}, tween{"tween", Absent};
    void PlayForward();

private:
    void OnFirstFrame() override;
};
