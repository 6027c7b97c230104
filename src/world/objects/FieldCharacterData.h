#pragma once
#include "core/constants/MOTION_ID.h"
#include "masterdata/Forward.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Zoz {

// Somebody of the field who looks like a player's character: players, their servants, and people of the block.
class FieldCharacterData : public FieldObjectData {
public:
    Ptr<const NorwendData::CharacterData> CharacterData;  // none for an unknown character
    Ptr<const NorwendData::CharacterData> charaData() const override { return CharacterData; }
    std::vector<MOTION_ID> GetAllMotionIds() const override;

protected:
    // The size of whoever it is now. Nothing changes for an unknown character.
    virtual void SetCharaData(std::uint64_t code, const Codes& avatar, float svModelScale, std::uint64_t costumeCode);
    void SetDisplayedCharacter(const CharacterInformation& character, float svModelScale);  // a change staff's first
    void SetObjectState(std::uint32_t blockObjectState);                                    // it fights, or stands
    void ShowChange();                                                                      // by an item

    std::uint32_t blockObjectState_ = 0;
};

}  // namespace Norwend::Zoz
