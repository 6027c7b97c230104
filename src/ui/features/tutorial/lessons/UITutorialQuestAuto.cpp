#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/WindowManager.h"

// The list beside the field leads to what the player has to do.
class UITutorialQuestAuto : public UITutorialMenuBase {
    Routine Teach() override;
};
COMPONENT(UITutorialQuestAuto);

static constexpr const char* kQuest = "UIActiveQuestFeed.OnClickActiveFeedButton";

// There is one, and no other window lies over it.
static bool IsQuestFree() {
    for (const auto* box : FindButtons(WindowManager::GetInstance()->GetObject(), kQuest)) {
        const auto& object = box->GetObject();
        const auto* root = InterfaceRoot::Above(object);
        if (PointerRouter::ObjectAt(root->ToScreen(Vector2(root->GetObject().ToLocal(object.Position())))) == &object)
            return true;
    }
    return false;
}

Routine UITutorialQuestAuto::Teach() {
    WindowManager::Close({WindowIndex::ExpandMap, WindowIndex::GameMenu});  // where the step before has led
    co_await Seconds(WaitSecond);
    co_await LetPlayUntil(&IsQuestFree);
    co_await Press(kQuest, "DIC_TUTORIAL_QUEST_AUTO_10");
}
