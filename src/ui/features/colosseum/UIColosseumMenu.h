#pragma once
#include <functional>

#include "core/WindowIndex.h"
#include "engine/DateTime.h"
#include "masterdata/Forward.h"
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "protocol/new_colosseum_season_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Prefab;
class Sprite;
class UICampaignBand;
class UIColosseumDeckPages;
class UIColosseumRankingList;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}
namespace Norwend::Models {
class ColosseumFormation;
class ColosseumFormationTeam;
}  // namespace Norwend::Models

// The colosseum's menu, for each kind of match: the season, the player's decks, and the way into a match.
class UIColosseumMenu : public WindowBase {
public:
    enum class MenuType {  // those of enum_colosseum_type
        None,
        Colosseum,
        Duel,
        Guild,
        Tutorial,
        ColosseumEvent,
        DuelEvent,
        KeywardMatch,
        NPCColosseum,
        DuelChampion,
        DuelEvent2,
        KeywordMatchLimitation
    };
    MenuType MenuTypeData = MenuType::Colosseum;
    std::function<void()> BeforeLesson;  // leads whoever puts it off back to where he came from
    std::uint32_t SeasonId = 0;

    static void OpenMenu(MenuType type, const Callback<WindowBase&>& onOpen = {});
    static void RequestOpenMenu(MenuType type, const Callback<WindowBase&>& onOpen = {});  // or tells why it isn't open
    static void CheckClearWinDuelMission(MenuType type);  // whoever has won where a mission wanted it is rewarded
    void InitOpen(MenuType type);
    static std::string GetTimeString(double seconds);  // days, hours and minutes, as far as there are any

private:
    using Exteriors = Norwend::Models::NorwendExteriorSlotModel::Slots;
    using Formation = Norwend::Models::ColosseumFormation;
    using Team = Norwend::Models::ColosseumFormationTeam;
    using Seasons = std::vector<Norwend::Network::mission_protocol::new_colosseum_season_struct>;
    void OnShown() override;
    std::uint32_t Kind() const { return static_cast<std::uint32_t>(MenuTypeData); }
    Ptr<const NorwendData::NewDuelSeasonData> Season() const;
    Ptr<const NorwendData::ColosseumMapData> Map() const;
    Shared<Formation> Decks() const;  // null until they have come

    void ShowMap();
    void ShowSeason();
    void ShowHours(DateTime now);
    void ShowPoints();
    void ShowOrder();
    void ShowStamina();
    void ShowDescription() const;  // once, of what is unlike the others
    void ShowDecks();
    void ShowCost(Team& team);
    void OnSelectDeck(int index);
    void ShowExterior(const Exteriors& exteriors);
    void OnSeasons();
    void OnRewardSeasons(const Seasons& seasons);

    // ---- Into a match (ColosseumStart.cpp)
    void OnClickVersusPersonStart() { StartColosseum(true); }
    void StartColosseum(bool checkParty);
    Routine StartOnceAllIsKnown(bool checkParty);
    bool IsReady(Team& team) const;             // or tells why not
    std::string WhyNotStart(Team& team) const;  // empty when nothing speaks against it
    void FillAndConnect();
    void Connect();
    void OnClickCreateDuelRoom();

    // ---- Other windows, which lead back here
    void OnClickTeamEdit();
    void OnClickMapButton();
    void OnClickExteriorButton();
    void OnClickBattleHistory();
    void OnClickWorldHistory();
    void OnClickRanking();
    void OnClickEventRanking();
    void OnClickShop();
    void OnClickDetailHelp();
    void OnClickQuestion();
    void OnClickSchedule();
    void OnClickCrossButton() { Close(); }

    Bound<Label> eventNameLabel{"eventNameLabel"}, seasonLabel{"seasonLabel", Absent},
        seasonendLabel{"seasonendLabel", Absent}, openCloseLabel{"openCloseLabel", Absent},
        openTimeLabel{"openTimeLabel", Absent}, regulationLabel{"regulationLabel", Absent};
    Bound<Label> pointNameLabel{"pointNameLabel", Absent}, pointLabel{"pointLabel"},
        pointHighNameLabel{"pointHighNameLabel", Absent}, pointHighLabel{"pointHighLabel", Absent},
        honorPointNameLabel{"honorPointNameLabel", Absent}, honorPointLabel{"honorPointLabel", Absent},
        classNameLabel{"classNameLabel", Absent};
    Bound<SceneObject> eventObject{"eventObject", Absent};  // what events have besides
    Bound<Label> eventInSessionLabel{"eventInSessionLabel", Absent}, eventOrderLabel{"eventOrderLabel", Absent},
        eventScoreRateLabel{"eventScoreRateLabel", Absent};
    Bound<Sprite> emblemSprite{"emblemSprite", Absent};
    Bound<Label> staminaLabel{"staminaLabel"}, staminaRecoveryTimeLabel{"staminaRecoveryTimeLabel", Absent};
    Bound<SceneObject> staminaRecoveryTimeObject{"staminaRecoveryTimeObject", Absent};
    Bound<Label> costLabel{"costLabel", Absent}, costValueLabel{"costValueLabel", Absent};
    Bound<SceneObject> alwaysOpenLabel{"alwaysOpenLabel", Absent}, openLabel{"openLabel", Absent},
        closeLabel{"closeLabel", Absent}, scheduleButton{"scheduleButton", Absent};
    Bound<SceneObject> scoreObject{"scoreObject", Absent}, createDuelRoomButton{"createDuelRoomButton", Absent},
        eventRankingButton{"eventRankingButton", Absent}, rewardsButton{"rewardsButton", Absent};
    Bound<SceneObject> highScoreObject{"highScoreObject", Absent}, mapBtnRootObj{"mapBtnRootObj", Absent},
        mapBtnPrefabRootObj{"mapBtnPrefabRootObj", Absent};
    Bound<Label> mapBtnMapNameLabel{"mapBtnMapNameLabel", Absent};
    Bound<Label> currentNorwendExteriorName{"currentNorwendExteriorName", Absent};
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};
    Bound<UIColosseumDeckPages> decks{"decks"};
    Bound<UIColosseumRankingList> ranking{"ranking"};

    using Me = UIColosseumMenu;
    Handler onClickStart_{"OnClickVersusPersonStart", this, &Me::OnClickVersusPersonStart},
        onClickEdit_{"OnClickTeamEdit", this, &Me::OnClickTeamEdit},
        onClickRoom_{"OnClickCreateDuelRoom", this, &Me::OnClickCreateDuelRoom, Absent},
        onClickHistory_{"OnClickBattleHistory", this, &Me::OnClickBattleHistory, Absent},
        onClickWorldHistory_{"OnClickWorldHistory", this, &Me::OnClickWorldHistory, Absent},
        onClickRanking_{"OnClickRanking", this, &Me::OnClickRanking, Absent},
        onClickMap_{"OnClickMapButton", this, &Me::OnClickMapButton, Absent},
        onClickExterior_{"OnClickExteriorButton", this, &Me::OnClickExteriorButton, Absent},
        onClickEventRanking_{"OnClickEventRanking", this, &Me::OnClickEventRanking, Absent},
        onClickShop_{"OnClickShop", this, &Me::OnClickShop, Absent},
        onClickHelp_{"OnClickDetailHelp", this, &Me::OnClickDetailHelp, Absent},
        onClickQuestion_{"OnClickQuestion", this, &Me::OnClickQuestion, Absent},
        onClickSchedule_{"OnClickSchedule", this, &Me::OnClickSchedule, Absent};
    BackHandler onClickCross_{"OnClickCrossButton", this, &Me::OnClickCrossButton};

    Ref<SceneObject> mapBanner_;
    Shared<Game::NewResources::LoadNotification<Prefab>> mapBannerLoad_;

    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar,
                        WindowIndex::ExpandMap, WindowIndex::ChatWindow, WindowIndex::GuildWindow}};
};
