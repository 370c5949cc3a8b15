/*
 * Lets story tests open scenarios and turn their pages. play() writes the rows to a file and
 * passes its label to open(), which adds the Adventure screen with a callback that counts finished
 * stories in ends. page() and turn() then go through it, and awaitEnd() waits until it is
 * disabled.
 */
#pragma once

#include "shell/sound/MySoundManagerScript.h"
#include "startup/HomeWorld.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/scenario/WriteScenario.h"

// A player who has logged in and reads.
struct StoryWorld : HomeWorld {
    using HomeWorld::HomeWorld;

    void open(const std::string& label, int music = -1) {
        screens.AddScreen(game::ScreenName::Adventure,
                          game::StoryPlayParams{label, [this] { ++ends; }, music});
    }
    void play(const std::string& rows, int music = -1) {
        // The counter gives every call its own label, test_1, then test_2, so no story overwrites
        // an earlier file.
        std::string label = engine::text("test_", ++written);
        writeScenario(folder, label, rows);
        open(label, music);
    }
    bool isOver() const { return screens.CheckDisable(game::ScreenName::Adventure); }
    void awaitEnd() {
        waitFor("the story's end", [&] { return isOver(); }, 30);
    }
    // The next page, once it waits to be turned.
    std::string page() {
        waitFor("a page", [&] { return shows("page/iconbr"); });
        return textOf("page/text");
    }
    void turn() {
        // Called only for its wait: the tap must not come before the page can be turned.
        page();
        pilot.tap("tapArea");
    }

    template <class T>
    T& part(const char* name) const {
        // Nothing is checked on the way, so the Adventure screen must be open and have a child of
        // this name with a T.
        return *screens.GetScreenBase(game::ScreenName::Adventure)
                    ->object()
                    .findByName(name)
                    ->get<T>();
    }
    static int music() { return game::MySoundManagerScript::Instance().currentbgm; }

    int ends = 0, written = 0;
};
