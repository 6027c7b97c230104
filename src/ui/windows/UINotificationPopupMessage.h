#pragma once
#include <optional>

#include "PopupMessage.h"

class Panel;

class UINotificationPopupMessage : public PopupMessage {
public:
    Bound<Panel> panel{"panel"};
    Setting<int> defaultDepth{"defaultDepth", 500};
    static void CreatePopup(SceneObject& parent, const std::string& msg, std::optional<int> depth = {});
    // What the player needn't answer, whatever he is at.
    static void TellOnTheWay(const std::string& msg);
    void Setup(const std::string& msg, std::optional<int> depth);
};
