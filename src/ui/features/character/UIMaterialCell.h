#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/AmountText.h"
#include "masterdata/Views.h"

class Label;
class UIItemDataIcon;
class UINotificationBadgeController;

// A material that a character's growth or its equipment takes: how many are needed, and how many the player has.
class UIMaterialCell : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    using Count = std::optional<std::uint32_t>;  // none: its label is hidden
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> requiredMaterialCountLabel{"requiredMaterialCountLabel"},
        ownedMaterialCountLabel{"ownedMaterialCountLabel"};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};  // it is short, but can be had
    Setting<Color> normalTextColor{"normalTextColor", Color::Black()};

    void Setup(const Item& itemInfo, Count requiredCount, Count ownedCount, bool isAcquirable);
    void SetUpEvolutionCostCell(const Item& itemInfo, std::uint32_t requiredCount, std::uint32_t ownedCount,
                                bool isAcquirable);
    void SetUpEquipmentBoardCostCell(const Item& itemInfo, std::uint32_t requiredCount, std::uint32_t ownedCount,
                                     int depth);
    void SetUpEquipmentBoardRequiredMaterialItem(const Item& itemInfo, std::uint32_t requiredCount, int depth);
    void SetUpEquipmentBoardOwnerdItem(const Item& itemInfo, std::uint32_t ownedCount, int depth);
    void SetDepth(int depth);

protected:
    virtual std::string RequiredText(std::uint32_t count) const { return AmountText(count); }
    virtual bool IsUnique(std::uint64_t itemCode) const;  // there is no place to get more of it

private:
    void OnClickSource();  // the plus does what the picture does
    Handler onClickSource_{"OnClickSource", this, &UIMaterialCell::OnClickSource, Absent};
};
