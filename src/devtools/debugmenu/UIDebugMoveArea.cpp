/*
 * Takes the player to a block chosen from the block table while no server is connected, and has a
 * few buttons that open the warp list or send commands. The area, battle and colosseum buttons all
 * end in Go, which first refuses what can't be done now, then closes the page and either loads the
 * field or changes the one that is there. The choice in blockList matters to Go alone.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/NetworkManager.h"
#include "devtools/OfflineStart.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineWorld.h"
#include "masterdata/BlockData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "models/login/UserInfoModel.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

// Walks, fights or plays cards in any block, without a server; and leads about the world where there is one.
class UIDebugMoveArea : public UIDebugPageBase {
private:
    using Mode = OfflineStart::Mode;
    void OnOpen() override;
    void Go(Mode mode);
    void OnClickMoveArea() { Go(Mode::AreaBlock); }
    void OnClickMoveBattle() { Go(Mode::Battle); }
    void OnClickMoveColosseum() { Go(Mode::Colosseum); }
    void OnClickWarpListOpen();
    void OnClickOpenAllInstanceDungeon();
    void OnClickResetMaterial();

    Bound<UIDebugList> blockList{"blockList"};
    using Me = UIDebugMoveArea;
    Handler onArea_{"OnClickMoveArea", this, &Me::OnClickMoveArea},
        onBattle_{"OnClickMoveBattle", this, &Me::OnClickMoveBattle},
        onColosseum_{"OnClickMoveColosseum", this, &Me::OnClickMoveColosseum},
        onWarps_{"OnClickWarpListOpen", this, &Me::OnClickWarpListOpen},
        onDungeons_{"OnClickOpenAllInstanceDungeon", this, &Me::OnClickOpenAllInstanceDungeon},
        onMaterials_{"OnClickResetMaterial", this, &Me::OnClickResetMaterial};
};
COMPONENT(UIDebugMoveArea);

void UIDebugMoveArea::OnOpen() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [code, block] : Tables().BlockTable)
        if (block)
            rows.push_back(
                {FormatText("{0} ({1}, {2})", block->blockName.Str(), block->areaCode, block->blockId), code});
    // The row's code is the table's key, by which Go finds the block again.
    blockList->Show(rows);
}

void UIDebugMoveArea::Go(Mode mode) {
    if (NetworkManager::ExistSender())
        return CommonDialogManager::Open_Ok("Only without a server: from the title.");
    using State = FieldScene::InternalStateType;
    const auto field = FieldScene::GetInstance();
    // Without a field there is no battle to disturb, so it counts as walking about and each mode
    // may start.
    const State state = field ? field->InternalState() : State::AreaScene;
    // Within a battle only the same kind may go on. In BattleScene, Battle gets through, while
    // Colosseum and AreaBlock are refused.
    const bool goesOn = (state == State::BattleScene && mode == Mode::Battle) ||
                        (state == State::ColosseumScene && mode == Mode::Colosseum);
    if (state != State::AreaScene && !goesOn)
        return CommonDialogManager::Open_Ok("Not in the middle of a battle.");
    // Rows keep 64 bits, the table's keys have 32. With nothing chosen, place stays empty and the
    // field gets no new block from here.
    const auto block =
        blockList->chosen ? Tables().BlockTable.Find(static_cast<std::uint32_t>(blockList->chosen->code)) : nullptr;
    std::optional<OfflineStart::Place> place;
    if (block)
        place = {block->areaCode, block->blockId};
    // Comes after the checks, so a refusal leaves the page open.
    CloseWindow();
    if (!field)
        return OfflineStart::GoToField(mode, place);
    // Has to come before the calls below, which aren't told the place.
    if (place)
        OfflineStart::Choose(*place);
    // Asked first because mode is Battle or Colosseum here too: the branches below would set up a
    // new battle instead of changing the block of this one.
    if (goesOn)
        field->Offline->OnOfflineBattleBlockChange();
    else if (mode == Mode::Battle)
        field->Offline->OnOfflineInitializeBattle();
    else if (mode == Mode::Colosseum)
        field->Offline->OnOffLineInitializeColosseum();
    else
        field->Offline->StartOfflineInitializeArea();
}

void UIDebugMoveArea::OnClickWarpListOpen() {
    WindowManager::CreateAndOpen(WindowIndex::WarpSelect);
    CloseWindow();
}
void UIDebugMoveArea::OnClickOpenAllInstanceDungeon() {
    constexpr int kZones = 5;
    std::vector<std::string> commands;
    // Base 100 gives the flags 1001 to 1005 and base 600 gives 6001 to 6005: 45 commands in all,
    // sent together.
    for (const int base : {100, 101, 200, 201, 300, 301, 400, 401, 600})
        for (int zone = 1; zone <= kZones; ++zone)
            commands.push_back(FormatText("flag set 201 {0} 1", base * 10 + zone));
    SendCommands(commands, "全ての討滅の戦域を開放しました");
}
// They are there again when the player comes the next time.
void UIDebugMoveArea::OnClickResetMaterial() {
    // The area is asked for only if a field exists. Without either, nothing is sent.
    if (const auto area = FieldScene::GetInstance() ? FieldScene::GetCurrentAreaData() : nullptr)
        SendCommands({FormatText("material reset {0}", area->code)},
                     FormatText("Everything grows again: {0}", area->name.Str()));
}
