#include "RecycleResultWindows.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "core/constants/EffectID.h"
#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/OrderedMap.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIRecycleMonsterDirectionResultWindow);
COMPONENT(UIRecycleResultCell);
COMPONENT(UIRecycleResultDialog);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- The way home

void UIRecycleMonsterDirectionResultWindow::SetUpCharacter(const RecycledBeasts& characterInfoList) {
    PlaySE(Sound::SEID::MonsterRecycle);
    background->Play(Norwend::EffectID::EvolutionEffect);
    UIUtility::SetActive(messageObject, false);
    isTap_ = false;
    scene_ = Start(Play(characterInfoList));
}
void UIRecycleMonsterDirectionResultWindow::OnShown() {
    Follow(Interface::onTap, &UIRecycleMonsterDirectionResultWindow::OnTap);
}
void UIRecycleMonsterDirectionResultWindow::OnHidden() {
    scene_.Stop();
    UIUtility::DeleteObjects(directionAvatars_);
}

// Who has no body is left out.
Routine UIRecycleMonsterDirectionResultWindow::Play(RecycledBeasts beasts) {
    constexpr float kPatience = 5;  // seconds, for their bodies
    for (const auto& beast : beasts) {
        auto& avatar = *UIUtility::Instantiate(characterDisplayAreaRoot, avatarComponentTemplate);
        avatar.GetObject().SetActive(true);
        avatar.BuildAvatar({.CharacterCode = beast->ItemCode, .AddActionPath = ActionPath, .Avatar = beast->Avatars},
                           {}, true);
        directionAvatars_.emplace_back(avatar);
    }
    const auto bodyOf = [this](std::size_t i) {
        const auto& built = directionAvatars_[i]->BuildedAvatarModel;
        return built ? built->Model : nullptr;
    };
    const auto areThere = [&] {
        for (std::size_t i = 0; i < directionAvatars_.size(); ++i)
            if (!bodyOf(i))
                return false;
        return true;
    };
    co_await Until(areThere, kPatience);
    for (std::size_t i = 0; i < directionAvatars_.size(); ++i)
        if (const auto body = bodyOf(i)) {
            const auto& data = OrEmpty(beasts[i]->Data);
            FrameCharacter(*directionAvatars_[i], data, data.personData);
            body->SetLocalRotation({});
            if (auto* actions = body->Find<ActionController>())
                actions->StartAction(ACTION_ID::F_WALK);
        }
    for (float way = 0; way < walkDirectionGoal && !isTap_; way += walkDirectionSpeed * Time::Delta()) {
        for (std::size_t i = 0; i < directionAvatars_.size(); ++i)
            if (const auto body = bodyOf(i))
                body->SetLocalPosition({0, 0, way});
        co_await NextFrame();
    }
    for (const auto& avatar : directionAvatars_)
        avatar->GetObject().SetActive(false);
    UIUtility::SetActive(messageObject, true);
}

// ---- What is left of them

void UIRecycleResultCell::Setup(const NorwendData::CharacterData& animaCharaData, std::uint32_t numOfAnima) {
    const std::uint32_t now =
        ItemInventoryModel::Get().GetAnimaCount(ItemInventoryModel::GetAnimaCode(animaCharaData.baseCharacterCode));
    icon->ShowAnimaBackground = true;
    icon->ShowReceiveCount = true;
    icon->SetupWithReceiveCount(animaCharaData, numOfAnima);
    nameLabel->text = animaCharaData.name.Str();
    beforeCountLabel->text = AmountText(now - std::min(numOfAnima, now));
    afterCountLabel->text = AmountText(now);
}

void UIRecycleResultDialog::SetUp(const RecycledBeasts& beasts) {
    OrderedMap<std::uint64_t, std::uint32_t> anima;  // by the character at its lowest rarity
    for (const auto& beast : beasts) {
        const auto& data = OrEmpty(beast->Data);
        anima[data.baseCharacterCode] +=
            NorwendMonsterRecycleTableHelper::GetAnima(static_cast<std::uint32_t>(data.rarity));
    }
    cells_.Show(uiTable, animaIconTemplate, anima, [](UIRecycleResultCell& cell, const auto& entry) {
        const auto base = CharacterTableHelper::GetBaseCharacterData(entry.first);
        cell.GetObject().SetActive(base != nullptr);
        if (base)
            cell.Setup(*base, entry.second);
    });
    scrollView->ResetPosition();
    messageLabel->text = TextOf("DIC_RECYCLE_DIALOG_MESSAGE");
}
