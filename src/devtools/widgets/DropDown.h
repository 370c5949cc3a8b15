#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Shows one of some texts; a tap opens the list of all, whose rows are "option0" and on.
//     <DropDown id="mNames" pos="0 40" size="420 76"/>
class DropDown : public CustomButton {
public:
    void setOptions(std::vector<std::string> options);  // the first is chosen; tells nobody
    const std::vector<std::string>& options() const { return mOptions; }
    int value() const { return mValue; }  // 0 in an empty list, too
    std::string caption() const { return mOptions.empty() ? "" : mOptions[mValue]; }
    void setValue(int value, bool tells = true);  // held within the list; only a change is told
    void onChange(Bag& bag, std::function<void(int)> call) { mChanged.on(bag, std::move(call)); }

    void Show();
    void Hide();

    void onCreate() override;
    void onDisable() override;

protected:
    virtual Object& CreateDropdownList(const Template& layout);
    virtual void DestroyDropdownList(Object& list) { list.destroy(); }

private:
    void place(Object& frame, float height) const;

    std::vector<std::string> mOptions;
    int mValue = 0;
    Ref<Object> mList;
    Signal<int> mChanged;
};

}  // namespace game
