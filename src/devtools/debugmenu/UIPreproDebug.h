#pragma once
#include <array>

#include "ui/windows/WindowBase.h"

class Box;
class Button;
class Label;
class UIDebugPageBase;

class UIPreproDebugTab : public NorwendBehaviour {
public:
    Bound<Button> button{"button"};
    Bound<Label> label{"label"};
    Bound<SceneObject> mark{"mark", Absent};  // of the page that is shown
};

// The developers' menu: its tabs, and the page of one of them. UIDebugPageBase tells how a page is written.
class UIPreproDebug : public WindowBase {
public:
    struct PageItem {
        const char* ButtonName;  // also what is remembered of the last page
        const char* TemplatePath;
        Color ButtonColor = Color::White();
    };
    static constexpr std::size_t kPages = 33;
    static const std::array<PageItem, kPages> pageItems;  // in the order of their tabs
    static constexpr const char* PrevDisplayPageNameKey = "UIPreproDebugPrevPage";
    static constexpr const char* DefaultInitPageName = "Area";

    void OpenPage(const PageItem& item);
    Ref<UIDebugPageBase> currentPage;

    // Nothing else can be touched while the text is there; an empty one ends that.
    void Cover(const std::string& text);
    bool IsCovered() const;

private:
    void OnWake() override;
    void OnShown() override;
    void ForgetPages();  // their lists are of other tables
    void OnClickClose();

    Template<UIPreproDebugTab> tabButtonBase{"tabButtonBase"};
    Bound<Box> tabsTable{"tabsTable"};
    Bound<SceneObject> pageRoot{"pageRoot"}, cover{"cover"};
    Bound<Label> coverLabel{"coverLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIPreproDebug::OnClickClose};

    const PageItem* currentItem_ = nullptr;
    std::array<Ref<UIPreproDebugTab>, kPages> tabs_;
    std::array<Ref<UIDebugPageBase>, kPages> pages_;  // made when they are first shown
};
