/*
 * Keeps one record of conditions for each kind of list, and the rules by which a value is shown or
 * hidden. GetFilterByType hands out most of the records by kind, and what is changed through its
 * pointer takes effect in the model itself. The static functions need no model: the conversions
 * bring table numbers into the order of the enumerations here, and the IsFiltering functions test
 * them against a mask. The character record can also put its conditions aside, take them back, and
 * note that they have changed.
 */
#pragma once
#include <array>

#include "models/Model.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/inventory/MaterialFilter.h"
#include "models/library/CharacterLibraryModel.h"

namespace Norwend::Models {

// How the player has narrowed the lists of what there is. In most masks 0 is no condition and value v of its
// enumeration is bit v - 1.
// What opens windows stands in ui/features/inventory/InventoryModelWindows.cpp.
class InventoryFilterModel : public Model<InventoryFilterModel> {
public:
    // IsFilterTargetType compares raw numbers with the first and last kind, so a kind added after
    // Synthesis would be refused until that limit is moved.
    enum class FilterType {
        None,
        NorwendParts,
        Equipment,
        Materials,
        Anima,
        Accessory,
        PremiumShop,
        EquipmentShop,
        Card,
        VotingItemShop,
        Synthesis
    };
    enum class eIconDisp { Attribute, Role, Party, Cost, Off };
    // The order differs from that of the tables, so a table number must go through
    // ConvertEnumAttribute before it meets a mask. Fire is bit 0, Origin bit 6.
    enum eAttributeFilter { AttributeNone, Fire, Water, Wind, Ground, Dark, Light, Origin };
    // None is 0 here, whereas 0 in the tables is a real role; ConvertEnumRole bridges the two.
    enum eRoleFilter { RoleNone, Tank, Attacker, MKnight, Shooter, Magic, Healer, Buffer, Jammer, Trick };
    // Beast has to stay last: the premium shop builds its mask of all races from it.
    enum eRaceFilter { RaceNone, Human, Ork, Dwarf, Elf, Gassy, Lizard, Ancient, Wajin, Beast };
    enum class eRarityFilter { None, One, Two, Three, Four, Five, Six, Max };
    enum class eMaterialCategory { None, FieldMaterial, BeastMaterial, OtherMaterial };
    enum class eEquipType { None, Main, Sub };
    enum class eNorwendPartsFilter { None, Main, Sub, Armor, Headquarter, Option };
    // Zero is a choice of its own, bit 0, for accessories without a mark; One to Six follow in
    // bits 1 to 6.
    enum class eAccessoryMark { None, Zero, One, Two, Three, Four, Five, Six };
    enum class eAccessoryAbilityParameterType { None, Plus, Percent };
    enum class eCardType { None, Heart, Sword, Rod, Shield, Hood };
    enum class eCardAbility { None, Hp, PAtk, MAtk, PDef, MDef };
    using EffectTypes = std::vector<std::uint32_t>;

    // Kept apart from the record below so that all conditions can be copied, cleared, compared and
    // saved in one go. The default of each field must mean no condition, since IsFiltering
    // compares with a fresh object.
    struct CharacterConditions {
        std::int32_t AttributeFilter = 0, RoleFilter = 0, RaceFilter = 0, RarityFilter = 0, GenderFilter = 0;
        std::string NameFilter;
        // Not a mask, unlike its neighbours: the rule of bit v - 1 does not apply.
        std::int32_t LeaderSkillFilter = 0;  // a skill's code
        EffectTypes AbnormalConditionAttackFilter, AbnormalConditionResistanceFilter, PassiveSkillFilter;
        std::int32_t RangeTypeFilter = 0, SkillHitTypeFilter = 0, DamageTypeFilter = 0, HitAttributeTypeFilter = 0;

        bool HasSkillDetails() const {
            return RangeTypeFilter || SkillHitTypeFilter || DamageTypeFilter || HitAttributeTypeFilter;
        }
        // A new field is compared without further work, and so counts in IsFiltering as well.
        bool operator==(const CharacterConditions&) const = default;
    };
    // Adds to the conditions what is not one itself: what the icons show, the change mark, and the
    // "all" switches. Clearing or restoring conditions leaves those switches as they are, and
    // comparisons pass over them.
    struct CharacterFilter : FilterRecord<CharacterFilter>, CharacterConditions {
        eIconDisp IconDisp = eIconDisp::Attribute;
        // Set whenever conditions are released, replaced, cleared or restored, even if the values
        // turn out the same. Writing to a mask directly does not set it.
        bool IsChange = false;  // for those who act on it, and then clear it
        // Judged by all that a character could have, not only by what it has now.
        bool IsAllAbnormalConditionAttackFilter = false, IsAllAbnormalConditionResistanceFilter = false,
             IsAllPassiveSkillFilter = false, IsAllSkillDetailFilter = false;

        // The type of the argument picks the mask, so callers have to pass the enumeration's own
        // value and not a bare number.
        void ReleaseSpecificFilter(eAttributeFilter e) { Release(AttributeFilter, e); }
        void ReleaseSpecificFilter(eRoleFilter e) { Release(RoleFilter, e); }
        void ReleaseSpecificFilter(eRaceFilter e) { Release(RaceFilter, e); }
        void ReleaseSpecificFilter(eRarityFilter e) { Release(RarityFilter, static_cast<int>(e)); }
        void ClearFilter();
        void ClearFilterOnly() { SetConditions({}); }  // not what the icons show
        // Puts the conditions aside, for a list that wants its own, and takes them back; "all" with what icons show.
        void QuickSaveFilter() { saved_ = *this; }
        void QuickSaveAll();
        // There is only one saved copy, and a second save overwrites the first. Without any save
        // before it, this clears the conditions.
        void LoadQuickSavedFilter() { SetConditions(saved_); }
        void LoadQuickSaved();

        bool IsFiltering() const override { return !(Conditions() == CharacterConditions()); }
        bool operator==(const CharacterFilter& other) const {
            // The change mark takes part, so two records with equal conditions still differ while
            // only one of them is marked.
            return IsChange == other.IsChange && Conditions() == other.Conditions();
        }

    private:
        // Gives the conditions alone, for the comparisons above. Comparing the whole records
        // inside operator== would call that operator again without end.
        const CharacterConditions& Conditions() const { return *this; }
        void SetConditions(const CharacterConditions& conditions);
        void Release(std::int32_t& mask, int value);
        // Assigning the whole record to this keeps only its conditions, so a saved copy holds no
        // further copy within it.
        CharacterConditions saved_;
        eIconDisp savedIconDisp_ = eIconDisp::Attribute;
    };

    using MaterialFilter = Models::MaterialFilter;
    struct EquipmentFilter : FilterRecord<EquipmentFilter> {
        std::int32_t EquipTypeFilter = 0, RaceFilter = 0, RarityFilter = 0;
        bool operator==(const EquipmentFilter&) const = default;
    };
    struct AnimaFilter : FilterRecord<AnimaFilter> {
        std::int32_t RaceFilter = 0, RoleFilter = 0, AttributeFilter = 0, RarityFilter = 0;
        bool operator==(const AnimaFilter&) const = default;
    };
    struct NorwendPartsFilter : FilterRecord<NorwendPartsFilter> {
        std::int32_t PartsFilter = 0, RarityFilter = 0;
        bool operator==(const NorwendPartsFilter&) const = default;
    };
    struct EquipmentShopFilter : FilterRecord<EquipmentShopFilter> {
        std::int32_t EquipTypeFilter = 0, RaceFilter = 0;
        bool operator==(const EquipmentShopFilter&) const = default;
    };
    struct PremiumShopFilter : FilterRecord<PremiumShopFilter> {
        // Beast is 9, so this is (1 << 9) - 1 = 511: bits 0 to 8, one for each race from Human to
        // Beast.
        static constexpr std::int32_t kAllRaces = (1 << Beast) - 1;
        // Starts with every race chosen, where the other records start with a mask of 0. A fresh
        // record is therefore not one whose masks are all empty.
        std::int32_t EquipTypeFilter = 0, RaceFilter = kAllRaces, OtherFilter = 0;
        bool operator==(const PremiumShopFilter&) const = default;
    };
    struct VotingItemShopFilter : FilterRecord<VotingItemShopFilter> {
        std::int32_t RaceFilter = 0;
        bool operator==(const VotingItemShopFilter&) const = default;
    };
    // Equality includes the name, so a duplicate differs from its source as long as a name is set
    // there.
    struct CardFilter : FilterRecord<CardFilter> {
        std::int32_t CardTypeFilter = 0, RarityFilter = 0;
        std::string NameFilter;
        Shared<IFilter> Duplicate() const override;  // without the name, which has a window of its own
        bool operator==(const CardFilter&) const = default;
    };
    struct AccessoryFilter : FilterRecord<AccessoryFilter> {
        // Bit 0 is for no mark; the marks themselves begin at bit 1.
        std::int32_t MarkFilter = 0;
        std::string EquipmentFilter;  // the text of the choice: worn, stored, or empty
        std::vector<std::int32_t> EffectTypeFilter;
        std::int32_t RarityFilter = 0;
        // Bit 0 turns on the range for values, bit 1 the one for rates; with neither, the numbers
        // below are not looked at.
        std::int32_t ParameterFilter = 0;
        // Entries 0 and 1 are the range for values, 2 and 3 the one for rates, and both ends are
        // included.
        std::array<float, 4> ParameterNumFilters{0, 999, 0, 99.9f};  // from and to, for values and for rates

        bool IsFiltering() const override;                    // ranges alone hide nothing
        bool operator==(const AccessoryFilter& other) const;  // whatever the order of the effects
    };
    struct LibraryEquipmentFilter : FilterRecord<LibraryEquipmentFilter> {
        using LibraryDataStatus = CharacterLibraryModel::LibraryDataStatus;
        EquipmentFilter BaseEquipmentFilter;
        bool AcquisitionFilter = false;  // only what the player has collected
        // Mind the sense, which is the reverse of the static functions below.
        bool IsFilteringLibData(const NorwendData::ItemData& item, LibraryDataStatus status) const;  // true: it stays
        bool operator==(const LibraryEquipmentFilter&) const = default;
    };

    CharacterFilter Character;
    MaterialFilter Material;
    EquipmentFilter Equipment;
    AnimaFilter Anima;
    NorwendPartsFilter Parts;
    AccessoryFilter Accessory;
    LibraryEquipmentFilter LibraryEquipment;
    EquipmentShopFilter EquipmentShop;
    PremiumShopFilter PremiumShop;
    CardFilter Card;
    VotingItemShopFilter VotingItemShop;

    InventoryFilterModel();
    // The pointer leads into this model, or into the synthesis model for Synthesis, so writing
    // through it changes the filter in use. A caller that wants to try out changes needs a copy.
    Ptr<IFilter> GetFilterByType(FilterType inventoryTab);  // the live record; null for lists without a common window
    static bool IsFilterTargetType(std::uint32_t filterType);
    void ResetCharacterFilter();

    // The tables' own numbers as the filters count them.
    static eAttributeFilter ConvertEnumAttribute(std::int32_t attribute);
    static eRaceFilter ConvertEnumRace(std::int32_t race);
    static eRoleFilter ConvertEnumRole(std::uint32_t role);
    static std::int32_t ConvertEnumGender(std::int32_t gender);

    // True: hidden.
    static bool IsFilteringAttribute(std::int32_t flag, std::int32_t attribute);
    static bool IsFilteringRace(std::int32_t flag, std::int32_t race);
    static bool IsFilteringRole(std::int32_t flag, std::uint32_t role);
    static bool IsFilteringRarity(std::int32_t flag, std::int32_t rarity);
    static bool IsFilteringPartsCategory(std::int32_t flag, std::int32_t category);
    static bool IsFilteringAccessoryMark(std::int32_t filter, std::uint32_t sourceMark);
    // The caller passes the two texts in, so that a loop over many accessories looks them up just
    // once.
    static bool IsFilteringEquipment(const std::string& filter, bool isEquiped, const std::string& haveStr,
                                     const std::string& houseStr);
    static bool IsFilteringAbilityType(const std::vector<std::int32_t>& filter,
                                       const AccessoryInventoryAbilityModel::List& abilityies);
    static bool IsFilteringAccessoryParameter(std::int32_t flag, const std::array<float, 4>& parameters,
                                              const AccessoryInventoryAbilityModel::List& abilityies);

    // Those that pass, in their order.
    static std::vector<Shared<AccessoryInventoryInfo>> FilterAccessoryAbility(
        const AccessoryFilter& filter, const std::vector<Shared<AccessoryInventoryInfo>>& source);

private:
    // Only the material record is replaced by a fresh one; all other filters outlast a change of
    // the database.
    void OnDatabaseUpdated() { Material = {}; }
};

}  // namespace Norwend::Models
