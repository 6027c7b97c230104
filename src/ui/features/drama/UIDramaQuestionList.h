/*
 * Declares the window that puts a question of a drama to the player, with its items and the
 * answers they carry. Parse makes the answers from a row's text, and Open shows them and passes
 * the chosen one to its callback.
 */
#pragma once
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIIcon;
class UIRemainingTime;
class Widget;

struct DramaQuestionParam {
    // Negative for the entries that aren't answers, kPrompt and kRemainingTime.
    std::int32_t index = 0;  // the scene that it leads to
    std::string text;
};

// One answer.
class UIDramaQuestionListItem : public Component {
public:
    void Set(const DramaQuestionParam& answer, const Callback<const DramaQuestionParam&>& onSelected);

private:
    void OnClickItem();
    Bound<Label> textLabel{"textLabel"};
    DramaQuestionParam answer_;
    // A copy of its own, since the tap comes long after Open has returned.
    Callback<const DramaQuestionParam&> onSelected_;
    Handler onClickItem_{"OnClickItem", this, &UIDramaQuestionListItem::OnClickItem};
};

// Somebody asks the player, who taps an answer.
class UIDramaQuestionList : public WindowBase {
public:
    using Answers = std::vector<DramaQuestionParam>;
    static constexpr std::int32_t kPrompt = -1, kRemainingTime = -2;  // in place of a scene: what else is shown

    static Answers Parse(std::string_view text);  // "<1/Yes><2/No>"
    using WindowBase::Open;
    void Open(const NorwendData::DramaData& row, const Answers& answers,
              const Callback<const DramaQuestionParam&>& onSelected);

private:
    void OnFrame() override;
    void ShowRemainingTime(bool isAsked);
    void FitAnswers();

    Template<UIDramaQuestionListItem> itemTemplate{"itemTemplate"};
    // Without it FitAnswers leaves size and place as they are.
    Bound<Widget> ground{"ground", Absent};
    Bound<SceneObject> table{"table"}, eventRemainingTimeRoot{"eventRemainingTimeRoot"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<Label> questionLabel{"questionLabel"}, centerQuestionLabel{"centerQuestionLabel"};
    Bound<UIRemainingTime> eventRemainingTime{"eventRemainingTime"};
    CellList<UIDramaQuestionListItem> items_;
    // The display's size at the last fitting that OnFrame asked for; it starts out empty, so the
    // first frame fits the list as well.
    Vector2 fittedTo_;
};
