/*
 * Keeps what a player takes into battles between Norwends: presets, badges and achievements with
 * their rewards. BattlerOf is the way to this data: it fills an empty battler on first use and
 * renews from the wagon on the road each preset whose kRoadWagons flag is set. The handlers then
 * read or change what it returns. Saving a preset clears its flag, and from then on it stays as
 * saved. A change of preset or badge is stored first and then raised through OnLoadout.
 */
#include "localworld/Loadouts.h"

#include <algorithm>
#include <sstream>

#include "engine/Contains.h"
#include "engine/Maths.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/KVBAchievementData.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendPartsData.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_achievement_recieve_struct.h"
#include "protocol/norwendbattle_achievement_seaquence_detail.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The place in this list is also the slot: RoadWagon puts the first weapon into slot 0, and
// IsAsGiven expects it there. A change of order would make older presets look like the player's
// own.
static constexpr std::uint64_t kWeapons[] = {21000000001, 21000000002, 21000000007};
// Body and cover stand in where the wagon names none. IsAsGiven knows the first wagon by the same
// codes, so changing them also changes which presets it recognises.
static constexpr std::uint64_t kRole = 3002000201, kBody = 20000000001, kCover = 23000100101;

// His wagon as it stands on the road, with all that fires in place of its own weapons.
static norwendbattle_equipment_preset_struct RoadWagon(const Player& player, std::uint32_t number) {
    constexpr std::uint32_t kSlots = 15;
    const auto& wagon = player.belongings.wagon;
    norwendbattle_equipment_preset_struct preset{number, "Wagon " + std::to_string(number + 1), kRole,
                                                 wagon.main_body_code ? wagon.main_body_code : kBody,
                                                 wagon.main_cover_code ? wagon.main_cover_code : kCover};
    // All slots are made first, so that the loops below can write to them by index. Those left
    // over carry nothing but their number.
    for (std::uint32_t slot = 0; slot < kSlots; ++slot)
        preset.parts.push_back({.slotid = slot});
    // If he owns several of one weapon, the last in the inventory is used. If he has none, the
    // slot stays empty.
    for (std::size_t slot = 0; slot < std::size(kWeapons); ++slot)
        for (const auto& part : player.belongings.inventory.norwendparts.parts)
            if (part.code == kWeapons[slot])
                preset.parts[slot].serial = part.serial;
    // Other parts follow the weapons, in slots 3 to 14, so twelve of them fit.
    std::uint32_t next = std::size(kWeapons);
    for (const auto& part : wagon.equipparts) {
        const auto row = WorldTables().NorwendPartsTable.Find(part.code);
        // Skipped parts leave no gap: with a part, a weapon and another part on the wagon, the two
        // parts get slots 3 and 4. Once next reaches kSlots the rest is left out, as writing there
        // would pass the end of the list.
        if (part.invisible || !row || row->IsWeapon() || next == kSlots)
            continue;
        // The wagon keeps a rotation as a quaternion, while a preset wants three angles and a
        // zero.
        const auto& turn = part.grid.direction;
        const Vector3 angles = Quaternion{turn.x, turn.y, turn.z, turn.w}.Angles();
        preset.parts[next] = {next, part.serial, {angles.x, angles.y, angles.z, 0}, part.grid.position, part.grid.bone};
        ++next;
    }
    return preset;
}

// In earlier versions he had the first wagon with its weapons until he made another one.
static bool IsAsGiven(Player& player, const norwendbattle_equipment_preset_struct& preset) {
    return preset.rolecode == kRole && preset.bodycode == kBody && preset.covercode == kCover &&
           std::ranges::all_of(preset.parts, [&](const auto& placed) {
               // The slot holds a serial, so the part must be looked up to learn its code. A
               // serial that he no longer owns makes the preset his own, and so does anything in a
               // slot after the weapons.
               const auto* part = player.belongings.FindPart(placed.serial);
               return placed.slotid < std::size(kWeapons) ? part && part->code == kWeapons[placed.slotid]
                                                          : !placed.serial;
           });
}

// Those that he has never made for battles are always the one on the road.
NorwendBattler& BattlerOf(Player& player) {
    constexpr std::uint32_t kEnergy = 10, kPresets = 4;
    auto& battler = player.battler;
    auto& areFromRoad = player.belongings.flags[OwnFlags::kRoadWagons];
    // No presets means that this battler has not been set up yet; later calls skip this part.
    if (battler.presets.empty()) {
        battler.userdata = {
            .use_presetno = 0, .battleenergy = kEnergy, .equipment_badgecode = 1, .have_badgecode = {1}};
        // The weapons must be owned before the loop at the end runs, because RoadWagon looks for
        // their serials in the inventory. Only those he lacks are given.
        const auto& owned = player.belongings.inventory.norwendparts.parts;
        for (const std::uint64_t weapon : kWeapons)
            if (std::ranges::none_of(owned, [=](const auto& part) { return part.code == weapon; }))
                player.belongings.Give(weapon);
        // These presets hold just their number. Their flag is set, so the loop below fills them
        // within the same call.
        for (std::uint32_t number = 0; number < kPresets; ++number) {
            battler.presets.push_back({.presetslotno = number});
            areFromRoad[number] = 1;
        }
    }
    for (auto& preset : battler.presets) {
        // A flag is new when the preset was stored without one. Then IsAsGiven decides once, and
        // the result is kept. The 0 that OnSavePreset writes is not new, so a saved preset is not
        // judged again, even if it equals the first wagon.
        const auto [isFromRoad, isNew] = areFromRoad.try_emplace(preset.presetslotno);
        if (isNew)
            isFromRoad->second = IsAsGiven(player, preset);
        // Built anew with each call, so a change to the wagon shows at the next request. Whoever
        // changes such a preset must clear its flag, or the change is lost here.
        if (isFromRoad->second)
            preset = RoadWagon(player, preset.presetslotno);
    }
    return battler;
}

// What a player owns for the battles between Norwends, and has reached in them.
class Loadouts : public Topic {
public:
    explicit Loadouts(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_norwendbattle_achievement_detail, &Loadouts::OnAchievements);
        On(&DispatcherServer::C2A_request_norwendbattle_get_achievement_reward, &Loadouts::OnReward);
        On(&DispatcherServer::debugcommand, &Loadouts::OnCommand);
        On(&DispatcherServer::C2A_request_norwendbattle_preset, &Loadouts::OnPresets);
        On(&DispatcherServer::C2A_request_norwendbattle_preset_save, &Loadouts::OnSavePreset);
        On(&DispatcherServer::request_norwendbattle_change_usepresetslot, &Loadouts::OnUsePreset);
        On(&DispatcherServer::request_norwendbattle_change_equipment_badge, &Loadouts::OnBadge);
    }

private:
    void OnAchievements(Player& player) {
        auto& battler = BattlerOf(player);
        std::vector<norwendbattle_achievement_seaquence_detail> achievements;
        // Every achievement of the table is listed, also those where he has reached nothing.
        for (const auto& row : WorldTables().PartialDataKVB->KVBAchievementTable)
            achievements.push_back({row.baseCode, battler.achieved[row.baseCode], battler.rewarded[row.baseCode]});
        player.sender.A2C_response_norwendbattle_achievement_detail(player.norwendGames, achievements);
    }
    void OnReward(Player& player, std::uint64_t baseCode) {
        auto& battler = BattlerOf(player);
        std::vector<norwendbattle_achievement_recieve_struct> rewards;
        // Pays all steps that he has reached and not yet been paid for. With 10 achieved, 0
        // rewarded and steps at 5, 10 and 20, he gets the first two, and rewarded stands at 10.
        // The steps must come in rising order: rewarded grows within the loop, and a lower step
        // after a higher one would be passed over.
        for (const auto& step : WorldTables().PartialDataKVB->KVBAchievementRewardTable.Find(baseCode))
            if (step.clearValue <= battler.achieved[baseCode] && step.clearValue > battler.rewarded[baseCode]) {
                rewards.push_back({baseCode, step.clearValue});
                battler.rewarded[baseCode] = step.clearValue;
                if (step.rewardItemCode)
                    player.belongings.Give(step.rewardItemCode, step.rewardItemCount);
                auto& badges = battler.userdata.have_badgecode;
                if (step.rewardBadgeCode && !Contains(badges, step.rewardBadgeCode))
                    badges.push_back(step.rewardBadgeCode);
            }
        player.sender.A2C_request_norwendbattle_get_achievement_reward(rewards);
    }
    // What developers want him to have done.
    void OnCommand(Player& player, const std::string& text) {
        std::istringstream words(text);
        std::string subject, part, what;
        std::uint64_t code = 0, kind = 0, count = 0;
        // "norwendbattle achievement awardcount 100 5" sets achievement 100 to 5; "bulletcount 7 1
        // 30" in its place sets kind 1 of game 7 to 30. If a number is missing the stream fails
        // and nothing is set, though the list is still sent.
        words >> subject >> part >> what >> code;
        if (subject != "norwendbattle" || part != "achievement")
            return;
        if (what == "awardcount" && words >> count)
            BattlerOf(player).achieved[code] = count;
        else if (what == "bulletcount" && words >> kind >> count)
            for (auto& game : player.norwendGames)
                if (game.gamecode == code && kind < game.kills.size())
                    game.kills[kind] = count;
        OnAchievements(player);
    }
    void OnPresets(Player& player) { player.sender.A2C_response_norwendbattle_preset(BattlerOf(player).presets); }
    void OnSavePreset(Player& player, const norwendbattle_equipment_preset_struct& preset) {
        for (auto& one : BattlerOf(player).presets)
            if (one.presetslotno == preset.presetslotno) {
                one = preset;
                // Without this the next BattlerOf would overwrite what he has just saved with the
                // wagon on the road.
                player.belongings.flags[OwnFlags::kRoadWagons][preset.presetslotno] = 0;
                return player.sender.A2C_response_norwendbattle_preset_save(0, preset);
            }
        player.sender.A2C_response_norwendbattle_preset_save(enum_result_state::error_invalid, preset);
    }
    void OnUsePreset(Player& player, std::uint32_t number) {
        // Presets are made with numbers 0 to 3 in that order, so the number can be compared with
        // their count.
        if (number >= BattlerOf(player).presets.size())
            return player.sender.response_norwendbattle_change_usepresetslot(enum_result_state::error_invalid, number);
        BattlerOf(player).userdata.use_presetno = number;
        player.sender.response_norwendbattle_change_usepresetslot(0, number);
        // Raised after the number is stored, so that listeners who ask BattlerOf find the new one.
        players.OnLoadout.Raise(player);
    }
    void OnBadge(Player& player, std::uint64_t code) {
        BattlerOf(player).userdata.equipment_badgecode = code;
        player.sender.response_norwendbattle_change_equipment_badge(0, code);
        players.OnLoadout.Raise(player);
    }
};
TOPIC(Loadouts);

}  // namespace LocalWorld
