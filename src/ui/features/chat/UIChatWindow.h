#pragma once
#include "ChatLinks.h"
#include "UIChatInput.h"
#include "models/chat/ChatLogModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class Toggle;
class UIChatLines;
class UIChatWindow;
class UIChatWindowSizeSetting;
class UINotificationBadgeController;

// The tab of one kind of company. A touch on that of the whispers also asks with whom.
class UIChatCategoryToggleCell : public NorwendBehaviour {
public:
    Setting<Norwend::Zoz::ChatSetting::CategoryType> CategoryType{"CategoryType"};
    Bound<Toggle> toggle{"toggle"};
    Bound<Label> labelTitle{"labelTitle"};
    Bound<UINotificationBadgeController> badgeController{"badgeController"};

private:
    void OnWake() override;
    void OnClick() override;
};

// What players say to each other, a tab for each kind of company, and the line in which the player answers.
class UIChatWindow : public WindowBase {
public:
    using CategoryType = Norwend::Zoz::ChatSetting::CategoryType;
    using Line = Norwend::Models::ChatLogModelInfo;

    // The chat, or a whisper to one account.
    static void OpenChatWindow(bool isWisper = false, std::uint32_t accountId = 0, const std::string& accountName = {});
    static void ComeBack();                 // as it was, with all that was said meanwhile
    static void ToggleChatWindow();         // as the buttons for it do
    static void OpenChatFromShortcutKey();  // while its key is held
    // The window is gone, and nothing brings it back. Without `force` only one that is open.
    static void CloseChatWindowCompletly(bool force);
    static bool IsSelf(const Line& line);

    void Open() override;
    void Close() override;
    void TemporirityDisplay(bool show) override;
    bool IsCallItFromTemporarilyHideCountUpdate() const override { return true; }

    // Says it in the player's name, in the chat of this type (enum_chattype); without one in that which he has chosen.
    void OnSubmitChat(const std::string& message, std::optional<std::uint32_t> type = {}) { input->Say(message, type); }
    void SendStamp(int stamp) { input->SendStamp(stamp); }
    CategoryType SelectedCategoryType() const { return selectedCategoryType; }
    void OnWisperClicked();

    // ---- For the lines
    ChatLinks links;
    void OnClickMessage(const Line& line) { input->Choose(line.ChatType); }
    void OnClickStampMessage(const std::string& picture);

private:
    using Info = Shared<Line>;
    using ChatSetting = Norwend::Zoz::ChatSetting;

    struct Company {  // who can hear the player beside those who always can
        bool isInBattle = false, hasGuild = false;
        bool operator==(const Company&) const = default;
    };

    static Routine OpenToWrite();
    void OnShown() override;
    void OnFrame() override;
    void Show(CategoryType type);
    void RefleshCategoryList();  // the tabs and the lines, as the settings are now
    void OnToggleValueChanged();
    bool IsTabShown(const ChatSetting::Category& category) const;
    void SetupCategoryTab(const ChatSetting& setting);
    static Company CompanyNow();
    void OfferTypes();
    void UpdateBadges();

    void RefleshList();
    void RefreshCompany();
    void NorwendBattleLogUpdated();
    bool Belongs(const Line& line) const;
    void AddChatMessage(const Info& info);
    void OnRefused(const Info& info);
    void OnNews() { hasNews_ = true; }
    void Confirm();

    void OnClickEmojiButton();
    void OnClickShortcutButton();
    void OnClickSetting();
    void OnSettingClosed();
    void OnClickSizeSetting();
    void OnClickHideStampDisplay();
    void OnClickClose();

    Bound<UIChatInput> input{"input"};
    Bound<UIChatLines> chatTable{"chatTable"};
    Bound<Label> silenceLabel{"silenceLabel"};  // while there are no lines
    Bound<ScrollView> categoryListScrollView{"categoryListScrollView"};
    BoundList<UIChatCategoryToggleCell> chatCategoryTabs{"chatCategoryTabs", 13};
    Setting<std::vector<std::uint32_t>> chatTypeOrder{"chatTypeOrder"};
    Bound<SceneObject> stampDisplay{"stampDisplay"};
    Bound<Sprite> stampPicture{"stampPicture"};
    Bound<UIChatWindowSizeSetting> chatWindowSizeSetting{"chatWindowSizeSetting"};
    using Me = UIChatWindow;
    Handler onToggleValueChanged_{"OnToggleValueChanged", this, &Me::OnToggleValueChanged, Absent},
        onClickEmojiButton_{"OnClickEmojiButton", this, &Me::OnClickEmojiButton, Absent},
        onClickShortcutButton_{"OnClickShortcutButton", this, &Me::OnClickShortcutButton, Absent},
        onClickSetting_{"OnClickSetting", this, &Me::OnClickSetting, Absent},
        onClickSizeSetting_{"OnClickSizeSetting", this, &Me::OnClickSizeSetting, Absent},
        onClickHideStampDisplay_{"OnClickHideStampDisplay", this, &Me::OnClickHideStampDisplay, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    CategoryType selectedCategoryType = CategoryType::WORLD;
    UIChatInput::Partner partner_;     // of the whispers
    std::vector<std::int32_t> types_;  // that the tab shows
    std::size_t limit_ = 0;            // so many lines at most
    Company company_;                  // when the kinds of chat were offered
    bool isRead_ = true, hasNews_ = false;
};
