#pragma once
#include "protocol/blockobject_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Zoz {

// A monster that walks in the field and starts a battle when it is touched.
class MobFieldData : public FieldObjectData {
public:
    Network::mission_protocol::blockobject_struct MobInfo;
    Ptr<const NorwendData::BattleTableData> BattleData;  // none: it can't be fought

    std::uint32_t BlockNpcTableIndex() const { return MobInfo.blocknpctableindex; }
    const BaseInformation& BaseInfo() const override { return MobInfo.baseinformatin; }
    Ptr<const NorwendData::BattleTableData> battleData() const override { return BattleData; }
    bool IsMob() const override { return true; }
};

}  // namespace Norwend::Zoz
