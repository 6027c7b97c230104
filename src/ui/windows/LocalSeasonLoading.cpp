#include "LocalSeasonLoading.h"

#include "app/NorwendSceneManager.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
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
    const bool isThere = seasonName_ == name;
    if (isThere && (!loadNotification_ || !loadNotification_->IsLoading()))
        return Show(true);
    if (isThere)
        return;
    seasonName_ = name;
    Show(false);
    loadNotification_ = Zoz::LoadHandle<Texture>::Make();  // an older picture that is still on its way isn't wanted
    loadNotification_->OnResult = {this, &LocalSeasonLoading::OnLoaded};
    Zoz::ResourcesManager::GetInstance().LoadLoadingImage(name, loadNotification_);
}

void LocalSeasonLoading::OnLoaded(Shared<Texture> texture) {
    if (texture)
        backgroundTexture->texture = std::move(texture);
    Show(true);
}

void LocalSeasonLoading::Show(bool isReady) {
    UIUtility::SetActive(backgroundTexture, isReady);
    UIUtility::SetActive(backgroundLoadWaiting, !isReady);
}

}  // namespace Norwend
