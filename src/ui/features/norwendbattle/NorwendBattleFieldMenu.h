#pragma once
#include "ui/windows/WindowBase.h"

class NorwendBattleBattleData;
class NorwendBattleFieldCharacterBase;
class NorwendBattleFieldCharacterNorwend;
class Widget;

// What the player sees over the battle between Norwends, and what his fingers do there.
class NorwendBattleFieldMenu : public WindowBase {
public:
    void Setup(Ref<NorwendBattleFieldCharacterNorwend> self);              // null: he watches
    void InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase> boss);  // null: not there yet
    void InitialazeMiniMap(std::uint32_t mapId);
    void InitialazeMiniMapForVisitor(std::uint32_t mapId, std::uint32_t teamId, std::uint32_t objectId);
    void RequestBattleStartShow(NorwendBattleBattleData& raid, Ref<NorwendBattleBattleData> boss);
    void ShowSystemMessage(const std::string& message);
    void ReloadMagazineAttackSkills(float percentage);
    bool IsConsumedBullet() const;  // somebody could use more ammunition

private:
    void OnShown() override;
    void OnHidden() override;
    void OnClickExit();

    Bound<SceneObject> movePadKnob{"movePadKnob", Absent}, fireButton{"fireButton", Absent};
    Bound<Widget> movePad{"movePad", Absent};
    BackHandler onClickExit_{"OnClickExit", this, &NorwendBattleFieldMenu::OnClickExit};
};
