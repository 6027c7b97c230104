/*
 * Fills a window with filter sections, whose views are made from prefabs and kept in a pool for
 * reuse. Setup adds a section at once if a free view of its resource is pooled; otherwise it
 * starts a load, and OnLoad makes the view and adds it later. OK lets each current section report
 * its decision and then calls the callback given to Setup. Hiding the window disposes the current
 * sections and drops the load handles, while the views stay pooled.
 */
#include "CommonFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CommonFilterWindow);

// May be called again for other sections. Pooled views are added before loads that finish later,
// so the current sections needn't follow the order of the providers.
void CommonFilterWindow::Setup(const std::string& windowName, const std::vector<FilterLayoutProvider>& providers,
                               const OnOK& onClickOK) {
    onClickOK_ = onClickOK;
    loads_.clear();
    currents_.clear();
    // An inactive view counts as free, so this releases all of them for TryGetAvailableCache.
    UIUtility::SetActiveObjects(pool_, false);
    windowTitleLabel->text = windowName;
    for (const auto& provider : providers) {
        if (auto* view = TryGetAvailableCache(provider.resource_id)) {
            Add(*view, provider);
            continue;
        }
        // The window holds the handle in loads_ until the next Setup or until it is hidden.
        loads_.push_back(Game::NewResources::LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(
            this, [this, provider](const Shared<Prefab>& prefab) { OnLoad(prefab, provider); })));
        Game::NewResources::ResourcesManager::GetInstance().DataLoad(provider.resource_id, loads_.back());
    }
    Reposition();
}

SceneObject& CommonFilterWindow::LayoutRoot() const {
    return table->GetObject();
}

AbstractFilterLayoutView* CommonFilterWindow::TryGetAvailableCache(ResourceID id) {
    for (const auto& view : pool_)
        if (view && view->GetResourceID() == id && !view->GetObject().IsActive()) {
            // Marks the view as taken, so two providers with the same resource get two different
            // views.
            view->GetObject().SetActive(true);
            // With 3 pooled views this asks for index 3, behind indices 0 to 2, so that reused
            // sections line up in the order they are taken.
            view->GetObject().SetSiblingIndex(static_cast<int>(pool_.size()));
            return view.Get();
        }
    return nullptr;
}

// Throws if the prefab is missing or has no filter view. The new view enters the pool before Add,
// so it can be reused even if Add turns the section down.
void CommonFilterWindow::OnLoad(const Shared<Prefab>& prefab, const FilterLayoutProvider& provider) {
    auto* view = prefab ? prefab->Make(LayoutRoot()).Find<AbstractFilterLayoutView>() : nullptr;
    if (!view)
        throw std::runtime_error("no filter section for resource " +
                                 std::to_string(static_cast<int>(provider.resource_id)));
    UIUtility::SetLayer(*view, GetObject().layer);
    pool_.emplace_back(view);
    Add(*view, provider);
}

void CommonFilterWindow::Add(AbstractFilterLayoutView& view, const FilterLayoutProvider& provider) {
    if (!view.Initialize(provider, scrollView->GetPanel().ViewSize(), *viewBounds)) {
        Log::Error("A filter section has more than 64 items");
        // Inactive again, the view is free for another provider and takes no part in OK or Reset.
        view.GetObject().SetActive(false);
        return;
    }
    // Listed before onInitialized runs, so a handler already finds the section in Currents().
    currents_.emplace_back(view);
    provider.onInitialized(view);
    view.ApplyDrawSeparator();
    Reposition();
}

void CommonFilterWindow::Reposition() {
    scrollView->ResetPosition();
    table->Reposition();
}

void CommonFilterWindow::OnHidden() {
    // currents_ is emptied first, so the loop runs over its own list and whatever Dispose sets off
    // sees no current sections.
    for (const auto& view : std::exchange(currents_, {}))
        if (view)
            view->Dispose();
    loads_.clear();
}

void CommonFilterWindow::OnClickOK() {
    const auto views = currents_;  // a handler may close the window
    for (const auto& view : views)
        if (view)
            view->OnDecided();
    onClickOK_(*this);
}

// Only clears the ticks; OnDecided isn't called until OK is pressed.
void CommonFilterWindow::OnClickReset() {
    for (const auto& view : currents_)
        view->SetSelectedBit(AbstractFilterLayoutView::NONE);
}

void CommonFilterWindow::OnClickClose() {
    Close();
}
