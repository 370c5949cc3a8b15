/*
 * Opens a drop-down near the lower edge of the window, chooses from its long list, and closes it
 * by an outside tap and by hiding its button. A listener records the values told along the way.
 */
#include "devtools/ToolsWorld.h"
#include "devtools/widgets/DropDown.h"

using namespace game;

using DropDowns = ToolsWorld;

TEST_F(DropDowns, OpenAtTheirChoiceWithinTheWindowAndGoWithTheirButton) {
    files::write(folder / "layouts/Low.xml",
                 "<Screen><DropDown id='mNames' pos='0 -480'/></Screen>");
    auto& names = *DevelopmentTools::Instance().addSheet("Low").find<DropDown>();
    std::vector<int> told;
    names.onChange(bag, [&](int value) { told.push_back(value); });
    pilot.play(0.1);
    pilot.tap("mNames");
    EXPECT_FALSE(shows("DropDownList")) << "it has no options";

    std::vector<std::string> options;
    for (int i = 0; i < 94; ++i) options.push_back(text("<b>", i));
    names.setOptions(options);
    // Sets the choice without telling listeners, so 81 is the one value recorded at the end.
    names.setValue(80, false);
    pilot.tap("mNames");
    picture("drop_down");
    // Options are numbered from 0, so this is the text "<b>81", whose tag is shown as it stands.
    pilot.tap("option81");
    EXPECT_EQ(names.caption(), "<b>81");

    pilot.tap("mNames");
    pilot.tapAt({300, 900});
    EXPECT_FALSE(shows("DropDownList"));
    pilot.tap("mNames");
    names.object().setActive(false);
    EXPECT_FALSE(shows("DropDownList"));
    EXPECT_THAT(told, testing::ElementsAre(81));
}
