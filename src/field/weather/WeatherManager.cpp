#include "WeatherManager.h"

#include "masterdata/Records.h"

namespace Norwend::Zoz {

using NorwendData::OBJECT_APPEARANCE_TYPE;

OBJECT_APPEARANCE_TYPE WeatherManager::GetAppearanceType(Vector3 from, Vector3 to, bool isEnemy, float scale) {
    const auto manager = GetInstance();
    if (!manager || !manager->nowWeatherData || (IsForceVisiable && isEnemy))
        return OBJECT_APPEARANCE_TYPE::NEAR;
    const float distance = Distance(from, to);
    const auto& weather = *manager->nowWeatherData;
    if (weather.sightInvisibleDistance * scale <= distance)
        return OBJECT_APPEARANCE_TYPE::INVISIBLE;
    return weather.sightDistantDistance <= distance ? OBJECT_APPEARANCE_TYPE::FAR : OBJECT_APPEARANCE_TYPE::NEAR;
}

}  // namespace Norwend::Zoz
