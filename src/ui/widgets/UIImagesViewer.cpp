/*
 * Reads a text of template paths, makes a page for each line that isn't empty and scrolls to the
 * page asked for. The pages are made at once and get their pictures as the templates arrive, so
 * the scroller needn't wait for them.
 */
#include "UIImagesViewer.h"

#include <sstream>

#include "ScrollPageController.h"
#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"

using Norwend::Zoz::ResourceStore;

COMPONENT(UIImagesViewer);

void UIImagesViewer::Initialize(const std::string& bundlePath, int index) {
    const int request = ++request_;
    // Walks a copy of the list, since destroying a page changes the children. The template stays,
    // as Fill copies it.
    for (auto* page : std::vector(containerRoot->Children()))
        if (page != &cellTemplate.Original())
            page->DestroyNow();
    if (const auto store = ResourceStore::Instance())
        store->LoadResourceAsync<TextAsset>(bundlePath, {this, [this, request, index](Shared<TextAsset> bundle) {
                                                             // After a second call request_ is 2, so the bundle
                                                             // of request 1 is dropped.
                                                             if (bundle && request == request_)
                                                                 Fill(bundle->bytes, index);
                                                         }});
}

void UIImagesViewer::Fill(const std::string& bundle, int index) {
    std::istringstream lines(bundle);
    std::vector<SceneObject*> pages;
    for (std::string path; std::getline(lines, path);) {
        if (path.empty())
            continue;
        auto& page = cellTemplate.Copy(*containerRoot);
        pages.push_back(&page);
        // The page owns the callback, because the next Initialize may destroy it before its
        // picture comes.
        ResourceStore::Instance()->LoadResourceAsync<Prefab>(path, {&page, [&page](Shared<Prefab> picture) {
                                                                        if (picture)
                                                                            picture->Make(page);
                                                                    }});
    }
    if (auto* grid = containerRoot->Find<Grid>())
        grid->Reposition();  // a page is found by its place
    scrollPageController->Initialize(pages);
    scrollPageController->ScrollToIndex(index);
}
