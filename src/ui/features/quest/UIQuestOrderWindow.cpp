#include "UIQuestOrderWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIQuestOrderWindow);

void UIQuestOrderWindow::OpenQuestQrderWindow(const NorwendData::QuestData&,
                                              const NorwendData::List<NorwendData::QuestRewardData>&, OpenedBy) {
    NOT_BUILT("UIQuestOrderWindow::OpenQuestQrderWindow");
}
