#pragma once
#include "field/scene/CharacterExchange.h"
#include "models/ServerListener.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/boost_struct.h"

namespace NorwendData {
struct LeaderSkillData;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
}

namespace Norwend::Zoz {

class SelfPlayerFieldData;

// The player's own character in the field: how it comes, what it wears, and whom it stands for.
class FieldSelf : public Models::ServerListener {
public:
    using Record = Network::mission_protocol::field_self_playerinformation_struct;

    explicit FieldSelf(FieldManager& field);
    void OnUpdate() { Exchange.UpdateCharacterExchange(); }

    Routine CreateAreaBlockSelf(Record info);  // with Norwend and servant, one after the other
    SelfPlayerFieldData& CreateSelfPlayer(const Record& playerInfo, const Callback<>& onEndLoadingModels,
                                          bool waitLoad);
    void UpdateBattlePower();
    static void ReportPowers();    // before the server is asked for them; while there is a field
    Event<> NotifyResetSelfModel;  // it has a new outfit

    std::int32_t SelfTeamID = 0;
    static bool IsMyTeammate(std::int32_t teamId);
    std::vector<Network::mission_protocol::boost_struct> SelfBoosts;

    CharacterExchange Exchange;

    // ---- Who leads the player's team, and how that helps it
    static Shared<Models::CharacterInventoryInfo> FormationLeaderCharacterInfo();
    static Ptr<const NorwendData::LeaderSkillData> ActiveLeaderSkill();
    static bool CanUseLeaderSkill() { return static_cast<bool>(FormationLeaderCharacterInfo()); }

private:
    void OnUpdateAvatar(std::uint32_t objectId, const Network::mission_protocol::characterinformation_struct& character,
                        std::uint64_t itemcode);
    void OnName(std::uint32_t result, const std::string& name);
    void OnCharacterName(std::uint32_t result, std::uint32_t serial, const std::string& name);
    void ReportCharacterBattlePower();
    using Characters = Models::ItemInventoryModel::Characters;
    using CharacterList = Models::ItemInventoryModel::List<Models::CharacterInventoryInfo>;
    void OnCharacters();

    FieldManager& field_;
    bool hasModels_ = false;
};

}  // namespace Norwend::Zoz
