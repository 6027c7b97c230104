#include "BlockGround.h"

#include "engine/Sprite.h"
#include "masterdata/BlockData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/lookups/Maps.h"
#include "protocol/vector3_direction_struct.h"

using namespace Norwend::Zoz;

bool BlockGround::Show(TextureWidget& picture, std::uint32_t areaCode) {
    const auto blocks = BlockDataTableHelper::GetBlockDataByAreaCode(areaCode);
    const auto map = areaCode && !blocks.empty() ? MapTableHelper::Get(blocks.front()->mapId) : nullptr;
    picture_ = picture;
    if (!map || std::exchange(mapId_, map->id) == map->id)
        return static_cast<bool>(map);
    const auto width = static_cast<float>(picture.Width()), height = static_cast<float>(picture.Height());
    plane_ = MinimapPlane(*map, {width, height});
    const Rect part = std::exchange(plane_.pixels, {0, 0, width, height});
    picture.textureRect = {part.x / width, part.y / height, part.width / width, part.height / height};
    picture.texture = {};
    load_ = LoadHandle<Texture>::Make();
    load_->OnResult = {this, &BlockGround::OnLoadPicture};
    ResourcesManager::GetInstance().LoadMinimapTexture(map->minimapId, load_);
    return true;
}
void BlockGround::OnLoadPicture(Shared<Texture> loaded) {
    if (picture_)
        picture_->texture = std::move(loaded);
}
Vector3 BlockGround::PlaceOf(const Norwend::Network::mission_protocol::vector3_direction_struct& place) const {
    return plane_.WorldToMiniMap({place.x, place.y, place.z}) -
           Vector3(plane_.pixels.width / 2, plane_.pixels.height / 2, 0);
}
