#pragma once
#include "engine/Ptr.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UIItemDataIcon;

// Asks before the player enters a place that costs tickets. Whoever opens it reads the answer when it has closed.
class UIUseTicketSelectionWindow : public WindowBase {
public:
    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> limitTimeRoot{"limitTimeRoot", Absent};
    Bound<Label> limitTimeLabel{"limitTimeLabel"}, annotationLabel{"annotationLabel"},
        remainTicketLabel{"remainTicketLabel"}, messageLabel{"messageLabel"}, descriptionLabel{"descriptionLabel"},
        ticketNameLabel{"ticketNameLabel"};
    Bound<Toggle> checkBoxToggle{"checkBoxToggle"};   // a party is joined by itself
    Bound<SceneObject> ticketRoot{"ticket", Absent};  // where it costs any
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Button> confirmButton{"confirmButton"};

    // `distributionHour`: when there are new tickets, for who has too few.
    void SetUp(std::uint32_t worldAreaCode, int distributionHour, const std::string& title);
    void SetUpForInstanceDungeon(std::uint32_t dungeonCode, const std::string& title, bool isCheckBox);
    bool Result() const { return result_; }

private:
    struct Cost {
        std::uint64_t ticket = 0;
        std::uint32_t count = 0, limitTime = 0;
        std::string lackingMessage;
    };
    void Show(const Cost& cost, const std::string& title);
    void ShowTickets();  // the player may buy some meanwhile
    void CloseWith(bool result);
    void OnConfirmButton() { CloseWith(true); }
    void Cancel() { CloseWith(false); }
    void OnClickCheckbox();
    void OnWake() override;
    void OnShown() override;

    Cost cost_;
    bool result_ = false;
    Handler onConfirm_{"OnConfirmButton", this, &UIUseTicketSelectionWindow::OnConfirmButton, Absent};
    BackHandler onClose_{"OnCloseButton", this, &UIUseTicketSelectionWindow::Cancel};
};
