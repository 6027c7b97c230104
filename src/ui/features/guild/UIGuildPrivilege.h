#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// What a level of a guild saves its members, by what they do.
class UIGuildPrivilege : public NorwendBehaviour {
public:
    void Setup(std::uint32_t level);

private:
    void OnClickDetailWindow();
    BoundList<Label> privilegeLabel{"privilegeLabel", 6}, percentLabel{"percentLabel", 6};
    Bound<SceneObject> emptyLabel{"emptyLabel", Absent};
    Handler onClickDetailWindow_{"OnClickDetailWindow", this, &UIGuildPrivilege::OnClickDetailWindow};
    std::uint32_t level = 0;
};
