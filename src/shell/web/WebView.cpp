/*
 * Loads a web page with its style sheets and pictures, lays it out and shows it in a scrolled
 * sheet. A load runs through open, which waits for the page's own file and then calls build;
 * building asks get and picture for the other files, which may still be on their way. Each answer
 * marks the page as stale, and onUpdate builds it again with what has come. Taps go to follow,
 * which scrolls, loads another page or hands the link to the browser. Faults in a page end in
 * fail.
 */
#include "shell/web/WebView.h"

#include <algorithm>

#include "base/device/Services.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "engine/web/HtmlPage.h"
#include "engine/web/PageEncoding.h"

namespace game {
namespace {

constexpr float kZoom = 2;  // a pixel of a page in units: phones show them so
constexpr const char* kOwnPages = "file:///android_asset/";
constexpr const char* kHelp = "help/";
constexpr double kPatience = 15;        // seconds without a byte
constexpr uint64_t kLargest = 8 << 20;  // bytes
// A page's pictures beyond these are left out.
constexpr size_t kMostPictures = 200;
// Of each server, as browsers have it: each on its way takes a connection of its own.
constexpr int kAtOnce = 6;
// Eight pictures of 2048 by 2048 reach this, and a ninth isn't decoded.
constexpr double kMostPixels = 32 << 20;

bool isWeb(const std::string& address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

std::string_view serverOf(std::string_view address) {
    return address.substr(0, address.find('/', std::string_view("https://").size()));
}

std::string withoutFragment(const std::string& address) {
    return address.substr(0, address.find('#'));
}

// "help/index.htm?first=help_vip" is help/vip.htm. Pages with scripts would find the way
// themselves.
std::optional<std::string> readHelp(const std::string& address) {
    constexpr std::string_view kChosen = "?first=help_";
    const auto& resources = App::get().resources;
    if (size_t at = address.find(kChosen); at != std::string::npos) {
        std::string name = address.substr(at + kChosen.size());
        if (auto page = resources.read(kHelp + name.substr(0, name.find('&')) + ".htm"))
            return page;
    }
    // Without a chosen page, or when there is none of that name, it is the address up to the
    // question mark.
    return resources.read(address.substr(0, address.find('?')));
}

}  // namespace

// Turns a PageError into a call of fail; other exceptions pass through. After false the content
// may be gone.
template <class Work>
bool WebView::attempt(Work work) {
    try {
        work();
        return true;
    } catch (const PageError& error) {
        fail(error.what());
        return false;
    }
}

// The page itself, in its own pixels.
class WebView::Sheet : public TouchTarget {
public:
    explicit Sheet(WebView& view) : mView(view) {}
    std::unique_ptr<HtmlPage> content;

    void onTap(const Touch& touch) override {
        if (!content) return;
        Rect rect = object().rect();
        std::string link;
        // Touches count upwards and the page counts downwards from its top, hence the subtraction.
        mView.attempt(
            [&] { link = content->linkAt({touch.local.x - rect.x, rect.top() - touch.local.y}); });
        if (!link.empty()) mView.follow(link);
    }
    void onPaint(Painter& painter, const Rect& rect) override {
        if (!content) return;
        Vec2 seen = mView.scroll->object().size() * (1 / kZoom);
        // The scroll position is 1 at the top and 0 at the end: of a page 1000 high with 400 seen,
        // 0.25 hides 600 * 0.75 = 450 above.
        float hidden = (rect.h - seen.y) * (1 - mView.scroll->position().y);
        content->paint(painter, {rect.x, rect.top()}, {0, std::max(0.f, hidden), seen.x, seen.y});
    }

private:
    WebView& mView;
};

// --- files ---

bool WebView::File::isDone() const {
    return !exchange || exchange->isDone();
}
bool WebView::File::isGood() const {
    if (isRefused) return false;
    return exchange ? exchange->isDone() && !exchange->hasFailed() && exchange->status() / 100 == 2
                    : isThere;
}
const std::string& WebView::File::body() const {
    return exchange ? exchange->body() : own;
}
std::string WebView::File::text() const {
    const std::string* type = exchange ? exchange->header("Content-Type") : nullptr;
    return toUtf8(body(), type ? *type : "");
}
std::string WebView::File::source(const std::string& asked) const {
    return exchange ? exchange->address() : asked;
}

// The first call for an address starts the request or reads the file; later ones get the same
// entry, done or not. The answer's handler holds a reference to it, so mFiles must not move its
// elements.
WebView::File& WebView::get(const std::string& address) {
    auto [at, isNew] = mFiles.try_emplace(address);
    File& file = at->second;
    if (!isNew) return file;
    App& app = App::get();
    if (isWeb(address)) {
        HttpRequest request;
        request.url = address;
        request.silenceLimit = kPatience;
        request.sizeLimit = kLargest;
        if (hooks.onRequest) hooks.onRequest(request);
        file.exchange = app.http.send(std::move(request));
        file.exchange->onDone(life(), [this, &file, address] {
            mIsStale = true;
            if (hooks.onAnswer) file.isRefused = !hooks.onAnswer(address, file.exchange);
        });
    } else if (address.starts_with(std::string(kOwnPages) + kHelp)) {
        auto read = readHelp(address.substr(std::string(kOwnPages).size()));
        file.isThere = read.has_value();
        file.own = std::move(read).value_or("");
    } else if (!localFile.empty() && address == "file://" + localFile) {
        auto read = files::read(localFile);
        file.isThere = read.has_value();
        file.own = std::move(read).value_or("");
    }
    return file;
}

SpritePtr WebView::picture(const std::string& address) {
    if (!mPictures.contains(address)) {
        auto isOnItsWay = [&](const std::string& other) {
            return serverOf(other) == serverOf(address) && !get(other).isDone();
        };
        // Whenever one has come, the page is built anew and asks for the next.
        if (mPictures.size() >= kMostPictures ||
            std::ranges::count_if(mPictures, isOnItsWay) >= kAtOnce)
            return nullptr;
        mPictures.insert(address);
    }
    File& file = get(address);
    // The exchange must come last: it marks the file as decoded, which may happen only once the
    // file is good and there is room. A picture that can't be decoded isn't tried again at each
    // build.
    if (file.isGood() && mPixels < kMostPixels && !std::exchange(file.isDecoded, true)) {
        file.picture = App::get().pictures.decodeNow(address, file.body());
        if (file.picture) mPixels += file.picture->size.x * file.picture->size.y;
    }
    return file.picture;
}

// Those of the page before. Its style sheets stay, for the next page is likely to name them, too.
void WebView::forgetPictures() {
    for (const std::string& address : std::exchange(mPictures, {})) {
        // mAsked names the new page by now, and build still needs that file.
        if (address != withoutFragment(mAsked)) mFiles.erase(address);
    }
    mPixels = 0;
}

// --- pages ---

void WebView::load(const std::string& address) {
    mLoading.clear();
    failure->setActive(false);
    start(mLoading, open(address));
}

Routine<> WebView::open(std::string address) {
    waiting->setActive(true);
    mAsked = address;
    std::string file = withoutFragment(address);
    mFiles.erase(file);  // asked for again, it comes anew
    const File& page = get(file);
    co_await until([&] { return page.isDone(); });
    waiting->setActive(false);
    if (!page.isGood()) co_return fail("it can't be had");
    std::string source = page.source(file);
    mAddress = withoutFragment(source);
    forgetPictures();
    if (!attempt([this] { build(); })) co_return;
    // follow gets an address whose file is mAddress, so it only scrolls: "a.htm#x" redirected to
    // "b.htm" becomes "b.htm#x".
    scroll->toTop();
    // A redirect may name a place of its own.
    follow(source != mAddress ? source : mAddress + address.substr(file.size()));
}

void WebView::fail(const std::string& why) {
    // Then it is the page before that has failed, at a tap. The next one is still on its way.
    if (isLoading()) return mSheet->content.reset();
    logWarning("the page ", withoutFragment(mAsked), " isn't shown: ", why);
    showNothing();  // the fault may be in any of its files
    failure->setActive(true);
    // The handler is tied to mLoading, so the next load or clear takes it away.
    retry->onFirstClick(mLoading, [this] { load(std::string(mAsked)); });
}

void WebView::build() {
    if (!mSheet) mSheet = &page->add<Sheet>(*this);
    HtmlPage::Files files{
        [this](const std::string& address) -> std::optional<HtmlPage::StyleSheet> {
            File& file = get(address);
            // A sheet still on its way counts as absent; its answer brings another build.
            if (!file.isGood()) return std::nullopt;
            return {{file.text(), file.source(address)}};
        },
        [this](const std::string& address) { return picture(address); }};
    std::string house = App::get().resources.read("page.css").value_or("");
    mSheet->content = std::make_unique<HtmlPage>(get(withoutFragment(mAsked)).text(), mAddress,
                                                 house, std::move(files));
    layOut();
    mIsStale = false;
}

// A frame of 800 by 1200 units is a view of 400 by 600 pixels; a page 1000 high then makes the
// sheet 800 by 2000. A short page is stretched to fill the view.
void WebView::layOut() {
    Vec2 frame = scroll->object().size(), view = frame * (1 / kZoom);
    float height = std::max(view.y, mSheet->content->layOut(view));
    page->setSize({view.x, height});
    sheet->setSize({frame.x, height * kZoom});
}

void WebView::follow(const std::string& link) {
    std::string file = withoutFragment(link);
    if (file == mAddress) {
        // Skips the "#"; without one, the bound keeps substr from throwing and the place is empty.
        std::string place = link.substr(std::min(file.size() + 1, link.size()));
        float room = page->size().y - scroll->object().size().y / kZoom;
        auto down = mSheet->content->placeOf(place);
        // A place 300 down with room for 600 gives 0.5; one beyond the room stops at the end.
        if (down && room > 0) scroll->setPosition({0, 1 - std::min(1.f, *down / room)});
    } else if (isWeb(link) || link.starts_with(kOwnPages)) {
        load(link);
    } else {
        openInBrowser(link);
    }
}

// Several answers between two updates cost one build. A change in the frame's width needs only a
// new layout, and differences up to one unit are let pass.
void WebView::onUpdate(const Tick&) {
    if (!mSheet || !mSheet->content || isLoading()) return;
    attempt([this] {
        if (mIsStale) build();
        if (std::abs(page->size().x * kZoom - scroll->object().size().x) > 1) layOut();
    });
}

void WebView::showNothing() {
    mFiles.clear();
    forgetPictures();
    if (mSheet) mSheet->content.reset();
    sheet->setSize({});  // or there would be a bar to scroll it with
    scroll->toTop();
}

void WebView::clear() {
    // The load ends before the files go, since open holds a reference to one of them while it
    // waits.
    mLoading.clear();
    showNothing();
    waiting->setActive(false);
    failure->setActive(false);
}

}  // namespace game
