#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class UIItemDataIcon;

namespace NorwendData {
struct CharacterData;
}

// Gives the player himself another name.
class UIAccountChangeNameWindow : public WindowBase {
public:
    void SetUp(const NorwendData::CharacterData& data, const std::string& name);
    Callback<const std::string&> OnChangeName;  // he has it

private:
    void OnUpdateNameField();
    void OnClickSend();
    void OnClickCancel() { Close(); }
    Routine ChangeName(std::string name);
    void OnResponceNameUpdate(const std::string& name);

    Bound<Label> currentNameLabel{"currentNameLabel"};
    Bound<InputField> nameInput{"nameInput"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    using Me = UIAccountChangeNameWindow;
    Handler onUpdate_{"OnUpdateNameField", this, &Me::OnUpdateNameField},
        onSend_{"OnClickSend", this, &Me::OnClickSend};
    BackHandler onCancel_{"OnClickCancel", this, &Me::OnClickCancel};
};
