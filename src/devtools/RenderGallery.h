#pragma once
#include "engine/Component.h"

class Camera;
class Material;
class Mesh;
class RenderTarget;

// What the game can set on its renderer: bodies in every state, marks and lines, all looks of effects, and the effects
// on the whole picture, one after the other.
class RenderGallery : public Component {
public:
    enum Post { None, Bloom, Film, Tint, Blur, Rush, Depth, kPosts };

private:
    void OnWake() override;
    void OnFrame() override;
    void OnBeforeDrawing(Camera& camera);
    void OnAfterDrawing(Camera& camera);
    void OnFinishing(Camera& camera, const Shared<RenderTarget>& picture);
    SceneObject& Add(const char* name, Vector3 place, const Shared<Mesh>& mesh, const Shared<Material>& material = {});
    void AddStates();
    void AddMarks();
    void AddEffects();
    void OnClickPost() { post_ = static_cast<Post>((post_ + 1) % kPosts); }
    void OnClickWeather() { ++weather_; }

    Ref<SceneObject> eye_;
    Shared<RenderTarget> picture_;
    Shared<Material> film_;
    Post post_ = None;
    int weather_ = 0;
    Handler onClickPost_{"OnClickPost", this, &RenderGallery::OnClickPost, Absent};
    Handler onClickWeather_{"OnClickWeather", this, &RenderGallery::OnClickWeather, Absent};
};
