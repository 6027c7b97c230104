#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/widgets/CellList.h"

class ProgressBar;
class Sprite;
class UIEnigmaPassiveInfo;

namespace Norwend::Models {
class FieldEnigmaBossData;
}

// A boss of the Enigma: its sign on the map, how much is left of it, and what its defeat changes.
class UIEnigmaMediumBossInfoCell : public NorwendBehaviour {
public:
    void SetUp(const Norwend::Models::FieldEnigmaBossData& boss);
    void ShowBuff(bool on) { buffContainer->SetActive(on && hasBuff_); }

private:
    Bound<Sprite> numberSprite{"numberSprite"};
    Bound<ProgressBar> bossHpBar{"bossHpBar"};
    Bound<SceneObject> buffContainer{"buffContainer"};
    Bound<UIEnigmaPassiveInfo> passiveInfo{"passiveInfo"};
    bool hasBuff_ = false;
};

// Beside the map of an Enigma: its bosses but the last one, as long as they stand.
class MapEnigmaBosses : public NorwendBehaviour {
private:
    void OnShown() override;
    void ShowBuffs(bool on);
    void OnClickShowEnigmaBossBuff() { ShowBuffs(true); }
    void OnClickHideEnigmaBossBuff() { ShowBuffs(false); }

    Bound<SceneObject> enigmaMediumBossTable{"enigmaMediumBossTable"};
    Template<UIEnigmaMediumBossInfoCell> enigmaMediumBossTemplate{"enigmaMediumBossTemplate"};
    Bound<SceneObject> showEnigmaBuffButton{"showEnigmaBuffButton"}, hideEnigmaBuffButton{"hideEnigmaBuffButton"};
    Handler onShow_{"OnClickShowEnigmaBossBuff", this, &MapEnigmaBosses::OnClickShowEnigmaBossBuff},
        onHide_{"OnClickHideEnigmaBossBuff", this, &MapEnigmaBosses::OnClickHideEnigmaBossBuff};
    CellList<UIEnigmaMediumBossInfoCell> cells_;
};
