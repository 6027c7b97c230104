#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;
class UIItemDataIcon;

// What a floor, or some places of the ranking, are worth.
class UITowerRewardCell : public NorwendBehaviour {
public:
    struct Row {
        std::string title;
        Ptr<const NorwendData::TowerRewardData> rewards;
        bool isActive = false, hasCleared = false;
    };
    void Draw(const Row& row);

private:
    Bound<Label> TitleLabel{"TitleLabel"};
    BoundList<UIItemDataIcon> ItemIcons{"ItemIcons", 4};
    Bound<SceneObject> ActiveSymbol{"ActiveSymbol"}, ClearedSymbol{"ClearedSymbol"};
};

// What a tower is worth: by the player's place at the end of its season, and by floor.
class UITowerRewardWindow : public WindowBase {
public:
    enum class RewardKind { Season, Floor };
    struct Standing {
        std::uint32_t rank = 0;  // 0: none
        std::uint64_t score = 0;
        std::uint32_t floor = 0, highestFloor = 0;  // the next one, and the highest that he has come to
        bool isAllClear = false;
    };
    static void Create(std::uint32_t towerCode, const Standing& standing);

private:
    using Row = UITowerRewardCell::Row;
    void SetUp(std::uint32_t towerCode, const Standing& standing);
    void ShowRewards(RewardKind kind);
    void OnChangeTab();
    void OnClickClose() { Close(); }

    Bound<Label> headLabel{"headLabel"}, scoreLabel{"scoreLabel"}, rankLabel{"rankLabel"}, floorLabel{"floorLabel"};
    Bound<SceneObject> currentScoreRoot{"currentScoreRoot"};
    BoundList<Toggle> tabs{"tabs", 2};                                // by RewardKind
    Setting<Color> seasonTabColor{"seasonTabColor", Color::White()};  // where there are rewards for a season
    Bound<CarouselTableView> rewards{"rewards"};
    Template<UITowerRewardCell> rewardCell{"rewardCell"};
    Handler onChangeTab_{"OnChangeTab", this, &UITowerRewardWindow::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UITowerRewardWindow::OnClickClose};

    std::vector<Row> season_, floors_;
    RewardKind kind_ = RewardKind::Season;  // stays for the next time
    TableRows<Row, UITowerRewardCell> rows_;
};
