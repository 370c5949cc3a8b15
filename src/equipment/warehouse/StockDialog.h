#pragma once

#include <functional>

#include "net/RpcMethod.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Opens a dialog unless it is open: a second request would be stocked, and pop up later.
void openOnce(const std::string& id, std::any argument = {});
void removeDialogs(std::initializer_list<const char*> ids);
// Goes to the camp, to put on what has been made.
void toCampBuildings();
void toCampJewels();

// A dialog of the warehouse. The back key and each of its ways back do the same: by default they
// close it.
class StockDialog : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    std::optional<CustomButton*> mButtonClose, mButtonOK, mButtonCancel, mButtonNo;
    WIDGETS(mButtonClose, mButtonOK, mButtonCancel, mButtonNo)
};

// Lists what the player holds of some kind, fresh from the server, to choose from. Its argument is
// a std::function<void()> or nothing; that runs whenever it is hidden.
class StockSelectDialog : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override;
    virtual void InitializedSceneObjects() = 0;  // the list has arrived

protected:
    explicit StockSelectDialog(const RpcMethod& listMethod) : mListMethod(listMethod) {}

private:
    Routine<> fetch();

    Object* mListArea;
    WIDGETS(mListArea)

    const RpcMethod& mListMethod;
    std::function<void()> mOnCloseDialog;
};

}  // namespace game
