#pragma once
#include "protocol/battle_playerinformation_struct.h"
#include "ui/windows/WindowBase.h"

class BattleObjectData;
class UIActionPallet;
class UIBattleBossHeaderCharacterHP;

// The display of the party battle, of which the first one is made while the battle is being built: it counts once it is
// open.
class UIBattleMain : public WindowBase {
public:
    using Player = Norwend::Network::mission_protocol::battle_playerinformation_struct;
    using Players = std::vector<Player>;

    static Ref<UIBattleMain> GetInstance();
    static bool IsShown();
    static bool IsHide();  // nobody sees it
    void Open() override;
    void Show();
    void Hide();

    bool IsVisitor() const { return isVisitor_; }  // the player only watches
    void SetIsVisitor(bool isVisitor);

    // ---- Others
    void BattleInitialize(const Players& players);
    void ReceiveAnotherPlayerJoin(const Player& player, std::uint64_t characterCode);
    void ReceiveAnotherPlayerVisit(const Player& player);
    void ReceiveAnotherPlayerLeave(const Player& player);
    void DontEscapeReceiveAnotherPlayerJoin();  // the player may not flee
    void OnEnigmaCharacterNotAvailable();

    // ---- What goes on
    void ShowWave(std::uint32_t now, std::uint32_t max);
    void ShowInformation(const std::string& text);
    void ShowBoss(Ref<BattleObjectData> boss);  // null: there is none
    void ShowBoostItem(std::uint32_t result, std::uint64_t itemCode, std::uint32_t effectType, std::uint32_t value);
    enum class BattleUiDisableType { None, Escape, EscapeAndAutoSkill, EscapeAndAutoButtons };
    void DisableActionPallet(BattleUiDisableType type, std::uint32_t battleCode);
    void ShowStartEffects();  // what the team's skills do from the beginning

private:
    Bound<Panel> mainPanel{"mainPanel"};
    Bound<UIActionPallet> ActionPallet{"ActionPallet"};
    Bound<UIBattleBossHeaderCharacterHP> BossHpBar{"BossHpBar"};
    bool isVisitor_ = false, isHide_ = false;
};
