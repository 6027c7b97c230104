#pragma once
#include "WindowBase.h"

class Label;

// A line of text that comes and goes: something was refused.
class UIWarningMessageWindow : public WindowBase {
public:
    enum class Type { Notice, Warning };
    struct SettingData {
        Setting<Type> type{"type"};
        Setting<Color> color{"color"};
        Setting<float> animationSpeed{"animationSpeed", 1};
    };
    Bound<Label> messageLabel{"messageLabel"};
    Bound<Animation> anim{"anim"};
    GroupList<SettingData, 2> settings{"settings"};

    static void OpenWarningMessageWindow(const std::string& message, Type type);
    void SetUp(const std::string& message, Type type);

private:
    void OnWake() override;
};
