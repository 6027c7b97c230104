/*
 * Joins the renderers of several part models into one skinned mesh that hangs on the base model's
 * bones. Generate pairs the placeholders of the base with renderers of the parts by name and hands
 * each pair to Combination, whose Take gathers vertices, triangles and materials and whose Put
 * turns them into a single renderer. If packing is asked for, Atlas draws the textures into one
 * picture and the texture places are moved to match. The placeholders are destroyed last, as their
 * names and bones are needed until then.
 */
#include "CharacterGenerator.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "characters/parts/CharacterCombineMaterialSetting.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Contains.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

namespace {

using Settings = CharacterCombineMaterialSetting;

constexpr const char* ShaderPath = "Quorve/Norwend/Chara/Kilnworth_Norwend_chara";

Shared<Texture> TextureOf(const Material& material, const char* name) {
    return material.Get<Shared<Texture>>(name);
}

// Pictures side by side in one: a square of squares.
class Atlas {
public:
    // The side is the root of the count, rounded up, and at least 1 even without pictures: 5
    // pictures give a side of 3, so 9 cells of 1024 / 3 = 341 pixels each.
    explicit Atlas(std::size_t count)
        : side_(std::max(1, static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count)))))) {}

    Shared<Texture> Draw(const std::vector<Shared<Texture>>& pictures) const {
        const int cell = kSize / side_;
        std::vector<std::uint32_t> pixels(kSize * kSize);
        for (std::size_t i = 0; i < pictures.size(); ++i) {
            const auto& picture = pictures[i];
            // A missing picture still uses up its cell, which stays zero, so the numbers of the
            // later ones keep agreeing with PlaceOf.
            if (!picture || picture->Width() <= 0)
                continue;
            const int left = static_cast<int>(i) % side_ * cell, bottom = static_cast<int>(i) / side_ * cell;
            for (int y = 0; y < cell; ++y)
                for (int x = 0; x < cell; ++x) {
                    // Takes one source pixel without blending, which fits a picture of any size to
                    // the cell: with a height of 256 and a cell of 512, rows 0 and 1 both read row
                    // 0.
                    const int from = (y * picture->Height() / cell) * picture->Width() + x * picture->Width() / cell;
                    // With a side of 2, picture 0 fills rows 512 to 1023, the lower half, because
                    // PlaceOf counts its rows from the bottom.
                    const int row = kSize - bottom - cell + y;  // pictures begin at their top
                    pixels[static_cast<std::size_t>(row * kSize + left + x)] =
                        picture->Pixels()[static_cast<std::size_t>(from)];
                }
        }
        return Shared<Texture>::Make(kSize, kSize, std::move(pixels));
    }
    Vector2 PlaceOf(std::size_t picture, Vector2 within) const {
        // Divides whole pixels as Draw does. A plain 1 / side would drift off the cells, as 3 *
        // 341 is only 1023.
        const float part = static_cast<float>(kSize / side_) / kSize;
        const auto column = static_cast<float>(picture % static_cast<std::size_t>(side_)),
                   row = static_cast<float>(picture / static_cast<std::size_t>(side_));
        // Clamping keeps a place beyond 0 to 1 from reaching into the neighbouring picture. With a
        // side of 2, (0.5, 0.5) in picture 3 becomes (0.75, 0.75).
        return {(column + Maths::Clamp01(within.x)) * part, (row + Maths::Clamp01(within.y)) * part};
    }

private:
    static constexpr int kSize = 1024;
    const int side_;
};

class Combination {
public:
    bool IsEmpty() const { return materials_.empty(); }

    void Take(const SkinnedRenderer& placeholder, SkinnedRenderer& part) {
        const Mesh& mesh = *part.mesh.Get();
        const std::size_t firstVertex = vertices_.size(), firstMaterial = materials_.size();
        for (const auto& material : part.Materials()) {
            const auto own = material ? material : Shared<Material>::Make();
            // Works on a copy, because the shader, the name and, in Pack, the textures are
            // changed, which must not reach the part's own material.
            const auto copy = Shared<Material>::Make(*own);
            copy->shader = ShaderPath;
            copy->name = placeholder.GetObject().name;
            materials_.push_back(copy);
        }
        // Bones are matched by name and the first of a name stays. This comes before the vertices,
        // which look up their numbers here to move from the part's skeleton to that of the base.
        for (std::size_t i = 0; i < placeholder.bones.size(); ++i)
            if (auto* bone = placeholder.bones.Get(i); bone && !numbers_.contains(bone->name))
                AddBone(*bone);
        for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
            const std::size_t own = mesh.look.bones.empty() ? 0 : mesh.look.bones[i];
            const auto* bone = part.bones.Get(own);
            const auto known = bone ? numbers_.find(bone->name) : numbers_.end();
            const std::size_t number = known == numbers_.end() ? 0 : known->second;  // else it hangs on the first one
            const Vector3 place = own < mesh.look.bonePlaces.size() ? mesh.look.bonePlaces[own] : Vector3();
            // The first vertex on a bone settles the bone's place for the whole mesh. Later parts
            // may have been made around another place, so their vertices are shifted to keep their
            // distance from the bone: with places at height 1.0 and then 1.2, a vertex at 1.5
            // moves to 1.3.
            if (!places_[number])
                places_[number] = place;
            vertices_.push_back(mesh.vertices[i] - place + *places_[number]);
            look_.bones.push_back(static_cast<std::uint8_t>(number));
            look_.colors.push_back(mesh.look.colors.empty() ? 0xFFFFFFFF : mesh.look.colors[i]);
            look_.texturePlaces.push_back(mesh.look.texturePlaces.empty() ? Vector2() : mesh.look.texturePlaces[i]);
        }
        std::size_t material = firstMaterial;
        for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
            // The list holds the positions in the triangle array where the next material begins;
            // the first begins at 0 unlisted. With {6}, entries 0 to 5 use the first material and
            // the rest the second. Surplus parts stay with the last material of this renderer.
            if (Contains(mesh.look.parts, static_cast<int>(i)))
                material = std::min(material + 1, materials_.size() - 1);
            // Vertex numbers are shifted past those of earlier parts: after 100 vertices, number 3
            // becomes 103.
            triangles_[material].push_back(mesh.triangles[i] + static_cast<int>(firstVertex));
        }
    }

    // Moves the gathered vertices and looks out into the mesh, so a Combination is good for one
    // call.
    SkinnedRenderer& Put(SceneObject& base, bool isPackTexture) {
        if (isPackTexture)
            Pack();
        std::vector<int> all;
        for (std::size_t i = 0; i < materials_.size(); ++i) {
            // Only starts after the first are written, as Take reads them: materials with 6, 9 and
            // 3 entries give {6, 15}. A packed mesh has one material and so no starts.
            if (i && !isPackTexture)
                look_.parts.push_back(static_cast<int>(all.size()));
            all.insert(all.end(), triangles_[i].begin(), triangles_[i].end());
        }
        for (const auto& place : places_)
            look_.bonePlaces.push_back(place.value_or(Vector3()));
        // Comes after the loop above, which needs the full count to collect the triangles of every
        // material.
        if (isPackTexture)
            materials_.resize(1);
        auto& whole = base.Add<SkinnedRenderer>();
        whole.SetBones(base, bones_);
        whole.mesh = Shared<Mesh>::Make(std::move(vertices_), std::move(all), std::move(look_));
        whole.sharedMaterials = materials_;
        return whole;
    }

private:
    void AddBone(SceneObject& bone) {
        numbers_[bone.name] = bones_.size();
        bones_.push_back(&bone);
        places_.emplace_back();
    }

    void Pack() {
        const Atlas atlas(materials_.size());
        std::vector<bool> isMoved(vertices_.size());
        for (const auto& [material, triangles] : triangles_)
            for (const int vertex : triangles)
                if (const auto i = static_cast<std::size_t>(vertex); !isMoved[i]) {
                    // Triangles share vertices, and a second move would shrink the place again:
                    // with a side of 2, 0.5 in picture 0 becomes 0.25 and would then become 0.125.
                    isMoved[i] = true;
                    look_.texturePlaces[i] = atlas.PlaceOf(material, look_.texturePlaces[i]);
                }
        // Both atlases have the same layout, since one set of texture places serves them both.
        for (const char* name : {"_MainTex", "_NormalTex"}) {
            std::vector<Shared<Texture>> pictures;
            for (const auto& material : materials_)
                pictures.push_back(TextureOf(*material, name));
            if (std::any_of(pictures.begin(), pictures.end(), [](const auto& picture) { return picture != nullptr; }))
                materials_[0]->Set(name, atlas.Draw(pictures));
        }
    }

    std::vector<Vector3> vertices_;
    std::map<std::size_t, std::vector<int>> triangles_;  // by material
    Mesh::Look look_;
    std::vector<Shared<Material>> materials_;
    std::vector<SceneObject*> bones_;
    std::map<std::string, std::size_t> numbers_;  // of the bones, by name
    std::vector<std::optional<Vector3>> places_;  // of the bones, when the first part that hangs on each was made
};

}  // namespace

bool CharacterGenerator::IsBasePartsNeedReplace(const std::string& baseName, const std::string& partName,
                                                MODEL_KIND kind) {
    // Counts of the pieces between underscores, which tell the sort of name. "A_R" takes
    // "A_R_01_02", as the second pieces agree.
    constexpr std::size_t kBaseWeapon = 2, kBaseBody = 3, kWeapon = 4, kBody = 5;
    const auto base = SplitText(baseName, '_'), part = SplitText(partName, '_');
    if (base.size() == kBaseWeapon)
        return part.size() == kWeapon && part[1] == base[1];
    // For avatars the third pieces must agree, so "CM_Body_01" takes "CM_100_01_01_01". For other
    // kinds a base name of three pieces takes any part.
    return base.size() == kBaseBody && (kind != MODEL_KIND::AVATAR || (part.size() == kBody && part[2] == base[2]));
}

void CharacterGenerator::Generate(SceneObject& baseModel, const std::vector<SceneObject*>& partModels,
                                  bool isPackTexture) {
    // The second piece of the base's name is its model type; without one, type 0 decides the kind.
    const auto pieces = SplitText(baseModel.name, '_');
    const MODEL_KIND kind =
        ResourcesPath::ModelTypeToKind(pieces.size() > 1 ? StringParseHelper::Read_uint(pieces[1]) : 0);
    Combination whole;
    std::vector<SceneObject*> replaced;
    for (auto* placeholder : baseModel.FindAllBelow<SkinnedRenderer>())
        for (auto* model : partModels) {
            if (!model)
                continue;
            const auto renderers = model->FindAllBelow<SkinnedRenderer>();
            const auto fits = std::find_if(renderers.begin(), renderers.end(), [&](const auto* part) {
                const std::string& name = part->GetObject().name;
                return part->mesh.Get() && name != "Dummy" &&
                       IsBasePartsNeedReplace(placeholder->GetObject().name, name, kind);
            });
            // Only the first fitting renderer of each model is taken, but several models can add
            // to the same placeholder. Take needs at least one material to assign triangles to.
            if (fits != renderers.end() && !(*fits)->sharedMaterials->empty())
                whole.Take(*placeholder, **fits);
            // Noted even if nothing fitted, so an unmatched placeholder disappears too. Comparing
            // with the last entry is enough to skip repeats, as the turns of one placeholder
            // follow each other.
            if (replaced.empty() || replaced.back() != &placeholder->GetObject())
                replaced.push_back(&placeholder->GetObject());
        }
    if (!whole.IsEmpty()) {
        auto& renderer = whole.Put(baseModel, isPackTexture);
        const auto hasSettings = [](const auto* model) { return model && model->template Find<Settings>(); };
        // Only the first model that has settings gives them to the joined renderer.
        const auto model = std::ranges::find_if(partModels, hasSettings);
        if (model != partModels.end())
            (*model)->Get<Settings>().Copy(renderer);
    }
    for (auto* placeholder : replaced)
        placeholder->Destroy();
}

}  // namespace Norwend::Zoz
