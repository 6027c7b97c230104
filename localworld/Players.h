#pragma once
#include <chrono>
#include <map>
#include <optional>
#include <set>

#include "Accounts.h"
#include "CardDecks.h"
#include "Clock.h"
#include "Friends.h"
#include "Guilds.h"
#include "Whereabouts.h"
#include "localworld/Peer.h"
#include "protocol/arena_battle_history_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/battlepower_struct.h"
#include "protocol/blockobject_struct.h"
#include "protocol/boost_struct.h"
#include "protocol/chatmessage_icon_struct.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/directory_bitfield_struct.h"
#include "protocol/enigma_character_information_struct.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/eventtrade_exhibit_information_struct.h"
#include "protocol/eventtrade_history_struct.h"
#include "protocol/fishing_fish_record_struct.h"
#include "protocol/monster_favorability_struct.h"
#include "protocol/norwend_exterior_slot_struct.h"
#include "protocol/norwendbattle_achievement_game_detail.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "protocol/quest_order_struct.h"
#include "protocol/raid_history_struct.h"
#include "protocol/subscription_data_struct.h"

namespace Norwend::Zoz {
struct BlockEventData;
}

namespace LocalWorld {

class War;

// What goes on aboard a player's wagon.
struct Aboard {
    std::vector<Norwend::Network::mission_protocol::norwend_exterior_slot_struct> looks;  // of the wagon, to wear again
    std::map<std::uint64_t, Norwend::Network::mission_protocol::monster_favorability_struct> liking;  // of his beasts
    std::vector<std::uint32_t> favourites;  // whom he likes to meet there
    std::uint64_t day = 0;                  // on which the following have given him something
    std::vector<std::uint64_t> givers;
    std::uint64_t nextDraw = 0;  // at the wheel, in Unix ms

    template <class Pack>
    void Keep(Pack& pack) {
        pack(looks, liking, favourites, day, givers, nextDraw);
    }
};

// What a player is in the battles between Norwends.
struct NorwendBattler {
    Norwend::Network::mission_protocol::norwendbattle_userdata_struct userdata;
    std::vector<Norwend::Network::mission_protocol::norwendbattle_equipment_preset_struct> presets;
    std::map<std::uint64_t, std::uint64_t> achieved, rewarded;  // how often, by achievement

    template <class Pack>
    void Keep(Pack& pack) {
        pack(userdata, presets, achieved, rewarded);
    }
};

// What a player has drawn, and whom he wishes for, by lottery.
struct Draws {
    std::map<std::uint64_t, std::uint32_t> draws;
    std::map<std::uint64_t, std::map<std::uint32_t, std::uint64_t>> wishes;  // by place

    template <class Pack>
    void Keep(Pack& pack) {
        pack(draws, wishes);
    }
};

// Whom a player sends into the Enigmas, and how often each of them has fought there.
struct EnigmaTeam {
    std::vector<Norwend::Network::mission_protocol::battleformation_struct> formations;
    std::vector<Norwend::Network::mission_protocol::enigma_character_information_struct> characters;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(formations, characters);
    }
};

// The raids that a player has been in.
struct Hunts {
    std::vector<Norwend::Network::mission_protocol::raid_history_struct> raids;
    std::uint64_t day = 0;  // on which he has joined so many, by their kind
    std::vector<std::uint32_t> joins{0, 0, 0};
    std::vector<std::uint32_t> rewarded;  // bosses of the week
    std::vector<std::uint32_t>& JoinsToday();

    template <class Pack>
    void Keep(Pack& pack) {
        pack(raids, day, joins, rewarded);
    }
};

// What a player has had from places, the portal and the bookshelf, by their codes.
struct Outside {
    std::vector<std::uint32_t> places;
    std::vector<std::uint64_t> portal, bookshelf;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(places, portal, bookshelf);
    }
};

// How far a player has come in a tower.
struct Climb {
    std::uint32_t floor = 1, highest = 0, tries = 0;  // the next one, and the highest that he has cleared
    std::uint64_t score = 0, milliseconds = 0;
    std::vector<float> enemies;               // of the next floor, who are hurt already: percent
    std::map<std::uint32_t, float> fighters;  // who has fought there, with what he has left: percent, by serial

    template <class Pack>
    void Keep(Pack& pack) {
        pack(floor, highest, tries, score, milliseconds, enemies, fighters);
    }
};

// What a player has done in this season of the arena.
struct Attacks {
    std::uint64_t week = 0;                                          // the season
    std::uint32_t attackScore = 0, defenseScore = 0, lastScore = 0;  // the latter until he has been told
    std::uint32_t lastRank = 0;
    std::vector<std::uint32_t> used;  // who has attacked, by serial
    std::vector<Norwend::Network::mission_protocol::battleformation_struct> defense;
    std::vector<Norwend::Network::mission_protocol::arena_battle_history_struct> battles, defences;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(week, attackScore, defenseScore, lastScore, lastRank, used, defense, battles, defences);
    }
};

// How he did in the season before this one.
struct ArenaResult {
    std::uint64_t week = 0;
    std::uint32_t attackScore = 0, defenseScore = 0;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(week, attackScore, defenseScore);
    }
};

// A box that a player draws from until it is empty.
struct LuckyBox {
    std::uint32_t lottery = 0, resets = 0;        // 0: he hasn't begun
    std::map<std::uint32_t, std::uint32_t> left;  // by the code of a line

    template <class Pack>
    void Keep(Pack& pack) {
        pack(lottery, resets, left);
    }
};

// What a smith makes for a player.
struct Forge {
    std::vector<Norwend::Network::mission_protocol::equipment_product_queue_struct> orders;
    std::uint64_t startAt = 0, endAt = 0;  // of all of them

    template <class Pack>
    void Keep(Pack& pack) {
        pack(orders, startAt, endAt);
    }
};

// Which of his beasts a player gives for another one, and those that have changed hands.
struct Stall {
    Norwend::Network::mission_protocol::eventtrade_exhibit_information_struct offer;
    std::uint64_t wanted = 0;  // the last beast that he has looked for
    std::vector<Norwend::Network::mission_protocol::eventtrade_history_struct> deals;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(offer, wanted, deals);
    }
};

// What a player has done against a boss that is fought for points.
struct BossRecord {
    std::uint64_t best = 0, milliseconds = 0;  // the points of his best battle, and its time
    std::uint64_t day = 0;
    std::uint32_t tries = 0, bought = 0;  // on that day
    bool isFelled = false;

    template <class Pack>
    void Keep(Pack& pack) {
        pack(best, milliseconds, day, tries, bought, isFelled);
    }
};

// What a player had reached in a ranking when its day, week or season ended. It is kept until he has what his place is
// worth.
struct Ended {
    static constexpr std::uint32_t kFish = 0;  // the longest one: nobody has to ask for that reward
    std::uint32_t type = kFish;                // else a contents_reward_type
    std::uint32_t code = 0;                    // of the tower, or of the boss's schedule
    std::uint64_t points = 0;                  // of a fish: its size in thousandths

    template <class Pack>
    void Keep(Pack& pack) {
        pack(type, code, points);
    }
};

// What a player has reached: it is kept with his account, and the next start has him as he was.
struct SavedGame {
    Belongings belongings;
    // Who walks for him in the field, as long as he hasn't chosen anybody his first character; and who goes along.
    std::uint32_t walker = 0, companion = 0;                                     // serials
    Spot home;                                                                   // where he begins the next time
    std::vector<Norwend::Network::mission_protocol::quest_order_struct> quests;  // that he has taken
    bool hasBegun = false;                                                       // and was given the first ones
    std::map<std::uint32_t, Norwend::Network::mission_protocol::fishing_fish_record_struct> fish;  // by kind
    CardDecks colosseum;
    struct Seen {
        std::uint64_t squares = 0;  // of its map, a bit each
        bool isRewarded = false;
        template <class Pack>
        void Keep(Pack& pack) {
            pack(squares, isRewarded);
        }
    };
    std::map<std::pair<std::uint32_t, std::uint32_t>, Seen> seen;  // blocks, by area and number
    std::vector<Norwend::Network::mission_protocol::boost_struct> boosts;
    Aboard aboard;
    Draws lotteries;
    NorwendBattler battler;
    Company company;
    std::map<std::uint32_t, std::uint32_t> bought;                         // of what shops have only so many of
    Norwend::Network::mission_protocol::chatmessage_icon_struct chatIcon;  // that he has chosen
    EnigmaTeam enigmaTeam;
    Hunts hunts;
    Outside outside;
    std::uint64_t title = 0;  // that he wears
    std::vector<Norwend::Network::mission_protocol::subscription_data_struct> passes;
    std::map<std::uint32_t, Climb> towers;
    Attacks arena;
    std::map<std::uint32_t, LuckyBox> boxes;
    std::vector<Norwend::Network::mission_protocol::norwendbattle_achievement_game_detail> norwendGames;
    std::uint32_t rewardedRank = 1;  // the highest explorer rank whose rewards he has
    Forge forge;
    Stall stall;
    std::vector<std::uint32_t> favoritePosts;  // warp points, in his order
    std::uint64_t lastHere = 0;                // Unix ms; his team searches from then on
    std::map<std::uint32_t, BossRecord> bosses;
    ArenaResult lastArena;
    std::vector<Norwend::Network::mission_protocol::chatmessagedata_struct> heard;     // the last lines of the chat
    std::vector<Norwend::Network::mission_protocol::directory_bitfield_struct> known;  // what his collection shows
    std::uint64_t day = 0;                                                             // on which he was heard last
    Norwend::Network::mission_protocol::fishing_fish_struct longest;                   // that he has caught this season
    // By season, the first one first; until he has their rewards.
    std::vector<std::pair<std::uint32_t, CardDecks::Standing>> endedDuels;
    std::vector<Ended> ended;  // all others
    std::vector<Norwend::Network::mission_protocol::stack_item_struct>
        upgradePaid;  // back if the work aboard is stopped

    template <class Pack>
    void Keep(Pack& pack) {
        pack(belongings.inventory, belongings.wagon, belongings.teams, walker, companion, home, quests, hasBegun, fish,
             colosseum, seen, boosts, aboard, lotteries, battler, company, bought, chatIcon, enigmaTeam, hunts, outside,
             towers, title, passes, arena, boxes, norwendGames, rewardedRank, forge, stall, favoritePosts, lastHere,
             bosses, lastArena, heard, known, day, longest, endedDuels, ended, upgradePaid);  // new ones come last
    }
};

// What a player's client works out by itself, and reports whenever he comes into the field.
struct Report {
    Norwend::Network::mission_protocol::battlepower_struct power;
    std::map<std::uint32_t, std::uint32_t> characters;  // their powers, by serial
    std::uint32_t norwendPower = 0;
    std::vector<std::uint32_t> norwend;  // its level, health, attacks and defences
    std::uint64_t state = 0;             // whether he is on autopilot, and since when
};

struct FightPlan;

// Somebody who has played since the program began. Topics change what they like of him and answer through `sender`: he
// is told of his belongings after the answer, and whatever is his is stored by itself.
class Player final : public Tracked, public SavedGame, public Norwend::Network::FrameSink {
public:
    Player(std::uint32_t id, Accounts& accounts);

    const std::uint32_t id;  // of his account; 0 for all that never logged in
    std::string name;        // empty until he has chosen one; Rename changes it
    std::string ShownName() const { return name.empty() ? "Wanderer" : name; }
    std::uint32_t species = 0;
    std::vector<std::uint64_t> figure;   // his avatar's parts; none until he has made it
    void ShowFigure();                   // his first character looks so
    void Rename(const std::string& to);  // he and his first character have one name
    void Become(const std::string& who, std::uint32_t ofSpecies, const std::vector<std::uint64_t>& look);
    Norwend::Network::mission_protocol::characterinformation_struct Walker() const;
    Norwend::Network::mission_protocol::characterinformation_struct Companion() const;      // an empty record: nobody
    static std::uint32_t ObjectIdOf(std::uint32_t account) { return 1'000'000 + account; }  // in the field
    std::uint32_t ObjectId() const { return ObjectIdOf(id); }
    std::map<std::uint32_t, SteadyClock::time_point> fought;  // monsters that are away since then
    std::uint32_t area = 101, block = 1;                      // where he is in the field
    std::uint32_t channel = 1;                                // of his area: he sees nobody who is in another one
    std::uint32_t party = 0;                                  // with whom; 0: alone
    std::vector<std::uint32_t> fellows;                       // in it, whom nobody plays: they go where he goes
    std::vector<std::uint32_t> FellowsHere() const;           // none in dungeons, Enigmas and the war area
    std::uint32_t enigma = 0;                                 // that he is in; 0: none
    bool isInWar = false;                                     // in its area
    std::uint32_t aiMode = 0;                                 // whether his people use skills by themselves
    std::uint32_t pilotMode = 0;                              // an enum_autopilot_mode
    std::uint32_t told = 0;                                   // the quest that somebody tells him about now
    bool isToldOnArrival = false;                             // a scene shows itself there, and not the field
    std::uint32_t ledFor = 0;                                 // the one whose way to somebody he has taken last
    bool isLedToDuels = false;                                // by the guard, who needn't stop him there
    std::uint64_t timeAhead = 0;                              // of his day, in milliseconds: a story has told so
    bool isFirstVisit = false;                                // he is new, and hasn't left the game since
    bool isTaught = false;                                    // a lesson runs, or he is asked whether he wants it
    Report report;
    // That he has taken along into the dungeon that he is in; none: he has all of his own there.
    std::optional<Norwend::Network::mission_protocol::battleformation_struct> dungeonTeam;

    // Whatever counts for a day or a season begins anew with the next one, before he is heard on it. Things that note
    // their own day, such as the points against a boss, do so when somebody asks for them.
    void NoteToday();
    std::vector<std::uint64_t>& Today();                // who has given him something aboard; begins anew each day
    std::uint32_t& CardStaminaOf(std::uint32_t match);  // likewise, by an enum_colosseum_type

    void SetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value);  // his client hears of it
    void Boost(std::uint64_t itemCode, std::uint32_t count = 1);                    // one that runs lasts longer

    // To his client; to nobody while there is none.
    Norwend::Network::mission_protocol::SenderServer sender{*this};
    bool IsConnected() const { return peer_ && peer_->IsConnected(); }
    void ConnectThrough(Peer& peer) { peer_ = peer; }
    bool isInField = true;    // else he is on another server, at cards or with his Norwend
    bool isFighting = false;  // or watches: he asks for his place in the field once he is back
    void Send(std::span<const std::uint8_t> frame) override;  // a message that is written already

    void Store();  // what has changed since the last time; comes by itself

    // Comes by itself, after each answer. Sooner where the client wants to hear of it before the answer.
    void TellChanges();
    bool ownsOtherThings = false;  // than when the topics last heard of it

private:
    void EndBosses();
    Accounts::Profile ProfileNow() const { return {name, species, figure, belongings.flags}; }
    void Load(const std::string& game);

    Accounts& accounts_;
    Ref<Peer> peer_;
    Accounts::Profile stored_;
    std::string kept_;
    Norwend::Network::mission_protocol::inventory_struct told_;
};

// What a player gets from one server and shows to the next.
class Tickets {
public:
    std::string Issue(std::uint32_t player);
    std::uint32_t Find(const std::string& token) const;  // 0 for an unknown one

private:
    std::map<std::string, std::uint32_t> tickets_;
};

class Players {
public:
    explicit Players(Accounts& accounts);
    ~Players();
    Player& Find(std::uint32_t id);          // made when somebody asks for him
    std::vector<Player*> All();              // who have ever played here
    std::vector<Player*> Connected() const;  // those who are in the game now, in the order of their accounts
    std::vector<Player*> InField() const;    // of those, who are neither at cards nor with their Norwends
    std::vector<Player*> InBlock(std::uint32_t area, std::uint32_t block) const;  // of those: whatever happens there
    std::vector<Player*> Around(const Player& player) const;  // who sees what he does, and he himself
    bool IsPlaying(std::uint32_t account) const;
    void TellChanges();  // all of them
    void Store();
    bool IsTravelling(std::uint32_t resident) const;  // with a player
    // As clients are told, also of those whom nobody plays.
    std::string NameOf(std::uint32_t account);
    Norwend::Network::mission_protocol::leader_character_struct LeaderOf(std::uint32_t account);

    Accounts& accounts;
    Tickets tickets;
    Guilds guilds{*this};
    Whereabouts whereabouts{*this};
    const std::unique_ptr<War> war;  // between the species
    void LeadToField(Player& player);
    int areaPort = 0, battlePort = 0, norwendPort = 0;  // where topics lead a player to
    std::uint32_t menuMode = 2;  // an enum_menumode: which game menu everybody has, once he has seen his wagon
    std::uint32_t MenuModeOf(const Player& player) const;
    std::uint64_t calendarBegan = 0;  // the game's, in milliseconds of ours; 0: nobody has come yet
    std::uint64_t CalendarOf(const Player& player) const { return calendarBegan - player.timeAhead; }
    bool teachesNewcomers = false;  // else they know everything
    bool newcomersArePoor = false;  // else they own some of everything
    Player* asking = nullptr;       // whose message is being handled
    // The monster that somebody fights whom nobody plays.
    struct Fray {
        std::uint32_t area = 0, block = 0, monster = 0;
        bool operator==(const Fray&) const = default;
    };
    std::optional<Fray> fray;
    std::set<std::uint32_t> enigmaResults;  // who hasn't seen yet how the season of Enigmas has ended
    bool haveThingsExpired = false;         // whoever asks for lotteries next has old ones converted first
    // One topic sends a player to an area of its own, or, with 0, back to where he was. The field does it, for those
    // who fight once they are back.
    Event<Player&, std::uint32_t> OnLead;
    Event<Player&, std::uint32_t> OnChannel;  // he goes to that one of his area
    // The same without a way back, to a place in this block of an area; 0: where everybody arrives.
    Event<Player&, std::uint32_t, std::uint32_t, std::uint64_t> OnTravel;
    Event<Player&, std::uint32_t> OnAreaLeft;  // he has travelled from that one
    // He has stepped on this place of his block; if it leads elsewhere, he goes there afterwards.
    Event<Player&, const Norwend::Zoz::BlockEventData&> OnPlace;
    Event<Player&> OnEnterArea;  // his client is about to build it, of whatever kind it is
    // He comes into an Enigma: who is still there, and how it stands.
    Event<Player&, Norwend::Network::mission_protocol::area_data_struct&,
          Norwend::Network::mission_protocol::enigma_area_initialize_struct&>
        OnEnterEnigma;
    // The same for the war area.
    Event<Player&, Norwend::Network::mission_protocol::area_data_struct&,
          Norwend::Network::mission_protocol::war_area_initialize_struct&>
        OnEnterWar;
    // Somebody has done what a quest may ask for: of which quest_clear_type, with what or whom, and how often.
    Event<Player&, std::uint32_t, std::uint64_t, std::uint32_t> OnDeed;
    Event<Player&, std::uint32_t> OnQuestGiven;  // by something that he has used
    Event<Player&, std::uint32_t> OnQuestEnded;
    Event<Player&, std::uint64_t, std::uint32_t> OnStory;  // he is told this one, and which quest it ends (0: none)
    // The boss of a raid and its parts, who stand in the field until it ends.
    std::vector<Norwend::Network::mission_protocol::blockobject_struct> raidBoss;
    Event<Player&, const FightPlan&> OnFight;  // and into a battle (Fight.h)
    // The same into one that somebody else has begun.
    Event<Player&, std::uint32_t, const Norwend::Network::mission_protocol::battleformation_struct&> OnJoinFight;
    // The topic that has this ranking adds what his place in it is worth.
    Event<Player&, const Ended&, std::vector<Norwend::Network::mission_protocol::stack_item_struct>&> OnPrize;
    Event<std::vector<std::uint32_t>&> OnSkillsOfToday;  // passive ones, which all players have in fights
    Event<Player&> OnLedToFight;                         // of any kind, also as a spectator: his client loads it now
    Event<Player&, std::uint64_t> OnWin;        // his team has just beaten this monster of the field, and cheers
    Event<Player&> OnLogin;                     // he comes from the title
    Event<Player&, const std::string&> OnNews;  // he reads this over the field, once nothing else lies over it
    // What he sees beside the view is told as a whole: his quests, and what other topics add.
    Event<Player&, std::vector<Norwend::Network::mission_protocol::feed_struct>&> OnFeeds;
    Event<Player&> OnHurry;  // what takes its time aboard will be done sooner
    // What his first battle teaches next; 0: it is a real one from now on.
    Event<Player&, std::uint32_t> OnFightLesson;
    Event<Player&> OnBelongings;             // what he owns has changed, and his client knows it
    Event<Player&> OnRename;                 // who knows him is told so
    Event<Player&, std::uint32_t> OnFigure;  // that character of his looks different: who sees him is shown that
    Event<Player&> OnNorwendBattle;          // he has come to the server where Norwends fight
    Event<Player&> OnLoadout;                // and has chosen another one, or another badge

private:
    std::map<std::uint32_t, std::unique_ptr<Player>> players_;
};

}  // namespace LocalWorld
