#pragma once
#include "GuildItemSupportData.h"
#include "ui/features/inventory/UIInventoryItemCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class InputField;

// Finds what the guild can be asked for by its name.
class UIGuildItemSupportSearchWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickSearchButton();
    void UpdateCell(const std::vector<GuildItemSupportData>& found);
    void OnClickClose() { Close(); }

    Bound<InputField> searchInput{"searchInput"};
    Bound<SceneObject> searchItemEmptyLabel{"searchItemEmptyLabel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIInventoryItemCell> InventoryCellTemplate{"InventoryCellTemplate"};
    using Me = UIGuildItemSupportSearchWindow;
    Handler onClickSearchButton_{"OnClickSearchButton", this, &Me::OnClickSearchButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    TableRows<GuildItemSupportData, UIInventoryItemCell> rows_;
};
