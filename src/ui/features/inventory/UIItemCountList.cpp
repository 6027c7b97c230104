/*
 * Shows item counts as cells in a grid and reuses those cells from call to call. The list's Setup
 * hides every cell, then shows the one known for a code again or makes a new one, and lays out the
 * grid last. Each cell keeps its own copy of its data, and both its number and its tint follow
 * from that copy.
 */
#include "UIItemCountList.h"

#include "core/ComponentExtensions.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIItemCountListCell);
COMPONENT(UIItemCountList);

void UIItemCountListCell::Setup(const NorwendData::ItemCountData& itemCountData, const Action& onIconClick) {
    // Stored before the icon is set, because the icon's callback tints by this count, whenever it
    // runs.
    ItemCountData = itemCountData;
    const auto item = Norwend::Zoz::ItemTableHelper::GetItemData(itemCountData.code, true);
    if (item.Icon)
        icon->Set(*item.Icon, Callback<UIIconSettings&>(this, [this](UIIconSettings&) { Tint(); }));
    SetCount(itemCountData.count);
    button->SetClickable(static_cast<bool>(onIconClick));
    onIconClickAction = onIconClick;
}

void UIItemCountListCell::SetCount(std::uint32_t count) {
    ItemCountData.count = count;
    countLabel->text = AmountText(count);
    Tint();
}

void UIItemCountListCell::Tint() {
    // Without settings nothing is tinted here; the callback given in Setup does it then.
    if (auto* settings = icon->IconSettings())
        settings->SetColor(ItemCountData.count ? Color::White() : Color{0.5f, 0.5f, 0.5f, 1});
}

void UIItemCountList::Setup(const std::vector<NorwendData::ItemCountData>& orderedData,
                            const UIItemCountListCell::Action& onIconClick) {
    const auto cells = grid->GetObject().FindAllBelow<UIItemCountListCell>(true);
    for (const auto* cell : cells)
        UIUtility::SetActive(cell, false);
    // Each cell is moved to the front, so going backwards gives the right order: for A, B, C the
    // front becomes C, then B C, then A B C.
    for (auto data = orderedData.rbegin(); data != orderedData.rend(); ++data) {
        const auto known = std::find_if(cells.begin(), cells.end(),
                                        [&](const auto* cell) { return cell->ItemCountData.code == data->code; });
        auto& cell = known != cells.end() ? **known : *UIUtility::Instantiate(grid, itemTemplate);
        UIUtility::SetActive(cell, true);
        if (known != cells.end())
            cell.SetCount(data->count);
        else
            cell.Setup(*data, onIconClick);
        cell.GetObject().SetSiblingIndex(0);
    }
    grid->Reposition();
    std::vector<std::uint64_t> codes;
    for (const auto& data : orderedData)
        codes.push_back(data.code);
    // The exchange stores the new codes and returns the old ones. From 5, 7 to 7, 5 the list
    // scrolls back; with new counts alone it doesn't.
    if (std::exchange(codes_, codes) != codes && scrollView)
        ComponentExtensions::DelayNextFrame(*this, {this, &UIItemCountList::ResetScroll});
}

void UIItemCountList::ResetScroll() {
    scrollView->ResetPosition();
}
