#pragma once
#include "GuildItemSupportData.h"
#include "core/NorwendBehaviour.h"

class Label;
class UIItemDataIcon;

// A thing that the guild can be asked for, with how many.
class UIGuildItemSupportCell : public NorwendBehaviour {
public:
    void Setup(const GuildItemSupportData& data);

private:
    void OnTapIcon();
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> disabledMask{"disabledMask"}, lockedSprite{"lockedSprite"};
    Handler onTapIcon_{"OnTapIcon", this, &UIGuildItemSupportCell::OnTapIcon, Absent};
    std::uint64_t itemCode_ = 0;
};
