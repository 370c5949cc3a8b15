#pragma once

#include <boost/json/object.hpp>
#include <cstdint>

namespace world {

namespace json = boost::json;
struct Call;
class Master;
class Player;

// The few goods that have been drawn for one player. They last until 04:00, or her next refresh.
class Bazaar {
public:
    explicit Bazaar(Call& call) : mCall(call) {}

    static bool hasFreeRefresh(Player& player, const Master& master, std::int64_t now);
    bool offers(int product) const;

    void open();  // draws the day's goods, unless she has seen them
    // Pays as write() has said, and draws others.
    void refresh(int item, int price);
    json::object write() const;

private:
    void draw();

    Call& mCall;
};

}  // namespace world
