/*
 * Measures an open window and lists in words what a player would stumble over. Problems first
 * brings labels and boxes up to date, then a Check does all its work in its constructor: it
 * gathers texts and controls as parts, cuts each to the views around it, and compares them in
 * pairs. Pictures are tested for being cut off or outside of the screen, but never become parts.
 * All rects are brought into the space of the InterfaceRoot above the window, so that they can be
 * compared with each other.
 */
#include "LayoutCheck.h"

#include "engine/Box.h"
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScreenOrder.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextLayout.h"
#include "engine/Toggle.h"

using LayoutCheck::Common;
using LayoutCheck::PrintedRect;

namespace {

// Rects may overlap or stick out by this much before it counts, in the root's units.
constexpr float kTolerance = 3;  // of rounding
// Where the shorter side of the screen has 1080. A phone in the hand is smaller than any other screen.
constexpr float kSmallestText = 13, kSmallestUpright = 21;

// Place is what remains after the views around the object have cut it; the object itself is kept
// to tell whether one part lies below another in the tree.
struct Part {
    const SceneObject* object;
    std::string name;
    Rect place;  // on the screen, in virtual pixels
};

class Check {
public:
    explicit Check(const SceneObject& window) : window_(window), root_(InterfaceRoot::Above(window)) {
        for (const SeenWidget& seen : SeenWidgets(window))
            if (const auto* label = dynamic_cast<const Label*>(seen.widget); label && label->CharacterCount() > 0)
                AddText(*label);
            else if (dynamic_cast<const Sprite*>(seen.widget) || dynamic_cast<const TextureWidget*>(seen.widget))
                CheckPicture(*seen.widget);
        // Controls follow the texts, so a text that collides with a control is named first in the
        // message.
        AddControls<Button>();
        AddControls<Toggle>();
        AddControls<InputField>();
        AddControls<Slider>();
        // With j below i each pair is compared once, and no part with itself.
        for (std::size_t i = 0; i < parts_.size(); ++i)
            for (std::size_t j = 0; j < i; ++j)
                Compare(parts_[j], parts_[i]);
    }
    std::vector<std::string> problems;

private:
    Rect OnScreen(const SceneObject& object, const Rect& rect) const {
        const auto& top = root_->GetObject();
        // Two opposite corners are enough as long as the object isn't turned against the root.
        const Vector3 from = top.ToLocal(object.ToWorld({rect.x, rect.y})),
                      to = top.ToLocal(object.ToWorld({rect.x + rect.width, rect.y + rect.height}));
        return {from.x, from.y, to.x - from.x, to.y - from.y};
    }

    void AddText(const Label& label) {
        const Rect place = OnScreen(label.GetObject(), PrintedRect(label));
        const std::string name = "'" + label.PlainText().substr(0, 40) + "'";
        // The font size as it appears in the root's units: 24 on an object at half the root's
        // scale counts as 12.
        const float size = static_cast<float>(label.GetLayout().fontSize) * label.GetObject().WorldScale().y /
                           root_->GetObject().WorldScale().y;
        if (size == 0)
            return;  // hidden so, as badges are
        // Scaled to a shorter side of 1080: size 10 on a root of 1600 x 720 counts as 15, enough
        // for a wide screen but not for an upright one. Such a text is still added below, so it
        // can be reported for overlaps as well.
        if (size * 1080 / std::min(root_->Size().x, root_->Size().y) <
            (Display::IsUpright() ? kSmallestUpright : kSmallestText))
            problems.push_back(name + " is too small to read");
        Add(label.GetObject(), name, place);
    }

    // Larger ones are what something else lies on.
    void CheckPicture(const Widget& picture) {
        constexpr float kLargest = 300;
        const Rect place = OnScreen(picture.GetObject(), picture.LocalRect());
        // Called for the problems it reports; the rect it returns isn't needed, as pictures aren't
        // compared.
        if (place.width <= kLargest && place.height <= kLargest)
            SeenPart(picture.GetObject(), "the picture " + picture.GetObject().name, place);
    }

    template <class T>
    void AddControls() {
        for (const auto* control : window_.FindAllBelow<T>()) {
            const auto& object = control->GetObject();
            const auto* box = object.template Find<HitBox>();
            const auto* widget = object.template Find<Widget>();
            // What can't be touched or seen now can't be in the way. A control without a Widget is
            // judged by its HitBox alone.
            if (!control->IsShown() || !box || !box->IsEnabled() || (widget && !widget->IsVisible()))
                continue;
            // An empty rect is reported here and then dropped by SeenPart, so it takes no part in
            // the comparisons.
            if (const Rect touched = box->LocalRect(); touched.width <= 0 || touched.height <= 0)
                problems.push_back(object.name + " can't be touched");
            const Rect place = OnScreen(object, box->LocalRect());
            if (place.width < root_->Size().x && place.height < root_->Size().y)  // else it is the ground
                Add(object, object.name, place);
        }
    }

    // A list of which all has room shows all of it.
    static bool IsCut(const Panel& panel, const Rect& place, const Rect& view) {
        // Sideways, sticking out counts unless the panel can scroll that way. In height it counts
        // where a ScrollView has content that fits: content of 400 in a view of 398 should be seen
        // whole, while content of 600 is expected to be scrolled.
        const auto* scroll = panel.GetObject().Find<ScrollView>();
        const bool isWide = place.x < view.x - kTolerance || place.x + place.width > view.x + view.width + kTolerance;
        const bool isHigh = place.y < view.y - kTolerance || place.y + place.height > view.y + view.height + kTolerance;
        return (isWide && !(scroll && scroll->CanMoveHorizontally())) ||
               (isHigh && scroll && scroll->ContentBounds().Size().y <= panel.ViewSize().y + kTolerance);
    }

    // What is left of it in the views around it; nothing where it has been scrolled away, or may lie anyhow.
    Rect SeenPart(const SceneObject& object, const std::string& name, const Rect& whole) {
        Rect place = whole;
        // Begins with the object itself, so its own tag and its own clipping panel count too.
        for (const auto* above = &object; above; above = above->GetParent()) {
            if (above->tag == "Overlaps")
                return {};
            if (const auto* panel = above->Find<Panel>(); panel && panel->clips) {
                const Rect view = OnScreen(*above, panel->ClipRegion());
                if (IsCut(*panel, place, view))
                    problems.push_back(name + " is cut off");
                // A panel further out judges only what the inner ones let through.
                place = Common(place, view);
            }
        }
        // Has to come before the test against the screen, or rows that are scrolled away would be
        // reported as outside of it.
        if (place.width <= 0 || place.height <= 0)
            return {};
        // The root's origin is in the middle of the screen: with a width of 1920, x may run from
        // -963 to 963, tolerance included.
        const Vector2 half = root_->Size() / 2;
        if (place.x < -half.x - kTolerance || place.x + place.width > half.x + kTolerance ||
            place.y < -half.y - kTolerance || place.y + place.height > half.y + kTolerance)
            problems.push_back(name + " lies outside of the screen");
        return place;
    }
    void Add(const SceneObject& object, const std::string& name, const Rect& whole) {
        // The width is test enough, since SeenPart returns either an empty rect or one with both
        // sides above zero.
        if (const Rect place = SeenPart(object, name, whole); place.width > 0)
            parts_.push_back({&object, name, place});
    }

    void Compare(const Part& a, const Part& b) {
        const Rect common = Common(a.place, b.place);
        // The overlap must exceed the tolerance in both directions, so neighbours that merely
        // touch pass. A part may lie on one that it is below in the tree, as a caption does on its
        // button.
        if (common.width > kTolerance && common.height > kTolerance && !a.object->IsBelow(*b.object) &&
            !b.object->IsBelow(*a.object))
            problems.push_back(a.name + " and " + b.name + " lie over each other");
    }

    const SceneObject& window_;
    // Used without a test for null: the window must lie below an InterfaceRoot.
    const InterfaceRoot* const root_;
    std::vector<Part> parts_;
};

}  // namespace

Rect LayoutCheck::Common(const Rect& a, const Rect& b) {
    // Rects that don't meet give a negative side, which callers have to test: 0 to 10 and 15 to 20
    // give x 15 and width -5.
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect LayoutCheck::PrintedRect(const Label& label) {
    const Rect whole = label.LocalRect();
    // The share of the free width that goes to the left of the letters. An alignment value of 1
    // gives 0, 2 gives 0.5 and 3 gives 1, so a text of 80 in a label of 200 starts at 60 with
    // value 2. Automatic takes the pivot's share instead.
    const Vector2 size = label.PrintedSize(), fraction = FractionOf(label.pivot);
    const float side = label.alignment == Label::Alignment::Automatic
                           ? fraction.x
                           : static_cast<float>(label.alignment.Get()) / 2 - 0.5f;
    return {whole.x + (whole.width - size.x) * side, whole.y + (whole.height - size.y) * (1 - fraction.y), size.x,
            size.y};
}

void LayoutCheck::Arrange(const SceneObject& top) {
    // GetLayout is called for its effect, not its result. All labels are laid out before the first
    // box is refreshed, since a box may depend on several of them.
    const auto labels = top.FindAllBelow<Label>();
    for (const auto* label : labels)
        label->GetLayout();
    for (const auto* label : labels)
        Box::Refresh(label->GetObject());
}

std::vector<std::string> LayoutCheck::Problems(const SceneObject& window) {
    // Must come first, because Check measures as soon as it is constructed.
    Arrange(window);
    return Check(window).problems;
}
