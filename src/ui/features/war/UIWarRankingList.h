#pragma once
#include "models/war/WarModel.h"
#include "models/war/WarRankingModel.h"
#include "ui/widgets/TableRows.h"

class Label;
class PopupList;
class Toggle;
class UIIcon;
class UIRaceIcon;

// A place in a ranking of the war, of a player or a guild. A touch opens the profile.
class UIWarRankingCell : public NorwendBehaviour {
public:
    using Row = Norwend::Models::WarRankingModelInfoList::WarRankingModelInfo;
    void Set(const Row& rankData, const Color& labelColor, bool isGuildMode);

private:
    void OnClickRankingCell();

    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, scoreLabel{"scoreLabel"};
    Bound<UIRaceIcon> raceIcon{"raceIcon"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Handler onClick_{"OnClickRankingCell", this, &UIWarRankingCell::OnClickRankingCell, Absent};
    std::uint32_t currentAccountId_ = 0, currentGuildId_ = 0;
    bool isGuild_ = false;
};

// The rankings of the war: of all players or those of one species, of guilds, and of friends. It asks each time that it
// comes into view.
class UIWarRankingList : public NorwendBehaviour {
private:
    using WarModel = Norwend::Models::WarModel;
    using WarRankingModel = Norwend::Models::WarRankingModel;
    using Ranking = Norwend::Models::WarRankingModelInfoList;
    void OnShown() override;
    void OnWarGoesOn();
    void OnChangeTab();
    void OnChangeRankingOptionPopupList();
    void OnCompleteRcvRankingData(const Ranking& ranking);
    void SetRankingOptionPopupList();
    static std::uint32_t ConvSpeciesToRankingType(WarModel::Species species);
    static std::string MyRank(const Ranking& ranking);

    Bound<Label> myRankLabel{"myRankLabel"}, aggregatingLavel{"aggregatingLavel"};
    Bound<CarouselTableView> playerRankingTableView{"playerRankingTableView"};
    Bound<SceneObject> rankingScrollView{"rankingScrollView"};
    Template<UIWarRankingCell> rankingCell{"rankingCell"};
    BoundList<Toggle> tabs{"tabs", 3};  // players, guilds, friends
    Bound<PopupList> rankingOptionPopupList{"rankingOptionPopupList"};
    Setting<Color> RankingLabelDefaultColor{"RankingLabelDefaultColor", Color::White()},
        RankingLabelHighlightColor{"RankingLabelHighlightColor", Color::White()};
    Handler onChangeTab_{"OnChangeTab", this, &UIWarRankingList::OnChangeTab};
    Handler onChangeSpecies_{"OnChangeRankingOptionPopupList", this, &UIWarRankingList::OnChangeRankingOptionPopupList};
    TableRows<UIWarRankingCell::Row, UIWarRankingCell> rows_;
};
