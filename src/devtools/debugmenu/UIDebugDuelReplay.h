/*
 * Declares a page that lists recorded duels and the cell that stands for one recording on the
 * device. The page gives a cell its name and a callback, and the cell calls back with that name
 * when clicked, so it needs to know nothing of the page.
 */
#pragma once
#include "UIDebugPageBase.h"
#include "ui/features/colosseum/ColosseumReplayEntry.h"
#include "ui/widgets/CellList.h"

// Declared only by name, which spares those who include this the headers of the widgets.
class Label;
class PopupList;
class ScrollView;
class Toggle;
class UIColosseumReplayMenuCell;

// A recording on this device; grey where it can't be played.
class UIDebugDuelReplayCell : public NorwendBehaviour {
public:
    // Has to run before the first click, since it sets both the name and the callback that
    // OnClickStartReplay uses.
    void Setup(const std::string& fileName, const Callback<const std::string&>& onClick);

private:
    void OnClickStartReplay() { onClickReplay_(fileName_); }
    Bound<Label> fileNameLabel{"fileNameLabel"};
    Handler onClickStart_{"OnClickStartReplay", this, &UIDebugDuelReplayCell::OnClickStartReplay};
    std::string fileName_;
    Callback<const std::string&> onClickReplay_;
};

// Finds recorded duels, of anybody or on this device, and plays them.
class UIDebugDuelReplay : public UIDebugPageBase {
private:
    using Me = UIDebugDuelReplay;
    void OnOpen() override;
    void OnShown() override;
    void OnClickSetCurrentTimeButton();
    void OnClickSearchButton();
    std::optional<std::uint64_t> SearchTime() const;  // none: what was written is no date
    // Takes no argument, so the found battles have to be fetched from elsewhere when it runs.
    void OnRecvSearchHistories();
    void ShowFound(const std::vector<ColosseumReplayEntry>& entries);
    void OnClickSearchLocalFileButton();
    void ShowFiles(const std::vector<std::string>& names);
    void OnClickPlayReplay(const std::string& fileName);

    Bound<InputField> team1Input{"team1Input"}, team2Input{"team2Input"}, yearInput{"yearInput"},
        monthInput{"monthInput"}, dayInput{"dayInput"}, hourInput{"hourInput"}, minuteInput{"minuteInput"};
    Bound<Toggle> specifyTimeToggle{"specifyTimeToggle"}, shareOnlyToggle{"shareOnlyToggle"};
    Bound<PopupList> popupList{"popupList"};
    Bound<Label> resultHitLabel{"resultHitLabel"};
    Bound<SceneObject> results{"results"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIColosseumReplayMenuCell> cellTemplate{"cellTemplate"};
    Template<UIDebugDuelReplayCell> replayCell{"replayCell"};
    Handler onClickNow_{"OnClickSetCurrentTimeButton", this, &Me::OnClickSetCurrentTimeButton},
        onClickSearch_{"OnClickSearchButton", this, &Me::OnClickSearchButton},
        onClickFiles_{"OnClickSearchLocalFileButton", this, &Me::OnClickSearchLocalFileButton};
    // One list for each kind of cell: entries from the server here, recordings on the device in
    // files_.
    CellList<UIColosseumReplayMenuCell> found_;
    CellList<UIDebugDuelReplayCell> files_;
};
