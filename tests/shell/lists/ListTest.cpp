/*
 * Builds lists of numbers from small layouts and checks which numbers show, where, and how the
 * list moves. A list keeps a few cells and fills them with the records around the scroll position,
 * which its controller counts in rows; with several columns a row holds several records. The tests
 * set that position, drag, turn the wheel or let frames pass, and then read the active cells. Much
 * depends on frames: throws, snapping and changes to the public fields take effect while the
 * engine's time passes.
 */
#include <gmock/gmock.h>

#include <map>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/layout/LayoutError.h"
#include "engine/ui/Stage.h"
#include "shell/lists/ListScrollBars.h"
#include "shell/lists/ListWidgets.h"
#include "shell/lists/RefillInPlace.h"

using namespace game;
using testing::ElementsAre;
using Controller = QmrListViewScrollController;

namespace {

// Says what it shows, and adds a mark each time it is told nothing new.
struct NumberCell : QmrListViewCell<int> {
    int shown = -1;
    // It counts each filling in all the cells together, also one with the same number as before.
    // Being static it outlives a test, so the fixture sets it back to 0.
    static inline int fills = 0;
    void UpdateContent(const int& itemData) override {
        shown = itemData;
        ++fills;
    }
};
using NumberList = QmrListView<int>;

struct Lists : testing::Test {
    Engine engine;
    std::string layout;
    // list.xml is whatever layout holds at the time of reading, so a test can build several lists
    // in turn. Any other path gets the real layout of the list widgets.
    LayoutLoader layouts{{.read = [this](const std::string& path) -> std::optional<std::string> {
                              if (path == "list.xml") return layout;
                              return engine::files::read(SOURCE_DIR
                                                         "/src/shell/lists/ListWidgets.xml");
                          },
                          .texts = {},
                          .picture = {}}};
    Lists() {
        registerListWidgets(layouts);
        registerList<NumberList, NumberCell>(layouts, "NumberList");
        NumberCell::fills = 0;
    }

    NumberList& make(const std::string& attributes) {
        // The cell is 100 by 100, and the list looks for it by the name in its cell attribute.
        layout = "<Box><NumberList cell=\"Cell\" " + attributes +
                 "/><Template id=\"Cell\"><Box size=\"100 100\"/></Template></Box>";
        return *layouts.load("list.xml")->instantiate(engine.root()).find<NumberList>();
    }
    static std::vector<int> numbers(int count, int from = 0) {
        std::vector<int> all;
        for (int i = 0; i < count; ++i) all.push_back(from + i);
        return all;
    }
    // What shows now, by its place along the list: rows from the top, each from the left.
    static std::map<std::pair<float, float>, int> shown(const NumberList& list) {
        // The key is the distance from the top, then from the left, so going through the map gives
        // the reading order. Two cells at the same place would count as one.
        std::map<std::pair<float, float>, int> all;
        for (auto* cell : list.Cells()) {
            if (!cell->object().isActive()) continue;
            Vec3 at = cell->object().localPosition();
            all[{-at.y, at.x}] = static_cast<NumberCell*>(cell)->shown;
        }
        return all;
    }
    static std::vector<int> inOrder(const NumberList& list) {
        std::vector<int> all;
        for (const auto& [place, number] : shown(list)) all.push_back(number);
        return all;
    }
    void play(double seconds) {
        for (double passed = 0; passed < seconds - 1e-6; passed += 1 / 30.0) engine.frame(1 / 30.0);
    }
    // In views of the list, up or to the left.
    void drag(Controller& controller, float views, int steps = 10, bool letsGo = true) {
        // Half a view of 400 in ten steps moves the touch by 20 in each frame. Fewer steps make a
        // quicker finger, and that decides whether the list is thrown. Without letsGo the finger
        // stays down, and the test has to end the drag itself.
        Vec2 size = controller.object().size();
        bool isFlat = controller.directionOfRecognize == Controller::Horizontal;
        Touch touch;
        controller.onDragStart(touch);
        for (int i = 1; i <= steps; ++i) {
            float way = views * static_cast<float>(i) / static_cast<float>(steps);
            touch.local = isFlat ? Vec2{-way * size.x, 0} : Vec2{0, way * size.y};
            controller.onDrag(touch);
            play(1 / 30.0);
        }
        if (letsGo) controller.onDragEnd(touch);
    }
};

}  // namespace

TEST_F(Lists, PlacesTheCellsThatShow) {
    NumberList& list = make(R"(size="300 480" interval="0 120")");
    list.SetUpScroll(numbers(50));
    // Row n has its centre at 60 + 120 * (n - position). Four rows fill the height of 480, and a
    // fifth that just touches the lower edge is shown as well. With a single column the cells
    // stand in the middle of the width, at 150.
    EXPECT_THAT(shown(list), ElementsAre(testing::Pair(std::pair(60.f, 150.f), 0),
                                         testing::Pair(std::pair(180.f, 150.f), 1),
                                         testing::Pair(std::pair(300.f, 150.f), 2),
                                         testing::Pair(std::pair(420.f, 150.f), 3),
                                         testing::Pair(std::pair(540.f, 150.f), 4)));
    list.Controller().ResetCurrentScrollPosition(0.5f);
    // Half a row is 60, so the centre of the first row moves from 60 to the upper edge, and a
    // sixth row comes in below.
    EXPECT_EQ(shown(list).begin()->first.first, 0);
    EXPECT_THAT(inOrder(list), ElementsAre(0, 1, 2, 3, 4, 5));

    NumberList& grid = make(R"(size="480 300" interval="120 100" offset="10 20" columns="3"
                               direction="horizontal")");
    // The offset is the centre of the first cell. Number 3 starts the second step to the right, at
    // 10 + 120 = 130 in the top lane, while 1 and 2 go down by 100 each.
    grid.SetUpScroll(numbers(4));
    // It goes to the right, and its three lanes downwards.
    EXPECT_THAT(shown(grid), ElementsAre(testing::Pair(std::pair(20.f, 10.f), 0),
                                         testing::Pair(std::pair(20.f, 130.f), 3),
                                         testing::Pair(std::pair(120.f, 10.f), 1),
                                         testing::Pair(std::pair(220.f, 10.f), 2)));
}

TEST_F(Lists, HaveOnlyTheCellsThatShow) {
    NumberList& list = make(R"(size="300 480" interval="150 120" columns="2")");
    list.SetUpScroll(numbers(10000));
    size_t cells = list.Cells().size();
    // Four rows fit into the height. Two more cover those that are partly seen or touch an edge,
    // which makes 6 rows of 2 cells, however many records there are.
    EXPECT_EQ(cells, 12u);
    for (float position : {0.f, 17.3f, 4000.5f, 4996.f, 2.f}) {
        list.Controller().ResetCurrentScrollPosition(position);
        auto all = inOrder(list);
        // The row above is still shown when it just touches the edge. So 17.3 begins with row 17,
        // number 34, and the whole position 4996 begins with row 4995, number 9990.
        int first = 2 * (static_cast<int>(std::ceil(position)) - 1);
        if (position < 1) first = 0;
        for (size_t i = 0; i < all.size(); ++i) EXPECT_EQ(all[i], first + static_cast<int>(i));
    }
    EXPECT_EQ(list.Cells().size(), cells);
}

TEST_F(Lists, NeverShowWhatWasThereBefore) {
    NumberList& list = make(R"(size="300 360" interval="0 120")");
    list.SetUpScroll(numbers(5));
    int fills = NumberCell::fills;
    // Through these small steps the same four rows stay in view, so no cell has a reason to be
    // filled.
    for (float position : {0.1f, 0.2f, 0.3f})
        list.Controller().ResetCurrentScrollPosition(position);
    EXPECT_EQ(NumberCell::fills, fills) << "a cell that shows the same record isn't drawn anew";
    list.Controller().ResetCurrentScrollPosition(0);

    list.SetUpScroll(numbers(5, 100));
    EXPECT_THAT(inOrder(list), ElementsAre(100, 101, 102, 103));
    list.cellData[1] = 7;
    // A change made directly in cellData is brought into the cells by this call. It has to fill
    // them although they still show the same rows.
    list.UpdateContents();
    EXPECT_THAT(inOrder(list), ElementsAre(100, 7, 102, 103));
    list.SetUpScroll({});
    EXPECT_THAT(inOrder(list), testing::IsEmpty());
    // The cells hidden by the empty list must come back with the new record and not with an old
    // one.
    list.SetUpScroll(numbers(1, 200));
    EXPECT_THAT(inOrder(list), ElementsAre(200));
}

TEST_F(Lists, GoRoundWithoutEnd) {
    NumberList& list = make(R"(size="300 300" interval="100 100" columns="3" loop="true")");
    list.SetUpScroll(numbers(7));
    list.Controller().ResetCurrentScrollPosition(1);
    // Seven numbers in three columns are three rows, the last with 6 alone. Each round starts on a
    // new row, so the five rows in view hold 3 + 3 + 1 + 3 + 3 = 13 cells.
    EXPECT_THAT(inOrder(list), ElementsAre(0, 1, 2, 3, 4, 5, 6, 0, 1, 2, 3, 4, 5));
    list.loopColumnFill = false;
    list.UpdateContents();
    // Now the numbers run on without a gap after 6, and all five rows are full: 15 cells.
    EXPECT_THAT(inOrder(list), ElementsAre(0, 1, 2, 3, 4, 5, 6, 0, 1, 2, 3, 4, 5, 6, 0));
    list.loopColumnFill = true;
    list.Controller().ResetCurrentScrollPosition(-3);  // a whole round back
    // The row above position -3 is -4, which is the last row of a round and therefore holds 6
    // alone.
    EXPECT_THAT(inOrder(list), ElementsAre(6, 0, 1, 2, 3, 4, 5, 6, 0, 1, 2));
}

TEST_F(Lists, FollowTheirSizeAndColumns) {
    NumberList& list = make(R"(size="300 200" interval="100 100" columns="3")");
    list.SetUpScroll(numbers(30));
    // dataCount is the number of positions that the top may take: 10 rows, less the one that shows
    // below the last position, give 9.
    EXPECT_EQ(list.Controller().dataCount(), 9);  // two rows show at the end
    list.CellColumnNum = 2;
    // Nothing is called for the new size or columns; the next frames find them. There are 15 rows
    // then, of which 4 fill the view: 15 - 3 = 12. The two columns are centred in the width, so
    // the first stands at 100.
    list.object().setHeight(400);
    play(0.05);
    EXPECT_EQ(list.Controller().dataCount(), 12);
    EXPECT_EQ(inOrder(list).size(), 10u);
    EXPECT_EQ(shown(list).begin()->first, std::pair(50.f, 100.f));
    // Without the margin each row may go up to the top, so all 15 count.
    list.endMargin = 0;
    list.SetLoop(false);
    EXPECT_EQ(list.Controller().dataCount(), 15);
}

TEST_F(Lists, RefuseWhatCantBeLaidOut) {
    // A missing, zero or negative interval would put rows on top of each other or in the wrong
    // order. A tiny one or a huge number of columns would ask for an enormous number of cells: 200
    // / 0.0001 is two million rows.
    for (const char* attributes : {"", R"(interval="0 -10")", R"(interval="0 10" columns="0")",
                                   R"(interval="100 0" columns="2")", R"(interval="0 0.0001")",
                                   R"(interval="9 100" columns="999999")"}) {
        std::vector<std::string> complaints;
        LogListener listener([&](auto, const std::string& line) { complaints.push_back(line); });
        NumberList& list = make(std::string(R"(size="300 200" )") + attributes);
        list.SetUpScroll(numbers(3));
        play(0.1);
        drag(list.Controller(), 0.5f);
        play(1);
        // Set-up, frames and a drag all meet the same fault, and still it is told once.
        EXPECT_EQ(complaints.size(), 1u) << attributes;
        EXPECT_THAT(inOrder(list), testing::IsEmpty());
        // Once the fields make sense, frames alone bring the list back, with the records it was
        // given before.
        list.CellInterval = {100, 100};
        list.CellColumnNum = 1;
        play(0.1);
        EXPECT_EQ(inOrder(list).size(), 3u);
    }
}

TEST_F(Lists, TellTheRowAtAPosition) {
    NumberList& list = make(R"(size="300 100" interval="0 100")");
    // The position is rounded to the nearest row, halves to the even one: 2.5 gives 2 and 3.5
    // gives 4. Without a loop the ends hold it. With one it wraps after the rounding, so 9.6
    // becomes 10 and then 0, and -1 becomes 9. An empty list answers 0 and must not divide by its
    // count.
    struct {
        int count;
        bool isLoop;
        float position;
        int expected;
    } cases[] = {
        {10, false, 2.5f, 2}, {10, false, 3.5f, 4}, {10, false, -4, 0}, {10, false, 12, 9},
        {10, true, 9.6f, 0},  {10, true, 9.4f, 9},  {10, true, -1, 9},  {10, true, -0.4f, 0},
        {10, true, 23, 3},    {1, true, 5, 0},      {0, false, 3, 0},   {0, true, 3, 0},
    };
    for (const auto& c : cases) {
        list.SetUpScroll(numbers(c.count));
        list.SetLoop(c.isLoop);
        EXPECT_EQ(list.Controller().GetPositionIndex(c.position), c.expected)
            << c.position << " of " << c.count;
    }
}

TEST_F(Lists, ScrollToARow) {
    NumberList& list = make(R"(size="300 100" interval="0 100")");
    Controller& controller = list.Controller();
    std::vector<int> selected, changed;
    controller.OnItemSelected([&](int index) { selected.push_back(index); });
    controller.OnItemChanged([&](int index) { changed.push_back(index); });

    // Before there is anything to show.
    controller.ResetCurrentScrollPosition(0);
    controller.ScrollTo(0, 0);
    play(0.1);
    list.SetUpScroll(numbers(10));
    // What was reported before there were records, or by the set-up, doesn't matter here.
    selected.clear();
    controller.ScrollTo(7, 0);
    // Even a scroll that takes no time is carried out in the next frame, not in the call.
    EXPECT_TRUE(controller.IsMoving());
    play(1 / 30.0);
    EXPECT_EQ(controller.currentScrollPosition(), 7);
    EXPECT_THAT(selected, ElementsAre(7));

    controller.ScrollTo(3, 0.4f);
    controller.ScrollTo(9, 0.4f);  // one is under way
    play(0.2);
    // Halfway in time from 7 to 3. The second call would have led up to 9, but it came during a
    // scroll and is ignored.
    EXPECT_NEAR(controller.currentScrollPosition(), 5, 0.01);
    play(0.25);
    EXPECT_THAT(selected, ElementsAre(7, 3));
    // A jump reports the row where it lands, a slow scroll also each row on its way. Selection is
    // reported at the goal.
    EXPECT_THAT(changed, ElementsAre(7, 6, 5, 4, 3));

    // A list that is put somewhere stays there, whatever it was doing.
    controller.ScrollTo(9, 0.4f);
    play(0.1);
    controller.ResetCurrentScrollPosition(0);
    play(1);
    EXPECT_EQ(controller.currentScrollPosition(), 0);

    list.SetLoop(true);
    controller.ResetCurrentScrollPosition(9);
    // From row 9 it is one step forward to row 0 of the next round and nine steps back. The
    // position becomes 10, while the listeners still get the index 0.
    controller.ScrollTo(0, 0.1f);
    play(0.2);
    EXPECT_EQ(controller.currentScrollPosition(), 10) << "the shorter way";
    EXPECT_EQ(selected.back(), 0);
    controller.ResetCurrentScrollPosition(60'010);  // after days
    // Position 60'010 shows row 0 like position 10 does. The scroll folds it back there before it
    // goes on to 11, and the cells must not notice: one filling is for the row that comes into
    // view.
    int fills = NumberCell::fills;
    controller.ScrollTo(1, 0.2f);
    play(0.3);
    EXPECT_EQ(controller.currentScrollPosition(), 11) << "it never grows without end";
    EXPECT_EQ(NumberCell::fills, fills + 1) << "what showed has stayed";
}

TEST_F(Lists, FollowTheFinger) {
    NumberList& list = make(R"(size="300 400" interval="0 100")");
    Controller& controller = list.Controller();
    list.SetUpScroll(numbers(30));
    // Half of 400 is 200, two rows of 100. The finger stays down, so no throw follows yet.
    drag(controller, 0.5f, 10, false);
    EXPECT_FLOAT_EQ(controller.currentScrollPosition(), 2);
    play(1);
    controller.onDragEnd({});
    play(1);
    EXPECT_FLOAT_EQ(controller.currentScrollPosition(), 2) << "the finger had come to rest";

    // A quick finger throws it; it comes to rest on a row, also if it is filled anew meanwhile.
    drag(controller, 0.5f, 3);
    // showFromTop alone goes back to the top, as the end of this test shows. Within refillInPlace
    // the position and the movement have to survive it.
    refillInPlace(list, [&] { list.showFromTop(numbers(31)); });
    play(4);
    float rest = controller.currentScrollPosition();
    EXPECT_GT(rest, 5);
    EXPECT_EQ(rest, std::floor(rest));

    // On a slow machine a drag may come and go between two frames.
    auto flick = [&](float rows, int framesOfRest = 0) {
        Touch touch;
        controller.onDragStart(touch);
        touch.local = {0, rows * 100};
        controller.onDrag(touch);
        // Frames between the last move and the release are time in which the finger lies still,
        // and without them the movement has to be judged by the touches alone.
        for (int i = 0; i < framesOfRest; ++i) engine.frame(0.1);
        controller.onDragEnd(touch);
    };
    controller.ResetCurrentScrollPosition(3);
    flick(1.3f);
    EXPECT_FLOAT_EQ(controller.currentScrollPosition(), 4.3f);
    play(4);
    rest = controller.currentScrollPosition();
    EXPECT_GT(rest, 5);
    EXPECT_EQ(rest, std::floor(rest));
    flick(1.3f);
    play(0.1);
    // The new drag has to replace the old speed and not add to it, or the list would go on in the
    // former direction.
    flick(-2);  // while it still rolls the other way
    play(4);
    EXPECT_LT(controller.currentScrollPosition(), rest);
    controller.ResetCurrentScrollPosition(3);
    flick(1.3f, 2);
    play(1);
    // From 4.3 it goes to the nearest row, without being thrown past it.
    EXPECT_EQ(controller.currentScrollPosition(), 4) << "the finger had come to rest";

    // The exception reaches the caller, and it must also end the state of refilling. Otherwise the
    // next showFromTop would stay where the list is instead of going to the top.
    EXPECT_ANY_THROW(refillInPlace(list, [] { throw std::runtime_error("a broken record"); }));
    list.showFromTop(numbers(30));
    EXPECT_EQ(controller.currentScrollPosition(), 0);
}

TEST_F(Lists, ComeBackFromBeyondTheirEnds) {
    NumberList& list = make(R"(size="300 400" interval="0 400" sensitivity="1")");
    Controller& controller = list.Controller();
    list.SetUpScroll(numbers(3));
    int snaps = 0;
    controller.OnManualSnapScroll([&] { ++snaps; });
    drag(controller, -0.5f);
    // The finger pulls half a view beyond the start, and the list follows less and less. The
    // number fits 1 - 1 / (1 + 0.55 * 0.5) = 0.2157.
    EXPECT_NEAR(controller.currentScrollPosition(), -0.2157, 0.001);
    play(0.4);
    EXPECT_EQ(controller.currentScrollPosition(), 0);
    EXPECT_EQ(snaps, 1);

    controller.movementType = Controller::Clamped;
    drag(controller, -0.5f);
    EXPECT_EQ(controller.currentScrollPosition(), 0);
    drag(controller, 9);
    // Each of the three rows fills the view, so the last position is 2, however far the finger
    // goes.
    EXPECT_EQ(controller.currentScrollPosition(), 2);
    // Fewer rows than before.
    list.SetUpScroll(numbers(1));
    play(1);
    // The list stood at 2, beyond its new end, and finds back without a touch.
    EXPECT_EQ(controller.currentScrollPosition(), 0);
}

TEST_F(Lists, TurnThePagesOfTheirOwnPager) {
    NumberList& list = make(R"(size="300 400" interval="300 0" direction="horizontal"
                               autoScrollValue="0.2")");
    Controller& controller = list.Controller();
    list.SetUpScroll(numbers(5));
    controller.ResetCurrentScrollPosition(2);
    std::vector<int> turns;
    receive<ReachedAutoScrollValueEvent>(list.life(), [&](const ReachedAutoScrollValueEvent& e) {
        // Each list raises the same event to all that listen, so a receiver has to ask whose it
        // is. The drag of the other list, just below, must leave turns empty.
        if (e.controller == &controller) turns.push_back(e.direction);
    });
    NumberList& other = make(R"(size="300 400" interval="0 400" autoScrollValue="0.2")");
    other.SetUpScroll(numbers(5));
    drag(other.Controller(), 0.5f);
    EXPECT_THAT(turns, testing::IsEmpty());
    // The drag passes 0.2 of a page on its way to 0.5 and raises the event there, once. The page
    // itself is turned by whoever receives the event.
    drag(controller, 0.5f);  // the rest of the drag does nothing
    drag(controller, -0.5f);
    EXPECT_THAT(turns, ElementsAre(1, -1));

    controller.ResetCurrentScrollPosition(3);
    // A step comes after every three seconds of rest and takes 0.3 seconds. Seven seconds are time
    // enough for two, but after row 4 there is nowhere to go until the loop is switched on.
    controller.SetAutoScroll(3, 0.3f);
    play(7);
    EXPECT_EQ(controller.currentScrollPosition(), 4) << "there is no fifth";
    list.SetLoop(true);
    play(3.5);
    EXPECT_EQ(controller.getSelectindex(0), 0);
    // An interval of 0 switches it off, so the row stays.
    controller.SetAutoScroll(0, 0.3f);
    play(7);
    EXPECT_EQ(controller.getSelectindex(0), 0);
}

TEST_F(Lists, FollowTheWheelByWholeRowsAndPages) {
    NumberList& list = make(R"(size="300 400" interval="0 100")");
    Controller& controller = list.Controller();
    list.SetUpScroll(numbers(10));
    // Each case goes on from where the last one ended. Three notches make 3 rows, and three halves
    // bring one whole row more. The large ones are held at the ends: ten rows with four in view
    // stop at 6, and the other way at 0.
    for (auto [notches, row] : {std::pair(1.f, 3.f), {0.5f, 4.f}, {5.f, 6.f}, {-9.f, 0.f}}) {
        for (int i = 0; i < 3; ++i) {
            controller.onWheel({0, notches});
            play(0.1);
        }
        play(1);
        EXPECT_EQ(controller.currentScrollPosition(), row) << notches;
    }

    NumberList& pager = make(R"(size="300 400" interval="300 0" direction="horizontal"
                                autoScrollValue="0.2")");
    Controller& pages = pager.Controller();
    pager.SetUpScroll(numbers(5));
    receive<ReachedAutoScrollValueEvent>(pager.life(), [&](const ReachedAutoScrollValueEvent& e) {
        pages.ScrollTo(pages.getSelectindex(static_cast<float>(e.direction)), 0.3f);
    });
    // In a pager the wheel raises the event of a drag, and the receiver above turns the page.
    // Nearly three notches within one frame must still turn a single page.
    for (int i = 0; i < 4; ++i) pages.onWheel({-0.7f, 0});
    play(1);
    EXPECT_EQ(pages.currentScrollPosition(), 1);
}

TEST_F(Lists, ShowWhereTheyStandOnABar) {
    NumberList& list = make(R"(size="300 400" interval="0 100")");
    list.SetUpScroll(numbers(10));
    Object& track = engine.root().add("track");
    track.setSize({16, 200});
    Object& thumb = track.add("thumb");
    auto& bar = track.add<ScrollBarBase_ForQMRListView>();
    bar.setReadyController(list.Controller());
    bar.imageCurrentBar = &thumb;
    DrawState state;
    // Four of ten rows show, so the thumb takes 200 * 4 / 10 = 80, and each row moves it by 20.
    // One row beyond either end it keeps to the edge of the track and is 20 shorter.
    struct {
        float position, top, length;
    } cases[] = {{0, 0, 80}, {3, 60, 80}, {6, 120, 80}, {-1, 0, 60}, {7, 140, 60}};
    for (const auto& c : cases) {
        list.Controller().ResetCurrentScrollPosition(c.position);
        bar.onArrange(state);
        EXPECT_NEAR(thumb.size().y, c.length, 0.01) << c.position;
        // The anchor counts from the bottom of the track as a share of its height, so the distance
        // from the top is what is left of 200.
        EXPECT_NEAR(200 - thumb.layout.anchorMax.y * 200, c.top, 0.01) << c.position;
    }
    list.SetUpScroll(numbers(1000));
    list.Controller().ResetCurrentScrollPosition(0);
    bar.onArrange(state);
    // The share of the rows would be 200 * 4 / 1000, less than one unit, so a least length of 40
    // takes its place.
    EXPECT_NEAR(thumb.size().y, 40, 0.01) << "long enough to be seen";
    EXPECT_EQ(state.alpha, 1);
    list.SetUpScroll(numbers(4));
    bar.onArrange(state);
    EXPECT_EQ(state.alpha, 0) << "all rows show";
}

TEST_F(Lists, ReachTheirLastRowWhereverTheFirstStands) {
    // The offset moves all the rows, and the last position has to make up for it. Adding half a
    // row to the centre gives the lower edge of row 9, which must end within the last 120 of the
    // view: neither cut off nor with room for another row below.
    for (int offset : {60, 100, 180, 420}) {
        NumberList& list = make(text(R"(size="300 480" interval="0 120" offset="0 )", offset, '"'));
        list.SetUpScroll(numbers(10));
        list.Controller().ResetCurrentScrollPosition(list.Controller().dataCount() - 1);
        auto [place, number] = *shown(list).rbegin();
        EXPECT_EQ(number, 9) << offset;
        EXPECT_THAT(place.first + 60, testing::AllOf(testing::Gt(360), testing::Le(480))) << offset;
    }
}

TEST_F(Lists, NeedACell) {
    // Without a cell attribute there is nothing to make cells from, and this has to come out when
    // the list is made, not when it is filled.
    layout = R"(<NumberList size="300 480" interval="0 120"/>)";
    EXPECT_THROW(layouts.load("list.xml")->instantiate(engine.root()), LayoutError);
}

TEST_F(Lists, ShareTheirContextWithEveryCell) {
    struct Cell : QmrListViewCell<int, std::string> {
        std::string context;
        void SetContext(const std::string& shared) override { context = shared; }
        void UpdateContent(const int&) override {}
    };
    using List = QmrListView<int, std::string>;
    registerList<List, Cell>(layouts, "List");
    layout =
        R"(<List size="9 480" interval="0 120" cell="C"><Template id="C"><Box/></Template></List>)";
    List& list = *layouts.load("list.xml")->instantiate(engine.root()).get<List>();
    // In the first round the context is set while the list has no cells, so it must be kept for
    // those made later. In the second the cells exist and have to get the new one. The last cell
    // is looked at, since it would be the easiest to miss.
    for (const char* context : {"before there are cells", "afterwards"}) {
        list.SetContext(context);
        list.SetUpScroll(numbers(3));
        EXPECT_EQ(static_cast<Cell*>(list.Cells().back())->context, context);
    }
}
