/*
 * Lets figures in the field respond to one player at a time. A gesture is returned by characters
 * close to him; a touch on the traveller earns a wave and, once per login, a greeting. She is
 * brought by a timer that starts on arrival in the harbour, or at once by a typed line. All
 * delayed work holds the player's id and looks him up again when it runs. The only state kept here
 * is who has been greeted.
 */
#include <cmath>
#include <set>

#include "localworld/Blocks.h"
#include "localworld/FieldBlocks.h"
#include "localworld/Friends.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/EmotionTableData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/block_avatar_object_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_chattype.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Whoever stands near a player answers his gestures. In the harbour that is also a traveller, who is dressed as players
// are and comes after a while.
class Gestures : public Topic {
public:
    explicit Gestures(Players& players) : Topic(players, "gesture") {
        On(&DispatcherServer::C2A_request_blockobject_emotion, &Gestures::OnGesture);
        On(&DispatcherServer::C2A_block_objecttouch, &Gestures::OnTouch);
        On(&DispatcherServer::C2A_end_area_initialize, &Gestures::OnArrival);
        On(&DispatcherServer::C2A_end_block_change, &Gestures::OnArrival);
        players.OnLogin.Add(this, &Gestures::OnLogin);
        LineForAll("traveller", "a traveller comes to everybody", &Gestures::BringTraveller);
        LineForAll("state ID STATE", "whoever has this object id is seen in this enum_blockobjectstate_type",
                   &Gestures::ShowState);
    }

private:
    static constexpr std::uint32_t kTraveller = 1'000'599;  // an object, as players are
    static constexpr std::uint64_t kLooks = 60'000'000'103;
    static constexpr std::uint32_t kWoman = 2;
    static constexpr std::uint32_t kWave = 3;
    static constexpr std::uint32_t kHarbour = 102;
    static constexpr double kMoment = 0.8;  // until somebody has seen it

    // Nobody meets his own name.
    static std::string NameFor(const Player& player) { return player.ShownName() == "Runa" ? "Alva" : "Runa"; }

    // First the gesture, then what repeats of it.
    void Answer(const Player& player, std::uint32_t who, std::uint32_t gesture) {
        // A gesture without a row in the table gets no answer.
        const auto row = WorldTables().PartialData->EmotionTable.Find(gesture);
        if (!row)
            return;
        After(kMoment, [=, this, id = player.id] {
            players.Find(id).sender.A2C_request_blockobject_motion(who, row->firstActionID, row->loopActionID,
                                                                   players.Find(id).ObjectId());
        });
    }
    void OnGesture(Player& player, std::uint32_t, std::uint32_t gesture) {
        // Measured on the ground, by x and z; height doesn't matter. A character 3 and 3 away
        // (about 4.2) answers, one 3 and 4 away (exactly 5) no longer does.
        constexpr float kNear = 5;
        const auto& here = player.home.position;
        // Everyone near enough answers, each with the very gesture the player made.
        for (const auto& entry : Blocks::In(player.area, player.block))
            if (entry.Type == Blocks::BlockEventType::CHARACTER &&
                std::hypot(entry.Position.x - here.x, entry.Position.z - here.z) < kNear)
                Answer(player, static_cast<std::uint32_t>(entry.UniqueID), gesture);
    }
    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId) {
        if (toObjectId != kTraveller)
            return;
        Answer(player, kTraveller, kWave);
        // She waves at each touch, but insert reports true only for the first since his login, so
        // the greeting isn't repeated.
        if (greeted_.insert(player.id).second)
            Greet(player);
    }
    // Once a visit she says who she is.
    void Greet(Player& player) {
        chatmessagedata_struct line;
        line.chattype = enum_chattype::normal;
        // Has to come from NameFor, as in Bring, so that the chat shows the name she bears in the
        // field.
        line.tolkername = NameFor(player);
        line.tolkerobjectid = kTraveller;
        line.message = "Hello, " + player.ShownName() + "! I'm just passing through.";
        line.icon = FaceOf(kLooks, kWoman);
        line.time = Now();
        player.sender.A2C_recv_chat_messsage({line});
    }

    // A new login begins a new visit, so she may introduce herself again.
    void OnLogin(Player& player) { greeted_.erase(player.id); }

    // She doesn't come where he stands.
    void OnArrival(Player& player) {
        constexpr double kWait = 12;
        constexpr float kRoom = 2;
        // Static because the lambda uses it after this method has returned, and passes it on by
        // reference without capturing it.
        static constexpr vector3_direction_struct kPlace{-6.5f, 1, 4.5f, 140};
        if (player.area != kHarbour || player.block != 1)
            return;
        After(kWait, [this, id = player.id] {
            Player& player = players.Find(id);
            const auto& here = player.home.position;
            // Asked again after the wait, for he may have left or begun a fight meanwhile. Then
            // she stays away, until another arrival starts a new wait.
            if (player.area != kHarbour || player.block != 1 || player.isFighting)
                return;
            // Too close means another full wait, through the same checks. From (-5.5, 5.5) he is
            // about 1.4 away and she waits; at (-4.5, 4.5) he is exactly 2 away and she comes.
            if (std::hypot(here.x - kPlace.x, here.z - kPlace.z) < kRoom)
                return OnArrival(player);
            Bring(player, kPlace);
        });
    }
    void BringTraveller(Player& player) {
        // Beside him wherever he is, without the checks for harbour and fight: from x 10, z 10 she
        // stands at x 8, z 12.5.
        vector3_direction_struct place = player.home.position;
        place.x -= 2;
        place.z += 2.5f;
        place.direction = 140;
        Bring(player, place);
    }
    // Shows her to this player alone. She always has the id kTraveller, by which OnTouch knows
    // her, and nothing about her presence is recorded here.
    static void Bring(Player& player, const vector3_direction_struct& place) {
        block_avatar_object_struct traveller;
        traveller.avatar = {kWoman, 0, 40'000'023'000, 0, 40'000'020'001, 0, 0, 0, 0, 0, 0};  // as in her portrait
        auto& object = traveller.base_info;
        object.state = enum_blockobjectstate_type::normal;
        object.tapmode = 1;
        object.baseinformatin = ObjectAt({player.area, player.block, place}, kTraveller,
                                         enum_baseobject_type::npccharacter, kLooks, NameFor(player));
        player.sender.A2C_block_pop_avatar_object({traveller});
    }
    void ShowState(Player& player, std::uint32_t id, std::uint32_t state) {
        // Id and state go out as typed, and only this client's view is told; nothing is stored.
        player.sender.A2C_blockobject_change_state({{id, state, 0}});
    }

    // Ids of the players greeted since their last login: OnTouch adds them, OnLogin takes them
    // out.
    std::set<std::uint32_t> greeted_;
};
TOPIC(Gestures);

}  // namespace LocalWorld
