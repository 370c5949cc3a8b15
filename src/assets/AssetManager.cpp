/*
 * Gives layouts, texts, pictures and sounds through one kind of request. The type of the request
 * picks the load overload. Layouts and texts are read on the spot and come back done, while
 * pictures and sounds come back at once and are filled in later by a routine that watches their
 * source.
 */
#include "assets/AssetManager.h"

#include "engine/app/App.h"
#include "engine/audio/SoundLoader.h"
#include "engine/core/Log.h"
#include "net/AppDefine.h"

namespace game {
namespace {

// Loads sounds for as long as the engine runs.
struct Sounds : System {
    SoundLoader loader{
        [&files = App::get().resources](const std::string& path) { return files.read(path); }};
};

// The path below the tree of all assets.
std::string below(const std::string& path) {
    return path.starts_with(AppDefine::COMMON_URL) ? path.substr(AppDefine::COMMON_URL.size())
                                                   : path;
}

// A request that follows another; dropping it gives the load up.
template <class Asset, class Source>
struct Following : ResourceRequestLight<Asset> {
    explicit Following(std::shared_ptr<Source> source) { start(mLife, follow(std::move(source))); }

private:
    Routine<> follow(std::shared_ptr<Source> source) {
        co_await until([&] { return source->isDone(); });
        if constexpr (std::is_same_v<Asset, SpritePtr>) {
            this->asset = source->sprite();
        } else {
            this->asset = source->clip();
        }
        // Set last, so that whoever sees it finds the asset in place.
        this->isDone = true;
    }
    // Holds the routine, which writes to this request. It is destroyed before the fields of the
    // base, so the routine can't outlive them.
    Bag mLife;
};

template <class Asset>
ResourceRequest<Asset> ready(Asset asset) {
    return std::make_shared<ResourceRequestLight<Asset>>(
        ResourceRequestLight<Asset>{true, std::move(asset)});
}

void load(const std::string& path, ResourceRequest<TemplatePtr>& request) {
    // From "a/b/City.prefab" name is 4 and the dot is at 8, so the layout is layouts/City.xml.
    // Without a slash npos + 1 gives 0, and without a dot the rest of the path is taken.
    size_t name = path.rfind('/') + 1;
    TemplatePtr layout;
    // A layout that can't be loaded is logged and stays null; the request still ends as done, so
    // nobody waits for it forever.
    try {
        layout = App::get().layouts.load("layouts/" + path.substr(name, path.rfind('.') - name) +
                                         ".xml");
    } catch (const std::exception& e) {
        logError(e.what());
    }
    request = ready(std::move(layout));
}

void load(const std::string& path, ResourceRequest<TextAsset>& request) {
    auto text = App::get().resources.read("App/" + below(path));
    if (!text) logError("there is no text file ", path);
    request = ready(text ? std::make_shared<const std::string>(std::move(*text)) : nullptr);
}

void load(const std::string& path, ResourceRequest<SpritePtr>& request) {
    auto source = App::get().pictures.load(below(path));
    // ResourceRequestLight has no virtual destructor, but make_shared remembers the real type, so
    // mLife still goes with the last owner.
    request = std::make_shared<Following<SpritePtr, const PictureRequest>>(std::move(source));
}

void load(const std::string& path, ResourceRequest<SoundClipPtr>& request) {
    Engine& engine = Engine::get();
    // Made with the first sound that is asked for, then kept by the engine and shared by later
    // ones.
    auto* sounds = engine.find<Sounds>();
    if (!sounds) sounds = &engine.add<Sounds>();
    auto source = sounds->loader.load(below(path));
    request = std::make_shared<Following<SoundClipPtr, SoundRequest>>(std::move(source));
}

}  // namespace

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsync(const std::string& path) {
    ResourceRequest<T> request;
    load(path, request);
    return request;
}
// The template's body is seen only in this file, so a further type of asset needs its own load
// overload and a line here.
template ResourceRequest<TemplatePtr> AssetManager::Asset_LoadAssetAsync(const std::string&);
template ResourceRequest<TextAsset> AssetManager::Asset_LoadAssetAsync(const std::string&);
template ResourceRequest<SpritePtr> AssetManager::Asset_LoadAssetAsync(const std::string&);
template ResourceRequest<SoundClipPtr> AssetManager::Asset_LoadAssetAsync(const std::string&);

}  // namespace game
