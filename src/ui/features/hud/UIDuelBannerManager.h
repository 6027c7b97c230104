#pragma once
#include "UIBannerTurns.h"

// The kinds of duels that are open now, and the tournament. Each goes as soon as it is over.
class UIDuelBannerManager : public UIBannerTurns {
public:
    void ShowOpenDuels();

private:
    void OnFrame() override;
    void RemoveClosed();
    void AddBanner(std::uint32_t code, Template<UIBannerCell>& banner, void (*open)(std::uint32_t code));

    Template<UIBannerCell> duelBanner{"duelBanner"}, duelEventBanner{"duelEventBanner"},
        duelEvent2Banner{"duelEvent2Banner"}, duelChampionBanner{"duelChampionBanner"},
        duelTornamentBanner{"duelTornamentBanner"};
    float checked_ = 0;  // seconds ago
};
