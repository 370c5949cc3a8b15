#pragma once

#include <functional>
#include <string>

#include "base/Game.h"
#include "engine/net/Http.h"

// What Orvanta::Info_Show needs of the floors above.
namespace game {

// On the scroll view that shows a page: hears what couldn't be had for it.
class InformationListener : public Component {
public:
    virtual void OnLoadFailed(const std::string& connectionId, int code,
                              const std::string& reason) = 0;
};

// What a view of a page does about each file that it fetches.
struct PageHooks {
    std::function<void(HttpRequest&)> onRequest;
    // False: the answer is not to be used.
    std::function<bool(const std::string& url, std::shared_ptr<const HttpExchange>)> onAnswer;
};

// Builds views of pages.
class HypertextViews {
public:
    virtual Object& addView(Object& parent, const std::string& url, PageHooks hooks) = 0;

protected:
    ~HypertextViews() = default;
};

}  // namespace game
