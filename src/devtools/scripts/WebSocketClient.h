#pragma once

#include <memory>
#include <string>

#include "devtools/scenes/LogSheet.h"
#include "devtools/scenes/TestScenes.h"
#include "engine/net/WebSocket.h"
#include "engine/ui/InputField.h"

namespace game {

// A bare client of the older chat, with its last 50 lines on the screen. It never connects again.
class WebSocketClient : public TestScene {
public:
    using TestScene::TestScene;
    std::string currentMessage, useRoomName = "room35";

    void SendButton() { Send(currentMessage); }
    void Send(const std::string& message);
    void SetRoom();
    void EnsureRoom() {}
    void OnPointerClick() {}
    void InsertMessage(const std::string& /*chunk*/, const std::string& msg) { mLog->add(msg); }

    void Initialize() override;

private:
    Routine<> run();
    void allowSending(bool isAllowed);
    void show(const std::string& received);

    LogSheet* mLog;
    InputField* Input_Log;
    Button *ButtonSend, *ButtonOpen;
    WIDGETS(mLog, Input_Log, ButtonSend, ButtonOpen)
    std::unique_ptr<WebSocket> ws;
    std::string currentRoomName;
};

}  // namespace game
