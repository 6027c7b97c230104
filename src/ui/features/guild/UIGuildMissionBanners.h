#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
#include "protocol/event_ranking_list_struct.h"

class Label;
class ScrollPageController;
class TextureWidget;

// A season that runs, with how the player's guild stands in it.
class UIGuildMissionBanner : public NorwendBehaviour {
public:
    using Mission = NorwendData::GuildMissionData;
    using Standings = std::vector<Norwend::Network::mission_protocol::event_ranking_list_struct>;
    void Setup(const Mission& mission);
    void Setup(const Standings& standings);  // of all seasons

private:
    void OnBannerClick();
    Bound<Label> nameLabel{"nameLabel"}, scheduleLabel{"scheduleLabel"}, rankingLabel{"rankingLabel"},
        pointLabel{"pointLabel"};
    Bound<SceneObject> figures{"figures"};  // seen once the guild has some
    Bound<TextureWidget> pointIcon{"pointIcon"}, background{"background"};
    Handler onBannerClick_{"OnBannerClick", this, &UIGuildMissionBanner::OnBannerClick};
    Ptr<const Mission> missionData;
};

// The seasons that run, one page each.
class UIGuildMissionBannerManager : public NorwendBehaviour {
public:
    void Setup();
    void Setup(const UIGuildMissionBanner::Standings& standings);
    Routine LoadStandings();

private:
    Bound<SceneObject> bannerRootContainer{"bannerRootContainer"}, bannersRoot{"bannersRoot"},
        emptyBanner{"emptyBanner"};
    Bound<ScrollPageController> pageController{"pageController"};
    Template<UIGuildMissionBanner> bannerTemplate{"bannerTemplate"};
    std::vector<Ref<UIGuildMissionBanner>> banners;
};
