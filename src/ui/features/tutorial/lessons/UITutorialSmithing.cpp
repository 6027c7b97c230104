/*
 * Leads the player through one equipment order at the smithy, from choosing a character to the
 * started work. Open turns away when an order is already in progress; otherwise Teach goes to the
 * facility and calls ChooseOwnFigure, then Order. ChooseOwnFigure has to come first, since it ends
 * with the craft window open, where the next buttons are pressed. Whether the order can be made
 * decides which of two closing dramas plays.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/smithing/UIEquipSmithingCraftWindow.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::EquipSmithingModel;
using Norwend::Models::ItemInventoryModel;
using Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

// The first workbench stands: the player orders equipment for his own figure.
class UITutorialSmithing : public FacilityTutorial {
public:
    UITutorialSmithing() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialSmithing, Seen::OnceOpened) {}
    void Open() override;

private:
    Routine Teach() override;
    Routine ChooseOwnFigure();
    Routine Order();
};
COMPONENT(UITutorialSmithing);

// Who has found out by himself learns it another time.
void UITutorialSmithing::Open() {
    if (EquipSmithingModel::Get().InProgress)
        return WindowBase::Close();
    FacilityTutorial::Open();
}

namespace {

// Works through its destructor, so the windows go on the normal way out of the block and also when
// the coroutine ends early inside it.
struct Smithy {  // nothing of it stays open
    ~Smithy() {
        WindowManager::Close({WindowIndex::EquipSmithingCraftWindow, WindowIndex::CharacterListWindow,
                              WindowIndex::EquipSmithingTopMenu});
    }
};

}  // namespace

Routine UITutorialSmithing::Teach() {
    constexpr std::uint32_t kSmithy = enum_norwendfacility_effect_type::product_equipment;
    constexpr int kOrdered = 1, kTooLittle = 2;
    // At the limit the lesson stops before any drama: with a limit of 200, a count of 200 ends
    // here, while 199 goes on.
    if (ItemInventoryModel::Get().EquipmentCount() >= ItemInventoryModel::EquipmentLimit())
        co_return;
    co_await UntilAllIsTold();
    co_await GoTo(kSmithy);
    co_await PlayDrama(0);
    bool isOrdered = false;
    {
        const Smithy smithy;
        co_await Use("DIC_TUTORIAL_NORWEND_SMITHING_10");
        co_await ChooseOwnFigure();
        co_await Press("UIEquipSmithingCraftWindow.OnClickRecommended", "DIC_TUTORIAL_NORWEND_SMITHING_40");
        // Read after the recommended choice is pressed and while the craft window is still open;
        // Smithy closes it at the end of this block.
        isOrdered = GetWindow<UIEquipSmithingCraftWindow>().CanCreate();
        if (isOrdered)
            co_await Order();
    }
    co_await Seconds(WaitSecond);
    const int end = isOrdered ? kOrdered : kTooLittle;
    co_await PlayDrama(end);
    Editor().Select(nullptr);
}

Routine UITutorialSmithing::ChooseOwnFigure() {
    co_await AwaitWindow(WindowIndex::EquipSmithingTopMenu);
    const auto place = GetWindow<UIEquipSmithingTopMenu>().GetEmptyCharacterCell();
    const auto figure = OwnFigure();
    // Both are dereferenced below, so neither may be empty past this point.
    if (!place || place->IsLocked() || !figure)
        GiveUp("there is no place, or nobody to work for");
    co_await Press(place->GetObject(), "DIC_TUTORIAL_NORWEND_SMITHING_20");
    co_await AwaitWindow(WindowIndex::CharacterListWindow);
    Ref<SceneObject> cell;
    // BringIntoView is asked again until it yields a cell, as an open list window need not have
    // its cells yet.
    co_await Await([&] {
        cell = GetWindow<UICharacterListWindow>().BringIntoView(*figure);
        return static_cast<bool>(cell);
    });
    co_await Press(cell, "DIC_TUTORIAL_NORWEND_SMITHING_30");
    co_await AwaitWindow(WindowIndex::EquipSmithingCraftWindow);
    co_await Seconds(WaitSecond);
}

Routine UITutorialSmithing::Order() {
    co_await Press("UIEquipSmithingCraftWindow.OnClickCreate");
    co_await Press("UIEquipSmithingTopMenu.OnClickStartSmithing");
    co_await PressOk();
    // The lesson goes on when the model itself holds the order, not as soon as OK is pressed.
    co_await Await([] { return EquipSmithingModel::Get().InProgress != nullptr; });
    co_await Seconds(WaitSecond);
    if (CommonDialogManager::IsCommonDialogOpened())  // others have been asked for help
        co_await PressOk();
}
