#pragma once

#include <string>

#include "devtools/earlier/jsonrpc_client.h"
#include "devtools/scenes/TestScenes.h"
#include "devtools/ToolSettings.h"

namespace game {

// Fetches a page and drops it. A press anywhere points the earlier client at its test endpoint.
class loadandtext : public Component,
                    public earlier::IServerResponseCallback,
                    public earlier::IServerResponseErrorCallback,
                    public earlier::IServerErrorRetryingCallback {
public:
    std::string getcontent_url = toolAddress(ToolSettings::load().testPage);

    Routine<> guitext_reload_from_url();  // throws when the page can't be had
    void guitext_reload_by_protocol1();
    // It sends nothing itself.
    void OnServerResponse(const std::string&) override {}
    void OnServerResponseError() override {}
    void OnServerErrorRetrying() override {}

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
