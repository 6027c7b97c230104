#pragma once
#include "ui/windows/WindowBase.h"

class UINorwendBattleConquestAreaInfo;
class UINorwendBattleFieldObjInfo;

// Holds what hangs over those who fight, and over the areas of the battlefield.
class UINorwendBattleFieldUIControllPanel : public WindowBase {
public:
    Ref<UINorwendBattleFieldObjInfo> GetNextCachedUIFieldObj();
    Ref<UINorwendBattleConquestAreaInfo> GetNextCachedUIConquestObj();
};
