#pragma once
#include "app/AccessPoint.h"
#include "core/assets/ResourcesManager.h"
#include "ui/windows/CommunicationWaiting.h"

class Label;
class UILoginSupportMenu;
class UIWorldList;
class Widget;

// The title's window: asks the gate server whether this client may play and which worlds there are, takes the world
// chosen last or lets the player choose, and starts the login with a tap.
class LoginWindow : public WindowBase {
public:
    static void Show();  // made when it isn't there
    void Open() override;

private:
    static constexpr const char* NoneSeasonName = "Standard";
    using World = Shared<const Norwend::Zoz::WorldConnectionInfo>;

    void OnFirstFrame() override;
    void OnShown() override;
    void OnHidden() override;

    // Version, reviewers' versions and worlds, behind the waiting overlay. Every failure leads back to Open.
    void CheckGateMetadata(const Callback<>& onComplete);
    void OnGateError(const std::string& reason);
    void OnOpened();
    void ChooseWorld();
    void OnSelectionWorld(World world);
    Routine Apply(World world);
    Routine ApplyAndLogin(World world);
    void ConfigureAccounts(const Norwend::Zoz::WorldConnectionInfo& world);
    void ShowTitleImage();
    void ReleaseTitle();
    void SetMaintenance(bool isMaintenance);
    void OnTap();
    void OnLoginStart();
    void OnLoginCancel();

    void OnClickBackGround();
    void OnClickSelectWorld();
    void OnClickSupportMenu();
    void OnBackButtonEvent();

    Bound<Label> versionLabel{"versionLabel"};
    Bound<SceneObject> loginMenu{"loginMenu"};
    Bound<UIWorldList> worldList{"worldList"};
    Bound<UILoginSupportMenu> supportMenu{"supportMenu"};
    Bound<SceneObject> selectWorldObject{"selectWorldObject"};
    Bound<Label> selectWorldLabel{"selectWorldLabel"};
    Bound<SceneObject> maintenanceHideObject{"maintenanceHideObject"}, maintenanceObject{"maintenanceObject"};
    Bound<SceneObject> imageRoot{"imageRoot"};
    Bound<Widget> titleLogoWidget{"titleLogoWidget"};
    Handler onClickBackGround_{"OnClickBackGround", this, &LoginWindow::OnClickBackGround, Absent};
    Handler onClickSelectWorld_{"OnClickSelectWorld", this, &LoginWindow::OnClickSelectWorld, Absent};
    Handler onClickSupportMenu_{"OnClickSupportMenu", this, &LoginWindow::OnClickSupportMenu, Absent};
    BackHandler onBackButtonEvent_{"OnBackButtonEvent", this, &LoginWindow::OnBackButtonEvent, Absent};

    std::string loadedSeasonName_;
    Ref<SceneObject> titleImage_;
    std::uint32_t preparedWorldId_ = 0;  // whose accounts and tables are there; none for one in maintenance
    bool isWaitingForGate_ = false;
    CommunicationWaiting::Hold connecting_;
};
