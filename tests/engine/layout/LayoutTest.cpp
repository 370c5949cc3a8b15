/*
 * Checks what the layout loader makes of XML: where elements stand, how styles, templates and
 * parameters come together, and which mistakes it reports. The tests hand snippets to the
 * fixture's style, load and build, then look at the objects made or at the text of the complaint.
 * A style has to be loaded before the layout that names it.
 */
#include "engine/ui/Groups.h"
#include "LayoutFixture.h"

using namespace engine;
using testing::HasSubstr;

TEST_F(LayoutFixture, ElementsStandWhereTheySay) {
    // Margins are left, top, right, bottom, and y grows upwards. For bottom-right with margin 0 0
    // 30 40, x = 500 - 30 - 100 = 370 and y = -250 + 40 = -210. An anchor also says which point of
    // the element is put there: with 0.25 1 it lies at x = -500 + 250 = -250, and the element
    // begins a quarter of its width before that, at -275.
    struct Case {
        const char* attributes;
        Rect expected;  // in a parent of 1000 by 500 around the origin
    };
    for (const Case& c : std::initializer_list<Case>{
             {"size='100 50'", {-50, -25, 100, 50}},
             {"size='100 50' pos='10 20'", {-40, -5, 100, 50}},
             {"size='100 50' anchor='top-left' pos='10 -20'", {-490, 180, 100, 50}},
             {"size='100 50' anchor='top-left' pos='10 -20' pivot='0.5'", {-490, 180, 100, 50}},
             {"size='100 50' anchor='bottom-right' margin='0 0 30 40'", {370, -210, 100, 50}},
             {"size='100 50' anchor='0.25 1'", {-275, 200, 100, 50}},
             {"anchor='stretch'", {-500, -250, 1000, 500}},
             {"anchor='stretch' margin='10 20 30 40'", {-490, -210, 960, 440}},
             {"anchor='stretch-x bottom' height='60' margin='10 5'", {-490, -245, 980, 60}},
             {"anchor='right stretch-y' width='60' pivot='0 0'", {440, -250, 60, 500}},
         }) {
        Object& object =
            build("<Box size='1000 500'><Box " + std::string(c.attributes) + "/></Box>").child(0);
        Vec3 at = object.localPosition();
        Rect rect = object.rect();
        EXPECT_EQ(c.expected, (Rect{rect.x + at.x, rect.y + at.y, rect.w, rect.h})) << c.attributes;
    }
}

TEST_F(LayoutFixture, StylesGiveLooksAndTheElementWins) {
    style(R"(
        <Color name="ink" value="#102030"/>
        <Picture name="wood" file="wood.png" border="4"/>
        <Press size="300 90" color="ink"><Caption id="caption" lines="2"/></Press>
        <Press name="red" color="#FF000080" sprite="wood"><Caption id="caption" text="?"/></Press>
        <BigPress name="huge" base="red" width="500" power="2"/>)");
    // Looks come in layers, the later winning: the nameless Press style, then red, then huge, then
    // the element itself. So mGo has the width 500 from huge instead of 300, and its own height 70
    // instead of 90. Its caption keeps lines=2 from the nameless style, while the text goes from ?
    // to OK.
    Object& screen = build(R"(
        <Screen>
            <BigPress id="mGo" style="huge" height="70" text="OK"/>
            <Press id="mBack"><Picture id="mIcon" sprite="wood" fade="0.5" blocks="false"/></Press>
        </Screen>)");

    Object& go = *screen.findByName("mGo");
    EXPECT_EQ(go.size(), Vec2(500, 70));
    EXPECT_EQ(go.get<BigPress>()->power, 2);
    // Two further digits of a colour are its alpha: 80 in hexadecimal is 128, hence 128/255.
    EXPECT_EQ(go.get<Picture>()->color, (Color{1, 0, 0, 128 / 255.f}));
    EXPECT_EQ(go.get<Picture>()->sprite->border.left, 4);
    ASSERT_EQ(go.childCount(), 1u);  // the styles speak of one and the same caption
    EXPECT_EQ(go.find<Caption>()->text, "はい");
    EXPECT_EQ(go.find<Caption>()->lines, 2);

    Object& back = *screen.findByName("mBack");
    EXPECT_EQ(back.size(), Vec2(300, 90));
    EXPECT_EQ(back.get<Picture>()->color, loader.color("ink"));
    Object& icon = *back.findByName("mIcon");
    EXPECT_EQ(icon.size(), Vec2(64, 32));  // without a size, that of its picture
    EXPECT_EQ(icon.get<Fader>()->alpha, 0.5f);
    EXPECT_FALSE(icon.get<Fader>()->blocks);
    EXPECT_EQ(icon.get<Picture>()->sprite, loader.sprite("wood"));
}

TEST_F(LayoutFixture, TemplatesFrameTheContent) {
    style(R"(
        <Template id="Window">
            <Param name="title"/>
            <Param name="size" default="800 600"/>
            <Param name="help" default=""/>
            <Box anchor="stretch">
                <Picture id="mFrame" size="{size}">
                    <Caption id="mTitle" text="{title}"/>
                    <Content/>
                    <Press if="{help}" id="{help}"/>
                </Picture>
            </Box>
        </Template>)");
    files["plate.xml"] = "<Template><Param name='who'/><Caption text='{who} {0}'/></Template>";
    // The outer Window gets no help, so its Press is left out and mFrame holds three: the title
    // and the two elements put in place of Content. The inner one names mHelp and gets the Press.
    // Its size goes through the parameter to its own mFrame, while active holds for the whole
    // element.
    Object& screen = build(R"(
        <Screen use="Window" title="OK" id="ScreenA">
            <Box use="Window" title="inner" size="10 20" active="false" help="mHelp"/>
            <Caption id="mPlate" use="plate.xml" who="Lv"/>
        </Screen>)");

    EXPECT_EQ(screen.name, "ScreenA");
    Object& frame = *screen.findByName("mFrame");
    EXPECT_EQ(frame.size(), Vec2(800, 600));
    ASSERT_EQ(frame.childCount(), 3u);
    EXPECT_EQ(frame.child(0).get<Caption>()->text, "はい");
    EXPECT_FALSE(frame.child(1).isActive());
    EXPECT_EQ(frame.child(1).findByName("mFrame")->size(), Vec2(10, 20));
    EXPECT_TRUE(frame.child(1).findByName("mHelp"));
    // {0} is left as it stands, whereas an unknown name in braces is a mistake.
    EXPECT_EQ(frame.child(2).get<Caption>()->text, "Lv {0}");
}

TEST_F(LayoutFixture, CellsAreBuiltWhenWanted) {
    TemplatePtr layout = load(R"(
        <Screen>
            <Cloner id="mList" cell="Row">
                <Template id="Row"><Press text="OK" mark="mMark"><Caption/><Box id="mMark"/></Press></Template>
            </Cloner>
        </Screen>)");
    Object& screen = layout->instantiate(engine.root());
    EXPECT_EQ(screen.childCount(), 1u);
    Cloner& list = *screen.find<Cloner>();
    EXPECT_EQ(list.object().childCount(), 0u);
    EXPECT_EQ(list.cell, layout->find("Row"));
    // Each copy has to find its own mMark. Were the reference settled once for the template, the
    // later rows could not point to their own child.
    for (int i = 0; i < 3; ++i) {
        Object& row = list.cell->instantiate(list.object());
        EXPECT_EQ(row.name, "Row");
        EXPECT_EQ(row.find<Caption>()->text, "はい");
        EXPECT_EQ(row.get<Press>()->mark, &row.child(1));
    }
    EXPECT_EQ(list.object().childCount(), 3u);
}

// Of what code finds by its id; newer layouts add and move what they like.
TEST_F(LayoutFixture, OneTellsWhatItLacksOfAnother) {
    TemplatePtr wanted = load(R"(
        <Screen>
            <Box><Press id="a"><Caption/></Press></Box>
            <Caption id="b" fade="1"/>
            <Template id="Cell"><Press><Caption id="c"/></Press></Template>
        </Screen>)");
    // Just what wanted is asked for by id. That the Press has no Caption here is no lack, as that
    // Caption has no id, and fade may be 0 instead of 1, since the component counts and not its
    // value. A BigPress does for a Press because it derives from it.
    const std::string a = "<Press id='a'/>", b = "<Caption id='b' fade='0'/>",
                      cell = "<Template id='Cell'><Press><Caption id='c'/></Press></Template>";
    struct Case {
        std::string layout, missing;
    } cases[] = {
        {a + b + cell, ""},
        {cell + "<Box id='d'>" + b + "<BigPress id='a' power='2'/></Box>", ""},
        {b + cell, "a"},
        {"<Picture id='a'/>" + b + cell, "a component of a"},
        {a + "<Caption id='b'/>" + cell, "a component of b"},
        {a + b, "the template Cell"},
        {a + b + "<Caption id='c'/><Template id='Cell'><Press/></Template>",
         "c in the template Cell"},
        {a + b + "<Template id='Cell'><Box><Caption id='c'/></Box></Template>",
         "a component of its root in the template Cell"},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(load("<Screen>" + one.layout + "</Screen>")->lacks(*wanted), one.missing)
            << one.layout;
    }
}

TEST_F(LayoutFixture, NothingIsEnabledBeforeAllStands) {
    // Starts at 99, which no count here reaches: 99 left over would mean that onEnable never came,
    // and 0 or 1 that it came before both captions stood.
    struct Watcher : Component {
        size_t seen = 99;
        void onEnable() override { seen = object().findAll<Caption>().size(); }
    };
    loader.registerWidget<Watcher>("Watcher");
    Object& root = build("<Box><Watcher><Caption/><Box><Caption/></Box></Watcher></Box>");
    EXPECT_EQ(root.find<Watcher>()->seen, 2u);
}

TEST_F(LayoutFixture, MistakesSayWhereTheyAre) {
    style(R"(
        <Picture name="lost" file="lost.png"/>
        <Press name="a" base="b"/><Press name="b" base="a"/>
        <Press name="bad"><Caption
            lines="many"/></Press>
        <Template id="Loop"><Box><Box use="Loop"/></Box></Template>
        <Template id="Titled"><Param name="title"/><Box/></Template>)");
    struct Case {
        const char* layout;
        const char* complaint;
    };
    // Each case gives only a part of the message. nan, -inf and 1e30 are there because an ordinary
    // conversion to float takes them, though they are no use as measures.
    for (const Case& c : std::initializer_list<Case>{
             {"<Box>\n<Box>\n</Bix></Box>", "a.xml:3: "},
             {"", "a.xml:1: "},
             {"<Box>\n\n<Buton/></Box>", "a.xml:3: <Buton> there is no such widget"},
             {"<Box size='wide'/>", "a.xml:1: <Box> size=\"wide\": it is \"x y\""},
             {"<Box size='1 2 3'/>", "size=\"1 2 3\""},
             {"<Box width='nan'/>", "width=\"nan\": it is a number"},
             {"<Box pos='0 -inf'/>", "pos=\"0 -inf\""},
             {"<Box margin='1e30'/>", "margin=\"1e30\""},
             {"<Box rotate='nan'/>", "rotate=\"nan\""},
             {"<Box anchor='up'/>", "there is no anchor up"},
             {"<Box colour='red'/>", "colour=\"red\": a Box has no such attribute"},
             {"<Box active='yes'/>", "it is true or false"},
             {"<Picture color='red'/>", "there is no such colour"},
             {"<Picture color='#12345'/>", "it is #RRGGBB or #RRGGBBAA"},
             {"<Picture sprite='wood'/>", "there is no such picture"},
             {"<Picture sprite='lost'/>", "there is no such picture"},
             {"<Picture mode='big'/>", "it is one of: plain tiled"},
             {"<Press style='green'/>", "a Press has no style green"},
             {"<Press style='a'/>", "builds on itself"},
             {"<Box>\n<Press style='bad'/></Box>",
              "style.xml:4: <Caption> lines=\"many\": it is a whole number (used at a.xml:2)"},
             {"<Box use='Loop'/>", "it is within itself"},
             {"<Box use='Titled'/>", "it needs title=\"...\""},
             {"<Box use='Nothing'/>", "there is no template Nothing"},
             {"<Box use='nothing.xml'/>", "there is no template nothing.xml"},
             {"<Caption text='{name}'/>", "there is no parameter {name}"},
             {"<Caption>Hello</Caption>", "it holds text"},
             {"<Box><Template id='A'><Cloner cell='A'/></Template></Box>", "it holds itself"},
             {"<Box><Template id='A'><Box/><Box/></Template></Box>", "holds one element"},
             {"<Press><Picture use='Titled' title='x'/><Caption id='x'/></Press>", ""},
         }) {
        EXPECT_THAT(complaint([&] { load(c.layout); }), HasSubstr(c.complaint)) << c.layout;
    }
    EXPECT_THAT(complaint([&] { loader.load("none.xml"); }), HasSubstr("none.xml: "));
    // The name a is taken by the style loaded at the start of the test.
    EXPECT_THAT(complaint([&] { style("<Press name='a'/>"); }), HasSubstr("is there twice"));
}

TEST_F(LayoutFixture, WhatHasNoMeasureIsAMistake) {
    // Templates T0, T1 ..., each of which has the next one in place of every @.
    auto chain = [](int count, const std::string& body) {
        std::string layout = "<Box><Box use='T0'/>";
        for (int i = 0; i <= count; ++i) {
            std::string own = i < count ? body : "<Box/>";
            // Ends because the replacement has no @ in it. For count 1 and a body of one Box, T0
            // holds a Box that uses T1, and T1 holds a plain Box.
            for (size_t at; (at = own.find('@')) != own.npos;) {
                own.replace(at, 1, "use='T" + std::to_string(i + 1) + "'");
            }
            layout += "<Template id='T" + std::to_string(i) + "'><Param name='p' default='x'/>" +
                      own + "</Template>";
        }
        return layout + "</Box>";
    };
    std::string opening, closing;
    for (int i = 0; i < 100'000; ++i) opening += "<Box>", closing += "</Box>";
    // The chains are small to read but huge once built. Two uses in each of 40 templates would
    // make 2^40 elements, about a million millions, and doubling p 40 times gives a text of as
    // many characters. So the limits have to stop the work while it goes on, not look at its
    // result.
    for (auto [layout, why] : std::initializer_list<std::pair<std::string, const char*>>{
             {opening + closing, "nested too deeply"},
             {chain(5000, "<Box><Box @/></Box>"), "nested too deeply"},
             {chain(5000, "<Box @/>"), "nested too deeply"},
             {chain(40, "<Box><Box @/><Box @/></Box>"), "too many elements"},
             {chain(40, "<Box @ p='{p}{p}'/>"), "too long"},
         }) {
        EXPECT_THAT(complaint([&] { load(layout); }), HasSubstr(why)) << layout.substr(0, 120);
    }
    std::string rows = "<Caption/>";
    // If every row measured its child twice, 50 rows would need 2^50 measurings and the test would
    // not end.
    for (int i = 0; i < 50; ++i) rows = "<Row fitsChildren='true'>" + rows + "</Row>";
    EXPECT_EQ(build(rows).get<Group>()->preferredWidth(), 0)
        << "without doubling the work each time";
}
