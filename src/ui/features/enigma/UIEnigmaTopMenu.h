#pragma once
#include <vector>

#include "core/WindowIndex.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIEnigmaSeasonTime;
class UIEnigmaTopMenuInformation;
class UINotificationBadgeController;

namespace Norwend::Models {
struct EnigmaTopMenuInformation;
}

// The Enigmas of the season, and how the guild does in them.
class UIEnigmaTopMenu : public WindowBase {
public:
    using Statuses = std::vector<Norwend::Network::mission_protocol::enigma_status_information_struct>;
    using Time = Norwend::Network::mission_protocol::enigma_time_information_struct;
    using Score = Norwend::Network::mission_protocol::enigma_score_information_struct;
    using Treasures = std::vector<Norwend::Network::mission_protocol::enigma_treasure_information_struct>;

    void Init(std::uint32_t seasonCode, const Statuses& statusInfos, const Time& timeInfo, const Score& scoreInfo,
              const Treasures& treasureInfos);
    void Open() override;

private:
    void OnShown() override;
    void UpdatePointLabel();
    void SetEnigmaBoardBadge(bool isActive);
    void ShowPages(const std::vector<Norwend::Models::EnigmaTopMenuInformation>& infos);

    void OnClickCloseButton();
    void OnClickRankingButton();
    void OnClickRewardButton();
    void OnClickBoardButton();
    void OnClickShopButton();
    void OnClickHelpButton();
    void OnClickScheduleButton();

    Bound<Label> titleLabel{"titleLabel"}, scoreLabel{"scoreLabel"}, pointLabel{"pointLabel"};
    Bound<UIEnigmaSeasonTime> seasonTime{"seasonTime"};
    Bound<UIEnigmaTopMenuInformation> topMenuInformation{"topMenuInformation"};
    Bound<UINotificationBadgeController> boardBadgeController{"boardBadgeController"};
    using Me = UIEnigmaTopMenu;
    BackHandler onClickCloseButton_{"OnClickCloseButton", this, &Me::OnClickCloseButton};
    Handler onClickRankingButton_{"OnClickRankingButton", this, &Me::OnClickRankingButton},
        onClickRewardButton_{"OnClickRewardButton", this, &Me::OnClickRewardButton},
        onClickBoardButton_{"OnClickBoardButton", this, &Me::OnClickBoardButton},
        onClickShopButton_{"OnClickShopButton", this, &Me::OnClickShopButton},
        onClickHelpButton_{"OnClickHelpButton", this, &Me::OnClickHelpButton},
        onClickScheduleButton_{"OnClickScheduleButton", this, &Me::OnClickScheduleButton};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::GameMenu, WindowIndex::CharacterWindow}};

    Score scoreInfo;
    Treasures treasureInfos;
    RoutineHandle asking_;
};
