#pragma once
#include "CarouselTableController.h"
#include "core/WindowIndex.h"
#include "core/assets/TemplateTable.h"
#include "engine/Callback.h"

class AbstractFilterLayoutView;
class Label;
class Toggle;

// One section of a CommonFilterWindow: up to 64 items that can be ticked. What is ticked is a mask with a bit for the
// key of each item.
struct FilterLayoutProvider {
    using ResourceID = Game::NewResources::ResourceID;
    using Items = std::vector<std::pair<int, std::string>>;  // names by their keys, in the order in which they stand

    // `onInitialized` gives the section its header and its way of ticking: it calls Initialize of the concrete view.
    FilterLayoutProvider(ResourceID id, Items items, std::uint64_t init, bool shouldDrawSeparator,
                         Func<bool, int> validator, Callback<AbstractFilterLayoutView&> onInitialized,
                         Callback<std::uint64_t> onDecided);
    // The keys are the places in the list.
    FilterLayoutProvider(ResourceID id, const std::vector<std::string>& names, std::uint64_t init,
                         bool shouldDrawSeparator, Func<bool, int> validator,
                         Callback<AbstractFilterLayoutView&> onInitialized, Callback<std::uint64_t> onDecided);

    ResourceID resource_id;  // which of the views below
    Items items;
    std::uint64_t initial_state;
    bool should_draw_separator;  // a line below the section
    Func<bool, int> validator;   // whether an item may be ticked; without it all may
    Callback<AbstractFilterLayoutView&> onInitialized;
    Callback<std::uint64_t> onDecided;
};

// One item with its check box.
class CheckboxFilterCell : public NorwendBehaviour {
public:
    Bound<Label> nameLabel{"nameLabel"};
    Bound<::Toggle> toggle{"toggle"};
    Event<CheckboxFilterCell&> OnModificationNotify;

    void Setup(int index, const std::string& name, bool selected, bool selectable);
    int Index() const { return index_; }
    const std::string& ItemName() const { return name_; }
    bool State() const;

private:
    void OnWake() override;
    void OnChangeValue() { OnModificationNotify.Raise(*this); }
    int index_ = 0;
    std::string name_;
    bool selectable_ = true;
};

// A section on the screen. It is kept and used again for the next one of its kind.
class AbstractFilterLayoutView : public NorwendBehaviour {
public:
    using ResourceID = Game::NewResources::ResourceID;
    static constexpr int ULONG_BIT_COUNT = 64;
    static constexpr std::uint64_t NONE = 0, ALL = ~NONE;

    Bound<Widget> separatorWidget{"separatorWidget", Absent};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<CheckboxFilterCell> cellTemplate{"cellTemplate"};

    virtual ResourceID GetResourceID() const = 0;
    bool Initialize(const FilterLayoutProvider& provider, Vector2 viewSize,
                    Widget& viewBounds);  // false: too many items
    void Dispose() { provider_.reset(); }
    bool Initialized() const { return provider_ != nullptr; }

    std::uint64_t SelectedBit() const { return selectedBit_; }
    void SetSelectedBit(std::uint64_t mask);
    void OnDecided() const;  // tells who wanted the section what is ticked
    void ApplyDrawSeparator();
    int Row() const { return row_; }

    static std::vector<int> GetBitStateindices(std::uint64_t mask, bool state);

protected:
    void ThrowIfNotInitialized() const;
    void AdjustTableColumn(Vector2 viewSize);
    void FillTable(int toggleGroup);  // 0: any number may be ticked; else one of the group
    Widget& ViewBounds() const { return *viewBounds_; }

    float widthScaleRate01 = 1;  // of the line, as a part of the window's width

private:
    void AdjustSeparator();
    float HeightOfCell();
    void OnNewCell(const FilterLayoutProvider::Items::value_type& item, SceneObject* object);
    void OnRefreshCell(const FilterLayoutProvider::Items::value_type& item, SceneObject* object);
    void OnModificationNotify(CheckboxFilterCell& cell);
    void ShowSelection();

    std::unique_ptr<const FilterLayoutProvider> provider_;
    std::uint64_t selectedBit_ = 0;
    Ref<Widget> viewBounds_;
    int row_ = 0, toggleGroup_ = 0;
    float marginHeight_ = 0;
    bool isShowing_ = false;  // the boxes follow the mask, not the mask the boxes
    Shared<CarouselTableController<FilterLayoutProvider::Items::value_type>> tableController_;
};

class CheckboxFilterLayoutView : public AbstractFilterLayoutView {
public:
    using AbstractFilterLayoutView::Initialize;
    ResourceID GetResourceID() const override { return ResourceID::CheckboxFilterLayoutView; }
    void Initialize(int toggleGroup);
};

// The same with a header above or on the left.
class NamedCheckboxLayoutView : public AbstractFilterLayoutView {
public:
    enum class LayoutType { Left = 44, Up = 45 };
    Bound<Label> headerNameLabel{"headerNameLabel"};
    Setting<float> WidthOffsetRate{"widthOffsetRate", 0.2f};  // the header's part of the width
    Setting<LayoutType> layoutType{"layoutType", LayoutType::Up};

    using AbstractFilterLayoutView::Initialize;
    ResourceID GetResourceID() const override { return static_cast<ResourceID>(layoutType.Get()); }
    void Initialize(const std::string& header, int toggleGroup, float widthScaleRate);
};
