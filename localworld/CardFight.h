#pragma once
#include <array>
#include <utility>

#include "Melee.h"
#include "masterdata/Forward.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/colosseum_result_struct.h"
#include "protocol/colosseum_set_character_struct.h"
#include "protocol/colosseum_setting_struct.h"
#include "protocol/enum_colosseum_result_reason.h"
#include "protocol/enum_colosseum_result_state.h"

namespace NorwendData {
struct CharacterData;
}

namespace LocalWorld {

// One match of the colosseum. This world plays for whoever isn't there. Both put characters on the map for elixir; at
// the end of each turn they come, wait, and go for whoever is near. Who loses his Norwend loses the match, else who has
// lost more towers, or more of them.
class CardFight : public Melee {
public:
    using Setting = Norwend::Network::mission_protocol::colosseum_setting_struct;
    using History = Norwend::Network::mission_protocol::colosseum_history_struct;
    using Codes = std::vector<std::uint64_t>;
    using Result = Norwend::Network::mission_protocol::enum_colosseum_result_state;
    using Reason = Norwend::Network::mission_protocol::enum_colosseum_result_reason;
    static constexpr std::uint32_t kBattle = 2001;  // its row

    CardFight(Player& player, const Setting& setting, const Codes& deck, Guilds& guilds, After after);

    // ---- Until it begins
    void Enter(Player& player, bool watches, const Codes& deck);  // he has found the room, and is told what it is
    bool IsOpen() const { return !areSidesTold_; }                // for others
    bool IsFull() const { return Of(kOurs).player && Of(kTheirs).player; }
    std::size_t Guests() const { return seats_.size(); }  // also those who watch
    void Arrive(Player& player);                          // he is ready to meet the others
    void Meet(double seconds);                            // they do then, whoever is there
    void TellWaitingTime(Player& player);
    void CountDown(Player& player);  // he has loaded everything

    // ---- Meanwhile
    void Put(Player& player, const Norwend::Network::mission_protocol::colosseum_set_character_struct& card);
    void Stamp(Player& player, const std::string& stamp);  // somebody whom this world plays answers
    void Deal(std::uint32_t slot);                         // that card of each deck comes next
    void GiveUp(Player& player);
    void Leave(Player& player);
    void End(std::uint32_t state, std::uint32_t reason);  // for the first team

private:
    struct Card {
        std::uint32_t slot = 0;
        std::uint32_t hand = 0;
        float x = 0, z = 0;
    };
    struct Side {
        const Player* player = nullptr;  // null: this world
        Norwend::Network::mission_protocol::colosseum_data_struct data{};
        std::vector<std::uint32_t> hand{};     // slots; the last one comes next
        std::vector<std::uint32_t> queue{};    // behind them
        std::vector<Card> placed{};            // in this turn
        std::uint32_t elixir = 3, broken = 0;  // towers of the others
        std::uint32_t gift = 0, debt = 0;      // of elixir, with the next points of it
        float strength = 1;                    // of their blows
        std::uint32_t most = 1;                // cards that this world plays in a turn
    };
    struct Seat {
        Player* player = nullptr;
        std::uint32_t team = 0;  // 0: he watches
        bool isHere = false, hasLoaded = false;
    };
    static constexpr std::uint32_t kOurs = 1, kTheirs = 2;  // as the first player sees it
    static constexpr std::uint32_t kTowers = 2;
    static std::uint32_t Opposite(std::uint32_t team) { return kOurs + kTheirs - team; }
    Side& Of(std::uint32_t team) { return sides_[team - 1]; }
    const Side& Of(std::uint32_t team) const { return sides_[team - 1]; }
    Seat& SeatOf(const Player& player);  // who is in this match
    void Invite(std::uint32_t npcTeam);  // whom nobody plays
    void Match(std::uint32_t score);
    bool Admits(std::uint64_t code) const;  // by the rules of its season
    Codes LentTo(const Codes& deck) const;
    Side MakeSide(const Player* player, std::uint32_t account, const std::string& name, const Codes& deck) const;
    static void Dress(Side& side);
    static void Rate(Side& side, std::uint32_t score);
    void TellSides(const Seat& seat);
    void TellTime();
    void Begin();
    void RaiseElixir();
    void AwaitElixir();
    void Greet();  // whom this world plays does so
    void EndTurn();
    void PlayFor(std::uint32_t team);
    std::pair<float, float> ChoosePlace(std::uint32_t team) const;
    bool CanPlace(std::uint32_t team, float x, float z) const;
    bool Play(std::uint32_t team, std::uint32_t hand, float x, float z);
    void Land(std::uint32_t team, const Card& card);
    void ChangeElixir(std::uint32_t team, const NorwendData::CharacterData& comer);
    Norwend::Network::mission_protocol::colosseum_result_struct ResultOf(std::uint32_t team, std::uint32_t state,
                                                                         std::uint32_t reason) const;
    void OnHit() override;
    bool Follows(Fighter& one) override;
    std::uint32_t TowerHealth(std::uint32_t team, bool isWhole) const;
    std::uint32_t Season() const;  // for which it counts; 0: none
    static std::uint32_t OppositeState(std::uint32_t state);
    void Judge();
    History RecordOf(std::uint32_t state, std::uint32_t reason) const;
    void Record(const History& match);

    const Setting setting_;
    Guilds& guilds_;
    std::vector<Seat> seats_;  // the first one's room it is
    std::array<Side, 2> sides_;
    bool isMeeting_ = false, areSidesTold_ = false;
    std::uint64_t startDate_ = 0, nextElixir_ = 0;
    std::uint32_t nextId_ = 100, left_ = 0;  // the latter in seconds
};

}  // namespace LocalWorld
