/*
 * Keeps a list of announced raids and an index to the one displayed. A network reply replaces the
 * list, the arrows move the index, and ViewChange redraws from both. Between redraws OnFrame
 * renews only the time left, and warpPoint_ holds what the last redraw found for the warp button.
 */
#pragma once
#include "protocol/raid_feed_information_struct.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIIcon;
class UIItemDataIcon;

// The raids of the world, one at a time: where they are, how long they last, and the way there.
class UIRaidBattleFeedWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickClose() { Close(); }
    using Raids = std::vector<Norwend::Network::mission_protocol::raid_feed_information_struct>;
    void OnShown() override;
    void OnRecvRaidFeedInfo(const Raids& raids, const std::vector<std::uint32_t>& canJoin);
    void ShowJoins(bool hasEvent);
    void ViewChange();
    void ShowTime();
    void OnFrame() override { ShowTime(); }
    // Steps go forward only, as the type is unsigned; going back is done by wrapping round.
    void Turn(std::size_t steps);
    // One less than a full round: with 4 raids, 3 steps forward land on the previous one. On an
    // empty list the subtraction wraps, but Turn returns before using it.
    void OnClickArrowL() { Turn(raids_.size() - 1); }
    void OnClickArrowR() { Turn(1); }
    void OnClickWarp();

    Bound<SceneObject> objRoot{"objRoot"}, objArrowRoot{"objArrowRoot"}, objRaidIcon{"objRaidIcon"},
        objSecretIcon{"objSecretIcon"}, objJoinedIcon{"objJoinedIcon"}, lastLabelTicketObj{"lastLabelTicketObj"};
    Bound<UIIcon> raidIcon{"raidIcon"};
    Bound<UIItemDataIcon> ticketIcon{"ticketIcon"};
    Bound<Label> joinsLabel{"joinsLabel"}, labelNowTicketCount{"labelNowTicketCount"}, labelRaidName{"labelRaidName"},
        labelMapName{"labelMapName"}, labelActiveRaidTime{"labelActiveRaidTime"}, labelPage{"labelPage"};
    Bound<Button> btnWarp{"btnWarp"};
    using Me = UIRaidBattleFeedWindow;
    Handler onClickArrowL_{"OnClickArrowL", this, &Me::OnClickArrowL};
    Handler onClickArrowR_{"OnClickArrowR", this, &Me::OnClickArrowR};
    Handler onClickWarp_{"OnClickWarp", this, &Me::OnClickWarp};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidBattleFeedWindow::OnClickClose};

    Raids raids_;
    std::vector<std::uint32_t> canJoin_;  // beside them; 0: not any more
    // Stays below raids_.size() while there are raids: a new list sets it to 0, and Turn takes the
    // remainder.
    std::size_t shown_ = 0;
    std::uint32_t warpPoint_ = 0;  // near the one shown; 0: none
};
