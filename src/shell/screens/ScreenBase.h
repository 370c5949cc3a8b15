#pragma once

#include <any>
#include <string>
#include <utility>
#include <vector>

#include "base/Game.h"
#include "base/helpers/StateChanges.h"
#include "engine/core/Log.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class WindowAnimationBase;

// Base of every screen and dialog. Its id is the name of its class and of its layout. The screen
// manager calls the operations below in the order in which they stand.
class ScreenBase : public Component {
public:
    std::string ScreenID;
    std::any Argument;  // of the request that loaded or last showed it
    bool IsLoaded = false;
    bool IsFadeInEnded = false;  // its open animation has ended

    // From the layout; see ScreenParts.
    Canvas* canvas = nullptr;
    std::vector<Ref<SortGroup>> renderers;  // particles and sprites that are sorted right above it
    WindowAnimationBase* open = nullptr;
    WindowAnimationBase* close = nullptr;

    // Once, hidden, when it has been loaded. Its widgets have started before it is initialised.
    virtual Routine<> PrepareAsync();  // runs the next for as long as the screen is there
    virtual Routine<> AwakeAsync() { co_return; }
    virtual void BeforeInitialize() {}
    virtual void Initialize() {}
    // At every showing: still unseen, then visible, then opened.
    virtual Routine<> OnEnabledScreenAsync() { co_return; }
    virtual void OnEnabledScreen() {}
    virtual Routine<> OpenScreen();
    virtual void CheckTutorial() {}
    void PreloadScreens();
    // When it is in front and the back key is released.
    virtual void OnBackKey() {}
    // False while a short story scene would disturb what it shows.
    virtual bool AllowsInstantAdv() const { return true; }
    virtual bool AllowsNews() const { return AllowsInstantAdv(); }  // see follow
    // The server's offers are others by now: a main screen asks for what it shows, and keeps her
    // place in it.
    virtual void FetchAnew() {}
    virtual void OpenAlwaysScreen() {}  // the quest host has become the main screen
    virtual Routine<> CloseScreen();
    virtual void OnDisableScreen() {}  // hidden; what it had subscribed to while shown is over

    // What lasts as long as this showing.
    Bag& shown() { return disposable; }
    void CreateDisposable() { disposable = Bag(); }  // what the old one held is over
    void DisposeDisposable() { disposable.clear(); }

    // A screen names the question whose answer it shows, and hears when that has changed:
    //
    //     follow(shown(), [] { return pool.countTickets(); }, [this](int tickets) { ... });
    //
    // The question is asked anew when the player's state has changed, but the answer isn't heard
    // before the screen is in front, with nothing going on. If it was another in between, the old
    // one is heard again, for a dialog may have brought the other here. It is small: a number, an
    // id, a tuple of them.
    template <class Question, class Hear>
    void follow(Bag& bag, Question question, Hear hear) {
        start(bag, hearNews(this, std::move(question), std::move(hear)));
    }

protected:
    // The argument as what it should be, or null.
    template <class T>
    const T* argument() const {
        const T* given = std::any_cast<T>(&Argument);
        if (!given && Argument.has_value())
            logError(ScreenID, " was given an argument of another type");
        return given;
    }

private:
    template <class Question, class Hear>
    static Routine<> hearNews(ScreenBase* screen, Question question, Hear hear) {
        auto known = question();
        std::uint64_t asked = StateChanges::count();
        for (;;) {
            std::uint64_t seen = asked;
            bool wasOther = false;
            int settled = 0;
            co_await until([&] {
                constexpr int kSettled = 3;  // between two dialogs there may be a frame without one
                const std::uint64_t now = StateChanges::count();
                const bool isDue = asked != now && screen->isUndisturbed();
                if (!isDue && std::exchange(seen, now) != now) wasOther |= !(question() == known);
                settled = isDue ? settled + 1 : 0;
                return settled >= kSettled;
            });
            asked = StateChanges::count();
            auto answer = question();
            if (answer == known && !wasOther) continue;
            known = answer;
            hear(answer);
        }
    }
    bool isUndisturbed() const;  // in front, and neither locked nor in the midst of a show

    Bag disposable;
    Bag mTransition;  // its opening or closing, which only hiding it ends
    friend class ScreenManager;
};

}  // namespace game
