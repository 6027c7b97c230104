#pragma once
#include <algorithm>
#include <optional>

#include "HoldPressButton.h"
#include "TableRows.h"
#include "UIUtility.h"

// Lists in which the player chooses: one entry or none, or several in their order. A list and its cell are classes of
// their own, as a layout needs them:
//
//     class UIBossCell : public UISelectListCell<Boss> { void Draw(const Row& row) override; ... };
//     class UIBossList : public UISelectList<Boss, UIBossCell> {};
//
// What is chosen belongs to the entries; the cells, which show one entry after the other, are only drawn.

template <class T>
struct SelectRow : Tracked {
    explicit SelectRow(const T& data) : Data(data) {}

    T Data;
    std::optional<int> SelectIndex;  // among the chosen ones, from 1; none: it isn't chosen
    bool IsSelecting() const { return SelectIndex.has_value(); }
};

template <class T>
class UISelectListCell : public NorwendBehaviour {
public:
    using Row = SelectRow<T>;
    Callback<const Shared<Row>&> OnSelected;

    void Show(const Shared<Row>& row) {
        row_ = row;
        UIUtility::SetActive(selectingSymbol, row->IsSelecting());
        Draw(*row);
    }
    const Shared<Row>& ShownRow() const { return row_; }

protected:
    virtual void Draw(const Row& row) = 0;

private:
    void OnClickSelectButton() { OnSelected(row_); }

    Bound<SceneObject> selectingSymbol{"selectingSymbol", Absent};
    Handler onClick_{"OnClickSelectButton", this, &UISelectListCell::OnClickSelectButton, Absent};
    Shared<Row> row_;
};

template <class T, class Cell>
class UISelectList : public NorwendBehaviour {
public:
    using Row = SelectRow<T>;
    Func<bool, const T&> CanSelect, CanDeselect;  // without them: all
    Event<> OnSelectingItemsChanged;

    // `limit` 1: another choice takes the place of the last one; 0: as many as there are.
    void Setup(const std::vector<T>& items, std::size_t limit, std::optional<std::size_t> selected = {}) {
        limit_ = limit;
        selecting_.clear();
        std::vector<Shared<Row>> rows;
        for (const T& item : items)
            rows.push_back(Shared<Row>::Make(item));
        const auto draw = [this](Cell& cell, const Shared<Row>& row) {
            cell.OnSelected = {this, &UISelectList::Select};
            cell.Show(row);
        };
        rows_.Show(*tableView, cellTemplate, rows, draw, false);
        if (selected && *selected < rows.size())
            Choose(rows[*selected]);
    }
    std::vector<T> SelectingItems() const {  // in their order
        std::vector<T> items;
        for (const auto& row : selecting_)
            items.push_back(row->Data);
        return items;
    }

private:
    void Select(const Shared<Row>& row) {
        const auto passes = [&](const Func<bool, const T&>& check) { return !check || check(row->Data); };
        const bool isReplacing = limit_ == 1 && !selecting_.empty();
        if ((row->IsSelecting() || isReplacing) && !passes(CanDeselect))
            return;
        if (row->IsSelecting()) {
            row->SelectIndex.reset();
            std::erase(selecting_, row);
            return Number();
        }
        if ((limit_ && selecting_.size() >= limit_ && !isReplacing) || !passes(CanSelect))
            return;
        if (isReplacing) {
            selecting_.front()->SelectIndex.reset();
            selecting_.clear();
        }
        Choose(row);
    }
    void Choose(const Shared<Row>& row) {
        selecting_.push_back(row);
        Number();
    }
    void Number() {
        for (std::size_t i = 0; i < selecting_.size(); ++i)
            selecting_[i]->SelectIndex = static_cast<int>(i) + 1;
        for (auto* object : rows_.Cells())
            if (auto* cell = object->template Find<Cell>(); cell && cell->ShownRow())
                cell->Show(cell->ShownRow());
        OnSelectingItemsChanged.Raise();
    }

    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> cellTemplate{"cellTemplate"};
    TableRows<Shared<Row>, Cell> rows_;
    std::size_t limit_ = 0;
    std::vector<Shared<Row>> selecting_;
};
