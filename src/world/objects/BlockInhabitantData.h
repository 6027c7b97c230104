#pragma once
#include "masterdata/Forward.h"
#include "protocol/blockobject_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Zoz {

// Somebody who lives in a block of the field, as the server tells: people and monsters.
class BlockInhabitantData : public FieldObjectData {
public:
    using Record = Network::mission_protocol::blockobject_struct;
    Record Info;
    Ptr<const NorwendData::FieldNpcData> NpcData;  // none for an unknown one

    using FieldObjectData::Initialize;
    void Initialize(const Record& info);
    std::uint32_t BlockNpcTableIndex() const { return Info.blocknpctableindex; }

    std::optional<std::uint32_t> TapMode() const override { return Info.tapmode; }
    const BaseInformation& BaseInfo() const override { return Info.baseinformatin; }
    std::uint64_t NpcCode() const override;
    Ptr<const NorwendData::FieldNpcData> npcData() const override { return NpcData; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override;
    std::uint32_t BlockObjectState() const override { return Info.state; }
    void SetBlockObjectState(std::uint32_t state) override { Info.state = state; }
};

}  // namespace Norwend::Zoz
