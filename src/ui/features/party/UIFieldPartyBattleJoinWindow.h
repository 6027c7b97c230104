#pragma once
#include "ui/framework/WindowBase.h"

// A battle that a party member has met.
class UIFieldPartyBattleJoinWindow : public WindowBase {
public:
    void SetupPartyBattleJoinWindow(std::uint32_t encountedAccountId, std::uint32_t battleId, std::uint32_t battlecode,
                                    std::uint64_t regulationId);
};
