#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "assets/lists/AssetBundleList.h"
#include "assets/loading/AssetReader.h"
#include "engine/ui/Image.h"

namespace game {

// The bundle that holds an asset could not be downloaded; the player is to be told.
struct AssetDownloadFailedEvent {
    std::string path;
    bool isAskedFor = false;  // she has tapped for it, as for a story, and waits
};

// An asset on its way: ask once a frame. The asset is null when it couldn't be had. Who drops the
// request gives it up.
template <class T>
struct ResourceRequestLight {
    bool isDone = false;
    T asset{};
};
template <class T>
using ResourceRequest = std::shared_ptr<ResourceRequestLight<T>>;

// The one door to everything that is loaded by its path: layouts (TemplatePtr), pictures
// (SpritePtr), sounds (SoundClipPtr), texts (TextAsset) and skeletons (FigureDataPtr). It comes
// from bundles, which are downloaded when need be. What ships inside the program stands in for what
// no bundle has, and for layouts that are older than the program or slow to come; the lists may
// not be here yet.
class AssetManager {
public:
    template <class T>
    static ResourceRequest<T> Asset_LoadAssetAsync(const std::string& path);
    // The same for what there is before the first download: until that is through, what ships
    // inside comes first, and at once.
    template <class T>
    static ResourceRequest<T> Asset_LoadAssetAsyncCheckInResource(const std::string& path);
    // From its bundle; what ships inside stands in only when that has failed.
    template <class T>
    static ResourceRequest<T> Asset_LoadAssetAsyncBase(const std::string& path);
    // Shows a picture once it is here, unless the bag has ended. Until then, and if it can't be
    // had, the image stays as it is. Where one image shows one picture after another, use a
    // PictureSlot.
    static void LoadTexture(const std::string& path, Image* image, Bag& disposable,
                            std::function<void()> onCompleted = nullptr);
    static bool isStillToCome(const std::string& path);  // with a bundle that isn't here yet
    // Lets go of the whole bundle that has it.
    static void UnloadOnmemoryAsset(const std::string& assetName);
    // Its bundle couldn't be had, and isn't asked for just now.
    static bool isLeftAlone(const std::string& path);

    // What must ship inside the program, for it is needed before anything has been downloaded.
    static constexpr int InResourceParamType_FORCE_RESOURCEUSE = 1;  // never from a bundle
    static constexpr int InResourceParamType_TO_ASSETBUNDLE = 2;     // until bundles have it
    struct InResourceParam {
        std::string resourcepath;  // without its ending; a layout is found by the name alone
        std::string assetpath;
        int type;
    };
    static const std::vector<InResourceParam>& AssetBandleInResourceList();

    // Whether everything has been downloaded once, and bundles come before what ships inside.
    static bool getForceResource();        // false: it has
    static void setForceResource(bool) {}  // only the stored version decides
    static int LoadINResourceVersion();
    static void SaveINResourceVersion();
    static void ResetINResourceVersion();

    // The bundles that a new player needs.
    static PreloadList TutorialPreloadList();

    // Lets go of all bundles; with the flag, deletes them, too.
    static void AssetInitialize();
    static inline bool CacheClearFlag = false;
};

}  // namespace game
