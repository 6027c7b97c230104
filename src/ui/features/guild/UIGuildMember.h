#pragma once
#include <optional>

#include "UIGuildMemberCell.h"
#include "ui/widgets/TableRows.h"

// The members of a guild, or who has given something to the player.
class UIGuildMember : public NorwendBehaviour {
public:
    using CellType = UIGuildMemberCell::CellType;
    void Setup(CellType type, bool fromStart = true);
    std::size_t MemberIndex() const { return memberIndex; }  // how many are shown

private:
    struct Row {
        UIGuildMemberCell::Member member;
        std::optional<UIGuildMemberCell::Gift> gift;
    };
    Bound<CarouselTableView> uiTable{"uiTable"};
    Template<UIGuildMemberCell> baseUiGuildMemberCell{"baseUiGuildMemberCell"};
    TableRows<Row, UIGuildMemberCell> rows_;
    std::size_t memberIndex = 0;
};
