#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/ScreenHold.h"

class Button;
class EquipmentSlotsController;
class Label;
class Toggle;
class UIAvatarComponent;

// The model of an entry of the collection: a silhouette while the player hasn't come as far, beside what the window
// tells, on narrow screens above it or, for those who want to look, on the whole screen.
class CharacterLibraryView : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;

    void ShowCharacter(const Shared<Character>& character, bool resetCam);  // null: nobody
    void ShowBoss(const Character& boss);
    void ShowNpc(const NorwendData::FieldNpcData& npc);
    bool IsPreviewMode() const { return isPreviewMode_; }
    void SwitchPreviewMode(bool isPreview);

private:
    using Person = Ptr<const NorwendData::PersonTableData>;

    void OnShown() override;
    void OnAvatarAnswer(std::uint32_t result);
    void OnLateFrame() override { UpdateViewport(); }  // the screen may be turned
    void OnHidden() override;
    void Begin(Person person, float radius);
    void OnAvatarLoaded();
    void UpdateViewport();
    void Place();
    void PlayMotions();
    void ShowVoice(Person person);
    void ShowAccessoryToggle();

    void OnClickPreview() { SwitchPreviewMode(true); }
    void OnClickMotion();
    void OnClickCommonAccessory();
    void OnClickTestVoice();

    Bound<UIAvatarComponent> avatarLoader{"avatarLoader"};
    Setting<Rect> defaultCharacterViewportRect{"defaultCharacterViewportRect", {0, 0, 0.5f, 1}},
        narrowCharacterViewportRect{"narrowCharacterViewportRect", {0, 0.5f, 1, 0.5f}},
        previewCharacterViewportRect{"previewCharacterViewportRect", {0, 0, 1, 1}};
    Bound<SceneObject> FrontUIRoot{"FrontUIRoot"};  // all but the way back
    Bound<Button> previewButton{"previewButton"}, voiceButton{"voiceButton"};
    Bound<Label> cvLabel{"cvLabel"};
    Bound<::Toggle> motionToggle{"motionToggle"}, commonAccessoryToggle{"commonAccessoryToggle", Absent};
    Bound<EquipmentSlotsController> equipmentSlotsController{"equipmentSlotsController", Absent};
    using Me = CharacterLibraryView;
    Handler onClickPreview_{"OnClickPreview", this, &Me::OnClickPreview, Absent},
        onClickMotion_{"OnClickMotion", this, &Me::OnClickMotion, Absent},
        onClickAccessory_{"OnClickCommonAccessory", this, &Me::OnClickCommonAccessory, Absent},
        onClickVoice_{"OnClickTestVoice", this, &Me::OnClickTestVoice, Absent};

    Shared<Character> character_;  // null for a boss and for people of the field
    Person person_;                // who stands there, in that outfit
    float radius_ = 0;
    std::uint32_t voiceOf_ = 0;  // a person's code
    bool isPreviewMode_ = false;
    ScreenHold preview_;
};
