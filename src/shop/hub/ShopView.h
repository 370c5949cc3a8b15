#pragma once

#include "engine/layout/Bind.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class ScreenShop;

// What one tab of the shop hub shows.
class ShopView : public Component {
public:
    ScreenShop* mShopScreen = nullptr;  // it stands in the hub's layout, and ends with it
};

// For a layout's tab that sells nothing.
class HappyShopViewScript : public Component {};

// A row of cards that buttons move on by one.
template <class Data>
class ShopList : public QmrListView<Data> {
public:
    Ref<Object> nothing;  // shows in its place while it is empty; optional

    int GetListCount() const { return this->getCellDataCount(); }
    void OnScrollButton(int offset) const {
        this->Controller().ScrollBy(static_cast<float>(offset), 0.3f);
    }

protected:
    void show(std::vector<Data> rows, bool isReset) {
        if (nothing) nothing->setActive(rows.empty());
        if (isReset) this->Controller().ResetCurrentScrollPosition(0);
        this->SetUpScroll(std::move(rows));
    }
};

// A tab with such a list.
template <class List>
class ShopListView : public ShopView {
public:
    void onStart() override {
        mButtonNext->onClick(life(), [this] { OnClickedNextButton(); });
        mButtonPrev->onClick(life(), [this] { OnClickedPrevButton(); });
    }
    void OnClickedNextButton() const { mListScript->OnScrollButton(1); }
    void OnClickedPrevButton() const { mListScript->OnScrollButton(-1); }

protected:
    CustomButton *mButtonNext, *mButtonPrev;
    List* mListScript;
    WIDGETS(mButtonNext, mButtonPrev, mListScript)
};

// The short message after an exchange.
void announceExchange();

}  // namespace game
