#pragma once
#include "core/NorwendBehaviour.h"
#include "core/assets/TemplateTable.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "protocol/Forward.h"

class Label;
class UINotificationBadgeController;

// A button on the page of an event. The layout says what it leads to, and whether the page comes back afterwards.
class UIEventInfoButton : public NorwendBehaviour {
public:
    enum class ButtonType {
        None,
        Shop,
        Help,
        Tutorial,
        Drama,
        Gacha,
        EventQuest,
        Story,
        WeeklyRaid,
        WorldChallenge,
        EventBossReward,
        EventWarp,
        EventEnemyLibrary,
        EventEnemyLibraryProgress,
        MultipleZodo,
        EventAchievement,
        QuestBoard,
        QuestBoardList,
        BoxLottery,
        GuildChallenge,
        EventMission
    };
    void Setup(std::uint32_t eventCode);

private:
    using WindowIndex = Game::NewResources::WindowIndex;
    using Bosses = std::vector<Norwend::Network::mission_protocol::eventboss_event_detail_struct>;
    using Enemies = std::vector<Norwend::Network::mission_protocol::eventenemylibrary_event_detail_struct>;

    // ---- What it tells
    std::vector<std::uint64_t> CheckIds() const;
    void ShowCount(std::size_t count, std::size_t total);
    void ShowClearedQuests();
    void ShowStories();
    void ShowMissions(const Enemies& events);
    bool HasOpenNotice() const;

    // ---- Where it leads to (EventInfoWays.cpp)
    void OnClickMine();
    void OpenByCode(std::uint32_t code);
    void Leave() const;  // the page
    Callback<> ToThisPage() const;
    Callback<> GetMoveCloseAction() const { return isReturn ? ToThisPage() : Callback<>(); }
    void ReturnFrom(WindowIndex window) const;  // once that has closed
    void OpenStory(std::uint64_t character) const;
    void OpenGuildChallenge(std::uint32_t code) const;
    void OpenPageByFlags() const;
    void AskForBosses(std::uint32_t event);
    void OnBosses(const Bosses& events);
    void AskForEnemies(std::uint32_t event);
    void OnEnemies(const Enemies& events);

    Setting<ButtonType> buttonType{"buttonType"};
    Setting<std::string> param1{"param1"}, param2{"param2"};
    Setting<std::vector<std::string>> param3{"param3"};
    Setting<bool> isReturn{"isReturn"};
    Setting<std::vector<std::uint64_t>> checkIds{"checkIds"};  // quests or stories that are counted, or groups of them
    Bound<Label> labelCount{"labelCount", Absent};
    Bound<UINotificationBadgeController> badge{"badge", Absent};
    Handler onClickMine_{"OnClickMine", this, &UIEventInfoButton::OnClickMine};
    std::uint32_t eventCode_ = 0, asked_ = 0;
    int page_ = 0;  // where it stands
    Following progress_, answer_;
};
