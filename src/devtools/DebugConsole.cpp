/*
 * Keeps log messages, commands and watched values in one store that lives apart from the window,
 * so commands can be run and messages read while the window is closed or was never built.
 * Constructing a Command or WatchVar enters it in that store. A typed line goes to Execute, which
 * looks up its first word, runs the command and logs the answer as further messages. While shown,
 * the window looks for keys and new log lines each frame, but redraws only every quarter of a
 * second, or at once when refreshAt_ is 0.
 */
#include "DebugConsole.h"

#include <algorithm>
#include <cctype>
#include <deque>
#include <sstream>

#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LogFollower.h"
#include "engine/Panel.h"
#include "engine/ParseText.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/DefaultTemplates.h"

COMPONENT(DebugConsole);
COMPONENT(DebugConsoleKey);

using Type = DebugConsole::MessageType;

namespace {

std::string Lower(std::string text) {
    // tolower is undefined for negative values, hence the unsigned char. The length stays the
    // same, which Execute relies on.
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}
std::string Trimmed(std::string_view text) {
    return std::string(TrimText(text));
}

constexpr const char* kVersion = "1.0";

// What the console knows also while nobody looks at it.
struct Memory {
    std::deque<DebugConsole::Message> messages;
    std::size_t count = 0;     // of all that there have been
    std::size_t logLines = 0;  // that are among them
    std::vector<std::string> entered;
    std::map<std::string, const DebugConsole::Command*> commands;
    std::map<std::string, std::function<std::string()>> values;

    // Calls Add and not DebugConsole::Log, which would enter Memories() again while its static is
    // still being built.
    Memory() { Add(std::string("# DebugConsole version ") + kVersion, Type::SYSTEM); }
    void Add(std::string_view text, Type type) {
        constexpr std::size_t kMost = 500, kWidth = 150;
        const auto isInLetter = [&text](std::size_t at) {
            return at < text.size() && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80;
        };
        // A piece never ends before a byte that continues a UTF-8 letter, unless nothing would be
        // left of it. 400 plain bytes become pieces of 150, 150 and 100. An empty text still gives
        // one empty message, as the loop runs at least once.
        do {
            std::size_t length = std::min(kWidth, text.size());
            while (length && isInLetter(length))
                --length;
            length = length ? length : std::min(kWidth, text.size());  // that is no text
            messages.push_back({std::string(text.substr(0, length)), type});
            ++count;
            text.remove_prefix(length);
        } while (!text.empty());
        // Only the oldest go. count isn't lowered, so ShowLog notices new messages even when there
        // are 500 again.
        while (messages.size() > kMost)
            messages.pop_front();
    }
    void TakeLog() {
        for (const auto& [level, text] : Log::News(logLines))
            DebugConsole::Log(text, level == Log::Level::Error     ? Type::ERROR
                                    : level == Log::Level::Warning ? Type::WARNING
                                                                   : Type::NORMAL);
    }
};
// Built at the first call, so static commands in other source files can register in whatever order
// they are initialized.
Memory& Memories() {
    static Memory memory;
    return memory;
}

Color ColorOf(Type type) {
    switch (type) {
        case Type::WARNING:
            return {1, 0.92f, 0.02f, 1};
        case Type::ERROR:
            return {1, 0.35f, 0.3f, 1};
        case Type::SYSTEM:
        case Type::INPUT:
            return {0.3f, 1, 0.3f, 1};
        case Type::OUTPUT:
            return {0.3f, 1, 1, 1};
        case Type::NORMAL:
            break;
    }
    return Color::White();
}
const char* MarkOf(Type type) {
    // In the order of MessageType: a new type needs its mark at the same place.
    static constexpr const char* kMarks[] = {"", "* ", "** ", "# ", ">>> ", "= "};
    return kMarks[static_cast<std::size_t>(type)];
}

}  // namespace

// ---- What others say

DebugConsole::Command::Command(const std::string& name, std::string arguments,
                               std::function<std::string(const std::string&)> run)
    : arguments(std::move(arguments)), run(std::move(run)) {
    // The map holds the address, so the Command must stay where it was built for as long as it can
    // be run. A later one of the same name replaces it.
    Memories().commands[Lower(name)] = this;
}
DebugConsole::WatchVar::WatchVar(const std::string& name, std::function<std::string()> value) {
    Memories().values[name] = std::move(value);
}

void DebugConsole::Log(std::string_view message, MessageType type) {
    std::istringstream lines{std::string(message)};
    // Each line gets its own mark. An empty text has no lines, so a command without an answer adds
    // none.
    for (std::string line; std::getline(lines, line);)
        Memories().Add(MarkOf(type) + line, type);
}
void DebugConsole::Clear() {
    // Fetches the waiting log lines first, or they would turn up after the clearing.
    Memories().TakeLog();
    Memories().messages.clear();
}
std::vector<DebugConsole::Message> DebugConsole::Messages() {
    Memories().TakeLog();
    return {Memories().messages.begin(), Memories().messages.end()};
}

static std::string AnswerOf(const DebugConsole::Command& command, const std::string& argument) {
    try {
        return command.run(argument);
    } catch (const std::exception& failure) {
        return std::string("it failed: ") + failure.what();
    }
}
void DebugConsole::Execute(const std::string& commandString) {
    Memory& memory = Memories();
    const std::string text = Trimmed(commandString);
    if (text.empty())
        return;
    // What was logged before has to stand above the input.
    memory.TakeLog();
    Log(text, Type::INPUT);
    if (memory.entered.empty() || memory.entered.back() != text)
        memory.entered.push_back(text);
    // "Time 12:00" gives the name "time" and the argument "12:00"; without a space the whole text
    // is the name.
    const std::string name = Lower(text.substr(0, text.find(' ')));
    const auto command = memory.commands.find(name);
    const std::string answer = command == memory.commands.end()
                                   ? FormatText("*** Unknown Command: {0} ***", name)
                                   : AnswerOf(*command->second, Trimmed(text.substr(name.size())));
    memory.TakeLog();  // of the command
    Log(Trimmed(answer), Type::OUTPUT);
}

// ---- The window

bool DebugConsole::Active() {
    return instance_ && instance_->IsShown();
}
void DebugConsole::SetActive(bool active) {
    const auto common = CommonUIManager::GetInstance();
    if (!instance_ && active && common)
        instance_ = MakeBuiltIn<DebugConsole>(common->GetObject(), "UI/Kit/DebugConsole.prefab", false);
    if (instance_)
        instance_->GetObject().SetActive(active);
}
void DebugConsole::OnShown() {
    isFresh_ = true;
    refreshAt_ = 0;
    recalled_ = Memories().entered.size();
    titleLabel->text = std::string("Debug Console v") + kVersion;
}
void DebugConsole::OnHidden() {
    if (!entry)
        return;  // the game ends
    entry->SetSelected(false);
    entry->SetValue("");
}

void DebugConsole::OnFrame() {
    if (std::exchange(isFresh_, false))
        entry->SetSelected(true);  // not earlier: the key that has opened it would be written there
    if (entry->IsSelected() && Input::WentDown(KeyCode::UpArrow))
        Recall(-1);
    if (entry->IsSelected() && Input::WentDown(KeyCode::DownArrow))
        Recall(1);
    if (Input::WentDown(KeyCode::Return) || Input::WentDown(KeyCode::KeypadEnter))
        OnClickEnter();
    Memories().TakeLog();
    if (Time::UnscaledNow() < refreshAt_)
        return;
    constexpr double kPause = 0.25;
    // 0 means that a full redraw was asked for; another old value is just a pause that has run
    // out.
    const bool isNew = std::exchange(refreshAt_, Time::UnscaledNow() + kPause) == 0;
    tabs[0].IsOn() ? ShowLog(isNew) : ShowValues(isNew);
}
void DebugConsole::OnClickClose() {
    DebugManager::ShowUI(DebugManager::OptionTypes::DebugConsole, false);
}
void DebugConsole::OnClickEnter() {
    const std::string text = entry->Value();
    entry->SetSelected(false);
    entry->SetValue("");
    Execute(text);
    refreshAt_ = 0;
    recalled_ = Memories().entered.size();
    // The command may have been "close".
    if (IsShown())
        entry->SetSelected(true);
}
void DebugConsole::Recall(int step) {
    const auto& entered = Memories().entered;
    // The number of entered lines is a valid place too: the empty line after the newest. With
    // three entered it starts at 3; up goes to index 2, the newest, and down from there back to
    // the empty line.
    recalled_ = static_cast<std::size_t>(
        std::clamp<std::ptrdiff_t>(static_cast<std::ptrdiff_t>(recalled_) + step, 0, std::ssize(entered)));
    entry->SetSelected(false);
    entry->SetValue(recalled_ < entered.size() ? entered[recalled_] : "");
    entry->SetSelected(true);
}

void DebugConsole::OnChangeTab() {
    refreshAt_ = 0;
    entry->SetSelected(true);  // the touch has taken the keys from it
}
static void Draw(Label& label, const DebugConsole::Message& message) {
    label.text = message.text;
    label.color = ColorOf(message.type);
}
static bool IsAtEnd(const ScrollView& view) {
    constexpr float kHalfLine = 15;
    // Content 1000 high in a view of 400 hides 600. At a drag amount of 0.98, 12 are left, which
    // counts as the end; at 0.95, 30 are left, which doesn't. Content that fits counts as at its
    // end.
    const float hidden = view.ContentBounds().Size().y - view.GetPanel().ViewSize().y;
    return hidden * (1 - view.DragAmount().y) < kHalfLine;
}
// Whoever reads further up isn't disturbed: the log goes on once he is back at its end.
void DebugConsole::ShowLog(bool isNew) {
    const Memory& memory = Memories();
    // Compares with count, as the number of kept messages stands still at 500. While he reads
    // further up shown_ stays behind, so the first refresh after his return draws what he missed.
    if (!isNew && (shown_ == memory.count || !IsAtEnd(*lines->GetObject().FindAbove<ScrollView>())))
        return;
    shown_ = memory.count;
    rows_.Show(*lines, line, {memory.messages.begin(), memory.messages.end()}, Draw, false);
    rows_.Focus(memory.messages.size(), true);
}
void DebugConsole::ShowValues(bool isNew) {
    std::vector<Message> values;
    // The functions are called again at each refresh, about four times a second while this tab is
    // open, so they should be quick.
    for (const auto& [name, value] : Memories().values)
        values.push_back({name + ": " + value(), Type::NORMAL});
    rows_.Show(*lines, line, values, Draw, isNew);
}

void DebugConsoleKey::OnFrame() {
    // Goes by whether the window is really shown, not by the stored switch.
    if (Input::WentDown(KeyCode::BackQuote) && DebugManager::IsDeveloper())
        DebugManager::ShowUI(DebugManager::OptionTypes::DebugConsole, !DebugConsole::Active());
}

// ---- Commands that are always there

static const DebugConsole::Command kClose{"close", "", [](const std::string&) {
                                              DebugManager::ShowUI(DebugManager::OptionTypes::DebugConsole, false);
                                              return "closed";
                                          }};
static const DebugConsole::Command kClear{"clear", "", [](const std::string&) {
                                              // The echo of the command goes as well, so its
                                              // answer "= clear" stands at the top.
                                              DebugConsole::Clear();
                                              return "clear";
                                          }};
static const DebugConsole::Command kHelp{"/?", "", [](const std::string&) {
                                             std::string all = ":: Command List ::";
                                             for (const auto& [name, command] : Memories().commands)
                                                 all += "\n" + name + " " + command->arguments;
                                             return all;
                                         }};
