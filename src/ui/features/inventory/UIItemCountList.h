#pragma once
#include "engine/Callback.h"
#include "engine/Component.h"
#include "masterdata/ItemCountData.h"

class Grid;
class Button;
class Label;
class ScrollView;
class UIIcon;

class UIItemCountListCell : public Component {
public:
    using Action = Callback<const NorwendData::ItemCountData&>;
    Bound<Label> countLabel{"countLabel"};
    Bound<UIIcon> icon{"icon"};
    Bound<Button> button{"button"};
    NorwendData::ItemCountData ItemCountData;

    void Setup(const NorwendData::ItemCountData& itemCountData, const Action& onIconClick);
    void SetCount(std::uint32_t count);  // none of it is grey

private:
    void Tint();
    void OnIconClick() { onIconClickAction(NorwendData::ItemCountData(ItemCountData)); }
    Handler onIconClick_{"OnIconClick", this, &UIItemCountListCell::OnIconClick, Absent};
    Action onIconClickAction;
};

// Pictures of items with their numbers, in the given order. An item keeps its cell, also while it isn't listed, and
// where only the numbers change, the list stays where it was scrolled to.
class UIItemCountList : public Component {
public:
    Bound<Grid> grid{"grid"};
    Template<UIItemCountListCell> itemTemplate{"itemTemplate"};
    Bound<ScrollView> scrollView{"scrollView", Absent};

    void Setup(const std::vector<NorwendData::ItemCountData>& orderedData,
               const UIItemCountListCell::Action& onIconClick = {});

private:
    void OnHidden() override { codes_.clear(); }
    void ResetScroll();
    std::vector<std::uint64_t> codes_;  // that are listed
};
