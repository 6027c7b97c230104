/*
 * Keeps a local copy of the account's numbers from the server, grouped in categories, and sends
 * changes back. InitializeData asks for the categories; OnFlags stores each answer and then raises
 * the events. Set and UpdateBit write the copy first and then tell the server, without raising
 * events. String keys become numbers through the settings, so those have to be loaded before a
 * category is created. The functions at the end read meanings out of single flags and fix the end
 * of display periods once.
 */
#include "UserFlagModel.h"

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

using Zoz::GameSettings;

// A number of a setting; 0 for what is none.
template <class T>
static T NumberAt(const NorwendData::List<NorwendData::Text>& values, std::size_t place) {
    // A place beyond the list and a text that is no number both give 0, so callers can't tell them
    // from a real 0.
    return place < values.size() ? ParseNumber<T>(std::string(values[place])).value_or(T{}) : T{};
}

// ---- One category

static bool IsBitCategory(std::uint64_t category) {
    // The first setting whose key contains the base and whose first number is the category
    // decides; its second number tells whether bits are used. Values of 7 and 1 make category 7 a
    // bit category, while 7 alone makes it a plain one.
    for (const auto& [key, values] : GameSettings::Settings())
        if (std::string_view(key).find(UserFlagKey::CategoryKeyBase) != std::string_view::npos &&
            NumberAt<std::uint32_t>(values, 0) == category)
            return NumberAt<std::uint32_t>(values, 1) != 0;
    return false;
}

// Both members are const: how the values are read is settled here once and for all, from the
// settings as they are at this moment.
UserFlagCategory::UserFlagCategory(std::uint64_t category)
    : Category(category), UseBitFlagValue(IsBitCategory(category)) {}

// Category keys go through here too, by KeyToCategory. An unknown key gives 0, the same as a key
// that really names index 0.
std::uint64_t UserFlagCategory::KeyToIndex(std::string_view key) {
    return NumberAt<std::uint64_t>(GameSettings::ReadParams(key), 0);
}
// A key without a second number gives bit 0.
std::uint32_t UserFlagCategory::KeyToBitCount(std::string_view key) {
    return NumberAt<std::uint32_t>(GameSettings::ReadParams(key), 1);
}

std::int64_t UserFlagCategory::GetValue(std::uint64_t index) const {
    const auto flag = Flags.find(index);
    return flag == Flags.end() ? 0 : flag->second;
}

bool UserFlagCategory::GetFlag(std::string_view indexKey) const {
    const auto values = GameSettings::ReadParams(indexKey);
    // Refused here because the conversions below would turn a missing number into index 0 or bit 0
    // and read a flag that the key doesn't name.
    if (values.empty() || (UseBitFlagValue && values.size() < 2))
        return false;
    return UseBitFlagValue ? GetFlag(KeyToIndex(indexKey), KeyToBitCount(indexKey)) : GetValue(indexKey) != 0;
}

bool UserFlagCategory::IsBetweenValue(std::uint64_t index, std::int64_t from, std::int64_t to) const {
    const auto flag = Flags.find(index);
    // A flag that was never told counts as 0, but only the lower end is compared: 0 to 5 holds for
    // it, 1 to 5 doesn't.
    return flag == Flags.end() ? from == 0 : from <= flag->second && flag->second <= to;
}

void UserFlagCategory::UpdateBit(std::uint64_t index, std::uint32_t bitCount, bool value) {
    // The mask keeps the shift below 64, as a wider one would be undefined; 64 thus means bit 0
    // again. With a value of 5, setting bit 1 gives 7, and clearing bit 0 gives 4.
    const auto bit = std::uint64_t{1} << (bitCount & 63);
    const auto before = static_cast<std::uint64_t>(GetValue(index));
    Flags[index] = static_cast<std::int64_t>(value ? before | bit : before & ~bit);
}

// ---- All of them

UserFlagModel::UserFlagModel() {
    On(&DispatcherClient::A2C_request_flag, &UserFlagModel::OnFlags);
}

Ptr<UserFlagCategory> UserFlagModel::GetCategory(std::uint64_t category) {
    // The map's operator makes an empty slot for a new number, which is filled at once. The
    // category lives behind its own pointer, so it stays in place when others are added.
    auto& slot = Get().categories_[category];
    if (!slot)
        slot = std::make_unique<UserFlagCategory>(category);
    return slot.get();
}

// A category of which nothing is known counts as one without flags.
bool UserFlagModel::IsBetweenValue(std::uint64_t category, std::uint64_t index, std::int64_t from, std::int64_t to) {
    // Uses find instead of GetCategory, so that a mere question doesn't create a category.
    const auto& categories = Get().categories_;
    const auto known = categories.find(category);
    return known == categories.end() ? from == 0 : known->second->IsBetweenValue(index, from, to);
}

void UserFlagModel::Request(std::uint64_t category) {
    Send([=](SenderClient& sender) { sender.C2A_request_flag(category); });
}

void UserFlagModel::InitializeData() {
    using Key = UserFlagKey;
    // Each key is turned into its number by the settings before it is sent, so this has to run
    // after they are loaded.
    for (const char* category : {Key::CategorySnario,
                                 Key::CategoryTutorial,
                                 Key::CategoryWarpPoint,
                                 Key::CategoryHonorTitle,
                                 Key::CategoryMenuItem,
                                 Key::CategoryQuestClear,
                                 Key::StoryProgressCategory,
                                 Key::CategoryStoryClear,
                                 Key::CategoryGameSetting,
                                 Key::CategoryClientSetting,
                                 Key::CategoryPremiumCostume,
                                 Key::CategoryPremiumEquipment,
                                 Key::CategorySyncStory,
                                 Key::CategoryNorwendCover,
                                 Key::IndexStoryDisplay,
                                 Key::CategoryAdventurerGuideReward,
                                 Key::CategoryAdventurerGuideLooked,
                                 Key::CategoryBattleRetry,
                                 Key::CategoryDuelPartsSet,
                                 Key::CategoryPerPlayerEventEndTime,
                                 Key::CategoryWeeklyBoss,
                                 Key::CategoryWeeklyMissionCount,
                                 Key::CategoryCumulativeItem,
                                 Key::CategoryMapSwitch,
                                 Key::CategoryCookingMakeHistory})
        Request(category);
}

void UserFlagModel::OnFlags(std::uint64_t number, const std::vector<Network::mission_protocol::flag_struct>& flags) {
    UserFlagCategory& category = *GetCategory(number);
    // Set before any event and before the end times below, since SetEndTimeOnce does nothing for a
    // category that isn't known.
    category.IsKnown = true;
    for (const auto& flag : flags) {
        // Answers are merged: an index that the message doesn't name keeps its value. A listener
        // of the single flag runs while later flags of the same message are still the old ones.
        category.Flags[flag.index] = flag.value;
        category.OnUpdateFlag.Raise(flag.index, flag.value);
    }
    category.OnUpdateFlags.Raise(category);
    OnUpdateFlags.Raise(category);
    const auto is = [number](const char* key) { return number == KeyToCategory(key); };
    if (is(UserFlagKey::CategoryTutorial)) {
        // The end time needs the tutorial flags and the avatars of the other category. Both
        // branches try, so the order in which the two answers arrive doesn't matter. Here it comes
        // before the event, so listeners already see the new end.
        SetDuvarGuideDisplayEndTime();
        OnUpdateTutorialFlags.Raise(category);
    } else if (is(UserFlagKey::CategoryPremiumCostume)) {
        OnUpdateCostumeFlags.Raise(category);
    } else if (is(UserFlagKey::CategoryClientSetting)) {
        // Until this is set, UpdateSelfDefaultFieldAvatar does nothing.
        UserInfoModel::Get().IsFieldAvaterUserFlagInited = true;
    } else if (is(UserFlagKey::CategorySnario)) {
        SetDuvarGuideDisplayEndTime();
    } else if (is(UserFlagKey::CategoryCumulativeItem)) {
        OnReceiveCumulativeItems.Raise(flags);
    }
}

// ---- Changes

void UserFlagModel::Set(std::string_view categoryKey, std::string_view indexKey, std::int64_t value) {
    const auto category = GetCategory(categoryKey);
    const auto values = GameSettings::ReadParams(indexKey);
    if (values.empty() || (category->UseBitFlagValue && values.size() < 2))
        return;
    if (category->UseBitFlagValue) {
        // In a bit category the value only says on or off: 5 sets the bit just as 1 does. The
        // bit's number comes from the key.
        UpdateBit(categoryKey, indexKey, value != 0);
        return;
    }
    const std::uint64_t index = UserFlagCategory::KeyToIndex(indexKey);
    // Written before the answer of the server, so that GetValue gives the new number at once.
    category->Flags[index] = value;
    Send([&](SenderClient& sender) { sender.C2A_request_setflag(category->Category, index, value); });
}

void UserFlagModel::UpdateBit(std::string_view categoryKey, std::uint64_t index, std::uint32_t bitCount, bool value) {
    const auto category = GetCategory(categoryKey);
    category->UpdateBit(index, bitCount, value);
    // Sends the single bit and not the merged number that the local copy now holds.
    Send([&](SenderClient& sender) { sender.C2A_request_setbitflag(category->Category, index, bitCount, value); });
}

// ---- What some flags mean

bool UserFlagModel::IsFishAvlaible() {
    // Once true, it stays true for the life of the model, and the flag isn't looked up again.
    isFishAvailable_ =
        isFishAvailable_ || GetCategory(UserFlagKey::CategorySnario)->GetFlag(UserFlagKey::IndexSinarioContentsFishing);
    return isFishAvailable_;
}
std::uint64_t UserFlagModel::GetCurrentFishExp() const {
    return static_cast<std::uint64_t>(
        GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexSinarioFishExpValue));
}

// An end that the server has yet to tell stays as it is.
static void SetEndTimeOnce(const char* indexKey, std::int64_t seconds) {
    const auto category = UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial);
    // Before the server's answer a 0 could just mean that nothing has arrived, and a new end would
    // replace the real one. Afterwards a 0 means that no end was set, and the first call that
    // writes one makes later calls do nothing.
    if (category->IsKnown && category->GetValue(indexKey) == 0)
        UserFlagModel::Set(UserFlagKey::CategoryTutorial, indexKey, GameTime::UnixTimeNow() + seconds);
}
void UserFlagModel::SetDuvarGuideDisplayEndTime() {
    // This is 2,592,000 seconds, counted from the moment when all four avatars are first seen, not
    // from the login.
    constexpr std::int64_t kThirtyDays = 30 * 24 * 3600;
    if (UserSenarioModel::AlreadyCreatedAvatarBaseFourSpecies())
        SetEndTimeOnce(UserFlagKey::IndexTutoriaDuvarGuideDisplayEndTime, kThirtyDays);
}
void UserFlagModel::SetBeginnerMissionDisplayEndTime() {
    SetEndTimeOnce(UserFlagKey::IndexTutoriaBeginnerMissionDisplayEndTime,
                   3600 * std::int64_t{Zoz::GameSettingsHelper::BeginnerMissionDisplayHours()});
}

// Bits 1 to 4, so species 1 to 4; bit 0 isn't used by these checks.
static constexpr std::uint64_t kBaseFourSpecies = 0b11110;
static std::uint64_t CreatedAvatars() {
    return static_cast<std::uint64_t>(
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexAvatarCreated));
}
bool UserSenarioModel::AlreadyCreatedAvatar(std::uint32_t species) {
    // The species is the number of its bit. With a value of 6, species 2 gives 6 >> 2 = 1 and so
    // true, while species 3 gives 0.
    return CreatedAvatars() >> (species & 63) & 1;
}
bool UserSenarioModel::AlreadyCreatedAvatarBaseFourSpecies() {
    // All four bits are needed: 14 has species 1 to 3 only and gives false, 30 gives true.
    return (CreatedAvatars() & kBaseFourSpecies) == kBaseFourSpecies;
}
bool UserSenarioModel::IsNotCreatedAvatarEvenOneSpecies() {
    // Looks at the same four bits alone, so an avatar of another species doesn't count. With some
    // but not all of the four, this and the check above are both false.
    return (CreatedAvatars() & kBaseFourSpecies) == 0;
}

}  // namespace Norwend::Models
