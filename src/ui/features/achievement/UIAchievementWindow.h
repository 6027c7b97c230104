#pragma once
#include "UIAchievementScrollViewItem.h"
#include "core/WindowIndex.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UINumberBadgeController;

// The player's achievements, a tab for each kind: he claims one after the other what they are worth, or all of a tab.
class UIAchievementWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;
    void TemporirityDisplay(bool show) override;

private:
    using Model = Norwend::Models::AchievementModel;
    using Row = UIAchievementScrollViewItem;
    using Entity = Row::Entity;

    void OnShown() override;
    void OnHidden() override { SetFast(false); }
    void UpdateTabBadge();
    void SelectMostUnReceiptBadgeTab();
    void OnTapTab();
    void ResetTable(bool fromStart);
    void OnRcvParam();

    void NotifyReceipt(Row& row);
    Routine Reposition(Ref<Row> row);
    void OnRefusedReward(std::uint32_t code, std::uint32_t result);
    void OnInventoryOverflow();

    void OnClickAutoReceipt();
    void SetAutoReceipt(bool isOn);
    Routine Run();
    Routine AutoReceipt();
    Routine Claim(Ref<Row> row);
    void TellClaimed();
    void EndAutoReceipt();
    void SetFast(bool isFast);

    void OnClickBeatGuide();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 6};
    BoundList<UINumberBadgeController> badges{"badges", 6};
    Bound<UINumberBadgeController> beatGuideBadge{"beatGuideBadge", Absent};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Row> scrollViewItemTemplate{"scrollViewItemTemplate"};
    Bound<SceneObject> blocker{"blocker"}, emptyLabel{"emptyLabel", Absent};
    Bound<Button> btnAutoReceipt{"btnAutoReceipt"};
    Bound<Label> labelAutoReceiptBtn{"labelAutoReceiptBtn"};
    using Me = UIAchievementWindow;
    Handler onTapTab_{"OnTapTab", this, &Me::OnTapTab}, onAuto_{"OnClickAutoReceipt", this, &Me::OnClickAutoReceipt},
        onBeatGuide_{"OnClickBeatGuide", this, &Me::OnClickBeatGuide};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    Model::TabCategory currentCategory_ = Model::TabCategory::AllTab;
    TableRows<Entity, Row> rows_;
    RoutineHandle reposition_, run_, autoReceipt_, claim_;
    bool isAutoReceipt_ = false, isFast_ = false;
    std::map<std::uint64_t, std::uint32_t> claimed_;  // by runs, and not told yet
};
