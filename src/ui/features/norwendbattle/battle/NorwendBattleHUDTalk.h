#pragma once
#include "NorwendBattleHUDPart.h"
#include "UINorwendBattleChatLine.h"
#include "ui/features/battle/MarkPool.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleStampPopup.h"

class InputField;
class SelectStampInput;
class Sprite;

// What players tell each other in a battle: lines of text, pictures over their Norwends, and markers on the ground. The
// lines tell of who falls and of areas, too.
class NorwendBattleHUDTalk : public NorwendBattleHUDPart {
public:
    struct Sign {
        std::string sprite;
        Vector3 place;
    };
    std::vector<Sign> Signs() const;  // that are shown now, for the maps
    void AddSystemChat(const std::string& message);
    void ForceSendMarker(int selectedNum, Vector3 place);  // chosen on the map
    void OnClickOpenChatButton();
    void OpenWheelByKey(bool isMarker);  // the mouse points, and the end of the key chooses
    void CloseWheelByKey();
    void CloseStampMenus();

private:
    using Player = NorwendBattleManager::Player;
    using ChatMessage = UINorwendBattleChatLine::ChatMessage;
    using Type = UINorwendBattleChatLine::ChatMessageType;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;

    // ---- From others
    void ReceiveStamp(std::uint32_t mode, const Player& player, std::uint64_t stampCode);
    void ReceiveMarker(const Player& player, std::uint64_t stampCode, Vector3 position);
    void ReceiveChat(std::uint32_t mode, const Player& player, const std::string& message);
    void OnReceiveCharaDead(Ref<NorwendBattleFieldCharacterBase> from, NorwendBattleFieldCharacterBase& to);
    void OnConquestAreaDominated(std::uint32_t before, std::uint32_t now);
    void AddStampOrMarkerChat(const Player& player, std::uint64_t stampCode);
    void AddChatMessage(ChatMessage message);
    template <class T>
    T& PopupOf(MarkPool<T>& pool, SceneObject& root, Ref<NorwendBattleFieldCharacterNorwend> sender);

    // ---- Wheels
    void OnPressStampButton(bool isDown);
    void OpenStampMenu(bool isMarker);
    void PauseInput();
    void SendStamp(int selectedNum);
    void SendMarker(int selectedNum);
    void OnClickCloseStampMenuButton() { CloseStampMenus(); }

    // ---- Text
    void OnClickCloseChatButton();
    void OnSubmitChat();

    Bound<SelectStampInput> stampMenu{"stampMenu"}, markerMenu{"markerMenu"};
    Bound<SceneObject> stampMenuFilter{"stampMenuFilter"}, longPressTextLabel{"longPressTextLabel"},
        chatMenu{"chatMenu"}, stampPopupRoot{"stampPopupRoot"};
    Bound<Sprite> progressBar{"progressBar"};
    Bound<class UINorwendBattleFieldMenuButton> stampButton{"stampButton"};
    Bound<InputField> chatInput{"chatInput"};
    BoundList<UINorwendBattleChatLine> chatLines{"chatLines", 5};
    // Pictures by their codes, as the wheels show them.
    Setting<std::vector<std::string>> stampSprites{"stampSprites"}, markerSprites{"markerSprites"};
    Setting<std::vector<int>> leaderOnlyStamps{"leaderOnlyStamps"};  // that only the first of a team may send
    MarkPool<UINorwendBattleStampPopup> stamps_{"stampPopupTemplate"};
    MarkPool<UINorwendBattleMarker> markers_{"markerTemplate"};
    Handler onClickCloseStampMenuButton_{"OnClickCloseStampMenuButton", this,
                                         &NorwendBattleHUDTalk::OnClickCloseStampMenuButton, Absent},
        onClickOpenChatButton_{"OnClickOpenChatButton", this, &NorwendBattleHUDTalk::OnClickOpenChatButton, Absent},
        onClickCloseChatButton_{"OnClickCloseChatButton", this, &NorwendBattleHUDTalk::OnClickCloseChatButton, Absent},
        onSubmitChat_{"OnSubmitChat", this, &NorwendBattleHUDTalk::OnSubmitChat, Absent};

    std::vector<ChatMessage> messages_;  // the newest first
    float pressTime_ = -1;               // of the button that opens the wheels; below 0: nobody holds it
};
