#pragma once

#include <any>
#include <string>

#include "base/Game.h"

namespace game {

// Root of a scene: names the object below which its screens are created, and loads and shows the
// first of them while the scene is still hidden.
class SceneBase : public Component {
public:
    std::string SceneID;
    std::any Argument;
    bool IsLoaded = false;
    Ref<Object> screenparent;

    virtual Routine<> PrepareAsync() { return within(life(), AwakeAsync()); }
    virtual Routine<> AwakeAsync() { co_return; }
    virtual void BeforeInitialize() {}
    virtual void Initialize() {}
};

namespace SceneName {
inline constexpr const char* NONE = "NONE";
inline constexpr const char* INITIALIZE = "SceneInitialize";
inline constexpr const char* TITLE = "SceneTitle";
inline constexpr const char* MAIN = "SceneMain";
}  // namespace SceneName

}  // namespace game
