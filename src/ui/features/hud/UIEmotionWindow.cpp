/*
 * Offers the gestures of the player's character and carries out the one he picks. Open collects
 * them and draws a cell for each; a tap comes back to OnSelectCell, which sends an exchange to the
 * player's form change and everything else to the field's touch handling, then closes the window.
 * The toggle for the face is independent of this and only reads and writes the game config.
 */
#include "UIEmotionWindow.h"

#include <algorithm>

#include "characters/actions/ActionController.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldTouch.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IconData.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using SpecialType = NorwendData::EmotionTableData::eSpecialType;

COMPONENT(UIEmotionWindow);
COMPONENT(UIEmotionWindowCell);

void UIEmotionWindowCell::Setup(const Emotion& emotion) {
    emotion_ = emotion;
    emotionIcon->SetupOnlyIcon(OrEmpty(emotion.icon));
    // Only the exchange gesture can be marked as disabled: when no player is in the field, or he
    // has no forms to take.
    disableSprite->SetActive(
        emotion.specialType == SpecialType::Exchange &&
        !(Norwend::Models::TheField::Self() && FieldManager::GetInstance()->SelfPlayer->Exchange.HasForms()));
}

void UIEmotionWindow::Open() {
    WindowBase::Open();
    const auto self = Norwend::Models::TheField::Self();
    const auto character = self ? self->charaData() : nullptr;
    // Without a player or his character data there is no code to look gestures up by, so the
    // window closes again at once.
    if (!character)
        return Close();
    std::vector<Emotion> emotions;
    for (const auto& row :
         Norwend::Models::ItemInventoryModel::Get().GetEmotionData(character->baseCharacterCode, true))
        emotions.push_back(*row);
    const auto draw = [this](UIEmotionWindowCell& cell, const Emotion& emotion) {
        cell.Setup(emotion);
        cell.OnSelectCell = {this, &UIEmotionWindow::OnSelectCell};
    };
    rows_.Show(*tableView, emotionCell, emotions, draw, false);  // each gesture closes it: he goes on where he was
    const auto& actions = self->ActionCtrl;
    // The toggle appears only if at least one gesture has a face, be it in its first action or in
    // its loop.
    facialConfigRoot->GetObject().SetActive(
        actions && std::any_of(emotions.begin(), emotions.end(), [&](const Emotion& emotion) {
            return actions->HasFace(emotion.firstActionID) || actions->HasFace(emotion.loopActionID);
        }));
    facialConfigRoot->Set(Config::GetGameConfig().IsReactionWithFacial.value(), false);
}

void UIEmotionWindow::OnSelectCell(const Emotion& emotion) {
    if (const auto field = FieldManager::GetInstance(); !field || !field->Self)
        return;
    else if (emotion.specialType == SpecialType::Exchange)
        field->SelfPlayer->Exchange.TakeAnyForm();
    else
        field->Touches->RequestEmotion(emotion);
    Close();
}
void UIEmotionWindow::OnClickInvertFacialConfig() {
    Config::GetGameConfig().IsReactionWithFacial.SetValue(facialConfigRoot->IsOn());
}
