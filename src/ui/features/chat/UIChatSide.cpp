/*
 * Runs the buttons at the side of the chat: the channel, the player's own icon and the help drama.
 * OnShown fills them and follows the two models for later changes, while OnFrame shows whether the
 * icon and channel buttons can be used just now. The click methods ask the same conditions again,
 * since these may have changed after the last frame.
 */
#include "UIChatSide.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/DramaData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Stories.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/chat/ChatLogModel.h"
#include "ui/features/chat/ChatLinks.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/map/UIChannelWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/UILoadingBase.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIChatSide);

static std::int32_t HelpDrama() {
    return GameSettings::Get<std::int32_t>("CHAT_MULTI_HELP_DRAMA", 0, "0");
}

void UIChatSide::OnShown() {
    Follow(ChannelModel::Get().OnUpdateChannel, &UIChatSide::UpdateChannel);
    Follow(ChatLogModel::Get().OnUpdateSelfIcon, &UIChatSide::UpdateSelfIcon);
    // Called by hand as well, so that the present state shows without waiting for an update.
    UpdateSelfIcon();
    UpdateChannel();
    if (pause_.TryEnd())
        ChannelModel::Get().RequestChannelList();
    using Gate = ConditionalExpressionTableHelper;
    // Hidden when the setting names no drama, and also once the condition holds.
    multiHelpButton->SetActive(HelpDrama() && !Gate::IsConditionalExpression(Gate::CODE_MULTI_START));
}
static bool IsFree() {
    return !UILoadingBase::IsUISceneAwakeAndLoading && !ChatLinks::IsInBattle();
}
static bool CanChangeChannel() {
    const auto field = FieldManager::GetInstance();
    // Fishing forbids the change, but a missing field does not.
    return IsFree() && ChannelModel::Get().CanChannnelMove() && !(field && field->IsInFishingMode);
}
void UIChatSide::OnFrame() {
    ChatLinks::ShowUsable(*selfIconButton, IsFree());
    ChatLinks::ShowUsable(*channelButton, CanChangeChannel());
}

// ---- Channels

void UIChatSide::UpdateChannel() {
    channelLabel->text = FormatText(TextOf("DIC_CHAT_CHANNEL"), ChannelModel::Get().CurrentChannel);
}
void UIChatSide::OnClickChannelButton() {
    if (CanChangeChannel())
        UIChannelWindow::OpenChannelWindow();
}

// ---- The icon

void UIChatSide::UpdateSelfIcon() {
    // Without a code the icon shown before stays.
    if (const auto& icon = ChatLogModel::Get().SelfIconData; icon.code)
        selfIcon->Set(icon);
}
void UIChatSide::OnClickSelfIcon() {
    if (!IsFree())
        return;
    WindowManager::CreateAndOpen<UICharacterLibraryWindow>(
        {this, [this](UICharacterLibraryWindow& window) {
             // Held in a member because the tap handler and the closing action use it long after
             // this method has returned.
             chooser_ = Shared<Norwend::ChatIconSelecter>::Make(window);
             // Clears what was attached before, so it has to come ahead of the new handlers.
             window.ClearAction();
             window.OnTapCell.Add(chooser_.get(), &Norwend::ChatIconSelecter::OnClickLibraryCell);
             window.ActionOnClose = {this, [this](WindowBase& closed) {
                                         // The chooser finishes first, and the icon is read again
                                         // after that.
                                         chooser_->OnClose();
                                         closed.ClearAction();
                                         UpdateSelfIcon();
                                     }};
             chooser_->Setup();
         }});
}

// ---- Help

void UIChatSide::OnClickMultiHelpButton() {
    const auto dramas = DramaTableHelper::GetDramaList(HelpDrama());
    // The list must have an entry before front() is read; the drama starts at that entry's index.
    if (IsFree() && !dramas.empty())
        UIDrama::Play(HelpDrama(), static_cast<std::int32_t>(dramas.front().index), {.reset = false});
}
