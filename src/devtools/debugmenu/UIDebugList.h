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
    };
    void Show(std::vector<Row> rows);  // nothing is chosen then
    std::optional<Row> chosen;
    Callback<const Row&> onChosen;

private:
    void OnChangeSearch() { Refresh(true); }
    void Refresh(bool fromStart);

    Bound<InputField> searchInput{"searchInput"};
    Bound<CarouselTableView> table{"table"};
    Bound<Label> countLabel{"countLabel"};
    Template<UIDebugListCell> cell{"cell"};
    Handler onChangeSearch_{"OnChangeSearch", this, &UIDebugList::OnChangeSearch, Absent};
    std::vector<Row> all_;
    TableRows<Row, UIDebugListCell> rows_;
};
