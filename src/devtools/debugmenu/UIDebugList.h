#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "ui/widgets/TableRows.h"

class InputField;
class Label;

class UIDebugListCell : public NorwendBehaviour {
public:
    Bound<Label> nameLabel{"nameLabel"}, codeLabel{"codeLabel"};
    Bound<SceneObject> mark{"mark"};  // of the chosen one
    Callback<> onClick;

private:
    void OnClickCell() { onClick(); }
    Handler onClickCell_{"OnClickCell", this, &UIDebugListCell::OnClickCell, Absent};
};

// A long list in which developers find something by words of its name or its number. Layouts have it as DebugList.
//
//     list->onChosen = {this, &UIDebugFish::OnFish};
//     list->Show({{"Carp", 7}, {"Pike", 8}});
class UIDebugList : public NorwendBehaviour {
public:
    struct Row {
        std::string name;
        std::uint64_t code = 0;
        bool operator==(const Row&) const = default;
    };
    void Show(std::vector<Row> rows);  // nothing is chosen then
    std::optional<Row> chosen;
    void Choose(const Row& row);  // as a touch does, but nobody is told
    Callback<const Row&> onChosen;

    // Where the layout says picksMany=yes a touch takes an entry to the others that are picked, or away from them.
    const std::vector<Row>& Picked() const { return picked_; }
    const std::vector<Row>& Found() const { return found_; }  // by the words that are searched for
    void PickFound(bool isPicked);
    void ShowKeepingPicked(std::vector<Row> rows);  // also those who aren't among the rows
    Callback<> onSearched;
    void ForgetSearch();  // before the next rows

private:
    void OnShown() override;
    void OnChangeSearch() {
        Refresh(true);
        onSearched();
    }
    void Refresh(bool fromStart);
    bool IsPicked(const Row& row) const;
    void Pick(const Row& row, bool isPicked);

    Setting<bool> picksMany{"picksMany"};
    Bound<InputField> searchInput{"searchInput"};
    Bound<CarouselTableView> table{"table"};
    Bound<Label> countLabel{"countLabel"};
    Template<UIDebugListCell> cell{"cell"};
    Handler onChangeSearch_{"OnChangeSearch", this, &UIDebugList::OnChangeSearch, Absent};
    std::vector<Row> all_, found_, picked_;
    TableRows<Row, UIDebugListCell> rows_;
};
