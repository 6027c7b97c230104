#pragma once
#include <functional>
#include <map>
#include <set>

#include "Costs.h"
#include "Players.h"
#include "masterdata/Forward.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"
#include "protocol/norwendbattle_damage_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "protocol/norwendbattle_team_member_result_struct.h"

namespace NorwendData {
struct NorwendBattleGameData;
}

namespace LocalWorld {

struct Resident;

// A battle between Norwends. Players drive their own ones, and the first of them the monsters; the battle drives those
// whom nobody plays. It counts hits, lets the fallen return and knows when it is over.
class NorwendFight final : public Tracked, private Norwend::Network::FrameSink {
public:
    using After = std::function<void(double seconds, std::function<void()> action)>;
    using Preset = Norwend::Network::mission_protocol::norwendbattle_equipment_preset_struct;
    using Place = Norwend::Network::mission_protocol::vector4_struct;
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;

    using Fought = std::function<void(Player& player, bool hasWon)>;
    NorwendFight(std::uint32_t gameCode, After after, Fought fought = {});  // who has fought, once it is over
    void Enter(Player& player, std::uint32_t team);                         // before it begins, or in its middle
    void Enter(const Resident& stranger, std::uint32_t team);
    void Watch(Player& player);
    void Leave(Player& player);
    bool IsEmpty() const { return guests_.empty(); }
    bool HasBegun() const { return begin_ != 0; }
    bool IsOver() const { return isOver_; }
    std::uint32_t TeamWithRoom() const;

    bool IsWatching(const Player& player) const { return watchers_.contains(player.id); }
    bool IsAlone() const { return guests_.size() <= watchers_.size() + 1; }  // a single player, and nobody's wagons

    void Begin();                  // everybody is told what there is
    void OnReady(Player& player);  // the last one begins the count-down
    void StartCountDown();
    void Frame();
    void Win();                      // the first team does, over the boss if there is one
    void Lose();                     // in a battle of all against all the others go on
    void EndAt(std::uint64_t time);  // and everybody's clock says so
    void Abandon(Player& player);    // he has lost; the others go on

    // ---- What players do
    void Move(Player& player, const Norwend::Network::mission_protocol::norwendbattle_object_position_sturct& position);
    void Fire(const std::vector<Norwend::Network::mission_protocol::norwendbattle_action_struct>& actions);
    void Hit(const std::vector<Norwend::Network::mission_protocol::norwendbattle_damage_struct>& hits);
    void Touch(std::uint32_t who, std::uint32_t item);
    void TouchPlace(std::uint32_t place);
    void ComeOrGo(std::uint32_t who, std::uint32_t place, bool isInside);
    void Conquer(std::uint32_t who, std::uint32_t area, bool isInside);
    void ReturnAt(Player& player, std::uint32_t place);
    void GiveUp(std::uint32_t object);
    void OrderSkill(std::uint64_t code, std::uint32_t count);  // the boss uses it so often
    void BringStray();                                         // a wagon that nobody drives, on its round
    void HitStray();                                           // until it flees
    void PutOnAll(std::uint64_t condition);
    void TellResult(Player& player);
    // To all who are there.
    Norwend::Network::mission_protocol::SenderServer everybody{*this};
    // To his own team, and who watches.
    void TellTeamOf(const Player& player,
                    const std::function<void(Norwend::Network::mission_protocol::SenderServer&)>& tell);

    const std::uint32_t gameCode;
    const std::string key;
    std::size_t PlayerCount() const { return players_.size(); }
    std::size_t WatcherCount() const { return watchers_.size(); }
    std::uint64_t BeganAt() const { return begin_; }
    std::uint64_t EndsAt() const { return end_; }

private:
    using Scores = std::map<std::uint32_t, std::uint32_t>;  // by enum_norwendbattle_personalscore_type
    static constexpr int kShots = 3, kShotsAtBeginner = 12;
    struct Object {
        Norwend::Network::mission_protocol::norwendbattle_baseinformation_struct base{};
        Norwend::Network::mission_protocol::norwendbattle_norwend_struct norwend{};  // of one
        std::uint32_t returnsAt = 0;              // a place that its player has chosen
        bool isStranger = false;                  // driven here
        Place home{};                             // it drives round that
        bool isLeftward = false;                  // which way
        std::uint64_t backsUntil = 0;             // from somebody in its way
        bool isBroken = false, isAfraid = false;  // a stray one
        int shots = 0;
        int shotsAHit = kShots;  // that strangers need to hit it
        Scores scores{};
        StackItems extra{};               // for whom it has felled
        std::set<std::uint32_t> hitBy{};  // since it came
        int blows = 0;                    // by which it may have put something on others
        bool isInDanger = false;          // where nobody should stay
        bool IsStray() const { return norwend.rolecode && base.ai_information.ai_charactercode; }
    };
    struct Leaver {
        std::uint32_t team = 0;
        Scores scores{};
        StackItems extra{};
    };
    void Send(std::span<const std::uint8_t> frame) override;
    void Later(double seconds, std::function<void()> action);
    Norwend::Network::mission_protocol::norwendbattle_battlefield_initialize_struct Describe() const;
    Object& AddNorwend(std::uint32_t account, const std::string& name, std::uint32_t team, const Preset& preset,
                       const Belongings* belongings);  // none: nobody plays it
    bool IsEasy() const;                               // its monsters have less health, and hit less hard
    void AddMonsters();
    Object& AddMonster(std::uint32_t aiCode, std::uint32_t attribute, Place place, std::uint32_t hp);
    void Frighten(Object& stray, const Object& by);
    void PopItem(std::uint32_t code, Place place);
    void AddPlaces();
    Object* Living(std::uint32_t id);
    void Damage(Object& target, Object& from, std::uint64_t skill, float rate, const Place& place);
    void Put(Object& one, std::uint64_t condition);
    void TakeAway(Object& one, std::uint64_t condition);
    void Leak(std::uint32_t who, std::uint64_t end);
    void TellCondition(const Object& one);
    std::uint32_t TeamOf(const Player& player) const;
    void Announce(std::uint32_t kind, std::uint32_t team);
    void Boost(std::uint32_t team);
    void Destroy(Object& target, Object& from);
    void Decide(bool isWon);  // whoever wins is ahead
    void End(bool isWon);
    void TellEnd(Player& player, bool isWon);
    void EndFor(Player& player);
    void CountFor(Player& player, bool hasWon) const;
    std::pair<std::uint32_t, std::uint32_t> Best() const;
    static int lastKey;
    void Return(std::uint32_t id);
    void StepAside(Object& comer) const;
    float GroundAt(const Place& place) const;
    float RiseAt(const Place& place, float usual) const;
    bool HasRoom(const Object& wagon, const Place& next) const;
    Norwend::Network::mission_protocol::vector4_struct Drive(Object& wagon, float seconds) const;
    void DriveStrangers();
    void MoveStrangers(float seconds);
    void FireStrangers();  // each at whoever is nearest
    const Object* NearestEnemy(const Object& one) const;
    bool StandsStill();
    void GoOn();
    void Score(std::uint32_t team, std::uint32_t points);
    std::vector<Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct> Results() const;
    std::uint32_t Controller() const;  // whose client drives the monsters
    void HandOverMonsters();

    const NorwendData::NorwendBattleGameData& game_;
    const After after_;
    const Fought fought_;
    std::vector<Player*> guests_;  // who are connected, watchers too
    std::set<std::uint32_t> watchers_, ready_;
    std::vector<Norwend::Network::mission_protocol::norwendbattle_player_struct> players_;
    std::map<std::uint32_t, Leaver> leavers_;  // by player: what he finds again if he comes back
    std::map<std::uint32_t, Object> objects_;
    std::map<std::uint32_t, Norwend::Network::mission_protocol::norwendbattle_npc_struct> items_;  // by object
    std::vector<Norwend::Network::mission_protocol::eventlocation_struct> places_;
    std::map<std::uint32_t, Norwend::Network::mission_protocol::norwendbattle_conquest_conquestarea_information> areas_;
    std::map<std::uint32_t, std::uint32_t> points_;  // by team
    std::set<std::uint32_t> boosted_;                // teams
    std::uint32_t nextId_ = 100;
    std::uint64_t begin_ = 0, end_ = 0, nextMove_ = 0, nextShot_ = 0;
    bool isKnown_ = false;  // to its players: there is nothing to win before
    bool isOver_ = false;
    bool isProlonged_ = false;
    std::uint64_t busyUntil_ = 0, timeLeft_ = 0;  // of a lesson; the latter while its clock stands still
};

}  // namespace LocalWorld
