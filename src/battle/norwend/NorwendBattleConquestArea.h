#pragma once
#include <set>

#include "battle/norwend/NorwendBattleManager.h"
#include "protocol/eventlocation_struct.h"
#include "protocol/norwendbattle_conquest_conquestarea_information.h"
#include "world/effects/HeldEffect.h"

class UINorwendBattleConquestAreaInfo;
namespace NorwendData {
struct KVBConquestSettingData;
}

enum class NorwendBattleConquestAreaState { None, Idle, Blue, Red, AdvantageBlue, AdvantageRed, Standing };

// A place that teams take from each other: a ring on the ground around a symbol, in the colour of its owner.
class NorwendBattleConquestArea : public Tracked {
public:
    using Location = Norwend::Network::mission_protocol::eventlocation_struct;
    using AreaInfo = NorwendBattleManager::AreaInfo;

    NorwendBattleConquestArea(NorwendBattleManager& battle, const Location& location, SceneObject* symbol);
    ~NorwendBattleConquestArea();

    Location El;
    Ptr<const NorwendData::KVBConquestSettingData> conquestData;  // null for none
    Vector3 Position;
    std::uint32_t OwnerTeamId = 0, AdvantageTeamId = 0, InvaderTeamId = 0;  // 0: nobody
    std::uint64_t BarrierRemainTime = 0;                                    // of the last capture
    bool IsBlocked() const { return BarrierRemainTime > 0; }
    NorwendBattleConquestAreaState CurrentState() const;  // whose it is
    std::set<std::uint32_t> ObjListInArea;                // those whom this client drives
    Ref<UINorwendBattleConquestAreaInfo> FieldUI;

    void UpdateAreaTeamInfo(const AreaInfo& info);
    void UpdateConquestOwnerState();  // its colours
    void UpdateFieldUI(NorwendBattleConquestAreaState state, float seconds);
    void CheckCharacter();  // each frame: who comes and goes
    void OnEventLocationUpdate(const Location& location);

    Event<NorwendBattleConquestAreaState, float> onStateUpdated;  // and for how many seconds

private:
    void AttachEventHandler();
    void OnConquestAreaUpdate(const AreaInfo& info);
    void OnAreaDominated(std::uint64_t shieldTime, const AreaInfo& info);
    void OnCharaDead(Ref<NorwendBattleFieldCharacterBase> from, NorwendBattleFieldCharacterBase& character);
    bool IsOurs(std::uint32_t teamId) const;

    NorwendBattleManager& battle_;
    float range_;
    Ref<SceneObject> symbol_;
    HeldEffect ringEffect_, symbolEffect_;
    Following following_;
};
