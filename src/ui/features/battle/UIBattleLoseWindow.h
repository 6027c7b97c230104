#pragma once
#include "battle/party/BattleResults.h"
#include "core/NorwendBehaviour.h"

class Label;

// A battle is lost. The player gives up, or fights on: for stones, or where the battle allows another try. Who doesn't
// decide in time has given up.
class UIBattleLoseWindow : public NorwendBehaviour {
public:
    void Init(const DataResultLose& result);
    bool IsMove() const { return isMove_; }
    std::uint32_t Response() const { return response_; }  // enum_battle_lose_response
    static std::string GetRetryDescriptionText(std::uint32_t loseType, std::uint32_t buffCount,
                                               std::uint32_t buffLimit);

private:
    void OnFrame() override;
    void OnHidden() override;
    void Decide(std::uint32_t response);  // the first outcome counts
    void OnGiveUpButton();
    void OnLeave();
    void OnRetryButton();
    void OnClickRetry();
    void ConfirmRetire();
    void OpenPurchase();
    void Revive();

    Bound<SceneObject> objContinue{"objContinue"}, objNotContinue{"objNotContinue"}, objRetry{"objRetry"};
    Bound<Label> timeoutLabel{"timeoutLabel"}, descriptionLabel{"descriptionLabel"},
        retryDescriptionLabel{"retryDescriptionLabel"};
    bool isMove_ = false;
    std::uint32_t response_ = 0, loseType_ = 0, useStone_ = 0;
    double until_ = 0;
    Handler onGiveUpButton_{"OnGiveUpButton", this, &UIBattleLoseWindow::OnGiveUpButton};
    Handler onLeave_{"OnLeave", this, &UIBattleLoseWindow::OnLeave};
    Handler onRetryButton_{"OnRetryButton", this, &UIBattleLoseWindow::OnRetryButton};
    Handler onClickRetry_{"OnClickRetry", this, &UIBattleLoseWindow::OnClickRetry};
};
