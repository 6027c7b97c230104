#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Assets.h"

class TextureWidget;

namespace AssetBundles {

// Shows which copy of an asset arrives for each region, from a content server for developers. Its bundles are
// "testasset/…".
class AssetBundleSample : public NorwendBehaviour {
public:
    Setting<std::string> sourceAddress{"sourceAddress"};  // of the content server
    Bound<TextureWidget> common{"common"}, tw{"tw"}, notExistVariant{"notExistVariant"},
        fromResoureces{"fromResoureces"}, fromExternalResoureces{"fromExternalResoureces"};
    Bound<SceneObject> prefabLoadRoot{"prefabLoadRoot"};

private:
    void OnFirstFrame() override { Start(Run()); }
    Routine Run();
    Routine LoadAndSetSprite(std::string path, Ref<TextureWidget> image);
    void OnPrefab(Shared<Asset> asset);
};

}  // namespace AssetBundles
