/*
 * Chooses the weather rows of a map and turns them into the look and sound of the field. A reload
 * picks the rows and sets forceUpdate_; OnUpdate then blends the two rows around the clock's time
 * into nowWeatherData, when the minute changes or when forced. From that it sets fog and ambient
 * light, sound, rain and music, and last raises the events that lights and sky follow. A stored
 * special weather replaces the usual one on its map; Refresh only forgets it, so the rows change
 * with the next reload.
 */
#include "WeatherManager.h"

#include <algorithm>

#include "direction/cameras/CameraUtil.h"
#include "engine/SceneObject.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldScene.h"
#include "field/weather/RainEffects.h"
#include "masterdata/BlockData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "masterdata/RaidData.h"
#include "masterdata/SoundFadeTableData.h"
#include "masterdata/SoundPlayerData.h"
#include "masterdata/SpecialWeatherBlockData.h"
#include "masterdata/SpecialWeatherData.h"
#include "masterdata/TableTime.h"
#include "masterdata/WeatherData.h"
#include "models/GameDateTimeManager.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/story/SoundPlayerModel.h"
#include "models/story/StoryMode.h"
#include "protocol/enum_raid_phase_status.h"
#include "sound/SEController.h"
#include "sound/SoundManager.h"

namespace Norwend::Zoz {

using NorwendData::OBJECT_APPEARANCE_TYPE;
using NorwendData::WeatherData;

// Constructor and destructor are defined here because the header only declares RainEffects, and
// unique_ptr needs the whole type to destroy it.
WeatherManager::WeatherManager() : rain_(std::make_unique<RainEffects>()) {}
WeatherManager::~WeatherManager() = default;

// ---- Which weather

void WeatherManager::ReloadWeatherData(std::uint32_t mapCode, std::uint32_t bgmId, int typeId) {
    // A block with music of its own keeps UpdateBgm from choosing any.
    IsBGMEnable = bgmId == 0;
    const auto scene = FieldScene::GetInstance();
    // The reload without arguments repeats what is remembered here. Replayed stories, colosseum
    // and Norwend battles leave it alone, so the field's own weather can be brought back after
    // them.
    if (!StoryMode::IsDramaMemories && !(scene && (scene->IsColosseumScene() || scene->IsNorwendBattleScene()))) {
        lastMapCode_ = mapCode;
        lastBgmId_ = bgmId;
        lastTypeId_ = typeId;
        if (specialWeatherData_ && specialWeatherData_->mapCode == mapCode)
            return ReloadWeatherData(*specialWeatherData_);
    }
    // This clears the rain's ids, so the forced update makes the effects anew even if the new
    // weather wants the same ones.
    rain_->Delete();
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(mapCode);
    const bool isRaid = typeId == RAID || typeId == RAIDNORMAL;
    bgmEvening_ = static_cast<int>(map.bgmEvening);
    bgmNight_ = static_cast<int>(map.bgmNight);
    const auto raids = RaidManager::GetInstance();
    // A raid has one track for both times of day, so TimeOfDayBgm gives the same for EVENING and
    // NIGHT.
    if (isRaid && raids && raids->RaidTableData)
        bgmEvening_ = bgmNight_ =
            static_cast<int>(typeId == RAID ? raids->RaidTableData->raidBgm : raids->RaidTableData->raidNormalBgm);
    // RAIDNORMAL differs only in its music: type 11 is looked up as 10 and shares the rows of
    // RAID.
    ReloadWeatherDataDirectly(map.weatherId, isRaid ? int{RAID} : typeId);
}

// One for another map is none of this one's, and a story that is seen again has its own.
void WeatherManager::ReloadWeatherData(const NorwendData::SpecialWeatherData& special) {
    const auto blocks = BlockManager::GetInstance();
    if (!StoryMode::IsDramaMemories && (!blocks || blocks->NowAreaID != special.mapCode))
        return;
    // Stored before the return below: during a replay it is only remembered, and a later usual
    // reload of its map picks it up.
    specialWeatherData_ = &special;
    if (StoryMode::IsDramaMemories)
        return;
    rain_->Delete();
    bgmEvening_ = special.bgmEvening;
    bgmNight_ = special.bgmNight;
    ReloadWeatherDataDirectly(DatabaseAsset::GetInstance().GetMapInfo(special.mapCode).weatherId, special.typeId);
}

void WeatherManager::ReloadWeatherDataDirectly(int weatherId, int typeId) {
    const auto rowsOf = [&](int type) {
        Rows<WeatherData> rows;
        for (const auto& row : Tables().WeatherTable.Find(weatherId))
            if (row.typeId == type)
                rows.emplace_back(&row);
        return rows;
    };
    // A type without rows falls back to NORMAL. If that has none either, rows_ stays empty and
    // OnUpdate blends nothing.
    rows_ = rowsOf(typeId);
    if (rows_.empty())
        rows_ = rowsOf(NORMAL);
    // Blend searches by this order.
    std::stable_sort(rows_.begin(), rows_.end(), [](const auto& a, const auto& b) { return a->hour < b->hour; });
    // The type asked for is kept even when NORMAL rows stand in, so UpdateBgm doesn't take it for
    // normal weather.
    nowWeatherTypeId_ = typeId;
    forceUpdate_ = true;
}

int WeatherManager::GetSpecialWeatherTypeID(std::uint32_t mapId) {
    const DateTime now = TableTimeNow();
    const auto row = FirstRow(OrEmpty(Tables().PartialData).SpecialWeatherTable, [&](const auto& special) {
        // Both ends of the period belong to it.
        return special.mapCode == mapId && special.startTime <= now && now <= special.endTime;
    });
    return row ? row->typeId : 0;
}
std::string WeatherManager::GetSpecialWeatherBlock(std::uint32_t mapId, int typeId) {
    const auto row = FirstRow(OrEmpty(Tables().PartialData2).SpecialWeatherBlockTable,
                              [&](const auto& block) { return block.mapId == mapId && block.weatherTypeId == typeId; });
    return row ? row->fieldPath.Str() : "";
}

// ---- Each minute of the day

void WeatherManager::OnUpdate() {
    const auto clock = GameDateTimeManager::GetInstance();
    const int time = clock ? clock->NowHour() * GameDateTimeManager::MINUTES_IN_HOUR + clock->NowMinute() : 0;
    // lastUpdateMinutes_ starts at -1, which is no time of day, so the first update with rows
    // runs. IsForceUpdateBGM repeats the whole step, not just the music.
    if (clock && !rows_.empty() && (time != lastUpdateMinutes_ || forceUpdate_ || IsForceUpdateBGM)) {
        // Cleared before the events, so a listener that calls ForceUpdate gets another update
        // instead of losing its request.
        forceUpdate_ = false;
        lastUpdateMinutes_ = time;
        // Must come first, as all the steps below read the nowWeatherData it makes.
        Blend(clock->NowHour(), clock->NowMinute());
        Apply();
        UpdateEnvironmentSound();
        rain_->Play(*nowWeatherData);
        UpdateBgm();
        IsForceUpdateBGM = false;
        const auto& now = *nowWeatherData;
        OnUpdateFxParameter.Raise(now.ambientFxIntensity, now.directionLightFxIntensity);
        OnUpdateLight.Raise(now.directionLightIntensity, now.DirectionLightColor());
        OnUpdateCharacterLight.Raise(now.characterLightIntensity, now.CharacterLightColor(),
                                     now.characterAmbientIntensity, now.CharacterAmbientColor());
        OnUpdateSkydomeParameter.Raise(now.SkydomeBaseColor(), now.skydomeBaseIntensity, now.SkydomeAmbientColor(),
                                       now.skydomeAmbientIntensity);
    }
    // Outside the minute check, because the roof test counts its own time.
    if (nowWeatherData)
        rain_->OnUpdate(*nowWeatherData);
}

Routine WeatherManager::Arrival() {
    co_await Until([] { return static_cast<bool>(GetInstance()); });
}

void WeatherManager::ActiveRainfallEffect() {
    rain_->Delete();
    ForceUpdate();
}

// The day is a circle: before its first row the last one holds.
void WeatherManager::Blend(int hour, int minute) {
    // Needs at least one row. With rows at 6, 12 and 18 hours, 20:30 finds no later one and blends
    // from 18 to 6; so does 3:00, where the first row is the next. A single row is blended with
    // itself.
    const auto next = std::find_if(rows_.begin(), rows_.end(), [hour](const auto& row) { return row->hour > hour; });
    const auto& after = next == rows_.end() ? rows_.front() : *next;
    const auto& before = next == rows_.begin() ? rows_.back() : next[-1];
    nowWeatherData = Shared<WeatherData>::Make(before->Lerp(*after, hour, minute));
    // Ids, types and flags can't be mixed like numbers, so they come whole from the row whose hour
    // has begun.
    nowWeatherData->code = before->code;
    nowWeatherData->typeId = before->typeId;
    nowWeatherData->bgmType = before->bgmType;
    nowWeatherData->rainOverallEffectId = before->rainOverallEffectId;
    nowWeatherData->rainCylinderEffectId = before->rainCylinderEffectId;
    nowWeatherData->rainEffectMapHitCheck = before->rainEffectMapHitCheck;
    nowWeatherData->environSeId = before->environSeId;
}

void WeatherManager::Apply() const {
    const auto& now = *nowWeatherData;
    auto& settings = GetRenderSettings();
    settings.fog = true;
    // The table's number is cast as it is, so it must match the engine's order of modes.
    settings.fogMode = static_cast<RenderSettings::FogMode>(now.fogMode);
    settings.fogDensity = now.fogDensity;
    settings.fogColor = now.FogColor();
    settings.fogStart = now.fogNear;
    settings.fogEnd = now.fogFar;
    settings.ambientLight = now.AmbientLightColor();
    // Fixed, as the weather's own ambient intensity goes to the shaders as a global below.
    settings.ambientIntensity = 1;
    settings.globals.Set("_EmissiveColor", now.emissiveColor());
    settings.globals.Set("_BloomPower", now.bloomPower);
    settings.globals.Set("_AmbientIntensity", now.ambientIntensity);
}

// It goes with the camera, as in a cutscene, and doesn't begin while effects are silent: then it is asked for again.
void WeatherManager::UpdateEnvironmentSound() {
    const int id = std::max(nowWeatherData->environSeId, 0);
    const auto camera = CameraUtil::FindMainCameraObject();
    // True only while the held sound still loops on the present camera, so a change of camera also
    // leads to a new request.
    const auto isHeard = [this, camera] {
        return environSe_ && camera && environSe_->Get<SEController>().IsLoopOf(*camera);
    };
    if (id == environSeId_ && (!id || isHeard()))
        return;
    if (isHeard())
        environSe_->Get<SEController>().FadeOut(1);
    // Let go before the new request: if the fading sound still counted as heard, the callback
    // would turn the new one away.
    environSe_ = nullptr;
    environSeId_ = id;
    if (id && camera)
        SoundManager::LoopSE(id, camera, 1, 1, true, SoundManager::SoundKind::None,
                             {this, [=, this](Ref<SEController> sound) {
                                  // By the time the sound arrives, another id may be wanted or an
                                  // earlier request may have filled the place. Then this one fades
                                  // out, so that two loops don't run together.
                                  if (sound && id == environSeId_ && !isHeard())
                                      environSe_ = sound->GetObject();
                                  else if (sound)
                                      sound->FadeOut(1);
                              }});
}

// ---- Music

std::optional<int> WeatherManager::TimeOfDayBgm() const {
    // An empty result means the weather names no music, and the callers leave alone what plays.
    if (!nowWeatherData)
        return std::nullopt;
    if (nowWeatherData->bgmType == NIGHT)
        return bgmNight_;
    return nowWeatherData->bgmType == EVENING ? std::optional(bgmEvening_) : std::nullopt;
}

void WeatherManager::ForceUpdateBgm(float fadeOutTime, float delayTime, float fadeInTime, float startTime) {
    // Plays at once with the caller's times, and asks neither IsBGMEnable nor the scene as
    // UpdateBgm does.
    if (const auto bgm = TimeOfDayBgm())
        SoundManager::PlayCrossFadeBGM(*bgm, 1, fadeOutTime, delayTime, fadeInTime, startTime);
}

// How the music comes depends on where the player comes from.
void WeatherManager::UpdateBgm() {
    const auto scene = FieldScene::GetInstance();
    const auto block = scene ? scene->GetCurrentBlockData() : nullptr;
    if (!block)
        return;
    // Arms the battle fade again. It stands before the return below, which a battle would
    // otherwise take without resetting it.
    if (scene->IsBattleScene())
        isPlayBattleEndFade_ = false;
    if (scene->IsBattleScene() || scene->IsColosseumScene() || scene->IsNorwendBattleScene() || !IsBGMEnable ||
        FieldScene::IsPlayingSpecialScene())
        return;
    const auto& track = Models::SoundPlayerModel::Get().PlayingSoundTrack;
    // A track of the sound player goes before the weather's music, but only in normal weather and
    // on blocks that allow it.
    if (track && nowWeatherTypeId_ == NORMAL && block->enableSoundplayer) {
        SoundManager::PlayCrossFadeBGM(static_cast<int>(track->soundId), 1, 3, 0, 0, std::nullopt, true);
        return;
    }
    const auto raids = RaidManager::GetInstance();
    const bool hasRaidCome =
        raids && raids->RaidInfo.phase == Network::mission_protocol::enum_raid_phase_status::appearance;
    const char* fade = hasRaidCome ? "E" : "F";
    // The exchange runs only if its state holds, so each flag is used up by its own state alone.
    // The first update after a battle takes H, later ones E or F; the title's flag isn't reset
    // here, so A comes once.
    if (scene->IsBackupInternalStateBattle() && !std::exchange(isPlayBattleEndFade_, true))
        fade = "H";
    else if (scene->IsBackupInternalStateTitle() && !std::exchange(isPlayTitleFade_, true))
        fade = "A";
    const auto bgm = TimeOfDayBgm();
    if (bgm && !Models::NorwendBattleModel::StopWeatherBGM)
        SoundManager::PlayCrossFadeBGM(*bgm, 1, OrEmpty(Tables().SoundFadeTable.Find(fade)));
}

// ---- Who is seen

OBJECT_APPEARANCE_TYPE WeatherManager::GetAppearanceType(Vector3 from, Vector3 to, bool isEnemy, float scale) {
    const auto manager = GetInstance();
    // Without a manager or weather everybody counts as near, so nobody is hidden for want of data.
    if (!manager || !manager->nowWeatherData || (IsForceVisiable && isEnemy))
        return OBJECT_APPEARANCE_TYPE::NEAR;
    const float distance = Distance(from, to);
    const auto& weather = *manager->nowWeatherData;
    // Tested first, and only this limit is scaled: with limits of 60 and 40 and a scale of 0.5,
    // somebody at 35 is invisible, since 30 <= 35, though still inside the limit for FAR.
    if (weather.sightInvisibleDistance * scale <= distance)
        return OBJECT_APPEARANCE_TYPE::INVISIBLE;
    return weather.sightDistantDistance <= distance ? OBJECT_APPEARANCE_TYPE::FAR : OBJECT_APPEARANCE_TYPE::NEAR;
}

}  // namespace Norwend::Zoz
