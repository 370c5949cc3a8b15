/*
 * Each call puts a new copy of the web frame layout below the parent and starts its view on the
 * address, with the hooks set before the load begins.
 */
#pragma once

#include "assets/framework/Information.h"
#include "engine/app/App.h"
#include "shell/web/WebView.h"

namespace game {

// Builds web views for the floors below.
class WebViews final : public HypertextViews {
public:
    Object& addView(Object& parent, const std::string& url, PageHooks hooks) override {
        Object& frame = App::get().layouts.load("layouts/WebFrame.xml")->instantiate(parent);
        WebView& view = *frame.get<WebView>();
        view.hooks = std::move(hooks);
        view.load(url);
        return frame;
    }
};

}  // namespace game
