#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/card/CardSorting.h"

class CardBlessingIcon;
class Label;
class UICardFrameTexture;
class UIElementIcon;
class UIIcon;
class UIRarityStarsTable;
class UIStringBadgeController;

// A card, wherever cards are shown; or an empty place, which may be tapped, too.
class UICardListCell : public NorwendBehaviour {
public:
    using Card = Shared<Norwend::Models::CardInventoryInfo>;
    using CardSortKey = Norwend::Models::CardSortKey;

    Bound<SceneObject> containerObject{"containerObject"};                // everything of a card
    Bound<SceneObject> removeButtonObject{"removeButtonObject", Absent};  // of the empty place
    Bound<UIIcon> illustTexture{"illustTexture"};
    Bound<UICardFrameTexture> frame{"frame", Absent};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<UIElementIcon> attributeIcon{"attributeIcon"};
    Bound<CardBlessingIcon> blessingIcon{"blessingIcon", Absent};
    Bound<Label> levelLabel{"levelLabel"}, parameterValueLabel{"parameterValueLabel", Absent};
    Bound<SceneObject> favoriteIcon{"favoriteIcon", Absent}, disableMask{"disableMask", Absent};
    Bound<Label> disablLabel{"disablLabel", Absent};
    Bound<SceneObject> toggleFlame{"toggleFlame", Absent};  // around a chosen one
    Bound<SceneObject> selectNumberObject{"selectNumberObject", Absent};
    Bound<Label> selectNumberLabel{"selectNumberLabel", Absent};
    Bound<UIStringBadgeController> newBadgeController{"newBadgeController", Absent};

    Card CardInfo;  // null: an empty place
    std::uint32_t CardSerial() const { return CardInfo ? CardInfo->Serial : 0; }

    // What a list tells of a card besides.
    struct Remarks {
        std::string disableText{};  // why it can't be taken
        bool isFavorite = false, isEnableCollider = true;
        CardSortKey sortKey = CardSortKey::None;  // shows that value in place of the name
    };
    void SetUp(const Card& info, const Callback<UICardListCell&>& onTap = {}) { SetUp(info, onTap, {}); }
    void SetUp(const Card& info, const Callback<UICardListCell&>& onTap, const Remarks& remarks);
    void SetSelectState(bool isSelected);
    void SetSelectNumber(std::size_t num);  // the place among those that are chosen; 0 hides it
    void UpdateNewBadge();                  // cards that the player has never touched are new
    void PlayEffect(int effectId);          // over its picture

protected:
    void ShowCard(const Card& info, const Remarks& remarks);
    virtual void OnTapCell() { onTap_(*this); }

private:
    void OnShown() override { UpdateNewBadge(); }
    void SetParameter(CardSortKey sortKey);
    Handler onTapCell_{"OnTapCell", this, &UICardListCell::OnTapCell, Absent};
    Callback<UICardListCell&> onTap_;
    Ptr<const NorwendData::CardData> pictured_;
};
