#pragma once
#include "engine/Callback.h"
#include "engine/Toggle.h"
#include "ui/widgets/UIIcon.h"

namespace NorwendData {
struct AvatarItemData;
}

// A face, a hair style, or a colour that an avatar can have.
class UIAvatarItemCell : public NorwendBehaviour {
public:
    using Item = NorwendData::AvatarItemData;
    // `group`: that of its list, in which one is on.
    void SetUp(Ptr<const Item> item, int group, bool isOn, bool isLocked);
    void SetIsLocked(bool isLocked);
    Ptr<const Item> ItemData;
    Callback<UIAvatarItemCell&> OnItemSelectedAction;  // it has been switched on or off
    Callback<UIAvatarItemCell&> OnClickCell;           // also while it is on
    bool IsOn() const { return toggle->IsOn(); }

private:
    void OnClick() override { OnClickCell(*this); }
    void OnItemSelected() { OnItemSelectedAction(*this); }

    Bound<UIIcon> itemIcon{"itemIcon"};
    Bound<Toggle> toggle{"toggle"};
    Bound<Sprite> colorSample{"colorSample", Absent};
    Bound<SceneObject> lockedIcon{"lockedIcon"};
    Handler onItemSelected_{"OnItemSelected", this, &UIAvatarItemCell::OnItemSelected};
};
