/*
 * An editor for what stands in a block of the field or in a battle. A choice in the map list loads
 * the entries and their map, and touches then place, choose, move, copy or delete them. Edits of
 * an entry go through Changed, which marks the work as unsaved, forgets whether the entry can be
 * reached and renews its look. OnFrame tests the reach of one entry per frame, and Draw shows the
 * results. The chosen entry is kept as an index into entries_, so it has to be dropped when that
 * list is cut.
 */
#include "BlockEventGenerator.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "characters/looks/CharacterModels.h"
#include "core/ComponentExtensions.h"
#include "core/assets/ResourcesPath.h"
#include "devtools/GalleryFighters.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/ways/Reach.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/MobData.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using EventKind = Norwend::Network::mission_protocol::enum_event_type;
using Shape = Norwend::Network::mission_protocol::enum_blockrect_type;

COMPONENT(BlockEventValueCell);
COMPONENT(BlockEventGenerator);

void BlockEventValueCell::Show(const std::string& name, const std::string& value, bool hasChoices) {
    nameLabel->text = name;
    input->SetValue(value, false);
    chooseButton->SetActive(hasChoices);
}
// Hands on the bare text. Whether it can be read is decided in BlockEventGenerator::Write.
void BlockEventValueCell::OnFinish() {
    onWritten(input->Value());
}

void BlockEventGenerator::OnWake() {
    MapEditor::OnWake();
    looks_ = GetScene().Root().AddChild("Placed");
    looks_->AddChild("Effects").Add<EffectRootController>();
}

// ---- Blocks and battles

static constexpr std::uint64_t kAreas = 1000;  // 101002 is the second block of area 101; battles have fewer digits

void BlockEventGenerator::OnFirstFrame() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& block : AllRows(Tables().BlockTable)) {
        const auto area = Tables().WorldAreaTable.Find(block->areaCode);
        // The code holds both numbers: area 101 and block 2 give 101 * 1000 + 2 = 101002. Load
        // takes them apart again.
        rows.push_back({FormatText("{0}: {1}", area ? area->name.Str() : "", block->blockName.Str()),
                        block->areaCode * kAreas + block->blockId});
    }
    // Sorted before the battles are added, so blocks come first by their numbers and battles
    // follow in the order of their table.
    std::ranges::sort(rows, {}, &UIDebugList::Row::code);
    std::set<std::uint64_t> battles;  // the same one may be fought on several grounds
    for (const auto& battle : AllRows(Tables().BattleTable))
        if (battles.insert(battle->code).second)
            rows.push_back({FormatText("Battle: {0}", battle->eventName.Str()), battle->code});
    mapList->Show(rows);
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) {
                             // The row is copied into the inner function, because it may be called
                             // when the reference is no longer valid.
                             WhenSaved([this, row] {
                                 name_ = row.name;
                                 Load(row.code);
                             });
                         }};
    for (InputField* input : {&*copiesInput, &*widthInput, &*depthInput})
        input->SetValue("1", false);
    tools[0].Set(true, false);
    Choose(nullptr);
}

void BlockEventGenerator::Load(std::uint64_t code) {
    // A battle's code is split like a block's: 1001 gives area 1 and block 1. The block table is
    // asked first, and the code counts as a battle when it has no such block.
    const auto area = static_cast<std::uint32_t>(code / kAreas), block = static_cast<std::uint32_t>(code % kAreas);
    const auto blocks = AllRows(Tables().BlockTable, &NorwendData::BlockData::areaCode, area);
    const auto row = std::ranges::find_if(blocks, [=](const auto& one) { return one->blockId == block; });
    const bool isBlock = row != blocks.end();
    const auto battle = isBlock ? nullptr : Tables().BattleTable.Find(static_cast<std::uint32_t>(code));
    // A code that is neither leaves the entries and the folder as they were.
    if (!isBlock && !battle)
        return;
    const auto folder = isBlock ? BlockEvents::FolderOfBlock(area, block) : BlockEvents::FolderOfBattle(battle->code);
    // Reading and saving may use different folders: a block is read from the one that FolderFor
    // picks, but folder_ is the block's own, and Save writes there.
    const auto placed = BlockEvents::Load(isBlock ? BlockEvents::FolderFor(area, block, blocks.size()) : folder);
    // The choice is an index into the list that is emptied below, so it goes first.
    Choose(nullptr);
    for (const Entry& entry : entries_)
        if (entry.model)
            entry.model->DestroyNow();
    entries_.clear();
    ShowMap(DatabaseAsset::GetInstance().GetMapInfo(isBlock ? (*row)->mapId : battle->mapCode));
    folder_ = folder;
    for (const Data& data : placed)
        ShowLook(entries_.emplace_back(Entry{data}));
    // Tool 0 chooses, and tool i places the type i - 1. Types from BATTLE on are offered for
    // battles and those before it for blocks.
    for (std::size_t i = 1; i < tools.size(); ++i)
        tools[i].GetObject().SetActive((static_cast<Type>(i - 1) >= Type::BATTLE) != isBlock);
    tools[0].Set(true);
}
void BlockEventGenerator::Save() {
    BlockEvents::Entries all;
    for (const Entry& entry : entries_)
        all.push_back(entry.data);
    BlockEvents::Save(folder_, all);
}
std::string BlockEventGenerator::Describe() const {
    // An entry that has not been tested yet holds no value, which does not equal false, so it is
    // not counted as lost.
    const auto lost = std::ranges::count_if(entries_, [](const Entry& one) { return one.isReached == false; });
    return FormatText("{0}: {1} entries", name_, entries_.size()) +
           (lost ? FormatText(", {0} out of reach", lost) : "");
}

// ---- What a touch does

BlockEventGenerator::Entry* BlockEventGenerator::EntryUnderFinger() {
    // The nearest entry counts if it is closer to the finger than this. With no entries the search
    // gives the end, and the answer is null.
    constexpr float kReach = 34;
    const auto nearest =
        std::ranges::min_element(entries_, {}, [this](const Entry& entry) { return FromFinger(entry.data.Position); });
    return nearest != entries_.end() && FromFinger(nearest->data.Position) < kReach ? &*nearest : nullptr;
}
void BlockEventGenerator::OnPress(bool down) {
    // Entries can be seized with the choosing tool alone. With the others, or beside an entry,
    // isHeld_ stays false and a drag goes to the map.
    const Entry* under = down && tools[0].IsOn() ? EntryUnderFinger() : nullptr;
    isHeld_ = under;
    if (under)
        Choose(under);
}
void BlockEventGenerator::OnDrag(Vector2 delta) {
    Entry* entry = isHeld_ ? Chosen() : nullptr;
    if (!entry)
        return MapEditor::OnDrag(delta);
    // The entry goes to the ground under the finger and is not moved by delta. Where the finger
    // meets no ground it stays.
    if (const auto ground = GroundUnderFinger()) {
        entry->data.Position = *ground + Vector3(0, kAboveGround, 0);
        Changed(*entry);
        ShowValues();
    }
}
void BlockEventGenerator::OnClick() {
    if (!map_)
        return;
    const auto ground = GroundUnderFinger();
    for (std::size_t i = 1; i < tools.size(); ++i)
        if (tools[i].IsOn() && ground) {
            Add(static_cast<Type>(i - 1), *ground);
            // Each tool places one entry and then gives way to choosing, so the next touch does
            // not add a second.
            return tools[0].Set(true);
        }
    // Reached also when a placing tool is on but the finger meets no ground. Touching nothing
    // drops the choice.
    Choose(EntryUnderFinger());
}

void BlockEventGenerator::Choose(const Entry* entry) {
    // An index outlasts the growth of the vector, where a pointer would not. The entry must
    // therefore be an element of entries_.
    chosen_ = entry ? static_cast<std::size_t>(entry - entries_.data()) : kNone;
    // Open choices belong to the entry chosen before.
    choicePanel->SetActive(false);
    details->SetActive(entry);
    ShowValues();
    if (entry)  // once they have their places
        ComponentExtensions::DelayNextFrame(*this, {this, [this] { valueScroll->ResetPosition(); }});
}

// ---- Placing

// Places have numbers of their own, and so have heroes' places. Enemies are called by who they are.
bool BlockEventGenerator::SharesId(const Data& one, const Data& other) {
    // Characters and monsters share one range of ids: character 101 and monster 101 collide, while
    // a location with 101 does not.
    const auto kindOf = [](const Data& data) { return data.Type == Type::CHARACTER ? Type::MONSTER : data.Type; };
    return one.Type != Type::BATTLE && kindOf(one) == kindOf(other) &&
           (one.Type == Type::BATTLE_FORMATION ? one.EventIndex == other.EventIndex : one.UniqueID == other.UniqueID);
}
// Whoever has a fixed one keeps it, and the others make room.
void BlockEventGenerator::MakeUnique(Data& data) {
    // An entry is told from itself by its address. Data that is not in the list yet is compared
    // with all entries.
    const auto isTaken = [&](const Entry& one) { return &one.data != &data && SharesId(one.data, data); };
    if (data.IsLockUniqueID) {
        // The calls go one level deep: the entries that are moved are not locked and take the loop
        // below. Two locked entries with the same id both keep it.
        for (Entry& one : entries_)
            if (isTaken(one) && !one.data.IsLockUniqueID)
                MakeUnique(one.data);
        return;
    }
    // Looks through the whole list after each step. With 101, 102 and 104 taken, an id that starts
    // at 101 ends at 103.
    while (std::ranges::any_of(entries_, isTaken))
        data.Type == Type::BATTLE_FORMATION ? ++data.EventIndex : ++data.UniqueID;
}

void BlockEventGenerator::Add(Type type, Vector3 ground) {
    constexpr std::uint64_t kFirstId = 101;  // below are those of whom stories tell
    Data data;
    data.Type = type;
    data.Position = ground + Vector3(0, kAboveGround, 0);
    data.Level = 1;
    data.UniqueID = type == Type::BATTLE_FORMATION ? 0 : kFirstId;
    data.RotationY = type == Type::LOCATION || type == Type::BATTLE_FORMATION ? 0.0f : 180.0f;
    if (type == Type::LOCATION) {
        data.Scale = {2, 1, 2};
        data.EventType = EventKind::movestop;
    } else if (type == Type::BATTLE_FORMATION) {
        data.EventIndex = 1;
    } else {
        // A new figure is the same as the last one of its type. With code 0 SetWho picks a
        // default.
        SetWho(data, lastWho_[type]);
    }
    // The id is settled while the data is still outside the list. Places and formations need this
    // as much as figures.
    MakeUnique(data);
    entries_.push_back({data});
    Changed(entries_.back());
    Choose(&entries_.back());
}

// Writes who a figure is. Enemies of a battle are named by UniqueID and the people of the field by
// TypeID. Code 0 stands for the default: enemy 1001, monster 101 or character 1.
void BlockEventGenerator::SetWho(Data& data, std::uint64_t code) {
    constexpr std::uint64_t kFirstMonster = 101;  // of the people of the field
    const auto number = static_cast<std::uint32_t>(code);
    if (data.Type == Type::BATTLE) {
        constexpr std::uint64_t kFirstEnemy = 1001;
        data.UniqueID = code ? code : kFirstEnemy;
    } else {
        const auto npc = Tables().FieldNpcTable.Find(code ? number : data.Type == Type::MONSTER ? kFirstMonster : 1);
        // A code without a row is kept as it was given, and BackObjectName tells of it. UnitName
        // is then left alone.
        data.TypeID = npc ? static_cast<int>(npc->code) : static_cast<int>(number);
        data.BackObjectName = npc ? npc->name.Str() : "FieldNpcTable Not Found!";
        if (npc)
            data.UnitName = npc->name.Str();
        const auto battles = AllRows(Tables().BattleTable, &NorwendData::BattleTableData::fieldNpcCode,
                                     static_cast<std::uint32_t>(data.TypeID));
        // Several battles may name the same monster, and the lowest code wins: of 3002 and 3005 it
        // gets 3002. If there is none, its event stays as it was.
        const auto usual = std::ranges::min_element(battles, {}, [](const auto& row) { return row->code; });
        if (data.Type == Type::MONSTER && usual != battles.end()) {
            data.EventType = EventKind::battle;
            data.EventIndex = static_cast<int>((*usual)->code);
        }
    }
    lastWho_[data.Type] = code;
}

void BlockEventGenerator::Changed(Entry& entry) {
    isSaved_ = false;
    // No value means not tested yet, and OnFrame looks for just that.
    entry.isReached.reset();
    ForgetFish();
    ShowLook(entry);
}
void BlockEventGenerator::ForgetFish() {
    // Whether a fish can be caught depends on the fishing spots, which are other entries. A change
    // elsewhere can thus spoil or mend the result.
    for (Entry& one : entries_)
        if (one.data.EventType == EventKind::fishing_spawn)
            one.isReached.reset();
}

void BlockEventGenerator::OnClickGround() {
    Entry* entry = Chosen();
    // Sets the entry down on what lies below it. With no choice or no ground nothing changes.
    const auto ground = entry ? Places::Below(entry->data.Position) : std::nullopt;
    if (!ground)
        return;
    entry->data.Position = ground->point + Vector3(0, kAboveGround, 0);
    Changed(*entry);
    ShowValues();
}
// Used for copying and for the red frame in Draw, so the frame shows the area in which copies may
// fall.
Vector3 BlockEventGenerator::CopyArea() const {
    return {StringParseHelper::Read_float(widthInput->Value()), 0, StringParseHelper::Read_float(depthInput->Value())};
}
void BlockEventGenerator::OnClickCopy() {
    constexpr int kMost = 100;
    if (!Chosen())
        return;
    // A copy and not a reference, because adding to entries_ can move its elements.
    Data original = Chosen()->data;
    original.IsLockUniqueID = false;  // that id is taken
    const Vector3 area = CopyArea();
    // Spreads evenly around the original: a width of 4 gives offsets between -2 and 2.
    const auto within = [](float size) { return size * (Random::Range(0.0f, 1.0f) - 0.5f); };
    // More than 100 are cut to 100, and zero or less makes none.
    for (int i = std::min(StringParseHelper::Read_int(copiesInput->Value()), kMost); i > 0; --i) {
        Data copy = original;
        copy.Position = copy.Position + Vector3(within(area.x), 0, within(area.z));
        MakeUnique(copy);
        entries_.push_back({copy});
        Changed(entries_.back());
    }
}
void BlockEventGenerator::OnClickDelete() {
    if (!Chosen())
        return;
    if (Chosen()->model)
        Chosen()->model->DestroyNow();
    // The entries behind it move up by one, so chosen_ would now mean the next one.
    // Choose(nullptr) below ends that.
    entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(chosen_));
    isSaved_ = false;
    ForgetFish();
    Choose(nullptr);
}

// ---- What they look like

// Heroes, who fight as enemies, too, have longer codes.
static auto FindMob(std::uint64_t code) {
    // Finds out whether the code fits into 32 bits. 60000000203 would be cut to 4165425355, a
    // different number, so 0 is looked up instead.
    const auto number = static_cast<std::uint32_t>(code);
    return Tables().MobTable.Find(number == code ? number : 0);
}
static constexpr std::uint64_t kWagon = 20'000'000'001;  // stands where heroes fight

// Makes the model for an entry, or gives null when its tables do not know it. The model has no
// place yet: ShowLook hangs it up and turns it.
static SceneObject* MakeBody(const BlockEventData& data) {
    if (data.Type == BlockEventType::BATTLE_FORMATION)
        return CharacterModels::Make(NorwendModelData(&DatabaseAsset::GetInstance().GetNorwendTableData(kWagon)));
    const auto make = [](const auto& look, std::uint32_t type, std::uint32_t category) {
        SceneObject* model = CharacterModels::Make(look);
        const auto idle = std::dynamic_pointer_cast<AnimationClip>(
            Assets::Load(ResourcesPath::GetMotionPath(0, type, category, look.motionType, 0)));
        // Without an idle motion the model is still returned, just not animated.
        if (model && idle) {
            auto& animation = model->Require<Animation>();
            animation.AddClip(idle, "0");
            animation.CrossFade("0", 0);
        }
        return model;
    };
    const auto makeOther = [&](const BuildModelData& look) {
        return make(look, look.body.Type(), look.body.Category());
    };
    if (data.Type == BlockEventType::BATTLE) {
        // Enemies are looked for among the mobs first and then among the heroes. A code in neither
        // table has no body.
        if (const auto mob = FindMob(data.UniqueID))
            return makeOther(BuildModelData(*mob));
        if (!Tables().CharacterTable.Find(data.UniqueID))
            return nullptr;
        const auto hero = std::get<PlayerModelData>(GalleryFighters::HeroOf(data.UniqueID));
        return make(hero, hero.ModelType(), hero.ModelCategory());
    }
    const auto npc = Tables().FieldNpcTable.Find(static_cast<std::uint32_t>(data.TypeID));
    return npc ? makeOther(BuildModelData(*npc)) : nullptr;
}

// The kinds of places that show an effect. Other places have the look 0 and are seen by their
// outline alone.
static bool HasEffect(const BlockEventData& data) {
    return data.EventType == EventKind::effect || data.EventType == EventKind::material ||
           data.EventType == EventKind::fishing_spawn || data.EventType == EventKind::buffarea;
}

// Who is shown there, or which effect.
static std::uint64_t LookOf(const BlockEventData& data) {
    // The number is compared with the one shown last, so a model or effect is made again when it
    // changes and not at each move.
    switch (data.Type) {
        case BlockEventType::LOCATION:
            return HasEffect(data) ? static_cast<std::uint64_t>(data.EffectID) : 0;
        case BlockEventType::BATTLE:
            return data.UniqueID;
        case BlockEventType::BATTLE_FORMATION:
            return kWagon;
        default:
            return static_cast<std::uint64_t>(data.TypeID);
    }
}

void BlockEventGenerator::ShowLook(Entry& entry) {
    const Data& data = entry.data;
    const bool isPlace = data.Type == Type::LOCATION;
    const std::uint64_t look = LookOf(data);
    // Takes copies of place and size, as it is also handed to Play as a callback, and by then the
    // entry may lie elsewhere in memory. The height of an effect is not scaled.
    const auto fit = [place = data.Position, size = data.Scale](EffectController& effect) {
        effect.GetObject().SetPosition(place);
        effect.GetObject().SetLocalScale({size.x, 1, size.z});
    };
    // Stores the new look and compares the old one in one step. The old model and effect go before
    // new ones are made.
    if (std::exchange(entry.look, look) != look) {
        if (entry.model)
            entry.model->DestroyNow();
        entry.effect.End();
        if (auto* model = isPlace ? nullptr : MakeBody(data)) {
            model->SetParent(*looks_);
            model->SetActive(true);
            entry.model = *model;
        }
        if (isPlace && look)
            entry.effect.Play({.id = data.EffectID, .loop = true, .position = data.Position}, {this, fit});
    }
    if (entry.model) {
        // Entries lie kAboveGround over the ground, and the model is set down by the same amount.
        entry.model->SetPosition(data.Position - Vector3(0, kAboveGround, 0));
        entry.model->SetLocalAngles({0, data.RotationY, 0});
    }
    // An effect that is already there follows the entry at once.
    if (auto* effect = entry.effect.Get())
        fit(*effect);
}

// ---- Values

void BlockEventGenerator::ShowValues() {
    Entry* entry = Chosen();
    if (!entry)
        return;
    chosenLabel->text = entry->data.ObjectName();
    auto columns = entry->data.Columns();
    // The kind is not offered, since it decides which fields of an entry have a meaning.
    std::erase_if(columns, [](const Column& column) { return column.name == "Kind"; });
    const auto& remarks = entry->data.Remarks();
    columns.insert(columns.end(), remarks.begin(), remarks.end());
    values_.Show(*table, valueCell, columns, [&](BlockEventValueCell& cell, const Column& column) {
        const bool hasChoices =
            column.name == "Who" || column.name == "Event" || column.name == "Shape" || column.name == "Role";
        cell.Show(std::string(column.name), column.write(entry->data), hasChoices);
        // The column is copied into both handlers, because the list it comes from ends with this
        // method.
        cell.onChoose = {this, [this, column] { ShowChoices(column); }};
        cell.onWritten = {this, [this, column](const std::string& text) { Write(column, text); }};
    });
    table->repositionNow = true;
}

void BlockEventGenerator::Write(const Column& column, const std::string& text) {
    Entry* entry = Chosen();
    // column.write gives the present value as text. Leaving a cell with the same text changes
    // nothing, so the work does not count as unsaved.
    if (!entry || column.write(entry->data) == text)
        return;
    Data& data = entry->data;
    // Who somebody is touches several fields, so it goes through SetWho. A text that is no number
    // leaves them alone.
    if (column.name != "Who")
        column.read(data, text);  // else it stays as it was, and is shown so
    else if (const auto code = ParseNumber<std::uint64_t>(text))
        SetWho(data, *code);
    // A written id may be taken. An unlocked entry then moves on to the next free one, and for a
    // locked entry the others move.
    MakeUnique(data);
    Changed(*entry);
    ComponentExtensions::DelayNextFrame(*this, {this, [this] { ShowValues(); }});  // the cell is still at work
}

void BlockEventGenerator::ShowChoices(const Column& column) {
    if (!Chosen())
        return;
    std::vector<UIDebugList::Row> rows;
    const auto add = [&](const auto& table) {
        for (const auto& row : AllRows(table))
            rows.push_back({row->name.Str(), row->code});
    };
    // People come from tables. Other names are tried one by one on a copy of the data, and those
    // that the column cannot read are left out, so the entry itself is not touched.
    const bool isWho = column.name == "Who";
    if (isWho && Chosen()->data.Type == Type::BATTLE) {
        add(Tables().MobTable);
        add(Tables().CharacterTable);
    } else if (isWho) {
        add(Tables().FieldNpcTable);
    } else
        for (const std::string& name : column.name == "Event"  ? Data::EventTypes()
                                       : column.name == "Role" ? Data::Roles()
                                                               : Data::Shapes())
            if (Data data = Chosen()->data; column.read(data, name))
                rows.push_back({name, rows.size()});
    // People are sorted by their codes. Names got 0, 1, 2 and so on as they were added, so they
    // keep their order.
    std::ranges::sort(rows, {}, &UIDebugList::Row::code);
    choiceList->GetObject().FindBelow<InputField>()->SetValue("", false);  // of the last choice
    choiceList->Show(rows);
    choiceList->onChosen = {this, [this, column, isWho](const UIDebugList::Row& row) {
                                choicePanel->SetActive(false);
                                // For people the code is written, as Write reads a number there.
                                // For the rest the name itself is the value.
                                Write(column, isWho ? std::to_string(row.code) : row.name);
                            }};
    choicePanel->SetActive(true);
}
void BlockEventGenerator::OnClickCloseChoices() {
    choicePanel->SetActive(false);
}

// ---- Who can be reached

// Effects and walls are only seen, and the others are entered.
bool BlockEventGenerator::MustBeReached(const Data& data) const {
    // Left out entries, those of battles and maps without way points need no test either. TryOut
    // counts them as reached.
    static constexpr std::int32_t kSeen[] = {EventKind::effect,   EventKind::wall,         EventKind::wall2,
                                             EventKind::buffarea, EventKind::conquestarea, EventKind::fishing_tap};
    return data.Type < Type::BATTLE && !data.IsCommentOut && !ways_.DataDic().empty() &&
           (data.Type != Type::LOCATION || !Contains(kSeen, data.EventType));
}
// Leaves a value in isReached on each path, or OnFrame would pick the same entry again and the
// ones behind it would never have their turn.
void BlockEventGenerator::TryOut(Entry& entry) {
    const Data& data = entry.data;
    entry.reachedPoint.reset();
    if (!MustBeReached(data)) {
        entry.isReached = true;
    } else if (data.Type == Type::LOCATION && data.EventType == EventKind::fishing_spawn) {
        // A fish is not walked to. It counts as reached when at least one fishing spot has it in
        // line, by the place, turn and size of that spot.
        entry.isReached = std::ranges::any_of(entries_, [&](const Entry& one) {
            const Data& spot = one.data;
            return spot.Type == Type::LOCATION && spot.EventType == EventKind::fishing_spot &&
                   Reach::IsFishInLine(data.Position, spot.Position, Quaternion::Euler(0, spot.RotationY, 0),
                                       spot.Scale);
        });
    } else {
        // The point is kept for the picture, where a line joins it to the chosen entry.
        entry.reachedPoint = Reach::From(ways_, data.Position);
        entry.isReached = entry.reachedPoint.has_value();
    }
}
void BlockEventGenerator::OnFrame() {  // one at a time: the others have their turn in the next frames
    // Looks for entries without a value. One that was found out of reach has the value false and
    // is not tried again until it changes.
    if (const auto next = std::ranges::find_if(entries_, [](const Entry& one) { return !one.isReached; });
        next != entries_.end())
        TryOut(*next);
}

// ---- The picture

void BlockEventGenerator::DrawOutline(const std::vector<Vector3>& corners, const Color& color, const Color& ground) {
    // An outline is drawn whole or not at all: one corner out of view drops it.
    if (!std::ranges::all_of(corners, [this](Vector3 corner) { return IsInView(corner); }))
        return;
    std::vector<Vector2> outline;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        outline.push_back(Seen(corners[i]));
        // The remainder closes the outline: with 4 corners the last line goes from 3 back to 0.
        DrawLine(corners[i], corners[(i + 1) % corners.size()], 3, color);
    }
    picture->shapes.push_back({outline, ground});
}
void BlockEventGenerator::DrawPlace(const Entry& entry, const Color& color) {
    constexpr float BoxAlpha = 0.3f;
    const Data& data = entry.data;
    const auto corners = MapPicture::OutlineOf(static_cast<std::uint32_t>(data.BlockRectType), data.Position,
                                               data.RotationY, data.Scale);
    // The ground is white, but for areamove the red part is 0 and it turns cyan.
    DrawOutline(corners, color, {data.EventType == EventKind::areamove ? 0.0f : 1.0f, 1, 1, BoxAlpha});
}

// Rebuilds nothing but the shapes and texts of the picture: way points first, then for each entry
// in view its outline or direction, its mark and its name.
void BlockEventGenerator::Draw() {
    constexpr Color kUsual{1, 1, 1, 0.9f}, kLost{1, 0.25f, 0.2f, 1}, kLeftOut{0.6f, 0.6f, 0.6f, 0.8f},
        kChosen{0.3f, 0.6f, 1, 1}, kWay{1, 0.8f, 0.2f, 0.8f};
    constexpr float kSize = 9;
    const auto mark = [this](Vector3 at, float size, const Color& color) {
        // A diamond whose four corners lie at the given size from the centre on the screen, so it
        // looks equally large from near and far.
        const Vector2 place = Seen(at);
        picture->shapes.push_back(
            {{place + Vector2{0, size}, place + Vector2{size, 0}, place - Vector2{0, size}, place - Vector2{size, 0}},
             color});
    };
    if (wayPoints->IsOn())
        for (const auto& [index, point] : ways_.DataDic())
            if (IsOnScreen(point.Point))
                mark(point.Point, kSize / 2, kWay);
    for (const Entry& entry : entries_) {
        const Data& data = entry.data;
        if (!IsInView(data.Position))
            continue;
        const bool isChosen = &entry == Chosen();
        // The first that holds decides: a chosen entry is blue even when it is left out or lost.
        // One that is not tested yet looks usual.
        const Color& color = isChosen                   ? kChosen
                             : data.IsCommentOut        ? kLeftOut
                             : entry.isReached == false ? kLost
                                                        : kUsual;
        if (data.Type == Type::LOCATION)
            DrawPlace(entry, color);
        else
            DrawLine(data.Position, data.Position + Quaternion::Euler(0, data.RotationY, 0) * Vector3(0, 0, 1.5f), 5,
                     color);
        if (isChosen && entry.reachedPoint)
            DrawLine(*entry.reachedPoint + Vector3(0, 0.5f, 0), data.Position + Vector3(0, 0.5f, 0), 4, kChosen);
        if (isChosen)  // where its copies will be
            DrawOutline(MapPicture::OutlineOf(Shape::rect, data.Position, 0, CopyArea()), kLost, {1, 0, 0, 0.2f});
        mark(data.Position, kSize, color);
        // Places and figures have switches of their own for their names. From kNumbersUpTo on the
        // names are left away.
        if ((data.Type == Type::LOCATION ? placeNames : names)->IsOn() && distance_ < kNumbersUpTo &&
            IsOnScreen(data.Position))
            picture->texts.push_back({Seen(data.Position) + Vector2{kSize, kSize * 2}, data.ObjectName()});
    }
}
