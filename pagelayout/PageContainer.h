#pragma once
#include <litehtml/litehtml.h>

#include <map>
#include <string>
#include <vector>

#include "engine/PageLayout.h"

// What litehtml asks while it lays a page out, and where it draws: into a list of parts.
class PageContainer final : public litehtml::document_container {
public:
    // `files`: what has been loaded for the page, by address.
    PageContainer(PageQuestion view, std::string address, std::map<std::string, std::string, std::less<>> files);

    void AddAnchors(litehtml::element& root);
    std::string Answer() const;

    // While a link draws what is in it.
    class Linking {
    public:
        Linking(PageContainer& page, const char* link);
        ~Linking() { page_.link_ = before_; }
        Linking(const Linking&) = delete;

    private:
        PageContainer& page_;
        const PageText before_;
    };

private:
    struct Font {
        int size = 0, look = 0;
    };
    using Text = const litehtml::tchar_t*;

    litehtml::uint_ptr create_font(Text name, int size, int weight, litehtml::font_style style, unsigned decoration,
                                   litehtml::font_metrics* metrics) override;
    void delete_font(litehtml::uint_ptr) override {}
    int text_width(Text text, litehtml::uint_ptr font) override;
    void draw_text(litehtml::uint_ptr, Text text, litehtml::uint_ptr font, litehtml::web_color color,
                   const litehtml::position& place) override;
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return 16; }
    Text get_default_font_name() const override { return ""; }
    void transform_text(litehtml::tstring& text, litehtml::text_transform change) override;
    void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override;

    void load_image(Text source, Text base, bool) override;
    void get_image_size(Text source, Text base, litehtml::size& size) override;
    void draw_background(litehtml::uint_ptr, const litehtml::background_paint& ground) override;
    void draw_borders(litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& place,
                      bool) override;

    void set_caption(Text caption) override;
    void set_base_url(Text base) override;
    void import_css(litehtml::tstring& text, const litehtml::tstring& url, litehtml::tstring& base) override;
    litehtml::element::ptr create_element(Text tag, const litehtml::string_map& attributes,
                                          const std::shared_ptr<litehtml::document>& document) override;
    void set_clip(const litehtml::position& place, const litehtml::border_radiuses&, bool, bool) override;
    void del_clip() override { clips_.pop_back(); }
    void get_client_rect(litehtml::position& view) const override { view = {0, 0, view_.width, view_.height}; }
    void get_media_features(litehtml::media_features& media) const override;
    void get_language(litehtml::tstring& language, litehtml::tstring&) const override { language = "en"; }
    void link(const std::shared_ptr<litehtml::document>&, const litehtml::element::ptr&) override {}
    void on_anchor_click(Text, const litehtml::element::ptr&) override {}
    void set_cursor(Text) override {}

    PagePart& Add(PagePart::Kind kind, const PageBox& place);  // cut to the clip
    PageText Keep(std::string_view text);
    PageText KeepOnce(const std::string& address);
    std::string Resolve(Text link, Text base) const;
    const std::string* Find(const std::string& address, PagePart::Kind missing);

    const PageQuestion view_;
    std::string address_;
    const std::map<std::string, std::string, std::less<>> files_;
    std::vector<Font> fonts_;
    std::vector<PageBox> clips_;
    std::vector<PagePart> parts_;
    std::string texts_;
    std::map<std::string, PageText, std::less<>> kept_;  // addresses, which come again and again
    PageText link_;
    float rest_ = 0;  // of the widths that were rounded
};
