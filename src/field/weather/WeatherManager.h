#pragma once
#include "core/Instances.h"
#include "engine/Event.h"
#include "engine/Rendering.h"

namespace NorwendData {
enum class OBJECT_APPEARANCE_TYPE : std::int32_t;
struct WeatherData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// Weather and light of the field, and the music that goes with them.
class WeatherManager : public Game::Manager::ManagerBase<WeatherManager> {
public:
    bool IsForceUpdateBGM = false;  // the music is chosen anew with the next update
    bool IsBGMEnable = true;        // false while somebody else chooses the area's music

    // The weather as it is now. Whoever follows an event begins with this.
    Shared<NorwendData::WeatherData> nowWeatherData;
    Event<float, Color> OnUpdateLight;                           // intensity and colour
    Event<float, Color, float, Color> OnUpdateCharacterLight;    // light, then ambient
    Event<Color, float, Color, float> OnUpdateSkydomeParameter;  // base, then ambient

    // How somebody is seen from there. `scale`: how far the player wants to see.
    static inline bool IsForceVisiable = false;  // enemies are, in photos
    static NorwendData::OBJECT_APPEARANCE_TYPE GetAppearanceType(Vector3 from, Vector3 to, bool isEnemy, float scale);
};

}  // namespace Norwend::Zoz
