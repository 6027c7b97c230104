#include "PopupList.h"

#include "Button.h"
#include "ComponentType.h"
#include "DefaultLook.h"
#include "Interface.h"
#include "Label.h"
#include "Panel.h"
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
    items = {};
    itemData.clear();
}

int PopupList::SelectedIndex() const {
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
    value_ = text;
    if (textLabel)
        textLabel->text = text;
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

// One button an item, below this one and above everything else of its panel.
void PopupList::Show() {
    if (IsOpen() || items->empty())
        return;
    const auto* widget = GetObject().Find<Widget>();
    const Rect rect = widget ? widget->LocalRect() : Rect{-100, -20, 200, 40};
    auto& list = GetObject().AddChild("Drop-down List");
    list_ = &list;
    Interface::onTap.Add(this, &PopupList::OnTapAnywhere);
    const auto* panel = GetObject().FindAbove<Panel>();
    list.Add<Panel>().depth = (panel ? panel->depth : 0) + 1000;
    float y = rect.y;
    for (const std::string& item : *items.operator->()) {
        auto& row = list.AddChild(item);
        row.SetLocalPosition({rect.x + rect.width / 2, y - rect.height / 2});
        y -= rect.height;
        DefaultLook::AddPlate(row, item).SetSize(static_cast<int>(rect.width), static_cast<int>(rect.height));
        row.Add<Button>().onClick.Add(this, [this, item] {
            CloseSelf();
            SetValue(item);
        });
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
