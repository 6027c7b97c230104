#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class Toggle;
class UIItemDataIcon;

// What somebody gets at one step of a season.
class UIColosseumRankingRewardCell : public NorwendBehaviour {
public:
    struct Step {
        std::string name{}, score{};
        std::vector<std::pair<std::uint64_t, std::uint32_t>> items{};  // codes and counts
        bool isHere = false, isCleared = false;                        // where the player stands, or has been
        bool isNext = false;                                           // what he can still reach
    };
    void Setup(const Step& step);

private:
    Bound<Label> rankNameLabel{"rankNameLabel"}, scoreLabel{"scoreLabel"};
    BoundList<UIItemDataIcon> itemDataIcons{"itemDataIcons", 4};
    Bound<SceneObject> activeEffectOnject{"activeEffectOnject"}, clearIcon{"clearIcon"},
        charangeText{"charangeText", Absent};
};

// What a season of the colosseum gives: for the class that is reached, the place in the ranking, the score, and wins.
class UIColosseumRankingReward : public WindowBase {
public:
    enum class Category { Order, Rank, Achieved, Win };
    using Season = NorwendData::NewDuelSeasonData;
    static bool HasRewards(const Season& season);
    void Setup(std::uint32_t kind, const Season& season);  // one that has some

private:
    using Steps = std::vector<UIColosseumRankingRewardCell::Step>;
    static std::uint32_t RewardCode(const Season& season, Category category);
    Steps ClassSteps(std::uint32_t rewardCode) const;
    Steps OrderSteps() const;
    Steps AchievedSteps() const;
    void ChangeCategory(Category category);
    void OnChangeTab();
    void OnClickClose() { Close(); }

    Bound<Label> headLineLabel{"headLineLabel"}, rankNameLabel{"rankNameLabel"}, pointLabel{"pointLabel"},
        rankLabel{"rankLabel"}, achievedLabel{"achievedLabel"}, labelLimitWinCount{"labelLimitWinCount"};
    Bound<Sprite> emblemSprite{"emblemSprite", Absent};
    BoundList<Toggle> tabs{"tabs", 4};  // by Category
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> rootGridContainert{"rootGridContainert"};
    Template<UIColosseumRankingRewardCell> rankingCellObject{"rankingCellObject"};
    Handler onChangeTab_{"OnChangeTab", this, &UIColosseumRankingReward::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumRankingReward::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    Ptr<const Season> season_;
    std::uint32_t kind_ = 0;
    std::optional<Category> oldCategory;  // which the player has looked at last
    CellList<UIColosseumRankingRewardCell> rankObject;
};
