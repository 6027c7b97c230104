/*
 * Leads into the field with no login: Begin waits until the game is awake, then GoToField loads
 * tables, chooses a place and changes the scene. OfflineInit and the place have to be set before
 * that change.
 */
#include "OfflineStart.h"

#include "app/TitleScene.h"
#include "devtools/GalleryWorld.h"
#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"

COMPONENT(OfflineStart);

std::optional<OfflineStart::Mode> OfflineStart::ModeOf(std::string_view name) {
    if (name == "area")
        return Mode::AreaBlock;
    if (name == "battle")
        return Mode::Battle;
    if (name == "colosseum")
        return Mode::Colosseum;
    return {};
}

Routine OfflineStart::Begin() {
    co_await Norwend::Zoz::StartScene::WakeGame();
    GoToField(mode);
}

void OfflineStart::Choose(Place place) {
    auto& user = Norwend::Models::UserInfoModel::Get();
    user.SetMasterAreaCode(place.area);
    user.MasterAreaId = place.area;
    user.MasterAreaBlock = place.block;
    auto& game = *GameMainObject::GetInstance();
    game.OfflineBattleBlock = game.OfflineColosseumBlock = place.block;
}
void OfflineStart::GoToField(Mode mode, std::optional<Place> place) {
    constexpr Place kUsual{101, 1};  // of content/BlockCheck/
    constexpr std::uint32_t kBattleground = 3;
    GalleryWorld::LoadTables(true);
    GalleryWorld::GiveSomeOfAll();
    auto& game = *GameMainObject::GetInstance();
    Choose(place.value_or(kUsual));
    // This follows Choose, which has just given both the field's block 1. Without a told place,
    // battles and matches take block 3 instead.
    if (!place)
        game.OfflineBattleBlock = game.OfflineColosseumBlock = kBattleground;
    game.OfflineInit = mode;
    GameMainObject::GoToField();
}
