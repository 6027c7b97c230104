#pragma once
#include <memory>

#include "ZodoSample.h"
#include "account/ZodoSystem.h"
#include "core/NorwendBehaviour.h"
#include "engine/LogFollower.h"

class Button;
class Label;
class ScrollView;
class Table;

namespace QuorveZodo::Sample {

// The screen for trying the account service by hand: tabs of buttons, switches, and a log. Start it with
// ./run --show QuorveZodo/UI/ZodoSample.prefab
class ZodoSampleGUIView : public NorwendBehaviour {
public:
    static constexpr std::size_t kLongestMessage = 1024, kLongestLog = 65535, kDroppedLog = 32768;  // characters

    Bound<Button> authTab{"authTab"}, purchaseTab{"purchaseTab"}, debugModeButton{"debugModeButton"},
        apiModeButton{"apiModeButton"}, sendReceiptModeButton{"sendReceiptModeButton"},
        consumeModeButton{"consumeModeButton"};

    void AddLog(const std::string& message);
    void SwitchTab(const Callback<>& tab);  // empties the place for buttons, then fills it
    void SetAppTab(const std::string& name, const Callback<>& action);
    void AddButton(const std::string& name, const Callback<>& callback);
    void RefreshFooterButtons(bool debugEnabled, bool logAPIEnabled, bool sendReceiptEnabled, bool consumeEnabled);
    const std::string& LogText() const { return log_; }

private:
    void OnWake() override;
    void ClearLog();
    Routine ScrollToEnd();

    Bound<Button> appTab{"appTab"}, clearLogButton{"clearLogButton"};
    Bound<Table> buttonArea{"buttonArea"};
    Bound<ScrollView> logArea{"logArea"};
    Bound<Label> logText{"logText"};
    Template<Button> buttonTemplate{"buttonTemplate"};
    Callback<> appTabAction_;
    std::string log_;
    RoutineHandle scrolling_;
};

class ZodoSampleGUIController : public NorwendBehaviour {
public:
    void Initialize(const std::string& configName);  // the first environment stays for the whole run
    ZodoSample& Zodo();                              // chooses one when nobody has yet

private:
    using Operation = void (ZodoSample::*)();
    struct Entry {
        const char* name;
        Operation operation;
    };
    void OnFirstFrame() override;
    void Switch(Button& button, bool (*get)(), void (*set)(bool));
    void RefreshFooter();
    void Open(void (ZodoSampleGUIController::*tab)());
    void AddTab(const char* name, void (ZodoSampleGUIController::*tab)());
    void AddOperations(std::initializer_list<Entry> entries);
    void AddTabButton(const char* name, void (ZodoSampleGUIController::*tab)());
    void AddQuitButton();

    void OpenEnvironmentTab();
    void OpenTitleTab();
    void OpenGameTab();
    void OpenShopTab();
    void OpenAuthTab();
    void OpenPurchaseTab();
    void Login();
    void ListProducts(int tab);

    Bound<ZodoSampleGUIView> view{"view"};
    std::unique_ptr<ZodoSample> zodo_;
    std::string configName_;
    int tab_ = 0;  // counts those that were opened: what comes late is for one before
    ZodoSystem::LogHandle logHandle_;
};

// Copies the errors of the whole program into the log of the screen.
class UnhandledLogController : public NorwendBehaviour {
private:
    void OnShown() override { follower_ = std::make_unique<Log::Follower>(); }
    void OnHidden() override { follower_.reset(); }
    void OnFrame() override;

    Bound<ZodoSampleGUIView> view{"view"};
    std::unique_ptr<Log::Follower> follower_;
};

// Keeps a widget within the part of the screen that no notch or corner covers.
class SafeAreaContentFitter : public NorwendBehaviour {
public:
    // The part of the screen, each side as a fraction of it: (0, 0, 1, 1) is the whole.
    static Rect Anchors(const Rect& safeArea, Vector2 screen);

private:
    void OnWake() override;
};

}  // namespace QuorveZodo::Sample
