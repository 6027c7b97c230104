#pragma once
#include "protocol/battle_playerinformation_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class BattleObjectData;
class UIActionPallet;
class UIBattleAnotherPlayerJoinNotify;
class UIBattleBoostItem;
class UIBattleBossHeaderCharacterHP;
class UIBattleFriendListMenu;
class UIBattleInformation;
class UIBattleLevelSyncNotify;
class UIBattleLimitTime;
class UIBattlePassiveSkillEffect;
class UIBattleTeamPassiveSkillEffect;
class UIBattleVisitorMenu;

// The display of the party battle, of which the first one is made while the battle is being built: it counts once it is
// open.
class UIBattleMain : public WindowBase, public WindowWithParts {
public:
    using Player = Norwend::Network::mission_protocol::battle_playerinformation_struct;
    using Players = std::vector<Player>;

    static Ref<UIBattleMain> GetInstance();
    static bool IsShown();
    static bool IsHide();  // nobody sees it
    void ShowPart(int part, bool on) override;
    void Show();
    void Hide();

    bool IsVisitor() const { return isVisitor_; }  // the player only watches
    void SetIsVisitor(bool isVisitor);

    // ---- Others
    void BattleInitialize(const Players& players);  // it is empty then; a story may hide it and show it again
    void ReceiveAnotherPlayerJoin(const Player& player, std::uint64_t characterCode);
    void ReceiveAnotherPlayerVisit(const Player& player);
    void ReceiveAnotherPlayerLeave(const Player& player);
    void DontEscapeReceiveAnotherPlayerJoin();  // the player may not flee
    void OnEnigmaCharacterNotAvailable();

    // ---- What goes on
    void ShowWave(std::uint32_t now, std::uint32_t max);
    void ShowInformation(const std::string& text);
    void ShowBoss(Ref<BattleObjectData> boss);                      // null: there is none
    void ShowBoostItem(std::uint32_t result, std::uint32_t value);  // 0: it works, by so many percent
    enum class BattleUiDisableType { None, Escape, EscapeAndAutoSkill, EscapeAndAutoButtons };
    void DisableActionPallet(BattleUiDisableType type, std::uint32_t battleCode);
    void StopLimitTime();     // the battle begins anew
    void ShowStartEffects();  // what the team's skills do from the beginning

private:
    void OnRemoved() override;
    void AddFriend(const Player& player);

    Bound<Panel> mainPanel{"mainPanel"};
    Bound<UIBattleInformation> battleInformation{"battleInformation"};
    Bound<UIBattleAnotherPlayerJoinNotify> anotherPlayerJoinNotify{"anotherPlayerJoinNotify"};
    Bound<UIBattlePassiveSkillEffect> passiveSkillEffect{"passiveSkillEffect"};
    Bound<UIBattleTeamPassiveSkillEffect> teamPassiveSkillEffect{"teamPassiveSkillEffect"};
    Bound<UIBattleLevelSyncNotify> levelSyncNotiry{"levelSyncNotiry"};
    Bound<UIActionPallet> ActionPallet{"ActionPallet"};
    Bound<UIBattleFriendListMenu> FriendListMenu{"FriendListMenu"};
    Bound<UIBattleBossHeaderCharacterHP> BossHpBar{"BossHpBar"};
    Bound<UIBattleLimitTime> LimitTime{"LimitTime"};
    Bound<UIBattleBoostItem> BoostItem{"BoostItem"};
    Bound<SceneObject> objEliteManaLost{"objEliteManaLost"};
    Bound<UIBattleVisitorMenu> VisitorMenu{"VisitorMenu"};
    bool isVisitor_ = false, isHide_ = false;
    bool isReinforcement_ = false;  // others have fought in it: what they look like needs memory
};
