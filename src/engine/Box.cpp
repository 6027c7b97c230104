#include "Box.h"

#include <algorithm>

#include "ComponentType.h"
#include "Label.h"
#include "Panel.h"
#include "Slider.h"

// ---- When it is arranged

Box& Box::Outermost() {
    const auto* parent = GetObject().GetParent();
    auto* around = parent ? parent->Find<Box>() : nullptr;
    return around ? around->Outermost() : *this;
}

void Box::OnShown() {
    if (&Outermost() == this)
        Reposition();
    Outermost().repositionNow = true;  // whoever opens it fills it after this
}

void Box::ContentChanged(const SceneObject& object) {
    const auto* parent = object.GetParent();
    if (auto* around = parent ? parent->Find<Box>() : nullptr)
        around->Outermost().repositionNow = true;
}

void Box::Refresh(const SceneObject& object) {
    if (auto* around = object.FindAbove<Box>(); around && around->Outermost().repositionNow)
        around->Outermost().Reposition();
}

void Box::Arrange(const Children& /*children*/) {
    auto& object = GetObject();
    if (&Outermost() != this) {
        Outermost().Reposition();
    } else if (const auto* panel = object.Find<Panel>()) {
        Fill(panel->ViewSize());
    } else {
        const auto* table = object.GetParent() ? object.GetParent()->Find<Table>() : nullptr;
        const float cell = table && grow->x > 0 ? table->CellWidth() : 0;
        const float width = cell > 0 ? cell : WidthOf(object);
        Put(object, Vector2(object.LocalPosition()), {width, HeightOf(object, width)});
    }
}

// ---- What the content wants

// A box whose children are all hidden takes no room.
static bool TakesRoom(const SceneObject* object) {
    const auto& children = object->Children();
    return object->IsActive() &&
           (children.empty() || !object->Find<Box>() || std::any_of(children.begin(), children.end(), &TakesRoom));
}

static std::vector<SceneObject*> Seen(const Box& box) {
    auto children = box.ChildList();
    std::erase_if(children, [](const auto* child) { return !TakesRoom(child); });
    return children;
}

// What pops up begins with no size at all, and gets its room all the same.
static Vector2 ScaleOf(const SceneObject& object) {
    const Vector3 scale = object.LocalScale();
    return {scale.x == 0 ? 1 : scale.x, scale.y == 0 ? 1 : scale.y};
}

// Without what a box in it wants.
static Vector2 OwnSize(const SceneObject& object, float width) {
    if (const auto* label = object.Find<Label>())
        return label->SizeWithin(width);
    const auto* widget = object.Find<Box>() ? nullptr : object.Find<RectWidget>();
    return widget ? Vector2{widget->LocalRect().width, widget->LocalRect().height} : Vector2{};
}

float Box::WidthOf(const SceneObject& object) {
    float width = OwnSize(object, 0).x;
    if (const auto* box = object.Find<Box>())
        width = std::max({width, box->least->x, box->LengthOf(box->Measure(Seen(*box))) + 2 * box->margin->x});
    return width * ScaleOf(object).x;
}

float Box::HeightOf(const SceneObject& object, float width) {
    const float inner = width / ScaleOf(object).x;
    float height = OwnSize(object, inner).y;
    if (const auto* box = object.Find<Box>()) {
        const Children children = Seen(*box);
        const Fields columns = box->Shared(box->Measure(children), inner - 2 * box->margin->x);
        height =
            std::max({height, box->least->y, box->LengthOf(box->Measure(children, &columns)) + 2 * box->margin->y});
    }
    return height * ScaleOf(object).y;
}

// ---- Columns and rows

std::size_t Box::ColumnOf(std::size_t index) const {
    return layers ? 0 : columns > 0 ? index % static_cast<std::size_t>(columns) : index;
}
std::size_t Box::RowOf(std::size_t index) const {
    return layers || columns <= 0 ? 0 : index / static_cast<std::size_t>(columns);
}

// The columns, or the rows for these columns.
Box::Fields Box::Measure(const Children& children, const Fields* columns) const {
    Fields fields;
    for (std::size_t i = 0; i < children.size(); ++i) {
        const SceneObject& child = *children[i];
        fields.resize(std::max(fields.size(), (columns ? RowOf(i) : ColumnOf(i)) + 1));
        Field& field = fields[columns ? RowOf(i) : ColumnOf(i)];
        field.size = std::max(field.size, columns ? HeightOf(child, (*columns)[ColumnOf(i)].size) : WidthOf(child));
        if (const auto* box = child.Find<Box>())
            field.grow = std::max(field.grow, columns ? box->grow->y : box->grow->x);
    }
    return fields;
}

float Box::LengthOf(const Fields& fields) const {
    float length = fields.empty() ? 0 : gap * static_cast<float>(fields.size() - 1);
    for (const Field& field : fields)
        length += field.size;
    return length;
}

// Those that grow take what is left and give what lacks. What they can't give, the others do.
Box::Fields Box::Shared(Fields fields, float length) const {
    float elastic = 0, grow = 0;
    for (const Field& field : fields) {
        elastic += field.grow > 0 ? field.size : 0;
        grow += field.grow;
    }
    const float left = length - LengthOf(fields), fixed = LengthOf(fields) - elastic;
    const float shrinkElastic = elastic > 0 ? std::max(0.0f, 1 + left / elastic) : 1;
    const float shrinkFixed = std::clamp(length / std::max(fixed, 1.0f), 0.0f, 1.0f);
    float start = 0;
    for (Field& field : fields) {
        if (left < 0)
            field.size *= field.grow > 0 ? shrinkElastic : shrinkFixed;
        else if (grow > 0)
            field.size += left * field.grow / grow;
        field.size = std::floor(field.size);
        field.start = start;
        start += field.size + gap;
    }
    return fields;
}

// ---- Places

void Box::Fill(Vector2 size) {
    const Children children = Seen(*this);
    const Vector2 room = size - margin.Get() * 2, align = FractionOf(pivot);
    const Fields columns = Shared(Measure(children), room.x), rows = Shared(Measure(children, &columns), room.y);
    const float startX = (room.x - LengthOf(columns)) * align.x - room.x / 2;
    const float startY = (room.y - LengthOf(rows)) * align.y - room.y / 2;
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Field &column = columns[ColumnOf(i)], &row = rows[RowOf(i)];
        const auto* box = children[i]->Find<Box>();
        const float width = box && box->grow->x > 0 ? column.size : std::min(column.size, WidthOf(*children[i]));
        const float height = box && box->grow->y > 0 ? row.size : std::min(row.size, HeightOf(*children[i], width));
        const float left = startX + column.start + (column.size - width) * align.x;
        const float top = startY + row.start + (row.size - height) * align.y;
        Put(*children[i], {left + width / 2, -top - height / 2}, {width, height});
    }
}

static Vector2 MiddleOf(const RectWidget* widget) {
    const Rect rect = widget ? widget->LocalRect() : Rect{};
    return {rect.x + rect.width / 2, rect.y + rect.height / 2};
}

// Texts and boxes get that size, everything else keeps its own.
void Box::Put(SceneObject& object, Vector2 middle, Vector2 size) {
    auto* box = object.Find<Box>();
    auto* widget = object.Find<RectWidget>();
    const Vector2 scale = ScaleOf(object);
    size = {size.x / scale.x, size.y / scale.y};
    if (widget && (box || object.Find<Label>())) {
        const Vector2 corner = MiddleOf(widget) - size / 2;
        widget->SetLocalRect({corner.x, corner.y, size.x, size.y});
    }
    const Vector2 offset = MiddleOf(widget);
    object.SetLocalPosition({middle.x - offset.x * scale.x, middle.y - offset.y * scale.y, object.LocalPosition().z});
    if (box)
        box->Fill(size);
    else if (auto* content = object.Find<Arrangement>())
        content->repositionNow = true;  // its cells may be wider now
    if (auto* bar = object.Find<ProgressBar>())
        bar->ShowValue();
}

COMPONENT(Box);
