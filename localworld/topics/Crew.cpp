#include <algorithm>

#include "engine/Contains.h"
#include "localworld/Costs.h"
#include "localworld/Topic.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;
using Token = enum_item_code_token;

// Heroes and beasts aboard the wagon: once a day each of them has something for the player.
class Crew : public Topic {
public:
    explicit Crew(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_acquired_dramabonus_characters, &Crew::OnGivers);
        On(&DispatcherServer::C2A_request_get_herotap_available, &Crew::OnHeroes);
        On(&DispatcherServer::C2A_end_norwend_facility_talk, &Crew::OnTalk);
        On(&DispatcherServer::C2A_request_monster_favorability, &Crew::OnBeasts);
        On(&DispatcherServer::C2A_request_monster_favorability_up, &Crew::OnStroke);
        On(&DispatcherServer::C2A_request_beastfloor_get_monster_present, &Crew::OnPresent);
    }

private:
    static constexpr std::uint32_t kAnima = 5;  // of a talk or a present

    static bool IsBeast(std::uint64_t baseCode) {
        constexpr std::uint64_t kBeasts = 610'000'000;
        return baseCode >= kBeasts;
    }
    static std::uint64_t KindOf(const characterinformation_struct& character) {
        const auto row = WorldTables().CharacterTable.Find(character.code);
        return row ? row->baseCharacterCode : 0;
    }
    static bool IsFavourite(const Player& player, std::uint64_t baseCode) {
        const auto& all = player.aboard.favourites;
        return Contains(all, baseCode);
    }
    static bool HasGiven(Player& player, std::uint64_t baseCode) {
        const auto& givers = player.Today();
        return Contains(givers, baseCode);
    }
    // With this one; 0 when he has given already, or enough others of his kind have.
    template <class Match>
    static std::uint32_t Count(Player& player, std::uint64_t baseCode, std::uint64_t limit, Match isLikeHim) {
        auto& givers = player.Today();
        const auto count = std::count_if(givers.begin(), givers.end(), isLikeHim);
        if (HasGiven(player, baseCode) || count >= static_cast<std::ptrdiff_t>(limit))
            return 0;
        givers.push_back(baseCode);
        return static_cast<std::uint32_t>(count + 1);
    }
    static std::uint64_t GiveAnima(Player& player, std::uint64_t baseCode) {
        const std::uint64_t anima = DataUtility::TokenToCode(Token::anima) + baseCode;
        player.belongings.Give(anima, kAnima);
        return anima;
    }

    void OnGivers(Player& player) { player.sender.A2C_response_acquired_dramabonus_characters(player.Today()); }

    // ---- Heroes

    void OnHeroes(Player& player) {
        std::vector<std::uint32_t> favourites, others;
        for (const auto& hero : player.belongings.inventory.character.characters)
            if (const std::uint64_t kind = KindOf(hero); kind && !IsBeast(kind) && !HasGiven(player, kind))
                (IsFavourite(player, kind) ? favourites : others).push_back(static_cast<std::uint32_t>(kind));
        player.sender.A2C_response_get_herotap_available(favourites, others);
    }
    void OnTalk(Player& player, std::uint64_t baseCode) {
        const auto& owned = player.belongings.inventory.character.characters;
        if (IsBeast(baseCode) ||
            std::none_of(owned.begin(), owned.end(), [=](const auto& one) { return KindOf(one) == baseCode; }))
            return;
        const bool isFavourite = IsFavourite(player, baseCode);
        const std::uint64_t limit = WorldSetting(isFavourite ? "NORWEND_FACILITY_HERO_FAVORITE_ANIMA_COUNT"
                                                             : "NORWEND_FACILITY_NPC_ANIMA_COUNT");
        const std::uint32_t count = Count(player, baseCode, limit, [&](std::uint64_t other) {
            return !IsBeast(other) && IsFavourite(player, other) == isFavourite;
        });
        if (!count)
            return;
        GiveAnima(player, baseCode);
        player.sender.A2C_push_get_norwend_talk_anima(baseCode, kAnima, count);
    }

    // ---- Beasts

    void OnBeasts(Player& player) {
        std::vector<monster_favorability_struct> beasts;
        for (const auto& [kind, liking] : player.aboard.liking)
            beasts.push_back(liking);
        player.sender.A2C_response_monster_favorability(beasts);
    }
    void OnStroke(Player& player, std::uint32_t serial) {
        const auto* beast = player.belongings.FindCharacter(serial);
        const std::uint64_t kind = beast ? KindOf(*beast) : 0;
        if (!IsBeast(kind))
            return;
        auto& liking = player.aboard.liking[kind];
        liking.basecode = kind;
        liking.favorability += WorldTables().PartialData->BeastFloorFavorabilityTable.Contains(liking.favorability + 1);
        liking.lasttaped_at = Now();
        player.sender.A2C_response_monster_favorability_up(liking);
    }
    void OnPresent(Player& player, std::uint32_t serial) {
        const auto* beast = player.belongings.FindCharacter(serial);
        const std::uint64_t kind = beast ? KindOf(*beast) : 0;
        const std::uint32_t count =
            IsBeast(kind) ? Count(player, kind, WorldSetting("NORWEND_FACILITY_NPC_BEAST_COUNT"), IsBeast) : 0;
        if (!count)
            return player.sender.A2C_response_beastfloor_get_monster_present(enum_result_state::error_already_get,
                                                                             serial, 0, {});
        player.aboard.liking[kind].basecode = kind;
        player.aboard.liking[kind].lastgeted_at = Now();
        player.sender.A2C_response_beastfloor_get_monster_present(0, serial, count,
                                                                  {{GiveAnima(player, kind), kAnima}});
    }
};
TOPIC(Crew);

}  // namespace LocalWorld
