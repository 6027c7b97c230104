#include "ScreenWatch.h"

#include <algorithm>
#include <utility>

#include "devtools/LayoutCheck.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/ScreenOrder.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/TextLayout.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FadeManager.h"

COMPONENT(ScreenWatch);

using LayoutCheck::Common;
using LayoutCheck::PrintedRect;

static constexpr double kPause = 0.5;        // between two looks
static constexpr float kSmallest = 0.0193f;  // letters, in parts of the screen's shorter side: 10.4 pixels of 540
static constexpr float kSeen = 0.75f;        // what is fainter comes or goes
static constexpr float kTolerance = 3;       // pixels
static constexpr float kLowest = 0.4f;       // letters, in parts of their place
static constexpr int kFaint = 70;            // of 255: how far letters are from their ground at least

void ScreenWatch::Begin(std::function<Texture()> look, std::function<void(const std::string&)> takePicture) {
    look_ = std::move(look);
    takePicture_ = std::move(takePicture);
}

void ScreenWatch::OnFrame() {
    const double now = GetScene().GetClock().unscaledNow;
    if (!look_ || now < next_ || FadeManager::isFade() || CommunicationWaiting::IsWaiting())
        return;
    next_ = now + kPause;
    LayoutCheck::Arrange(GetScene().Root());
    const auto seen = SeenWidgets(GetScene().Root());
    auto texts = FindTexts(seen);
    KeepStill(texts);
    now_.clear();
    isNews_ = false;
    CheckPlaces(texts, seen);
    CheckLetters(texts);
    met_ = now_;
    if (isNews_)
        takePicture_(FormatText("watch-{0}", ++pictures_));
    next_ = std::max(next_, GetScene().GetClock().unscaledNow);
}

static float Area(const Rect& rect) {
    return std::max(0.f, rect.width) * std::max(0.f, rect.height);
}

static Rect InPixels(const SceneObject& object, const Rect& rect) {
    const auto* root = InterfaceRoot::Above(object);
    const auto& top = root->GetObject();
    const Vector2 from = root->ToScreen(Vector2(top.ToLocal(object.ToWorld({rect.x, rect.y})))),
                  to =
                      root->ToScreen(Vector2(top.ToLocal(object.ToWorld({rect.x + rect.width, rect.y + rect.height}))));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// Whatever lies behind it waits until it is gone.
static std::size_t FrontmostShade(const std::vector<SeenWidget>& seen) {
    const Vector2 size = Display::Size();
    const Rect screen{0, 0, size.x, size.y};
    std::size_t place = 0;
    for (std::size_t i = 0; i < seen.size(); ++i) {
        const auto* widget = seen[i].widget;
        const bool isPicture = dynamic_cast<const Sprite*>(widget) || dynamic_cast<const TextureWidget*>(widget);
        if (isPicture && seen[i].alpha > 0.15f && InterfaceRoot::Above(widget->GetObject()) &&
            Area(Common(screen, InPixels(widget->GetObject(), widget->LocalRect()))) > Area(screen) * 0.95f)
            place = i;
    }
    return place;
}

static bool IsHidden(const Rect& text, std::size_t order, const std::vector<SeenWidget>& seen) {
    constexpr float kSolid = 0.95f;
    return std::any_of(seen.begin() + static_cast<std::ptrdiff_t>(order) + 1, seen.end(), [&](const SeenWidget& other) {
        const auto* sprite = dynamic_cast<const Sprite*>(other.widget);
        return sprite && other.alpha > kSolid && InterfaceRoot::Above(sprite->GetObject()) &&
               Area(Common(text, InPixels(sprite->GetObject(), sprite->LocalRect()))) > Area(text) * kSolid;
    });
}

// Without what has been scrolled away, or lies behind something else.
std::vector<ScreenWatch::Text> ScreenWatch::FindTexts(const std::vector<SeenWidget>& seen) const {
    std::vector<Text> texts;
    for (std::size_t i = FrontmostShade(seen); i < seen.size(); ++i) {
        auto* label = dynamic_cast<Label*>(seen[i].widget);
        if (!label || seen[i].alpha < kSeen || label->CharacterCount() == 0 || label->visibleCharacters >= 0 ||
            !InterfaceRoot::Above(label->GetObject()))
            continue;
        const Rect place = InPixels(label->GetObject(), PrintedRect(*label));
        Rect left = Common(place, {0, 0, Display::Size().x, Display::Size().y});
        for (const auto* above = &label->GetObject(); above; above = above->GetParent())
            if (const auto* panel = above->Find<Panel>(); panel && panel->clips)
                left = Common(left, InPixels(*above, panel->ClipRegion()));
        if (place.height < 1 || Area(left) < Area(place) * 0.5f || IsHidden(place, i, seen))
            continue;
        const float lines = static_cast<float>(std::max<std::size_t>(label->GetLayout().lines.size(), 1));
        std::string words = label->PlainText().substr(0, 50);
        std::replace(words.begin(), words.end(), '\n', ' ');
        texts.push_back({label, i, words, Area(left) > Area(place) * 0.99f, place,
                         place.height / lines * static_cast<float>(label->GetLayout().fontSize) /
                             std::max(label->GetLayout().lineHeight, 1.f)});
    }
    return texts;
}

void ScreenWatch::KeepStill(std::vector<Text>& texts) {
    const auto before = std::exchange(places_, {});
    for (const Text& text : texts)
        places_[text.label] = {text.place.x, text.place.y};
    std::erase_if(texts, [&](const Text& text) {
        const auto place = before.find(text.label);
        return place != before.end() && (std::abs(place->second.x - text.place.x) > kTolerance ||
                                         std::abs(place->second.y - text.place.y) > kTolerance);
    });
}

void ScreenWatch::CheckPlaces(const std::vector<Text>& texts, const std::vector<SeenWidget>& seen) {
    const Vector2 screen = Display::Size();
    for (const Text& text : texts) {
        if (text.size < kSmallest * std::min(screen.x, screen.y))
            Tell(text, FormatText("is small: {0} pixels", text.size));
        if (text.place.x < -kTolerance || text.place.x + text.place.width > screen.x + kTolerance)
            Tell(text, "leaves the screen");
    }
    // One text on another, with no ground between them.
    for (const Text& below : texts)
        for (const Text& above : texts) {
            const Rect common = Common(below.place, above.place);
            if (above.order <= below.order || common.width <= kTolerance || common.height <= kTolerance)
                continue;
            const bool isCovered = std::any_of(
                seen.begin() + static_cast<std::ptrdiff_t>(below.order) + 1,
                seen.begin() + static_cast<std::ptrdiff_t>(above.order), [&](const SeenWidget& between) {
                    return !dynamic_cast<const Label*>(between.widget) && between.alpha > kSeen &&
                           InterfaceRoot::Above(between.widget->GetObject()) &&
                           Area(Common(common, InPixels(between.widget->GetObject(), between.widget->LocalRect()))) >
                               Area(common) * 0.9f;
                });
            if (!isCovered)
                Tell(below, "lies below '" + above.name + "'");
        }
}

static int Brightness(std::uint32_t color) {
    return static_cast<int>((color >> 16 & 0xFF) * 3 + (color >> 8 & 0xFF) * 6 + (color & 0xFF)) / 10;
}

// What a picture loses without its texts are their letters.
void ScreenWatch::CheckLetters(const std::vector<Text>& texts) {
    const Texture with = look_();
    for (const Text& text : texts)
        text.label->visibleCharacters = 0;
    const Texture without = look_();
    for (const Text& text : texts)
        text.label->visibleCharacters = -1;
    for (const Text& text : texts) {
        std::vector<int> steps;
        int first = with.Width(), last = -1, highest = with.Height(), lowest = -1;
        const int left = std::max(0, static_cast<int>(text.place.x)),
                  right = std::min(with.Width(), static_cast<int>(text.place.x + text.place.width) + 1),
                  top = std::max(0, with.Height() - static_cast<int>(text.place.y + text.place.height)),
                  bottom = std::min(with.Height(), with.Height() - static_cast<int>(text.place.y));
        for (int y = top; y < bottom; ++y)
            for (int x = left; x < right; ++x) {
                const auto at = static_cast<std::size_t>(y * with.Width() + x);
                const int step = std::abs(Brightness(with.Pixels()[at]) - Brightness(without.Pixels()[at]));
                if (step < 12)
                    continue;
                steps.push_back(step);
                first = std::min(first, x);
                last = std::max(last, x);
                highest = std::min(highest, y);
                lowest = std::max(lowest, y);
            }
        if (steps.size() < 6)
            continue;  // all of it is behind something else
        const auto strong = steps.begin() + static_cast<std::ptrdiff_t>(steps.size() * 9 / 10);
        std::nth_element(steps.begin(), strong, steps.end());
        if (*strong < kFaint)
            Tell(text, "is faint");
        const float lost = std::max(static_cast<float>(first) - text.place.x,
                                    text.place.x + text.place.width - static_cast<float>(last + 1)),
                    height = static_cast<float>(lowest + 1 - highest) / static_cast<float>(bottom - top);
        if (lost > text.size || (text.isWhole && text.name.size() > 3 && height < kLowest))
            Tell(text, "is covered in part");
    }
}

void ScreenWatch::Tell(const Text& text, const std::string& trouble) {
    std::string key = text.name + trouble;
    std::erase_if(key, [](char letter) { return letter >= '0' && letter <= '9'; });
    now_.insert(key);
    if (!met_.contains(key) || !told_.insert(key).second)
        return;
    isNews_ = true;
    const Rect& place = text.place;
    Log::Info(FormatText("watch-{0}: '{1}' {2} ({3} {4} {5} {6}, {7})", pictures_ + 1, text.name, trouble,
                         static_cast<int>(place.x), static_cast<int>(Display::Size().y - place.y - place.height),
                         static_cast<int>(place.width), static_cast<int>(place.height), text.label->GetObject().name));
}
