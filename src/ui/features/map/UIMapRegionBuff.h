#pragma once
#include <array>

#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"
#include "ui/widgets/CellList.h"

class Label;
class UIIcon;

namespace Norwend::Zoz {
struct MapRegionBuffState;
}

// One thing that an item of the region makes better there: lit while the player has it.
class UIMapRegionBuffIcon : public NorwendBehaviour {
public:
    enum class BuffIconType { MONSTER_CATCH_UP, EXPERIENCE_UP, GOLD_UP };
    void SetUp(BuffIconType buffIconType, const Norwend::Zoz::MapRegionBuffState& state);

private:
    Bound<UIIcon> buffIcon{"buffIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> activeEffect{"activeEffect"};
    Setting<std::uint32_t> iconType{"iconType"};
    // In the order of the types.
    Setting<std::vector<std::uint32_t>> activeCodes{"activeCodes"}, inactiveCodes{"inactiveCodes"};
};

// What the region gives to who has its items. Regions without any show nothing.
class UIMapRegionBuff : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnClickWhatIsIt();
    Template<UIMapRegionBuffIcon> iconTemplate{"iconTemplate"};
    Bound<Label> captionLabel{"captionLabel"};
    Bound<SceneObject> uiGrid{"uiGrid"}, whatIsIt{"whatIsIt"};
    Handler onClickWhatIsIt_{"OnClickWhatIsIt", this, &UIMapRegionBuff::OnClickWhatIsIt, Absent};
    CellList<UIMapRegionBuffIcon> icons_;
    std::string meanings_;  // of the items
};
