/*
 * Lets the player edit two settings, the chat tabs and the shortcut words, on four pages of which
 * one is shown at a time. SetUp takes both settings out of the configuration, rows and pages
 * change them here, and OnSaveButton writes them back. SetUp has to come first, since the pages
 * and handlers read the optional settings without asking whether they are filled. The rows keep
 * just an index or a chat type and report to the window above them. Text typed on an edit page
 * enters the settings through LeaveEditing, which leaving the page and saving both call.
 */
#include "UIChatConfigWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/ChatLinks.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using CategoryType = ChatSetting::CategoryType;
using Norwend::Network::mission_protocol::enum_chattype;

COMPONENT(UIChatFilterCategoryCell);
COMPONENT(UIChatFilterEditCell);
COMPONENT(UIChatShortcutWordCell);
COMPONENT(UIChatConfigWindow);

// The window is found by going up from the cell and is not checked, so these cells have to sit
// below a UIChatConfigWindow when they report.
static UIChatConfigWindow& WindowOf(const Component& cell) {
    return *cell.GetObject().FindAbove<UIChatConfigWindow>();
}

// ---- Rows

void UIChatFilterCategoryCell::SetUp(std::size_t index, const ChatSetting::Category& category) {
    index_ = index;
    nameLabel->text = FormatText("{0}. {1}", index + 1, category.Name);
    const bool followsWar = category.Type == CategoryType::WARGROUP;  // it is there as long as that
    // A tab that is fixed or follows the war has no switch, as the player has no say in it.
    UIUtility::SetActive(statusToggle, !category.ActiveFixed && !followsWar);
    statusToggle->Set(category.Active, false);
    badgeDisplaySettingToggle->Set(category.ShowBadge, false);
    const bool isReadInTab = category.Type != CategoryType::LINE;
    badgeDisplaySettingToggle->GetObject().SetActive(isReadInTab);
    // This leans on the order of CategoryType: whatever stands from NORWEND_BATTLE on has no way
    // to its edit page. A new type has to be placed with that in mind.
    const bool isFixed = category.Type >= CategoryType::NORWEND_BATTLE;  // events and whispers, too
    settingButtonObject->SetActive(!isFixed);
}
void UIChatFilterCategoryCell::OnStatusToggle() {
    WindowOf(*this).OnCategoryActiveChanged(index_, statusToggle->IsOn());
}
void UIChatFilterCategoryCell::OnBadgeDisplaySettingToggle() {
    WindowOf(*this).OnBadgeDisplaySettingChanged(index_, badgeDisplaySettingToggle->IsOn());
}
void UIChatFilterCategoryCell::OnClickCell() {
    WindowOf(*this).SetUpCategoryEditView(index_);
}

// Fixed outranks active: a fixed type shows as on even if it is not among the chosen ones, and its
// hit box is off so that it cannot be switched.
void UIChatFilterEditCell::SetUp(std::int32_t type, bool isFixed, bool isActive) {
    chatType = type;
    nameLabel->text = TextOf(FormatText("DIC_CHAT_TYPE_{0}", type));
    statusToggle->Set(isFixed || isActive, false);
    statusToggle->GetObject().Get<HitBox>().SetEnabled(!isFixed);
}
void UIChatFilterEditCell::ChangedStatus() {
    WindowOf(*this).OnCategoryFilterStatusUpdated(chatType, statusToggle->IsOn());
}

void UIChatShortcutWordCell::SetUp(std::size_t index, const std::string& name, bool isActive,
                                   const Callback<std::size_t>& onClick) {
    index_ = index;
    cellClicked_ = onClick;
    nameLabel->text = name;
    // The cell may come without a toggle, so it is asked for before use.
    if (statusToggle)
        statusToggle->Set(isActive, false);
}
void UIChatShortcutWordCell::OnStatusToggle() {
    WindowOf(*this).OnWordActiveChanged(index_, statusToggle->IsOn());
}

// ---- Pages

void UIChatConfigWindow::SetUp() {
    chatSetting = Config::GetGameConfig().ChatSetting.Value();
    const auto& world = ChatLogModel::Get().MasterChatSetting();
    // This comes before the loop, so that tabs added here get their fixed parts below as well.
    chatSetting->AddLaterTabs(world);
    for (auto& category : chatSetting->Categories)
        for (const auto& known : world.Categories)
            if (known.Type == category.Type) {
                // What is fixed follows the world's settings and not the saved ones. Active can
                // only be raised by this: saved off with ActiveFixed becomes on, while saved on
                // without it stays on. The player's own name survives unless the name is fixed.
                category.ActiveFixed = known.ActiveFixed;
                category.Active = category.Active || known.ActiveFixed;
                category.FixedChatTypes = known.FixedChatTypes;
                category.NameFixed = known.NameFixed;
                if (known.NameFixed)
                    category.Name = known.Name;
            }
    chatShortcutWordSetting = Config::GetGameConfig().ChatShortcutWordSetting.Value();
    tabs[0].Set(true, false);
    SetUpCategoryView(true);
}
void UIChatConfigWindow::OnChangeFilterMode() {
    // Just a toggle that is on counts. If the tab that goes off reports too, it is dropped here
    // and the page is not built for it.
    if (!Toggle::current || !Toggle::current->IsOn())
        return;
    // This has to come before the new page: SetMode overwrites currentMode, which tells
    // LeaveEditing which input to read.
    LeaveEditing();
    if (tabs[0].IsOn())
        SetUpCategoryView(true);
    else
        SetUpWordListView(true);
}
void UIChatConfigWindow::SetMode(Mode mode) {
    currentMode = mode;
    SceneObject* const pages[] = {categoryListObject.Get(), editCategoryObject.Get(), wordListObject.Get(),
                                  wordEditObject.Get()};
    // The values of Mode are the places in this array, so WordList, which is 2, shows the third
    // page. Both orders have to change together.
    for (int page = 0; page < 4; ++page)
        pages[page]->SetActive(page == static_cast<int>(mode));
    titleLabel->text =
        TextOf(mode >= Mode::WordList ? "DIC_CHAT_SHORTCUT_WINDOW_TITLE" : "DIC_CHAT_FILTER_WINDOW_TITLE");
}
// On the two list pages there is no text to take over, so nothing happens there.
void UIChatConfigWindow::LeaveEditing() {
    if (currentMode == Mode::FilterEdit)
        OnNameSubmit();
    else if (currentMode == Mode::WordEdit)
        OnWordSubmit();
}

void UIChatConfigWindow::OnSaveButton() {
    // Saving straight from an edit page would otherwise lose what still stands in the input.
    LeaveEditing();
    Config::GetGameConfig().ChatSetting.SetValue(*chatSetting);
    Config::GetGameConfig().ChatShortcutWordSetting.SetValue(*chatShortcutWordSetting);
    Close();
}

// ---- Filters

void UIChatConfigWindow::SetUpCategoryView(bool fromStart) {
    SetMode(Mode::FilterList);
    // The value of the setting picks the toggle, so it has to stay within the three that are
    // bound.
    fontSizes[static_cast<std::size_t>(chatSetting->MessageFontSize)].Set(true, false);
    stampTypes[static_cast<std::size_t>(chatSetting->MessageStampType)].Set(true, false);
    // These are places in Categories and not a filtered copy, so a row changes the right tab. If
    // the second of three is a closed event, the rows carry 0 and 2 and read "1." and "3.". The
    // hidden tab stays in the settings and is saved with them.
    std::vector<std::size_t> shown;
    for (std::size_t i = 0; i < chatSetting->Categories.size(); ++i)
        if (const auto type = chatSetting->Categories[i].Type;
            !ChatLogModel::IsEvent(type) || ChatLogModel::IsEventOpen(type))
            shown.push_back(i);
    categories_.Show(
        *categoryListTable, baseFilterCategoryCell, shown,
        [this](UIChatFilterCategoryCell& cell, std::size_t index) {
            cell.SetUp(index, chatSetting->Categories[index]);
        },
        fromStart);
}
void UIChatConfigWindow::OnChatMessageFontSizeChange() {
    // If no toggle is on, the size stays as it was.
    for (int size = 0; size < 3; ++size)
        if (fontSizes[static_cast<std::size_t>(size)].IsOn())
            chatSetting->MessageFontSize = static_cast<ChatSetting::FontSize>(size);
}
void UIChatConfigWindow::OnChangeStampTypeToggle() {
    for (int type = 0; type < 3; ++type)
        if (stampTypes[static_cast<std::size_t>(type)].IsOn())
            chatSetting->MessageStampType = static_cast<ChatSetting::StampType>(type);
}

void UIChatConfigWindow::SetUpCategoryEditView(std::size_t index) {
    // Edited() reads this index, so it is set before anything else here.
    editCategoryIndex = index;
    SetMode(Mode::FilterEdit);
    editNameInput->SetValue(Edited().Name, false);
    UIUtility::SetActive(editNameInput, !Edited().NameFixed);
    UIUtility::SetActive(editNameLabel, Edited().NameFixed);
    editNameLabel->text = Edited().Name;
    ShowTypes(true);
}
void UIChatConfigWindow::ShowTypes(bool fromStart) {
    // This is a list of its own, so adding whispers for the LINE tab does not touch the game
    // settings.
    auto types = GameSettingsHelper::ChatCategoryFilterUsedTypes();
    if (Edited().Type == CategoryType::LINE && !Contains(types, enum_chattype::wisper))
        types.push_back(enum_chattype::wisper);
    types_.Show(
        *editListTable, baseFilterEditCell, types,
        [this](UIChatFilterEditCell& cell, std::int32_t type) {
            cell.SetUp(type, Contains(Edited().FixedChatTypes, type), Contains(Edited().ChatTypes, type));
        },
        fromStart);
}
// A tab has to keep at least one type. With 1 and 3 chosen, switching 1 off leaves 3. Switching 3
// off would leave none, so 3 is put back, the rows are shown anew to turn its toggle on again, and
// the player is told. Erasing first also keeps a type from standing there twice.
void UIChatConfigWindow::OnCategoryFilterStatusUpdated(std::int32_t type, bool active) {
    auto& types = Edited().ChatTypes;
    std::erase(types, type);
    const bool isLast = !active && types.empty();
    if (active || isLast)
        types.push_back(type);
    if (!isLast)
        return;
    ShowTypes(false);
    ChatLinks::Tell("DIC_CHAT_NEED_FILTER_MESSAGE");
}
void UIChatConfigWindow::OnNameSubmit() {
    std::string name(editNameInput->Value());
    std::erase_if(name, [](char c) { return c == '\n' || c == '\r'; });
    name = TrimText(NgwordTableHelper::ReplaceNGWord(name, ""));
    // If nothing is left after cleaning, the old name stays, and the input then shows the name
    // that was kept.
    if (!name.empty())
        Edited().Name = name;
    editNameInput->SetValue(Edited().Name, false);
}
void UIChatConfigWindow::OnClickEditReset() {
    // Just the types go back to their start. The name stays.
    Edited().ChatTypes = Edited().InitChatTypes;
    ShowTypes(true);
}
void UIChatConfigWindow::OnClickEditBack() {
    LeaveEditing();
    SetUpCategoryView(false);
}

// ---- Words

void UIChatConfigWindow::SetUpWordListView(bool fromStart) {
    SetMode(Mode::WordList);
    std::vector<std::size_t> all(chatShortcutWordSetting->ShortcutWords.size());
    for (std::size_t i = 0; i < all.size(); ++i)
        all[i] = i;
    words_.Show(
        *wordListTable, baseShortcutWordCell, all,
        [this](UIChatShortcutWordCell& cell, std::size_t index) {
            const auto& word = chatShortcutWordSetting->ShortcutWords[index];
            cell.SetUp(index, word.Message, word.Active, {this, &UIChatConfigWindow::SetUpWordEditView});
        },
        fromStart);
}
void UIChatConfigWindow::OnWordActiveChanged(std::size_t index, bool active) {
    auto& word = chatShortcutWordSetting->ShortcutWords[index];
    // An empty word cannot be switched on. The result then differs from what was asked, so the
    // list is shown anew to put the toggle back. Switching off goes through in either case.
    word.Active = active && !word.Message.empty();
    if (word.Active == active)
        return;
    SetUpWordListView(false);
    ChatLinks::Tell("DIC_CHAT_INPUT_NEED_SHORTCUT_MESSAGE");
}
void UIChatConfigWindow::SetUpWordEditView(std::size_t index) {
    editWordIndex = index;
    SetMode(Mode::WordEdit);
    editWordInput->SetValue(EditedWord().Message, false);
}

// Keeps the first lines of a text. For "a", "b", "c", "d" on four lines and a limit of 3, the
// breaks are found at 1, 3 and 5, and the first five characters stay: "a", "b", "c". With fewer
// breaks the search ends at npos and the whole text stays.
static std::string LimitLine(const std::string& text, int lines) {
    std::size_t end = 0;
    for (; lines > 0 && end != text.npos; --lines)
        end = text.find('\n', end ? end + 1 : 0);
    return text.substr(0, end);
}
void UIChatConfigWindow::OnWordSubmit() {
    auto& word = EditedWord();
    // This has to be read before the message is replaced. A text written into an empty place is
    // switched on at once, and one that is cleared goes off.
    const bool wasEmpty = word.Message.empty();
    const std::string text = NgwordTableHelper::ReplaceNGWord(editWordInput->Value(), "");
    word.Message = LimitLine(std::string(TrimText(text)), maxShortcutWordLines);
    word.Active = !word.Message.empty() && (word.Active || wasEmpty);  // one that was put aside stays there
}
void UIChatConfigWindow::OnClickWordEditReset() {
    // The first places have a text of their own to go back to, counted from 1: place 0 asks for
    // message 1. There the switch stays as it is, while a later place is emptied altogether.
    if (editWordIndex >= GameSettingsHelper::ChatShortcutInitialCount())
        EditedWord() = {};
    else
        EditedWord().Message = UITextAnalysis::Analysis(
            GameSettingsHelper::ChatInitialShortcutMessage(static_cast<std::uint32_t>(editWordIndex) + 1));
    // Without this the old text would still stand in the input, and LeaveEditing would write it
    // back over the reset.
    editWordInput->SetValue(EditedWord().Message, false);
}
void UIChatConfigWindow::OnClickWordEditBack() {
    LeaveEditing();
    SetUpWordListView(false);
}
