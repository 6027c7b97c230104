#pragma once
#include <functional>
#include <memory>

#include "direction/events/EventSceneCommandBase.h"

namespace EventScene {

// The fields of a command's text, one after the other.
class CommandFields {
public:
    explicit CommandFields(std::string_view text);
    bool IsAtEnd() const { return next_ >= fields_.size(); }
    std::string_view Next();  // throws std::invalid_argument where there is none
    bool SkipEmpty() { return !IsAtEnd() && fields_[next_].empty() && ++next_; }
    std::string_view NextOrEmpty() { return IsAtEnd() ? std::string_view() : fields_[next_++]; }

private:
    std::vector<std::string_view> fields_;
    std::size_t next_ = 0;
};

// What a script gives to a command behind its times.
struct CommandParameter {
    std::function<void(EventSceneCommandBase& command, CommandFields& fields)> read;
    std::function<void(const EventSceneCommandBase& command, std::string& text)> write;  // empty: it is only read
};

// A name that scripts may use. The reader, the writer and the tools for authors all go by it.
struct CommandKind {
    std::string_view name;
    std::unique_ptr<EventSceneCommandBase> (*make)();
    std::vector<CommandParameter> parameters;

    void Read(EventSceneCommandBase& command, std::string_view text) const;
    std::string Write(const EventSceneCommandBase& command) const;
};

const std::vector<CommandKind>& CommandKinds();
const CommandKind* FindCommandKind(std::string_view name);  // null for an unknown one

}  // namespace EventScene
