/*
 * Draws one moment of an Enigma's history on a map. Setup picks the ground by the Enigma's area,
 * and ShowHistory then places a mark for each object of the entry. Setup has to come first, since
 * the places are worked out by the same ground_. The account is looked up once for the entry, and
 * the player marks share its face.
 */
#include "UIEnigmaHistoryMap.h"

#include "EnigmaHistoryPictures.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/IconData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "protocol/enum_enigma_history_icon.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIEnigmaHistoryMark);
COMPONENT(UIEnigmaHistoryMap);

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enigma_history_object_struct;
using Icon = Norwend::Network::mission_protocol::enum_enigma_history_icon;

void UIEnigmaHistoryMap::Setup(std::uint32_t enigmaCode) {
    const auto enigma = EnigmaTableHelper::GetEnigmaData(enigmaCode);
    // An unknown code leaves the ground as it was.
    if (enigma)
        ground_.Show(*mapTexture, enigma->areaCode);
}

// All players wear the face of the one who has done it.
void UIEnigmaHistoryMap::ShowHistory(const Norwend::Network::mission_protocol::enigma_history_struct& history) {
    const auto account = Norwend::Models::EnigmaModel::Get().GetJoinedAccout(history.enigma_code, history.account_id);
    NorwendData::IconData face;
    face.type = static_cast<std::int32_t>(account.icon.type);
    face.code = account.icon.code;
    face.frame = account.icon.frame;
    marks_.Show(mapTexture, mark, history.map_object,
                [&](UIEnigmaHistoryMark& one, const enigma_history_object_struct& object) {
                    const bool isPlayer = object.icon == Icon::player;
                    const std::string picture = EnigmaHistoryPicture(object.icon);
                    const auto& place = object.pos_dir;
                    // An object whose icon has no picture text hides its whole mark, the face
                    // included.
                    one.GetObject().SetActive(!picture.empty());
                    // Both parts are switched each time, so a cell used again for another kind of
                    // object doesn't keep the old one.
                    one.face->GetObject().SetActive(isPlayer);
                    one.picture->GetObject().SetActive(!isPlayer);
                    MarkedPortrait::Mark(*one.face, account.account_id);
                    if (isPlayer)
                        one.face->Set(face);
                    else
                        one.picture->spriteName = picture;
                    one.GetObject().SetLocalPosition(ground_.PlaceOf(place));
                    // The turn is on the mark itself and about the z axis, so the face or picture
                    // turns with it in the plane of the map.
                    one.GetObject().SetLocalRotation(Quaternion::Euler(0, 0, static_cast<float>(place.direction)));
                });
}
