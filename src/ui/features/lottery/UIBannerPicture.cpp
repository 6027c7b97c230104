#include "UIBannerPicture.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/IconData.h"

COMPONENT(UIBannerPicture);

using namespace Norwend::Zoz;

void UIBannerPicture::Show(Ptr<const NorwendData::IconData> data, const Callback<>& onMissing) {
    Show(data, onMissing, &ResourcesManager::LoadBannerTex);
}
void UIBannerPicture::ShowIcon(Ptr<const NorwendData::IconData> data) {
    Show(data, {}, &ResourcesManager::LoadIconTex);
}
void UIBannerPicture::Show(Ptr<const NorwendData::IconData> data, const Callback<>& onMissing, Load load) {
    load_ = LoadHandle<Texture>::Make();
    if (!data || !data->type)
        return onMissing();
    load_->OnResult = {this, [=, this](Shared<Texture> picture) { OnLoaded(std::move(picture), onMissing); }};
    (ResourcesManager::GetInstance().*load)(*data, load_);
}
void UIBannerPicture::OnLoaded(Shared<Texture> picture, const Callback<>& onMissing) {
    if (picture)
        texture->texture = std::move(picture);
    else
        onMissing();
}
