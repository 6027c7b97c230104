/*
 * Ties a channel label, a channel button, the player's icon with its button and a help object to
 * scene objects by name, and three named clicks to private methods.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/map/ChannelModel.h"
#include "ui/features/chat/ChatIconSelecter.h"

class Button;
class Label;
class UIIcon;

// Beside the chat: the channel in which the player is, the icon beside his messages, and the help.
class UIChatSide : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnFrame() override;
    void UpdateChannel();
    void UpdateSelfIcon();
    void OnClickSelfIcon();
    void OnClickChannelButton();
    void OnClickMultiHelpButton();

    Bound<Label> channelLabel{"channelLabel"};
    Bound<Button> channelButton{"channelButton"}, selfIconButton{"selfIconButton"};
    Bound<UIIcon> selfIcon{"selfIcon"};
    Bound<SceneObject> multiHelpButton{"multiHelpButton"};
    using Me = UIChatSide;
    // The string and the method pointer are set apart from each other: renaming the method leaves
    // the name of the click as it was.
    Handler onClickSelfIcon_{"OnClickSelfIcon", this, &Me::OnClickSelfIcon, Absent},
        onClickChannelButton_{"OnClickChannelButton", this, &Me::OnClickChannelButton, Absent},
        onClickMultiHelpButton_{"OnClickMultiHelpButton", this, &Me::OnClickMultiHelpButton, Absent};

    Shared<Norwend::ChatIconSelecter> chooser_;
    Norwend::Models::ChannelModel::Pause pause_;
};
