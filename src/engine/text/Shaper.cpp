/*
 * Lays out texts with Pango and copies the resulting lines, runs and glyphs into TextData. The
 * first text builds a Fontconfig configuration of the given files alone, and the Pango objects on
 * top of it. Each text then puts its attributes, width and content on the one shared layout, after
 * which the places of characters and the lines are read back. Since the layout is reused, its
 * results must be copied before the next text is placed, and two calls must not overlap.
 */
#include "engine/text/Shaper.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-fontmap.h>
#include <pango/pangoft2.h>
#include <algorithm>
#include <string_view>

#include "engine/core/Utf.h"
#include "engine/text/FontSet.h"

namespace engine {

namespace {

struct Unref {
    void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using GOwned = std::unique_ptr<T, Unref>;

int toPango(float length) {
    // The limit keeps huge lengths within an int, with room for the 1 that place() adds.
    // PANGO_SCALE is 1024, so 2.5 becomes 2560.
    return static_cast<int>(std::min(length * PANGO_SCALE, 1e9f));
}
float fromPango(int length) {
    return static_cast<float>(length) / PANGO_SCALE;
}

// How each part of the text is written.
PangoAttrList* attributesOf(const TextData& data, const std::string& standIns) {
    // The caller owns the list and has to unref it; the list owns the attributes inserted.
    PangoAttrList* attributes = pango_attr_list_new();
    auto add = [&](PangoAttribute* attribute, size_t begin, size_t end) {
        attribute->start_index = static_cast<guint>(begin);
        attribute->end_index = static_cast<guint>(end);
        pango_attr_list_insert(attributes, attribute);
    };
    constexpr size_t kEnd = PANGO_ATTR_INDEX_TO_TEXT_END;
    // Without this Pango may show a hyphen where it breaks a word, which would be a glyph that the
    // text doesn't have.
    add(pango_attr_insert_hyphens_new(false), 0, kEnd);
    // The spacing of single pairs of letters, and joined ones, aren't for texts in columns.
    add(pango_attr_font_features_new("kern=0,liga=0,clig=0,calt=0,locl=0"), 0, kEnd);
    size_t begin = 0;
    for (const TextSpan& span : data.spans) {
        bool isLast = &span == &data.spans.back();
        // The last span is left open at its end, so that an empty text, whose only span is 0 to 0,
        // has a size too.
        add(pango_attr_size_new_absolute(toPango(span.size)), begin, isLast ? kEnd : span.end);
        begin = span.end;
    }
    // A space is as wide beside a letter of another font as everywhere else.
    for (std::string_view space : {" ", "\u3000"}) {
        for (size_t at = 0; (at = data.text.find(space, at)) != std::string::npos;
             at += space.size()) {
            add(pango_attr_fallback_new(false), at, at + space.size());
        }
    }
    // An accent and its letter must be of one font to come together, and the first has no accents.
    for (size_t at = 0, letter = 0; at < data.text.size();) {
        size_t character = at;
        char32_t c = nextCodePoint(data.text, at);
        if (c >= 0x0300 && c < 0x0370) {
            add(pango_attr_family_new(standIns.c_str()), letter, at);
        } else {
            letter = character;
        }
    }
    return attributes;
}

// Where the whole character begins that a byte belongs to, its marks included.
std::vector<uint32_t> charactersOf(const TextData& data, PangoLayout* layout) {
    // Indexed by byte, but filled only where a code point begins; bytes inside one stay 0. Ask
    // only with the start of a code point, as addLine() does with the starts of clusters.
    std::vector<uint32_t> characters(data.text.size());
    int count;
    const PangoLogAttr* place = pango_layout_get_log_attrs_readonly(layout, &count);
    // Pango has one entry for each code point, so `place` moves once while `at` moves by its
    // bytes. A mark isn't a cursor position and keeps the `begin` of its letter: "e" with U+0301
    // gives 0 at both byte 0 and byte 1.
    for (size_t at = 0, begin = 0; at < data.text.size(); ++place) {
        if (place->is_cursor_position) begin = at;
        characters[at] = static_cast<uint32_t>(begin);
        nextCodePoint(data.text, at);
    }
    return characters;
}

void addLine(TextData& data, const PangoLayoutLine& line, const std::vector<uint32_t>& characters,
             FontSet& fonts) {
    data.addLine(line.start_index);
    float x = 0;
    size_t span = 0;
    // A run holds glyphs of one span on one line. A change of font alone starts none, since the
    // number of a glyph already tells its font.
    bool isNewRun = true;
    for (GSList* item = line.runs; item; item = item->next) {
        auto* run = static_cast<PangoGlyphItem*>(item->data);
        FcPattern* font = pango_fc_font_get_pattern(PANGO_FC_FONT(run->item->analysis.font));
        FcChar8* name = nullptr;
        FcPatternGetString(font, FC_FILE, 0, &name);
        const auto& files = fonts.files();
        size_t file =
            std::find(files.begin(), files.end(), reinterpret_cast<char*>(name)) - files.begin();
        for (int i = 0; i < run->glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo& info = run->glyphs->glyphs[i];
            // The cluster counts from the start of its item, the item from the start of the text.
            // The span is sought both ways because right-to-left text gives its glyphs with
            // falling bytes. The last span must end behind every byte that has a glyph.
            size_t byte = run->item->offset + run->glyphs->log_clusters[i];
            while (span && byte < data.spans[span - 1].end) --span, isNewRun = true;
            while (byte >= data.spans[span].end) ++span, isNewRun = true;
            // Neither the empty glyph nor one with the unknown flag is an index in a file, so
            // these two get fixed numbers instead of asking the font set.
            uint32_t number = info.glyph == PANGO_GLYPH_EMPTY ? FontSet::kBlank
                              : info.glyph & PANGO_GLYPH_UNKNOWN_FLAG
                                  ? FontSet::kBox
                                  : fonts.numberOf(file, info.glyph);
            uint32_t next = static_cast<uint32_t>(data.glyphs.size());
            if (isNewRun) {
                // Begins as an empty range, and the line that raises `end` lets it grow by each
                // glyph, this one included.
                data.runs.push_back({next, next, static_cast<uint32_t>(data.lines.size() - 1),
                                     static_cast<uint32_t>(span)});
                isNewRun = false;
            }
            ++data.runs.back().end;
            // Pango's y grows downwards, the one kept here upwards. The offsets move only this
            // glyph, not the place of the next.
            data.glyphs.push_back({x + fromPango(info.geometry.x_offset),
                                   -fromPango(info.geometry.y_offset), characters[byte], number});
            // What narrowing() gives is in sizes, so it is multiplied by that of the span. Pango
            // chose the line breaks without it.
            x += fromPango(info.geometry.width) -
                 narrowing(&data.text[byte]) * data.spans[span].size;
        }
    }
    data.endLine(line.start_index + line.length, x);
}

}  // namespace

struct Shaper::Pango {
    std::string standIns;  // families of all files but the first
    GOwned<PangoFontMap> map;
    GOwned<PangoContext> context;
    GOwned<PangoLayout> layout;

    explicit Pango(const std::vector<std::string>& files);
};

Shaper::Pango::Pango(const std::vector<std::string>& files) {
    std::string first;
    // A new configuration has no fonts until files are added to it.
    FcConfig* config = FcConfigCreate();
    for (const std::string& file : files) {
        auto name = reinterpret_cast<const FcChar8*>(file.c_str());
        FcFontSet* fonts = FcConfigGetFonts(config, FcSetApplication);
        int faces;
        FcPattern* font;
        if (!fonts) {  // there is a set once a file has been added
            FcConfigAppFontAddFile(config, name);
            fonts = FcConfigGetFonts(config, FcSetApplication);
            font = fonts && fonts->nfont ? fonts->fonts[0] : nullptr;
        } else if ((font = FcFreeTypeQuery(name, 0, nullptr, &faces))) {
            // The first face alone: a collection has ten, and reading each takes its time.
            FcFontSetAdd(fonts, font);
        }
        // A file that couldn't be read has no pattern and is left out. The names are joined with
        // commas, as Pango expects of a list of families. Those behind the first file are kept
        // apart, because accented letters ask for them alone.
        FcChar8* family;
        if (font && FcPatternGetString(font, FC_FAMILY, 0, &family) == FcResultMatch) {
            std::string& families = &file == &files.front() ? first : standIns;
            families += reinterpret_cast<const char*>(family);
            families += ',';
        }
    }
    // Pango takes the present configuration. Without one it would read the machine's fonts.
    FcConfigSetCurrent(config);
    // Gives up only this function's reference; the current configuration holds its own.
    FcConfigDestroy(config);

    map.reset(pango_ft2_font_map_new());
    context.reset(pango_font_map_create_context(map.get()));
    // Keeps fractions of a pixel in advances and offsets instead of rounding each glyph.
    pango_context_set_round_glyph_positions(context.get(), false);
    pango_context_set_language(context.get(), pango_language_from_string("ja"));
    pango_context_set_base_dir(context.get(), PANGO_DIRECTION_LTR);

    layout.reset(pango_layout_new(context.get()));
    // Otherwise a text that begins with a right-to-left letter would turn the direction of its
    // whole paragraph.
    pango_layout_set_auto_dir(layout.get(), false);
    // Breaks between words where it can, and inside a word that is too long for a line.
    pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    PangoFontDescription* font = pango_font_description_new();
    // The order is the preference: the first file's family leads, and the others follow as they
    // were given.
    pango_font_description_set_family(font, (first + standIns).c_str());
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);
}

Shaper::Shaper(FontSet& fonts) : mFonts(fonts) {}
// Pango must be a complete type where its unique_ptr is destroyed, hence the definition in this
// place.
Shaper::~Shaper() = default;

void Shaper::place(TextData& data, float width) {
    // Started by the first text that needs it.
    if (!mPango) mPango = std::make_unique<Pango>(mFonts.files());
    PangoLayout* layout = mPango->layout.get();
    PangoAttrList* attributes = attributesOf(data, mPango->standIns);
    pango_layout_set_attributes(layout, attributes);
    // The layout holds its own reference to the list.
    pango_attr_list_unref(attributes);
    // Never without any: where its lengths overflow, Pango seeks the next tab stop without end.
    pango_layout_set_width(layout, toPango(std::max(width, 0.f)) + 1);
    pango_layout_set_text(layout, data.text.data(), static_cast<int>(data.text.size()));

    // Read only after the text and its attributes are set, as the layout works these places out
    // from them.
    const std::vector<uint32_t> characters = charactersOf(data, layout);
    for (GSList* at = pango_layout_get_lines_readonly(layout); at; at = at->next)
        addLine(data, *static_cast<PangoLayoutLine*>(at->data), characters, mFonts);
}

}  // namespace engine
