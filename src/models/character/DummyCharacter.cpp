/*
 * Builds character records on the client in the form in which the server sends them.
 * MakeDummyCharacter fills in the code, level, gender and starting equipment; MakeLentCharacter
 * starts from its result and lays a team row's level, equipment and skills over it. A code without
 * master data still gives a record, with fewer fields set.
 */
#include "DummyCharacter.h"

#include "masterdata/CharacterData.h"
#include "masterdata/ColosseumSelectableTeamData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_avatar_index.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::CharacterTableHelper;
using Zoz::SkillTableHelper;

characterinformation_struct MakeDummyCharacter(std::uint64_t code, std::uint32_t gender) {
    characterinformation_struct character;
    character.code = code;
    character.level.level = 1;
    character.level.expericence = 1;
    // Sized before the write below, since gender is an index into this list.
    character.avatar.resize(enum_avatar_index::end);
    character.avatar[enum_avatar_index::gender] = gender;
    // Both slots exist even when the lookup fails; MakeLentCharacter writes to them by index
    // without a check.
    character.equipment.resize(2);
    if (const auto data = CharacterTableHelper::GetCharacterData(code, static_cast<NorwendData::GENDER>(gender))) {
        character.equipment[0].itemcode = data->defaultSlot1EquipItem;
        character.equipment[1].itemcode = data->defaultSlot2EquipItem;
        character.stamina.stamina = character.stamina.maxstamina = OrEmpty(data->stamina).max;
    }
    return character;
}

characterinformation_struct MakeLentCharacter(const NorwendData::ColosseumSelectableTeamData& row) {
    auto character = MakeDummyCharacter(row.characterCode, 0);
    // The experience stays at 1, so the level can't be worked out from it.
    character.level.level = row.level;
    const auto equip = [&](std::size_t slot, std::uint64_t item, const auto& runes, const auto& extra) {
        auto& equipment = character.equipment[slot];
        equipment.itemcode = item;
        equipment.openslot.normal.assign(runes.begin(), runes.end());
        equipment.openslot.extra.assign(extra.begin(), extra.end());
    };
    // Overwrites the default items whatever the row holds, so an item code of 0 also replaces the
    // default.
    equip(0, row.equipSlot1, row.equipSlot1Runes, row.equipSlot1RuneExtras);
    equip(1, row.equipSlot2, row.equipSlot2Runes, row.equipSlot2RuneExtras);
    const auto data = CharacterTableHelper::GetCharacterData(row.characterCode);
    // Level and equipment come from the row and are already set; name and skills need the master
    // data.
    if (!data)
        return character;
    character.name = data->name.Str();
    const auto atLevel = [&](std::uint64_t skill) {
        return SkillTableHelper::ConvertSkillLevel(skill, row.skillLevel);
    };
    character.defaultskill = atLevel(data->skill->defaultSkillCode);
    for (const std::uint64_t skill : data->skill->activeSkillCodeList)
        character.activeskill.push_back(atLevel(skill));
    // Passive skills keep the codes of the master data; the row's skillLevel applies to the
    // default and active skills alone.
    character.passiveskill.assign(data->skill->passiveSkillCodeList.begin(), data->skill->passiveSkillCodeList.end());
    return character;
}

}  // namespace Norwend::Models
