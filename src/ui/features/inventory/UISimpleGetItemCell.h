/*
 * Declares a cell that its owner fills through Setup and hears from through onClickCell, though
 * not before IsEnableClick is set.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"

class HitBox;
class Label;
class Sprite;
class UIItemDataIcon;

// An item that the player gets, with how many.
class UISimpleGetItemCell : public NorwendBehaviour {
public:
    Bound<HitBox> selectCollider{"selectCollider", Absent};
    Bound<Sprite> filter{"filter", Absent};  // over what no table knows
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> nameLabel{"nameLabel", Absent};
    Callback<UISimpleGetItemCell&> onClickCell;
    bool IsEnableClick = false;
    // Tests as false if the code has no data; ItemCount holds the given amount even then.
    NorwendData::INorwendItemData ItemData;
    int ItemCount = 0;

    void Setup(std::uint64_t itemCode, std::uint32_t itemCount);

private:
    void OnClickCell();
    Handler onClick_{"OnClickCell", this, &UISimpleGetItemCell::OnClickCell, Absent};
};
