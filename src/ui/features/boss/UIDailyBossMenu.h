#pragma once
#include "BossInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICharacterCellSmall;
class UIDailyBossRankingList;
class UIElementIcon;
class UIIcon;

namespace Norwend::Models {
class BattleFormation;
}

// A boss that is fought for points, of the day, the week or the legends: what is known of it, the player's team for it,
// the ranking, and the way into the battle.
class UIDailyBossMenu : public WindowBase {
public:
    using BossType = NorwendData::BossType;
    using BossDifficulty = NorwendData::BossDifficulty;
    // A legendary boss needs its code; of the others there is one at a time.
    static void OpenFor(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode = 0);
    void Open() override;

private:
    using Formation = Norwend::Models::BattleFormation;
    bool IsLegendary() const { return type_ == BossType::Legendary; }
    void OnShown() override;
    void OnFrame() override;
    void SetUp(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode);
    void SetUpAgain() { SetUp(type_, difficulty_, bossCode_); }
    void GiveUp();  // there is no such boss now

    // ---- The boss
    struct Schedule {
        std::uint32_t key = 0, endAt = 0;
    };
    std::optional<Schedule> CurrentSchedule() const;
    void OnDailyData();
    void OnLegendaryData();
    void Show();
    void ShowBoss();
    void ShowScore();
    void ShowPoints();
    bool CanFight() const;

    // ---- The team
    void ShowDeck();
    void SetupDeck(const Formation& formation);
    void OnReceiveInfo(const Shared<Formation>& formation);
    void OnClickTeamEditButton();

    // ---- The battle
    void OnClickBattleStartButton();
    void DailyBossBattleStart();
    void BattleStart();
    static bool HasDayEnded();
    static void EnterChannelAnew();
    void BuyTry();
    Routine Prepare();
    static bool IsFreeToChoose();
    bool IsLeaderWaiting() const;
    void OnError(const std::string& message);

    // ---- Other windows
    void OnClickLibraryButton();
    void OnClickPointShopButton();
    void OnClickRewardButton();
    void OnClickRankingHistoryButton();
    void OnClickScheduleButton();
    void OnClickHelpButton();
    void OnClickClose() { Close(); }

    BoundList<SceneObject> titles{"titles", 3};  // by type
    Bound<SceneObject> content{"content"}, buttons{"buttons"}, challengedIcon{"challengedIcon"},
        legendaryHeroPointBarObj{"legendaryHeroPointBarObj"}, heroPointBarObj{"heroPointBarObj"},
        teamEditButton{"teamEditButton"}, rankingHistoryButton{"rankingHistoryButton"}, formationGrid{"formationGrid"};
    Bound<Label> characterNameLabel{"characterNameLabel"}, characterDescriptionLabel{"characterDescriptionLabel"},
        damagePointtTitleLabel{"damagePointtTitleLabel"}, damagePointLabel{"damagePointLabel"},
        remainingTimeLabel{"remainingTimeLabel"}, heroPointLabel{"heroPointLabel"},
        legendaryHeroPointLabel{"legendaryHeroPointLabel"}, myDeckNameLabel{"myDeckNameLabel"},
        battleButtonLabel{"battleButtonLabel"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIIcon> bossIcon{"bossIcon"};
    Bound<Button> battleButton{"battleButton"}, buttonLibrary{"buttonLibrary"};
    Bound<UIDailyBossRankingList> rankingList{"rankingList"};
    Template<UICharacterCellSmall> rootCharacterItem{"rootCharacterItem"};
    using Me = UIDailyBossMenu;
    Handler onClickBattle_{"OnClickBattleStartButton", this, &Me::OnClickBattleStartButton},
        onClickLibrary_{"OnClickLibraryButton", this, &Me::OnClickLibraryButton},
        onClickShop_{"OnClickPointShopButton", this, &Me::OnClickPointShopButton},
        onClickTeam_{"OnClickTeamEditButton", this, &Me::OnClickTeamEditButton},
        onClickReward_{"OnClickRewardButton", this, &Me::OnClickRewardButton},
        onClickSchedule_{"OnClickScheduleButton", this, &Me::OnClickScheduleButton},
        onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton},
        onClickHistory_{"OnClickRankingHistoryButton", this, &Me::OnClickRankingHistoryButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        WindowIndex::FieldMenu, WindowIndex::ChatWindow}};

    BossType type_{};
    BossDifficulty difficulty_{};
    std::uint32_t bossCode_ = 0;
    Schedule schedule_;
    std::optional<BossInfo> boss_;  // once the server has told how the player stands
    std::uint64_t damagePoint_ = 0;
    CellList<UICharacterCellSmall> deck_;
    CommunicationWaiting::Hold wait_;
};
