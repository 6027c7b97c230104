/*
 * Fetches the list of worlds from the gate server, answers questions about it and keeps it in the
 * order in which the player sees it. RequestGetWorldList hands the document to Read, which checks
 * every world before it replaces the list and then sorts it. The order comes from places kept in
 * the preferences for each connection, from the selected world and from whether an avatar exists.
 * Export and import carry these places as records; the import clears the old ones first.
 */
#include "WorldListModel.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/GameMainObject.h"
#include "core/Crypt.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "masterdata/TextOf.h"
#include "models/login/AccountModel.h"
#include "protocol/worldlist_order_struct.h"

namespace Norwend::Models {

using nlohmann::json;
using Zoz::AccessPoint;
using Zoz::WorldConnectionInfo;

// ---- The gate server's document

// Other types than these are errors, even where they could be converted.
template <class T>
static T Strict(const json& object, const char* key) {
    // Throws for a missing key, which makes the entire document fail in Read.
    const json& value = object.at(key);
    if constexpr (std::is_same_v<T, int>) {
        // A number that doesn't fit into 32 bits changes in the conversion and is refused, such as
        // 3000000000. So is 1.0, which isn't stored as an integer.
        if (!value.is_number_integer() || value.get<std::int64_t>() != value.get<std::int32_t>())
            throw std::runtime_error(std::string(key) + ": not a whole number");
    } else if constexpr (std::is_same_v<T, float>) {
        // Here a whole number is refused: 1 is an error, 1.0 isn't.
        if (!value.is_number_float())
            throw std::runtime_error(std::string(key) + ": not a decimal number");
    }
    // For texts and booleans the library itself throws if the type is another.
    return value.get<T>();
}

static std::optional<PlatformConfigs::ServiceRegionCode> ReadRegion(const json& object) {
    const auto found = object.find("service_region_code");
    // A missing key, null and an empty text all mean that the world has no region. An unknown name
    // is an error and not treated as none.
    const std::string name = found == object.end() || found->is_null() ? "" : found->get<std::string>();
    if (name == "Japan")
        return PlatformConfigs::ServiceRegionCode::Japan;
    if (name == "Taiwan")
        return PlatformConfigs::ServiceRegionCode::Taiwan;
    if (!name.empty())
        throw std::runtime_error("no such region: " + name);
    return std::nullopt;
}

static WorldListModel::World ReadWorld(const json& object) {
    const auto world = WorldListModel::World::Make();
    world->WorldId = static_cast<std::uint32_t>(Strict<int>(object, "id"));
    world->WorldName = Strict<std::string>(object, "name");
    world->LoginSvHost = Strict<std::string>(object, "login_sv_host");
    world->LoginSvPort = Strict<int>(object, "login_sv_port");
    world->ZodoSvUrl = Strict<std::string>(object, "zodo_url");
    // The token is encrypted in the document, and the world holds it decrypted.
    world->ZodoAccessToken = Zoz::Crypt::DecryptString(Strict<std::string>(object, "zodo_access_token"));
    world->AccountSvUrl = Strict<std::string>(object, "account_svr_url");
    world->CdnUrl = Strict<std::string>(object, "cdn_url");
    world->ReplaySvrUrl = Strict<std::string>(object, "replay_svr_url");
    world->ServiceRegionCode = ReadRegion(object);
    world->Status = static_cast<Zoz::WorldStatusType>(Strict<int>(object, "status"));
    // Besides the region this is the only key that may be missing; the world then keeps its own
    // default. A value of a wrong type still throws.
    if (object.contains("crash_report_rate"))
        world->CrashReportRate = Strict<float>(object, "crash_report_rate");
    world->IsMaintenance = Strict<bool>(object, "is_maintenance");
    world->isListed = Strict<bool>(object, "is_visible");
    return world;
}

void WorldListModel::Read(const std::string& document) {
    const json parsed = json::parse(document);
    const json& listed = parsed.at("worlds");
    if (!listed.is_array())
        throw std::runtime_error("worlds: not a list");
    // Filled apart from WorldList, so that an error in any world leaves the old list as it was.
    std::vector<World> worlds;
    for (const json& object : listed)
        worlds.push_back(ReadWorld(object));
    WorldList = std::move(worlds);
    // New worlds come without their place, so they have to be sorted before anybody shows them.
    OrderFixSort();
}

void WorldListModel::RequestGetWorldList(const Callback<>& onComplete, const Callback<const std::string&>& onError) {
    GameMainObject::SimpleWebRequest(AccessPoint::Current().GateSvrUrl + "worlds.json",
                                     Callback<const std::string&>(this,
                                                                  [=, this](const std::string& document) {
                                                                      try {
                                                                          // Only the reading is inside the try. A failed
                                                                          // request and an unreadable document both end in
                                                                          // onError, and onComplete isn't called then.
                                                                          Read(document);
                                                                      } catch (const std::exception& error) {
                                                                          Log::Caught("list of worlds");
                                                                          onError(error.what());
                                                                          return;
                                                                      }
                                                                      // Outside the try, so that an exception from the
                                                                      // receiver isn't taken for a bad document.
                                                                      onComplete();
                                                                  }),
                                     onError);
}

// ---- Questions

WorldListModel::World WorldListModel::GetWorldInfo(std::uint32_t worldId) const {
    const auto found = std::find_if(WorldList.begin(), WorldList.end(),
                                    [worldId](const World& world) { return world->WorldId == worldId; });
    // During a review, worlds that aren't meant for it count as unknown, even though they are in
    // the list.
    if (found == WorldList.end() || (AccountModel::Get().IsInReview && !(*found)->IsReviewWorld()))
        return nullptr;
    return *found;
}
std::string WorldListModel::NameOf(std::uint32_t worldId) const {
    const World world = GetWorldInfo(worldId);
    // An unknown world is shown by its number, so the result can always be displayed.
    return world ? world->WorldName : std::to_string(worldId);
}

// Copies the pointers and not the worlds, so what OrderFixSort writes through them reaches the
// worlds in WorldList.
std::vector<WorldListModel::World> WorldListModel::VisibleWorlds() const {
    std::vector<World> visible;
    std::copy_if(WorldList.begin(), WorldList.end(), std::back_inserter(visible),
                 [](const World& world) { return world->IsVisible(); });
    return visible;
}

bool WorldListModel::IsAllWorldMaintenance() const {
    const auto visible = VisibleWorlds();
    // True for no visible worlds at all, so also before the list has been fetched.
    return std::all_of(visible.begin(), visible.end(), [](const World& world) { return world->IsMaintenance; });
}

WorldListModel::World WorldListModel::GetRandomActiveWorldInfo() const {
    // A world already chosen wins without a look at its maintenance. The cast removes const only:
    // the caller gets the same object, and changes to it are seen by the access point.
    if (const auto& chosen = AccessPoint::Current().world)
        return std::const_pointer_cast<WorldConnectionInfo>(chosen);
    auto open = VisibleWorlds();
    std::erase_if(open, [](const World& world) {
        return world->IsMaintenance || world->IsReviewWorld() ||
               world->WorldId == WorldConnectionInfo::PRIVATE_SVR_WORLD_ID;
    });
    // Null when every visible world was sorted out, so the caller has to check.
    return open.empty() ? nullptr : open[static_cast<std::size_t>(Random::Range(0, static_cast<int>(open.size())))];
}

std::string WorldListModel::GetWorldName(std::uint32_t worldId) {
    // Takes the name from the game's texts, unlike NameOf, which uses the one in the gate server's
    // document.
    return Zoz::TextOf("DIC_WORLD_NAME_" + std::to_string(worldId));
}

// ---- The order

static std::string FirstFetchKey() {
    // The connection's name is part of both keys, so each connection keeps its own order.
    return "IsFirstFetchWorldList" + AccessPoint::Current().ConnectionName;
}
static std::string OrderKey(std::uint32_t worldId) {
    return "WorldListOrder" + AccessPoint::Current().ConnectionName + std::to_string(worldId);
}

void WorldListModel::OrderFixSort() {
    constexpr int kWithCharacter = 100000, kKnown = 200000, kNew = 300000;
    const bool isFirst = !MyPlayerPrefs::HasKey(FirstFetchKey());
    // Written after the question above, so only one call counts as the first until
    // ClearFixSortInfo deletes the key.
    MyPlayerPrefs::SetInt(FirstFetchKey(), 1);
    int newWorlds = 0;
    for (const auto& world : VisibleWorlds()) {
        // The selected world goes to the front whatever its stored place. It takes no number from
        // the new ones.
        if (AccountModel::Get().SelectedWorldId() == world->WorldId) {
            world->OrderNum = 0;
        } else if (const int order = MyPlayerPrefs::GetInt(OrderKey(world->WorldId), -1); order < 0) {
            // The bases form groups: a stored place 3 gives 100003 with an avatar and 200003
            // without, and the first new world gets 300000. This holds as long as places stay
            // below 100000.
            world->OrderNum = kNew + newWorlds;
            // Only the first fetch stores places. A world that turns up later gets none here, so
            // it stays behind the known ones at each sorting.
            if (isFirst)
                MyPlayerPrefs::SetInt(OrderKey(world->WorldId), newWorlds);
            ++newWorlds;
        } else {
            world->OrderNum = order + (world->IsExistAvatar() ? kWithCharacter : kKnown);
        }
    }
    // Stable, so that worlds with equal numbers keep their order from before.
    std::stable_sort(WorldList.begin(), WorldList.end(),
                     [](const World& a, const World& b) { return a->OrderNum < b->OrderNum; });
}

std::vector<WorldListModel::OrderRecord> WorldListModel::ExportWorldListOrder() {
    // Makes sure that a first fetch has stored its places before they are read below.
    OrderFixSort();
    std::vector<OrderRecord> order;
    // Worlds without a stored place are left out. What is exported is the stored place and not
    // OrderNum with its group.
    for (const auto& world : WorldList)
        if (const int place = MyPlayerPrefs::GetInt(OrderKey(world->WorldId), -1); place >= 0)
            order.push_back({world->WorldId, static_cast<std::uint32_t>(place), false});
    return order;
}

void WorldListModel::ImportWorldListOrder(const std::vector<OrderRecord>& order) {
    // Has to come before the loop, or it would delete what is being imported. It also makes the
    // sorting below count as a first one, so worlds that the records don't name get stored places
    // from 0 on.
    ClearFixSortInfo();
    for (const OrderRecord& record : order) {
        MyPlayerPrefs::SetInt(OrderKey(record.world_id), static_cast<int>(record.order_num));
        // Needed before the sorting, which picks the group by it.
        WorldConnectionInfo::SetIsExistAvatar(record.world_id, record.is_existavater);
    }
    OrderFixSort();
}

void WorldListModel::ClearFixSortInfo() {
    // Reaches only worlds of the present list and keys of the present connection; places stored
    // for others stay.
    for (const auto& world : WorldList) {
        MyPlayerPrefs::DeleteKey(OrderKey(world->WorldId));
        world->SetIsExistAvatar(false);
    }
    MyPlayerPrefs::DeleteKey(FirstFetchKey());
}

}  // namespace Norwend::Models
