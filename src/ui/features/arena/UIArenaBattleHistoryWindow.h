#pragma once
#include "ArenaParts.h"
#include "core/WindowIndex.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;

// One of the two who have met in a battle of the arena.
class UIArenaBattleHistorySide : public NorwendBehaviour {
public:
    void Setup(const std::string& name, std::uint32_t rank, bool isWinner,
               const std::vector<Norwend::Models::ArenaBattleCharacterInfo>& team);

private:
    Bound<Label> nameLabel{"nameLabel"}, rankLabel{"rankLabel"};
    Bound<SceneObject> winRoot{"winRoot"}, loseRoot{"loseRoot"};
    BoundList<UIArenaCharacterCell> characters{"characters", 6};
};

// Who attacked whom, and who won.
class UIArenaBattleHistoryContainer : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::ArenaBattleHistoryInfo& battle);

private:
    Bound<Label> battleTimeLabel{"battleTimeLabel"};
    Bound<UIArenaBattleHistorySide> attacker{"attacker"}, defender{"defender"};
};

// The battles that the player has fought, those in which his teams have defended him, and the latest of the world.
class UIArenaBattleHistoryWindow : public WindowBase {
public:
    void SetupAsSelfDefault();

private:
    void LoadHistory(std::uint32_t type);
    void ShowBattles(const std::vector<Norwend::Models::ArenaBattleHistoryInfo>& battles);
    void OnChangeTab();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> noHistoryRoot{"noHistoryRoot"};
    BoundList<Toggle> tabs{"tabs", 3};  // by enum_arena_battle_history_type
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIArenaBattleHistoryContainer> containerTemplate{"containerTemplate"};
    Handler onChangeTab_{"OnChangeTab", this, &UIArenaBattleHistoryWindow::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UIArenaBattleHistoryWindow::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::ArenaTopMenu, FieldMenuPart::SwitchHomeButton,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};
    std::uint32_t displayType_ = 0;
    TableRows<Norwend::Models::ArenaBattleHistoryInfo, UIArenaBattleHistoryContainer> battles_;
};
