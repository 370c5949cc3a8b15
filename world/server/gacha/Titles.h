#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace world {

class Master;

// One kind of prize; each of its items is as likely as the others.
struct Lot {
    std::string name;
    std::vector<int> items;
    int number, weight;
};

// A gacha. The master data has no table of them: this one draws, and makes the page of the odds.
struct Title {
    enum Type { Girls = 1, Buildings, Steps };
    static constexpr int kFree = -2, kPrisms = -1;
    static constexpr std::int64_t kLastDay = 2145884399;  // the last second of 2037
    static constexpr std::int64_t kNoEnd = 0, kEveryThirdDay = -1;

    struct Cost {
        int item, number;
    };
    struct Step {
        int price, bonus;
    };

    int id;  // also that of its pictures
    const char* name;
    Type type = Girls;
    int featured = 0;  // a girl's heart
    std::int64_t end = kLastDay;
    std::vector<Cost> one = {}, ten = {};  // a free one comes back every day
    int listPrice = 0;                     // of one draw, in prisms
    // Featured hearts on top of ten draws, and of every tenth single one.
    int bonus = 0;
    std::vector<Step> steps = {};  // ten draws each, round and round
    // The first of its lots is certain at every so many draws, and in each of the first tries.
    int certainEvery = 0, certainTries = 0;
    std::string note = {};  // the id of a text of the client's, and what fills it

    std::int64_t endAt(std::int64_t now) const;  // 0: none
    bool isOpen(std::int64_t now) const { return end == kNoEnd || now < endAt(now); }
    std::vector<Lot> lots(const Master& master) const;
};

const std::vector<Title>& gachaTitles();  // in the order in which they are shown
const Title* findTitle(int id);

}  // namespace world
