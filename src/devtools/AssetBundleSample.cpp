/*
 * Runs a fixed show at the first frame: it picks a content server, waits for the manifest, then
 * loads test pictures under one variant after another, each into its own widget, and a prefab at
 * the end. The steps run in sequence because the variant and the store are shared by all loads.
 */
#include "AssetBundleSample.h"

#include <nlohmann/json.hpp>

#include "app/AccessPoint.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/AssetBundleUtil.h"
#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Http.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Until.h"

COMPONENT(AssetBundles::AssetBundleSample);

namespace AssetBundles {

using Norwend::Zoz::ResourceStore;

Routine AssetBundleSample::LoadAndSetSprite(std::string path, Ref<TextureWidget> image) {
    ResourceStore::OnAsset onLoad(this, [image](Shared<Asset> asset) {
        // Whatever is no texture, null included, becomes a null pointer in the cast, so the widget
        // is then switched on with an empty texture.
        image->SetEnabled(true);
        image->texture = std::dynamic_pointer_cast<Texture>(asset);
    });
    co_await ResourceStore::Instance()->LoadResourceAsyncRoutine(path, onLoad);
}

Routine AssetBundleSample::UseFirstWorld() {
    const auto request = HttpRequest::Get(Norwend::Zoz::AccessPoint::Current().GateSvrUrl + "worlds.json");
    co_await Until([&] { return request.IsDone(); });
    if (request.HasFailed())
        co_return;  // no content server will answer either
    auto world = Shared<Norwend::Zoz::WorldConnectionInfo>::Make();
    world->CdnUrl = nlohmann::json::parse(request.Bytes()).at("worlds").at(0).at("cdn_url");
    AssetBundleManager::SetSourceAssetBundleURL(world->CdnUrl);
    // A world that is already set stays as it is. Just the address of the bundles is replaced in
    // that case.
    if (!Norwend::Zoz::AccessPoint::Current().world)
        Norwend::Zoz::AccessPoint::Current().world = world;
}

Routine AssetBundleSample::Run() {
    constexpr float kPause = 3;
    using Region = PlatformConfigs::ServiceRegionCode;
    const auto store = ResourceStore::Instance();
    if (sourceAddress->empty())
        co_await UseFirstWorld();
    else
        AssetBundleManager::SetSourceAssetBundleURL(sourceAddress);
    // The source address has to be set before this, and the first picture is asked for when the
    // manifest is done.
    const auto manifest = AssetBundleManager::Initialize();
    co_await Until([&] { return manifest->IsDone(); });

    AssetBundleUtil::ChangeCurrentVariant(Region::Japan);
    co_await LoadAndSetSprite("TestAsset/test.png", common);
    // The same path is asked for again under another variant, so the store is emptied in between.
    store->Clear();
    AssetBundleUtil::SetCurrentVariant("hogehoge");  // no bundle has it
    co_await LoadAndSetSprite("TestAsset/test.png", notExistVariant);
    store->Clear();
    AssetBundleUtil::ChangeCurrentVariant(Region::Taiwan);
    co_await Seconds(kPause);
    co_await LoadAndSetSprite("TestAsset/test2.png", fromResoureces);
    co_await LoadAndSetSprite("TestAsset/test3.png", fromExternalResoureces);
    co_await LoadAndSetSprite("TestAsset/test.png", tw);
    store->Clear();
    co_await Seconds(kPause);
    // This load is not awaited. The routine ends here and OnPrefab takes the result.
    store->LoadResourceAsync("TestAsset/TestImage.prefab", ResourceStore::OnAsset(this, &AssetBundleSample::OnPrefab));
}

void AssetBundleSample::OnPrefab(Shared<Asset> asset) {
    const auto prefab = std::dynamic_pointer_cast<Prefab>(asset);
    // Null when the asset is no prefab or when what was made has no widget. The size is then left
    // alone.
    auto* widget = prefab ? prefab->Make(*prefabLoadRoot).Find<Widget>() : nullptr;
    if (!widget)
        return;
    widget->pivot = Pivot::BottomLeft;
    widget->SetSize(226, 48);
}

}  // namespace AssetBundles
