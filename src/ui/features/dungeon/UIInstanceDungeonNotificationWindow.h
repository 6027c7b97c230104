#pragma once
#include <deque>

#include "masterdata/IconData.h"
#include "protocol/chatmessage_icon_struct.h"
#include "ui/windows/WindowBase.h"

class Label;
class TweenAlpha;
class UIItemDataIcon;

// Tells one thing after another in a banner: what happens in a dungeon, in the war, in an Enigma and in battles.
class UIInstanceDungeonNotificationWindow : public WindowBase {
public:
    using PlayerIcon = Norwend::Network::mission_protocol::chatmessage_icon_struct;
    struct NotifyInfo {
        enum class ContentsType { None, InstanceDungeon, War, Enigma, NormalBattle } contentsType{};
        std::string message;
        NorwendData::IconData icon{};  // may be empty
        std::uint32_t score = 0;
        bool isVictory = false;  // is celebrated
        std::string player{};    // whose icon it is
    };
    using ContentsType = NotifyInfo::ContentsType;
    // Opens the window when it isn't.
    static void Add(const NotifyInfo& info);
    static void AddBattleFieldInfo(const std::string& message) { Add({ContentsType::NormalBattle, message}); }
    static NorwendData::IconData ToIcon(const PlayerIcon& icon);
    bool IsTelling() const { return IsOpen() && !infoQueue.empty(); }

private:
    void OnShown() override { Start(ShowNotifications()); }
    static bool IsStillOf(ContentsType type);
    void HideBanner();
    Routine ShowNotifications();
    Routine ShowNotification(NotifyInfo info);
    void PlayEffect(int effect, SceneObject* place);

    Bound<Label> messageLabel{"messageLabel"}, enigmaScoreLabel{"enigmaScoreLabel"};
    Bound<UIItemDataIcon> iconSprite{"iconSprite"};
    Bound<TweenAlpha> banner{"banner"};  // comes, stays for a while and goes
    Bound<SceneObject> enigmaScoreRoot{"enigmaScoreRoot"}, belowWarBanner{"belowWarBanner"};
    Setting<float> enigmaGetScoreEffectSize{"enigmaGetScoreEffectSize", 250};
    std::deque<NotifyInfo> infoQueue;
};
