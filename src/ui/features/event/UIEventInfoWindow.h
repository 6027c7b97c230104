#pragma once
#include "core/assets/ResourcesManager.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// What the player has of an event's currency.
class UIEventInfoCurrency : public NorwendBehaviour {
public:
    void Setup();

private:
    void OnShown() override;
    Setting<std::uint64_t> currencyCode{"currencyCode"};
    Bound<UIItemDataIcon> currencyIcon{"currencyIcon"};
    Bound<Label> currencyLabel{"currencyLabel"};
};

// The layout of an event's pages, with all that stands on them.
class UIEventInfoPage : public NorwendBehaviour {
public:
    void Setup(std::uint32_t eventCode);
    void ShowPage(std::size_t index);
    std::size_t GetPageMax() const { return pageObjs.size(); }

private:
    BoundList<SceneObject> pageObjs{"pageObjs", 0};
};

// All that an event offers. What that is, its own layouts say: a title, and pages with buttons, currencies and lists.
class UIEventInfoWindow : public WindowBase {
public:
    static void OpenFor(std::uint32_t eventCode) { OpenOn(eventCode, 0); }
    static void OpenOn(std::uint32_t eventCode, int page);
    void Setup(std::uint32_t eventCode, int page);
    int Page() const { return nowPage; }
    bool IsInitialize() const { return initializeState == INITIALIZE_END; }  // both layouts have arrived
    void OnClose() { Close(); }

protected:
    void Closed() override;

private:
    static constexpr int INITIALIZE_END = 2;
    void Clear();
    void OnTitle(const Shared<Prefab>& layout);
    void OnPages(const Shared<Prefab>& layout);
    void Turn(int step);
    void OnClickRightButton() { Turn(1); }
    void OnClickLeftButton() { Turn(-1); }

    Bound<SceneObject> titleRootObj{"titleRootObj"}, pageRootObj{"pageRootObj"}, arrowRightObj{"arrowRightObj"},
        arrowLeftObj{"arrowLeftObj"}, emptyLabel{"emptyLabel"};
    BackHandler onClose_{"OnClose", this, &UIEventInfoWindow::OnClose};
    Handler onClickRightButton_{"OnClickRightButton", this, &UIEventInfoWindow::OnClickRightButton, Absent};
    Handler onClickLeftButton_{"OnClickLeftButton", this, &UIEventInfoWindow::OnClickLeftButton, Absent};

    std::uint32_t eventCode_ = 0;
    int initializeState = 0, nowPage = 0;
    Ref<SceneObject> objTitle, objPage;
    Ref<UIEventInfoPage> pageData;
    Norwend::Zoz::LoadHandle<Prefab> titleLoad_, pageLoad_;
};
