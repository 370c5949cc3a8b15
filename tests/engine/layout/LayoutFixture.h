/*
 * Lets layout tests run a real loader on XML that stands in memory. The constructor teaches the
 * loader a handful of widgets; style and load put their text into files, from where the loader's
 * read callback fetches it again, and build goes on to make objects under the engine's root.
 * complaint turns a thrown LayoutError into its text, so that a test can compare mistakes like any
 * other string.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/core/Engine.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/LayoutLoader.h"

// Small widgets and a folder of files in memory, for tests of layouts.

struct Picture : engine::Component {
    enum class Mode { Plain, Tiled };
    engine::SpritePtr sprite;
    engine::Color color;
    Mode mode = Mode::Plain;
};

struct Caption : engine::Component {
    std::string text;
    int lines = 1;
    void setText(const std::string& to) { text = to; }
};

struct Press : engine::Component {
    // The Caption has to stand by the time the text is set, so a Press given a text needs one
    // among its content.
    void setText(const std::string& to) { object().find<Caption>()->text = to; }
    engine::Ref<engine::Object> mark;
};

struct BigPress : Press {
    float power = 0;
};

struct Fader : engine::Component {
    float alpha = 1;
    bool blocks = true;
};

struct Cloner : engine::Component {
    engine::TemplatePtr cell;
};

struct LayoutFixture : testing::Test {
    LayoutFixture() {
        loader.registerWidget<Picture>("Picture")
            .attribute("sprite", &Picture::sprite)
            .attribute("color", &Picture::color)
            .choice("mode", &Picture::mode,
                    {{"plain", Picture::Mode::Plain}, {"tiled", Picture::Mode::Tiled}});
        loader.registerWidget<Caption>("Caption")
            .texts("text", &Caption::setText)
            .attribute("lines", &Caption::lines);
        loader.registerWidget<Press>("Press")
            .with<Picture>()
            .texts("text", &Press::setText)
            .attribute("mark", &Press::mark);
        loader.registerWidget<BigPress>("BigPress")
            .extends<Press>()
            .attribute("power", &BigPress::power);
        loader.registerWidget<Cloner>("Cloner").attribute("cell", &Cloner::cell);
        loader.registerExtra<Fader>()
            .attribute("fade", &Fader::alpha)
            .attribute("blocks", [](Fader& fader, bool blocks) { fader.blocks = blocks; });
    }

    void style(const std::string& content) {
        // Each call replaces the text of style.xml but adds to the styles the loader already has:
        // a name given in two calls is a mistake.
        files["style.xml"] = "<Style>" + content + "</Style>";
        loader.loadStyle("style.xml");
    }
    engine::TemplatePtr load(const std::string& content) {
        files["a.xml"] = content;
        return loader.load("a.xml");
    }
    engine::Object& build(const std::string& content) {
        return load(content)->instantiate(engine.root());
    }
    // What a call complains about; nothing when it doesn't.
    template <class Call>
    static std::string complaint(Call&& call) {
        // Only a LayoutError becomes text; any other exception goes through to the test and fails
        // it.
        try {
            call();
        } catch (const engine::LayoutError& error) {
            return error.what();
        }
        return "";
    }

    engine::Engine engine;
    std::map<std::string, std::string> files;
    engine::LayoutLoader loader{
        {.read = [this](const std::string& path) -> std::optional<std::string> {
             auto found = files.find(path);
             return found == files.end() ? std::nullopt : std::optional(found->second);
         },
         .texts = [](const std::string& id) { return id == "OK" ? "はい" : id; },
         .picture =
             [](const std::string& file, const engine::Border& border) {
                 auto sprite = std::make_shared<engine::Sprite>();
                 sprite->size = {64, 32};
                 sprite->border = border;
                 // lost.png plays the picture that cannot be had; every other name gives a sprite
                 // of 64 by 32, the size that an element without its own takes over.
                 return file == "lost.png" ? nullptr : sprite;
             }}};
};
