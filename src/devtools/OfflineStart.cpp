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

static constexpr std::uint32_t kArea = 101, kBlock = 1, kBattleground = 3;  // of content/BlockCheck/
static std::uint32_t chosenBlock = 0;                                       // 0: the usual ones

void OfflineStart::Choose(std::uint32_t area, std::uint32_t block) {
    chosenBlock = block;
    auto& user = Norwend::Models::UserInfoModel::Get();
    user.SetMasterAreaCode(area);
    user.MasterAreaId = area;
    user.MasterAreaBlock = block;
    auto& game = *GameMainObject::GetInstance();
    game.OfflineBattleBlock = game.OfflineColosseumBlock = block;
}
void OfflineStart::GoToField(Mode mode) {
    GalleryWorld::LoadTables();
    GalleryWorld::GiveSomeOfAll();
    auto& game = *GameMainObject::GetInstance();
    if (!chosenBlock) {
        Choose(kArea, kBlock);
        game.OfflineBattleBlock = game.OfflineColosseumBlock = kBattleground;
    }
    chosenBlock = 0;
    game.OfflineInit = mode;
    GameMainObject::GoToField();
}
