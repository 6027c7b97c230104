/*
 * Picks the promotions that are due at a screen fade and remembers which kinds have had their
 * turn. A fade-in settles whether a new day has begun and then plays the urgent rows; a fade-out
 * plays the others and afterwards closes the daily and login triggers. Due gathers table rows
 * through CanPlay, which weighs the viewed bit, the season, these triggers and the row's
 * conditions. Conditions are text parameters that are parsed here and compared with user flags or
 * with the characters owned.
 */
#include "PromotionModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/Utility.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/ParseText.h"
#include "engine/Scene.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/PROMOTION_CONDITION_CATEGORY.h"
#include "masterdata/PROMOTION_TRIGGER.h"
#include "masterdata/PromotionConditionData.h"
#include "masterdata/PromotionData.h"
#include "masterdata/TableTime.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Models {

using NorwendData::PROMOTION_CONDITION_CATEGORY;
using NorwendData::PROMOTION_TRIGGER;
using Zoz::PromotionTableHelper;
using Condition = NorwendData::PromotionConditionData;

// ---- Conditions

template <class T>
static std::optional<T> Parameter(const Condition& condition, std::size_t place) {
    // A place beyond the list gives nullopt, so a row with few parameters is never read out of
    // bounds.
    return place < condition.parameters.size() ? ParseNumber<T>(std::string_view(condition.parameters[place]))
                                               : std::nullopt;
}

static bool Compare(std::string_view how, std::int64_t value, std::int64_t operand) {
    if (how == "EQ")
        return value == operand;
    if (how == "NE")
        return value != operand;
    if (how == "LT")
        return value < operand;
    if (how == "GT")
        return value > operand;
    if (how == "LE")
        return value <= operand;
    // "GR" includes equality where "GT" does not: value 5 against operand 5 passes the first and
    // fails the second. An operator that is not listed here fails.
    return how == "GR" && value >= operand;
}

static bool CompareBits(std::string_view how, std::int64_t value, std::int64_t mask) {
    // "OR" wants a common bit, "AND" the complete mask. Value 6 and mask 3 share bit 1, so "OR"
    // holds, while "AND" fails because 2 is not 3. A mask of 0 fails "OR" and passes "AND".
    return (how == "OR" && (value & mask) > 0) || (how == "AND" && (value & mask) == mask);
}

static bool HasFlag(const Condition& condition, bool (*compare)(std::string_view, std::int64_t, std::int64_t)) {
    const auto category = Parameter<std::uint64_t>(condition, 0), index = Parameter<std::uint64_t>(condition, 1);
    // Category 0 counts as missing, but index 0 is valid, so the index is tested for presence and
    // not for its value.
    if (!category.value_or(0) || !index)
        return false;
    // Without a third parameter the operand is 0, so "EQ" then asks for a flag that is still zero.
    return compare(condition.comparisonOperator, UserFlagModel::GetCategory(*category)->GetValue(*index),
                   Parameter<std::int64_t>(condition, 2).value_or(0));
}

static bool HasCharacterPossesion(const Condition& condition) {
    const auto character = Parameter<std::uint64_t>(condition, 0);
    if (condition.comparisonOperator != "POSSESSION" || !character)
        return false;
    // A missing second parameter becomes an empty text, which differs from "true" and so asks that
    // the character is not owned.
    std::string expected(condition.parameters.size() > 1 ? std::string_view(condition.parameters[1]) : "");
    // Lower case lets "True" and "TRUE" count as well. The parameter is an unsigned char because
    // std::tolower is undefined for negative values.
    std::transform(expected.begin(), expected.end(), expected.begin(), [](unsigned char c) { return std::tolower(c); });
    const bool isOwned = ItemInventoryModel::Get().GetCharacterFromBase(*character) != nullptr;
    // The condition can demand absence too: with "false" it holds just when the character is not
    // owned.
    return isOwned == (expected == "true");
}

bool PromotionModel::HasCondition(const Condition& data) {
    switch (data.category) {
        case PROMOTION_CONDITION_CATEGORY::FLAG_VALUE:
            return HasFlag(data, Compare);
        case PROMOTION_CONDITION_CATEGORY::FLAG_BIT:
            return HasFlag(data, CompareBits);
        case PROMOTION_CONDITION_CATEGORY::CHARACTER:
            return HasCharacterPossesion(data);
        // An unknown category counts as unmet, which keeps back a row that needs all its
        // conditions.
        default:
            return false;
    }
}

bool PromotionModel::IsBitwiseViewed(const Data& data) {
    // Index 0 with bit 0 stands for a row without a viewed flag, which never counts as viewed.
    // Index 0 with bit 3 is still looked up.
    if (!data.flagIndex && !data.flagBitPosition)
        return false;
    return UserFlagModel::GetCategory(UserFlagKey::CategoryClientSetting)
        ->GetFlag(data.flagIndex, data.flagBitPosition);
}

bool PromotionModel::CanPlay(const Data& data, DateTime scheduleJST) const {
    // The two flags hold back only their own triggers. A row with another trigger can come at fade
    // after fade until its viewed bit is set or its season ends.
    if (IsBitwiseViewed(data) || !PromotionTableHelper::IsBetweenSeason(data, scheduleJST) ||
        (data.trigger == PROMOTION_TRIGGER::DAILY && isDailyPromoted) ||
        (data.trigger == PROMOTION_TRIGGER::LOGIN && isLoginPromoted))
        return false;
    const auto conditions = PromotionTableHelper::GetPromotionConditionData(data.conditionGroupCode);
    const bool needsAll = data.conditionType == 0;
    // An empty group decides differently by type: all_of over nothing is true, so the row plays,
    // while any_of over nothing is false, so it doesn't.
    return needsAll ? std::all_of(conditions.begin(), conditions.end(), HasCondition)
                    : std::any_of(conditions.begin(), conditions.end(), HasCondition);
}

// ---- Playing

// The daily ones are due when the last login was on another day of the device's.
void PromotionModel::BeginDay() {
    // A login time that was never stored, or can't be parsed, becomes 0 and thus a day long past,
    // so the first run counts as a new day.
    const auto loginTime =
        ParseNumber<std::uint32_t>(Zoz::NorwendPlayerPrefs::GetString(LoginTimePrefsKey)).value_or(0);
    // A login at 23:50 and a fade at 00:10 lie on two days: the new time is stored and the daily
    // ones stay due. A further fade-in on that day finds the stored time and closes them.
    if (Utility::EndOfDay(GameTime::UnixToLocalDate(loginTime)) < GameTime::DateTimeNow())
        Zoz::NorwendPlayerPrefs::SetString(LoginTimePrefsKey, std::to_string(GameTime::UnixTimeNow()));
    else
        isDailyPromoted = true;
}

void PromotionModel::PlayOnFadeInStart(DateTime scheduleUTC, const Callback<>& onComplete) {
    // Comes before Play because CanPlay reads isDailyPromoted. Without the database the stored
    // time stays as it is, so the new day isn't used up.
    if (Zoz::DatabaseAsset::GetInstance().Database2)
        BeginDay();
    Play(scheduleUTC, true, onComplete);
}

void PromotionModel::PlayOnFadeOutStart(DateTime scheduleUTC, const Callback<>& onComplete) {
    Play(scheduleUTC, false, onComplete);
    // Raised after Play, since raised earlier they would hold back the daily and login rows of
    // this very fade. They rise even when nothing was due.
    if (Zoz::DatabaseAsset::GetInstance().Database2)
        isDailyPromoted = isLoginPromoted = true;
}

std::vector<Ptr<const PromotionModel::Data>> PromotionModel::Due(DateTime scheduleUTC, bool isUrgent) const {
    const DateTime scheduleJST = Zoz::ToTableTime(scheduleUTC);
    std::vector<Ptr<const Data>> due;
    // Comparing the two booleans gives each row to exactly one of the fades: below the border to
    // the urgent one, from the border upwards to the other. The list points at the table's rows
    // and copies none.
    for (const auto& data : Zoz::Tables2().PromotionTable)
        if ((data.priority < Data::PriorityBorder) == isUrgent && CanPlay(data, scheduleJST))
            due.emplace_back(&data);
    // Lower numbers come first, and rows of equal priority keep the table's order.
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->priority < b->priority; });
    return due;
}

}  // namespace Norwend::Models
