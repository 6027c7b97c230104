/*
 * Declares a field character that answers as a player to the type questions but takes its data
 * from a block record it keeps as a copy.
 */
#pragma once
#include "protocol/block_avatar_object_struct.h"
#include "world/objects/FieldCharacterData.h"

namespace Norwend::Zoz {

// Somebody of the block who is dressed like a player's avatar.
class AvatarNpcFieldData : public FieldCharacterData {
public:
    using Record = Network::mission_protocol::block_avatar_object_struct;
    Record AvatarNpcInfo;

    using FieldCharacterData::Initialize;
    // The using line above keeps the inherited overloads visible; without it this one would hide
    // them, and Initialize(BaseInfo()) would find no match.
    void Initialize(const Record& info);
    const auto& BlockObject() const { return AvatarNpcInfo.base_info; }

    bool IsAnother() const override { return true; }
    bool IsPlayer() const override { return true; }
    bool IsAvatarNpc() const override { return true; }
    std::optional<std::uint32_t> TapMode() const override { return BlockObject().tapmode; }
    const BaseInformation& BaseInfo() const override { return BlockObject().baseinformatin; }
    std::uint32_t BlockObjectState() const override { return blockObjectState_; }
    // Hands the state on to SetObjectState and doesn't write it into the record here, unlike
    // BlockInhabitantData.
    void SetBlockObjectState(std::uint32_t state) override { SetObjectState(state); }
};

}  // namespace Norwend::Zoz
