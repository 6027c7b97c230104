/*
 * Declares the rows for missing items and the window that offers to cover them with stones. The
 * caller hands over the shortages and a callback through SetUp. Each row works out its own cost,
 * and the window keeps the sum for the check on confirming.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// Something of which the player has too little.
struct ShortageItemData {
    NorwendData::INorwendItemData NorwendItemData;
    // How many are missing, not how many are needed.
    std::uint32_t ShortageCount = 0;
};

// What is missing of a thing, and what that costs in stones.
class UIShortageItem : public NorwendBehaviour {
public:
    // Set by SetUp, and read by the window right after it to build the sum.
    std::uint32_t StoneCost = 0;
    void SetUp(const ShortageItemData& shortage);

private:
    Bound<Label> shortageCountLabel{"shortageCountLabel"}, stoneCostLabel{"stoneCostLabel"};
    Bound<UIItemDataIcon> icon{"icon"};
};

// Pays with stones what a facility's build-up lacks.
class UIEvolveUseStoneWindow : public WindowBase {
public:
    // Crystals come apart from the items, as a bare count; 0 means that none are missing.
    void SetUp(std::vector<ShortageItemData> shortageItemDataList, std::uint32_t shortageCrystalCount,
               const Callback<>& playEvolution);

private:
    void OnClickConfirm();
    void OnConfirmed();
    void OnClickPossessionStone();
    void OnClickClose() { Close(); }

    Template<UIShortageItem> shortageItemTemplate{"shortageItemTemplate"};
    Bound<SceneObject> shortageItemGrid{"shortageItemGrid"};
    Bound<Label> needStoneCountLabel{"needStoneCountLabel"}, possessionStoneCountLabel{"possessionStoneCountLabel"},
        classificationLabel{"classificationLabel"};
    using Me = UIEvolveUseStoneWindow;
    Handler onConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent},
        onStones_{"OnClickPossessionStone", this, &Me::OnClickPossessionStone, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {GameMenuPart::CloseCurrencyMenuDisplayStatus}};

    CellList<UIShortageItem> items_;
    // The sum of StoneCost over the rows shown. OnClickConfirm checks against it, so it has to
    // match the list.
    std::uint32_t cost_ = 0;
    Callback<> PlayEvolution;
};
