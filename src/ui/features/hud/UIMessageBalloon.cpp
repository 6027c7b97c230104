#include "UIMessageBalloon.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/OverWorld.h"
#include "engine/Sprite.h"
#include "engine/Utf8.h"
#include "engine/WidgetBounds.h"
#include "models/chat/ChatMarkup.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(UIMessageBalloon);

using namespace Norwend::Zoz;
using Norwend::Models::ChatMarkup;

void UIMessageBalloon::OnWake() {
    std::erase(all_, nullptr);
    all_.emplace_back(*this);
}

void UIMessageBalloon::Show(NorwendObjectData& speaker, const std::string& message, float duration) {
    std::erase(all_, nullptr);
    const auto find = [](auto holds) {
        const auto found = std::find_if(all_.begin(), all_.end(), holds);
        return found == all_.end() ? Ref<UIMessageBalloon>() : *found;
    };
    auto balloon = find([&](const auto& one) { return one->GetObject().IsActive() && one->m_target == &speaker; });
    if (!balloon)
        balloon = find([](const auto& one) { return !one->GetObject().IsActive(); });
    const auto root = Active3DUIRoot::GetInstance();
    const auto store = ResourceStore::Instance();
    if (!balloon && root && store)
        if (const auto layout = store->LoadResource<Prefab>("UI/Parts_Common/Prefab/MessageBalloon.prefab"))
            balloon = layout->Make(root->GetObject()).Find<UIMessageBalloon>();
    if (!balloon)
        return;
    balloon->SetMessage(message, duration);
    balloon->SetTarget(speaker);
}

void UIMessageBalloon::HideAll() {
    for (const auto& balloon : all_)
        if (balloon)
            balloon->GetObject().SetActive(false);
}

void UIMessageBalloon::SetMessage(const std::string& message, float duration) {
    constexpr std::size_t kMost = 48;
    const auto stamp = ChatMarkup::GetStampFromMessage(message);
    const bool isRecruit = !stamp && (ChatMarkup::IsFieldPartyRecruitMessage(message) ||
                                      ChatMarkup::IsFieldPartyRecruitForGuildMessage(message));
    stampRoot->SetActive(stamp.has_value());
    partyRecruitRoot->SetActive(isRecruit);
    normalMsgRoot->SetActive(!stamp && !isRecruit);
    std::string words = message;
    if (const auto place = ChatMarkup::FindLocation(words))
        words.replace(words.find(place->Whole), place->Whole.size(), place->Text);
    if (const auto call =
            ChatMarkup::FindTag(words, ChatMarkup::GuildMemberRecruitKeyword, ChatMarkup::GuildMemberRecruitTail))
        words.replace(words.find(call->Whole), call->Whole.size(), ChatMarkup::GuildRecruitText(*call));
    messageLabel->text = std::string(Utf8::Utf16Prefix(words, kMost));
    if (stamp && *stamp >= 0 && static_cast<std::size_t>(*stamp) < spriteArray->size())
        stampSprite->spriteName = spriteArray->at(static_cast<std::size_t>(*stamp));
    GetObject().SetActive(true);
    Box::Refresh(messageLabel->GetObject());  // it looks for room at once
    closing_.Stop();
    closing_ = Start(HideLater(duration));
}
Routine UIMessageBalloon::HideLater(float duration) {
    co_await Seconds(duration);
    GetObject().SetActive(false);
}
void UIMessageBalloon::OnShown() {
    Follow(OverWorld::OnPlace(), &UIMessageBalloon::UpdateCharacter);
}
void UIMessageBalloon::OnHidden() {
    m_target = nullptr;
}

void UIMessageBalloon::SetTarget(NorwendObjectData& target) {
    m_target = target;
    UpdateCharacter();
}
void UIMessageBalloon::UpdateCharacter() {
    if (!m_target || m_target->IsInPool()) {
        GetObject().SetActive(false);
        return;
    }
    const Vector3 feet = m_target->CollisionRootTransform().Position();
    const bool isSeen = WorldPlace(feet).IsSeen();
    balloonRoot->SetActive(isSeen);
    if (!isSeen)
        return;
    const Vector2 place = WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject());
    const auto* root = InterfaceRoot::Above(GetObject());
    const float height = place.y + m_uiOffsetY, top = root ? root->Size().y / 2 - m_clampOffsetY : height;
    const Vector2 at{place.x + m_uiOffsetX, std::min(height, top)};
    const Bounds seen = WidgetBounds(GetObject(), *balloonRoot);
    const Vector3 from = seen.Min(), size = seen.Max() - from;
    GetObject().SetLocalPosition(
        IsEmpty(seen) ? at
                      : HangingMarks::Place(*this, HangingMarks::Rank::Words, at, {from.x, from.y, size.x, size.y}));
}
