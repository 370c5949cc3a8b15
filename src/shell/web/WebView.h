#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "assets/framework/Information.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Scroll.h"
#include "shell/widgets/CustomButton.h"

namespace engine {
class HttpExchange;
}

namespace game {

// Shows a web page in its frame (layouts: use="layouts/WebFrame.xml"), from the web or from the
// help that ships with the game. A page that can't be had says so there, with a way to try again.
class WebView : public Component {
public:
    void load(const std::string& address);
    void clear();  // shows nothing, and ends what is on its way

    PageHooks hooks;        // either may be missing
    std::string localFile;  // the path of the one file of this device that it may open

    bool isLoading() const { return waiting->isActiveSelf(); }
    bool hasFailed() const { return failure->isActiveSelf(); }

    void onUpdate(const Tick&) override;

private:
    class Sheet;
    struct File {
        std::shared_ptr<HttpExchange> exchange;  // null for one of our own
        std::string own;
        SpritePtr picture;
        bool isThere = false, isDecoded = false, isRefused = false;

        bool isDone() const;
        bool isGood() const;
        const std::string& body() const;
        std::string text() const;                            // in UTF-8
        std::string source(const std::string& asked) const;  // where it came from, after redirects
    };

    Routine<> open(std::string address);
    void fail(const std::string& why);
    // False, and it has failed, if that work finds the page to be beyond all measure.
    template <class Work>
    bool attempt(Work work);
    void build();
    void layOut();
    void follow(const std::string& link);
    void showNothing();
    File& get(const std::string& address);
    SpritePtr picture(const std::string& address);  // null while it isn't here
    void forgetPictures();

    ScrollView* scroll;
    Object *sheet, *page, *waiting, *failure;
    CustomButton* retry;
    WIDGETS(scroll, sheet, page, waiting, failure, retry)

    Ref<Sheet> mSheet;
    std::string mAsked;                  // the address of the page, as it was given
    std::string mAddress;                // where it came from, without a place in it
    std::map<std::string, File> mFiles;  // the page and all that it names
    bool mIsStale = false;               // one of them has come since it was built
    std::set<std::string> mPictures;     // among them
    double mPixels = 0;                  // of those that are decoded
    Bag mLoading;
};

}  // namespace game
