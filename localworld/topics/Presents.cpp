#include <algorithm>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "protocol/enum_present_request_order.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Status = enum_present_status;

// The present box. Whoever is new finds something in it.
class Presents : public Topic {
public:
    explicit Presents(Players& players) : Topic(players, "present") {
        On(&DispatcherServer::C2A_request_presentbox_get_size, &Presents::OnSize);
        On(&DispatcherServer::C2A_request_presentbox_get_chunk, &Presents::OnChunk);
        On(&DispatcherServer::C2A_request_get_presents, &Presents::OnTake);
        On(&DispatcherServer::C2A_request_get_all_presents, &Presents::OnTakeAll);
        LineForConnected("give CODE COUNT HOURS TEXT", "everybody gets a present, for so many hours; 0: for ever",
                         &Presents::Give);
    }

private:
    using Present = mail_present_struct;

    static std::vector<Present>& BoxOf(Player& player) {
        if (!std::exchange(player.company.hasPresents, true)) {
            PutPresent(player, kGold, 500, 0, "For your first tea on the road");
            PutPresent(player, 8'000'000'001, 3, 0, "For a hungry day");
            PutPresent(player, 1'000'000'002, 1, 24 * 20, "It hung on a nail for years");
            PutPresent(player, 2'000'000'001, 20, 5, "Fresh from the mine, take it soon");
            PutPresent(player, 62'600'000'002, 2, 24 * 2, "For Rowan's first limit break");
        }
        for (Present& present : player.company.presents)
            if (present.status == Status::unreceived && present.receive_limit && present.receive_limit < NowInSeconds())
                present.status = Status::expired;
        return player.company.presents;
    }
    static bool Belongs(const Present& present, std::uint32_t status) {
        return status == enum_present_request_status::all ||
               (present.status == Status::unreceived) == (status == enum_present_request_status::receivable);
    }

    void OnSize(Player& player, std::uint32_t status) {
        const auto& box = BoxOf(player);
        const auto size =
            std::count_if(box.begin(), box.end(), [=](const Present& present) { return Belongs(present, status); });
        player.sender.A2C_response_presentbox_get_size(static_cast<std::uint32_t>(size), status);
    }
    // Those after one that is known, or the last ones.
    void OnChunk(Player& player, std::uint64_t known, std::uint32_t size, std::uint32_t status, std::uint32_t order) {
        std::vector<Present> chunk;
        for (const Present& present : BoxOf(player))
            if (Belongs(present, status) && present.mailid > known)
                chunk.push_back(present);
        if (order == enum_present_request_order::descent)
            std::reverse(chunk.begin(), chunk.end());
        chunk.resize(std::min<std::size_t>(chunk.size(), size));
        player.sender.A2C_response_presentbox_get_chunk(status, chunk);
    }

    void OnTake(Player& player, const std::vector<std::uint64_t>& ids) {
        std::vector<Present> taken;
        for (Present& present : BoxOf(player)) {
            if (!Contains(ids, present.mailid) || present.status == Status::received)
                continue;
            if (present.status == Status::unreceived) {
                GiveRewards(player, {{present.itemcode, present.count}});
                present.status = Status::received;
                present.received = NowInSeconds();
            }
            taken.push_back(present);
        }
        player.sender.A2C_response_get_presents(0, taken);
    }
    void OnTakeAll(Player& player) {
        std::vector<std::uint64_t> ids;
        for (const Present& present : BoxOf(player))
            ids.push_back(present.mailid);
        OnTake(player, ids);
    }

    void Give(Player& player, std::uint64_t code, std::uint32_t count, std::uint64_t hours, const std::string& text) {
        BoxOf(player);
        player.sender.A2C_update_presentbox({PutPresent(player, code, count, hours, text)});
    }
};
TOPIC(Presents);

}  // namespace LocalWorld
