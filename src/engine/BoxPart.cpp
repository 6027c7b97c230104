#include "BoxPart.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Box.h"
#include "Button.h"
#include "InputField.h"
#include "Interface.h"
#include "Label.h"
#include "Panel.h"
#include "PopupList.h"
#include "ScrollView.h"
#include "Slider.h"
#include "Spring.h"
#include "TextLayout.h"
#include "Toggle.h"
#include "Tween.h"
#include "Upright.h"
#include "WidgetBounds.h"

static float On(Vector2 v, int axis) {
    return axis == 0 ? v.x : v.y;
}

bool IsWholeScreen(const SceneObject& object) {
    const auto* panel = object.Find<Panel>();
    const auto* box = object.Find<Box>();
    return panel && !panel->clips && !(box && box->grow != Vector2{});
}

// A window in a window, or a ground that is larger than any screen: it stays where it is.
static bool CoversScreen(const SceneObject& object) {
    constexpr int kLarger = 4000;
    const auto* widget = object.Find<Widget>();
    return IsWholeScreen(object) || (widget && !object.Find<Box>() && widget->Width() > kLarger);
}

// A list whose cells are as wide as the view that scrolls it, however wide that is.
static bool FillsView(const Table& list) {
    const auto* parent = list.GetObject().GetParent();
    const auto* view = parent ? parent->Find<ScrollView>() : nullptr;
    const auto cells = list.ChildList();
    return view && !view->CanMoveHorizontally() && list.columns > 0 &&
           cells.size() >= static_cast<std::size_t>(list.columns) &&
           std::all_of(cells.begin(), cells.end(), [](const SceneObject* cell) {
               const auto* box = cell->Find<Box>();
               return box && box->grow->x > 0;
           });
}

// What swells or shrinks just now moves nothing beside it.
static Vector3 ScaleForRoom(const SceneObject& object) {
    const auto* tween = object.Find<TweenScale>();
    if (!tween || !tween->IsPlaying())
        return object.LocalScale();
    const Vector3 &from = tween->from, &to = tween->to;
    return from.x * from.y > to.x * to.y ? from : to;
}

// ---- What it wants

BoxPart::BoxPart(SceneObject& object)
    : object_(object),
      box_(object.Find<Box>()),
      upright_(box_ ? Upright::Of(object) : nullptr),
      label_(object.Find<Label>()),
      widget_(object.Find<RectWidget>()) {
    const Vector3 scale = ScaleForRoom(object);  // 0: it pops up, and gets its room all the same
    const float shrunk = box_ ? box_->shrunk_.Get() : 1;
    scale_ = {scale.x == 0 ? 1 : scale.x / shrunk, scale.y == 0 ? 1 : scale.y / shrunk};
    if (box_) {
        if (const auto* view = object.Find<ScrollView>()) {
            scrolls_[0] = view->CanMoveHorizontally();
            scrolls_[1] = view->CanMoveVertically();
        }
        for (auto* child : box_->ChildList())
            if (BoxPart part(*child); !CoversScreen(*child) && part.TakesRoom())
                parts_.push_back(std::move(part));
        columns_ = MostColumns();
        fields_[0] = FieldsOf(0);
    }
    lengths_[0] = Around(MeasureOwn(), 0);
    if (box_ && box_->folds > 0)
        lengths_[0].least = FoldInto(0).least;
    least_ = lengths_[0].least;
    folded_ = LeastFolded();
}

// What shows nothing leaves no gap, unless its layout keeps the room.
bool BoxPart::TakesRoom() const {
    if (box_ && !widget_ && parts_.empty() && !object_.Children().empty())
        return false;  // all in it is hidden
    if (const auto* content = box_ ? object_.FindChild("Content") : nullptr; content && !content->IsActive())
        return false;  // who hides a scroll view hides what is in the part
    return Width().want > 0 || natural_.y > 0 || Grow(0) > 0 || Grow(1) > 0 || object_.Find<Arrangement>();
}

float BoxPart::Grow(int axis) const {
    return box_ ? On(box_->grow, axis) : filling_ && axis == 0 ? 1 : 0;
}

// A text may get a little smaller before anything else has to. One of several lines wants none that are too long.
BoxPart::Length BoxPart::MeasureOwn() {
    constexpr float kLongestLine = 600, kShortestLine = 200, kSmallestText = 0.7f;
    const auto* around = label_ ? object_.GetParent() : nullptr;
    if (const auto* field = around ? around->Find<InputField>() : nullptr; field && field->label.Get() == label_) {
        // Whatever the player writes takes no room of its own: nothing moves away from under his finger.
        natural_ = LayOutText({.text = field->defaultText, .fontSize = label_->fontSize}).size;
        natural_.y = label_->text->empty() ? 0 : std::max(natural_.y, static_cast<float>(label_->fontSize));
        const float width = std::min(std::ceil(natural_.x), kLongestLine);
        return {width * kSmallestText, width};
    }
    if (label_ && !label_->text->empty()) {
        natural_ = label_->SizeWithin(0);
        const float width = std::ceil(natural_.x);
        if (label_->overflow == Label::Overflow::ResizeFreely)
            return {width, width};
        const bool wraps = label_->overflow == Label::Overflow::ResizeHeight;
        return {std::min(width * kSmallestText, kShortestLine), wraps ? std::min(width, kLongestLine) : width};
    }
    if (box_)
        return scrolls_[0] ? Length{} : Sum(fields_[0]);
    if (label_)
        return {};
    const auto* parent = object_.GetParent();
    if (parent && parent->Find<ScrollView>() && parent->Children().size() == 1 && object_.Find<Arrangement>())
        return {};  // a list, however long, begins at the start of its view
    if (auto* list = object_.Find<Arrangement>(); list && list->repositionNow)
        list->Reposition();  // a new cell doesn't stand in its place yet
    if (widget_) {
        natural_ = {widget_->LocalRect().width, widget_->LocalRect().height};
    } else if (const Bounds bounds = WidgetBounds(object_, object_); !IsEmpty(bounds)) {
        natural_ = Vector2(bounds.Size());
        naturalMiddle_ = Vector2(bounds.center);
    }
    if (const auto* list = object_.Find<Table>(); list && FillsView(*list)) {
        filling_ = list;
        return {};
    }
    return {natural_.x, natural_.x};
}

// On a phone in the hand a thumb finds what is pressed, where there is room. What is smaller than a button lies on
// something else, and stays so.
static float SizeForThumb(const SceneObject& object, float least) {
    constexpr float kSmallestButton = 45, kThumb = 80;  // 6 millimetres
    if (!Display::IsUpright() || least < kSmallestButton || least >= kThumb)
        return 0;
    const bool isPressed = object.Find<Button>() || object.Find<Toggle>() || object.Find<PopupList>() ||
                           object.Find<InputField>() || object.Find<Slider>();
    return isPressed ? kThumb : 0;
}

// As the parent sees it.
BoxPart::Length BoxPart::Around(Length content, int axis) const {
    if (box_) {
        const float margin = 2 * On(Margin(), axis),
                    least = On(upright_ && upright_->least->x >= 0 ? upright_->least : box_->least, axis);
        content.least = std::max(content.least + margin, least);
        const float size = On(upright_ && upright_->size->x >= 0 ? upright_->size : box_->size, axis);
        const float most = upright_ ? On(upright_->most, axis) : 0;
        const float wanted = std::max(content.want + margin, SizeForThumb(object_, content.least));
        content.want = std::max({most > 0 ? std::min(wanted, most) : wanted, size, content.least});
    }
    const float scale = On(scale_, axis) * (axis == 0 ? 1 : shrink_);
    return {content.least * scale, content.want * scale};
}

// ---- Columns and rows

Vector2 BoxPart::Margin() const {
    return !box_ ? Vector2{} : upright_ && upright_->margin->x >= 0 ? upright_->margin : box_->margin;
}
Vector2 BoxPart::Align() const {
    return FractionOf(upright_ && upright_->pivot != Pivot::Center ? upright_->pivot : box_->pivot);
}

std::size_t BoxPart::MostColumns() const {
    const int columns = upright_ && upright_->columns > 0 ? upright_->columns : box_->columns;
    return columns > 0 ? static_cast<std::size_t>(columns) : std::max<std::size_t>(parts_.size(), 1);
}

// As many rows as it takes, all alike.
BoxPart::Length BoxPart::FoldInto(float width) {
    columns_ = MostColumns();
    for (std::size_t rows = (parts_.size() + columns_ - 1) / columns_ + 1;; ++rows) {
        fields_[0] = FieldsOf(0);
        const Length needed = Around(Sum(fields_[0]), 0);
        if (columns_ == 1 || needed.want * box_->folds <= width)
            return needed;
        columns_ = std::max<std::size_t>((parts_.size() + rows - 1) / rows, 1);
    }
}

// Nobody has said how many it has in a row.
bool BoxPart::MayFold() const {
    const bool isTold = box_->columns > 0 || (upright_ && upright_->columns > 0);
    return !box_->layers && !scrolls_[0] && (!isTold || box_->folds > 0);
}

float BoxPart::LeastFolded() const {
    if (!box_ || scrolls_[0])
        return lengths_[0].least;
    std::vector<float> fields(1);
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        const std::size_t field = MayFold() ? 0 : FieldOf(i, 0);
        fields.resize(std::max(fields.size(), field + 1));
        fields[field] = std::max(fields[field], parts_[i].folded_);
    }
    const float sum = std::accumulate(fields.begin(), fields.end(), box_->gap * static_cast<float>(fields.size() - 1));
    return std::min(Around({sum, sum}, 0).least, lengths_[0].least);
}

// Before all of it gets too small to read, rows fold that nobody has asked to, from the outermost one inwards. Returns
// the least that it needs.
float BoxPart::FoldToRead(float width) {
    constexpr float kReadable = 0.85f;
    const bool isTight = width < least_ * kReadable;
    for (BoxPart& part : parts_)
        part.lengths_[0].least = isTight ? part.folded_ : part.least_;
    if (box_->folds > 0)
        return FoldInto(width).least;
    columns_ = MostColumns();
    for (std::size_t rows = 2;; ++rows) {
        fields_[0] = FieldsOf(0);
        const float least = scrolls_[0] ? lengths_[0].least : Around(Sum(fields_[0]), 0).least;
        if (!isTight || !MayFold() || columns_ == 1 || least * kReadable <= width)
            return least;
        columns_ = std::max<std::size_t>((parts_.size() + rows - 1) / rows, 1);
    }
}

std::size_t BoxPart::FieldOf(std::size_t index, int axis) const {
    if (box_->layers)
        return 0;
    return axis == 0 ? index % columns_ : index / columns_;
}

BoxPart::Fields BoxPart::FieldsOf(int axis) const {
    Fields fields;
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        fields.resize(std::max(fields.size(), FieldOf(i, axis) + 1));
        Field& field = fields[FieldOf(i, axis)];
        field.least = std::max(field.least, parts_[i].lengths_[axis].least);
        field.want = std::max(field.want, parts_[i].lengths_[axis].want);
        field.grow = std::max(field.grow, parts_[i].Grow(axis));
    }
    return fields;
}

BoxPart::Length BoxPart::Sum(const Fields& fields) const {
    const float gaps = fields.empty() ? 0 : box_->gap * static_cast<float>(fields.size() - 1);
    Length sum{gaps, gaps};
    for (const Field& field : fields) {
        sum.least += field.least;
        sum.want += field.want;
    }
    return sum;
}

// Where it is short, all give alike, down to their least; what is left over goes to those that grow. Returns where the
// first one starts.
float BoxPart::ShareRoom(int axis) {
    Fields& fields = fields_[axis];
    const Length sum = Sum(fields);
    const float seen = On(Inner(), axis), room = scrolls_[axis] ? std::max(seen, sum.want) : seen;
    const float given = sum.want > sum.least ? Maths::Clamp01((room - sum.least) / (sum.want - sum.least)) : 1;
    const float left = std::max(0.0f, room - sum.want),
                squeeze = sum.least > room ? std::max(room, 0.0f) / sum.least : 1;
    float grow = 0, start = 0;
    for (const Field& field : fields)
        grow += field.grow;
    for (Field& field : fields) {
        field.size = Maths::Lerp(field.least, field.want, given) * squeeze;
        if (grow > 0)
            field.size += std::floor(left * field.grow / grow);
        field.start = start;
        start += field.size + box_->gap;
    }
    const float free = grow > 0 ? 0 : left;
    return free * On(Align(), axis) - seen / 2;
}

float BoxPart::SizeIn(int axis, const Field& field) const {
    return Grow(axis) > 0 ? field.size : std::min(field.size, lengths_[axis].want);
}

// ---- Its size

Vector2 BoxPart::Inner() const {
    return size_ / shrink_ - Margin() * 2;
}

static constexpr float kRounding = 1, kSmallest = 0.1f;

void BoxPart::SetWidth(float width) {
    size_.x = width / scale_.x;
    const float least = box_ ? FoldToRead(width) : Width().least;
    shrink_ = box_ && width < least - kRounding ? std::max(width / least, kSmallest) : 1;
    if (filling_)
        naturalMiddle_.x = size_.x * (0.5f - FractionOf(filling_->pivot).x);
    MeasureHeight();
}

void BoxPart::MeasureHeight() {
    float height = std::ceil(natural_.y);
    if (label_ && label_->overflow == Label::Overflow::ResizeHeight)
        height = std::ceil(label_->SizeWithin(Inner().x).y);
    Length content{height, height};
    if (box_) {
        ShareRoom(0);
        for (std::size_t i = 0; i < parts_.size(); ++i)
            parts_[i].SetWidth(parts_[i].SizeIn(0, fields_[0][FieldOf(i, 0)]));
        fields_[1] = FieldsOf(1);
        const Length sum = Sum(fields_[1]);  // a view does with less than what it would like to show
        content = {std::max(height, scrolls_[1] ? 0 : sum.least), std::max(height, sum.want)};
    }
    lengths_[1] = Around(content, 1);
}

void BoxPart::SetHeight(float height) {
    if (box_ && height < Height().least - kRounding) {  // the whole gets smaller, and so wider inside
        shrink_ *= std::max(height / Height().least, kSmallest);
        MeasureHeight();
    }
    size_.y = height / scale_.y;
    Resize();
    if (box_)
        PlaceParts();
    if (auto* bar = object_.Find<ProgressBar>())
        bar->ShowValue();
}

void BoxPart::FillScreen(Vector2 screenSize) {
    size_ = screenSize;
    MeasureHeight();
    PlaceParts();
}

void BoxPart::SetScale(SceneObject& object, Vector3 scale) {
    object.SetLocalScale(scale);
    if (auto* box = object.Find<Box>())
        box->shrunk_ = 1;
}

// Texts and boxes take the size that they get, everything else keeps its own.
void BoxPart::Resize() {
    if (box_ && shrink_ != box_->shrunk_) {
        const float change = shrink_ / box_->shrunk_;
        object_.SetLocalScale(Scale(object_.LocalScale(), {change, change, 1}));
        box_->shrunk_ = shrink_;
    }
    if (!widget_ || !(box_ || label_))
        return;
    const Vector2 size = label_ ? Inner() : size_ / shrink_, corner = Middle() - size / 2;
    const Rect before = widget_->LocalRect();
    widget_->SetLocalRect({corner.x, corner.y, size.x, size.y});
    if (before.width != widget_->LocalRect().width)
        for (auto* child : object_.Children())
            if (auto* list = child->Find<Arrangement>(); list && !child->Find<Box>())
                list->repositionNow = true;  // its cells may be wider now
}

// ---- Its place

void BoxPart::PlaceParts() {
    const Vector2 align = Align(), start{ShareRoom(0), ShareRoom(1)};
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        BoxPart& part = parts_[i];
        const Field &column = fields_[0][FieldOf(i, 0)], &row = fields_[1][FieldOf(i, 1)];
        const float width = part.SizeIn(0, column), height = part.SizeIn(1, row);
        part.SetHeight(height);
        part.MoveTo({start.x + column.start + (column.size - width) * align.x + width / 2 + LastRowMoves(i),
                     -(start.y + row.start + (row.size - height) * align.y + height / 2)});
    }
    if (auto* view = scrolls_[1] ? object_.Find<ScrollView>() : nullptr)
        view->KeepInView();
}

// The few buttons or tabs that are left for the last row stand in its middle, or wherever its layout wants them.
float BoxPart::LastRowMoves(std::size_t index) const {
    const Fields& columns = fields_[0];
    const std::size_t left = parts_.size() % columns_;
    const bool isTold = MostColumns() < parts_.size();
    if (box_->folds <= 0 || isTold || !left || left >= columns.size() || index < parts_.size() - left)
        return 0;
    const Field &last = columns.back(), &lastFilled = columns[left - 1];
    return (last.start + last.size - lastFilled.start - lastFilled.size) * Align().x;
}

Vector2 BoxPart::Middle() const {
    if (!widget_)
        return naturalMiddle_;
    const Rect rect = widget_->LocalRect();
    return {rect.x + rect.width / 2, rect.y + rect.height / 2};
}

// What scrolls by itself just now arrives in its new place.
void BoxPart::MoveTo(Vector2 middle) {
    const Vector2 offset = Middle();
    const Vector3 before = object_.LocalPosition();
    object_.SetLocalPosition(
        {middle.x - offset.x * scale_.x * shrink_, middle.y - offset.y * scale_.y * shrink_, before.z});
    if (auto* spring = object_.Find<SpringPanel>())
        spring->target = spring->target + object_.LocalPosition() - before;
}
