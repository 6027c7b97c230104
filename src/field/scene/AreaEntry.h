#pragma once
#include <deque>
#include <map>
#include <optional>

#include "models/ServerListener.h"
#include "protocol/area_data_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"
#include "ui/windows/ScreenHold.h"

namespace Norwend::Zoz {

class FieldScene;

// Notices when the player wanders to and fro between the blocks of an area.
class AreaBlockVisitHistory {
public:
    static constexpr int Threshold = 3;
    void Visit(std::uint32_t block);
    bool IsWanderArounding() const;
    void Clear() { visits_.clear(); }

private:
    std::map<std::uint32_t, int> visits_;
    std::uint32_t previous_ = 0;
};

// Builds the place that the player comes to behind the loading screen: a whole area, or another block of it. What the
// server tells meanwhile waits for its turn.
class AreaEntry : public Models::ServerListener {
public:
    using Menu = Network::mission_protocol::field_menu_struct;
    using Area = Network::mission_protocol::area_data_struct;
    using Block = Network::mission_protocol::block_data_struct;
    using Self = Network::mission_protocol::field_self_playerinformation_struct;
    using Others = std::vector<Network::mission_protocol::field_another_playerinformation_struct>;
    using Calendar = Network::mission_protocol::gametime_struct;

    explicit AreaEntry(FieldScene& scene);
    bool IsAreaBlockInitialize() const { return isBuilding_; }
    void Stop();                  // what is being built isn't any more
    void FinalizeArea();          // the place is left
    void ClearQueues();           // a battle or another world takes the place of what waits
    bool StartQueuedBlockMove();  // false: none waits
    AreaBlockVisitHistory VisitHistory;

private:
    struct AreaMoveStruct {
        Area Areadata;
        Self Selfplayer;
        Others Another;
        Calendar Gamecalender;
    };
    struct BlockMoveStruct {
        Block BlockData;
        Self SelfPlayer;
        Others Another;
    };
    enum class CameraInitializeMode { Normal, AreaMove, Restore };

    void OnRecvAreaInitialize(const Menu& menu, const Area& area, const Self& self, const Others& another,
                              const Calendar& calendar);
    void OnRecvWarAreaInitialize(const Menu& menu, const Area& area, const Self& self, const Others& another,
                                 const Calendar& calendar,
                                 const Network::mission_protocol::war_area_initialize_struct& war);
    void OnRecvEnigmaAreaInitialize(const Menu& menu, const Area& area, const Self& self, const Others& another,
                                    const Calendar& calendar,
                                    const Network::mission_protocol::enigma_area_initialize_struct& enigma);
    void OnRecvBlockChange(const Block& block, const Self& self, const Others& another);

    void BeginArea(const Area& area, const Self& self, const Others& another, const Calendar& calendar);
    void Start(Routine build);
    Routine InitializeArea(Area area, Self self, Others another, Calendar calendar);
    Routine AreaBlockChange(Block block, Self self, Others another);
    bool NotePlace(const Area& area, const Self& self);
    Routine FinishWhatWasShown();
    Routine ShowFieldMenu();
    Routine LoadBlock(Block block, std::uint32_t areaCode);
    Routine LoadInhabitants(Block block, Vector3 player);
    void ShowBlock(const Block& block, const Self& self, CameraInitializeMode mode);
    void DisplayAreaBlockMembers();
    static void InitalizeAreaBlockCamera(CameraInitializeMode mode);
    static void SetCameraPosition(const Network::mission_protocol::vector3_direction_struct& position);
    void OnAreaChanged(const Area& area);
    void TellPlace() const;  // its name
    void StartQueuedArea();
    void End();

    FieldScene& scene_;
    RoutineHandle build_;
    bool isBuilding_ = false, wasHere_ = false;
    ScreenHold marks_;  // of the place that he leaves: hidden meanwhile
    std::deque<AreaMoveStruct> queueAreaMove_;
    std::deque<BlockMoveStruct> queueBlockMove_;
};

}  // namespace Norwend::Zoz
