#pragma once
#include "MapEditor.h"
#include "field/blocks/BlockEvents.h"
#include "ui/widgets/CellList.h"
#include "world/effects/HeldEffect.h"

class InputField;
class ScrollView;
class Table;

// A value of what is chosen.
class BlockEventValueCell : public NorwendBehaviour {
public:
    void Show(const std::string& name, const std::string& value, bool hasChoices);
    Callback<const std::string&> onWritten;
    Callback<> onChoose;

private:
    void OnFinish();
    void OnClickChoose() { onChoose(); }
    Bound<Label> nameLabel{"nameLabel"};
    Bound<InputField> input{"input"};
    Bound<SceneObject> chooseButton{"chooseButton"};
    Handler onFinish_{"OnFinish", this, &BlockEventValueCell::OnFinish, Absent},
        onChoose_{"OnClickChoose", this, &BlockEventValueCell::OnClickChoose, Absent};
};

// Places what is in a block of the field, or who fights in a battle, and writes the files of the game servers:
// ./run --show BlockEventGenerator
//
// What nobody can get to is red. Touches choose, or place something new; whoever is touched can be dragged.
class BlockEventGenerator : public MapEditor {
private:
    using Data = Norwend::Zoz::BlockEventData;
    using Type = Norwend::Zoz::BlockEventType;
    using Column = Data::Column;
    struct Entry {
        Data data;
        std::uint64_t look = 0;  // who is shown there, or which effect
        Ref<SceneObject> model{};
        HeldEffect effect{};
        std::optional<bool> isReached{};  // none: it hasn't been tried out
        std::optional<Vector3> reachedPoint{};
    };
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPress(bool down) override;
    void OnClick() override;
    void OnDrag(Vector2 delta) override;

    void Load(std::uint64_t code);  // of a block or a battle, as the list has it
    void Save() override;
    void Draw() override;
    std::string Describe() const override;

    Entry* EntryUnderFinger();
    Entry* Chosen() { return chosen_ < entries_.size() ? &entries_[chosen_] : nullptr; }
    void Choose(const Entry* entry);
    void Add(Type type, Vector3 ground);
    static bool SharesId(const Data& one, const Data& other);
    void MakeUnique(Data& data);
    Vector3 CopyArea() const;
    void Changed(Entry& entry);
    void SetWho(Data& data, std::uint64_t code);
    void ShowLook(Entry& entry);
    void ShowValues();
    void Write(const Column& column, const std::string& text);
    void ShowChoices(const Column& column);
    bool MustBeReached(const Data& data) const;
    void TryOut(Entry& entry);
    void ForgetFish();  // a fish may be reached from another place now
    void DrawOutline(const std::vector<Vector3>& corners, const Color& color, const Color& ground);
    void DrawPlace(const Entry& entry, const Color& color);

    void OnClickGround();
    void OnClickCopy();
    void OnClickDelete();
    void OnClickCloseChoices();

    BoundList<Toggle> tools{"tools", 6};  // to choose, then one for each kind
    Bound<Toggle> names{"names"}, placeNames{"placeNames"}, wayPoints{"wayPoints"};  // are shown
    Bound<SceneObject> details{"details"}, choicePanel{"choicePanel"};
    Bound<Table> table{"table"};
    Bound<ScrollView> valueScroll{"valueScroll"};
    Bound<Label> chosenLabel{"chosenLabel"};
    Template<BlockEventValueCell> valueCell{"valueCell"};
    Bound<UIDebugList> choiceList{"choiceList"};
    Bound<InputField> copiesInput{"copiesInput"}, widthInput{"widthInput"}, depthInput{"depthInput"};
    using Me = BlockEventGenerator;
    Handler onGround_{"OnClickGround", this, &Me::OnClickGround}, onCopy_{"OnClickCopy", this, &Me::OnClickCopy},
        onDelete_{"OnClickDelete", this, &Me::OnClickDelete},
        onCloseChoices_{"OnClickCloseChoices", this, &Me::OnClickCloseChoices};

    static constexpr float kAboveGround = 0.3f;
    static constexpr std::size_t kNone = static_cast<std::size_t>(-1);
    Ref<SceneObject> looks_;
    std::filesystem::path folder_;
    std::string name_;
    std::vector<Entry> entries_;
    std::size_t chosen_ = kNone;
    bool isHeld_ = false;
    std::map<Type, std::uint64_t> lastWho_;
    CellList<BlockEventValueCell> values_;
};
