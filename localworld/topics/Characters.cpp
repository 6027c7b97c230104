/*
 * Handles what players do with their characters, from experience, evolution and skills to looks,
 * names, discharge and stamina. A typical handler finds the character by serial and its table row
 * with DataOf, takes the price from the belongings, then changes the character in place and
 * answers. Mutations and drawn values need two requests: mutations_ and drawn_ hold the outcome of
 * the first, keyed by account and serial, until the second picks it up. Evolution, mutation and
 * the rarity effect of a sphere all end in Become, which swaps the kind and sets the experience
 * anew.
 */
#include <algorithm>
#include <chrono>
#include <random>

#include "localworld/Clock.h"
#include "localworld/GrowthCosts.h"
#include "localworld/Levels.h"
#include "localworld/Stamina.h"
#include "localworld/Topic.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/CompositionGoldCostRateData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/MutationTableData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StackItem.h"
#include "masterdata/ZuzeRevovaEffectData.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_character_status_flag.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/enum_zuzerevova_effect_target.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;

// People grow, change their clothes and names, get tired, and go.
class Characters : public Topic {
public:
    explicit Characters(Players& players) : Topic(players, "characters") {
        On(&DispatcherServer::C2A_request_use_character_experience_item, &Characters::OnExperience);
        On(&DispatcherServer::C2A_request_evolution, &Characters::OnEvolution);
        On(&DispatcherServer::C2A_request_mutation, &Characters::OnMutation);
        On(&DispatcherServer::C2A_request_cancel_mutation, &Characters::OnCancelMutation);
        On(&DispatcherServer::C2A_request_character_limitbreak, &Characters::OnLimitBreak);
        On(&DispatcherServer::C2A_request_character_skilllevel_up, &Characters::OnSkill);
        On(&DispatcherServer::C2A_request_character_passiveskilllevel_up, &Characters::OnPassiveSkill);
        On(&DispatcherServer::C2A_request_use_zuzerevova, &Characters::OnSphere);
        On(&DispatcherServer::C2A_request_iv_lottery, &Characters::OnDraw);
        On(&DispatcherServer::C2A_request_iv_fix, &Characters::OnKeepDrawn);
        On(&DispatcherServer::C2A_request_costume_equip, &Characters::OnCostume);
        On(&DispatcherServer::C2A_request_update_avatar, &Characters::OnAvatar);
        On(&DispatcherServer::C2A_request_change_character_name, &Characters::OnName);
        On(&DispatcherServer::C2A_request_change_character_favorite, &Characters::OnFavorite);
        On(&DispatcherServer::C2A_request_discharge, &Characters::OnDischarge);
        On(&DispatcherServer::C2A_request_useitem_recovery_stamina, &Characters::OnStamina);
        On(&DispatcherServer::C2A_request_use_stackeditem, &Characters::OnUseItem);
        On(&DispatcherServer::C2A_request_get_herotap_favorite, &Characters::OnLikedHeroes);
        On(&DispatcherServer::C2A_request_herotap_regist_favorite, &Characters::OnLikeHeroes);
        LineForConnected("tire PERCENT", "everybody's characters have only that much stamina left", &Characters::Tire);
    }

private:
    using Character = characterinformation_struct;
    using Data = NorwendData::CharacterData;
    // kUnknown answers for what can't be found or isn't allowed, kTooLittle for what can't be
    // paid. Some answers, like those about skills, use kTooLittle for both.
    static constexpr std::uint32_t kUnknown = enum_result_state::error_invalid,
                                   kTooLittle = enum_result_state::error_less_item;

    // Passes a missing character on as null, so callers need only test the row.
    static Ptr<const Data> DataOf(const Character* character) {
        return character ? WorldTables().CharacterTable.Find(character->code) : nullptr;
    }

    // ---- What it costs. The table's anima are those of the character itself.

    using Growth = NorwendData::CampaignType;

    // Filters by code itself, because limit breaks pass in a whole table, while evolution passes
    // rows that are already chosen.
    template <class Rows>
    static void AddCosts(StackItems& costs, const Rows& rows, std::uint32_t code, const Data& data) {
        for (const auto& row : rows) {
            if (row.code != code)
                continue;
            const std::int32_t token = DataUtility::ToCodeToken(row.itemCode);
            // An anima code with nothing behind its token stands for the character's own: with a
            // baseCharacterCode of 105, 105 is added to it. An anima code that already names
            // somebody stays as it is, as do other items.
            const bool isOwnAnima = (token == enum_item_code_token::anima || token == enum_item_code_token::anima2) &&
                                    !DataUtility::CutToken(row.itemCode);
            AddTo(costs, row.itemCode + (isOwnAnima ? data.baseCharacterCode : 0),
                  static_cast<std::uint32_t>(row.count));
        }
    }
    // Only gold goes through GrowthGold; the other items keep their counts. The costs come in by
    // value, so the caller's list isn't touched.
    StackItems Reduced(const Player& player, StackItems costs, Growth growth, std::uint32_t campaign) {
        for (auto& cost : costs)
            if (DataUtility::ToCodeToken(cost.itemcode) == enum_item_code_token::gold)
                cost = GrowthGold(players, player, cost.count, growth, campaign);
        return costs;
    }
    StackItems EvolutionCosts(const Player& player, std::uint32_t code, const Data& data, Growth growth,
                              std::uint32_t campaign) {
        StackItems costs;
        AddCosts(costs, WorldTables().EvolutionCostTable.Find(code), code, data);
        return Reduced(player, costs, growth, campaign);
    }

    // ---- Levels

    void OnExperience(Player& player, std::uint32_t serial, const std::vector<stack_item_struct>& items) {
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        std::uint64_t experience = 0, count = 0;
        // The items are part of the price, so one TakeAll decides over them and the gold together.
        StackItems costs = items;
        for (const auto& item : items) {
            const auto row = WorldTables().StackedItemTable.Find(item.itemcode);
            experience += row ? row->effectParam * item.count : 0;
            count += item.count;
        }
        // A rarity without a rate costs no gold. Otherwise the gold grows with the number of
        // items, not with their experience: 3 of one and 2 of another at a cost of 100 make 500
        // before GrowthGold.
        const auto rate = data ? WorldTables().CompositionGoldCostRate.Find(data->rarity) : nullptr;
        if (rate)
            costs.push_back(GrowthGold(players, player, static_cast<std::uint64_t>(rate->cost) * count, Growth::LevelUp,
                                       RunningCampaign(*data)));
        if (!data || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_use_character_experience_item(data ? kTooLittle : kUnknown, serial, items,
                                                                            {});
        SetExperience(*character, *data, character->level.expericence + experience);
        player.sender.A2C_response_use_character_experience_item(0, serial, items, *character);
    }
    // The request doesn't name it.
    static std::uint32_t RunningCampaign(const Data& data) {
        // The first row that fits wins; a Value of 0 means everybody, any other one only the kind
        // with that base code. The result 0 stands for no campaign.
        for (const auto& row : WorldTables().PartialData->CampaignTable)
            if (row.Type == NorwendData::CampaignType::LevelUp && (!row.Value || row.Value == data.baseCharacterCode))
                return row.Code;
        return 0;
    }

    // ---- What a beast has beyond its kind: as much again with each step that it has evolved

    static std::uint32_t StepsOf(const Data& data) {
        // Counts the kinds with the same base code and a lower rarity. With rarities 3, 4 and 5
        // that gives 2 for the last and 1 for the middle one; the first would get 0, which would
        // wipe out its values in Times, so it gets 1 as well.
        const auto& rows = WorldTables().CharacterTable;
        const auto steps = std::count_if(rows.begin(), rows.end(), [&](const auto& row) {
            return row.value->baseCharacterCode == data.baseCharacterCode && row.value->rarity < data.rarity;
        });
        return std::max(static_cast<std::uint32_t>(steps), 1u);  // others have turned into it
    }
    // Values for a single step: 1 to 100 for hp and 1 to 30 for the others, both ends included.
    // Times multiplies them by the steps, either at once in Become or only when the player keeps
    // them.
    individual_value_struct Draw() {
        const auto draw = [this](int highest) { return std::uniform_int_distribution(1, highest)(random_); };
        const auto value = [&] { return static_cast<float>(draw(30)); };
        return {static_cast<std::uint32_t>(draw(100)), value(), value(), value(), value()};
    }
    static individual_value_struct Times(const individual_value_struct& value, std::uint32_t steps) {
        const auto count = static_cast<float>(steps);
        return {value.hp * steps, value.physics_attack * count, value.physics_defense * count,
                value.magic_attack * count, value.magic_defense * count};
    }

    // ---- Evolution. Some may also turn into another one, and the player says whether they do.

    void Become(Character& character, std::uint64_t code) {
        constexpr std::uint32_t kBeasts = 2;
        const auto next = WorldTables().CharacterTable.Find(code);
        if (!next)
            return;
        character.code = code;
        if (next->skill)
            for (const std::uint32_t skill : next->skill->passiveSkillCodeList) {
                // Codes that differ only in their last digit count as the same skill: 12013 and
                // 12011 both give 1201. So a skill that was raised before is neither reset nor
                // added a second time.
                const auto has = [=](std::uint32_t own) { return own / 10 == skill / 10; };
                if (std::none_of(character.passiveskill.begin(), character.passiveskill.end(), has))
                    character.passiveskill.push_back(skill);
            }
        // Beasts get new values with each change, in place of those they had, even ones kept from
        // a draw.
        if (next->libraryCategory == kBeasts)
            character.individualvalue = Times(Draw(), StepsOf(*next));
        // The amount stays, but it has to be measured against the new kind's data.
        SetExperience(character, *next, character.level.expericence);
    }

    void OnEvolution(Player& player, std::uint64_t itemCode, std::uint32_t serial, std::uint32_t campaign) {
        const std::int32_t token = DataUtility::ToCodeToken(itemCode);
        if (token == enum_item_code_token::norwend_parts || token == enum_item_code_token::norwend_facilities)
            return;  // these have a topic of their own
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        const auto answer = [&](std::uint32_t result, std::int32_t type = enum_evolution_type::normal) {
            player.sender.A2C_response_evolution(result, itemCode, serial, type, 0, 0);
        };
        // A kind without a successor, or a level below releaseLevel, ends here, before any price
        // is worked out.
        if (!data || !data->evolution || !data->evolution->characterCode ||
            static_cast<std::int64_t>(character->level.level) < data->evolution->releaseLevel)
            return answer(kUnknown);
        const StackItems costs =
            EvolutionCosts(player, data->evolution->evolutionCostCode, *data, Growth::CharacterEvolution, campaign);
        // Only looks and takes nothing, because a mutation is paid later, in Decide.
        if (!player.belongings.HasAll(costs))
            return answer(kTooLittle);
        for (const auto& row : WorldTables().PartialData2->MutationTable)
            if (row.sourceCode == character->code) {
                // Nothing about the character changes yet. The costs are kept as reduced now, so
                // Decide takes this price whatever campaign the player names later. Asking again
                // replaces the entry.
                mutations_[{player.id, serial}] = {row.destinationCode, costs};
                return answer(0, enum_evolution_type::mutation);
            }
        player.belongings.TakeAll(costs);
        Become(*character, data->evolution->characterCode);
        answer(0);
    }
    void OnMutation(Player& player, std::uint64_t itemCode, std::uint32_t serial) {
        player.sender.A2C_response_mutation(Decide(player, serial, true), itemCode, serial);
    }
    void OnCancelMutation(Player& player, std::uint64_t itemCode, std::uint32_t serial) {
        player.sender.A2C_response_cancel_mutation(Decide(player, serial, false), itemCode, serial);
    }
    // Both words cost the same: yes leads to the mutation, no to the usual evolution. Without a
    // waiting entry the answer is kUnknown.
    std::uint32_t Decide(Player& player, std::uint32_t serial, bool mutates) {
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        // Taken out of the map at once, so an entry is good for one answer; if the payment fails,
        // the player has to ask for the evolution again.
        const auto mutation = mutations_.extract({player.id, serial});
        if (!data || !mutation)
            return kUnknown;
        const auto& [code, costs] = mutation.mapped();
        if (!player.belongings.TakeAll(costs))
            return kTooLittle;
        // Done before Become, so that SetExperience there sees the new count.
        if (mutates)
            character->level.limitbreakcount = 0;
        Become(*character, mutates ? code : data->evolution->characterCode);
        return 0;
    }

    void OnLimitBreak(Player& player, std::uint32_t serial, std::uint32_t campaign, std::uint32_t count) {
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_response_character_limitbreak(result, serial,
                                                            character ? character->level.limitbreakcount : 0);
        };
        if (!data)
            return answer(kUnknown);
        const auto steps = WorldTables().LimitBreakTable.Find(data->limitBreakTableCode);
        StackItems costs;
        // Adds up all steps before anything is paid. Row n holds the price for going from n to n +
        // 1, and the row after it must exist: from 2 with a count of 3, rows 2, 3 and 4 are paid
        // and rows 3, 4 and 5 have to be there.
        for (std::uint32_t i = 0; i < count; ++i) {
            const std::uint32_t step = character->level.limitbreakcount + i;
            if (!steps.Find(step + 1))
                return answer(kUnknown);
            AddCosts(costs, WorldTables2().LimitBreakItemTable, steps.Find(step)->limitBreakItemCode, *data);
        }
        if (!player.belongings.TakeAll(Reduced(player, costs, Growth::CharacterLimitBreak, campaign)))
            return answer(kTooLittle);
        character->level.limitbreakcount += count;
        answer(0);
    }

    // ---- Skills

    // The next level of one that the character has; 0 when it can't be.
    template <class Code, class Table>
    std::uint64_t Raise(Player& player, Character* character, std::vector<Code*> skills, std::uint64_t code,
                        const Table& row, std::uint32_t cost, std::uint32_t campaign) {
        // The skills are pointers into the character, so the write through own changes it in
        // place; Code varies because passive skills have 32-bit codes and the others 64-bit ones.
        // TakeAll stands last in the condition, so nothing is paid for a skill that the character
        // lacks or that has no evolutionCode.
        const auto data = DataOf(character);
        const auto own = std::find_if(skills.begin(), skills.end(), [=](const Code* skill) { return *skill == code; });
        if (!data || own == skills.end() || !row || !row->evolutionCode ||
            !player.belongings.TakeAll(EvolutionCosts(player, cost, *data, Growth::Skill, campaign)))
            return 0;
        **own = static_cast<Code>(row->evolutionCode);
        return row->evolutionCode;
    }
    void OnSkill(Player& player, std::uint32_t serial, std::uint64_t code, std::uint32_t cost, std::uint32_t campaign) {
        auto* character = player.belongings.FindCharacter(serial);
        std::vector<std::uint64_t*> skills;
        if (character) {
            skills.push_back(&character->defaultskill);
            for (auto& skill : character->activeskill)
                skills.push_back(&skill);
        }
        const auto raised = Raise(player, character, skills, code, WorldTables().SkillTable.Find(code), cost, campaign);
        // Raise returns 0 for a failure, and the answer then repeats the old code.
        player.sender.A2C_response_character_skilllevel_up(raised ? 0 : kTooLittle, serial, code,
                                                           raised ? raised : code);
    }
    void OnPassiveSkill(Player& player, std::uint32_t serial, std::uint32_t code, std::uint32_t cost,
                        std::uint32_t campaign) {
        auto* character = player.belongings.FindCharacter(serial);
        std::vector<std::uint32_t*> skills;
        if (character)
            for (auto& skill : character->passiveskill)
                skills.push_back(&skill);
        const auto rows = WorldTables().PassiveSkillTable.Find(code);
        // The table gives a list of rows for a code, and the first one stands for it. Ptr lets
        // Raise test it like a row of SkillTable.
        const auto row = rows.empty() ? nullptr : Ptr<const NorwendData::PassiveSkillData>(&rows[0]);
        const auto raised = static_cast<std::uint32_t>(Raise(player, character, skills, code, row, cost, campaign));
        player.sender.A2C_response_character_passiveskilllevel_up(raised ? 0 : kTooLittle, serial, code,
                                                                  raised ? raised : code);
    }

    // ---- Growth spheres: each raises some values to what it says

    void OnSphere(Player& player, std::uint64_t serial, std::uint64_t item) {
        auto* character = player.belongings.FindCharacter(static_cast<std::uint32_t>(serial));
        const auto row = WorldTables().StackedItemTable.Find(item);
        const bool isSphere = row && row->effectType == enum_stackeditem_effect_type::zuze_revova;
        // The effectParam of such an item is the key of its row of effects, not an amount.
        const auto sphere =
            isSphere ? WorldTables2().ZuzeRevovaEffectTable.Find(static_cast<std::uint32_t>(row->effectParam))
                     : nullptr;
        // Take comes last, so a sphere is used up only if there is a character to use it on. Grow
        // relies on this check, as it reads the character's row without testing it.
        if (!DataOf(character) || !sphere || !player.belongings.Take(item))
            return player.sender.A2C_response_use_zuzerevova(sphere ? kTooLittle : kUnknown, serial, item, {});
        for (const auto& [target, value] : sphere->effectDict)
            Grow(*character, target, value);
        player.sender.A2C_response_use_zuzerevova(0, serial, item, *character);
    }
    void Grow(Character& character, std::uint32_t target, std::uint32_t value) {
        using Target = enum_zuzerevova_effect_target;
        // Looked up anew for each effect, because a rarity effect may have changed the character's
        // kind just before.
        const auto data = DataOf(&character);
        auto& equipment = character.equipment;
        switch (target) {
            case Target::rarity:
                // Goes straight to the wanted rarity without the steps between: 5 turns a 3 into a
                // 5. A value that isn't higher does nothing, so a sphere can't set anybody back.
                for (const auto& row : WorldTables().CharacterTable)
                    if (row.value->baseCharacterCode == data->baseCharacterCode &&
                        row.value->rarity == static_cast<std::int32_t>(value) && value > Unsigned(data->rarity))
                        Become(character, row.key);
                break;
            case Target::level_max:
                // Takes the higher one, so a sphere never undoes limit breaks; the equipment below
                // follows the same rule.
                character.level.limitbreakcount = std::max(character.level.limitbreakcount, value);
                break;
            case Target::level:
                // The level is turned into the total experience it needs. A character with 12000
                // keeps it if the level asks for 9000; a level that the table lacks does nothing.
                if (const auto level = WorldTables().CharacterExpTable.Find(data->expCode).Find(value))
                    SetExperience(character, *data, std::max(character.level.expericence, level->totalExp));
                break;
            case Target::limitbreak_main:
            case Target::limitbreak_sub:
                // The distance from the first target is the slot, so the two targets have to
                // follow each other in value. An empty slot has itemcode 0 and is left alone.
                if (auto& piece = equipment.at(target - Target::limitbreak_main); piece.itemcode)
                    piece.limitbreakcount = std::max(piece.limitbreakcount, value);
                break;
            case Target::auxequipment_main:
            case Target::auxequipment_sub:
                if (auto& piece = equipment.at(target - Target::auxequipment_main); piece.itemcode)
                    piece.aux_equipment.resize(std::max<std::size_t>(piece.aux_equipment.size(), value));
                break;
            case Target::skilllevel_normal:
                return Learn(character.defaultskill, value);
            case Target::skilllevel_active:
                if (!character.activeskill.empty())
                    Learn(character.activeskill.front(), value);
                break;
            default:
                // A target below skilllevel_passive_1 wraps round to a huge slot and fails the
                // size test, as does the slot of a passive skill that the character lacks, so
                // neither does anything.
                if (const std::size_t slot = target - Target::skilllevel_passive_1;
                    slot < character.passiveskill.size())
                    LearnPassive(character.passiveskill[slot], value);
        }
    }
    // A plain cast would turn -1 into 4294967295; here it becomes 0.
    static std::uint32_t Unsigned(std::int32_t value) { return static_cast<std::uint32_t>(std::max(value, 0)); }
    static void Learn(std::uint64_t& code, std::uint32_t level) {
        const auto& skills = WorldTables().SkillTable;
        // Follows evolutionCode without a price: from level 2 with 5 wanted it takes three steps
        // if each adds one level. It stops early when the next code has no row, and a skill that
        // is already high enough stays.
        for (auto row = skills.Find(code); row && Unsigned(row->level) < level && skills.Find(row->evolutionCode);
             row = skills.Find(code))
            code = row->evolutionCode;
    }
    static void LearnPassive(std::uint32_t& code, std::uint32_t level) {
        const auto& skills = WorldTables().PassiveSkillTable;
        // Like Learn, but a code finds a list here, empty if unknown, and its first row counts.
        for (auto rows = skills.Find(code);
             !rows.empty() && rows[0].skillLevel < level && !skills.Find(rows[0].evolutionCode).empty();
             rows = skills.Find(code))
            code = rows[0].evolutionCode;
    }

    // ---- New values, which the player may leave

    void OnDraw(Player& player, std::uint64_t item, std::uint32_t serial) {
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        if (!data || !player.belongings.Take(item))
            return player.sender.A2C_response_iv_lottery(kTooLittle, item, serial, 0, {});
        // Only remembered: the character keeps its values until OnKeepDrawn, and another draw
        // replaces this one. The raw values go out together with the steps, and are multiplied
        // when they are kept.
        const auto& drawn = drawn_[{player.id, serial}] = Draw();
        player.sender.A2C_response_iv_lottery(0, item, serial, StepsOf(*data), drawn);
    }
    void OnKeepDrawn(Player& player, std::uint32_t serial) {
        auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(character);
        // Taken out of the map, so a draw can be kept only once.
        const auto drawn = drawn_.extract({player.id, serial});
        if (!data || !drawn)
            return player.sender.A2C_response_iv_fix(kUnknown, serial, {});
        character->individualvalue = Times(drawn.mapped(), StepsOf(*data));
        player.sender.A2C_response_iv_fix(0, serial, character->individualvalue);
    }

    // ---- What they look like

    void OnCostume(Player& player, std::uint32_t serial, std::uint64_t costume) {
        auto* character = player.belongings.FindCharacter(serial);
        if (character)
            character->avatar.at(enum_avatar_index::uniform) = costume;
        player.sender.A2C_response_costume_equip(character ? 0 : kUnknown, serial, costume);
        players.OnFigure.Raise(player, serial);
    }
    void OnAvatar(Player& player, std::uint32_t serial, const std::vector<std::uint64_t>& avatar) {
        auto* character = player.belongings.FindCharacter(serial);
        // OnCostume reaches into the avatar by index, so a list of another length must not get in.
        const bool isWhole = avatar.size() == enum_avatar_index::end;
        if (character && isWhole)
            character->avatar = avatar;
        player.sender.A2C_response_update_avatar(character && isWhole ? 0 : kUnknown, serial, avatar);
        players.OnFigure.Raise(player, serial);
    }
    void OnName(Player& player, std::uint32_t serial, const std::string& name) {
        auto* character = player.belongings.FindCharacter(serial);
        // The first character stands for the player, so its name goes through Rename; the others
        // have only their own.
        if (character && character == &player.belongings.inventory.character.characters.front())
            player.Rename(name);
        else if (character)
            character->name = name;
        player.sender.A2C_response_change_character_name(character ? 0 : kUnknown, serial, name);
        if (player.name == name)
            players.OnRename.Raise(player);
    }

    // ---- Who stays and who goes

    // The answer redraws the player's button, so the change comes first.
    void OnFavorite(Player& player, std::uint32_t serial, std::uint32_t mode) {
        auto* character = player.belongings.FindCharacter(serial);
        constexpr std::uint32_t kFavorite = 1u << enum_character_status_flag::favorite;
        // Any mode but 0 sets the bit, and 0 clears it; the other flags stay as they are.
        if (character)
            character->statusflag = mode ? character->statusflag | kFavorite : character->statusflag & ~kFavorite;
        player.TellChanges();
        player.sender.A2C_response_change_character_favorite(character ? 0 : kUnknown, serial, mode);
    }
    void OnDischarge(Player& player, const std::vector<std::uint32_t>& serials) {
        // One character that is unknown or may not go refuses the whole list, before anybody is
        // removed.
        const bool isAllowed = std::all_of(serials.begin(), serials.end(), [&](std::uint32_t serial) {
            const auto data = DataOf(player.belongings.FindCharacter(serial));
            return data && data->discharge;
        });
        for (const std::uint32_t serial : serials)
            if (isAllowed)
                player.belongings.Remove(player.belongings.FindCharacter(serial)->code, serial);
        player.sender.A2C_response_discharge(isAllowed ? 0 : kUnknown, serials);
    }

    void OnLikedHeroes(Player& player) { player.sender.A2C_response_get_herotap_favorite(player.aboard.favourites); }
    void OnLikeHeroes(Player& player, const std::vector<std::uint32_t>& baseCodes) {
        player.aboard.favourites = baseCodes;
        player.sender.A2C_response_herotap_regist_favorite(0);
    }

    // ---- Stamina

    void OnStamina(Player& player, std::uint64_t item, const std::vector<std::uint32_t>& serials) {
        const bool areKnown = std::all_of(serials.begin(), serials.end(), [&](std::uint32_t serial) {
            return player.belongings.FindCharacter(serial) != nullptr;
        });
        std::vector<Stamina*> tired;  // nobody eats for nothing
        // Rested ones are left out of the price: with three serials, one of them at its maximum,
        // only two are paid for.
        for (const std::uint32_t serial : serials)
            if (auto* one = player.belongings.FindCharacter(serial);
                one && StaminaNow(one->stamina) < one->stamina.maxstamina)
                tired.push_back(&one->stamina);
        const bool isStone = Norwend::Zoz::DataUtility::ToCodeToken(item) == enum_item_code_token::stone;
        const auto price =
            isStone ? static_cast<std::uint32_t>(WorldSetting("DIRECTBUY_SHOPCODE_CHARACTER_STAMINA_RECOVERY", 1)) : 1;
        const auto count = price * static_cast<std::uint32_t>(tired.size());
        // If nobody is tired, count is 0, nothing is taken, and the answer is a success.
        if (!areKnown || (count && !player.belongings.Take(item, count)))
            return player.sender.A2C_response_useitem_recovery_stamina(areKnown ? kTooLittle : kUnknown, item, serials);
        for (Stamina* stamina : tired) {
            RestoreStamina(*stamina, stamina->maxstamina);
            ++stamina->stamina_recoverycount;
        }
        player.sender.A2C_response_useitem_recovery_stamina(0, item, serials);
    }
    // One character, and as many items as the player likes; they count as one recovery.
    void OnUseItem(Player& player, std::uint64_t item, std::uint32_t count, std::uint32_t serial) {
        const auto row = WorldTables().StackedItemTable.Find(item);
        if (!row || row->effectType != enum_stackeditem_effect_type::stamina_recovery)
            return;  // other things have a topic of their own
        auto* character = player.belongings.FindCharacter(serial);
        if (!character || !player.belongings.Take(item, count))
            return player.sender.A2C_response_use_stackeditem(character ? kTooLittle : kUnknown, item, count, serial);
        auto& stamina = character->stamina;
        // Widened before it is multiplied, so a large count can't overflow 32 bits. With 20 now, 3
        // items of 60 make 200.
        SetStamina(stamina, StaminaNow(stamina) + std::uint64_t{row->effectParam} * count);  // nothing is lost
        ++stamina.stamina_recoverycount;
        player.sender.A2C_response_use_stackeditem(0, item, count, serial);
    }
    void Tire(Player& player, std::uint32_t percent) {
        // Multiplies before it divides, as percent / 100 alone would be 0 for anything below 100.
        // With a maximum of 240, 25 percent leaves 60; more than 100 counts as 100.
        for (auto& character : player.belongings.inventory.character.characters)
            SetStamina(character.stamina, character.stamina.maxstamina * std::min(percent, 100u) / 100);
    }

    // An offer as OnEvolution made it: the kind to turn into and the price, already reduced.
    struct Mutation {
        std::uint64_t code;
        StackItems costs;
    };
    using Whose = std::pair<std::uint32_t, std::uint32_t>;  // account and serial
    std::map<Whose, Mutation> mutations_;                   // that wait for the player's word, and are paid then
    // Draws for a single step that wait for OnKeepDrawn, at most one for each character.
    std::map<Whose, individual_value_struct> drawn_;
    std::minstd_rand random_{static_cast<std::uint32_t>(Now())};  // others with each start
};
TOPIC(Characters);

}  // namespace LocalWorld
