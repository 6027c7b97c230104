#include "UIEnigmaHistoryMap.h"

#include "EnigmaHistoryPictures.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Maps.h"
#include "models/enigma/EnigmaModel.h"
#include "protocol/Enums.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIEnigmaHistoryMark);
COMPONENT(UIEnigmaHistoryMap);

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enigma_history_object_struct;
using Icon = Norwend::Network::mission_protocol::enum_enigma_history_icon;

void UIEnigmaHistoryMap::Setup(std::uint32_t enigmaCode) {
    const auto enigma = EnigmaTableHelper::GetEnigmaData(enigmaCode);
    const auto blocks =
        enigma ? BlockDataTableHelper::GetBlockDataByAreaCode(enigma->areaCode) : Rows<NorwendData::BlockData>();
    const auto map = blocks.empty() ? nullptr : MapTableHelper::Get(blocks.front()->mapId);
    if (!map || std::exchange(mapId_, map->id) == map->id)
        return;
    ShowGround(*map);
    load_ = LoadHandle<Texture>::Make();
    load_->OnResult = {this, &UIEnigmaHistoryMap::OnLoadPicture};
    ResourcesManager::GetInstance().LoadMinimapTexture(map->minimapId, load_);
}
// Of the picture only the ground is seen, since nothing happens around it.
void UIEnigmaHistoryMap::ShowGround(const NorwendData::MapInfo& map) {
    const auto width = static_cast<float>(mapTexture->Width()), height = static_cast<float>(mapTexture->Height());
    plane_ = MinimapPlane(map, {width, height});
    const Rect part = std::exchange(plane_.pixels, {0, 0, width, height});
    mapTexture->textureRect = {part.x / width, part.y / height, part.width / width, part.height / height};
    mapTexture->texture = {};
}
void UIEnigmaHistoryMap::OnLoadPicture(Shared<Texture> picture) {
    mapTexture->texture = std::move(picture);
}

// All players wear the face of the one who has done it.
void UIEnigmaHistoryMap::ShowHistory(const Norwend::Network::mission_protocol::enigma_history_struct& history) {
    const auto account = Norwend::Models::EnigmaModel::Get().GetJoinedAccout(history.enigma_code, history.account_id);
    NorwendData::IconData face;
    face.type = static_cast<std::int32_t>(account.icon.type);
    face.code = account.icon.code;
    face.frame = account.icon.frame;
    const Vector3 middle(static_cast<float>(mapTexture->Width() / 2), static_cast<float>(mapTexture->Height() / 2));
    marks_.Show(mapTexture, mark, history.map_object,
                [&](UIEnigmaHistoryMark& one, const enigma_history_object_struct& object) {
                    const bool isPlayer = object.icon == Icon::player;
                    const std::string picture = EnigmaHistoryPicture(object.icon);
                    const auto& place = object.pos_dir;
                    one.GetObject().SetActive(!picture.empty());
                    one.face->GetObject().SetActive(isPlayer);
                    one.picture->GetObject().SetActive(!isPlayer);
                    if (isPlayer)
                        one.face->Set(face);
                    else
                        one.picture->spriteName = picture;
                    one.GetObject().SetLocalPosition(plane_.WorldToMiniMap({place.x, place.y, place.z}) - middle);
                    one.GetObject().SetLocalRotation(Quaternion::Euler(0, 0, static_cast<float>(place.direction)));
                });
}
