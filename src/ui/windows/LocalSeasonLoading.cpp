#include "LocalSeasonLoading.h"

#include "app/NorwendSceneManager.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/LocalSeasonLoadingData.h"
#include "masterdata/lookups/Seasons.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(Norwend::LocalSeasonLoading);

namespace Norwend {

std::string LocalSeasonLoading::GetSeasonName(DateTime now) {
    const auto season = Zoz::LocalSeasonLoadingTableHelper::GetSeasonData(now);
    return season ? std::string(season->seasonName.View()) : std::string();
}

void LocalSeasonLoading::OnWake() {
    if (const auto manager = Zoz::NorwendSceneManager::GetInstance())
        manager->OnPlayLoading.Add(this, &LocalSeasonLoading::OnPlayLoading);
}

void LocalSeasonLoading::OnPlayLoading() {
    const std::string name = GetSeasonName(Zoz::LocalTime::Now());
    Show(seasonName_ == name);
    if (seasonName_ == name)
        return;
    loadNotification_ = Zoz::LoadHandle<Texture>::Make(
        Callback<Shared<Texture>>(this, [this, name](Shared<Texture> texture) { OnLoaded(name, std::move(texture)); }));
    Zoz::ResourcesManager::GetInstance().LoadLoadingImage(name, loadNotification_);
}

// On the first way into the game there is none yet: the next loading screen asks again.
void LocalSeasonLoading::OnLoaded(const std::string& seasonName, Shared<Texture> texture) {
    if (texture) {
        backgroundTexture->texture = std::move(texture);
        seasonName_ = seasonName;
    }
    Show(true);
}

void LocalSeasonLoading::Show(bool isReady) {
    UIUtility::SetActive(backgroundTexture, isReady);
}

}  // namespace Norwend
