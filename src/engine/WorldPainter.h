#pragma once
// Only for the screen: draws what cameras see of the world.
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "Canvas.h"
#include "Rendering.h"

class Camera;

class WorldPainter {
public:
    WorldPainter();  // takes a while: the shaders are compiled
    ~WorldPainter();

    void Collect();  // once a frame, before all else: where everything stands

    // Each draws into its target, or into one for the whole screen: that is the result, null when none draws there.
    const CanvasTarget* DrawCameras(const std::vector<Camera*>& cameras, int width, int height);
    // What a camera sees for a place in the interface, in a light of its own and with nothing behind it.
    CanvasPicture* DrawView(const Camera& camera, int width, int height, float fullSize);
    CanvasPicture* PictureOf(const RenderTarget& target);  // null as long as no camera has drawn into it

private:
    struct Shape {                            // a mesh on the graphics card
        unsigned array = 0, buffers[2] = {};  // corners, and where blend shapes draw them
        int count = 0;
        Vector3 middle;
        float radius = 0;
    };
    struct BoneRange {
        int first = 0, count = 0;
    };
    struct Item {
        const Renderer* renderer;
        const Shape* shape;
        BoneRange bones;
        Vector3 middle;
        float radius;
    };
    struct Target {
        std::unique_ptr<CanvasTarget> canvas;
        std::int64_t lastUse = 0;
    };
    using Key = std::pair<std::uint32_t, std::uint32_t>;  // the life of a mesh, camera or picture
    struct Eye;
    struct Mood;
    struct Parts;

    const Shape& ShapeOf(const Mesh& mesh);
    BoneRange BonesOf(const Renderer& renderer);
    void AddBone(const Pose& pose);
    Mood MoodOfWorld() const;
    CanvasTarget& TargetFor(const Tracked& owner, int width, int height);
    void DrawShadows(const Eye& eye, Mood& mood);
    void DrawWorld(const Eye& eye, const Mood& mood);
    void DrawSurfaces(const std::vector<const Item*>& seen, const Mood& mood, bool isTransparent);
    void DrawSparks(const Eye& eye);
    void DrawItem(const Item& item, int bones);
    void DropUnused();

    std::map<Key, Shape> shapes_;
    std::map<Key, Target> targets_;
    std::int64_t frame_ = 0;
    std::vector<Item> items_;
    std::vector<const SparkRenderer*> sparks_;
    std::vector<Light*> lights_;
    std::vector<float> bones_;                                           // three rows of four, each
    std::map<std::pair<const SceneObject*, int>, BoneRange> skeletons_;  // the parts of a character share one
    std::unique_ptr<Parts> parts_;
};
