#include "Box.h"

#include "BoxPart.h"
#include "ComponentType.h"
#include "Interface.h"
#include "Panel.h"
#include "Upright.h"

// What changes meanwhile is the arrangement's own work.
struct Arranging {
    static inline bool now = false;
    const bool before = std::exchange(now, true);
    ~Arranging() { now = before; }
};

Box& Box::Outermost() {
    const auto* parent = IsWholeScreen(GetObject()) ? nullptr : GetObject().GetParent();
    auto* around = parent ? parent->Find<Box>() : nullptr;
    return around ? around->Outermost() : *this;
}

void Box::OnShown() {
    if (&Outermost() != this)
        return;
    Reposition();
    repositionNow = true;  // whoever opens it fills it after this
}

void Box::OnLateFrame() {
    if (repositionNow || (screen_ != Vector2{} && screen_ != GetObject().Get<Panel>().ViewSize()))
        Reposition();
}

void Box::ContentChanged(const SceneObject& object) {
    const auto* parent = Arranging::now ? nullptr : object.GetParent();
    if (auto* around = parent ? parent->Find<Box>() : nullptr)
        around->Outermost().repositionNow = true;
}

void Box::Refresh(const SceneObject& object) {
    if (auto* around = object.FindAbove<Box>(); around && around->Outermost().repositionNow)
        around->Outermost().Reposition();
}

static Rect SizeOf(const SceneObject& object) {
    const auto* widget = object.Find<RectWidget>();
    return widget ? widget->LocalRect() : Rect{};
}

void Box::Arrange(const std::vector<SceneObject*>& /*children*/) {
    auto& object = GetObject();
    if (&Outermost() != this) {
        Outermost().Reposition();
        return;
    }
    if (IsWholeScreen(object)) {
        const Arranging arranging;
        screen_ = object.Get<Panel>().ViewSize();
        BoxPart(object).FillScreen(screen_);
        return;
    }
    const auto* parent = object.GetParent();
    const auto* table = parent ? parent->Find<Table>() : nullptr;
    cellWidth_ = table && grow->x > 0 ? table->CellWidth() : 0;
    const Rect before = SizeOf(object);
    ArrangeAlone(cellWidth_);
    if (auto* list = parent && SizeOf(object) != before ? parent->Find<Arrangement>() : nullptr)
        list->repositionNow = true;
}

void Box::ArrangeAlone(float width) {
    const Arranging arranging;
    BoxPart whole(GetObject());
    whole.SetWidth(width > 0 ? width : whole.Width().want);
    whole.SetHeight(whole.Height().want);
}

void Box::RefreshCell(float width) {
    if (repositionNow || cellWidth_ != (grow->x > 0 ? width : 0))
        Reposition();
}

const Upright* Upright::Of(const SceneObject& object) {
    return Display::IsUpright() ? object.Find<Upright>() : nullptr;
}

COMPONENT(Box);
COMPONENT(Upright);
