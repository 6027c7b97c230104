#pragma once
#include <optional>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIIcon;

namespace NorwendData {
struct IconData;
}
namespace Norwend::Zoz {
class NpcFieldData;
}

// Duvar, the player's assistant. While a menu is open the Norwend may travel on: whatever it meets has to wait until
// the player comes back, and Duvar tells him so. A monster waits for some seconds only.
class UINorwendAlertDuvar : public WindowBase {
public:
    enum class ViewType { None, Post, Quest, Battle, Event };  // the last two hold something back

    static ViewType GetViewType();  // None while he isn't there
    static bool IsEventStacked() { return GetViewType() >= ViewType::Battle; }
    static bool IsBattleEventStacked() { return GetViewType() == ViewType::Battle; }
    static bool IsAsking();  // whether the player wants to go somewhere: whoever can wait does
    static void ShowWaitDuvar();
    static bool TellIfBattleWaits();  // then nothing else begins
    // What the player has met while he has something to say: he reports it afterwards. False: whoever asks does.
    static bool StackMoveDuvar(std::uint32_t objectId, std::uint32_t eventId);
    static bool StackEventDuvar(std::uint32_t objectId, std::uint32_t eventId);
    static bool StackObjectTouchDuvar(std::uint32_t objectId);

    void SetUp(Ptr<const NorwendData::IconData> iconData);
    void Close() override;
    void Clear();  // what he says is over
    // Of something that the player may go to, as soon as nothing is held back and no window lies over the room aboard.
    void Remind(const std::string& text, const Callback<>& goTo, const Callback<>& onRead = {});
    void StartReminders(Routine reminders);  // those of an earlier opening end

private:
    using Npcs = std::vector<Ref<Norwend::Zoz::NpcFieldData>>;
    using GoTo = Callback<>;
    void OnFrame() override;
    static bool IsEventActive();
    static Ref<UINorwendAlertDuvar> WhileSpeaking();
    static bool Stack(const char* textKey, std::uint32_t objectId, std::uint32_t eventId);
    void Show(const std::string& text, ViewType type, float closeTime, const GoTo& goTo = {});
    void ShowDuvar(const std::string& text);
    bool TellOfArrival(Npcs& npcs, const char* textKey, ViewType type);
    static bool IsRoomInFront();  // aboard, with no window over it
    void ShowReminder();
    void EndReminder();
    void Release();
    void SendTouch();
    static void StopMove();
    void OnClickStopMove();
    void OnClickGoTo();

    Bound<SceneObject> balloon{"balloon"}, objAutoBtn{"objAutoBtn"}, closeButton{"closeButton"};
    Bound<Label> textLabel{"textLabel"}, timerLabel{"timerLabel"};
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<Button> goToBtn{"goToBtn"};
    Setting<float> autoCloseTime{"autoCloseTime", 5}, battleCloseTime{"battleCloseTime", 3},
        serchRange{"serchRange", 22};
    Handler onClear_{"OnClickBalloon", this, &UINorwendAlertDuvar::Clear},
        onStop_{"OnClickStopMove", this, &UINorwendAlertDuvar::OnClickStopMove},
        onGoTo_{"OnClickGoTo", this, &UINorwendAlertDuvar::OnClickGoTo, Absent};

    ViewType viewType = ViewType::None;
    float animCloseTme = 0;  // seconds until he is done; 0: he waits
    float untilRead_ = 0;    // seconds until his words go while he waits
    GoTo goTo_;
    struct Reminder {
        std::string text;
        GoTo goTo;
        Callback<> onRead;
    };
    std::optional<Reminder> reminder_;  // until he has read it
    bool isReminding_ = false;
    RoutineHandle reminders_;
    std::optional<std::uint32_t> touchObjectID;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> stackEvents;  // object and place, in their order
    Npcs warpPoints, questCharas;
};
