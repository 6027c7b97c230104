#pragma once
#include "CompanionSite.h"
#include "engine/Texture.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowBase.h"

class Label;
class TextureWidget;

// A picture of the screen that others may see.
struct SharedPicture {
    std::string png;
    Shared<Texture> texture;
    static SharedPicture Take();               // throws std::runtime_error when there is no room
    void ShowIn(TextureWidget& widget) const;  // in its own shape
};

// Asks whether the player wants to tell others of something, and on which way.
class UISnsConfirmDialog : public WindowBase {
public:
    enum class SnsType { Twitter, Facebook };
    void SetUp(SnsType type, const SharedPicture& picture, const std::string& titleText,
               const std::string& descriptionText);
    void Open() override;
    void Close() override;

private:
    void OnClickShare();
    void OnClickPC();
    Routine Upload();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, infoLabel{"infoLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<TextureWidget> screenShotTexture{"screenShotTexture"};
    using Me = UISnsConfirmDialog;
    Handler onClickShare_{"OnClickShare", this, &Me::OnClickShare, Absent},
        onClickPC_{"OnClickPC", this, &Me::OnClickPC, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    SnsType type_{};
    SharedPicture picture_;
    std::string title_, description_;
    CompanionSite site_;
    CommunicationWaiting::Hold waiting_;
};
