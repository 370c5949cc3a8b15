#pragma once

#include <any>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/SingletonComponent.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The only way screens and dialogs come and go. There is one main screen; always-present parts
// stand beside it, and a stack of dialogs and further screens over it. Callers give an id and an
// argument; everything else happens over the following frames, loading included.
class ScreenManager : public SingletonComponent<ScreenManager> {
public:
    enum STATUS { NONE, LOADING, AWAKE, DISABLE, ENABLE, ALWAYS };

    struct ScreenStatus {
        std::string screenid;
        STATUS status = NONE;  // NONE once it has been forgotten
        Ref<ScreenBase> screenbase;
    };
    using ScreenStatusPtr = std::shared_ptr<ScreenStatus>;
    struct StockDialogData {
        std::string screenid;
        std::any argument;
    };

    // --- loading, main screen and parts ---
    Routine<> LoadScreen(std::string id, std::any argument = {});
    void SetScreen(const std::string& id, std::any argument = {});
    void ChangeScreen(const std::string& id, std::any argument = {});
    void AddParts(const std::string& id, std::any argument = {});
    void RemoveParts(const std::string& id);
    void DestroyScreen(const std::string& id);
    void DestroyScreenAll(const std::string& kept);
    void ResetHistory();
    void SetLastScreen(ScreenStatusPtr record) { lastscreen = std::move(record); }

    void FetchAnew();  // the main screen, unless she is on her way to another scene

    STATUS GetScreenStatus(const std::string& id) const;
    ScreenBase* GetScreenBase(const std::string& id) const;
    template <class T>
    T* GetScreen(const std::string& id) const {
        ScreenBase* screen = GetScreenBase(id);
        return screen ? screen->object().get<T>() : nullptr;
    }
    std::string GetCurrentScreenId() const { return lastscreen ? lastscreen->screenid : ""; }
    bool CheckSameLastScreen(const std::string& id) const;
    bool CheckIsCurrentScreen(const std::string& id) const;
    // True when it is neither shown nor about to be: who waits for its end polls this.
    bool CheckDisable(const std::string& id) const;
    bool GetOpenDialog(const std::string& id) const;
    void OnBackKey();

    // --- the stack (DialogStack.cpp) ---
    void AddDialog(const std::string& id, std::any argument = {});
    void AddDialogForceStock(const std::string& id, std::any argument = {});
    void AddScreen(const std::string& id, std::any argument = {});
    void CloseScreen(const std::string& id);
    void CloseScreenAndDestroy(const std::string& id);
    void RemoveScreen(const std::string& id);
    void RemoveScreenAll();
    // A dialog that is asked for while its like is open is stocked, and opens when that closes.
    const std::vector<StockDialogData>& GetStockDialogs() const { return stockDialogs; }
    void OpenStockDialog(const std::string& id);  // the first of them, unless its like is open
    void DropStockDialogs(const std::string& id);
    void DropStockDialogs();  // for the title; results wait until she is back in her town
    bool HasDialogBeneath(const std::string& id) const;  // the front one's id

    ScreenStatusPtr GetCurrentScreen() const;
    std::string CurrentFrontmostScreenId() const;
    bool IsInFront(const ScreenBase& screen) const;  // and nothing is about to open over it
    bool isLevelUpOpen() const;
    bool isVipLevelUpOpen() const;
    bool IsPlayableInstantAdv() const;
    // The main screen is open, and nothing lies or goes on over it: no dialog, story, mask or show.
    bool IsQuiet() const;
    bool LockVipLevelUp = false;

private:
    enum class Place { Dialog, Screen };
    // The main screen that another has followed, to go back to when that one fails.
    struct Before {
        ScreenStatusPtr record;
        std::any argument;
    };

    ScreenStatusPtr find(const std::string& id) const;
    // Waits until a record has finished loading, and loads it first if there is none. Null when it
    // can't be had; the player has been told then.
    Routine<ScreenStatusPtr> ready(std::string id, std::any argument);
    Routine<> load(ScreenStatusPtr record, std::any argument);
    void forget(const ScreenStatusPtr& record);

    Routine<> setScreen(std::string id, std::any argument);
    Routine<> changeScreen(std::string id, std::any argument);
    Routine<> addParts(std::string id, std::any argument);
    Routine<> addToStack(std::string id, std::any argument, Place place);
    Routine<> close(std::string id, bool isDestroyed);
    Routine<> destroy(ScreenStatusPtr record);
    // These give the opening, which may still be under way.
    std::shared_ptr<RunningBase> showAsMain(const ScreenStatusPtr& record, std::any argument);
    std::shared_ptr<RunningBase> show(const ScreenStatusPtr& record, std::any argument,
                                      const std::string& layer, Before before);
    Routine<> open(ScreenStatusPtr record, Before before);
    void openAlwaysPresent(const ScreenStatusPtr& record);
    Before mainScreen() const;
    Routine<> goBack(Before before);
    void noteForTouches(const ScreenStatusPtr& record) const;
    static void hide(const ScreenStatusPtr& record, bool isTold = true);
    int nextOrder() const;

    std::vector<ScreenStatusPtr> screens;     // all that are loaded, in the order of their requests
    std::vector<ScreenStatusPtr> addscreens;  // the stack, the front one last
    ScreenStatusPtr lastscreen;               // the main screen
    int orderinlayer = 0;                     // of the front of the stack
    std::vector<StockDialogData> stockDialogs;
    std::set<std::string> mOpening;       // asked for the stack, and not on it yet
    std::multiset<std::string> mAwaited;  // loading, or just loaded, for somebody who will show it
    std::map<std::string, std::shared_ptr<RunningBase>> mPartRequests;  // the last for each part
    Bag mScene;  // everything under way ends with the scene
};

}  // namespace game
