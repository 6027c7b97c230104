#include "Box.h"

#include <algorithm>

#include "BoxPart.h"
#include "ComponentType.h"
#include "Interface.h"
#include "Panel.h"
#include "ScrollView.h"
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

// With this width, or with no more than that; 0: as wide as it wants to be.
static void ArrangeWhole(SceneObject& object, float width, bool isMost) {
    const Arranging arranging;
    BoxPart whole(object);
    const float want = whole.Width().want;
    whole.SetWidth(width <= 0 ? want : isMost ? std::min(width, want) : width);
    whole.SetHeight(whole.Height().want);
}

static const Table* TableAround(const SceneObject& cell) {
    const auto* parent = cell.GetParent();
    return parent ? parent->Find<Table>() : nullptr;
}

// The tiles of a long list, which keeps to its columns, get smaller before the view cuts one off. 0: they needn't.
static float MostAsTile(const SceneObject& cell) {
    const auto* table = TableAround(cell);
    const auto* view = table && !table->considersChildren ? cell.FindAbove<ScrollView>() : nullptr;
    return view && !view->CanMoveHorizontally() ? table->CellWidth() : 0;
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
    const auto* table = TableAround(object);
    cellWidth_ = grow->x <= 0 ? MostAsTile(object) : table ? table->CellWidth() : 0;
    const Rect before = SizeOf(object);
    ArrangeWhole(object, cellWidth_, grow->x <= 0);
    const auto* parent = object.GetParent();
    if (auto* list = parent && SizeOf(object) != before ? parent->Find<Arrangement>() : nullptr)
        list->repositionNow = true;
}

void Box::ArrangeAlone(float width) {
    ArrangeWhole(GetObject(), width, false);
}

void Box::RefreshCell(float width) {
    if (repositionNow || cellWidth_ != (grow->x > 0 ? width : MostAsTile(GetObject())))
        Reposition();
}

const Upright* Upright::Of(const SceneObject& object) {
    return Display::IsUpright() ? object.Find<Upright>() : nullptr;
}

COMPONENT(Box);
COMPONENT(Upright);
