#pragma once

#include <cstdint>
#include <string>

namespace game {

// What the camp shows of a character; the argument of "ScreenJinei", which may have none.
enum JINEI_MODE : int32_t { MODE_NEEDINITIALIZE = -1, MODE_CHARA, MODE_SISETU, MODE_JEWEL };

enum class EQUIP_SLOT_TYPE {
    LANDMARK,
    SLOT_MAIN,
    SLOT_SUB,
    SLOT_A,
    SLOT_B,
    SLOT_C,
    SLOT_D,
    SLOT_E,
    SLOT_F
};

// What the camp offers its dialogs. They find it, when it is loaded, with
//     Camp* camp = findCamp();
class Camp {
public:
    virtual void OnChangeSelectChara(const std::string& agentId) = 0;  // turns to her page
    virtual int32_t PlayerLevel() const = 0;  // none of her girls gets above it

protected:
    ~Camp() = default;
};

Camp* findCamp();

}  // namespace game
