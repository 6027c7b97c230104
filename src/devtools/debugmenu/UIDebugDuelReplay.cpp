/*
 * Finds recorded duels in two ways and shows both kinds of result below one scene object. A search
 * on the server sends accounts, kind and time, and its answer comes back later through an event of
 * ColosseumModel, which OnShown follows. A search on the device walks the folder of replays and
 * fills its cells at once. Each of those cells hands its file name back to the page, which asks
 * ColosseumManager to play it. ShowFound empties the list of files whenever it runs, so the two
 * lists are not shown together.
 */
#include <algorithm>
#include <filesystem>

#include "UIDebugPageBase.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "core/GameTime.h"
#include "core/replay/Replay.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumModel.h"
#include "protocol/SenderClient.h"
#include "protocol/debug_search_replay_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/ColosseumReplayEntry.h"
#include "ui/features/colosseum/UIColosseumReplayMenuCell.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Network::Replay;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;

// A recording on this device; grey where it can't be played.
class UIDebugDuelReplayCell : public NorwendBehaviour {
public:
    void Setup(const std::string& fileName, const Callback<const std::string&>& onClick);

private:
    void OnClickStartReplay() { onClickReplay_(fileName_); }
    Bound<Label> fileNameLabel{"fileNameLabel"};
    Handler onClickStart_{"OnClickStartReplay", this, &UIDebugDuelReplayCell::OnClickStartReplay};
    // Kept because the click brings no argument with it; OnClickStartReplay passes this name on.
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
    void OnRecvSearchHistories();
    void ShowFound(const std::vector<ColosseumReplayEntry>& entries);
    void OnClickSearchLocalFileButton();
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
    CellList<UIColosseumReplayMenuCell> found_;
    CellList<UIDebugDuelReplayCell> files_;
};
COMPONENT(UIDebugDuelReplayCell);
COMPONENT(UIDebugDuelReplay);

struct SearchType {
    const char* name;
    std::int32_t type;
};
// The popup gets its items in this order and OnClickSearchButton uses the chosen index to read
// this table, so a row's place is what ties its name to its type. The first row is also the
// fallback when nothing is chosen.
static constexpr SearchType kTypes[] = {
    {"全て", Kind::unknown},          {"キーワード", Kind::ordermatch},    {"デュエル", Kind::duel},
    {"カーニバル", Kind::duel_event}, {"カーニバル２", Kind::duel_event2}, {"頂上決戦", Kind::duel_champion}};

void UIDebugDuelReplayCell::Setup(const std::string& fileName, const Callback<const std::string&>& onClick) {
    fileName_ = fileName;
    onClickReplay_ = onClick;
    fileNameLabel->text = fileName;
    const auto colosseum = ColosseumManager::GetInstance();
    // The order counts: the record must be accepted by the controller before the replay is asked
    // whether it can be played, and && stops at the first failure. Without a ColosseumManager the
    // name is grey as well. The colour is only a hint, since a grey cell still passes its click on
    // and OnClickPlayReplay then tells the error.
    const bool canPlay = colosseum && colosseum->RootReplayController->SetRecordData(fileName) &&
                         NetworkManager::GetInstance()->GetReplay().CanPlayReplay();
    fileNameLabel->color = canPlay ? Color::Black() : Color::Gray();
}

void UIDebugDuelReplay::OnOpen() {
    std::vector<std::string> names;
    for (const auto& [name, type] : kTypes)
        names.emplace_back(name);
    popupList->items = names;
    // A negative index means that nothing is chosen yet; an earlier choice is left as it is.
    if (popupList->SelectedIndex() < 0)
        popupList->SetValue(names[0], false);
}
void UIDebugDuelReplay::OnShown() {
    UIDebugPageBase::OnShown();
    Follow(ColosseumModel::Get().OnRecvDebugSearchHistories, &Me::OnRecvSearchHistories);
}

// ---- Those that the server knows

void UIDebugDuelReplay::OnClickSetCurrentTimeButton() {
    const DateTime now = GameTime::DateTimeNow();
    // Hour and minute are filled in too, though SearchTime reads them only while specifyTimeToggle
    // is on.
    const auto set = [](InputField& input, int value) { input.SetValue(std::to_string(value)); };
    set(*yearInput, now.Year());
    set(*monthInput, now.Month());
    set(*dayInput, now.Day());
    set(*hourInput, now.Hour());
    set(*minuteInput, now.Minute());
}
// Dates are those of Japan. Without one it is now.
std::optional<std::uint64_t> UIDebugDuelReplay::SearchTime() const {
    // In milliseconds, the unit of ToUnixMilliseconds below.
    constexpr std::uint64_t kHour = 3'600'000;
    std::vector<const InputField*> inputs{yearInput.Get(), monthInput.Get(), dayInput.Get()};
    if (specifyTimeToggle->IsOn())
        inputs.insert(inputs.end(), {hourInput.Get(), minuteInput.Get()});
    // Only when all the fields that count are empty is the current time taken. With one of them
    // filled, each has to give a number, or there is no result.
    if (std::all_of(inputs.begin(), inputs.end(), [](const auto* input) { return input->Value().empty(); }))
        return GameTime::Now().ConvertToServerTime();
    std::string date;
    for (const auto* input : inputs) {
        const auto number = ParseNumber<std::uint32_t>(input->Value());
        if (!number)
            return {};
        // The separator depends on which field comes next, and the first gets none. With the time
        // switched on, 2024, 3, 5, 7 and 9 become "2024-03-05 07:09"; without it the text ends
        // after the day.
        date += date.empty() ? "" : input == hourInput.Get() ? " " : input == minuteInput.Get() ? ":" : "-";
        date += FormatText("{0:00}", *number);
    }
    const auto parsed = DateTime::Parse(date);
    if (!parsed)
        return {};
    // The text carries no zone, so it is first counted as if it were UTC and the lead of Japan is
    // then taken off. With nine hours that is 32,400,000 ms, and 09:00 in Japan becomes 00:00 UTC.
    return static_cast<std::uint64_t>(parsed->ToUnixMilliseconds()) - GameTime::DeltaHoursJST * kHour;
}
void UIDebugDuelReplay::OnClickSearchButton() {
    // Cleared before the input is checked, so that old results don't stay below an error message.
    ShowFound({});
    const auto time = SearchTime();
    // An empty field gives 0, which is a value and passes the check below; text that is no number
    // gives none and stops the search.
    const auto account = [](const InputField& input) {
        return input.Value().empty() ? 0 : ParseNumber<std::uint32_t>(input.Value());
    };
    const std::optional<std::uint32_t> first = account(*team1Input), second = account(*team2Input);
    if (!time || !first || !second) {
        // When both the date and an account are wrong, the date is the one that is told.
        resultHitLabel->text = time ? "An account is a number." : "That is no date.";
        return;
    }
    const auto type = static_cast<std::uint32_t>(kTypes[std::max(popupList->SelectedIndex(), 0)].type);
    NetworkManager::SenderCL([&](auto& sender) {
        sender.C2A_request_debug_search_colosseum_histories(
            {*first, *second, type, *time, specifyTimeToggle->IsOn(), shareOnlyToggle->IsOn()});
    });
}
void UIDebugDuelReplay::OnRecvSearchHistories() {
    const auto& battles = ColosseumModel::Get().DebugSearchReplayList;
    // OfWorld may give nothing for a battle; such a battle gets no cell.
    std::vector<ColosseumReplayEntry> entries;
    for (const auto& battle : battles)
        if (auto entry = ColosseumReplayEntry::OfWorld(battle))
            entries.push_back(std::move(*entry));
    ShowFound(entries);
    // Has to follow ShowFound, which empties this label.
    resultHitLabel->text = battles.empty() ? "見つかりませんでした" : FormatText("{0}件見つかりました", battles.size());
}
void UIDebugDuelReplay::ShowFound(const std::vector<ColosseumReplayEntry>& entries) {
    resultHitLabel->text = "";
    // An empty list of names removes the cells of files; the function for filling a cell has
    // nothing to do then.
    files_.Show(*results, replayCell, std::vector<std::string>(), [](UIDebugDuelReplayCell&, const auto&) {});
    found_.Show(*results, cellTemplate, entries,
                [](UIColosseumReplayMenuCell& cell, const auto& entry) { cell.SetData(entry, ReplayMenuType::Debug); });
    scrollView->ResetPosition();
}

// ---- Those on this device, by their paths below the folder of replays

void UIDebugDuelReplay::OnClickSearchLocalFileButton() {
    namespace fs = std::filesystem;
    // Any name would do here, as only the folder around it is wanted.
    const fs::path folder = fs::path(Replay::GetPath("x")).parent_path();
    std::vector<std::string> names;
    std::error_code ignored;
    // With an error code the iterator doesn't throw: a folder that is missing gives the end at
    // once, and a failing step ends the walk with the names found so far.
    for (fs::recursive_directory_iterator file(folder, ignored), end; file != end; file.increment(ignored))
        if (file->path().extension() == Replay::Extension)
            names.push_back(fs::relative(file->path(), folder).replace_extension().string());
    // The order in which a directory is walked is not specified, so the names are sorted.
    std::sort(names.begin(), names.end());
    // Must come before the files are shown, because it empties files_ along with found_.
    ShowFound({});
    files_.Show(*results, replayCell, names, [this](UIDebugDuelReplayCell& cell, const std::string& name) {
        cell.Setup(name, {this, &Me::OnClickPlayReplay});
    });
    resultHitLabel->text = FormatText("{0}件見つかりました", names.size());
}
void UIDebugDuelReplay::OnClickPlayReplay(const std::string& fileName) {
    using Error = ColosseumManager::ErrorType;
    const auto colosseum = ColosseumManager::GetInstance();
    if (!colosseum)
        return;
    const Error error = colosseum->OnRequestReplayColosseum(fileName, Kind::duel, 0);
    // The page closes only on success; after an error it stays open so that another file can be
    // chosen.
    if (error == Error::Success)
        return CloseWindow();
    // Every error other than DecodeError gets the text about the version.
    CommonDialogManager::Open_Ok(TextOf(error == Error::DecodeError ? "DIC_COLOSSEUMREPLAY_FILE_BROKEN_ERROR"
                                                                    : "DIC_COLOSSEUMREPLAY_VERSION_ERROR"));
}
