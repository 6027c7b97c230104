#pragma once
#include <functional>

#include "core/NorwendBehaviour.h"
#include "ui/widgets/TableRows.h"

class InputField;
class Label;
class Toggle;

// The developers' console: the log, and a line for commands. It lies over everything, and opens with the key beside
// the 1. Whoever has a command or a value to show says so anywhere:
//
//     static const DebugConsole::Command kTime{"time", "DATE", [](const std::string& date) { return SetTime(date); }};
//     static const DebugConsole::WatchVar kPlace{"place", [] { return PlaceOfPlayer(); }};
class DebugConsole : public NorwendBehaviour {
public:
    enum class MessageType { NORMAL, WARNING, ERROR, SYSTEM, INPUT, OUTPUT };
    struct Message {
        std::string text;  // as it is shown
        MessageType type;
    };
    struct Command {
        // The action gets what stands behind the name, and answers.
        Command(const std::string& name, std::string arguments, std::function<std::string(const std::string&)> run);
        std::string arguments;  // for the list of commands
        std::function<std::string(const std::string&)> run;
    };
    struct WatchVar {
        WatchVar(const std::string& name, std::function<std::string()> value);
    };

    static bool Active();
    static void SetActive(bool active);
    static void Log(std::string_view message, MessageType type = MessageType::NORMAL);
    static void Clear();
    static void Execute(const std::string& commandString);  // also while it is closed
    static std::vector<Message> Messages();                 // the latest ones

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnClickEnter();
    void OnClickClose();
    void OnChangeTab();
    void Recall(int step);
    void ShowLog(bool isNew);
    void ShowValues(bool isNew);

    Bound<InputField> entry{"entry"};
    Bound<Label> titleLabel{"titleLabel"};
    BoundList<Toggle> tabs{"tabs", 2};  // the log, and the values
    Bound<CarouselTableView> lines{"lines"};
    Template<Label> line{"line"};
    Handler onClickEnter_{"OnClickEnter", this, &DebugConsole::OnClickEnter},
        onChangeTab_{"OnChangeTab", this, &DebugConsole::OnChangeTab},
        onClickClose_{"OnClickClose", this, &DebugConsole::OnClickClose};

    TableRows<Message, Label> rows_;
    std::size_t shown_ = 0;     // messages
    std::size_t recalled_ = 0;  // of the lines that were entered; their number: none
    double refreshAt_ = 0;      // 0: all of it anew
    bool isFresh_ = false;
    static inline Ref<DebugConsole> instance_;
};

// Opens and closes it for developers.
class DebugConsoleKey : public Component {
private:
    void OnFrame() override;
};
