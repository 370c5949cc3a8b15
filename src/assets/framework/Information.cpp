/*
 * Shows a web page in a scroll view and ties its traffic to the framework. Info_Show() finds the
 * listener and the content object, then adds a view with the hooks from hooksFor(). One hook puts
 * the framework's headers on requests to the page's own server; the other judges that server's
 * answers and reports failures from any server to the listener.
 */
#include "assets/framework/Information.h"

#include <stdexcept>

#include "assets/framework/Orvanta.h"
#include "base/Connected.h"
#include "engine/net/Url.h"

namespace game {
namespace {

// Scheme, host and port must agree, so http and https on one host are different servers. A url
// that can't be parsed matches nothing, not even itself.
bool isSameServer(const std::string& one, const std::string& other) {
    auto a = parseUrl(one), b = parseUrl(other);
    return a && b && a->scheme == b->scheme && a->host == b->host && a->port == b->port;
}

// Takes copies, as it may run after the hook has returned; the listener is tested only then.
Routine<> tellOfFailure(Ref<InformationListener> listener, HttpOutcome outcome) {
    if (listener) listener->OnLoadFailed(outcome.connectionId, outcome.code, outcome.reason);
    co_return;
}

// A page may name any server. Only its own gets the token, and is believed what it announces.
PageHooks hooksFor(const std::string& page, Ref<InformationListener> listener) {
    PageHooks hooks;
    hooks.onRequest = [page](HttpRequest& request) {
        Orvanta* framework = Orvanta::running();
        // Without a framework or its hook, and for foreign servers, the request goes out
        // unchanged.
        if (!framework || !framework->httpRequestHeaderDelegate) return;
        if (!isSameServer(request.url, page)) return;
        HeaderMap headers = framework->httpRequestHeaderDelegate("GET", request.url, {}, "");
        // Replaces the request's headers altogether: the hook started from an empty map, so
        // earlier ones are gone.
        request.headers.assign(headers.begin(), headers.end());
    };
    hooks.onAnswer = [page, listener](const std::string& url,
                                      std::shared_ptr<const HttpExchange> exchange) {
        HttpOutcome outcome = HttpOutcome::of(newConnectionId(""), std::move(exchange));
        Orvanta* framework = Orvanta::running();
        // A foreign answer skips the framework's judgement, so it can't set off maintenance or a
        // renewal of the token, but a failure is still reported.
        if (framework && isSameServer(url, page)) framework->judge(outcome);
        // Later, for the listener may do away with the view that is still at work here.
        if (!outcome.isGood()) Orvanta::Mainthread_Commit(tellOfFailure(listener, outcome));
        return outcome.isGood();
    };
    return hooks;
}

}  // namespace

// Both requirements are checked before a view is added, so a throw there leaves the scroll view as
// it was.
void Orvanta::Info_Show(Object& scrollView, const std::string& url, const std::string& viewName) {
    auto* listener = scrollView.get<InformationListener>();
    if (!listener) throw std::invalid_argument("the scroll view needs an InformationListener");
    Object* content = scrollView.findByName("Content");
    if (!content) {
        throw std::invalid_argument(
            "the scroll view needs a \"Content\" child, as a standard scroll view has");
    }
    Object& view = Connected<HypertextViews>::get().addView(*content, url, hooksFor(url, listener));
    view.name = viewName;
    view.setSize(scrollView.size());
}

}  // namespace game
