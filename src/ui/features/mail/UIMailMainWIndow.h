#pragma once
#include "models/mail/MailInfo.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIMailInfoCellList;
class UIMailInfoCreate;
class UIMailInfoDetail;
class UIMailInfoReply;

// The player's mails: those that he got, those that he wrote, and a new one.
class UIMailMainWIndow : public WindowBase {
public:
    using Mail = Shared<Norwend::Models::MailInfo>;
    enum class TabState { ReciveList, SendList, Create, Reply, None };

    static Ref<UIMailMainWIndow> GetInstance();  // while there is one
    void Open() override;
    void Close() override;

    void OnClickReciveTab() { GoTo(TabState::ReciveList); }
    void OnClickSendTab() { GoTo(TabState::SendList); }
    void HideReciveAndOpenDetail(bool open, const Mail& mailInfo);
    void HideDetailAndOpenReply(bool open, const Mail& mailInfo);  // closed, the mail is there again

private:
    void OnChangeTab();
    void GoTo(TabState state);
    void ShowNoTab();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 3};  // in the order of TabState
    Bound<UIMailInfoCellList> mailList{"mailList"};
    Bound<UIMailInfoDetail> mailDetail{"mailDetail"};
    Bound<UIMailInfoCreate> mailCreate{"mailCreate"};
    Bound<UIMailInfoReply> mailReply{"mailReply"};
    using Me = UIMailMainWIndow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};

    TabState tabState = TabState::None;     // of a mail that is read: None
    TabState list_ = TabState::ReciveList;  // in which it stands
};
