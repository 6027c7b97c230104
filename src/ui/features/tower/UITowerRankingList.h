#pragma once
#include <map>

#include "field/managers/TowerManager.h"
#include "ui/widgets/AwaitedAnswers.h"
#include "ui/widgets/TableRows.h"

class Label;
class Toggle;
class UIIcon;

// A place in the ranking of a tower: a player's or a guild's.
class UITowerScoreCell : public NorwendBehaviour {
public:
    void Set(const Norwend::Zoz::TowerRankingInventory& rankData, const Color& labelColor,
             const NorwendData::TowerData& towerData);

private:
    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, pointLabel{"pointLabel"},
        floorLabel{"floorLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// The ranking of a tower: of players, guilds or friends, each behind a tab, and the player's own place.
class UITowerRankingList : public NorwendBehaviour {
public:
    static constexpr std::uint32_t RankingBeginPosition = 1, RankingEndPosition = 100;
    void Show(std::uint32_t towerCode);  // 0: of none

private:
    using Manager = Norwend::Zoz::TowerManager;
    using Kind = Manager::RankingType;
    using Place = Norwend::Zoz::TowerRankingInventory;
    void OnShown() override;
    void OnChangeTab();
    void Ask();
    template <Kind kind>
    void OnAnswer();
    void OnOwnAnswer();
    void Show(const std::vector<Place>& places);

    BoundList<Toggle> tabs{"tabs", 3};  // players, guilds, friends
    Bound<CarouselTableView> places{"places"};
    Template<UITowerScoreCell> scoreCell{"scoreCell"};
    Bound<Label> ownRankLabel{"ownRankLabel"};
    Bound<SceneObject> headContainer{"headContainer"};  // tabs and own place
    Bound<SceneObject> noDataLabel{"noDataLabel"}, noRankingLabel{"noRankingLabel"};
    Setting<Color> RankingLabelDefaultColor{"RankingLabelDefaultColor", Color::White()},
        RankingLabelHighlightColor{"RankingLabelHighlightColor", Color::White()};
    Handler onChangeTab_{"OnChangeTab", this, &UITowerRankingList::OnChangeTab};

    std::uint32_t towerCode_ = 0;
    Kind kind_ = Kind::User;
    std::map<Kind, AwaitedAnswers> awaited_;
    TableRows<Place, UITowerScoreCell> rows_;
};
