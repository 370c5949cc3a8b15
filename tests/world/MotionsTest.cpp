// The dances of the sample world. Their sheets are left in pictures/motions of the build folder.
#include <gmock/gmock.h>

#include <filesystem>

#include "assets/loading/AssetReader.h"
#include "battle_view/actors/AnimationNameList.h"
#include "engine/app/App.h"
#include "engine/figure/Figure.h"
#include "engine/gfx/Sprites.h"

using namespace game;

namespace {

constexpr int kGirls = 30;

// Poses figures without waiting for a clock: a test picks a motion and a share of its length, then
// measures bones or paints the figure into a sheet. The one `figure` is shared, so each pose
// replaces the data and motion of the last.
struct Motions : testing::Test {
    Motions() { app.resources.addFolder(App::besideProgram("world/assets")); }

    FigureDataPtr load(int number) {
        // Four digits with leading zeros: 10000 + 9 is 10009, and without its first digit 0009.
        std::string id = std::to_string(10000 + number).substr(1);
        // The reading is a routine that the engine's frames carry on, so the loop runs frames
        // until it is done.
        auto run =
            start(bag, readAsset<FigureDataPtr>("Spine/" + id + "/skeleton_SkeletonData.asset"));
        while (!run->isDone()) app.engine.frame(0);
        return run->result().value();
    }
    static std::vector<std::string> common() {
        std::vector<std::string> all;
        for (int key = 1; key <= 17; ++key) {
            // This name differs from girl to girl and is made from her number instead.
            if (key == ANIMATIONNAME_LIST::kUniqueSkillKey) continue;
            for (auto& name : ANIMATIONNAME_LIST::GetAnimName(key)) all.push_back(name);
        }
        return all;
    }
    void pose(const FigureDataPtr& data, const std::string& motion, double share) {
        figure.setData(data);
        ASSERT_TRUE(figure.play(0, motion, false)) << motion;
        figure.current(0)->time = figure.current(0)->length * share;
    }

    // Rows of girls on a floor; `set` poses the figure for each place.
    void saveSheet(const std::string& name, int columns, int rows, auto&& set) {
        constexpr Vec2 kCell{2.6f, 5.2f};
        constexpr float kPixels = 58;
        // At 58 pixels a unit, 14 columns and 5 rows are 36.4 by 26 units, or about 2111 by 1508
        // pixels.
        Vec2 size = kCell * Vec2(columns, rows), pixels = size * kPixels;
        RenderTarget target(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        Painter& painter = app.renderer.begin({size * 0.5f, size, {0, 0, pixels.x, pixels.y}},
                                              &target, Color{0.78f, 0.88f, 0.94f});
        for (int row = 0; row < rows; ++row) {
            // Row 0 has the greatest y: of 5 rows its floor is at 26 - 5.2 + 0.15 = 20.95, and
            // that of the last at 0.15.
            float floor = size.y - kCell.y * (row + 1) + 0.15f;
            painter.setTransform({});
            drawRect(painter, {0, floor - 0.15f, size.x, 0.15f}, {0.5f, 0.6f, 0.5f});
            for (int column = 0; column < columns; ++column) {
                set(row, column);
                painter.setTransform({.origin = {kCell.x * (column + 0.5f), floor}});
                figure.onPaint(painter, {});
            }
        }
        app.renderer.finish();
        std::string folder = App::besideProgram("pictures/motions/");
        std::filesystem::create_directories(folder);
        EXPECT_TRUE(savePng(target.read(), folder + name + ".png"));
    }

    // Declared before `figure`, which is made in its scene, and before `bag`, which is thus
    // destroyed while the engine still stands.
    App app{{.title = "motions", .width = 64, .height = 64, .isVisible = false, .texts = {}}};
    Figure& figure = app.engine.root().add("girl").add<Figure>();
    Bag bag;
};

TEST_F(Motions, AreAllThereForEverybody) {
    for (auto [first, last] : {std::pair(1, kGirls), {1001, 1001}, {1014, 1022}}) {
        for (int number = first; number <= last; ++number) {
            SCOPED_TRACE(number);
            FigureDataPtr data = load(number);
            ASSERT_TRUE(data);
            for (auto& name : common()) EXPECT_TRUE(data->motionNamed(name)) << name;
            if (number > kGirls) continue;
            auto* own =
                data->motionNamed(ANIMATIONNAME_LIST::CreateUniqueSkillAnimationName(number));
            ASSERT_TRUE(own);
            EXPECT_EQ(own->events.size(), 1u);
            EXPECT_NE(data->skinNamed("1005"), FigureData::kNone);
        }
    }
}

TEST_F(Motions, KeepTheFeetOnTheFloor) {
    FigureDataPtr data = load(9);
    figure.setData(data);
    float ankle = figure.bonePosition("foot_l").y;
    for (const auto& motion : data->motions) {
        for (int i = 0; i <= 100; ++i) {
            pose(data, motion.name, i / 100.0);
            float lower =
                std::min(figure.bonePosition("foot_l").y, figure.bonePosition("foot_r").y);
            // The lower foot may rise as high as a jump takes it, but sink less than 0.07 below
            // where the ankle was before any motion. In the idle motion it must stay within 0.01.
            ASSERT_GT(lower, ankle - 0.07f) << motion.name << " at " << i << " %";
            if (motion.name == ANIMATIONNAME_LIST::kIdle) ASSERT_NEAR(lower, ankle, 0.01f);
        }
    }
}

TEST_F(Motions, LeaveTheirSheets) {
    constexpr int kFrames = 14, kRows = 5;
    std::vector<FigureDataPtr> girls;
    for (int number = 1; number <= kGirls; ++number) girls.push_back(load(number));
    FigureDataPtr crowd = load(1016);
    std::vector<std::string> names = common();
    // A sheet reads kRows names from `first` on, so the number of common names must be a multiple
    // of 5.
    for (int first = 0; first < std::ssize(names); first += kRows) {
        saveSheet("from_" + names[first], kFrames, kRows, [&](int row, int frame) {
            // Each by another girl, for what suits one skirt may not suit the next.
            const std::string& name = names[first + row];
            // 7 and 30 have no common divisor, so the rows go through thirty girls before one
            // returns: 0, 7, 14, 21, 28, 5 and so on. The shares run from 0 to 13/13, both ends of
            // the motion included.
            pose(name >= "12_0000_0150" ? crowd : girls[(first + row) * 7 % kGirls], name,
                 frame / (kFrames - 1.0));
        });
    }
    for (int first = 0; first < kGirls; first += kRows) {
        auto nameOf = ANIMATIONNAME_LIST::CreateUniqueSkillAnimationName;
        // Here the shares run from 1/15 to 14/15, leaving out both ends. Girls' numbers begin at
        // 1, their places in `girls` at 0.
        saveSheet("from_" + nameOf(first + 1), kFrames, kRows, [&](int row, int frame) {
            pose(girls[first + row], nameOf(first + row + 1), (frame + 1.0) / (kFrames + 1));
        });
    }
    figure.outlineWidth = 0.04f;
    saveSheet("rivals", 15, 4, [&](int row, int column) {
        // Rows 0 and 1 show places 0 to 14, rows 2 and 3 places 15 to 29; the odd row repeats the
        // girls above it in the skin 1005.
        pose(girls[row / 2 * 15 + column], ANIMATIONNAME_LIST::kIdle, 0);
        if (row % 2) figure.setSkin("1005");
    });
}

}  // namespace
