#pragma once
#include <utility>

#include "engine/Callback.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class UIItemDataIcon;

// Some materials with how many of each, and what the player answers to them.
class UIMaterialListWindow : public WindowBase {
public:
    using Materials = std::vector<std::pair<std::uint64_t, std::uint32_t>>;  // codes and counts

    // Without an answer of its own, OK closes the window.
    void Setup_OK(const std::string& windowName, const Materials& materials, const std::string& message,
                  const Callback<>& onOk = {});
    void Setup_OkCancel(const std::string& windowName, const Materials& materials, const std::string& message,
                        const Callback<>& onOk, const Callback<>& onCancel);

private:
    void Setup(const std::string& windowName, const Materials& materials, const std::string& message);
    void OnClickOK();
    void OnClickCancel();

    Bound<Label> windowNameLabel{"windowNameLabel"}, messageLabel{"messageLabel"};
    Bound<Grid> tableView{"tableView"};
    Template<UIItemDataIcon> cellTemplate{"cellTemplate"};
    Bound<SceneObject> cancelButton{"cancelButton"};
    Handler onOkHandler_{"OnClickOK", this, &UIMaterialListWindow::OnClickOK, Absent};
    BackHandler onCancelHandler_{"OnClickCancel", this, &UIMaterialListWindow::OnClickCancel};
    Callback<> onOk_, onCancel_;
    CellList<UIItemDataIcon> cells_;
};
