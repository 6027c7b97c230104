// Everything that has a surface: solid things, their outlines, marks, water and what fades.
#include <algorithm>
#include <cmath>
#include <utility>

#include "Time.h"
#include "WorldPainterParts.h"

using namespace WorldPaint;

static constexpr std::size_t kMostBlendShapes = 8, kMostLamps = 4;  // as the shaders have them

static bool IsDark(Vector3 color) {
    return color.x <= 0 && color.y <= 0 && color.z <= 0;
}

// Whether it needs more than light and colours.
static bool IsRich(const Material* m, const MeshStore::Shape& shape) {
    if (shape.isJoined || (m && shape.hasTexture && m->Has("_MainTex")))
        return true;
    if (!m)
        return false;
    for (const char* name : {"_Additional", "_Add", "_RimLight", "_SheenColor", "_BloomColor"})
        if (!IsDark(Plain(m->Vector(name))))
            return true;
    return m->Number("_Gray") > 0 || m->Number("_Negative") > 0 || m->Number("_FogInfluence", 1) < 1 ||
           m->Number("_SpecularShinness") > 0 || m->Has("_HairColor1") || KindOf(m).isPlant;
}

void WorldPainter::DrawItem(const Item& item, int bones) const {
    glUniform4fv(bones, item.bones.count * 3, &bones_[static_cast<std::size_t>(item.bones.first) * 12]);
    glBindVertexArray(item.shape->array);
    const int first = item.shape->parts[item.part];
    glDrawArrays(GL_TRIANGLES, first, item.shape->parts[item.part + 1] - first);
}

void WorldPainter::BindPicture(ShaderProgram& program, const Item& item) {
    const Material* m = item.material;
    const auto texture = m && item.shape->hasTexture ? m->Get<Shared<Texture>>("_MainTex") : nullptr;
    const CanvasPicture* picture = texture ? pictureOf_(*texture) : nullptr;
    glBindTexture(GL_TEXTURE_2D, (picture ? picture : parts_->white)->id);
    if (!picture)
        return;
    for (const unsigned wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_REPEAT);
    const auto find = [](const auto& map, Vector2 usual) {
        const auto found = map.find("_MainTex");
        return found == map.end() ? usual : found->second;
    };
    const Vector2 scale = find(m->textureScales, {1, 1}), offset = find(m->textureOffsets, {});
    program.Set("texturePart", Vector4{scale.x, scale.y, offset.x, offset.y});
}

// Those that reach it: its own first, then the strongest.
void WorldPainter::SetLamps(ShaderProgram& program, const Item& item, const Mood& mood) {
    static constexpr std::pair<const char*, const char*> kOwn[] = {{"_PointLight1_XYZ_R", "_PointLight1_RGB"},
                                                                   {"_PointLight2_XYZ_R", "_PointLight2_RGB"},
                                                                   {"_PointLight3_XYZ_R", "_PointLight3_RGB"}};
    constexpr float kOwnStrength = 0.45f;  // they are told about three times as strong as the world's
    std::vector<std::pair<float, Lamp>> lamps;
    for (const auto& [place, color] : kOwn)
        if (const Vector4 at = item.material ? item.material->Vector(place) : Vector4(); at.w > 0)
            lamps.push_back({1e6f, {at, Plain(item.material->Vector(color)) * kOwnStrength}});
    for (const Lamp& lamp : mood.lamps)
        if (const float far = Distance(Plain(lamp.place), item.middle) - item.radius; far < lamp.place.w)
            lamps.push_back({lamp.place.w - far, lamp});
    if (lamps.size() > kMostLamps) {
        std::partial_sort(lamps.begin(), lamps.begin() + kMostLamps, lamps.end(),
                          [](const auto& a, const auto& b) { return a.first > b.first; });
        lamps.resize(kMostLamps);
    }
    Vector4 places[kMostLamps];
    Vector3 colors[kMostLamps];
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        places[i] = lamps[i].second.place;
        colors[i] = lamps[i].second.color;
    }
    program.Set("lampCount", static_cast<int>(lamps.size()));
    if (lamps.empty())
        return;
    glUniform4fv(program.At("lamps"), kMostLamps, &places[0].x);
    glUniform3fv(program.At("lampColors"), kMostLamps, &colors[0].x);
}

void WorldPainter::SetSurface(ShaderProgram& program, const Item& item, const Mood& mood, bool isRich) {
    static const Material plain{};
    const Material& m = item.material ? *item.material : plain;
    const Kind& kind = KindOf(&m);
    const ShaderValues& globals = GetRenderSettings().globals;
    constexpr Vector4 kWhite{1, 1, 1, 1};
    const Vector3 hair = Squared(m.Vector("_HairColor0", kWhite));
    Vector3 tint = Scale(Scale(Squared(m.Vector("_Modulate", kWhite)), Squared(m.Vector("_Color", kWhite))), hair);
    if (!item.shape->hasColors)
        tint = Scale(tint, {0.48f, 0.43f, 0.32f});
    program.Set("tint", tint);
    program.Set("opacity", OpacityOf(&m));
    // Characters bring their light along.
    Vector3 sun = mood.sun;
    Mood::Sky sky = mood.sky;
    constexpr float kSunOfCharacters = 0.45f, kSkyOfCharacters = 4;  // of the usual values, to look like the world
    constexpr float kFromGround = 0.2f;  // of the sun: it softens what lies below a face, such as its chin
    if (kind.isInHouse && globals.Has("_NorwendLightColor")) {
        sun = Plain(globals.Vector("_NorwendLightColor"));
        sky = Mood::Sky::Even(Plain(globals.Vector("_NorwendAmbientColor")));
    }
    if (m.Has("_CharaLight"))
        sun = Plain(m.Vector("_CharaLight")) * kSunOfCharacters;
    if (m.Has("_CharaAmbient")) {
        sky = Mood::Sky::Even(Plain(m.Vector("_CharaAmbient")) * kSkyOfCharacters);
        sky.fall = sun * -kFromGround;
    }
    sun = sun * (1 + m.Number("_ForceLightIntensity"));
    Mood::SetLight(program, sun, sky);
    const bool isCharacter = m.Has("_CharaLight");
    // Lamps and fires warm whoever stands beside them, but don't burn out his colours.
    constexpr float kMostAtLamps = 1.05f;
    const Vector3 own = sun + sky.side;
    program.Set("mostLight", isCharacter ? std::max({kMostAtLamps, own.x, own.y, own.z}) : 0.0f);
    program.Set("hatch", globals.Vector(isCharacter ? "_hatch_parameter_chara" : "_hatch_parameter_bg", {0, 1, 0, 1}));
    program.Set("hatchColor", Squared(globals.Vector(isCharacter ? "_hatch_color_chara" : "_hatch_color_bg", kWhite)));
    if (!isRich)
        return;
    const Vector4 bloom = m.Vector("_BloomColor"), add = m.Vector("_Add");
    const bool isWeb = m.Has("_MaskTexOffset");
    program.Set("web", isWeb ? Plain(bloom) : Vector3());
    program.Set("webPlace", m.Vector("_MaskTexOffset"));
    program.Set("add", Squared(m.Vector("_Additional")) + Plain(add) * std::max(add.w, 0.0f) +
                           Plain(bloom) * (isWeb ? 0 : 0.3f));
    const auto setEdge = [&](const char* name, const char* value) {
        Vector4 color = m.Vector(value);
        color.w = std::max(color.w, 0.1f);
        program.Set(name,
                    Vector4{color.x * color.x * 0.5f, color.y * color.y * 0.5f, color.z * color.z * 0.5f, color.w});
    };
    setEdge("rim", "_RimLight");
    setEdge("sheen", "_SheenColor");
    const float shine = mood.hasGlints ? m.Number("_SpecularShinness") : 0;
    const Vector3 glint = sun * 0.5f;
    program.Set("glint", Vector4{glint.x, glint.y, glint.z, shine > 1 ? shine : shine * 128});
    const float shadow = m.Has("_HairColor1") ? Maths::Clamp01(m.Number("_HairShadowPower", 1)) : 0;
    const Vector3 dark = Squared(m.Vector("_HairColor1", kWhite));
    const auto shade = [shadow](float own, float light) { return 1 + (own / std::max(light, 0.02f) - 1) * shadow; };
    program.Set("shadeTint", Vector3{shade(dark.x, hair.x), shade(dark.y, hair.y), shade(dark.z, hair.z)});
    program.Set("gray", m.Number("_Gray"));
    program.Set("grayColor", Squared(m.Vector("_GrayColor", kWhite)));
    program.Set("negative", m.Number("_Negative"));
    program.Set("fogInfluence", m.Number("_FogInfluence", 1));
    program.Set("sway", kind.isPlant ? Plain(globals.Vector("_PlantWaveOffset")) : Vector3());
    BindPicture(program, item);
}

// One after the other as they come, with few changes of what is set.
void WorldPainter::DrawSurfaces(const Items& items, const Eye& eye, const Mood& mood) {
    const ShaderValues& globals = GetRenderSettings().globals;
    const bool isHatched =
        std::ranges::any_of(std::array{"_hatch_parameter_chara", "_hatch_parameter_bg"}, [&](auto name) {
            return globals.Vector(name, {0, 1, 0, 1}).w < 1;
        });
    const Material* last = nullptr;
    for (const bool isRich : {false, true}) {
        ShaderProgram& program = isRich ? parts_->rich : isHatched ? parts_->hatched : parts_->surface;
        bool isFirst = true, hadColors = false;
        for (const Item* item : items) {
            if (IsRich(item->material, *item->shape) != isRich)
                continue;
            if (std::exchange(isFirst, false)) {
                mood.SetFor(program, eye);
                program.Set("shine", mood.shine);
                hadColors = !item->shape->hasColors;
            }
            if (isRich || item->material != last || hadColors != item->shape->hasColors)
                SetSurface(program, *item, mood, isRich);
            last = item->material;
            hadColors = item->shape->hasColors;
            SetLamps(program, *item, mood);
            if (const auto* skin = dynamic_cast<const SkinnedRenderer*>(item->renderer)) {
                float weights[kMostBlendShapes];
                for (std::size_t i = 0; i < kMostBlendShapes; ++i)
                    weights[i] = skin->BlendShapeWeight(i) / 100;
                glUniform1fv(program.At("weights"), kMostBlendShapes, weights);
            }
            DrawItem(*item, program.At("bones"));
        }
    }
}

void WorldPainter::DrawOutlines(const Items& items, const Eye& eye) {
    constexpr float kPixels = 0.0022f;  // of the picture's height, about
    const ShaderValues& globals = GetRenderSettings().globals;
    const float near = globals.Number("_EdgeNear", 3), far = std::max(globals.Number("_EdgeFar", 40), near + 0.1f);
    ShaderProgram& program = parts_->outline;
    bool isFirst = true;
    for (const Item* item : items) {
        const Vector4 edge = item->material ? item->material->Vector("_EdgeColor") : Vector4();
        const float distance = eye.DistanceOf(item->middle);
        const float width = edge.w * Maths::Clamp01((2 * far - distance) / far);
        if (width <= 0)
            continue;
        if (std::exchange(isFirst, false)) {
            program.Use();
            program.Set("toScreen", eye.ToScreen());
            program.Set("eye", eye.place);
            glCullFace(GL_FRONT);
        }
        meshes_.AddOutline(*item->renderer->ShownMesh());
        program.Set("tint", Plain(edge));
        program.Set("width", width * kPixels * eye.slope.y * 2);
        DrawItem(*item, program.At("bones"));
    }
    glCullFace(GL_BACK);
}

// ---- What lets through what is behind it

void WorldPainter::DrawMark(const Item& item, const Eye& eye) {
    const bool isMirror = KindOf(item.material).type == Kind::Mirror;
    ShaderProgram& program = isMirror ? parts_->mirror : parts_->mark;
    program.Use();
    program.Set("toScreen", eye.ToScreen());
    program.Set("eye", eye.place);
    Vector4 tint = item.material->Vector("_Color", {1, 1, 1, 1});
    tint.w *= item.material->Number("_Opacity", 1);
    program.Set("tint", tint);
    BindPicture(program, item);
    if (const auto seen = isMirror ? item.material->Get<Shared<Texture>>("_ReflectionTex") : nullptr)
        if (const CanvasTarget* target = pictures_.Find(*seen))
            glBindTexture(GL_TEXTURE_2D, target->picture.id);
    glDisable(GL_CULL_FACE);
    DrawItem(item, program.At("bones"));
    glEnable(GL_CULL_FACE);
}

void WorldPainter::DrawWater(const Item& item, const Eye& eye, const Mood& mood) {
    ShaderProgram& program = parts_->water;
    mood.SetFor(program, eye);
    const Material& m = *item.material;
    program.Set("time", std::fmod(static_cast<float>(Time::Now()), 6283.185f));
    const float scroll = m.Number("_uv_scroll") * 4;
    program.Set("scroll", Vector2{scroll, scroll * 0.3f});
    program.Set("relief", GetRenderSettings().globals.HasKeyword("NORMALMAP_OFF") ? 0.0f : 1.0f);
    program.Set("glint", mood.hasGlints ? 1.0f : 0.0f);
    const Vector4 from = GetRenderSettings().globals.Vector("_FakeSpecularDirection_River");
    program.Set("glintFrom", Vector4{-from.x, -from.y, -from.z, from.w});
    program.Set("tint", Squared(m.Vector("_Color", {0.25f, 0.55f, 0.6f, 1})));
    DrawItem(item, program.At("bones"));
}

// The farthest first. Whatever fades as a whole covers its own inside.
void WorldPainter::DrawSeeThrough(Items items, const Eye& eye, const Mood& mood) {
    const auto order = [&](const Item* item) {  // the parts of a character stay together
        const float* bone = &bones_[static_cast<std::size_t>(item->bones.first) * 12];
        const int queue = item->material->renderQueue;
        return std::tuple(queue > kTransparentQueue ? queue : 3000, -eye.DistanceOf({bone[3], bone[7], bone[11]}),
                          item->bones.first);
    };
    std::stable_sort(items.begin(), items.end(), [&](const Item* a, const Item* b) { return order(a) < order(b); });
    for (auto first = items.begin(); first != items.end();) {
        const auto end =
            std::find_if(first, items.end(), [&](const Item* item) { return order(item) != order(*first); });
        Items fading;
        for (; first != end; ++first) {
            const Kind::Type type = KindOf((*first)->material).type;
            if (type == Kind::Water)
                DrawWater(**first, eye, mood);
            else if (type == Kind::Mark || type == Kind::Mirror)
                DrawMark(**first, eye);
            else
                fading.push_back(*first);
        }
        if (fading.empty())
            continue;
        glDepthMask(true);
        glColorMask(false, false, false, false);
        parts_->shadow.Use();
        parts_->shadow.Set("toScreen", eye.ToScreen());
        for (const Item* item : fading)
            DrawItem(*item, parts_->shadow.At("bones"));
        glColorMask(true, true, true, true);
        glDepthMask(false);
        DrawSurfaces(fading, eye, mood);
    }
}
