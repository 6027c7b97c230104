/*
 * Works out values from the raw columns of table rows: colours and vectors from separate numbers,
 * statuses from a base and its rate, a sky between two keyframes, and a skill's figures with a
 * part's corrections. The rows themselves are only read; each method returns a new value or a
 * pointer that the row already holds. Statuses pass through the rounding and clamping helpers at
 * the top, and colours through one conversion from bytes. A missing link to another row gives null
 * or a fixed number instead of failing.
 */
#include <cmath>
#include <limits>

#include "engine/Maths.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/AvatarItemColorCodeData.h"
#include "masterdata/CHARA_MODEL_PART_CATEGORY.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MobData.h"
#include "masterdata/NewAccountSettingData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/PartCategoryDisplaySettingData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/STATUS.h"
#include "masterdata/WeatherData.h"

namespace NorwendData {

namespace {

std::int32_t ToInt32(double value) {  // what doesn't fit ends at the nearest number that does
    constexpr double kLow = std::numeric_limits<std::int32_t>::min(), kHigh = std::numeric_limits<std::int32_t>::max();
    // NaN has to be caught first: fmax passes over it and would hand back the lowest number. Both
    // limits fit a double exactly, so the cast can't overflow.
    return std::isnan(value) ? 0 : static_cast<std::int32_t>(std::fmin(std::fmax(value, kLow), kHigh));
}

// Without the noise of single precision, which would make 52 of 53.
std::int32_t TruncateRate(double value) {
    // Rounds to five decimals before the cast cuts off the rest: 52.999996 becomes 5299999.6, then
    // 5300000, then 53, while 52.99 still gives 52. From 1e16 on a double has no decimals left to
    // round.
    return ToInt32(std::abs(value) < 1e16 ? std::nearbyint(value * 100000.0) / 100000.0 : value);
}

// Brings 0 to 255 down to 0 to 1, so 51 gives 0.2. Colours without an alpha column come out
// opaque.
Color FromBytes(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a = 255) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255,
            static_cast<float>(a) / 255};
}

}  // namespace

Vector3 PersonTableData::ColliderPositionOffset() const {
    return {colliderPositionOffsetX, colliderPositionOffsetY, colliderPositionOffsetZ};
}

bool PartCategoryDisplaySettingData::IsShowPartCategory(CHARA_MODEL_PART_CATEGORY category) const {
    switch (category) {
        case CHARA_MODEL_PART_CATEGORY::BODY:
            return showPartCategory1;
        case CHARA_MODEL_PART_CATEGORY::EQUIPMENT_1:
            return showPartCategory2;
        case CHARA_MODEL_PART_CATEGORY::EQUIPMENT_2:
            return showPartCategory3;
        case CHARA_MODEL_PART_CATEGORY::FACE_1:
            return showPartCategory10;
        case CHARA_MODEL_PART_CATEGORY::FACE_2:
            return showPartCategory14;
        case CHARA_MODEL_PART_CATEGORY::ADDITIONAl_1:
            return showPartCategory30;
        case CHARA_MODEL_PART_CATEGORY::ADDITIONAl_2:
            return showPartCategory31;
    }
    // A category outside the cases counts as not shown. A new one needs its own case above.
    return false;
}

// The hair colours have an alpha column, unlike the light and fog colours further down, which rely
// on the default.
Color AvatarItemColorCodeData::GetHair1Color() const {
    return FromBytes(hair1Red, hair1Green, hair1Blue, hair1Alpha);
}
Color AvatarItemColorCodeData::GetHair2Color() const {
    return FromBytes(hair2Red, hair2Green, hair2Blue, hair2Alpha);
}

// Five statuses are a base times its rate, four are plain columns, and three are rates cut to
// whole numbers. Any other status gives 0, which can't be told from a real 0.
std::int32_t ArmorParam::Get(STATUS status) const {
    // The product is in single precision, which is why it goes through TruncateRate: a rate of 1.5
    // on 15 is 22.5 and gives 22.
    const auto times = [](float rate, std::int32_t base) { return TruncateRate(rate * static_cast<float>(base)); };
    switch (status) {
        case STATUS::MAX_HP:
            return times(vitality_rate, vitality);
        case STATUS::ATK:
            return times(atk_rate, atk);
        case STATUS::MATK:
            return times(matk_rate, matk);
        case STATUS::DEF:
            return times(def_rate, def);
        case STATUS::MDEF:
            return times(mdef_rate, mdef);
        case STATUS::AGI:
            return agility;
        case STATUS::INT:
            return intelligence;
        case STATUS::HIT:
            return hit;
        case STATUS::TAMER:
            return tamer;
        case STATUS::DAMAGE_RATE:
            return TruncateRate(damage_rate);
        case STATUS::GAVE_DAMAGE_RATE:
            return TruncateRate(gave_damage_rate);
        case STATUS::SUMMON_STATUS_UP_RATE:
            return TruncateRate(summon_status_up_rate);
        default:
            return 0;
    }
}

// The status at a level, rounded up, where ArmorParam::Get cuts off. The enumeration's number is
// the position in both lists.
std::int32_t MobData::GetStatusValue(MOB_STATUS mobStatus, float levelCoefficient) const {
    const auto index = static_cast<std::size_t>(mobStatus);
    // A row may have fewer entries than there are statuses; both lists must reach the index. A
    // negative number would turn into a huge index and end here too.
    if (index >= status.size() || index >= buildUpStatus.size())
        return 0;
    const auto base = static_cast<float>(status[index]);
    // The growth is a share of the base for each unit of the coefficient: base 10, build-up 0.25
    // and coefficient 3 give 7.5 + 10 = 17.5, so 18. With coefficient 0 the base stays as it is.
    const float grown = buildUpStatus[index] * base * levelCoefficient + base;
    return ToInt32(std::ceil(grown));
}

Ptr<const IconData> MobData::Icon() const {
    return personData ? personData->icon : nullptr;
}

// ---- The field

WeatherData WeatherData::Lerp(const WeatherData& after, std::int32_t baseNowHour, std::int32_t nowMinute) const {
    // Hours before this keyframe's belong to the next day.
    const auto minutes = [this](std::int32_t h, std::int32_t minute = 0) {
        // From 22:00 to a keyframe at 2:00, the end counts as 26:00. At 0:30 that makes 1320, 1560
        // and 1470 minutes, so the blend is 150 / 240 = 0.625.
        return static_cast<float>((h < hour ? h + 24 : h) * 60 + minute);
    };
    const float start = minutes(hour), end = minutes(after.hour);
    // Two keyframes of the same hour would divide by zero; this one is then kept whole. The clamp
    // holds the later keyframe's values once its hour has passed, and keeps the bytes below within
    // their range.
    const float t = end == start ? 0 : Maths::Clamp01((minutes(baseNowHour, nowMinute) - start) / (end - start));

    // Only what is listed below gets blended or copied. Every other member, the hour among them,
    // keeps its default, so a new column has to be added to a list here.
    WeatherData blend;
    for (const auto channel : {&WeatherData::directionLightColorRed,
                               &WeatherData::directionLightColorGreen,
                               &WeatherData::directionLightColorBlue,
                               &WeatherData::ambientLightColorRed,
                               &WeatherData::ambientLightColorGreen,
                               &WeatherData::ambientLightColorBlue,
                               &WeatherData::fogColorRed,
                               &WeatherData::fogColorGreen,
                               &WeatherData::fogColorBlue,
                               &WeatherData::characterLightColorRed,
                               &WeatherData::characterLightColorGreen,
                               &WeatherData::characterLightColorBlue,
                               &WeatherData::characterAmbientColorRed,
                               &WeatherData::characterAmbientColorGreen,
                               &WeatherData::characterAmbientColorBlue,
                               &WeatherData::skydomeBaseColorRed,
                               &WeatherData::skydomeBaseColorGreen,
                               &WeatherData::skydomeBaseColorBlue,
                               &WeatherData::skydomeAmbientColorRed,
                               &WeatherData::skydomeAmbientColorGreen,
                               &WeatherData::skydomeAmbientColorBlue,
                               &WeatherData::emissiveColorR,
                               &WeatherData::emissiveColorG,
                               &WeatherData::emissiveColorB}) {
        const int from = this->*channel, to = after.*channel;
        // The step is taken as a signed number, since a channel may fall: 200 to 100 at 0.25 gives
        // 175. The cast drops decimals, so 10 to 11 at 0.5 is still 10.
        blend.*channel = static_cast<std::uint8_t>(static_cast<float>(from) + static_cast<float>(to - from) * t);
    }
    for (const auto value :
         {&WeatherData::directionLightIntensity, &WeatherData::ambientIntensity,
          &WeatherData::directionLightFxIntensity, &WeatherData::ambientFxIntensity, &WeatherData::fogDensity,
          &WeatherData::fogNear, &WeatherData::fogFar, &WeatherData::characterLightIntensity,
          &WeatherData::characterAmbientIntensity, &WeatherData::skydomeBaseIntensity,
          &WeatherData::skydomeAmbientIntensity, &WeatherData::sightDistantDistance,
          &WeatherData::sightInvisibleDistance, &WeatherData::materialInvisibleDistance, &WeatherData::bloomPower})
        blend.*value = this->*value + (after.*value - this->*value) * t;
    // These two aren't blended; this keyframe's values hold for the whole stretch, up to the next
    // keyframe.
    blend.fogMode = fogMode;
    blend.weatherLightingLevel = weatherLightingLevel;
    return blend;
}

Color WeatherData::DirectionLightColor() const {
    return FromBytes(directionLightColorRed, directionLightColorGreen, directionLightColorBlue);
}
Color WeatherData::AmbientLightColor() const {
    return FromBytes(ambientLightColorRed, ambientLightColorGreen, ambientLightColorBlue);
}
Color WeatherData::FogColor() const {
    return FromBytes(fogColorRed, fogColorGreen, fogColorBlue);
}
Color WeatherData::CharacterLightColor() const {
    return FromBytes(characterLightColorRed, characterLightColorGreen, characterLightColorBlue);
}
Color WeatherData::CharacterAmbientColor() const {
    return FromBytes(characterAmbientColorRed, characterAmbientColorGreen, characterAmbientColorBlue);
}
Color WeatherData::SkydomeBaseColor() const {
    return FromBytes(skydomeBaseColorRed, skydomeBaseColorGreen, skydomeBaseColorBlue);
}
Color WeatherData::SkydomeAmbientColor() const {
    return FromBytes(skydomeAmbientColorRed, skydomeAmbientColorGreen, skydomeAmbientColorBlue);
}
Color WeatherData::emissiveColor() const {
    return FromBytes(emissiveColorR, emissiveColorG, emissiveColorB);
}
Color MapInfo::hatchColorBg() const {
    return FromBytes(hatchColorBgR, hatchColorBgG, hatchColorBgB);
}
Vector3 NewAccountSettingData::Position() const {
    return {posX, posY, posZ};
}

// A zero is an unused slot. The other codes keep their order, and duplicates stay.
std::vector<std::uint32_t> InstanceDungeonData::ValidBossBattleCodeArray() const {
    std::vector<std::uint32_t> codes;
    for (const std::uint32_t code : bossBattleCodes)
        if (code)
            codes.push_back(code);
    return codes;
}

// ---- The Norwend and its battle

float NorwendBattlePartsData::GetSkillFireRange() const {
    // Without a skill the fixed number stands alone; the part's correction isn't applied to it.
    // The two methods below work the same way.
    return skillData ? skillData->baseFireRangeFar * skillRangeCorrection : 10;
}
float NorwendBattlePartsData::GetSkillCT() const {
    return skillData ? skillData->baseCT * skillCTCorrection : 5;
}
float NorwendBattlePartsData::GetBulletSpeed() const {
    return skillData ? skillData->bulletSpeed * skillSpeedCorretion : 50;
}

// A permission other than 0 is added to the name: "Arena" with 2 becomes "Arenap2".
std::string NorwendBattleGameData::GameName() const {
    return joinPermission ? gameName.Str() + "p" + std::to_string(joinPermission) : gameName.Str();
}

}  // namespace NorwendData
