#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Signal.h"

class Label;

// Gives the label beside it a text of the table, as soon as there is one, and goes.
class StrTableAcquisition : public NorwendBehaviour {
public:
    Bound<Label> textLabel{"textLabel", Absent};  // else the one on the same object
    Setting<std::string> key{"key"};
    Signal onChanged{"onChanged"};

protected:
    void OnFirstFrame() override;
    Routine Acquire();
    virtual void BeforeText() {}
};

// The text of the build that the companion site distributes, in place of the ordinary one.
class StrTableAcquisitionForOrisonSite : public StrTableAcquisition {
private:
    void OnFirstFrame() override;
    void BeforeText() override;
};
