#include "UINorwendBattleFieldUIControllPanel.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleConquestAreaInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"

COMPONENT(UINorwendBattleFieldUIControllPanel);

Ref<UINorwendBattleFieldObjInfo> UINorwendBattleFieldUIControllPanel::GetNextCachedUIFieldObj() {
    NOT_BUILT("UINorwendBattleFieldUIControllPanel::GetNextCachedUIFieldObj");
    return nullptr;
}
Ref<UINorwendBattleConquestAreaInfo> UINorwendBattleFieldUIControllPanel::GetNextCachedUIConquestObj() {
    NOT_BUILT("UINorwendBattleFieldUIControllPanel::GetNextCachedUIConquestObj");
    return nullptr;
}
