/*
 * Builds filter sections whose ticks are kept as a mask of 64 bits. The base Initialize takes a
 * copy of the provider and must come first; the concrete view's Initialize then calls FillTable,
 * which has a table controller make and refresh the cells. From there on selectedBit_ leads: a
 * press arrives in OnModificationNotify and changes the mask, and ShowSelection sets the active
 * cells by it. OnDecided hands the mask to the provider's callback.
 */
#include "FilterLayoutView.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "engine/WidgetBounds.h"

COMPONENT(CheckboxFilterCell);
COMPONENT(AbstractFilterLayoutView);
COMPONENT(CheckboxFilterLayoutView);
COMPONENT(NamedCheckboxLayoutView);

FilterLayoutProvider::FilterLayoutProvider(ResourceID id, Items items, std::uint64_t init, bool shouldDrawSeparator,
                                           Func<bool, int> validator, Callback<AbstractFilterLayoutView&> onInitialized,
                                           Callback<std::uint64_t> onDecided)
    : resource_id(id),
      items(std::move(items)),
      initial_state(init),
      should_draw_separator(shouldDrawSeparator),
      validator(std::move(validator)),
      onInitialized(std::move(onInitialized)),
      onDecided(std::move(onDecided)) {}

static FilterLayoutProvider::Items Numbered(const std::vector<std::string>& names) {
    FilterLayoutProvider::Items items;
    // The size before the insertion is the next key: "a" and "b" get 0 and 1.
    for (const auto& name : names)
        items.emplace_back(static_cast<int>(items.size()), name);
    return items;
}

FilterLayoutProvider::FilterLayoutProvider(ResourceID id, const std::vector<std::string>& names, std::uint64_t init,
                                           bool shouldDrawSeparator, Func<bool, int> validator,
                                           Callback<AbstractFilterLayoutView&> onInitialized,
                                           Callback<std::uint64_t> onDecided)
    : FilterLayoutProvider(id, Numbered(names), init, shouldDrawSeparator, std::move(validator),
                           std::move(onInitialized), std::move(onDecided)) {}

// ---- An item

void CheckboxFilterCell::OnWake() {
    // Added only where the toggle has no handler yet, so that one press isn't told twice.
    if (toggle->onChange.IsEmpty())
        toggle->onChange.Add(this, &CheckboxFilterCell::OnChangeValue);
}

bool CheckboxFilterCell::State() const {
    return selectable_ && toggle->IsOn();
}

void CheckboxFilterCell::Setup(int index, const std::string& name, bool selected, bool selectable) {
    constexpr float kFadeSeconds = 0.1f;
    index_ = index;
    name_ = name;
    nameLabel->text = name;
    toggle->Set(selected && selectable);
    // Only a change starts the fade; otherwise each refresh would begin it again. A new cell
    // counts as selectable, so one that is allowed from the start doesn't fade.
    if (std::exchange(selectable_, selectable) == selectable)
        return;
    toggle->SetEnabled(selectable);
    TweenAlpha::Begin(toggle->GetObject(), kFadeSeconds, selectable ? 1.0f : 0.5f);
}

// ---- A section

static std::uint64_t BitOf(int key) {
    // The mask on the key keeps the shift below 64, beyond which it would be undefined. Keys from
    // 0 to 63 have a bit each; 64 would share that of 0.
    return std::uint64_t{1} << (key & 63);
}

// Mask 5 gives 0 and 2 for true, and the other 62 places for false.
std::vector<int> AbstractFilterLayoutView::GetBitStateindices(std::uint64_t mask, bool state) {
    std::vector<int> indices;
    for (int i = 0; i < ULONG_BIT_COUNT; ++i)
        if (((mask & BitOf(i)) != 0) == state)
            indices.push_back(i);
    return indices;
}

bool AbstractFilterLayoutView::Initialize(const FilterLayoutProvider& provider, Vector2 viewSize, Widget& viewBounds) {
    // Refused before anything is changed, so the view keeps what it had.
    if (provider.items.size() > ULONG_BIT_COUNT)
        return false;
    provider_ = std::make_unique<const FilterLayoutProvider>(provider);
    // Set directly and not through SetSelectedBit, which would refresh cells that still belong to
    // the section before.
    selectedBit_ = provider.initial_state;
    viewBounds_ = viewBounds;
    // Needs provider_, as it counts rows by the number of items.
    AdjustTableColumn(viewSize);
    return true;
}

void AbstractFilterLayoutView::ThrowIfNotInitialized() const {
    if (!Initialized())
        throw std::logic_error("<color=red>Not initialized.</color>\nPlease call the 'Initialize' method in advance.");
}

void AbstractFilterLayoutView::AdjustTableColumn(Vector2 viewSize) {
    auto* cell = cellTemplate.Original().GetObject().Find<Widget>();
    auto& table = tableView->Table();
    const float width = (cell ? static_cast<float>(cell->Width()) : 0) + table.padding->x;
    // A view 500 wide with cells of 90 and a padding of 10 takes 5 columns. A width of 0 must not
    // get into the division.
    const int columns = width > 0 ? static_cast<int>(viewSize.x / width) : 0;
    table.columns = columns;
    // The full rows and one more: 12 items in 5 columns give 3. AdjustSeparator places the line by
    // it.
    row_ = (columns > 0 ? static_cast<int>(provider_->items.size()) / columns : 0) + 1;
    table.Reposition();
}

// ---- Its items

void AbstractFilterLayoutView::FillTable(int toggleGroup) {
    toggleGroup_ = toggleGroup;
    tableView->SetViewBoundsWidget(viewBounds_.Get());
    // Made once and kept when the view is used for another section; otherwise the handlers would
    // be added again.
    if (!tableController_) {
        tableController_ = Shared<CarouselTableController<FilterLayoutProvider::Items::value_type>>::Make(
            *tableView, cellTemplate.Original().GetObject());
        tableController_->OnInitializeTableCell.Add(this, &AbstractFilterLayoutView::OnNewCell);
        tableController_->OnRefreshTableCell.Add(this, &AbstractFilterLayoutView::OnRefreshCell);
        tableView->AttachController(tableController_.get());
    }
    // Filling the cells sets their toggles, and isShowing_ keeps OnModificationNotify from taking
    // that for presses.
    isShowing_ = true;
    tableController_->SetData(provider_->items);
    isShowing_ = false;
    if (provider_->should_draw_separator)
        marginHeight_ = HeightOfCell() / 2;
}

void AbstractFilterLayoutView::OnNewCell(const FilterLayoutProvider::Items::value_type&, SceneObject* object) {
    object->Get<CheckboxFilterCell>().OnModificationNotify.Add(this, &AbstractFilterLayoutView::OnModificationNotify);
}

void AbstractFilterLayoutView::OnRefreshCell(const FilterLayoutProvider::Items::value_type& item, SceneObject* object) {
    auto& cell = object->Get<CheckboxFilterCell>();
    const auto& [key, name] = item;
    cell.toggle->group = toggleGroup_;
    // The former value is put back instead of false, because within FillTable the flag must stay
    // set until all the data is in.
    const bool outer = std::exchange(isShowing_, true);
    cell.Setup(key, name, (selectedBit_ & BitOf(key)) != 0, !provider_->validator || provider_->validator(key));
    isShowing_ = outer;
}

void AbstractFilterLayoutView::OnModificationNotify(CheckboxFilterCell& cell) {
    if (isShowing_ || !Initialized())
        return;
    // With mask 0101 in binary, ticking key 3 gives 1101, or 1000 within a group. Unticking key 0
    // gives 0100 in both cases, as a cell that goes off clears only its own bit.
    const std::uint64_t bit = BitOf(cell.Index()), others = selectedBit_ & ~bit;
    const bool isOneAlone = toggleGroup_ && cell.State();  // also where the other one has scrolled out of view
    SetSelectedBit((isOneAlone ? 0 : others) | (cell.State() ? bit : 0));
}

void AbstractFilterLayoutView::SetSelectedBit(std::uint64_t mask) {
    // An unchanged mask leaves the cells alone.
    if (std::exchange(selectedBit_, mask) != mask)
        ShowSelection();
}

// One tick may change which others are allowed. The cells stay where they are: one of them is just being pressed.
void AbstractFilterLayoutView::ShowSelection() {
    if (!tableController_)
        return;
    const auto cells = tableController_->ActiveTableCells();
    for (auto* object : cells) {
        // The controller gives only the objects, so key and name are read back from the cell,
        // where Setup has left them.
        const auto& cell = object->Get<CheckboxFilterCell>();
        OnRefreshCell({cell.Index(), cell.ItemName()}, object);
    }
}

void AbstractFilterLayoutView::OnDecided() const {
    // After Dispose there is nobody left to tell.
    if (provider_)
        provider_->onDecided(selectedBit_);
}

// ---- The line below it

float AbstractFilterLayoutView::HeightOfCell() {
    const auto& cell = cellTemplate.Original().GetObject();
    return WidgetBounds(cell, cell, true).Size().y;
}

// Call it after FillTable, which works out the margin that the line's place depends on.
void AbstractFilterLayoutView::ApplyDrawSeparator() {
    const bool isShown = provider_ && provider_->should_draw_separator;
    UIUtility::SetActive(separatorWidget, isShown);
    if (isShown && separatorWidget)
        AdjustSeparator();
}

void AbstractFilterLayoutView::AdjustSeparator() {
    const auto& table = tableView->Table();
    const float height = HeightOfCell();
    const float offset = height * (1 - FractionOf(table.cellAlignment).y);
    const float sign = table.direction == Table::Direction::Up ? 1.0f : -1.0f;
    auto& object = separatorWidget->GetObject();
    // The left edge comes from the view's corner, brought into the coordinates of the line's
    // parent, so the line starts at the view's edge even where the table is moved aside for a
    // header.
    const float left = object.GetParent()->ToLocal(viewBounds_->WorldCorners()[0]).x;
    const float top = tableView->GetObject().LocalPosition().y;  // a header may stand above the items
    const float width = Maths::Clamp01(widthScaleRate01) * static_cast<float>(viewBounds_->Width());
    object.SetLocalPosition({});
    // With cells 40 high, a margin of 20, an offset of 20 and 3 rows, the line of a table that
    // runs down stands at top + 20 - (20 + 120), which is 120 below top.
    separatorWidget->SetLocalRect({left, top + marginHeight_ + sign * (offset + height * static_cast<float>(row_)),
                                   width, static_cast<float>(separatorWidget->Height())});
}

// ---- The kinds of sections

void CheckboxFilterLayoutView::Initialize(int toggleGroup) {
    // FillTable reads provider_ without a test, so a missing base Initialize has to be caught
    // here.
    ThrowIfNotInitialized();
    FillTable(toggleGroup);
}

void NamedCheckboxLayoutView::Initialize(const std::string& header, int toggleGroup, float widthScaleRate) {
    ThrowIfNotInitialized();
    widthScaleRate01 = Maths::Clamp01(widthScaleRate);
    headerNameLabel->text = header;
    const float headerRate = Maths::Clamp01(WidthOffsetRate);
    const auto width = static_cast<float>(ViewBounds().Width());
    // The base has counted the columns for the whole view, so they are counted again for what the
    // header leaves: at a rate of 0.2, a width of 500 leaves 400. This has to precede FillTable.
    AdjustTableColumn({(1 - headerRate) * width, static_cast<float>(ViewBounds().Height())});
    auto& table = tableView->GetObject();
    const Vector3 place = table.LocalPosition();
    // The x is set outright, not added to the old one, so using the view again doesn't push the
    // table further right.
    table.SetLocalPosition({headerRate * width, place.y, place.z});
    FillTable(toggleGroup);
}
