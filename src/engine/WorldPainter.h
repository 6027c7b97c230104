#pragma once
// Only for the screen: draws what cameras see of the world.
#include <array>
#include <memory>
#include <unordered_map>
#include <vector>

#include "Canvas.h"
#include "MeshStore.h"
#include "PicturePainter.h"
#include "Rendering.h"

class Camera;

class WorldPainter {
public:
    explicit WorldPainter(PicturePainter::PictureOf pictureOf);  // takes a while: the shaders are compiled
    ~WorldPainter();

    void Collect();  // once a frame, before all else: where everything stands

    // Each draws into its target, or into one for the whole screen: that is the result, null when none draws there.
    const CanvasTarget* DrawCameras(const std::vector<Camera*>& cameras, int width, int height);
    // What a camera sees for a place in the interface, in a light of its own and with nothing behind it.
    CanvasPicture* DrawView(const Camera& camera, int width, int height, float fullSize);
    CanvasPicture* PictureOf(const RenderTarget& target);  // null as long as nobody has drawn into it

private:
    struct BoneRange {
        int first = 0, count = 0;
    };
    struct Item {  // what one material covers of a renderer
        const Renderer* renderer;
        const Material* material;
        const MeshStore::Shape* shape;
        std::size_t part;
        BoneRange bones;
        Vector3 middle;
        Vector3 sides[3];  // from there to the faces of a box around it
        float radius;      // of a ball around that
        bool isStill;      // for a while already
    };
    struct Rest {  // how long a renderer hasn't moved
        std::uint32_t generation = 0;
        int frames = 0;
        std::array<float, 12> place{};
    };
    struct Glow {
        Spark spark;
        int layer;
    };
    struct Lamp {
        Vector4 place;  // and its reach
        Vector3 color;
    };
    struct Eye;
    struct Mood;
    struct Quad;
    struct ShadowView;
    struct Parts;
    using Items = std::vector<const Item*>;

    BoneRange BonesOf(const Renderer& renderer);
    bool IsStill(const Renderer& renderer, const BoneRange& bones);
    void AddBone(const Pose& pose);
    void CollectItems(const Renderer& renderer);
    void CollectSparks();
    CanvasTarget* ScreenTarget();
    void FinishScreen(Camera& camera);

    void DrawWorld(const Eye& eye, const Mood& mood);
    bool HasDome(const Eye& eye) const;
    Vector3 ZenithOf(const Eye& eye, const Mood& mood) const;  // the colour of the sky above
    void DrawSky(const Eye& eye, const Mood& mood);

    // ---- WorldPainterLight.cpp
    Mood MoodOfWorld() const;
    void DrawShadows(const Eye& eye, Mood& mood);
    bool DrawStillShadows(Vector3 toSun, Vector3 focus, float reach);

    // ---- WorldPainterSurfaces.cpp
    void DrawSurfaces(const Items& items, const Eye& eye, const Mood& mood);
    void SetSurface(ShaderProgram& program, const Item& item, const Mood& mood, bool isRich);
    void SetLamps(ShaderProgram& program, const Item& item, const Mood& mood);
    void DrawSeeThrough(Items items, const Eye& eye, const Mood& mood);
    void DrawMark(const Item& item, const Eye& eye);
    void DrawWater(const Item& item, const Eye& eye, const Mood& mood);
    void DrawOutlines(const Items& items, const Eye& eye);
    void BindPicture(ShaderProgram& program, const Item& item);
    void DrawItem(const Item& item, int bones) const;

    // ---- WorldPainterSparks.cpp
    void DrawSparks(const Eye& eye, const Mood& mood);
    std::vector<Quad> QuadsOf(const Eye& eye, const Mood& mood) const;

    MeshStore meshes_;
    PicturePainter pictures_;
    const PicturePainter::PictureOf pictureOf_;
    int frames_ = 0;
    std::vector<Item> items_;
    std::vector<Glow> glows_;
    std::vector<const LineRenderer*> lines_;
    std::unordered_map<std::uint32_t, Rest> rests_;                      // by the life of the renderer
    const Item* dome_ = nullptr;                                         // whose material colours the sky
    std::vector<float> bones_;                                           // three rows of four, each
    std::map<std::pair<const SceneObject*, int>, BoneRange> skeletons_;  // the parts of a character share one
    std::unique_ptr<Parts> parts_;

    // While cameras draw
    const Camera* drawing_ = nullptr;
    int width_ = 0, height_ = 0;  // of the screen's picture of the world
    bool isScreenDrawn_ = false;
    Shared<RenderTarget> finished_;
};
