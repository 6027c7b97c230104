#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"

class Label;
class UIEnigmaBuffCell;

namespace Norwend::Models {
class FieldEnigmaBossData;
}

// Which passive effect the end of an order, or of a boss, brings to a side or takes from it. Of several the first one
// is told. Each function answers whether there is any; else nothing changes.
class UIEnigmaPassiveInfo : public NorwendBehaviour {
public:
    struct PassiveCodeData {
        std::uint32_t allyActivateCode = 0, allyRemoveCode = 0, enemyActivateCode = 0, enemyRemoveCode = 0;
    };
    bool Set(const PassiveCodeData& codes);
    bool Set(const Norwend::Network::mission_protocol::enigma_order_struct& order);
    bool Set(const Norwend::Models::FieldEnigmaBossData& boss);

private:
    Bound<Label> passiveTitleLabel{"passiveTitleLabel"};
    Bound<UIEnigmaBuffCell> passive{"passive"};
};
