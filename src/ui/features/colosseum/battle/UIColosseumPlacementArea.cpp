/*
 * Lets the player put cards on the ground and pick up characters that aren't confirmed yet.
 * Initialize builds a hidden mesh for each placement row; SetActivePlacementArea marks the open
 * ones, and OnFrame fades them towards that state. Press holds a touched character and gives it to
 * the hand on release, while Tap plays the card chosen before. Both go through hand_, which is set
 * from Initialize until FinalizeUI.
 */
#include "UIColosseumPlacementArea.h"

#include <limits>

#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattlePointer.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/input/InputControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Rendering.h"
#include "engine/Time.h"
#include "masterdata/ColosseumPlacementData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_effecttype.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIDragAndDrop.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumPlacementArea);

using namespace Norwend::Zoz;
using Norwend::CharacterMaterialColorID;

void UIColosseumPlacementArea::Initialize(UIColosseumCardsController& hand) {
    FinalizeUI();
    hand_ = hand;
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    input->ScreenPressed.Add(this, &UIColosseumPlacementArea::Press);
    input->ScreenTapped.Add(this, &UIColosseumPlacementArea::Tap);
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->ExceptionObject = GetObject();
    CreatePlacementArea();
    SetActiveCancelObject(false);
}
void UIColosseumPlacementArea::FinalizeUI() {
    // hand_ doubles as the sign that there is something to clean up, so further calls, such as the
    // one on removal, do nothing.
    if (!std::exchange(hand_, nullptr))
        return;
    Hold(nullptr);
    for (const Zone& zone : zones_)
        if (zone.renderer)
            zone.renderer->GetObject().Destroy();
    zones_.clear();
}

// ---- Where a card may be played

void UIColosseumPlacementArea::CreatePlacementArea() {
    // Lifts the mesh a little, since two surfaces at the same height would flicker through each
    // other.
    constexpr float kAboveGround = 0.1f;
    const auto manager = ColosseumManager::GetInstance();
    const auto& match = *manager->IDAndFlag;
    if (!manager->RootColosseumObject)
        return;
    for (const auto& row : DatabaseAsset::GetInstance().GetColosseumPlacementDataList(match.BattleCode, match.TeamID)) {
        auto& renderer = manager->RootColosseumObject->AddChild("PlacementZone").Add<MeshRenderer>();
        const float height = row->posY + kAboveGround;
        // The corners run round the rectangle from 0 to 3, and the two triangles share the edge
        // from 0 to 2. Both are wound the same way; reversing one would turn it to face the other
        // side.
        renderer.mesh = Shared<Mesh>::Make(std::vector<Vector3>{{row->posX1, height, row->posZ1},
                                                                {row->posX2, height, row->posZ1},
                                                                {row->posX2, height, row->posZ2},
                                                                {row->posX1, height, row->posZ2}},
                                           std::vector<int>{0, 2, 1, 0, 3, 2});
        renderer.castsShadows = false;
        renderer.sharedMaterials = std::vector{Material::FromText("shader Marks")};
        // Matches the zone's starting light of 0; OnFrame turns it on once it is lit.
        renderer.GetObject().SetActive(false);
        zones_.push_back({row, renderer});
    }
}

bool UIColosseumPlacementArea::HasFreeArea(const ColosseumObjectData& character) {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    // A code of 0 is an empty place and isn't looked up, and a code without a row is passed over.
    for (const std::uint32_t code : character.ColosseumCharacterData.passiveskill)
        if (const auto skill = code ? PassiveSkillTableHelper::GetPassiveSkillData(code) : nullptr;
            skill && skill->effectType == Effect::sp_free_area)
            return true;
    return false;
}
std::uint32_t UIColosseumPlacementArea::GetPlayersScore(std::uint32_t slotId) {
    const auto manager = ColosseumManager::GetInstance();
    const auto character =
        manager->RootInventoryController ? manager->RootInventoryController->GetCharacterInfo(slotId) : nullptr;
    // Zones are open when their score is strictly below this limit, hence the 1 added: a
    // PlayerScore of 2 gives 3 and opens scores 0, 1 and 2. A free area skill raises the limit to
    // the largest value instead.
    return character && HasFreeArea(*character) ? std::numeric_limits<std::uint32_t>::max()
                                                : manager->IDAndFlag->PlayerScore + 1;
}

void UIColosseumPlacementArea::SetActivePlacementArea(bool active, std::uint32_t slotId) {
    // A limit of 0 puts out all zones, as no unsigned score is below it.
    const std::uint32_t limit = active ? GetPlayersScore(slotId) : 0;
    for (Zone& zone : zones_)
        zone.isLit = zone.row->score < limit;
}
// Tests the same limit as the shining zones but works it out anew, so it doesn't matter whether
// they are lit. Height is ignored, and a point exactly on a border is outside. Each row must have
// its smaller x and z first, or nothing would lie within it.
bool UIColosseumPlacementArea::CanPlaceCharacter(Vector3 position, std::uint32_t slotId) const {
    const std::uint32_t limit = GetPlayersScore(slotId);
    return std::any_of(zones_.begin(), zones_.end(), [&](const Zone& zone) {
        const auto& row = *zone.row;
        return row.score < limit && row.posX1 < position.x && position.x < row.posX2 && row.posZ1 < position.z &&
               position.z < row.posZ2;
    });
}

void UIColosseumPlacementArea::TellOutside() const {
    constexpr float kSeconds = 1.5f;
    hand_->SetMessageText(TextOf("DIC_COLOSSEUMBATTLE_OUTSIDE"), kSeconds);
}

void UIColosseumPlacementArea::OnFrame() {
    constexpr float kFadeSpeed = 4;
    for (Zone& zone : zones_) {
        const float end = zone.isLit ? 1 : 0;
        // The exact comparison works because Clamp01 ends precisely on 0 or 1. Zones at rest cost
        // nothing more.
        if (zone.light == end || !zone.renderer)
            continue;
        // At 4 per second a full fade takes a quarter of a second, in unscaled time, so slow
        // motion doesn't stretch it.
        const float step = kFadeSpeed * Time::UnscaledDelta();
        zone.light = Maths::Clamp01(zone.light + (zone.isLit ? step : -step));
        Color color = zoneColor;
        // Scales the set opacity rather than replacing it: 0.45 at half light gives 0.225.
        color.a *= zone.light;
        zone.renderer->GetObject().SetActive(zone.light > 0);
        zone.renderer->GetMaterial()->Set("_Color", color);
    }
}

// Nobody would let them fade.
void UIColosseumPlacementArea::OnHidden() {
    for (Zone& zone : zones_) {
        // isLit is left alone, so a zone that is still open fades in from nothing when this is
        // shown again.
        zone.light = 0;
        if (zone.renderer)
            zone.renderer->GetObject().SetActive(false);
    }
}

void UIColosseumPlacementArea::SetActiveCancelObject(bool isActive) {
    cancelObject->SetActive(isActive);
}
bool UIColosseumPlacementArea::IsUnderFinger() const {
    return Interface::HoveredObject() == &GetObject();
}

// ---- The finger on the ground

// Whoever is touched shines until the next touch. While he is held, the camera stands still.
void UIColosseumPlacementArea::Press(SceneObject* ui, bool isDown, Vector2 position) {
    if (hand_->IsDragging())
        return;
    // With a card already chosen, a touch on the ground belongs to Tap and picks up nobody.
    if (ui == &GetObject() && isDown && !hand_->PushedCard()) {
        const auto one = BattlePointer::GetPressedBattleObjectData(position, LayerUtility::MyCharacter.Mask());
        auto* character = dynamic_cast<ColosseumObjectData*>(one.Get());
        // Only a player's own character that isn't confirmed and still has a card slot can be
        // taken back. Touching anything else lets go of whoever was held.
        const bool isWaiting = character && character->IsPlayer() && !character->IsConfirm && character->CardSlotId;
        Hold(isWaiting ? character : nullptr);
        if (held_)
            SetActivePlacementArea(true, held_->CardSlotId);
    } else if (const auto character = held_; character && !isDown) {
        // The local reference keeps the character for Replace after Hold has emptied held_. The
        // release counts wherever the finger is, not just over this area.
        Hold(nullptr);
        SetActivePlacementArea(false, 0);
        hand_->Replace(*character);
    }
    auto* camera = CameraUtil::Control<ColosseumCameraControl>();
    if (camera && !WindowManager::IsActiveWindow(WindowIndex::TutorialBattleColosseum))  // a lesson holds it still
        camera->EnableInteractive = !held_;
}
void UIColosseumPlacementArea::Hold(Ref<ColosseumObjectData> character) {
    // The colour is taken off the former character before the new one gets it, so at most one
    // carries it, even if the same one is passed twice.
    if (held_ && held_->ColorCtrl)
        held_->ColorCtrl->Delete(CharacterMaterialColorID::BattleDragCharacter);
    held_ = character;
    if (held_ && held_->ColorCtrl)
        held_->ColorCtrl->Add(CharacterMaterialColorID::BattleDragCharacter);
}

// The second of two taps: the first one has chosen a card.
void UIColosseumPlacementArea::Tap(SceneObject* ui) {
    auto* card = ui == &GetObject() ? hand_->PushedCard() : nullptr;
    const auto point = card ? UIDragAndDrop::TouchPosition3D() : std::nullopt;
    // No point means that another object was tapped, no card is chosen, or the touch has no place
    // on the ground.
    if (!point)
        return;
    if (!CanPlaceCharacter(*point, card->GetSlotID()))
        return TellOutside();
    const auto character = hand_->CreateCharacter(card->GetSlotID());
    if (!character)
        return;
    // Dropped only now, so that a tap outside or a character that couldn't be made leaves the card
    // chosen for another try.
    hand_->SetPushCardFlag(nullptr);
    hand_->CharacterSetting(*card, *character, *point);
}
