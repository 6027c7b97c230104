/*
 * Turns the entries of a block or a battle into lines of comma-separated text and back again. One
 * table of columns serves both directions: each column pairs a writer with a reader, and the lists
 * in OwnColumns and FormsOfPlaces give the order. Reading runs from Read through ReadLine to
 * TakeTail and Take, writing from Write through ExportString, which asks Columns for the list that
 * fits the entry's kind and event. A changed order therefore changes both directions at once, and
 * files saved before no longer fit. Load and Save spread the entries over one file for each kind.
 */
#include "BlockEvents.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "engine/AppFolders.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "protocol/enum_battleobject_attribute.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "world/objects/Places.h"

namespace Norwend::Zoz {

using Data = BlockEventData;
using Column = Data::Column;
using Columns = std::vector<Column>;
using EventKind = Network::mission_protocol::enum_event_type;
using Shape = Network::mission_protocol::enum_blockrect_type;
using Role = Network::mission_protocol::enum_battleobject_attribute;

namespace {

// ---- Values as text

template <class T>
std::string ToText(const T& value) {
    return FormatText("{0}", value);
}
std::string ToText(bool value) {
    return value ? "1" : "0";
}
std::string ToText(const std::string& value) {  // it mustn't end the column or the line
    std::string text = value;
    std::replace_if(
        text.begin(), text.end(), [](char letter) { return letter == ',' || letter == '\n' || letter == '\r'; }, ' ');
    return text;
}
template <class T>
bool FromText(std::string_view text, T& value) {
    const auto number = ParseNumber<T>(text);
    value = number.value_or(value);
    return number.has_value();
}
bool FromText(std::string_view text, float& value) {
    const auto number = ParseNumber<float>(text);
    if (!number || !std::isfinite(*number))
        return false;
    value = *number;
    return true;
}
bool FromText(std::string_view text, bool& value) {
    // Just these two digits pass: "True" or an empty column makes the line unreadable instead of
    // counting as false.
    if (text != "0" && text != "1")
        return false;
    value = text == "1";
    return true;
}
bool FromText(std::string_view text, std::string& value) {
    value = text;
    return true;
}

template <class E, int count>
std::vector<std::string> NamesOf() {
    // The sequence runs over the numbers 0 to count - 1, so the place of a name in the list is the
    // number of its value. FromName and NameAt depend on that, and count has to be the last value
    // plus one.
    std::vector<std::string> names;
    []<int... I>(std::integer_sequence<int, I...>, auto& names) {
        (names.emplace_back(EnumNames::NameIn(EnumNames::TextOf<static_cast<E>(I)>())), ...);
    }
    (std::make_integer_sequence<int, count>(), names);
    return names;
}
// The names of an enumeration of the protocol, in capitals.
template <class E, int count>
std::vector<std::string> CapitalNames() {
    auto names = NamesOf<E, count>();
    for (std::string& name : names)
        std::transform(name.begin(), name.end(), name.begin(),
                       [](unsigned char letter) { return std::toupper(letter); });
    return names;
}
bool FromName(const std::vector<std::string>& names, std::string_view text, std::int32_t& value) {
    const auto found = std::find(names.begin(), names.end(), text);
    if (found == names.end())
        return false;
    value = static_cast<std::int32_t>(found - names.begin());
    return true;
}
std::string NameAt(const std::vector<std::string>& names, std::int32_t value) {
    // The sign is tested before the cast, which would turn -1 into a huge index. A number outside
    // the list gives an empty text.
    return value >= 0 && static_cast<std::size_t>(value) < names.size() ? names[static_cast<std::size_t>(value)] : "";
}

// ---- Columns

template <auto member>
constexpr Column Of(std::string_view name) {
    return {name, [](const Data& entry) { return ToText(entry.*member); },
            [](Data& entry, std::string_view text) { return FromText(text, entry.*member); }};
}
template <auto member, float Vector3::*axis>
constexpr Column Of(std::string_view name) {
    return {name, [](const Data& entry) { return ToText(entry.*member.*axis); },
            [](Data& entry, std::string_view text) { return FromText(text, entry.*member.*axis); }};
}
template <float Vector3::*axis>
constexpr Column Place(std::string_view name) {
    // Two decimals are kept, so a position of 3.14159 is 3.14 after saving and loading.
    return {name, [](const Data& entry) { return FormatText("{0:0.00}", entry.Position.*axis); },
            [](Data& entry, std::string_view text) { return FromText(text, entry.Position.*axis); }};
}
constexpr Column kId = Of<&Data::UniqueID>("Id"), kGroup = Of<&Data::GroupID>("Group"),
                 kLevel = Of<&Data::Level>("Level"), kAi = Of<&Data::AI_FileName>("AI file"),
                 kX = Place<&Vector3::x>("X"), kY = Place<&Vector3::y>("Y"), kZ = Place<&Vector3::z>("Z"),
                 kTable = Of<&Data::TableID>("Table"), kEffect = Of<&Data::EffectID>("Effect"),
                 kBlock = Of<&Data::BlockID>("Block"), kDestination = Of<&Data::DestinationID>("Destination"),
                 kSound = Of<&Data::SeID>("Sound"), kWall = Of<&Data::WallID>("Wall");
// The fraction of a degree is cut before the number is formatted: 90.7 is written as 90.00.
constexpr Column kTurn{
    "Turn", [](const Data& entry) { return FormatText("{0:0.00}", std::trunc(Places::WithinTurn(entry.RotationY))); },
    [](Data& entry, std::string_view text) {
        // The result is kept aside, as the angle is brought within a turn even when the text was
        // no number and the old angle stayed.
        const bool isNumber = FromText(text, entry.RotationY);
        entry.RotationY = Places::WithinTurn(entry.RotationY);
        return isNumber;
    }};
constexpr Column kShape{
    "Shape", [](const Data& entry) { return NameAt(Data::Shapes(), entry.BlockRectType); },
    [](Data& entry, std::string_view text) { return FromName(Data::Shapes(), text, entry.BlockRectType); }};
constexpr Column kKind{"Kind", [](const Data&) -> std::string { return "LOCATION"; },  // of people and monsters, too
                       [](Data&, std::string_view text) { return text == "LOCATION"; }};

// What the event of a place has in its line. Behind some the next column follows without a comma.
struct Form {
    std::int32_t event;
    Columns columns;
    // True: the closing flag stands right behind the last value, so an effect 12 with table 7 ends
    // in "12,7False,," when it has no name.
    bool isOpen = false;
};
const std::vector<Form>& FormsOfPlaces() {
    static const Columns kBlockMove{kBlock, kDestination, kSound};
    static const Columns kAreaMove{Of<&Data::AreaID>("Area"), kBlock, kDestination, kSound};
    static const std::vector<Form> forms{
        {EventKind::areamove, kAreaMove, true},
        {EventKind::dummy_areamove, kAreaMove, true},
        {EventKind::blockmove, kBlockMove, true},
        {EventKind::dummy_blockmove, kBlockMove, true},
        {EventKind::effect, {kEffect, kTable}, true},
        {EventKind::fishing_spawn, {kEffect, kTable}, true},
        {EventKind::buffarea, {kEffect, kTable}, true},
        {EventKind::warppost, {kDestination}},
        {EventKind::material, {kEffect, Of<&Data::Incidence>("Incidence"), kTable, Of<&Data::QuestID>("Quest")}},
        {EventKind::movestop, {}},
        {EventKind::fishing_spot, {}},
        {EventKind::fishing_tap, {}},
        {EventKind::wall, {kWall}},
        {EventKind::wall2, {kWall}},
        {EventKind::battlenpcrect, {kTable, Of<&Data::Count>("Count")}},
        {EventKind::conquestarea, {kTable}, true},
    };
    return forms;
}
// Null: its line doesn't name the event.
const Form* FormOf(const Data& entry) {
    // Outside of places the event is followed by nothing for movestop and by one number for the
    // rest. The 0 in kOther isn't compared with anything, since only places are looked up by
    // event.
    static const Form kStop{EventKind::movestop, {}}, kOther{0, {Of<&Data::EventIndex>("Event's number")}};
    if (entry.Type != BlockEventType::LOCATION)
        return entry.EventType == EventKind::unkown || NameAt(Data::EventTypes(), entry.EventType).empty() ? nullptr
               : entry.EventType == EventKind::movestop                                                    ? &kStop
                                                                                                           : &kOther;
    // A place whose event isn't in the table has no form, so its line is written without the event
    // and what belongs to it.
    const auto& forms = FormsOfPlaces();
    const auto found =
        std::find_if(forms.begin(), forms.end(), [&](const Form& form) { return form.event == entry.EventType; });
    return found == forms.end() ? nullptr : &*found;
}

// These columns start every line of the kind, whatever its event. Take reads them by position
// alone, so a column put in or moved here breaks the files that exist.
const Columns& OwnColumns(BlockEventType type) {
    static const Columns kPlace{kId,
                                kShape,
                                kX,
                                kY,
                                kZ,
                                kTurn,
                                Of<&Data::Scale, &Vector3::x>("Width"),
                                Of<&Data::Scale, &Vector3::y>("Height"),
                                Of<&Data::Scale, &Vector3::z>("Depth"),
                                Of<&Data::IsActive>("Active")};
    static const Columns kUnit{kId,
                               kGroup,
                               kKind,
                               Of<&Data::TypeID>("Who"),
                               Of<&Data::UnitName>("Name"),
                               kLevel,
                               kAi,
                               Of<&Data::TapMode>("Can be touched"),
                               kX,
                               kY,
                               kZ,
                               kTurn,
                               Of<&Data::ActionFileID>("Actions"),
                               Of<&Data::AttachInformationID>("Information"),
                               Of<&Data::PopInformationID>("Appears by")};
    static const Columns kEnemy{kGroup, Of<&Data::UniqueID>("Who"), kLevel, kX, kY, kZ, kTurn, kAi};
    static const Columns kSlot{Of<&Data::EventIndex>("Number"), kX, kY, kZ, kTurn};
    switch (type) {
        case BlockEventType::LOCATION:
            return kPlace;
        case BlockEventType::BATTLE:
            return kEnemy;
        case BlockEventType::BATTLE_FORMATION:
            return kSlot;
        default:
            return kUnit;
    }
}
constexpr Column kEvent{
    "Event", [](const Data& entry) { return FormOf(entry) ? NameAt(Data::EventTypes(), entry.EventType) : ""; },
    [](Data& entry, std::string_view text) {
        // Whether a line may name the event depends on the kind and the new event together, so
        // FormOf is asked about a copy. A refused name leaves the entry unchanged.
        Data changed = entry;
        const bool isKnown = FromName(Data::EventTypes(), text, changed.EventType) &&
                             (FormOf(changed) || changed.EventType == EventKind::unkown);
        if (isKnown)
            entry.EventType = changed.EventType;
        return isKnown;
    }};

}  // namespace

const std::vector<std::string>& Data::EventTypes() {
    // The list is built at the first call and ends with select_respawn; a value above it has no
    // name and so can't be written or read.
    static const auto names = CapitalNames<EventKind::Value, EventKind::select_respawn + 1>();
    return names;
}

const std::vector<std::string>& Data::Shapes() {
    static const auto names = CapitalNames<Shape::Value, Shape::pop + 1>();
    return names;
}

Columns Data::Columns() const {
    // The qualified name is needed because inside the class Columns means this method. The list
    // depends on the present EventType, so it has to be asked for again after a change of the
    // event.
    Zoz::Columns columns = OwnColumns(Type);
    if (Type == BlockEventType::BATTLE || Type == BlockEventType::BATTLE_FORMATION)
        return columns;
    columns.push_back(kEvent);
    if (const Form* form = FormOf(*this))
        columns.insert(columns.end(), form->columns.begin(), form->columns.end());
    return columns;
}

const std::vector<std::string>& Data::Roles() {
    static const auto names = NamesOf<Role::Value, Role::leader + 1>();
    return names;
}

const Columns& Data::Remarks() const {
    static constexpr Column kComment{"Comment",
                                     [](const Data& entry) {
                                         std::string text = entry.Comment;
                                         // The line feed becomes a backslash and an n, so the
                                         // comment fits in one line. The search can go on from the
                                         // same place, for the new text holds no line feed.
                                         for (std::size_t at = 0; (at = text.find('\n', at)) != text.npos;)
                                             text.replace(at, 1, "\\n");
                                         return text;
                                     },
                                     [](Data& entry, std::string_view text) {
                                         entry.Comment = StringParseHelper::Read_Text(text);
                                         return true;
                                     }};
    static constexpr Column kRole{
        "Role", [](const Data& entry) { return NameAt(Data::Roles(), entry.Role); },
        [](Data& entry, std::string_view text) { return FromName(Data::Roles(), text, entry.Role); }};
    static constexpr Column kLeftOut = Of<&Data::IsCommentOut>("Left out");
    // Name and fixed id come from the tail of a line. Lines of enemies have no tail, so their list
    // has the role instead.
    static const Zoz::Columns remarks{Of<&Data::BackObjectName>("Called"), kComment, kLeftOut,
                                      Of<&Data::IsLockUniqueID>("Id is fixed")},
        ofEnemies{kRole, kComment, kLeftOut};
    return Type == BlockEventType::BATTLE ? ofEnemies : remarks;
}

std::vector<std::int32_t> Data::Arguments() const {
    // Each value takes the way through its text and is cut to a whole number, so an Incidence of
    // 2.7 becomes 2. The order is that of the line, and an entry without a form gives an empty
    // list.
    std::vector<std::int32_t> arguments;
    if (const Form* form = FormOf(*this))
        for (const Column& column : form->columns)
            arguments.push_back(static_cast<std::int32_t>(StringParseHelper::Read_double(column.write(*this))));
    return arguments;
}

// The line of an enemy has no room for his role.
static constexpr std::string_view kRoleMark = "role: ";

std::string Data::Head(bool isFirst) const {
    std::string comment = Comment, head;
    if (Role)
        comment += (comment.empty() ? "" : "\n") + std::string(kRoleMark) + NameAt(Roles(), Role);
    // Marks each further line of the comment. The step of 3 passes the line feed and the two
    // inserted letters, and a line feed right behind them is still found.
    for (std::size_t at = 0; (at = comment.find('\n', at)) != comment.npos; at += 3)
        comment.insert(at + 1, "# ");
    // An entry with a comment is set off by an empty line, which Read skips; the first one of a
    // text needs none.
    if (!comment.empty())
        head = (isFirst ? "# " : "\n# ") + comment + "\n";
    // No space follows this mark: Read takes "#12," for an entry that is left out and "# 12," for
    // a comment.
    return IsCommentOut ? head + "#" : head;
}
std::string Data::ExportString(bool _firstExport) const {
    // The head of an enemy isn't part of this text, not even the mark of one that is left out.
    // Write adds it.
    std::string line = Type == BlockEventType::BATTLE ? "" : Head(_firstExport);
    const auto add = [&](const std::string& text) { line += text + ","; };
    // An empty value keeps its comma, as the columns behind it would move otherwise. Only an event
    // without a name drops out together with its comma.
    for (const Column& column : Columns())
        if (const std::string text = column.write(*this); column.name != kEvent.name || !text.empty())
            add(text);
    if (Type == BlockEventType::BATTLE) {
        // An enemy's line ends without a comma, for ReadLine accepts no field beyond his columns.
        line.back() = '\n';
        return line;
    }
    if (const Form* form = FormOf(*this); form && form->isOpen)
        line.pop_back();
    // TakeTail looks for these words, so the 1 and 0 of other flags wouldn't do. The comma behind
    // the name gives the empty last field that it asks for.
    add(IsLockUniqueID ? "True" : "False");
    add(ToText(BackObjectName));
    return line + "\n";
}

std::string Data::ObjectName() const {
    const std::string back = BackObjectName.empty() ? "" : "_" + BackObjectName;
    switch (Type) {
        case BlockEventType::LOCATION:
            return FormatText("{0}_{1}{2}", UniqueID, NameAt(EventTypes(), EventType), back);
        case BlockEventType::CHARACTER:
            return FormatText("{0}_{1}_NPC{2}", UniqueID, GroupID, back);
        case BlockEventType::MONSTER:
            // The two numbers appear only together with a name: unique id 5, group 2, Wolf, 3 and
            // 1 give "5_2_MOB_Wolf_3_1", without a name it is "5_2_MOB".
            return FormatText("{0}_{1}_MOB", UniqueID, GroupID) +
                   (back.empty() ? "" : FormatText("{0}_{1}_{2}", back, AttachInformationID, PopInformationID));
        case BlockEventType::BATTLE:
            return FormatText("{0}_{1}_{2}_{3}_{4}", GroupID, UniqueID, Level, AI_FileName, NameAt(Roles(), Role));
        case BlockEventType::BATTLE_FORMATION:
            return FormatText("{0}_BattleFormation", EventIndex);
    }
    return "";
}

// ---- Files

static bool Take(Data& entry, const Columns& columns, std::vector<std::string_view>& fields) {
    // Too few fields are refused before anything is read. A failure later on leaves the entry
    // partly filled, so callers have to drop it.
    if (fields.size() < columns.size())
        return false;
    for (std::size_t i = 0; i < columns.size(); ++i)
        if (!columns[i].read(entry, fields[i]))
            return false;
    fields.erase(fields.begin(), fields.begin() + static_cast<std::ptrdiff_t>(columns.size()));
    return true;
}
// "…,False,Tree,", where the first one may follow a number without a comma.
static bool TakeTail(Data& entry, std::vector<std::string_view>& fields) {
    if (fields.size() < 3 || !fields.back().empty())
        return false;
    fields.pop_back();
    entry.BackObjectName = fields.back();
    fields.pop_back();
    // With "7False,Tree," this is "7False" by now: the flag is cut off and "7" stays as the last
    // value. A field that held just the flag is empty afterwards and goes, or ReadLine would count
    // it as one too many.
    std::string_view& last = fields.back();
    entry.IsLockUniqueID = last.ends_with("True");
    if (!entry.IsLockUniqueID && !last.ends_with("False"))
        return false;
    last.remove_suffix(entry.IsLockUniqueID ? 4 : 5);
    if (last.empty())
        fields.pop_back();
    return true;
}
static bool ReadLine(Data& entry, std::string_view line) {
    auto fields = SplitText(line, ',');
    if (entry.Type == BlockEventType::BATTLE)
        return Take(entry, OwnColumns(entry.Type), fields) && fields.empty();
    // The tail goes first, because a flag glued to the last number would make that number
    // unreadable.
    if (!TakeTail(entry, fields) || !Take(entry, OwnColumns(entry.Type), fields))
        return false;
    if (fields.empty())
        return true;
    // The event has to be read before FormOf is asked, for it decides which columns follow.
    if (!Take(entry, {kEvent}, fields))
        return false;
    const Form* form = FormOf(entry);
    return (!form || Take(entry, form->columns, fields)) && fields.empty();
}

BlockEvents::Entries BlockEvents::Read(std::string_view text, BlockEventType type) {
    Entries entries;
    std::string comment;
    std::int32_t role = 0;
    for (std::string_view line : SplitText(text, '\n')) {
        if (line.ends_with('\r'))
            line.remove_suffix(1);
        if (line.empty())
            continue;
        const auto remark = [&](std::string_view words) {
            comment += (comment.empty() ? "" : "\n") + std::string(words);
        };
        if (line == "#" || line.starts_with("# ")) {
            const auto words = line.substr(std::min<std::size_t>(2, line.size()));
            if (type != BlockEventType::BATTLE || !words.starts_with(kRoleMark) ||
                !FromName(Data::Roles(), words.substr(kRoleMark.size()), role))
                remark(words);
            continue;
        }
        Data entry;
        entry.Type = type;
        entry.IsCommentOut = line.starts_with('#');
        if (ReadLine(entry, line.substr(entry.IsCommentOut))) {
            entry.Comment = std::exchange(comment, {});
            entry.Role = std::exchange(role, 0);
            entries.push_back(entry);
        } else {
            Log::Warning("no entry of a block: " + std::string(line));
            remark(line);  // nobody loses it by saving
        }
    }
    if (!comment.empty()) {  // nothing follows that could carry it
        // Written out, this entry is a left-out line of default values, which keeps the comment
        // attached at the next reading.
        Data& last = entries.emplace_back();
        last.Type = type;
        last.IsCommentOut = true;
        last.Comment = comment;
    }
    return entries;
}
std::string BlockEvents::Write(const Entries& entries) {
    std::string text;
    for (const Data& entry : entries)
        text +=
            (entry.Type == BlockEventType::BATTLE ? entry.Head(text.empty()) : "") + entry.ExportString(text.empty());
    return text;
}

std::filesystem::path& BlockEvents::ServerFolder() {
    // Callers get the variable itself: assigning to it moves each path below to another root.
    static std::filesystem::path folder = AppFolders::Content() / "server";
    return folder;
}
std::filesystem::path BlockEvents::FolderOfBlock(std::uint32_t area, std::uint32_t block) {
    // Numbers are filled up to three digits: area 7 and block 12 give field_007/block012.
    return ServerFolder() / FormatText("areas/country_01/field_{0:d3}/block{1:d3}", area, block);
}
std::filesystem::path BlockEvents::FolderOfBattle(std::uint32_t code) {
    return ServerFolder() / "battle" / std::to_string(code);
}

std::filesystem::path BlockEvents::FolderFor(std::uint32_t area, std::uint32_t block, std::size_t blocksOfArea) {
    const auto own = FolderOfBlock(area, block);
    // Block 3 of an area with five blocks falls back on block 3 of area 0, the one block of a
    // dungeon on block 0 there. The folder alone counts, even with no files in it.
    return std::filesystem::exists(own) ? own : FolderOfBlock(0, blocksOfArea == 1 ? 0 : block);
}

static constexpr std::pair<BlockEventType, const char*> kFiles[] = {{BlockEventType::LOCATION, "places.txt"},
                                                                    {BlockEventType::CHARACTER, "people.txt"},
                                                                    {BlockEventType::MONSTER, "monsters.txt"},
                                                                    {BlockEventType::BATTLE, "enemies.txt"},
                                                                    {BlockEventType::BATTLE_FORMATION, "heroes.txt"}};
BlockEvents::Entries BlockEvents::Load(const std::filesystem::path& folder) {
    Entries all;
    for (const auto& [type, name] : kFiles)
        if (std::filesystem::exists(folder / name))
            std::ranges::move(Read(Files::Read(folder / name), type), std::back_inserter(all));
    return all;
}
// An empty file says that a block is empty, whatever others of its number have. Of a battle it would say nothing.
void BlockEvents::Save(const std::filesystem::path& folder, const Entries& entries) {
    // The code 0 just serves to find the folder above all battles. The paths are compared by their
    // parts and not looked up on the disk, so folder has to be built as FolderOfBattle does it.
    if (entries.empty() && folder.parent_path() == FolderOfBattle(0).parent_path()) {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
        std::filesystem::remove(folder.parent_path(), ignored);  // only if no other battle has any
        return;
    }
    std::filesystem::create_directories(folder);
    for (const auto& file : kFiles) {
        const auto type = file.first;
        const auto path = folder / file.second;
        Entries some;
        std::ranges::copy_if(entries, std::back_inserter(some), [&](const Data& entry) { return entry.Type == type; });
        // A file that exists is written even with nothing to put in, or deleted entries would
        // return at the next loading.
        if (!some.empty() || std::filesystem::exists(path) || (entries.empty() && type == BlockEventType::LOCATION))
            Files::Write(path, Write(some));
    }
}

}  // namespace Norwend::Zoz
