/*
 * Declares the tower screen and the cell for one member of the team. Each round begins with SetUp,
 * which clears the screen and sends a request; the answer goes to OnReceiveTowerPlayerData, which
 * has the head, the team, the buttons and the lists filled. towerEventCode_ outlasts a round, as
 * SetUpAgain starts the next one from it, while towerCode_ and endAt_ are zeroed and set from each
 * answer.
 */
#pragma once
#include "core/WindowIndex.h"
#include "core/assets/ResourcesManager.h"
#include "ui/features/tower/UITowerTableCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class TextureWidget;
class UITowerRankingList;

namespace Norwend::Models {
class BattleFormation;
}

// One of the player's team for a tower, with what he has left there.
class UITowerCharacterCell : public NorwendBehaviour {
public:
    // character may be null for an empty slot. hp is a rate, with 1 for a character who isn't
    // hurt.
    void SetUp(const Shared<Norwend::Models::CharacterInventoryInfo>& character, bool displayHP, float hp);

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<ProgressBar> hpBar{"hpBar"};
    Bound<SceneObject> hpPart{"hpPart"};
};

// A tower with its floors, from which the player fights.
class UITowerMenu : public WindowBase {
public:
    void SetUp(std::uint32_t towerEventCode);  // a TowerType
    void ShowTowerReflesh();                   // the player has chosen another floor
    void Open() override;
    void Close() override;
    void TemporirityDisplay(bool show) override;

private:
    using Formation = Norwend::Models::BattleFormation;
    void OnShown() override;
    void OnFrame() override;
    void SetUpAgain() { SetUp(towerEventCode_); }

    // ---- The tower
    void OnReceiveTowerPlayerData(std::uint32_t result, const std::string& message);
    void ShowHead();
    void ShowLists();
    void ShowTower();
    // Needs a current tower with its master data, and endAt_ already set, since that picks the
    // reason shown on a grey button.
    void EnableBattleStartButton(bool isEnabled);
    // Null if there is no current tower; test it before use.
    TowerFloor HighestFloor() const;

    // ---- The team
    void ShowDeck();
    void SetupDeck(const Formation& formation);
    // The argument isn't needed, because ShowDeck reads the team from TowerManager.
    void OnTeamSaved(const Formation& /*formation*/) { ShowDeck(); }
    void OnReceiveInfo(const Shared<Formation>& formation);
    void OnClickTeamEditButton();

    // ---- What can be done here
    void BattleStart();
    void OnBattleStart();
    void OnTapSkipFloor();
    void OnTapReset();
    void OnTowerBattleStart(std::uint32_t result, const std::string& message);
    // The common end of a skip, a reset and a failed start: it shows the message if there was an
    // error, and sets up again in either case.
    void OnChanged(std::uint32_t result, const std::string& message);

    // ---- Other windows
    void OnClickRewardButton();
    void OnClickPointShopButton();
    void OnClickHelpButton();
    void OnClickClose() { Close(); }

    Bound<TextureWidget> titleTexture{"titleTexture"};
    Bound<SceneObject> scoreRoot{"scoreRoot"}, characterCountRoot{"characterCountRoot"}, timeRoot{"timeRoot"},
        pointShopButton{"pointShopButton"}, teamEditButton{"teamEditButton"}, characterGrid{"characterGrid"};
    Bound<Label> titleLabel{"titleLabel"}, scoreLabel{"scoreLabel"}, towerPointLabel{"towerPointLabel"},
        remainingTimeLabel{"remainingTimeLabel"}, characterCountLabel{"characterCountLabel"},
        characterLimitLabel{"characterLimitLabel"};
    Bound<Button> battleButton{"battleButton"}, resetButton{"resetButton"};
    Bound<CarouselTableView> floors{"floors"};
    Template<UITowerTableCell> floorCell{"floorCell"};
    Template<UITowerCharacterCell> characterCell{"characterCell"};
    Bound<UITowerRankingList> rankingList{"rankingList"};
    using Me = UITowerMenu;
    Handler onBattleStart_{"BattleStart", this, &Me::BattleStart}, onTapReset_{"OnTapReset", this, &Me::OnTapReset},
        onClickTeam_{"OnClickTeamEditButton", this, &Me::OnClickTeamEditButton},
        onClickReward_{"OnClickRewardButton", this, &Me::OnClickRewardButton},
        onClickShop_{"OnClickPointShopButton", this, &Me::OnClickPointShopButton},
        onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        WindowIndex::FieldMenu, WindowIndex::ChatWindow}};

    std::uint32_t towerEventCode_ = 0, towerCode_ = 0;  // the latter 0 until the server has told how the player stands
    std::uint32_t endAt_ = 0;                           // of its schedule; 0: there is none
    // Set once an answer has come and cleared by ShowLists; in between, the lists wait for the
    // window to be visible.
    bool areListsDue_ = false;
    // Fills the floors view with floorCell rows. Focus takes an index into the rows last shown,
    // not a floor number.
    TableRows<TowerFloor, UITowerTableCell> floors_;
    CellList<UITowerCharacterCell> deck_;
    // The latest load of the title picture; ShowHead puts a new one here for each answer whose
    // tower has a banner name.
    Norwend::Zoz::LoadHandle<Texture> titleLoad_;
};
