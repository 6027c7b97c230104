/*
 * Shows tips on a loading screen, with a dot for each, and lets the player leaf through them.
 * SetUp remembers the scenes, copies the tips from GetTipsList, picks one that is still unread and
 * starts a routine that makes the dots. Leaf moves on from there through Select, and UpdateDots
 * brings the dots into line with the list and the index. The texts already picked are kept in a
 * set that outlives a single SetUp.
 */
#include "UILoadingBase.h"

#include <algorithm>
#include <set>

#include "core/Instances.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Tips.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UILineUp.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::UserFlagModel;

COMPONENT(UISceneLoadingTipsCountItem);
COMPONENT(UILoadingBase);

void UISceneLoadingTipsCountItem::Set(int index, bool selected) {
    lineupItem->m_listIndex = index;
    countSprite->spriteName = selected ? selectedSpriteName.Get() : unselectedSpriteName.Get();
}

void UILoadingBase::OnShown() {
    IsUISceneAwakeAndLoading = true;
}

void UILoadingBase::OnHidden() {
    IsUISceneAwakeAndLoading = false;
}

void UILoadingBase::SetUp(GameSceneType prev, GameSceneType now) {
    // Before GetTipsList, which gets no arguments and can choose its tips by the remembered scenes
    // and tutorial state.
    Remember(prev, now);
    displayTipsList.reset();
    if (const auto rows = GetTipsList()) {
        displayTipsList.emplace();
        for (const auto& row : *rows)
            displayTipsList->push_back({std::string(row->title), std::string(row->text)});
    }
    // No list and an empty list differ: both hide the area, but an empty one still goes through
    // Select and OnSetUp, while without a list SetUp ends early.
    ShowTips(showTips() && !displayTipsList->empty());
    tipsLabel->SetEnabled(showTips());
    tipsLabelBase->SetEnabled(showTips());
    if (!showTips())
        return;
    Select(ChooseTip());
    // Dots of an earlier loading are kept for reuse and stay hidden until MakeDots has finished.
    for (const auto& dot : tipsCountItemList)
        UIUtility::SetActive(dot, false);
    // Two of these routines at once would both add dots to the same list.
    listCreateRoutine.Stop();
    listCreateRoutine = Start(MakeDots());
    OnSetUp();
}

// Any that the player hasn't read since all of them have had their turn.
int UILoadingBase::ChooseTip() const {
    static auto& read = Instances::Slot<std::set<std::string>>();
    // Tips are told apart by their text, so two with the same text count as read together.
    const auto isNew = [](const auto& tip) { return !read.contains(tip.text); };
    auto left = std::count_if(displayTipsList->begin(), displayTipsList->end(), isNew);
    if (!left) {
        // Forgets the texts of this list alone; what was read from other lists stays read.
        for (const auto& tip : *displayTipsList)
            read.erase(tip.text);
        left = std::ssize(*displayTipsList);
    }
    // Still 0 after the reset means that the list is empty; Select copes with index 0 there and
    // shows blank text.
    if (!left)
        return 0;
    // Counts among the unread tips, not the whole list. With A, B, C and A read, left is 2; a draw
    // of 1 passes over B, lowers chosen to 0 and stops at C, so the result is 2.
    int chosen = Random::Range(0, static_cast<int>(left));
    const auto tip = std::find_if(displayTipsList->begin(), displayTipsList->end(),
                                  [&](const auto& one) { return isNew(one) && chosen-- == 0; });
    // Leafing doesn't come here, so a tip reached with the buttons may still be picked later.
    read.insert(tip->text);
    return static_cast<int>(tip - displayTipsList->begin());
}

void UILoadingBase::Remember(GameSceneType prev, GameSceneType now) {
    // Without the database the values from before stay, which are empty optionals if there has
    // been no earlier call.
    if (!Norwend::Zoz::DatabaseAsset::Initialized())
        return;
    prevDisplayType = prev;
    nowDisplayType = now;
    nowTutorialState = static_cast<int>(UserFlagModel::GetCategory(Norwend::Models::UserFlagKey::CategoryTutorial)
                                            ->GetValue(Norwend::Models::UserFlagKey::IndexTutorialState));
}

void UILoadingBase::Select(int index) {
    const int count = static_cast<int>(displayTipsList->size());
    showTipsIndex = index;
    // Without the loop a button goes away at its end of the list: of five tips, index 4 has no
    // next and index 0 no previous.
    UIUtility::SetActive(nextTipsButton, isTipsLoop || index < count - 1);
    UIUtility::SetActive(prevTipsButton, isTipsLoop || index > 0);
    if (count) {
        const auto& tip = (*displayTipsList)[static_cast<std::size_t>(index)];
        ShowTip(tip.title, tip.text);
    } else {
        ShowTip("", "");
    }
}

void UILoadingBase::Leaf(int step) {
    const int count = showTips() ? static_cast<int>(displayTipsList->size()) : 0;
    if (!count)
        return;
    const int next = showTipsIndex + step;
    // Adding count keeps the remainder from being negative: one step back from 0 of 5 gives (-1 +
    // 5) % 5 = 4. Without the loop the index stays at the end.
    Select(isTipsLoop ? (next + count) % count : Maths::Clamp(next, 0, count - 1));
    // While the dots are still being made they stay hidden; MakeDots updates them at its end with
    // the index of that moment.
    if (!listCreateRoutine.IsRunning())
        UpdateDots();
}

// Many dots take more than a frame.
Routine UILoadingBase::MakeDots() {
    float spent = 0;
    // Makes just the missing dots: with 3 from before and 5 tips, 2 are added; with more dots than
    // tips, none.
    while (tipsCountItemList.size() < displayTipsList->size()) {
        auto& dot = SceneLoadingTipsCountTemplate.Copy(tipsCountListup->GetObject());
        dot.GetObject().SetActive(false);
        tipsCountItemList.emplace_back(dot);
        // Adds a frame's delta for each dot, not the time that the copy took. With a delta of 0.06
        // and a limit of 0.2, the fourth dot brings 0.24 and the routine rests until the next
        // frame.
        spent += Time::Delta();
        if (spent > listCreateBreakTime) {
            spent = 0;
            co_await NextFrame();
        }
    }
    UpdateDots();
    tipsCountListup->Reposition();
}

void UILoadingBase::UpdateDots() {
    for (int i = 0; i < static_cast<int>(tipsCountItemList.size()); ++i)
        if (const auto dot = tipsCountItemList[static_cast<std::size_t>(i)]) {
            // The dots never become fewer, so those beyond the current list are switched off.
            UIUtility::SetActive(dot, i < static_cast<int>(displayTipsList->size()));
            dot->Set(i, i == showTipsIndex);
        }
}
