#pragma once

#include <string>

#include "devtools/scenes/TestScenes.h"
#include "devtools/ToolSettings.h"

namespace game {

// Fetches a page and drops it. A press anywhere points the earlier client at its test endpoint.
class loadandtext : public Component {
public:
    std::string getcontent_url = toolAddress(ToolSettings::load().testPage);

    Routine<> guitext_reload_from_url();  // throws when the page can't be had
    void guitext_reload_by_protocol1();

    void onStart() override;
};

// Shows what the earlier client is pointed at.
class ScreenLoadAndText : public TestPage {
public:
    void OnEnabledScreen() override;

private:
    void showValues();

    loadandtext* script;
    Label *textPage, *textUrl, *textDataver, *textAppver;
    WIDGETS(script, textPage, textUrl, textDataver, textAppver)
};

}  // namespace game
