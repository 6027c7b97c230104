#pragma once
#include "core/NorwendBehaviour.h"
#include "models/guild/GuildInfo.h"

class Label;
class UIIcon;
class UIItemDataIcon;

// A guild as lists and windows show it: who leads it, how large it is, and whom it looks for.
class UIGuildCellView : public NorwendBehaviour {
public:
    // `message` is what somebody has written with an invitation or application, or the guild of itself.
    void Setup(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting,
               const std::string& message);

private:
    Bound<UIItemDataIcon> leaderIcon{"leaderIcon"};
    Bound<UIIcon> flagIcon{"flagIcon"};
    Bound<Label> levelLabel{"levelLabel"}, nameLabel{"nameLabel"}, memberNumLabel{"memberNumLabel"},
        memberMaxLabel{"memberMaxLabel"}, contributionLabel{"contributionLabel"}, masterNameLabel{"masterNameLabel"};
    Bound<Label> messageContent{"messageContent", Absent};
    Bound<SceneObject> fullMark{"fullMark", Absent};
    BoundList<Label> requireLabel{"requireLabel", 4};  // permit, style, and both levels
};
