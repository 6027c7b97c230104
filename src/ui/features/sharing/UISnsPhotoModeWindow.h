#pragma once
#include "PhotoFilters.h"
#include "UISnsConfirmDialog.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Sprite;

// A button that hides one kind of what is in the field.
class UIPhotoFilter : public NorwendBehaviour {
public:
    Setting<PhotoFilters::FilterType> type{"type"};
    Bound<Sprite> mark{"mark"};  // seen while that kind is
    Callback<PhotoFilters::FilterType> onClick;

private:
    void OnClickFilterIcon() { onClick(type); }
    Handler onClickFilterIcon_{"OnClickFilterIcon", this, &UIPhotoFilter::OnClickFilterIcon};
};

// The field as a studio: the stick moves the view in place of the player, whole kinds of what is there can be hidden,
// and a picture of it is kept or shown to others.
class UISnsPhotoModeWindow : public WindowBase {
public:
    static void EnterPhotoMode();
    static bool IsPhotoMode() { return static_cast<bool>(objSnsCamera); }
    static Ref<SceneObject> ObjSnsCamera() { return objSnsCamera; }  // what the camera looks at

    void Open() override;
    void Close() override;
    std::vector<FieldActionType> UsingKeyCodes() const override {
        using enum FieldActionType;  // the last ones would open what is hidden meanwhile
        return {SnsPhotoMode, BullCharge, AutoMove, ExpandMap, SwitchDisplayHUD, Chat1, Chat2};
    }

protected:
    bool HighPriority() const override { return true; }

private:
    static constexpr int refreshRate = 15;  // frames
    void OnWake() override;
    void OnFrame() override;
    void OnRemoved() override { EndPhotoMode(); }
    void BeginPhotoMode();
    void EndPhotoMode();

    void OnClickFilter(PhotoFilters::FilterType type);
    void OnClickPhoto();
    Routine TakePhoto();
    void ShowShooting(bool isShooting);
    void OnClickRetake() { ShowShooting(true); }
    void OnClickSave();
    void OnClickTwitter();
    void OnClickFacebook();
    void OnClickOrison();
    void OnClickEmotion();
    void OnClickClose();

    Bound<TextureWidget> screenShotTexture{"screenShotTexture"};
    Bound<SceneObject> objRootPhotoMode{"objRootPhotoMode"}, objRootSaveMode{"objRootSaveMode"};
    BoundList<UIPhotoFilter> filterButtons{"filterButtons", PhotoFilters::kCount};
    Bound<Button> btnSave{"btnSave"};
    using Me = UISnsPhotoModeWindow;
    Handler onClickPhoto_{"OnClickPhoto", this, &Me::OnClickPhoto},
        onClickRetake_{"OnClickRetake", this, &Me::OnClickRetake}, onClickSave_{"OnClickSave", this, &Me::OnClickSave},
        onClickTwitter_{"OnClickTwitter", this, &Me::OnClickTwitter},
        onClickFacebook_{"OnClickFacebook", this, &Me::OnClickFacebook},
        onClickOrison_{"OnClickOrison", this, &Me::OnClickOrison},
        onClickEmotion_{"OnClickEmotion", this, &Me::OnClickEmotion};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlurForceOpen, ScreenState::Hide3DUI, WindowIndex::FieldMenu,
                        WindowIndex::GameMenu, WindowIndex::ChatWindow, WindowIndex::OthersPopupMenuWindow,
                        WindowIndex::ExpandMap, WindowIndex::SnsPhotoAutoMoveWindow, WindowIndex::NorwendAlertDuvar}};

    PhotoFilters filters_;
    SharedPicture picture_;  // that was taken last
    int refreshCount = 0;
    bool camEnable = true;    // before
    bool hasCamera_ = false;  // which is given back, also when what it looks at has gone
    static inline Ref<SceneObject> objSnsCamera;
};

// Nothing but the field, while the player's character walks by itself.
class UISnsPhotoAutoMoveWindow : public WindowBase {
public:
    static void Switch();  // opens or closes it

private:
    void OnClickClose() { Switch(); }
    BackHandler onClickClose_{"OnClickClose", this, &UISnsPhotoAutoMoveWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlurForceOpen, ScreenState::Hide3DUI, WindowIndex::FieldMenu,
                        WindowIndex::ChatWindow, WindowIndex::OthersPopupMenuWindow, WindowIndex::ExpandMap}};
};
