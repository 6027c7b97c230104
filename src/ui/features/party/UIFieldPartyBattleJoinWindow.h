#pragma once
#include "ui/windows/PlainWindow.h"

// A battle that a party member has met.
class UIFieldPartyBattleJoinWindow : public PlainWindow {
public:
    void SetupPartyBattleJoinWindow(std::uint32_t encountedAccountId, std::uint32_t battleId, std::uint32_t battlecode,
                                    std::uint64_t regulationId);
};
