#pragma once
#include "UIEquipCell.h"
#include "masterdata/ArmorParam.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;

// A piece that could be worn, with what it would change.
class UIEquipmentSelectCell : public UIEquipCell {
public:
    Bound<SceneObject> setEquipmentButton{"setEquipmentButton"};
    Bound<Label> countLabel{"countLabel", Absent};

    // Without a piece to compare it with, it is there to look at.
    void SetupSelectCell(const Equipment& equipmentInfo, const NorwendData::ArmorParam& param,
                         const NorwendData::ArmorParam* current);
};

// The pieces that a character could wear in a place: one is chosen, or what is there is taken off. Also all that it
// could wear behind others, to look at.
class UIEquipSelectListWindow : public WindowBase {
public:
    using Equipment = UIEquipCell::Equipment;
    struct Choice {
        std::vector<Equipment> equipments{};
        std::optional<NorwendData::ArmorParam> current{};  // of what is worn there now
        bool hasRunes = false;                             // what is worn there has some: they don't count here
        bool isAuxiliary = false, isOnlyShowEquipmentInfo = false;
    };
    Bound<Label> title{"title"};
    Bound<Table> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> descriptionLabel{"descriptionLabel"};       // there is nothing to choose
    BoundList<SceneObject> comparisonHints{"comparisonHints", 2};  // the second one speaks of runes
    Bound<SceneObject> RemoveButtonRoot{"RemoveButtonRoot"};
    Template<UIEquipmentSelectCell> cellBase{"cellBase"};
    Setting<std::string> titleChoiceKey{"titleChoiceKey"}, titleShowListKey{"titleShowListKey"};

    // The first callback gets the chosen piece, null: nothing is to be worn there; the other hears of the close button.
    void SetUp(Choice choice, const Callback<const Equipment&>& onSelectEquipment, const Callback<>& onClickClose = {});
    UIEquipmentSelectCell* GetCell(std::size_t index) const;
    static void CloseOpen();  // if it is
    void Open() override;
    void Close() override;

private:
    void OnClickCancel();
    void OnClickRemoveButton() { onSelectEquipment_(nullptr); }
    BackHandler onClickCancel_{"OnClickCancel", this, &UIEquipSelectListWindow::OnClickCancel};
    Handler onClickRemove_{"OnClickRemoveButton", this, &UIEquipSelectListWindow::OnClickRemoveButton, Absent};

    CellList<UIEquipmentSelectCell> cells_;
    Callback<const Equipment&> onSelectEquipment_;
    Callback<> onClickClose_;
};
