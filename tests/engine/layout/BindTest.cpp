/*
 * Checks how the fields named in WIDGETS are filled with the widgets of a layout when a component
 * is instantiated. The first test reads each kind of field back from one layout, and the second
 * spoils that layout in one place at a time and compares the complaint.
 */
#include "LayoutFixture.h"

using namespace engine;
using testing::HasSubstr;

namespace {

// Has an mName of its own, as the dialog around it does, so that each has to find the right one.
// The name attribute goes through mName, which therefore has to be bound before attributes are
// set.
class Plate : public Component {
public:
    const std::string& name() const { return mName->text; }
    void setName(const std::string& name) { mName->setText(name); }

private:
    Caption* mName;
    WIDGETS(mName)
};

// Binds its field with its own list, which the derived class doesn't repeat.
class DialogBase : public Component {
public:
    Press* mButtonClose;
    WIDGETS(mButtonClose)
};

class DialogRival : public DialogBase {
public:
    struct Side {
        Caption* mScore;
        WIDGETS(mScore)
    };
    Caption* mName;
    Ref<Picture> mFace;
    Object* mArea;
    // Elements are found by the field's name and their index: mStar0 and mStar1. A vector takes as
    // many as the layout has, but at least mLine0, and only an optional may be missing.
    std::array<Picture*, 2> mStar;
    std::vector<Caption*> mLine;
    std::optional<Press*> mHelp, mMore;
    std::array<Side, 2> mSide;
    Plate* mPlate;
    bool isBoundWhenEnabled = false;
    // Remembers whether the fields were already filled when the component was enabled.
    void onEnable() override { isBoundWhenEnabled = mPlate; }
    WIDGETS(mName, mFace, mArea, mStar, mLine, mHelp, mMore, mSide, mPlate)
};

const char* const kRival = R"(
    <Box>
        <Plate id="mPlate" name="inner"><Caption id="mName"/></Plate>
        <Caption id="mName" text="outer"/> <Picture id="mFace"/> <Box id="mArea"/>
        <Picture id="mStar0"/> <Picture id="mStar1"/>
        <Caption id="mLine0"/> <Caption id="mLine1"/> <Caption id="mLine2"/>
        <Press id="mMore"/> <Press id="mButtonClose"/>
        <Box id="mSide0"><Caption id="mScore" text="1"/></Box>
        <Box id="mSide1"><Caption id="mScore" text="2"/></Box>
    </Box>)";

struct BindTest : LayoutFixture {
    BindTest() { loader.registerWidget<Plate>("Plate").attribute("name", &Plate::setName); }
};

}  // namespace

TEST_F(BindTest, FieldsFindTheirWidgetsByName) {
    auto& dialog = load(kRival)->instantiate<DialogRival>(engine.root());
    EXPECT_TRUE(dialog.isBoundWhenEnabled);
    EXPECT_EQ(dialog.mName->text, "outer");
    EXPECT_EQ(dialog.mPlate->name(), "inner");
    EXPECT_EQ(dialog.mFace->object().name, "mFace");
    EXPECT_EQ(dialog.mArea->name, "mArea");
    EXPECT_EQ(dialog.mStar[1]->object().name, "mStar1");
    EXPECT_EQ(dialog.mLine.size(), 3u);
    EXPECT_FALSE(dialog.mHelp);
    EXPECT_TRUE(dialog.mMore);
    EXPECT_EQ(dialog.mSide[1].mScore->text, "2");
    EXPECT_EQ(dialog.mButtonClose->object().name, "mButtonClose");
}

TEST_F(BindTest, MissingWidgetsAreErrorsAndLeaveNothingBehind) {
    struct Case {
        const char *from, *to, *complaint;
    };
    for (const Case& c : std::initializer_list<Case>{
             {"<Picture id=\"mFace\"", "<Box id=\"mFace\"",
              "a.xml:2: mFace is a plain Object, not a Picture"},
             {"<Press id=\"mButtonClose\"", "<Caption id=\"mButtonClose\"",
              "mButtonClose is a Caption, not a Press"},
             {"mStar1", "mStar2", "there is no mStar1 (Picture)"},
             {"mLine0", "mLine", "there is no mLine0 (Caption)"},
             {"mArea", "mFace", "mFace is there twice"},
             {"mScore", "mPoints", "there is no mScore (Caption)"},
         }) {
        std::string layout = kRival;
        // Only the first match is replaced, so mScore is lost in mSide0 and stays in mSide1.
        layout.replace(layout.find(c.from), std::string(c.from).size(), c.to);
        TemplatePtr made = load(layout);
        EXPECT_THAT(complaint([&] { made->instantiate<DialogRival>(engine.root()); }),
                    HasSubstr(c.complaint));
    }
    // None of the six failed attempts may leave a half-built object under the root.
    EXPECT_EQ(engine.root().childCount(), 0u);
}
