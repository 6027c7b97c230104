#include "battle/party/PlayerBattleData.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

// A skill, as soon as it is ready. Its button has been hidden so far.
class UIBattleSkillTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, skillCodeList{"skillCodeList"};
    Setting<int> targetSkillSlot{"targetSkillSlot", 1};
};
COMPONENT(UIBattleSkillTutorial);

Routine UIBattleSkillTutorial::Teach() {
    UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuItemBattleSKilles, 0);
    UserFlagModel::Get().Request(UserFlagKey::CategoryMenuItem);
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    if (!hero)
        co_return;
    Allow({});
    co_await LetUse(hero, static_cast<std::size_t>(targetSkillSlot), skillCodeList, "A skill is ready. Tap it!");
}
