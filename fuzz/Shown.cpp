// What ends up on the screen: layouts with their particles and timelines, figures,
// animations, text tables, mark-up and pages.
#include "base/formats/TextTable.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "engine/figure/Figure.h"
#include "engine/sprites/Animator.h"
#include "engine/sprites/ParticleSystem.h"
#include "engine/sprites/SpriteWidgets.h"
#include "engine/text/Markup.h"
#include "engine/timeline/Timeline.h"
#include "engine/timeline/TimelineWidgets.h"
#include "engine/ui/Canvas.h"
#include "engine/web/HtmlPage.h"
#include "engine/web/PageEncoding.h"
#include "shell/animation/AEPlayer.h"
#include "shell/lists/ListWidgets.h"
#include "shell/ShellWidgets.h"
#include "shell/text/TextManager.h"
#include "Xml.h"

#include <ranges>
#include <set>

using namespace game;

namespace fuzz {
namespace {

// Has something built on a sheet of its own, shows it for a few frames, and takes it away.
template <class Build>
void show(Build build) {
    // The app is shared by all inputs, so whatever build() makes has to hang below the sheet: that
    // is what is destroyed at the end. Objects put elsewhere would stay for the inputs that
    // follow.
    App& game = app();
    Object& sheet = game.engine.root().add("sheet");
    sheet.add<Canvas>().camera = &sheet.add("camera").add<Camera>();
    // Refusing a bad layout is a right answer. What was built before the refusal stays on the
    // sheet and is still run and painted below; any other exception gets out and counts as a
    // finding.
    try {
        build(sheet);
    } catch (const LayoutError&) {
    }
    // Uneven steps, 0.48 seconds in all, so that things also have to cope with a frame that comes
    // late.
    for (double seconds : {0.03, 0.2, 0.25}) game.engine.frame(seconds);
    look();
    sheet.destroy();
}

// The least that a list of numbers can have as its cell; it lets build() register "NumberList".
struct Cell : QmrListViewCell<int> {
    void UpdateContent(const int&) override {}
};

// What lasts longer: a few seconds in the longest frames that the game has.
void playOn(int frames) {
    // Four frames make a second, and the picture is looked at once in each: 8 frames are 2 seconds
    // with 2 looks.
    for (int frame = 1; frame <= frames; ++frame) {
        app().engine.frame(0.25);
        if (frame % 4 == 0) look();
    }
}

// Loads the text as if it were the file input.xml and puts it on the sheet. Other paths are read
// from the game's resources, so an input may name the game's own files. The loader, with its
// styles and widgets, is set up at the first call only and never freed.
Object& build(const std::string& xml, Object& sheet) {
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
        registerSprites(made);
        registerTimeline(made);
        registerListWidgets(made);
        registerList<QmrListView<int>, Cell>(made, "NumberList");
        return made;
    }();
    // Has to come before the load, as the loader's read function looks into this static string.
    input = xml;
    return loader.load("input.xml")->instantiate(sheet);
}

void readLayout(const std::string& xml) {
    show([&](Object& sheet) {
        // Only lists of int get rows here; a list of another type stays as the layout made it.
        for (auto* list : build(xml, sheet).findAll<QmrListView<int>>())
            list->SetUpScroll({1, 2, 3, 4, 5});
    });
}

// A controller that can't be parsed is given up before a sheet is made. Otherwise each clip gets a
// person of its own, so that all of them play side by side and none cuts another short.
void readFrameAnimations(const std::string& xml) {
    AnimatorControllerPtr controller;
    try {
        controller = AnimatorController::parse(
            xml, [](const std::string& name) { return app().layouts.sprite(name); });
    } catch (const std::runtime_error&) {
        return;
    }
    show([&](Object& sheet) {
        for (const auto& [trigger, clip] : controller->clips) {
            Object& person = sheet.add("person");
            person.add<SpriteRenderer>();
            auto& animator = person.add<Animator>();
            animator.look = 3;
            animator.setController(controller);
            animator.trigger(trigger);
        }
    });
}

void readParticles(const std::string& xml) {
    // Controllers share this target with the particles and are told apart by their text alone, so
    // a changed input may cross from one reader to the other.
    if (xml.find("<Controller") != xml.npos) return readFrameAnimations(xml);
    show([&](Object& sheet) {
        auto* effect = build(xml, sheet).find<ParticleSystem>();
        if (!effect) return;
        // The length of the input picks the variant, so a finding plays the same way again. A
        // length of 15 is odd and a multiple of 3: every system loops and the effect has a floor.
        // The |= only ever switches looping on; a system that loops by itself keeps doing so.
        for (auto* system : sheet.findAll<ParticleSystem>()) system->isLooping |= xml.size() % 2;
        if (xml.size() % 3 == 0) effect->floor = &sheet;
        effect->play();
        effect->emit(3);
        playOn(4);
        // Pausing and playing again in the midst of things has to work, too. After the stop, the
        // frames of show() run with what is left of the particles.
        effect->pause();
        effect->play();
        playOn(4);
        effect->stop();
    });
}

void readTimeline(const std::string& xml) {
    show([&](Object& sheet) {
        for (Timeline* timeline : build(xml, sheet).findAll<Timeline>()) timeline->play();
        // An odd length plays for 11 seconds, an even one for 2, so that long timelines are
        // reached without making every input slow.
        playOn(xml.size() % 2 ? 44 : 8);
    });
}

void readFigure(const std::string& xml) {
    std::shared_ptr<FigureData> data;
    try {
        data = std::make_shared<FigureData>(FigureData::read(xml));
    } catch (const std::runtime_error&) {
        return;
    }
    // The input brings no picture of its own, so one from the game's layouts stands in.
    data->picture = app().layouts.sprite("icon_star");
    show([&](Object& sheet) {
        auto& figure = sheet.add("dancer").add<Figure>();
        // The listeners do nothing, but with them the events have somebody to go to.
        figure.event.on(figure.life(), [](const auto&, const auto&) {});
        figure.completed.on(figure.life(), [](const auto&) {});
        figure.outlineWidth = 0.02f;
        figure.setData(data);
        size_t number = xml.size();
        for (const auto& motion : data->motions) {
            // The two lowest bits of the number choose the arguments, and counting on goes through
            // all four pairs. From a length of 6, the motions get 1 and 0, 1 and 1, 0 and 0, 0 and
            // 1.
            figure.queue(number / 2 % 2, motion.name, number % 2);
            ++number;
        }
        // Three skins at most, a second each, to bound the time. A figure without skins is only
        // played by the frames of show().
        for (const auto& skin : data->skins | std::views::take(3)) {
            figure.setSkin(skin.name);
            playOn(4);
        }
        // The count goes on from the motions, so the flag changes from bone to bone.
        for (const auto& bone : data->bones) figure.bonePosition(bone.name, ++number % 2);
        for (const auto& piece : data->pieces) {
            figure.shown(data->slots[piece.slot].name);
            figure.show(data->slots[piece.slot].name, piece.name);
        }
        // The 0.3 seconds are over within the 0.48 that show() still plays, so the end of the fade
        // is reached as well.
        figure.fadeOut(1, 0.3);
        figure.clearTrack(0);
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
        // The player gets a child for each layer named in the settings, and gets them before
        // Initialize.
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
    // The table is read a second time just to learn its keys, so each row is asked for by the name
    // it has there.
    for (const TextRow& row : readTextTable(table)) {
        // Values at the edges: text beyond ASCII, the smallest integer, a double far beyond any
        // integer, and a plain number. The line after it puts in a value that is itself written in
        // braces.
        texts.GetConbineText(std::string(row[0]), {"花子", INT64_MIN, 1e300, 7});
        replaceInOrder(std::string(row.back()), {"{1}", "花子"});
    }
}

void readMarkedUp(const std::string& source) {
    App& game = app();
    TextStyle style{.outline = 3, .hasMarkup = true};
    BlindPainter painter;
    // The same text is laid out by width alone, fitted to a box, and shortened with and without a
    // limit to its height.
    for (const TextLayout& layout :
         {TextLayout(source, style, 200), TextLayout::fitted(source, style, {200, 80}, 10),
          TextLayout::shortened(source, style, {200, 80}),
          TextLayout::shortened(source, style, {200, TextLayout::kUnlimited})}) {
        layout.paint(painter, {}, {}, 0, 12);
        // The point lies above the text. Whatever byte is found for it must be one that caret()
        // can take.
        layout.caret(layout.byteAt({50, -20}));
    }
    std::string shown;
    std::vector<TextSpan> spans;
    // The bare brackets stand right beside the escaped text, so the check also fails if the two
    // together are taken for a tag.
    readMarkup("<" + escapeMarkup(source) + ">", style, 1, shown, spans);
    require(shown == "<" + source + ">", "an escaped text shows as it is");
    // Nothing here goes through show() and look(), so the frame and the recycling of the atlas are
    // done by hand.
    game.engine.frame(0.03);
    game.renderer.atlas().recycle();
}

// What follows a line "CSS" is every style sheet that the page names.
void readPage(const std::string& file) {
    const std::string input = toUtf8(file, "");
    static const std::string house = built("resources/page.css");
    static const SpritePtr picture = app().layouts.sprite("icon_star");
    // Without the marker, find() gives npos and the whole input is the page. The marker has 5
    // bytes: found at 60, the page is the first 60 bytes and the style sheet starts at 65. With
    // none in 100 bytes, 105 is cut back to 100 and the sheet is empty.
    size_t end = std::min(input.find("\nCSS\n"), input.size());
    HtmlPage::Files files{[&](const std::string& address) {
                              return HtmlPage::StyleSheet{
                                  input.substr(std::min(end + 5, input.size())), address};
                          },
                          [](const std::string&) { return picture; }};
    try {
        HtmlPage page(input.substr(0, end), "http://localhost/a/page", house, files);
        float height = page.layOut({200, 100});
        BlindPainter painter;
        // A window 100 high from the middle of the page: a height of 300 shows 100 to 200. For a
        // height of 60 the start would be -20, so it is held at 0.
        page.paint(painter, {}, {0, std::max(0.f, height / 2 - 50), 200, 100});
        page.linkAt({30, 30});
        page.placeOf("end");
    } catch (const PageError&) {
    }
    app().engine.frame(0.03);
    app().renderer.atlas().recycle();
}

// The game's own effects, wherever they stand.
Seeds particleSeeds() {
    Seeds seeds{built("resources/App/Animation/Trafic/traficController.controller")};
    // Only the outermost particles are taken, as those within them come along as their parts.
    for (const std::string& layout : filesIn(BUILT_DIR "/resources/layouts"))
        seeds = std::move(seeds) + partsOf(layout, "//Particles[not(ancestor::Particles)]");
    return seeds;
}

// The game's own, with a picture in place of all that they name.
Seeds timelineSeeds() {
    Seeds seeds = filesIn(FUZZ_DIR "/seeds/timelines");
    for (const std::string& layout : filesIn(BUILT_DIR "/resources/layouts")) {
        for (std::string seed : partsOf(layout, "//Timeline")) {
            // A timeline cut out of its layout has lost the objects that it names. Each name gets
            // one image, the set dropping those named twice, and the box makes a single root of it
            // all.
            Seeds named = partsOf(seed, "//@target | //@source");
            for (const std::string& id : std::set(named.begin(), named.end()))
                seed += "<Image id='" + id + "'/>";
            seeds.push_back("<Box>" + seed + "</Box>");
        }
    }
    return seeds;
}

// A girl's, with two of her motions at a time and a few of their keys.
Seeds figureSeeds() {
    Seeds seeds = filesIn(FUZZ_DIR "/seeds/figures");
    // Of the keys among the same siblings, the 1st, 17th, 33rd and so on stay, besides the first 4
    // changes and the first 2 orders.
    const std::string girl = without(
        built("world/assets/Spine/0001/skeleton_SkeletonData.asset"),
        "//Keys[position() mod 16 != 1] | //Change[position() > 4] | //Order[position() > 2]");
    // Motions at positions 1 and 2 give 0 in the formula, 3 and 4 give 1, and each seed drops
    // those that don't give i / 2. Five motions make three seeds, the last with one motion.
    for (size_t i = 0, count = partsOf(girl, "//Motion").size(); i < count; i += 2)
        seeds.push_back(
            without(girl, text("//Motion[floor((position() - 1) div 2) != ", i / 2, "]")));
    return seeds;
}

// The constructor enters each target in a map that is made on first use, so the order in which the
// files' statics are set up doesn't matter. The seeds are gathered only for the target that is
// chosen.
const Target particles{"particles", asXml, readParticles, particleSeeds};
const Target timelines{"timelines", asXml, readTimeline, timelineSeeds};
const Target figures{"figures", asXml, readFigure, figureSeeds};
const Target layouts{"layouts", asXml, readLayout, [] {
                         return filesIn(BUILT_DIR "/resources/layouts") +
                                filesIn(BUILT_DIR "/resources/gallery") +
                                filesIn(FUZZ_DIR "/seeds/layouts");
                     }};
const Target animations{"animations", asXml, readAnimation, [] {
                            return filesIn(BUILT_DIR "/resources/App/Animations") +
                                   filesIn(FUZZ_DIR "/seeds/animations");
                        }};
// Without a form there is no changer, so the inputs of this target and the two below are changed
// by libFuzzer's own means.
const Target texts{"texts", nullptr, readTexts,
                   [] { return filesIn(BUILT_DIR "/resources/App/Texts"); }};
const Target markup{"markup", nullptr, readMarkedUp,
                    [] { return filesIn(FUZZ_DIR "/seeds/markup"); }};
const Target pages{"pages", nullptr, readPage, [] {
                       return filesIn(BUILT_DIR "/resources/help") +
                              filesIn(BUILT_DIR "/world/pages") + filesIn(FUZZ_DIR "/seeds/pages");
                   }};

}  // namespace
}  // namespace fuzz
