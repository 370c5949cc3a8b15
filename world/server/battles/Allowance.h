#pragma once

#include <boost/json/object.hpp>
#include <cstdint>

namespace world {

namespace json = boost::json;
class Master;
class Player;

// The boss challenges, bullet and VS lives that a player may still have today, and what they cost.
// Whatever she can't have throws a Refusal.
class Allowance {
public:
    Allowance(Player& player, const Master& master, std::int64_t now);

    void payBoss();  // with a right, else with prisms
    void payBossWithTicket();
    void buyRights(int price, int number);
    void exchangeTickets(int item, int number);  // for rights

    // Both give the seconds of lives that she has paid for.
    int payBulletLive();  // the free one, else with prisms
    int payBulletLiveWithTicket(int item);

    void payVersus();  // with a free live, else with prisms
    void payVersusWithTicket();
    int freeVersusLives() const;
    void leaveFreeVersusLives(int number);
    void writeVersus(json::object& record) const;  // what is left, and the next price

    void useUpFreeBosses();
    void useUpFreeBulletLives();

    // As clients get it. The battle record is made to agree.
    json::object write();

private:
    int count(const char* what) const;
    void add(const char* what, int number);
    void take(int item, int number, int refusal);
    int leftToBuy(const char* limit, const char* bought) const;
    int rights() const;
    int priceOfBosses(int number) const;
    void buyBosses(int number);
    int priceOfVersus() const;
    bool isBulletLiveFree() const;
    const json::object& nextBulletLive() const;
    json::object& kept() const;

    Player& mPlayer;
    const Master& mMaster;
    std::int64_t mNow;
};

}  // namespace world
