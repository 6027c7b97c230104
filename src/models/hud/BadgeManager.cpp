#include "BadgeManager.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/NotBuilt.h"
#include "masterdata/StringParseHelper.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Zoz {

void BadgeManager::OnResponseInventoryFromInitializeData() {
    NOT_BUILT("BadgeManager::OnResponseInventoryFromInitializeData");
}
bool BadgeManager::ContainsCheckedNorwendPart(std::uint32_t serial) {
    return Config::GetGameConfig().CheckedNorwendParts.value().contains(serial);
}
void BadgeManager::CheckNorwendPart(std::uint32_t serial) {
    Config::GetGameConfig().CheckedNorwendParts.AddValue(serial);
}
bool BadgeManager::ContainsCheckedNorwendFacility(std::uint32_t serial) {
    return Config::GetGameConfig().CheckedNorwendFacilities.value().contains(serial);
}
void BadgeManager::CheckNorwendFacility(std::uint32_t serial) {
    Config::GetGameConfig().CheckedNorwendFacilities.AddValue(serial);
}

int BadgeManager::ConvertAnimaToCharacterCount() {
    const auto& owned = Models::ItemInventoryModel::Get();
    const auto& animas = owned.AnimaInventoryDic;
    return static_cast<int>(std::count_if(animas.begin(), animas.end(), [&](const auto& anima) {
        return owned.CanConvertAnimaToCharacter(*anima.second);
    }));
}

bool BadgeManager::ContainsCheckedNorwendFacilityShopData(std::uint64_t) {
    return NOT_BUILT("BadgeManager::ContainsCheckedNorwendFacilityShopData");
}
void BadgeManager::CheckNorwendFacilityShopData(std::uint64_t) {
    NOT_BUILT("BadgeManager::CheckNorwendFacilityShopData");
}

// ---- Cards

bool BadgeManager::ContainsCheckedCards(std::uint32_t serial) {
    return Config::GetGameConfig().CheckedCards.value().contains(serial);
}
void BadgeManager::CheckCard(std::uint32_t serial) {
    Config::GetGameConfig().CheckedCards.AddValue(serial);
}

// ---- The guild

static std::uint32_t CountNewer(const Models::GuildModel::Requests& requests, ConfigData<std::string>& seen) {
    const auto latest = ParseNumber<std::uint64_t>(seen.value()).value_or(0);
    return static_cast<std::uint32_t>(std::count_if(requests.begin(), requests.end(), [latest](const auto& entry) {
        return entry.second->AcceptDateRoot > latest;
    }));
}
std::uint32_t BadgeManager::CheckNewGuildRequest() {
    const auto& guild = Models::GuildModel::Get();
    return guild.IsBelongingGuild() ? CountNewer(guild.GuildRequestInfoDict, Config::GetGameConfig().LatestRequestDate)
                                    : 0;
}
std::uint32_t BadgeManager::CheckNewGuildInviteRequest() {
    const auto& guild = Models::GuildModel::Get();
    return guild.IsBelongingGuild()
               ? 0
               : CountNewer(guild.OwnedGuildInviteRequestInfoDict, Config::GetGameConfig().LatestInviteRequestDate);
}

}  // namespace Norwend::Zoz
