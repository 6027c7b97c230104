#pragma once
#include "NorwendBehaviour.h"
#include "engine/DateTime.h"

// Decorations that come in variants for the seasons, side by side in one layout.

namespace Norwend {

// One variant: shown while its season lasts, by the device's local time. "None" stands for the rest of the year.
class LocalSeason : public NorwendBehaviour {
public:
    static constexpr const char* NoneSeasonName = "None";
    Setting<std::string> SeasonName{"SeasonName", NoneSeasonName};

    bool IsFallbackObject() const { return SeasonName.Get() == NoneSeasonName; }
    bool InSeason(DateTime now) const;
    void OnWake() override;
};

// The parent of the variants: shows the one for the rest of the year when none of them has a season now.
class LocalSeasonGroup : public NorwendBehaviour {
public:
    BoundList<LocalSeason> LocalSeasonObjects{"LocalSeasonObjects", 0};  // all below, unless the layout names them

    void OnFirstFrame() override;
};

}  // namespace Norwend
