#pragma once
#include "direction/FieldPutAway.h"
#include "direction/events/EventSceneCommandBase.h"

class UIEventSceneMenu;

// The screen, prepared for a scene and given back.
namespace EventScene {

class PlayLoading : public TimeStopCommand {
public:
    int Priority() const override { return 10; }

private:
    Routine TimeStopProcess() override;
};

class EndLoading : public TimeStopCommand {
public:
    bool isLast = false;  // a scene around this one goes on behind the loading screen

private:
    Routine TimeStopProcess() override;
};

// A dark layer of the scene's menu.
class FlashCommand : public TimeStopCommand {
protected:
    Routine Play(const char* clip);

private:
    bool isOver_ = false;
};
class FadeOut : public FlashCommand {
    Routine TimeStopProcess() override { return Play("DramaBlackOut"); }
};
class FadeIn : public FlashCommand {
    Routine TimeStopProcess() override { return Play("DramaBlackIn"); }
};

class HideWindow : public EventSceneCommandBase {
    void OnEnable() override { field_.HideWindows(); }
    void OnDisable() override { field_.End(); }
    FieldPutAway field_;
};

class OpenEventMenu : public EventSceneCommandBase {
    Routine InitializeCommand() override;
    void GiveBack() override;
    Ref<UIEventSceneMenu> Menu;
};

// The player can't do anything in the field, or in the battle.
class UnableInteractive : public EventSceneCommandBase {
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace EventScene
