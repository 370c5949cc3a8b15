/*
 * Runs the list, icon, tap effect, bloom, picture and marquee widgets in an App with an invisible
 * window, and checks both their state and the pixels they draw. The fixture first writes pictures,
 * fills the data pool and waits for the texts. A test then loads a layout with show, moves time on
 * with the pilot, waits for pictures that load on other threads, and reads widgets or saves a
 * picture with keep. Logged warnings and errors gather in one vector that keep requires to be
 * empty, so a test that provokes some must take them out before its next keep.
 */
#include <epoxy/gl.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "common/icons/CityIconCellBase.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/gfx/Bitmap.h"
#include "engine/gfx/Refused.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/pilot/Pilot.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/animation/TapEffectManager.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/display/CameraManager.h"
#include "shell/display/FadeManager.h"
#include "shell/lists/ListWidgets.h"
#include "shell/screens/ScreenManager.h"
#include "shell/ShellWidgets.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/ImageExtensions.h"
#include "shell/widgets/MarqueeText.h"

using namespace game;

namespace {

struct Item {
    std::string id, name, words;
    // Items that leave out the last two fields get a count of 1 and this pattern, as the building
    // at the end of IconsAnswerTaps does.
    int count = 1, pattern = CityIconCellBase::ICONDISPLAYPATTERN_COUNT;
};

// Serves two list names whose layouts may differ: name and words may be missing and are tested
// before use, while the icon is used unchecked and has to be there.
struct ItemCell : QmrListViewCell<Item> {
    CityIconCellBase* icon;
    std::optional<Label*> name;
    std::optional<MarqueeTextController*> words;
    WIDGETS(icon, name, words)

    void UpdateContent(const Item& item) override {
        icon->UpdateContent(item.id, item.count, item.pattern);
        if (name) (*name)->setText(item.name);
        // A cell without running words is done here, so whatever every cell needs belongs above.
        // With them, the text goes in first because IsFit judges the text just set: one that fits
        // is locked, a longer one runs.
        if (!words) return;
        (*words)->Initialized(item.words);
        (*words)->IsFit() ? (*words)->Lock() : (*words)->Play();
    }
};
using ItemList = QmrListView<Item>;

// Lists and their company as players see them. The pictures stay in build/.../gallery.
struct ListWidgets : testing::Test {
    // Declared before app and so destroyed after it, which keeps the pictures on disk for as long
    // as the app can read them.
    TemporaryFolder folder;
    App app{{.title = "lists", .isVisible = false, .texts = TextManager::forLayout}};
    Pilot pilot{app.window};
    DataPoolManager pool;
    // Has to stand before listener, which writes into it: members are built in this order and
    // destroyed in reverse. What app and pool log while they are being built comes too early to be
    // gathered.
    std::vector<std::string> errors;
    LogListener listener{[this](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info) errors.push_back(line);
    }};

    ListWidgets() {
        app.ui.isWatched = false;
        app.resources.addFolder(folder.path());
        registerShellWidgets(app.layouts);
        registerListWidgets(app.layouts);
        registerIconWidgets(app.layouts);
        // Both names make the same list and cell types; only the layouts tell them apart.
        registerList<ItemList, ItemCell>(app.layouts, "MayorList");
        registerList<ItemList, ItemCell>(app.layouts, "IconList");
        std::filesystem::create_directories(App::besideProgram("gallery"));
        addItems();
        pilot.waitFor("the texts", [] { return TextManager::instance().isLocalizeFileLoaded(); });
    }

    // One item of each kind, drawn with what the skin has.
    void addItems() {
        auto master = std::make_shared<data::SD_root>();
        // A fatal assertion needs a function that returns void, so it could not stand in the
        // constructor itself. If it fails, it leaves only addItems.
        ASSERT_TRUE(parseJson(R"({
            "agent": [{"ID": 10001, "icon_asset_id": "girl"}],
            "equip": [{"ID": 20001, "name": "時計台", "icon128_asset_id": "tower", "rarity": 3, "equip_rank": 12}],
            "item": [{"ID": 11001, "name": "かけら", "icon_asset_id": "piece"},
                     {"ID": 30001, "name": "設計図", "icon_asset_id": "plan", "rarity": 2, "piece_num": 8, "equip_rank": 3},
                     {"ID": 40001, "name": "花束", "icon_asset_id": "flowers"},
                     {"ID": 70001, "name": "ルビー", "lvl": 4, "icon_asset_id": "ruby"}]})",
                              *master));
        pool.SetSDPool(master);
        // Pairs the path of a picture with the skin drawing that stands in for it. The agent's
        // "girl", for example, becomes Images/Chara/icon/girl.png in the temporary folder, with
        // the content of skin/round_help.png.
        for (auto [path, drawing] : std::initializer_list<std::pair<std::string, std::string>>{
                 {"Chara/icon/girl", "skin/round_help"},
                 {"Icon/128/tower", "skin/round_settings"},
                 {"Icon/128/piece", "skin/petal"},
                 {"Icon/128/plan", "skin/sparkle"},
                 {"Icon/128/flowers", "skin/spinner"},
                 {"Icon/128/ruby", "skin/badge"},
                 {"Icon/bg/28_0002_0009", "skin/panel"},
                 {"Icon/bg/28_0003_0009", "skin/frame_icon"},
                 {"Icon/bg/28_0002_0010", "skin/panel"},
                 {"Icon/bg/28_0003_0010", "skin/frame_icon"},
                 {"Icon/bg/28_0002_0003", "skin/tab_on"},
                 {"Icon/bg/28_0003_0003", "skin/frame_icon"},
                 {"Icon/bg/28_0002_0002", "skin/tab_off"},
                 {"Icon/bg/28_0003_0002", "skin/frame_icon"}}) {
            files::write(folder / ("Images/" + path + ".png"),
                         *app.resources.read(drawing + ".png"));
        }
    }
    // Each call adds another camera and canvas and leaves the earlier ones in place, so two
    // layouts can lie over each other, as in TapEffect. The short play gives the new widgets
    // frames to run in before a test looks at them.
    Canvas& show(const std::string& layout) {
        auto& camera = app.engine.root().add("camera").add<Camera>();
        auto& canvas = app.layouts.load(layout)->instantiate(app.engine.root()).get<Canvas>()[0];
        canvas.camera = &camera;
        canvas.fit();
        pilot.play(0.1);
        return canvas;
    }
    void waitForPictures() {
        pilot.waitFor(
            "the pictures",
            [this] {
                std::this_thread::yield();  // to the threads that load them
                // Searched afresh at each try, since lists may make or drop cells in between. A
                // picture that failed also counts as finished, so this returns for missing files
                // too.
                auto all = app.engine.root().findAll<PictureSlot>();
                return std::none_of(all.begin(), all.end(), [](auto* p) { return p->isLoading(); });
            },
            1000);
    }
    // The picture is decoded from the file just written, so tests compare exactly what the gallery
    // holds. The check for errors comes after saving and does not stop the test, so a failing run
    // still leaves its picture.
    Bitmap keep(const std::string& name) {
        std::string path = App::besideProgram("gallery/" + name + ".png"), error;
        pilot.takePicture(path);
        EXPECT_THAT(errors, testing::IsEmpty());
        return decodePicture(files::read(path).value(), error).value();
    }
    template <class T>
    T& widget(const std::string& name) {
        return *pilot.find(name)->get<T>();
    }
    static std::vector<Item> items(int count) {
        const char* const ids[] = {"10001", "11001", "20001", "30001", "40001", "70001"};
        const char* const names[] = {"さくら", "かけら", "時計台", "設計図", "花束", "ルビー"};
        std::vector<Item> all;
        // Ids and names repeat after six, while numbers go on. At i = 6 the item is "10001" again,
        // named さくら7, with a count of 7 and the long text. Even places get the long text and odd
        // ones the short, which mixes lengths for the running words.
        for (int i = 0; i < count; ++i) {
            all.push_back({ids[i % 6], std::string(names[i % 6]) + std::to_string(i + 1),
                           i % 2 ? "みじかい" : "街じゅうの花をあつめた、お祭りの夜の贈りもの",
                           i + 1});
        }
        return all;
    }
};

// How much more light there is in one picture than in another, in the columns around `x`.
int64_t lightGained(const Bitmap& picture, const Bitmap& before, int x = 960, int reach = 960) {
    // Adds up the three lower bytes and leaves out the top one, so a white pixel counts 765 and a
    // black one 0.
    auto light = [](uint32_t pixel) {
        return int((pixel & 255) + (pixel >> 8 & 255) + (pixel >> 16 & 255));
    };
    // The sum is signed: darker pixels cancel brighter ones, so 0 means no light gained overall.
    int64_t gained = 0;
    for (int y = 0; y < picture.height; y += 2) {
        // Every second column of every second row is enough, a quarter of the pixels. x = 500 with
        // reach 200 covers columns 300 to 698. The defaults run from 0 to 1918, so both pictures
        // must be at least that wide, and `before` as high as `picture`.
        for (int column = x - reach; column < x + reach; column += 2) {
            gained += light(picture.at(column, y)) - light(before.at(column, y));
        }
    }
    return gained;
}

}  // namespace

TEST_F(ListWidgets, Lists) {
    show("gallery/Lists.xml");
    for (const char* name : {"rows", "grid", "pager"})
        widget<ItemList>(name).SetUpScroll(items(1000));
    widget<ArrowAnimation>("next").Play(1);
    waitForPictures();
    keep("Lists");
    // The drags go opposite ways: the rows are thrown further into their list, and the grid is
    // pulled against its beginning.
    pilot.drag("rows", {0, 300}, 0.2);
    pilot.drag("grid", {0, -120}, 0.2);
    pilot.play(0.3);
    keep("Lists_moving");
    // Long enough for the grid to return to exactly 0, which is compared without tolerance.
    pilot.play(4);
    EXPECT_GT(widget<QmrListViewScrollController>("rows").currentScrollPosition(), 3);
    EXPECT_EQ(widget<QmrListViewScrollController>("grid").currentScrollPosition(), 0);
}

TEST_F(ListWidgets, Icons) {
    show("gallery/Icons.xml");
    std::vector<Item> all;
    for (const char* id : {"10001", "11001", "20001", "30001", "40001", "70001"}) {
        for (int pattern = 1; pattern <= 7; ++pattern) {
            // The pattern's number is also the name, and six ids with seven patterns make 42
            // cells.
            all.push_back({id, std::to_string(pattern), "", 5, pattern});
        }
    }
    widget<ItemList>("icons").SetUpScroll(all);
    waitForPictures();
    keep("Icons");

    // One cell shows them all in turn, and keeps nothing of the one before.
    const TextManager& texts = TextManager::instance();
    // Expected texts come from the text manager's own functions, so the test does not depend on
    // their wording.
    std::string five = texts.getItemCountText(5), jewel = TextManager::getItemJuwelLevelText(4);
    // The order matters, as each case could inherit from the one before. Item 30001 first shows
    // "5/8", its count of 5 against a piece_num of 8, and then a plain count, so the fraction must
    // go. Pattern 6 of the ruby comes after one with two texts and must clear both, leaving one
    // picture.
    struct {
        const char* id;
        int pattern;
        std::string count, ofMax, rank;
        int pictures;
    } cases[] = {
        {"20001", 1, five, "", texts.getItemRankText(12), 3},
        {"10001", 1, "", "", "", 3},
        {"30001", 2, "", "5/8", texts.getItemRankText(3), 3},
        {"30001", 1, five, "", "", 3},
        {"30001", 7, five, "", texts.getItemRankText(3), 3},
        {"70001", 1, five, "", jewel, 3},
        {"70001", 6, "", "", "", 1},
        {"40001", 5, five, "", "", 3},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(text(c.id, " as ", c.pattern));
        widget<ItemList>("icons").SetUpScroll({{c.id, "", "", 5, c.pattern}});
        waitForPictures();
        pilot.play(0.1);
        Object& icon = *pilot.find("icon");
        // An inactive label reads as empty, whatever old text it still holds, because the player
        // does not see it.
        auto shown = [&](const char* name) {
            Object& label = *icon.findByName(name);
            return label.isActive() ? label.get<Label>()->text() : "";
        };
        EXPECT_EQ(shown("text_count"), c.count);
        EXPECT_EQ(shown("text_count2"), c.ofMax);
        EXPECT_EQ(shown("text_rank"), c.rank);
        // Counts slots that hold a sprite, so one left over from the previous case makes the
        // number too high.
        auto hasPicture = [](PictureSlot* slot) { return slot->image().sprite != nullptr; };
        EXPECT_EQ(std::ranges::count_if(icon.findAll<PictureSlot>(true), hasPicture), c.pictures);
    }
}

TEST_F(ListWidgets, TapEffect) {
    // One flat colour lies behind the effect, so any light gained comes from the taps.
    files::write(folder / "Night.xml",
                 R"(<Screen><Image color="#241a44" anchor="stretch"/></Screen>)");
    show("Night.xml");
    show("layouts/TapEffect.xml");
    Bitmap before = keep("TapEffect_before");
    pilot.tapAt({500, 700});
    pilot.play(0.1);
    pilot.tapAt({1400, 700});
    // The second tap is caught soon after it begins, while the first, at least 0.17 seconds old,
    // must still be glowing.
    pilot.play(0.07);
    Bitmap during = keep("TapEffect");
    EXPECT_GT(lightGained(during, before, 500, 200), 5000);
    EXPECT_GT(lightGained(during, before, 1400, 200), 5000);
    // Columns 750 to 1148 lie between the two taps and must not change.
    EXPECT_EQ(lightGained(during, before, 950, 200), 0);
    pilot.play(1);
    EXPECT_EQ(lightGained(keep("TapEffect_over"), before), 0);
}

TEST_F(ListWidgets, Bloom) {
    auto& cameras = app.engine.root().add("managers").add<CameraManager>();
    cameras.camera = show("gallery/Glow.xml").camera;
    Bitmap plain = keep("Glow_off");
    cameras.SetBloom2(true);
    int64_t wide = lightGained(keep("Glow"), plain);
    // One iteration must still glow, but with less light than the setting before it.
    cameras.SetBloom2Iteration(1);
    int64_t narrow = lightGained(keep("Glow_narrow"), plain);
    EXPECT_GT(narrow, 1000);
    EXPECT_GT(wide, narrow);
    // As large as the stage, so that its pixels can be compared with those of the plain picture.
    // It is made before the refusal begins, which therefore does not touch it.
    RenderTarget target(static_cast<int>(app.ui.stage.screen.x),
                        static_cast<int>(app.ui.stage.screen.y));
    {
        // Until the closing brace the framebuffer check is refused, so the bloom has to do without
        // targets and the scene must be painted as if it were off.
        Refused noTargets(epoxy_glCheckFramebufferStatus);
        cameras.SetBloom2Iteration(3);
        app.ui.paint(&target);
    }
    EXPECT_EQ(lightGained(target.read(), plain), 0) << "there is no memory for it";
    // Exactly one complaint is expected. Taking it out also lets the last keep pass.
    EXPECT_EQ(std::exchange(errors, {}).size(), 1u);
    cameras.SetBloom2(false);
    EXPECT_EQ(lightGained(keep("Glow_off"), plain), 0);
}

TEST_F(ListWidgets, PicturesAreThoseAskedForLast) {
    // Each picture is as wide as its name says, so the sprite's size tells which file arrived.
    for (int size : {1, 2, 3}) {
        files::write(folder / (std::to_string(size) + ".png"), encodePng(Bitmap(size, size, ~0u)));
    }
    auto& slot = app.engine.root().add("slot").add<PictureSlot>();
    slot.show("1.png");
    // No frame runs between the two requests, so the first is still open when the second replaces
    // it.
    slot.show("2.png");
    EXPECT_FALSE(slot.image().sprite);
    waitForPictures();
    EXPECT_EQ(slot.image().sprite->size.x, 2);
    slot.show("2.png");
    EXPECT_TRUE(slot.image().sprite) << "it is there already";
    slot.show("3.png");
    EXPECT_FALSE(slot.image().sprite) << "nothing shows meanwhile";
    slot.show("");
    // Gives 3.png time to arrive after its request was replaced; it must not appear.
    pilot.play(0.2);
    EXPECT_FALSE(slot.image().sprite);

    // This file does not exist yet, so the first request fails. Asking for the same path again
    // must try anew, unlike 2.png above, which stays because it was already showing.
    slot.show("4.png");
    waitForPictures();
    files::write(folder / "4.png", encodePng(Bitmap(4, 4, ~0u)));
    slot.show("4.png");
    waitForPictures();
    ASSERT_TRUE(slot.image().sprite) << "it came later";
    EXPECT_EQ(slot.image().sprite->size.x, 4);
}

TEST_F(ListWidgets, PicturesAnswerWhoAskedForThem) {
    files::write(folder / "1.png", encodePng(Bitmap(1, 1, ~0u)));
    auto& slot = app.engine.root().add("slot").add<PictureSlot>();
    std::vector<std::string> told;
    auto tell = [&](std::string what) { return [&told, what] { told.push_back(what); }; };
    // The callback starts another request on its own slot, which replaces the callbacks while this
    // one is running. It reads its captured `after` only then, so it must still be alive. The
    // 1.png request succeeds, so "failed again" is not told.
    slot.show("lost.png", tell("shown"), [&, after = std::string("failed, and still itself")] {
        slot.show("1.png", tell("the other"), tell("failed again"));
        told.push_back(after);
    });
    waitForPictures();
    EXPECT_THAT(told, testing::UnorderedElementsAre("failed, and still itself", "the other"));

    // It goes in the frame in which its picture arrives.
    files::write(folder / "2.png", encodePng(Bitmap(2, 2, ~0u)));
    slot.show("2.png", tell("too late"));
    // No frame runs during this sleep, so a loaded picture waits for the first frame of the play
    // below, in which the remover destroys its slot.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // for the thread that loads it
    struct Remover : Component {
        std::function<void()> look;
        void onUpdate(const Tick&) override { look(); }
    };
    Ref<Object> object = &slot.object();
    app.engine.root().add("remover").add<Remover>().look = [&] {
        // The remover is called in each frame, and the Ref turns empty once the object is gone, so
        // it is destroyed once. `slot` must not be used after this.
        if (object) object->destroy();
    };
    pilot.play(0.1);
    // Still the two from before: a destroyed slot does not call back.
    EXPECT_THAT(told, testing::SizeIs(2));
}

TEST_F(ListWidgets, IconsAnswerTaps) {
    Object& managers = app.engine.root().add("managers");
    managers.add<ScreenManager>();
    managers.add<FadeManager>().screenmask = &managers.add("screenmask").add<CanvasGroup>();
    // There are no dialogs here, so it complains of the one that is wanted.
    auto wants = [&](const std::string& id) {
        // Each call empties the errors, so the next one sees only lines logged since.
        std::vector<std::string> all = std::exchange(errors, {});
        return std::any_of(all.begin(), all.end(),
                           [&](const std::string& line) { return line.find(id) != line.npos; });
    };
    show("gallery/Icons.xml");
    auto& list = widget<ItemList>("icons");
    list.SetUpScroll({{"40001", "", "", 5, CityIconCellBase::ICONDISPLAYPATTERN_ITEMSELECT}});
    pilot.play(0.1);
    auto& icon = widget<CityIconCellBase>("icon");
    int taps = 0, holds = 0;
    icon.SetLongTapAction([&] { ++taps; });
    pilot.tap("icon");
    pilot.hold("icon", 0.9);
    // The action runs for the short tap and for the hold of 0.9 seconds alike.
    EXPECT_EQ(taps, 2);
    EXPECT_FALSE(wants("ScreenItemDetailCommon"));

    // Each time, the action fills the icon anew and gives it another one.
    std::function<void()> hold = [&] {
        ++holds;
        // Replaces the action while it runs. The copy given to the icon refers to the variable
        // `hold`, which must therefore outlive its use.
        icon.SetHoldAction(hold);
    };
    icon.SetHoldAction(hold);
    pilot.hold("icon", 0.9);
    EXPECT_EQ(holds, 1);
    pilot.hold("icon", 1.45);
    // The count goes on from 1, so the longer hold adds five or six repeats; the range allows for
    // how frames fall.
    EXPECT_THAT(holds, testing::AllOf(testing::Ge(6), testing::Le(7)));
    holds = 0;
    pilot.tap("icon");  // shorter than two frames
    // With a hold action set, even a short tap runs it once, and the tap action stays silent.
    EXPECT_EQ(holds, 1);
    EXPECT_EQ(taps, 2);
    icon.SetHoldAction({});

    // Without a hold action, 0.9 seconds counted as a tap, but 1.1 opens the detail instead.
    pilot.hold("icon", 1.1);
    EXPECT_EQ(taps, 2);
    pilot.waitFor("the item's detail", [&] { return wants("ScreenItemDetailCommon"); });
    list.SetUpScroll({{"20001", "", ""}});
    pilot.tap("icon");
    pilot.waitFor("the building's", [&] { return wants("DialogBuildingDetail"); });
}

TEST_F(ListWidgets, RunningTextsLeaveNoHole) {
    show("gallery/Lists.xml");
    // A single row leaves only one widget called "words" to find.
    widget<ItemList>("rows").SetUpScroll(items(1));
    auto& text = widget<MarqueeTextController>("words");
    float box = text.object().size().x;
    text.Initialized("街");
    EXPECT_TRUE(text.IsFit());
    text.Initialized("街じゅうの花をあつめた、お祭りの夜");
    EXPECT_FALSE(text.IsFit());
    text.Play();
    auto copies = text.object().findAll<MarqueeTextCell>();
    // Twenty seconds in steps of a thirtieth, checked after each step.
    for (int i = 0; i < 600; ++i) {
        pilot.play(1 / 30.0);
        // The second copy follows the first, and both reach over the whole box.
        float a = copies[0]->AnchroPos().x, b = copies[1]->AnchroPos().x;
        // The copies may change places, so they are sorted by position first. With a text 500 wide
        // and a gap of 40 they must stay 540 apart, the left one starting at 40 or less and the
        // right one ending at or beyond the box's edge.
        float width = copies[0]->size().x, left = std::min(a, b), right = std::max(a, b);
        ASSERT_LE(left, text.mRectInterval.x) << i;
        ASSERT_NEAR(right - left, width + text.mRectInterval.x, 2.1) << i;
        ASSERT_GE(right + width, box) << i;
    }
    text.Lock();
    EXPECT_EQ(copies[0]->AnchroPos(), text.mStartPos);
    EXPECT_FALSE(copies[1]->object().isActive());
}

TEST_F(ListWidgets, PicturesOfTwoFiles) {
    namespace Two = ImageExtensions;
    show("gallery/Glow.xml");
    auto images = app.engine.root().findAll<Image>();
    Two::Pictures both{app.layouts.sprite("round_settings"), app.layouts.sprite("icon_heart")};
    // Hands out a new image at each call, from index 1 on. The ten calls below use 1 to 10, which
    // leaves 12 untouched for the failing case.
    auto next = [&, i = size_t{1}]() mutable -> Image& {
        images[i]->object().setSize({120, 120});
        return *images[i++];
    };
    Two::SetTextures(next(), both);
    Two::SetGrayScaleTextures(next(), both);
    Two::SetAdventureTextures(next(), both);
    Two::SetDuelTextures(next(), both, 1);
    Two::SetDuelTextures(next(), both, 2);
    Two::SetEnemyTextures(next(), both);
    Two::SetLeaderTextures(next(), both, 1);
    Two::SetSprites(next(), &both);
    Two::SetSpritesWithBlur(next(), both);
    Two::SetSpritesWithAdditive(next(), both);
    keep("TwoFiles");

    both.push_back(both[0]);
    SpritePtr before = images[12]->sprite;
    // Caught by hand so that the message can be checked too. The refusal must come before anything
    // is changed, as the image keeps its sprite.
    try {
        Two::SetTextures(*images[12], both);
        FAIL() << "three are one too many";
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "textures size is :3");
    }
    EXPECT_EQ(images[12]->sprite, before);
    // No pictures at all is allowed here, and switches the image off.
    Two::SetSprites(*images[12], nullptr);
    EXPECT_FALSE(images[12]->isEnabled());
}
