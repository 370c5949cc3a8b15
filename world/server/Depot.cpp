// The warehouse.
#include "server/Methods.h"
#include "server/Player.h"

namespace world {

// Takes no arguments and returns the caller's whole equips table, without any filter.
void addDepot(Methods& methods) {
    methods["depot/equip_list"] = [](Call& call) {
        call.result["equips"] = call.player.all("equips");
    };
}

}  // namespace world
