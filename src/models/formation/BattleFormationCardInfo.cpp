#include "BattleFormationCardInfo.h"

#include <algorithm>

#include "masterdata/lookups/Cards.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

using Zoz::CardTableHelper;

BattleFormationCardInfo::BattleFormationCardInfo(std::uint32_t formationId, std::uint32_t mainSerial,
                                                 const std::vector<std::uint32_t>& subSerials)
    : FormationID(formationId),
      MainCardSerial(mainSerial),
      SubCardSerials(std::make_shared<std::vector<std::uint32_t>>(subSerials)) {
    SubCardSerials->resize(SubCardMax);
    const auto& inventory = ItemInventoryModel::Get();
    MainCardInfo = inventory.GetCardInfo(mainSerial);
    for (std::size_t i = 0; i < SubCardInfos.size(); ++i)
        SubCardInfos[i] = inventory.GetCardInfo((*SubCardSerials)[i]);
    UpdateAttributeCountDic();
}

static NorwendData::CardAttribute AttributeOf(const BattleFormationCardInfo::Card& card) {
    return card ? Zoz::OrEmpty(card->Data).attribute : NorwendData::CardAttribute::None;
}

std::vector<BattleFormationCardInfo::Card> BattleFormationCardInfo::Cards() const {
    std::vector<Card> cards{MainCardInfo};
    cards.insert(cards.end(), SubCardInfos.begin(), SubCardInfos.end());
    std::erase(cards, nullptr);
    return cards;
}

void BattleFormationCardInfo::UpdateAttributeCountDic() {
    using enum NorwendData::CardAttribute;
    AttributeCountDic = {{Heart, 0}, {Sword, 0}, {Rod, 0}, {Shield, 0}, {Hood, 0}};
    for (const auto& card : Cards())
        if (const auto count = AttributeCountDic.find(AttributeOf(card)); count != AttributeCountDic.end())
            ++count->second;
}

// ---- Changes

void BattleFormationCardInfo::Put(int position, const Card& card) {
    const std::uint32_t serial = card ? card->Serial : 0;
    if (position < 1) {
        MainCardSerial = serial;
        MainCardInfo = card;
    } else {
        const auto place = static_cast<std::size_t>(std::min(position, SubCardMax) - 1);
        (*SubCardSerials)[place] = serial;
        SubCardInfos[place] = card;
    }
    UpdateAttributeCountDic();
}

bool BattleFormationCardInfo::Change(int position, const Card& card, bool forceComit) {
    const auto& others = *SubCardSerials;
    // The main card may lie among the others too.
    const bool isThere = position < 1 ? card->Serial == MainCardSerial
                                      : std::find(others.begin(), others.end(), card->Serial) != others.end();
    if (isThere)
        return false;
    Put(position, card);
    if (forceComit)
        Commit();
    return true;
}
void BattleFormationCardInfo::Remove(int position, bool forceComit) {
    Put(position == 0 ? 0 : std::max(position, 1), nullptr);
    if (forceComit)
        Commit();
}
void BattleFormationCardInfo::RemoveAll(bool forceComit) {
    for (int position = 0; position <= SubCardMax; ++position)
        Put(position, nullptr);
    if (forceComit)
        Commit();
}
void BattleFormationCardInfo::Commit() const {
    BattleFormationModel::GetBattleFormationModel().RequestUpdateCardFormation({ToStruct()});
}

bool BattleFormationCardInfo::IsAllEmpty() const {
    return !MainCardSerial && std::all_of(SubCardSerials->begin(), SubCardSerials->end(), std::logical_not<>());
}
bool BattleFormationCardInfo::IsUsing(std::uint32_t serial) const {
    return serial == MainCardSerial ||
           std::find(SubCardSerials->begin(), SubCardSerials->end(), serial) != SubCardSerials->end();
}

// ---- What they give

BattleFormationCardInfo::Bonuses BattleFormationCardInfo::GetAttributeBonusList(const AttributeCounts& counts) {
    Bonuses bonuses;
    for (const auto& [attribute, count] : counts)
        if (count)
            bonuses.emplace_back(attribute, count);
    return bonuses;
}
BattleFormationCardInfo::Bonuses BattleFormationCardInfo::GetAfterAttributeBonusList(int position,
                                                                                     const Card& card) const {
    AttributeCounts counts = AttributeCountDic;
    const Card before = position < 1             ? MainCardInfo
                        : position <= SubCardMax ? SubCardInfos[static_cast<std::size_t>(position - 1)]
                                                 : nullptr;
    if (const auto count = counts.find(AttributeOf(before)); count != counts.end())
        --count->second;
    if (const auto count = counts.find(AttributeOf(card)); count != counts.end())
        ++count->second;
    return GetAttributeBonusList(counts);
}

BattleFormationCardInfo::Blessing BattleFormationCardInfo::GetBlessing(const Card& card, bool isMain) {
    const auto data = card ? card->Data : nullptr;
    if (!data)
        return nullptr;
    return CardTableHelper::GetCardBlessingData(isMain ? data->mainBlessingCode : data->subBlessingCode);
}
BattleFormationCardInfo::Blessings BattleFormationCardInfo::GetBlessingList() const {
    Blessings blessings{GetBlessing(MainCardInfo, true)};
    for (const auto& card : SubCardInfos)
        blessings.push_back(GetBlessing(card, false));
    std::erase(blessings, nullptr);
    return blessings;
}
BattleFormationCardInfo::Blessings BattleFormationCardInfo::GetBlessingList(
    const std::vector<std::uint64_t>& characterCodes) const {
    Blessings blessings = GetBlessingList();
    std::erase_if(blessings, [&](const auto& blessing) {
        return !CardTableHelper::CheckBlessingTrigger(blessing->blessingTriggerCode, characterCodes);
    });
    return blessings;
}
BattleFormationCardInfo::Blessings BattleFormationCardInfo::GetAfterBlessingList(int position, const Card& card) const {
    if (position > SubCardMax)
        return {};
    BattleFormationCardInfo after = *this;
    (position < 1 ? after.MainCardInfo : after.SubCardInfos[static_cast<std::size_t>(position - 1)]) = card;
    return after.GetBlessingList();
}

BattleFormationCardInfo::TotalParameters BattleFormationCardInfo::GetTotalAddParameter() const {
    TotalParameters total;
    for (const auto& card : Cards()) {
        total.Hp += card->HP();
        total.PAtk += card->PhysicsAttack();
        total.PDef += card->PhysicsDefense();
        total.MAtk += card->MagicAtack();
        total.MDef += card->MagicDefense();
    }
    for (const auto& bonus : GetAttributeBonusList()) {
        const auto share = [&](std::uint32_t sum) {
            return static_cast<std::uint32_t>(bonus.UpPercentage * static_cast<float>(sum) / 100);
        };
        switch (bonus.Type) {
            using enum CardInventoryInfo::CardParameterType;
            case Hp:
                total.BHp += share(total.Hp);
                break;
            case PAtk:
                total.BPAtk += share(total.PAtk);
                break;
            case MAtk:
                total.BMAtk += share(total.MAtk);
                break;
            case PDef:
                total.BPDef += share(total.PDef);
                break;
            case MDef:
                total.BMDef += share(total.MDef);
                break;
            default:
                break;
        }
    }
    return total;
}

}  // namespace Norwend::Models
