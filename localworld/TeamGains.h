#pragma once
#include "localworld/Gain.h"
#include "localworld/Players.h"
#include "masterdata/Rows.h"
#include "protocol/battleformation_struct.h"

namespace LocalWorld {

// What a team makes of those who fight in it: each place of its formation gives something else, its cards give
// everybody the same.
class TeamGains {
public:
    TeamGains(Player& player, const Norwend::Network::mission_protocol::battleformation_struct& team);

    Gain At(std::uint32_t slot) const;                                      // from 1
    std::int32_t health = 0, attack = 0;                                    // of the cards, before that
    std::vector<std::uint32_t> BlessingsOf(std::uint64_t character) const;  // passive skills, by which they help him

private:
    void Bless(const Norwend::Network::mission_protocol::card_struct& card, bool isMain,
               const Norwend::Zoz::Rows<NorwendData::CharacterData>& heroes);

    std::uint64_t formation_;
    Norwend::Zoz::Rows<NorwendData::CardBlessingData> blessings_;  // that work for this team
};

}  // namespace LocalWorld
