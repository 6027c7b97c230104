#pragma once
#include "engine/Ptr.h"
#include "protocol/field_self_norwend_information_struct.h"
#include "protocol/norwend_facility_struct.h"
#include "world/objects/FieldObjectData.h"

namespace NorwendData {
struct CharacterData;
struct NorwendLevelTableData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// The player's own character in the field.
class SelfPlayerFieldData : public FieldObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;
    bool BeKickoutGuildFlag = false;  // expelled from the guild
    void SetBeKickoutFlag(bool flag) { BeKickoutGuildFlag = flag; }
    std::uint32_t NorwendLevel = 0;
    Ptr<const NorwendData::NorwendLevelTableData> NorwendLevelData;  // of that level
    std::uint64_t NorwendCoverCode = 0;
    Network::mission_protocol::field_self_norwend_information_struct NorwendInfo;
    std::uint32_t Mana() const;                                       // as it has recovered by now
    const auto& Facilitys() const { return NorwendInfo.facilities; }  // installed on its floors

    bool IsSelf() const override { return true; }
    bool IsPlayer() const override { return true; }
    std::uint32_t AccountID() const override;
    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
};

}  // namespace Norwend::Zoz
