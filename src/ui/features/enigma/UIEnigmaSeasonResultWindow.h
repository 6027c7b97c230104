#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// How the world and the guild have done in a season of Enigmas.
class UIEnigmaSeasonResultWindow : public PlainWindow {
public:
    using World = Norwend::Network::mission_protocol::enigma_world_result_information_struct;
    using Score = Norwend::Network::mission_protocol::enigma_score_information_struct;
    using Treasures = std::vector<Norwend::Network::mission_protocol::enigma_treasure_information_struct>;

    void SetUp(std::uint32_t seasonCode, const World& worldInfo, const Score& scoreInfo,
               const Treasures& treasureInfos);
};
