/*
 * Declares the list of worlds and its cell. The list fills a grid with copies of the template and
 * gives each a callback to Select; the cell knows its world and whether it was the last one, but
 * leaves the selection to the list. The choice goes out through OnSelectionWorld, which the owner
 * sets before opening, because a lone world is reported during Open.
 */
#pragma once
#include "app/AccessPoint.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Grid;
class Label;
class ScrollView;
class Toggle;

// A world as the player sees it in the list.
class UIWorldListItem : public NorwendBehaviour {
public:
    using World = Shared<const Norwend::Zoz::WorldConnectionInfo>;

    // Must come before the cell is clicked or asked for its world, as it supplies both the world
    // and the callback.
    void Setup(World world, const Callback<UIWorldListItem&>& onSelected);
    const World& WorldInfo() const { return world_; }
    bool IsLastLogined() const { return isLastLogin_; }
    // Changes the frame alone; which cell counts as selected is kept by the list.
    void SetSelected(bool selected);
    void OnClick() override { onSelected_(*this); }

private:
    void OnDefaultBuild() override;
    Bound<Label> nameLabel{"nameLabel"}, worldStatus{"worldStatus"};
    // Indexed by the world's status, so the order of the colours must match the status values.
    Setting<std::vector<Color>> statusOutlines{"statusOutlines"};
    // These parts may be missing from a layout.
    Bound<SceneObject> existCharacter{"existCharacter", Absent}, nonExistCharacter{"nonExistCharacter", Absent},
        lastLoginWorld{"lastLoginWorld", Absent}, selectedFrame{"selectedFrame", Absent};

    World world_;
    Callback<UIWorldListItem&> onSelected_;
    // Worked out in Setup and not refreshed later, so it holds the state at the time the list was
    // built.
    bool isLastLogin_ = false;
};

// Lets the player choose a world. Where there is one only, that is taken at once.
class UIWorldList : public WindowBase {
public:
    using World = UIWorldListItem::World;
    Callback<World> OnSelectionWorld;
    // Builds the list anew, and may already have chosen and closed when it returns.
    void Open() override;

private:
    void CreateWorldList();
    void Select(UIWorldListItem& item);
    void Choose(const World& world);
    // Without a status the filter is lifted.
    void Filter(std::optional<Norwend::Zoz::WorldStatusType> status);
    void OnClickConfirm();
    void OnClickClose();
    // The filter buttons differ only in the status they pass on.
    void OnClickFilterVisibleAll() { Filter({}); }
    void OnClickFilterVisibleRecommend() { Filter(Norwend::Zoz::WorldStatusType::Recommend); }
    void OnClickFilterVisibleCrowded() { Filter(Norwend::Zoz::WorldStatusType::Crowded); }
    void OnClickFilterVisibleFull() { Filter(Norwend::Zoz::WorldStatusType::Full); }

    Bound<ScrollView> worldListView{"worldListView"};
    Bound<Grid> worldListGrid{"worldListGrid"};
    Template<UIWorldListItem> itemTemplate{"itemTemplate"};
    Bound<Button> confirmButton{"confirmButton"}, closeButton{"closeButton"};
    Bound<Toggle> allToggle{"allToggle", Absent};  // of the filters
    Handler onClickConfirm_{"OnClickConfirm", this, &UIWorldList::OnClickConfirm, Absent};
    // The back key takes this path too, so the check for an earlier choice sits in the method and
    // not just on the button.
    BackHandler onClickClose_{"OnClickClose", this, &UIWorldList::OnClickClose, Absent};
    Handler onClickAll_{"OnClickFilterVisibleAll", this, &UIWorldList::OnClickFilterVisibleAll, Absent};
    Handler onClickRecommend_{"OnClickFilterVisibleRecommend", this, &UIWorldList::OnClickFilterVisibleRecommend,
                              Absent};
    Handler onClickCrowded_{"OnClickFilterVisibleCrowded", this, &UIWorldList::OnClickFilterVisibleCrowded, Absent};
    Handler onClickFull_{"OnClickFilterVisibleFull", this, &UIWorldList::OnClickFilterVisibleFull, Absent};

    CellList<UIWorldListItem> items_;
    // Empty until a cell is selected; the confirm click does nothing then.
    Ref<UIWorldListItem> selected_;
};
