#pragma once
#include <deque>
#include <map>
#include <optional>

#include "core/Instances.h"
#include "direction/cameras/FilmGrain.h"
#include "engine/Rendering.h"

class Camera;

enum class PostEffectSceneType { Field, Drama, Battle, EventScene };

// Gives the finished picture of the world its colours: a soft curve and darker edges always, a tint and the grain of
// old films where the story wants them. Each kind of scene remembers its own; they come and go softly, one after the
// other.
class PostEffectCamera : public ComponentInstance<PostEffectCamera> {
public:
    // From the table, by code. Only for the kind of scene that is shown, unless it is to be shown from now on.
    void SetPostEffect(std::uint32_t effectCode, PostEffectSceneType type, bool isSetSceneType);
    void SetPostEffectSceneType(PostEffectSceneType type);
    void EndPostEffectSceneType(bool isBattleOver = false);  // and forget what it had
    PostEffectSceneType ShownType() const { return shownType_; }
    // Behind a menu, the field has its natural colours.
    static bool CanDisplayPostEffect(PostEffectSceneType type);

    float Depth() const;
    void SetDepth(float depth);  // what lies in front of it keeps its own colours

private:
    struct PostEffectInfo {
        std::uint32_t PostEffectCode = 0;
        std::optional<Color> tint;
        bool isNoisy = false;
    };
    struct Change {
        PostEffectSceneType type;
        std::optional<PostEffectInfo> info;
        bool isSetSceneType = true, forgets = false;
    };

    void OnDefaultBuild() override;
    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override { RemoveInstance(); }
    void OnPostEffect(Camera& camera, const Shared<RenderTarget>& picture);

    void Queue(Change change);
    Routine MakeChanges();
    Routine Make(Change change);
    Routine FadeTo(float strength);

    PostEffectSceneType shownType_ = PostEffectSceneType::Field;
    std::optional<PostEffectInfo> shown_;
    std::map<PostEffectSceneType, PostEffectInfo> remembered_;
    std::deque<Change> changes_;
    RoutineHandle changing_;
    Shared<Material> film_;
    float strength_ = 0;
    FilmGrain grain_;
};
