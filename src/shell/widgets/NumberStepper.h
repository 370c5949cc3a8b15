#pragma once

#include <functional>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// A number between buttons that change it by one and by ten, within its bounds.
//     <Box id="mStepper" use="layouts/NumberStepper.xml"/>
class NumberStepper : public Component {
public:
    // Tells nobody. A number beyond its bounds stands until the first step.
    void set(int number, int least, int most);
    int number() const { return mNumber; }
    void step(int by);
    void onChange(Bag& bag, std::function<void(int)> call) { mChanged.on(bag, std::move(call)); }

    void onStart() override;

private:
    void show();

    CustomButton *mButtonAdd, *mButtonAdd10, *mButtonSub, *mButtonSub10;
    Label* mTextItemNum;
    WIDGETS(mButtonAdd, mButtonAdd10, mButtonSub, mButtonSub10, mTextItemNum)

    int mNumber = 0, mLeast = 0, mMost = 0;
    Signal<int> mChanged;
};

}  // namespace game
