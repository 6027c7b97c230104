#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// One line of what was said.
class UIDramaHistoryItem : public Component {
public:
    void Set(const NorwendData::DramaData& row);

private:
    Bound<Label> nameLabel{"nameLabel"}, textLabel{"textLabel"};
};

// What was said so far in a drama, the newest line first.
class UIDramaHistory : public WindowBase {
public:
    void Add(const NorwendData::DramaData& row);  // also to the chat's log
    void Clear() { rows_.clear(); }
    void Open() override;

private:
    void OnWake() override;
    void OnDragStarted();
    void OnClickClose() { Close(); }
    Routine Fill();

    Template<UIDramaHistoryItem> itemTemplate{"itemTemplate"};
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Setting<float> listCreateBreakTime{"listCreateBreakTime", 0.008f};  // seconds a frame for making its entries
    std::vector<Ptr<const NorwendData::DramaData>> rows_;               // those that somebody said
    std::vector<Ref<UIDramaHistoryItem>> items_;
    RoutineHandle filling_;
    BackHandler onClickClose_{"OnClickClose", this, &UIDramaHistory::OnClickClose};
};
