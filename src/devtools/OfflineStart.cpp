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
void OfflineStart::GoToField(Mode mode) {
    constexpr std::uint32_t kArea = 101, kBlock = 1, kBattleground = 3;  // of content/BlockCheck/
    GalleryWorld::LoadTables();
    GalleryWorld::GiveSomeOfAll();
    auto& user = Norwend::Models::UserInfoModel::Get();
    user.SetMasterAreaCode(kArea);
    user.MasterAreaId = kArea;
    user.MasterAreaBlock = kBlock;
    auto& game = *GameMainObject::GetInstance();
    game.OfflineInit = mode;
    game.OfflineBattleBlock = game.OfflineColosseumBlock = kBattleground;
    GameMainObject::GoToField();
}
