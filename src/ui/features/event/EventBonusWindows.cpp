/*
 * Holds the out-of-line methods of three event bonus windows and registers their types as
 * components. Each method only passes its own qualified name to NOT_BUILT. The parameters have no
 * names here because no body reads them; the header tells what they carry.
 */
#include "EventBonusWindows.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/Records.h"

void UIEventBonusWindow::Play(Ptr<const NorwendData::EventBonusData>, const Items&, std::uint32_t, bool) {
    NOT_BUILT("UIEventBonusWindow::Play");
}
void UIEventBonusWindow::OnClickSkip() {
    NOT_BUILT("UIEventBonusWindow::OnClickSkip");
}
void UIGotEventBonusWindow::Setup(const std::vector<Day>&) {
    NOT_BUILT("UIGotEventBonusWindow::Setup");
}
void UIGotEventBonusWindow::StepNextProcess() {
    NOT_BUILT("UIGotEventBonusWindow::StepNextProcess");
}
void UIEventBonusTotalWillWindow::Play(const std::map<std::uint64_t, std::uint32_t>&, const std::string&,
                                       const std::string&, const std::string&) {
    NOT_BUILT("UIEventBonusTotalWillWindow::Play");
}

COMPONENT(UIEventBonusWindow);
COMPONENT(UIGotEventBonusWindow);
COMPONENT(UIEventBonusTotalWillWindow);
