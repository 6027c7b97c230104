#pragma once
#include <optional>

#include "FacilityEditPart.h"
#include "core/NorwendBehaviour.h"

class Label;
class FacilityObjectData;
struct FacilityBlockData;
class SlidingPanel;
class UINorwendFacilityObjectPartsInfo;

namespace Norwend::Models {
class ItemInventoryInfo;
}

// Changes where facilities stand: the server is asked for each new place, and the floor shows what it says.
class FacilityMoves : public FacilityEditPart {
public:
    using Item = Norwend::Models::ItemInventoryInfo;
    Bound<SlidingPanel> FacilityMoveMenu{"FacilityMoveMenu"};
    Event<const Item&> SelectedItemFromOutSideFinish;  // it is in the player's hand

    bool IsMoving() const { return isMoving_; }
    void OpenMoveMenu();                          // with the selected facility
    void MoveTo(const FacilityBlockData* block);  // null: the player has tapped beside the floor
    void OnMoveMenuDecision();
    void Store();
    void Replace();               // by one that the player picks in the inventory
    void Cancel();                // without a question
    void TellWhatIsKept() const;  // before the player leaves with something in his hand
    void OnSelectedItemFromOutSide(const Item& item, bool isPurchase);
    void OnFacilityList();  // the floor is new below what is moved

private:
    struct Picked {
        std::uint32_t serial;
        std::uint64_t code;
    };
    void OnShown() override;
    void OnHidden() override;
    Routine Take(Picked item, std::uint32_t replaced, bool isPurchase);
    Routine PurchaseDirection(std::uint64_t code);
    void ReplaceBy(const Picked& item, FacilityObjectData& old);
    void StartInstallationMode(const Picked& item);
    void CloseMoveMenu();
    void Advise(const FacilityObjectData& facility, bool canStandThere);
    void OnUpdateNorwendFacilitySet(bool isDone);
    void OnMoveMenuCancel();
    void Turn(float degrees);
    void OnMoveMenuTurnRight() { Turn(45); }
    void OnMoveMenuTurnLeft() { Turn(-45); }

    Bound<SceneObject> FacilityMoveMenuCancelButton{"FacilityMoveMenuCancelButton"},
        FacilityMoveMenuStoreButton{"FacilityMoveMenuStoreButton"};
    Bound<Label> MoveFacilityNameLabel{"MoveFacilityNameLabel"}, moveHintLabel{"moveHintLabel"};
    bool isMoving_ = false;
    Ref<UINorwendFacilityObjectPartsInfo> sign_;  // of what is moved
    std::uint32_t awaited_ = 0;                   // the facility whose place the server was asked for
    std::uint32_t bought_ = 0;                    // what has just come from the shop
    std::uint32_t replaced_ = 0;                  // the one that makes room for what is picked next
    RoutineHandle taking_;

    using Me = FacilityMoves;
    Handler onRight_{"OnMoveMenuTurnRight", this, &Me::OnMoveMenuTurnRight, Absent},
        onLeft_{"OnMoveMenuTurnLeft", this, &Me::OnMoveMenuTurnLeft, Absent},
        onDecision_{"OnMoveMenuDecision", this, &Me::OnMoveMenuDecision, Absent},
        onCancel_{"OnMoveMenuCancel", this, &Me::OnMoveMenuCancel, Absent};
};
