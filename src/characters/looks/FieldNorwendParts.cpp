#include "FieldNorwendParts.h"

#include <algorithm>

#include "characters/looks/CharacterModels.h"
#include "characters/looks/PartsOnBody.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Animation.h"
#include "engine/SceneObject.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPartsController.h"

namespace Norwend::Zoz {

using Row = Ptr<const NorwendData::NorwendPartsData>;

std::string FieldNorwendParts::CreateNorwendPartObjectName(std::uint32_t serial) {
    return "NorwendParts_" + std::to_string(serial);
}

Routine FieldNorwendParts::PreloadNorwendPartsAsync(Records infos) {
    for (const auto& info : infos)
        if (const Row row = NorwendPartsTableHelper::GetItem(info.code)) {
            const NorwendModelCode code{row->partModel};
            co_await CharacterModels::Preload(code);
        }
}

static NorwendPartsFieldData* Make(const NorwendData::NorwendPartsData& row, std::uint32_t serial) {
    auto* model = CharacterModels::Make(NorwendModelCode{row.partModel});
    if (!model)
        return nullptr;
    model->name = FieldNorwendParts::CreateNorwendPartObjectName(serial);
    model->Require<Animation>().cullingType = Animation::Culling::BasedOnRenderers;
    model->SetActive(true);
    return &NorwendObjectData::SetupObjectComponent<NorwendPartsFieldData>(*model, ObjectKind::FieldNorwendParts);
}

// ---- Mounted ones

static void Mount(const NorwendFieldData& norwend, const std::vector<Ref<NorwendPartsFieldData>>& parts,
                  bool isCutScene = false) {
    std::vector<PartsOnBody::Part> onBody;
    for (const auto& part : parts) {
        auto& mount = part->GetObject().Require<NorwendPartsController>();
        mount.Mount(norwend.GetObject(), part->BoneName, part->Position, NetworkManager::s4cQuaternion(part->direction),
                    part->NorwendPartsData, isCutScene);
        onBody.push_back({&part->GetObject(), mount.IsEnabled() && part->Position != Vector3()});
    }
    PartsOnBody::LetDown(norwend.GetObject(), std::move(onBody));
}

void FieldNorwendParts::MakeNorwendParts(NorwendFieldData& norwend, const Records& infos, bool invisibleIgnore,
                                         const OnPart& AddComponent) {
    auto before = std::exchange(norwend.NorwendPartsData, {});
    for (const auto& info : infos) {
        const Row row = NorwendPartsTableHelper::GetItem(info.code);
        if (!row || (info.invisible == 1 && !invisibleIgnore))
            continue;
        const auto same = std::find_if(before.begin(), before.end(), [&](const auto& part) {
            return part && part->NorwendPartsData && part->NorwendPartsData->code == info.code;
        });
        Ref<NorwendPartsFieldData> part;
        if (same != before.end()) {
            part = *same;
            before.erase(same);
        } else {
            part = Make(*row, info.serial);
            const auto colors = part ? CharaMaterialControl::Find(part->GetObject()) : nullptr;
            if (const auto own = norwend.ColorCtrl ? norwend.ColorCtrl->Ctrl() : nullptr; colors && own) {
                norwend.ColorCtrl->SyncMaterialColor.Add(colors.Get(), &CharaMaterialControl::OnUpdateParameter);
                colors->OnUpdateParameter(*own);  // it may have faded already
            }
        }
        if (!part)
            continue;
        part->Initialize(info, row);
        part->GetObject().name = CreateNorwendPartObjectName(info.serial);
        AddComponent(*part);
        norwend.NorwendPartsData.push_back(part);
    }
    Mount(norwend, norwend.NorwendPartsData);
    for (const auto& part : before)
        if (part)
            part->DeleteThisObject();
}

void FieldNorwendParts::MakeCutsceneNorwendParts(NorwendFieldData& norwend, const Records& infos) {
    if (!Config::GetGameConfig().CreateNorwendParts.value())
        return;
    std::vector<Ref<NorwendPartsFieldData>> parts;
    for (const auto& info : infos)
        if (const Row row = NorwendPartsTableHelper::GetItem(info.code))
            if (auto* part = Make(*row, info.serial)) {
                part->Initialize(info, row);
                parts.emplace_back(*part);
            }
    Mount(norwend, parts, true);
}

// ---- One in the player's hand

NorwendPartsFieldData* FieldNorwendParts::MakeNorwendParts(const Models::NorwendPartsInventoryInfo& info,
                                                           const OnPart& AddComponent) {
    auto* part = info.Data ? Make(*info.Data, info.Serial) : nullptr;
    if (part) {
        part->Initialize(info);
        AddComponent(*part);
    }
    return part;
}

}  // namespace Norwend::Zoz
