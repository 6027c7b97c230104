#pragma once
#include "protocol/characterinformation_struct.h"
#include "world/objects/FieldCharacterData.h"

namespace Norwend::Zoz {

class ServantMoveController;

// A character that goes along with a player. It shares its master's object id.
class ServantFieldData : public FieldCharacterData {
public:
    CharacterInformation Info;
    Ref<FieldObjectData> TrackingTarget;  // its master
    Ref<ServantMoveController> MoveCtrl;

    using FieldCharacterData::Initialize;
    void Initialize(const CharacterInformation& info, FieldObjectData& master);
    void OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t useItemCode) override;

private:
    void OnFrame() override;
    void SetCharacter(const CharacterInformation& info);
};

}  // namespace Norwend::Zoz
