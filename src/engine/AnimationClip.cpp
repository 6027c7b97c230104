/*
 * Reads clips from text, one entry a line, and works out the value of a curve at a given time.
 * FromText takes curves, handler calls, a length and a wrap mode, and skips blank lines and those
 * starting with #. A line it can't read throws an error that quotes it, so no half-read clip is
 * returned.
 */
#include "AnimationClip.h"

#include <algorithm>
#include <sstream>

#include "Members.h"

Vector3 AnimationClip::Curve::At(float time) const {
    if (keys.empty())
        return {};
    // Finds the first key later than time. Before the first key and after the last one the curve
    // holds the nearest value.
    const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
    if (next == keys.begin())
        return keys.front().value;
    const Key& before = *(next - 1);
    if (next == keys.end())
        return before.value;
    // With keys 0:10 and 2:20, time 0.5 gives 12.5. The next key is later than time and the one
    // before isn't, so the divisor is above 0.
    return before.value + (next->value - before.value) * ((time - before.time) / (next->time - before.time));
}

static std::runtime_error Misread(const std::string& line) {
    return std::runtime_error("'" + line + "' belongs to no clip");
}

// Reads a path and then keys as time:value, such as "alpha . 0:1 0.5:0". Blanks separate the
// words, so neither a path nor a value may contain one. Alpha has a single number, kept in x,
// where Sample's helpers look for it.
static AnimationClip::Curve ReadCurve(AnimationClip::Target target, std::istringstream& words,
                                      const std::string& line) {
    AnimationClip::Curve curve{target, {}, {}};
    words >> curve.path;
    for (std::string key; words >> key;) {
        const auto colon = key.find(':');
        AnimationClip::Key read{};
        const std::string value = colon == key.npos ? "" : key.substr(colon + 1);
        const bool good = ParseSetting(read.time, key.substr(0, colon)) &&
                          (target == AnimationClip::Target::Alpha ? ParseSetting(read.value.x, value)
                                                                  : ParseSetting(read.value, value));
        // Times must rise strictly, because At searches the keys in their order. A repeated time
        // is refused as well.
        if (!good || (!curve.keys.empty() && curve.keys.back().time >= read.time))
            throw Misread(line);
        curve.keys.push_back(read);
    }
    if (curve.keys.empty())
        throw Misread(line);
    return curve;
}

Shared<AnimationClip> AnimationClip::FromText(std::string_view text) {
    const auto clip = Shared<AnimationClip>::Make();
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string what, value;
        if (!(words >> what) || what[0] == '#')
            continue;
        static const std::pair<const char*, Target> targets[] = {{"position", Target::Position},
                                                                 {"angles", Target::Angles},
                                                                 {"scale", Target::Scale},
                                                                 {"alpha", Target::Alpha},
                                                                 {"color", Target::Color}};
        static const std::pair<const char*, WrapMode> wraps[] = {{"once", WrapMode::Once},
                                                                 {"loop", WrapMode::Loop},
                                                                 {"pingpong", WrapMode::PingPong},
                                                                 {"clamp", WrapMode::ClampForever}};
        const auto target =
            std::find_if(std::begin(targets), std::end(targets), [&](auto& t) { return t.first == what; });
        if (target != std::end(targets)) {
            clip->curves.push_back(ReadCurve(target->second, words, line));
        } else if (what == "call") {
            Call call{};
            if (!(words >> call.time >> call.handler))
                throw Misread(line);
            std::getline(words >> std::ws, call.text);
            // The rest of the line is kept as text and also tried as a number. The result isn't
            // checked, since text that is no number is allowed.
            ParseSetting(call.number, call.text);
            clip->calls.push_back(call);
        } else if (what == "length") {
            if (!(words >> clip->length) || clip->length < 0)
                throw Misread(line);
        } else if (what == "wrap" && words >> value) {
            const auto wrap =
                std::find_if(std::begin(wraps), std::end(wraps), [&](auto& w) { return w.first == value; });
            if (wrap == std::end(wraps))
                throw Misread(line);
            clip->wrap = wrap->second;
        } else {
            throw Misread(line);
        }
    }
    return clip;
}
