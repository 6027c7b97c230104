#pragma once
#include "app/AccessPoint.h"
#include "models/Model.h"

namespace Norwend::Models {

// The worlds that the gate server offers, in the order that this device has given them: the last one chosen, those with
// a character of the player's, the other known ones, new ones.
class WorldListModel : public Model<WorldListModel> {
public:
    using World = Shared<Zoz::WorldConnectionInfo>;
    using OrderRecord = Network::mission_protocol::worldlist_order_struct;

    std::vector<World> WorldList;

    // The error is a text for the log.
    void RequestGetWorldList(const Callback<>& onComplete, const Callback<const std::string&>& onError);
    World GetWorldInfo(std::uint32_t worldId) const;  // null when it isn't offered
    std::string NameOf(std::uint32_t worldId) const;  // its number then
    std::vector<World> VisibleWorlds() const;
    int GetVisibleWorldNum() const { return static_cast<int>(VisibleWorlds().size()); }
    bool IsAllWorldMaintenance() const;
    World GetRandomActiveWorldInfo() const;  // the chosen one, else any that is open; null when none is
    static std::string GetWorldName(std::uint32_t worldId);

    // The order also lives on the login server, for the player's next device.
    std::vector<OrderRecord> ExportWorldListOrder();
    void ImportWorldListOrder(const std::vector<OrderRecord>& order);
    void ClearFixSortInfo();

    bool IsResetOnDelete() const override { return false; }

private:
    void Read(const std::string& document);  // throws; the old list stays
    void OrderFixSort();
};

}  // namespace Norwend::Models
