#pragma once
#include "engine/Routine.h"
#include "ui/windows/WindowBase.h"

class ReferenceTextureDescription;
class Sprite;
class Toggle;

// A picture that tells what is special about somebody who has joined. The player may have seen enough of it.
class UIJoinDescription : public WindowBase {
public:
    enum class DialogType { Mercenary, Legend };
    // Ends when he has read it, or doesn't want to.
    static Routine ShowOnce(DialogType type, std::string name);
    void SetType(DialogType type, const std::string& name, const Callback<>& action);

private:
    void OnClickCheckbox();
    void OnTap();

    Bound<ReferenceTextureDescription> picture{"picture"};
    Bound<Sprite> portrait{"portrait"};  // in its place until somebody draws it
    Bound<Toggle> skipToggle{"skipToggle"};
    Setting<int> mercenaryDescriptionID{"mercenaryDescriptionID"}, legendDescriptionID{"legendDescriptionID"};
    Handler onClickCheckbox_{"OnClickCheckbox", this, &UIJoinDescription::OnClickCheckbox, Absent};
    BackHandler onTap_{"OnTap", this, &UIJoinDescription::OnTap};

    DialogType dialogType_{};
    Callback<> endAction_;
};
