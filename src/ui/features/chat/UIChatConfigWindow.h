/*
 * Declares the window in which the player edits chat tabs and shortcut words, and the three kinds
 * of rows in its tables. A row is filled by its SetUp, remembers an index or a chat type, and
 * hands a touch on to the window, or to a callback when a word is tapped. The window changes its
 * own settings through Edited, EditedWord and the methods for the rows, and shows a list anew when
 * it has to turn a switch back.
 */
#pragma once
#include "core/settings/ChatSettings.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class Toggle;

// A tab of the chat: whether it is there, whether it tells of news, and the way to what it shows.
class UIChatFilterCategoryCell : public NorwendBehaviour {
public:
    // The index is the place in the settings and not the row on the screen, as hidden event tabs
    // leave gaps. The touch handlers send it back unchanged.
    void SetUp(std::size_t index, const Norwend::Zoz::ChatSetting::Category& category);

private:
    void OnStatusToggle();
    void OnBadgeDisplaySettingToggle();
    void OnClickCell();
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Toggle> statusToggle{"statusToggle"}, badgeDisplaySettingToggle{"badgeDisplaySettingToggle"};
    Bound<SceneObject> settingButtonObject{"settingButtonObject"};
    using Me = UIChatFilterCategoryCell;
    Handler onStatusToggle_{"OnStatusToggle", this, &Me::OnStatusToggle, Absent},
        onBadgeToggle_{"OnBadgeDisplaySettingToggle", this, &Me::OnBadgeDisplaySettingToggle, Absent},
        onClickCell_{"OnClickCell", this, &Me::OnClickCell, Absent};
    std::size_t index_ = 0;
};

// A kind of chat that a tab shows or not.
class UIChatFilterEditCell : public NorwendBehaviour {
public:
    // The type is kept as it is and not as an index, since the offered list is put together anew
    // each time it is shown.
    void SetUp(std::int32_t type, bool isFixed, bool isActive);

private:
    void ChangedStatus();
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Toggle> statusToggle{"statusToggle"};
    Handler changedStatus_{"ChangedStatus", this, &UIChatFilterEditCell::ChangedStatus, Absent};
    std::int32_t chatType = 0;
};

// A text that is ready to be sent. Only in the settings it can be switched.
class UIChatShortcutWordCell : public NorwendBehaviour {
public:
    // A tap goes to onClick, but the toggle reports to a UIChatConfigWindow above the cell. Used
    // elsewhere, the cell should have no toggle.
    void SetUp(std::size_t index, const std::string& name, bool isActive, const Callback<std::size_t>& onClick);

private:
    // The callback is called unasked, so SetUp has to come before the first tap.
    void OnClickCell() { cellClicked_(index_); }
    void OnStatusToggle();
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Toggle> statusToggle{"statusToggle", Absent};
    Handler onClickCell_{"OnClickCell", this, &UIChatShortcutWordCell::OnClickCell, Absent},
        onStatusToggle_{"OnStatusToggle", this, &UIChatShortcutWordCell::OnStatusToggle, Absent};
    std::size_t index_ = 0;
    Callback<std::size_t> cellClicked_;
};

// What the chat shows, how large, and which words are ready to be sent. Nothing counts before the player saves it.
class UIChatConfigWindow : public WindowBase {
public:
    void SetUp();

    // ---- For the rows
    void OnCategoryActiveChanged(std::size_t index, bool active) { chatSetting->Categories[index].Active = active; }
    // Nothing is shown anew here, as the toggle already has its new state. The index is not
    // checked and has to come from a row.
    void OnBadgeDisplaySettingChanged(std::size_t index, bool show) { chatSetting->Categories[index].ShowBadge = show; }
    // Opens the edit page of a tab and makes it the one that Edited() returns.
    void SetUpCategoryEditView(std::size_t index);
    void OnCategoryFilterStatusUpdated(std::int32_t type, bool active);
    void OnWordActiveChanged(std::size_t index, bool active);

private:
    // The order matters: SetMode uses the values as places in its list of pages and takes
    // everything from WordList on as belonging to the words.
    enum class Mode { FilterList, FilterEdit, WordList, WordEdit };
    using ChatSetting = Norwend::Zoz::ChatSetting;
    using Words = Norwend::Zoz::ChatShortcutWordSetting;

    // Switches the page and the title but fills nothing. The SetUp methods of the pages do that
    // afterwards.
    void SetMode(Mode mode);
    void LeaveEditing();  // what is written there counts
    // A reference into the settings, so a change through it needs no copying back. It must not be
    // kept while Categories grows or shrinks, as that can move its elements.
    ChatSetting::Category& Edited() { return chatSetting->Categories[editCategoryIndex]; }
    Words::Word& EditedWord() { return chatShortcutWordSetting->ShortcutWords[editWordIndex]; }

    // fromStart is true when the player comes by the tabs at the top, and false when he returns
    // from editing.
    void SetUpCategoryView(bool fromStart);
    void ShowTypes(bool fromStart);
    void SetUpWordListView(bool fromStart);
    void SetUpWordEditView(std::size_t index);
    void OnChangeFilterMode();
    void OnChatMessageFontSizeChange();
    void OnChangeStampTypeToggle();
    // This and OnWordSubmit have no handler below. They run through LeaveEditing, so a text is
    // taken over when the player leaves the page or saves.
    void OnNameSubmit();
    void OnClickEditReset();
    void OnClickEditBack();
    void OnWordSubmit();
    void OnClickWordEditReset();
    void OnClickWordEditBack();
    void OnSaveButton();
    // Closes without LeaveEditing and without writing to the configuration, so both the switches
    // and a half-written text are dropped.
    void OnChancelButton() { Close(); }

    Bound<SceneObject> categoryListObject{"categoryListObject"}, editCategoryObject{"editCategoryObject"},
        wordListObject{"wordListObject"}, wordEditObject{"wordEditObject"};  // the pages
    Bound<CarouselTableView> categoryListTable{"categoryListTable"}, editListTable{"editListTable"},
        wordListTable{"wordListTable"};
    Template<UIChatFilterCategoryCell> baseFilterCategoryCell{"baseFilterCategoryCell"};
    Template<UIChatFilterEditCell> baseFilterEditCell{"baseFilterEditCell"};
    Template<UIChatShortcutWordCell> baseShortcutWordCell{"baseShortcutWordCell"};
    Bound<InputField> editNameInput{"editNameInput"}, editWordInput{"editWordInput"};
    Bound<Label> titleLabel{"titleLabel"}, editNameLabel{"editNameLabel"};     // of a tab that keeps its name
    BoundList<Toggle> tabs{"tabs", 2};                                         // filters, words
    BoundList<Toggle> fontSizes{"fontSizes", 3}, stampTypes{"stampTypes", 3};  // in the order of their settings
    // How many lines of a shortcut word are kept. What goes beyond is cut off when the word is
    // taken over, not while it is typed.
    Setting<int> maxShortcutWordLines{"maxShortcutWordLines", 3};
    using Me = UIChatConfigWindow;
    Handler onChangeFilterMode_{"OnChangeFilterMode", this, &Me::OnChangeFilterMode, Absent},
        onFontSize_{"OnChatMessageFontSizeChange", this, &Me::OnChatMessageFontSizeChange, Absent},
        onStampType_{"OnChangeStampTypeToggle", this, &Me::OnChangeStampTypeToggle, Absent},
        onClickEditReset_{"OnClickEditReset", this, &Me::OnClickEditReset, Absent},
        onClickEditBack_{"OnClickEditBack", this, &Me::OnClickEditBack, Absent},
        onClickWordEditReset_{"OnClickWordEditReset", this, &Me::OnClickWordEditReset, Absent},
        onClickWordEditBack_{"OnClickWordEditBack", this, &Me::OnClickWordEditBack, Absent},
        onSaveButton_{"OnSaveButton", this, &Me::OnSaveButton, Absent};
    BackHandler onChancelButton_{"OnChancelButton", this, &Me::OnChancelButton};

    // Besides the visible page, this decides which input LeaveEditing reads.
    Mode currentMode = Mode::FilterList;
    // Both are empty until SetUp and are used without a check, so no page may be shown before it.
    std::optional<ChatSetting> chatSetting;  // as it is to become
    std::optional<Words> chatShortcutWordSetting;
    // Each of them counts on its own edit page and is set when that page opens.
    std::size_t editCategoryIndex = 0, editWordIndex = 0;
    // The rows of tabs and words carry places in the settings, those of the types the chat type
    // itself.
    TableRows<std::size_t, UIChatFilterCategoryCell> categories_;
    TableRows<std::int32_t, UIChatFilterEditCell> types_;
    TableRows<std::size_t, UIChatShortcutWordCell> words_;
};
