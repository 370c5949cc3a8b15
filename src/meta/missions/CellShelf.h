#pragma once

#include "base/Game.h"
#include "engine/layout/Template.h"

namespace game {

// Makes the cells of a grid that has few, from the template that it names:
//     <Grid id="mDays" holds="Day" columns="4"/>
class CellShelf : public Component {
public:
    TemplatePtr cell;

    void clear() { object().destroyChildren(); }
    // The template's root is a Cell.
    template <class Cell>
    Cell& add() {
        Object& made = cell->instantiate(object());
        return Binder::as<Cell>(cell->place(), &made);
    }
};

}  // namespace game
