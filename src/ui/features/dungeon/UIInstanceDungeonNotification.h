/*
 * Declares a component whose handlers take events from a dungeon, the war and an Enigma, grouped
 * by where they happen. They are private, so no outside code can call them directly and they have
 * to be hooked up from within the class. Info and Icon are the banner window's own types, so a
 * notice made here needs no translation between the two classes.
 */
#pragma once
#include "UIInstanceDungeonNotificationWindow.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "protocol/Forward.h"

// Hears what happens to others in a dungeon, in the war and in an Enigma, and has it told to the player.
class UIInstanceDungeonNotification : public NorwendBehaviour {
private:
    using Info = UIInstanceDungeonNotificationWindow::NotifyInfo;
    using Icon = UIInstanceDungeonNotificationWindow::PlayerIcon;
    using Player = Norwend::Network::mission_protocol::instancedungeon_event_account_struct;
    using Players = std::vector<Player>;
    using Account = Norwend::Models::InstanceDungeonModel::Account;
    using EnigmaBattle = Norwend::Network::mission_protocol::enigma_battle_notify_struct;
    using Order = Norwend::Models::EnigmaModel::Order;
    void OnShown() override;

    // ---- A dungeon
    void OnDugeonStart(std::uint32_t windowType);
    // The list comes by const reference, so a handler that needs it after the call has to keep its
    // own copy.
    void OnEncountBoss(const Players& players);
    void OnSubjugationBoss(const Players& players);
    void OnLimitTime(std::uint64_t minutes);
    void OnDungeonEvent(std::uint32_t eventType);
    void OnLeaveMember(const Player& player);
    void OnPlayerJoin(const Account& account);
    void OnPlayerDead(const Account& account);
    void OnPlayerRespawn(const Account& account);

    // ---- The war
    void OnFirstTimeNotificationInArea();
    void OnWarBattleChallenge(const std::string& from, const std::string& to);
    void OnWarBattleWin(const std::string& from, const std::string& to, std::uint32_t party);
    void OnWarBattleLose(const std::string& from, const std::string& to, std::uint32_t party);
    void OnWarBattleDefeat(const std::string& from, const std::string& to, std::uint32_t extra);
    void OnWarIntervalReport();

    // ---- An Enigma
    void OnEnigmaBattleChallenge(const EnigmaBattle& battle);
    void OnEnigmaBattleWin(const EnigmaBattle& battle);
    void OnEnigmaBattleLose(const EnigmaBattle& battle);
    // Icon is the protocol's struct, while a notice holds an IconData, which the window's ToIcon
    // makes from it. A score of 0 hides the score part of the banner.
    void OnEnigmaGetTreasure(const std::string& name, std::uint32_t type, const Icon& icon, std::uint32_t score);
    void OnEnigmaOrderProgress(const std::string& player, const std::string& target, std::uint32_t code, bool isForward,
                               const Icon& icon);
    // Order is the model's type, unlike EnigmaBattle, which is the protocol's.
    void OnUpdateAchievedEnigmaOrder(const Order& order);
};
