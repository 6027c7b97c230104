#pragma once
#include <memory>
#include <optional>
#include <string>

#include "core/Instances.h"
#include "engine/Event.h"
#include "engine/Rendering.h"
#include "engine/Routine.h"
#include "masterdata/Rows.h"

namespace NorwendData {
enum class OBJECT_APPEARANCE_TYPE : std::int32_t;
struct SpecialWeatherData;
struct WeatherData;
}  // namespace NorwendData

namespace Norwend::Zoz {

class RainEffects;

// Weather and light of the field, and the music that goes with them. The tables tell how a map looks at some hours of
// its day; what lies between is blended once in each of its minutes. For a while the server may want another weather.
class WeatherManager : public Game::Manager::ManagerBase<WeatherManager> {
public:
    enum WEATHER_TYPE { NORMAL = 0, RAID = 10, RAIDNORMAL = 11 };
    enum BGM_TYPE { EVENING, NIGHT };

    WeatherManager();
    ~WeatherManager();
    void FinalizeManager() { RemoveInstance(); }
    void OnUpdate();

    // ---- Which weather. `bgmId`: the block's own music, 0 for none.
    void ReloadWeatherData(std::uint32_t mapCode, std::uint32_t bgmId, int typeId);
    void ReloadWeatherData(const NorwendData::SpecialWeatherData& special);
    void ReloadWeatherData() { ReloadWeatherData(lastMapCode_, lastBgmId_, lastTypeId_); }
    void ReloadWeatherDataDirectly(int weatherId, int typeId);  // whatever the map says
    void Refresh() { specialWeatherData_ = nullptr; }           // the server wants none of its own any more
    static int GetSpecialWeatherTypeID(std::uint32_t mapId);    // 0: none now
    static std::string GetSpecialWeatherBlock(std::uint32_t mapId, int typeId);  // what is built for it; empty: nothing

    // ---- Music
    bool IsForceUpdateBGM = false;  // it is chosen anew with the next update
    bool IsBGMEnable = true;        // false while somebody else chooses the area's music
    void ForceUpdateBgm(float fadeOutTime, float delayTime, float fadeInTime, float startTime);

    // The weather as it is now. Whoever follows an event asks for an update once.
    Shared<NorwendData::WeatherData> nowWeatherData;
    static Routine Arrival();  // for who may be there before it; ends once there is one
    void ForceUpdate() { forceUpdate_ = true; }
    void ActiveRainfallEffect();                                 // the rain begins anew, before the camera of now
    Event<float, Color> OnUpdateLight;                           // intensity and colour
    Event<float, Color, float, Color> OnUpdateCharacterLight;    // light, then ambient
    Event<Color, float, Color, float> OnUpdateSkydomeParameter;  // base, then ambient
    Event<float, float> OnUpdateFxParameter;                     // for the picture: ambient, then direct light

    // How somebody is seen from there. `scale`: how far the player wants to see.
    static inline bool IsForceVisiable = false;  // enemies are, in photos
    static NorwendData::OBJECT_APPEARANCE_TYPE GetAppearanceType(Vector3 from, Vector3 to, bool isEnemy, float scale);

private:
    void Blend(int hour, int minute);
    void Apply() const;
    void UpdateEnvironmentSound();
    void UpdateBgm();
    std::optional<int> TimeOfDayBgm() const;

    Rows<NorwendData::WeatherData> rows_;  // by their hours
    Ptr<const NorwendData::SpecialWeatherData> specialWeatherData_;
    int bgmEvening_ = 0, bgmNight_ = 0;
    int nowWeatherTypeId_ = 0, lastUpdateMinutes_ = -1;
    std::uint32_t lastMapCode_ = 0, lastBgmId_ = 0;
    int lastTypeId_ = 0;
    bool forceUpdate_ = false;
    bool isPlayTitleFade_ = false, isPlayBattleEndFade_ = false;  // the music's first entry after these
    int environSeId_ = 0;
    Ref<SceneObject> environSe_;
    std::unique_ptr<RainEffects> rain_;
};

}  // namespace Norwend::Zoz
