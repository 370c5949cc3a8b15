/*
 * Turns a path among the program's own files into a usable object, with one form of readAsset for
 * each kind of asset. Layouts and texts are read without a pause, while pictures and sounds are
 * requested and then waited for. The form for skeletons builds on those for texts and pictures.
 */
#include "assets/loading/AssetReader.h"

#include "assets/framework/Routines.h"
#include "engine/app/App.h"
#include "engine/audio/SoundLoader.h"
#include "engine/core/Log.h"

namespace game {
namespace {

// Loads sounds for as long as the engine runs.
struct Sounds : System {
    // The function holds a reference to the App's resources, so these must outlast the loader.
    SoundLoader loader{
        [&files = App::get().resources](const std::string& path) { return files.read(path); }};
};

}  // namespace

bool shipsInside(const std::string& resource) {
    return App::get().resources.has(resource);
}

template <>
Routine<TemplatePtr> readAsset(std::string resource) {
    TemplatePtr layout;
    try {
        // If this throws, the layout stays null, and that is what the caller gets.
        layout = App::get().layouts.load(resource);
    } catch (const std::exception& e) {
        logError(e.what());
    }
    co_return layout;
}

template <>
Routine<TextAsset> readAsset(std::string resource) {
    auto text = App::get().resources.read(resource);
    if (text) co_return std::make_shared<const std::string>(std::move(*text));
    logError("there is no text file ", resource);
    co_return nullptr;
}

template <>
Routine<SpritePtr> readAsset(std::string resource) {
    auto request = App::get().pictures.load(resource);
    // The lambda refers to a local of the routine, which stays valid because the routine's frame
    // outlives each pause.
    co_await until([&] { return request->isDone(); });
    co_return request->sprite();
}

// The forms for TextAsset and SpritePtr must stand above this one, for C++ wants a specialization
// declared before its first use.
template <>
Routine<FigureDataPtr> readAsset(std::string resource) {
    TextAsset file = co_await readAsset<TextAsset>(resource);
    if (!file) co_return nullptr;
    std::shared_ptr<FigureData> data;
    try {
        // Takes its own share of the text, so that it lives as long as the parsing needs it.
        auto read = [file] { return std::make_shared<FigureData>(FigureData::read(*file)); };
        data = co_await aside(read);
    } catch (const std::runtime_error& e) {
        logError(resource, " is no skeleton: ", e.what());
        co_return nullptr;
    }
    // The picture lies beside the skeleton: "a/b/c.json" gives "a/b/". Without a slash, npos + 1
    // wraps to 0 and the folder is empty.
    std::string folder = resource.substr(0, resource.rfind('/') + 1);
    data->picture = co_await readAsset<SpritePtr>(folder + data->pictureFile);
    // A skeleton without its picture counts as not loaded at all.
    co_return data->picture ? data : nullptr;
}

template <>
Routine<SoundClipPtr> readAsset(std::string resource) {
    Engine& engine = Engine::get();
    auto* sounds = engine.find<Sounds>();
    if (!sounds) sounds = &engine.add<Sounds>();
    auto request = sounds->loader.load(std::move(resource));
    co_await until([&] { return request->isDone(); });
    co_return request->clip();
}

}  // namespace game
