/*
 * Passes settings for outlines, strokes and glints to the shaders as global values. Outlines are
 * written when their component is shown, strokes and glints in every frame, so changes to these
 * two arrive with the next frame. The globals are shared by name: of two components that write the
 * same one, the later wins.
 */
#include "DrawingControllers.h"

#include "engine/ComponentType.h"
#include "engine/EnumNames.h"
#include "engine/Rendering.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/MapInfo.h"

COMPONENT(CharacterEdgeController);
COMPONENT(HatchingController);
COMPONENT(FakeSpecularCamera);

void CharacterEdgeController::OnShown() {
    auto& globals = GetRenderSettings().globals;
    // Written only here, so a distance changed afterwards needs the component to be shown again.
    globals.Set("_EdgeNear", CharactorEdgeNear.Get());
    globals.Set("_EdgeFar", CharactorEdgeFar.Get());
}

// ---- Strokes

void HatchingController::SetHatchParam(std::uint32_t mapcode) {
    const auto& map = Norwend::Zoz::DatabaseAsset::GetInstance().GetMapInfo(mapcode);
    // Only the background follows the map; its HatchChangeTime stays as set, and so do the strokes
    // of characters.
    BG.HatchShadowStrength = map.hatchShadowStrengthBg;
    BG.HatchColorStrength = map.hatchColorStrengthBg;
    BG.HatchResolution = map.hatchResolutionBg;
    // From 0 to 255 into 0 to 1: 51 becomes 0.2.
    const auto part = [](std::uint8_t value) { return static_cast<float>(value) / 255; };
    BG.HatchColor = Color{part(map.hatchColorBgR), part(map.hatchColorBgG), part(map.hatchColorBgB), 1};
}
void HatchingController::Publish(Strokes& strokes, const char* parameter, const char* color) {
    constexpr float kShift = 0.4f;
    strokes.sinceChange += Time::Delta();
    if (strokes.HatchChangeTime > 0 && strokes.sinceChange > strokes.HatchChangeTime) {
        strokes.sinceChange = 0;
        // Steps of 0.4 that wrap at 1 go through 0, 0.4, 0.8, 0.2 and 0.6 before they repeat, so
        // neighbouring positions don't follow one another.
        strokes.offset = Maths::Repeat(strokes.offset + kShift, 1);
    }
    auto& globals = GetRenderSettings().globals;
    // The shadow strength is turned round: 0 is sent as 1, and 0.3 as 0.7.
    globals.Set(parameter, Vector4{strokes.offset, strokes.HatchResolution, strokes.HatchColorStrength,
                                   1 - strokes.HatchShadowStrength});
    globals.Set(color, strokes.HatchColor.Get());
}
void HatchingController::OnFrame() {
    Publish(Chara, "_hatch_parameter_chara", "_hatch_color_chara");
    Publish(BG, "_hatch_parameter_bg", "_hatch_color_bg");
}

// ---- Glints

bool ParseSetting(FakeSpecularCamera::Type& value, std::string_view text) {
    return EnumNames::Parse(value, text);
}
void FakeSpecularCamera::Publish(Vector3 direction, float power) const {
    const char* name = m_Type == Type::River ? "_FakeSpecularDirection_River" : "_FakeSpecularDirection_BG";
    GetRenderSettings().globals.Set(name, Vector4{direction.x, direction.y, direction.z, power});
}
void FakeSpecularCamera::OnFrame() {
    Publish(GetObject().Forward(), m_Power);
}
void FakeSpecularCamera::OnHidden() {
    // The global keeps its last value when nobody writes it, so the glint is put out by hand.
    Publish({}, 0);
}
