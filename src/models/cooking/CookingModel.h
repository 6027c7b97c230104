#pragma once
#include <array>
#include <map>

#include "masterdata/lookups/Cooking.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/character/CharacterInventoryInfo.h"
#include "protocol/cooking_eat_history_struct.h"
#include "protocol/cooking_make_result_struct.h"
#include "protocol/cooking_make_struct.h"

namespace Norwend::Models {

// Cooking: up to six dishes at once, each for a character and made of what the player puts into it; and what has been
// cooked and eaten before. Dishes are made of groups of materials, any of which will do. All that was chosen outlives
// the title.
class CookingModel : public Model<CookingModel> {
public:
    static constexpr int MaxCharacterCount = 6;
    using Character = Shared<CharacterInventoryInfo>;
    using Food = NorwendData::CookingData;
    using PreferencesType = Zoz::CookingTableHelper::PreferencesType;
    using ItemCounts = std::map<std::uint64_t, std::uint32_t>;  // by code
    using Materials = std::map<std::uint32_t, ItemCounts>;      // by group

    CookingModel();

    std::map<std::uint64_t, std::uint32_t> histories;  // by base code: bit n when it has eaten its PreferencesType n
    std::vector<std::uint32_t> MadeCookingFoodList;
    std::uint32_t MadeCount = 0;  // today

    void SendRequestInformation();
    using Meal = std::vector<Network::mission_protocol::cooking_make_result_struct>;
    static AnswerOf<std::uint32_t, const Meal&> Cook();  // what is put together
    bool IsResetOnDelete() const override { return false; }

    // ---- What is known of dishes and tastes
    bool HasMade(const Food& food) const;
    std::string NameOf(const Food& food) const;  // hidden until the player has made it
    // Null for what the character has never eaten.
    std::optional<PreferencesType> KnownPreference(const CharacterInventoryInfo& character, Ptr<const Food> food) const;
    bool HasEaten(const CharacterInventoryInfo& character) const;  // anything at all
    // Gives the dishes that were made for the first time.
    std::vector<std::uint32_t> AddMeals(
        const std::vector<Network::mission_protocol::cooking_make_result_struct>& meals);

    // ---- The dishes that are being put together, by slot
    struct Slot {
        std::uint32_t characterSerial = 0, foodCode = 0;  // of owners and tables that may change meanwhile
        Materials materials;
    };
    Slot GetSlot(int index) const { return infoDict.Get(index); }  // to put it back later
    void SetSlot(int index, const Slot& slot) { infoDict[index] = slot; }
    void SetCharacter(int index, const Character& character);
    void SetFood(int index, Ptr<const Food> food);
    Character GetSelectedCharacter(int index) const;  // null without one
    Ptr<const Food> GetFood(int index) const;         // null without one
    std::vector<Character> GetSelectedCharacters() const;
    std::vector<int> GetDictionaryIndexes() const;
    void Clear(int index);
    void Clear();
    void ClearRequireMaterials(int index);

    std::uint32_t GetRequireItemCount(int index, std::uint32_t cookingGroup, std::uint64_t stackItemCode) const;
    std::uint32_t CountOf(int index, std::uint32_t cookingGroup) const;  // of all that is in it
    void SetRequireItemCount(int index, std::uint32_t cookingGroup, std::uint64_t stackItemCode, std::uint32_t count);
    ItemCounts GetRequireItems(int index) const;
    ItemCounts GetRequireMaterials() const;                   // of all slots
    void SetRecommendMaterials(int index, const Food& food);  // common ones first, as far as the player has them
    bool IsValidFood(int index) const;                        // exactly what it takes is in it
    bool IsValid(int index) const { return IsValidFood(index) && GetSelectedCharacter(index); }
    std::vector<Network::mission_protocol::cooking_make_struct> Meals() const;  // those that are complete
    // The preferences are those of this character, as the player has made it.
    static bool IsValidCondition(std::uint64_t baseCharacterCode,
                                 Ptr<const NorwendData::CookingPreferencesData> preferences);

    // ---- Sets of characters that are kept on the device
    struct Preset {
        std::string Title;
        std::array<std::uint32_t, MaxCharacterCount> Serials{};  // 0: nobody
    };
    static Preset LoadPreset(int index);
    static void SavePreset(int index, const Preset& preset);
    std::vector<Character> SetPreset(const Preset& preset);  // gives those who can't be chosen
    static std::vector<PreferencesType> HighEffectPreferences();
    // The best of what the character is known to eat; null while nothing is known.
    Ptr<const Food> GetPresetCookingData(const CharacterInventoryInfo& character) const;

private:
    void OnResponseCookingInformation(std::uint32_t todayCount, const std::vector<std::uint32_t>& made,
                                      const std::vector<Network::mission_protocol::cooking_eat_history_struct>& eaten);

    OrderedMap<int, Slot> infoDict;
};

}  // namespace Norwend::Models
