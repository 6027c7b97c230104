/*
 * Fills structures of the protocol from comma separated text files and the tables, so that an
 * area, a battle or a player can be had without a server. ForEachLine hands each line that is no
 * remark to a reader as a Fields, which gives out its fields from left to right; the order of the
 * reads is therefore the format of the line. A missing field or a bad number throws, and
 * ForEachLine drops the rest of that line with a warning and goes on. MakeDuel writes its own
 * lines for the same readers, without that catch.
 */
#include "OfflineRecords.h"

#include <algorithm>
#include <stdexcept>

#include "core/ControlText.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/DummyCharacter.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_event_type.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

namespace {

constexpr std::uint32_t kPlayer = 1, kOwnTeam = 0, kOtherTeam = 1, kHealth = 100;

// The fields of a line, one after the other.
class Fields {
public:
    // Keeps views and no copies, so the text of the line has to live as long as this object.
    explicit Fields(std::string_view line) : fields_(SplitText(line, ',')) {}
    std::string_view Text() {
        // Too few fields throw, while fields left over at the end of a line go unnoticed.
        if (next_ == fields_.size())
            throw std::invalid_argument("too few fields");
        return fields_[next_++];
    }
    template <class T>
    T Number() {
        const auto text = Text();
        const auto number = ParseNumber<T>(text);
        if (!number)
            throw std::invalid_argument("'" + std::string(text) + "' is no number");
        return *number;
    }
    std::uint32_t Code() { return Number<std::uint32_t>(); }
    vector3_direction_struct Place() {
        // Takes four fields: "0,0,3,180" gives the point (0,0,3) and the direction 180. The point
        // has to be read first, as the direction stands behind it.
        const vector3_struct point = Size();
        return {point.x, point.y, point.z, Code()};
    }
    vector3_struct Size() {
        vector3_struct size;
        for (float* part : {&size.x, &size.y, &size.z})
            *part = Number<float>();
        return size;
    }

private:
    std::vector<std::string_view> fields_;
    std::size_t next_ = 0;
};

template <class F>
void ForEachLine(const std::string& file, std::string_view remark, F read) {
    const auto lines = ControlText::ReadData(file + ".txt");
    if (lines.empty())
        Log::Warning(file + " has no lines");
    for (const auto& line : lines) {
        if (line.starts_with(remark))
            continue;
        // The catch is inside the loop, so a bad line costs just itself. Other kinds of exception
        // pass through to the caller.
        try {
            read(Fields(line));
        } catch (const std::invalid_argument& error) {
            Log::Warning(file + ": " + error.what() + " in " + line);
        }
    }
}

bool Is(std::string_view text, std::string_view word) {  // in any case
    // Just the text is put into lower case, so word has to be given in lower case: "Mob" fits
    // "mob", but nothing would ever fit "Mob" as the word.
    return text.size() == word.size() && std::equal(text.begin(), text.end(), word.begin(), [](char a, char b) {
               return std::tolower(static_cast<unsigned char>(a)) == b;
           });
}

// ---- Who and what is in a block

blockobject_struct Inhabitant(std::uint32_t type, Fields& fields, std::uint32_t area, std::uint32_t block) {
    blockobject_struct one;
    one.state = enum_blockobjectstate_type::normal;
    one.tapmode = type == enum_baseobject_type::npccharacter;
    auto& base = one.baseinformatin;
    base.type = type;
    base.objectid = fields.Code();
    // Monsters have one field more than NPCs, the object they hang on. "mob,5,0,Wolf,300,1,0,2,90"
    // becomes the object 5 without a parent, named Wolf, with the code 300, at (1,0,2) with the
    // direction 90.
    if (type == enum_baseobject_type::monstercharacter)
        base.modelsocket.parentobjectid = fields.Code();
    base.name = fields.Text();
    base.code = fields.Code();
    base.position = {area, area, block, fields.Place()};
    base.scale = {1, 1, 1};
    return one;
}

void ReadGate(OfflineRecords::Block& block, Fields& fields) {
    // The order counts, because the place in this list plus one becomes the type: "pole" is found
    // at 1 and gives 2. A new shape in the middle would shift those after it.
    static constexpr std::string_view kShapes[] = {"rect", "pole", "crect", "lrect", "srect", "circle", "pop"};
    const auto shape = fields.Text();
    const auto* found =
        std::find_if(std::begin(kShapes), std::end(kShapes), [&](auto name) { return Is(shape, name); });
    // A shape that isn't listed leaves the gate out without a warning.
    if (found == std::end(kShapes))
        return;
    eventlocation_struct gate;
    gate.type = static_cast<std::uint32_t>(found - kShapes) + 1;
    gate.eventlocid = fields.Code();
    gate.position = fields.Place();
    gate.scale = fields.Size();
    gate.typeargs = {fields.Number<std::int32_t>()};
    gate.active = true;
    gate.locationtype = enum_event_type::blockmove;
    // Not used, but it has to be read to get to the field behind it.
    fields.Code();  // the area, which is always this one
    block.gates[gate.eventlocid] = fields.Code();
    block.data.eventlocations.push_back(gate);
}

void ReadObjects(OfflineRecords::Block& block, const std::string& file, std::uint32_t area) {
    // The first start point counts. The exchange is reached for a line of that kind alone, so
    // other lines don't set the flag.
    bool hasStart = false;
    ForEachLine(file, "//", [&](Fields fields) {
        // The kinds fit in any case here, unlike those in ReadArea. Lines of an unknown kind are
        // passed over. The block must have its id already, since it is written into the position
        // of each inhabitant.
        const auto kind = fields.Text();
        const bool isMonster = Is(kind, "mob");
        if (isMonster || Is(kind, "npc"))
            block.data.blockobjects.push_back(
                Inhabitant(isMonster ? enum_baseobject_type::monstercharacter : enum_baseobject_type::npccharacter,
                           fields, area, block.data.blockid));
        else if (Is(kind, "move"))
            ReadGate(block, fields);
        else if (Is(kind, "startpoint") && !std::exchange(hasStart, true))
            block.startPoint = fields.Place();
    });
}

// ---- Who fights

battle_baseinformation_struct Fighter(std::uint32_t objectId, std::uint32_t owner, std::uint32_t team) {
    battle_baseinformation_struct base;
    base.battleobjectid = objectId;
    base.ownerid = owner;
    base.teamid = team;
    // Everybody starts unhurt with the same health, whatever level the line gives.
    base.hp = base.maxhp = kHealth;
    base.scale = 1;
    return base;
}

battle_characterinformation_struct MakeDummyBattlePlayer(Fields& fields) {
    constexpr std::uint32_t kFresh = 100;
    battle_characterinformation_struct hero;
    hero.baseinformation = Fighter(fields.Code(), kPlayer, kOwnTeam);
    hero.characterinfo.code = fields.Number<std::uint64_t>();
    hero.characterinfo.level.level = fields.Code();
    hero.baseinformation.position = fields.Place();
    const auto row = CharacterTableHelper::GetCharacterData(hero.characterinfo.code);
    // Thrown as the same kind of exception as a bad number, so an unknown code in a file also ends
    // in a warning and a dropped line. It has to come before row is used below.
    if (!row)
        throw std::invalid_argument("nobody has the code " + std::to_string(hero.characterinfo.code));
    hero.defaultskill.skillcode = row->skill->defaultSkillCode;
    // The list may hold zeros for empty places, which are left out.
    for (const std::uint64_t skill : row->skill->activeSkillCodeList)
        if (skill)
            hero.activeskill.push_back({.skillcode = skill});
    hero.stamina = kFresh;
    hero.aiselectmode = 1;
    hero.player_order = {.battleobjectid = hero.baseinformation.battleobjectid, .can_set_target = true};
    return hero;
}
battle_monster_struct MakeDummyBattleMonster(Fields& fields) {
    battle_monster_struct monster;
    monster.baseinformation = Fighter(fields.Code(), 0, kOtherTeam);
    // The parent stands before the code here, so a monster has the fields id, parent, code, level
    // and place.
    monster.baseinformation.modelsocket.parentobjectid = fields.Code();
    monster.code = fields.Code();
    monster.baseinformation.level = fields.Code();
    monster.baseinformation.position = fields.Place();
    return monster;
}
battle_norwend_struct MakeDummyBattleNorwend(Fields& fields) {
    battle_norwend_struct norwend;
    // The line gives just the id and the place; body, level and name are the same for each one.
    norwend.bodycode = 20000000001;
    norwend.level = 1;
    norwend.baseinformation = Fighter(fields.Code(), kPlayer, kOtherTeam);
    norwend.baseinformation.name = "Wagon";
    norwend.baseinformation.position = fields.Place();
    return norwend;
}

}  // namespace

std::vector<OfflineRecords::Block> OfflineRecords::ReadArea(std::uint32_t area) {
    std::vector<Block> blocks;
    // The number is filled up to three digits: area 7 is read from BlockCheck/AreaBlock007.txt.
    ForEachLine(FormatText("BlockCheck/AreaBlock{0:d3}", area), "#", [&](Fields fields) {
        const auto kind = fields.Text();
        // A "block" line opens a block, and the lines after it belong to it until the next one;
        // before the first they are ignored. The right side of the assignment is evaluated first,
        // so a bad number throws before an empty block is added.
        if (kind == "block")
            blocks.emplace_back().data.blockid = fields.Code();
        else if (kind == "mapcode" && !blocks.empty())
            blocks.back().data.background.mapcode = fields.Code();
        else if (kind == "blockObject" && !blocks.empty())
            ReadObjects(blocks.back(), std::string(fields.Text()), area);
    });
    // Nobody is in those that no text tells of.
    for (const auto& row : AllRows(Tables().BlockTable))
        if (row->areaCode == area && std::none_of(blocks.begin(), blocks.end(), [&](const Block& block) {
                return block.data.blockid == row->blockId;
            })) {
            // It joins the same list that is searched above, so a block id standing in several
            // rows is added once, with the map of the first.
            auto& block = blocks.emplace_back();
            block.data.blockid = row->blockId;
            block.data.background.mapcode = row->mapId;
        }
    return blocks;
}

battle_initialize_object_struct OfflineRecords::ReadOfflineBattleSettings() {
    battle_initialize_object_struct objects;
    ForEachLine("BlockCheck/offline_battle_settings", "//", [&](Fields fields) {
        const auto kind = fields.Text();
        if (kind == "player")
            objects.characters.push_back(MakeDummyBattlePlayer(fields));
        else if (kind == "mob")
            objects.monsters.push_back(MakeDummyBattleMonster(fields));
        else if (kind == "norwend")
            objects.norwends.push_back(MakeDummyBattleNorwend(fields));
    });
    return objects;
}

battle_initialize_object_struct OfflineRecords::MakeDuel(std::uint64_t characterCode, std::uint32_t monsterCode) {
    // The hero gets the id 1000 and level 1 at (0,0,-4) with the direction 0, the monster the id
    // 1001, no parent and level 1 at (0,0,3) with 180: seven apart and turned opposite ways.
    const std::string hero = FormatText("1000,{0},1,0,0,-4,0", characterCode);
    const std::string monster = FormatText("1001,0,{0},1,0,0,3,180", monsterCode);
    // Both lines are named strings because Fields just looks into them. An unknown characterCode
    // throws out of here to the caller.
    Fields ours(hero), theirs(monster);
    battle_initialize_object_struct objects;
    objects.characters.push_back(MakeDummyBattlePlayer(ours));
    objects.monsters.push_back(MakeDummyBattleMonster(theirs));
    return objects;
}

field_self_playerinformation_struct OfflineRecords::MakeDummyPlayer(std::uint32_t objectId, std::uint64_t characterCode,
                                                                    std::uint32_t gender, const std::string& name) {
    field_self_playerinformation_struct player;
    // Refers into player, so what is written here goes into the result. No position is set; that
    // is left to the caller.
    auto& base = player.displayinfo.blockobject.baseinformatin;
    base.objectid = objectId;
    base.name = name;
    base.type = enum_baseobject_type::player;
    base.scale = {1, 1, 1};
    player.displayinfo.blockobject.state = enum_blockobjectstate_type::normal;
    player.displayinfo.displayercharacter = Norwend::Models::MakeDummyCharacter(characterCode, gender);
    return player;
}
