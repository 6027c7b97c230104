/*
 * Declares a window that lists towers and the cell that draws one of them. The window hands each
 * cell a tower and a callback. The cell keeps a copy of the tower for the touch, asks for its
 * menu, and then calls back to close the window.
 */
#pragma once
#include "core/assets/ResourcesManager.h"
#include "protocol/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class TextureWidget;
class UINotificationBadgeController;

// A tower to choose, perhaps one that isn't open to the player yet.
class UITowerSelectCell : public NorwendBehaviour {
public:
    // The defaults stand for a tower in session and released, so that code which makes one names
    // just what differs.
    struct Tower {
        std::uint32_t eventType = 0, code = 0, clearFloor = 0;
        bool isInSession = true, isReleased = true;
        bool hasJustOpened = false;  // which is shown once
    };
    // Set by the window before Setup, and called when a touch has passed the checks in
    // OnClickCell.
    Callback<> OnOpenTowerMenu;
    void Setup(const Tower& tower);

private:
    void OnClickCell();

    Bound<Label> titleLabel{"titleLabel"}, floorLabel{"floorLabel"};
    Bound<TextureWidget> background{"background"};
    Bound<UINotificationBadgeController> badge{"badge"};
    Bound<SceneObject> lockMask{"lockMask"}, releaseEffect{"releaseEffect"};
    Handler onClickCell_{"OnClickCell", this, &UITowerSelectCell::OnClickCell, Absent};
    Tower tower_;
    // A member, so that the handle outlives Setup; the next Setup replaces it.
    Norwend::Zoz::LoadHandle<Texture> load_;
};

// The towers that the player may choose from: all that are open, or those of a group.
class UITowerSelectWindow : public WindowBase {
public:
    using Schedules = std::vector<Norwend::Network::mission_protocol::tower_schedule_data_struct>;
    void Setup(Schedules schedules);

private:
    void ShowAll(const Schedules& schedules);
    void ShowGroup(const Schedules& schedules);
    void Show(const std::vector<UITowerSelectCell::Tower>& towers);
    void OnClickHelpButton();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    // Used for the list without a group. A group brings its own title.
    Setting<std::string> titleStrKey{"titleStrKey", "DIC_SELECT_TOWER_WINDOW_NAME"};
    Bound<SceneObject> towerTable{"towerTable"};
    Template<UITowerSelectCell> towerCell{"towerCell"};
    Handler onClickHelp_{"OnClickHelpButton", this, &UITowerSelectWindow::OnClickHelpButton};
    BackHandler onClickClose_{"OnClickClose", this, &UITowerSelectWindow::OnClickClose};
    CellList<UITowerSelectCell> towerCellList;
};
