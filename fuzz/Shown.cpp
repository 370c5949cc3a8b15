// What ends up on the screen: layouts, animations, text tables, mark-up and pages.
#include "base/formats/TextTable.h"
#include "engine/app/App.h"
#include "engine/core/Utf.h"
#include "engine/text/Markup.h"
#include "engine/ui/Canvas.h"
#include "engine/web/HtmlPage.h"
#include "shell/animation/AEPlayer.h"
#include "shell/lists/ListWidgets.h"
#include "shell/ShellWidgets.h"
#include "shell/text/TextManager.h"
#include "Target.h"

using namespace game;

namespace fuzz {
namespace {

Seeds operator+(Seeds some, const Seeds& more) {
    some.insert(some.end(), more.begin(), more.end());
    return some;
}

// Has something built on a sheet of its own, shows it for a few frames, and takes it away.
template <class Build>
void show(Build build) {
    App& game = app();
    Object& sheet = game.engine.root().add("sheet");
    sheet.add<Canvas>().camera = &sheet.add("camera").add<Camera>();
    try {
        build(sheet);
    } catch (const LayoutError&) {
    }
    for (double seconds : {0.03, 0.2, 0.25}) game.engine.frame(seconds);
    BlindPainter painter;
    game.ui.stage.gather(game.engine.root());
    game.ui.stage.paint(painter, [](const Camera*) {});
    game.ui.touches.targetAt({160, 90});
    game.renderer.atlas().recycle();
    sheet.destroy();
}

struct Cell : QmrListViewCell<int> {
    void UpdateContent(const int&) override {}
};

void readLayout(const std::string& xml) {
    static std::string input;
    static LayoutLoader& loader = []() -> LayoutLoader& {
        auto& made = *new LayoutLoader(
            {.read =
                 [](const std::string& path) {
                     return path == "input.xml" ? input : app().resources.read(path);
                 },
             .picture = [](const std::string& file,
                           const Border& border) { return app().pictures.loadNow(file, border); }});
        made.loadStyle("skin.xml");
        made.loadStyle("style.xml");
        registerShellWidgets(made);
        registerListWidgets(made);
        registerList<QmrListView<int>, Cell>(made, "NumberList");
        return made;
    }();
    input = xml;
    show([](Object& sheet) {
        for (auto* list :
             loader.load("input.xml")->instantiate(sheet).findAll<QmrListView<int>>()) {
            list->SetUpScroll({1, 2, 3, 4, 5});
        }
    });
}

void readAnimation(const std::string& xml) {
    AESettingsPtr settings;
    try {
        settings = std::make_shared<const AESettings>(AESettings::parse(xml));
    } catch (const std::runtime_error&) {
        return;
    }
    show([&](Object& sheet) {
        auto& player = sheet.add("player").add<AEPlayer>();
        for (const AELayerDetail& layer : settings->layerdetail)
            player.object().add(layer.layername);
        player.isLoop = xml.size() % 2;
        player.AESetting(settings);
        player.Initialize();
        player.Play();
    });
}

void readTexts(const std::string& table) {
    TextManager texts;
    texts.SetTable(table);
    for (const TextRow& row : readTextTable(table)) {
        texts.GetConbineText(std::string(row[0]), {"花子", INT64_MIN, 1e300, 7});
        replaceInOrder(std::string(row.back()), {"{1}", "花子"});
    }
}

void readMarkedUp(const std::string& source) {
    App& game = app();
    TextStyle style{.outline = 3, .hasMarkup = true};
    BlindPainter painter;
    for (const TextLayout& layout :
         {TextLayout(source, style, 200), TextLayout::fitted(source, style, {200, 80}, 10),
          TextLayout::shortened(source, style, {200, 80}),
          TextLayout::shortened(source, style, {200, TextLayout::kUnlimited})}) {
        layout.paint(painter, {}, {}, 0, 12);
        layout.caret(layout.byteAt({50, -20}));
    }
    std::string shown;
    std::vector<TextSpan> spans;
    readMarkup("<" + escapeMarkup(source) + ">", style, 1, shown, spans);
    require(shown == "<" + source + ">", "an escaped text shows as it is");
    game.engine.frame(0.03);
    game.renderer.atlas().recycle();
}

// What follows a line "CSS" is every style sheet that the page names.
void readPage(const std::string& input) {
    static const std::string house = built("resources/page.css");
    static const SpritePtr picture = app().layouts.sprite("icon_star");
    size_t end = std::min(input.find("\nCSS\n"), input.size());
    HtmlPage::Files files{
        [&](const std::string& address) {
            return HtmlPage::StyleSheet{input.substr(std::min(end + 5, input.size())), address};
        },
        [](const std::string&) { return picture; }};
    try {
        HtmlPage page(input.substr(0, end), "http://localhost/a/page", house, files);
        float height = page.layOut({200, 100});
        BlindPainter painter;
        page.paint(painter, {}, {0, std::max(0.f, height / 2 - 50), 200, 100});
        page.linkAt({30, 30});
        page.placeOf("end");
    } catch (const PageError&) {
    }
    app().engine.frame(0.03);
    app().renderer.atlas().recycle();
}

const Target layouts{"layouts", Target::Bytes, readLayout, [] {
                         return filesIn(BUILT_DIR "/resources/layouts") +
                                filesIn(BUILT_DIR "/resources/gallery") +
                                filesIn(FUZZ_DIR "/seeds/layouts");
                     }};
const Target animations{"animations", Target::Bytes, readAnimation, [] {
                            return filesIn(BUILT_DIR "/resources/App/Animations") +
                                   filesIn(FUZZ_DIR "/seeds/animations");
                        }};
const Target texts{"texts", Target::Bytes, readTexts,
                   [] { return filesIn(BUILT_DIR "/resources/App/Texts"); }};
const Target markup{"markup", Target::Bytes, readMarkedUp,
                    [] { return filesIn(FUZZ_DIR "/seeds/markup"); }};
const Target pages{"pages", Target::Bytes, readPage, [] {
                       return filesIn(BUILT_DIR "/resources/help") +
                              filesIn(BUILT_DIR "/world/pages") + filesIn(FUZZ_DIR "/seeds/pages");
                   }};

}  // namespace
}  // namespace fuzz
