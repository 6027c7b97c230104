/*
 * Leads a player without a guild from the game menu to the guild search, by presses that follow
 * the menus inwards. It ends there and leaves the choice to him. Whoever belongs to a guild
 * already is shown nothing.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "models/guild/GuildModel.h"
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
    if (Norwend::Models::GuildModel::Get().IsBelongingGuild())
        co_return;  // he has found one
    co_await OpenGameMenu("DIC_TUTORIAL_GUILD_10", -400);
    co_await Press("UIGameMenu.OnClickGuild", "DIC_TUTORIAL_GUILD_20", -400);
    co_await Press("UIGuildInfo.OnClickSearch", "DIC_TUTORIAL_GUILD_30");
    co_await Seconds(WaitSecond);
}
