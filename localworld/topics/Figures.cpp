#include "localworld/Costs.h"
#include "localworld/Topic.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Who is seen of the player in the field.
class Figures : public Topic {
public:
    explicit Figures(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_change_fieldavatar, &Figures::OnAvatar);
        On(&DispatcherServer::C2A_request_change_fieldservant, &Figures::OnServant);
        On(&DispatcherServer::C2A_request_use_stackeditem, &Figures::OnStaff);
        On(&DispatcherServer::C2A_request_use_super_change_staff, &Figures::OnGreatStaff);
        On(&DispatcherServer::C2A_request_recreate_avatar, &Figures::OnSomebodyElse);
        players.OnFigure.Add(this, &Figures::OnChanged);
    }

private:
    static constexpr std::uint32_t kUnknown = enum_result_state::error_injustice_param;

    // He, and all who see him.
    template <class F>
    void Tell(const Player& player, F tell) {
        for (Player* other : players.Around(player))
            tell(other->sender);
    }
    void OnChanged(Player& player, std::uint32_t serial) {
        if (player.Walker().serial == serial)
            Show(player);
        if (player.companion == serial)
            ShowCompanion(player);
    }
    void Show(Player& player, std::uint64_t usedThing = 0) {
        Tell(player, [&](auto& sender) { sender.A2C_update_avatar(player.ObjectId(), player.Walker(), usedThing); });
    }
    void ShowCompanion(Player& player) {
        Tell(player, [&](auto& sender) { sender.A2C_update_servant(player.ObjectId(), player.Companion()); });
    }
    void OnAvatar(Player& player, std::uint32_t serial) {
        if (!player.belongings.FindCharacter(serial))
            return player.sender.A2C_response_change_fieldavatar(kUnknown);
        player.belongings.FindCharacter(player.Walker().serial)->changestaff = {};
        player.walker = serial;
        Show(player);
        player.sender.A2C_response_change_fieldavatar(0);
    }
    void OnServant(Player& player, std::uint32_t serial) {  // 0: nobody any more
        if (serial && !player.belongings.FindCharacter(serial))
            return player.sender.A2C_response_change_fieldservant(kUnknown);
        player.companion = serial;
        ShowCompanion(player);
        player.sender.A2C_response_change_fieldservant(0);
    }
    void OnSomebodyElse(Player& player, const std::string& name, std::uint32_t species,
                        const std::vector<std::uint64_t>& look) {
        if (name.empty() || look.size() != enum_avatar_index::end)
            return player.sender.A2C_response_recreate_avatar(kUnknown, name, species, look);
        player.Become(name, species, look);
        players.LeadToField(player);
    }

    // ---- Staffs give him a beast's shape, until their time is up or somebody else walks for him

    using Effect = enum_stackeditem_effect_type;
    // `seconds`: 0 has no end.
    void Transform(Player& player, std::uint64_t staff, std::uint64_t beast, std::uint64_t costume,
                   std::uint32_t seconds) {
        auto& shape = player.belongings.FindCharacter(player.Walker().serial)->changestaff;
        shape = {true, beast, std::vector<std::uint64_t>(enum_avatar_index::end), NowInSeconds() + seconds, !seconds};
        shape.avatar[enum_avatar_index::uniform] = costume;
        Show(player, staff);
    }
    void OnStaff(Player& player, std::uint64_t staff, std::uint32_t count, std::uint32_t serial) {
        constexpr std::uint64_t kFox = 61'000'000'203;
        const auto row = WorldTables().StackedItemTable.Find(staff);
        if (!row || row->effectType != Effect::change_staff)
            return;  // other things have topics of their own
        const bool isHis = player.belongings.Take(staff);
        if (isHis)
            Transform(player, staff, kFox, 0, static_cast<std::uint32_t>(row->effectParam));
        player.sender.A2C_response_use_stackeditem(isHis ? 0 : enum_result_state::error_less_item, staff, count,
                                                   serial);
    }
    void OnGreatStaff(Player& player, std::uint64_t staff, std::uint64_t beast, std::uint64_t costume) {
        const auto row = WorldTables().StackedItemTable.Find(staff);
        const bool isStaff = row && row->effectType == Effect::super_change_staff;
        if (!isStaff || !WorldTables().CharacterTable.Find(beast) || !player.belongings.Take(staff))
            return player.sender.A2C_response_use_super_change_staff(kUnknown);
        Transform(player, staff, beast, costume, 0);
        player.sender.A2C_response_use_super_change_staff(0);
    }
    void OnFrame() override {
        for (Player* player : players.Connected())
            for (auto& one : player->belongings.inventory.character.characters) {
                const auto& staff = one.changestaff;
                if (staff.is_active && !staff.is_infinite && staff.expired_at <= NowInSeconds()) {
                    one.changestaff = {};
                    OnChanged(*player, one.serial);
                }
            }
    }
};
TOPIC(Figures);

}  // namespace LocalWorld
