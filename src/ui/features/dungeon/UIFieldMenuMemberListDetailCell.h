#pragma once
#include "core/NorwendBehaviour.h"
#include "models/dungeon/InstanceDungeonModel.h"

class Label;
class Sprite;
class UIIcon;

// A member of a dungeon's room, with his guild and what he has done.
class UIFieldMenuMemberListDetailCell : public NorwendBehaviour {
public:
    using Account = Norwend::Models::InstanceDungeonModel::Account;
    void Setup(const Account& account);
    static const char* MarkOf(std::uint32_t status);  // the name of its sprite

private:
    Bound<Label> nameLabel{"nameLabel"}, contributionLabel{"contributionLabel", Absent},
        guildNameLabel{"guildNameLabel"};
    Bound<Sprite> statusIcon{"statusIcon", Absent};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// All of them: those who fight come first.
struct DungeonMembers {
    using Account = UIFieldMenuMemberListDetailCell::Account;
    static std::vector<Account> InRoom();
    static std::string CountOfLiving(const std::vector<Account>& members);
};
