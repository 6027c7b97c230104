/*
 * Shows numbers as rows of quads, each with one character cut from a picture. SetNumber sees to it
 * that there are enough tiles, gives each its character through SetTile, which looks up the
 * rectangle and has the view build the quad, and then lines them up by their widths.
 */
#include "TileNumbers.h"

#include <algorithm>

#include "engine/ComponentType.h"

COMPONENT(UVTileView);
COMPONENT(UVTileModel);
COMPONENT(UVTileNumber);

// ---- A part of a picture

// `places`: in the picture, from its bottom left.
Shared<Mesh> UVTileView::MakeQuad(Vector2 quadSize, const Rect& places) {
    // The quad begins at x = 0 and is centred only in height.
    const float half = quadSize.y / 2, right = places.x + places.width, top = places.y + places.height;
    Mesh::Look look;
    look.texturePlaces = {{places.x, places.y}, {right, places.y}, {places.x, top}, {right, top}};
    return Shared<Mesh>::Make(
        std::vector<Vector3>{{0, -half, 0}, {quadSize.x, -half, 0}, {0, half, 0}, {quadSize.x, half, 0}},
        std::vector<int>{0, 2, 1, 2, 3, 1}, std::move(look));
}

void UVTileView::UpdateQuad(const Rect& textureRect) {
    auto* renderer = GetObject().Find<MeshRenderer>();
    const Material* material = renderer ? renderer->ShownMaterial() : nullptr;
    const auto picture = material ? material->Get<Shared<Texture>>("_MainTex") : nullptr;
    // The width is divided by below, so it must not be 0.
    if (!picture || !picture->Width())
        return;
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    // Turns pixels from the top into fractions from the bottom: a tile 64 high at the top of a
    // picture of 256 starts at 0.75.
    renderer->mesh = MakeQuad({textureRect.width, textureRect.height},
                              {textureRect.x / width, (height - textureRect.y - textureRect.height) / height,
                               textureRect.width / width, textureRect.height / height});
}

void UVTileModel::OnWake() {
    float x = 0;
    for (const auto& name : tileNames.Get()) {
        // With a tile width of 16 the rectangles start at 0, 16, 32 and so on, in the order of the
        // names.
        tileData.push_back({name, {x, 0, tileSize->x, tileSize->y}});
        x += tileSize->x;
    }
}

void UVTileModel::SetTile(std::string_view tileName) {
    auto* view = GetObject().Find<UVTileView>();
    const auto tile = std::find_if(tileData.begin(), tileData.end(),
                                   [tileName](const TileData& one) { return one.TileName == tileName; });
    if (!view || tile == tileData.end())
        return;
    ActiveTileName = tile->TileName;
    active_ = tile->TextureRect;
    view->UpdateQuad(active_);
}
int UVTileModel::GetActiveTileWidth() const {
    return static_cast<int>(active_.width);
}

// ---- Numbers

void UVTileNumber::SetNumber(const std::string& number) {
    ActiveNumber = number;
    // Tiles are only added: after "1234", "56" uses two of them and hides the other two.
    while (TileNumbers.size() < number.size()) {
        auto& tile = UVTileTemplate.Copy(*NumberRoot);
        tile.GetObject().SetLocalPose({{}, {}, Vector3::One()});
        TileNumbers.emplace_back(tile);
    }
    int total = 0;
    for (std::size_t i = 0; i < TileNumbers.size(); ++i) {
        const bool isShown = i < number.size();
        TileNumbers[i]->GetObject().SetActive(isShown);
        if (!isShown)
            continue;
        // Tile names must be single characters to be found. A character without a tile leaves the
        // earlier picture and width, which still count in the total.
        TileNumbers[i]->SetTile(std::string_view(number).substr(i, 1));
        total += TileNumbers[i]->GetActiveTileWidth();
    }
    // The first character gets the largest x and the others follow downwards: three tiles 10 wide
    // stand at 15, 5 and -5 when centred.
    float x = static_cast<float>(total) * (adjust == Right ? 1.0f : adjust == Left ? 0.0f : 0.5f);
    for (std::size_t i = 0; i < number.size(); ++i) {
        auto& object = TileNumbers[i]->GetObject();
        object.SetLocalPosition({x, object.LocalPosition().y, object.LocalPosition().z});
        x -= static_cast<float>(TileNumbers[i]->GetActiveTileWidth());
    }
}
