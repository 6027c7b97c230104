#pragma once
#include "field/managers/NotificationChild.h"

class Label;
class UIItemDataIcon;

// Whether the player looks at something else than the field, or at the news of a dungeon or the war in this place.
bool IsViewTaken();
// A part of the interface fades in, stays for a while, or as long as somebody needs to read it, and goes. It has been
// seen unless something covers it before half of that time, which is waited for.
Routine ShowOnce(Ref<SceneObject> part, float seconds, bool* isSeen, bool (*isCovered)() = &IsViewTaken);

// A short notice over the field, for which others wait. One whose place is hidden is over at once; one that a window
// covers comes again when that has closed.
class FieldNotice : public Norwend::Zoz::NotificationChild {
public:
    using Manager = Norwend::Zoz::UINotificationManager;
    using Finish = Manager::Finish;
    void Stop();

protected:
    void Begin(const Shared<Notification>& data, const Finish& finish);
    void OnHidden() override { Stop(); }
    virtual void OnRead() {}          // it was seen to its end
    Bound<SceneObject> root{"root"};  // what is seen of it

private:
    Routine Show();
    Setting<float> duration{"duration", 3};  // seconds
    RoutineHandle showing_;
};

// The name of the place that the player has come to. Whoever talks to him meanwhile doesn't keep it from him.
class UIFieldSightNotification : public FieldNotice {
public:
    void StartFieldSightNotification(const std::string& areaName);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnRead() override { isUntold_ = false; }
    void Tell();
    bool isUntold_ = false, isQueued_ = false;
    Bound<Label> labelName{"labelName"};
};

// One more place to travel to.
class UIFieldWarpNotification : public FieldNotice {
private:
    void OnShown() override;
    void OnReceiveAddWarpPoint(const NorwendData::WarpPointData& point);
    Bound<Label> newPointLabel{"newPointLabel"};
};

// Also for battles, in a window of its own.
class UIFieldAchievementNotification : public FieldNotice {
private:
    void OnShown() override;
    void OnUnlock(std::string message, Manager::Category category);
    Bound<Label> achivementTitleLabel{"achivementTitleLabel"}, achivementLabel{"achivementLabel"};
};

// What the player has gathered.
class UIFieldMaterialNotification : public FieldNotice {
public:
    void SetMaterialLabel(const std::string& materialName, std::uint32_t count, const Manager::Item& item,
                          const std::string& boostName);  // empty: there was none

private:
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<Label> materialNotificationLabel{"materialNotificationLabel"}, boostItemLabel{"boostItemLabel"};
};

// At midnight new things grow.
class UIFieldMaterialNewPopNotification : public FieldNotice {
private:
    void OnFrame() override;
    Bound<Label> placeLabel{"placeLabel"};
    int lastHour = -1;
};

// A quest is done that brings nothing: others have a window.
class UIFieldQuestClearNotification : public FieldNotice {
public:
    void Add(const NorwendData::QuestData& quest);

private:
    Bound<Label> questNameLabel{"questNameLabel"};
};
