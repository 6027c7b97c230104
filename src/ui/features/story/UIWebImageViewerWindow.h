#pragma once
#include "ui/windows/WindowBase.h"

class TextureWidget;

// A picture from the web, until the player touches it.
class UIWebImageViewerWindow : public WindowBase {
public:
    static void Show(const std::string& url);

private:
    void Closed() override;
    void LoadImage(const std::string& url);
    Routine LoadTexture(std::string url);
    void OnClickPicture() { Close(); }

    Bound<TextureWidget> textureUITexture{"textureUITexture"};
    Bound<SceneObject> loadingObject{"loadingObject"}, missingLabel{"missingLabel"};
    BackHandler onClickPicture_{"OnClickPicture", this, &UIWebImageViewerWindow::OnClickPicture};
};
