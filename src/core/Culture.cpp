/*
 * Writes a date and time as text in the way of one culture. ShortTime finds the culture's row in a
 * constant table and hands its format to FormatText with the time and a word for the half of the
 * day, which shows only where the format holds {1}.
 */
#include "Culture.h"

#include <algorithm>
#include <iterator>

#include "engine/TextFormat.h"

namespace {

struct Form {
    std::string_view culture;
    std::string_view time;  // {1} is the half of the day
    std::string_view morning{}, afternoon{};
};
constexpr Form kForms[] = {
    {"", "{0:d MMM yyyy, HH:mm}"},
    {"ja-JP", "{0:yyyy/MM/dd H:mm}"},
    {"zh-TW", "{0:yyyy/M/d} {1} {0:hh:mm}", "上午", "下午"},
    {"zh-CN", "{0:yyyy/M/d H:mm}"},
    {"ko-KR", "{0:yyyy-MM-dd} {1} {0:h:mm}", "오전", "오후"},
    {"en-US", "{0:M/d/yyyy h:mm} {1}", "AM", "PM"},
    {"en-GB", "{0:dd/MM/yyyy HH:mm}"},
    {"fr-FR", "{0:dd/MM/yyyy HH:mm}"},
    {"de-DE", "{0:dd.MM.yyyy HH:mm}"},
};

}  // namespace

std::string Culture::ShortTime(std::string_view culture, DateTime time) {
    const auto* form =
        std::find_if(std::begin(kForms), std::end(kForms), [&](const Form& one) { return one.culture == culture; });
    // An unlisted name falls back to the first row, so the row with the empty name must stay
    // first.
    if (form == std::end(kForms))
        form = kForms;
    // Hour 12 already counts as afternoon.
    constexpr int kNoon = 12;
    return FormatText(form->time, time, time.Hour() < kNoon ? form->morning : form->afternoon);
}
