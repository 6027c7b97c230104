#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// Asks whether a character shall wear another piece, where runes would have to leave the old one.
class UIEquipChangeConfirmDialog : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;

    Bound<UIItemDataIcon> oldEquipIcon{"oldEquipIcon"}, newEquipIcon{"newEquipIcon"};
    Bound<Label> oldEquipNameLabel{"oldEquipNameLabel"}, newEquipNameLabel{"newEquipNameLabel"};
    Bound<Label> redemptionRuneLabel{"redemptionRuneLabel"};
    Bound<SceneObject> displayObjectsOnAllRedemption{"displayObjectsOnAllRedemption"},
        displayObjectsOnSomeRedemption{"displayObjectsOnSomeRedemption"};
    Callback<> confirmCallback;  // before the change is asked for

    // He wears it: at once where nothing can be lost, and else when the player agrees. `onChange` comes just before.
    static void Change(const Equipment& oldInfo, const Equipment& newInfo, std::uint8_t slot,
                       const Shared<Character>& characterInfo, const Callback<>& onChange);

    void SetUp(const Equipment& oldInfo, const Equipment& newInfo, std::uint8_t slot,
               const Shared<Character>& characterInfo);
    static std::uint32_t RedemptionRate();  // percent of the runes that come back

    void Open() override;
    void Close() override;

private:
    static bool WouldLoseRunes(const Equipment& oldInfo, const Equipment& newInfo);
    static void Request(const Equipment& newInfo, std::uint8_t slot, const Shared<Character>& characterInfo);
    void OnClickConfirm();
    void OnClickCancel() { Close(); }
    Handler onClickConfirm_{"OnClickConfirm", this, &UIEquipChangeConfirmDialog::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIEquipChangeConfirmDialog::OnClickCancel};

    Equipment newEquipmentInfo_;
    Shared<Character> characterInfo_;
    std::uint8_t slot_ = 0;
};
