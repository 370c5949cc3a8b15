/*
 * Loads the real skin and style files, then builds a tiny layout for each entry of the style file
 * and instantiates it. The entries are found by parsing style.xml a second time, so new ones are
 * covered without a change here.
 */
#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "engine/ui/Button.h"
#include "LayoutFixture.h"

using namespace engine;

// Each style and template of the house has to build by itself; a screen would find out late.
TEST(HouseStyle, EverythingInItBuilds) {
    struct CustomButton : Button {};
    struct CustomToggle : Button {
        Ref<Object> onbutton;
    };
    Engine engine;
    std::string layout;
    LayoutLoader loader{{.read = [&](const std::string& path) -> std::optional<std::string> {
                             // The layout is held by reference, so a.xml reads as whatever the
                             // loop below has last put there.
                             if (path == "a.xml") return layout;
                             std::ifstream file(SOURCE_DIR "/resources/" + path);
                             return std::string(std::istreambuf_iterator(file), {});
                         },
                         .texts = {},
                         .picture = {}}};
    loader.registerWidget<CustomButton>("CustomButton").extends<Button>();
    loader.registerWidget<CustomToggle>("CustomToggle")
        .extends<Button>()
        .attribute("onbutton", &CustomToggle::onbutton);
    loader.loadStyle("skin.xml");
    loader.loadStyle("style.xml");

    pugi::xml_document style;
    ASSERT_TRUE(style.load_file(SOURCE_DIR "/resources/style.xml"));
    int built = 0;
    for (const auto& node : style.document_element().children()) {
        std::ostringstream element;
        if (std::string(node.name()) == "Template") {
            // A template is tried through a Box that uses it. Parameters ending in Id get a
            // made-up name, so closeId would become closeId='mcloseId'.
            element << "<Box use='" << node.attribute("id").value() << "'";
            for (const auto& parameter : node.children("Param")) {
                std::string name = parameter.attribute("name").value();
                if (name.ends_with("Id")) element << " " << name << "='m" << name << "'";
                if (name == "icon") element << " icon='icon_heart'";
                if (name == "text") element << " text='OK'";
                // A tone is given only where the template has no default, so that existing
                // defaults are tried too.
                if (name == "tone" && !parameter.attribute("default")) element << " tone='mint'";
            }
        } else {
            // Any other entry is a style, whose element name is also the widget to try it on.
            element << "<" << node.name() << " style='" << node.attribute("name").value() << "'";
        }
        layout = "<ScrollView>" + element.str() + "/></ScrollView>";
        EXPECT_NO_THROW(loader.load("a.xml")->instantiate(engine.root())) << layout;
        ++built;
    }
    // Keeps the test from passing when the loop found few entries or none.
    EXPECT_GT(built, 40);
}
