#pragma once
#include "engine/Rendering.h"

// Numbers in the world, of digits that lie side by side in one picture.

// Shows a part of its material's picture, as large as that part has pixels.
class UVTileView : public Component {
public:
    void UpdateQuad(const Rect& textureRect);  // pixels, from the top left
    static Shared<Mesh> MakeQuad(Vector2 quadSize, const Rect& places = {0, 0, 1, 1});
};

class UVTileModel : public Component {
public:
    struct TileData {
        std::string TileName;
        Rect TextureRect;
    };
    std::vector<TileData> tileData;
    std::string ActiveTileName;
    void SetTile(std::string_view tileName);  // an unknown one leaves what is shown
    int GetActiveTileWidth() const;

    // In a layout: the names of tiles in a row, each as large as the others.
    Setting<std::vector<std::string>> tileNames{"tileNames"};
    Setting<Vector2> tileSize{"tileSize"};

private:
    void OnWake() override;
    Rect active_;
};

class UVTileNumber : public Component {
public:
    enum Adjust { Center, Left, Right };
    Bound<SceneObject> NumberRoot{"NumberRoot"};
    Template<UVTileModel> UVTileTemplate{"UVTileTemplate"};
    Setting<int> adjust{"adjust"};
    std::string ActiveNumber;
    void SetNumber(const std::string& number);

private:
    std::vector<Ref<UVTileModel>> TileNumbers;  // kept for longer numbers
};
