/*
 * Declares the list of teams that may be attacked and the row for one of them. A row works on its
 * own copy of the opponent, while the window holds the table and the time of the next refresh.
 * Setup is both the way to open the window with an offer and the callback for a refreshed one.
 */
#pragma once
#include "ArenaParts.h"
#include "core/WindowIndex.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Sprite;
class UIIcon;

// A team that may be attacked.
class UIArenaOpponentContainer : public NorwendBehaviour {
public:
    using Opponent = Norwend::Models::ArenaOpponentDeckInfo;
    // Has to run before the handlers, which read opponent_ unchecked.
    void Setup(const Opponent& opponent);
    static void ShowTeam(const Opponent& opponent);  // in a window of its own

private:
    void OnClickViewDeck() { ShowTeam(*opponent_); }
    // Opens the confirmation only while an attack team is left, else a dialog.
    void OnClickBattle();

    Bound<Sprite> levelSprite{"levelSprite"};
    Bound<Label> playerNameLabel{"playerNameLabel"}, guildLabel{"guildLabel"}, defeatScorelabel{"defeatScorelabel"},
        bpLabel{"bpLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    // A team with fewer characters hides the cells left over.
    BoundList<UIArenaCharacterCell> charaIconList{"charaIconList", 6};
    // Used when the level gives no visible color.
    Setting<Color> plainNameColor{"plainNameColor", Color::Black()};
    Handler onClickView_{"OnClickViewDeck", this, &UIArenaOpponentContainer::OnClickViewDeck},
        onClickBattle_{"OnClickBattle", this, &UIArenaOpponentContainer::OnClickBattle};
    std::optional<Opponent> opponent_;
};

// The teams that may be attacked. After a while there may be others.
class UIArenaOpponentWindow : public WindowBase {
public:
    using Opponents = std::vector<Norwend::Models::ArenaOpponentDeckInfo>;
    // Replaces all rows and starts the wait again.
    void Setup(const Opponents& offer);
    void StartUpdateTimeLeftLabelRoutine();  // until then

private:
    void OnShown() override;
    void OnFrame() override;
    // Clears the refresh time in the model, provided the model still exists.
    void OnRemoved() override;
    void OnClickRefesh();
    void OnClickClose();

    Bound<CarouselTableView> opponents{"opponents"};
    // Marked as one that may be absent, so it is switched through UIUtility::SetActive and not
    // directly.
    Bound<SceneObject> emptyLabel{"emptyLabel", Absent};
    Template<UIArenaOpponentContainer> cellTemplate{"cellTemplate"};
    Bound<Label> refreshTimeLeftLable{"refreshTimeLeftLable"};
    Bound<Button> refreshBtn{"refreshBtn"};
    Handler onClickRefresh_{"OnClickRefesh", this, &UIArenaOpponentWindow::OnClickRefesh};
    BackHandler onClickClose_{"OnClickClose", this, &UIArenaOpponentWindow::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::ArenaTopMenu, WindowIndex::ChatWindow,
         FieldMenuPart::SwitchHomeButton, FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};
    std::uint64_t refreshAt_ = 0;  // the server's time; 0: now
    TableRows<Norwend::Models::ArenaOpponentDeckInfo, UIArenaOpponentContainer> rows_;
};
