#include "PageContainer.h"

#include <litehtml/el_anchor.h>
#include <litehtml/el_image.h>

#include <algorithm>
#include <cmath>

#include "engine/TextLayout.h"
#include "engine/Utf8.h"
#include "engine/WebAddress.h"

using Kind = PagePart::Kind;

static constexpr std::string_view kFilm = "film:";  // before its address, where a picture's stands

static std::uint32_t ToNumber(litehtml::web_color color) {
    return static_cast<std::uint32_t>(color.alpha << 24 | color.red << 16 | color.green << 8 | color.blue);
}
static PageBox ToBox(const litehtml::position& place) {
    return {place.x, place.y, place.width, place.height};
}
static PageBox Cut(const PageBox& box, const PageBox& by) {
    const int x = std::max(box.x, by.x), y = std::max(box.y, by.y);
    return {x, y, std::max(0, std::min(box.Right(), by.Right()) - x),
            std::max(0, std::min(box.Bottom(), by.Bottom()) - y)};
}

PageContainer::PageContainer(PageQuestion view, std::string address,
                             std::map<std::string, std::string, std::less<>> files)
    : view_(view), address_(std::move(address)), files_(std::move(files)) {}

// ---- The answer

PagePart& PageContainer::Add(Kind kind, const PageBox& place) {
    PagePart& part = parts_.emplace_back();
    part.kind = kind;
    part.place = place;
    part.seen = clips_.empty() ? place : Cut(place, clips_.back());
    part.link = link_;
    return part;
}

PageText PageContainer::Keep(std::string_view text) {
    const PageText kept{static_cast<std::uint32_t>(texts_.size()), static_cast<std::uint32_t>(text.size())};
    texts_ += text;
    return kept;
}

PageText PageContainer::KeepOnce(const std::string& address) {
    const auto [kept, isNew] = kept_.try_emplace(address);
    if (isNew)
        kept->second = Keep(address);
    return kept->second;
}

std::string PageContainer::Answer() const {
    std::string answer;
    PackedTexts::Add(answer, {reinterpret_cast<const char*>(parts_.data()), parts_.size() * sizeof(PagePart)});
    PackedTexts::Add(answer, texts_);
    return answer;
}

void PageContainer::AddAnchors(litehtml::element& root) {
    for (const char* attribute : {"id", "name"})
        if (const char* name = root.get_attr(attribute))
            Add(Kind::Anchor, ToBox(root.get_placement())).text = Keep(name);
    for (int i = 0; i < static_cast<int>(root.get_children_count()); ++i)
        AddAnchors(*root.get_child(i));
}

void PageContainer::set_clip(const litehtml::position& place, const litehtml::border_radiuses&, bool, bool) {
    clips_.push_back(clips_.empty() ? ToBox(place) : Cut(ToBox(place), clips_.back()));
}

// ---- Texts

litehtml::uint_ptr PageContainer::create_font(Text, int size, int weight, litehtml::font_style style,
                                              unsigned decoration, litehtml::font_metrics* metrics) {
    constexpr int kBoldWeight = 600, kLargest = 200;
    size = std::clamp(size, 1, kLargest);
    int look = weight >= kBoldWeight ? PagePart::kBold : 0;
    if (style == litehtml::fontStyleItalic)
        look |= PagePart::kItalic;
    if (decoration & litehtml::font_decoration_underline)
        look |= PagePart::kUnderline;
    if (decoration & litehtml::font_decoration_linethrough)
        look |= PagePart::kStrike;
    metrics->height = size;
    metrics->descent = size / 5;
    metrics->ascent = size - metrics->descent;
    metrics->x_height = size / 2;
    metrics->draw_spaces = true;
    fonts_.push_back({size, look});
    return fonts_.size();
}

// Words are whole pixels wide. What one is short of, the next one gets: so a line is as long as its letters.
int PageContainer::text_width(Text text, litehtml::uint_ptr font) {
    const std::string_view letters = text;
    const auto& [pixels, look] = fonts_[font - 1];
    const int size = static_cast<int>(std::lround(static_cast<float>(pixels) * kPageZoom));
    const float spacing = look & PagePart::kBold ? static_cast<float>(pixels) * kBoldSpacing : 0;
    float width = 0;
    for (std::size_t at = 0; at < letters.size();)
        width += AdvanceOf(Utf8::Next(letters, at), size) / kPageZoom + spacing;
    const float whole = std::round(width + rest_);
    rest_ += width - whole;
    return static_cast<int>(whole);
}

void PageContainer::draw_text(litehtml::uint_ptr, Text letters, litehtml::uint_ptr font, litehtml::web_color color,
                              const litehtml::position& room) {
    constexpr int kLongest = 1000;  // so that what is drawn at once has an end
    const auto [size, look] = fonts_[font - 1];
    const std::string_view text = Utf8::Prefix(letters, kLongest);
    const PageBox place{room.x, room.y + (room.height - size) / 2, room.width, size};
    if (!parts_.empty()) {  // the next word of the same line
        PagePart& last = parts_.back();
        if (last.kind == Kind::Text && last.place.Right() == place.x && last.place.y == place.y && last.size == size &&
            last.look == look && last.color == ToNumber(color) && last.link.start == link_.start &&
            last.link.length == link_.length && last.text.length < kLongest &&
            last.text.start + last.text.length == texts_.size()) {
            last.text.length += Keep(text).length;
            last.place.width += place.width;
            last.seen = clips_.empty() ? last.place : Cut(last.place, clips_.back());
            return;
        }
    }
    PagePart& part = Add(Kind::Text, place);
    part.color = ToNumber(color);
    part.size = size;
    part.look = look;
    part.text = Keep(text);
}

void PageContainer::transform_text(litehtml::tstring& text, litehtml::text_transform change) {
    bool isFirst = true;
    for (char& letter : text) {
        const bool isLower = letter >= 'a' && letter <= 'z', isUpper = letter >= 'A' && letter <= 'Z';
        if (isLower && (change == litehtml::text_transform_uppercase ||
                        (change == litehtml::text_transform_capitalize && isFirst)))
            letter = static_cast<char>(letter - 'a' + 'A');
        else if (isUpper && change == litehtml::text_transform_lowercase)
            letter = static_cast<char>(letter - 'A' + 'a');
        isFirst = false;
    }
}

void PageContainer::draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) {
    const bool isRing = marker.marker_type == litehtml::list_style_type_circle;
    PagePart& part = Add(isRing ? Kind::Ring : Kind::Plate, ToBox(marker.pos));
    part.color = ToNumber(marker.color);
    part.size = marker.marker_type == litehtml::list_style_type_square ? 0 : marker.pos.width / 2;
    part.look = 1;
}

// ---- Addresses and files

static bool IsPicture(std::string_view address) {  // itself, and not where it is
    return address.starts_with("data:image/");
}
std::string PageContainer::Resolve(Text link, Text base) const {
    if (link && IsPicture(link))
        return link;
    return WebAddress::Follow(link ? link : "", base && *base ? base : address_);
}

const std::string* PageContainer::Find(const std::string& address, Kind missing) {
    const auto found = files_.find(address);
    if (found != files_.end())
        return &found->second;
    const bool isKnown = IsPicture(address) ? missing == Kind::MissingPicture : WebAddress::Of(address).IsPage();
    if (isKnown && !kept_.contains(address))
        Add(missing, {}).text = KeepOnce(address);
    return nullptr;
}

void PageContainer::set_base_url(Text base) {
    address_ = Resolve(base, nullptr);
}

void PageContainer::import_css(litehtml::tstring& text, const litehtml::tstring& url, litehtml::tstring& base) {
    std::string link = url;
    std::erase_if(link, [](char letter) { return letter == '"' || letter == '\''; });  // it keeps those of the style
    base = Resolve(link.c_str(), base.c_str());
    if (const std::string* style = Find(base, Kind::MissingStyle))
        text = *style;
}

PageContainer::Linking::Linking(PageContainer& page, const char* link) : page_(page), before_(page.link_) {
    const std::string address = page.Resolve(link, nullptr);
    const auto [kept, isNew] = page.kept_.try_emplace("link " + address);
    if (isNew)
        kept->second = page.Keep(address);
    page.link_ = kept->second;
}

namespace {

class LinkElement final : public litehtml::el_anchor {
public:
    LinkElement(const std::shared_ptr<litehtml::document>& document, PageContainer& page)
        : el_anchor(document), page_(page) {}
    void draw_children(litehtml::uint_ptr target, int x, int y, const litehtml::position* clip,
                       litehtml::draw_flag flag, int depth) override {
        const PageContainer::Linking linking(page_, get_attr("href", ""));
        el_anchor::draw_children(target, x, y, clip, flag, depth);
    }

private:
    PageContainer& page_;
};

// Takes its place as a picture does.
class FilmElement final : public litehtml::el_image {
public:
    using el_image::el_image;
    void parse_attributes() override {
        std::string source = get_attr("src", "");
        for (std::size_t i = 0; source.empty() && i < m_children.size(); ++i)
            source = m_children[i]->get_attr("src", "");
        set_attr("src", (std::string(kFilm) + source).c_str());
        el_image::parse_attributes();
    }
};

}  // namespace

litehtml::element::ptr PageContainer::create_element(Text tag, const litehtml::string_map& attributes,
                                                     const std::shared_ptr<litehtml::document>& document) {
    const std::string_view name = tag;
    if (name == "a" && attributes.contains("href"))
        return std::make_shared<LinkElement>(document, *this);
    if (name == "video")
        return std::make_shared<FilmElement>(document);
    return nullptr;
}

// ---- Pictures and what lies behind texts

void PageContainer::load_image(Text source, Text base, bool) {
    if (!std::string_view(source).starts_with(kFilm))
        Find(Resolve(source, base), Kind::MissingPicture);
}

void PageContainer::get_image_size(Text source, Text base, litehtml::size& size) {
    size.width = size.height = 0;
    if (std::string_view(source).starts_with(kFilm)) {
        size.width = 640;
        size.height = 360;
    } else if (const std::string* file = Find(Resolve(source, base), Kind::MissingPicture)) {
        std::sscanf(file->c_str(), "%d %d", &size.width, &size.height);
    }
}

void PageContainer::draw_background(litehtml::uint_ptr, const litehtml::background_paint& ground) {
    const int radius = ground.border_radius.top_left_x;
    if (ground.color.alpha) {
        PagePart& part = Add(ground.is_root ? Kind::Background : Kind::Plate, ToBox(ground.clip_box));
        part.color = ToNumber(ground.color);
        part.size = radius;
    }
    const std::string_view source = ground.image;
    if (source.empty() || ground.image_size.width <= 0 || ground.image_size.height <= 0)
        return;
    const bool isFilm = source.starts_with(kFilm);
    const std::string address = Resolve(ground.image.c_str() + (isFilm ? kFilm.size() : 0), ground.baseurl.c_str());
    PagePart& part = Add(isFilm ? Kind::Film : Kind::Picture,
                         {ground.position_x, ground.position_y, ground.image_size.width, ground.image_size.height});
    const PageBox box = ToBox(ground.clip_box);
    part.seen = clips_.empty() ? box : Cut(box, clips_.back());
    part.text = KeepOnce(address);
    if (ground.repeat == litehtml::background_repeat_repeat || ground.repeat == litehtml::background_repeat_repeat_x)
        part.look |= PagePart::kRepeatsAcross;
    if (ground.repeat == litehtml::background_repeat_repeat || ground.repeat == litehtml::background_repeat_repeat_y)
        part.look |= PagePart::kRepeatsDown;
    if (!part.look)
        part.seen = Cut(part.seen, part.place);
}

void PageContainer::draw_borders(litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& place,
                                 bool) {
    const auto width = [](const litehtml::border& side) {
        return side.style <= litehtml::border_style_hidden || !side.color.alpha ? 0 : side.width;
    };
    const PageBox box = ToBox(place);
    const int left = width(borders.left), top = width(borders.top), right = width(borders.right),
              bottom = width(borders.bottom);
    if (borders.radius.top_left_x > 0 && left > 0 && left == top && left == right && left == bottom) {
        PagePart& ring = Add(Kind::Ring, box);
        ring.color = ToNumber(borders.top.color);
        ring.size = borders.radius.top_left_x;
        ring.look = top;
        return;
    }
    const auto add = [&](const PageBox& side, const litehtml::border& border) {
        if (side.width > 0 && side.height > 0)
            Add(Kind::Plate, side).color = ToNumber(border.color);
    };
    add({box.x, box.y, box.width, top}, borders.top);
    add({box.x, box.Bottom() - bottom, box.width, bottom}, borders.bottom);
    add({box.x, box.y + top, left, box.height - top - bottom}, borders.left);
    add({box.Right() - right, box.y + top, right, box.height - top - bottom}, borders.right);
}

void PageContainer::set_caption(Text caption) {
    Add(Kind::Title, {}).text = Keep(caption);
}

void PageContainer::get_media_features(litehtml::media_features& media) const {
    media.type = litehtml::media_type_screen;
    media.width = media.device_width = view_.width;
    media.height = media.device_height = view_.height;
    media.color = 8;
    media.color_index = media.monochrome = 0;
    media.resolution = 96;
}
