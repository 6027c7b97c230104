#include "UITutorialMenuBase.h"
#include "engine/ComponentType.h"
#include "models/map/AutoMoveModel.h"

// The list beside the field leads to what the player has to do.
class UITutorialQuestAuto : public UITutorialMenuBase {
    Routine Teach() override;
};
COMPONENT(UITutorialQuestAuto);

Routine UITutorialQuestAuto::Teach() {
    co_await Press("UIActiveQuestFeed.OnClickActiveFeedButton", "DIC_TUTORIAL_QUEST_AUTO_10");
}
