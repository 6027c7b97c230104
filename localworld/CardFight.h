#pragma once
#include <array>
#include <optional>

#include "Melee.h"
#include "protocol/Enums.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/colosseum_set_character_struct.h"
#include "protocol/colosseum_setting_struct.h"

namespace LocalWorld {

// One match of the colosseum, against somebody whom this world plays. Both put characters on the map for elixir; at the
// end of each turn they come, wait, and go for whoever is near. Who loses his Norwend loses the match, else who has
// lost more towers, or more of them.
class CardFight : public Melee {
public:
    using Setting = Norwend::Network::mission_protocol::colosseum_setting_struct;
    using History = Norwend::Network::mission_protocol::colosseum_history_struct;
    using Codes = std::vector<std::uint64_t>;
    using Result = Norwend::Network::mission_protocol::enum_colosseum_result_state;
    using Reason = Norwend::Network::mission_protocol::enum_colosseum_result_reason;
    static constexpr std::uint32_t kBattle = 2001;  // its row

    CardFight(Player& player, const Setting& setting, const Codes& deck, After after);
    void Open();                // tells the client what it is
    void Meet(double seconds);  // the opponent comes then
    void TellWaitingTime();
    void CountDown();  // everybody is there
    void Put(const Norwend::Network::mission_protocol::colosseum_set_character_struct& card);
    void Stamp(const std::string& stamp);                            // from the player; his opponent answers
    void End(std::uint32_t state, std::uint32_t reason);             // for the player
    const std::optional<History>& Told() const { return history_; }  // once it has ended

private:
    struct Card {
        std::uint32_t slot = 0;
        std::uint32_t hand = 0;
        float x = 0, z = 0;
    };
    struct Side {
        Norwend::Network::mission_protocol::colosseum_data_struct data{};
        std::vector<std::uint32_t> hand{};     // slots; the last one comes next
        std::vector<std::uint32_t> queue{};    // behind them
        std::vector<Card> placed{};            // in this turn
        std::uint32_t elixir = 3, broken = 0;  // towers of the others
    };
    static constexpr std::uint32_t kTowers = 2;
    bool IsWatched() const { return setting_.battletype != 0; }
    Side& Of(std::uint32_t team) { return sides_[team - 1]; }
    Side MakeSide(std::uint32_t account, const std::string& name, const Codes& deck) const;
    void TellSides();
    void Begin();
    void RaiseElixir();
    void EndTurn();
    void PlayFor(std::uint32_t team);
    bool CanPlace(std::uint32_t team, float x, float z) const;
    bool Play(std::uint32_t team, std::uint32_t hand, float x, float z);
    void Land(std::uint32_t team, const Card& card);
    void OnHit() override;
    std::uint32_t TowerHealth(std::uint32_t team, bool isWhole) const;
    void Judge();

    const Setting setting_;
    std::array<Side, 2> sides_;
    std::uint64_t startDate_ = 0;
    std::uint32_t nextId_ = 100, left_ = 0;  // seconds
    std::optional<History> history_;
};

}  // namespace LocalWorld
