#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Animation;
class Label;
class UIIcon;
class Widget;
namespace NorwendData {
struct IconData;
}

// One message: it comes, says something, and goes.
class UIBattleAnotherPlayerJoinMessage : public NorwendBehaviour {
public:
    void SetUp(const std::string& message, Ptr<const NorwendData::IconData> icon, std::uint32_t accountId);
    float Height() const;
    bool IsPlaying() const;

private:
    Bound<Widget> messageWidget{"messageWidget"};
    Bound<UIIcon> playerIcon{"playerIcon"};
    Bound<Label> messageLabel{"messageLabel"};
    Bound<Animation> messageAnimation{"messageAnimation"};
};

// Short messages below the top of the screen, the oldest one first: who joins a battle, who watches it.
class UIBattleAnotherPlayerJoinNotify : public NorwendBehaviour {
public:
    void SetUp();  // none are left
    void PushMessage(const std::string& message, Ptr<const NorwendData::IconData> icon = nullptr,
                     std::uint32_t accountId = 0);

private:
    void OnFrame() override;
    Vector3 PlaceOf(std::size_t index);

    Template<UIBattleAnotherPlayerJoinMessage> messageObjectBase{"messageObjectBase"};
    std::vector<Ref<UIBattleAnotherPlayerJoinMessage>> messages;
};
