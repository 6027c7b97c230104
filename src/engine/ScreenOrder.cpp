#include "ScreenOrder.h"

#include <algorithm>
#include <limits>

#include "Effects.h"
#include "Panel.h"

namespace {

struct Place {
    int layer, panelDepth, panelNumber, widgetDepth;
    auto operator<=>(const Place&) const = default;
};

// Every point of the screen would lie in the middle of it.
bool IsSquashed(const SceneObject& object) {
    const Vector3 scale = object.LocalScale();
    return scale.x == 0 || scale.y == 0;
}

// Walks through a tree once and collects its widgets or hit boxes with their places.
template <class T>
class Search {
public:
    struct Found {
        Place place;
        T* component;
        Panel* panel;
        float alpha;
    };

    explicit Search(const SceneObject& top) {
        Visit(top, {}, 1);
        std::stable_sort(found_.begin(), found_.end(),
                         [](const Found& a, const Found& b) { return a.place < b.place; });
    }
    const std::vector<Found>& Result() const { return found_; }

private:
    static constexpr float kInvisible = 0.001f;

    struct Layer {  // of the panel that draws
        Panel* panel = nullptr;
        int number = 0, depth = 0;
    };

    void Visit(const SceneObject& object, Layer layer, float alpha) {
        if (!object.IsActive() || IsSquashed(object))
            return;
        if (auto* panel = object.Find<Panel>()) {
            if (!panel->IsEnabled())
                return;  // nothing draws what is below it
            layer = {panel, ++panels_,
                     panel->staysAboveParent ? std::max<int>(panel->depth, layer.depth) : panel->depth};
            alpha *= panel->alpha;
        }
        auto* widget = object.Find<Widget>();
        if (widget)
            alpha *= widget->Alpha();
        if (alpha < kInvisible)
            return;
        T* component = object.Find<T>();
        if (component && component->IsEnabled())
            found_.push_back(
                {{object.layer, layer.depth, layer.number, DepthOf(object, widget)}, component, layer.panel, alpha});
        for (auto* child : object.Children())
            Visit(*child, layer, alpha);
    }

    // A hit box without a widget of its own lies as high as what is seen below it; that of a whole panel lies behind
    // everything in it.
    static int DepthOf(const SceneObject& object, const Widget* widget) {
        if (widget)
            return widget->depth;
        if (object.Find<Panel>())
            return std::numeric_limits<int>::min();
        int depth = 0;
        for (const auto* below : object.FindAllBelow<Widget>())
            depth = std::max<int>(depth, below->depth);
        return depth;
    }

    std::vector<Found> found_;
    int panels_ = 0;
};

}  // namespace

std::vector<SeenWidget> SeenWidgets(const SceneObject& top) {
    std::vector<SeenWidget> seen;
    const Search<Widget> search(top);
    for (const auto& found : search.Result())
        seen.push_back({found.component, found.panel, found.alpha});
    return seen;
}

std::vector<Panel*> SeenPanels(const SceneObject& top) {
    std::vector<Panel*> seen;
    const Search<Panel> search(top);
    for (const auto& found : search.Result())
        seen.insert(seen.begin(), found.component);
    return seen;
}

// A panel that shows nothing of its own counts as a part of the one above. Without any the effect lies over everything.
static std::size_t WidgetsBelow(const Panel* panel, const std::vector<SeenWidget>& widgets) {
    while (panel) {
        const auto last = std::find_if(widgets.rbegin(), widgets.rend(),
                                       [panel](const SeenWidget& seen) { return seen.panel == panel; });
        if (last != widgets.rend())
            return static_cast<std::size_t>(widgets.rend() - last);
        const auto* parent = panel->GetObject().GetParent();
        panel = parent ? parent->FindAbove<Panel>() : nullptr;
    }
    return widgets.size();
}

std::vector<EffectOnScreen> EffectsAmong(const std::vector<SeenWidget>& widgets) {
    std::vector<EffectOnScreen> seen;
    for (const SeenEffect* effect : SeenEffect::AllShown()) {
        if (!effect->IsSeen() || !effect->Interface())
            continue;
        const auto* panel = effect->GetObject().FindAbove<Panel>();
        if (!panel || panel->IsEnabled())
            seen.push_back({effect, panel, panel ? panel->FinalAlpha() : 1, WidgetsBelow(panel, widgets)});
    }
    std::stable_sort(seen.begin(), seen.end(),
                     [](const auto& a, const auto& b) { return a.widgetsBelow < b.widgetsBelow; });
    return seen;
}

std::vector<HitBox*> HitBoxesAt(const SceneObject& top, Vector3 worldPosition) {
    std::vector<HitBox*> result;
    const Search<HitBox> search(top);
    const auto& boxes = search.Result();
    for (auto found = boxes.rbegin(); found != boxes.rend(); ++found) {
        const auto point = Vector2(found->component->GetObject().ToLocal(worldPosition));
        if (found->component->LocalRect().Contains(point) && (!found->panel || found->panel->Covers(worldPosition)))
            result.push_back(found->component);
    }
    return result;
}

HitBox* HitBoxAt(const SceneObject& top, Vector3 worldPosition) {
    const auto boxes = HitBoxesAt(top, worldPosition);
    return boxes.empty() ? nullptr : boxes[0];
}
