/*
 * Holds what one window needs for three kinds of boss fight: type, difficulty and code name the
 * boss, and three tests on the type tell a legend, a challenge and the rest apart. The static
 * OpenFor is the way in that names a boss, and SetUp takes the same three values. What is learned
 * later is kept beside them as a schedule, an optional BossInfo and a damage total. Clicks come in
 * through handlers that each pair a quoted name with a method.
 */
#pragma once
#include "BossInfo.h"
#include "core/WindowIndex.h"
#include "core/constants/UIWebViewUrlType.h"
#include "masterdata/BossType.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIDailyBossRankingList;
class UIElementIcon;
class UIIcon;
class UIItemDataIcon;
class UITeamCells;

namespace Norwend::Models {
class BattleFormation;
}

// A boss that is fought for points, of the day, the week or the legends: what is known of it, the player's team for it,
// the ranking, and the way into the battle.
class UIDailyBossMenu : public WindowBase {
public:
    using BossType = NorwendData::BossType;
    using BossDifficulty = NorwendData::BossDifficulty;
    // A legend or a challenge needs its code; of the others there is one at a time. `mode`: how many may take up a
    // challenge, an enum_bosschallenge_multiplay_mode; 0: the player chooses.
    static void OpenFor(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode = 0,
                        std::uint32_t mode = 0);
    // Takes no boss, unlike OpenFor. Until one is set, the fields hold their defaults, with code 0
    // and no BossInfo.
    void Open() override;

private:
    using Formation = Norwend::Models::BattleFormation;
    bool IsLegendary() const { return type_ == BossType::Legendary; }
    bool IsChallenge() const { return type_ == BossType::BossChallenge; }
    // Found by exclusion, so for each type exactly one of the three tests is true. A value added
    // to BossType counts as daily until one of the two tests above takes it.
    bool IsDaily() const { return !IsLegendary() && !IsChallenge(); }  // or of the week
    void OnShown() override;
    void OnFrame() override;
    void SetUp(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode);
    // All three go by value, so SetUp still has the old ones even after it has overwritten the
    // fields.
    void SetUpAgain() { SetUp(type_, difficulty_, bossCode_); }
    void GiveUp();  // there is no such boss now

    // ---- The boss
    struct Schedule {
        std::uint32_t key = 0, endAt = 0;
    };
    // Being const, it leaves schedule_ alone, and the caller has to store the result. An empty
    // result is not the same as a Schedule of zeros, so test it first.
    std::optional<Schedule> CurrentSchedule() const;
    void OnDailyData();
    void OnLegendaryData();
    void Show();
    void ShowBoss();
    void ShowScore();
    void ShowPoints();
    void ShowDrops();
    bool CanFight() const;

    // ---- The team
    void ShowDeck();
    // Needs a formation that exists, as it takes a reference; OnReceiveInfo gets a Shared instead.
    void SetupDeck(const Formation& formation);
    void OnReceiveInfo(const Shared<Formation>& formation);
    void OnClickTeamEditButton();

    // ---- The battle
    void OnClickBattleStartButton();
    void DailyBossBattleStart();
    void BattleStart();
    // Static, as is EnterChannelAnew: neither can use schedule_ or boss_, and neither needs a
    // window to be called.
    static bool HasDayEnded();
    static void EnterChannelAnew();
    void BuyTry();
    Routine Prepare(std::uint32_t mode);
    void OnClickBattleStartSolo();
    void OnClickBattleStartDuo();
    void OnClickBattleStartTrio();
    void ChallengeWith(std::uint32_t mode);
    void SetMultiPlayButtonState(std::uint32_t mode);
    static bool IsFreeToChoose();
    bool IsLeaderWaiting() const;
    void OnError(const std::string& message);

    // ---- Other windows
    void OnClickLibraryButton();
    void OnClickPointShopButton();
    void OnClickRewardButton();
    void OnClickRankingHistoryButton();
    void OpenPage(UIWebViewUrlType page);
    // Passes the same page whatever type_ is, as the help button does.
    void OnClickScheduleButton() { OpenPage(UIWebViewUrlType::DailyBossSchedule); }
    void OnClickHelpButton() { OpenPage(UIWebViewUrlType::DailyBoss); }
    void OnClickClose() { Close(); }

    BoundList<SceneObject> titles{"titles", 4};  // by type
    Bound<SceneObject> content{"content"}, buttons{"buttons"}, challengedIcon{"challengedIcon"},
        legendaryHeroPointBarObj{"legendaryHeroPointBarObj"}, heroPointBarObj{"heroPointBarObj"},
        teamEditButton{"teamEditButton"}, rankingHistoryButton{"rankingHistoryButton"},
        partyBossPreparationContainer{"partyBossPreparationContainer"}, timePart{"timePart"}, scorePart{"scorePart"},
        rewardButton{"rewardButton"}, areaBossRewardObject{"areaBossRewardObject"};
    // The index is not the mode of OpenFor: index 0 is the button for one player and index 2 the
    // one for three, while mode 0 leaves the choice open.
    BoundList<Button> multiPlayButtons{"multiPlayButtons", 3};  // alone, with one, with two others
    BoundList<UIItemDataIcon> areaBossRewardIcons{"areaBossRewardIcons", 6},
        areaBossDropRewardIcons{"areaBossDropRewardIcons", 6};
    Bound<Label> characterNameLabel{"characterNameLabel"}, characterDescriptionLabel{"characterDescriptionLabel"},
        damagePointtTitleLabel{"damagePointtTitleLabel"}, damagePointLabel{"damagePointLabel"},
        remainingTimeLabel{"remainingTimeLabel"}, heroPointLabel{"heroPointLabel"},
        legendaryHeroPointLabel{"legendaryHeroPointLabel"}, myDeckNameLabel{"myDeckNameLabel"},
        battleButtonLabel{"battleButtonLabel"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIIcon> bossIcon{"bossIcon"};
    Bound<Button> battleButton{"battleButton"}, buttonLibrary{"buttonLibrary"};
    Bound<UIDailyBossRankingList> rankingList{"rankingList"};
    Bound<UITeamCells> formation{"formation"};
    using Me = UIDailyBossMenu;
    // The compiler checks the method but not the quoted name, so a rename of the string must be
    // carried through by hand wherever that name is used.
    Handler onClickBattle_{"OnClickBattleStartButton", this, &Me::OnClickBattleStartButton},
        onClickLibrary_{"OnClickLibraryButton", this, &Me::OnClickLibraryButton},
        onClickShop_{"OnClickPointShopButton", this, &Me::OnClickPointShopButton},
        onClickTeam_{"OnClickTeamEditButton", this, &Me::OnClickTeamEditButton},
        onClickReward_{"OnClickRewardButton", this, &Me::OnClickRewardButton},
        onClickSchedule_{"OnClickScheduleButton", this, &Me::OnClickScheduleButton},
        onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton},
        onClickHistory_{"OnClickRankingHistoryButton", this, &Me::OnClickRankingHistoryButton};
    Handler onClickSolo_{"OnClickBattleStartSolo", this, &Me::OnClickBattleStartSolo},
        onClickDuo_{"OnClickBattleStartDuo", this, &Me::OnClickBattleStartDuo},
        onClickTrio_{"OnClickBattleStartTrio", this, &Me::OnClickBattleStartTrio};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        WindowIndex::FieldMenu, WindowIndex::ChatWindow}};

    BossType type_{};
    BossDifficulty difficulty_{};
    // 0, the default of OpenFor, when no code is given, which suits only the bosses that exist one
    // at a time.
    std::uint32_t bossCode_ = 0;
    // Not optional, unlike the result of CurrentSchedule: before the first one is stored, key and
    // endAt are 0.
    Schedule schedule_;
    std::optional<BossInfo> boss_;  // once the server has told how the player stands
    // 64 bits wide, as a total above 4,294,967,295 would wrap round in the 32 bits used for the
    // codes.
    std::uint64_t damagePoint_ = 0;
};
