#pragma once
#include <optional>

#include "BackHandler.h"
#include "core/NorwendBehaviour.h"
#include "core/assets/TemplateTable.h"
#include "core/input/KeyInputUIPriorityManager.h"
#include "engine/ActiveAnimation.h"

class Panel;
class WindowBase;

using Game::NewResources::ResourceID;
using Game::NewResources::WindowIndex;
using Norwend::Zoz::FieldActionType;

using WindowTags = std::int32_t;  // what a window belongs to: bits of WindowTag

using WindowChangeAction = Callback<WindowBase&>;

// Every window. It is opened and closed again and again; whatever one opening leaves behind meets the next.
//
//     class UIShopWindow : public WindowBase {
//         Bound<Label> title{"title"};
//         void OnClickClose() { Close(); }
//         BackHandler onClickClose{"OnClickClose", this, &UIShopWindow::OnClickClose};  // a button, and the back key
//     };
//     COMPONENT(UIShopWindow);
//
// WindowManager knows how to reach it. An override of Open, Opened, Close or Closed calls the base's; the callbacks of
// the frame loop are free. A handler may close, open or destroy the window at any moment.
class WindowBase : public NorwendBehaviour, public Norwend::Zoz::IKeyInputPriorityInfo {
public:
    Bound<Animation> m_animTarget{"m_animTarget", Absent};
    Setting<std::string> m_openAnimClipName{"m_openAnimClipName", "Open"},
        m_closeAnimClipName{"m_closeAnimClipName", "Close"};
    Setting<PlayDirection> m_openAnimDirection{"m_openAnimDirection"}, m_closeAnimDirection{"m_closeAnimDirection"};
    // What goes while the window is hidden for others' sake; without any, all that is directly below it.
    BoundList<Panel> hideTargetPanelsForTemporarily{"hideTargetPanelsForTemporarily", 0};
    BoundList<SceneObject> hideTargetObjectsForTemporarily{"hideTargetObjectsForTemporarily", 0};

    WindowChangeAction ActionOnOpen, ActionOnOpened, ActionOnClose, ActionOnClosed;
    std::optional<WindowIndex> previousWindow;   // opened again when this one closes, where the window does so
    std::optional<WindowIndex> ThisWindowIndex;  // its place in the manager; none for windows of other owners

    // ---- Opening and closing
    virtual void Open();
    virtual void Close();
    virtual void ReOpen();  // asked of an open window: only one that is about to close opens anew
    virtual void ReClose() {}
    static void OpenWnd(WindowBase* window);  // nothing for no window
    static void CloseWnd(WindowBase* window);
    bool IsOpen() const { return GetObject().IsActiveInHierarchy(); }
    bool IsOpend() const { return isOpened_ && IsOpen(); }  // its opening is over
    bool isDuringOpenAnimation() const { return step_ == Step::Opening; }
    bool isDuringCloseAnimation() const { return step_ == Step::Closing; }
    void OpenPreviousWindow() { OpenClosePreviousWindow(true); }
    void ClosePreviousWindow() { OpenClosePreviousWindow(false); }
    void OpenClosePreviousWindow(bool open);
    virtual void ClearAction();

    // ---- What it is
    virtual WindowTags GetTags() const;    // as the table of windows says
    bool IsTagged(WindowTags tags) const;  // has them all
    Ref<Panel> uiPanel() const;
    int NowPanelDepth() const;
    int DefaultPanalDepth() const { return defaultPanelDepth_; }

    // ---- Hidden for others' sake. It stays open, and gets back exactly what was hidden.
    virtual void TemporirityDisplay(bool show);
    bool IsTemporarilyHidden() const { return isTemporarilyHidden_; }
    virtual bool IsCallItFromTemporarilyHideCountUpdate() const { return IsOpen(); }

    // ---- Keys of the field
    std::vector<FieldActionType> UsingKeyCodes() const override { return {}; }
    void ClearKeys() override { pressedKeyCodeList_.clear(); }
    void AddPressedKey(FieldActionType code) override { pressedKeyCodeList_.push_back(code); }

    void OnDefaultBuild() override;

protected:
    Setting<bool> opensInFront{"opensInFront", true};  // of its neighbours; else its panel's depth tells
    Setting<bool> staysInFront{"staysInFront"};        // of all that opens later, too

    virtual void Opened();
    virtual void Closed();
    virtual bool HighPriority() const { return false; }  // it gets the keys while it is the last one opened

    // For windows that hide their parts themselves and end a little later.
    void ManageOpen();
    void ManageClose();
    virtual float GetManageCloseWaitTime() const { return 0.6f; }
    bool isDuringManageClose() const { return isDuringManageClose_; }

    static void PlaySE(int soundId);
    static void ObjectActivate(SceneObject* object, bool active);
    void PlayAnimation(const std::string& name, PlayDirection direction);
    bool GetKey(FieldActionType code) const;
    bool GetKeyOnHeatTime(FieldActionType code) const;  // a key that is held counts every half second
    void ResetHeatTime();

private:
    friend class WindowWatch;
    enum class Step { None, Opening, Closing };

    void Begin();
    bool PlayClip(const std::string& name, PlayDirection direction, void (WindowBase::*end)());
    void EndOpening();
    void EndClosing();
    Routine ManageCloseWait();
    void WhenShown();
    void WhenHidden();
    void Raise();
    void TakeKeys();
    std::vector<SceneObject*> HideTargets() const;

    struct HiddenPanel {
        Ref<Panel> panel;
        float alpha;
    };

    Step step_ = Step::None;
    bool isOpened_ = false, isTemporarilyHidden_ = false, isDuringManageClose_ = false;
    RoutineHandle manageCloseWait_;
    std::vector<Ref<SceneObject>> hiddenObjects_;
    std::vector<HiddenPanel> hiddenPanels_;
    std::vector<FieldActionType> pressedKeyCodeList_;
    mutable Ref<Panel> cachedPanel_;
    mutable int defaultPanelDepth_ = 0;
};
