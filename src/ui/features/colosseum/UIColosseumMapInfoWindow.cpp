/*
 * Shows the name of a map and loads its picture by template number; help opens a web page.
 */
#include "UIColosseumMapInfoWindow.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ColosseumMapData.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

using namespace Game::NewResources;

COMPONENT(UIColosseumMapInfoWindow);

void UIColosseumMapInfoWindow::SetUp(const NorwendData::ColosseumMapData& map) {
    mapNameLabel->text = map.mapName.Str();
    // The picture of an earlier map goes first, so a second SetUp doesn't lay one over the other.
    UIUtility::DeleteObject(objView_);
    viewLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& view) {
        // The load may give null; the place then stays empty.
        if (view)
            objView_ = view->Make(*rootViewObj);
    }));
    ResourcesManager::GetInstance().LoadColosseumMapInfoTemplate(map.templateNo, viewLoad_);
}
void UIColosseumMapInfoWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::ColosseumMap));
}
