/*
 * Fetches a page, of which only the size is logged, and separately shows the settings of the
 * earlier client. The widget writes those settings on a press and the screen reads them back; they
 * meet only in the static jsonrpc_url and DATAPOOL::root.
 */
#include "devtools/scripts/ScreenLoadAndText.h"

#include "devtools/earlier/DATAPOOL.h"
#include "devtools/web/ObservableWebRequest.h"
#include "engine/core/Log.h"
#include "engine/ui/Ui.h"

namespace game {

using earlier::DATAPOOL;
using earlier::jsonrpc_client;

void loadandtext::onStart() {
    Ui::get().touches.pressed.on(life(), [this](Vec2) { guitext_reload_by_protocol1(); });
    start(life(), guitext_reload_from_url());
}

Routine<> loadandtext::guitext_reload_from_url() {
    std::string page =
        co_await Lib::ObservableWebRequest::Get({getcontent_url, TestScenes::kPatience}, {});
    logInfo(getcontent_url, ": ", page.size(), " bytes");
}

void loadandtext::guitext_reload_by_protocol1() {
    jsonrpc_client::jsonrpc_url = toolAddress(ToolSettings::load().earlierTestServer);
    DATAPOOL::root.dataver = DATAPOOL::root.appver = "1";
}

void ScreenLoadAndText::OnEnabledScreen() {
    textPage->setText(script->getcontent_url);
    showValues();
    // Reads on release what the press wrote, so it doesn't matter in which order the handlers of
    // one event run.
    Ui::get().touches.released.on(shown(), [this](Vec2) { showValues(); });
}

void ScreenLoadAndText::showValues() {
    textUrl->setText(jsonrpc_client::jsonrpc_url.value_or("—"));
    textDataver->setText(DATAPOOL::root.dataver.value_or("—"));
    textAppver->setText(DATAPOOL::root.appver.value_or("—"));
}

}  // namespace game
