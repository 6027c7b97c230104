#pragma once
#include "protocol/guildchallenge_eventinformation_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class UIItemDataIcon;

// A thing that the guild has to bring for a step, and how much of it is there.
class UIGuildChallengeCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, std::uint64_t amount, std::uint32_t goal);

private:
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> progressLabel{"progressLabel"};
    Bound<ProgressBar> slider{"slider"};
};

// A guild brings together what is wanted, step by step, and all its members are rewarded for each.
class UIGuildChallengeInfoWindow : public WindowBase {
public:
    static void Show(std::uint32_t eventCode);
    void Setup(std::uint32_t eventCode);

private:
    using Events = std::vector<Norwend::Network::mission_protocol::guildchallenge_eventinformation_struct>;
    void Clear();
    Routine AskChallenges();
    void OnResponseGuildChallengeInformation(const Events& events);
    void SetExcellenceUserInfo(std::uint32_t accountId);
    void SetNextReward(const Events::value_type& event);
    void OnClickHelpButton();
    void OnClickRewardListButton();
    void OnClickCloseButton() { Close(); }

    Bound<Label> eventTitleLabel{"eventTitleLabel"}, eventScheduleLabel{"eventScheduleLabel"},
        eventDescriptionLabel{"eventDescriptionLabel"}, rewardStepLabel{"rewardStepLabel"},
        excellenceUserNameLabel{"excellenceUserNameLabel"}, myContributionPointLabel{"myContributionPointLabel"};
    Bound<UIItemDataIcon> rewardIcon{"rewardIcon"}, excellenceUserIcon{"excellenceUserIcon"};
    Bound<SceneObject> unknownIcon{"unknownIcon"}, grid{"grid"}, nextStepRoot{"nextStepRoot"},
        allCompletedRoot{"allCompletedRoot"};
    Template<UIGuildChallengeCell> cellTemplate{"cellTemplate"};
    Setting<std::string> helpURI{"helpURI"};
    using Me = UIGuildChallengeInfoWindow;
    Handler onHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton, Absent},
        onRewards_{"OnClickRewardListButton", this, &Me::OnClickRewardListButton};
    BackHandler onClickClose_{"OnClickCloseButton", this, &Me::OnClickCloseButton};

    std::uint32_t eventCode = 0, rewardStep = 0;  // the next one; 0 until the server has answered
    CellList<UIGuildChallengeCell> cells_;
    RoutineHandle asking_;
};
