/*
 * Holds the player's cooking state: what the server tells of dishes made and tastes eaten, and the
 * slots where new meals are put together. Slots keep serials and codes, so characters and dishes
 * are looked up again at each read and may come back null. Setters, presets and recommendations
 * fill the slots; IsValid picks the complete ones, and Meals turns those into the request that
 * Cook sends. AddMeals merges results into the same lists that an information answer replaces as a
 * whole.
 */
#include "CookingModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingData.h"
#include "masterdata/CookingMaterialGroupData.h"
#include "masterdata/CookingPreferencesData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/cooking_make_result_struct.h"

namespace Norwend::Models {

using Zoz::CookingTableHelper;

CookingModel::CookingModel() {
    On(&DispatcherClient::A2C_response_cooking_informaiton, &CookingModel::OnResponseCookingInformation);
}

void CookingModel::SendRequestInformation() {
    Ask([](SenderClient& sender) { sender.C2A_request_cooking_informaiton(0); });
}
AnswerOf<std::uint32_t, const CookingModel::Meal&> CookingModel::Cook() {
    return AskFor(&DispatcherClient::A2C_response_cooking,
                  [](SenderClient& sender) { sender.C2A_request_cooking(Get().Meals()); });
}
// Replaces instead of merging, so what AddMeals added before is dropped unless the server reports
// it too.
void CookingModel::OnResponseCookingInformation(
    std::uint32_t todayCount, const std::vector<std::uint32_t>& made,
    const std::vector<Network::mission_protocol::cooking_eat_history_struct>& eaten) {
    Answered();
    MadeCount = todayCount;
    const auto known = UserFlagModel::GetCategory(UserFlagKey::CategoryCookingMakeHistory);
    MadeCookingFoodList.clear();
    // A dish also needs a flag above zero in the history category: with made = {5, 7} and a flag
    // for 7 alone, the list becomes {7}.
    for (const std::uint32_t food : made)
        if (known->GetValue(food) > 0)
            MadeCookingFoodList.push_back(food);
    histories.clear();
    for (const auto& character : eaten)
        histories[character.characterbasecode] = character.data;
}

// ---- What is known

bool CookingModel::HasMade(const Food& food) const {
    return Contains(MadeCookingFoodList, food.code);
}
std::string CookingModel::NameOf(const Food& food) const {
    return HasMade(food)
               ? food.foodName.Str()
               : FormatText(Zoz::StringTableHelper::Get("DIC_COOKING_UNLOCK_FOOD_NAME_FORMAT"), food.foodName.Str());
}
std::optional<CookingModel::PreferencesType> CookingModel::KnownPreference(const CharacterInventoryInfo& character,
                                                                           Ptr<const Food> food) const {
    const std::uint64_t baseCode = Zoz::OrEmpty(character.Data).baseCharacterCode;
    const auto preference = CookingTableHelper::GetCookingDataToPreferences(baseCode, food);
    const auto eaten = histories.find(baseCode);
    // The preference is tested first because food is dereferenced right after it. The last part
    // reads one bit of the history: with 0b101 stored, a preference of value 2 gives 5 >> 2 & 1 =
    // 1 and is known, while value 1 gives 0 and stays unknown.
    const bool isKnown = preference && HasMade(*food) && eaten != histories.end() &&
                         (eaten->second >> static_cast<int>(*preference) & 1);
    return isKnown ? preference : std::nullopt;
}
bool CookingModel::HasEaten(const CharacterInventoryInfo& character) const {
    const auto eaten = histories.find(Zoz::OrEmpty(character.Data).baseCharacterCode);
    return eaten != histories.end() && eaten->second;
}

// New dishes are only appended, so what lies past the old size was made for the first time. With
// {1, 2} known and meals of 2, 3 and 3, MadeCount grows by 3 and the result is {3}.
std::vector<std::uint32_t> CookingModel::AddMeals(
    const std::vector<Network::mission_protocol::cooking_make_result_struct>& meals) {
    const std::size_t known = MadeCookingFoodList.size();
    MadeCount += static_cast<std::uint32_t>(meals.size());
    for (const auto& meal : meals) {
        if (!Contains(MadeCookingFoodList, meal.cooking))
            MadeCookingFoodList.push_back(meal.cooking);
        const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(meal.serial);
        const std::uint64_t baseCode = character ? Zoz::OrEmpty(character->Data).baseCharacterCode : 0;
        // The bit is or-ed in to keep tastes learned earlier: 0b001 and a preference of value 2
        // give 0b101. A dish without a preference changes nothing here.
        if (const auto preference = CookingTableHelper::GetCookingDataToPreferences(
                baseCode, CookingTableHelper::GetCookingData(meal.cooking)))
            histories[baseCode] |= 1u << static_cast<int>(*preference);
    }
    return {MadeCookingFoodList.begin() + static_cast<std::ptrdiff_t>(known), MadeCookingFoodList.end()};
}

// ---- Slots

void CookingModel::SetCharacter(int index, const Character& character) {
    infoDict[index].characterSerial = character ? character->Serial : 0;
}
// Materials chosen for the previous dish stay in the slot until ClearRequireMaterials or Clear
// drops them.
void CookingModel::SetFood(int index, Ptr<const Food> food) {
    infoDict[index].foodCode = food ? food->code : 0;
}
CookingModel::Character CookingModel::GetSelectedCharacter(int index) const {
    const auto* slot = infoDict.Find(index);
    return slot ? ItemInventoryModel::Get().GetCharacterFromSerial(slot->characterSerial) : nullptr;
}
Ptr<const CookingModel::Food> CookingModel::GetFood(int index) const {
    const auto* slot = infoDict.Find(index);
    return slot ? CookingTableHelper::GetCookingData(slot->foodCode) : nullptr;
}
std::vector<CookingModel::Character> CookingModel::GetSelectedCharacters() const {
    std::vector<Character> characters;
    for (const int index : GetDictionaryIndexes())
        if (const auto character = GetSelectedCharacter(index))
            characters.push_back(character);
    return characters;
}
std::vector<int> CookingModel::GetDictionaryIndexes() const {
    std::vector<int> indexes;
    for (const auto& [index, slot] : infoDict)
        indexes.push_back(index);
    return indexes;
}
// Resets the contents but keeps the entry, so the index is still listed by GetDictionaryIndexes.
// Clear() without an index removes the slots themselves.
void CookingModel::Clear(int index) {
    if (auto* slot = infoDict.Find(index))
        *slot = {};
}
void CookingModel::Clear() {
    infoDict.Clear();
}
void CookingModel::ClearRequireMaterials(int index) {
    if (auto* slot = infoDict.Find(index))
        slot->materials.clear();
}

// ---- Materials

std::uint32_t CookingModel::GetRequireItemCount(int index, std::uint32_t cookingGroup,
                                                std::uint64_t stackItemCode) const {
    const auto* slot = infoDict.Find(index);
    const auto group = slot ? slot->materials.find(cookingGroup) : Materials::const_iterator();
    // Without a slot, the iterator above belongs to no map and must not be compared, so the slot
    // has to be tested first.
    if (!slot || group == slot->materials.end())
        return 0;
    const auto item = group->second.find(stackItemCode);
    return item == group->second.end() ? 0 : item->second;
}
void CookingModel::SetRequireItemCount(int index, std::uint32_t cookingGroup, std::uint64_t stackItemCode,
                                       std::uint32_t count) {
    infoDict[index].materials[cookingGroup][stackItemCode] = count;
}
std::uint32_t CookingModel::CountOf(int index, std::uint32_t cookingGroup) const {
    std::uint32_t count = 0;
    if (const auto* slot = infoDict.Find(index))
        if (const auto group = slot->materials.find(cookingGroup); group != slot->materials.end())
            for (const auto& item : group->second)
                count += item.second;
    return count;
}
CookingModel::ItemCounts CookingModel::GetRequireItems(int index) const {
    ItemCounts counts;
    if (const auto* slot = infoDict.Find(index))
        for (const auto& [group, items] : slot->materials)
            for (const auto& [code, count] : items)
                counts[code] += count;
    return counts;
}
CookingModel::ItemCounts CookingModel::GetRequireMaterials() const {
    ItemCounts counts;
    for (const int index : GetDictionaryIndexes())
        for (const auto& [code, count] : GetRequireItems(index))
            counts[code] += count;
    return counts;
}

// Each group must match exactly: one that takes 3 refuses both 2 and 4. Which items make up the
// sum doesn't matter, and groups that the dish doesn't name are not looked at.
bool CookingModel::IsValidFood(int index) const {
    const auto food = GetFood(index);
    return food && std::all_of(food->materials.begin(), food->materials.end(),
                               [&](const auto& material) { return CountOf(index, material.key) == material.value; });
}

std::vector<Network::mission_protocol::cooking_make_struct> CookingModel::Meals() const {
    std::vector<Network::mission_protocol::cooking_make_struct> meals;
    for (const int index : GetDictionaryIndexes()) {
        // This check is what allows food and character to be dereferenced below.
        if (!IsValid(index))
            continue;
        const auto food = GetFood(index);
        // A copy, so that operator[] below may add an empty group without changing the slot.
        Materials chosen = GetSlot(index).materials;
        auto& meal = meals.emplace_back();
        meal.serial = GetSelectedCharacter(index)->Serial;
        meal.cooking = food->code;
        for (const auto& group : food->materials) {
            auto& materials = meal.materials.emplace_back();
            // Read after the new entry was added, so numbering starts at 1 and follows the order
            // in the dish: the third group gets 3, whatever its key.
            materials.setcategoryno = static_cast<std::uint32_t>(meal.materials.size());
            for (const auto& [code, count] : chosen[group.key])
                if (count)
                    materials.materials.push_back({code, count});
        }
    }
    return meals;
}

// Of those that may be used for a group, the common ones first, and of these the one that the player has most of.
static std::vector<Shared<StackItemInventoryInfo>> CandidatesFor(const NorwendData::CookingMaterialGroupData& group) {
    std::vector<Shared<StackItemInventoryInfo>> candidates;
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        if (item->Count && item->Data && group.materialsType.Contains(item->Data->cookingMaterialCategory))
            candidates.push_back(item);
    // The counts are swapped between the two pairs, which makes them descend while rarity ascends.
    // Items with (rarity, count) of (1, 5), (1, 9) and (2, 50) end up as (1, 9), (1, 5), (2, 50).
    std::stable_sort(candidates.begin(), candidates.end(), [](const auto& a, const auto& b) {
        return std::make_pair(a->Data->rarity, b->Count) < std::make_pair(b->Data->rarity, a->Count);
    });
    return candidates;
}

void CookingModel::SetRecommendMaterials(int index, const Food& food) {
    for (const auto& [groupCode, required] : food.materials) {
        const auto group = CookingTableHelper::GetMaterialGroupData(groupCode);
        // Signed, because a group may already hold more than it takes; the loop then stops before
        // its first item.
        auto missing = std::int64_t{required} - CountOf(index, groupCode);
        if (!group || missing == 0)
            continue;
        for (const auto& item : CandidatesFor(*group)) {
            if (missing <= 0)
                break;
            const std::int64_t own = GetRequireItemCount(index, groupCode, item->ItemCode);
            // The total is taken anew for each item, since earlier groups of this dish may have
            // used it. Example: 5 required, 2 of this item already chosen, 10 owned, 6 used in
            // total. Then missing is 3, usedElsewhere 4, available 6, now min(6, 3 + 2) = 5, and
            // missing drops to 0.
            const std::int64_t usedElsewhere = std::int64_t{GetRequireMaterials()[item->ItemCode]} - own;
            const std::int64_t available = std::max<std::int64_t>(0, item->Count - usedElsewhere);
            const std::int64_t now = std::min(available, missing + own);
            SetRequireItemCount(index, groupCode, item->ItemCode, static_cast<std::uint32_t>(now));
            missing -= std::max<std::int64_t>(0, now - own);
        }
    }
}

// Fails without the character, its data or the preferences. Of the condition types, only Gender is
// checked further: avatars compare their first entry in Avatars, other characters the gender in
// their data.
bool CookingModel::IsValidCondition(std::uint64_t baseCharacterCode,
                                    Ptr<const NorwendData::CookingPreferencesData> preferences) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromBase(baseCharacterCode);
    if (!character || !character->Data || !preferences)
        return false;
    if (preferences->conditionType != NorwendData::CookingPreferencesData::ConditionType::Gender)
        return true;
    if (Zoz::CharacterTableHelper::IsAvatar(character->Data))
        return !character->Avatars.empty() && character->Avatars[0] == preferences->conditionValue;
    return static_cast<std::uint32_t>(character->Data->gender) == preferences->conditionValue;
}

// ---- Presets

STORED_RECORD(CookingModel::Preset, Title, Serials)

static std::string KeyOf(int index) {
    return "COOKING_PRESET_" + std::to_string(index);
}
CookingModel::Preset CookingModel::LoadPreset(int index) {
    Preset preset;
    Zoz::NorwendPlayerPrefs::TakeFromDevice(KeyOf(index));
    if (ReadRecord(Zoz::NorwendPlayerPrefs::GetString(KeyOf(index)), preset))
        return preset;
    // Reached when no stored record could be read. The whole preset is replaced, so nothing half
    // read remains, and it is saved at once. Index 0 gets the number 1 in its name.
    preset = {FormatText(Zoz::StringTableHelper::Get("DIC_COOKING_PRESET_DEFAULT_NAME_FORMAT"), index + 1), {}};
    SavePreset(index, preset);
    return preset;
}
void CookingModel::SavePreset(int index, const Preset& preset) {
    Zoz::NorwendPlayerPrefs::SetString(KeyOf(index), WriteRecord(preset));
}

// The order comes from the effect values in the tables; equal values keep the order written here,
// as the sort is stable.
std::vector<CookingModel::PreferencesType> CookingModel::HighEffectPreferences() {
    using enum Zoz::CookingTableHelper::PreferencesType;
    std::vector<PreferencesType> preferences{Favorite, Normal1, Normal2, Hate};
    std::stable_sort(preferences.begin(), preferences.end(), [](auto a, auto b) {
        return CookingTableHelper::GetEatEffectValue(a) > CookingTableHelper::GetEatEffectValue(b);
    });
    return preferences;
}
// Takes the first known taste from the strongest effect down, so a hated dish is given when no
// other taste is known.
Ptr<const CookingModel::Food> CookingModel::GetPresetCookingData(const CharacterInventoryInfo& character) const {
    const std::uint64_t baseCharacterCode = Zoz::OrEmpty(character.Data).baseCharacterCode;
    const auto eaten = histories.find(baseCharacterCode);
    if (eaten != histories.end())
        for (const auto preference : HighEffectPreferences())
            if (eaten->second >> static_cast<int>(preference) & 1)
                return CookingTableHelper::GetPreferencesCookingData(baseCharacterCode, preference);
    return nullptr;
}

std::vector<CookingModel::Character> CookingModel::SetPreset(const Preset& preset) {
    std::vector<Character> failed;
    // All slots are emptied before the first is filled, because SetRecommendMaterials subtracts
    // what other slots hold. If slot 5 still held 8 of 10 owned, slot 0 could take only 2.
    for (int index = 0; index < MaxCharacterCount; ++index)
        ClearRequireMaterials(index);
    for (int index = 0; index < MaxCharacterCount; ++index) {
        const auto character =
            ItemInventoryModel::Get().GetCharacterFromSerial(preset.Serials[static_cast<std::size_t>(index)]);
        const std::uint64_t baseCode = character ? Zoz::OrEmpty(character->Data).baseCharacterCode : 0;
        // A serial that finds nobody just empties the slot; a character that is found but fails
        // the condition is also reported to the caller.
        if (!character || !IsValidCondition(baseCode, CookingTableHelper::GetCookingPreferencesData(baseCode))) {
            Clear(index);
            if (character)
                failed.push_back(character);
            continue;
        }
        // Null while no taste is known. The character still takes the slot, without dish or
        // materials, and doesn't count as failed.
        const auto food = GetPresetCookingData(*character);
        SetCharacter(index, character);
        SetFood(index, food);
        if (food)
            SetRecommendMaterials(index, *food);
    }
    return failed;
}

}  // namespace Norwend::Models
