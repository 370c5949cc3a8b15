#pragma once

#include <cstdint>

#include "shell/widgets/PictureSlot.h"

namespace game {

// Shows the picture of a character. What names no picture leaves the present one as it is.
class VessamorImageBase : public PictureSlot {
public:
    enum PATTERN { NONE, WAIST_SHOT, FULL_SHOT, HENSEI, ICON, PIECE, SCENARIO, CUTIN };
    using Completed = std::function<void()>;  // the picture shows

    Ref<Object> mBaseObject;  // frame="id": what shows only with the picture

    void UpdateContent(int32_t vessamorID, PATTERN displayPattern, Completed onCompleted = {});
    // The third digit from the id's end is the pattern.
    void UpdateContent(const std::string& assetID, Completed onCompleted = {});
    void UpdateContentByPath(const std::string& path, Completed onCompleted = {});
    void SetImageColor(Color color) { image().color = color; }
    void ClearContent() { mIsForgotten = true; }  // it stays, but is loaded anew when asked for

private:
    bool mIsForgotten = false;
};

}  // namespace game
