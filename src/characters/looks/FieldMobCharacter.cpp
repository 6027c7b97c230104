#include "FieldMobCharacter.h"

#include "characters/looks/CharacterBase.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/MobPartObjectController.h"
#include "engine/Scene.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/lookups/Maps.h"
#include "protocol/enum_baseobject_type.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NpcFieldData.h"

namespace Norwend::Zoz {

using Record = Network::mission_protocol::blockobject_struct;

template <class Data>
static Data* Begin(const Record& info, ObjectKind kind, const char* name) {
    const std::uint64_t code = info.baseinformatin.code;
    if (!FieldNpcTableHelper::GetFieldNpcData(code))
        return nullptr;
    auto& object = currentScene->Root().AddChild(name + std::to_string(code));
    auto& data = NorwendObjectData::SetupObjectComponent<Data>(object, kind);
    data.Initialize(info);
    data.TakePlace();
    object.SetLocalScale(Vector3::One() * data.ModelScale);
    return &data;
}

static void Finish(BlockInhabitantData& data, Vector3 rangeTargetPosition) {
    CharacterBase::AddHitFieldCollider(data, true);
    if (data.RangeSwithModelCtrl)
        data.RangeSwithModelCtrl->Initialize(data, data.NpcData, rangeTargetPosition);
    CharacterBase::LoopFieldNpcSound(data, data.NpcData->fieldNpcEffectCode);  // heard wherever it is
}

MobFieldData* FieldMobCharacter::MakeCharacter(const Record& info, Vector3 rangeTargetPosition) {
    auto* data = Begin<MobFieldData>(info, ObjectKind::FieldMob, "Mob_");
    if (!data)
        return nullptr;
    if (const auto& socket = info.baseinformatin.modelsocket; socket.parentobjectid) {  // a part of another one
        const auto holder = FieldNpcTableHelper::GetFieldNpcData(socket.socketmodelcode);
        data->MobPartObjectCtrl = data->GetObject().Require<MobPartObjectController>();
        data->MobPartObjectCtrl->SetPart(*data, data->NpcData->partsIndex, holder ? holder->partsIndex : 0);
        if (info.baseinformatin.type == Network::mission_protocol::enum_baseobject_type::raid)
            data->GetObject().SetLocalScale(Vector3::One());  // it grows with the boss that it hangs on
    }
    Finish(*data, rangeTargetPosition);
    return data;
}

NpcFieldData* FieldNpcCharacter::MakeCharacter(const Record& info, Vector3 rangeTargetPosition) {
    auto* data = Begin<NpcFieldData>(info, ObjectKind::FieldNpc, "NPC_");
    if (data)
        Finish(*data, rangeTargetPosition);
    return data;
}

}  // namespace Norwend::Zoz
