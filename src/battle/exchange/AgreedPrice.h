#pragma once

#include <functional>
#include <string>

#include "net/RpcMethod.h"
#include "shell/dialogs/ScreenInformation.h"

namespace game {

// What a live costs by now when it isn't free: the price, the tickets, and how often it can be
// bought.
void readCost(ScreenInformation& live);
bool isFreeNow(BattleType type);

// What the player has agreed to pay, taken when she was asked. Lives go on behind every question
// and pay too, so it is compared once more when it is charged.
struct AgreedPrice {
    static AgreedPrice of(const ScreenInformation& live, ExcuteType payment);

    std::string what;                       // she pays for, as the question has called it
    ExcuteType payment = ExcuteType::NONE;  // she wasn't asked
    int64_t amount = 0;                     // of prisms or tickets
    std::function<int64_t()> now;           // the prisms that it costs, or the tickets she has

    // False: it has become dearer, or she lacks the ticket. She has been told then.
    bool holds() const;
};

// For the call that charges it.
OnlyIf atPrice(AgreedPrice price);

}  // namespace game
