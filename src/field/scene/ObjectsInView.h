#pragma once
#include <map>
#include <set>

#include "field/scene/CreationQueue.h"
#include "masterdata/Forward.h"
#include "models/ServerListener.h"
#include "protocol/block_move_struct.h"
#include "protocol/vector3_direction_struct.h"

namespace NorwendData {
struct WarpPointData;
}

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;
class MobFieldData;

// Who is in view beside the player, as the server tells: they come little by little, walk where it says, and leave.
// What is told of somebody who isn't there yet waits for him.
class ObjectsInView : public Models::ServerListener {
public:
    using Players = std::vector<Network::mission_protocol::field_another_playerinformation_struct>;
    using Inhabitants = std::vector<Network::mission_protocol::blockobject_struct>;
    using AvatarNpcs = std::vector<Network::mission_protocol::block_avatar_object_struct>;

    explicit ObjectsInView(FieldManager& field);
    void OnUpdate();  // each frame
    void Clear();     // another place is being loaded: whoever was to come here doesn't

    // ---- While a place is being loaded. What the routines don't wait for comes afterwards.
    void CreateAreaBlockAnotherPlayer(const Players& infos);
    Routine CreateAreaBlockNpc(Inhabitants blockobjects, Vector3 rangeTargetPosition, bool isAdvent);
    Routine CreateAreaAvatarNpc(AvatarNpcs infos);
    // Where the server has last told that somebody is who is still to be made.
    using Point = Network::mission_protocol::vector3_direction_struct;
    Point GetTemporaryMovePosition(std::uint32_t objectId, const Point& now);

    // ---- How somebody looks now: at once, or as soon as he is there. Only the newest change of each kind is made.
    enum class Look { Character, Norwend, Servant };
    void ChangeLook(std::uint32_t objectId, Look look, const Callback<>& change);

    // ---- Leaving
    void RequestDestoryCharacters(bool self, bool otherPlayer, bool mob, bool npc);

    // ---- Asked about them
    Ref<MobFieldData> GetMobFieldData(std::uint32_t npcIndex) const;  // the first of that place in the block's table
    void UpdateCharacterView();  // who is too far away isn't seen; now and then by itself
    static bool SendRescue();    // the server puts the player back on the ground; false: it isn't asked

private:
    using BaseInformation = Network::mission_protocol::baseinformation_struct;
    struct Place {  // where the player was when a making began
        std::uint32_t areaCode, areaId, block;
    };
    static Place PlayersPlace();
    bool IsWanted(const BaseInformation& info, const Place& began) const;
    bool IsNew(std::uint32_t objectId) const;

    void OnRecvAreaPopPlayer(const Players& another);
    void OnRecvBlockPopObject(const Inhabitants& blockobjects);
    void OnRecvPopAvatarObject(const AvatarNpcs& infos);
    void ChangeLooks();
    Routine CreateAnotherPlayer(Network::mission_protocol::field_another_playerinformation_struct info);
    Routine CreateAvatarNpc(Network::mission_protocol::block_avatar_object_struct info);
    Routine CreateBlockObject(Network::mission_protocol::blockobject_struct info, Vector3 rangeTargetPosition,
                              bool isAdvent);
    void PutBlockObject(Network::mission_protocol::blockobject_struct info, Vector3 rangeTargetPosition, bool isAdvent);
    void Enter(FieldObjectData& one);
    void FaceTargets(const Inhabitants& blockobjects);

    void OnRecvMoveNotify(const std::vector<Network::mission_protocol::block_move_struct>& moves);
    void OnRecvUpdatePosition(const std::vector<Network::mission_protocol::blockobject_position_struct>& moves);
    void OnRecvMoveStopNotify(const std::vector<Network::mission_protocol::block_move_stop_struct>& moves);

    void OnRecvBlockRemoveObject(std::uint32_t objectId);
    void OnRecvBlockRemoveObjects(const std::vector<std::uint32_t>& objectIds);
    void OnDeleteObject(FieldObjectData& one);
    void OnUpdateBlockObject(const std::vector<Network::mission_protocol::blockobject_change_state_struct>& changes);
    void OnWarpPostAddNotify(const NorwendData::WarpPointData& point);
    void UpdateStackCheck();
    void AskForRescue();

    FieldManager& field_;
    CreationQueue anotherPlayers_, blockObjects_, avatarNpcs_;
    std::set<std::uint32_t> removed_;  // since the place was loaded, and not reported again
    std::map<std::uint32_t, Network::mission_protocol::block_move_struct> temporaryMoves_;
    std::map<std::uint32_t, std::uint32_t> unusedStateTargets_;  // to the UnusedNewStateList of the field
    std::map<std::uint32_t, std::map<Look, Callback<>>> changes_;
    int characterUpdateFixTime_ = 0;
    float stackCheckTime_ = 0;
};

}  // namespace Norwend::Zoz
