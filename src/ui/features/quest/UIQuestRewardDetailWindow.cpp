#include "UIQuestRewardDetailWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIQuestRewardDetailWindow);

void UIQuestRewardDetailWindow::Setup(const NorwendData::INorwendItemData& item, int possessionCount, bool showsCount) {
    Show(item, showsCount ? std::optional(possessionCount) : std::nullopt);
}
