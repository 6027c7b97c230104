#include "UIFieldPartySettings.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldPartySettings);

static bool IsEnigma() {
    return EnigmaModel::Get().IsNowEnigmaMode();
}

void UIFieldPartySettings::Setup(const Values& values, bool canEdit) {
    values_ = values;
    canEdit_ = canEdit;
    partyNameInput->characterLimit = static_cast<int>(GameSettingsHelper::FieldPartyNameLimit());
    partyNameInput->SetValue(values.name, false);
    if (IsEnigma())
        SetOption(Option::RECRUIT_DEFAULT_CHAT, false);
    if (canEdit && !GuildModel::Get().IsBelongingGuild())
        SetOption(Option::RECRUIT_GUILD_CHAT, false);
    Show();
}

void UIFieldPartySettings::Show() {
    const auto isOn = [this](std::uint32_t options) { return (values_.optionFlag & options) != 0; };
    publicParty->Set(isOn(Option::PUBLICPARTY), false);
    penetrableParty->Set(isOn(Option::PENETRABLEPARTY), false);
    inviteOnlyParty->Set(isOn(Option::INVIETONLY), false);
    recruitChatTab->Set(isOn(Option::RECRUIT_DEFAULT_CHAT), false);
    guildChatTab->Set(isOn(Option::RECRUIT_GUILD_CHAT), false);
    nothrowChatTab->Set(!isOn(Option::RECRUIT_DEFAULT_CHAT | Option::RECRUIT_GUILD_CHAT), false);
    for (auto* toggle : {publicParty.Get(), penetrableParty.Get(), inviteOnlyParty.Get()})
        Enable(*toggle, canEdit_);
    const bool canPost = canEdit_ && !isOn(Option::INVIETONLY);  // who invites needs no calls
    Enable(*recruitChatTab, canPost && !IsEnigma());
    Enable(*guildChatTab, canPost && GuildModel::Get().IsBelongingGuild());
    Enable(*nothrowChatTab, canPost);
    partyNameInput->SetEnabled(canEdit_);
    chooseAimsObj->SetActive(canEdit_);
    purposeLabel->text = FieldPartyRecruit::PurposeText(values_.aims.purpose);
    moodLabel->text = FieldPartyRecruit::MoodText(values_.aims.mood);
}
void UIFieldPartySettings::Enable(Toggle& toggle, bool isEnabled) {
    constexpr float kFadeSeconds = 0.1f;
    if (toggle.IsEnabled() == isEnabled)
        return;
    toggle.SetEnabled(isEnabled);
    TweenAlpha::Begin(toggle.GetObject(), kFadeSeconds, isEnabled ? 1.0f : 0.5f);
}
void UIFieldPartySettings::SetOption(Option option, bool on) {
    FieldPartyInfo::SetOption(values_.optionFlag, option, on);
}

// ---- What the player changes

void UIFieldPartySettings::OnClickPublicParty() {
    SetOption(Option::PUBLICPARTY, publicParty->IsOn());
}
void UIFieldPartySettings::OnClickPenetrableParty() {
    SetOption(Option::PENETRABLEPARTY, penetrableParty->IsOn());
}
void UIFieldPartySettings::OnClickInviteOnlyParty() {
    SetOption(Option::INVIETONLY, inviteOnlyParty->IsOn());
    if (inviteOnlyParty->IsOn())
        FieldPartyInfo::SetRecruitChatTab(values_.optionFlag, RecruitChatTabType::NoThrow);
    Show();
}
void UIFieldPartySettings::OnClickRecruitChatTab() {
    SetOption(Option::RECRUIT_DEFAULT_CHAT, recruitChatTab->IsOn());
    Show();
}
void UIFieldPartySettings::OnClickGuildChatTab() {
    SetOption(Option::RECRUIT_GUILD_CHAT, guildChatTab->IsOn());
    Show();
}
// Who takes it back asks in the usual place again.
void UIFieldPartySettings::OnClickNothrowChatTab() {
    if (nothrowChatTab->IsOn())
        FieldPartyInfo::SetRecruitChatTab(values_.optionFlag, RecruitChatTabType::NoThrow);
    else if (!(values_.optionFlag & (Option::RECRUIT_DEFAULT_CHAT | Option::RECRUIT_GUILD_CHAT)))
        SetOption(IsEnigma() ? Option::RECRUIT_GUILD_CHAT : Option::RECRUIT_DEFAULT_CHAT, true);
    Show();
}
void UIFieldPartySettings::OnClickFilterEdit() {
    FieldPartyRecruit::Choose(TextOf("DIC_FIELD_PARTY_FILTER_WINDOW_TITLE"), values_.aims, true,
                              {this, &UIFieldPartySettings::OnDecided});
}
void UIFieldPartySettings::OnDecided(FieldPartyRecruit::Aims aims) {
    if (std::exchange(values_.aims, aims) == aims)
        return;
    Show();
    onAimsChanged();
}

// ---- The name

void UIFieldPartySettings::OnUpdateNameField() {
    NgwordTableHelper::OnUpdateNameField(*partyNameInput);
    values_.name = partyNameInput->Value();
}
std::optional<UIFieldPartySettings::Values> UIFieldPartySettings::Checked() {
    values_.name = partyNameInput->Value();
    if (NgwordTableHelper::IsNameContainNGWord(values_.name)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_INPUT_INCLUDE_NGWORD_DIALOG"));
        return std::nullopt;
    }
    if (values_.name.empty()) {
        values_.name = FormatText(TextOf("DIC_FIELD_PARTY_ITEM_INPUT_COMMENT_DEFAULT"), UserInfoModel::Get().Name);
        partyNameInput->SetValue(values_.name, false);
    }
    return values_;
}
