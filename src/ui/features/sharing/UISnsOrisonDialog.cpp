#include "UISnsOrisonDialog.h"

#include <algorithm>

#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/WallClock.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UISnsOrisonDialog);

using namespace Norwend::Zoz;

void UISnsOrisonDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UISnsOrisonDialog::SetUp(const SharedPicture& picture) {
    picture_ = picture;
    const std::string time = FormatText("{0:" + TextOf("DIC_ORISON_SUBMIT_FILE_SURFIX") + "}", WallClock::LocalNow());
    inputSecondTitleMessage->SetValue(
        FormatText(TextOf("DIC_ORISON_SUBMIT_FILE_PREFIX"), OrEmpty(FieldScene::GetCurrentAreaData()).name) + time);
    inputSecondMessage->SetValue("");
    ShowButtons(true);
    Show(DialogType::Select);
}

// ---- Its pages

void UISnsOrisonDialog::Show(DialogType phase) {
    phase_ = phase;
    for (std::size_t i = 0; i < rootObjects.size(); ++i)
        UIUtility::SetActive(rootObjects.Get(i), i == static_cast<std::size_t>(phase));
}
void UISnsOrisonDialog::Begin(InputType type) {
    inputType_ = type;
    const bool isDiary = type == InputType::Dialy;
    LabelSecondTitle->text = TextOf(isDiary ? "DIC_ORISON_SECOND_TITLE_TRIP" : "DIC_ORISON_SECOND_TITLE_EVENT");
    UIUtility::SetActive(inputSecondTitleMessage, isDiary);
    UIUtility::SetActive(LabelThirdTitle, isDiary);
    UIUtility::SetActive(publicCheck, isDiary);
    publicCheck->Set(true, false);
    Show(DialogType::Input);
}
void UISnsOrisonDialog::OnClickChangeNextPhase() {
    if (phase_ == DialogType::View)
        return static_cast<void>(Start(Post()));
    LabelThirdTitle->text = inputSecondTitleMessage->Value();
    LabelThirdMessage->text = inputSecondMessage->Value();
    Show(DialogType::View);
}
void UISnsOrisonDialog::OnClickChangeBackPhase() {
    Show(phase_ == DialogType::View ? DialogType::Input : DialogType::Select);
}
void UISnsOrisonDialog::ShowButtons(bool isShown) {
    constexpr float kSmall = 270, kBeside = 160, kAround = 330;  // the frame, with its title and its last buttons
    const Vector2 screen = InterfaceRoot::Above(GetObject())->Size();
    const auto& picture = *picture_.texture;
    const float largest = std::min(screen.y - kAround, (screen.x - kBeside) * picture.Height() / picture.Width());
    screenShotTexture->SetHeight(static_cast<int>(isShown ? kSmall : largest));
    picture_.ShowIn(*screenShotTexture);
    UIUtility::SetActive(objHideRoot, isShown);
    scopeLabel->text = TextOf(isShown ? "DIC_ORISON_HIDE_BUTTONS" : "DIC_ORISON_SHOW_BUTTONS");
}

void UISnsOrisonDialog::OnClickClose() {
    if (inputSecondMessage->Value().empty())
        return Close();
    CommonDialogManager::Open_YesNo(TextOf("DIC_ORISON_CLOSE_CHECK"), {this, [this] {
                                                                           inputSecondMessage->SetValue("");
                                                                           Close();
                                                                       }});
}
void UISnsOrisonDialog::Close() {
    if (!inputSecondMessage->Value().empty())
        return;
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

// ---- Posting

std::string UISnsOrisonDialog::Path() const {
    return inputType_ == InputType::Dialy ? "/api/posts" : "/api/topic_comments";
}
CompanionSite::Form UISnsOrisonDialog::FormOf(bool isDryRun) const {
    const std::string group = inputType_ == InputType::Dialy ? "posts" : "topic_comments";
    const auto add = [&](CompanionSite::Form& form, const char* name, const std::string& value) {
        form.push_back({group + "[" + name + "]", value});
    };
    CompanionSite::Form form;
    if (inputType_ == InputType::Dialy) {
        add(form, "title", LabelThirdTitle->text);
        add(form, "body", LabelThirdMessage->text);
        if (!isDryRun)
            add(form, "privacy", publicCheck->IsOn() ? "privacy_public" : "privacy_private");
    } else {
        add(form, "content", LabelThirdMessage->text);
    }
    form.push_back(CompanionSite::World());
    if (isDryRun)
        form.push_back({"dry_run", "1"});
    else
        form.push_back(CompanionSite::Picture(group + "[attachments_attributes][0][image]", picture_.png));
    return form;
}

Routine UISnsOrisonDialog::Post() {
    Show(DialogType::Connect);
    co_await site_.Ask(Path(), FormOf(true));
    if (site_.Last.IsSuccess())
        co_await site_.Ask(Path(), FormOf(false));
    if (site_.Last.IsSuccess())
        OnPosted();
    else
        OnRefused();
}
void UISnsOrisonDialog::OnRefused() {
    Show(DialogType::View);
    if (site_.Last.code == "require_character")
        CommonDialogManager::Open_YesNo(TextOf("DIC_ORISON_SELECT_MAKECHARACTER"),
                                        {this, [this] { Start(MakeCharacter()); }}, {}, true);
    else
        CommonDialogManager::Open_Ok(site_.Last.message, {}, true);
}
Routine UISnsOrisonDialog::MakeCharacter() {
    Show(DialogType::Connect);
    const CompanionSite::Form form(1, CompanionSite::World());
    co_await site_.Ask("/api/my/characters", form);
    Show(DialogType::View);
    CommonDialogManager::Open_Ok(
        TextOf(site_.Last.IsSuccess() ? "DIC_ORISON_SUCCESS_MAKECHARACTER" : "DIC_ORISON_FAILES_MAKECHARACTER"), {},
        true);
}
void UISnsOrisonDialog::OnPosted() {
    inputSecondMessage->SetValue("");
    Show(DialogType::Select);
    CommonDialogManager::Open_TwoEditedText(TextOf("DIC_ORISON_SUCCESS_MESSAGE"),
                                            TextOf("DIC_ORISON_SUCCESS_BUTTON_CHECK"),
                                            TextOf("DIC_ORISON_SUCCESS_BUTTON_BACK"),
                                            {this,
                                             [this, url = site_.Last.url] {
                                                 Device::OpenUrl(url);
                                                 Close();
                                             }},
                                            {this, [this] { Close(); }}, true);
}
