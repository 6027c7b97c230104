#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "core/settings/PlatformConfigs.h"
#include "engine/Ref.h"

namespace Norwend::Zoz {

enum class WorldStatusType { Comfort, Recommend, Crowded, Full };

// A game world as the gate server lists it, and where its servers are.
struct WorldConnectionInfo {
    static constexpr std::uint32_t PRIVATE_SVR_WORLD_ID = 99999998, REVIEW_WORLD_ID = 99999997;

    std::uint32_t WorldId = 0;
    std::string WorldName;
    std::string LoginSvHost;
    int LoginSvPort = 0;
    std::string ZodoSvUrl, ZodoAccessToken;  // of the account service
    std::string AccountSvUrl;                // of the account pages
    std::string CdnUrl, ReplaySvrUrl;
    std::optional<PlatformConfigs::ServiceRegionCode> ServiceRegionCode;  // none: everywhere
    WorldStatusType Status{};
    float CrashReportRate = 1;
    int OrderNum = 0;
    bool IsMaintenance = false, isListed = false;

    bool IsVisible() const;  // to this client, in its region
    bool IsReviewWorld() const { return WorldId == REVIEW_WORLD_ID; }
    bool IsExistAvatar() const { return IsExistAvatar(WorldId); }  // the player has a character there
    void SetIsExistAvatar(bool exists) const { SetIsExistAvatar(WorldId, exists); }
    static bool IsExistAvatar(std::uint32_t worldId);
    static void SetIsExistAvatar(std::uint32_t worldId, bool exists);
};

enum class AccessPointType {
    Production,
    ProductionOffstage,
    Review1,
    Review2,
    Staging,
    StagingOffstage,
    QA,
    Develop,
    Inhouse
};

// The gate server that a client comes through, and the world chosen there.
struct AccessPoint {
    static constexpr const char* ApplicationId = "norwend";  // by which gate and store know the client

    AccessPointType PointType{};
    std::string GateSvrUrl;
    std::string ConnectionName;  // part of the keys of what is stored for it
    Shared<const WorldConnectionInfo> world;

    std::string GateSvrUrlByPlatform() const;

    static AccessPoint& Current();  // the players' own until another is taken
    // Those that the deployment names: the players' own.
    static std::optional<AccessPoint> Find(AccessPointType type);
};

}  // namespace Norwend::Zoz
