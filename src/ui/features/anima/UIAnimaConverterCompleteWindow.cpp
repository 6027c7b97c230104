#include "UIAnimaConverterCompleteWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAnimaConverterCompleteWindow::Setup(std::uint64_t, std::uint32_t, const std::string&) {
    NOT_BUILT("UIAnimaConverterCompleteWindow::Setup");
}
void UIAnimaConverterCompleteWindow::SetupDismantleItem(std::uint64_t, std::int32_t) {
    NOT_BUILT("UIAnimaConverterCompleteWindow::SetupDismantleItem");
}
void UIAnimaConverterCompleteWindow::SetUpDismantleNorwendParts(std::uint64_t, std::int32_t) {
    NOT_BUILT("UIAnimaConverterCompleteWindow::SetUpDismantleNorwendParts");
}

COMPONENT(UIAnimaConverterCompleteWindow);
