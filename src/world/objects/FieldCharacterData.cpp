/*
 * Turns what the server tells of a human-looking field object into table data, sizes and a state.
 * SetDisplayedCharacter picks whose code and avatar count and hands them to SetCharaData, which
 * looks up the row and passes its person on to SetPerson. SetObjectState reduces the many block
 * states to a swing or an idle stance. Controllers are tested before use, so a call without them
 * has no visible effect.
 */
#include "FieldCharacterData.h"

#include "characters/actions/ActionController.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "world/effects/EffectRootController.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::FieldCharacterData);

namespace Norwend::Zoz {

std::vector<MOTION_ID> FieldCharacterData::GetAllMotionIds() const {
    return ActionCtrl ? ActionCtrl->GetMotionFromActionList(ActionCategory::LOAD_TYPE::FIELD_PLAYER)
                      : std::vector<MOTION_ID>();
}

void FieldCharacterData::SetCharaData(std::uint64_t code, const Codes& avatar, float svModelScale,
                                      std::uint64_t costumeCode) {
    // The first avatar entry carries the gender; an empty avatar falls back to 0, so the lookup
    // always gets a value.
    const auto gender = static_cast<NorwendData::GENDER>(avatar.empty() ? 0 : avatar[0]);
    const auto row = CharacterTableHelper::GetCharacterData(code, gender);
    if (!row)
        return;
    CharacterData = row;
    MoveSpeed = row->fieldMoveSpeed;
    Gender = static_cast<std::uint32_t>(row->gender);
    if (row->personData)
        SetPerson(*row->personData, row->radiusPhysique, svModelScale,
                  costumeCode ? GetCostumePerson(costumeCode) : nullptr);
}

void FieldCharacterData::SetDisplayedCharacter(const CharacterInformation& character, float svModelScale) {
    const auto& staff = character.changestaff;
    // Code and avatar must come from the same source, because the avatar also decides the gender
    // and the costume of the row that is looked up.
    const Codes& avatar = staff.is_active ? staff.avatar : character.avatar;
    SetCharaData(staff.is_active ? staff.code : character.code, avatar, svModelScale, CostumeOf(avatar));
}

void FieldCharacterData::SetObjectState(std::uint32_t blockObjectState) {
    using State = Network::mission_protocol::enum_blockobjectstate_type;
    using ObjectState::OBJECT_STATE;
    // Stored before the early return, so the value is kept even when it changes nothing on screen
    // or there is no state controller yet.
    blockObjectState_ = blockObjectState;
    if (!StateCtrl || blockObjectState == State::blank || blockObjectState >= State::fishing)
        return;
    // Relies on the numeric order of the enum: from battle_ready up to just below fishing it
    // swings, and lower values other than blank stand idle.
    StateCtrl->ForceChangeState(blockObjectState >= State::battle_ready ? OBJECT_STATE::REPEAT_SWING
                                                                        : OBJECT_STATE::IDLE);
}

void FieldCharacterData::ShowChange() {
    if (EffectRoot)
        EffectRoot->CreateEffectToController({.id = EffectID::UseChangeAvaterItem, .position = GetObject().Position()},
                                             {});
}

}  // namespace Norwend::Zoz
