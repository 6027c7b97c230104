/*
 * Declares a list window for one season's fish ranking and the cell that shows one entry of it. An
 * answer reaches the window through OnRecvFishingRanking, which carries the season number, one
 * separate entry and the ranking itself. The cells share one type and are held in a CellList next
 * to their Template.
 */
#pragma once
#include "masterdata/Forward.h"
#include "models/fishing/FishingRecordModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIIcon;

// A large fish, and who has caught it.
class UIFishingRankingCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::FishingRecordModel::Entry& fish);

private:
    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"},
        fishNameLabel{"fishNameLabel"}, pointLabel{"pointLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// The largest fish of the season.
class UIFishingRankingWindow : public WindowBase {
public:
    void Open() override;

private:
    using Model = Norwend::Models::FishingRecordModel;
    void OnShown() override;
    void ChooseSeason();
    void OnRecvFishingRanking(std::uint32_t season, const Model::Entry& self, const Model::Ranking& ranking);
    void ShowRanking(const Model::Ranking& ranking);
    void OnClickRewardInfo();
    void OnClickHelp();
    void OnClickClose() { Close(); }

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> table{"table"}, objHeld{"objHeld"};
    Template<UIFishingRankingCell> cellBase{"cellBase"};
    Bound<Label> labelTitle{"labelTitle"}, labelPeriod{"labelPeriod"}, labelDescription{"labelDescription"},
        labelFishName{"labelFishName"}, labelFishSize{"labelFishSize"};
    using Me = UIFishingRankingWindow;
    Handler onClickRewardInfo_{"OnClickRewardInfo", this, &Me::OnClickRewardInfo};
    Handler onClickHelp_{"OnClickHelp", this, &Me::OnClickHelp};
    // Bound as a BackHandler, unlike the two above, so the back key closes the window as well as
    // the button.
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    // The row is const: the window reads the season and can't change it.
    Ptr<const NorwendData::FishSeasonData> seasonData;
    CellList<UIFishingRankingCell> cells;
};
