#include "UINorwendExteriorGuide.h"

#include "UINorwend.h"
#include "UINorwendExteriorEdit.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Stories.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/chat/UIRealTimeTalkBalloon.h"
#include "ui/features/norwend/interior/UINorwendObjectPartsInfo.h"
#include "ui/widgets/UIFingerNavigation.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Row = Ptr<const NorwendData::NorwendPartsData>;

COMPONENT(UINorwendExteriorGuide);

UINorwendExteriorEdit& UINorwendExteriorGuide::Editor() const {
    return *GetObject().FindAbove<UINorwendExteriorEdit>();
}

// ---- He comes once the core is there, and goes with the window

void UINorwendExteriorGuide::OnShown() {
    constexpr std::uint32_t kObjectId = 0x80000042;
    if (!RecommendationModelLoader) {
        RecommendationModelLoader = GetObject().AddChild("RecommendationModelLoader").Add<UIModelLoader>();
        RecommendationModelLoader->Initialize(kObjectId, {this, &UINorwendExteriorGuide::OnRecommendationModelLoadEnd});
    }
}
void UINorwendExteriorGuide::OnHidden() {
    guide_.Delete();
    UIUtility::SetActive(RecommendedNavigation, false);
    RecommendedNavigationTarget = nullptr;
    RecommendationTargetData = nullptr;
    isRecommended = false;
}

void UINorwendExteriorGuide::OnFrame() {
    const auto& core = Editor().uiNorwend->Core;
    if (!guide_.HasModel() && core.HasModel() && !RecommendationModelLoader->IsLoading(0))
        if (const auto body = FieldNorwends::NorwendBodyInfo(); body && body->Data && body->Data->recommendationModel)
            RecommendationModelLoader->LoadNorwendFacility(0, body->Data->recommendationModel);
    UpdateRecommendedNavigation();
}

void UINorwendExteriorGuide::OnRecommendationModelLoadEnd(std::uint32_t /*index*/, SceneObject* model,
                                                          Component* /*motionController*/) {
    const auto& view = *Editor().uiNorwend;
    if (!view.NorwendView || !view.Core.HasModel())
        return model->Destroy();
    guide_.OnLoadModel(*view.NorwendView, *model);
    guide_.Root->SetLocalScale(Vector3::One() * RecommendationModelScale);
    guide_.OnLoadGround(*view.Core.Model);
    balloon_ = *UIUtility::Instantiate(*RecommendationUIRoot, balloon);
    guide_.HangBalloon(*balloon_, *view.NorwendView);
    ChangeRecommendationTarget();
    SetRecommendation(static_cast<bool>(RecommendationTargetData));
}

bool UINorwendExteriorGuide::OnSelected(const Collider& touched) {
    if (!guide_.IsSameObject(&touched))
        return false;
    if (!ItemInventoryModel::Get().IsReinforceNorwendParts())
        SetRecommendation(!isRecommended);
    return true;
}

void UINorwendExteriorGuide::SetRecommendation(bool on) {
    isRecommended = on;
    if (!on)
        ChangeRecommendationTarget();
    if (const auto* sign = balloon_ ? balloon_->GetObject().FindDescendant("Sign") : nullptr)
        UIUtility::SetSprite(sign->Find<Sprite>(), on ? "star" : "question", true);
}

// ---- What he recommends: what the player lacks, or can make better. The smallest number comes first.

void UINorwendExteriorGuide::ChangeRecommendationTarget() {
    const auto& owned = ItemInventoryModel::Get().NorwendPartsInventoryDic;
    RecommendationTargetData = nullptr;
    isEvolution_ = false;
    const auto isBetter = [this](Row row) {
        return row && row->recommendedPriority &&
               (!RecommendationTargetData || row->recommendedPriority < RecommendationTargetData->recommendedPriority);
    };
    if (ItemInventoryModel::Get().IsReinforceNorwendParts()) {
        UIUtility::SetActive(balloon_, false);
        return;
    }
    for (const auto& row : AllRows(Tables().NorwendPartsTable))
        if (row->level <= 1 && isBetter(row) &&
            !owned.First([&](const auto& part) { return part->ItemCode == row->code; }))
            RecommendationTargetData = row;
    for (const auto& [serial, part] : owned)
        if (part->Data && part->Data->evolutionCode &&
            isBetter(NorwendPartsTableHelper::GetItem(part->Data->evolutionCode))) {
            RecommendationTargetData = part->Data;
            isEvolution_ = true;
        }
    UIUtility::SetActive(balloon_, static_cast<bool>(RecommendationTargetData));
}

NorwendPartsFieldData* UINorwendExteriorGuide::RecommendationPartsObject() const {
    const auto& norwend = Editor().uiNorwend->cashedNorwendFieldData;
    if (isEvolution_ && norwend)
        for (const auto& part : norwend->NorwendPartsData)
            if (part && OrEmpty(part->NorwendPartsData).partModel == RecommendationTargetData->partModel)
                return part.Get();
    return nullptr;
}

// ---- The finger

enum Talk : std::uint32_t { kCore = 1026, kPart = 1027, kBuildUp = 1029 };

UINorwendExteriorGuide::Step UINorwendExteriorGuide::NextStep() {
    if (!isRecommended || !RecommendationTargetData ||
        Editor().CurrentViewMode() == UINorwendExteriorEdit::VIEW_MODE::VISIBLE_PARTS_PREVIEW)
        return {};
    auto* part = RecommendationPartsObject();
    if (const auto* selected = Editor().GetSelectedParts()) {
        if (selected == part)
            return {Editor().GetBuildUpButton(), kBuildUp};
        SetRecommendation(false);  // the player has something else in mind
        return {};
    }
    if (part)
        return {&part->GetObject(), kPart};
    return {Editor().uiNorwend->Core.Root.Get(), kCore};
}

void UINorwendExteriorGuide::UpdateRecommendedNavigation() {
    if (WindowManager::IsActiveWindow(WindowIndex::TutorialNorwendFacility) ||
        WindowManager::IsActiveWindow(WindowIndex::TutorialNorwendExterior))
        return;
    const bool isHidden = Editor().IsListShown();  // it would lie over the list
    UIUtility::SetActive(RecommendationUIRoot, !isHidden);
    if (isHidden)
        return;
    const Step step = NextStep();
    if (step.target && RecommendedNavigationTarget != step.target)
        PlayRecommendedNavigationTalk(step.talk);
    if (step.target && !std::exchange(isFingerAsked_, true))
        UIFingerNavigation::LoadNavigation(
            20, *RecommendationUIRoot, {this, [this](UIFingerNavigation& finger) { RecommendedNavigation = finger; }});
    RecommendedNavigationTarget = step.target;
    if (!RecommendedNavigation)
        return;
    auto& finger = RecommendedNavigation->GetObject();
    finger.SetActive(step.target);
    if (!step.target)
        return;
    const auto* camera = Editor().uiNorwend->GetCamera();
    if (step.talk == kBuildUp || !camera)
        finger.SetPosition(step.target->Position());
    else
        finger.SetLocalPosition(
            Interface::FromScreen(*RecommendationUIRoot, Vector2(camera->WorldToScreenPoint(step.target->Position()))));
}

void UINorwendExteriorGuide::PlayRecommendedNavigationTalk(std::uint32_t kind) const {
    const auto body = FieldNorwends::NorwendBodyInfo();
    const auto person = body && body->Data ? body->Data->personData : nullptr;
    if (!person || !person->realTimeTalkIcon)
        return;
    const auto lines = RealTimeTalkTableHelper::GetData(person->series, kind);
    if (lines.empty())
        return;
    const std::string line = UITextAnalysis::Analysis(lines[0].text), name(RecommendationTargetData->name);
    const std::string text = FormatText(line, name, kind == kCore ? TextOf("DIC_NORWEND_FACILITY_CORE") : name);
    WindowManager::CreateAndOpen<UIRealTimeTalkBalloon>(
        WindowIndex::RealTimeTalkBalloon, {},
        [text, icon = *person->realTimeTalkIcon](UIRealTimeTalkBalloon& window) { window.Request(text, icon, true); });
}
