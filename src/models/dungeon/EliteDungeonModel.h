#pragma once
#include "masterdata/Rows.h"
#include "models/Model.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {
struct BoostItemEffectState;
}

namespace Norwend::Models {

// Areas that players enter through points on the map, and stay in as long as they pay: with a boost that items start.
// What opens windows stands in ui/features/dungeon/DungeonModelWindows.cpp.
class EliteDungeonModel : public Model<EliteDungeonModel> {
public:
    using Dungeon = NorwendData::EliteDungeonData;

    EliteDungeonModel();

    std::vector<std::uint32_t> DungeonList;  // ids of those that are open to the player
    Event<const std::vector<std::uint32_t>&> OnUpdateEliteDungeonList;
    Ptr<const Dungeon> CurrentEliteDungeonData;  // of the area that the player is in
    int Victories = 0;                           // since the player came there, also before a restart
    bool ReservingOpenDialog = false;            // the question whether to stay waits for a better moment

    bool IsNowEliteDungeon() const { return static_cast<bool>(CurrentEliteDungeonData); }
    bool IsInnerEliteLostMana() const;  // the player is in one and has stopped paying
    std::uint64_t SecondsLeft() const;  // that he has paid for
    void OnInitializeAreaImmediatelyFollowing(std::uint32_t areaCode);
    void AddVictory();

    void RequestJoinEliteDungeon(std::uint32_t id, std::uint32_t count);
    void RequestUpdateExtraFieldConditon(std::uint32_t count);
    void RequestEliteDungeonList();

    // Asks the player whether to stay; false when that isn't possible or necessary.
    bool TryOpenJoinEliteDungeonWindow();

    void OnSetupReceiver() override;
    void OnRemoveReceiver() override;

private:
    using Effect = Zoz::BoostItemEffectState;
    void OnList(const std::vector<Network::mission_protocol::player_elite_dungeon_struct>& dungeons);
    void OnInitializeBoostItemEffects(const std::vector<Effect>& effects);
    void OnBoostItemEffectStart(const Effect& effect);
    void OnBoostItemEffectEnd(const Effect& effect);
    void PopReservedOpenDialogEndEffectBoostItem();

    bool isBoosted_ = false;
};

}  // namespace Norwend::Models
