#pragma once
#include <map>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "core/settings/ChatSettings.h"
#include "models/chat/ChatLogModelInfo.h"

class Button;
class InputField;
class PopupList;

// The line in which the player writes, to whom it goes, and what he sends by the touch of a button. After each message
// he waits a little before the next one of its kind.
class UIChatInput : public NorwendBehaviour {
public:
    struct Partner {
        std::uint32_t account = 0;  // 0: nobody
        std::string name{};
    };

    // Who may hear him: kinds of chat (enum_chattype) of a tab; none closes the line. What he has chosen in this tab
    // stays while it is offered: words for a few are never for all.
    void Offer(Norwend::Zoz::ChatSetting::CategoryType tab, const std::vector<std::uint32_t>& types,
               std::uint32_t usual);
    void OfferWhisper(const Partner& partner);
    void Choose(std::uint32_t type);  // where it is offered

    // As the player would have written it, to whom he has chosen or to those of this kind of chat. False: nobody hears.
    bool Say(const std::string& message, std::optional<std::uint32_t> type = {});
    bool SendStamp(int stamp);
    static std::string CleanText(const InputField& input);  // as others may read it
    void Select();                                          // the keys write here, if there is anybody to write to
    bool CanWrite() const;                                  // else he reads why not

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    bool IsEnabled() const;
    void OnSubmitChat();
    std::optional<std::uint32_t> SendChatType() const;
    void Check();
    int SecondsLeft(std::uint32_t type);
    void SetEnabled(bool on, const std::string& explanation);
    void OnRefused(const Shared<Norwend::Models::ChatLogModelInfo>& line, std::uint32_t type);

    Bound<InputField> chatInput{"chatInput"};
    Bound<PopupList> chatTypePopupList{"chatTypePopupList"};
    BoundList<Button> buttons{"buttons", 3};  // stamps, words that are ready, sending
    Setting<float> inputCheckInterval{"inputCheckInterval", 0.2f};
    Handler onSubmitChat_{"OnSubmitChat", this, &UIChatInput::OnSubmitChat, Absent};

    Norwend::Zoz::ChatSetting::CategoryType tab_{};
    Partner partner_;
    std::map<std::uint32_t, double> spoken_;  // when the player last spoke, by the kind of chat
    float sinceCheck_ = 0;
};
