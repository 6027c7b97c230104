#pragma once
#include "UISnsConfirmDialog.h"

class InputField;
class Toggle;

// Posts a picture to the companion site, in the player's diary or as a comment on an event: which of them, the words, a
// last look. The site says first whether it would take it.
class UISnsOrisonDialog : public WindowBase {
public:
    void SetUp(const SharedPicture& picture);
    void Open() override;
    void Close() override;  // stays while something is written

private:
    enum class DialogType { Select, Input, View, Connect };
    enum class InputType { Dialy, Event };

    void Show(DialogType phase);
    void ShowButtons(bool isShown);  // without them the picture fills the screen
    void Begin(InputType type);
    void OnClickDialy() { Begin(InputType::Dialy); }
    void OnClickEvent() { Begin(InputType::Event); }
    void OnClickChangeNextPhase();
    void OnClickChangeBackPhase();
    void OnClickScope() { ShowButtons(!objHideRoot->IsActive()); }
    void OnClickClose();

    std::string Path() const;
    CompanionSite::Form FormOf(bool isDryRun) const;
    Routine Post();
    Routine MakeCharacter();
    void OnRefused();
    void OnPosted();

    BoundList<SceneObject> rootObjects{"rootObjects", 4};  // by DialogType
    Bound<SceneObject> objHideRoot{"objHideRoot"};
    Bound<TextureWidget> screenShotTexture{"screenShotTexture"};
    Bound<Label> LabelSecondTitle{"LabelSecondTitle"}, LabelThirdTitle{"LabelThirdTitle"},
        LabelThirdMessage{"LabelThirdMessage"}, scopeLabel{"scopeLabel"};
    Bound<InputField> inputSecondTitleMessage{"inputSecondTitleMessage"}, inputSecondMessage{"inputSecondMessage"};
    Bound<Toggle> publicCheck{"publicCheck"};
    using Me = UISnsOrisonDialog;
    Handler onClickDaily_{"OnClickDialy", this, &Me::OnClickDialy, Absent},
        onClickEvent_{"OnClickEvent", this, &Me::OnClickEvent, Absent},
        onClickNext_{"OnClickChangeNextPhase", this, &Me::OnClickChangeNextPhase, Absent},
        onClickBack_{"OnClickChangeBackPhase", this, &Me::OnClickChangeBackPhase, Absent},
        onClickScope_{"OnClickScope", this, &Me::OnClickScope, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    DialogType phase_{};
    InputType inputType_{};
    SharedPicture picture_;
    CompanionSite site_;
};
