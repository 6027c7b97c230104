/*
 * Loads the gallery's bundle once and tells whether something in it or among the unreceived diary
 * entries is new. The gallery is compared with the textures that the settings remember as seen,
 * the diary with the list that BookshelfModel holds.
 */
#include "UIHollowbardsModel.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "core/settings/Config.h"
#include "core/settings/StoredJson.h"
#include "masterdata/lookups/Stories.h"
#include "models/story/BookshelfModel.h"

namespace Norwend::Models {

using Gallery = UIHollowbardsModel::UIHollowbardsGalleryBundle;
STORED_RECORD(Gallery, iconType, textureIDs)

void UIHollowbardsModel::LoadGalleryBundle(const Callback<>& onEnd) {
    const auto store = Zoz::ResourceStore::Instance();
    if (HasGalleryBundle() || !store) {
        onEnd();
        return;
    }
    // Reads into a local bundle, so a missing or unreadable file leaves GalleryBundle empty and a
    // later call can try again. The caller's onEnd runs in either case and must check for itself
    // whether there is a bundle.
    const auto take = [this, onEnd](Shared<TextAsset> file) {
        Gallery bundle;
        if (file && ReadRecord(file->bytes, bundle))
            GalleryBundle = std::move(bundle);
        onEnd();
    };
    store->LoadResourceAsync<TextAsset>(Zoz::ResourcesPath::GetHollowbardsGalleryBundlePath(), {this, take});
}

bool UIHollowbardsModel::ExistNewGallery() const {
    const auto& seen = Zoz::Config::GetGameConfig().CheckedHollowbardsGalleryTextures.value();
    return GalleryBundle && std::any_of(GalleryBundle->textureIDs.begin(), GalleryBundle->textureIDs.end(),
                                        [&](std::uint32_t id) { return !seen.contains(id); });
}

bool UIHollowbardsModel::ExistNewDairy() {
    const auto& waiting = BookshelfModel::Get().UnreceivedHistoryIdList;
    // No list yet means nothing new; entries of other books are ignored.
    return waiting && std::any_of(waiting->begin(), waiting->end(), [](std::uint64_t code) {
               return Zoz::BookShelfTablesHelper::GetHollowbardsData(code) != nullptr;
           });
}
void UIHollowbardsModel::Refresh() {
    BookshelfModel::Get().SendRequestGetRewardEventListInfo();
}

}  // namespace Norwend::Models
