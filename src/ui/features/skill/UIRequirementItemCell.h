#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Views.h"

class Label;
class UIItemDataIcon;
class UINotificationBadgeController;

// A material that something costs, beside what the player has of it.
class UIRequirementItemCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> requiredItemIcon{"requiredItemIcon"};
    Bound<Label> ownedCountLabel{"ownedCountLabel"}, requiredCountLabel{"requiredCountLabel"};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};  // it is short, but can be had
    Setting<Color> normalTextColor{"normalTextColor", Color::White()};

    void SetUp(const NorwendData::INorwendItemData& itemInfo, std::uint32_t ownedCount, std::uint64_t requiredCount,
               bool isAcquirable);
    void UpdateOwnedCount(std::uint32_t ownedCount);

private:
    void OnClickSource();  // the plus does what the picture does
    Handler onClickSource_{"OnClickSource", this, &UIRequirementItemCell::OnClickSource, Absent};
    std::uint64_t requiredCount_ = 0;
};
