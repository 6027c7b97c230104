#include "SampleInventory.h"

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "WorldTables.h"
#include "engine/AppFolders.h"
#include "localworld/Clock.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Json = nlohmann::ordered_json;
using Norwend::Zoz::DataUtility;
using Token = enum_item_code_token;

namespace {

// The rows of one table, which may be spread over the files.
const std::vector<Json>& Rows(const std::string& table) {
    static const auto tables = [] {
        std::map<std::string, std::vector<Json>> all;
        std::set<std::filesystem::path> files;  // everybody owns the same, in the same order
        for (const auto& entry : std::filesystem::directory_iterator(AppFolders::Content() / "masterdata"))
            files.insert(entry.path());
        for (const auto& path : files) {
            const Json file = Json::parse(Files::Read(path), nullptr, true, true);
            const auto add = [&](const Json& tables) {
                for (const auto& [name, rows] : tables.items())
                    all[name].insert(all[name].end(), rows.begin(), rows.end());
            };
            add(file);
            for (const char* part : {"PartialData", "PartialData2"})
                add(file.value(part, Json::object()));
        }
        return all;
    }();
    return tables.at(table);
}

std::uint64_t ExperienceOf(std::uint32_t level) {
    return Rows("CharacterExpTable").front().at(std::to_string(level)).at("totalExp");
}

constexpr std::size_t kAccessoryPlaces = 3;  // of each character

constexpr std::uint32_t kRested = 100;

characterinformation_struct MakeCharacter(const Json& row, std::uint32_t serial) {
    characterinformation_struct character;
    character.serial = serial;
    character.code = row.at("code");
    character.level.level = std::min(1 + serial % 5 * 4, row.value("maxLevel", 1u));
    character.level.expericence = ExperienceOf(character.level.level);
    character.hp = row.at("statusParam").at("hp");
    character.avatar.resize(enum_avatar_index::end);
    for (const char* slot : {"defaultSlot1EquipItem", "defaultSlot2EquipItem"})
        character.equipment.emplace_back().itemcode = row.value(slot, std::uint64_t{0});
    character.accessories.resize(kAccessoryPlaces);
    const Json skill = row.value("skill", Json::object());
    character.defaultskill = skill.value("defaultSkillCode", std::uint64_t{0});
    character.activeskill = skill.value("activeSkillCodeList", std::vector<std::uint64_t>());
    character.passiveskill = skill.value("passiveSkillCodeList", std::vector<std::uint32_t>());
    character.stamina = {kRested, kRested, 0, 5, 60'000, 0};
    return character;
}

std::uint32_t CountOf(std::uint64_t code) {
    const std::int32_t token = DataUtility::ToCodeToken(code);
    if (token == Token::gold || token == Token::crystal)
        return 50'000;
    if (DataUtility::IsPaymentStone(code))
        return 0;  // nobody has paid yet
    return code == DataUtility::TokenToCode(Token::stone) ? 1'500 : 20;
}

// Three of each, which differ; the first one has come as far as its rarity goes.
card_inventory_struct MakeCards() {
    card_inventory_struct cards{200, {}};
    for (const Json& row : Rows("CardTable"))
        for (int copy = 0; copy < 3 && row.at("rarity") < 5; ++copy) {  // nobody begins with the best
            auto& card = cards.cards.emplace_back();
            card.serial = static_cast<std::uint32_t>(cards.cards.size());
            card.code = row.at("code");
            card.level.level = 1;
            card.parameter_bonus = static_cast<float>(card.serial * 7 % 40) / 2;
        }
    auto& best = cards.cards.front();
    const Json& row = Rows("CardTable").front();
    best.level = {row.at("initialMaxLevel"), 1'000'000, 0, 0};
    best.refine_point = row.at("refinePointMax");
    return cards;
}

constexpr std::uint64_t kJoinsByAnima = 600'000'009;  // the first who isn't there yet; all others are drawn
bool JoinsLater(std::uint64_t base) {
    constexpr std::uint64_t kFirstBeast = 610'000'000;
    return base >= kJoinsByAnima && base < kFirstBeast;
}

// Three of each, and some people wear one already.
accessory_item_inventory_struct MakeAccessories(std::vector<characterinformation_struct>& characters) {
    accessory_item_inventory_struct accessories{100, {}};
    std::uint32_t serial = 0;
    for (int copy = 0; copy < 3; ++copy)
        for (const Json& row : Rows("AccessoryEquipmentTable"))
            accessories.accessories.push_back(SampleAccessory(row.at("code"), ++serial));
    for (std::size_t i = 0; i < characters.size(); i += 2)
        characters[i].accessories.front() = SampleAccessory(Rows("AccessoryEquipmentTable").at(i % 4).at("code"), 0);
    return accessories;
}

// Whatever something else becomes, the wagon's guide leads to, or first steps sell, players get by and by.
std::set<std::uint64_t> NotOwned(const std::string& table) {
    constexpr std::uint64_t kFirstDigging = 22'201'020'001, kFirstChart = 22'200'110'001;
    std::set<std::uint64_t> codes{kFirstDigging, kFirstChart};
    for (const Json& row : Rows(table)) {
        codes.insert(row.value("evolutionCode", std::uint64_t{0}));
        if (row.value("recommendedPriority", 0))
            codes.insert(row.at("code").get<std::uint64_t>());
    }
    return codes;
}

inventory_struct MakeInventory() {
    inventory_struct inventory;
    inventory.flag = ~0u;  // it tells of all kinds
    auto& characters = inventory.character;
    characters.character_limit = 200;
    std::set<std::uint64_t> known;
    for (const Json& row : Rows("CharacterTable")) {  // at their first rarity
        const auto base = row.at("baseCharacterCode").get<std::uint64_t>();
        if (JoinsLater(base) || !row.value("isGetCharacter", false) || !known.insert(base).second)
            continue;
        const auto serial = static_cast<std::uint32_t>(known.size());
        auto& one = characters.characters.emplace_back(MakeCharacter(row, serial));
        if (const std::uint32_t tired = serial % 4) {  // and gets better by the minute
            one.stamina.stamina = kRested - tired * 25;
            one.stamina.based_at = Now();
        }
    }

    inventory.stackitem.material_limit = 5000;
    const std::set<std::uint64_t> later{8000000980, 8000000561,  // a fishing licence and a scholar's pass are sold
                                        8000000562, 8000000563, 8000000564,  // passes have these in them
                                        8000000621, 8000000622};             // explorer ranks bring these
    for (const Json& row : Rows("StackedItemTable"))
        if (!later.contains(row.at("id")))
            inventory.stackitem.stackitems.push_back({row.at("id"), CountOf(row.at("id"))});
    for (const Json& row : Rows("ItemTable"))
        if (DataUtility::ToCodeToken(row.at("code")) == Token::equipment &&
            !JoinsLater(row.value("equipBaseCharacterCode", std::uint64_t{0})))
            inventory.stackitem.stackitems.push_back({row.at("code"), 4});
    for (const char* table : {"FishRodTable", "FishBaitTable"})
        for (const Json& row : Rows(table))
            inventory.stackitem.stackitems.push_back({row.at("code"), CountOf(row.at("code"))});
    inventory.accessory = MakeAccessories(characters.characters);

    std::uint32_t serial = 0;
    inventory.norwendparts.limit = 100;
    const auto laterParts = NotOwned("NorwendPartsTable"), laterFacilities = NotOwned("NorwendFacilityTable");
    for (int copy = 0; copy < 3; ++copy)
        for (const Json& row : Rows("NorwendPartsTable"))
            if (!laterParts.contains(row.at("code")))
                inventory.norwendparts.parts.push_back({++serial, row.at("code"), 0, 0, 0, 0});
    inventory.another.limit = 100;
    for (const char* table : {"NorwendTable", "NorwendFacilityTable"})
        for (const Json& row : Rows(table))
            if (!laterFacilities.contains(row.at("code")))
                inventory.another.items.push_back({++serial, row.at("code"), 1, 0, 0, 0});
    inventory.card = MakeCards();
    return inventory;
}

}  // namespace

characterinformation_struct SampleCharacter(std::uint64_t code, std::uint32_t serial) {
    for (const Json& row : Rows("CharacterTable"))
        if (row.at("code") == code)
            return MakeCharacter(row, serial);
    characterinformation_struct unknown;
    unknown.serial = serial;
    unknown.code = code;
    return unknown;
}

accessory_item_struct SampleAccessory(std::uint64_t code, std::uint32_t serial) {
    accessory_item_struct accessory;
    accessory.inventoryslotid = serial;
    accessory.itemcode = code;
    accessory.geted_at = Now();
    std::uint32_t rarity = 0;
    for (const Json& row : Rows("AccessoryEquipmentTable"))
        if (row.at("code") == code)
            rarity = row.at("rarity");
    const auto& abilities = Rows("AccessoryAbilityTable");
    for (std::uint32_t i = 0; i < std::min(rarity + 1, 4u); ++i) {
        const Json& ability = abilities.at((code % 100 * 5 + serial * 7 + i * 4) % abilities.size());
        const float value = static_cast<float>((serial + i) % 5 + rarity * 2);
        constexpr std::uint32_t kRate = 2;
        accessory.effects.push_back({ability.at("code"), ability.at("filterParameter") == kRate ? value / 2 : value});
    }
    return accessory;
}

const inventory_struct& SampleInventory() {
    static const inventory_struct inventory = MakeInventory();
    return inventory;
}

std::vector<stack_item_struct> SampleAnima() {
    std::vector<stack_item_struct> anima{{DataUtility::TokenToCode(Token::anima) + kJoinsByAnima, 90}};
    for (const auto& character : SampleInventory().character.characters)
        for (const std::int32_t kind : {Token::anima, Token::anima2})
            anima.push_back({DataUtility::TokenToCode(kind) + DataUtility::CodeToBaseCode(character.code), 30});
    return anima;
}

std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>> SampleFlags() {
    constexpr std::uint64_t kOutfits = 10, kLooks = 15;  // the categories, as the settings say
    constexpr int kSold = 4;                             // from this rarity on
    std::map<std::uint64_t, std::int64_t> owned, looks;
    for (const auto& row : WorldTables().CostumeTable)
        if (row.value->rarity < kSold)
            owned[row.value->flagIndex] |= std::int64_t{1} << row.value->flagBitCount;
    for (const Json& row : Rows("AvatarItemTable"))
        if (row.value("isInitialSelectable", false))
            looks[row.value("flagIndex", 0u)] |= std::int64_t{1} << row.value("flagBitCount", 0);
    constexpr std::uint64_t kMenu = 5, kTaming = 6, kMissions = 14, kDailies = 15;
    constexpr std::uint64_t kStory = 1, kWar = 5, kWarChat = 6, kArena = 7, kFishing = 12, kNorwendBattles = 8,
                            kEnigmas = 11, kGame = 6, kRaids = 2;
    constexpr std::uint64_t kClient = 8, kKnowsNews = 2;
    constexpr std::uint64_t kTitles = 4, kFirstTitles = 100;
    return {{kStory, {{kWar, 1}, {kWarChat, 1}, {kArena, 1}, {kFishing, 1}, {kNorwendBattles, 1}, {kEnigmas, 1}}},
            {kClient, {{kKnowsNews, 1}}},
            {kTitles, {{kFirstTitles, 0b110}}},
            {kOutfits, owned},
            {kLooks, looks},
            {kMenu, {{kTaming, 1}, {kMissions, 1}, {kDailies, 1}}},
            {kGame, {{kRaids, 1}}}};
}

}  // namespace LocalWorld
