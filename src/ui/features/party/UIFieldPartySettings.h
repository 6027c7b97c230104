#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "models/party/FieldPartyInfo.h"
#include "ui/features/party/FieldPartyRecruit.h"

class InputField;
class Label;
class Toggle;

// What a party says of itself: its name, who may come, where it looks for members, what it is for. A new party and one
// that there is have the same; only who may change it can press anything.
class UIFieldPartySettings : public NorwendBehaviour {
public:
    struct Values {
        std::string name;
        std::uint32_t optionFlag = 0;  // of FieldPartyInfo::OptionSettings
        FieldPartyRecruit::Aims aims;
        bool operator==(const Values&) const = default;
    };

    void Setup(const Values& values, bool canEdit);
    const Values& Current() const { return values_; }
    // What can be sent. Who gives no name has his own on it; nothing, and the player is told, for one that is
    // forbidden.
    std::optional<Values> Checked();
    Callback<> onAimsChanged;

private:
    using Option = Norwend::Models::FieldPartyInfo::OptionSettings;
    void Show();
    void Enable(Toggle& toggle, bool isEnabled);
    void SetOption(Option option, bool on);
    void OnClickPublicParty();
    void OnClickPenetrableParty();
    void OnClickInviteOnlyParty();
    void OnClickRecruitChatTab();
    void OnClickGuildChatTab();
    void OnClickNothrowChatTab();
    void OnClickFilterEdit();
    void OnUpdateNameField();
    void OnDecided(FieldPartyRecruit::Aims aims);

    Bound<InputField> partyNameInput{"partyNameInput"};
    Bound<Toggle> publicParty{"publicParty"}, penetrableParty{"penetrableParty"}, inviteOnlyParty{"inviteOnlyParty"};
    Bound<Toggle> recruitChatTab{"recruitChatTab"}, guildChatTab{"guildChatTab"}, nothrowChatTab{"nothrowChatTab"};
    Bound<Label> purposeLabel{"purposeLabel"}, moodLabel{"moodLabel"};
    Bound<SceneObject> chooseAimsObj{"chooseAimsObj"};
    using Me = UIFieldPartySettings;
    Handler onPublic_{"OnClickPublicParty", this, &Me::OnClickPublicParty, Absent},
        onPenetrable_{"OnClickPenetrableParty", this, &Me::OnClickPenetrableParty, Absent},
        onInviteOnly_{"OnClickInviteOnlyParty", this, &Me::OnClickInviteOnlyParty, Absent},
        onRecruit_{"OnClickRecruitChatTab", this, &Me::OnClickRecruitChatTab, Absent},
        onGuild_{"OnClickGuildChatTab", this, &Me::OnClickGuildChatTab, Absent},
        onNothrow_{"OnClickNothrowChatTab", this, &Me::OnClickNothrowChatTab, Absent},
        onName_{"OnUpdateNameField", this, &Me::OnUpdateNameField, Absent},
        onFilter_{"OnClickFilterEdit", this, &Me::OnClickFilterEdit, Absent};
    Values values_;
    bool canEdit_ = false;
};
