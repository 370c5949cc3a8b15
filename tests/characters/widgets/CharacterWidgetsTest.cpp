/*
 * Tries the character widgets in a running world with real layouts. Each fixture test wraps a
 * scrap of layout in a dialog named Shelf, waits for it and takes the widget out, then calls it
 * directly or works it through the pilot's gestures and taps. The sort choice lives in static
 * fields that the fixture puts back. The closing test needs no world and sorts plain records.
 */
#include "characters/sort/CharacterSort.h"
#include "characters/sort/SortBar.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "characters/widgets/VessamorFullBodyImageController.h"
#include "startup/HomeWorld.h"

using namespace game;

namespace {

struct CharacterWidgets : HomeWorld {
    ~CharacterWidgets() override {
        // These outlive the world, so a choice left here would change where the next test starts.
        TemporarilySaved::VessamorSortType = TYPE_ORDER_GETTIME;
        TemporarilySaved::SortOrder = SORT_ORDER_DESCENDING;
    }
    template <class Widget>
    Widget& show(const std::string& layout) {
        addScreen<ScreenBase>("Shelf", "<Screen>" + layout + "</Screen>");
        screens.AddDialog("Shelf");
        waitFor("Shelf");
        // The layout must hold a Widget, since the result of find is dereferenced unchecked.
        return *screens.GetScreenBase("Shelf")->object().find<Widget>();
    }
};

TEST_F(CharacterWidgets, APictureStaysUntilAnotherIsNamed) {
    auto& image =
        show<VessamorImageBase>("<Box id='frame'><VessamorImageBase frame='frame'/></Box>");
    int times = 0;
    image.UpdateContent(10001, VessamorImageBase::ICON, [&] { ++times; });
    EXPECT_FALSE(shows("Shelf/frame"));
    waitFor("her", [&] { return times == 1; });
    EXPECT_TRUE(shows("Shelf/frame"));

    // None of these three displaces the picture of 10001. Naming 10_0001_0401 therefore finds it
    // in place and calls back before returning, taking times from 1 to 2 without a frame played.
    image.UpdateContent(99999, VessamorImageBase::ICON);
    image.UpdateContent(10002, VessamorImageBase::CUTIN);
    image.UpdateContent("10_0002_0501");
    image.UpdateContent("10_0001_0401", [&] { ++times; });
    EXPECT_EQ(times, 2);

    image.ClearContent();
    // After ClearContent even the same name has to load again.
    image.UpdateContent("10_0001_0401");
    EXPECT_TRUE(image.isLoading());
}

TEST_F(CharacterWidgets, FingersAndTheWheelZoomWithinBounds) {
    auto& view = show<VessamorFullBodyImageController>("<Box use='FullBodyView' id='view'/>");
    pilot.pinch("view", 300, 360);
    EXPECT_NEAR(view.imageScale(), 1.3, 0.01);
    // The fingers spread by 600 here instead of 60, and the scale stops at exactly 1.5. Two turns
    // of the wheel then take off 0.1 each.
    pilot.pinch("view", 300, 900);
    EXPECT_EQ(view.imageScale(), 1.5);
    pilot.turnWheel("view", 2);
    EXPECT_NEAR(view.imageScale(), 1.3, 0.01);
    pilot.pinch("view", 900, 100);
    EXPECT_EQ(view.imageScale(), 0.5);
}

TEST_F(CharacterWidgets, AGaugeFillsByFifthsOfItsPieces) {
    auto& piece = show<VessamorStatusPiece>("<Box use='StatusPieces'/>");
    struct Case {
        int64_t value;
        const char* text;
        double filled;
    };
    // A maximum of 40,000 fills 8 pieces, so a piece stands for 5,000 and a fifth for 1,000.
    // 12,345 holds 12 whole fifths, or 2.4 pieces; 999 holds none; 50,000 stops at 8.
    for (auto [value, text, filled] : {Case{12345, "12,345", 2.4}, Case{999, "999", 0},
                                       Case{50000, "50,000", 8}, Case{-1, "-", 0}}) {
        piece.SetStatusValue(value, 40000);
        double sum = 0;
        for (const Slider* slider : piece.object().findAll<Slider>()) sum += slider->value();
        EXPECT_NEAR(sum, filled, 0.001) << value;
        EXPECT_EQ(piece.object().findByName("mTextStatusValue")->get<Label>()->text(), text);
    }
}

TEST_F(CharacterWidgets, RowsAndStarsFollowTheirOrderAndLimit) {
    auto& rows = show<StatusRows>(R"(<StatusRows row="Line" first="farm"/><StarRow id="stars"/>
        <Template id="Line"><Box size="300 40"><Label id="name"/><VessamorStatusCell id="cell0">
        <Label id="mTextValue"/><Label id="mTextAddValue"/></VessamorStatusCell></Box></Template>)");
    EXPECT_EQ((*rows.rows()[3].name)->text(), "GDP");
    VessamorStatusCell& cell = *rows.rows()[0].cell[0];
    cell.SetValueEmpty();
    // The added value is shown as the difference, 7 - 5 = +2.
    cell.SetValue(5, 7, true);
    EXPECT_EQ(cell.object().findAll<Label>(true).back()->text(), "(+2)");

    auto& stars = *pilot.find("Shelf")->find<StarRow>();
    auto drawn = [&](int lit, int limit) {
        stars.show(lit, limit);
        std::string row;
        for (const Image* star : stars.object().findAll<Image>(true))
            row += star->sprite == stars.mImageStarEnable ? '*' : '.';
        return row;
    };
    // More lit stars than the limit lengthen the row, and a negative count lights none.
    EXPECT_EQ(drawn(5, 4), "*****");
    EXPECT_EQ(drawn(2, 4), "**..");
    EXPECT_EQ(drawn(-1, 3), "...");
}

TEST_F(CharacterWidgets, OnlyADecidedSortKeyStays) {
    int changes = 0;
    show<SortBar>("<Box use='SortBar'/>").Initialize(bag, [&] { ++changes; });
    auto choose = [&](const char* key, const char* answer) {
        for (const char* button : {"mButtonSortCategory", key, answer}) pilot.tap(button);
        waitFor("Shelf");
    };
    choose("mButtonOrders3", "mButtonCancel");
    EXPECT_EQ(TemporarilySaved::VessamorSortType, TYPE_ORDER_GETTIME);
    EXPECT_EQ(changes, 0);
    choose("mButtonOrders0", "mButtonDecide");
    EXPECT_EQ(pilot.find("mTextSortCategoryTitle")->get<Label>()->text(), "レベル順");
    pilot.tap("mButtonDescendingOrder");
    EXPECT_EQ(TemporarilySaved::SortOrder, SORT_ORDER_ASCENDING);
    EXPECT_TRUE(shows("mButtonAscendingOrder"));
    // One for the decided key and one for the turned direction; the cancelled choice told nobody.
    EXPECT_EQ(changes, 2);
}

TEST(CharacterSort, TiesRiseInBothOrders) {
    auto sorted = [](int type, SORT_ORDER order, SortTie tie) {
        std::vector<data_RoomVessamorData> list(3);
        std::tie(list[0].agentId, list[0].dataId, list[0].level) = std::tuple("8", 1, 50);
        std::tie(list[1].agentId, list[1].dataId, list[1].level) = std::tuple("15", 3, 50);
        std::tie(list[2].agentId, list[2].dataId, list[2].level) = std::tuple("3", 2, 12);
        sortCharacters(list, static_cast<VESSAMOR_SORT_TYPE>(type), order, tie, std::identity{});
        return list[0].agentId + " " + list[1].agentId + " " + list[2].agentId;
    };
    // Both 50s tie under key 0. As text "15" comes before "8", while dataId 1 comes before 3, and
    // the tied pair rises even when levels fall. Under key 11 all three tie, leaving dataId 1, 2,
    // 3.
    EXPECT_EQ(sorted(0, SORT_ORDER_DESCENDING, SortTie::AgentIdText), "15 8 3");
    EXPECT_EQ(sorted(0, SORT_ORDER_ASCENDING, SortTie::AgentIdText), "3 15 8");
    EXPECT_EQ(sorted(0, SORT_ORDER_DESCENDING, SortTie::DataId), "8 15 3");
    EXPECT_EQ(sorted(11, SORT_ORDER_DESCENDING, SortTie::DataId), "8 3 15");
}

}  // namespace
