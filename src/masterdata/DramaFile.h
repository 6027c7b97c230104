#pragma once
#include "engine/Assets.h"
#include "engine/Routine.h"

namespace Norwend::Zoz {

// The rows of a drama series travel alone. core/assets/TableFiles.cpp fetches them.
struct DramaFile : Tracked {
    Shared<TextAsset> text;  // none: it is missing
    void Take(Shared<Asset> arrived) { text = std::dynamic_pointer_cast<TextAsset>(std::move(arrived)); }
};
Routine FetchDramaFile(std::int32_t series, std::shared_ptr<DramaFile> file);

}  // namespace Norwend::Zoz
