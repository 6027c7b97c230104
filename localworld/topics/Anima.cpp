#include <algorithm>
#include <array>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Costs.h"
#include "localworld/Facilities.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhancePremiseData.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConvertAnimaData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendFacilityData.h"
#include "protocol/anima_enhance_result_struct.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;

// Aboard, anima become those of somebody else, and open the checkpoints of heroes.
class AnimaTopic : public Topic {
public:
    explicit AnimaTopic(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_anima_converter_candidate_list, &AnimaTopic::OnRates);
        On(&DispatcherServer::C2A_renew_anima_converter_candidate_list, &AnimaTopic::OnNewRates);
        On(&DispatcherServer::C2A_request_anima_converter_start, &AnimaTopic::OnStart);
        On(&DispatcherServer::C2A_request_anima_converter_detail, &AnimaTopic::OnDetail);
        On(&DispatcherServer::C2A_request_anima_converter_take, &AnimaTopic::OnTake);
        On(&DispatcherServer::C2A_request_anima_enhance_open_checkpoint, &AnimaTopic::OnOpen);
        On(&DispatcherServer::C2A_request_anima_enhance_change_effect, &AnimaTopic::OnExchange);
    }

private:
    // ---- The converter

    enum Note : std::uint64_t { kRenewals = 1, kWhose, kCount, kStart, kEnd };
    static std::int64_t& NoteOf(Player& player, Note note) {
        return player.belongings.flags[OwnFlags::kAnimaConverter][note];
    }
    static Ptr<const Facilities::Row> ConverterOf(Player& player, std::uint32_t serial) {
        const auto row =
            Facilities::Find(player.belongings, serial) ? Facilities::RowOf(player.belongings, serial) : nullptr;
        return row && row->effectType == enum_norwendfacility_effect_type::anima_converter ? row : nullptr;
    }

    // Each hour has other ones, and so has each renewal.
    static constexpr std::uint64_t kHour = 60 * 60;
    static std::vector<std::uint32_t> RatesOf(Player& player) {
        constexpr std::size_t kOffered = 4;
        std::vector<std::uint32_t> rates;
        for (const auto& [id, rate] : WorldTables().PartialData->ConvertAnimaTable)
            rates.push_back(id);
        const auto first = (NowInSeconds() / kHour + static_cast<std::uint64_t>(NoteOf(player, kRenewals))) %
                           std::max<std::size_t>(rates.size(), 1);
        std::rotate(rates.begin(), rates.begin() + static_cast<std::ptrdiff_t>(first), rates.end());
        rates.resize(std::min(rates.size(), kOffered));
        return rates;
    }
    void OnRates(Player& player, std::uint32_t facility) {
        const bool isThere = static_cast<bool>(ConverterOf(player, facility));
        player.sender.A2C_response_anima_converter_candidate_list(
            isThere ? 0 : enum_result_state::error_animaconverter_nofacility, facility,
            (NowInSeconds() / kHour + 1) * kHour, isThere ? RatesOf(player) : std::vector<std::uint32_t>());
    }
    void OnNewRates(Player& player, std::uint32_t facility) {
        constexpr std::uint32_t kPrice = 10;
        if (!player.belongings.Take(DataUtility::TokenToCode(enum_item_code_token::stone), kPrice))
            return player.sender.A2C_response_anima_converter_candidate_list(enum_result_state::error_less_cost,
                                                                             facility, 0, {});
        ++NoteOf(player, kRenewals);
        OnRates(player, facility);
    }

    static bool HasRarity(std::uint64_t anima, std::uint32_t rarity) {
        if (DataUtility::ToCodeToken(anima) != enum_item_code_token::anima)
            return false;
        Ptr<const NorwendData::CharacterData> first;
        for (const auto& [code, row] : WorldTables().CharacterTable)
            if (row->baseCharacterCode == DataUtility::CutToken(anima) && (!first || row->rarity < first->rarity))
                first = row;
        return first && first->rarity == static_cast<std::int32_t>(rarity);
    }
    void OnStart(Player& player, std::uint32_t facility, std::uint32_t candidate, std::uint64_t source,
                 std::uint64_t destination) {
        const auto converter = ConverterOf(player, facility);
        const auto rate = WorldTables().PartialData->ConvertAnimaTable.Find(candidate);
        const auto rates = RatesOf(player);
        const bool isOffered =
            rate && converter && converter->effectValue >= rate->facilityLevel && Contains(rates, candidate);
        const std::uint32_t result = !converter               ? enum_result_state::error_animaconverter_nofacility
                                     : NoteOf(player, kWhose) ? enum_result_state::error_animaconverter_status
                                     : !isOffered             ? enum_result_state::error_animaconverter_converttype
                                     : source == destination || !HasRarity(source, rate->beforeRarity) ||
                                             !HasRarity(destination, rate->afterRarity)
                                         ? enum_result_state::error_animaconverter_animacode
                                     : !player.belongings.Take(source, rate->beforeCount)
                                         ? enum_result_state::error_less_item
                                         : 0;
        if (!result) {
            NoteOf(player, kWhose) = static_cast<std::int64_t>(destination);
            NoteOf(player, kCount) = rate->afterCount;
            NoteOf(player, kStart) = static_cast<std::int64_t>(NowInSeconds());
            NoteOf(player, kEnd) = NoteOf(player, kStart) + converter->effectTime;
        }
        player.sender.A2C_response_anima_converter_start(result, facility, candidate, source, destination,
                                                         static_cast<std::uint64_t>(NoteOf(player, kStart)),
                                                         static_cast<std::uint64_t>(NoteOf(player, kEnd)));
    }
    void OnDetail(Player& player, std::uint32_t facility) {
        const auto note = [&](Note which) { return static_cast<std::uint64_t>(NoteOf(player, which)); };
        player.sender.A2C_response_anima_converter_detail(0, facility, note(kStart), note(kEnd), note(kWhose),
                                                          note(kCount));
    }
    void OnTake(Player& player, std::uint32_t facility) {
        auto& whose = NoteOf(player, kWhose);
        if (!whose || static_cast<std::int64_t>(NowInSeconds()) < NoteOf(player, kEnd))
            return player.sender.A2C_response_anima_converter_take(enum_result_state::error_animaconverter_noend,
                                                                   facility, {});
        const stack_item_struct anima{static_cast<std::uint64_t>(std::exchange(whose, 0)),
                                      static_cast<std::uint32_t>(NoteOf(player, kCount))};
        player.belongings.Give(anima.itemcode, anima.count);
        player.TellChanges();  // the client works out from it how many there were
        player.sender.A2C_response_anima_converter_take(0, facility, anima);
    }

    // ---- The board

    using Checkpoint = NorwendData::AnimaEnhanceData;
    struct Place {
        characterinformation_struct* hero = nullptr;
        Ptr<const NorwendData::CharacterData> data;
        NorwendData::Map<std::uint32_t, Ptr<const Checkpoint>> board;
    };
    static Place PlaceOf(Player& player, std::uint32_t serial) {
        auto* hero = player.belongings.FindCharacter(serial);
        const auto data = hero ? WorldTables().CharacterTable.Find(hero->code) : nullptr;
        if (!data)
            return {};
        return {hero, data, WorldTables().PartialData->AnimaEnhanceTable.Find(data->animaEnhanceCode)};
    }
    // Only so many checkpoints of a board may have the same skill.
    static bool IsFree(const characterinformation_struct& hero, const Checkpoint& checkpoint, std::uint32_t skill) {
        const auto& open = hero.anima_enhance_checkpoints;
        const auto count =
            std::count_if(open.begin(), open.end(), [=](const auto& one) { return one.passive_skill_code == skill; });
        for (const auto& row : WorldTables().PartialData->AnimaEnhanceSkillGroupTable.Find(checkpoint.skillGroupId))
            if (row.passiveSkillCode == skill)
                return count < std::int64_t{row.selectableMaxCount};
        return false;
    }
    static bool MeetsPremises(Player& player, const Place& place, std::uint32_t code) {
        const auto* installed =
            Facilities::FindKind(player.belongings, enum_norwendfacility_effect_type::anima_enhance_character);
        const auto facility = installed ? Facilities::RowOf(player.belongings, installed->serial) : nullptr;
        // By type.
        const std::array values{static_cast<std::int64_t>(place.hero->anima_enhance_checkpoints.size()),
                                std::int64_t{place.data->rarity}, std::int64_t{place.hero->level.limitbreakcount},
                                std::int64_t{place.hero->level.level}, facility ? std::int64_t{facility->level} : 0};
        const auto premises = WorldTables().PartialData->AnimaEnhancePremiseTable.Find(code);
        return facility && std::all_of(premises.begin(), premises.end(), [&](const auto& premise) {
                   return premise.premiseType >= values.size() ||
                          values[premise.premiseType] >= std::int64_t{premise.requireValue};
               });
    }

    // The request doesn't name the checkpoint: it is always the next one.
    void OnOpen(Player& player, std::uint32_t serial, std::uint32_t skill) {
        const Place place = PlaceOf(player, serial);
        const auto next = place.hero ? static_cast<std::uint32_t>(place.hero->anima_enhance_checkpoints.size()) + 1 : 0;
        const auto checkpoint = place.board.Find(next);
        const auto pay = [&] {
            return player.belongings.TakeAll(
                {{DataUtility::TokenToCode(enum_item_code_token::anima) + place.data->baseCharacterCode,
                  checkpoint->requireAnimaCost},
                 GoldOf(checkpoint->requireGoldCost)});
        };
        const std::uint32_t result = !checkpoint || !IsFree(*place.hero, *checkpoint, skill)
                                         ? enum_result_state::error_invalid
                                     : !MeetsPremises(player, place, checkpoint->premiseCode)
                                         ? enum_result_state::error_animaenhance_not_enough_premise
                                     : !pay() ? enum_result_state::error_animaenhance_not_enough_cost
                                              : 0;
        if (result)
            return player.sender.A2C_response_anima_enhance_open_checkpoint({result, {}});
        place.hero->anima_enhance_checkpoints.push_back({next, skill});
        player.sender.A2C_response_anima_enhance_open_checkpoint({0, *place.hero});
    }
    void OnExchange(Player& player, std::uint32_t serial, std::uint32_t code, std::uint32_t skill) {
        constexpr std::uint64_t kThread = 4'000'009'001;
        const Place place = PlaceOf(player, serial);
        const auto checkpoint = place.board.Find(code);
        const bool isOpen = place.hero && code && code <= place.hero->anima_enhance_checkpoints.size();
        if (!checkpoint || !isOpen || !IsFree(*place.hero, *checkpoint, skill) || !player.belongings.Take(kThread))
            return player.sender.A2C_response_anima_enhance_change_effect({enum_result_state::error_invalid, {}});
        place.hero->anima_enhance_checkpoints[code - 1].passive_skill_code = skill;
        player.sender.A2C_response_anima_enhance_change_effect({0, *place.hero});
    }
};
TOPIC(AnimaTopic);

}  // namespace LocalWorld
