#pragma once
#include "core/NorwendBehaviour.h"

// Marks a help button until the player has pressed it for the first time, on any device.
class UIHelpButtonHighlight : public NorwendBehaviour {
public:
    Setting<std::string> gameSettingFlagKey{"gameSettingFlagKey", "FLAG_CLIENTSETTING_OPENED_HELP_"};

private:
    void OnFirstFrame() override;
    void OnClick() override;

    Template<SceneObject> highlightTemplate{"highlightTemplate"};
    Ref<SceneObject> highlightObject;
};
