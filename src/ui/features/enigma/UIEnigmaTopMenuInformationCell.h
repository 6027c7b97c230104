#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"

class Button;
class Label;
class ProgressBar;
class TweenAlpha;
class UIEnigmaEffectiveInfo;
class UIEnigmaHistoryMap;
class UINotificationBadgeController;

namespace Norwend::Models {
struct EnigmaTopMenuInformation;
}

// All about one Enigma, with the way into it.
class UIEnigmaTopMenuInformationCell : public NorwendBehaviour {
public:
    void SetUp(const Norwend::Models::EnigmaTopMenuInformation& info);

private:
    void ShowHistory();
    void SetSkipButton(bool canAttack);
    void SetStartButton(const Norwend::Network::mission_protocol::enigma_status_information_struct& status);
    void SetProgressData(std::uint32_t current, std::uint32_t max);
    void ConfirmLeavingArea();
    void RequestStart();

    void OnClickStartButton();
    void OnClickSkipButton();
    void OnClickEnemyInformationButton();
    void OnShowEventHistory();

    Bound<Label> nameLabel{"nameLabel"}, recommendBattlePowerLabel{"recommendBattlePowerLabel"},
        playerCountLabel{"playerCountLabel"}, progressRateLabel{"progressRateLabel"},
        startButtonLabel{"startButtonLabel"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Button> startButton{"startButton"}, skipButton{"skipButton"}, historyButton{"historyButton"};
    Bound<UIEnigmaHistoryMap> historyMap{"historyMap"};
    Bound<UIEnigmaEffectiveInfo> effectiveInfo{"effectiveInfo"};
    Bound<TweenAlpha> playerCountTween{"playerCountTween"};
    Bound<UINotificationBadgeController> historyBadgeController{"historyBadgeController"};
    using Me = UIEnigmaTopMenuInformationCell;
    Handler onClickStartButton_{"OnClickStartButton", this, &Me::OnClickStartButton},
        onClickSkipButton_{"OnClickSkipButton", this, &Me::OnClickSkipButton},
        onClickEnemyInformationButton_{"OnClickEnemyInformationButton", this, &Me::OnClickEnemyInformationButton},
        onShowEventHistory_{"OnShowEventHistory", this, &Me::OnShowEventHistory};
    std::uint32_t enigmaCode = 0;
};
