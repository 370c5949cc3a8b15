#pragma once

#include <string>

#include "base/Game.h"
#include "engine/layout/Template.h"

// A battle template is a layout in src/battle or src/battle_view that is no screen or dialog; its
// name is that of its file. What can't be had or built is logged, and gives null.
namespace game {

// For who builds it again and again.
Routine<TemplatePtr> loadBattleTemplate(std::string name);

// Loads it and builds it as the last child of `parent`, unless that has gone meanwhile. `prepare`
// is called with its root before anything is enabled.
Routine<Ref<Object>> instantiateBattleTemplate(std::string name, Ref<Object> parent,
                                               std::function<void(Object&)> prepare = {});

// The same, giving the T of its root. If the layout names none, one is added and its WIDGETS bound.
template <class T>
Routine<Ref<T>> instantiateBattleTemplate(std::string name, Ref<Object> parent) {
    Ref<Object> root = co_await instantiateBattleTemplate(name, parent, [](Object& made) {
        if (!made.get<T>()) engine::bind(made, made.add<T>());
    });
    co_return root ? root->get<T>() : nullptr;
}

// Everything from `root` down is seen through the battle camera.
void showWithBattleCamera(Object& root);

}  // namespace game
