#pragma once

#include <any>
#include <string>
#include <vector>

#include "base/Game.h"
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

protected:
    // The argument as what it should be, or null.
    template <class T>
    const T* argument() const {
        return std::any_cast<T>(&Argument);
    }

private:
    Bag disposable;
    Bag mTransition;  // its opening or closing, which only hiding it ends
    friend class ScreenManager;
};

}  // namespace game
