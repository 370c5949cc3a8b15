#include "engine/web/PageLimits.h"

#include <gumbo.h>
#include <litehtml/el_anchor.h>
#include <litehtml/el_body.h>
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_image.h>
#include <litehtml/el_para.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>
#include <litehtml/el_tr.h>

#include <algorithm>
#include <cstring>
#include <ctime>
#include <map>
#include <memory_resource>

#include "engine/web/HtmlPage.h"

namespace engine {
namespace {

constexpr double kTimeToRead = 0.5;        // seconds
constexpr size_t kRoomToRead = 128 << 20;  // bytes
constexpr int kDeepest = 64;               // elements within each other
constexpr size_t kMostElements = 20'000, kMostText = 300'000;
constexpr long kWidestSpan = 1000, kMostCells = 250'000;
constexpr long kLastStart = 10'000;  // of a list; Roman numbers grow with it
constexpr int kDeepestStyle = 16, kMostStyleWords = 1000;

void need(bool isSo, const char* otherwise) {
    if (!isSo) throw PageError(otherwise);
}

double threadTime() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// A trial with the library's own parser, since only that knows how a faulty page nests. It can be
// stopped only where it asks for memory, so all of that is kept here and goes at once.
struct Trial {
    std::pmr::monotonic_buffer_resource memory;
    Patience patience;
    size_t bytes = 0, elements = 0, text = 0;

    static void* allocate(void* self, size_t size) {
        auto& trial = *static_cast<Trial*>(self);
        trial.patience.spend();
        need((trial.bytes += size) <= kRoomToRead, "it is too large");
        return trial.memory.allocate(std::max<size_t>(size, 1));
    }

    void check(const GumboNode& node, int depth) {
        if (node.type != GUMBO_NODE_ELEMENT && node.type != GUMBO_NODE_TEMPLATE) {
            text += std::strlen(node.v.text.text);
            return need(text <= kMostText, "it has too much text");
        }
        need(depth <= kDeepest, "it is nested too deeply");
        need(++elements <= kMostElements, "it has too many elements");
        const GumboElement& element = node.v.element;
        if (element.tag == GUMBO_TAG_SCRIPT && isRawText(element)) return;
        for (unsigned i = 0; i < element.children.length; ++i) {
            const auto& child = *static_cast<const GumboNode*>(element.children.data[i]);
            if (element.tag == GUMBO_TAG_STYLE && child.type == GUMBO_NODE_TEXT) {
                checkStyles(child.v.text.text);
            }
            check(child, depth + 1);
        }
    }
    // Within <svg>, even a script may hold elements.
    static bool isRawText(const GumboElement& element) {
        return element.tag_namespace == GUMBO_NAMESPACE_HTML;
    }
};

long spanOf(const char* written) {
    return std::clamp(std::strtol(written, nullptr, 10), 1L, kWidestSpan + 1);
}

// A table has a cell for every row and column, those that nobody has written too.
struct Grid {
    long rows = 0, columns = 0;
    long fromAbove = 0;  // columns that cells of earlier rows may take
};

void checkTables(const litehtml::element& element, Grid& around) {
    Grid own;
    litehtml::style_display display = element.get_display();
    bool isTable = display == litehtml::display_table || display == litehtml::display_inline_table;
    Grid& grid = isTable ? own : around;
    long columns = grid.fromAbove;
    for (int i = 0; i < static_cast<int>(element.get_children_count()); ++i) {
        litehtml::element::ptr child = element.get_child(i);
        if (child->get_display() == litehtml::display_table_cell) {
            long span = spanOf(child->get_attr("colspan", "1"));
            columns += span;
            if (spanOf(child->get_attr("rowspan", "1")) > 1) grid.fromAbove += span;
        }
        checkTables(*child, grid);
    }
    if (display != litehtml::display_table_row) return;
    grid.columns = std::max(grid.columns, columns);
    need(++grid.rows * grid.columns <= kMostCells, "a table is too large");
}

// The library's own kind of <li> would do that, but isn't among its headers and can't be watched.
void numberItems(litehtml::element& list) {
    long number = std::clamp(std::strtol(list.get_attr("start", "1"), nullptr, 10), 0L, kLastStart);
    for (int i = 0; i < static_cast<int>(list.get_children_count()); ++i) {
        litehtml::element::ptr child = list.get_child(i);
        if (child->get_display() != litehtml::display_list_item) continue;
        child->set_attr("list_index", std::to_string(number++).c_str());
    }
}

template <class Element>
class Watched : public Element {
public:
    Watched(const litehtml::document::ptr& document, Patience& patience)
        : Element(document), mPatience(patience) {}

    void set_attr(const char* name, const char* value) override {
        bool isSpan = name && value && (!strcmp(name, "colspan") || !strcmp(name, "rowspan"));
        Element::set_attr(name, isSpan ? std::to_string(spanOf(value)).c_str() : value);
    }
    // The root's comes first: all styles are known, and no table has its cells yet.
    void init() override {
        for (const char* name : {"colspan", "rowspan"}) {
            need(spanOf(this->get_attr(name, "1")) <= kWidestSpan, "a cell spans too much");
        }
        if (Grid none; !this->have_parent()) checkTables(*this, none);
        numberItems(*this);
        Element::init();
    }

    // Whatever takes long comes by one of these again and again.
    const char* get_style_property(const char* name, bool isInherited,
                                   const char* otherwise) const override {
        mPatience.spend();
        return Element::get_style_property(name, isInherited, otherwise);
    }
    int select(const litehtml::css_selector& selector, bool withPseudo) override {
        mPatience.spend();
        return Element::select(selector, withPseudo);
    }
    int render(int x, int y, int width, bool isSecondPass) override {
        mPatience.spend();
        return Element::render(x, y, width, isSecondPass);
    }
    using Element::select;

private:
    Patience& mPatience;
};

template <class Element>
litehtml::element::ptr make(const litehtml::document::ptr& document, Patience& patience) {
    return std::make_shared<Watched<Element>>(document, patience);
}

}  // namespace

void Patience::begin(double seconds) {
    mUntil = threadTime() + seconds;
}

void Patience::spend() {
    // A look at the clock costs as much as many steps.
    if (mUntil > 0 && ++mSteps % 64 == 0) need(threadTime() < mUntil, "it takes too long");
}

void checkHtml(const std::string& html) {
    Trial trial;
    trial.patience.begin(kTimeToRead);
    GumboOptions options = kGumboDefaultOptions;
    options.allocator = Trial::allocate;
    options.deallocator = [](void*, void*) {};
    options.userdata = &trial;
    trial.check(*gumbo_parse_with_options(&options, html.c_str(), std::strlen(html.c_str()))->root,
                1);
}

void checkStyles(std::string_view css) {
    int blocks = 0, brackets = 0, words = 0;
    for (size_t at = 0; at < css.size(); ++at) {
        char c = css[at];
        if (css.substr(at).starts_with("/*")) {
            at = std::min(css.find("*/", at + 2), css.size()) + 1;
        } else if (c == '{' || c == '}') {
            blocks = std::max(0, blocks + (c == '{' ? 1 : -1));
            words = 0;
        } else if (c == '(' || c == ')') {
            brackets = std::max(0, brackets + (c == '(' ? 1 : -1));
        } else if (c == ',') {
            words = 0;
        } else if (!brackets && std::string_view(" \t>+~").find(c) != std::string_view::npos) {
            words += at > 0 && css[at - 1] != c;  // each part of a selector is a call deeper
        }
        need(std::max(blocks, brackets) <= kDeepestStyle && words <= kMostStyleWords,
             "its styles are nested too deeply");
    }
}

litehtml::element::ptr makeWatchedElement(std::string_view tag,
                                          const litehtml::document::ptr& document,
                                          Patience& patience) {
    using namespace litehtml;
    // Null: it holds no others, and the library makes its own.
    static const std::map<std::string_view, decltype(&make<html_tag>)> kinds{
        {"a", make<el_anchor>},    {"body", make<el_body>}, {"div", make<el_div>},
        {"font", make<el_font>},   {"img", make<el_image>}, {"p", make<el_para>},
        {"table", make<el_table>}, {"td", make<el_td>},     {"th", make<el_td>},
        {"tr", make<el_tr>},       {"base", nullptr},       {"br", nullptr},
        {"link", nullptr},         {"script", nullptr},     {"style", nullptr},
        {"title", nullptr},
    };
    auto kind = kinds.find(tag);
    if (kind == kinds.end()) return make<html_tag>(document, patience);
    return kind->second ? kind->second(document, patience) : nullptr;
}

}  // namespace engine
