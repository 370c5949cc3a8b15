/*
 * Adds to the live world what dialog tests need: opening a dialog with its argument, waiting for
 * its end, and asking the server directly. Dialogs are given report as their callback, and it
 * appends what it receives to reports, where a test can count the changes and check their earlier
 * values. It captures this, so it must not be called after the fixture is gone.
 */
#pragma once

#include <gmock/gmock.h>

#include "battle/LiveWorld.h"
#include "common/icons/ArgumentDialogBuildingDetailParam.h"
#include "pool/core/Values.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"

// A ready-made player, for the dialogs that change her teams and what her girls wear.
struct TeamsWorld : LiveWorld {
    using LiveWorld::LiveWorld;

    void open(const char* dialog, std::any argument) {
        screens.AddDialog(dialog, std::move(argument));
        waitFor(dialog);
        pilot.play(0.5);
    }
    void waitUntilClosed(const char* dialog) {
        waitFor("its end", [&] { return !shows(dialog) && !fades.CheckMaskEnabled(); });
    }

    // A refused call stays pending behind DialogNetworkError, so the error has to be accepted
    // before the run can end; the result is then false. Without an error, the call counts as done
    // if its reply isn't null.
    template <class... Values>
    bool isDone(const game::RpcMethod& method, const Values&... values) {
        auto run = engine::start(bag, game::call(method, values...));
        waitFor("an answer", [&] { return run->isDone() || shows("DialogNetworkError"); });
        if (run->isDone()) return run->result().value() != nullptr;
        acceptError();
        waitFor("the refusal", [&] { return run->isDone() && !shows("DialogNetworkError"); });
        return false;
    }
    // The server reckons her strength as the client does.
    void expectSamePower() {
        int64_t power = 0;
        for (const auto& girl : pool.getRoomVessamorDataList())
            power += pool.getVessamorTotalStatus(*girl)->totalPower;
        EXPECT_EQ(pool.getPoolResult().pc->allpower, power);
    }

    std::vector<std::optional<game::data_VessamorStatus>> reports;
    game::OnWearChanged report = [this](const auto& before) { reports.push_back(before); };
};
