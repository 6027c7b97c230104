#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

class Label;

// Texts of the field that come by themselves.

// What the player is to do now, for a moment.
class UIFieldQuestObjective : public NorwendBehaviour {
public:
    void SetObjective(const std::string& text);  // empty: nothing

private:
    void OnHidden() override;
    Routine Show();
    Bound<Label> questObjectiveLabel{"questObjectiveLabel"};
    RoutineHandle showing_;
};

// Short news of the game itself, one after the other.
class UIFieldNotification : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnHidden() override;
    void OnNotificationUpdate();
    Routine ShowAll();

    Bound<SceneObject> notificationWindow{"notificationWindow"};
    Bound<Label> notificationText{"notificationText"};
    Setting<float> notificationDisplayTime{"notificationDisplayTime", 2};  // seconds for each
    RoutineHandle showing_;
};

// What the server says. Some of it stays until it says something else.
class UIFieldStasisMessage : public NorwendBehaviour {
private:
    void OnShown() override;
    void RecvStasisMessage(const std::string& text);
    Bound<SceneObject> objRoot{"objRoot"};
    Bound<Label> labelMessage{"labelMessage"};
};
class UIFieldFieldMessage : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnFrame() override;
    void ShowOverField();
    void Show(const std::string& text);
    void RecvFieldMessage(const std::string& text);
    Bound<SceneObject> objRoot{"objRoot"}, belowBoss{"belowBoss"};  // room for the plate of a raid's boss
    Bound<Label> labelMessage{"labelMessage"};
    float readFor_ = 0;                // seconds
    std::optional<double> takenBack_;  // when: it goes once it has been read
};

// The time of the game's world.
class UIFieldClock : public NorwendBehaviour {
private:
    void OnFrame() override;
    Bound<Label> hourLabel{"hourLabel"}, minuteLabel{"minuteLabel"};
    int tempHour = -1, tempMinute = -1;
};
