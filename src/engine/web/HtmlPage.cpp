/*
 * Shows HTML pages by giving litehtml the container it calls back for fonts, words, pictures,
 * style sheets and clips. The constructor parses a page, layOut() gives it a width and finds its
 * height, and paint() lets the library draw into a list of strokes. The drawing callbacks don't
 * touch a painter: they append closures to that list, whose order is the order of drawing, and
 * paint() replays it until the corner, the part in sight or the layout changes. Parsing, layout
 * and taps run against a time limit, and the library's logic errors come out of them as PageError.
 */
#include "engine/web/HtmlPage.h"

#include <litehtml/litehtml.h>
#include <pango/pango.h>

#include <deque>
#include <map>
#include <utility>

#include "engine/core/Utf.h"
#include "engine/gfx/Sprites.h"
#include "engine/net/Url.h"
#include "engine/text/TextLayout.h"
#include "engine/web/PageLimits.h"
#include "engine/web/RoundShapes.h"

namespace engine {
namespace {

constexpr int kFontSize = 16, kLargestFont = 1000;
constexpr int kMostStyleSheets = 32;  // each import counts, so that a circle of them ends
constexpr size_t kMostStyleBytes = 1 << 20;
constexpr int kHighest = 1'000'000;  // pixels
// This is the thread's own CPU time, granted anew to each call of patiently().
constexpr double kPatience = 2;      // seconds
constexpr int kMostTiles = 16'000;   // of backgrounds, in one frame

Color toColor(const litehtml::web_color& c) {
    return {static_cast<float>(c.red) / 255, static_cast<float>(c.green) / 255,
            static_cast<float>(c.blue) / 255, static_cast<float>(c.alpha) / 255};
}

int rounded(float length) {
    return static_cast<int>(std::lround(length));
}

// The tiles along one axis that lie between `from` and `to`: where the first begins, and the end.
std::pair<int64_t, int64_t> tilesBetween(int64_t from, int64_t to, int64_t origin, int64_t size,
                                         bool repeats) {
    // The end is just past the origin, so that a loop in steps of at least one pixel runs once.
    if (!repeats) return {origin, origin + 1};
    // The remainder of a negative number is negative in C++, hence the second one. With from 5,
    // origin 20 and size 10, -15 % 10 is -5, which becomes 5, and the first tile begins at 0: not
    // after `from`, and a whole number of tiles away from the origin.
    return {from - ((from - origin) % size + size) % size, to};
}

// How many tiles may show along one axis, wherever they begin.
int64_t tilesAlong(int length, int size, bool repeats) {
    // The two extra tiles are those cut off at either end: a length of 100 with tiles of 30 gives
    // 3 + 2 = 5, as in 1 + 30 + 30 + 30 + 9. The size must be at least 1, which draw_background()
    // sees to.
    return repeats ? int64_t{std::max(length, 0)} / size + 2 : 1;
}

// A font of the page with the words that it has written, so that each is laid out once.
struct Font {
    TextStyle style;
    bool isUnderlined = false, isStruck = false;
    // Whole pixels from the top of a line down to its baseline; draw_text() places its lines by
    // it.
    int ascent = 0;
    // Entries of a map stay where they are when others are added, and strokes hold references to
    // them. So nothing may be erased here while strokes are left.
    std::map<std::string, TextLayout, std::less<>> words;

    const TextLayout& word(const char* text) {
        auto known = words.find(std::string_view(text));
        return known != words.end() ? known->second
                                    : words.emplace(text, TextLayout(text, style)).first->second;
    }
};

}  // namespace

// The order of the members matters, for they are destroyed from the last to the first: the strokes
// go before the fonts whose words they refer to, and the document before the context, the fonts
// and the patience that its elements refer to.
struct HtmlPage::Data final : litehtml::document_container {
    std::string address;
    Files files;
    Patience patience;
    // Both counts run on for the life of the page, so that the limits hold for its style sheets
    // together and not for each one.
    int styleSheets = 0;
    size_t styleBytes = 0;
    litehtml::context context;
    // A deque, because the library's handles are the addresses of these fonts: adding one at the
    // end doesn't move the others, as it could in a vector.
    std::deque<Font> fonts;
    litehtml::document::ptr document;
    // This size holds until the first layOut(), for the library may ask for the view while the
    // page is being made.
    Vec2 view{800, 600};
    std::string clicked;

    // What the library has drawn of the part in sight. That is repeated until the page moves, for
    // the library allocates as it draws.
    std::vector<std::function<void(Painter&)>> strokes;
    bool isRecorded = false;
    // The page's upper left corner in the painter's space, as it was when the strokes were
    // recorded.
    Vec2 corner;
    litehtml::position visible;
    // Refilled for each recording and used up by drawTiles().
    int64_t tilesLeft = 0;

    // For all that may take long, but for drawing.
    template <class Work>
    void patiently(Work work) {
        patience.begin(kPatience);
        try {
            // A PageError is a runtime_error, so one thrown within the work passes this catch with
            // its own message.
            work();
        } catch (const std::logic_error& error) {  // the library has lost its way in a text
            throw PageError(error.what());
        }
        patience.end();
    }

    // Turns page pixels, where y goes down, into the painter's space, where it goes up and a Rect
    // begins at its lower edge. With the corner at (10, 500), a box at (5, 20) of 100 by 30 gets x
    // = 15 and y = 500 - 20 - 30 = 450, and its top is 480.
    Rect toRect(const litehtml::position& p) const {
        return {corner.x + static_cast<float>(p.x),
                corner.y - static_cast<float>(p.y) - static_cast<float>(p.height),
                static_cast<float>(p.width), static_cast<float>(p.height)};
    }
    // CSS gives a corner two radii, but a RoundRect has one, so the smaller is taken: 12 by 8
    // becomes 8.
    static RoundRect round(const Rect& rect, const litehtml::border_radiuses& r) {
        auto radius = [](int x, int y) { return static_cast<float>(std::min(x, y)); };
        return {
            rect,
            {radius(r.top_left_x, r.top_left_y), radius(r.top_right_x, r.top_right_y),
             radius(r.bottom_right_x, r.bottom_right_y), radius(r.bottom_left_x, r.bottom_left_y)}};
    }
    std::string whole(const char* relative, const char* base) const {
        return joinUrl(base && *base ? base : address, relative ? relative : "");
    }

    // --- strokes ---

    void fill(const Rect& rect, const litehtml::web_color& color) {
        // What is drawn is captured by value, since the stroke is replayed long after the
        // library's arguments have gone.
        strokes.push_back([=](Painter& painter) { drawRect(painter, rect, toColor(color)); });
    }
    void fill(const RoundRect& shape, const litehtml::web_color& color) {
        strokes.push_back([=](Painter& painter) { drawRound(painter, shape, toColor(color)); });
    }
    void frame(const RoundRect& shape, const Border& widths, const litehtml::web_color& color) {
        strokes.push_back([=](Painter& painter) {
            drawRoundFrame(painter, shape, shape.inset(widths), toColor(color));
        });
    }
    void pushClip(const Rect& rect) {
        strokes.push_back([rect](Painter& painter) { painter.pushClip(rect); });
    }
    // Closing a clip is a stroke too, so it takes effect after what was recorded within the clip.
    // Each pushClip() needs one of these, or the clip would stay on the painter when the page is
    // done.
    void del_clip() override { strokes.push_back(&Painter::popClip); }
    bool isInSight(const Rect& rect) const {
        Rect sight = toRect(visible);  // which has been rounded
        return rect.right() >= sight.x - 1 && rect.x <= sight.right() + 1 &&
               rect.top() >= sight.y - 1 && rect.y <= sight.top() + 1;
    }

    // --- texts ---

    litehtml::uint_ptr create_font(const char*, int size, int weight, litehtml::font_style,
                                   unsigned decoration, litehtml::font_metrics* metrics) override {
        size = std::clamp(size, 0, kLargestFont);
        Font& font = fonts.emplace_back();
        font.style.size = static_cast<float>(size);
        // There are two weights: 400 is plain, 700 is bold. The family and the slant that the page
        // asks for are ignored.
        font.style.isBold = weight >= 600;
        font.isUnderlined = decoration & litehtml::font_decoration_underline;
        font.isStruck = decoration & litehtml::font_decoration_linethrough;
        TextLayout sample("国", font.style);
        metrics->height = rounded(sample.size().y);
        font.ascent = metrics->ascent = rounded(-sample.lines()[0].baseline);
        // Taken as the difference rather than rounded by itself, so that both parts add up to the
        // height: 23.4 and 17.6 give a height of 23, an ascent of 18 and a descent of 5.
        metrics->descent = metrics->height - metrics->ascent;
        metrics->x_height = size / 2;
        // With this the library has spaces drawn as well, so that a line under or through the
        // words isn't broken between them.
        metrics->draw_spaces = font.isUnderlined || font.isStruck;
        return reinterpret_cast<litehtml::uint_ptr>(&font);
    }
    // Fonts stay until the page goes, because recorded strokes still refer to their words.
    void delete_font(litehtml::uint_ptr) override {}
    static Font& font(litehtml::uint_ptr handle) { return *reinterpret_cast<Font*>(handle); }

    int text_width(const char* text, litehtml::uint_ptr handle) override {
        // Words are measured one by one, so a very long text meets the time limit here.
        patience.spend();
        Font& used = font(handle);
        // The width of spaces at an end doesn't count for a layout.
        if (*text == ' ') return rounded(used.style.size * 0.3f);
        return rounded(used.word(text).size().x);
    }

    void draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr handle,
                   litehtml::web_color color, const litehtml::position& at) override {
        Font& used = font(handle);
        Rect rect = toRect(at);
        // The number of a list's entry stands in the middle of a higher line.
        const TextLayout& word = used.word(text);
        // The word is captured by reference. That holds because neither the deque of fonts nor the
        // map of words moves or drops its entries.
        strokes.push_back([&word, rect, color](Painter& painter) {
            word.paint(painter, word.placeIn(rect), toColor(color));
        });
        // `down` counts from the top of the text's box. With an ascent of 18 and a size of 16, the
        // underline is at 21, three pixels below the baseline, and the line through the word at
        // 12.4.
        auto line = [&](float down) { fill(Rect{rect.x, rect.top() - down, rect.w, 1}, color); };
        auto ascent = static_cast<float>(used.ascent);
        if (used.isUnderlined) line(ascent + 3);
        if (used.isStruck) line(ascent - used.style.size * 0.35f);
    }

    // Lines are broken where Japanese allows it, not only at spaces.
    void split_text(const char* text, const std::function<void(const char*)>& onWord,
                    const std::function<void(const char*)>& onSpace) override {
        static PangoLanguage* const japanese = pango_language_from_string("ja");
        std::string_view all = text;
        // Pango fills one entry per character and one for the end. A character has at least one
        // byte, so the count of bytes is enough: "国語" needs 3 entries and gets 7.
        std::vector<PangoLogAttr> breaks(all.size() + 1);
        auto characters = static_cast<int>(g_utf8_strlen(text, -1));
        pango_get_log_attrs(text, static_cast<int>(all.size()), -1, japanese, breaks.data(),
                            characters + 1);
        std::string word;
        auto flush = [&] {
            if (!word.empty()) onWord(word.c_str());
            word.clear();
        };
        // `at` counts bytes but `number` counts characters, by which Pango's answers are indexed.
        // It must go up for white space too, which the loop's header does even after `continue`.
        size_t number = 0;
        for (size_t at = 0; at < all.size(); ++number) {
            size_t begin = at;
            nextCodePoint(all, at);
            std::string character(all.substr(begin, at - begin));
            if (std::string_view(" \t\n\r\f").find(character) != std::string_view::npos) {
                flush();
                onSpace(character.c_str());
                continue;
            }
            // The mark means that a line may break before this character, so what has been
            // gathered goes out first. "日本 ab" comes out as the words "日" and "本", a space, and
            // the word "ab".
            if (breaks[number].is_line_break) flush();
            word += character;
        }
        flush();
    }

    void transform_text(std::string& text, litehtml::text_transform transform) override {
        auto each = [&](int (*change)(int)) {
            for (char& c : text) {
                // Bytes from 0x80 on belong to longer UTF-8 characters and would be spoiled if
                // they were changed one by one.
                if (static_cast<unsigned char>(c) < 0x80) c = static_cast<char>(change(c));
            }
        };
        if (transform == litehtml::text_transform_uppercase) each(std::toupper);
        if (transform == litehtml::text_transform_lowercase) each(std::tolower);
        if (transform == litehtml::text_transform_capitalize && !text.empty() &&
            static_cast<unsigned char>(text[0]) < 0x80) {
            text[0] = static_cast<char>(std::toupper(text[0]));
        }
    }

    // 96 pixels to 72 points, with the fraction dropped: 12 points are 16 pixels, 10 points are
    // 13. It goes with the resolution in get_media_features().
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return kFontSize; }
    const char* get_default_font_name() const override { return "maru"; }

    // --- pictures, papers and frames ---

    // The library names the empty address for every list-style; that would be the page itself.
    SpritePtr pictureAt(const char* source, const char* base) const {
        return source && *source ? files.picture(whole(source, base)) : nullptr;
    }
    void load_image(const char* source, const char* base, bool) override {
        // The picture isn't kept: this asks for it as soon as the page names it, and measuring and
        // drawing ask again by its address.
        pictureAt(source, base);
    }
    void get_image_size(const char* source, const char* base, litehtml::size& size) override {
        // Without a picture the size stays as the library has set it.
        if (SpritePtr picture = pictureAt(source, base)) {
            size.width = rounded(picture->size.x);
            size.height = rounded(picture->size.y);
        }
    }

    void draw_background(litehtml::uint_ptr, const litehtml::background_paint& paper) override {
        Rect rect = toRect(paper.clip_box);
        if (!isInSight(rect)) return;
        if (paper.color.alpha) fill(round(rect, paper.border_radius), paper.color);
        SpritePtr picture = pictureAt(paper.image.c_str(), paper.baseurl.c_str());
        // A size of 0 would be a division by zero in tilesAlong(), and the loops over the tiles
        // would never move on.
        if (!picture || paper.image_size.width < 1 || paper.image_size.height < 1) return;
        // Tiles begin before the box and end after it, so they are cut off at its edges.
        pushClip(rect);
        drawTiles(picture, paper);
        del_clip();
    }

    void drawTiles(const SpritePtr& picture, const litehtml::background_paint& paper) {
        bool repeatsX = paper.repeat == litehtml::background_repeat_repeat ||
                        paper.repeat == litehtml::background_repeat_repeat_x;
        bool repeatsY = paper.repeat == litehtml::background_repeat_repeat ||
                        paper.repeat == litehtml::background_repeat_repeat_y;
        const litehtml::position& clip = paper.clip_box;
        int width = paper.image_size.width, height = paper.image_size.height;
        // Tiles of a pixel or two would be far too many, so they are drawn larger.
        while (true) {
            int64_t across = tilesAlong(std::min(clip.width, visible.width), width, repeatsX);
            int64_t down = tilesAlong(std::min(clip.height, visible.height), height, repeatsY);
            // A background may take half of what is left, so that later ones still get some. Tiles
            // of one pixel in a sight of 800 by 600 would be 802 * 602; doubling the side with
            // more tiles ends at 8 by 8 with 102 * 77 = 7854, within 8000. Four are allowed even
            // when nothing is left, since two each way is the least that a pattern repeating both
            // ways comes down to; without that the loop wouldn't end.
            if (across * down <= std::max<int64_t>(tilesLeft / 2, 4)) {
                tilesLeft -= across * down;
                break;
            }
            (across > down ? width : height) *= 2;
        }
        // A pixel more than is in view, which has been rounded.
        auto [left, right] =
            tilesBetween(std::max(clip.x, visible.x - 1),
                         std::min<int64_t>(int64_t{clip.x} + clip.width, visible.right() + 1),
                         paper.position_x, width, repeatsX);
        // The far edge is added up in 64 bits, as the place and the size of a huge box together
        // may not fit an int.
        auto [top, bottom] =
            tilesBetween(std::max(clip.y, visible.y - 1),
                         std::min<int64_t>(int64_t{clip.y} + clip.height, visible.bottom() + 1),
                         paper.position_y, height, repeatsY);
        for (int64_t y = top; y < bottom; y += height) {
            for (int64_t x = left; x < right; x += width) {
                Rect rect = toRect({static_cast<int>(x), static_cast<int>(y), width, height});
                strokes.push_back([=](Painter& painter) { drawSprite(painter, *picture, rect); });
            }
        }
    }

    void draw_borders(litehtml::uint_ptr, const litehtml::borders& borders,
                      const litehtml::position& at, bool) override {
        Rect rect = toRect(at);
        if (!isInSight(rect)) return;
        auto width = [](const litehtml::border& side) {
            // The styles "none" and "hidden" come first in the library's enumeration; a side with
            // one of them counts as having no width.
            bool isDrawn = side.style > litehtml::border_style_hidden;
            return isDrawn ? static_cast<float>(side.width) : 0.f;
        };
        Border widths{width(borders.left), width(borders.top), width(borders.right),
                      width(borders.bottom)};
        RoundRect outer = round(rect, borders.radius);
        if (outer.hasCorners()) {
            // Round frames have one colour: that of a side that is there.
            const litehtml::border& side = widths.top > 0 ? borders.top : borders.left;
            return frame(outer, widths, side.color);
        }
        auto draw = [&](const litehtml::border& side, const Rect& part) {
            if (part.w > 0 && part.h > 0) fill(part, side.color);
        };
        // Sides run the full length of the box and so overlap at the corners. There the left and
        // right ones show, being drawn last.
        draw(borders.top, {rect.x, rect.top() - widths.top, rect.w, widths.top});
        draw(borders.bottom, {rect.x, rect.y, rect.w, widths.bottom});
        draw(borders.left, {rect.x, rect.y, widths.left, rect.h});
        draw(borders.right, {rect.right() - widths.right, rect.y, widths.right, rect.h});
    }

    void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override {
        Rect rect = toRect(marker.pos);
        // Half the height as radius makes a square box a disc.
        float radius = marker.marker_type == litehtml::list_style_type_square ? 0 : rect.h / 2;
        RoundRect shape{rect, {radius, radius, radius, radius}};
        if (marker.marker_type == litehtml::list_style_type_circle) {
            frame(shape, {1, 1, 1, 1}, marker.color);
        } else {
            fill(shape, marker.color);
        }
    }

    void set_clip(const litehtml::position& at, const litehtml::border_radiuses&, bool isLimitedX,
                  bool isLimitedY) override {
        litehtml::position part = at;
        // More than kHighest, so that a clip left open downwards reaches past the end of the
        // longest page that layOut() accepts.
        constexpr int kFar = 1 << 20;
        if (!isLimitedX) part.x = -kFar, part.width = 2 * kFar;
        if (!isLimitedY) part.y = -kFar, part.height = 2 * kFar;
        pushClip(toRect(part));
    }

    // --- the page and its surroundings ---

    void import_css(std::string& text, const std::string& url, std::string& base) override {
        // Of an import without url(), the library leaves the quotes on.
        bool isQuoted = url.size() > 1 && (url[0] == '"' || url[0] == '\'') && url.back() == url[0];
        base = whole((isQuoted ? url.substr(1, url.size() - 2) : url).c_str(), base.c_str());
        // Counted before the sheet is sought, so that missing ones count too.
        if (++styleSheets > kMostStyleSheets) throw PageError("it imports too many style sheets");
        std::optional<StyleSheet> sheet = files.styleSheet(base);
        // The library's text stays as it was; `base` already holds the whole address.
        if (!sheet) return;
        styleBytes += sheet->text.size();
        if (styleBytes > kMostStyleBytes) throw PageError("its style sheets are too large");
        // Must come before the text is handed over, for deep nesting would be deep recursion in
        // the library.
        checkStyles(sheet->text);
        text = std::move(sheet->text);
        base = std::move(sheet->address);
    }
    void on_anchor_click(const char* url, const litehtml::element::ptr&) override {
        // Called by the library from within linkAt(), which empties this before the tap and takes
        // it afterwards.
        clicked = whole(url, nullptr);
    }
    void get_client_rect(litehtml::position& client) const override {
        client = {0, 0, rounded(view.x), rounded(view.y)};
    }
    void get_media_features(litehtml::media_features& media) const override {
        media.type = litehtml::media_type_screen;
        media.width = media.device_width = rounded(view.x);
        media.height = media.device_height = rounded(view.y);
        media.color = 8;
        media.resolution = 96;
    }
    void get_language(std::string& language, std::string& culture) const override {
        language = "ja";
        culture = "ja-JP";
    }
    std::shared_ptr<litehtml::element> create_element(const char* tag, const litehtml::string_map&,
                                                      const litehtml::document::ptr& of) override {
        // For some tags this is null, which tells the library to make its own element.
        return makeWatchedElement(tag, of, patience);
    }
    // From here on, addresses without a base of their own are joined to this one; a relative one
    // is itself joined to the address before.
    void set_base_url(const char* url) override { address = whole(url, nullptr); }
    void set_caption(const char*) override {}
    void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
    void set_cursor(const char*) override {}
};

HtmlPage::HtmlPage(const std::string& html, const std::string& address, const std::string& house,
                   Files files)
    : mData(std::make_unique<Data>()) {
    // The address, the files and the house's styles must be there before the document is made,
    // because parsing already calls back for style sheets and pictures.
    mData->address = address;
    mData->files = std::move(files);
    mData->context.load_master_stylesheet(house.c_str());
    // The trial comes before the library sees the page and has its own time limit, so it stands
    // outside patiently().
    checkHtml(html);
    mData->patiently([&] {
        mData->document =
            litehtml::document::createFromUTF8(html.c_str(), mData.get(), &mData->context);
    });
}

HtmlPage::~HtmlPage() = default;

float HtmlPage::layOut(Vec2 view) {
    // Set before media_changed(), which asks for the media features anew and so finds out which
    // rules suit the new size.
    mData->view = view;
    // The strokes show the old layout, so the next paint() must record again.
    mData->isRecorded = false;
    mData->patiently([&] {
        mData->document->media_changed();
        mData->document->render(rounded(view.x));
    });
    if (mData->document->height() > kHighest) throw PageError("it is too long");
    return static_cast<float>(mData->document->height());
}

void HtmlPage::paint(Painter& painter, Vec2 upperLeft, const Rect& visible) {
    Data& d = *mData;
    litehtml::position sight{rounded(visible.x), rounded(visible.y), rounded(visible.w),
                             rounded(visible.h)};
    // The sight is compared after rounding, so a change that rounds to the same pixels keeps the
    // strokes. A real change needs a new recording, since what was out of sight has been left out
    // of the old one.
    if (!d.isRecorded || d.corner != upperLeft || d.toRect(d.visible) != d.toRect(sight)) {
        // These must be set before draw(), whose callbacks place their strokes by the corner, skip
        // what isn't visible and use up the tiles.
        d.corner = upperLeft;
        d.visible = sight;
        d.tilesLeft = kMostTiles;
        d.strokes.clear();
        d.document->draw(0, 0, 0, &d.visible);
        // Set last: if drawing throws, the next call records anew instead of replaying half a
        // page.
        d.isRecorded = true;
    }
    for (const auto& stroke : d.strokes) stroke(painter);
}

std::string HtmlPage::linkAt(Vec2 point) {
    int x = rounded(point.x), y = rounded(point.y);
    litehtml::position::vector changed;
    mData->clicked.clear();
    mData->patiently([&] {
        // Plays a whole click, for the library reports a link only when the button goes up over
        // what it went down on. Leaving at the end takes the hover state off again.
        mData->document->on_mouse_over(x, y, x, y, changed);
        mData->document->on_lbutton_down(x, y, x, y, changed);
        mData->document->on_lbutton_up(x, y, x, y, changed);
        mData->document->on_mouse_leave(changed);
    });
    return std::exchange(mData->clicked, {});
}

std::optional<float> HtmlPage::placeOf(const std::string& id) const {
    // The id becomes part of a CSS selector, where other characters have a meaning: "a.b" would
    // seek the id "a" with the class "b". Such ids, like an empty one, are answered with nothing.
    bool isPlain = std::all_of(id.begin(), id.end(), [](char c) {
        return std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '_';
    });
    auto root = mData->document->root();
    auto found = isPlain && !id.empty() && root ? root->select_one("#" + id) : nullptr;
    if (!found) return std::nullopt;
    // In page pixels from the top, as the last layOut() placed it.
    return static_cast<float>(found->get_placement().y);
}

}  // namespace engine
