#include "PopupList.h"

#include <algorithm>
#include <limits>

#include "Button.h"
#include "ComponentType.h"
#include "DefaultLook.h"
#include "Interface.h"
#include "Kit.h"
#include "Label.h"
#include "Panel.h"
#include "ScrollView.h"
#include "Sprite.h"

void PopupList::OnDefaultBuild() {
    DefaultLook::AddPlate(GetObject(), GetObject().name);
    textLabel.Set(GetObject().FindChild("Label"));
}

void PopupList::OnWake() {
    if (textLabel && !value_->empty())
        textLabel->text = value_;
}

void PopupList::AddItem(const std::string& text, std::any data) {
    std::vector<std::string> all = items;
    all.push_back(text);
    items = std::move(all);
    itemData.resize(items->size() - 1);
    itemData.push_back(std::move(data));
}

void PopupList::Clear() {
    CloseSelf();  // it would choose among others than it shows
    items = {};
    itemData.clear();
}

int PopupList::SelectedIndex() const {
    if (const auto index = static_cast<std::size_t>(chosen_);
        index < items->size() && items.Get()[index] == value_.Get())
        return chosen_;
    const auto found = std::find(items->begin(), items->end(), value_.Get());
    return found == items->end() ? -1 : static_cast<int>(found - items->begin());
}

const std::any& PopupList::Data() const {
    static const std::any nothing;
    const auto index = static_cast<std::size_t>(SelectedIndex());
    return index < itemData.size() ? itemData[index] : nothing;
}

void PopupList::SetValue(const std::string& text, bool notify) {
    if (value_ == text)
        return;
    const auto found = std::find(items->begin(), items->end(), text);
    Change(text, static_cast<int>(found - items->begin()), notify);
}

void PopupList::Select(int index, bool notify) {
    if (index != SelectedIndex() && index >= 0 && static_cast<std::size_t>(index) < items->size())
        Change(items.Get()[static_cast<std::size_t>(index)], index, notify);
}

void PopupList::Change(std::string text, int index, bool notify) {
    value_ = std::move(text);
    chosen_ = index;
    if (textLabel)
        textLabel->text = value_;
    if (!notify)
        return;
    const Delivering<PopupList> marker(*this);
    onChange();
}

void PopupList::OnClick() {
    if (IsOpen())
        CloseSelf();
    else if (IsShown())
        Show();
}

// Between which heights something at the place of this object can be seen.
static std::pair<float, float> VisibleHeights(const SceneObject& object) {
    std::pair<float, float> heights{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max()};
    const auto narrow = [&](const SceneObject& around, const Rect& region) {
        const auto height = [&](float y) { return object.ToLocal(around.ToWorld({0, y})).y; };
        heights = {std::max(heights.first, height(region.y)),
                   std::min(heights.second, height(region.y + region.height))};
    };
    for (const auto* above = &object; above; above = above->GetParent())
        if (const auto* panel = above->Find<Panel>(); panel && panel->clips)
            narrow(*above, panel->ClipRegion());
    if (const auto* root = InterfaceRoot::Above(object))
        narrow(root->GetObject(), {0, -root->Size().y / 2, 0, root->Size().y});
    return heights;
}

// Only the chosen one stands out, as among the buttons of an option.
static void Mark(Sprite& plate, bool isChosen) {
    if (const auto* quiet = isChosen ? nullptr : Kit::FindValue("quiet")) {
        Color color;
        ParseSetting(color, *quiet);
        plate.color = color;
    }
}

// One button an item, below this one or above it: wherever there is room. What is longer scrolls.
void PopupList::Show() {
    if (IsOpen())
        return;
    onOpening();
    if (items->empty())
        return;
    const auto* widget = GetObject().Find<Widget>();
    const Rect rect = widget ? widget->LocalRect() : Rect{-100, -20, 200, 40};
    const auto [lowest, highest] = VisibleHeights(GetObject());
    const float wanted = rect.height * static_cast<float>(items->size());
    const float below = rect.y - lowest, above = highest - rect.y - rect.height;
    const bool isAbove = below < wanted && below < above;
    const float height = std::min(wanted, isAbove ? above : below);
    const float top = isAbove ? rect.y + rect.height + height : rect.y, middle = rect.x + rect.width / 2;

    auto& list = GetObject().AddChild("Drop-down List");
    list_ = &list;
    Interface::onTap.Add(this, &PopupList::OnTapAnywhere);
    const auto* panel = GetObject().FindAbove<Panel>();
    list.Add<Panel>().depth = (panel ? panel->depth : 0) + 1000;
    DefaultLook::AddPart(list, "Ground", static_cast<int>(rect.width), static_cast<int>(height), 0)
        .GetObject()
        .SetLocalPosition({middle, top - height / 2});
    auto& rows = list.AddChild("Rows");
    DefaultLook::AddScrollView(rows, {rect.width, height}).clipCenter = {middle, top - height / 2};
    auto& view = rows.Get<ScrollView>();
    view.contentPivot = Pivot::Top;
    view.disableDragIfFits = true;
    float y = top;
    for (int index = 0; const std::string& item : *items.operator->()) {
        auto& row = rows.AddChild(item);
        row.SetLocalPosition({middle, y - rect.height / 2});
        y -= rect.height;
        auto& plate = DefaultLook::AddPlate(row, item);
        plate.SetSize(static_cast<int>(rect.width), static_cast<int>(rect.height));
        Mark(plate, index == SelectedIndex());
        row.Add<DragForwarder>();
        row.Add<Button>().onClick.Add(this, [this, index] {
            CloseSelf();
            Select(index);
        });
        ++index;
    }
}

void PopupList::OnTapAnywhere(SceneObject* touched) {
    if (!touched || !touched->IsBelow(GetObject()))
        CloseSelf();
}

void PopupList::CloseSelf() {
    if (auto* list = std::exchange(list_, nullptr).Get()) {
        Interface::onTap.Remove(this, &PopupList::OnTapAnywhere);
        list->SetActive(false);
        list->Destroy();
    }
}

COMPONENT(PopupList);
