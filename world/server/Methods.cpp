/*
 * Reads the arguments of a player's call and puts together the table of methods by name. text()
 * and number() throw BadRequest for what is missing or malformed, so that a method can use their
 * results unchecked.
 */
#include "server/Methods.h"

#include "engine/core/Digits.h"

namespace world {

const std::string& Call::text(size_t index) const {
    if (index >= arguments.size() || !arguments[index]) throw BadRequest("an argument is missing");
    return *arguments[index];
}

int Call::number(size_t index) const {
    auto number = engine::parseWhole(text(index));
    if (!number) throw BadRequest("an argument is no number");
    return *number;
}

// extract() takes the order out of the map, which the call only points to, so a second draw of the
// same luck gets nullopt.
std::optional<int> Call::takeOrder(const std::string& luck) const {
    if (!orders || !orders->contains(luck)) return std::nullopt;
    return orders->extract(luck).mapped();
}

Methods allMethods() {
    Methods methods;
    addTutorial(methods);
    addProfile(methods);
    addHome(methods);
    addGrowth(methods);
    addDepot(methods);
    addCamp(methods);
    addWorkshop(methods);
    addFormation(methods);
    addWearing(methods);
    addBattles(methods);
    addPresents(methods);
    addMissions(methods);
    addRaids(methods);
    addVersus(methods);
    addFestival(methods);
    addPieces(methods);
    addGacha(methods);
    addGuilds(methods);
    addWorldLive(methods);
    addAcquaintances(methods);
    addShops(methods);
    return methods;
}

}  // namespace world
