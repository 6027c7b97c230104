/*
 * Loads a numbered loading picture into a widget, and puts a loading sign over an object.
 * SetupPicture hides the widget and asks the resources manager; the answer comes to OnLoaded,
 * which shows it.
 */
#include "UILoadingImage.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILoadingImage);
COMPONENT(UIIconLoading);

void UILoadingImage::SetupPicture(int picture_id) {
    sprite->SetEnabled(false);
    loadNotification_ = Shared<Game::NewResources::LoadNotification<Texture>>::Make();
    // Set before the request goes out, so that an answer given at once is heard too.
    loadNotification_->OnResult = {this, &UILoadingImage::OnLoaded};
    Game::NewResources::ResourcesManager::GetInstance().LoadLoadingImage(picture_id, loadNotification_);
}

void UILoadingImage::OnLoaded(Shared<Texture> picture) {
    sprite->texture = picture;
    // Without a picture the widget stays hidden, as SetupPicture left it.
    sprite->SetEnabled(static_cast<bool>(picture));
}

UIIconLoading* UIIconLoading::SetupLoading(SceneObject& source, SceneObject& parent,
                                           std::optional<Vector3> filter_scale) {
    auto* loading = UIUtility::InstantiateGetComponent<UIIconLoading>(parent, source);
    // The source may lack the component; callers have to be ready for null.
    if (!loading)
        return nullptr;
    loading->GetObject().SetLocalPosition({0, 0, -1});
    if (filter_scale)
        loading->SetFilterScale(*filter_scale);
    return loading;
}
