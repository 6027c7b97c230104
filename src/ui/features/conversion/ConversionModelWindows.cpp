#include "devtools/debugmenu/FeatureGallery.h"
#include "models/conversion/ItemAutoConvertModel.h"
#include "models/conversion/ItemSimpleConvertModel.h"
#include "ui/features/anima/UIAnimaConverterCompleteWindow.h"
#include "ui/features/conversion/UIItemAutoConvertCompleteWindow.h"
#include "ui/features/conversion/UIItemAutoConvertWarningWindow.h"
#include "ui/features/conversion/UIItemSimpleConvertSelectWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

template <class Window>
static void OpenWindow(const ItemAutoConvertModel::Records& infos, const Callback<>& onClosed) {
    WindowManager::CreateAndOpen<Window>([infos, onClosed](Window& window) {
        window.Setup(infos);
        window.ActionOnClosed += {&window, [onClosed](WindowBase& closed) {
                                      closed.ClearAction();
                                      onClosed();
                                  }};
    });
}
void ItemAutoConvertModel::OpenItemAutoConvertWarningWindow(const Records& warningInfos, const Callback<>& onClosed) {
    OpenWindow<UIItemAutoConvertWarningWindow>(warningInfos, onClosed);
}
void ItemAutoConvertModel::OpenItemAutoConvertCompleteWindow(const Records& convertedItemInfos,
                                                             const Callback<>& onClosed) {
    OpenWindow<UIItemAutoConvertCompleteWindow>(convertedItemInfos, onClosed);
}

void ItemSimpleConvertModel::ShowResult(const Network::mission_protocol::stack_item_struct& item) {
    using Window = UIAnimaConverterCompleteWindow;
    WindowManager::CreateAndOpen<Window>([item](Window& window) {
        window.Setup(item.itemcode, item.count, "DIC_ITEM_SIMPLE_CONVERT_WINDOW_TITLE");
        window.ActionOnClosed += {&window, [](WindowBase& closed) {
                                      closed.ClearAction();  // others show their results there too
                                      if (!WayBack::IsBarred(closed))
                                          ItemSimpleConvertModel::OpenSimpleConvertSelectWindow();
                                  }};
        WindowManager::Close(WindowIndex::ItemSimpleConvertConfirmWindow);
    });
}

void ItemSimpleConvertModel::OpenSimpleConvertSelectWindow() {
    using Window = UIItemSimpleConvertSelectWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) { window.Setup(); });
}

static const FeatureGallery::Row kSimpleConversion{"Convert things",
                                                   &ItemSimpleConvertModel::OpenSimpleConvertSelectWindow};

}  // namespace Norwend::Models
