#pragma once
#include "UIBannerTurns.h"

class Prefab;

// The banners of events and offers that belong to one group. A tap leads to what they tell of.
class UIBannerManager : public UIBannerTurns {
public:
    using Data = NorwendData::EventBannerTableData;
    static bool CanView(std::uint32_t groupId);  // there are any
    void Setup(UIActiveFeedList& parent, std::uint32_t groupId);
    void Open(const Data& banner);  // EventBannerWays.cpp

private:
    void AddBanner(const Data& banner, SceneObject& object);
    void OnLoaded(const Data& banner, const Shared<Prefab>& layout);

    // What the program brings itself; all others have a layout of their own.
    Template<UIBannerCell> importantInfoBannger{"importantInfoBannger"},
        hollowbardsLiveBannger{"hollowbardsLiveBannger"};
};
