/*
 * Turns layer names into numbers while the program compiles: each constant searches
 * LayerName::names, and the index it finds is the layer's number. The numbers become single-bit
 * masks, which are joined into the sets for collision queries and cameras. Numbers and masks are
 * both plain ints, so callers must take care not to mix them up.
 */
#pragma once
#include <string_view>

#include "core/constants/LayerName.h"

namespace Norwend::Zoz {

// The named layers of the game, as numbers and as masks for queries and cameras.
namespace LayerUtility {

class LayerCache {
public:
    // Counts up from 0 and stops at the first equal name. Reading past the table isn't allowed in
    // a constant expression, which is what turns a wrong name into a build error.
    consteval explicit LayerCache(std::string_view name) {
        while (std::string_view(LayerName::names[layer_]) != name)  // an unknown one doesn't compile
            ++layer_;
    }
    constexpr int Layer() const { return layer_; }
    // Layer 3 gives 8. The shift is unsigned so that layer 31 has a bit too, which makes the int
    // negative.
    constexpr int Mask() const { return static_cast<int>(1u << layer_); }

private:
    int layer_ = 0;
};

inline constexpr LayerCache MapHit{LayerName::MapHit};
inline constexpr LayerCache MapHitAndRay{LayerName::MapHitAndRay};
inline constexpr LayerCache Ray{LayerName::Ray};
inline constexpr LayerCache FishingTapHit{LayerName::FishingTapHit};
inline constexpr LayerCache MyCharacter{LayerName::MyCharacter};
inline constexpr LayerCache Default{LayerName::Default};
inline constexpr LayerCache Enemy{LayerName::Enemy};
inline constexpr LayerCache Friend{LayerName::Friend};
inline constexpr LayerCache JammerObject{LayerName::JammerObject};
inline constexpr LayerCache GuiCommon{LayerName::guicommon};
inline constexpr LayerCache GuiFront{LayerName::guifront};
inline constexpr LayerCache GuiBack{LayerName::guiback};
inline constexpr LayerCache UiModel{LayerName::UIModelView};
inline constexpr LayerCache TransparentFX{LayerName::TransparentFX};
inline constexpr LayerCache Water{LayerName::Water};
inline constexpr LayerCache Hide{LayerName::Hide};
inline constexpr LayerCache Skydoom{LayerName::Skydoom};

inline constexpr int MapCollision = MapHit.Mask() | MapHitAndRay.Mask();
inline constexpr int MapCollisionForPhoto = MapCollision | Ray.Mask();
inline constexpr int UICollision = GuiCommon.Mask() | GuiFront.Mask() | GuiBack.Mask();
inline constexpr int BattleCameraLayerMask = Enemy.Mask() | Friend.Mask() | JammerObject.Mask();
// Holds neither the GUI layers nor UiModel. Ray and both map layers come in through
// MapCollisionForPhoto.
inline constexpr int DefaultCameraLayerMask = BattleCameraLayerMask | MapCollisionForPhoto | Default.Mask() |
                                              TransparentFX.Mask() | Water.Mask() | Hide.Mask() | MyCharacter.Mask() |
                                              Skydoom.Mask() | FishingTapHit.Mask();

constexpr bool IsMapLayer(int layer) {
    return layer == MapHit.Layer() || layer == MapHitAndRay.Layer();
}
// MapHitAndRay counts here and in IsMapLayer, so both can be true for one layer.
constexpr bool IsMapRayLayer(int layer) {
    return layer == Ray.Layer() || layer == MapHitAndRay.Layer();
}

}  // namespace LayerUtility
}  // namespace Norwend::Zoz
