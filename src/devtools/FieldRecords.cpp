#include "FieldRecords.h"

#include "protocol/enum_avatar_index.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"

using namespace Norwend::Network::mission_protocol;

namespace {

struct Place {
    float x, z;
    std::uint32_t direction;  // degrees
};

class Writer {
public:
    explicit Writer(Vector3 middle) : middle_(middle) {}

    baseinformation_struct Base(std::uint32_t type, std::uint64_t code, const char* name, Place place) {
        baseinformation_struct base;
        base.objectid = ++objectId_;
        base.name = name;
        base.type = type;
        base.code = code;
        base.level = 1;
        base.position = {101, 1, 1, {middle_.x + place.x, middle_.y, middle_.z + place.z, place.direction}};
        base.scale = {1, 1, 1};
        return base;
    }
    field_player_display_information Player(std::uint32_t account, const char* name,
                                            const characterinformation_struct& character, Place place) {
        field_player_display_information player;
        player.account_id = account;
        player.account_level = 12;
        player.account_name = name;
        player.blockobject.state = enum_blockobjectstate_type::normal;
        player.blockobject.baseinformatin = Base(enum_baseobject_type::player, character.code, name, place);
        player.displayercharacter = character;
        return player;
    }
    blockobject_struct Inhabitant(std::uint32_t type, std::uint64_t npcCode, const char* name, Place place) {
        blockobject_struct one;
        one.state = enum_blockobjectstate_type::normal;
        one.tapmode = type == enum_baseobject_type::npccharacter;
        one.blocknpctableindex = static_cast<std::uint32_t>(npcCode);
        one.baseinformatin = Base(type, npcCode, name, place);
        if (type == enum_baseobject_type::monstercharacter)
            one.eventarg = {static_cast<std::int32_t>(npcCode) + 900};  // the battles of the sample tables
        return one;
    }

private:
    const Vector3 middle_;
    std::uint32_t objectId_ = 0;
};

characterinformation_struct Character(std::uint32_t serial, std::uint64_t code, std::uint64_t rightHand,
                                      std::uint64_t leftHand) {
    characterinformation_struct character;
    character.serial = serial;
    character.code = code;
    character.avatar.resize(enum_avatar_index::end);
    character.equipment.resize(2);
    character.equipment[0].itemcode = rightHand;
    character.equipment[1].itemcode = leftHand;
    return character;
}

equip_norwend_parts_struct Part(std::uint64_t code, std::uint32_t serial, const char* bone) {
    return {code, serial, 1, {{0, 0, 0, 1}, {0, 0, 0}, bone}, 0};
}

}  // namespace

FieldRecords::FieldRecords(Vector3 middle) {
    constexpr std::uint32_t kPerson = enum_baseobject_type::npccharacter,
                            kMonster = enum_baseobject_type::monstercharacter;
    Writer writer(middle);
    self.displayinfo = writer.Player(1, "Rowan", Character(1, 60000000203, 1000000003, 1000000004), {0, 0, 180});
    self.norwendinfo.main_body_serial = 1;
    self.norwendinfo.main_body_code = 20000000001;
    self.norwendinfo.main_cover_code = 23000000001;
    self.norwendinfo.equipparts = {Part(21000000001, 1, "X_F_Weapon_U_F"), Part(21000000002, 2, "X_S_Weapon_U_L")};

    another.displayinfo =
        writer.Player(2, "Mirelle", Character(2, 60000000303, 1000000005, 1000000006), {2.5f, 0.5f, 200});
    another.servantinfo = Character(3, 60000000403, 1000000007, 1000000008);

    villagers = {writer.Inhabitant(kPerson, 4, "Guard Ivo", {-2.5f, 0.8f, 160})};
    monsters = {writer.Inhabitant(kMonster, 101, "Mossling", {-4.5f, -0.5f, 150}),
                writer.Inhabitant(kMonster, 102, "Ember Fox", {5.5f, -0.5f, 210})};
}
