/*
 * Puts the quest methods behind short calls that give a test finished records instead of JSON.
 * `watch()` plays a stage through on the clock of `Mayor`: start, wait, end.
 */
#pragma once

#include "world/battles/Mayor.h"

// A mayor who asks for what a client does on the quest screen.
struct Quester : testing::Test, Mayor {
    game::data::battle_result start(int stage, int boss = 0) {
        return *call("battle/start", {stage, boss, 0}).start;
    }
    game::data::battle_end end(int stage) { return *call("battle/end", {stage}).end; }
    game::data::result_pass pass() { return *call("battle/pass", {0, 0}).pass; }
    game::data::battle_end watch(int stage, int boss = 0) {
        // `start()` still runs at the old time; only then does the clock move on by the battle's
        // length.
        now += start(stage, boss).battle_second;
        return end(stage);
    }
    int refusalOf(const std::string& method, const std::vector<int>& numbers) {
        try {
            call(method, numbers);
        } catch (const world::Refusal& refusal) {
            return refusal.code;
        }
        // Stands for a call that wasn't refused.
        return 0;
    }
    game::data::info_stage_list listed(size_t index) {
        return call("battle/stage_list", {0}).stage_list->stage.at(index);
    }
    game::data::battlerec record() {
        return as<game::data::battlerec>(*player.find("battles", "1"));
    }
};
