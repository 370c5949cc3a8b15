#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace world {

class Master;
class Player;

// A new player's road through the first steps.
struct Tutorial {
    static constexpr int kSkipped = 99999;

    Player& player;
    const Master& master;
    std::int64_t now;

    bool isRunning() const;
    // To the next step that is saved, the present one or kSkipped; refuses all else.
    void goTo(int step);
    // She may have been cut off between a step's deed and the save of the next: she gets the
    // buildings that she lacks to do it again.
    void topUp();

private:
    int step() const;
    int idOf(int label) const;
    std::map<int, int> material() const;  // the buildings that the present step gives
    std::vector<std::string> unworn(int building) const;
    void takeBackMaterial();  // with which she could have had a lesson again
    void giveWhatIsDue();
};

}  // namespace world
