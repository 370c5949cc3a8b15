#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <exception>
#include <iostream>
#include <thread>

#include "app/Boot.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/pilot/Pilot.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"

// The whole client in a window that nobody sees, with an empty first screen in place of the
// start-up.
struct ShellFixture {
    TemporaryFolder folder;
    game::Boot game;
    engine::Pilot pilot{game.app.window};
    game::ScreenManager& screens = game::ScreenManager::Instance();
    game::FadeManager& fades = game::FadeManager::Instance();
    engine::Bag bag;
    std::vector<std::string> complaints;
    engine::LogListener listener{[this](engine::LogLevel level, const std::string& line) {
        bool isSound = line.find("SoundData") != std::string::npos;  // those come from servers
        if (level != engine::LogLevel::Info && !isSound) complaints.push_back(line);
    }};

    ShellFixture(int width, int height) : game({folder.path(), width, height, false}) {
        game.app.resources.addFolder(folder.path());
        addScreen<game::ScreenBase>(game::ScreenName::Initialize,
                                    "<Screen use='Page' title='City'/>");
        waitFor(game::ScreenName::Initialize);
    }
    ~ShellFixture() {
        EXPECT_FALSE(fades.CheckMaskEnabled());
        // What a test has waited for in vain may be missing for a reason that only the log holds.
        if (!testing::Test::HasFailure() && std::uncaught_exceptions() == 0) return;
        for (const std::string& line : complaints) std::cerr << "log: " << line << '\n';
    }

    template <class T>
    void addScreen(const std::string& id, const std::string& layout) {
        engine::files::write(folder / ("layouts/" + id + ".xml"), layout);
        game::ScreenTable::add<T>(id);
    }
    // --- what shows, by the names that the pilot takes ---
    bool shows(const std::string& name) const { return pilot.find(name); }
    template <class T>
    T& widget(const std::string& name) const {
        engine::Object* found = pilot.find(name);
        if (!found || !found->get<T>()) throw std::runtime_error(name + " doesn't show");
        return *found->get<T>();
    }
    std::string textOf(const std::string& name) const {
        return shows(name) ? widget<engine::Label>(name).text() : "(hidden)";
    }
    bool canTap(const std::string& name) const {
        return widget<engine::Button>(name).isInteractable();
    }
    // It stays in that folder of build/...
    void pictureIn(const std::string& album, const std::string& name) {
        std::string kept = engine::App::besideProgram(album);
        engine::files::makeFolder(kept);
        pilot.takePicture(kept + "/" + name + ".png");
    }

    // Until it is in front and can be touched.
    void waitFor(const std::string& front) {
        pilot.waitFor(front, [&] {
            return screens.CurrentFrontmostScreenId() == front && !fades.CheckMaskEnabled();
        });
    }
    // For what other threads and servers do: frames alone pass too quickly for them.
    void waitOutside(const std::function<bool()>& condition) {
        auto isDone = [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return condition();
        };
        pilot.waitFor("what comes from outside", isDone, 600);
        pilot.play(0.1);
    }
};
