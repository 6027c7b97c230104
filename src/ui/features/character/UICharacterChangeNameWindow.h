/*
 * Declares the window in which a character's name is typed, sent and reported back. The handlers
 * below lead into the private methods, and cancelling and success both end in Close, which calls
 * the callback.
 */
#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class UIItemDataIcon;

// Gives a character another name.
class UICharacterChangeNameWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<Label> currentNameLabel{"currentNameLabel"};
    Bound<InputField> nameInput{"nameInput"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};

    // The callback hears at the end which name the server has taken; empty: none.
    void SetUp(const Shared<Character>& inventoryInfo, const std::string& displayName,
               const Callback<const std::string&>& onNotifyChangeName);
    void Close() override;

private:
    void OnUpdateNameField();
    void OnClickSend();
    Routine Rename(std::string name);
    void OnClickCancel() { Close(); }
    Handler onUpdateNameField_{"OnUpdateNameField", this, &UICharacterChangeNameWindow::OnUpdateNameField, Absent},
        onClickSend_{"OnClickSend", this, &UICharacterChangeNameWindow::OnClickSend};
    BackHandler onClickCancel_{"OnClickCancel", this, &UICharacterChangeNameWindow::OnClickCancel};

    // Names the character in the request. SetUp copies it, so the inventory entry itself isn't
    // held.
    std::uint32_t serial_ = 0;
    // Filled by Rename alone, after the server has agreed.
    std::string characterNameChanged_;
    Callback<const std::string&> OnNotifyChangeName_;
};
