#pragma once

#include "battle_view/field/EffectManager.h"
#include "shell/display/CameraManager.h"
#include "shell/display/SortingLayerName.h"
#include "shell/ShellFixture.h"

// The root of a battle field under the battle camera, with nothing in it but the effect manager and
// nothing over it. Its pictures stay in build/.../effects.
struct BareField : ShellFixture {
    engine::Object& root = game.app.engine.root().add("Root");
    game::EffectManager& effects = root.add("EffectManager").add<game::EffectManager>();

    explicit BareField(int width = 1920, int height = 1080) : ShellFixture(width, height) {
        auto& cameras = game::CameraManager::Instance();
        cameras.ChangeBattleCamera();
        cameras.camera->setEnabled(false);
        auto& group = root.add<engine::SortGroup>();
        group.camera = cameras.battleCamera;
        group.sortingLayer = game::SortingLayerName::BATTLE;
        game.app.ui.background = {0.62f, 0.78f, 0.56f, 1};
    }

    template <class T>
    auto finish(engine::Routine<T> routine) {
        auto run = engine::start(bag, std::move(routine));
        pilot.waitFor("a routine", [&] { return run->isDone(); });
        EXPECT_FALSE(run->error());
        return run->result();
    }
    void picture(const std::string& name) { pictureIn("effects", name); }
};
