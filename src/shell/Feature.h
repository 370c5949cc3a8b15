#pragma once

#include "engine/layout/LayoutLoader.h"
#include "shell/lists/ListWidgets.h"
#include "shell/screens/ScreenTable.h"

// Names the class behind the screen whose id is that name, as most are.
#define SCREEN(Class) ScreenTable::add<Class>(#Class)

namespace game {

// What a feature is given to bring itself along: its one `install` function names its screens, its
// widgets and its managers. The build makes "<folder>/Screens.h", which includes every header of
// the folder that has a layout beside it.
struct Feature {
    LayoutLoader& layouts;
    Object& managers;  // outlives every scene
};

}  // namespace game
