/*
 * Asks the questions that other parts of the game put to the player's possessions: how a character
 * looks and is named, whether it can evolve, which items and equipment fit it, and whether it
 * passes a filter. Most tests write straight into the model's dictionaries instead of sending
 * updates, then call the model or one of its helpers, OwnedEquipment and CharacterFiltering.
 * Costumes are the exception where ownership matters, because it comes from account flags that the
 * fake server sends. The answers depend on the links between the rows in kTables.
 */
#include "masterdata/EmotionTableData.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/MapRegionBuffItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/inventory/OwnedEquipment.h"
#include "models/login/UserFlagModel.h"
#include "protocol/flag_struct.h"
#include "tests/models/character/OwnedCharacters.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using NorwendData::kGold;

// What others ask of the things and characters that the player owns.

namespace {

// Iris has a costume, weapons and an evolution of her own. The secret character is marked
// ungetable, the guest has a second person for gender 2, and the wolf has no person data at all.
constexpr std::uint64_t kIris = 60'000'000'101, kSecret = 60'000'000'201, kGuest = 60'000'000'301,
                        kWolf = 61'000'000'101, kGown = 41'000'000'001, kCloak = 41'000'000'002, kSword = 1'000'000'001,
                        kSpear = 1'000'000'002, kBow = 1'000'000'003, kOre = 2'000'000'001;

// Iris is of series 5. Her active skill 201 is a slash, the sword's 202 a blow that hits often, her counter 203 magic.
constexpr const char* kTables = R"({
    "GuildPrivilegeTable": [{"lowerLevelLimit": 1, "evolution": 50}],
    "GameSettings": {"UNIVERSAL_ANIMA_CODE_BASE": ["8000000100"], "FLAG_CATEGORY_PREMIUM_COSTUME": ["41", "1"]},
    "CharacterTable": {
        "60000000101": {"code": 60000000101, "baseCharacterCode": 600000001, "rarity": 3, "species": 2,
            "glowCode": 1, "statusParam": {"physicsAttack": 100},
            "personData": {"code": 10, "series": 5, "defaultAllModel": 100},
            "evolution": {"characterCode": 60000000102, "releaseLevel": 20, "evolutionCostCode": 9},
            "skill": {"defaultSkillCode": 200, "activeSkillCodeList": [201], "passiveSkillCodeList": [31]}},
        "60000000201": {"code": 60000000201, "baseCharacterCode": 600000002, "ungetable": true,
            "personData": {"code": 20, "defaultAllModel": 200}},
        "60000000301": {"code": 60000000301, "baseCharacterCode": 600000003, "personData": {"code": 30}},
        "61000000101": {"code": 61000000101, "baseCharacterCode": 610000001, "species": 21}},
    "CharacterGlowTable": {"1": {"1": {"code": 1, "level": 1, "glowPhysicsAtk": 1}}},
    "CharacterGenderTable": {"60000000301": {"2": {"code": 60000000301, "gender": 2, "personData": {"code": 32}}}},
    "PersonTable": {"50": {"code": 50, "defaultAllModel": 500}},
    "CostumeTable": {
        "41000000001": {"code": 41000000001, "baseCharacterCode": 600000001, "modelId": 500, "conditionPatternCode": 1,
            "baseAtk": 30,
            "flagIndex": 1, "flagBitCount": 4},
        "41000000002": {"code": 41000000002, "modelId": 501}},
    "EvolutionCostTable": {"9": [{"code": 9, "itemCode": 10000000000, "count": 300},
                                 {"code": 9, "itemCode": 2000000001, "count": 2}]},
    "ItemTable": {
        "1000000001": {"code": 1000000001, "equipBaseCharacterCode": 600000001, "equipSlot": 1, "modelId": 7,
            "equipActiveSkillId": 202},
        "1000000002": {"code": 1000000002, "equipBaseCharacterCode": 600000001, "equipSlot": 1, "modelId": 8},
        "1000000003": {"code": 1000000003, "equipBaseCharacterCode": 600000001, "equipSlot": 2}},
    "StackedItemTable": {
        "8000000001": {"id": 8000000001, "effectType": 100, "effectParam": 3, "cookingMaterialCategory": 6},
        "8000000002": {"id": 8000000002, "effectType": 100, "effectParam": 5, "cookingMaterialCategory": 7}},
    "SkillTable": {
        "201": {"code": 201, "skillActions": [{"skillActionCode": 1}]},
        "202": {"code": 202, "skillActions": [{"skillActionCode": 2}]},
        "203": {"code": 203, "skillActions": [{"skillActionCode": 3}]}},
    "SkillActionTable": {"1": {"code": 1, "hitSlash": 1, "damageType": 1},
                         "2": {"code": 2, "hitBlow": 1, "hitType": 1, "damageType": 1},
                         "3": {"code": 3, "damageType": 2}},
    "PassiveSkillTable": {"31": [{"code": 31, "effectType": 502, "effectValue": 203, "effectTypeList": [502, 77]}]},
    "PartialData": {
        "ConditionPatternTable": {"1": {"code": 1, "registValueDic": {"11": 0, "12": 1}, "scaleValueDic":
            {"11": 0.5, "13": 0.5}}},
        "ConditionResistDisplayTable": {"11": {"effectType": 11, "displayCategory": 2},
            "12": {"effectType": 12, "displayCategory": 3}, "13": {"effectType": 13, "displayCategory": 1}},
        "ConditionResistanceTable": [{"effectType": 91, "conditionEffectType": 11},
            {"effectType": 92, "conditionEffectType": 12}, {"effectType": 93, "conditionEffectType": 13}],
        "EmotionTable": {"1": {"emotionCode": 1}, "2": {"emotionCode": 2, "exclusiveUseBaseCharacterCode": 600000001},
            "3": {"emotionCode": 3, "needStackedItemCode": 8000000001}}},
    "PartialData2": {"MapRegionBuffItemTable": [
        {"mapRegionCode": 4, "itemCode": 8000000001, "goldUp": 0.5}, {"mapRegionCode": 4, "goldUp": 0.25},
        {"mapRegionCode": 5, "goldUp": 8}]}})";

// The second table set defines cooking group 1, which accepts the material types 7 and 8.
class OwnedThingsTest : public OwnedCharactersTest {
protected:
    OwnedThingsTest()
        : OwnedCharactersTest(kTables, R"({"CookingMaterialGroupTable": [{"group": 1, "materialsType": [7, 8]}]})") {}

    // Sets the count and doesn't add to it. A count of 0 still leaves an entry, and some of the
    // tests depend on that difference.
    void Have(std::uint64_t itemCode, std::uint32_t count) {
        owned.StackItemInventoryInfoDic[itemCode] = std::make_shared<StackItemInventoryInfo>(itemCode, count);
    }
    // Stores two of each under the item code, so one can be worn while another is still there.
    void Store(std::uint64_t itemCode) {
        owned.EquipmentInventoryInfoDic[itemCode] = std::make_shared<EquipmentInventoryInfo>(itemCode, 2);
    }
    // Keeps the order of the input, so comparing the result checks the sorting as well as the
    // content.
    static std::vector<std::uint64_t> Codes(const auto& things) {
        std::vector<std::uint64_t> codes;
        for (const auto& thing : things)
            codes.push_back(thing->ItemCode);
        return codes;
    }
};

}  // namespace

TEST_F(OwnedThingsTest, StoriesShowCharactersAsThePlayerDressesThem) {
    const auto iris = Own(1, kIris);
    // The first row has a series that isn't hers, so nothing is replaced. With no costume her own
    // person 10 is used. The gown's model 500 is found in PersonTable and gives person 50; the
    // cloak's 501 isn't, so the person stays and the model number is handed out instead. The guest
    // as uniform gives 30, or 32 for gender 2. The ungetable character, the wolf and an unknown
    // code change nothing.
    constexpr struct {
        std::uint32_t series;
        std::uint64_t gender, uniform;
        std::uint32_t person, model;
    } cases[] = {{6, 0, kGown, 1, 0},    {5, 0, 0, 10, 0},      {5, 0, kGown, 50, 0},
                 {5, 0, kCloak, 1, 501}, {5, 0, kSecret, 1, 0}, {5, 0, kGuest, 30, 0},
                 {5, 2, kGuest, 32, 0},  {5, 0, kWolf, 1, 0},   {5, 0, 41'000'000'009, 1, 0}};
    for (const auto& [series, gender, uniform, code, expectedModel] : cases) {
        iris->Avatars = {gender, 0, 0, 0, 0, uniform};
        NorwendData::PersonTableData own;
        own.code = 1;
        // Person and model are both passed in to be overwritten. Code 1 marks the untouched
        // person, so a 1 in the result means that no replacement took place.
        Ptr<const NorwendData::PersonTableData> person = &own;
        std::uint32_t model = 0;
        owned.ReplaceWithInventoryPerson(series, person, model);
        EXPECT_EQ(person->code, code) << series << ' ' << uniform;
        EXPECT_EQ(model, expectedModel) << uniform;
    }
}

TEST_F(OwnedThingsTest, ThePlayersOwnHeroIsCalledAsHeNamedHim) {
    const auto hero = Zoz::CharacterTableHelper::GetCharacterData(kGuest);  // an avatar
    // Before the hero is owned there is no name to give, and the result is empty.
    EXPECT_EQ(ItemInventoryModel::NameOf(*hero), "");
    Own(1, kGuest)->Name = "Xenia";
    Own(2, kIris)->Name = "Somebody";
    EXPECT_EQ(ItemInventoryModel::NameOf(*hero), "Xenia");
    // Iris is owned and has a name set too, but she is no avatar, so that name isn't used.
    EXPECT_EQ(ItemInventoryModel::NameOf(*Zoz::CharacterTableHelper::GetCharacterData(kIris)), "");
}

TEST_F(OwnedThingsTest, SomeGesturesBelongToACharacterOrAnItem) {
    const auto codes = [&](std::uint64_t baseCode, bool isSelf) {
        std::string text;
        for (const auto& emotion : owned.GetEmotionData(baseCode, isSelf))
            text += std::to_string(emotion->emotionCode);
        return text;
    };
    // Gesture 2 is reserved for the base code of Iris. Gesture 3 needs an item that isn't owned,
    // and yet it is listed, since the question isn't about the player himself.
    EXPECT_EQ(codes(600'000'001, false), "123");
    EXPECT_EQ(codes(600'000'002, true), "1");
    // An entry with a count of 0 is enough for gesture 3; it isn't the count that decides.
    Have(8'000'000'001, 0);  // it was there once
    EXPECT_EQ(codes(600'000'002, true), "13");
}

TEST_F(OwnedThingsTest, ACharacterEvolvesAtItsLevelForItsFullPrice) {
    // Level 20 is exactly the release level, and 200 + 100 gold is exactly the price of 300, so
    // both borders are met at once.
    const auto iris = Own(1, kIris, 20);
    Have(kGold, 200);
    Have(kGold + 1, 100);  // paid gold counts too
    Have(kOre, 2);
    EXPECT_TRUE(owned.IsEvolvableCharacter(1));
    iris->Level = 19;
    EXPECT_FALSE(owned.IsEvolvableCharacter(1));
    // The level is high enough now, but 200 + 99 = 299 gold is one short.
    iris->Level = 21;
    Have(kGold + 1, 99);
    EXPECT_FALSE(owned.IsEvolvableCharacter(1));
    // More than a signed 32-bit number can hold. Kept in one, the count would turn negative and
    // the evolution would be refused.
    Have(kGold + 1, 3'000'000'000);
    EXPECT_TRUE(owned.IsEvolvableCharacter(1));
    Own(2, kWolf, 99);
    EXPECT_FALSE(owned.IsEvolvableCharacter(2));  // nothing comes after it
    EXPECT_FALSE(owned.IsEvolvableCharacter(3));
    // Back to 200 gold, which is too little for the full price. The guild's 50 brings it down to
    // 150, and then it is enough.
    Have(kGold + 1, 0);
    EXPECT_FALSE(owned.IsEvolvableCharacter(1));
    GuildInfo guild;
    guild.GuildId = guild.GuildLevel = 1;
    GuildModel::Get().GuildInfo = std::make_shared<GuildInfo>(guild);
    EXPECT_TRUE(owned.IsEvolvableCharacter(1));  // members pay less
}

TEST_F(OwnedThingsTest, ItemsServeTheirPurpose) {
    Have(8'000'000'001, 4);
    Have(8'000'000'002, 1);
    EXPECT_EQ(owned.UseingAccessoryProtectionItems(2).size(), 2u);
    EXPECT_EQ(Codes(owned.UseingAccessoryProtectionItems(4)), std::vector<std::uint64_t>{8'000'000'001});
    // Group 1 takes types 7 and 8. The second item is of type 7 and the first of type 6. Group 2
    // isn't in the table and gives an empty list, not an error.
    EXPECT_EQ(Codes(owned.GetStackItemByCookingGroup(1)), std::vector<std::uint64_t>{8'000'000'002});
    EXPECT_TRUE(owned.GetStackItemByCookingGroup(2).empty());

    EXPECT_TRUE(owned.GetMapRegionBuffState(4).haveBuffItem);
    // The rows of a region add up: 0.5 from the one with an item that is owned, and 0.25 from the
    // one that needs none.
    EXPECT_EQ(owned.GetMapRegionBuffState(4).data.goldUp, 0.75f);
    // Region 5 has a bonus too, but no item stands behind it, so there is none to report.
    EXPECT_FALSE(owned.GetMapRegionBuffState(5).haveBuffItem);

    const auto iris = Own(1, kIris), wolf = Own(2, kWolf);
    // The code is the base 8000000100 plus the species, 2 for Iris. The limited ones lie in
    // further steps of ten above that: 112, 122 and 132.
    Have(8'000'000'102, 1);  // for her species
    Have(8'000'000'112, 0);  // the limited ones are used up, but the third
    Have(8'000'000'132, 5);
    // This is the base plus the wolf's species 21, yet it must not be taken for a limited one of
    // the wolf.
    Have(8'000'000'121, 5);
    EXPECT_EQ(owned.GetUniversalAnimaInfo(iris->Data)->ItemCode, 8'000'000'102u);
    EXPECT_EQ(owned.GetTimeLimitedUniversalAnimaInfo(iris->Data)->ItemCode, 8'000'000'132u);
    EXPECT_FALSE(owned.GetTimeLimitedUniversalAnimaInfo(wolf->Data));
}

TEST_F(OwnedThingsTest, EquipmentIsOfferedToThoseWhoCanWearIt) {
    // Stored with the bow first on purpose. The list without a slot comes back in this order,
    // while the one for slot 1 puts the worn sword ahead of the spear.
    for (const std::uint64_t code : {kBow, kSpear, kSword})
        Store(code);
    const auto iris = Own(1, kIris);
    iris->Equipments.resize(1);
    iris->Equipments[0].itemcode = kSword;
    iris->Equipments[0].aux_equipment.resize(1);
    iris->Equipments[0].aux_equipment[0].itemcode = kSpear;
    using Expected = std::vector<std::uint64_t>;
    EXPECT_EQ(Codes(OwnedEquipment::GetCharacterSelectableEquipment(*iris, 1, false)), (Expected{kSword, kSpear}));
    // With true the worn sword is left out. It goes by code, so the second sword in store doesn't
    // bring it back.
    EXPECT_EQ(Codes(OwnedEquipment::GetCharacterSelectableEquipment(*iris, 1, true)),
              Expected{kSpear});  // though two are left
    EXPECT_EQ(Codes(OwnedEquipment::GetCharacterSelectableAuxiliaryEquipment(*iris, 1)), (Expected{kSpear, kSword}));
    EXPECT_EQ(Codes(OwnedEquipment::GetCharacterSelectableAuxiliaryEquipment(*iris)), (Expected{kBow, kSpear, kSword}));
    EXPECT_TRUE(OwnedEquipment::GetCharacterSelectableAuxiliaryEquipment(*Own(2, kWolf)).empty());
    // The question is asked by model: 8 is the spear, worn as auxiliary, and 7 the sword in the
    // main place.
    EXPECT_TRUE(OwnedEquipment::IsEquippedWithAuxiliaryEquipment(*iris, 8));
    EXPECT_FALSE(OwnedEquipment::IsEquippedWithAuxiliaryEquipment(*iris, 7));  // it is worn, but not as such
}

TEST_F(OwnedThingsTest, ANewCostumeStrengthensItsCharacterAtOnce) {
    UserFlagModel::Get().OnSetupReceiver();
    const auto iris = Own(1, kIris);
    const auto attack = [&] { return owned.GetTotalCharacterStatus(NorwendData::STATUS::ATK, *iris); };
    EXPECT_EQ(attack(), 100);
    // Category 41 holds costumes, and the gown is bit 4 of entry 1. Its baseAtk of 30 then counts
    // on top of the 100 without being worn: 130.
    server.sender.A2C_request_flag(41, {{1, 1 << 4}});
    EXPECT_EQ(owned.GetPossessionCount(kGown), 1);
    EXPECT_EQ(attack(), 130);
}

// ---- The filter of characters

TEST_F(OwnedThingsTest, SkillsPassByTheirDetails) {
    const auto iris = Own(1, kIris);
    iris->Skill = Shared<CharacterInventoryInfo::SkillSet>::Make(CharacterInventoryInfo::SkillSet{200, {201}, {31}});
    using Filter = InventoryFilterModel::CharacterFilter;
    constexpr std::int32_t slash = 1, blow = 2, once = 1, often = 2;
    // The sword puts its skill 202 in place of her own 201, so a slash is found without it and a
    // blow with it. When two kinds are asked for at once, the lower bit decides, here the slash.
    struct {
        std::int32_t Filter::*mask;
        std::int32_t value;
        bool passesWithoutSword, passesWithSword;
    } const cases[] = {{&Filter::HitAttributeTypeFilter, slash, true, false},
                       {&Filter::HitAttributeTypeFilter, blow, false, true},
                       {&Filter::HitAttributeTypeFilter, slash | blow, true, false},  // the first one counts
                       {&Filter::SkillHitTypeFilter, often, false, true},
                       {&Filter::SkillHitTypeFilter, once, true, true},
                       {&Filter::DamageTypeFilter, 1 << 2, true, true},  // her counter
                       {&Filter::DamageTypeFilter, 1 << 3, false, false}};
    for (const auto& [mask, value, without, with] : cases) {
        Filter filter;
        // Sets just the one mask of this case and leaves the others at their defaults, so that a
        // result can be traced to a single detail.
        filter.*mask = value;
        iris->EquipmentIds = {};
        EXPECT_EQ(CharacterFiltering::IsFilteringCharacter(*iris, filter), without) << value;
        iris->EquipmentIds = {kSword, kBow};
        EXPECT_EQ(CharacterFiltering::IsFilteringCharacter(*iris, filter), with) << value;
        filter.IsAllSkillDetailFilter = true;  // with all that she could wear
        // In this mode her own skill and those of wearable weapons count together, so slash and
        // blow both pass whatever she holds. The counter's damage type, 1 << 2, no longer passes,
        // nor does 1 << 3, which no skill has.
        EXPECT_EQ(CharacterFiltering::IsFilteringCharacter(*iris, filter), value != 1 << 3 && value != 1 << 2) << value;
    }
}

TEST_F(OwnedThingsTest, CostumesResistConditions) {
    const auto iris = Own(1, kIris);
    InventoryFilterModel::CharacterFilter filter;
    filter.AbnormalConditionResistanceFilter = {92};
    // The gown resists this, but she neither owns nor wears it. The filter passes once it looks at
    // every costume that exists for her.
    EXPECT_FALSE(CharacterFiltering::IsFilteringCharacter(*iris, filter));
    filter.IsAllAbnormalConditionResistanceFilter = true;  // with every costume
    EXPECT_TRUE(CharacterFiltering::IsFilteringCharacter(*iris, filter));
    // Condition 12 has a registered value of 1 in the gown's pattern and belongs to effect 92.
    // Conditions 11 and 13 have a scale value of 0.5, and still 91 and 93 aren't reported.
    EXPECT_EQ(CharacterFiltering::GetPossenssionCostumeEffectType(true, *iris), CharacterFiltering::EffectTypes{92});
}
