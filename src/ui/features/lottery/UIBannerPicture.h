#pragma once
#include "core/NorwendBehaviour.h"
#include "core/assets/ResourcesManager.h"
#include "engine/Ptr.h"

class TextureWidget;

// A wide picture of what is offered. Until another one has arrived the last one stays.
class UIBannerPicture : public NorwendBehaviour {
public:
    void Show(Ptr<const NorwendData::IconData> data, const Callback<>& onMissing = {});
    void ShowIcon(Ptr<const NorwendData::IconData> data);  // one that is kept among the icons

private:
    using Load = void (Norwend::Zoz::ResourcesManager::*)(const NorwendData::IconData&,
                                                          const Game::NewResources::WhenLoaded<Texture>&);
    void Show(Ptr<const NorwendData::IconData> data, const Callback<>& onMissing, Load load);
    void OnLoaded(Shared<Texture> picture, const Callback<>& onMissing);

    Bound<TextureWidget> texture{"texture"};
    Norwend::Zoz::LoadHandle<Texture> load_;
};
