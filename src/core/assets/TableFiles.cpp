#include "core/assets/ResourceStore.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/TextFormat.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/DramaFile.h"

namespace Norwend::Zoz {

void DatabaseAsset::DeserializeDevTextAsset() {
    const auto store = ResourceStore::Instance();
    const auto file = store->LoadResource<TextAsset>(GlobalConstants::NORWEND_DATA_PATH);
    const auto file2 = store->LoadResource<TextAsset>(GlobalConstants::NORWEND_DATA_PATH_2);
    store->Clear(GlobalConstants::NORWEND_DATA_PATH);
    store->Clear(GlobalConstants::NORWEND_DATA_PATH_2);
    if (file && file2)
        Deserialize(file->bytes, file2->bytes);
}

Routine FetchDramaFile(std::int32_t series, std::shared_ptr<DramaFile> file) {
    const std::string path = FormatText(GlobalConstants::DRAMA_TABLE_PATH_FORMAT, series);
    const ResourceStore::OnAsset onLoad(file.get(), &DramaFile::Take);
    co_await ResourceStore::Instance()->LoadResourceAsyncRoutine(path, onLoad);
    ResourceStore::Instance()->Clear(path);
}

}  // namespace Norwend::Zoz
