/*
 * Filters and sorts the items, places them line by line, then moves them all back by half the
 * total size where centring is asked. A request only sets a flag that OnFrame takes up, so several
 * requests before it cost one arrangement. The size goes out through m_notify, by which an item
 * that stands for another line-up takes on that one's size.
 */
#include "UILineUp.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UILineUp);
COMPONENT(UILineUpItem);

namespace {

// Which way the lines of an arrangement grow, and which way the next line lies: -1 or 1.
struct Directions {
    bool isRow;
    int x, y;
};
// In the order of UILineUp::Arrangement, whose value is the index here. Up is positive y, so
// Down_Left is {false, -1, -1}.
constexpr Directions kDirections[] = {{true, 1, -1},  {true, 1, 1},    {true, -1, -1}, {true, -1, 1},
                                      {false, 1, -1}, {false, -1, -1}, {false, 1, 1},  {false, -1, 1}};

}  // namespace

void UILineUp::RequestReposition(const Callback<UILineUp&>& onRepositionEnd) {
    // The callback stays set: later arrangements call it too, until another request replaces it.
    OnRepositionEnd = onRepositionEnd;
    m_repositionNow = true;
}

void UILineUp::OnFrame() {
    if (!m_repositionNow)
        return;
    // Cleared first, so that a request made from a callback of Reposition is kept for a later
    // frame.
    m_repositionNow = false;
    Reposition();
}

std::vector<UILineUpItem*> UILineUp::GetFindLineUpItem() const {
    return GetObject().FindAllBelow<UILineUpItem>();
}

int UILineUp::SpaceX(const std::vector<UILineUpItem*>& items) const {
    if (m_maxPerLine != 0 || !targetSprite || !autoAdjustToFit)
        return m_itemSpaceX;
    int sum = 0;
    for (const auto* item : items)
        sum += item->m_width;
    const int count = static_cast<int>(items.size()), room = targetSprite->Width();
    // Three items of width 100 with space 10 need 320; in a room of 270 the space becomes (270 -
    // 300) / 3 = -10, and each item advances by 90. The test for a sum of 0 also keeps an empty
    // list from dividing by 0.
    return sum != 0 && sum + m_itemSpaceX * (count - 1) > room ? (room - sum) / count : m_itemSpaceX;
}

void UILineUp::Reposition(bool reverse, std::vector<UILineUpItem*> items) {
    std::erase_if(items, [this](const UILineUpItem* item) {
        return item->m_targetIndex != m_itemTargetIndex || (m_hideInactive && !item->GetObject().IsActiveInHierarchy());
    });
    // Stable, so items with the same list index keep the order in which they were found.
    std::stable_sort(items.begin(), items.end(),
                     [](const auto* a, const auto* b) { return a->m_listIndex < b->m_listIndex; });
    if (reverse)
        std::reverse(items.begin(), items.end());

    const Directions way = kDirections[static_cast<std::size_t>(arrangement.Get())];
    const int spaceX = SpaceX(items);
    int along = 0, across = 0, longest = 0;  // where the next item begins, and how far the longest line has come
    int thickest = 0, inLine = 0;
    for (const auto* item : items) {
        const int width = spaceX + item->m_width, height = item->m_height + m_itemSpaceY;
        const int size = way.isRow ? width : height;
        thickest = std::max(thickest, way.isRow ? height : width);
        // In its cell an item stands in the middle along the line; across it only where that is centred.
        const int x = way.isRow ? way.x * (along + (item->m_isBasePointCenter ? 0 : width >> 1))
                                : way.x * (across + (m_centeringX ? width >> 1 : 0));
        const int y = way.isRow ? way.y * (across + (m_centeringY ? height >> 1 : 0))
                                : way.y * (along + (item->m_isBasePointCenter ? 0 : height >> 1));
        auto& object = item->GetObject();
        object.SetLocalPosition({static_cast<float>(x), static_cast<float>(y), object.LocalPosition().z});
        along += size;
        // With m_maxPerLine 0 the count never matches, and only the last item ends the line.
        if (++inLine != m_maxPerLine && item != items.back())
            continue;
        across += thickest;
        longest = std::max(longest, along);
        along = thickest = inLine = 0;
    }
    totalWidth_ = static_cast<float>(way.isRow ? longest : across);
    totalHeight_ = static_cast<float>(way.isRow ? across : longest);

    // The space is part of each cell, the last one too. Two items of width 50 with space 10,
    // growing right, stand at 30 and 90 in a total of 120; centred they stand at -30 and 30.
    const Vector3 offset{m_centeringX ? totalWidth_ / 2 * static_cast<float>(way.x) : 0,
                         m_centeringY ? totalHeight_ / 2 * static_cast<float>(way.y) : 0, 0};
    for (const auto* item : items)
        item->GetObject().SetLocalPosition(item->GetObject().LocalPosition() - offset);
    m_notify.Raise(static_cast<int>(totalWidth_), static_cast<int>(totalHeight_));
    OnRepositionEnd(*this);
}

void UILineUp::Centering(Vector3 center) {
    // Uses the totals of the last arrangement, so one must have run. They are scaled because the
    // position is in the parent's space.
    const Vector3 scale = GetObject().LocalScale();
    GetObject().SetLocalPosition(center - Vector3{totalWidth_ * scale.x / 2, totalHeight_ * scale.y / 2, 0});
}

void UILineUpItem::SetUp(int w, int h, int list_index, int target_index) {
    m_width = w;
    m_height = h;
    m_listIndex = list_index;
    m_targetIndex = target_index;
}

void UILineUpItem::SetDepth(float depth) {
    const Vector3 place = GetObject().LocalPosition();
    // Reposition keeps z, so the depth outlasts an arrangement.
    GetObject().SetLocalPosition({place.x, place.y, -depth});
}

void UILineUpItem::_UILineUp_NotifySizeChange(int width, int height) {
    // The outer line-up isn't rearranged by this; it reads the new size when it next arranges.
    m_width = width;
    m_height = height;
}

void UILineUpItem::OnWake() {
    if (m_zodoLineUp)
        m_zodoLineUp->m_notify.Add(this, &UILineUpItem::UILineUp_NotifySizeChange);
}
