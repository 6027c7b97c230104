#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/PointerRouter.h"
#include "engine/Until.h"
#include "models/hud/ListedFeeds.h"
#include "protocol/enum_feed_type.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Type = Norwend::Network::mission_protocol::enum_feed_type;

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

// Whatever hides the list now. Missions are seen on demand only.
static bool HasQuest() {
    const auto listed = ListFeeds(FeedModel::Get().FeedBaseInfos);
    return std::ranges::any_of(listed, [](const ListedFeed& feed) {
        return feed.Record &&
               (feed.Record->FeedType == Type::active_main || feed.Record->FeedType == Type::active_quest);
    });
}

// Nobody could give the player a quest while he waits for one: without any there is nothing to learn.
Routine UITutorialQuestAuto::Teach() {
    constexpr double kUntilServerTells = 5;
    WindowManager::Close({WindowIndex::ExpandMap, WindowIndex::GameMenu});  // where the step before has led
    co_await Seconds(WaitSecond);
    co_await Until(&HasQuest, kUntilServerTells);
    const auto isFree = [] { return !HasQuest() || IsQuestFree(); };
    co_await LetPlayUntil(isFree);
    if (HasQuest())
        co_await Press(kQuest, "DIC_TUTORIAL_QUEST_AUTO_10");
}
