#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Assets.h"

class TextureWidget;

namespace AssetBundles {

// Shows which copy of an asset arrives for each region, from a content server for developers: its bundles are
// "testasset/…". The local world has some.
class AssetBundleSample : public NorwendBehaviour {
public:
    Setting<std::string> sourceAddress{"sourceAddress"};  // of the content server; empty: the first world's
    Bound<TextureWidget> common{"common"}, tw{"tw"}, notExistVariant{"notExistVariant"},
        fromResoureces{"fromResoureces"}, fromExternalResoureces{"fromExternalResoureces"};
    Bound<SceneObject> prefabLoadRoot{"prefabLoadRoot"};

    static Routine UseFirstWorld();  // from now on content comes from there

private:
    void OnFirstFrame() override { Start(Run()); }
    Routine Run();
    Routine LoadAndSetSprite(std::string path, Ref<TextureWidget> image);
    void OnPrefab(Shared<Asset> asset);
};

}  // namespace AssetBundles
