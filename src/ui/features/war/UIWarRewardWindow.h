#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Rows.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;
class UIItemDataIcon;
class UIRaceIcon;

// What a win, a place or the rank of one's species is worth in the war.
class UIWarRewardCell : public NorwendBehaviour {
public:
    struct Reward {
        std::string condition;
        std::uint64_t rewardItemCode = 0;
        bool isActive = false;  // the player gets it as things stand
    };
    void Set(const Reward& reward);

private:
    Bound<Label> mainScoreLabel{"mainScoreLabel"};
    Bound<SceneObject> activeEffectOnject{"activeEffectOnject"};
    BoundList<UIItemDataIcon> itemDataIcons{"itemDataIcons", 4};
};

// What the war will pay, and how the player and his species stand.
class UIWarRewardWindow : public WindowBase {
private:
    enum class Category { Group, Player, Species };
    void OnShown() override;
    void ShowStanding();
    void ShowRewards();
    void OnChangeTab();
    std::vector<UIWarRewardCell::Reward> Rewards() const;
    void OnClickClose() { Close(); }

    Bound<Label> recordLabel{"recordLabel"}, rankingLabel{"rankingLabel"}, scoreLabel{"scoreLabel"},
        powerScoreLabel{"powerScoreLabel"}, powerRankingLabel{"powerRankingLabel"};
    Bound<UIRaceIcon> speciesIcon{"speciesIcon"};
    BoundList<Toggle> tabs{"tabs", 3};  // by category
    Bound<CarouselTableView> rewardTableView{"rewardTableView"};
    Template<UIWarRewardCell> rewardCell{"rewardCell"};
    Handler onChangeTab_{"OnChangeTab", this, &UIWarRewardWindow::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarRewardWindow::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::WarMenuWindow}};
    Category selectedCategory_ = Category::Group;
    TableRows<UIWarRewardCell::Reward, UIWarRewardCell> rows_;
};
