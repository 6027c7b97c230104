#pragma once
#include <optional>

#include "engine/Callback.h"
#include "ui/widgets/UIAvatarModel.h"
#include "ui/widgets/UIModelLoader.h"

class UIModelTransformComponent;
class UIModelView;
class WindowBase;

// Shows one character in a window, which the player may turn and look at from near. Its default build brings the
// Viewport that shows it, and the widget that is touched:
//
//     avatar->OnAvatarLoaded += {this, &UIFittingWindow::OnLoaded};  // once; then it is empty again
//     avatar->BuildAvatar({.CharacterCode = code, .Avatar = avatar}, {.costumeCode = costume}, false);
class UIAvatarComponent : public NorwendBehaviour {
public:
    struct Clothes {
        std::uint64_t costumeCode = 0;
        bool isHideWeponLeft = false, isHideWeponRight = false;
    };
    Setting<Rect> cameraViewportRect{"cameraViewportRect", {0, 0, 1, 1}};
    Setting<Rect> uprightViewportRect{"uprightViewportRect"};  // on an upright screen; without a size: the same
    Setting<Vector2> cameraShift{"cameraShift"};               // of the picture, in halves of its size
    Bound<UIModelLoader> loader{"loader", Absent};

    // ---- Each takes the place of the one before. Without a reset it keeps the pose and zoom that the player gave it.
    void BuildAvatar(const UIAvatarModel& model, const Clothes& clothes, bool resetCam);
    void BuildLibraryAvatar(const UIAvatarModel& model, Ref<WindowBase> detailWindow, const Clothes& clothes,
                            bool resetCam);
    void BuildEventBonusCharacter(const UIAvatarModel& model, const Clothes& clothes, bool resetCam);
    void BuildFittingCoatumeAvatar(const UIAvatarModel& model, const Clothes& clothes, bool resetCam);
    void BuildNpcCharacter(const UIAvatarModel& model);
    void BuildLibraryBossCharacter(const UIAvatarModel& model, Ref<WindowBase> detailWindow);  // seen once it is whole
    void UnloadAvatar();

    Callback<> OnAvatarLoaded, OnAvatarSetup;         // the second one when it can be touched too
    Ref<UIModelView> View;                            // none before the first build
    std::optional<UIAvatarModel> BuildedAvatarModel;  // with its model as soon as that is there

    void UpdateViewportRect(const Rect& rect);
    void UpdateCameraShift(Vector2 shift);
    void Refresh();  // of the camera
    void SetFovToDefault();
    void ActiveInput(bool active);

private:
    void OnDefaultBuild() override;
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
    void OnRemoved() override { UnloadAvatar(); }
    bool Prepare(const UIAvatarModel& model, bool resetCam);
    void Load(const UIAvatarModel& model, bool resetCam, const Callback<>& load);
    void BuildPlayer(const UIAvatarModel& model, const Clothes& clothes, bool resetCam, UIModelLoader::Look look);
    void OnLoaded(std::uint32_t index, SceneObject* model, Component* motionController);
    void OnBossRoot(SceneObject* body) { bossBody_ = body; }
    Routine LoadBossParts(Ref<Component> motionController);
    void ShowModel(SceneObject& model, Ref<Component> motionController);
    void InputWidgetSetting(SceneObject& model);

    Ref<UIModelTransformComponent> transform_;
    Ref<SceneObject> bossBody_;
    bool isInputWanted_ = true, resetCam_ = true, isUpright_ = false;
    Callback<> load_;  // of the model that is on its way
};
