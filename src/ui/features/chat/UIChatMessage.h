#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Ref.h"

class Label;
class UIIcon;

namespace Norwend::Models {
struct ChatLogModelInfo;
}

// A line of the chat over the field: short, without links and pictures.
class UIChatMessage : public NorwendBehaviour {
public:
    using Info = Norwend::Models::ChatLogModelInfo;
    struct MessageTypeColor {
        Setting<std::uint32_t> ChatType{"ChatType"};
        Setting<Color> Colour{"Color", Color::White()};
    };
    GroupList<MessageTypeColor, 16> messageTypeColors{"messageTypeColors"};

    void SetupLog(const Shared<Info>& info);
    void ShowMessageBalloon() const;  // over who has said it
    static std::string GetLogMessage(const Info& info);

private:
    Bound<Label> nameLabel{"nameLabel"}, messageLabel{"messageLabel"};
    Bound<UIIcon> icon{"icon", Absent};
    Shared<Info> info_;
    std::optional<Color> usualColor_;  // of kinds that have none of their own
};
