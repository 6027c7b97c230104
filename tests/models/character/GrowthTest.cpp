/*
 * Checks the models around a character's growth against a pretended server: training, anima
 * conversion, auto search, history rewards, cooking, anima enhancement and the adventurer guide.
 * GrowthTest gives the player two facilities, and the later fixtures swap in their own tables but
 * keep these. Where answers matter, a model first registers through OnSetupReceiver; then
 * server.sender plays the answers, and the test reads the model's new state. Several answers are
 * played both as a refusal and as a success.
 */
#include "core/settings/MyPlayerPrefs.h"
#include "field/scene/FieldManager.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/CookingData.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/cooking/CookingModel.h"
#include "models/event/AutoSearchResultModel.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/story/BookshelfModel.h"
#include "protocol/autosearch_result_struct.h"
#include "tests/core/ServerClock.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/world/InWorld.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Facility 1 trains and is named as base of the anima converter. Facility 2 has another
// effectType, so tests can show that it is left out. The items' index values, 9, 3 and 5, don't
// follow their codes, which makes a sort by index visible.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000015": {"code": 60000000015, "baseCharacterCode": 600000001, "name": "Rowan", "rarity": 5, "gender": "MALE"},
        "60000000021": {"code": 60000000021, "baseCharacterCode": 600000002, "name": "Ash", "rarity": 1}},
    "NorwendFacilityTable": {
        "22000000001": {"code": 22000000001, "baseFacilityCode": 22000000001, "level": 3, "effectType": 19},
        "22000000002": {"code": 22000000002, "baseFacilityCode": 22000000002, "level": 2, "effectType": 32}},
    "StackedItemTable": {
        "4000000001": {"id": 4000000001, "rarity": 1, "index": 9, "cookingMaterialCategory": 1},
        "4000000002": {"id": 4000000002, "rarity": 1, "index": 3, "cookingMaterialCategory": 2},
        "4000000003": {"id": 4000000003, "rarity": 3, "index": 5, "cookingMaterialCategory": 2}},
    "GameSettings": {
        "NORWEND_ANIMACONVERTER_BASE_CODE": ["22000000001"],
        "FLAG_CATEGORY_COOKING_MAKE_HISTORY": ["20", "0"],
        "FLAG_CATEGORY_ADVENTURER_GUIDE_REWARD": ["21", "1"],
        "FLAG_CATEGORY_ADVENTURER_GUIDE_LOOKED": ["22", "1"]}})";

class GrowthTest : public OwnedCharactersTest {
protected:
    explicit GrowthTest(std::string_view tables = kTables, std::string_view tables2 = "{}")
        : OwnedCharactersTest(tables, tables2) {
        // A new FieldManager for each test keeps a Self that one test has emptied from reaching
        // the next.
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        Zoz::FieldManager::GetInstance()->Self = self;
        // A facility is entered twice under one serial: as installed in NorwendInfo and as an
        // owned item, which brings the code 22000000000 + serial. Both have to stand before
        // Refresh puts them together.
        for (std::uint32_t serial = 1; serial <= 2; ++serial) {
            self.NorwendInfo.facilities.emplace_back().serial = serial;
            owned.OtherItemInventoryInfoDic[serial] =
                std::make_shared<OtherItemInventoryInfo>(item_struct{serial, 22'000'000'000u + serial, 1, 0, 0, 0});
        }
        NorwendFacilityInstallModel::Get().Refresh();
    }
    // Sets the count rather than adding to it: a second call with the same code replaces the
    // first.
    void Hold(std::uint64_t code, std::uint32_t count) {
        owned.StackItemInventoryInfoDic[code] = std::make_shared<StackItemInventoryInfo>(code, count);
    }
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
};

}  // namespace

TEST_F(GrowthTest, CharactersTrain) {
    struct Server : Tracked {
        void OnAsked(std::uint32_t facility) { asked.push_back(facility); }
        std::vector<std::uint32_t> asked;
    } other;
    server.receiver.C2A_request_active_training_facility.Add(&other, &Server::OnAsked);
    auto& model = AutoTrainingModel::Get();
    model.OnSetupReceiver();
    // Without a Self the request is neither sent nor taken as done, or the second call would ask
    // nothing. The single entry in asked shows that the first call sent none.
    Zoz::FieldManager::GetInstance()->Self = {};
    model.SendRequestGetAllTraningInfo();
    EXPECT_FALSE(model.IsInited);  // nobody knows what is installed yet
    Zoz::FieldManager::GetInstance()->Self = self;
    model.SendRequestGetAllTraningInfo();
    EXPECT_EQ(other.asked, std::vector<std::uint32_t>{1});  // the other one doesn't train
    server.sender.A2C_response_active_training_facility(1, 7, 60, 1000, 61'000);
    // An answer of zeros doesn't wipe out what is known: facility 1 keeps character 7.
    server.sender.A2C_response_active_training_facility(1, 0, 0, 0, 0);
    EXPECT_TRUE(model.IsCharacterInTrainingProgress(7));
    EXPECT_TRUE(model.GetTrainingInProgressInfo(1)->IsComplete());
    // The time told here is the greatest possible, yet a training that was complete isn't opened
    // again.
    server.sender.A2C_response_training_shortening(0, 1, {}, ~0ull);
    EXPECT_EQ(model.GetTrainingInProgressInfo(1)->CharacterSerial, 7u);
    EXPECT_TRUE(model.GetTrainingInProgressInfo(1)->IsComplete());  // and stays so
    server.sender.A2C_response_take_training_facility(0, 1, 7, 500);
    EXPECT_FALSE(model.HasTrainingCharacter(1));
    // The facility's entry outlives its character, so the key alone doesn't mean that somebody
    // trains there; HasTrainingCharacter tells.
    EXPECT_TRUE(model.TrainingInProgressInfoDic.contains(1));
    EXPECT_FALSE(model.IsCharacterInTrainingProgress(7));
}

TEST_F(GrowthTest, AnimaIsConverted) {
    auto& model = AnimaConverterModel::Get();
    model.OnSetupReceiver();
    EXPECT_FALSE(model.IsAnimaConverterFacilityWorking(1));
    // 138 is a refusal, and the values that come with it must not start anything.
    server.sender.A2C_response_anima_converter_start(138, 1, 5, 10, 11, 100, 200);
    EXPECT_FALSE(model.InProgressInfo);
    server.sender.A2C_response_anima_converter_start(0, 1, 5, 10, 11, 100, 200);
    // The server tells seconds, the model keeps milliseconds: 200 becomes 200'000.
    EXPECT_EQ(model.InProgressInfo->ExpiredAt, 200'000u);
    EXPECT_TRUE(model.IsAnimaConverterFacilityWorking(1));
    EXPECT_FALSE(model.IsAnimaConverterFacilityWorking(2));
    server.sender.A2C_response_anima_converter_detail(0, 1, 100, 300, 11, 40);
    EXPECT_EQ(model.InProgressInfo->DstAnimaCount, 40u);
    server.sender.A2C_response_anima_converter_take(0, 1, {11, 40});
    EXPECT_FALSE(model.InProgressInfo);
}

TEST_F(GrowthTest, SearchersBringThings) {
    autosearch_result_struct result;
    result.checksecond = 60;
    EXPECT_TRUE(AutoSearchResultModel(result).IsEmpty());
    result.reward = {{4'000'000'001, 2}, {4'000'000'002, 1}, {4'000'000'001, 3}};
    const AutoSearchResultModel model(result);
    ASSERT_EQ(model.EarnedStackedItems.size(), 2u);
    // The two entries of 4000000001 become one of 2 + 3, and the order goes by the table's index,
    // 3 before 9.
    EXPECT_EQ(model.EarnedStackedItems[0].ItemCode, 4'000'000'002u);
    EXPECT_EQ(model.EarnedStackedItems[1].Count, 5u);
}

TEST_F(GrowthTest, HistoriesHaveRewards) {
    auto& model = BookshelfModel::Get();
    model.OnSetupReceiver();
    // Before the list has come, a history counts as received.
    EXPECT_TRUE(model.IsEventRewardGot(5));
    history_book_struct books;
    // A mask covers 64 histories from its first id on: bits 0, 1, 3 and 63 give 1000, 1001, 1003
    // and 1063. It takes 1ull, as an int can't be shifted that far. The empty mask adds nothing.
    books.unreceived_comp_list = {{1000, 0b1011 | 1ull << 63}, {2000, 0}};
    server.sender.A2C_response_get_bookshelf_list(0, books);
    EXPECT_EQ(*model.UnreceivedHistoryIdList, (std::vector<std::uint64_t>{1000, 1001, 1003, 1063}));
    std::size_t received = 0, others = 0;
    // Both requests bring their own callback. The refusal of 1001 ends its wait, so the success
    // that follows finds nobody to call, and 1003 isn't answered in its place.
    model.SendRequstGetPlayReward(1001, {this, [&](const BookshelfModel::Items& items) { received += items.size(); }});
    model.SendRequstGetPlayReward(1003, {this, [&](const BookshelfModel::Items&) { ++others; }});
    server.sender.A2C_response_receive_reward_bookshelf(68, 1001, {});
    EXPECT_TRUE(model.IsEventRewardGot(1001));
    server.sender.A2C_response_receive_reward_bookshelf(0, 1001, {{7, 1}});
    EXPECT_EQ(received + others, 0u);  // who asked has been refused
    EXPECT_FALSE(model.IsEventRewardGot(1001));
}

// ---- Cooking

class CookingTest : public GrowthTest {
protected:
    // Group 10 takes category 1 alone and group 20 takes 1 and 2, so both compete for the three
    // pieces of 4000000001. The first character has a favourite, dish 1. The second has a
    // condition value of 99 and no dish listed, and is the one whom the preset can't serve.
    CookingTest()
        : GrowthTest(R"({
        "CharacterTable": {
            "60000000015": {"code": 60000000015, "baseCharacterCode": 600000001, "gender": "MALE"},
            "60000000021": {"code": 60000000021, "baseCharacterCode": 600000002, "gender": "FEMALE"}},
        "StackedItemTable": {
            "4000000001": {"id": 4000000001, "rarity": 1, "cookingMaterialCategory": 1},
            "4000000002": {"id": 4000000002, "rarity": 1, "cookingMaterialCategory": 2},
            "4000000003": {"id": 4000000003, "rarity": 3, "cookingMaterialCategory": 2}},
        "StringTable": {"DIC_COOKING_PRESET_DEFAULT_NAME_FORMAT": "Preset {0}"}})",
                     R"({
        "CookingTable": {"1": {"code": 1, "materials": [[10, 2], [20, 3]]}, "2": {"code": 2}},
        "CookingMaterialGroupTable": [{"group": 10, "materialsType": [1]}, {"group": 20, "materialsType": [1, 2]}],
        "CookingPreferencesTable": {
            "600000001": {"baseCharacterCode": 600000001, "favoriteFoodCode": 1, "normalFoodsCode": [2]},
            "600000002": {"baseCharacterCode": 600000002, "conditionType": "Gender", "conditionValue": 99}}})") {
        Own(1, 60'000'000'015);
        Own(2, 60'000'000'021);
        Hold(4'000'000'001, 3);
        Hold(4'000'000'002, 1);
        Hold(4'000'000'003, 5);
    }
    CookingModel& model = CookingModel::Get();
};

TEST_F(CookingTest, DishesShareWhatThePlayerHas) {
    const auto& food = *Zoz::CookingTableHelper::GetCookingData(1);
    model.SetFood(0, &food);
    model.SetFood(1, &food);
    EXPECT_FALSE(model.IsValidFood(0));
    // Group 10 takes 2 of 4000000001. Group 20 wants 3: the last of 4000000001, the single
    // 4000000002 and, as it is rarer, just one 4000000003.
    model.SetRecommendMaterials(0, food);
    EXPECT_TRUE(model.IsValidFood(0));
    EXPECT_FALSE(model.IsValid(0));  // nobody eats it
    // The common ones first, and of these the one that there is most of.
    EXPECT_EQ(model.GetRequireItems(0),
              (CookingModel::ItemCounts{{4'000'000'001, 3}, {4'000'000'002, 1}, {4'000'000'003, 1}}));
    // The first dish has used up category 1, so group 10 gets nothing here. Group 20 still finds 3
    // of 4000000003, which makes 4 with the one of the first dish.
    model.SetRecommendMaterials(1, food);
    EXPECT_FALSE(model.IsValidFood(1));
    EXPECT_EQ(model.GetRequireMaterials()[4'000'000'001], 3u);
    EXPECT_EQ(model.GetRequireMaterials()[4'000'000'003], 4u);
    // The group asks for 2, and with the piece in group 20 the dish would need 4 of the 3 in
    // stock.
    model.SetRequireItemCount(0, 10, 4'000'000'001, 3);
    EXPECT_FALSE(model.IsValidFood(0));  // too much of it
}

TEST_F(CookingTest, PresetsChooseWhoEatsWhat) {
    // Written straight to the settings, so the key's name is part of what is tested. Text that
    // can't be parsed gives the default preset, whose title counts from 1: index 3 is "Preset 4".
    MyPlayerPrefs::SetString("COOKING_PRESET_3", "{broken");
    auto preset = CookingModel::LoadPreset(3);
    EXPECT_EQ(preset.Title, "Preset 4");
    // Nobody owned has serial 99. It is passed over in silence, while serial 2 is owned and comes
    // back as failed.
    preset.Serials = {1, 2, 99};
    CookingModel::SavePreset(3, preset);
    model.OnSetupReceiver();
    server.sender.A2C_response_cooking_informaiton(2, {1}, {{600'000'001, 0b11}});
    // This place is filled beforehand to show that a preset also clears a place that it can't
    // fill.
    model.SetCharacter(2, owned.GetCharacterFromSerial(1));
    const auto failed = model.SetPreset(CookingModel::LoadPreset(3));
    ASSERT_EQ(failed.size(), 1u);
    EXPECT_EQ(failed[0]->Serial, 2u);
    EXPECT_EQ(model.GetFood(0)->code, 1u);  // the favourite one
    EXPECT_TRUE(model.IsValid(0));
    EXPECT_FALSE(model.GetSelectedCharacter(2));
    // The first display id to load takes over the preset saved without one. B comes later and gets
    // an empty one, with serial 0.
    Norwend::Zoz::NorwendPlayerPrefs::SetDisplayId("A");  // has those of an older client
    EXPECT_EQ(CookingModel::LoadPreset(3).Serials[0], 1u);
    Norwend::Zoz::NorwendPlayerPrefs::SetDisplayId("B");
    EXPECT_EQ(CookingModel::LoadPreset(3).Serials[0], 0u);
    // The choice doesn't outlive the inventory.
    owned.CharacterInventoryInfoDic.Clear();
    EXPECT_TRUE(model.GetSelectedCharacters().empty());
}

// ---- Anima enhancement

class AnimaEnhanceTest : public GrowthTest {
protected:
    // Premise 1 holds for a hero of level 20. Premise 2 asks for facility level 9, while the
    // facility with effectType 32 is at 2.
    AnimaEnhanceTest()
        : GrowthTest(R"({
        "CharacterTable": {"60000000015": {"code": 60000000015, "baseCharacterCode": 600000001, "rarity": 5}},
        "NorwendFacilityTable": {
            "22000000002": {"code": 22000000002, "baseFacilityCode": 22000000002, "level": 2, "effectType": 32}},
        "AnimaEnhancePremiseTable": {
            "1": [{"code": 1, "premiseType": 1, "requireValue": 5}, {"code": 1, "premiseType": 3, "requireValue": 20}],
            "2": [{"code": 2, "premiseType": 4, "requireValue": 9}]},
        "StringTable": {"DIC_ANIMAENHANCE_ERROR_FACILITY_LEVEL_NOT_ENOUGH": "facility {0}",
            "DIC_ANIMAENHANCE_ERROR_CHARACTER_LEVEL_NOT_ENOUGH": "level {0}"}})") {}
    // Premise 0 has no rows in the table, so such a checkpoint hangs on its number and its gold.
    static NorwendData::AnimaEnhanceData Checkpoint(std::uint32_t number, std::uint32_t premise,
                                                    std::uint32_t gold = 0) {
        NorwendData::AnimaEnhanceData checkpoint;
        checkpoint.checkpointCode = number;
        checkpoint.premiseCode = premise;
        checkpoint.requireGoldCost = gold;
        return checkpoint;
    }
};

TEST_F(AnimaEnhanceTest, CheckpointsOpenOneAfterTheOther) {
    using Model = AnimaEnhanceModel;
    using Error = Model::OpenCheckPointError;
    const auto hero = Own(1, 60'000'000'015, 20);
    const auto free = Checkpoint(1, 1), second = Checkpoint(2, 1), facility = Checkpoint(1, 2),
               costly = Checkpoint(1, 0, 5);
    EXPECT_EQ(Model::GetOpenCheckPointError(*hero, free), Error::NoError);
    EXPECT_EQ(Model::GetOpenCheckPointError(*hero, second), Error::BeforeNotOpened);
    EXPECT_EQ(Model::GetOpenCheckPointError(*hero, facility), Error::FacilityLevelTooLow);
    EXPECT_EQ(Model::GetOpenCheckPointError(*hero, costly), Error::NotEnoughGold);
    // Asked together, free counts as opened for second, which failed when asked alone.
    EXPECT_EQ(Model::GetOpenCheckPointError(*hero, {&free, &second}), Error::NoError);
    // Of several, the one that doesn't open tells why.
    EXPECT_EQ(Model::GetOpenCheckPointErrorMessage(*hero, {&free, &facility}), "facility 9");
    EXPECT_EQ(Model::GetOpenCheckPointErrorMessage(*hero, free), "");
    // The message names what the premise asks for, not what the hero has. The change shows at
    // once, as the check reads the character itself.
    hero->Level = 19;
    EXPECT_EQ(Model::GetOpenCheckPointErrorMessage(*hero, free), "level 20");
}

// ---- The adventurer guide

class GuideTest : public GrowthTest {
protected:
    // Goals 1 and 5 name a character and stay hidden until it is owned. Goals 2 and 3 each name a
    // facility that has the level asked for, yet just category 2 is content with that. Goal 4 asks
    // for 0 and is met from the start.
    GuideTest()
        : GrowthTest(R"({
        "CharacterTable": {
            "60000000015": {"code": 60000000015, "baseCharacterCode": 600000001, "name": "Rowan", "rarity": 5}},
        "NorwendFacilityTable": {
            "22000000001": {"code": 22000000001, "baseFacilityCode": 22000000001, "level": 3},
            "22000000002": {"code": 22000000002, "baseFacilityCode": 22000000002, "level": 2}},
        "AdventurerGuideTable": [
            {"code": 1, "category": 3, "conditionCode": 600000001, "conditionValue": 4, "title": "{0} to {1}",
             "characterCode": 600000001, "rewardIndex": 1, "rewardBitPosition": 3},
            {"code": 2, "category": 2, "conditionCode": 22000000001, "conditionValue": 3, "rewardIndex": 1, "rewardBitPosition": 4},
            {"code": 3, "category": 4, "conditionCode": 22000000002, "conditionValue": 2, "rewardIndex": 1, "rewardBitPosition": 5},
            {"code": 4, "category": 12, "conditionCode": 9, "conditionValue": 0, "rewardIndex": 1, "rewardBitPosition": 6},
            {"code": 5, "category": 23, "characterCode": 600000001, "conditionCode": 5, "conditionValue": 30,
             "rewardIndex": 1, "rewardBitPosition": 7}],
        "GameSettings": {
            "FLAG_CATEGORY_ADVENTURER_GUIDE_REWARD": ["21", "1"],
            "FLAG_CATEGORY_ADVENTURER_GUIDE_LOOKED": ["22", "1"]}})") {
        // Both models have to listen before an answer is played, or it reaches nobody.
        model.OnSetupReceiver();
        UserFlagModel::Get().OnSetupReceiver();
    }
    // + met, . not met, * rewarded; ( ) not shown
    std::string Goals() {
        std::string goals;
        for (const auto& info : model.adventurerGuideInfoList) {
            // A reward covers the state beneath: * appears whether the goal is met or not, so
            // IsClear needs a check of its own where that matters.
            const std::string state = info->IsRewardRecived ? "*" : info->IsClear ? "+" : ".";
            goals += info->IsVisible ? state : "(" + state + ")";
        }
        return goals;
    }
    AdventurerGuideModel& model = AdventurerGuideModel::Get();
};

TEST_F(GuideTest, JudgesGoals) {
    model.RefreshAdventurerGuideInfos();
    EXPECT_EQ(Goals(), "(.)+.+(.)");
    EXPECT_TRUE(model.ClearedBadgeFlag);
    const auto hero = Own(1, 60'000'000'015, 29);
    model.RefreshAdventurerGuideInfos();
    EXPECT_EQ(Goals(), "++.+.");
    EXPECT_EQ(model.GetTitleText(model.adventurerGuideInfoList[0]->Data), "Rowan to 4");
    // The level goal follows the character both ways, met at 30 and open again at 1. The facility
    // goal further down doesn't fall back.
    hero->Level = 30;
    EXPECT_TRUE(model.adventurerGuideInfoList[4]->UpdateCleared());
    hero->Level = 1;
    EXPECT_FALSE(model.adventurerGuideInfoList[4]->UpdateCleared());
    self.NorwendInfo.facilities.clear();
    owned.OtherItemInventoryInfoDic.Clear();
    EXPECT_TRUE(model.adventurerGuideInfoList[1]->UpdateCleared());  // what was reinforced once stays so
}

TEST_F(GuideTest, RewardsAreReceivedOnce) {
    Own(1, 60'000'000'015);
    // The answers name goals by code, so the list has to be filled before they come.
    model.RefreshAdventurerGuideInfos();
    // Result 5 rewards nothing although it names goal 1, and a code that no goal has is passed
    // over.
    server.sender.A2C_response_adventurer_guide_bounty(5, {1}, {}, {});
    server.sender.A2C_response_adventurer_guide_bounty(0, {99}, {}, {});
    EXPECT_TRUE(model.CanRewardRecived(1));
    server.sender.A2C_response_adventurer_guide_bounty(0, {1, 2}, {{7, 1}}, {});
    EXPECT_EQ(Goals(), "*+.+.");  // the second isn't about this character
    // The reward outlasts the character: after another refresh goal 1 is still received, still
    // counts as met and can't be taken again.
    owned.CharacterInventoryInfoDic.Clear();
    model.RefreshAdventurerGuideInfos();
    EXPECT_TRUE(model.IsRewardRecived(1));
    EXPECT_FALSE(model.CanRewardRecived(1));
    EXPECT_TRUE(model.adventurerGuideInfoList[0]->IsClear);  // though nobody meets it any more
}
