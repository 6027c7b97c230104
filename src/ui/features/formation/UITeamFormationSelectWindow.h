/*
 * Declares the window that chooses a team's formation, the cell for each formation in it, and the
 * window that shows what learning or raising one costs. The caller sets the group and the listener
 * on the first window, and gets one code back at most for each decision. Cells report a tap to the
 * first window through OnSelected, but open the cost window themselves. Both windows take their
 * data from the models and redraw on their news.
 */
#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Table;
class UICampaignBand;
class UIIcon;
class UIItemDataIcon;
class UINotificationBadgeController;

// A formation that a team can stand in, or that the player could learn.
class UITeamFormationSelectCell : public NorwendBehaviour {
public:
    using Data = NorwendData::BattleFormationTableData;
    Bound<UIIcon> iconTexture{"iconTexture"};
    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"}, enhanceLabel{"enhanceLabel"};
    Bound<Button> enhanceButton{"enhanceButton"};
    Bound<SceneObject> selectedFrame{"selectedFrame"};
    Callback<UITeamFormationSelectCell&> OnSelected;

    void Setup(const Data& data, bool isOwned);
    void Select(bool isSelected);
    // Valid only after Setup, as data_ points to nothing before that.
    const Data& FormationData() const { return *data_; }

private:
    // Only a known formation can be selected. A tap on one that isn't known does the same as its
    // upgrade button.
    void OnSelectedCell() { isOwned_ ? OnSelected(*this) : OnUpgradeButton(); }
    void OnUpgradeButton();
    Handler onSelected_{"OnSelectedCell", this, &UITeamFormationSelectCell::OnSelectedCell, Absent},
        onUpgrade_{"OnUpgradeButton", this, &UITeamFormationSelectCell::OnUpgradeButton, Absent};
    // Points to the row given to Setup; the cell doesn't copy it.
    Ptr<const Data> data_;
    bool isOwned_ = false;
};

// Chooses the formation of a team among those that the player knows, and leads to the next ones.
class UITeamFormationSelectWindow : public WindowBase {
public:
    // Set this before Open, which draws the list and marks the cell of this group. It then follows
    // the player's taps, even if they cancel.
    std::uint32_t coordinatedFormationGroup = 0;  // that the team stands in
    Callback<std::uint64_t> ChangeFormation;      // hears the code once the player has decided
    void Open() override;
    void Close() override;

private:
    void OnShown() override;
    void Opened() override;
    void OnGetFormationSucceeded();
    void ShowFormations();
    void AddCell(const NorwendData::BattleFormationTableData& data, bool isOwned);
    void OnSelectedCell(UITeamFormationSelectCell& cell);
    void OnDecideButton();
    void OnCancelButton() { Close(); }

    Template<UITeamFormationSelectCell> formationCellPrefab{"formationCellPrefab"};
    Bound<::Table> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView", Absent};
    Handler onDecide_{"OnDecideButton", this, &UITeamFormationSelectWindow::OnDecideButton};
    BackHandler onCancel_{"OnCancelButton", this, &UITeamFormationSelectWindow::OnCancelButton};
    std::vector<Ref<UITeamFormationSelectCell>> cells_;
};

// What a formation, or its next level, costs.
class UITeamFormationUpgradeWindow : public WindowBase {
public:
    // With isOwned true, code means the level to be reached, not the one the player has. With
    // false it is the formation to be learned.
    void Setup(std::uint64_t code, bool isOwned);
    void Open() override;
    void Close() override;

private:
    void OnShown() override;
    // Scrolls or gold may have changed, so everything is worked out again for the same code.
    void OnInventoryUpdated() { Setup(code_, isOwned_); }
    // Returns whether there are enough scrolls, which then decides the button, the badge and the
    // text about gold.
    bool ShowScrolls(const NorwendData::BattleFormationTableData& data);
    void ShowGold(const NorwendData::BattleFormationTableData& data, bool hasScrolls);
    void OnDecideButton();
    void OnCancelButton() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, detailLabel{"detailLabel"};  // of the formation
    Bound<Label> nowLabel{"nowLabel", Absent};                          // what the level before it gives
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> nameLabel{"nameLabel"}, requireLabel{"requireLabel"}, goldLabel{"goldLabel"},
        resultLabel{"resultLabel"}, enhanceLabel{"enhanceLabel"};
    Bound<Button> enhanceButton{"enhanceButton"};
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};
    Setting<Color> defaultGoldLabelColor{"defaultGoldLabelColor", {0.57f, 0.3f, 0.04f, 1}},
        lackLabelColor{"lackLabelColor", {1, 0, 0, 1}};
    Handler onDecide_{"OnDecideButton", this, &UITeamFormationUpgradeWindow::OnDecideButton, Absent};
    BackHandler onCancel_{"OnCancelButton", this, &UITeamFormationUpgradeWindow::OnCancelButton};

    // Kept so that Setup can be repeated with the same arguments when the inventory changes or a
    // campaign ends.
    std::uint64_t code_ = 0;
    bool isOwned_ = false;
    // Both are written together in ShowGold and must match: the price after any campaign, and that
    // campaign's code or 0.
    std::uint32_t costGold_ = 0, campaignCode_ = 0;
};
