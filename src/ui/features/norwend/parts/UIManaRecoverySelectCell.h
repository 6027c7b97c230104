#pragma once
#include "ui/features/inventory/UIRecoveryItemSelectCell.h"

// The Norwend's mana for stones, beside a price that there is too little of it for.
class UIManaRecoverySelectCell : public UIRecoveryItemSelectCell {
public:
    static std::uint32_t RecoveriesLeft();  // as the server counts them

private:
    void OnShown() override;
};
