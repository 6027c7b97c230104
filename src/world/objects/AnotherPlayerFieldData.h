/*
 * Keeps the record of another player and answers from it what the base class asks about account,
 * guild and base information. The state goes its own way: it is set and read through the base
 * class.
 */
#pragma once
#include "protocol/field_another_playerinformation_struct.h"
#include "world/objects/FieldCharacterData.h"

namespace Norwend::Zoz {

// Another player in the field.
class AnotherPlayerFieldData : public FieldCharacterData {
public:
    using Record = Network::mission_protocol::field_another_playerinformation_struct;
    Record PlayerInfo;
    std::uint32_t AutopilotMode = 0;  // an enum_autopilot_mode
    bool IsLeftOut = false;           // the player wants to see nobody else

    using FieldCharacterData::Initialize;
    // Without the using declaration above, this overload would hide those of the base class, one
    // of which it calls.
    void Initialize(const Record& info);
    // A reference into PlayerInfo, so it shows the new values once another record is stored.
    const auto& BlockObject() const { return PlayerInfo.displayinfo.blockobject; }

    void OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t useItemCode) override;

    bool IsAnother() const override { return true; }
    bool IsPlayer() const override { return true; }
    std::uint32_t AccountID() const override { return PlayerInfo.displayinfo.account_id; }
    const Network::mission_protocol::guild_information_struct& GuildInfo() const override {
        return PlayerInfo.guildinfo;
    }
    const BaseInformation& BaseInfo() const override { return BlockObject().baseinformatin; }
    // Not read from the record, whose state is only a starting value.
    std::uint32_t BlockObjectState() const override { return blockObjectState_; }
    void SetBlockObjectState(std::uint32_t state) override { SetObjectState(state); }

private:
    void OnFrame() override;
};

}  // namespace Norwend::Zoz
