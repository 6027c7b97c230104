#include "DebugRects.h"

#include "core/NetworkManager.h"
#include "devtools/MapEditor.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/TextFormat.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockEvents.h"
#include "field/blocks/BlockManager.h"

COMPONENT(DebugRects);

using namespace Norwend::Zoz;

void DebugRects::OnLateFrame() {
    constexpr Color kOpen{0.3f, 1, 0.6f, 0.9f}, kClosed{0.7f, 0.7f, 0.7f, 0.7f};
    picture->shapes.clear();
    picture->texts.clear();
    const auto blocks = BlockManager::GetInstance();
    const Camera* camera = Camera::Main();
    if (!blocks || !camera)
        return;
    const auto seen = [&](Vector3 place) -> std::optional<Vector2> {
        const Vector3 pixel = camera->WorldToScreenPoint(place);
        return pixel.z > 0 ? std::optional(Vector2(Interface::FromScreen(GetObject(), Vector2(pixel)))) : std::nullopt;
    };
    for (const auto& one : blocks->ActiveEventLocationList) {
        if (!one || !one->rectInfo.gameObj)
            continue;
        const auto& object = *one->rectInfo.gameObj;
        const Color& color = one->rectInfo.isActive ? kOpen : kClosed;
        const auto corners = MapPicture::OutlineOf(one->location.type, object.Position(), object.Angles().y,
                                                   NetworkManager::s3cVector(one->location.scale));
        for (std::size_t i = 0; i < corners.size(); ++i)
            if (const auto from = seen(corners[i]), to = seen(corners[(i + 1) % corners.size()]); from && to)
                picture->AddLine(*from, *to, 3, color);
        const auto& kinds = BlockEventData::EventTypes();
        if (const auto middle = seen(object.Position()))
            picture->texts.push_back(
                {*middle,
                 FormatText("{0} {1}", one->rectInfo.eventID,
                            one->location.locationtype < kinds.size() ? kinds[one->location.locationtype] : "")});
    }
}
