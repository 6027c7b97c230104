#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"

class Camera;
class Viewport;

// Shows models inside the interface: a place for them with a camera of its own.
class UIModelView : public NorwendBehaviour {
public:
    Bound<SceneObject> ModelRoot{"ModelRoot"};
    Template<Camera> CameraTemplate{"CameraTemplate"};
    Event<UIModelView&> OnEnableAction;  // it is shown

    void AddModel(SceneObject& model);  // faces the camera
    void AddCharacterRootController();
    void UsePostEffect(bool use);
    ::Camera* GetCamera() const { return camera_.Get(); }

private:
    void OnDefaultBuild() override;
    void OnWake() override;
    void OnShown() override { OnEnableAction.Raise(*this); }
    Ref<::Camera> camera_;
};

// Keeps several views far enough from each other that none sees the models of the next.
class UIModelViewRootController : public NorwendBehaviour {
public:
    Template<UIModelView> UIModelViewTemplate{"UIModelViewTemplate"};

    UIModelView* AddUIModelView();
    void RemoveUIModelView(UIModelView& view);
    void ClearUIModelView();
    void Reposition(UIModelView& view);
    static float GetCameraSightWidth(const Camera& camera);

private:
    void OnDefaultBuild() override;
    std::vector<Ref<UIModelView>> views_;
};

// Brings the model of a view nearer, and back after a while.
class ModelViewCameraZoom : public NorwendBehaviour {
public:
    enum class ZOOMSTATE { DEFAULT, ZOOMIN, ZOOM, ZOOMOUT };
    Bound<SceneObject> m_ViewModel{"m_ViewModel"};
    Setting<float> m_ZoomSize{"m_ZoomSize", 1};
    Setting<Vector3> m_ZoomModelPosition{"m_ZoomModelPosition", {0, -267, 521}};
    Setting<float> m_ZoomTime{"m_ZoomTime", 1};              // seconds of the movement
    Setting<float> AutoZoomEndTime{"m_AutoZoomEndTime", 5};  // seconds until it goes back
    Callback<> OnZoomoutStart;

    void RequestZoomIn();
    void RequestZoomOut();
    void AllongementAutoZoomReset();  // stays longer
    ZOOMSTATE State() const { return state_; }

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Turn(ZOOMSTATE state);

    Ref<Viewport> viewport_;
    float defaultSize_ = 0;
    Vector3 defaultModelPosition_;
    ZOOMSTATE state_ = ZOOMSTATE::DEFAULT;
    float elapsedTime_ = 0, zoomEndWaitTime_ = 0;
};

// Follows another camera, which is found by its name and may come later.
class ImitationCamera : public NorwendBehaviour {
public:
    Setting<std::string> m_cameraName{"m_cameraName"};
    Setting<float> m_cameraSearchTime{"m_cameraSearchTime", 3};  // seconds between two searches

    bool CameraSearch();

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    Ref<Camera> camera_, imitationCamera_;
    float workTime_ = 0;
};
