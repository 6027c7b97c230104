#pragma once
#include "core/NorwendBehaviour.h"
#include "models/hud/FeedModel.h"

class UIActiveFeedList;

// A banner above the entries of the list beside the field. It gets as small as they do.
class UIActiveFeedBannerBase : public NorwendBehaviour {
public:
    using OpenState = Norwend::Models::FeedModel::eFeedOpenState;
    void Setup(UIActiveFeedList& parent);
    virtual void SetFeedOpenState(OpenState state);
    virtual std::size_t Count() const { return 1; }  // that take turns in its place

private:
    BoundList<SceneObject> hideWidgetList{"hideWidgetList", 0};  // what only the open list has room for
};

// It rains or snows as nowhere else, for some days.
class UIBannerSpecialWeather : public UIActiveFeedBannerBase {
public:
    static bool CanView();

private:
    void OnClickBanner();
    Handler onClickBanner_{"OnClickBanner", this, &UIBannerSpecialWeather::OnClickBanner};
};

// Norwends can be led into battle at this hour.
class UIBannerNorwendBattle : public UIActiveFeedBannerBase {
public:
    bool CanView() const;

private:
    void OnClickBanner();
    Setting<unsigned> weekSchedule{"weekSchedule", 1};
    Handler onClickBanner_{"OnClickBanner", this, &UIBannerNorwendBattle::OnClickBanner};
};

// Seasons have left rewards.
class UIBannerContentsReward : public UIActiveFeedBannerBase {
    void OnClickBanner();
    Handler onClickBanner_{"OnClickBanner", this, &UIBannerContentsReward::OnClickBanner};
};
