#pragma once
#include "MinimapPlane.h"
#include "core/assets/ResourcesManager.h"

class TextureWidget;

namespace Norwend::Network::mission_protocol {
struct vector3_direction_struct;
}

// The ground of an area's first block as a picture, for what is told of that area elsewhere. Of the map only the ground
// is seen, since nothing happens around it.
class BlockGround : public Tracked {
public:
    bool Show(TextureWidget& picture, std::uint32_t areaCode);  // false when there is no map of it
    // From the middle of the picture.
    Vector3 PlaceOf(const Norwend::Network::mission_protocol::vector3_direction_struct& place) const;
    float PixelsPerMetre() const { return plane_.pixels.width / plane_.ground.width; }

private:
    void OnLoadPicture(Shared<Texture> loaded);

    Ref<TextureWidget> picture_;
    MinimapPlane plane_;
    std::uint32_t mapId_ = 0;
    Norwend::Zoz::LoadHandle<Texture> load_;
};
