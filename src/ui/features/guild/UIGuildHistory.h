#pragma once
#include "UIGuildHistoryCell.h"
#include "ui/widgets/TableRows.h"

class Toggle;

// What has happened in the player's guild, and what its members write to each other. The newest entries are at the end;
// earlier ones come when the player has scrolled to the beginning.
class UIGuildHistory : public NorwendBehaviour {
public:
    enum class ListType { all, comment, notify };
    void Setup(ListType listType);
    void SetupEnigma();  // the board of the Enigma instead

private:
    using Entry = UIGuildHistoryCell::Entry;
    void OnShown() override;
    void OnFrame() override;
    void Request();
    void SetHistoryInfo();
    std::vector<Entry> Wanted() const;
    void MarkAsRead() const;
    void RefleshFilterButton();
    void OnClickFilter();
    void OnClickCommentCreate();
    void OnGive(const SceneObject& button);
    void OnGiven(std::uint32_t result, std::uint32_t contribute);
    void OnChanged(std::uint32_t result);
    void OnAsked(std::uint32_t result);

    Bound<CarouselTableView> uiTable{"uiTable"};
    Bound<ScrollBar> scrollBar{"scrollBar"};
    Template<UIGuildHistoryCell> baseUIGuildHistoryCell{"baseUIGuildHistoryCell"};
    BoundList<Toggle> filters{"filters", 0};  // all of it, history, duels, things
    Bound<SceneObject> emptyLabel{"emptyLabel", Absent}, effectPosRoot{"effectPosRoot", Absent},
        writeButton{"writeButton", Absent};
    using Me = UIGuildHistory;
    Handler onClickFilter_{"OnClickFilter", this, &Me::OnClickFilter, Absent},
        onClickCommentCreate_{"OnClickCommentCreate", this, &Me::OnClickCommentCreate, Absent};

    ListType currentListType = ListType::all;
    bool isEnigmaComment = false;
    std::size_t pageCount = 1, shown_ = 0;
    bool isAddDraw = false;          // there are earlier ones
    bool hasTurned_ = false;         // they have just been asked for
    std::uint32_t contributed_ = 0;  // by a gift, to be shown once it is in the list
    TableRows<Entry, UIGuildHistoryCell> rows_;
    EndOfList beginning_;
};
