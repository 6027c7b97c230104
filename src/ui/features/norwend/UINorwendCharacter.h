#pragma once
#include "ui/widgets/UIAvatarModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIAvatarComponent;

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// Shows the player's character in the middle of the game menu.
class UINorwendCharacter : public WindowBase {
public:
    Bound<UIAvatarComponent> avatarComponent{"avatarComponent", Absent};

    void UpdateAvatar();
    // A weapon that the looks of the avatar leave open is that of the character.
    static void UpdateAvatarEquipment(UIAvatarModel& avatarModel,
                                      const Norwend::Models::CharacterInventoryInfo& inventoryInfo,
                                      std::size_t avatarSlot, std::size_t equipSlot);
    void Close() override;

private:
    void OnShown() override { UpdateAvatar(); }
    void OnClickClose();

    WhileShown screen_{this, {FieldMenuPart::OpenFieldMenuBar}};
    BackHandler onClickClose_{"OnClickClose", this, &UINorwendCharacter::OnClickClose, Absent};
};
