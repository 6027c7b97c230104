/*
 * Picks a part that the player should get or evolve and points the way to it. ChooseTarget stores
 * a table row and whether it is an evolution, RecommendationPartsObject looks for the mounted part
 * that fits, and NextStep turns both into the object to point at. View, mode and selection come
 * from the editor window above it. Loading waits until the core has a model, and the hint rests
 * while a list is shown.
 */
#include "UINorwendExteriorGuide.h"

#include "UINorwend.h"
#include "UINorwendExteriorEdit.h"
#include "engine/ComponentType.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Row = Ptr<const NorwendData::NorwendPartsData>;

COMPONENT(UINorwendExteriorGuide);

// The result is used without a test, so this object has to sit below a UINorwendExteriorEdit in
// the scene.
UINorwendExteriorEdit& UINorwendExteriorGuide::Editor() const {
    return *GetObject().FindAbove<UINorwendExteriorEdit>();
}
// Null until the core has its model, which is what holds back Load in OnFrame.
UIModelView* UINorwendExteriorGuide::View() const {
    const auto& norwend = *Editor().uiNorwend;
    return norwend.Core.HasModel() ? norwend.NorwendView.Get() : nullptr;
}

// ---- He comes once the core is there, and goes with the window

void UINorwendExteriorGuide::OnHidden() {
    NorwendGuide::OnHidden();
    guide_.Delete();
    RecommendationTargetData = nullptr;
}
void UINorwendExteriorGuide::OnCome() {
    guide_.Root->SetLocalScale(Vector3::One() * RecommendationModelScale);
    // Needs the core's model; OnFrame does not call Load before View() has found one.
    guide_.OnLoadGround(*Editor().uiNorwend->Core.Model);
    SetRecommendation(static_cast<bool>(RecommendationTargetData));
}

void UINorwendExteriorGuide::OnFrame() {
    if (View())
        Load();
    const bool isHidden = Editor().IsListShown();  // the finger would lie over the list
    UIUtility::SetActive(RecommendationUIRoot, !isHidden);
    isHidden ? FallSilent() : UpdateRecommendedNavigation();
}

// ---- What he recommends: what the player lacks, or can make better. The smallest number comes first.

bool UINorwendExteriorGuide::ChooseTarget() {
    const auto& owned = ItemInventoryModel::Get().NorwendPartsInventoryDic;
    // Cleared before the early return, so that no older target remains while nothing is to be
    // recommended.
    RecommendationTargetData = nullptr;
    isEvolution_ = false;
    if (OwnedNorwend::IsReinforceNorwendParts())
        return false;
    // Priority 0 means not recommended, and a missing row is passed over. Only a smaller number
    // replaces the target, so the first found wins a tie: a new part with 3 stays against an
    // evolution with 3 but yields to one with 2.
    const auto isBetter = [this](Row row) {
        return row && row->recommendedPriority &&
               (!RecommendationTargetData || row->recommendedPriority < RecommendationTargetData->recommendedPriority);
    };
    // New parts count only at level 1 or below, and only if no owned piece has the same code.
    for (const auto& row : AllRows(Tables().NorwendPartsTable))
        if (row->level <= 1 && isBetter(row) &&
            !owned.First([&](const auto& part) { return part->ItemCode == row->code; }))
            RecommendationTargetData = row;
    for (const auto& [serial, part] : owned)
        if (part->Data && part->Data->evolutionCode &&
            isBetter(NorwendPartsTableHelper::GetItem(part->Data->evolutionCode))) {
            // The evolved row supplied the priority, but the target is the present row, since its
            // name and model are those of the piece the player owns.
            RecommendationTargetData = part->Data;
            isEvolution_ = true;
        }
    return static_cast<bool>(RecommendationTargetData);
}

// Null for a new part, and for an evolution whose piece is not mounted. The match is by model, not
// by serial, so of two mounted parts with the same model the first in the list is taken.
NorwendPartsFieldData* UINorwendExteriorGuide::RecommendationPartsObject() const {
    const auto& norwend = Editor().uiNorwend->cashedNorwendFieldData;
    if (isEvolution_ && norwend)
        for (const auto& part : norwend->NorwendPartsData)
            if (part && OrEmpty(part->NorwendPartsData).partModel == RecommendationTargetData->partModel)
                return part.Get();
    return nullptr;
}

NorwendGuide::Step UINorwendExteriorGuide::NextStep() {
    if (!RecommendationTargetData ||
        Editor().CurrentViewMode() == UINorwendExteriorEdit::VIEW_MODE::VISIBLE_PARTS_PREVIEW)
        return {};
    const std::string name(RecommendationTargetData->name);
    auto* part = RecommendationPartsObject();
    if (const auto* selected = Editor().GetSelectedParts()) {
        // part may be null here but selected is not, so equality means that the recommended part
        // itself is chosen.
        if (selected == part)
            return {Editor().GetBuildUpButton(), kBuildUp};
        SetRecommendation(false);  // the player has something else in mind
        return {};
    }
    if (part)
        return {&part->GetObject(), kThing, name, name};
    // Reached when there is no mounted part to point at, so the way starts at the core.
    return {Editor().uiNorwend->Core.Root.Get(), kCore, name, TextOf("DIC_NORWEND_FACILITY_CORE")};
}
