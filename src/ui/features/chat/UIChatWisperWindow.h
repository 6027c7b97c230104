/*
 * Ties a window to the rows of its list. The window holds the ticked accounts, while a row keeps
 * one WisperPartner and passes a tap on its box up through OnWhisperChecked. SetUp forgets the
 * ticks and then calls Show; Show alone keeps them, which is why a changed tick goes through Show.
 */
#pragma once
#include <set>

#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UINotificationBadgeController;

// Somebody with whom the player has whispered.
struct WisperPartner {
    std::uint32_t account = 0;
    std::string name{};
    // Taken from the window's set when the rows are built. Changing it here alone would not change
    // who is deleted.
    bool isChecked = false;
};

class UIChatWisperCell : public NorwendBehaviour {
public:
    void SetUp(const WisperPartner& partner);

private:
    void OnShown() override;
    void OnWisperUpdated();
    void OnClickCell();
    void OnClickCheckBox();
    Bound<Label> playerNameLabel{"playerNameLabel"};
    Bound<UINotificationBadgeController> badgeController{"badgeController"};
    Bound<SceneObject> deleteCheckSpr{"deleteCheckSpr"};
    Handler onClickCell_{"OnClickCell", this, &UIChatWisperCell::OnClickCell, Absent},
        onClickCheckBox_{"OnClickCheckBox", this, &UIChatWisperCell::OnClickCheckBox, Absent};
    // The handlers and the badge take the account from here, so SetUp has to run before they mean
    // anybody.
    WisperPartner partner_;
};

// With whom the player whispers next, and whose whispers he throws away.
class UIChatWisperWindow : public WindowBase {
public:
    void SetUp(bool fromStart = true);  // nobody is ticked
    void OnWhisperChecked(std::uint32_t account);

private:
    void Show(bool fromStart);
    void OnClickDeleteAll();
    void OnClickUnSelectAll() { SetUp(false); }
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> uiTable{"uiTable"};
    Template<UIChatWisperCell> baseUiChatWisperCell{"baseUiChatWisperCell"};
    Bound<SceneObject> checkedButtons{"checkedButtons"};  // for those who are ticked
    using Me = UIChatWisperWindow;
    Handler onClickDeleteAll_{"OnClickDeleteAll", this, &Me::OnClickDeleteAll, Absent},
        onClickUnSelectAll_{"OnClickUnSelectAll", this, &Me::OnClickUnSelectAll, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // By account, so a tick survives when the rows are built or sorted anew.
    std::set<std::uint32_t> checkedAccountIdList;
    TableRows<WisperPartner, UIChatWisperCell> rows_;
};
