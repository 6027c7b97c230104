/*
 * Watches which form the player's character shows and asks the server for another costume once the
 * time of a row that leads away from it is up. The frame update drives this: TakeForm lists the
 * candidates of a new form, one falls due, GoCharacterExchange plays a motion and waits, and then
 * the costume is requested. step_ goes from Waiting through BeforeMotion to Asked, and back when
 * the new outfit arrives or the form changes.
 */
#include "CharacterExchange.h"

#include "core/NetworkManager.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExchangeData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/CustumeNotLinedUpDisplayType.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using TriggerType = NorwendData::CharacterExchangeData::eTriggerType;

SelfPlayerFieldData& CharacterExchange::Self() const {
    return *field_.Self;
}

bool CharacterExchange::IsAllowed() const {
    const auto scene = FieldScene::GetInstance();
    return scene && scene->IsAreaScene() && field_.Self && Self().IsEnable && Self().RemoteCtrl && Self().charaData() &&
           !Self().CharacterAvatar().empty() && !Self().IsInUseChangeStaff() && !scene->IsPlayingEventScene();
}

// While a change isn't allowed, the timers here stand still and later go on from the same value.
void CharacterExchange::UpdateCharacterExchange() {
    if (Tables2().CharacterExchangeTable.empty() || !IsAllowed())
        return;
    constexpr std::size_t kForm = Network::mission_protocol::enum_avatar_index::uniform;
    const auto& avatar = Self().CharacterAvatar();
    const std::uint64_t form = avatar.size() > kForm && avatar[kForm] ? avatar[kForm] : Self().charaData()->code;
    // Comes before the steps below, because TakeForm also calls off a change that is still waiting
    // for its motion.
    if (form != code_)
        TakeForm(form);
    if (step_ == Step::BeforeMotion && (beforeMotionWait_ -= Time::Delta()) <= 0)
        EquipCostumeCharacterExchange();
    if (step_ != Step::Waiting)
        return;
    if (coolTime_ > 0) {
        coolTime_ -= Time::Delta();
        return;
    }
    // Rows of a type other than AllTime only gain time while the player is on the way. The first
    // due row in table order wins: with a limit of 30 and a time of 29.99, a frame of 0.02 seconds
    // sets it off.
    for (auto& candidate : candidates_) {
        if (candidate.data->triggerType == TriggerType::AllTime || !Self().RemoteCtrl->isArrived())
            candidate.time += Time::Delta();
        if (candidate.time >= candidate.limit)
            return GoCharacterExchange(candidate.data);
    }
}

// ---- Whom it may become

void CharacterExchange::TakeForm(std::uint64_t code) {
    const std::uint64_t baseCode = Self().charaData()->baseCharacterCode;
    // LeaveCharacter reads baseCode_, so it must run before the new one is stored. At the start
    // baseCode_ is 0 and nobody is left.
    if (baseCode_ && baseCode_ != baseCode)
        LeaveCharacter();
    code_ = code;
    baseCode_ = baseCode;
    step_ = Step::Waiting;
    candidates_.clear();
    for (const auto& row : Tables2().CharacterExchangeTable) {
        // A destination without a costume row counts as owned, and a row whose first parameter
        // can't be read as a number never becomes a candidate.
        const auto costume = CostumeTableHelper::GetData(row.dstCode);
        const bool isOwned = !costume || Models::ItemInventoryModel::Get().IsPossenssion(
                                             Network::mission_protocol::enum_item_code_token::costume,
                                             costume->flagIndex, costume->flagBitCount);
        const auto seconds = ParseNumber<float>(row.triggerParam1);
        if (row.srcCode == code && isOwned && seconds)
            candidates_.push_back({&row, *seconds});
    }
}

// Some costumes are only worn for a while: whoever isn't seen any more takes them off.
void CharacterExchange::LeaveCharacter() const {
    const auto left = Models::ItemInventoryModel::Get().GetCharacterFromBase(baseCode_);
    const auto costume = left && left->CostumeCode() ? CostumeTableHelper::GetData(left->CostumeCode()) : nullptr;
    if (!costume || costume->notLinedUpDisplayType !=
                        static_cast<std::int32_t>(NorwendData::CustumeNotLinedUpDisplayType::SHOULD_NOT_DISPLAY))
        return;
    // The table is read backwards here: the row that leads to the worn costume names in srcCode
    // what to put on again.
    for (const auto& row : Tables2().CharacterExchangeTable)
        if (row.dstCode == costume->code) {
            NetworkManager::SenderCL(
                [&](auto& sender) { sender.C2A_request_costume_equip(left->Serial, row.srcCode); });
            return;
        }
}

// ---- The change

std::vector<Ptr<const CharacterExchange::Row>> CharacterExchange::Forms() const {
    std::vector<Ptr<const Row>> forms;
    for (const auto& row : Tables2().CharacterExchangeTable)
        if (row.srcCode == code_)
            forms.push_back(&row);
    return forms;
}
void CharacterExchange::TakeAnyForm() {
    if (const auto forms = Forms(); !forms.empty())
        GoCharacterExchange(forms[static_cast<std::size_t>(Random::Range(0, static_cast<int>(forms.size())))]);
}

// The serial is kept now, so that the request still names this character if another one is shown
// by then. coolTime_ is set here too, but only runs once step_ is Waiting again.
void CharacterExchange::GoCharacterExchange(Ptr<const Row> origin) {
    origin_ = origin;
    serial_ = Self().DisplayCharacterSerial();
    coolTime_ = origin->coolTime;
    beforeMotionWait_ = origin->beforeMotionWait;
    step_ = Step::BeforeMotion;
    ChangeMotionCharacterExchange(origin->beforeMotionId);
    if (beforeMotionWait_ <= 0)
        EquipCostumeCharacterExchange();
}

void CharacterExchange::ChangeMotionCharacterExchange(std::int32_t motionId) const {
    if (motionId > 0 && Self().StateCtrl)
        Self().StateCtrl->RequestState(ObjectState::OBJECT_STATE::REACTION,
                                       ObjectState::ReactionExtend{static_cast<std::uint32_t>(motionId)});
}

void CharacterExchange::EquipCostumeCharacterExchange() {
    step_ = Step::Asked;
    WindowManager::Close(WindowIndex::SnsPhotoModeWindow);
    NetworkManager::SenderCL([this](auto& sender) { sender.C2A_request_costume_equip(serial_, origin_->dstCode); });
}

// Outfits that weren't asked for here are ignored. This has to come before the update that sees
// the new code: TakeForm sets step_ back to Waiting, and the effect and the motion would be left
// out.
void CharacterExchange::OnCharacterExchange() {
    if (step_ != Step::Asked || !field_.Self)
        return;
    step_ = Step::Waiting;
    effect_.Play({.id = origin_->changeEffectId, .position = Self().GetObject().Position()});
    ChangeMotionCharacterExchange(origin_->afterMotionId);
}

}  // namespace Norwend::Zoz
