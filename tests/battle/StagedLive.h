/*
 * Lets a test play single records of a live and look at what they do to the field. The constructor
 * enters a real live, stops its loop, fills two teams and casts them. After that a test hands JSON
 * to play, which runs it through the turn's phases and returns the messages that came up. Routines
 * run through finish, which plays frames until they end.
 */
#pragma once

#include "battle/LiveWorld.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/hud/BattleUIManager.h"

// The field of the live with its loop stopped: the test says who dances, and what they do.
struct StagedLive : LiveWorld {
    using StateType = game::SkillConfigration::StateType;
    using Lines = std::vector<std::string>;
    static constexpr const char* kIdle = "12_0000_0010";

    StagedLive() {
        enterTown();
        watch();
        waitFor("the first live", [&] { return battle.IsBattleStart(); });
        // The loop can be stopped once the live has begun, and must be before the phases are
        // played by hand, or both would move the same field.
        battle.Stop();
        phases.Initialize();
        game::receive<game::BattleMessageEvent>(
            bag, [this](const auto& entry) { lines.push_back(entry.message); });

        // Each is named by her position. The second opponent's place is empty.
        live.stage.emplace().turn = 4;
        live.teams.resize(2);
        for (int32_t id : {11, 12, 13, 14, 15, 21, 22, 23, 24, 25}) {
            // The tens of the id are the team, the units the place in it. 11 looks like "0001" and
            // 21 like "1014", so the two teams differ. Pushing in ascending order is what lets
            // agent() find them by index.
            std::string look = id < 20 ? engine::text("000", id % 10) : engine::text(993 + id);
            live.teams[id / 10 - 1].agents.push_back({.position_id = id,
                                                      .chara_id = id == 22 ? 0 : 9990 + id,
                                                      .name = engine::text("D", id),
                                                      .spine_id = look,
                                                      .skin_id = look});
        }
        cast();
        play(R"({"phase":1, "gdp_bar":[800,900], "visitor_capacity":[1000,1000]})");
        // Complaints from the way here are dropped, so a test sees just its own.
        complaints.clear();
    }

    // 23 leads to team 1, place 2, both counted from 0. Changes show on the field after the next
    // cast.
    game::data::result_team_agents& agent(int32_t id) {
        return live.teams[id / 10 - 1].agents[id % 10 - 1];
    }
    void startCasting() {
        // The log gets a copy of the live, so later changes to it don't reach a cast that has
        // already begun.
        log.Initialize_BattleStart({.start = std::make_shared<game::data::battle_result>(live)});
        finish(roster().ParameterSetting(log));
    }
    void cast() {
        startCasting();
        pilot.play(1);
    }

    // Fields the JSON leaves out keep their defaults. Broken JSON fails the test but doesn't end
    // it.
    static game::data::result_process recordOf(const std::string& json) {
        game::data::result_process record;
        EXPECT_TRUE(engine::parseJson(json, record)) << json;
        return record;
    }
    // Plays a record to its end, and gives what it has written into the log.
    Lines play(const std::string& json, const std::function<void()>& eachFrame = [] {}) {
        lines.clear();
        // The record is kept in a local because the routine works on it over many frames; it has
        // to last until finish returns.
        auto record = recordOf(json);
        finish(phases.BattleTurnTask(log, record), eachFrame);
        return lines;
    }
    void finish(engine::Routine<> routine, const std::function<void()>& eachFrame = [] {}) {
        engine::Bag running;
        auto run = engine::start(running, std::move(routine));
        // The comma calls eachFrame before each look at the routine, so it also runs at the look
        // that finds it done. The wait is limited to 20 seconds.
        waitFor("a record's end", [&] { return eachFrame(), run->isDone(); }, 20);
    }

    static game::CharacterManager& roster() { return game::field<game::CharacterManager>(); }
    static game::BattleUIManager& hud() { return game::field<game::BattleUIManager>(); }
    static game::CharacterUnit& dancer(int32_t id) {
        return roster().GetCharacter(id / 10 - 1, id % 10 - 1);
    }
    static std::string motionOf(int32_t id) { return dancer(id).skeleton().GetAnimationName(0); }
    // The names of those that play on her.
    static std::string effectsOf(int32_t id) {
        // Names are joined without a separator in the order of the children. Systems that lie
        // deeper than her direct children aren't seen.
        std::string names;
        for (size_t i = 0; i < dancer(id).object().childCount(); ++i) {
            engine::Object& child = dancer(id).object().child(i);
            auto* system = child.find<engine::ParticleSystem>();
            if (system && system->isPlaying()) names += child.name;
        }
        return names;
    }
    static void put(int32_t id, StateType state) {
        // The state is given twice, as the state itself and as the type of the single buff in the
        // list.
        game::data::buff_status buff{.buff_type = static_cast<int32_t>(state)};
        dancer(id).ChangeState(state, {&buff, 1});
    }

    game::data::battle_result live;
    game::ResponceLog log;
    game::BattleTurnAction phases;
    Lines lines;
};
