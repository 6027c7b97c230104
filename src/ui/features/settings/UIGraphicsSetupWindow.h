#pragma once
#include "core/settings/SettingsBefore.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Where the player picks one of five qualities. Each is a set of graphics settings, written as soon as it is picked;
// they take effect with ApplyConfig. Without a confirmation all is as it was when the window opened.
class UIGraphicsSetupWindow : public WindowBase {
public:
    enum class GraphicsQuality { Low = 0, Normal = 10, Good = 15, High = 20, Lowest = 30 };
    // Stored in place of one where single settings differ from it: the player's, or a finer picture for the device.
    static constexpr int kOwnQuality = -1, kDeviceQuality = -2;

    static GraphicsQuality GetFirstRecommendationQuality() { return GraphicsQuality::Low; }
    static GraphicsQuality QualityOfDevice();               // that it draws well
    static void ChooseForDevice();                          // the same, in as many pixels as it can
    static void RememberTest(GraphicsQuality recommended);  // a device that was slow gets no more pixels than others
    static GraphicsQuality ChosenQuality();  // by the player or for his device; none of them where he has his own
    static void SetQualitySettings(GraphicsQuality quality);
    static void SetQualitySettings(GraphicsQuality quality, Norwend::Zoz::SettingsBefore& before);
    static void ApplyConfig();

    static void Show(bool canCancel);
    // That of the device is chosen already, and the player may take it or not.
    static void Suggest(const Callback<>& wayBack);
    void Open() override;
    void Close() override;
    void OpenCancelButton(bool open);  // there is a way back; at the first set-up there is none
    void SelectQuality(GraphicsQuality quality);
    std::optional<GraphicsQuality> GetSelectedQuality() const;

private:
    void OnRemoved() override { before_.GiveBack(); }
    struct QualityInfo {
        Setting<GraphicsQuality> quality{"quality"};
        Bound<SceneObject> selectedObject{"selectedObject", Absent};
    };

    void OnClickHigh() { SelectQuality(GraphicsQuality::High); }
    void OnClickGood() { SelectQuality(GraphicsQuality::Good); }
    void OnClickNormal() { SelectQuality(GraphicsQuality::Normal); }
    void OnClickLow() { SelectQuality(GraphicsQuality::Low); }
    void OnClickLowest() { SelectQuality(GraphicsQuality::Lowest); }
    void OnClickConfirm();
    void OnClickCancel();

    Norwend::Zoz::SettingsBefore before_;
    std::optional<GraphicsQuality> qualityBefore_;
    bool wereNorwendsShown_ = false, isSuggesting_ = false;
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};
    GroupList<QualityInfo, 5> infos{"infos"};
    Bound<SceneObject> okCancelBtnObj{"okCancelBtnObj"}, okBtnObj{"okBtnObj"},
        suggestionLabel{"suggestionLabel", Absent}, finerLabel{"finerLabel", Absent},
        ownQuality{"ownQuality", Absent};  // while none is chosen
    Handler onClickHigh_{"OnClickHigh", this, &UIGraphicsSetupWindow::OnClickHigh};
    Handler onClickGood_{"OnClickGood", this, &UIGraphicsSetupWindow::OnClickGood};
    Handler onClickNormal_{"OnClickNormal", this, &UIGraphicsSetupWindow::OnClickNormal};
    Handler onClickLow_{"OnClickLow", this, &UIGraphicsSetupWindow::OnClickLow};
    Handler onClickLowest_{"OnClickLowest", this, &UIGraphicsSetupWindow::OnClickLowest};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIGraphicsSetupWindow::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIGraphicsSetupWindow::OnClickCancel};
};
