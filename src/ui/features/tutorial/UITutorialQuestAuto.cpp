#include "UITutorialMenuBase.h"
#include "engine/ComponentType.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/WindowManager.h"

// The list beside the field leads to what the player has to do.
class UITutorialQuestAuto : public UITutorialMenuBase {
    Routine Teach() override;
};
COMPONENT(UITutorialQuestAuto);

Routine UITutorialQuestAuto::Teach() {
    WindowManager::Close({WindowIndex::ExpandMap, WindowIndex::GameMenu});  // the step before leads there
    co_await Seconds(WaitSecond);
    constexpr const char* kQuest = "UIActiveQuestFeed.OnClickActiveFeedButton";
    const std::function<bool()> hasQuest = [] {
        return !FindButtons(WindowManager::GetInstance()->GetObject(), kQuest).empty();
    };
    co_await LetPlayUntil(hasQuest);
    co_await Press(kQuest, "DIC_TUTORIAL_QUEST_AUTO_10");
}
