#include "UIColosseumMapInfoWindow.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

using namespace Game::NewResources;

COMPONENT(UIColosseumMapInfoWindow);

void UIColosseumMapInfoWindow::SetUp(const NorwendData::ColosseumMapData& map) {
    mapNameLabel->text = map.mapName.Str();
    UIUtility::DeleteObject(objView_);
    const auto load = LoadHandle<Prefab>::Make();
    load->OnResult = Callback<Shared<Prefab>>(this, [this, load](const Shared<Prefab>& view) {
        UIUtility::DeleteObject(objView_);  // of a map that was asked for before
        if (view)
            objView_ = view->Make(*rootViewObj);
    });
    ResourcesManager::GetInstance().LoadColosseumMapInfoTemplate(map.templateNo, load);
}
void UIColosseumMapInfoWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::ColosseumMap));
}
