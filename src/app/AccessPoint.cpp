/*
 * Holds the access point in use, made from the deployment on first need, and decides which worlds
 * this client sees and where the player is known to have a character.
 */
#include "AccessPoint.h"

#include "core/Instances.h"
#include "core/settings/Deployment.h"
#include "core/settings/MyPlayerPrefs.h"
#include "models/login/AccountModel.h"

namespace Norwend::Zoz {

AccessPoint& AccessPoint::Current() {
    static auto& slot = Instances::Slot<std::unique_ptr<AccessPoint>>();
    if (!slot)
        slot = std::make_unique<AccessPoint>(*Find(AccessPointType::Production));
    return *slot;
}

std::optional<AccessPoint> AccessPoint::Find(AccessPointType type) {
    if (type != AccessPointType::Production)
        return {};
    return AccessPoint{type, Deployment::Current().gateServer, "Production", {}};
}

std::string AccessPoint::GateSvrUrlByPlatform() const {
    return GateSvrUrl + ApplicationId + "_android/";
}

static std::string AvatarKey(std::uint32_t worldId) {
    // World 12 of Production gives "IsExistAvaterProduction12"; with any other spelling, flags
    // already stored would no longer be found.
    return "IsExistAvater" + AccessPoint::Current().ConnectionName + std::to_string(worldId);
}
bool WorldConnectionInfo::IsExistAvatar(std::uint32_t worldId) {
    return MyPlayerPrefs::HasKey(AvatarKey(worldId));
}
void WorldConnectionInfo::SetIsExistAvatar(std::uint32_t worldId, bool exists) {
    if (exists)
        MyPlayerPrefs::SetInt(AvatarKey(worldId), 1);
    else
        MyPlayerPrefs::DeleteKey(AvatarKey(worldId));
}

bool WorldConnectionInfo::IsVisible() const {
    // In review, the listing and the region don't count.
    if (Models::AccountModel::Get().IsInReview)
        return IsReviewWorld();
    return isListed && !IsReviewWorld() &&
           (!ServiceRegionCode || ServiceRegionCode == PlatformConfigs::CurrentServiceRegionCode());
}

}  // namespace Norwend::Zoz
