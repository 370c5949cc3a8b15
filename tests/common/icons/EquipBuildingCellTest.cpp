/*
 * Checks what a building cell shows for a building, for none, and after the warehouse changes. The
 * fixture writes its own small layout and picture, loads the cell from them, and the tests read
 * the result back from the named parts. Most checks follow a direct SetBuildingData; the last one
 * reaches the cell only through a published event.
 */
#include "common/icons/EquipBuildingCell.h"

#include "engine/gfx/Bitmap.h"
#include "pool/core/PoolEvents.h"
#include "pool/DataPoolManager.h"
#include "shell/ShellFixture.h"

using namespace game;

namespace {

struct BuildingCell : testing::Test, ShellFixture {
    BuildingCell() : ShellFixture(320, 180) {
        files::write(folder / "layouts/Cell.xml", R"(<EquipBuildingCell>
            <Box id="mCanBuildObject"/><Box id="mCanBuildBgObject"/><Box id="mFocusBatchObject"/>
            <PictureSlot id="mImageBuilding"/>
            <Box id="mMainStatusObject">
                <Box id="mIconObjects0"/><Box id="mIconObjects1"/><Box id="mIconObjects2"/>
                <Label id="mTextMainStatus"/>
            </Box>
        </EquipBuildingCell>)");
        // The graId "tower" leads to this picture. Both files are written before the load that
        // reads the layout.
        files::write(folder / "Images/Icon/512/tower.png", encodePng(Bitmap(2, 2)));
        cell = game.app.layouts.load("layouts/Cell.xml")
                   ->instantiate(game.app.engine.root())
                   .get<EquipBuildingCell>();
    }
    Object& part(const std::string& name) const { return *cell->object().findByName(name); }

    EquipBuildingCell* cell;
};

}  // namespace

TEST_F(BuildingCell, ShowsTheElementThatItRaisesMost) {
    const struct {
        int64_t farming, industry, commerce;
        int icon;
        // The largest of the three picks the icon and the text. On a tie the earlier one wins, so
        // 7 and 7 give icon 1, and three zeros still show icon 0 with "0".
        const char* value;
    } cases[] = {{1, 2, 3000, 2, "3,000"}, {1, 7, 7, 1, "7"}, {0, 0, 0, 0, "0"}};
    for (const auto& c : cases) {
        data_EquipBuildingData building{.graId = "tower"};
        building.listUpStatus.of(AGR) = c.farming;
        building.listUpStatus.of(IND) = c.industry;
        building.listUpStatus.of(COM) = c.commerce;
        // Larger than any of the three, so it would show at once if GDP took part in the
        // comparison.
        building.listUpStatus.of(GDP) = 99999;
        cell->SetBuildingData(building, "", 0);
        EXPECT_EQ(part("mTextMainStatus").get<Label>()->text(), c.value);
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(part(text("mIconObjects", i)).isActive(), i == c.icon) << c.value;
        }
    }
    // The same building with 4 as the last argument hides the status, though the picture stays.
    cell->SetBuildingData(data_EquipBuildingData{.graId = "tower"}, "", 4);
    EXPECT_FALSE(part("mMainStatusObject").isActive());
    EXPECT_FALSE(part("mCanBuildObject").isActive());
    EXPECT_THAT(cell->object().find<PictureSlot>()->path(), testing::HasSubstr("512/tower"));

    cell->SetBuildingData(std::nullopt, "", 0);
    EXPECT_FALSE(part("mMainStatusObject").isActive());
    EXPECT_TRUE(part("mCanBuildObject").isActive());
    EXPECT_EQ(cell->object().find<PictureSlot>()->path(), "");
}

TEST_F(BuildingCell, LooksForABetterOneWheneverTheWarehouseChanges) {
    Object& marker = part("mFocusBatchObject");
    cell->SetBuildingData(std::nullopt, "", 0);
    EXPECT_TRUE(marker.isActive());  // as laid out
    cell->SetBuildingData(std::nullopt, "a1", 0);
    EXPECT_FALSE(marker.isActive());
    // Put back by hand, because the marker is already off and only a fresh look after the event
    // can turn it off again.
    marker.setActive(true);
    publish(SoukoChangeEvent{});
    EXPECT_FALSE(marker.isActive());
}
