#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;
class UIIcon;

// A guild in the ranking of a season, or a member in that of his guild.
class UIGuildMissionRankingCell : public NorwendBehaviour {
public:
    struct Row {
        std::uint32_t rank = 0;  // 0: none yet
        std::string name{};
        std::uint32_t point = 0;
        std::uint32_t guildId = 0, flagId = 0;  // of a guild
        std::uint32_t accountId = 0;            // of a member
        bool isOwn = false;
    };
    void SetUp(const Row& row);
    Callback<const Row&> onClickDetailButton;

private:
    void OnClickDetailButton() { onClickDetailButton(row_); }
    Bound<Label> rankLabel{"rankLabel"}, pointLabel{"pointLabel"}, nameLabel{"nameLabel"}, classLabel{"classLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Setting<Color> normalLabelColor{"normalLabelColor", Color::White()},
        selectLabelColor{"selectLabelColor", Color::White()};
    Handler onClick_{"OnClickDetailButton", this, &UIGuildMissionRankingCell::OnClickDetailButton, Absent};
    Row row_;
};
