#include "PicturePainter.h"

#include <algorithm>
#include <cmath>

#include "PictureShaders.h"

static constexpr int kFramesKept = 120;  // of a target that nobody draws into any more

struct PicturePainter::Shader {
    enum Blend { Replace, Mix, Add };
    std::string_view word;  // in the name of a material's shader
    int pass;               // -1: any
    Blend blend;
    const char* text;
    const char* defines = "";
};

PicturePainter::PicturePainter(PictureOf pictureOf) : pictureOf_(std::move(pictureOf)) {
    glGenVertexArrays(1, &array_);
    onScreenPass.Add(this, &PicturePainter::Draw);
}
PicturePainter::~PicturePainter() {
    for (const auto& [name, picture] : plain_)
        Canvas::Delete(picture);
    glDeleteVertexArrays(1, &array_);
}

// ---- Targets

static std::pair<std::uint32_t, std::uint32_t> KeyOf(const Tracked& owner) {
    return {owner.GetLife().slot, owner.GetLife().generation};
}

CanvasTarget& PicturePainter::TargetFor(const Tracked& owner, int width, int height, bool isDeep) {
    static const int samples = Canvas::HasGraphicsCard() ? 4 : 0;
    Target& target = targets_[KeyOf(owner)];
    if (!target.canvas || !target.canvas->Fits(width, height) || (isDeep && !target.canvas->IsDeep()))
        target.canvas = std::make_unique<CanvasTarget>(width, height, isDeep ? samples : 0, isDeep);
    target.lastUse = frame_;
    return *target.canvas;
}

CanvasTarget* PicturePainter::Find(const Tracked& owner) {
    const auto found = targets_.find(KeyOf(owner));
    if (found == targets_.end())
        return nullptr;
    found->second.lastUse = frame_;
    return found->second.canvas.get();
}

void PicturePainter::Exchange(const Tracked& a, const Tracked& b) {
    std::swap(targets_[KeyOf(a)].canvas, targets_[KeyOf(b)].canvas);
}

void PicturePainter::DropUnused() {
    ++frame_;
    std::erase_if(targets_, [this](const auto& entry) {
        return entry.second.lastUse < frame_ - kFramesKept || !IsAlive({entry.first.first, entry.first.second});
    });
}

// ---- Passes

// Grain, scratches and a mask that is dark in the corners; all else that nobody gives is white.
CanvasPicture& PicturePainter::Plain(std::string_view name) {
    const auto found = plain_.find(name);
    if (found != plain_.end())
        return *found->second;
    constexpr int kSize = 128;
    std::vector<std::uint32_t> pixels;
    std::uint32_t chance = 1;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            chance = chance * 1664525u + 1013904223u;
            const auto middle = [](int i) { return (static_cast<float>(i) + 0.5f) / kSize * 2 - 1; };
            std::uint32_t light = 255;
            if (name == "_GrainTex")
                light = chance >> 24;
            else if (name == "_ScratchTex")  // a faint column, which breaks off here and there
                light = x == 5 && y / 16 % 4 ? 20 : 0;
            else if (name == "_VignetteTex")
                light = static_cast<std::uint32_t>(
                    255 * Maths::Clamp01(1.2f - (middle(x) * middle(x) + middle(y) * middle(y)) * 0.4f));
            pixels.push_back(0xFF000000 | light * 0x010101);
        }
    auto* picture = Canvas::NewPicture(kSize, kSize, true);
    Canvas::Update(*picture, nullptr, pixels.data(), kSize * 4);
    return *(plain_[std::string(name)] = picture);
}

const PicturePainter::Shader* PicturePainter::FindShader(std::string_view name, int pass) {
    static constexpr Shader kShaders[] = {
        {"Copy", -1, Shader::Mix, PictureShaders::kCopy},
        {"SolidQuad", -1, Shader::Mix, PictureShaders::kSolid},
        {"RadialBlur", -1, Shader::Replace, PictureShaders::kRadialBlur},
        {"Blur", -1, Shader::Replace, PictureShaders::kBlur},
        {"DepthOfField", -1, Shader::Replace, PictureShaders::kDepthOfField},
        {"Bloom", 0, Shader::Add, PictureShaders::kBloomFirst},
        {"Bloom", 1, Shader::Replace, PictureShaders::kBloomLast},
        {"Bloom", 2, Shader::Replace, PictureShaders::kBloomShrink},
        {"Bloom", 3, Shader::Replace, PictureShaders::kBloomAcross, "#define WAY vec2(1.0, 0.0)\n"},
        {"Bloom", 4, Shader::Replace, PictureShaders::kBloomAcross, "#define WAY vec2(0.0, 1.0)\n"},
        {"MaskAdd", -1, Shader::Replace, PictureShaders::kMask, "#define MASK seen + mask * _Strength\n"},
        {"MaskSub", -1, Shader::Replace, PictureShaders::kMask, "#define MASK seen - mask * _Strength\n"},
        {"MaskMul", -1, Shader::Replace, PictureShaders::kMask,
         "#define MASK seen * mix(vec3(1.0), mask, _Strength)\n"},
        {"Vignette", -1, Shader::Replace, PictureShaders::kVignette},
    };
    const auto* shader = std::find_if(std::begin(kShaders), std::end(kShaders), [&](const Shader& s) {
        return name.find(s.word) != name.npos && (s.pass < 0 || s.pass == pass);
    });
    return shader == std::end(kShaders) ? nullptr : shader;
}

ShaderProgram& PicturePainter::ProgramOf(const Shader& shader) {
    const auto found = programs_.find(&shader);
    return found != programs_.end()
               ? found->second
               : programs_.try_emplace(&shader, PictureShaders::kVertex, shader.text, shader.defines).first->second;
}

void PicturePainter::SetValues(ShaderProgram& program, const Material& material) {
    const auto& values = material.All();
    for (const auto& [name, value] : values) {
        if (program.At(name) < 0 || std::holds_alternative<Shared<Texture>>(value))
            continue;
        if (std::holds_alternative<int>(value) || std::holds_alternative<float>(value))
            program.Set(name, material.Number(name));
        else
            program.Set(name, material.Vector(name));
    }
    for (const char* keyword : {"ENABLE_NOISE", "ENABLE_GRAYSCALE"})
        program.Set(keyword, material.HasKeyword(keyword) ? 1 : 0);
    int unit = 1;  // after the source
    for (const char* name : {"_BlurredTex", "_Small_4", "_Small_8", "_Small_16", "_Small_32", "_BaseTex", "_MaskTex",
                             "_VignetteTex", "_GrainTex", "_ScratchTex"}) {
        if (program.At(name) < 0)
            continue;
        const auto texture = material.Get<Shared<Texture>>(name);
        const CanvasPicture* picture = texture ? pictureOf_(*texture) : nullptr;
        glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
        glBindTexture(GL_TEXTURE_2D, (picture ? picture : &Plain(name))->id);
        const int wrap = std::string_view(name).starts_with("_Small") || name == std::string_view("_BlurredTex")
                             ? GL_CLAMP_TO_EDGE
                             : GL_REPEAT;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        program.Set(name, unit++);
        const auto find = [&](const auto& map, Vector2 usual) {
            const auto entry = map.find(name);
            return entry == map.end() ? usual : entry->second;
        };
        const Vector2 scale = find(material.textureScales, {1, 1}), offset = find(material.textureOffsets, {});
        program.Set(std::string(name) + "_ST", Vector4{scale.x, scale.y, offset.x, offset.y});
    }
}

void PicturePainter::DrawOver(const Shader& shader, const Material& material, const CanvasPicture* source) {
    ShaderProgram& program = ProgramOf(shader);
    program.Use();
    program.Set("_BaseColor", Vector4{1, 1, 1, 1});
    program.Set("_PostEffectStrength", 1.0f);
    program.Set("_Strength", 1.0f);
    SetValues(program, material);
    if (source)
        program.Set("pixel", Vector2{1 / static_cast<float>(source->width), 1 / static_cast<float>(source->height)});
    if (program.At("distances") >= 0) {
        constexpr int kUnit = 12;
        glActiveTexture(GL_TEXTURE0 + kUnit);
        glBindTexture(GL_TEXTURE_2D, depth.texture);
        program.Set("distances", kUnit);
        program.Set("depth", Vector2{depth.near, depth.far});
    }
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, source ? source->id : 0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_SCISSOR_TEST);
    const bool isClear = shader.blend == Shader::Mix && material.Vector("_BaseColor", {1, 1, 1, 1}).w < 1;
    shader.blend == Shader::Add || isClear ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
    shader.blend == Shader::Add ? glBlendFunc(GL_ONE, GL_ONE)
                                : glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE);
    glBindVertexArray(array_);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void PicturePainter::Draw(const ScreenPass& pass) {
    if (!pass.material)
        return;
    const Shader* shader = FindShader(pass.material->shader, pass.pass);
    CanvasTarget* target = pass.target ? Find(*pass.target) : onCamera ? onCamera() : nullptr;
    if (pass.target && (!target || !target->Fits(pass.target->Width(), pass.target->Height())))
        target = &TargetFor(*pass.target, pass.target->Width(), pass.target->Height(), false);
    const auto given = pass.material->Get<Shared<Texture>>("_MainTex");
    const CanvasTarget* from = pass.source ? Find(*pass.source) : nullptr;
    const CanvasPicture* source = from ? &from->picture : !pass.source && given ? pictureOf_(*given) : nullptr;
    if (!shader || !target || (pass.source && !source))
        return;
    const int width = target->picture.width, height = target->picture.height;
    if (source == &target->picture) {  // nothing can be read while it is drawn
        CanvasTarget& other = TargetFor(spare_, width, height, false);
        target->SwapPictures(other);
        source = &other.picture;
    }
    target->BeginPicture();
    const auto pixels = [](float part, int size) {
        return static_cast<int>(std::lround(part * static_cast<float>(size)));
    };
    glViewport(pixels(pass.part.x, width), pixels(1 - pass.part.y - pass.part.height, height),
               pixels(pass.part.width, width), pixels(pass.part.height, height));
    DrawOver(*shader, *pass.material, source);
}

void PicturePainter::Restore(const CanvasTarget& target) {
    static const Material plain{};
    target.Begin();
    if (target.IsSmoothed())
        DrawOver(*FindShader("Copy", 0), plain, &target.picture);
}
