#pragma once
// Only for WorldPainter: the pictures that cameras draw into, and the passes over whole ones.
#include <functional>
#include <map>
#include <memory>

#include "Rendering.h"
#include "ShaderProgram.h"

class PicturePainter : public Tracked {
public:
    using PictureOf = std::function<CanvasPicture*(const Texture&)>;
    explicit PicturePainter(PictureOf pictureOf);
    ~PicturePainter();

    // The same for the same owner, as long as it keeps its size and somebody draws into it. Only a deep one takes the
    // world.
    CanvasTarget& TargetFor(const Tracked& owner, int width, int height, bool isDeep);
    CanvasTarget* Find(const Tracked& owner);  // null as long as nobody has drawn into it
    void Exchange(const Tracked& a, const Tracked& b);
    void DropUnused();

    // What a pass without a target draws on, and the distances that the blur by distance knows.
    std::function<CanvasTarget*()> onCamera;
    struct Depth {
        unsigned texture = 0;
        float near = 0, far = 0;
    } depth;
    void Restore(const CanvasTarget& target);  // what passes have drawn, for a camera that draws over it

private:
    struct Target {
        std::unique_ptr<CanvasTarget> canvas;
        std::int64_t lastUse = 0;
    };
    struct Shader;
    static const Shader* FindShader(std::string_view name, int pass);
    void Draw(const ScreenPass& pass);
    void DrawOver(const Shader& shader, const Material& material, const CanvasPicture* source);
    void SetValues(ShaderProgram& program, const Material& material);
    ShaderProgram& ProgramOf(const Shader& shader);
    CanvasPicture& Plain(std::string_view name);  // of a value that nobody gives

    const PictureOf pictureOf_;
    std::map<std::pair<std::uint32_t, std::uint32_t>, Target> targets_;  // by the life of the owner
    struct Spare : Tracked {
    } spare_;  // owns what is drawn in place of a picture that is being read
    std::int64_t frame_ = 0;
    std::map<const Shader*, ShaderProgram> programs_;  // compiled at their first use
    std::map<std::string, CanvasPicture*, std::less<>> plain_;
    unsigned array_ = 0;
};
