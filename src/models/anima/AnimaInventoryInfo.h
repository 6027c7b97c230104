#pragma once
#include <optional>

#include "masterdata/CharacterAnima2Data.h"
#include "masterdata/CharacterAnimaData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// The anima of one character. There are two kinds.
class AnimaInventoryInfo : public ItemInventoryInfo {
public:
    enum class eType { Anima, Anima2 };
    AnimaInventoryInfo(const Network::mission_protocol::stack_item_struct& anima, eType type) { Set(anima, type); }
    void Set(const Network::mission_protocol::stack_item_struct& anima, eType type);

    std::uint64_t AnimaCode = 0;
    std::uint32_t Count = 0;
    Ptr<const NorwendData::CharacterData> Character;  // null for anima of characters that no table knows
    std::optional<NorwendData::CharacterAnimaData> AnimaData;
    std::optional<NorwendData::CharacterAnima2Data> Anima2Data;

    std::uint64_t Anima2Code() const { return Anima2Data ? Anima2Data->anima2Code : 0; }
    std::int32_t Rarity() const { return Zoz::OrEmpty(Character).rarity; }
    std::int32_t Species() const { return Zoz::OrEmpty(Character).species; }
    bool IsMonster() const;
    bool HasCharacter() const;  // the player owns it, at any rarity
};

}  // namespace Norwend::Models
