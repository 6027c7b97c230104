#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"

class HitBox;
class Sprite;
class UIItemDataIcon;

// Something that was drawn.
class UILotteryResultItemCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, std::uint32_t count, bool showRarity, bool hasExtraBonus);
    // The icon of so many of a thing, on the ground of its kind.
    static void ShowItem(UIItemDataIcon& icon, const NorwendData::INorwendItemData& item, std::uint32_t count);

    bool IsEnableClick = false;
    NorwendData::INorwendItemData ItemData;
    Callback<std::uint64_t> OnTapCell;  // its code

private:
    void OnClickCell();
    Handler onClickCell_{"OnClickCell", this, &UILotteryResultItemCell::OnClickCell, Absent};

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<HitBox> tapArea{"tapArea", Absent};
    Bound<Sprite> filter{"filter", Absent};  // over what no table knows
    Bound<SceneObject> extraBonusRoot{"extraBonusRoot", Absent};
    std::uint64_t itemCode_ = 0;
};
