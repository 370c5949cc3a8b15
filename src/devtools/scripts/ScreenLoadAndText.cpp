#include "devtools/scripts/ScreenLoadAndText.h"

#include <stdexcept>

#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/jsonrpc_client.h"
#include "devtools/ToolSettings.h"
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
    auto exchange = co_await fetchForTest(getcontent_url);
    if (std::string failure = failureOf(*exchange); !failure.empty())
        throw std::runtime_error(getcontent_url + " can't be had: " + failure);
    logInfo(getcontent_url, ": ", exchange->body().size(), " bytes");
}

void loadandtext::guitext_reload_by_protocol1() {
    jsonrpc_client::jsonrpc_url = toolAddress(ToolSettings::load().earlierTestServer);
    DATAPOOL::root.dataver = DATAPOOL::root.appver = "1";
}

void ScreenLoadAndText::OnEnabledScreen() {
    textPage->setText(script->getcontent_url);
    showValues();
    Ui::get().touches.released.on(shown(), [this](Vec2) { showValues(); });
}

void ScreenLoadAndText::showValues() {
    textUrl->setText(jsonrpc_client::jsonrpc_url.value_or("—"));
    textDataver->setText(DATAPOOL::root.dataver.value_or("—"));
    textAppver->setText(DATAPOOL::root.appver.value_or("—"));
}

}  // namespace game
