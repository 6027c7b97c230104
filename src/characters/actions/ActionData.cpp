/*
 * Turns the lines of action files into ActionData, and a single element back into a line. Read
 * goes through the lines in order and keeps the action begun last as the place for the elements
 * that follow, so the order of the lines matters. LineReader splits a line and hands out its
 * columns from left to right, LineWriter appends them in the same way. Both go through the same
 * Columns overloads, so what is written can be read again column by column. A line that can't be
 * read throws, and Read reports it and goes on with the next.
 */
#include "ActionData.h"

#include <algorithm>
#include <charconv>
#include <set>
#include <stdexcept>

#include "core/ControlText.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"

using namespace Norwend::Zoz;

namespace {

// ---- Columns. Each thing names its members once, in the order of the line, for reading and writing.

enum Rule {
    Lenient,  // what is missing or no number is 0
    Strict,   // the line can't be read without
    Optional  // may be missing, but no nonsense
};
// The same number can mean different things: -1 is yes for NotZero but no for AboveZero, and 2 is
// yes for both but no for One.
enum class Yes { NotZero, AboveZero, One };  // which numbers of a column mean it

// The fields are views into the line, so the text must outlive the reader. Each call takes one
// column and moves on, so columns can only be read in order. Field 0 is the tag, which is why
// next_ begins at 1.
class LineReader {
public:
    explicit LineReader(std::string_view line) : fields_(SplitText(line, ',')) {}
    std::string_view Tag() const { return fields_[0]; }
    bool HasMore() const { return next_ < fields_.size(); }
    // Passes over a column whatever stands in it. The writer puts its argument there instead, so
    // both stay at the same column.
    void Skip(const char* /*written*/) { ++next_; }

    void operator()(std::string& value, Rule = Lenient) { value = Next(); }
    void operator()(bool& value, Rule rule, Yes yes = Yes::NotZero) {
        int number = 0;
        (*this)(number, rule);
        value = yes == Yes::NotZero ? number != 0 : yes == Yes::AboveZero ? number > 0 : number == 1;
    }
    template <class T>
    requires std::is_enum_v<T>
    void operator()(T& value, Rule rule) {
        // Any number is taken, even one that the enum has no name for.
        std::int32_t number = 0;
        (*this)(number, rule);
        value = static_cast<T>(number);
    }
    template <class T>
    requires std::is_arithmetic_v<T>
    void operator()(T& value, Rule rule) {
        // Must be asked before Next moves on, or a last column that is there but holds no number
        // would be reported as missing.
        const bool isThere = HasMore();
        const std::string_view text = Next();
        const auto number = ParseNumber<T>(text);
        // An empty column fails only when Strict; text that is no number fails when Strict or
        // Optional. Lenient lets both through as 0.
        if (!number && (rule == Strict || (rule == Optional && !text.empty())))
            throw std::runtime_error(isThere ? "no number in a column" : "a column is missing");
        value = number.value_or(T());
    }
    void operator()(Vector3& value, Rule rule) {
        (*this)(value.x, rule);
        (*this)(value.y, rule);
        (*this)(value.z, rule);
    }

private:
    // Past the end it gives empty text instead of failing, so short lines are left to the rule of
    // each column.
    std::string_view Next() { return next_ < fields_.size() ? fields_[next_++] : std::string_view(); }
    std::vector<std::string_view> fields_;
    std::size_t next_ = 1;
};

class LineWriter {
public:
    explicit LineWriter(char tag) : line(1, tag) {}
    void Skip(const char* written) { Add(written); }
    void operator()(const std::string& value, Rule = Lenient) { Add(value); }
    // The rule needn't be known here: 1 is yes under all three of them and 0 under none.
    void operator()(bool value, Rule, Yes = Yes::NotZero) { Add(value ? "1" : "0"); }
    void operator()(float value, Rule) { Add(FormatText("{0:0.####}", value)); }
    template <class T>
    requires std::is_integral_v<T> || std::is_enum_v<T>
    void operator()(T value, Rule) { Add(std::to_string(static_cast<std::int64_t>(value))); }
    void operator()(Vector3 value, Rule rule) {
        (*this)(value.x, rule);
        (*this)(value.y, rule);
        (*this)(value.z, rule);
    }
    std::string line;

private:
    void Add(std::string_view text) { (line += ',') += text; }
};

// The second parameter is const when writing and not when reading, so it is left open; the third,
// the same object again, only picks the overload. A column that is added or moved here changes
// reading and writing together.
template <class Line>
void Columns(Line& line, auto& data, const DrawEffectData&) {
    line(data.selfEffectID, Lenient);
    line(data.othersEffectID, Lenient);
    line(data.startTime, Lenient);
    line(data.triggerInvocationTime, Optional);
    line(data.loop, Lenient, Yes::AboveZero);
    line(data.offsetPosition, Lenient);
    line(data.offsetRotation, Lenient);
    line(data.zodoTargetName);
    line(data.scale, Lenient);
    // Normal is 0 and is written as an empty column, which Lenient reads back as 0. The reader has
    // no such choice to make, so the branch exists for the writer only.
    if constexpr (std::is_same_v<Line, LineWriter>)
        data.PlayType ? line(data.PlayType, Lenient) : line.Skip("");
    else
        line(data.PlayType, Lenient);
    line(data.playSpeed, Lenient);
    line(data.triggerNumber, Lenient);
}
// For "s,0,,0.3,10010,1,1" ReadElement has passed the 0 and Skip passes the empty column. Then
// come startTime 0.3, seID 10010, volume 1 and pitch 1. The last two columns are missing, which
// gives no bone name and false.
template <class Line>
void Columns(Line& line, auto& data, const SeData&) {
    line.Skip("");
    line(data.startTime, Strict);
    line(data.seID, Strict);
    line(data.volume, Strict);
    line(data.pitch, Strict);
    line(data.zodoTargetName);
    line(data.enableListener, Optional, Yes::One);
}
template <class Line>
void Columns(Line& line, auto& data, const EventData&) {
    line.Skip("");
    line(data.startTime, Strict);
    line(data.eventType, Strict);
    line(data.eventID, Strict);
}
template <class Line>
void Columns(Line& line, auto& data, const TriggerData&) {
    line.Skip("");
    line(data.startTime, Strict);
    line(data.triggerType);
    line(data.param);
}
template <class Line>
void Columns(Line& line, auto& data, const ActionCameraEffectData&) {
    line.Skip("0");
    line(data.CameraEffectCode, Lenient);
    line(data.startTime, Lenient);
    line(data.HeavySkillAnimationCode, Lenient);
    line(data.HeavySkillAnimationPlaySeconds, Lenient);
    line(data.LightSkillAnimationCode, Lenient);
    line(data.LightSkillAnimationPlaySeconds, Lenient);
    line(data.LightSkillAnimationStartTime, Lenient);
}
template <class Line>
void Columns(Line& line, auto& data, const ActionRealTimeTalkData&) {
    line(data.kind, Strict);
    line(data.startTime, Strict);
}
template <class Line>
void Columns(Line& line, auto& data, const ActionCharacterFaceData&) {
    line(data.tableCode, Strict);
    line(data.startTime, Strict);
    line(data.timeLimit, Strict);
    line(data.baceCharacterCode, Lenient);
}
template <class Line>
void Columns(Line& line, auto& data, const ActionMaterialColorData&) {
    line(data.tableCode, Strict);
    line(data.startTime, Strict);
    line(data.timeLimit, Strict);
    line(data.isDeleteTogetherActionEnd, Strict);
}

// In the order of ActionElement.
constexpr std::string_view kTags = "esvtzwfc";

// Tries the tags one after another at compile-time indices, because the type of the element must
// be known then. A "t" fails at 0, 1 and 2 and becomes a TriggerData at 3. Only the first letter
// of the tag counts. kTags and ActionElement must therefore keep the same order and length.
template <std::size_t index = 0>
std::optional<ActionElement> ReadElement(LineReader& line) {
    if constexpr (index == kTags.size()) {
        return std::nullopt;  // something for other readers
    } else {
        if (line.Tag()[0] != kTags[index])
            return ReadElement<index + 1>(line);
        std::variant_alternative_t<index, ActionElement> data;
        line.Skip("0");
        Columns(line, data, data);
        // A missing speed has been read as 0, at which the effect would stand still; it means
        // normal speed.
        if constexpr (std::is_same_v<decltype(data), DrawEffectData>)
            if (data.playSpeed == 0)
                data.playSpeed = 1;
        return data;
    }
}

ActionData ReadAction(LineReader& line) {
    ActionData action;
    line(action.actionID, Strict);
    line(action.motionID, Lenient);
    line(action.isLoop, Lenient);
    // Read as text first, since an empty column must stay different from 0: no life time is not a
    // life time of 0, and no speed means 1.
    std::string lifeTime, speed;
    line(lifeTime);
    line(speed);
    action.lifeTime = StringParseHelper::Read_Nullablefloat(lifeTime);
    action.playSpeedRate = speed.empty() ? 1 : StringParseHelper::Read_float(speed);
    // A missing variation or 0 becomes AnyVariation, but text that is no number throws and costs
    // the whole action.
    line(action.variation, Optional);
    if (action.variation == 0)
        action.variation = ActionData::AnyVariation;
    return action;
}

void Report(const std::string& fileName, std::size_t number, const std::exception& error) {
    // Lives as long as the program, so a file that is read again doesn't repeat its warnings. Only
    // the place is compared, not the message.
    static std::set<std::string> told;
    const std::string place = fileName + ", line " + std::to_string(number);
    if (told.insert(place).second)
        Log::Warning("action file " + place + ": " + error.what());
}

}  // namespace

void ActionDataLoader::LoadCSVActionObject(const std::string& fileName, ActionList& list, int parentActionVariation) {
    if (!fileName.empty())
        Read(ControlText::ReadActionDataFromExternalResources(fileName), list, parentActionVariation, fileName);
}

void ActionDataLoader::Read(const std::vector<std::string>& lines, ActionList& list, int parentActionVariation,
                            const std::string& fileName) {
    // Points to the same object that the list holds as const, so elements can still be added after
    // the action is in the list. While it is null, elements are dropped without being read.
    Shared<ActionData> current;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        LineReader line(lines[i]);
        // Such lines don't end an action; elements after them still belong to it.
        if (line.Tag().empty() || line.Tag()[0] == '#')
            continue;
        // Inside the loop, so that a bad line costs only itself: a broken element leaves its
        // action and the other elements as they are.
        try {
            if (line.Tag()[0] != 'b') {
                if (current)
                    if (auto element = ReadElement(line))
                        current->list_action.push_back(std::move(*element));
                continue;
            }
            current = nullptr;  // what follows a broken one belongs to nobody
            const ActionData action = ReadAction(line);
            // With a variation of 3, actions for 3 and for all are taken, those for 4 are not.
            const bool isWanted =
                action.variation == ActionData::AnyVariation || action.variation == parentActionVariation;
            // This holds within one file, too: of two wanted actions with one id the upper one
            // wins, so one for a single variation must stand above the one for all.
            const auto hasId = [&](const auto& other) { return other->actionID == action.actionID; };
            if (isWanted && std::none_of(list.begin(), list.end(), hasId))
                list.push_back(current = Shared<ActionData>::Make(action));
        } catch (const std::exception& error) {
            Report(fileName, i + 1, error);
        }
    }
}

// The "0" fills the column that ReadElement skips. A trigger at 0.5 seconds with the type A and
// the parameter B becomes "t,0,,0.5,A,B".
std::string ActionDataLoader::ExportText(const ActionElement& element) {
    LineWriter line(kTags[element.index()]);
    line.Skip("0");
    std::visit([&](const auto& data) { Columns(line, data, data); }, element);
    return line.line;
}
