#pragma once
#include <vector>

#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class BattleFormationTeam;
}
namespace Norwend::Zoz {
class FormationCharacterHpData;
}

// Teams to look at, with what is left of their characters.
class UITeamFormationViewWindow : public PlainWindow {
public:
    void Setup(const std::vector<Norwend::Models::BattleFormationTeam>& teams,
               const std::vector<Norwend::Zoz::FormationCharacterHpData>& hpData,
               const std::vector<std::uint32_t>& bpList);
    void SetupCharaCountLabel(bool active, std::uint32_t current, std::uint32_t max);
};
