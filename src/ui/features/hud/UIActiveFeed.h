#pragma once
#include "core/NorwendBehaviour.h"
#include "models/hud/FeedModel.h"

class Button;
class Label;
class ProgressBar;
class TextureWidget;

// The text of an entry, or several in turns, and how long it still takes. It keeps its width meanwhile, so that the
// button beside it stays where it is.
class UIActiveFeedLabel : public NorwendBehaviour {
public:
    using Lines = Norwend::Models::FeedBaseInfo::Lines;
    void Setup(const std::string& overview) { Setup(Lines{overview}, false); }
    void Setup(const Lines& overview, bool isFinish);  // what is finished takes no more time
    void UpdateRemainingTimeLabel(const std::string& text);

private:
    void OnFrame() override;
    void KeepWidth(float width);

    Bound<Label> overviewLabel{"overviewLabel"}, remainingTimeLabel{"remainingTimeLabel", Absent};
    Setting<float> overviewRotationTime{"overviewRotationTime", 3};  // seconds for each text
    Lines overviewLabels;
    std::size_t currentOverviewIndex = 0;
    float timer = 0;  // seconds left for this one
};

// One entry of the list beside the field, with a button for what it tells of. It keeps its record, whatever becomes of
// that in the model. By itself it is a short notice.
class UIActiveFeed : public NorwendBehaviour {
public:
    using Record = Shared<Norwend::Models::FeedBaseInfo>;
    using OpenState = Norwend::Models::FeedModel::eFeedOpenState;

    Event<UIActiveFeed&> OnActiveFeedButton, OnClickBackGroundButton;
    Record BaseInfo;
    bool IsComplite = false;  // what takes its time is done

    virtual void Setup(const Record& record);
    void SetFeedOpenState(OpenState state);     // at once
    void BackGroundAnimation(OpenState state);  // with all others

protected:
    virtual void OnClickActiveFeedButton() { OnActiveFeedButton.Raise(*this); }
    virtual void OnClickBackGround() { OnClickBackGroundButton.Raise(*this); }
    void SetLocalizedFeedTexture(const std::string& fileName);

    Bound<UIActiveFeedLabel> uiActiveFeedlabel{"uiActiveFeedlabel", Absent};
    Bound<Button> activeFeedButton{"activeFeedButton", Absent};
    Handler onClickActiveFeedButton_{"OnClickActiveFeedButton", this, &UIActiveFeed::OnClickActiveFeedButton, Absent};
    Handler onClickBackGround_{"OnClickBackGround", this, &UIActiveFeed::OnClickBackGround, Absent};

private:
    Routine Resize(float scale);
    void ShowTexts(OpenState state);

    Bound<TextureWidget> localizedFeedButton{"localizedFeedButton", Absent};
    BoundList<SceneObject> HideOnClosedList{"HideOnClosedList", 0};
    Setting<std::vector<float>> scales{"scales", {1, 0.8f, 0.8f}};  // by OpenState
    RoutineHandle resizing_;
    std::string buttonPicture_;  // that was last asked for
};

// Something that is being made. Its button leads to what makes it faster.
class UIActiveTimerFeed : public UIActiveFeed {
public:
    void Setup(const Record& record) override;

private:
    void OnFrame() override { UpdateRemainingTimeLabel(); }
    void UpdateRemainingTimeLabel();
    Bound<ProgressBar> timeProgressBar{"timeProgressBar"};
    Shared<Norwend::Models::FeedTimeFacilityBaseInfo> job_;
};
