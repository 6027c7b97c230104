#pragma once
#include "engine/Ptr.h"
#include "protocol/Forward.h"
#include "protocol/baseinformation_struct.h"
#include "protocol/explorer_rank_struct.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct BattleTableData;
struct CharacterData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// An object of the open field that looks like a character: players, people, monsters.
class FieldObjectData : public NorwendObjectData {
public:
    Network::mission_protocol::baseinformation_struct BaseInfo;
    Network::mission_protocol::explorer_rank_struct ExplorerRank;

    virtual bool IsSelf() const { return false; }
    virtual std::uint32_t AccountID() const { return 0; }   // 0 for who is no player
    virtual std::uint64_t NpcCode() const { return 0; }     // 0 for who is nobody in particular
    virtual std::uint32_t PersonCode() const { return 0; }  // the kind of person or monster
    virtual bool IsEnemy() const { return false; }
    virtual const Network::mission_protocol::guild_information_struct& GuildInfo() const;
    virtual Ptr<const NorwendData::CharacterData> charaData() const { return nullptr; }
    virtual Ptr<const NorwendData::BattleTableData> battleData() const { return nullptr; }
};

}  // namespace Norwend::Zoz
