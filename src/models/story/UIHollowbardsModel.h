#pragma once
#include <optional>

#include "models/Model.h"

namespace Norwend::Models {

// The gallery of the game's tie-in, and whether it or its diary has something that the player hasn't seen.
class UIHollowbardsModel : public Model<UIHollowbardsModel> {
public:
    struct UIHollowbardsGalleryBundle {
        std::int32_t iconType = 0;
        std::vector<std::uint32_t> textureIDs;
    };
    std::optional<UIHollowbardsGalleryBundle> GalleryBundle;  // none until it is loaded

    void LoadGalleryBundle(const Callback<>& onEnd);
    bool HasGalleryBundle() const { return GalleryBundle.has_value(); }
    bool ExistNewGallery() const;
    static bool ExistNewDairy();
    bool HasNews() const { return ExistNewGallery() || ExistNewDairy(); }

    void Refresh() override;  // asks the server for the diary's rewards
    void Reset() override { GalleryBundle.reset(); }
};

}  // namespace Norwend::Models
