#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/EnumNames.h"

class Button;
class InputField;
class Slider;

// Lets the player choose how many: on a bar, by steps, or as a number.
class UICountChooser : public NorwendBehaviour {
public:
    Callback<int> OnChange;  // the player has chosen another one
    enum class Emptied { Least, Most, Same };
    friend bool ParseSetting(Emptied& value, std::string_view text) { return EnumNames::Parse(value, text); }
    Setting<Emptied> empty{"empty"};             // what a field without a number means
    Setting<bool> zeroMeansOne{"zeroMeansOne"};  // where only an emptied field stands for none

    void Setup(int least, int most, int count);  // tells nobody
    void SetCount(int count);                    // the same
    int Count() const { return count_; }

private:
    void Choose(int count);
    void OnLess() { Choose(count_ - 1); }
    void OnMore() { Choose(count_ + 1); }
    void OnSlide();
    void OnType();

    Bound<Slider> slider{"slider"};
    Bound<InputField> input{"input"};
    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    Handler onLess_{"OnLess", this, &UICountChooser::OnLess, Absent};
    Handler onMore_{"OnMore", this, &UICountChooser::OnMore, Absent};
    Handler onSlide_{"OnSlide", this, &UICountChooser::OnSlide, Absent};
    Handler onType_{"OnType", this, &UICountChooser::OnType, Absent};
    int least_ = 0, most_ = 0, count_ = 0;
};
