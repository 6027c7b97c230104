#pragma once
#include <optional>

#include "core/assets/ResourcesManager.h"
#include "engine/DateTime.h"

class TextureWidget;

namespace Norwend {

// On a loading screen: shows the picture of the season, by the device's local time.
class LocalSeasonLoading : public NorwendBehaviour {
public:
    Bound<TextureWidget> backgroundTexture{"backgroundTexture"};

    static std::string GetSeasonName(DateTime now);  // empty for none

private:
    void OnWake() override;
    void OnPlayLoading();
    void OnLoaded(const std::string& seasonName, Shared<Texture> texture);
    void Show(bool isReady);

    Zoz::LoadHandle<Texture> loadNotification_;
    std::optional<std::string> seasonName_;  // whose picture is there
};

}  // namespace Norwend
