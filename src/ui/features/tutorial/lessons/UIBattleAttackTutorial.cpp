#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

// The first order: from one of the player's people to a monster.
class UIBattleAttackTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, targetMobCodeList{"targetMobCodeList"};
};
COMPONENT(UIBattleAttackTutorial);

// His face at the lower edge of the screen: that is where orders begin.
static Ref<SceneObject> FaceOf(const Ref<PlayerBattleData>& hero) {
    if (const auto display = UIBattleMain::GetInstance())
        for (auto* face : display->GetObject().FindAllBelow<UIActionTargetButton>())
            if (face->Owner() == hero.Get())
                return face->GetObject();
    return nullptr;
}

Routine UIBattleAttackTutorial::Teach() {
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    const auto mob = FindBattleMob(targetMobCodeList);
    if (!hero || !mob)
        co_return;
    Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
    Forget();
    target->Show(target->PlaceOf(FaceOf(hero)), PlaceInWorld(mob->GetObject(), mob->Height / 2));
    ShowMenuExplain("Drag from this face to the monster: your fighter attacks it.", 380);
    co_await Until(
        [&] { return HasHit([&](const Damage& damage) { return !mob || damage.targetobjectid == mob->ObjectID; }); });
}
