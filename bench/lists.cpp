// A grid of item icons that a finger throws: 10,000 items, some 90 cells, most of a row new in
// every frame.
#include <epoxy/gl.h>

#include <chrono>
#include <cstdio>

#include "common/icons/CityIconCellBase.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Canvas.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/lists/ListWidgets.h"
#include "shell/ShellWidgets.h"
#include "shell/text/TextManager.h"

using namespace game;

namespace {

// The widgets are found by the names of these members, which are the ids in the template of
// grid.xml below.
struct ItemCell : QmrListViewCell<int> {
    CityIconCellBase* icon;
    Label* name;
    WIDGETS(icon, name)

    void UpdateContent(const int& number) override {
        // The 10,000 items share the 500 master records made in main: number 723 shows the icon of
        // 40224 but keeps its own name.
        icon->UpdateContent(std::to_string(40001 + number % 500), number,
                            CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
        name->setText("品物" + std::to_string(number));
    }
};
using ItemList = QmrListView<int>;

double now() {
    return std::chrono::duration<double, std::milli>(
               std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

}  // namespace

int main() {
    TemporaryFolder folder;
    App app{{.title = "lists", .isVisible = false, .texts = TextManager::forLayout}};
    app.resources.addFolder(folder.path());
    registerShellWidgets(app.layouts);
    registerListWidgets(app.layouts);
    registerIconWidgets(app.layouts);
    registerList<ItemList, ItemCell>(app.layouts, "ItemList");

    DataPoolManager pool;
    auto master = std::make_shared<data::SD_root>();
    std::string rows;
    for (int i = 0; i < 500; ++i) {
        // The IDs run from 40001 to 40500 and take 60 pictures in turn, so 40001 and 40061 look
        // the same. The comma stands before each record but the first.
        rows += text(i ? "," : "", R"({"ID":)", 40001 + i, R"(,"icon_asset_id":")", i % 60, "\"}");
    }
    parseJson("{\"item\":[" + rows + "]}", *master);
    pool.SetSDPool(master);
    std::string picture = *app.resources.read("skin/round_settings.png");
    // The same picture under 60 names, so that the icons come from separate files though their
    // content is equal.
    for (int i = 0; i < 60; ++i)
        files::write(folder / text("Images/Icon/128/", i, ".png"), picture);
    for (const char* frame : {"28_0002_0010", "28_0003_0010"}) {
        files::write(folder / text("Images/Icon/bg/", frame, ".png"), picture);
    }
    // Twelve columns at intervals of 158 make a row 1896 wide; the cells are 150 by 172, which
    // leaves gaps of 8.
    files::write(
        folder / "grid.xml",
        R"(<Screen><ItemList id="list" cell="Cell" interval="158 180" columns="12" anchor="stretch"/>
                    <Template id="Cell"><Box size="150 172"><Box use="ItemIcon" id="icon" anchor="top"/>
                    <Label id="name" style="note" anchor="bottom" size="150 36" align="center"/></Box></Template>
                    </Screen>)");
    Object& screen = app.layouts.load("grid.xml")->instantiate(app.engine.root());
    auto& canvas = *screen.get<Canvas>();
    canvas.camera = &app.engine.root().add("camera").add<Camera>();
    canvas.fit();

    auto& list = *screen.find<ItemList>();
    std::vector<int> items(10000);
    for (size_t i = 0; i < items.size(); ++i) items[i] = static_cast<int>(i);
    double start = now();
    // Timed by itself, since here the first cells have to be made.
    list.SetUpScroll(items);
    std::printf("first filling of the grid: %.2f ms, %zu cells\n", now() - start,
                list.Cells().size());

    // What is ours of a frame: all but the rasteriser's part.
    auto frame = [&] {
        // Wall time of one frame without what the renderer reports as submitted. The glFinish
        // comes after the reading, so that what is left to draw neither counts here nor runs into
        // the next frame.
        double start = now();
        app.engine.frame(1 / 30.0);
        double took = now() - start - app.renderer.lastFrame().submitted;
        glFinish();
        return took;
    };
    constexpr int kFrames = 150;
    double scrolled = 0, filled = 0, rested = 0;
    for (int i = 0; i < kFrames; ++i) {
        start = now();
        // The position grows by 0.4 a frame, from 0 to 59.6.
        list.Controller().ResetCurrentScrollPosition(static_cast<float>(i) * 0.4f);
        // Moving the list is timed apart from the frame that follows it. The output adds the two
        // for a scrolling frame and names this part as that of the cells.
        filled += now() - start;
        scrolled += frame();
    }
    // The same number of frames with the list left where it is, to compare with the scrolling
    // ones.
    for (int i = 0; i < kFrames; ++i) rested += frame();
    std::printf("a frame while it scrolls: %.2f ms, %.2f of it the cells; at rest: %.2f ms\n",
                (scrolled + filled) / kFrames, filled / kFrames, rested / kFrames);
}
