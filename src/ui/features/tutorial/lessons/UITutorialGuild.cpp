#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"

// Where the player finds a guild.
class UITutorialGuild : public UITutorialMenuBase {
public:
    UITutorialGuild() : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialGuild, Seen::OnceClosed) {}

private:
    Routine Teach() override;
};
COMPONENT(UITutorialGuild);

Routine UITutorialGuild::Teach() {
    co_await OpenGameMenu("DIC_TUTORIAL_GUILD_10", -400);
    co_await Press("UIGameMenu.OnClickGuild", "DIC_TUTORIAL_GUILD_20", -400);
    co_await Press("UIGuildInfo.OnClickSearch", "DIC_TUTORIAL_GUILD_30");
    co_await Seconds(WaitSecond);
}
