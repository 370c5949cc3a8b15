#pragma once

#include <any>
#include <optional>
#include <string>

#include "base/SingletonComponent.h"
#include "shell/screens/SceneBase.h"

namespace game {

// Switches between scenes behind a black fade. A request during a switch waits for its end, and of
// several the last one wins. A scene that fails is answered with one more try at "SceneInitialize",
// then with a message that leads there.
class SceneManager : public SingletonComponent<SceneManager> {
public:
    enum STATUS { NONE, LOADING, DONE, ERROR };

    // The first scene of the process: no fade-out.
    void InitializeScene(const std::string& name, std::any argument = {});
    void SetScene(const std::string& name, std::any argument = {});
    void ReturnToTitle();

    Object* GetScreenParent() const { return screenparent.get(); }
    bool CheckLoading() const { return status == LOADING; }
    STATUS GetStatus() const { return status; }

private:
    struct Request {
        std::string name;
        std::any argument;
    };
    Routine<> run(Request request, bool isFirst);
    Routine<> load(Request request);

    Ref<Object> screenparent;
    STATUS status = NONE;
    std::optional<Request> mNext;  // asked for while another switch runs
};

}  // namespace game
