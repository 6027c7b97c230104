#include "UINorwendBattlePVEWinCutscene.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UINorwendBattlePVEWinCutscene);

void UINorwendBattlePVEWinCutscene::Setup(const Members&, const Callback<>& onFinished) {
    NOT_BUILT("UINorwendBattlePVEWinCutscene::Setup");
    onFinished();
}
