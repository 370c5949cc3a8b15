/*
 * Checks a table that makes cells for the rows in sight and reuses them while it scrolls. The rows
 * have three different heights, so places can't be found by a simple multiplication. The tests
 * scroll, grow and clear the table, and after each move compare the cells with places computed
 * independently from the heights, the padding of 10 and the spacing of 4.
 */
#include "devtools/ToolsWorld.h"
#include "devtools/widgets/TableView.h"

using namespace game;

namespace {

struct Row : UILibrary::TableViewCell<int> {
    void UpdateContent(const int& item) override { shown = item; }
    int shown = -1;
};

struct Table : UILibrary::TableView<int> {
    using TableView::tableData, TableView::UpdateContents;
    // Heights repeat as 40, 70, 100.
    float CellHeightAtIndex(int index) const override { return 40 + index % 3 * 30; }
    void OnClickAtIndex(int index, UILibrary::TableViewCellBase&) override { tapped = index; }
    // Each item equals its own index, so a cell's content tells which row it shows.
    void add(int count) {
        while (count-- > 0) tableData.push_back(static_cast<int>(tableData.size()));
        UpdateContents();
    }
    int tapped = -1;
};

struct Tables : ToolsWorld {
    Tables() {
        UILibrary::registerTable<Table, Row>(App::get().layouts, "Table", "TableRow");
        // The layout has to be registered and written before the sheet that uses it is added.
        files::write(folder / "layouts/Table.xml", R"(<Screen>
            <Table cellTemplate="R" size="600 400" padding="0 10" visibleRectPadding="0 100">
              <Box anchor="stretch-x top"/></Table>
            <Template id="R"><TableRow anchor="stretch-x top" height="60"/></Template></Screen>)");
        table = DevelopmentTools::Instance().addSheet("Table").find<Table>();
        view = table->object().get<ScrollView>();
        pilot.play(0.1);
    }
    // Every row that reaches into the view has one cell, at its place.
    void expectRowsInSight() {
        // One frame lets the table follow the new scroll position. The multimap keeps duplicates,
        // so a row shown by two cells is noticed.
        pilot.play(pilot.frameTime);
        std::multimap<int, Row*> rows;
        for (Row* row : table->object().findAll<Row>(true)) rows.emplace(row->shown, row);
        float scrolled = view->content->layout.position.y, top = 10;
        for (int i = 0; i < std::ssize(table->tableData);
             top += table->CellHeightAtIndex(i++) + 4) {
            // Rows wholly above or below the view of 400 may or may not have a cell.
            if (top + table->CellHeightAtIndex(i) < scrolled || top > scrolled + 400) continue;
            ASSERT_EQ(rows.count(i), 1u) << "row " << i << " at " << scrolled;
            ASSERT_NEAR(rows.find(i)->second->Top().y, -top, 0.1) << "row " << i;
        }
        // The count stays small even with hundreds of rows, which proves that cells are reused.
        ASSERT_LT(view->content->childCount(), 14u);
    }
    Table* table;
    ScrollView* view;
};

}  // namespace

TEST_F(Tables, ShowTheRowsInSightWhereverTheyAreScrolledAndWhileTheyGrow) {
    table->add(3);
    // This makes 238, less than the view's 400, so there is nothing to scroll.
    EXPECT_EQ(view->content->size().y, 10 + 40 + 70 + 100 + 2 * 4 + 10);
    EXPECT_FALSE(view->isEnabled());
    // The view's upper edge lies 200 above the middle of the screen, and the tap 80 below that
    // edge. Row 0 covers 10 to 50 and row 1 covers 54 to 124, so it hits row 1.
    pilot.tapAt({960, 540 + 200 - 80});
    EXPECT_EQ(table->tapped, 1);

    table->add(200);
    EXPECT_TRUE(view->isEnabled());
    // Mixes both ends, far jumps and a small step, since cells may be reused from either side.
    for (float place : {0.99f, 0.5f, 0.f, 0.01f, 0.7f, 1.f, 0.2f}) {
        view->setPosition({0, place});
        expectRowsInSight();
    }
    // It moves towards its end, but more slowly than that moves away.
    for (int frame = 0; frame < 100; ++frame) {
        view->content->layout.position.y += 20;
        table->add(1);
        expectRowsInSight();
    }

    table->tableData.clear();
    table->UpdateContents();
    EXPECT_TRUE(table->object().findAll<Row>(true).empty());
    for (int added = 0; added < 20; ++added) {
        table->add(1);
        expectRowsInSight();
    }
    // Rows added below don't move the view from the top.
    EXPECT_EQ(view->position().y, 1);
}
