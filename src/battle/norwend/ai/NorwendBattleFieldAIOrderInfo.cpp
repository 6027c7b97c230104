/*
 * Turns the server's text into an order, item by item: commas part the items, colons part a tag
 * from its values. An item that is unknown, incomplete or unreadable is skipped without spoiling
 * the rest. Points collect in the order they are named, whether given as coordinates or as a
 * location on the map.
 */
#include "NorwendBattleFieldAIOrderInfo.h"

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "engine/ParseText.h"
#include "engine/SceneObject.h"
#include "world/objects/Places.h"

NorwendBattleFieldAIOrderInfo::NorwendBattleFieldAIOrderInfo(std::string_view order) {
    for (const std::string_view item : SplitText(order, ','))
        UnboxParam(item);
}

// T is what the text is read as and M what it is stored as, so an enum can be read through its
// number. Unreadable text leaves the member as it was.
template <class T, class M>
static void Take(std::string_view text, M& member) {
    if (const auto value = ParseNumber<T>(text))
        member = static_cast<M>(*value);
}

static std::optional<Vector3> PositionOfLocation(std::uint32_t eventLocation) {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto location = battle ? battle->Areas->Find(eventLocation) : nullptr;
    const auto marker = location ? location->rectInfo.gameObj : nullptr;
    return marker ? std::optional(marker->Position()) : std::nullopt;
}

void NorwendBattleFieldAIOrderInfo::UnboxParam(std::string_view item) {
    const auto pieces = SplitText(item, ':');
    if (pieces.size() < 2)
        return;
    const std::string_view tag = pieces[0], value = pieces[1];
    if (tag == "[ordertype]") {
        Take<std::uint32_t>(value, OrderType);
    } else if (tag == "[id]") {
        Take<std::uint32_t>(value, TargetObjectId);
    } else if (tag == "[distance]") {
        Take<float>(value, Distance);
    } else if (tag == "[degree]") {
        // Stays optional, so that an angle of 0 differs from none.
        EndDegree = ParseNumber<float>(value);
    } else if (tag == "[pos]" && pieces.size() == 4) {
        const auto x = ParseNumber<float>(value), y = ParseNumber<float>(pieces[2]), z = ParseNumber<float>(pieces[3]);
        // One bad coordinate drops the whole point.
        if (x && y && z && Places::IsNumber({*x, *y, *z}))
            AddPoint({*x, *y, *z});
    } else if (tag == "[rect]" && pieces.size() == 2) {
        const auto location = ParseNumber<std::uint32_t>(value);
        if (const auto place = location ? PositionOfLocation(*location) : std::nullopt)
            AddPoint(*place);
    }
}
void NorwendBattleFieldAIOrderInfo::AddPoint(Vector3 point) {
    TargetPosition = point;
    Points.push_back(point);
}
