#include <ctime>

#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/Enums.h"
#include "protocol/blockobject_struct.h"
#include "protocol/raid_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// A monster that everybody in the area fights together: it comes to the village when the program is told so.
class Raids : public Topic {
public:
    explicit Raids(Players& players) : Topic(players, "raid") {
        On(&DispatcherServer::C2A_request_raid_information, &Raids::OnInformation);
        Line("boss", "Mossback stands before everybody", &Raids::ShowBoss);
        Line("end", "and goes", &Raids::End);
    }

private:
    static constexpr std::uint64_t kRaid = 1;
    static constexpr std::uint32_t kBossId = 900;

    void OnInformation(Player& player, std::uint32_t) { Tell(player); }
    void Tell(Player& player) {
        constexpr std::uint64_t kSecond = 1000, kFight = 30 * 60 * kSecond;
        raid_information_struct raid;
        raid.phase = phase_;
        if (phase_) {
            raid.raid_base.raidid = 1;
            raid.raid_base.code = kRaid;
            raid.raid_base.level = 10;
            raid.raid_base.areacode = player.area;
            raid.raid_base.blockcode = player.block;
            raid.raid_base.hp = 6500;
            raid.raid_base.maxhp = 10000;
            raid.phase_at = static_cast<std::uint64_t>(std::time(nullptr)) * kSecond;
            raid.phase_next_at = raid.phase_at + kFight;
            raid.join_battle = true;
            raid.join_last_num = 7;
        }
        player.sender.A2C_notify_raid_information(0, raid);
    }
    void TellAll(std::uint32_t phase) {
        phase_ = phase;
        for (Player* player : players.Connected())
            Tell(*player);
    }
    void ShowBoss(std::istream&) {
        const auto row = WorldTables().RaidTable.Find(kRaid);
        blockobject_struct boss;
        boss.state = enum_blockobjectstate_type::normal;
        auto& base = boss.baseinformatin;
        base.objectid = kBossId;
        base.type = enum_baseobject_type::raid;
        base.code = row->fieldNpcCode;
        base.name = row->name.Str();
        base.level = row->level;
        base.scale = {1, 1, 1};
        for (Player* player : players.Connected()) {
            base.position = {player->area, 1, player->block, {2, 1, 7, 200}};
            player->sender.A2C_block_pop_object({boss});
        }
        TellAll(enum_raid_phase_status::battle);
    }
    void End(std::istream&) {
        TellAll(enum_raid_phase_status::retreat);
        constexpr double kSeconds = 8;
        After(kSeconds, [this] {
            TellAll(enum_raid_phase_status::finish);
            phase_ = enum_raid_phase_status::none;
        });
    }

    std::uint32_t phase_ = enum_raid_phase_status::none;
};
TOPIC(Raids);

}  // namespace LocalWorld
