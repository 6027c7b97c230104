/*
 * Declares the dialog that changes a member's rank. It has two views, one to choose in and one for
 * the result, which take turns; SetUp goes back to the first.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;
class UIGuildMemberCell;

// Gives a member another rank.
class UIGuildAuthLevelUpdateDialog : public WindowBase {
public:
    void SetUp(std::uint32_t accountId);

private:
    void OnShown() override;
    void ShowMember();
    void ShowResult();
    void OnClickConfirm();
    Routine Change();
    void OnClickCancel() { Close(); }

    Bound<SceneObject> ChangeContainer{"ChangeContainer"}, ResultContainer{"ResultContainer"};
    Bound<UIGuildMemberCell> uiGuildMemberCell{"uiGuildMemberCell"};
    Bound<Label> ChangeResultLabel{"ChangeResultLabel"};
    Bound<Toggle> AuthLevelRank1Toggle{"AuthLevelRank1Toggle"}, AuthLevelAceToggle{"AuthLevelAceToggle"},
        AuthLevelSubMasterToggle{"AuthLevelSubMasterToggle"};
    using Me = UIGuildAuthLevelUpdateDialog;
    Handler onClickConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};

    // Kept from the click on, since ShowResult compares the member's rank with level_ when the
    // news comes.
    std::uint32_t accountId_ = 0, level_ = 0;  // whom it is about, and what he is to become
};
