#pragma once
#include "WindowBase.h"
#include "core/assets/ResourcesManager.h"
#include "ui/widgets/FilterLayoutView.h"

class ScrollView;

// Lets the player tick items, section by section:
//
//     WindowManager::CreateAndOpen<CommonFilterWindow>({this, &…::SetupFilter});
//     window.Setup(title, {{ResourceID::CheckboxFilterLayoutView, names, mask, true, {}, onInitialized, onDecided}},
//     …);
//
// `onClickOK` closes it; who goes back changes nothing.
class CommonFilterWindow : public WindowBase {
public:
    using OnOK = Callback<CommonFilterWindow&>;
    Bound<Label> windowTitleLabel{"windowTitleLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Widget> viewBounds{"viewBounds"};
    Bound<Table> table{"table"};  // of the sections

    void Setup(const std::string& windowName, const std::vector<FilterLayoutProvider>& providers,
               const OnOK& onClickOK);
    SceneObject& LayoutRoot() const;
    const std::vector<Ref<AbstractFilterLayoutView>>& Currents() const { return currents_; }  // as they became ready

private:
    void OnHidden() override;
    void Add(AbstractFilterLayoutView& view, const FilterLayoutProvider& provider);
    void OnLoad(const Shared<Prefab>& prefab, const FilterLayoutProvider& provider);
    AbstractFilterLayoutView* TryGetAvailableCache(ResourceID id);
    void Reposition();
    void OnClickOK();
    void OnClickReset();
    void OnClickClose();

    std::vector<Ref<AbstractFilterLayoutView>> currents_, pool_;  // the pool has all that were ever made
    std::vector<Game::NewResources::LoadHandle<Prefab>> loads_;
    OnOK onClickOK_;
    Handler onOK_{"OnClickOK", this, &CommonFilterWindow::OnClickOK};
    BackHandler onClose_{"OnClickClose", this, &CommonFilterWindow::OnClickClose};
    Handler onReset_{"OnClickReset", this, &CommonFilterWindow::OnClickReset};
};
