#pragma once
#include "ui/features/battle/MarkPool.h"
#include "ui/features/battle/UIBattleDamageNumber.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleConquestAreaInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"
#include "ui/windows/WindowBase.h"

class NorwendBattleBattleData;

// Holds what hangs over those who fight, and over the areas of the battlefield.
class UINorwendBattleFieldUIControllPanel : public WindowBase {
public:
    // A free one, for whoever asks to fill it.
    Ref<UINorwendBattleFieldObjInfo> GetNextCachedUIFieldObj();
    Ref<UINorwendBattleConquestAreaInfo> GetNextCachedUIConquestObj();

private:
    void OnShown() override;
    void OnLateFrame() override;
    void ShowNumber(NorwendBattleBattleData& target, Ref<NorwendBattleBattleData> from, std::int32_t amount);

    Bound<SceneObject> uiFieldObjInfoRootPanel{"uiFieldObjInfoRootPanel"},
        uiConquestInfoRootPanel{"uiConquestInfoRootPanel"}, numberRoot{"numberRoot"};
    MarkPool<UINorwendBattleFieldObjInfo> objects_{"uiFieldObjInfoTemplate"};
    MarkPool<UINorwendBattleConquestAreaInfo> areas_{"uiConquestInfoTemplate"};
    MarkPool<UIBattleDamageNumber> numbers_{"number"};
};
