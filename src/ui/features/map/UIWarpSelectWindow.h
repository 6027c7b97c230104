/*
 * Declares the developers' warp list and the cell that it is built from. A cell knows its code and
 * its callback but not whether it stands for a region or a point; the window keeps that knowledge
 * and gives each cell its meaning through Setup and onClick.
 */
#pragma once
#include <optional>

#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class ScrollView;
class Toggle;

class UIWarpSelectCell : public NorwendBehaviour {
public:
    // AddCell sets it before Setup gives the cell its code, and a click passes that code on.
    Callback<std::uint32_t> onClick;
    void Setup(std::uint32_t code, const std::string& name, std::optional<std::uint32_t> needMana = {});

private:
    void OnClickCell() { onClick(code_); }
    Bound<Button> selectButton{"selectButton"};
    Bound<Label> nameLabel{"nameLabel"}, manaLabel{"manaLabel"};
    Handler onClick_{"OnClickCell", this, &UIWarpSelectCell::OnClickCell, Absent};
    std::uint32_t code_ = 0;
};

// All warp points of the world, for developers: by region, or by a word of their names.
class UIWarpSelectWindow : public WindowBase {
public:
    void Open() override;

private:
    using Points = Norwend::Zoz::Rows<NorwendData::WarpPointData>;
    void CreateRegionsList();
    void CreateWarpPointsList(const Points& points);
    UIWarpSelectCell& AddCell();
    void OnChangeSearchWord();
    // The toggle's state isn't kept here: the rebuild asks hiddenDebugPoint itself.
    void HideDebugPoints() { CreateRegionsList(); }
    void OnClickCell(std::uint32_t code);
    void OnClickClose() { Close(); }

    Bound<ScrollView> warpListScrollView{"warpListScrollView"};
    Bound<SceneObject> warpListTable{"warpListTable"};
    Template<UIWarpSelectCell> cellBase{"cellBase"};
    Bound<InputField> searchInput{"searchInput"};
    Bound<Toggle> hiddenDebugPoint{"hiddenDebugPoint"};
    Setting<std::uint32_t> debugAreaNumber{"debugAreaNumber", 1000};  // points up to here are for tests: region 0
    Handler onSearch_{"OnChangeSearchWord", this, &UIWarpSelectWindow::OnChangeSearchWord, Absent};
    Handler onHide_{"HideDebugPoints", this, &UIWarpSelectWindow::HideDebugPoints, Absent};
    BackHandler onClose_{"OnClickClose", this, &UIWarpSelectWindow::OnClickClose};

    // Pairs in a vector keep the regions in the order in which their first points come in the
    // table, which a sorted map would not.
    std::vector<std::pair<std::uint32_t, Points>> regionPoints_;
    // The cells of the list on show, remembered so that the next list can delete them.
    std::vector<Ref<UIWarpSelectCell>> cells_;
    bool isRegionList_ = true;
};
