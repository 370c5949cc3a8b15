#pragma once

#include <string>
#include <vector>

#include "base/Game.h"
#include "engine/core/Property.h"
#include "engine/layout/Template.h"
#include "engine/ui/Label.h"

namespace game {

// A plainer log: a fixed number of lines, which are written over in turn.
class ScrollBattleView : public Component {
public:
    static constexpr int MAX_LIST_COLUMN = 30;

    Ref<Object> cellParent;
    TemplatePtr baseObj;
    Property<int> rpCurrentColumnValue{0};  // so many lines are wanted

    void IncCurrentValue() { rpCurrentColumnValue.set(rpCurrentColumnValue.value() + 1); }
    void UpdateScroll(size_t value, const std::string& log) { logDatas.at(value)->setText(log); }
    void UpdateScrollPositionY() {}  // its lines never move

    void onStart() override {
        rpCurrentColumnValue.on(life(), [this](int wanted) {
            CreateListData();
            if (wanted >= MAX_LIST_COLUMN) rpCurrentColumnValue.set(0);
        });
    }

    void CreateListData() {
        auto count = static_cast<int>(cellParent->childCount());
        if (count >= MAX_LIST_COLUMN) return;
        for (; count < rpCurrentColumnValue.value(); ++count) {
            logDatas.push_back(&Binder::as<Label>("baseObj", &baseObj->instantiate(*cellParent)));
        }
    }

private:
    std::vector<Label*> logDatas;
};

}  // namespace game
