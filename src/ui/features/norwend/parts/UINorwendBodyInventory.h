/*
 * Declares the cells, lists, questions and panel through which the player picks another body or
 * part. A cell keeps an item and a callback, and a click hands the one to the other. Body cells
 * add a mark for the one in use, and the questions add submitting and cancelling. The panel binds
 * both lists and both questions and connects them through callbacks.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "ui/widgets/CellList.h"

class Button;
class Label;
class UIItemDataIcon;

namespace Norwend::Models {
class ItemInventoryInfo;
}

// A body or part that the player owns, and what happens once he wants it.
class UINorwendScrollViewCell : public NorwendBehaviour {
public:
    using Item = Shared<Norwend::Models::ItemInventoryInfo>;
    using Request = Callback<const Item&>;
    void Set(const Item& info, const Request& request);

protected:
    // Protected so that a question's submit can send the stored item the same way as a click on a
    // cell.
    void OnClickCell() { request_(info_); }

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    // Marked Absent because a question is such a cell too, yet is answered through its own submit
    // handler.
    Handler onClick_{"OnClickCell", this, &UINorwendScrollViewCell::OnClickCell, Absent};
    // Shared, so the cell keeps its item alive between being filled and being clicked.
    Item info_;
    Request request_;
};

// ---- What there is

class UINorwendScrollView : public NorwendBehaviour {  // parts that lie in the store
public:
    void SetParts(const UINorwendScrollViewCell::Request& request);

private:
    Bound<SceneObject> ListTable{"ListTable"}, emptyLabel{"emptyLabel"};
    Template<UINorwendScrollViewCell> cell{"cell"};
    CellList<UINorwendScrollViewCell> cells_;
};

// A body in the list. SetNorwendBodyInfo calls Set itself, so callers use it alone; Set by itself
// would leave the mark of the body in use unchanged.
class UINorwendBodyListCell : public UINorwendScrollViewCell {
public:
    void SetNorwendBodyInfo(const Item& info, bool isEquip, const Request& request);

private:
    Bound<SceneObject> EquipmentFilter{"EquipmentFilter"};
};
class UINorwendBodyList : public NorwendBehaviour {
public:
    void SetBodyList(const UINorwendScrollViewCell::Request& request);

private:
    Bound<SceneObject> bodyListTable{"bodyListTable"};
    Template<UINorwendBodyListCell> cell{"cell"};
    CellList<UINorwendBodyListCell> cells_;
};

// How many parts the Norwend carries, and how many it could.
class UINorwendBasicInfo : public NorwendBehaviour {
private:
    void OnShown() override;
    Bound<Label> capacityLabel{"capacityLabel"};
};

// ---- Questions before it is used

class UINorwendBodyEquipmentConfirmation : public UINorwendScrollViewCell {
public:
    // Shows the view as well as filling it; the request runs only on submitting.
    void SetNorwendBodyEquipmentConfirmation(const Item& info, const Request& request);

private:
    void OnClickSubmit();
    void OnClickCancel() { GetObject().SetActive(false); }
    Handler onSubmit_{"OnClickSubmit", this, &UINorwendBodyEquipmentConfirmation::OnClickSubmit, Absent},
        onCancel_{"OnClickCancel", this, &UINorwendBodyEquipmentConfirmation::OnClickCancel};
};
class UINorwendPartsEquipmentConfirmation : public UINorwendBodyEquipmentConfirmation {
public:
    // Builds on the question for bodies and then blocks submitting when no more such parts fit.
    // Calling only the inherited method would leave the button as the last part set it.
    void SetNorwendPartsEquipmentConfirmation(const Item& info, const Request& request, bool isMaximumEquipCount);

private:
    Bound<Button> SubmitButton{"SubmitButton"};
    Bound<SceneObject> NotEquippedLabel{"NotEquippedLabel"};
};

// All that the Norwend could wear instead. What the player takes is used in the exterior's editor.
class UINorwendBodyInventory : public NorwendBehaviour {
public:
    // Meant for each opening: it activates the panel, hides both questions and fills both lists
    // anew.
    void CreateNorwendBodyListView();
    // Public because UINorwendBodyInfo closes this panel first when its own close is pressed.
    void OnClickClose() { GetObject().SetActive(false); }

private:
    using Item = UINorwendScrollViewCell::Item;
    void ConfiramationViewOpen(const Item& info);
    void RequestNorwendBodyEquip(const Item& info);

    Bound<UINorwendBodyList> bodyList{"bodyList"};
    Bound<UINorwendScrollView> partsList{"partsList"};
    Bound<UINorwendBodyEquipmentConfirmation> NorwendBodyEquipConfView{"NorwendBodyEquipConfView"};
    Bound<UINorwendPartsEquipmentConfirmation> NorwendPartsEquipConfView{"NorwendPartsEquipConfView"};
    Handler onClose_{"OnClickClose", this, &UINorwendBodyInventory::OnClickClose};
};
