#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Engine.h"
#include "engine/gfx/Painter.h"

namespace engine {

class Atlas;

// A picture on its way. Ask again each frame until it is done.
class PictureRequest {
public:
    bool isDone() const { return mIsDone; }
    const SpritePtr& sprite() const { return mSprite; }  // null until then, and when it failed
    const std::string& error() const { return mError; }  // empty unless it failed

private:
    friend class Pictures;
    bool mIsDone = false;
    SpritePtr mSprite;
    std::string mError;
};

// Loads pictures by path without holding up the game: they are read and decoded on other threads
// and come to the graphics card a few each frame. Those in use are shared.
class Pictures : public System {
public:
    // Gives a file's bytes, or nothing when there is no such file. Called from several threads.
    using Source = std::function<std::optional<std::string>(const std::string& path)>;

    Pictures(Source source, Atlas& atlas);
    ~Pictures() override;

    // Null unless somebody still holds it.
    SpritePtr find(const std::string& path, const Border& border = {}) const;
    // Dropping the request gives the picture up. Who has the file's bytes already hands them on.
    std::shared_ptr<const PictureRequest> load(const std::string& path, Border border = {},
                                               std::optional<std::string> bytes = {});
    // For the few that must be there at once. Null when it fails, which is logged.
    SpritePtr loadNow(const std::string& path, Border border = {});
    // The same where the bytes are here already: they came over the network, for instance.
    SpritePtr decodeNow(const std::string& name, std::string_view bytes, const Border& border = {});

    void onFrameStart(const Tick&) override;

private:
    struct Data;
    std::unique_ptr<Data> mData;
};

}  // namespace engine
