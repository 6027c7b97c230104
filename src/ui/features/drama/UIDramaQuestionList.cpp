/*
 * Turns the text of a question into answers and offers them as a list to tap. Parse splits the
 * text into pairs of a number and words. Open takes the two special numbers out of them, for the
 * prompt and the remaining time, and makes an item of each of the others. A tapped item hands its
 * own answer to the callback that Open was given. FitAnswers then sizes and places the list, and
 * OnFrame calls it again when the display's size changes.
 */
#include "UIDramaQuestionList.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Widget.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DramaData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Maps.h"
#include "models/UITextAnalysis.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIRemainingTime.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIDramaQuestionListItem);
COMPONENT(UIDramaQuestionList);

void UIDramaQuestionListItem::Set(const DramaQuestionParam& answer,
                                  const Callback<const DramaQuestionParam&>& onSelected) {
    answer_ = answer;
    onSelected_ = onSelected;
    textLabel->text = answer.text;
}
void UIDramaQuestionListItem::OnClickItem() {
    onSelected_(answer_);
}

// ---- The text of a question

UIDramaQuestionList::Answers UIDramaQuestionList::Parse(std::string_view given) {
    // Names of avatars are commands themselves: their brackets don't end an answer.
    constexpr std::string_view kName = "</avatar_name$";
    std::string text(given);
    for (std::size_t at = 0; (at = text.find(kName, at)) != text.npos;) {
        const auto end = text.find('>', at);
        if (end == text.npos)
            break;
        const auto name = UITextAnalysis::Analysis(text.substr(at, end + 1 - at));
        text.replace(at, end + 1 - at, name);
        // Goes on behind the inserted name, so a name that held such a command itself would not be
        // replaced again and again.
        at += name.size();
    }
    Answers answers;
    // With one kind of bracket a single split is enough: "<1/Yes><2/No>" gives "1/Yes" and "2/No",
    // and empty pieces are dropped for want of a slash. Only the first slash divides, so "3/a/b"
    // leads to 3 with the text "a/b".
    std::replace(text.begin(), text.end(), '>', '<');
    for (const auto piece : SplitText(text, '<')) {
        const auto slash = piece.find('/');
        if (const auto index = ParseNumber<std::int32_t>(piece.substr(0, slash)); index && slash != piece.npos)
            answers.push_back({*index, std::string(piece.substr(slash + 1))});
    }
    return answers;
}

// ---- The window

static Ptr<const NorwendData::IconData> IconOf(std::uint64_t npcCode) {
    const auto npc = FieldNpcTableHelper::GetFieldNpcData(npcCode);
    const auto person = npc ? npc->personData : nullptr;
    if (!person)
        return nullptr;
    // The player's own character of that series goes first; the table's icon is used when there is
    // none.
    const auto own =
        person->ShouldCheckForInventory() ? ItemInventoryModel::Get().GetCharacterFromSeries(person->series) : nullptr;
    return own && own->Data && own->Data->personData ? own->Data->personData->icon : person->icon;
}

void UIDramaQuestionList::Open(const NorwendData::DramaData& row, const Answers& answers,
                               const Callback<const DramaQuestionParam&>& onSelected) {
    Open();
    const bool isAsked = row.dramaCharacterCode != 0;
    characterIcon->GetObject().SetActive(isAsked);
    if (isAsked)
        characterIcon->Set(IconOf(row.dramaCharacterCode));
    questionLabel->GetObject().SetActive(isAsked);
    centerQuestionLabel->GetObject().SetActive(!isAsked);
    Label& prompt = isAsked ? *questionLabel : *centerQuestionLabel;
    // The label keeps its text between questions, so one without a prompt would show the last
    // one's.
    prompt.text = "";
    bool showsTime = false;
    Answers offered;
    for (const auto& answer : answers)
        if (answer.index == kPrompt)
            prompt.text = answer.text;
        else if (answer.index == kRemainingTime)
            showsTime = true;
        else
            offered.push_back(answer);
    items_.Show(table, itemTemplate, offered,
                [&](UIDramaQuestionListItem& item, const DramaQuestionParam& answer) { item.Set(answer, onSelected); });
    ShowRemainingTime(showsTime);
    FitAnswers();
    scrollView->ResetPosition();
}

void UIDramaQuestionList::OnFrame() {
    // Stores the new size while comparing, so each change is answered once.
    if (std::exchange(fittedTo_, Display::Size()) != Display::Size())
        FitAnswers();
}
// As high as its answers, the longest lists are smaller. It stands above what has just been said, between the speakers;
// on an upright screen below it, where the thumb is, or over their heads where there is more room.
void UIDramaQuestionList::FitAnswers() {
    constexpr float kAnswer = 84, kGap = 12, kOverHeads = 360, kBelowWords = 430, kInset = 10, kReadable = 0.75f;
    constexpr std::size_t kMost = 4;
    auto* const around = scrollView->GetObject().GetParent();  // which has its bar, too
    auto* const box = around ? around->Find<Box>() : nullptr;
    if (!box || !ground)
        return;
    // The last answer has no gap below it: three need 3 * 96 - 12 = 276, and from four on it stays
    // at 372 and the rest is scrolled to.
    box->size = {box->size->x, static_cast<float>(std::min(items_.size(), kMost)) * (kAnswer + kGap) - kGap};
    if (auto* bar = around->FindChild("Bar"))
        bar->SetActive(items_.size() > kMost);  // else the answers have its room
    SceneObject& whole = ground->GetObject();
    // The height below is right only after the boxes have taken in the new answers.
    Box::ContentChanged(*table);
    Box::Refresh(whole);
    const float height = ground->LocalRect().height;
    const auto* root = InterfaceRoot::Above(GetObject());
    const float edge = (root ? root->Size().y : 0) / 2 - kInset, middle = GetObject().LocalPosition().y;
    const float roomBelow = edge + middle - kBelowWords;
    const bool isUpright = Display::IsUpright(), isBelow = isUpright && roomBelow > height * kReadable;
    const float lift = isUpright ? kOverHeads : 0,
                room = isBelow ? roomBelow / height : (edge - middle) / (height + lift);
    // It shrinks to fit but never grows. On an upright screen 1920 high with middle 0, edge is 950
    // and roomBelow 520; a list 600 high goes below, since 520 > 450, at a scale of 0.867.
    const float scale = root ? std::min(room, 1.0f) : 1;
    GetObject().SetLocalScale({scale, scale, 1});
    // The place is scaled along with the window, so kBelowWords is divided by the scale to keep
    // the upper end at -430.
    whole.SetLocalPosition({0, isBelow ? -kBelowWords / scale - height / 2 : height / 2 + lift, 0});
}

void UIDramaQuestionList::ShowRemainingTime(bool isAsked) {
    const std::int64_t end = isAsked ? UserFlagModel::GetCategory(UserFlagKey::CategoryPerPlayerEventEndTime)
                                           ->GetValue(UserFlagKey::IndexPerPlayerEventEndTime)
                                     : 0;
    // An end of 0 hides the time, whether it wasn't asked for or the flag holds none.
    eventRemainingTimeRoot->SetActive(end > 0);
    if (end > 0)
        eventRemainingTime->Set(static_cast<std::uint64_t>(end) * 1000,
                                UIRemainingTime::FormatType::PerPlayerEventEndTime);
}
