#include "LayoutText.h"

#include "Members.h"

// Takes one line apart: words, and texts in quotes.
class LayoutLineReader {
public:
    LayoutLineReader(const LayoutText& layout, int number, std::string_view line)
        : layout_(layout), line_(line.substr(0, line.find_last_not_of(" \r") + 1)) {
        result_.number = number;
    }

    LayoutLine Read() {
        at_ = line_.find_first_not_of(' ');
        if (at_ % 2)
            Fail("two blanks a level expected");
        result_.depth = at_ / 2;
        result_.what = Word();
        if (result_.what == ":") {
            result_.kind = LayoutLine::Kind::Component;
            result_.what = Word();
        } else if (result_.what == "takes") {
            result_.kind = LayoutLine::Kind::Takes;
        } else if (line_.substr(at_).starts_with(" = ")) {
            SetName(result_.what);
            at_ += 2;
            result_.what = Word();
        }
        while (at_ < line_.size())
            ReadValue();
        return std::move(result_);
    }

private:
    [[noreturn]] void Fail(const std::string& why) const {
        throw LayoutText::Mistake(layout_.file + ":" + std::to_string(result_.number) + ": " + why);
    }

    std::string Word() {
        const auto start = line_.find_first_not_of(' ', at_);
        if (start == line_.npos)
            Fail("a name expected");
        at_ = std::min(line_.find(' ', start), line_.size());
        return std::string(line_.substr(start, at_ - start));
    }

    void SetName(const std::string& name) {
        const auto star = name.find('*');
        result_.name = name.substr(0, star);
        if (star != name.npos && (!ParseSetting(result_.count, name.substr(star + 1)) || result_.count < 1))
            Fail("a number expected behind '*'");
    }

    void ReadValue() {
        at_ = line_.find_first_not_of(' ', at_);
        const auto end = std::min(line_.find(' ', at_), line_.size()), equals = line_.find('=', at_);
        LayoutLine::Value value{std::string(line_.substr(at_, std::min(end, equals) - at_)), {}};
        if (equals >= end) {
            if (value.name != "off")
                Fail("name=value expected, not '" + value.name + "'");
            value.text = "yes";
        } else if (equals + 1 < line_.size() && line_[equals + 1] == '"') {
            at_ = equals + 2;
            value.isQuoted = true;
            value.text = QuotedText();
            result_.values.push_back(std::move(value));
            return;
        } else {
            value.text = line_.substr(equals + 1, end - equals - 1);
        }
        at_ = end;
        result_.values.push_back(std::move(value));
    }

    // \n, \" and \\ stand for themselves.
    std::string QuotedText() {
        std::string text;
        for (; at_ < line_.size() && line_[at_] != '"'; ++at_) {
            const bool isEscaped = line_[at_] == '\\' && at_ + 1 < line_.size();
            at_ += isEscaped;
            text += isEscaped && line_[at_] == 'n' ? '\n' : line_[at_];
        }
        if (at_ >= line_.size())
            Fail("text has no end");
        if (++at_ < line_.size() && line_[at_] != ' ')
            Fail("a blank expected after a text");
        return text;
    }

    const LayoutText& layout_;
    const std::string_view line_;
    std::size_t at_ = 0;
    LayoutLine result_;
};

LayoutText::LayoutText(std::string name, std::string_view text) : file(std::move(name)) {
    int number = 0;
    for (std::size_t start = 0; start < text.size();) {
        const auto end = std::min(text.find('\n', start), text.size());
        const auto line = text.substr(start, end - start);
        const auto first = line.find_first_not_of(" \r");
        ++number;
        if (first != line.npos && line[first] != '#')
            lines.push_back(LayoutLineReader(*this, number, line).Read());
        start = end + 1;
    }
}
