#pragma once
#include <array>
#include <map>

#include "models/hud/ListedFeeds.h"
#include "ui/features/hud/UIActiveFeed.h"

class Label;
class Sprite;
class UIActiveFeedQuestEmpty;
class UIActiveQuestFeed;
class UIActiveRaidFeed;
class UIActiveRaidFeedManager;
class UIBannerManager;
class UIBannerNorwendBattle;
class UIBannerSpecialWeather;
class UIDuelBannerManager;
class UINotificationBadgeController;

// What runs for the player, beside the field: his story, the quest that he follows and what he is told, and below them
// all the rest, once he wants to see it: missions, banners, and whatever takes its time. What has just begun and won't
// last is there without that, until he has had time to read it. One quest's button is lit, as
// long as he is on his way to it. On an upright screen the list is small while he stands before the boss of a raid,
// unless he opens it there.
class UIActiveFeedList : public NorwendBehaviour {
public:
    Event<UIActiveFeed::OpenState> FeedOpenAction;  // all that is in it gets another size

    void UpdateAllFeedInfo();  // builds it anew

    // ---- The way to a quest (FeedActions.cpp)
    bool IsActive(std::uint32_t questId) const { return CellOf(questId); }  // it is listed
    void ReActiveQuestFeed(std::uint32_t questId);                          // as if the player had pressed its button
    void AutoBtnCancel() { Select(nullptr); }                               // he goes nowhere
    void ShowAutoButtonEffect(bool isShow);

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;

    // ---- What is in it
    using Feeds = Norwend::Models::FeedModel::Feeds;
    void OnUpdateAllFeedInfo(const Feeds& feeds);
    Routine Build(std::vector<Norwend::Models::ListedFeed> feeds);
    void BeginAnew();
    void RemoveFormer();
    void AddActiveFeedCell(const Norwend::Models::ListedFeed& feed);
    UIActiveFeed* FormerCellOf(const UIActiveFeed::Record& record);
    UIActiveFeed& MakeCell(const UIActiveFeed::Record& record);
    void PlaceLast(SceneObject& cell);
    Template<UIActiveFeed>& TemplateOf(const UIActiveFeed::Record& record);
    void AddToRest(SceneObject& cell);
    std::size_t CountRest() const;
    void ShowRest();
    void OnClickRest();
    void GiveWay();

    void SetUpBanners();
    using BannerGroup = std::pair<std::uint32_t, bool>;  // its number; events come before others of the same
    void Place(const BannerGroup& group, SceneObject& banners);
    void SortBanners();
    void ShowBanners();
    std::array<SceneObject*, 3> LimitedBanners() const;
    void PlaceNews();
    void CountNews(float seconds);
    void MakeRaidFeed(const Feeds& feeds);

    void OnClickActiveFeedOpenAndClose();
    void SetFeedButtonSprite();
    UIActiveFeed::OpenState State() const;
    UIActiveFeed::OpenState NextState() const;  // what the button makes of it
    void OnMenuSize();
    void MakeRoomForBoss();
    void MakeRoom();

    // ---- What is done with it
    void OnClickActiveFeedButton(UIActiveFeed& cell) { ClickActiveFeedButton(cell, true); }
    void OnClickBackGroundButton(UIActiveFeed& cell);
    void ClickActiveFeedButton(UIActiveFeed& cell, bool fromUIEvent);
    void ClickQuest(UIActiveQuestFeed& cell, bool fromUIEvent);
    UIActiveQuestFeed* CellOf(std::uint32_t questId) const;
    void Select(UIActiveQuestFeed* cell);
    void SelectMoving();
    void OnAutoMoveStart() { SelectMoving(); }
    void OnAutoMoveStop() { AutoBtnCancel(); }
    void UpdateSelectedFeed(std::uint32_t feedId) { Start(SelectWhenThere(feedId)); }
    Routine SelectWhenThere(std::uint32_t feedId);
    void UpdateGetBountyFeed(Norwend::Models::QuestInfo& quest);
    void OnFieldMenuOpen() { ShowAutoButtonEffect(true); }
    void OnFieldMenuClose() { ShowAutoButtonEffect(false); }

    Bound<SceneObject> activeFeedGrid{"activeFeedGrid"}, bannerGrid{"bannerGrid"}, newsGrid{"newsGrid"};
    Template<UIActiveFeed> uiActiveSimpleFeed{"uiActiveSimpleFeed"}, uiActiveTimerFeed{"uiActiveTimerFeed"},
        uiActiveQuestFeed{"uiActiveQuestFeed"}, uiActiveMainFeed{"uiActiveMainFeed"};  // the last one: of his story
    Template<UIActiveFeedQuestEmpty> uiActiveFeedQuestEmpty{"uiActiveFeedQuestEmpty"};
    Template<UIActiveRaidFeed> uiActiveRaidBannerFeed{"uiActiveRaidBannerFeed"},
        uiActiveSpRaidBannerFeed{"uiActiveSpRaidBannerFeed"}, uiActiveEvRaidBannerFeed{"uiActiveEvRaidBannerFeed"};
    Template<UIBannerManager> eventBanner{"eventBanner"};
    Bound<UIDuelBannerManager> duelBannerManager{"duelBannerManager"};
    Bound<UIActiveRaidFeedManager> activeRaidFeedManager{"activeRaidFeedManager"};
    Bound<UIBannerSpecialWeather> localSpecialWeatherBanner{"localSpecialWeatherBanner"};
    Bound<UIBannerNorwendBattle> localNorwendBattleBanner{"localNorwendBattleBanner"};
    Bound<SceneObject> restButton{"restButton"}, moreWords{"moreWords"}, lessWords{"lessWords"},
        sizeButton{"sizeButton"};
    Bound<SceneObject> givesWayTo{"givesWayTo", Absent};  // what opens below the list, and may need its room
    Bound<Label> restCountLabel{"restCountLabel"}, sizeLabel{"sizeLabel"};
    // A reward or a raid waits there.
    Bound<UINotificationBadgeController> restNotificationControler{"restNotificationControler"};
    Bound<Sprite> feedOpenCloseButton{"feedOpenCloseButton"};
    Handler onClickOpenAndClose_{"OnClickActiveFeedOpenAndClose", this,
                                 &UIActiveFeedList::OnClickActiveFeedOpenAndClose};
    Handler onClickRest_{"OnClickRest", this, &UIActiveFeedList::OnClickRest};

    std::vector<Ref<UIActiveFeed>> activeFeedCells;
    std::vector<Ref<SceneObject>> emptyCells_;
    std::vector<Ref<SceneObject>> former_;                       // of the list before, while this one is built
    std::vector<Ref<SceneObject>> rest_;                         // those that he sees on demand
    std::multimap<BannerGroup, Ref<SceneObject>> bannerGroups_;  // from the top
    Ref<UIActiveQuestFeed> selectedActiveQuestFeed;
    RoutineHandle createRoutine;
    bool isntStart = true;        // its banners aren't there yet
    std::size_t shownCount_ = 0;  // of the rest
    bool isBeforeBoss_ = false, makesRoom_ = false;
    bool isGlowShown_ = true;  // not while a window hides what the field shows
    float UpdateCheckFeedTimer = 0;
};
