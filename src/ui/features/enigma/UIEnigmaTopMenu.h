#pragma once
#include <vector>

#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

// The Enigmas of the season, and how the guild does in them.
class UIEnigmaTopMenu : public PlainWindow {
public:
    using Statuses = std::vector<Norwend::Network::mission_protocol::enigma_status_information_struct>;
    using Time = Norwend::Network::mission_protocol::enigma_time_information_struct;
    using Score = Norwend::Network::mission_protocol::enigma_score_information_struct;
    using Treasures = std::vector<Norwend::Network::mission_protocol::enigma_treasure_information_struct>;

    void Init(std::uint32_t seasonCode, const Statuses& statusInfos, const Time& timeInfo, const Score& scoreInfo,
              const Treasures& treasureInfos);
};
